/*
 * Shows the selected squad with its ship, its two drones and its status. Tabs pass their clicks to
 * the switcher, and Show runs on the switch event, reading the squad from the switcher and not
 * from the event's arguments.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>The player's squads, one at a time. Tabs lead to those that are open, arrows to all.</summary>
public sealed class GallerySquads : Component
{
    private SquadSwitchController switcher;
    private List<UIButtonSquadController> tabs = [];
    private FormationUiLoader picture;
    private Text state;

    protected override void OnStarted()
    {
        foreach (var tab in tabs)
            tab.OnClickButton += switcher.OnChangeSquad;
        EventSystemServiceStatic.AddListener(this, GameConstant.OnSwitchSquadUi, Show);
        // Fills the picture for the squad selected at the start, before any event has come.
        Show([]);
    }

    /// <summary>
    /// Takes off the same handler that OnStarted added, so events no longer reach a destroyed
    /// component.
    /// </summary>
    protected override void OnDestroyed() => EventSystemServiceStatic.RemoveListener(this, GameConstant.OnSwitchSquadUi, Show);

    private void Show(object[] args)
    {
        var squad = DataHelper.GetSquadData(switcher.selectedSquad);
        picture.Load(squad.mountDetail, squad.leftPet, squad.rightPet);
        state.Content = DataHelper.GetSquadStatus(switcher.selectedSquad) switch
        {
            SquadStatus.AVAILABLE => "Open",
            SquadStatus.WAITING_UNLOCK => "The next to be unlocked",
            _ => "Locked behind another squad",
        };
    }
}
