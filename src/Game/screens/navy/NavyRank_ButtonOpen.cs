using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's rank in the hangar, and how far the next one is. It notices when the ships' levels have made a new one.</summary>
public sealed class NavyRank_ButtonOpen : Component
{
    // Seconds of real time.
    private const float CountTime = 0.4f;
    private const float PauseBeforeNews = 0.6f;
    private const float AddedTime = 1.5f;
    private const int MailTime = 604800;

    private const int MostInFlight = 12;

    /// <summary>The button stays as it is while something else is told.</summary>
    public bool pauseUpdate;

    private Image icon;
    private Text txtName;
    private Slider points;
    private SceneObject badge;

    /// <summary>Points that have just come, counted together until they stop coming.</summary>
    private Text txtAdded;
    private int added;
    private Tween forgetting;

    /// <summary>The bar on its way.</summary>
    private Tween counting;

    private RoutineSlot news;

    private static NavyRankData Data => DataManager.Instance.mountData.navyRankData;

    /// <summary>Ships also come with levels from elsewhere: a rank that they bring is told on the way to the ranks.</summary>
    private static bool HasNewRank => Data.isOldUser || Data.lastRank < NavyRankData.GetCurrentRankIndex();

    public void OnButtonClicked()
    {
        news.Stop();
        if (HasNewRank)
            TellRank();
        else
            PopupManager.Instance.CreatePopup_NavyRankMain(runAnimText: false, Refresh);
    }

    /// <summary>After a ship has gained levels, or has come with some.</summary>
    /// <param name="from">From here the points fly.</param>
    public void CheckUpdateNavyRank(int plus, SceneObject from)
    {
        Moment.Play("rank-point", from, () => RunAnimAdd(plus), to: icon.Object, count: Math.Min(plus, MostInFlight));
        if (HasNewRank && Object.ActiveInScene)
            news.Restart(this, TellRankSoon());
    }

    /// <summary>The bar runs to the points that there are now. A new run takes the place of the former.</summary>
    public void RunAnimAdd(int plus)
    {
        if (pauseUpdate)
            return;
        added += plus;
        txtAdded.Content = $"+{Markup.Number(added)}";
        forgetting.Kill();
        forgetting = Tween.Call(AddedTime, ForgetAdded).InRealTime().LinkTo(this);
        float before = points.Value;
        Refresh();
        if (points.Value <= before)
            return;
        counting.Kill();
        counting = Tween.Value(before, points.Value, CountTime, value => points.Value = value).InRealTime().LinkTo(this);
    }

    protected override void OnEnabled()
    {
        ForgetAdded();
        Refresh();
    }

    private void ForgetAdded()
    {
        added = 0;
        txtAdded.Content = "";
    }

    /// <summary>A crash or a closed window between the rise and its popup costs nothing: the next level tells of it.</summary>
    private IEnumerator TellRankSoon()
    {
        yield return Wait.RealSeconds(PauseBeforeNews);
        // Whoever was quicker has been told already.
        if (HasNewRank)
            TellRank();
    }

    private void TellRank()
    {
        bool isOldUser = Data.isOldUser;
        if (isOldUser)
            Data.lastRank = Math.Max(NavyRankData.GetCurrentRankIndex() - 1, 0);
        PopupManager.Instance.CreatePopup_NavyRankRankUp(autoPopupNavyMain: true, () =>
        {
            if (isOldUser)
                MailFormerRanks();
            Refresh();
        });
    }

    /// <summary>Who had ranks before there were gifts for them gets those of all but the last, once.</summary>
    private static void MailFormerRanks()
    {
        if (!Data.isOldUser)
            return;
        Data.isOldUser = false;
        foreach (var rank in NavyRankInfo.Instance.list.Take(NavyRankData.GetCurrentRankIndex()).Where(rank => rank.firstTimeRewards.Count > 0))
        {
            DataManager.Instance.mailBoxData.CreateAndAddNewMail("localize:" + rank.rankNameLocalizeId, MailDetail.MailType.NavyRank, rank.firstTimeRewards, MailTime);
            ClaimRewardHelper.Instance.Sent.AddRange(rank.firstTimeRewards);
        }
        ApplicationManager.enableSave = true;
        ClaimRewardHelper.Instance.CheckStatusMailChanged();
        EventSystemServiceStatic.DispatchAll(GameConstant.OnOpenPopupNavyRankInfo);
    }

    private void Refresh()
    {
        if (pauseUpdate)
            return;
        var rank = NavyRankInfo.Instance.list[NavyRankData.GetCurrentRankIndex()];
        icon.Picture = rank.rankIcon;
        txtName.Content = Terms.Get(rank.rankNameLocalizeId);
        points.Value = NavyRankData.Progress;
        badge.Active = HasNewRank || Data.CanClaimWeeklyReward();
    }
}
