using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class PackageTests : IDisposable
{
    private readonly World world = new(1);

    public PackageTests()
    {
        DataManager.Instance = new();
        DataManager.Instance.mountData.listMountDetail =
        [
            new() { mountType = IMountInfo.MountType.Pombrel_03, hasSummoned = true },
            new() { mountType = IMountInfo.MountType.Pombrel_15 },
        ];
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_SHIP_03_03STAR, "SoulStone_Pombrel_03:200")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_SHIP_15, "SHIP_15_3STAR:1")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_DRONE_103, "Pet_103:1")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_DIAMOND_PACK_1, "diamond:5 vipPoint:1")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_DAILY_OFFER_1, "diamond:5 gold:400")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_STARTER_PACK_1, "")]
    [InlineData(ItemInfo.ItemID.IAP_MAX_VALUE_ENUM, "")]
    public void APackageHoldsItsRewards(ItemInfo.ItemID package, string rewards)
    {
        ItemInfo.GetListRewardIAPPackage(package, out var list);
        Assert.Equal(rewards, string.Join(' ', list));
    }

    [Theory]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_SHIP_15, "cindertide.piggy.lv1a")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_SUPER_PREMIUM_CARD, "cindertide.premium.super")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_CHAPTER_PACK_1, "cindertide.packchapter1")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_CHAPTER_PACK_40, "")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_DAILY_OFFER_1, "")]
    public void APackageHasItsProduct(ItemInfo.ItemID package, string product) => Assert.Equal(product, ItemInfo.ConvertServerIAPPackageToPackId(package));

    [Fact]
    public void AWholeShipIsClaimedAsAShip()
    {
        var given = new ClaimRewardHelper().ValidateListRewards([new(new StackableItemData(ItemInfo.ItemID.SHIP_15_3STAR, 1))]);
        Assert.Equal(IMountInfo.MountType.Pombrel_15, Assert.Single(given).rewardMount);
    }
}
