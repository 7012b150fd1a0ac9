/*
 * Checks what a battle shows and records while it runs: whom the score passes next, how many finds
 * of each kind were taken, when letters fall, how a bubble fills and whether the way to a guardian
 * is shown. The battles start through TestBattle.Begin in a seeded world that is made anew for
 * each case and disposed after it. Where play must be under way, a test raises the first touch
 * itself, then calls managers or steps frames and reads the outcome from the battle or from
 * DataManager.Instance.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What the edges of the view tell during a battle.</summary>
public sealed class BattleInfoTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    /// <summary>The lowest above the player comes first; whoever is reached counts as passed, several at once if need be.</summary>
    [Theory]
    [InlineData(0, null)]
    [InlineData(120, "B")]
    [InlineData(300, "A")]
    [InlineData(600, null)]
    public void TheNextOneAboveIsToBePassed(float score, string name)
    {
        var battle = TestBattle.Begin(world);
        string me = DataManager.Instance.playerData.userId;
        var strip = battle.passUser;
        // At 300 the upper B is reached, which already counts as passed, so A with 500 is next. At
        // 600 nobody is left above and the answer is null.
        strip.Begin([Row("A", 500), Row("B", 300), Row("B", 200), new() { playerId = me, score = 250 }, Row("C", 100)]);
        strip.ScoreRose(score);
        Assert.Equal(name, strip.currentNeedToPassPlayer?.name);

        static WSLeaderBoardItem Row(string name, float score) => new() { name = name, playerId = name, score = score };
    }

    [Fact]
    public void FindsAreCountedByKind()
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        foreach (var token in (ItemInfo.ItemID[])[ItemInfo.ItemID.EVENT_TOKEN_01, ItemInfo.ItemID.EVENT_TOKEN_02, ItemInfo.ItemID.EVENT_TOKEN_01])
        {
            var item = (ItemEventToken)battle.itemManager.CreateItem(battle.dropItemPrefab, battle.Mount.Object.Position);
            item.SetTokenData(token);
            item.HandleTakenItem(battle.Mount);
        }
        var rows = new List<LootRow>();
        battle.lootItemIndicatorController.Object.GetAllInChildren(rows);
        // Three tokens of two kinds make two rows, not three: the first kind was taken twice and
        // the second once.
        Assert.Equal(["2", "1"], rows.Select(row => row.txtNumber.Content));
    }

    /// <summary>
    /// Each mode names the asset that holds its rules, and the flag is read from there, so no
    /// battle has to begin.
    /// </summary>
    [Theory]
    [InlineData(GamePlayMode.StoryMode, true)]
    [InlineData(GamePlayMode.Endless, true)]
    [InlineData(GamePlayMode.InterChange, false)]
    public void TheStoryAndTheLeagueTakePartInEvents(GamePlayMode mode, bool takesPart) =>
        Assert.Equal(takesPart, Assets.Load<GamePlayModeInfo>(BattleMode.Of(mode).Rules).canAddEventSetting);

    /// <summary>Letters fall only while the word's event runs, and are the player's after the battle. A trial flight has none.</summary>
    [Theory]
    [InlineData(true, false, 1)]
    [InlineData(false, false, 0)]
    [InlineData(true, true, 0)]
    public void LettersFallWhileTheirEventRuns(bool runs, bool isTrial, int letters)
    {
        var battle = TestBattle.Begin(world);
        GameSetting.IsDemoShip = isTrial;
        battle.modeInfos[GamePlayMode.StoryMode] = new StoryWithEvents();
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        var now = DateTimeHelper.Instance.GetTimeNow();
        // A rate of 100 with a boss takes chance out of the drop. The event began a day ago and
        // ends either tomorrow or half a day ago. Its word has one letter, so entry 0 of the
        // quantities is the only one to look at.
        var record = DataManager.Instance.eventInGame_04_Data = new() { wordEvent = "A", percentDropRateFromBoss = 100, maxExchangeReward = 1, timeToActive = now.AddDays(-1), timeToInActive = now.AddDays(runs ? 1 : -0.5) };
        DataManager.Instance.eventInGameData = new([record]);
        battle.itemManager.Get<WordEventManager>().CreateItemWordEvent(default, isBoss: true);
        Assert.Equal(letters, Pools.Of(Constant.poolNameItem).CountSpawned);
        // The loop walks a copy, so a letter may leave the container's list when it is taken.
        foreach (var letter in battle.itemContainer.listItem.ToArray())
            letter.HandleTakenItem(battle.Mount);
        WordEventManager.KeepLetters(battle.collectionInfo);
        Assert.Equal(letters, record.listGlobalQuantity[0]);
    }

    /// <summary>It fills while the ship is near, and empties slowly behind it.</summary>
    [Fact]
    public void ABubbleBurstsForWhoStaysNear()
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        var place = battle.Mount.Object.Position;
        var bubble = (ItemEventController)battle.itemManager.CreateItem(Assets.Load<Template>("battle/items/bubble"), place);
        // About half is filled here, and the bubble is then kept away for a whole filling time.
        // The last wait is only 0.9 of that time, too short to fill it from nothing, so it bursts
        // only if some filling has outlasted the absence.
        Wait(0.5f + bubble.timeToCollectComplete / 2, place);
        Wait(bubble.timeToCollectComplete, new(place.X, 4));
        Assert.Equal(0, battle.collectionInfo.totalEventItemCollected);
        Wait(bubble.timeToCollectComplete * 0.9f, place);
        Assert.Equal(1, battle.collectionInfo.totalEventItemCollected);

        void Wait(float seconds, System.Numerics.Vector2 at)
        {
            for (int i = 0; i < seconds * Clock.FramesPerSecond && bubble.isInstalled; i++)
            {
                // The place is set again before each frame, so no movement of the bubble's own can
                // change its distance. The loop ends early once the bubble is no longer installed.
                bubble.Object.Position = at;
                world.Frame();
            }
        }
    }

    /// <summary>The first maps have no boss of their own, but the way to their guardian is shown.</summary>
    [Fact]
    public void TheWayToAGuardianIsShown()
    {
        var story = TestBattle.Begin(world);
        int map = Enumerable.Range(0, 10).First(map => DataManager.Instance.storyModeData.MapInfoAt(map).mapDetail.IsUseOnlyMiniBoss());
        Assert.NotNull(story);
        BattleSetup.Story(map);
        // Loading the scene makes another battle, so from here on GamePlayManager.instance is
        // asked and not the one begun above.
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        GamePlayManager.instance.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(5);
        Assert.True(GamePlayManager.instance.fightBossProgressBar is { IsShown: true, IsDisabledForever: false });
    }

    private sealed class StoryWithEvents : StoryModeInfo
    {
        public override bool canAddEventSetting => true;
    }
}
