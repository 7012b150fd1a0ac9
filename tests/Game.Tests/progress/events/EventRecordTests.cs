/*
 * Checks how event descriptions become records in DataManager, when those records are kept or
 * begun anew, and what they change in the game. Some tests hand descriptions built by Event
 * straight to InitEventData; others put texts under remote config keys and call
 * ApplicationManager.StartSeasons, as a start of the game does. The clock, the remote texts and
 * the game tables are shared state, so a test sets them before the call that reads them. Calling
 * the same start again, with the same or other input, is how most tests tell a record that goes on
 * from a new one.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class EventRecordTests : IDisposable
{
    /// <summary>
    /// The argument is the random seed. Field initialisers run before the constructor, so the world
    /// already exists when its clock is set.
    /// </summary>
    private readonly World world = new(1);
    private readonly DataManager save = new();

    /// <summary>
    /// xUnit builds a new instance for each test case, so each starts with this clock and an empty
    /// save. The save becomes DataManager.Instance because the game code reaches it there, while
    /// the tests use the field.
    /// </summary>
    public EventRecordTests()
    {
        // This moment lies inside the March window that Event gives its descriptions. Trusted is a
        // function, so a test moves time by putting another one here.
        world.Clock.Trusted = () => new(2026, 3, 10, 16, 0, 0);
        DataManager.Instance = save;
    }

    public void Dispose() => world.Dispose();

    /// <summary>
    /// The numbers are cast to the enum, so the test holds the numeric values as well as the names.
    /// Names are compared letter by letter, "Ememental" included, and a type without a name gives
    /// an empty string, not null.
    /// </summary>
    [Theory]
    [InlineData(201, "Fireflies")]
    [InlineData(202, "Interchange")]
    [InlineData(203, "Ememental")]
    [InlineData(204, "TourTheSky")]
    [InlineData(205, "TowerOfTrial")]
    [InlineData(206, "")]
    [InlineData(403, "")]
    public void OldEventsKeepTheirNames(int type, string name) => Assert.Equal(name, new DungeonEventData { myType = (IEventData.Type)type }.GetDungeonName());

    /// <summary>
    /// The eventId decides: "a" after "a" keeps the progress, "b" after "a" clears it. One value is
    /// kept in the event's record and the other in playerData, so clearing has to reach both
    /// places.
    /// </summary>
    [Fact]
    public void TheSameOccurrenceGoesOnAndAnotherBeginsAnew()
    {
        save.InitEventData([Event(IEventData.Type.MetaEvent_DoubleFirstBuyDiamond, "a"), Event(IEventData.Type.MetaEvent_20, "a")]);
        save.metaEvent_DoubleFirstBuyDiamond.boughtPack.Add("pack");
        save.playerData.piggyLevelIndex = 2;
        save.InitEventData([Event(IEventData.Type.MetaEvent_DoubleFirstBuyDiamond, "a"), Event(IEventData.Type.MetaEvent_20, "a")]);
        Assert.Equal((1, 2), (save.metaEvent_DoubleFirstBuyDiamond.boughtPack.Count, save.playerData.piggyLevelIndex));
        save.InitEventData([Event(IEventData.Type.MetaEvent_DoubleFirstBuyDiamond, "b"), Event(IEventData.Type.MetaEvent_20, "b")]);
        Assert.Equal((0, 0), (save.metaEvent_DoubleFirstBuyDiamond.boughtPack.Count, save.playerData.piggyLevelIndex));
    }

    /// <summary>
    /// Events 05 and 06 have records before their texts break, and 04 has none. So one start shows
    /// an event opened by its text, a record that outlives a broken text and a record that ends
    /// with it.
    /// </summary>
    [Fact]
    public void OperatorsOpenEventsAndABrokenTextCostsOnlyItsOwn()
    {
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kValueMetaEvent04, """{ "eventId": "a", "timeStart": "2026-03-01T00:00:00Z", "timeExpire": "2026-04-01T00:00:00Z" }""");
        save.InitEventData([Event(IEventData.Type.MetaEvent_05, "b"), Event(IEventData.Type.MetaEvent_06, "b")]);
        // The JSON stops after the first key, so it cannot be read as an object.
        foreach (string key in (string[])[FirebaseRemoteConfigKey.kValueMetaEvent05, FirebaseRemoteConfigKey.kValueMetaEvent06])
            FirebaseInit.FakeDefaultKey(key, """{ "eventId": """);
        ApplicationManager.StartSeasons();
        Assert.NotNull(save.GetAvailableMetaEventWithType(IEventData.Type.MetaEvent_04));
        // What only changes chances ends with its text; what the player has begun goes on.
        Assert.Equal((true, false), (save.metaEvent_05_Data != null, save.metaEvent_06_Data != null));
        // One error for each of the two broken texts; the good one adds none.
        Assert.Equal(2, world.Log.Errors.Count());
    }

    /// <summary>For an hour the operators' list names another season, or one that is over, or the season has another board.</summary>
    [Theory]
    [InlineData("EventFireworksSeason02", "[{ 'Season': 3, 'FireworksID': 3, 'timeStart': '2026-02-01', 'timeEnd': '2026-02-20' }, { 'Season': 4, 'FireworksID': 4, 'timeStart': '2026-04-01', 'timeEnd': '2026-04-10' }]")]
    [InlineData("EventFireworksSeason02", "[{ 'Season': 4, 'FireworksID': 4, 'timeStart': '2026-03-01', 'timeEnd': '2026-03-20' }]")]
    [InlineData("EventFireworksSeason02", "[]")]
    [InlineData("EventFireworksSeason02", "[{ 'Season': 1, 'FireworksID': 1, 'timeStart': '2099-01-01', 'timeEnd': '2099-01-10' }]")]
    [InlineData("EventFireworksTreeConfig_03", "{ 'stageUnlock': 1, 'SlotConfigs': [{ 'randomPools': '1:5:1' }] }")]
    [InlineData("EventFireworksTreeConfig_03", "{ 'stageUnlock': 1, 'SlotConfigs': [] }")]
    public void WhatThePlayerHadOfAnEventComesBackWithItsText(string key, string slip)
    {
        // The good state: season 3 runs on 10 March, and its board has two slots that hold 9 and
        // 8. Single quotes keep the texts legible, and Start turns them into double quotes.
        var texts = new Dictionary<string, string>
        {
            ["EventFireworksSeason02"] = "[{ 'Season': 3, 'FireworksID': 3, 'timeStart': '2026-03-01', 'timeEnd': '2026-03-20' }]",
            ["EventFireworksTreeConfig_03"] = "{ 'stageUnlock': 1, 'SlotConfigs': [{ 'randomPools': '1:5:1', 'maxCount': 9 }, { 'randomPools': '0:50:1', 'maxCount': 8 }] }",
        };
        // The board opens at stage 1, so progress does not keep the event closed.
        save.storyModeData.currentMap = 9;
        Start(texts);
        // Only the first slot is touched, 4 left of 9. The second stays at its full 8, which shows
        // whether a slot is lost when the slip's board has one slot or none.
        save.metaEvent_Fireworks.SlotDatas[0].Remain = 4;
        save.playerData.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_04, 80);
        // A copy of the good texts with one of them replaced, so the dictionary itself stays good
        // for the start after it.
        Start(new(texts) { [key] = slip });
        Start(texts);
        // 4 is what the player had left and 8 the untouched second slot. A board built anew would
        // give "9 8".
        Assert.Equal("4 8", string.Join(' ', save.metaEvent_Fireworks.SlotDatas.Select(slot => slot.Remain)));
        Assert.Equal((80, true), (save.playerData.GetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_04), save.metaEvent_Fireworks.IsEventActive));

        // As the next start of the game finds them.
        void Start(Dictionary<string, string> values)
        {
            foreach (var (key, text) in values)
                FirebaseInit.FakeDefaultKey(key, text.Replace('\'', '"'));
            // The season list is merged after the texts are set and before the seasons start, so
            // that the start works from the new list.
            GameInformation.instance.EventFireworksSeasonConfig.MergeWithRemote(FirebaseRemoteConfigKey.kEventFireworksSeason02);
            ApplicationManager.StartSeasons();
        }
    }

    /// <summary>It is told, and costs nobody anything else.</summary>
    [Fact]
    public void ASeasonWithoutABoardIsNoEvent()
    {
        // The dates include the test's day and only FireworksID is absent, so the season is
        // refused for its missing board and not for its time.
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kEventFireworksSeason02, """[{ "Season": 5, "timeStart": "2026-03-01", "timeEnd": "2026-03-20" }]""");
        GameInformation.instance.EventFireworksSeasonConfig.MergeWithRemote(FirebaseRemoteConfigKey.kEventFireworksSeason02);
        ApplicationManager.StartSeasons();
        Assert.Null(save.metaEvent_Fireworks);
        // Assert.Single hands back the one error, so this also proves that there is no second.
        Assert.StartsWith("Season 5 of ", Assert.Single(world.Log.Errors));
    }

    /// <summary>
    /// A version bound above the running build closes the event, and so does a list that names the
    /// build; a bound of 7 lets it in. The case with 7042016 depends on the version the tests run
    /// as and must change with it.
    /// </summary>
    [Theory]
    [InlineData("fromVersion", "2000000000", false)]
    [InlineData("excludeVersion", "[7042016]", false)]
    [InlineData("fromVersion", "7", true)]
    public void ABuildThatIsLeftOutHasNoEvent(string field, string value, bool has)
    {
        // With two dollar signs only double braces are filled in, so the single ones stay part of
        // the JSON.
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kValueMetaEventSubmarineVolcano,
            $$"""{ "eventId": "7", "timeStart": "2026-03-01T00:00:00Z", "timeExpire": "2026-04-01T00:00:00Z", "{{field}}": {{value}} }""");
        // The second start meets what the first one left behind and must decide the same.
        for (int i = 0; i < 2; i++)
        {
            ApplicationManager.StartSeasons();
            Assert.Equal(has, save.SubmarineVolcanoData != null);
        }
    }

    /// <summary>
    /// The two events next to the present are one second apart. 16:00 on the test's clock matches
    /// 12:00:00Z in a description, so one event ends exactly now and counts as over, while the
    /// other begins a second later and is not yet running.
    /// </summary>
    [Fact]
    public void OnlyWhatRunsIsListed()
    {
        var over = Event(IEventData.Type.MetaEvent_05, "b");
        over.timeExpire = "2026-03-10T12:00:00Z";
        var ahead = Event(IEventData.Type.MetaEvent_06, "c");
        ahead.timeStart = "2026-03-10T12:00:01Z";
        save.InitEventData([Event(IEventData.Type.MetaEvent_04, "a"), over, ahead, Event(IEventData.Type.EventInGame_04, "d")]);
        // The list does not follow the order in which descriptions came: EventInGame_04 was given
        // last and stands first.
        Assert.Equal([IEventData.Type.EventInGame_04, IEventData.Type.MetaEvent_04], save.listGlobalEventData.Select(item => item.myType));
        Assert.NotNull(save.GetAvailableMetaEventWithType(IEventData.Type.MetaEvent_04));
        Assert.Null(save.metaEvent_05_Data);

        // With no descriptions the list empties and only the tower of trials remains among the
        // dungeons. The record of event 04 is kept all the same, so a record that exists does not
        // mean an event that is listed.
        save.InitEventData([]);
        Assert.Empty(save.listGlobalEventData);
        Assert.Equal([save.dungeonTowerOfTrialsData], save.listDungeonEventData);
        Assert.NotNull(save.metaEvent_04_Data);
    }

    /// <summary>
    /// "soon" is no date. The damaged description stands first, so event 18 only gets its record if
    /// the loop goes on after the failure.
    /// </summary>
    [Fact]
    public void ADamagedDescriptionIsReportedAndStopsNoOther()
    {
        var damaged = Event(IEventData.Type.MetaEvent_04, "a");
        damaged.timeStart = "soon";
        save.InitEventData([damaged, Event(IEventData.Type.MetaEvent_18, "b")]);
        Assert.Null(save.metaEvent_04_Data);
        Assert.NotNull(save.metaEvent_18_Data);
        Assert.Single(world.Log.Errors);
    }

    /// <summary>An earlier one comes when a clock was ahead: the record goes on under its number.</summary>
    [Theory]
    [InlineData("3", true)]
    [InlineData("2", true)]
    [InlineData("4", false)]
    public void ASeasonStaysUntilALaterOneComes(string season, bool stays)
    {
        // For the fireworks the eventId is the season number written as text.
        save.InitEventData([Event(IEventData.Type.EventInGame_Fireworks, "3")]);
        save.metaEvent_Fireworks.SetOperatingSeason(3);
        var record = save.metaEvent_Fireworks;
        save.InitEventData([Event(IEventData.Type.EventInGame_Fireworks, season)]);
        Assert.Equal(stays, record == save.metaEvent_Fireworks);
        // The number follows the description even where the record stays: after "2" the record of
        // season 3 goes on, but the operating season is 2.
        Assert.Equal(int.Parse(season), save.FireworksOperatingSeason);
    }

    /// <summary>
    /// Uses the game's own season tables and no remote texts, so the dates and the numbers 3 and 4
    /// depend on those tables and change with them.
    /// </summary>
    [Fact]
    public void SeasonsBringTheirEventsAndKeepTheirRecordsUntilTheyEnd()
    {
        GoTo(2026, 3, 3);
        ApplicationManager.StartSeasons();
        var first = save.metaEvent_Fireworks;
        Assert.Equal((false, 3), (first.IsEventActive, save.FireworksOperatingSeason));
        // Reaching stageUnlock exactly is enough; the bound is inclusive.
        save.storyModeData.currentMap = first.RemoteConfig.stageUnlock;
        Assert.True(first.IsEventActive);
        Assert.NotEqual(IMountInfo.MountType.None, first.MainMount);
        Assert.Null(save.metaEvent_20_Data);
        Assert.Null(save.metaEvent_RoadGift);

        GoTo(2026, 3, 4);
        ApplicationManager.StartSeasons();
        // A start on the next day of the same season must hand back the very same object, or the
        // player's progress would be gone.
        Assert.Same(first, save.metaEvent_Fireworks);
        Assert.True(save.metaEvent_20_Data.isStillActive);

        GoTo(2026, 3, 17);
        ApplicationManager.StartSeasons();
        Assert.True(save.metaEvent_RoadGift.isStillActive);
        // On the 17th the season number is already 4 while the fireworks are not active, so the
        // number alone does not tell that they are open.
        Assert.Equal((false, 4), (save.metaEvent_Fireworks.IsEventActive, save.FireworksOperatingSeason));
        Assert.Empty(world.Log.Errors);

        // The clock has to be moved before StartSeasons, which chooses the seasons by it.
        void GoTo(int year, int month, int day) => world.Clock.Trusted = () => new(year, month, day, 16, 0, 0);
    }

    /// <summary>
    /// A pause makes the event inactive but does not remove it: the record exists in both cases and
    /// only IsEventActive differs.
    /// </summary>
    [Theory]
    [InlineData("false", true)]
    [InlineData("true", false)]
    public void TheBoardOfTheFireworksCanCloseThemForAWhile(string isPaused, bool runs)
    {
        var description = Event(IEventData.Type.EventInGame_Fireworks, "3");
        description.data = $$"""{ "stageUnlock": 1, "IsEventPause": {{isPaused}}, "SlotConfigs": [{ "randomPools": "1:5:1" }] }""";
        // Past the unlock stage, so that the pause alone decides the result.
        save.storyModeData.currentMap = 9;
        save.InitEventData([description]);
        Assert.Equal(runs, save.metaEvent_Fireworks.IsEventActive);
    }

    /// <summary>What the player has left of a season is worth nothing in the next one, and noted once.</summary>
    [Fact]
    public void TokensEndWithTheirSeason()
    {
        save.InitEventData([Event(IEventData.Type.EventInGame_Fireworks, "3")]);
        save.playerData.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_04, 7);
        save.InitEventData([Event(IEventData.Type.EventInGame_Fireworks, "3")]);
        Assert.Equal(7, save.playerData.GetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_04));
        // The description of season 3 ran until 1 April, so by now the season is over.
        world.Clock.Trusted = () => new(2026, 5, 1, 16, 0, 0);
        // Several starts after the end, because each of them finds the same leftover tokens and
        // only one may note them.
        for (int i = 0; i < 3; i++)
            save.InitEventData([]);
        Assert.Equal(7, Assert.Single(save.playerData.tokenRemainEventData).remainData[0].quantity);
        // This description has March dates too and so is over on the May clock, yet the old tokens
        // are gone after it. The balance is not read between the two seasons, so the test does not
        // fix at which start they go.
        save.InitEventData([Event(IEventData.Type.EventInGame_Fireworks, "4")]);
        Assert.Equal(0, save.playerData.GetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_04));
    }

    /// <summary>Boards come with each start. Saved, each of them would make every save longer.</summary>
    [Fact]
    public void SettingsAreNotInTheSave()
    {
        save.storyModeData.currentMap = 90;
        ApplicationManager.StartSeasons();
        // Without this the next check would also pass on a board that was empty to begin with.
        Assert.NotEmpty(save.metaEvent_Fireworks.RemoteConfig.SlotConfigs);
        // Searching for the property name relies on the save being readable as text.
        Assert.DoesNotContain("SlotConfigs", System.Text.Encoding.UTF8.GetString(SaveFormat.Write(save)));
    }

    /// <summary>
    /// A record can be begun with any hash, but to replace it the description must carry the MD5 of
    /// its own id. An unproven "2" therefore leaves the first record in place.
    /// </summary>
    [Fact]
    public void TheVolcanoOnlyBeginsAnewWithAProvenId()
    {
        save.InitEventData([Event(IEventData.Type.DungeonEvent_SubmarineVolcano, "1")]);
        var first = save.SubmarineVolcanoData;
        save.InitEventData([Event(IEventData.Type.DungeonEvent_SubmarineVolcano, "2")]);
        Assert.Same(first, save.SubmarineVolcanoData);
        // Puts the id back, so that the proven "2" below is surely another occurrence than the
        // record's.
        first.eventId = "1";

        var proven = Event(IEventData.Type.DungeonEvent_SubmarineVolcano, "2");
        proven.eventHash = FBUtils.CalculateMD5("2");
        // No build reaches this version, so the description is proven but not meant for this one:
        // the record stays and is paused, not replaced. Lowering the bound to 0 then lets the
        // replacement through.
        proven.fromVersion = int.MaxValue;
        save.InitEventData([proven]);
        Assert.True(first == save.SubmarineVolcanoData && first.IsEventPause);
        proven.fromVersion = 0;
        save.InitEventData([proven]);
        Assert.NotSame(first, save.SubmarineVolcanoData);
    }

    /// <summary>One start a month behind. Saves that are older than the records' beginnings have none.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheForgeGoesOnAfterAClockThatWasBehind(bool isOld)
    {
        // The starts go May, April, May. The April start must not replace or empty what was begun
        // in May, so the 2 resets and 300 tokens are still there at the end.
        save.storyModeData.currentMap = 100;
        Start(5);
        save.SubmarineVolcanoData.resetCount = 2;
        save.playerData.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_01, 300);
        // An empty begunAs is how a save without that note looks; its record must survive the same
        // path.
        if (isOld)
            save.SubmarineVolcanoData.begunAs = "";
        Start(4);
        Start(5);
        Assert.Equal((2, 300), (save.SubmarineVolcanoData.resetCount, save.playerData.GetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_01)));

        void Start(int month)
        {
            world.Clock.Trusted = () => new(2026, month, 12, 16, 0, 0);
            ApplicationManager.StartSeasons();
        }
    }

    /// <summary>What they leave out stays as the table has it. Packs under another name begin anew, those without one do not.</summary>
    [Fact]
    public void OperatorsChangeWhatTheForgeGives()
    {
        var table = GameInformation.instance.mapSubmarineVolcanoInfo;
        // Read before any description is applied, since InitEventData writes the operators' values
        // into this shared table. The descriptions never name this field, so it must keep its
        // value.
        int fuel = table.energyReceivePerAd;
        var forge = Event(IEventData.Type.DungeonEvent_SubmarineVolcano, "1");
        save.InitEventData([forge]);
        save.SubmarineVolcanoData.PackData.OnBuy("a");
        forge.data = """{ "maxAdsEarnEnergy": 7, "eventPackInfo": { "eventDungeonPackEventId": "spring", "levels": [{}] } }""";
        for (int i = 0; i < 2; i++)
        {
            save.InitEventData([forge]);
            // The pack bought as "a" had raised the level to 1, and the new name "spring" sets it
            // back to 0 in the first round. In the second round the name is the same, so the
            // purchase made at the end of the first still counts and the level is 1.
            Assert.Equal((7, fuel, 1, i), (table.maxAdsEarnEnergy, table.energyReceivePerAd, table.eventPackInfo.levels.Count, save.SubmarineVolcanoData.PackData.currentLevel));
            save.SubmarineVolcanoData.PackData.OnBuy("b");
        }
        forge.data = """{ "eventPackInfo": { "levels": [{}] } }""";
        save.InitEventData([forge]);
        // The second round's purchase made it 2, and a pack list without a name leaves that alone.
        Assert.Equal(2, save.SubmarineVolcanoData.PackData.currentLevel);
    }

    /// <summary>Nothing that was reached before counts on the new road.</summary>
    [Fact]
    public void AnExpeditionCanBeLeftForANewOne()
    {
        var road = save.eventExpeditionaryData = new() { timeToInActive = new(2026, 4, 1), NodePurchaseTracker = [new() { Status = MetaEvent_RoadGiftData.STATUS.PURCHASED }] };
        // Prepare comes first because the next step reads listMapId to put the player at the end
        // of the road.
        road.Prepare();
        (road.currentMap, road.claimedChestIndex, road.highScore, road.MapResumeData) = (road.listMapId.Count, [0], 900, new());
        // Exactly the price, so the deal can be paid and nothing more is needed.
        save.playerData.Diamond = road.GetDiamondNeedToRefresh();
        Assert.NotNull(road.NextRegion.Take());
        // The node that was bought goes back to LOCKED together with the progress, so the new
        // road's goods have to be earned again.
        Assert.Equal((0, 0, 0f, null, MetaEvent_RoadGiftData.STATUS.LOCKED), (road.currentMap, road.claimedChestIndex.Count, road.highScore, road.MapResumeData, road.NodePurchaseTracker[0].Status));
    }

    [Fact]
    public void AnEventCanMakeDronesLearnMore()
    {
        List<PetDetail> food = [new(IPetInfo.PetType.Pet_01, "a", 1, isNew: false)];
        // Measured before the event is in place, because the calculation looks the event up in the
        // save by itself.
        int usual = new PetDetail().CalculateExpLeveling(food);
        var learning = Event(IEventData.Type.MetaEvent_09, "a");
        learning.data = """{ "percentEXPReceivedInLevelingIncrease": 50 }""";
        save.listMetaEventData = [new PercentEventData(learning)];
        // 50 percent more, in whole numbers: a usual gain of 100 becomes 150.
        Assert.Equal(usual * 3 / 2, new PetDetail().CalculateExpLeveling(food));
    }

    /// <summary>Of two events of a kind the later one counts; what does not run changes nothing.</summary>
    [Fact]
    public void EventsThatRunChangeTheNextBattle()
    {
        var over = Rule(IEventData.Type.EventInGame_06, """{ "percentNumGoldItemDropBonusFromBoss": 300 }""");
        // Midnight of the test's day, 16 hours before its clock, so this rule is over and its 300
        // must not show up.
        over.timeToInActive = new(2026, 3, 10);
        var battle = new EventInGameData(
        [
            Rule(IEventData.Type.EventInGame_00, """{ "listTypeSpecialEnemyAppear": [{ "typeEnemy": 2001, "summonRate": 40 }], "percentPetExpBonus": 7 }"""),
            Rule(IEventData.Type.EventInGame_02, """{ "percentTimePartnerActiveBonus": 20 }"""),
            Rule(IEventData.Type.EventInGame_02, """{ "percentTimePartnerActiveBonus": 30 }"""),
            Rule(IEventData.Type.EventInGame_07, """{ "weightDropPowerUpInfoOfMagicChest": { "weightDropPowerUp_AttackPowerUp": 5, "weightDropPowerUp_LevelUp": 2 } }"""),
            over,
        ]);
        Assert.Equal((IEnemyController.TypeEnemy.EventMonster_01, 40), (battle.listTypeSpecialEnemyAppear[0].typeEnemy, battle.listTypeSpecialEnemyAppear[0].summonRate));
        // 30 replaces 20; the two are not added to 50. The pet bonus of 7 stands under
        // EventInGame_00 and does not come through, and the boss bonus stays 0 because its event
        // is over.
        Assert.Equal((30, 0, 0, false), (battle.percentTimePartnerActiveBonus, battle.percentPetExpBonus, battle.percentNumGoldItemDropBonusFromBoss, battle.haveEventCollectWord));
        // The second argument is the weight for a power-up that the settings leave alone: HpBonus
        // returns the 3 passed in, while IceBall returns the 5 set for AttackPowerUp.
        Assert.Equal([0, 5, 18, 3], ((TypePowerUp[])[TypePowerUp.DualGun, TypePowerUp.IceBall, TypePowerUp.TeamLevelUp, TypePowerUp.HpBonus]).Select(type => battle.weightDropPowerUpInfoOfMagicChest!.Of(type, 3)));

        static BattleRuleEventData Rule(IEventData.Type type, string settings)
        {
            var description = Event(type, "a");
            description.data = settings;
            return new(description);
        }
    }

    /// <summary>
    /// A fresh description each time, so a test can change its fields freely. It runs through March
    /// 2026, and its hash does not match the id, which leaves it unproven until a test sets a real
    /// one.
    /// </summary>
    private static WSEventData Event(IEventData.Type type, string id) => new()
    {
        eventType = type,
        eventId = id,
        eventHash = "not-using-event-hash",
        timeStart = "2026-03-01T00:00:00Z",
        timeExpire = "2026-04-01T00:00:00Z",
    };
}
