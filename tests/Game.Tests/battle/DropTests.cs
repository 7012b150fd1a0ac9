/*
 * Checks what drops from foes, chests and launchers in a battle, and what happens to it
 * afterwards. A test builds a small scene, a test battle or the full GamePlay scene, makes
 * something drop, steps the seeded world by frames, and then reads the item pool, the battle's
 * item container or the counts of the day. Sixty frames make one second of game time. Pools,
 * DataManager.Instance and similar state are reached statically, and many expected counts are
 * totals, so a test relies on starting with empty pools. Where a whole scene is loaded, the player
 * data, stage and mode are set before the load.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class DropTests : IDisposable
{
    /// <summary>
    /// The fixed seed makes random draws repeat from run to run, which the averages and ranges
    /// below depend on. xUnit builds a new instance of the class for each case, so each gets its
    /// own world.
    /// </summary>
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Both ways of creating are asked for five. Coins and tokens come as five, but the level item
    /// comes once, whether in a burst or not.
    /// </summary>
    [Theory]
    [InlineData("battle/items/coin-1", false, 5)]
    [InlineData("battle/items/coin-1", true, 5)]
    [InlineData("battle/items/level", false, 1)]
    [InlineData("battle/items/level", true, 1)]
    [InlineData("battle/items/token", false, 5)]
    public void CoinsComeInNumbersOfAllElseThereIsOne(string item, bool isBurst, int expected)
    {
        var items = new SceneObject("Items").Add<ItemManager>();
        List<ItemTypeDrop> drops = [new() { item = Load(item) }];
        if (isBurst)
            items.CreateItemsWithDelay(drops, 5, default);
        else
            items.CreateItems(drops, 5, default);
        // Half a second is enough for a delayed burst to be complete, and too short for anything
        // to have vanished.
        world.Frames(30);
        Assert.Equal(expected, Pools.Of(Constant.poolNameItem).CountSpawned);
        // Twenty more seconds without anyone collecting them: by then the items must have gone
        // back to the pool by themselves.
        world.Frames(1200);
        Assert.Equal(0, Pools.Of(Constant.poolNameItem).CountSpawned);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Out of whoever dropped them, and not from places beside him.</summary>
    [Theory]
    [InlineData("battle/items/coin-1", false)]
    [InlineData("battle/items/diamond", false)]
    [InlineData("battle/items/diamond", true)]
    public void TreasuresSpringUpWhereTheyWereDropped(string item, bool isBurst)
    {
        var battle = TestBattle.Begin(world);
        List<ItemTypeDrop> drops = [new() { item = Load(item) }];
        if (isBurst)
            battle.itemManager.CreateItemsWithDelay(drops, 3, new(0, 1));
        else
            battle.itemManager.CreateItems(drops, 3, new(0, 1));
        // Looks after a fifth of a second, while the treasures are still rising.
        world.Frames(12);
        Assert.NotEmpty(battle.itemGoldContainer.listItem);
        Assert.All(battle.itemGoldContainer.listItem, static dropped =>
        {
            // They were dropped at (0, 1), so sideways they may stray a quarter of a unit at most,
            // and they must already be at least 0.2 above that place.
            Assert.InRange(dropped.Object.Position.X, -0.25f, 0.25f);
            Assert.InRange(dropped.Object.Position.Y, 1.2f, 3);
        });
    }

    /// <summary>A drawing of coins streams past as one body, as fast as it is told.</summary>
    [Fact]
    public void CoinsOfADrawingKeepTheirPlaces()
    {
        var battle = TestBattle.Begin(world);
        var drawing = Pools.Of(Constant.poolNameWave).Spawn<WaveControllerMoveVertically>(Load("battle/waves/gold-arrow"), new Vector2(0, 6));
        // The speed is set before Install and Run, and the wave has to keep it.
        drawing.WaveMoveSpeed = 3;
        drawing.Install(1, 1, 10);
        world.Frames(12);
        drawing.Run();
        // The coins reach the container only some time after Run, so the test waits for the first
        // ones instead of a fixed number of frames.
        world.RunUntil(() => battle.itemGoldContainer.listItem.Count > 0);
        // Measured anew at each call. Min throws on an empty list, so it may only be called once
        // there are coins.
        float Lowest() => battle.itemGoldContainer.listItem.Min(static coin => coin.Object.Position.Y);
        float before = Lowest();
        world.Frames(60);
        // A speed of 3 for 60 frames, which is one second, must bring the lowest coin down by 3.
        Assert.Equal(before - 3, Lowest(), 0.05f);
    }

    /// <summary>One of each at once, one after the other, or one a while later.</summary>
    [Fact]
    public void FindsCanComeTogetherInTurnAndLater()
    {
        var items = new SceneObject("Items").Add<ItemManager>();
        List<Template> finds = [Load("battle/items/level"), Load("battle/items/level"), Load("battle/items/token")];
        var pool = Pools.Of(Constant.poolNameItem);
        // Without delays all three are there at once, before a single frame has passed.
        items.CreateItems(finds, default);
        Assert.Equal(3, pool.CountSpawned);
        // Now they come in turn: after two frames only the first has been added (3 + 1 = 4), and
        // after ten frames all of them (3 + 3 = 6).
        items.CreateItems(finds, default, new(1, 1), new(0, 0));
        world.Frames(2);
        Assert.Equal(4, pool.CountSpawned);
        world.Frames(8);
        Assert.Equal(6, pool.CountSpawned);
        // Half a second is 30 frames, so the item is still missing after 25 and there after 35.
        items.CreateItemAfterTimeDelay(finds[0], default, timeDelayToCreate: 0.5f);
        world.Frames(25);
        Assert.Equal(6, pool.CountSpawned);
        world.Frames(10);
        Assert.Equal(7, pool.CountSpawned);
    }

    /// <summary>The first one in the list that the box touches.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(2, 1)]
    [InlineData(5, -1)]
    public void ABoxFindsThePickupThatItTouches(float x, int expected)
    {
        var container = new SceneObject("Finds").Add<ItemContainerController>();
        // The first pickup lies at 0, the second and third both at 2. A box at 2 touches two of
        // them and must get index 1, the earlier one.
        for (int i = 0; i < 3; i++)
            container.listItem.Add(Pools.Of(Constant.poolNameItem).Spawn<ItemController>(Load("battle/items/level"), new(i == 0 ? 0 : 2, 0)));
        var box = new SceneObject("Box") { Position = new(x, 0) }.Add<MyCollider2D>();
        // An expected index of -1 means that nothing is touched, for which the container returns
        // null.
        Assert.Equal(expected < 0 ? null : container.listItem[expected], container.ItemIsOverLap(box));
    }

    /// <summary>
    /// A count of 3 stops after three throws, while -1 sets no end. In 33 frames, or 0.55 seconds,
    /// a throw at the start and one each 0.1 seconds make six.
    /// </summary>
    [Theory]
    [InlineData(3, 3)]
    [InlineData(-1, 6)]
    public void ALauncherThrowsUntilItHasDoneItsWork(int times, int expected)
    {
        var battle = new SceneObject("Battle").Add<StillBattle>();
        battle.itemManager = battle.Object.Add<ItemManager>();
        var launcher = new SceneObject("Launcher").Add<ItemLauncherController>();
        (launcher.countThrow, launcher.timeDelay, launcher.listItemCanDrop) = (times, 0.1f, [new() { item = Load("battle/items/level") }]);
        launcher.SetUpThrowItem();
        // Asked a second time on purpose: the launcher must not throw twice as often, or the cases
        // would count 6 and 12.
        launcher.SetUpThrowItem();
        world.Frames(33);
        Assert.Equal(expected, Pools.Of(Constant.poolNameItem).CountSpawned);
    }

    /// <summary>As long as one sees it.</summary>
    [Theory]
    [InlineData(3, true)]
    [InlineData(12, false)]
    public void ASackWithAHoleLosesCoins(float height, bool loses)
    {
        var battle = TestBattle.Begin(world);
        // The state is set by hand, so that the thief acts as in a running fight.
        battle.currentState = GamePlayManager.State.play;
        var thief = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(Load("battle/monsters/snatchsack"), new(0, height));
        thief.Install(1, 1, 0);
        thief.Run();
        // In two and a half seconds the thief at height 3 must have lost at least one coin, and
        // the one at height 12 none.
        world.Frames(150);
        Assert.Equal(loses, battle.itemGoldContainer.listItem.Count > 0);
    }

    /// <summary>
    /// The coin for a level is drawn at random, so single draws prove nothing. The average bonus of
    /// 400 draws is compared instead, and at level 800 it must be more than twice that at level 1.
    /// </summary>
    [Fact]
    public void StrongerEnemiesDropRicherCoins()
    {
        var holder = Load("battle/items/coins").Get<ItemHolderController>();
        float Worth(int level) => Enumerable.Range(0, 400).Average(_ => (float)holder.GetCurrentPrefab(level).Get<ItemGoldController>().goldBonus);
        Assert.InRange(Worth(1), 1, 2.2f);
        Assert.True(Worth(800) > 2 * Worth(1));
    }

    /// <summary>Two at a time: the last drop may pass a limit, none comes after it. A boss drops once for each wave.</summary>
    [Theory]
    [InlineData(GamePlayManager.DropSource.monster, 3, -1, 8)]
    [InlineData(GamePlayManager.DropSource.monster, 100, -1, 16)]
    [InlineData(GamePlayManager.DropSource.monster, 100, 5, 6)]
    [InlineData(GamePlayManager.DropSource.boss, 3, -1, 4)]
    [InlineData(GamePlayManager.DropSource.magicChest, 3, -1, 0)]
    public void TokensOfEventsKeepTheirLimits(GamePlayManager.DropSource source, int perWave, int perDay, int expected)
    {
        // Fresh player data, so that no tokens counted earlier use up the limit of the day.
        DataManager.Instance = new();
        var battle = new SceneObject("Battle").Add<StillBattle>();
        battle.dropItemPrefab = Load("battle/items/token");
        var rule = new EventItemDropConfig { mode = "Story", config = "1:2:2/1:2:2/0:1:1" };
        Assert.Equal(GamePlayMode.StoryMode, rule.GamePlayMode);
        // Two waves of four kills, two tokens a time, give 16 without a limit in reach. With 3 per
        // wave, the second drop passes from 2 to 4 and the rest of the wave gives nothing, so 8 in
        // all. With 5 per day it goes 2, 4, 6 and ends there. A boss gives 2 in each wave, which
        // makes 4.
        for (int wave = 1; wave <= 2; wave++)
        {
            for (int kill = 0; kill < 4; kill++)
                battle.CheckAndSpawnTokens(ItemInfo.ItemID.EVENT_TOKEN_01, default, rule.DropConfig, source, wave, perWave, perDay);
        }
        Assert.Equal(expected, Pools.Of(Constant.poolNameItem).CountSpawned);
    }

    /// <summary>Equipment can make special skills likelier, and a map can have a list of its own. The next chest starts from the same list.</summary>
    [Theory]
    [InlineData(false, 0, 2 / 12.2f)]
    [InlineData(false, 100, 4 / 14.2f)]
    [InlineData(true, 0, 1 / 2f)]
    [InlineData(true, 200, 3 / 4f)]
    public void ChestsDropWhatMapAndEquipmentWant(bool hasOwnList, float bonus, float shareOfSkills)
    {
        DataManager.Instance = new();
        BattleSetup.Story(0);
        // The map's own list has to be in place before the scene is loaded. Its two drops weigh
        // the same, hence the share of one half without a bonus.
        if (hasOwnList)
            DataManager.Instance.storyModeData.mapInfoSelected.mapDetail.listPowerUpCanDropFromMagicChest = [new() { item = Load("battle/items/skill") }, new() { item = Load("battle/items/hp") }];
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        // The bonus is a percentage on the weight of the skill alone. With 100 the weight goes
        // from 2 to 4 and the sum from 12.2 to 14.2; with 200 in the map's own list it goes from 1
        // to 3, so 3 of 4.
        GamePlayManager.instance.Mount.parameterBonus.percentIncreaseChangeToDropSpecialSkillPowerUp = bonus;
        // The second life shows that the bonus is not added on top of the first one: the share
        // must be the same again.
        for (int life = 0; life < 2; life++)
        {
            var chest = Pools.Of(Constant.poolNameMonster).Spawn<BoostersChestController>(Load("battle/monsters/booster-chest"), default);
            // Install prepares the list of drops, so the weights are read only after it.
            chest.Install(1, 1, 0);
            var drops = chest.drops.listItemCanDrop;
            Assert.Equal(shareOfSkills, drops.Find(drop => drop.item == Load("battle/items/skill")).weight / drops.Sum(drop => drop.weight), 0.001f);
            // Gives the chest back to the pool, from which the next turn spawns again.
            chest.Object.Despawn();
        }
    }

    [Fact]
    public void AChestCanHoldOneBoosterForAll()
    {
        TestBattle.Begin(world);
        var chest = Pools.Of(Constant.poolNameMonster).Spawn<BoostersChestController>(Load("battle/monsters/shield-chest"), default);
        chest.Install(1, 1, 0);
        chest.Run();
        chest.SetUpDie();
        world.Frames(60);
        // Single demands that just one kind of item is out, and that kind must be the shield
        // booster.
        Assert.Equal(Load("battle/items/booster-shield"), Assert.Single(Pools.Of(Constant.poolNameItem).SubPools, items => items.Spawned.Count > 0).Template);
    }

    /// <summary>It has neither the egg nor a gun of the stage's table, and a forced thing comes before all.</summary>
    [Theory]
    [InlineData("magic-chest", false, "egg")]
    [InlineData("prize-chest", false, "hp")]
    [InlineData("prize-chest", true, "level")]
    public void AChestOfItsOwnKindGivesWhatItsTableSays(string kind, bool isForced, string expected)
    {
        var battle = TestBattle.Begin(world);
        // Makes this the very chest that is due to hold the egg. Only the ordinary magic chest may
        // act on it.
        battle.waveManager.indexOfMagicChestContainEgg = battle.waveManager.indexMagicChest;
        var chest = Pools.Of(Constant.poolNameMonster).Spawn<MagicChestController>(Load("battle/monsters/" + kind), default);
        // A chest without a table keeps none. One that has a table gets a short one with a gun and
        // hp, from which hp is expected.
        chest.dropRateConfig = chest.dropRateConfig == null ? null : new() { listDropRatePerGunLevel = [new() { listItemGun = [Load("battle/items/gun-1")], listWeightOtherItem = [new() { item = Load("battle/items/hp") }] }] };
        // Set before Install, like the table. It wins over both entries of the table.
        chest.forceItem = isForced ? Load("battle/items/level") : null;
        chest.Install(1, 1, 0);
        chest.Run();
        chest.SetUpDie();
        world.Frames(60);
        Assert.Equal(expected, Assert.Single(Pools.Of(Constant.poolNameItem).SubPools, items => items.Spawned.Count > 0).Template.Name);
    }

    /// <summary>They come beside what any chest holds; who finds an egg, a booster or somebody's own table has enough.</summary>
    [Theory]
    [InlineData("magic-chest", false, true)]
    [InlineData("magic-chest", true, false)]
    [InlineData("prize-chest", false, false)]
    [InlineData("booster-chest", false, false)]
    public void LettersFallFromOrdinaryChests(string kind, bool holdsEgg, bool hasLetter)
    {
        var battle = TestBattle.Begin(world);
        DataManager.Instance.eventInGameData = EventInGameData.ForTest();
        // Only in this case is the chest the one with the egg, and then the letter must stay away.
        if (holdsEgg)
            battle.waveManager.indexOfMagicChestContainEgg = battle.waveManager.indexMagicChest;
        var chest = Pools.Of(Constant.poolNameMonster).Spawn<ChestController>(Load("battle/monsters/" + kind), default);
        chest.Install(1, 1, 0);
        chest.Run();
        chest.SetUpDie();
        world.Frames(20);
        // Other items may lie beside the letter, so this looks for the letter alone and does not
        // ask for a single kind.
        Assert.Equal(hasLetter, Pools.Of(Constant.poolNameItem).SubPools.Any(items => items.Template.Name == "letter" && items.Spawned.Count > 0));
    }

    /// <summary>Who has a mission to find them need not wait for them.</summary>
    [Theory]
    [InlineData(false, 7)]
    [InlineData(true, 2)]
    public void AnEggComesEarlierWhileAMissionAsksForIt(bool isAsked, int expected)
    {
        DataManager.Instance = new();
        BattleSetup.Story(40);
        BattleSetup.Endless();
        // Both ranges have equal ends, so the draw is certain: 7 shows that the ordinary range was
        // used, 2 the prioritized one. They are set before the scene loads, because the index is
        // read from the battle that comes out of it.
        var rules = Assets.Load<GamePlayModeInfo>(BattleMode.Of(GamePlayMode.Endless).Rules);
        (rules.randomIndexMagicChestContainEgg, rules.randomIndexMagicChestContainEggPrioritized) = (new(7, 7), new(2, 2));
        // Without the mission the list is empty, so nothing among the day's missions can ask for
        // an egg.
        var missions = DataManager.Instance.missionData;
        (missions.currentDailyMissionDate, missions.dailyMissions) = (DateTimeHelper.Instance.GetTimeNow(), isAsked ? [new EggMission()] : []);
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        Assert.Equal(expected, GamePlayManager.instance.waveManager.indexOfMagicChestContainEgg);
    }

    /// <summary>
    /// A daily mission whose details are fixed here. Its type, collecting eggs in Endless, is what
    /// should make the egg come from the earlier range.
    /// </summary>
    private sealed class EggMission() : WSDailyMissionDetail(2000)
    {
        private readonly MissionInfomation info = new() { type = MissionInfomation.MissionValueType.CollectEggDuringEndless, valueTarget = 3 };

        public override MissionInfomation GetMissionInfo() => info;
    }

    [Fact]
    public void FoesOfTheForgeDropWhatItsShopTakes()
    {
        DataManager.Instance = new();
        // The order matters: the story stage and the events are prepared first, then a forge is
        // chosen and the mode switched, and only then does the scene load with all of it.
        BattleSetup.Story(40, level: 90);
        BattleSetup.OpenEvents();
        var forge = DataManager.Instance.SubmarineVolcanoData;
        forge.Choose(0);
        GameSetting.gamePlayMode = GamePlayMode.SubmarineVolcano;
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        GamePlayManager.instance.CheckAndSpawnEventDropTokens(default, GamePlayManager.DropSource.boss);
        // Any item with an ItemEventToken will do, whichever token it is.
        Assert.Contains(Pools.Of(Constant.poolNameItem).SubPools, pool => pool.Spawned.Any(item => item.Get<ItemEventToken>() != null));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ADeveloperCanHaveTheForgesTokensInEveryBattle(bool isWanted)
    {
        var battle = TestBattle.Begin(world);
        // Set in both cases, so that neither depends on what the option was before.
        DebugOptions.Current.TestDropToken = isWanted;
        battle.CheckAndSpawnEventDropTokens(default, GamePlayManager.DropSource.boss);
        Assert.Equal(isWanted, Pools.Of(Constant.poolNameItem).SubPools.Any(pool => pool.Spawned.Any(item => item.Get<ItemEventToken>() != null)));
    }

    /// <summary>At speeds from the given ranges; nothing upwards without one.</summary>
    [Fact]
    public void DropsCanSpringFromTheVeryPlace()
    {
        var battle = TestBattle.Begin(world);
        List<ItemTypeDrop> drops = [new() { item = Load("battle/items/coin-10"), weight = 1 }];
        // Only a sideways range is given. With no upward range the coins may slide and fall, but
        // not rise.
        battle.itemManager.CreateItems(drops, 5, new(1, 2), forceX: new(-1, 1));
        battle.itemManager.CreateItem(drops, new(1, 2), forceX: new(-1, 1));
        var coins = new List<ItemController>();
        // Gathers the coins from the whole scene, because the calls above put them in no list
        // known here.
        world.Root.GetAllInChildren(coins);
        // No frame has passed yet, so all 5 + 1 coins must lie exactly where they were created.
        Assert.Equal(6, coins.Count(coin => coin.Object.Position == new Vector2(1, 2)));
        // Six frames are a tenth of a second. A sideways speed of at most 1 leads no further than
        // 0.1, and the limit of 0.11 leaves a little room.
        world.Frames(6);
        Assert.All(coins.Select(coin => coin.Object.Position - new Vector2(1, 2)), way =>
        {
            Assert.InRange(way.X, -0.11f, 0.11f);
            Assert.InRange(way.Y, -1, 0);
        });
    }

    /// <summary>Who is counted by an event draws like a chest; the others hardly ever have a token. One wave alone does not bring the whole day's.</summary>
    [Fact]
    public void ThievesCarryTheSeasonsTokens()
    {
        var battle = TestBattle.Begin(world);
        ApplicationManager.BeginSeason(IEventData.Type.EventInGame_GiftRoad, 1);
        DataManager.Instance.storyModeData.currentMap = 100;
        // Only Monster_31 is counted by the event. Monster_01 is the one that should hardly ever
        // bring a token.
        DataManager.Instance.eventInGameData = new([]) { listTypeEnemyCheckToAddEventCurrency = [IEnemyController.TypeEnemy.Monster_31] };
        // Lets 40 of one kind die, spread over the given number of waves, and returns how many
        // tokens that added. The day's count runs on between calls, so only the difference is of
        // use.
        int Found(IEnemyController.TypeEnemy enemy, int waves)
        {
            var today = DataManager.Instance.dayCounts;
            int before = today["drop.EVENT_TOKEN_02"];
            for (int i = 0; i < 40; i++)
            {
                // With 40 waves the step is 1 and each kill opens a new wave; with 1 wave the step
                // is 40 and only the first does. More than 40 would make the step zero, and the
                // remainder would throw.
                if (i % (40 / waves) == 0)
                    battle.waveManager.indexWave++;
                battle.CheckAndSpawnEventDropTokens(default, GamePlayManager.DropSource.monster, enemy);
            }
            return today["drop.EVENT_TOKEN_02"] - before;
        }
        Assert.InRange(Found(IEnemyController.TypeEnemy.Monster_01, waves: 40), 0, 4);
        Assert.InRange(Found(IEnemyController.TypeEnemy.Monster_31, waves: 40), 10, 60);
        // The same 40 kills within one wave must stop at three tokens, although more waves brought
        // at least ten.
        Assert.InRange(Found(IEnemyController.TypeEnemy.Monster_31, waves: 1), 1, 3);
    }

    /// <summary>They would only bring the day's shells sooner if they had no share of their own. Then nobody is sent after them any more.</summary>
    [Theory]
    [InlineData(false, 15)]
    [InlineData(true, 30)]
    public void ThievesBringMoreThanOtherDays(bool areThere, int most)
    {
        var battle = TestBattle.Begin(world);
        DataManager.Instance.storyModeData.currentMap = 60;
        ApplicationManager.BeginSeason(IEventData.Type.EventInGame_Fireworks, 1);
        // The other event begins only in this case. It is what raises the most per day from 15 to
        // 30.
        if (areThere)
            GameInformation.instance.Festival.Begin(IEventData.Type.EventInGame_01);
        // Kept from before the drops, to show later that the words change once the day's shells
        // are found.
        string before = WordsOfThieves();
        // Far more chests than the limit needs, so the count must come to rest exactly on it.
        for (int i = 0; i < 400; i++)
            battle.CheckAndSpawnEventDropTokens(default, GamePlayManager.DropSource.magicChest);
        Assert.Equal((most, most), (DataManager.Instance.dayCounts[DayCounts.DropsOf(ItemInfo.ItemID.EVENT_TOKEN_04)], DataManager.Instance.metaEvent_Fireworks.DropsPerDay));
        string found = Terms.Get("Events/ShellsFound");
        // The text must not have said so beforehand, and must say so afterwards if the event is
        // there.
        Assert.Equal((false, areThere), (before == found, WordsOfThieves() == found));

        // Null when the event is not running, and so never equal to the text for shells that are
        // found.
        static string WordsOfThieves() => DataManager.Instance.EventOf(IEventData.Type.EventInGame_01)?.Lines[0].Words;
    }

    /// <summary>
    /// Tests compare templates by equality with a second load, so the same path has to give an
    /// equal template each time.
    /// </summary>
    private static Template Load(string path) => Assets.Load<Template>(path);
}
