/*
 * Fills piggy banks, opens them through the store or as gifts, and checks what is paid and what
 * the player is told. The constructor sets the clock, resets the save, builds the main bank by
 * hand and starts the first two small banks; the tests then work on that save. Balances grow
 * through playerData, purchases go through StoreGoods.Complete, and the gain is read from the
 * player's diamonds or from the letters in the mailbox. Restart.Now stands between two purchases
 * where an opened bank must stay opened after the save is loaded again. The clock has to be set
 * before anything that depends on dates.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class PiggyBankTests : IDisposable
{
    private readonly World world = new(seed: 1);
    /// <summary>
    /// Fixed for the whole test; time passes by giving world.Clock.Trusted a new function.
    /// </summary>
    private readonly DateTime now = new(2026, 3, 10, 12, 0, 0);

    public PiggyBankTests()
    {
        // The trusted clock stands four hours later than now, while the dates of the events are
        // counted from now itself.
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 60;
        // The main bank gets its record directly, with an end three days away, whereas the small
        // banks come through Festival.Begin.
        Save.metaEvent_20_Data = new() { myType = IEventData.Type.MetaEvent_20, timeToInActive = now.AddDays(3) };
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_PiggyBankStage_1);
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_PiggyBankStage_2);
    }

    private static DataManager Save => DataManager.Instance;

    /// <summary>
    /// Looked up at each use, so after a purchase or a restart it shows the present record and not
    /// one kept from before.
    /// </summary>
    private static IPiggyBank Bank => Save.metaEvent_20_Data;

    public void Dispose()
    {
        // An error that was merely logged fails the test too. The log is read before the world
        // goes.
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>
    /// Walks through all sizes of the main bank. Each round tries to buy too early, fills the bank,
    /// buys it, and tries once more after a restart.
    /// </summary>
    [Fact]
    public void EachBankOpensOnceWhenItIsFull()
    {
        var opened = new List<int>();
        while (!Bank.IsOver)
        {
            // Kept because Bank.Product can name the next bank after the purchase, and the second
            // attempt has to be for the same product.
            string product = Bank.Product;
            Assert.Null(StoreGoods.Complete(product));
            // Balances have fractions and are told rounded down: with a limit of 300, 299.6 is
            // told as 299 and does not open the bank yet.
            Save.playerData.UpdatePiggyBalance(Bank.Limit - 0.4f);
            Assert.Equal((null, Bank.Limit - 1), (StoreGoods.Complete(product), Bank.Told));
            // Far more than the missing 0.4, yet what is told stops at the limit.
            Save.playerData.UpdatePiggyBalance(20);
            Assert.Equal(Bank.Limit, Bank.Told);
            int diamonds = Save.playerData.diamond;
            Assert.NotNull(StoreGoods.Complete(product));
            Restart.Now();
            Assert.Null(StoreGoods.Complete(product));
            // Measured after the refused second attempt, so a double payment would show here as
            // well.
            opened.Add(Save.playerData.diamond - diamonds);
        }
        // The gains must match the limits in number, size and order, which also shows that no size
        // was skipped.
        Assert.Equal(Bank.Limits, opened);
        Assert.False(IPiggyBank.GiftOf(Bank).IsOpen);
    }

    /// <summary>Of which the player is told once.</summary>
    [Fact]
    public void WhatComesToAFullBankIsNewsAgain()
    {
        Save.playerData.UpdatePiggyBalance(Bank.Limit);
        Assert.True(Save.playerData.willShowPiggyBank);
        // Both marks are set by hand as if the player had seen the full bank. The 30 that follow
        // add nothing to Saved and do not raise the popup flag again, but they take back the read
        // mark.
        Save.playerData.willShowPiggyBank = false;
        HomePanelController.HAS_READ_PIGGY_BANK = true;
        Save.playerData.UpdatePiggyBalance(30);
        Assert.Equal((Bank.Limit, false, false), (Bank.Saved, Save.playerData.willShowPiggyBank, HomePanelController.HAS_READ_PIGGY_BANK));
    }

    /// <summary>Whoever did not open it in time gets a full one by mail, unless the store would have taken money.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(4.99f, false)]
    public void OnlyAFreeBankComesByItself(float price, bool comes)
    {
        // The free row keeps the store the world came with. With a price of 4.99 the same full
        // bank must not open through IPiggyBank.Opening.
        if (price > 0)
            world.Set<IStore>(new PaidStore(price));
        Save.playerData.UpdatePiggyBalance(Bank.Limit);
        Assert.Equal(comes, IPiggyBank.Opening(Bank, () => { }).IsOpen);
    }

    /// <summary>Operators can let them run at once: three sizes of one offer.</summary>
    [Theory]
    [InlineData(-1, "300")]
    [InlineData(1, "")]
    [InlineData(2, "100")]
    public void OfSmallBanksSideBySideOneIsPaidAtTheirEnd(int opened, string letters)
    {
        // The constructor began two of them; this makes three.
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_PiggyBankStage_3);
        var banks = Save.metaEvent_PiggyBankStages;
        // Sizes are 100, 200 and 300, each full from the start, and all run from yesterday until
        // five days from now.
        foreach (var (i, bank) in banks.Index())
            (bank.diamondLimit, bank.diamondAdded, bank.timeToActive, bank.timeToInActive) = (100 * (i + 1), 100 * (i + 1), now.AddDays(-1), now.AddDays(5));
        Assert.Equal(3, MetaEvent_PiggyBank_Stage.Shown.Count());
        // A value of -1 buys nothing; otherwise it counts from one, so 2 buys banks[1] with 200
        // diamonds.
        if (opened >= 0)
            Assert.NotNull(StoreGoods.Complete(banks[opened - 1].iapPackId));
        // Buying the middle bank takes the larger one away with it, and the smaller one stays on
        // show.
        if (opened == 2)
            Assert.Equal([banks[0]], MetaEvent_PiggyBank_Stage.Shown);
        // Empties the mailbox so that the letters counted below come from the end of the banks.
        Save.mailBoxData.listMails.Clear();
        world.Clock.Trusted = () => now.AddDays(6);
        Save.CheckAndRemoveInactiveEvent();
        // One letter at most is expected, for the largest bank still on show: 300 when none was
        // bought, 100 after the 200 was bought, and none after the 100 was bought.
        Assert.Equal(letters, string.Join(' ', Save.mailBoxData.listMails.Select(letter => letter.Rewards.First(reward => reward.item.infoId == ItemInfo.ItemID.diamond).item.quantity)));
    }

    /// <summary>What they say of three banks stays where it is after the last day.</summary>
    [Fact]
    public void TheTextsOfTheOperatorsPayNothingAfterTheEnd()
    {
        string[] keys = [FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv1, FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv2, FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv3];
        // Writes three overlapping offers of 100, 200 and 300 diamonds, which last until 15 March.
        foreach (var (i, key) in keys.Index())
            FirebaseInit.FakeDefaultKey(key, $$"""{ "eventId": "small{{i}}", "timeStart": "2026-03-01", "timeExpire": "2026-03-15", "diamondLimit": {{100 * (i + 1)}}, "iapPackId": "piggy.welcome{{i + 1}}", "hideAfterSeconds": 9999999 }""");
        ApplicationManager.StartSeasons();
        Save.metaEvent_PiggyBankStages.ForEach(static bank => bank.diamondAdded = bank.diamondLimit);
        // Starts the seasons on four days from 15 to 18 March with the texts still in place. A
        // bank that was made anew from its text would pay again.
        for (int day = 5; day < 9; day++)
        {
            world.Clock.Trusted = () => now.AddDays(day);
            ApplicationManager.StartSeasons();
        }
        // Collects the diamonds of all letters, so a second payment on any of the days would make
        // the list longer.
        Assert.Equal([300], Save.mailBoxData.listMails.SelectMany(letter => letter.Rewards).Where(reward => reward.item.infoId == ItemInfo.ItemID.diamond).Select(reward => reward.item.quantity));
    }

    /// <summary>The free diamonds of a day are shared, and no bank takes more than it holds.</summary>
    [Fact]
    public void SmallBanksFollowEachOther()
    {
        var first = Assert.Single(Save.metaEvent_PiggyBankStages, bank => bank.canShow && bank.myType == IEventData.Type.MetaEvent_PiggyBankStage_1);
        // One Take brings the gifts of the whole day together, which is the daily number of ads
        // times GiftSize; the next Take finds nothing.
        Assert.NotNull(IPiggyBank.GiftOf(first).Take());
        Assert.Null(IPiggyBank.GiftOf(first).Take());
        Assert.Equal(GameInformation.instance.videoAdInfo.MaxPiggyStageAdsPerDay * ((IPiggyBank)first).GiftSize, first.diamondAdded);
        Assert.False(Save.playerData.IsPiggyBankStageFull(first.myType));
        // Asks for 1000, but the score must stop at diamondLimit.
        Save.playerData.UpdatePiggyStageBalance(first.myType, 1000);
        Assert.Equal((true, first.diamondLimit), (Save.playerData.IsPiggyBankStageFull(first.myType), Save.playerData.CurrentPiggyBankStageScore(first.myType)));
        // An event that is no piggy bank gives false and 0 instead of an exception.
        Assert.Equal((false, 0), (Save.playerData.IsPiggyBankStageFull(IEventData.Type.MetaEvent_04), Save.playerData.CurrentPiggyBankStageScore(IEventData.Type.MetaEvent_04)));
        int diamonds = Save.playerData.diamond;
        Assert.NotNull(StoreGoods.Complete(first.iapPackId));
        Restart.Now();
        Assert.Null(StoreGoods.Complete(first.iapPackId));
        Assert.Equal(first.diamondLimit, Save.playerData.diamond - diamonds);
        // The second small bank was begun in the constructor too, yet none is on show once the
        // first has been paid.
        Assert.DoesNotContain(Save.metaEvent_PiggyBankStages, bank => bank.canShow);
    }

    /// <summary>
    /// Sells at once and with success, and names the same price whatever the product.
    /// </summary>
    private sealed class PaidStore(float price) : IStore
    {
        public void Buy(string productId, Action<bool> done) => done(true);

        public float PriceOf(string productId) => price;
    }
}
