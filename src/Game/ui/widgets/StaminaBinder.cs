using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Keeps a text equal to one kind of stamina, and another one to the time until the next point.</summary>
public sealed class StaminaBinder : Component
{
    private ItemInfo.ItemID ItemId = ItemInfo.ItemID.stamina;
    private Text txtValue;
    private Text txtEnergyCountdown;

    /// <summary>"29/30" in place of "29".</summary>
    private bool showStaminaLimit = true;

    protected override void OnEnabled()
    {
        EventSystemServiceStatic.AddListener(this, GameConstant.REFRESH_STAMINA, RefreshStamina);
        MainMenuScreenController.instance?.StartCountDownEnergy();
    }

    protected override void OnDisabled() => EventSystemServiceStatic.RemoveListener(this, GameConstant.REFRESH_STAMINA, RefreshStamina);

    private void RefreshStamina(object[] args)
    {
        if (args is not [ItemInfo.ItemID id, int stamina, int max, TimeSpan left] || id != ItemId)
            return;
        txtValue.Content = showStaminaLimit ? Markup.Share(stamina, max) : Markup.Number(stamina);
        txtEnergyCountdown.Object.Active = stamina < max;
        txtEnergyCountdown.Content = left > TimeSpan.Zero ? TimeLeft.Text(left) : "";
    }
}
