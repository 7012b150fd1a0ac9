/*
 * Sifts the player's gear by kind tab and set toggle, sorts it and fills the list with it. Tabs,
 * toggle, sort menu, appearing and outside changes all end in the private Refresh, which reads the
 * controls anew. Wearing, taking off and selling are done by GearSteps with this screen as host,
 * and come back through OnGearChanged. There the gear in worn, as last drawn, is compared with
 * what the ship wears now, to animate the difference.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>All gear that the player has, sorted and sifted.</summary>
public sealed class GearBagScreen : PanelController, IGearHost
{
    /// <summary>
    /// The place in this array is also the place in the sort menu, so choosing entry 2 gives Stars.
    /// </summary>
    private static readonly GearOrder[] orders = [GearOrder.WornFirst, GearOrder.NewestFirst, GearOrder.Stars, GearOrder.Level, GearOrder.Kind];

    private UIMountDetailEquipmentListScrollviewController equipmentList;
    private GearRoom room;

    /// <summary>All, weapons, clothes, jewels.</summary>
    private List<Toggle> kinds = [];

    private Toggle toggleSets;
    private Button btnSort;
    private Button btnUnequipAll;
    private Button btnQuickEquip;
    private GearOrder order;

    /// <summary>By the ship, as last shown.</summary>
    private List<EquipmentItemData> worn = [];

    /// <summary>The ship it is about, if that is not the one that flies. Set before it opens.</summary>
    public MountDetail Ship { get => field ?? DataManager.Instance.mountData.currentMountDetail; set; } = null!;

    private static InventoryData Inventory => DataManager.Instance.inventoryData;

    public override void PanelWillOpen()
    {
        // Tabs and set toggle start afresh at each opening, but the sort order stays as it was
        // last chosen.
        base.PanelWillOpen();
        kinds[0].SetSilently(true);
        toggleSets.SetSilently(false);
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        Refresh(fromTop: true);
    }

    protected override void ShowChanges() => Refresh(fromTop: false);

    public override void PanelWillDisappear()
    {
        base.PanelWillDisappear();
        // Clears the mark on all pieces, also those sifted out, and not before leaving, so that
        // the badges last while the player looks around.
        Inventory.equipments.ForEach(piece => piece.isNew = false);
    }

    public void OnClickSort() => PopupManager.Instance.Open<PopupChoice>("popups/choice", menu => menu.Init(btnSort.Object.Frame!, [.. orders.Select(NameOf)], Array.IndexOf(orders, order), chosen =>
    {
        order = orders[chosen];
        Refresh(fromTop: true);
    }));

    public void OnClickExpand() => PopupManager.Instance.AskForRoom(FullStore.Bag, OnGearChanged);

    public void OnClickQuickEquip() => this.WearBest();

    public void OnClickUnEquipAllEquipment() => this.TakeAllOff();

    public void OnGearChanged()
    {
        // Has to be kept before Refresh, which puts a new list into worn. With A and B worn before
        // and B and C now, C plays gear-on, A plays gear-off and B nothing.
        var former = worn;
        Refresh(fromTop: false);
        foreach (var piece in Ship.WornEquipment.Except(former))
        {
            if (PlaceOf(piece) is { } place)
                Moment.Play("gear-on", place, to: place, pictures: [piece.myInfo.icon]);
        }
        foreach (var piece in former.Except(Ship.WornEquipment))
        {
            if (PlaceOf(piece) is { } place)
                Moment.Play("gear-off", place, pictures: [piece.myInfo.icon]);
        }
    }

    public SceneObject? PlaceOf(EquipmentItemData piece) => equipmentList.PlaceOf(piece);

    public void ButtonCloseOnClick() => MainMenuScreenController.Current.GoBack();

    protected override void OnCreated()
    {
        equipmentList.callbackOnClickEquipment = this.Open;
        toggleSets.Changed = _ => Refresh(fromTop: true);
        foreach (var kind in kinds)
        {
            kind.Changed = isOn =>
            {
                // The tab that goes off is ignored, otherwise one switch could refresh twice.
                if (isOn)
                    Refresh(fromTop: true);
            };
        }
    }

    private static string NameOf(GearOrder order) => Terms.Get($"Gear/{order}");

    private void Refresh(bool fromTop)
    {
        // The tab's index is compared with the number of the ItemType, so tabs must stand in the
        // order of that enum. Index 0, or -1 when no tab is on, lets all kinds through.
        int kind = kinds.FindIndex(tab => tab.On);
        bool isSifted = kind > 0 || toggleSets.On;
        var pieces = Inventory.equipments.FindAll(piece => (kind <= 0 || (int)piece.myInfo.ItemType == kind) && (!toggleSets.On || piece.myInfo.isSetEquipment));
        equipmentList.SayIfEmpty(Terms.Get(isSifted ? "Gear/NothingLikeIt" : "Gear/Empty"));
        equipmentList.Show(pieces.In(order), isSifted ? 0 : Inventory.totalEquipmentSlot, fromTop);
        btnSort.Caption = $"{Markup.Icon("sort")} {NameOf(order)}";
        btnUnequipAll.Interactable = Ship.WornEquipment.Any();
        this.ShowBest(btnQuickEquip);
        room.Refresh();
        worn = [.. Ship.WornEquipment];
        // Starts at 1 because the first tab stands for all kinds and gets no badge. Exists runs at
        // once, so i still has the value of this turn.
        for (int i = 1; i < kinds.Count; i++)
            Object.GetOrAdd<NoticeBadgeManager>().Mark(kinds[i].Object.Frame!, Inventory.equipments.Exists(piece => piece.isNew && (int)piece.myInfo.ItemType == i));
    }
}
