using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The first cell of the drone grid: how many drones there is room for, or the way to the first one.</summary>
public sealed class UIPetExpandButtonController : Component
{
    public Action callbackOnClickExpand;

    private Animator animator;
    private Text textItemAmount;

    public void OnClickButton() => callbackOnClickExpand?.Invoke();

    /// <summary>It flashes when the room is full.</summary>
    public void StartRefresh()
    {
        var drones = DataManager.Instance.petData;
        bool isFull = drones.totalPetNotUsed >= drones.limitPetSlot;
        textItemAmount?.Content = string.Create(CultureInfo.InvariantCulture, $"{drones.totalPetNotUsed} / {drones.limitPetSlot}");
        string state = isFull ? "ExpandButton_Flash" : "ExpandButton_Idle";
        if (animator != null && animator.State != state)
            animator.Play(state);
    }

    /// <summary>Asks first, then leads to the shop by way of the home screen. Without a shop it says how drones come.</summary>
    public void OpenDroneShop()
    {
        if (!MainMenuScreenController.CanGoTo(ScreenID.ShopSoulstone))
        {
            PopupManager.Instance.CreatePopupMessage(Constant.kNotice, Terms.Get("MountPetDetail/NoDrones"));
            return;
        }
        PopupManager.Instance.CreatePopupDialog(
            Constant.kNotice, Terms.Get("UI/BuyMoreDrone"), Constant.kOk, Constant.kCancel, () => PressBackKeyController.instance.NavigateToHomeScreen(
                () => MainMenuScreenController.instance?.GoToScreen(ScreenID.ShopSoulstone), hideLoadingAfterFinish: true)).SetEnableBackKey(true);
    }

    protected override void OnEnabled() => StartRefresh();
}
