using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The egg kiln: drone eggs for diamonds. Who comes more often now, how near the next sure one is, and all odds a click away.</summary>
public sealed class KilnPanelController : PanelController
{
    private Image kiln, scene;
    private CDTimeView timeLeft;
    private List<RectFrame> featured = [];
    private Text txtSure, txtCount;
    private Slider bar;
    private Button btnOne, btnTen;

    /// <summary>Operators can date several weeks for the same days.</summary>
    private Button btnPrevious, btnNext;

    private Picture? usualScene;

    /// <summary>The week that the player has turned to; the first one if it does not run.</summary>
    private BannerData? chosen;

    private static List<BannerData> Weeks => [.. DataManager.Instance.GachaData.ActiveBanners];

    private BannerData? Week => Weeks.Find(week => week == chosen) ?? Weeks.FirstOrDefault();

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        chosen = null;
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        DataManager.Instance.GachaData.SeeWeek();
        Soon(Refresh);
    }

    protected override void ShowChanges() => Refresh();

    public void OnPreviousClicked() => Turn(-1);

    public void OnNextClicked() => Turn(1);

    public void OnBackClicked() => MainMenuScreenController.Current.GoBack();

    public void DoActionHelp()
    {
        if (Week is not { } week)
            return;
        ApplicationManager.LogEvent("banner_drone_info_open");
        var odds = week.Odds;
        int sureAfter = week.Design.maxPityCount;
        string note = string.Join("<br>",
            FBUtils.SafeStringFormat(Terms.Get("Kiln/OddsSure"), sureAfter - 1), FBUtils.SafeStringFormat(Terms.Get("Kiln/OddsInAll"), (int)Math.Round(Odds.Average(odds[0].Share, sureAfter))),
            Terms.Get("Kiln/OddsTen"), Terms.Get("Kiln/OddsWeek"));
        PopupManager.Instance.Open<PopupOdds>("popups/odds", popup => popup.Init(Terms.Get("Kiln/OddsAbout"), () => Week?.Odds ?? odds, isOfShips: false, note));
    }

    public void DoActionBuyOne() => Bake(1);

    public void DoActionBuyTen() => Bake(BannerData.Many);

    protected override void OnCreated() => usualScene = scene.Picture;

    private void Turn(int step)
    {
        if (Week is { } week)
            chosen = Weeks.ElementAtOrDefault(Weeks.IndexOf(week) + step) ?? week;
        Refresh();
    }

    private void Refresh()
    {
        // It can end while the player looks at it.
        if (Week is not { } week)
        {
            MainMenuScreenController.Current.GoBack();
            return;
        }
        var weeks = Weeks;
        int place = weeks.IndexOf(week);
        (btnPrevious.Object.Active, btnNext.Object.Active) = (place > 0, place < weeks.Count - 1);
        scene.Picture = week.Design.bannerPath != "" && Assets.Exists<Picture>(week.Design.bannerPath) ? Assets.Load<Picture>(week.Design.bannerPath) : usualScene;
        timeLeft.Load(week.ExpiredTime, Refresh);
        timeLeft.Play();
        var chances = week.Odds.SelectMany(rank => rank.Things).ToList();
        var shown = week.ListDronesBannerWillShow.Select(drone => chances.Find(chance => chance.Thing.pet.petType == drone.Type)).OfType<Chance>().ToList();
        for (int i = 0; i < featured.Count; i++)
        {
            featured[i].Object.Active = i < shown.Count;
            if (i >= shown.Count)
                continue;
            featured[i].Object.GetInChildren<RewardCellController_v2>()!.SetData(shown[i].Thing);
            featured[i].Object.Find("Chance")!.Get<Text>()!.Content = PopupOdds.Percent(shown[i].Share);
        }
        txtSure.Content = week.SureIn == 1 ? Terms.Get("Kiln/SureNext") : FBUtils.SafeStringFormat(Terms.Get("Kiln/SureIn"), week.SureIn);
        txtCount.Content = FBUtils.SafeStringFormat(Terms.Get("UI/CountOf"), week.CurrentPityPoint, week.Design.maxPityCount);
        bar.SetSilently((float)week.CurrentPityPoint / week.Design.maxPityCount);
        btnOne.ShowPrice(Words(1), week.Bake(1));
        btnTen.ShowPrice(Words(BannerData.Many), week.Bake(BannerData.Many));
    }

    private static string Words(int count) => FBUtils.SafeStringFormat(Terms.Get("Kiln/Bake"), count);

    private void Bake(int count)
    {
        if (Week is { } week)
            PopupManager.Instance.WithRoom(WSRewardData.RewardType.pet, () => Purchase.Start(week.Bake(count), given =>
            {
                if (given == null)
                    Refresh();
                else
                    StartRoutine(Show(given, count));
            }, shows: false), week.Bake(count));
    }

    /// <summary>The drones are the player's; the kiln throws out an egg, and they come out of it.</summary>
    private IEnumerator Show(List<WSRewardData> given, int count)
    {
        var best = new Opening(given).Best!;
        // Who went elsewhere now would never be told who came.
        using var touches = ScreenOverlayCanvasManager.Instance.HoldTouches(this);
        yield return Moment.Play("kiln", kiln.Object, () =>
        {
            touches.Dispose();
            Refresh();
            PopupManager.Instance.ShowOpening(new(given, ItemInfo.ItemID.petEgg2)
            {
                Title = Terms.Get("Kiln/Title"),
                Note = () => FBUtils.Counted("Kiln/NextFiveStars", Week?.SureIn ?? 1),
                Again = () => Week?.Bake(count) is { IsOpen: true, Missing: null } next ? (Markup.Priced(Words(count), Markup.Price(next)), () => Bake(count)) : null,
            });
        }, pictures: [IPetInfo.Of(best.pet.petType).Icon!]);
    }
}

/// <summary>The way to the kiln, at the top of the shop's eggs.</summary>
public sealed class RowTimeLimitedDroneBoxController : ShopTabController
{
    private CDTimeView timeLeft;

    public override bool Exists => MainMenuScreenController.CanGoTo(ScreenID.Kiln) && DataManager.Instance.GachaData.Current != null;

    public override void RefreshList()
    {
        timeLeft.Load(DataManager.Instance.GachaData.Current!.ExpiredTime, Shop.RefreshList);
        timeLeft.Play();
        Object.GetOrAdd<NoticeBadgeManager>().Mark(Object.Frame!, DataManager.Instance.GachaData.Notice);
    }

    public void OnButtonKilnClicked() => MainMenuScreenController.Current.GoToScreen(ScreenID.Kiln);
}
