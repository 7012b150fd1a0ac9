/*
 * Keeps a row of squad tabs in step with the squad on screen. OnCreated numbers the tabs and
 * listens to their presses and to the squad switch event. A press moves the highlight at once; the
 * event, and each time the row is enabled, runs Refresh, which sets the locks anew and takes the
 * highlight from SquadSwitchController.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A tab for each squad. A press only moves the highlight; the screen that has the tabs changes the squad.</summary>
public sealed class UIGroupButtonSquadController : Component
{
    /// <summary>
    /// The place in this list is the squad's index, counted from 0.
    /// </summary>
    private List<UIButtonSquadController> listButtonController = [];
    private int buttonCurrent;

    public void Refresh()
    {
        foreach (var button in listButtonController)
        {
            if (IsOpen(button.IndexSquad))
                button.UnLocked();
            else
                button.Locked();
        }
        // With no switch controller alive, the last highlighted tab stays lit.
        Highlight(SquadSwitchController.Instance?.selectedSquad ?? buttonCurrent);
    }

    public void OnChangeButton(int index)
    {
        // A press on a locked tab leaves the highlight where it is.
        if (index != buttonCurrent && IsOpen(index))
            Highlight(index);
    }

    protected override void OnCreated()
    {
        for (int i = 0; i < listButtonController.Count; i++)
        {
            var button = listButtonController[i];
            button.IndexSquad = i;
            button.SetTextSquad(i);
            button.OnClickButton += OnChangeButton;
        }
        EventSystemServiceStatic.AddListener(this, GameConstant.OnSwitchSquadUi, Refresh);
    }

    protected override void OnEnabled() => Refresh();

    protected override void OnDestroyed()
    {
        foreach (var button in listButtonController)
            button.OnClickButton -= OnChangeButton;
        EventSystemServiceStatic.RemoveListener(this, GameConstant.OnSwitchSquadUi, Refresh);
    }

    /// <summary>
    /// A squad with a status other than AVAILABLE gets the lock, not just one that is LOCKED.
    /// </summary>
    private static bool IsOpen(int squad) => DataHelper.GetSquadStatus(squad) == SquadStatus.AVAILABLE;

    private void Refresh(object[] args) => Refresh();

    /// <summary>
    /// Goes through the whole row, so that exactly the tab with this index ends up enabled.
    /// </summary>
    private void Highlight(int squad)
    {
        buttonCurrent = squad;
        foreach (var button in listButtonController)
        {
            if (button.IndexSquad == squad)
                button.SetEnable();
            else
                button.SetDisable();
        }
    }
}
