using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A screen that lets the player watch how prizes come which are his already. A press hurries all of it.</summary>
public abstract class DrawScreen<T> : EventScreen<T> where T : IEventData
{
    private const string BackKey = "DrawScreen_Skip";

    /// <summary>There while the show runs, and otherwise.</summary>
    private SceneObject rolling, resting;

    /// <summary>What the player will have been told when the show is over; null while there is none.</summary>
    private List<WSRewardData>? coming;

    protected bool IsHurried { get; private set; }

    protected override bool IsBusy => coming != null;

    public override void PanelWillAppear()
    {
        SetRolling(null);
        base.PanelWillAppear();
    }

    /// <summary>Who goes elsewhere meanwhile, by a notice, is told there what has come.</summary>
    public override void PanelWillDisappear()
    {
        base.PanelWillDisappear();
        var untold = coming;
        SetRolling(null);
        if (untold == null)
            return;
        // The show would tell them once more while the screen fades.
        StopRoutines();
        PopupManager.Instance.StartRoutine(Tell(untold));
    }

    public void OnButtonSkipClick() => IsHurried = true;

    /// <summary>Shows what has come, above whatever stands open.</summary>
    protected abstract IEnumerator Tell(List<WSRewardData> prizes);

    /// <summary>The show is over, or its screen is left: everything looks as it did before.</summary>
    protected virtual void Settle()
    {
    }

    protected IEnumerator WaitOrHurry(float seconds)
    {
        for (float passed = 0; passed < seconds && !IsHurried; passed += Time.RealDelta)
        {
            IsHurried = Moment.IsPressed(World.Get<Input>());
            yield return null;
        }
    }

    /// <param name="prizes">Null when the show is over.</param>
    protected void SetRolling(List<WSRewardData>? prizes)
    {
        bool isOn = prizes != null;
        (coming, IsHurried) = (prizes, false);
        var pressed = World.Get<KeyFocus>().Marked;
        (rolling.Active, resting.Active) = (isOn, !isOn);
        // It goes for the show only: afterwards the keys are there again.
        if (isOn && pressed != null)
            World.Get<KeyFocus>().GoBackTo(pressed);
        // The way out leads to the prize first.
        if (isOn)
            PressBackKeyController.instance.RegisterCallback(this, BackKey, OnButtonSkipClick);
        else
            PressBackKeyController.instance.RemoveCallback(BackKey);
        if (!isOn)
            Settle();
    }
}
