using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The gifts for beginners follow each other.</summary>
public sealed class StarterPackTests : IDisposable
{
    private readonly World world = new(1);
    private DateTime now = new(2026, 3, 12, 12, 0, 0);

    public StarterPackTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
        ApplicationManager.SetServerDate(now);
    }

    private static DataManager Save => DataManager.Instance;

    private static NewStartPackSaveData Packs => Save.playerData.newStarterPackData;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>
    /// "map" goes there, "+" lets hours pass, "-" puts a clock right that was so far ahead, "take" takes what is open. A gift that was missed leads on as
    /// one that was taken; only time opens the next. The first one opens no popup on the first evening, and waits for a week.
    /// </summary>
    [Theory]
    [InlineData("3", "")]
    [InlineData("4", "start1")]
    [InlineData("4 +167", "start1")]
    [InlineData("4 +168", "")]
    [InlineData("4 +168 10 +24", "start2")]
    [InlineData("4 take", "")]
    [InlineData("4 take 10 +23", "")]
    [InlineData("4 take 10 +24", "start2")]
    [InlineData("4 take 9 +24", "")]
    [InlineData("18", "wing start1")]
    [InlineData("18 take +24 take +24 take +24", "")]
    [InlineData("18 +168 +24 +24", "start2")]
    [InlineData("10 +240 +0 +240 +0 -480", "start1")]
    [InlineData("20 +240 +0 +240 +0 take -480", "wing")]
    public void GiftsOpenInTheirTime(string steps, string open)
    {
        foreach (string step in steps.Split(' '))
        {
            if (step == "take")
                Packs.GetAvailablesPacks().ForEach(pack => Assert.NotNull(StoreGoods.Complete(pack.androidPackId)));
            else if (step[0] is '+' or '-')
                now = now.AddHours(int.Parse(step));
            else
                Save.storyModeData.currentMap = int.Parse(step);
            if (step[0] == '-')
                Packs.CheckAndFixDateTimeBug();
            Packs.GetAvailablesPacks();
        }
        Assert.Equal(open.Split(' ', StringSplitOptions.RemoveEmptyEntries).Order(), Packs.GetAvailablesPacks().Select(pack => pack.nodeId).Order());
    }

    /// <summary>As operators write "once more".</summary>
    [Fact]
    public void TwoGiftsCanNameTheSameProduct()
    {
        NewStarterPackMeta.Current.GetNodeDesignFromId("start2")!.androidPackId = "start1";
        Save.storyModeData.currentMap = 10;
        Assert.NotNull(StoreGoods.Complete("start1"));
        now = now.AddHours(24);
        Assert.Equal("start2", Assert.Single(Packs.GetAvailablesPacks()).nodeId);
        Assert.NotNull(StoreGoods.Complete("start1"));
        Assert.Empty(Packs.GetAvailablesPacks());
    }

    [Fact]
    public void AGiftIsTakenOnceAndItsShipTurnsIntoStonesForWhoHasIt()
    {
        Save.storyModeData.currentMap = 18;
        var gift = Packs.GetAvailablesPacks().Find(pack => pack.nodeId == "wing")!;
        var won = gift.GetReward()[0];
        Assert.Equal(WSRewardData.RewardType.mount, won.type);
        Assert.NotNull(StoreGoods.Complete(gift.androidPackId));
        Assert.Null(StoreGoods.Complete(gift.androidPackId));
        Assert.True(Save.mountData.GetMountDetail(won.rewardMount).hasSummoned);
        Assert.Equal(WSRewardData.RewardType.item, gift.GetReward()[0].type);
        Assert.DoesNotContain(Packs.GetAvailablesPacks(), pack => pack.nodeId == "wing");
    }

    /// <summary>Operators' values come after the save: nobody loses his gifts because of that.</summary>
    [Fact]
    public void GiftsWithoutADesignAreKept()
    {
        Packs.processingNodes.Add(new() { nodeId = "of the operators", activated = true });
        var opens = now.AddHours(20);
        Packs.processingNodes.Add(new() { nodeId = "start2", preNodeId = "of the operators", activeCooldownTime = opens });
        Packs.CheckAndFixDateTimeBug();
        Packs.GetAvailablesPacks();
        Assert.NotNull(Packs.GetProcessingNode("of the operators"));
        Assert.Equal(opens, Packs.GetProcessingNode("start2").activeCooldownTime);
    }

    /// <summary>The first start had no network, and so the built-in gifts. Each list begins once, however often they take turns.</summary>
    [Fact]
    public void TheOperatorsFirstGiftComesToWhoBeganWithoutTheirValues()
    {
        const string key = FirebaseRemoteConfigKey.kNewStarterpackData;
        string builtIn = FirebaseInit.GetValueRemoteConfig(key);
        string theirs = """{ "startNodeIds": ["hello"], "nodeDatas": [{ "nodeId": "hello", "androidPackId": "start1" }], "rewardNodeDatas": [{ "nodeId": "hello", "rewards": "1:5" }] }""";
        Save.storyModeData.currentMap = 4;
        Assert.Equal("start1", Assert.Single(Packs.GetAvailablesPacks()).nodeId);
        FirebaseInit.FakeDefaultKey(key, theirs);
        Assert.Equal("hello", Assert.Single(Packs.GetAvailablesPacks()).nodeId);
        Packs.AddSeenNode("hello");
        Packs.OnBuyNode("hello");
        FirebaseInit.FakeDefaultKey(key, builtIn);
        Assert.Equal("start1", Assert.Single(Packs.GetAvailablesPacks()).nodeId);
        FirebaseInit.FakeDefaultKey(key, theirs);
        Assert.Empty(Packs.GetAvailablesPacks());
    }

    /// <summary>A pack that runs is there again when its last day is over, and its letters come once.</summary>
    [Fact]
    public void PacksThatRunAreThereAgainWhenTheyHaveEnded()
    {
        Save.storyModeData.currentMap = 20;
        Assert.NotNull(StoreGoods.Complete("post1"));
        Assert.Equal(7, Save.mailBoxData.listMails.Count(mail => mail.kind == MailDetail.MailType.SpecialPack));
        now = now.Date.AddDays(7).AddSeconds(-1);
        Assert.Null(StoreGoods.Complete("post1"));
        now = now.AddSeconds(1);
        Assert.NotNull(StoreGoods.Complete("post1"));
        // Half a year ahead it came again by itself, in the place of the next one.
        Save.cashShopData.specialPacks.ForEach(static pack => pack.isSubscribed = pack.IsRunning);
        now = now.AddDays(180);
        Save.cashShopData.ResetOnNewDay();
        now = now.AddDays(-180);
        Save.cashShopData.CheckAndFixDateTimeBug();
        now = now.AddDays(13);
        Assert.Null(StoreGoods.Complete("post1"));
        now = now.AddDays(1);
        Assert.NotNull(StoreGoods.Complete("post1"));
        // A clock that was a year ahead keeps nobody waiting for that long.
        now = now.AddYears(1);
        Assert.NotNull(StoreGoods.Complete("post1"));
        now = now.AddYears(-1);
        Save.cashShopData.CheckAndFixDateTimeBug();
        now = now.AddDays(7);
        Assert.NotNull(StoreGoods.Complete("post1"));
    }
}
