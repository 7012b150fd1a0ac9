using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The footer of the home panel and of the places in it. A place whose feature is closed stays under a lock. As long as few
/// places exist, the ways to fly stand here as well; later they flank the gold button.
/// </summary>
public sealed class TabbarPanelController : PanelController
{
    private const int MostPlacesWithRoom = 3;

    private List<TabbarButtonController> tabButtons = [];

    /// <summary>Places that are in the bar only while there is room.</summary>
    private List<TabbarButtonController> guests = [];

    /// <summary>Bobs at the shop while something of the player's can be opened there for nothing.</summary>
    private Image waiting;

    /// <summary>The place that this footer belongs to.</summary>
    private ScreenID here;

    public IEnumerable<HomeEntry> Places => tabButtons.Concat(guests).Where(place => place.Object.Active);

    public bool HasRoom => tabButtons.Count(place => place.Exists) <= MostPlacesWithRoom;

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        Soon(ShowPlaces);
    }

    protected override void ShowChanges() => ShowPlaces();

    private void ShowPlaces()
    {
        foreach (var place in tabButtons)
            place.Refresh();
        foreach (var guest in guests)
        {
            guest.Refresh();
            guest.Object.Active &= HasRoom;
        }
        ShowHere();
        ShowBadges();
        var goods = here != ScreenID.ShopSoulstone && ScreenTable.Of(ScreenID.ShopSoulstone) is { IsOpen: true } ? DataManager.Instance.playerData.WaitsInShop : null;
        waiting.Object.Active = goods != null;
        waiting.Picture = goods?.icon;
    }

    /// <summary>On the other places: who is here sees what there is.</summary>
    public void ShowBadges() => ShowBadges(Marks, int.MaxValue);

    /// <inheritdoc cref="HomeEntry.ShowBadges"/>
    internal void ShowBadges(List<(HomeEntry Way, NoticeBadgeType Notice)> marks, int voices)
    {
        var badges = Object.GetOrAdd<NoticeBadgeManager>();
        badges.HideAllBadges();
        HomeEntry.ShowBadges(marks, badges, int.MaxValue, voices);
    }

    /// <summary>Of the other places.</summary>
    internal List<(HomeEntry Way, NoticeBadgeType Notice)> Marks => HomeEntry.MarksOf(Places.Where(place => place.Screen != here));

    public void OnTabButtonClicked(TabbarButtonController button)
    {
        if (button.Screen == here)
            return;
        // Another screen comes, or says what opens it: either way this one stays where it is.
        ShowHere();
        button.Open();
    }

    /// <summary>Places that are not to be seen yet would not give way by themselves.</summary>
    private void ShowHere()
    {
        foreach (var place in tabButtons.Concat(guests))
            place.Object.Get<Toggle>()!.SetSilently(place.Screen == here);
    }
}

/// <summary>One place of the footer.</summary>
public sealed class TabbarButtonController : HomeEntry
{
    /// <summary>A closed place is this faint.</summary>
    private const float ClosedAlpha = 0.45f;

    private SceneObject padlock;

    public override void Open() => MainMenuScreenController.Current.GoToScreen(Screen, leadsBack: false);

    public override void Refresh()
    {
        Object.Active = Exists;
        padlock.Active = !IsOpen;
        icon.Color = Color.White.Faded(IsOpen ? 1 : ClosedAlpha);
        ShowCaption(IsOpen ? Name : WhatOpens);
    }

    protected override void OnCreated()
    {
        var toggle = Object.Get<Toggle>()!;
        toggle.Changed = isOn =>
        {
            if (isOn)
                Object.GetInParents<TabbarPanelController>()!.OnTabButtonClicked(this);
        };
        // What is on offer here is before the player's eyes once more.
        toggle.PressedAgain = () => TallyHiveController.Instance.LogIAPShow(ScreenTable.Of(Screen)!.Name);
    }
}
