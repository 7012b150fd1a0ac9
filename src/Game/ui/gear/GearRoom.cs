using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How full the bag is: "64/80". It glows when nothing more fits in.</summary>
public sealed class GearRoom : Component
{
    private Text textItemAmount;
    private Animator animator;

    public void Refresh()
    {
        var inventory = DataManager.Instance.inventoryData;
        textItemAmount.Content = string.Create(CultureInfo.InvariantCulture, $"{inventory.totalEquipment}/{inventory.totalEquipmentSlot}");
        animator.Play(inventory.totalEquipmentSlotsEmpty < 1 ? "ExpandButton_Flash" : "ExpandButton_Idle");
    }
}
