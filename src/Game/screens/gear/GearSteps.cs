using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the player does with gear, the same from every screen that shows it.</summary>
public static class GearSteps
{
    /// <summary>Null where there is nothing but popups.</summary>
    private static MainMenuScreenController? Menu => MainMenuScreenController.instance;

    /// <summary>The ship wears the best of what is free.</summary>
    public static void WearBest(this IGearHost host)
    {
        if (!IsOwn(host.Ship))
            return;
        if (!host.Ship.WearBest())
        {
            Say("UI/NoEquipmentAvailable");
            return;
        }
        host.OnGearChanged();
        Say("UI/QuickEquipped");
    }

    /// <param name="button">For <see cref="WearBest"/>. It is golden while there is better gear.</param>
    public static void ShowBest(this IGearHost host, Button button)
    {
        button.Interactable = host.Ship.hasSummoned && DataManager.Instance.inventoryData.equipments.Count > 0;
        button.Get<ShowPopUpIfButtonIsDisable>()!.message = host.Ship.hasSummoned ? "UI/NoEquipmentAvailable" : "MountPetDetail/Pombrel not summoned yet";
        button.IsMain = host.Ship.HasBetterGear;
        button.Role = button.IsMain ? "primary" : "secondary";
    }

    public static void TakeAllOff(this IGearHost host)
    {
        if (!IsOwn(host.Ship))
            return;
        if (!host.Ship.WornEquipment.Any())
        {
            Say("UI/WearNothing");
            return;
        }
        PopupManager.Instance.CreatePopupDialog($"{Terms.Get("UI/UnequipAll")}?", Terms.Get("UI/AskUnEquipAll"), Terms.Get("UI/UnequipAll"), Constant.kCancel, okayBtnType: "red", onSubmit: () =>
        {
            host.Ship.UnEquipAllEquipment();
            host.OnGearChanged();
        })?.SetEnableBackKey(true);
    }

    /// <summary>All about one piece, and what can be done with it.</summary>
    public static void Open(this IGearHost host, EquipmentItemData? piece)
    {
        if (IsOwn(host.Ship))
            PopupManager.Instance.Open<UIMountDetailEquipmentDetail_Controller>("popups/gear", popup => popup.Init(host, piece));
    }

    /// <summary>For the same ship, if the player has it.</summary>
    public static void OpenBag(this IGearHost host)
    {
        host.OnGearLeft();
        Menu?.Open<GearBagScreen>("screens/gear", bag => bag.Ship = host.Ship.hasSummoned ? host.Ship : DataManager.Instance.mountData.currentMountDetail);
    }

    /// <summary>Others are given up for its next level.</summary>
    public static void Upgrade(this IGearHost host, EquipmentItemData piece)
    {
        host.OnGearLeft();
        Upgrade(piece, []);
    }

    /// <param name="food">Proposed to be given up.</param>
    public static void Upgrade(EquipmentItemData piece, List<EquipmentItemData> food) =>
        Menu?.Open<UIMountDetailEquipmentUpgrade_Controller>("screens/gear/upgrade", screen => (screen.equipmentDetail, screen.proposed) = (piece, food));

    public static void Sell(this IGearHost host, EquipmentItemData piece, Action sold) => PopupManager.Instance.CreatePopupDialog(
        Constant.kWarning, FBUtils.SafeStringFormat(Terms.Get("Error/SellEquipment"), Constant.FormatMoneyDisplay(piece.GetSalePrice())),
        Terms.Get("UI/Sell"), Constant.kCancel, okayBtnType: "red", onSubmit: () =>
        {
            var place = host.PlaceOf(piece);
            Purchase.Start(piece.Sale(), given =>
            {
                if (given == null)
                    return;
                sold();
                if (place != null)
                    GoodsFlight.Play(given, place, GoodsFlight.PursesBeside(place));
                host.OnGearChanged();
            }, shows: false);
        })?.SetEnableBackKey(true);

    private static bool IsOwn(MountDetail ship)
    {
        if (!ship.hasSummoned)
            Say("MountPetDetail/Pombrel not summoned yet");
        return ship.hasSummoned;
    }

    private static void Say(string term) => PopupManager.Instance.CreateToast(Terms.Get(term));
}
