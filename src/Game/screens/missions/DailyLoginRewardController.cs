using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The gift of the day, large, and the calendar that it belongs to.</summary>
public sealed class DailyLoginRewardController : MissionPage
{
    private const int DaysOfWeek = 7;

    /// <summary>A single week has room for large cells, four in a row.</summary>
    private const int ColumnsOfWeek = 4;
    private const float ScaleOfWeek = 1.5f;

    /// <summary>Of two buttons, where there are two.</summary>
    private const float BesideMiddle = 170, ScaleOfChoice = 0.85f;

    private RewardCellController_v2 gift;
    private Text txtDay;
    private Text txtWhat;
    private SceneObject cellContainer;
    private Template cellPrefab;
    private Button claimBtn;
    private Button claimx2Btn;

    /// <summary>Tells the time until tomorrow's gift.</summary>
    private SceneObject waiting;
    private CDTimeView cdTimeText;

    private readonly List<DailyLoginRewardCellController> cells = [];

    private static DailyLoginRewardData Data => DataManager.Instance.dailyLoginRewardData;

    public override string Title => Terms.Get("UI/LoginReward");

    public override bool Exists => MainMenuScreenController.IsOpen(ScreenID.DailyGift);

    public override NoticeBadgeType Notice => Data.Notice;

    public override void Refresh()
    {
        var days = DailyLoginRewardData.Calendar;
        int today = Data.Day;
        bool isWeek = days.Count <= DaysOfWeek;
        cellContainer.Get<Grid>()!.Columns = isWeek ? ColumnsOfWeek : DaysOfWeek;
        cellContainer.LocalScale = new(isWeek ? ScaleOfWeek : 1);
        cells.Show(days.Count, cellPrefab, cellContainer, (cell, i) => cell.SetData(i, days[i], isReceived: i < today, isNext: i == today));

        bool isOpen = Data.Gift.IsOpen;
        // The one that brings more is the only one.
        bool isTwice = isOpen && Data.GiftTwice.IsOpen;
        gift.SetData((isTwice ? Data.GiftTwice : Data.Gift).Goods[0]);
        txtDay.Content = FBUtils.SafeStringFormat(Terms.Get("UI/DAY"), today + 1);
        txtWhat.Content = isTwice ? FBUtils.SafeStringFormat(Terms.Get("Mission/Twice"), gift.Name) : gift.Name;

        // Whoever does not want to see a video for the second one takes the first.
        bool isChoice = isTwice && QvAdsHelper.HasAdverts;
        claimBtn.Object.Active = isOpen && (!isTwice || isChoice);
        claimx2Btn.Object.Active = isTwice;
        (claimBtn.Object.Frame!.X, claimx2Btn.Object.Frame!.X) = isChoice ? (-BesideMiddle, BesideMiddle) : (0, 0);
        claimBtn.Object.LocalScale = claimx2Btn.Object.LocalScale = new(isChoice ? ScaleOfChoice : 1);
        claimx2Btn.Caption = isChoice ? $"{RewardAdHelper.SignOf(Data.GiftTwice.Film)}x2" : Terms.Get("UI/Collect");
        waiting.Active = !isOpen;
        if (!isOpen)
        {
            cdTimeText.Load(DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1), Refresh);
            cdTimeText.Play();
        }
    }

    public void OnClaimNormalClick() => Claim(Data.Gift);

    public void OnClaimX2Click() => Claim(Data.GiftTwice);

    private void Claim(Deal deal)
    {
        var day = cells[Data.Day].Object;
        Purchase.Start(deal, given =>
        {
            if (given == null)
                Refresh();
            else
            {
                AudioManager.PlaySound("ui/gift-unwrap");
                Moment.Play("gift-flies", gift.Object, () => Show(given, deal.Goods), to: day, pictures: [gift.Picture.Picture!]);
            }
        }, shows: false);
    }

    /// <summary>What was no secret has been seen by now.</summary>
    private void Show(List<WSRewardData> given, List<WSRewardData> promised)
    {
        Refresh();
        Window.CheckBadgetNotify();
        if (given.Exists(reward => !promised.Exists(good => good.ToString() == reward.ToString())))
            ClaimRewardHelper.Instance.ShowClaimRewardUi(given, null);
        else
            ClaimRewardHelper.Instance.CheckStatusMailChanged();
    }
}

/// <summary>One day of the calendar.</summary>
public sealed class DailyLoginRewardCellController : Component
{
    private static readonly Color special = Color.Parse("#FFD97A"), gone = Color.Parse("#98A1C8");

    private RewardCellController_v2 rewardCellNew;
    private Text txtDay;

    public void SetData(int index, DailyRewardInfoV2 day, bool isReceived, bool isNext)
    {
        rewardCellNew.SetData(new RewardInfo(day.reward).SelfValidate().Convert());
        rewardCellNew.SetGrayScale(isReceived);
        rewardCellNew.SetTick(isReceived);
        if (isReceived)
            rewardCellNew.SetTextQuantity("");
        rewardCellNew.SetSelected(isNext);
        txtDay.Content = (index + 1).ToString(CultureInfo.InvariantCulture);
        txtDay.Color = isReceived ? gone : day.isSpecial ? special : Color.White;
    }
}
