using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The first cell of the drone grid: how many drones there is room for, or the way to the first one.</summary>
public sealed class UIPetExpandButtonController : Component
{
    public Action callbackOnClickExpand;

    private Animator animator;
    private Text? textItemAmount;

    public void OnClickButton() => callbackOnClickExpand?.Invoke();

    /// <summary>It flashes when the room is full.</summary>
    public void StartRefresh()
    {
        var drones = DataManager.Instance.petData;
        bool isFull = drones.totalPetNotUsed >= drones.limitPetSlot;
        textItemAmount?.Content = string.Create(CultureInfo.InvariantCulture, $"{drones.totalPetNotUsed}/{drones.limitPetSlot}");
        string state = isFull ? "ExpandButton_Flash" : "ExpandButton_Idle";
        if (animator != null && animator.State != state)
            animator.Play(state);
    }

    /// <summary>There are no drones yet.</summary>
    public void OpenDroneShop() => DroneSteps.OpenShop();

    protected override void OnEnabled() => StartRefresh();
}
