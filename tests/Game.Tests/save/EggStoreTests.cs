/*
 * Checks how eggs in the inventory hatch and open, by a clock that the test moves by hand. A test
 * fills slots, starts a hatching, moves now and sends the save through Load before it looks at the
 * slots again; the one at home lets the views do the work instead. Load puts a new DataManager in
 * place, so Save, Eggs and States look it up afresh with each use. Dispose fails a test that has
 * logged errors.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class EggStoreTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private DateTime now = new(2026, 3, 10, 12, 0, 0);

    public EggStoreTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
    }

    private static DataManager Save => DataManager.Instance;

    private static EggStoreData Eggs => Save.inventoryData.eggStoreData;

    private static string States => string.Join(' ', Eggs.slots.Take(3).Select(slot => slot.status));

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Fact]
    public void OneEggHatchesAtATimeAndOpensOnce()
    {
        for (int i = 0; i < 2; i++)
            Eggs.AddEgg(ItemInfo.ItemID.silverEgg, IMountInfo.MountType.Pombrel_00);
        // The calls run from left to right: slot 1 starts, is then already busy, and slot 0 finds
        // the only room to hatch taken.
        Assert.Equal((true, false, false), (Eggs.StartHatching(1), Eggs.StartHatching(1), Eggs.StartHatching(0)));
        now = now.AddHours(2.9);
        Load();
        Assert.Equal("NewEgg Hatching Empty", States);
        // 2.9 and 0.2 hours make 3.1, so a silver egg must be done between the two loads.
        now = now.AddHours(0.2);
        Load();
        Assert.Equal("NewEgg Hatched Empty", States);

        int gold = Save.playerData.gold;
        var deal = EggStoreData.Open(Eggs.slot2);
        Assert.NotNull(deal.Take());
        Assert.Null(EggStoreData.Open(Eggs.slot2).Take());
        Assert.True(Save.playerData.gold > gold);
        // Read again after the payment, so that the load below must leave the gold as it is.
        gold = Save.playerData.gold;
        Load();
        Assert.Equal(("NewEgg Empty Empty", gold, true), (States, Save.playerData.gold, Eggs.StartHatching(0)));
    }

    /// <summary>What makes room for further eggs that hatch at the same time.</summary>
    [Theory]
    [InlineData("", 1)]
    [InlineData("packs", 3)]
    [InlineData("hired", 2)]
    [InlineData("hired long ago", 1)]
    [InlineData("vip of an old game", 2)]
    public void RoomToHatchComesFromManySides(string source, int most)
    {
        if (source == "packs")
            Eggs.ExtraOpenerSources = ["IAP_01", "IAP_03"];
        if (source.StartsWith("hired"))
            Eggs.startHireSlotTime = source == "hired" ? now : now.AddYears(-1);
        if (source.StartsWith("vip"))
            (Save.playerData.vipData.vipLevel, Eggs.DataVersion) = (3, 0);
        Load();
        // A second load must not add the room of the old vip once more.
        Load();
        Assert.Equal(most, Eggs.maxNumberOfHatchingEgg);
    }

    [Fact]
    public void AClockThatWentBackCostsNoMoreThanOneHatching()
    {
        Eggs.AddEgg(ItemInfo.ItemID.goldEgg, IMountInfo.MountType.Pombrel_00);
        Eggs.StartHatching(0);
        now = now.AddDays(-3);
        Load();
        // Left as it was, the end would lie 3 days and 8 hours ahead. The load cuts that down to
        // one hatching of 8 hours.
        Assert.Equal(now.AddHours(8), Eggs.slot1.endTime);
    }

    /// <summary>The egg of the first battle lies at home, with what opens next beside it.</summary>
    [Fact]
    public void AtHomeAPressHatchesAndOpens()
    {
        var hand = new Hand(world);
        Eggs.AddEgg(ItemInfo.ItemID.newbieBox_1, IMountInfo.MountType.Pombrel_00);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1);
        var nest = world.Root.GetInChildren<NestView>().Object;
        Assert.True(world.Root.GetInChildren<ComingNextView>().Object.ActiveInScene);
        hand.Click(nest);
        Assert.Equal(EggStatus.Hatching, Eggs.slot1.status);
        now = now.AddMinutes(4);
        hand.Wait(2);
        hand.Click(nest);
        hand.Wait(0.2f);
        Assert.Equal((EggStatus.Empty, 1), (Eggs.slot1.status, Save.petData.listPetDetail.Count));
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<PopupOpened>());
    }

    private static void Load()
    {
        // Instance is replaced first, because Save in the next line must already be the loaded
        // one.
        DataManager.Instance = DataManager.Load(DataManager.GenerateDataJsonString());
        Save.ValidateDataAfterLoading(true);
    }
}
