#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The footer of the home screen. A place whose feature is closed stays under a lock. As long as few places exist, the ways to
/// fly stand here as well; later they flank the gold button.
/// </summary>
public sealed class TabbarPanelController : Component
{
    private const int MostPlacesWithRoom = 3;

    private List<TabbarButtonController> tabButtons = [];

    /// <summary>Only here while there is room.</summary>
    private List<TabbarButtonController> guests = [];

    private Toggle home;

    public IEnumerable<HomeEntry> Places => tabButtons.Concat(guests).Where(place => place.Object.Active);

    public bool HasRoom => tabButtons.Count(place => place.Exists) <= MostPlacesWithRoom;

    public void RefreshStatus()
    {
        foreach (var place in tabButtons)
            place.Refresh();
        foreach (var guest in guests)
        {
            guest.Refresh();
            guest.Object.Active &= HasRoom;
        }
        // Places that are not to be seen yet would not give way by themselves.
        foreach (var place in tabButtons.Concat(guests))
            place.Object.Get<Toggle>().SetSilently(false);
        home.SetSilently(true);
    }

    /// <summary>Screens lie over the footer; who comes back finds it at home.</summary>
    public void OnTabButtonClicked(TabbarButtonController button)
    {
        button.Open();
        if (!button.IsOpen)
            home.On = true;
    }
}

/// <summary>One place of the footer.</summary>
public sealed class TabbarButtonController : HomeEntry
{
    /// <summary>A closed place is this faint.</summary>
    private const float closedAlpha = 0.45f;

    private SceneObject padlock;

    public override void Open() => MainMenuScreenController.instance.GoToScreen(Screen, leadsBack: false);

    public override void Refresh()
    {
        Object.Active = Exists;
        padlock.Active = !IsOpen;
        icon.Color = Color.White.Faded(IsOpen ? 1 : closedAlpha);
        ShowCaption(IsOpen ? Name : WhatOpens);
    }

    protected override void OnCreated() => Object.Get<Toggle>().Changed = isOn =>
    {
        if (isOn && Screen != ScreenID.Home)
            Object.GetInParents<TabbarPanelController>().OnTabButtonClicked(this);
    };
}
