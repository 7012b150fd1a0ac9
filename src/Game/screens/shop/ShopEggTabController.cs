using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Eggs and chests: first the free ones, then those that hold something good for certain.</summary>
public sealed class ShopEggTabController : ShopTabController
{
    private ShopPanelFreeEggRowController freeDroneController, freeEquipmentController;
    private ShopPanelRowController premiumDroneChest, premiumEquipmentChest;

    /// <summary>For what else the shop's table names.</summary>
    private Template rowPrefab;

    private readonly List<ShopPanelRowController> others = [];

    public override SceneObject? Sought(ScreenID place) => place switch
    {
        ScreenID.ShopCommonEgg => freeDroneController.Object,
        ScreenID.ShopCommonChest => freeEquipmentController.Object,
        ScreenID.ShopPet => premiumDroneChest.Object,
        ScreenID.ShopEquipment => premiumEquipmentChest.Object,
        _ => null,
    } is { Active: true } row ? row : null;

    public override void RefreshList()
    {
        freeDroneController.SetData(ShopChest.DroneEgg, Shop.RefreshList);
        freeEquipmentController.SetData(ShopChest.GearChest, Shop.RefreshList);
        ShowFine(premiumDroneChest, ShopChest.FineDroneEgg);
        ShowFine(premiumEquipmentChest, ShopChest.FineGearChest);
        var further = ShopChest.Others.FindAll(chest => chest.IsForSale);
        others.Show(further.Count, rowPrefab, Object, (row, i) => row.SetData(further[i], Shop.RefreshList));
    }

    private void ShowFine(ShopPanelRowController row, ShopChest chest)
    {
        row.Object.Active = chest.IsForSale;
        if (chest.IsForSale)
            row.SetData(chest, Shop.RefreshList);
    }
}

/// <summary>Chests with soul stones, as long as they are sold or the player holds some.</summary>
public sealed class ShipShardChestRowShop : ShopTabController
{
    private List<ShopPanelRowController> rows = [];
    private Template rowPrefab;

    public override bool Exists => Chests.Count > 0;

    public override IEnumerable<Action> Preparation => rows.Making(Chests.Count, rowPrefab, Object);

    private static List<ShopChest> Chests => [.. ShopChest.All.Where(chest => chest.IsOfStones && (chest.IsForSale || chest.Held > 0))];

    public override void RefreshList()
    {
        var chests = Chests;
        rows.Show(chests.Count, rowPrefab, Object, (row, i) => row.SetData(chests[i], Shop.RefreshList));
    }
}
