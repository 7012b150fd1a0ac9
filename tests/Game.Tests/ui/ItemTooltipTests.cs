using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class ItemTooltipTests : IDisposable
{
    private readonly World world = new(1);
    private readonly DataManager save;

    public ItemTooltipTests()
    {
        DataManager.ResetToDefault();
        save = DataManager.Instance;
        save.playerData.gold = 1_250_000;
        save.playerData.diamond = 40;
        save.playerData.genericShipPart = 3;
        save.playerData.vipData.vipPoint = 7;
        save.petData.petShards.Add(new(IPetInfo.PetType.Pet_03, 12));
        save.mountData.GetMountDetail(IMountInfo.MountType.Pombrel_00).soulStone = 5;
        save.mountData.GetMountDetail(IMountInfo.MountType.Pombrel_06).soulStone = 6;
        save.mountData.GetMountDetail(IMountInfo.MountType.Pombrel_07).soulStone = 500;
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void TheTooltipOfAnItemSaysHowMuchThePlayerHas()
    {
        var first = save.mountData.GetMountDetail(IMountInfo.MountType.Pombrel_00);
        var built = save.mountData.GetMountDetail(IMountInfo.MountType.Pombrel_06);
        int shards = DOListPet.Instance.GetPetInfo(IPetInfo.PetType.Pet_03).shardRequired;
        (ItemInfo.ItemID Item, string Value)[] cases =
        [
            (ItemInfo.ItemID.gold, "1,250,000"),
            (ItemInfo.ItemID.diamondCollected, "40"),
            (ItemInfo.ItemID.GenericShipPart, "3"),
            (ItemInfo.ItemID.RandomSoultone, ""),
            (ItemInfo.ItemID.vipPoint, $"7/{GameInformation.instance.vipInfo.GetVipInfoForLevel(save.playerData.vipData.vipLevel + 1).vipPoint}"),
            (ItemInfo.ItemID.SoulStone_Pombrel_00, $"5/{first.numSoulStoneNeedToEvolve}"),
            (ItemInfo.ItemID.originalMountSoulStone, $"5/{first.numSoulStoneNeedToEvolve}"),
            (ItemInfo.ItemID.SoulStone_Pombrel_06, $"6/{built.numSoulStonesNeedToSummon}"),
            // It comes with a VIP level, whatever stones there are.
            (ItemInfo.ItemID.SoulStone_Pombrel_07, "500"),
            (ItemInfo.ItemID.Shard_Glimmerkin_03, $"12/{shards}"),
            (ItemInfo.ItemID.medal, ""),
        ];
        foreach (var (item, value) in cases)
            Assert.Equal((item, value), (item, ItemTooltip.Of(new(item, 0)).YouHaveValue));

        Assert.Equal([true, false, false], new[] { built, save.mountData.GetMountDetail(IMountInfo.MountType.Pombrel_07), first }
            .Select(ship => ship.mySoulStoneInfo).Select(stone => ItemTooltip.Of(new(stone.id, 0)).Description == stone.description));

        // Stones of a ship that they do not bring: who buys them is told what does.
        Assert.EndsWith("Comes with VIP level 3", ItemTooltip.Of(new(ItemInfo.ItemID.SoulStone_Pombrel_07, 0)).Description);
        Assert.Matches("Build: Veilfin 5.* \\+ Brinelance 5", ItemTooltip.Of(new(ItemInfo.ItemID.SoulStone_Pombrel_14, 0)).Description);

        first.levelEvolution = 20;
        Assert.Equal("5", ItemTooltip.Of(new(ItemInfo.ItemID.SoulStone_Pombrel_00, 0)).YouHaveValue);
        save.playerData.vipData.vipLevel = 1000;
        Assert.Equal("7", ItemTooltip.Of(new(ItemInfo.ItemID.vipPoint, 0)).YouHaveValue);
    }

    [Theory]
    [InlineData(2, 14, 30, "2:14:30")]
    [InlineData(30, 5, 0, "1d 6h")]
    public void ThePerkForEggsSaysWhenItIsThereAgain(int hours, int minutes, int seconds, string shown)
    {
        world.Clock.Trusted = () => new DateTime(2030, 1, 1, 12, 0, 0);
        GameInformation.instance.eggHatchPerkDelay = new TimeSpan(hours, minutes, seconds).TotalSeconds;
        while (FreeOffers.EggOfPerk.Use())
        {
        }
        Assert.EndsWith(shown, ItemTooltip.Of(new(ItemInfo.ItemID.EggHatchPerk, 0)).Note);
    }
}
