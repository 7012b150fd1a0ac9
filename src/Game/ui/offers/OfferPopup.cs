using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Offers that have the screen to themselves, one on each page: what it is, how long it stands, what it takes. Its template extends "ui/offer-popup".
/// It looks each second whether there are others now, and closes when none is left.
/// </summary>
public abstract class OfferPopup : IPopupController
{
    /// <param name="Key">Tells the offers apart.</param>
    /// <param name="Ends">Null for what stays.</param>
    protected sealed record Page(string Key, string Title, DateTime? Ends, Func<Deal> Offer, Action Show);

    private const string Found = "Panel/";

    private Text txtTitle, txtPage, txtPrice;
    private CDTimeView timeLeft;
    private Button btnPrevious, btnNext, btnTake;

    private readonly HashSet<string> seen = [];
    private List<Page> pages = [];
    private int place;
    private float untilLook;

    /// <summary>The offer in view, once reports know of it.</summary>
    private string? presented;

    /// <summary>Those that are open now.</summary>
    protected abstract List<Page> Offers { get; }

    /// <summary>Below the goods: what it costs, and how often.</summary>
    protected abstract string Condition(Deal deal);

    /// <summary>A page that the player has not seen, here since it opened.</summary>
    protected virtual bool IsNew(string key) => !seen.Contains(key);

    /// <summary>It opens there; null for the first one.</summary>
    public string? FirstKey { private get; set; }

    public override void StartShow()
    {
        pages = Offers;
        place = Math.Max(pages.FindIndex(page => page.Key == FirstKey), 0);
        (FirstKey, presented) = (null, null);
        seen.Clear();
        TakeBackKey($"{GetType().Name}_Close", Close);
        if (pages.Count > 0)
            ShowPage();
        base.StartShow();
        // Whoever led here may have been late.
        if (pages.Count == 0)
            Close();
    }

    /// <summary>Whoever fetched what he lacked finds the price as he can pay it now.</summary>
    protected override void ShowChanges()
    {
        if (IsOpen)
            Refresh();
    }

    /// <summary>What came has been told.</summary>
    protected virtual void Taken(List<WSRewardData> given) => Refresh();

    /// <summary>The way here may be gone.</summary>
    protected override void OnClosed() => EventSystemServiceStatic.DispatchAll(GameConstant.EVENT_POPUP_SPECIAL_OFFER_CLOSED);

    protected void Refresh()
    {
        string? shown = pages.ElementAtOrDefault(place)?.Key;
        pages = Offers;
        if (pages.Count == 0)
        {
            Close();
            return;
        }
        place = Math.Max(pages.FindIndex(page => page.Key == shown), 0);
        ShowPage();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        txtTitle = Part<Text>("Title/Label");
        txtPage = Part<Text>("Page");
        txtPrice = Part<Text>("Price");
        timeLeft = Part<CDTimeView>("Until");
        (btnPrevious, btnNext, btnTake) = (Part<Button>("Previous"), Part<Button>("Next"), Part<Button>("Take"));
        Part<Button>("Later").Click = Close;
        btnPrevious.Click = () => Turn(-1);
        btnNext.Click = () => Turn(1);
        btnTake.Click = Take;
    }

    protected override void OnFrame()
    {
        untilLook -= Time.RealDelta;
        if (untilLook > 0 || !IsOpen)
            return;
        untilLook = 1;
        if (!Offers.Select(page => page.Key).SequenceEqual(pages.Select(page => page.Key)) || pages.Count == 0)
            Refresh();
    }

    private T Part<T>(string path) where T : Component => Object.Find(Found + path)!.Get<T>()!;

    private void Turn(int step)
    {
        if (pages.Count == 0)
            return;
        place = Math.Clamp(place + step, 0, pages.Count - 1);
        ShowPage();
    }

    private void ShowPage()
    {
        var page = pages[place];
        var deal = page.Offer();
        seen.Add(page.Key);
        page.Show();
        if (presented != page.Key)
        {
            presented = page.Key;
            bool isOnMap = MainMenuScreenController.instance?.Place == ScreenTable.Of(ScreenID.StoryMode);
            TallyHiveController.Instance.LogIAPShow(isOnMap ? TallyHiveController.IAP_Placement.world_map : TallyHiveController.IAP_Placement.home_popup, "pack", "popup", deal.Id);
        }
        txtTitle.Content = page.Title;
        txtPage.Content = pages.Count > 1 ? FBUtils.SafeStringFormat(Terms.Get("UI/CountOf"), place + 1, pages.Count) : "";
        txtPrice.Content = Condition(deal);
        if (deal.IsFree)
            btnTake.ShowPrice(Terms.Get("Offer/TakeIt"), "", isEnough: true, "confirm");
        else
            btnTake.ShowPrice(Terms.Get("Offer/TakeIt"), deal, "primary");
        btnPrevious.Object.Active = place > 0;
        btnNext.Object.Active = place < pages.Count - 1;
        Object.GetOrAdd<NoticeBadgeManager>().Mark(btnNext.Object.Frame!, pages.Skip(place + 1).Any(next => IsNew(next.Key)), NoticeBadgeType.Green);
        timeLeft.Object.Active = page.Ends != null;
        if (page.Ends is not { } end)
            return;
        timeLeft.Load(end);
        timeLeft.Play();
    }

    private void Take()
    {
        if (!IsOpen || pages.Count == 0)
            return;
        Purchase.Start(pages[place].Offer(), given =>
        {
            if (given == null)
                return;
            // A ship has its moment, all else is shown at once.
            if (given.Exists(thing => thing.type == WSRewardData.RewardType.mount))
                ClaimRewardHelper.Instance.ShowClaimRewardUi(given, () => Taken(given));
            else
                ClaimRewardHelper.Instance.ShowClaimRewardUiSumUp(given, () => Taken(given));
        }, shows: false);
    }
}
