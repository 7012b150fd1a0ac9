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
        Assert.Equal((true, false, false), (Eggs.StartHatching(1), Eggs.StartHatching(1), Eggs.StartHatching(0)));
        now = now.AddHours(2.9);
        Restart.Now();
        Assert.Equal("NewEgg Hatching Empty", States);
        now = now.AddHours(0.2);
        Restart.Now();
        Assert.Equal("NewEgg Hatched Empty", States);

        int gold = Save.playerData.gold;
        var deal = EggStoreData.Open(Eggs.slot2);
        Assert.NotNull(deal.Take());
        Assert.Null(EggStoreData.Open(Eggs.slot2).Take());
        Assert.True(Save.playerData.gold > gold);
        gold = Save.playerData.gold;
        Restart.Now();
        Assert.Equal(("NewEgg Empty Empty", gold, true), (States, Save.playerData.gold, Eggs.StartHatching(0)));
    }

    /// <summary>However an egg is opened or thrown away, it goes once and at its price. A program that ends at that moment has lost nothing.</summary>
    [Theory]
    [InlineData("diamonds", 48, true)]
    [InlineData("perk", 0, true)]
    [InlineData("free removal", 0, false)]
    [InlineData("removal", 5, false)]
    public void AnEggThatHatchesCanGoBeforeItsTime(string way, int price, bool bringsGold)
    {
        Save.playerData.UnlockPerk(ItemInfo.ItemID.EggHatchPerk);
        (Save.playerData.Diamond, int gold) = (200, Save.playerData.gold);
        Eggs.AddEgg(ItemInfo.ItemID.goldEgg, IMountInfo.MountType.Pombrel_00);
        Eggs.StartHatching(0);
        Assert.Null(EggStoreData.Open(Eggs.slot1).Take());
        var given = Deal().Take();
        // A surprise can be diamonds.
        int found = given!.Sum(thing => thing.item?.infoId == ItemInfo.ItemID.diamond ? thing.item.quantity : 0);
        for (int i = 0; i < 2; i++)
        {
            Assert.Equal((200 - price + found, bringsGold, "Empty Empty Empty"), (Save.playerData.diamond, Save.playerData.gold > gold, States));
            Assert.Null(Deal().Take());
            Restart.Now();
        }

        Deal Deal() => way switch
        {
            "diamonds" => EggStoreData.OpenNow(Eggs.slot1),
            "perk" => EggStoreData.OpenWithPerk(Eggs.slot1),
            _ => EggStoreData.Remove(Eggs.slot1, isFree: way == "free removal"),
        };
    }

    [Fact]
    public void FiveTimesADayAnEggHatchesAnHourSooner()
    {
        Eggs.AddEgg(ItemInfo.ItemID.goldEgg, IMountInfo.MountType.Pombrel_00);
        Assert.Null(EggStoreData.Skip(Eggs.slot1).Take());
        Eggs.StartHatching(0);
        int skips = 0;
        while (EggStoreData.Skip(Eggs.slot1).Take() != null)
            skips++;
        Restart.Now();
        Assert.Equal((5, now.AddHours(3), 18), (skips, Eggs.slot1.endTime, EggStoreData.PriceOf(Eggs.slot1.SecondsLeft)));
        now = now.AddHours(2.5);
        Save.dayCounts[FreeOffers.EggSkip.Name] = 0;
        Assert.NotNull(EggStoreData.Skip(Eggs.slot1).Take());
        Assert.Equal("Hatched Empty Empty", States);
    }

    /// <summary>Of eighty diamonds.</summary>
    [Theory]
    [InlineData(45, 44)]
    [InlineData(70, 24)]
    [InlineData(85, 12)]
    [InlineData(95, 4)]
    public void ADiscountIsExact(float percent, int price)
    {
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_13);
        Save.metaEvent_13_Data.percentDiscount = percent;
        Assert.Equal(price, EggStoreData.PriceOf(80 * GameInformation.instance.timeFor1Diamond));
        var egg = EggStoreData.OpenNow(EggStoreData.Homeless(ItemInfo.ItemID.SuperMagicalEgg));
        Assert.True(egg.PriceBefore![0].item.quantity > egg.Price[0].item.quantity);
    }

    /// <summary>What makes room for further eggs that hatch at the same time.</summary>
    [Theory]
    [InlineData("", 1)]
    [InlineData("packs", 3)]
    [InlineData("hired", 2)]
    [InlineData("a card", 2)]
    [InlineData("hired long ago", 1)]
    [InlineData("vip of an old game", 2)]
    public void RoomToHatchComesFromManySides(string source, int most)
    {
        if (source == "packs")
            Eggs.ExtraOpenerSources = ["IAP_01", "IAP_03"];
        Save.playerData.Diamond = 100;
        if (source == "hired")
            Assert.Equal((true, false), (Eggs.Hire.Take() != null, Eggs.Hire.IsOpen));
        if (source == "hired long ago")
            Eggs.startHireSlotTime = now.AddDays(-7);
        if (source == "a card")
            StoreGoods.Complete("premium");
        if (source.StartsWith("vip"))
            (Save.playerData.vipData.vipLevel, Eggs.DataVersion) = (3, 0);
        Restart.Now();
        Restart.Now();
        Assert.Equal(most, Eggs.maxNumberOfHatchingEgg);
    }

    [Fact]
    public void AClockThatWentBackCostsNoMoreThanOneHatching()
    {
        Eggs.AddEgg(ItemInfo.ItemID.goldEgg, IMountInfo.MountType.Pombrel_00);
        Eggs.StartHatching(0);
        now = now.AddDays(-3);
        Restart.Now();
        Assert.Equal(8 * 3600, Eggs.slot1.SecondsLeft);
    }

    /// <summary>The egg of the first battle lies at home, with what opens next beside it.</summary>
    [Fact]
    public void AtHomeAPressHatchesAndOpens()
    {
        var hand = new Hand(world);
        Eggs.AddEgg(ItemInfo.ItemID.newbieBox_1, IMountInfo.MountType.Pombrel_00);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1);
        var nest = world.Root.GetInChildren<EggController>().Object;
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

    /// <summary>Eight eggs share five places at home; those that take their time lead to the screen of all nests.</summary>
    [Fact]
    public void FromHomeOneComesToEveryEgg()
    {
        var hand = new Hand(world);
        for (int i = 0; i < 8; i++)
            Eggs.AddEgg(ItemInfo.ItemID.goldEgg, IMountInfo.MountType.Pombrel_00);
        Eggs.StartHatching(0);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1);
        hand.Click(world.Root.GetInChildren<ButtonDroneEggsController>().Object);
        hand.Wait(1);
        var nests = world.Root.GetInChildren<UIPanelDroneBox>().Object;
        Assert.True(nests.ActiveInScene);
        hand.Click(nests.Find("Sheet/Nest 1"));
        hand.Wait(0.3f);
        hand.Click(nests.Find("Sheet/egg/Content/Buttons/Next"));
        Assert.Equal(now.AddHours(7), Eggs.slot1.endTime);
        now = now.AddHours(8);
        hand.Wait(0.5f);
        hand.Click(nests.Find("Sheet/egg/Content/Buttons/Next"));
        hand.Wait(0.2f);
        Assert.Equal("Empty NewEgg NewEgg", States);
    }

    [Fact]
    public void AnEggHatchesOnWhileThePlayerThinksOfThrowingItAway()
    {
        var hand = new Hand(world);
        Eggs.AddEgg(ItemInfo.ItemID.goldEgg, IMountInfo.MountType.Pombrel_00);
        Eggs.StartHatching(0);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1);
        PopupManager.Instance.Open<EggRemoveController>("popups/egg-remove", popup => popup.Init(Eggs.slot1, () => { }));
        Assert.Equal("8:00:00", Time());
        now = now.AddMinutes(30);
        hand.Wait(0.2f);
        Assert.Equal("7:30:00", Time());
        now = now.AddHours(8);
        hand.Wait(0.2f);
        Assert.Equal(Terms.Get("EggDetail/Ready"), Time());

        string Time() => world.Root.GetInChildren<EggRemoveController>().Object.Find("Panel/Time").Get<Text>().Content.Split("> ")[^1];
    }

    /// <summary>Two with one press, as one alone: where operators want a connection, they stay shut without it.</summary>
    [Theory]
    [InlineData(false, "Hatched Hatched Empty")]
    [InlineData(true, "Empty Empty Empty")]
    public void EggsThatOpenTogetherAskForTheConnectionThatOperatorsWant(bool isOnline, string states)
    {
        var hand = new Hand(world);
        for (int i = 0; i < 2; i++)
            Eggs.AddEgg(ItemInfo.ItemID.silverEgg, IMountInfo.MountType.Pombrel_00);
        Eggs.slots.Take(2).ToList().ForEach(static nest => nest.status = EggStatus.Hatched);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1);
        GameInformation.instance.CheckInternetConfig.CheckInternetAllFeatures = true;
        world.Set<IConnectionProbe>(new NoNetwork { IsThere = isOnline });
        hand.Click(world.Root.GetInChildren<EggController>().Object);
        hand.Wait(0.5f);
        Assert.Equal(states, States);
        Assert.Equal(!isOnline, PopupManager.Instance.Object.GetInChildren<PopupMessageController>() != null);
    }
}
