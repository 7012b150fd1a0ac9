/*
 * Tests the fortune tree, where picking a fruit pays tokens, gives its prize and opens the fruits
 * above it. The constructor starts the season at stage 60 with 5,000 tokens, and the helpers at
 * the end find, pick and list fruits by node number. Tests climb with Pick, which goes through the
 * deal of Tree.Fruit, and move on with NextTree, which raises SeasonNum and locks the fruits
 * again. Changed descriptions are written into RemoteConfig and take effect with ValidateData.
 */
using Cindertide.Engine;
using Status = Cindertide.Game.MetaEvent_RoadGiftData.STATUS;

namespace Cindertide.Game.Tests;

public sealed class FortuneTreeTests : IDisposable
{
    private readonly World world = new(1);
    /// <summary>
    /// A field, because the clock reads it at each call: the test of the next tree moves it on to
    /// the next day.
    /// </summary>
    private DateTime now = new(2026, 2, 20, 16, 0, 0);

    public FortuneTreeTests()
    {
        world.Clock.Trusted = () => now;
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 60;
        ApplicationManager.StartSeasons();
        Save.playerData.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_02, 5_000);
    }

    private static DataManager Save => DataManager.Instance;

    private static MetaEvent_RoadGiftData Tree => Save.metaEvent_RoadGift;

    private static int Tokens => Save.playerData.GetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_02);

    public void Dispose() => world.Dispose();

    /// <summary>Two ways lead to the fruit in the middle: whoever has picked it does not find it again on the other one.</summary>
    [Fact]
    public void AFruitOpensThoseAboveItAndIsPickedOnce()
    {
        // Node 20 is locked until 10 is picked, and a locked fruit gives null.
        Assert.Null(Pick(20));
        Pick(10);
        Assert.Equal([20, 21], OpenNodes());
        Assert.Null(Pick(10));
        int before = Tokens;
        Pick(20);
        Assert.Equal(before - 5, Tokens);
        // Both 20 and 21 lead to 31. Picking 21 afterwards must not set 31 back to available; it
        // only adds 32 to the 30, 40 and 41 that are already open.
        Pick(31);
        Pick(21);
        Assert.Equal(Status.PURCHASED, At(31).Status);
        Assert.Equal([30, 32, 40, 41], OpenNodes());
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Where operators sell a fruit for three videos, those that were seen for it on one tree count for no other.</summary>
    [Fact]
    public void VideosCountForOneTree()
    {
        world.Set<IQvAdsMediation>(new Films());
        for (int tree = 0; tree < 2; tree++)
        {
            // Three videos for one fruit: the first two only count and return an empty list, and
            // after them the next one is no mere step any more.
            At(10).Price = new(PriceInfo.Currency.ads, 3);
            for (int film = 0; film < 2; film++)
                Assert.Empty(Tree.Fruit(At(10)).Take()!);
            Assert.False(Tree.Fruit(At(10)).IsStep);
            // Moves to the next tree without a climb. Had the two videos been carried over, the
            // first one there would already bring the fruit.
            Tree.SeasonNum++;
        }
    }

    /// <summary>
    /// Plays no video: it is ready at all times and reports the reward at once, within the call of
    /// Show.
    /// </summary>
    private sealed class Films : IQvAdsMediation
    {
        public bool IsReady(AdKind kind) => true;

        public void Show(AdKind kind, string placement, Action<AdResult> done) => done(AdResult.Rewarded);
    }

    /// <summary>One tree is free each day, two more have a price, then the player waits for midnight.</summary>
    [Fact]
    public void TheTopLeadsToTheNextTree()
    {
        Assert.Null(Tree.NextTree.Take());
        // The first step to another tree is free and the next two cost 10 tokens each. SeasonNum
        // goes to 1, 2 and 3, and each new tree has only its foot open.
        for (int climb = 0; climb < 3; climb++)
        {
            ClimbToTop();
            // Read after the climb, so that the price of the fruits is not counted with that of
            // the tree.
            int before = Tokens;
            Assert.NotNull(Tree.NextTree.Take());
            Assert.Equal((climb + 1, climb == 0 ? 0 : 10, Status.AVAILABLE, Status.LOCKED), (Tree.SeasonNum, before - Tokens, At(10).Status, At(50).Status));
        }
        ClimbToTop();
        Assert.False(Tree.NextTree.IsOpen);
        now = Tree.NextTree.Next();
        Save.ResetOnNewDay();
        Assert.Equal((true, true), (Tree.NextTree.IsOpen, Tree.NextTree.IsFree));
        // With SeasonNum at 3 a loop of 3 closes the way on, although the new day has made it
        // free.
        Tree.RemoteConfig.SeasonLoop = 3;
        Assert.False(Tree.NextTree.IsOpen);
    }

    /// <summary>Only what has a new version is drawn again.</summary>
    [Fact]
    public void ANewDescriptionKeepsWhatThePlayerHasPicked()
    {
        Pick(10);
        // Every fruit gets the new pool, but only the one at index 1, node 20, gets a new version.
        // It alone may show 77, and the pick of node 10 is kept.
        Tree.RemoteConfig.PathConfig[0].ForEach(fruit => fruit.randomPools = "1:77:1");
        Tree.RemoteConfig.PathConfig[0][1].version = 2;
        Tree.ValidateData();
        Assert.Equal((Status.PURCHASED, Status.AVAILABLE), (At(10).Status, At(20).Status));
        Assert.Equal([20], Tree.Data.Where(fruit => fruit.Item is [{ item.quantity: 77 }]).Select(fruit => fruit.Node));
    }

    /// <summary>Its pool has two rows, and there is one price.</summary>
    [Fact]
    public void AFruitWithTooFewPricesCanBePickedAllTheSame()
    {
        // The second row has no price of its own and is the one that is drawn. The fruit then
        // costs the 5 tokens of the only price, and one error is logged.
        var fruit = Tree.RemoteConfig.PathConfig[0][0];
        (fruit.randomPools, fruit.price, fruit.version) = ("1:5:0/1:6:1000", "token_2:5", 2);
        Tree.ValidateData();
        int before = Tokens;
        Assert.Equal(6, Pick(10)[0].item.quantity);
        Assert.Equal((5, 1), (before - Tokens, world.Log.Errors.Count));
    }

    [Fact]
    public void TheTableOfFeaturesOpensItAndItsDaysEndAtMidnight()
    {
        // The event's own stageUnlock does not decide: 1 does not open it at stage 45, and 90 does
        // not keep it closed at 46.
        Tree.RemoteConfig.stageUnlock = 1;
        Save.storyModeData.currentMap = 45;
        Assert.False(Tree.IsEventActive);
        (Tree.RemoteConfig.stageUnlock, Save.storyModeData.currentMap) = (90, 46);
        Assert.True(Tree.IsEventActive);
        // The hour is dropped, so the event ends as 12 March begins and not at 15:00.
        Tree.timeExpire = "2026-03-12T15:00:00Z";
        Assert.Equal(new(2026, 3, 12), Tree.timeToInActive);
    }

    private static EventRoadGiftTracker At(int node) => Tree.Data.Single(fruit => fruit.Node == node);

    /// <summary>
    /// Gives the rewards, an empty list for a step, or null when the fruit cannot be taken.
    /// </summary>
    private static List<WSRewardData> Pick(int node) => Tree.Fruit(At(node)).Take();

    private static IEnumerable<int> OpenNodes() => Tree.Data.Where(fruit => fruit.Status == Status.AVAILABLE).Select(fruit => fruit.Node);

    private static void ClimbToTop()
    {
        // This path is enough to open the next tree. It must follow the branches, since each pick
        // opens the next node.
        foreach (int node in (int[])[10, 20, 31, 41])
            Assert.NotNull(Pick(node));
    }
}
