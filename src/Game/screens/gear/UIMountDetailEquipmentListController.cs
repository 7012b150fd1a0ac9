/*
 * Splits the player's gear into what the ship wears and all the rest, and draws both anew in
 * StartRefresh. Clicks in either part and the buttons lead to GearSteps, which reports back
 * through OnGearChanged; that asks the hangar's controller for a refresh instead of drawing here.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The hangar's page of gear: what the ship wears lies around it, all else below.</summary>
public sealed class UIMountDetailEquipmentListController : HangarPage, IGearHost
{
    private UIMountDetailEquipmentUsingList_Controller usingList;
    private UIMountDetailEquipmentListScrollviewController equipmentList;
    private GearRoom room;
    private Button btnUnequipAll;
    private Button btnQuickEquip;

    MountDetail IGearHost.Ship => controller.mountDetail;

    public override bool NeedsRoomBesideShip => true;

    public override void StartRefresh(MountDetail ship)
    {
        var pieces = DataManager.Instance.inventoryData.equipments;
        // The second sort is stable, so new pieces come first and both groups keep their order by
        // stars.
        var others = pieces.FindAll(piece => !ship.IsEquipEquipment(piece.id)).In(GearOrder.Stars).OrderByDescending(piece => piece.isNew).ToList();
        // It flies from where it lies until now.
        usingList.StartChange(ship, equipmentList.PlaceOf);
        equipmentList.SayIfEmpty(Terms.Get(pieces.Count == 0 ? "Gear/Empty" : "Gear/AllWorn"));
        // Must stay behind StartChange, which looks up in this list where pieces lay before it is
        // filled anew.
        equipmentList.Show(others);
        room.Refresh();
        btnUnequipAll.Interactable = ship.WornEquipment.Any();
        this.ShowBest(btnQuickEquip);
    }

    public void OnClickQuickEquip() => this.WearBest();

    public void OnClickUnEquipAllEquipment() => this.TakeAllOff();

    public void OnClickBag() => this.OpenBag();

    void IGearHost.OnGearChanged() => controller.StartRefresh();

    /// <summary>
    /// Worn gear is looked up first, then the list below.
    /// </summary>
    SceneObject? IGearHost.PlaceOf(EquipmentItemData piece) => usingList.PlaceOf(piece) ?? equipmentList.PlaceOf(piece);

    void IGearHost.OnGearLeft() => Object.GetInParents<UIUpgradeScreen>()!.GoOn();

    protected override void OnCreated() => usingList.callbackOnClickEquipment = equipmentList.callbackOnClickEquipment = this.Open;
}
