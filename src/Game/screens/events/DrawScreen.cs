using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A screen that lets the player watch how prizes come which are his already. A press hurries all of it.</summary>
public abstract class DrawScreen<T> : EventScreen<T> where T : IEventData
{
    private const string BackKey = "DrawScreen_Skip";

    /// <summary>There while the show runs, and otherwise.</summary>
    private SceneObject rolling, resting;

    private bool isRolling;

    protected bool IsHurried { get; private set; }

    protected override bool IsBusy => isRolling;

    public override void PanelWillAppear()
    {
        SetRolling(false);
        base.PanelWillAppear();
    }

    public void OnButtonSkipClick() => IsHurried = true;

    protected override void OnDisabled()
    {
        if (isRolling)
            SetRolling(false);
    }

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

    protected void SetRolling(bool isOn)
    {
        (isRolling, IsHurried) = (isOn, false);
        (rolling.Active, resting.Active) = (isOn, !isOn);
        // The way out leads to the prize first.
        if (isOn)
            PressBackKeyController.instance.RegisterCallback(BackKey, OnButtonSkipClick);
        else
            PressBackKeyController.instance.RemoveCallback(BackKey);
        if (!isOn)
            Settle();
    }
}
