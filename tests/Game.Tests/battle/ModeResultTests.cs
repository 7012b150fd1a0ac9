/*
 * Plays battles of several modes in a test world, ends them by hand and checks the result panel,
 * the save and the reports that follow. Begin starts a battle and makes a save with its events
 * open if there is none; End sets the outcome and runs frames until the result panel is asking.
 * Between the two, a test writes scores, eggs, tokens or waves straight into the battle. The save
 * hangs on the static DataManager.Instance, so a second Begin in the same test goes on with what
 * the first battle left.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Battles of events and dungeons, from their price to what they leave in the save.</summary>
public sealed class ModeResultTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each case, so no two cases share a world. The
    /// fixed seed keeps the random draws the same from run to run.
    /// </summary>
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Looked up anew at each use, because Begin and some tests replace the save. A copy kept in a
    /// field would go on showing the old one.
    /// </summary>
    private static DataManager Save => DataManager.Instance;

    /// <summary>
    /// The tower takes one of the 99 stamina that Begin gives and leaves the ten units of event
    /// stamina alone. The volcano does it the other way round: 99 stay, and ten become nine.
    /// </summary>
    [Theory]
    [InlineData(GamePlayMode.TowerOfTrials, true, 98, 10)]
    [InlineData(GamePlayMode.TowerOfTrials, false, 98, 10)]
    [InlineData(GamePlayMode.SubmarineVolcano, true, 99, 9)]
    [InlineData(GamePlayMode.SubmarineVolcano, false, 99, 9)]
    public void AnEventLeadsOnAfterAVictoryAndCountsADefeat(GamePlayMode mode, bool isWin, int fuel, int air)
    {
        var battle = Begin(mode);
        var run = Save.currentDungeonEventData;
        Save.SubmarineVolcanoData.Prepare();
        // The flight is counted and paid for as it begins, so this has to be checked before the
        // battle ends.
        Assert.Equal((1, fuel, air), (run.GetPlayIndexAt(0), Save.playerData.staminaInfo.stamina, Purse.Of(ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO)));
        battle.collectionInfo.score = 500;
        // The festival starts after the battle has begun and before it ends, as its piggy bank is
        // filled by the outcome: winScore after a victory, loseScore after a defeat.
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_PiggyBankStage_1);
        var bank = Save.metaEvent_PiggyBankStages.Find(static bank => bank.canShow);
        End(battle, isWin);
        Assert.Equal(isWin ? bank.winScore : bank.loseScore, bank.diamondAdded);
        var result = Assert.IsAssignableFrom<DataSubmitScoreOfMap>(BattleMode.Current.Result(Save));
        // A victory moves currentMap from 0 to 1 and leaves the lose index at 0. A defeat stays on
        // map 0 and counts 1 there.
        Assert.Equal((isWin, isWin ? 1 : 0, isWin ? 0 : 1), (result.isWin, run.currentMap, run.GetLoseIndexAt(0)));
        // The 500 points become the high score after a defeat, while a victory brings rewards and
        // leaves the high score at 0.
        Assert.Equal((isWin, isWin ? 0 : 500f), (result.response.rewards?.Count > 0, run.highScore));
        Assert.Equal(isWin, !battle.panelResult.btnMain.Caption.StartsWith(Terms.Get("UI/Again")));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Who has come from the tower is led back there; the button of the world would be a second one to the same place.</summary>
    [Theory]
    [InlineData(ScreenID.Home, true)]
    [InlineData(ScreenID.Modes, true)]
    [InlineData(ScreenID.Dungeon, false)]
    public void OneButtonOfTheResultLeadsToThePlaceOfItsBattles(ScreenID begunAt, bool hasAnother)
    {
        var battle = Begin(GamePlayMode.TowerOfTrials);
        Save.storyModeData.currentMap = 60;
        // This has to be set before End, since the buttons of the panel are already chosen when
        // End returns.
        MainMenuScreenController.OpensWith = begunAt;
        End(battle, isWin: true);
        Assert.Equal(hasAnother, battle.panelResult.btnPlace.Object.Active);
    }

    /// <summary>Nothing leads back to an event that is over when the battle is. The league always goes on.</summary>
    /// <param name="leadsToItsPlace">By a button of the world.</param>
    [Theory]
    [InlineData(GamePlayMode.Endless, 0, true, true)]
    [InlineData(GamePlayMode.Endless, 5, true, true)]
    [InlineData(GamePlayMode.SurvivalDodging, 0, true, true)]
    [InlineData(GamePlayMode.SurvivalDodging, 5, false, true)]
    [InlineData(GamePlayMode.SubmarineVolcano, 0, true, true)]
    [InlineData(GamePlayMode.SubmarineVolcano, 5, false, false)]
    [InlineData(GamePlayMode.TowerOfTrials, 0, true, true)]
    [InlineData(GamePlayMode.TowerOfTrials, 8, false, true)]
    [InlineData(GamePlayMode.ShipDungeon, 0, true, true)]
    public void WhatStillRunsIsOfferedAgain(GamePlayMode mode, int days, bool isOffered, bool leadsToItsPlace)
    {
        var battle = Begin(mode);
        Save.storyModeData.currentMap = 200;
        // The clock jumps while the battle is in the air, so the event is still open at the start
        // and may be over at the end. After five days the volcano offers neither another try nor
        // its place, while the survival event still shows the button of its place.
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().AddDays(days));
        End(battle, isWin: false);
        var result = battle.panelResult;
        // "Again" may be on the main or on the second button, so both are searched. A hidden
        // button does not count, whatever its caption says.
        Assert.Equal(isOffered, new[] { result.btnMain, result.btnSecond }.Any(button => button.Object.Active && button.Caption.StartsWith(Terms.Get("UI/Again"), StringComparison.Ordinal)));
        Assert.Equal(leadsToItsPlace, result.btnPlace.Object.Active);
    }

    /// <summary>Who has learned where they are presses the same place after the next battle, and pays for nothing that he does not want.</summary>
    [Theory]
    [InlineData(GamePlayMode.StoryMode, true)]
    [InlineData(GamePlayMode.StoryMode, false)]
    [InlineData(GamePlayMode.TowerOfTrials, false)]
    [InlineData(GamePlayMode.Endless, false)]
    [InlineData(GamePlayMode.SurvivalDodging, false)]
    [InlineData(GamePlayMode.ShipDungeon, false)]
    public void HomeAndAgainHavePlacesOfTheirOwn(GamePlayMode mode, bool canGrow)
    {
        // With gold to spend and a mount of level 1, the main button is taken by something else
        // and "Again" moves to the second one. Without them it is on the main button.
        var battle = Begin(mode);
        if (canGrow)
            (Save.mountData.currentMountDetail.level, Save.playerData.gold) = (1, 1000);
        End(battle, isWin: false);
        var result = battle.panelResult;
        // Single also fails if both buttons offer another try, or neither does.
        var again = new[] { result.btnMain, result.btnSecond }.Single(button => button.Object.Active && button.Caption.StartsWith(Terms.Get("UI/Again"), StringComparison.Ordinal));
        Assert.Equal(canGrow, again == result.btnSecond);
        // Compares places on the screen and not objects: whichever button says "Again", its frame
        // has to cover the middle of the second button.
        Assert.True(again.Object.Frame.Contains(result.btnSecond.Object.Frame.WorldMiddle), "it is not where it was");
        Assert.True(result.btnHome.IsUsable);
    }

    /// <summary>Reports number them: also those that are flown on from a result.</summary>
    [Fact]
    public void EachFlightOfTheLeagueCounts()
    {
        var battle = Begin(GamePlayMode.Endless);
        // Read before the battle ends: the first flight is number 1 from its start.
        int first = BattleMode.Current.Position.Plays;
        End(battle, isWin: false);
        world.Frames(120);
        Assert.StartsWith(Terms.Get("UI/Again"), battle.panelResult.btnMain.Caption, StringComparison.Ordinal);
        battle.panelResult.btnMain.Click();
        // The old battle is gone once its scene has been replaced. Before that, the current mode
        // would still tell the position of the first flight.
        world.RunUntil(() => !battle.Alive());
        Assert.Equal((1, 2), (first, BattleMode.Current.Position.Plays));
    }

    /// <summary>A score judges the dungeon, however the battle came to its end.</summary>
    [Theory]
    [InlineData(-1, true, false, 0)]
    [InlineData(0, false, true, 1)]
    [InlineData(1_000_000, true, true, 3)]
    public void ADungeonIsWonByItsScore(float aboveTheFirstMark, bool hasReachedTheEnd, bool isWin, int stars)
    {
        var battle = Begin(GamePlayMode.ShipDungeon);
        // The offset is counted from the mark of the first star. One point below it loses although
        // the end was reached; exactly on it wins with one star although it was not; a million
        // above it gives three.
        battle.collectionInfo.score = DungeonBattle.Stage.StarChallenge[0] + aboveTheFirstMark;
        End(battle, hasReachedTheEnd);
        var data = ShipDungeonV2Storage.Instance.Data;
        Assert.Equal((isWin, stars, isWin ? 1 : 0), (battle.isWin, data.CurrentShipDungeonV2DungeonStageData.Star, data.CurrentShipDungeonV2DungeonData.CurrentClearedStageIndex));
        // A dive that is lost is free: a victory alone takes one off the attempts of the day.
        Assert.Equal(isWin ? data.TotalAttempts - 1 : data.TotalAttempts, data.TodayAttempt);
    }

    /// <summary>A won deck leads to the one below it, which costs its own dive.</summary>
    [Fact]
    public void AWonDeckLeadsToTheNextOne()
    {
        var battle = Begin(GamePlayMode.ShipDungeon);
        // Exactly the first mark, the lowest score that wins a deck.
        battle.collectionInfo.score = DungeonBattle.Stage.StarChallenge[0];
        End(battle, isWin: true);
        var data = ShipDungeonV2Storage.Instance.Data;
        world.Frames(120);
        battle.panelResult.btnMain.Click();
        world.RunUntil(() => !battle.Alive());
        // The button starts the next battle directly, without a menu in between, so the scene is
        // GamePlay again, now with stage index 1.
        Assert.Equal(("GamePlay", 1), (Scenes.Current, data.CurrentDungeonStageIndex));
    }

    /// <summary>
    /// The egg goes into the save as the battle ends, after a defeat as well. It fills one empty
    /// slot, and the mode can name it for the result.
    /// </summary>
    [Theory]
    [InlineData(GamePlayMode.SurvivalDodging)]
    [InlineData(GamePlayMode.TowerOfTrials)]
    [InlineData(GamePlayMode.SubmarineVolcano)]
    [InlineData(GamePlayMode.ShipDungeon)]
    public void AnEggThatWasFoundLiesInANest(GamePlayMode mode)
    {
        var battle = Begin(mode);
        var nests = Save.inventoryData.eggStoreData;
        // Taken before the end, as the check compares it with the slots left afterwards.
        int free = nests.numberOfEmptySlot;
        (battle.collectionInfo.score, battle.collectionInfo.numberOfEgg, battle.collectionInfo.eggType) = (500, 1, ItemInfo.ItemID.goldEgg);
        End(battle, isWin: false);
        Assert.Equal((free - 1, ItemInfo.ItemID.goldEgg), (nests.numberOfEmptySlot, BattleMode.Current.EggOf(Save)));
    }

    /// <summary>The tokens of an event can be doubled as often as the day allows, also beside a chest.</summary>
    [Theory]
    [InlineData(0, 14)]
    [InlineData(99, 7)]
    public void TokensCanBeDoubledAFewTimesADay(int usedToday, int tokens)
    {
        var battle = Begin(GamePlayMode.SubmarineVolcano);
        // The story is put at the map that unlocks the volcano.
        Save.storyModeData.currentMap = StageUnlockFeatureController.Instance.GetUnlockStage(UnlockFeatureType.Event_SubmarineVolcano);
        (Save.dayCounts[FreeOffers.MoreShells.Name], battle.collectionInfo.numberOfAdditionalRewardChest) = (usedToday, 1);
        (battle.collectionInfo.score, battle.collectionInfo.DictEventTokenCollected[ItemInfo.ItemID.EVENT_TOKEN_01]) = (100, 7);
        End(battle, isWin: false);
        // Inactive children are searched too, so the offer is found even where it is not shown.
        var offer = battle.panelResult.Object.GetInChildren<CoinDropPanel>(includeInactive: true);
        // Pressed twice, it must pay once: 7 tokens become 14 and not 21 or 28. With 99 uses
        // already counted today, even the first press adds nothing and 7 remain.
        offer.OnButtonWatchAds();
        offer.OnButtonWatchAds();
        Assert.Equal(tokens, Save.playerData.GetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_01));
    }

    /// <summary>A better place on the event's board is told before the player goes, also after midnight. A flight that outlasts its event does not count, and says so.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, false)]
    [InlineData(5, true)]
    public void AFlightOfAnEventIsToldOnItsBoard(int days, bool isOver)
    {
        var battle = Begin(GamePlayMode.SurvivalDodging);
        var run = Save.currentDungeonEventData;
        // The player stands third with 10 points. The 500 of this flight pass the 300 of the
        // second and stay below the 900 of the first, so there is a better place to tell.
        Save.leaderboardDataV2.eventLeaderboards[run.eventId = "dive"] =
        [
            new() { playerId = "a", score = 900, rank = 1 }, new() { playerId = "b", score = 300, rank = 2 }, new() { playerId = Save.playerData.userId, score = 10, rank = 3 },
        ];
        // One day later the date has changed but the event still runs; five days later it is over.
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().AddDays(days));
        battle.collectionInfo.score = 500;
        End(battle, isWin: false);
        world.Frames(60);
        battle.panelResult.ButtonHomeOnClick();
        world.Frames(60);
        // Home was pressed, yet the panel is still asking, because a popup comes first. If the
        // event is over, the 500 points are neither stored nor called a best score.
        Assert.Equal((true, isOver ? 0 : 500f, !isOver), (battle.panelResult.IsAsking, run.highScore, battle.collectionInfo.hasBestScore));
        // The two outcomes use different popups: a plain message for the event that is over, the
        // rise in rank for the other. GetInChildren finds the one that was opened.
        var popups = PopupManager.Instance.Object;
        if (isOver)
            popups.GetInChildren<PopupMessageController>().OnButtonSubmitClicked();
        else
            popups.GetInChildren<EndlessModeRankUpController>().Close();
        // Closing the popup lets the panel finish; the player need not press Home again.
        world.RunUntil(() => !battle.panelResult.IsAsking);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>
    /// Halves go up: 250 is told as 500 and 12 500 as 15 000, while 12 400 falls to 10 000. Large
    /// scores are rounded more coarsely than small ones, or 250 would become 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(250, 500)]
    [InlineData(10_000, 10_000)]
    [InlineData(12_400, 10_000)]
    [InlineData(12_500, 15_000)]
    [InlineData(100_001, 100_000)]
    public void ReportsRoundScores(float score, float told) => Assert.Equal(told, BattleEvents.Rounded(score));

    /// <summary>As it begins, with the numbers of those before it; at its end it counts as begun, and not yet as lost.</summary>
    [Fact]
    public void ADiveIsToldAmongThoseOfItsDeck()
    {
        var sink = new Listener();
        // Set before the first battle, as level_start is told while Begin runs.
        World.Current.Set<IAnalyticsSink>(sink);
        End(Begin(GamePlayMode.ShipDungeon), isWin: false);
        End(Begin(GamePlayMode.ShipDungeon), isWin: false);
        string[] told = [.. sink.Told.Where(told => told.Name is "level_start" or "level_end").Select(told => $"{told.Name} {told.Values["play_index"]} {told.Values["lose_index"]}")];
        // Each pair is play_index and lose_index. The first dive starts at 0 0 and ends at 1 0,
        // its defeat not yet counted; the second start then shows 1 1, and its end 2 1.
        Assert.Equal(["level_start 0 0", "level_end 1 0", "level_start 1 1", "level_end 2 1"], told);
    }

    /// <summary>Points count in the league. A dive tells its own elsewhere, and maps are told without chapters.</summary>
    [Theory]
    [InlineData(GamePlayMode.Endless, 507)]
    [InlineData(GamePlayMode.TowerOfTrials, 0)]
    [InlineData(GamePlayMode.ShipDungeon, null)]
    public void TheEndIsToldInPointsWhereTheyCount(GamePlayMode mode, int? points)
    {
        var sink = new Listener();
        World.Current.Set<IAnalyticsSink>(sink);
        var battle = Begin(mode);
        (battle.collectionInfo.score, battle.collectionInfo.bonusScore) = (500, 7.5f);
        End(battle, isWin: false);
        var end = sink.Told.Single(told => told.Name == "level_end").Values;
        // 500 points and 7.5 of bonus make 507.5, told as 507 without the fraction. The tower
        // tells 0, and for a dive the lookup gives null.
        Assert.Equal((points, 0), (end.GetValueOrDefault("score"), end["chapter"]));
    }

    /// <summary>
    /// A defeat stores the share of waves flown and the wave itself. The next battle picks that up
    /// from the save, which is why both battles run in one test.
    /// </summary>
    [Fact]
    public void ALostMapOfTheExpeditionGoesOnWhereItWasLost()
    {
        var battle = Begin(GamePlayMode.Expeditionary);
        int waves = battle.currentGamePlayInfo.GetTotalWaveThisStage();
        battle.waveManager.indexWave = 7;
        End(battle, isWin: false);
        var expedition = Save.eventExpeditionaryData;
        Assert.Equal((7f / waves, 7, -1), (expedition.listStarData[0].MapProgress, expedition.MapResumeData.LastWave, GameSetting.CurrentMapExpedition));

        battle = Begin(GamePlayMode.Expeditionary);
        // It resumes at index 6, one below the stored 7.
        Assert.Equal((6, 0), (battle.waveManager.indexWave, battle.waveManager.indexStage));
        End(battle, isWin: true);
        // A victory fills the progress to 1 and opens map 1. LastWave keeps the 7 of the defeat.
        Assert.Equal((1f, 1, 7), (expedition.listStarData[0].MapProgress, expedition.currentMap, expedition.MapResumeData.LastWave));
    }

    [Fact]
    public void ABossOfTheExpeditionKeepsItsWounds()
    {
        var battle = Begin(GamePlayMode.Expeditionary);
        // Puts the first battle at its last wave, so that the ones after it resume near the boss
        // instead of flying through the whole map.
        battle.waveManager.indexWave = battle.currentGamePlayInfo.GetTotalWaveThisStage();
        End(battle, isWin: false);

        battle = Begin(GamePlayMode.Expeditionary);
        var boss = WaitForBoss(battle);
        // A quarter of its strength is left, and this number is kept for the comparison with the
        // boss of the next battle.
        float left = boss.hp = boss.maxHp / 4;
        End(battle, isWin: false);

        battle = Begin(GamePlayMode.Expeditionary);
        boss = WaitForBoss(battle);
        Assert.InRange(boss.hp, 1, left);
        // Shows that the boss came back wounded and not merely smaller: left is a quarter of the
        // old maximum, so an unchanged maximum is about four times left.
        Assert.True(boss.maxHp > 3 * left);

        // A boss appears some time after the start, so frames are run until one is in the list.
        // The parameter hides the outer variable and is the battle just begun.
        IEnemyController WaitForBoss(GamePlayManager battle)
        {
            world.RunUntil(() => battle.enemyContainer.listEnemies.Any(enemy => enemy.isBoss));
            return battle.enemyContainer.listEnemies.First(enemy => enemy.isBoss);
        }
    }

    /// <summary>A new run of the Forge has taken the place of the one whose side dive was flown. It begins with its first dive.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ASideDiveLeadsNobodyIntoTheMiddleOfTheNextRun(bool isWin)
    {
        // The save is prepared here, since the run has to stand at a side dive before the battle
        // starts. Begin then finds a save and leaves it alone.
        BattleSetup.Story(0, level: 90);
        BattleSetup.OpenEvents();
        Save.playerData.staminaInfo.stamina = 99;
        var run = Save.SubmarineVolcanoData;
        run.Prepare();
        // A place with a negative id has no side dive, so this takes the first one that has.
        int parent = GameSetting.ParentOfExtraSubmarineMapId = run.listExtraMapId.FindIndex(static id => id >= 0);
        run.currentMap = parent + 1;
        var battle = Begin(GamePlayMode.SubmarineVolcano);
        // Makes sure that the side dive was started, and not the map the run has come to.
        Assert.Equal((run.ExtraAt(parent), parent), (run.mapInfoSelected, battle.Promise.Side));
        // Same type and same end as the old run, with stamina of its own, so that neither a closed
        // event nor an empty purse could be what keeps a battle from starting.
        DungeonEvent_SubmarineVolcano_Data next = new() { myType = run.myType, timeToInActive = run.timeToInActive, EventStamina = { stamina = 99 } };
        next.Prepare();
        // The later day of drawing tells the two runs apart. The swap comes while the battle is
        // still flying.
        next.drawnAt = run.drawnAt.AddDays(1);
        Save.SubmarineVolcanoData = next;
        End(battle, isWin);
        world.Frames(120);
        battle.panelResult.btnMain.Click();
        world.Frames(60);
        // There is neither "Again" nor "Next stage": that run is gone.
        Assert.Equal((0, 0, 0), (next.placeSelected, next.currentMap, next.GetPlayIndexAt(0)));
    }

    /// <summary>
    /// Makes a save if there is none, starts a battle of the mode and returns it once it is
    /// running. An existing save is kept, so tests can prepare their own or fight several battles
    /// in a row.
    /// </summary>
    private GamePlayManager Begin(GamePlayMode mode)
    {
        if (Save == null)
        {
            DataManager.Instance = new();
            BattleSetup.Story(0, level: 90);
            BattleSetup.OpenEvents();
            // The survival event is opened by a call of its own, after the others.
            if (mode == GamePlayMode.SurvivalDodging)
                BattleSetup.OpenEvent(mode);
            Save.playerData.staminaInfo.stamina = 99;
        }
        world.Frames(120);
        // Play tells whether the battle could be started. Checked here, a refusal fails at once
        // instead of in the wait below.
        Assert.True(BattleStart.Play(mode));
        var battle = world.WaitForBattle();
        // Stands in for the first touch of a player, which no one makes in a test.
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        return battle;
    }

    /// <summary>
    /// Ends the battle with the given outcome. On return the panel is asking, so tests can read its
    /// captions and press its buttons.
    /// </summary>
    private void End(GamePlayManager battle, bool isWin)
    {
        battle.SetUpEndGame(isWin);
        world.RunUntil(() => battle.panelResult.IsAsking);
    }
}
