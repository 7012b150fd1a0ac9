using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The hangar: a ship on its platform, and below it what can be done with ships and drones.</summary>
public sealed class UIUpgradeScreen : PanelController, IScreenPlaces
{
    public enum Tab
    {
        Ship,
        Ships,
        Gear,
        Drones,
    }

    // Of a page that comes in.
    private const float SlideTime = 0.16f;
    private const float SlideWay = 24;

    /// <summary>Of a badge: between a long word and the corner of the window.</summary>
    private static readonly Vector2 cornerOfTab = new(4, 8);

    /// <summary>Opens with the next appearance.</summary>
    public Tab currentTab;

    /// <summary>The ship that the next appearance shows in place of the one that flies.</summary>
    public MountDetail? forceOpenMountDetail;

    private MountDetail? shipToShow;

    /// <summary>The hangar asks where it shall fly, as soon as it is in view.</summary>
    private PetDetail? newcomer;

    private UIMountDetail_Controller mountDetailController;

    /// <summary>Seconds to see that a drone has taken its place.</summary>
    private const float TimeToLeadOn = 1;

    /// <summary>The tabs in the order of <see cref="Tab"/>.</summary>
    private TabPages tabs;

    /// <summary>Holds the pages, which slide in from the side where their tab lies.</summary>
    private RectFrame pages;

    /// <summary>What is new there is known to the player.</summary>
    private readonly HashSet<Tab> seenTabs = [];

    /// <summary>How much the player has left to do on each tab in this visit; -1 where he has not looked.</summary>
    private readonly int[] leftThere = [-1, -1, -1, -1];

    private Button buttonClose;

    public SceneObject ButtonClose => buttonClose.Object;

    /// <summary>The one of the present tab; null where a tab has none yet.</summary>
    public HangarPage? Page => PageOf(currentTab);

    private bool HasGear => PageOf(Tab.Gear) != null && StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Gear);

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        // The tab of the last visit need not be the one that opens now.
        for (var tab = Tab.Ship; tab <= Tab.Drones; tab++)
            PageOf(tab)?.Leave();
        Array.Fill(leftThere, -1);
        // A new ship comes first, before gold goes into the old one. Gear and drones are for the one that flies.
        var ships = DataManager.Instance.mountData;
        shipToShow = forceOpenMountDetail ?? (currentTab == Tab.Ship ? ships.ShipToCall : null) ?? ships.currentMountDetail;
        forceOpenMountDetail = null;
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        mountDetailController.Put(shipToShow ?? mountDetailController.mountDetail);
        shipToShow = null;
        tabs.Tabs[(int)Tab.Gear].Object.Active = HasGear;
        Soon(() => ShowTab(currentTab));
    }

    protected override void ShowChanges()
    {
        tabs.Tabs[(int)Tab.Gear].Object.Active = HasGear;
        mountDetailController.StartRefresh();
    }

    public override void PanelDidAppear()
    {
        base.PanelDidAppear();
        if (newcomer is { } drone)
            (PageOf(Tab.Drones) as UIPetList_Controller)?.AskSide(drone);
        newcomer = null;
    }

    /// <summary>Who leaves at once has changed his mind: nobody asks on the next visit.</summary>
    public override void PanelWillDisappear()
    {
        base.PanelWillDisappear();
        newcomer = null;
    }

    public void ShowChooseDrone(PetDetail drone) => (currentTab, newcomer) = (Tab.Drones, drone);

    public void GoTo(ScreenID place, bool forceSetTab) => currentTab = place switch
    {
        ScreenID.PetList => Tab.Drones,
        ScreenID.PombrelDetailEquipment when HasGear => Tab.Gear,
        _ => Tab.Ship,
    };

    /// <summary>The page in view.</summary>
    public void RefreshPage(MountDetail ship)
    {
        tabs.Tabs[(int)Tab.Ship].Caption = Terms.Get(ship.hasSummoned ? "MountPetDetail/TabShip" : "MountPetDetail/GetIt");
        if (Page is { Object.ActiveInScene: true } page)
            page.StartRefresh(ship);
    }

    public void ShowTab(Tab tab)
    {
        if (tab != currentTab)
            Page?.Leave();
        // A ship that waits to be taken can wear nothing.
        if (tab == Tab.Gear && !mountDetailController.mountDetail.hasSummoned)
            mountDetailController.Put(DataManager.Instance.mountData.currentMountDetail);
        if (isVisible && tab != currentTab)
            SlideIn(tab > currentTab ? SlideWay : -SlideWay);
        currentTab = tab;
        seenTabs.Add(tab);
        tabs.Show((int)tab);
        mountDetailController.StartRefresh();
    }

    /// <summary>Both drones have their places: on to the ship, if it can grow too.</summary>
    public void LeadToShip() => Tween.Call(TimeToLeadOn, () =>
    {
        if (isVisible && currentTab == Tab.Drones && !PopupManager.Instance.HasActivePopup && new HangarNotices().Of(Tab.Ship) != NoticeBadgeType.None)
            ShowTab(Tab.Ship);
    }).LinkTo(this);

    /// <summary>Who has looked at drones or gear knows all of them. Called before the home screen looks for news.</summary>
    public void ForgetNews()
    {
        var save = DataManager.Instance;
        if (seenTabs.Contains(Tab.Drones))
            save.petData.listPetDetail.ForEach(drone => drone.isNew = false);
        if (seenTabs.Contains(Tab.Gear))
            save.inventoryData.equipments.ForEach(piece => piece.isNew = false);
        seenTabs.Clear();
        var notices = new HangarNotices();
        for (int i = 0; i < leftThere.Length; i++)
            leftThere[i] = Math.Min(leftThere[i], notices.CountOf((Tab)i));
    }

    /// <summary>The player goes on to a screen with more of the same: what is new on this tab stays new until he comes back.</summary>
    public void GoOn() => seenTabs.Remove(currentTab);

    public void ButtonCloseOnClick() => MainMenuScreenController.Current.GoBack();

    /// <summary>On the other tabs: who is here sees what there is, and knows what he has left there, also when he comes back from the shop.</summary>
    public void ShowBadges()
    {
        var notices = new HangarNotices();
        leftThere[(int)currentTab] = notices.CountOf(currentTab);
        var badges = Object.GetOrAdd<NoticeBadgeManager>();
        badges.HideAllBadges();
        for (var tab = Tab.Ship; tab <= Tab.Drones; tab++)
        {
            if (tab != currentTab && notices.Of(tab) is not NoticeBadgeType.None and var type)
                badges.ShowBadgeOnPanel(tabs.Tabs[(int)tab].Object.Frame, notices.CountOf(tab) <= leftThere[(int)tab] ? NoticeBadgeType.Still : type, 0, cornerOfTab);
        }
    }

    private void SlideIn(float from)
    {
        Tween.KillAll(pages);
        Tween.Value(from, 0, SlideTime, x => pages.AnchoredPosition = pages.AnchoredPosition with { X = x }).Eased(Ease.OutQuad).InRealTime().LinkTo(pages);
    }

    private HangarPage? PageOf(Tab tab) => tabs.Pages[(int)tab].Get<HangarPage>();

    protected override void OnCreated() => tabs.Chosen = tab => ShowTab((Tab)tab);
}
