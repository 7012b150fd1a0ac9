/*
 * Takes deals made up for the test, and some that the game itself offers, and compares purse and
 * goods before and after. Take collects the price, gives the goods and runs Mark; it returns what
 * was given, or null when the deal is not made, and then nothing may have moved. Purse.Of counts
 * what is owned of an item, so one check serves currencies and stackable items alike. The
 * constructor's starting sums are what many expected numbers build on.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class DealTests : IDisposable
{
    private readonly World world = new(1);

    public DealTests()
    {
        // Later results start from these sums: 100 gold less 30 is the 70, and 10 diamonds become
        // the 11 or the 9.
        DataManager.ResetToDefault();
        (Player.Gold, Player.Diamond) = (100, 10);
    }

    private static DataManager Save => DataManager.Instance;

    private static PlayerData Player => Save.playerData;

    public void Dispose() => world.Dispose();

    /// <summary>Each price once with just enough of it, and once with one too few.</summary>
    [Theory]
    [InlineData(ItemInfo.ItemID.gold)]
    [InlineData(ItemInfo.ItemID.diamond)]
    [InlineData(ItemInfo.ItemID.medal)]
    [InlineData(ItemInfo.ItemID.socialPoint)]
    [InlineData(ItemInfo.ItemID.stamina)]
    [InlineData(ItemInfo.ItemID.EVENT_TOKEN_03)]
    [InlineData(ItemInfo.ItemID.SoulStone_Pombrel_02)]
    [InlineData(ItemInfo.ItemID.GenericShipPart)]
    [InlineData(ItemInfo.ItemID.Shard_Fire)]
    [InlineData((ItemInfo.ItemID)2003)]
    public void WhatIsPaidIsGoneAndWhoHasTooLittleKeepsIt(ItemInfo.ItemID currency)
    {
        Save.inventoryData.AddStackableItem(currency, 5);
        // Read back instead of taken as 5, for gold and diamonds are there already.
        int had = Purse.Of(currency);
        int sold = 0;
        Deal Offer(int price) => new("test") { Price = [new(currency, price)], Goods = [new(ItemInfo.ItemID.Revive_Ticket, 2)], Mark = () => sold++ };

        Assert.Null(Offer(had + 1).Take());
        Assert.Equal((had, 0, 0), (Purse.Of(currency), sold, Purse.Of(ItemInfo.ItemID.Revive_Ticket)));
        Assert.NotNull(Offer(had).Take());
        Assert.Equal((0, 1, 2), (Purse.Of(currency), sold, Purse.Of(ItemInfo.ItemID.Revive_Ticket)));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Gold in two parts has to be there for both, and is paid to the last coin.</summary>
    [Theory]
    [InlineData(159, 159)]
    [InlineData(160, 0)]
    [InlineData(20_000_161, 20_000_001)]
    public void PartsOfAPriceAddUp(int gold, int left)
    {
        // The two gold parts make 160. With 159 each is covered alone, so checking them one by one
        // would let the sale through. 20,000,161 lies beyond 16,777,216, up to which a float holds
        // every whole number, so a sum kept in one would lose the odd coin.
        Player.Gold = gold;
        new Deal("test") { Price = [new(ItemInfo.ItemID.gold, 80), new(ItemInfo.ItemID.medal, 0), new(ItemInfo.ItemID.gold, 80)], Goods = [new(ItemInfo.ItemID.medal, 1)] }.Take();
        Assert.Equal(left, Player.gold);
    }

    /// <summary>A choice, and a number of pieces, change the goods and nothing else.</summary>
    [Fact]
    public void WhatItsMarkPaysIsPaidOnce()
    {
        Player.Gold = 100;
        // Take leaves the payment to Mark here. The choice costs 20 and the two pieces 40, which
        // leaves 40 of 100, and the medals are 3 + 2. Collecting the price as well would leave
        // less.
        Deal offer = new("test") { Price = [new(ItemInfo.ItemID.gold, 20)], Goods = [new(ItemInfo.ItemID.medal, 1)], IsPaidByMark = true, Mark = () => Player.Gold -= 20 };
        offer.With([new(ItemInfo.ItemID.medal, 3)]).Take();
        offer.Times(2).Take();
        Assert.Equal((40, 5), (Player.gold, Player.medal));
    }

    [Fact]
    public void WhatTakesSeveralStepsComesWithTheLast()
    {
        // Steps are counted in the tracker, not in the deal, so a new deal goes on where the last
        // one stopped.
        ShopItemTracker seen = new();
        for (int medals = 0; medals < 2; medals++)
        {
            // The first two steps succeed without giving anything, so they return an empty list,
            // not null. Mark sets the count back with the third, and the next round needs three
            // again.
            foreach (int given in new[] { 0, 0, 1 })
                Assert.Equal(given, new Deal("pack") { Goods = [new(ItemInfo.ItemID.medal, 1)], Steps = 3, Tracker = seen, Mark = () => seen.NumAdsWatched = 0 }.Take()?.Count);
            Assert.Equal(medals + 1, Player.medal);
        }
    }

    [Fact]
    public void ADealHoldsOnceAndNothingIsPaidForNothing()
    {
        var deal = new Deal("test") { Price = [new(ItemInfo.ItemID.gold, 30)], Goods = [new(ItemInfo.ItemID.diamond, 1)] };
        Assert.NotNull(deal.Take());
        Assert.Null(deal.Take());
        Assert.Null(new Deal("empty egg") { Price = [new(ItemInfo.ItemID.gold, 30)], Draw = () => [] }.Take());
        Assert.Null(new Deal("sold out") { Left = () => 0, Goods = deal.Goods }.Take());
        // A price of 0 with no currency, or in iap, does not make a gift: the deal is refused.
        foreach (var currency in new[] { PriceInfo.Currency.none, PriceInfo.Currency.iap })
            Assert.Null(new Deal("no price") { Price = new PriceInfo(currency, 0).Things(), Goods = deal.Goods }.Take());
        Assert.Null(new Deal("a price below zero") { Price = [new(ItemInfo.ItemID.gold, -5)], Goods = deal.Goods }.Take());
        Assert.Equal((70, 11), (Player.gold, Player.diamond));
    }

    /// <summary>Whoever has made such a deal, and whatever its button says.</summary>
    [Fact]
    public void WhatBringsNothingIsClosed()
    {
        Player.Level = GameInformation.instance.maxLevel - 1;
        int missing = Player.ExpToLastLevel;
        // Goods is cut to what can still be used: of missing + 5 only missing is shown.
        Deal Lesson() => new("lesson") { Price = [new(ItemInfo.ItemID.gold, 30)], Goods = [new(ItemInfo.ItemID.exp, missing + 5)] };
        Assert.Equal(missing, Lesson().Goods[0].item.quantity);
        Assert.NotNull(Lesson().Take());
        Assert.Null(Lesson().Take());
        // From 7 to 7 is no change, so the deal is refused before its Mark can empty the purse.
        Assert.Null(new Deal("last step") { Price = [new(ItemInfo.ItemID.gold, 30)], Changes = [new("", () => 7, 7)], Mark = () => Player.Gold = 0 }.Take());
        // Without a price the same goods can still be taken, though the last level is reached.
        Assert.NotNull(new Deal("done") { Goods = Lesson().Goods }.Take());
        Assert.Equal(70, Player.gold);
    }

    [Fact]
    public void APurseAtItsEndTakesNoMore()
    {
        var pack = CashShop.GoldOnSale.First();
        (Player.Gold, Player.Diamond) = (int.MaxValue - 100, 5_000);
        // Only 100 more gold fit into an int, so a bigger pack is refused as a whole and the
        // diamonds stay too.
        Assert.Null(CashShop.Gold(pack).Take());
        Assert.Equal((int.MaxValue - 100, 5_000), (Player.gold, Player.diamond));
    }

    [Fact]
    public void OnlyTheSeasonPointsThatAreMissingAreSold()
    {
        var pass = Player.seasonPassData;
        (pass.currentStep, pass.currentPoint) = (pass.maxStep - 1, pass.maxPoint - 1);
        // On the last step but one and a point short of its end, a single point is missing, and it
        // costs one of the ten diamonds.
        Assert.Single(pass.MorePoints.Take()!);
        Assert.Equal((9, true, false), (Player.diamond, pass.IsMaxedLevels(), pass.MorePoints.IsOpen));
    }

    /// <summary>Of three tickets and five pieces the first piece is enough.</summary>
    [Fact]
    public void WhatMakesNoDifferenceIsNotTaken()
    {
        List<ItemInfo.ItemID> tickets = [ItemInfo.ItemID.Upgrade_Equipment_Ticket_1, ItemInfo.ItemID.Upgrade_Equipment_Ticket_2, ItemInfo.ItemID.Upgrade_Equipment_Ticket_3];
        tickets.ForEach(ticket => Save.inventoryData.AddStackableItem(ticket, 1));
        for (int i = 0; i < 6; i++)
            Save.inventoryData.AddEquipment(UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(ItemInfo.ItemID.Equipment_Weapon_01, Rarity.Legendary, null), null);
        var pieces = Save.inventoryData.equipments;
        Player.Gold = 500;
        Assert.NotNull(pieces[0].NextLevel([.. pieces.Skip(1)], tickets).Take());
        // One piece of the five is used up for the level, and all three tickets are kept.
        Assert.Equal((1, 5, 3), (pieces[0].level, pieces.Count, tickets.Sum(Purse.Of)));
    }

    /// <summary>Each of the claims sends something, and of the last eggs only some find a nest.</summary>
    [Fact]
    public void AllThatIsTakenAtOnceIsToldOnceAsItCame()
    {
        int nests = Save.inventoryData.eggStoreData.numberOfEmptySlot;
        Deal[] deals = [Gift(ItemInfo.ItemID.SelectSoulstone, 7), Gift(ItemInfo.ItemID.diamond, 4), Gift(ItemInfo.ItemID.SelectSoulstone, 3), Gift(ItemInfo.ItemID.goldEgg, nests + 2), Gift(ItemInfo.ItemID.goldEgg, 1)];
        // Of nests + 3 eggs claimed, as many as there are nests come at once and 3 go by mail, as
        // do the 7 + 3 stones.
        Assert.Equal(["diamond:4", $"goldEgg:{nests}"], Deal.TakeAll(deals).Select(come => come.ToString()));
        Assert.Equal(["SelectSoulstone:10", "goldEgg:3"], Purse.Sum([.. Save.mailBoxData.listMails.SelectMany(letter => letter.Rewards)]).Select(sent => sent.ToString()).Order());
        ClaimRewardHelper.Instance.CheckStatusMailChanged();
        string[] told = PopupManager.Instance.Object.GetInChildren<ToastController>().Words.Split("<br>");
        Assert.Equal((3, true, true), (told.Length, told[1].Contains("×10"), told[2].Contains("×3")));
        Assert.False(ClaimRewardHelper.Instance.mailChanged);

        static Deal Gift(ItemInfo.ItemID item, int count) => new("test", item) { Goods = [new(item, count)] };
    }

    [Fact]
    public void EachLevelOfEachPieceOfGearBringsSomething()
    {
        foreach (var info in DOListItem.Instance.ListItemData.OfType<EquipmentInfo>())
        {
            var piece = UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(info.id, Rarity.Common, null)!;
            while (!piece.IsLevelMax())
            {
                // Were GainLevel to do nothing, the loop would not end by itself; the comparison
                // stops it in the first round, and the name tells which piece failed.
                string before = Worth(piece);
                piece.GainLevel();
                Assert.NotEqual((info.myName, before), (info.myName, Worth(piece)));
            }
        }

        // The number behind it says nothing.
        static string Worth(EquipmentItemData piece) => string.Join(' ', piece.substats.Prepend(piece.primaryStat).Where(stat => stat.id != EquipmentItemStatId.Immune));
    }
}
