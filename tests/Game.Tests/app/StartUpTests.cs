using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class StartUpTests
{
    private readonly string folder = TestFolder.New();

    [Fact]
    public void TheLoginOpensWithoutAnyNetwork() => StartUp(world => Assert.Empty(world.Log.Errors));

    [Fact]
    public void WhatTheOperatorsSetHoldsFromTheFirstScreenOn()
    {
        // As many as the game has; fewer are refused.
        string levels = string.Join(", ", Enumerable.Range(0, 12).Select(level => $"{{ \"vipPoint\": {7 * level} }}"));
        File.WriteAllText(Path.Combine(folder, "remote.json"), $$"""
            {
              "version_android": { "minimumRequiredVersion": "1", "newestVersion": "99999999" },
              "vipLevelInfo": [{{levels}}],
              "ThankYouLettersConfig": [{ "Id": "sorry", "rewardText": "1:100", "FromVersion": 1, "ToVersion": 99999999, "DateExpired": "2999-01-01" }]
            }
            """);
        for (int run = 0; run < 2; run++)
        {
            StartUp(world =>
            {
                world.Frames(30);
                var save = DataManager.Instance;
                Assert.Equal((true, false), (save.hasNewVersion, save.hasForceUpdate));
                Assert.Equal(77, GameInformation.instance.vipInfo.levels[^1].vipPoint);
                Assert.Single(save.mailBoxData.listMails, mail => mail.id == "sorry");
            });
        }
    }

    /// <summary>Somebody holds a premium card, and the values of today are slow: his letters bring what the card says, and what was withdrawn is as its authors wrote it.</summary>
    [Theory]
    [InlineData(true, 30)]
    [InlineData(false, 90)]
    public void TheValuesOfTheLastTimeHoldUntilNewOnesCome(bool hasLast, int diamonds)
    {
        const string card = GameConstant.CARD_SUPER_PREMIUM_ID;
        using var world = new World(1);
        var now = new DateTime(2026, 3, 10, 12, 0, 0);
        world.Clock.Trusted = () => now;
        world.Set(new SettingsStore(Path.Combine(folder, "settings.json")));
        int vipPoints = GameInformation.instance.vipInfo.levels[^1].vipPoint;
        DataManager.Init(folder);
        var save = DataManager.Instance;
        DataHelper.PurchasePremiumCard(save, card);
        save.inventoryData.AddStackableItem(ItemInfo.ItemID.DailyDiamond, 90, null, DataHelper.GetPremiumCardData(save, card).ExpiredDate, card);
        now = now.AddDays(1);
        var source = new SlowSource();
        if (hasLast)
            source.Last = new Dictionary<string, string> { ["vipLevelInfo"] = $"[{string.Join(", ", Enumerable.Range(0, 12).Select(level => $"{{ \"vipPoint\": {7 * level} }}"))}]", ["premiumMonthlyCardDiamondConfig"] = Card(30) };
        FirebaseInit.Instance.Source = source;
        world.Routines.Start(ApplicationManager.instance.StartServices());
        world.RunUntil(() => ApplicationManager.instance.isInited);
        Assert.False(FirebaseInit.isRemoteConfigLoaded);
        Assert.Equal($"diamond:{diamonds}", Assert.Single(DataManager.Instance.mailBoxData.listMails, mail => mail.kind == MailDetail.MailType.SuperPremiumCardRewards).reward.ToString());
        Assert.Equal(hasLast ? 77 : vipPoints, GameInformation.instance.vipInfo.levels[^1].vipPoint);

        source.Answer.SetResult(new Dictionary<string, string> { ["premiumMonthlyCardDiamondConfig"] = Card(40) });
        world.RunUntil(() => FirebaseInit.isRemoteConfigLoaded2);
        Assert.Equal((vipPoints, 40), (GameInformation.instance.vipInfo.levels[^1].vipPoint,
            GameInformation.instance.GetCardInfo(card)!.Rewards.Find(gift => gift.itemId == ItemInfo.ItemID.DailyDiamond)!.quantity));

        static string Card(int daily) => $$"""[{ "CardId": "{{card}}", "instantDiamond": 400, "dailyDiamond": {{daily}}, "bonusMaxFuel": 20 }]""";
    }

    private sealed class SlowSource : IRemoteConfigSource
    {
        public readonly TaskCompletionSource<IReadOnlyDictionary<string, string>> Answer = new();

        public IReadOnlyDictionary<string, string> Last { get; set; }

        public Task<IReadOnlyDictionary<string, string>> Fetch(bool pastCache) => Answer.Task;
    }

    private void StartUp(Action<World> check)
    {
        using var world = new World(1);
        world.Set(new SettingsStore(Path.Combine(folder, "settings.json")));
        FirebaseInit.Instance.Source = new RemoteConfigFile(Path.Combine(folder, "remote.json"));
        DataManager.Init(folder);
        Scenes.LoadNow(Constant.SCENENAME_SPLASH);
        world.RunUntil(() => Scenes.Current == Constant.SCENENAME_Login);
        Assert.True(FirebaseInit.isRemoteConfigLoaded);
        check(world);
        world.Notify(AppNotice.Quitting);
    }
}
