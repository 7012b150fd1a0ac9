/*
 * Runs battles to their end and follows the result screen: what its buttons say, where they lead,
 * what is paid and which popups come in between. The usual path is a fresh save, a BattleSetup,
 * Begin to load the scene and make the first touch, changes to the battle's tally, and then
 * SetUpEndGame. The result builds up over many frames, so the tests wait for IsAsking before they
 * read or press it. Saves, the current scene and the popup manager are reached through static
 * members, so a test sets up its own save before it loads a scene.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The whole battle with its display, from the end on.</summary>
public sealed class ResultTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    /// <summary>While the purse makes the ship stronger, that is what the golden button offers.</summary>
    [Theory]
    [InlineData(true, false, true, "GamePlay", 1)]
    [InlineData(true, false, false, "GamePlay", 0)]
    [InlineData(false, false, true, "GamePlay", 0)]
    [InlineData(false, false, false, "MainMenu", 0)]
    [InlineData(true, true, true, "MainMenu", 1)]
    [InlineData(true, true, false, "GamePlay", 1)]
    [InlineData(false, true, true, "MainMenu", 0)]
    [InlineData(false, true, false, "GamePlay", 0)]
    public void TheResultLeadsWhereItsButtonsSay(bool isWin, bool canUpgrade, bool isMainButton, string scene, int map)
    {
        // Level 1 with 300 gold can afford an upgrade, while level 90 with 30 gold cannot; this is
        // how canUpgrade is brought about.
        var battle = Play(level: canUpgrade ? 1 : 90);
        (battle.collectionInfo.score, battle.collectionInfo.gold) = (100, canUpgrade ? 300 : 30);
        battle.SetUpEndGame(isWin);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // Only a victory shows its panel and moves the story from map 0 to map 1.
        Assert.Equal((isWin, isWin), (battle.panelVictory.Object.ActiveInScene, DataManager.Instance.storyModeData.currentMap == 1));

        // Example: after a defeat without an upgrade the golden button repeats the battle and no
        // second button is active, so the other way is home, and the row expects the main menu.
        var result = battle.panelResult;
        // Where only one way leads on, home is the other one.
        (isMainButton ? result.btnMain : result.btnSecond.Object.Active ? result.btnSecond : result.btnHome).Click();
        // The battle object dies when the next scene replaces it, which makes its end the sign
        // that the button has led somewhere.
        world.RunUntil(() => !battle.Alive());
        Assert.Equal((scene, map), (Scenes.Current, DataManager.Instance.storyModeData.currentMapSelected));
        if (canUpgrade && isMainButton)
            Assert.NotNull(MainMenuScreenController.instance.Object.GetInChildren<UIUpgradeScreen>());
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>The second victory brings drones, and stars enough for a chest.</summary>
    [Theory]
    [InlineData(true, false, true, 300, "UI/Hangar")]
    [InlineData(true, true, true, 300, "Battle/ToChest")]
    [InlineData(true, true, false, 300, "MountPetDetail/LevelUp")]
    [InlineData(true, true, false, 0, "Battle/NextStage")]
    [InlineData(false, true, true, 300, "MountPetDetail/LevelUp")]
    [InlineData(false, true, true, 0, "Battle/ToChest")]
    [InlineData(false, true, false, 0, "UI/Again")]
    public void TheGoldenButtonLeadsWhereThePlayerGainsMost(bool isWin, bool hasDrones, bool hasChest, int gold, string term)
    {
        DataManager.Instance = new();
        BattleSetup.Story(1, level: gold > 0 ? 1 : 90, drones: hasDrones ? [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_06] : []);
        // Chests that wait would change the golden button, so they count as taken first; a row
        // that wants one closes the first chest again.
        TakeChests();
        if (hasChest)
            DataManager.Instance.storyModeData.ListChapterRewardUnlockData[0].IsOpened[0] = false;
        var battle = Begin();
        (battle.collectionInfo.score, battle.collectionInfo.gold) = (100, gold);
        battle.SetUpEndGame(isWin);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // Only the beginning is compared, because a caption can go on after the term, for instance
        // with a price. The rows give the order: after a victory a chest goes before a level and a
        // level before the next stage; after a defeat a level that can be paid goes before the
        // chest.
        Assert.StartsWith(Terms.Get(term), battle.panelResult.btnMain.Caption);
    }

    [Fact]
    public void WhoFliesOnIsToldThatAShipIsLent()
    {
        DataManager.Instance = new();
        var story = DataManager.Instance.storyModeData;
        // Looks for the first map that lends a ship. The map before it is played, so that the
        // victory opens this one.
        int map = Enumerable.Range(0, StoryModeData.TotalMaps).First(map => story.KnownMap(map).ShipTrialType != IMountInfo.MountType.None);
        BattleSetup.Story(map - 1, level: 90, drones: [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_06]);
        story.lastCurrentStage = story.currentStage;
        var battle = Begin();
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // Which of the two buttons leads on depends on what else is offered, so it is found by its
        // caption; First throws if neither has it.
        new[] { battle.panelResult.btnMain, battle.panelResult.btnSecond }.First(button => button.Caption.StartsWith(Terms.Get("Battle/NextStage"), StringComparison.Ordinal)).Click();
        world.Frames(60);
        // The press does not start the battle yet: a panel tells of the lent ship, and its own
        // start button leads on.
        PopupManager.Instance.Object.GetInChildren<UIPanelTrialShip>().ButtonStartOnClick();
        world.RunUntil(() => !battle.Alive());
        // The lent ship must also be the current one in the save, not just be shown.
        Assert.Equal((Constant.SCENENAME_GamePlay, map, story.KnownMap(map).ShipTrialType), (Scenes.Current, story.currentMapSelected, DataManager.Instance.mountData.currentMountDetail.mountType));
    }

    /// <summary>The golden button says where it leads, also when a gift has opened a better way meanwhile.</summary>
    [Fact]
    public void GoldOfTheExtraChestOpensTheWayToTheHangar()
    {
        var save = DataManager.Instance = new();
        BattleSetup.Story(1, level: 1, drones: [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_06]);
        // One chest is closed again, so that the golden button has it to offer. The words after a
        // first defeat are marked as heard, so that no dialogue comes between.
        TakeChests();
        (save.storyModeData.ListChapterRewardUnlockData[0].IsOpened[0], save.didShowDialogueFirstTimeFailedInStoryMode) = (false, true);
        var battle = Begin();
        battle.collectionInfo.numberOfAdditionalRewardChest = 1;
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // Without gold no level can be paid, so the chest is offered first.
        Assert.Equal(Terms.Get("Battle/ToChest"), battle.panelResult.btnMain.Caption);
        world.Frames(300);
        battle.panelResult.panelReward.OpenAdditionalChest();
        world.RunUntil(() => PopupManager.Instance.HasActivePopup);
        world.Frames(60);
        PopupManager.Instance.Object.GetInChildren<IPopupController>().Close();
        // The gold from the extra chest makes a level affordable, and the caption has to change
        // while the result is still open.
        world.RunUntil(() => battle.panelResult.btnMain.Caption != Terms.Get("Battle/ToChest"));
        battle.panelResult.btnMain.Click();
        world.RunUntil(() => !battle.Alive());
        Assert.Equal("screens/hangar", MainMenuScreenController.Current.Place?.Template);
    }

    /// <summary>Whoever has put a new ship off hears of it when he needs it, before his gold goes into the old one.</summary>
    [Theory]
    [InlineData(30, true)]
    [InlineData(1, false)]
    public void AMuchStrongerShipIsTheNextStepAfterADefeat(int level, bool isMeant)
    {
        var save = DataManager.Instance = new();
        BattleSetup.Story(1, level: 5, drones: [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_06]);
        // Takes a ship that the player does not own yet and makes it his, at level 30 or 1, while
        // he flies one of level 5.
        var other = save.mountData.listMountDetail.First(static ship => !ship.hasSummoned);
        (other.hasSummoned, other.level) = (true, level);
        var battle = Begin();
        (battle.collectionInfo.score, battle.collectionInfo.gold) = (100, 3000);
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        battle.panelResult.btnMain.Click();
        world.RunUntil(() => !battle.Alive());
        // With 3000 gold the flown ship could be improved, yet the one at level 30 must be shown.
        // The one at level 1 is no gain, and the player stays with his own.
        Assert.Same(isMeant ? other : save.mountData.currentMountDetail, MainMenuScreenController.instance.Object.GetInChildren<UIMountDetail_Controller>().mountDetail);
    }

    /// <summary>Who has just learned to fly learns now what gold is for, although a chest waits as well.</summary>
    [Fact]
    public void TheFirstVictoryLeadsToTheFirstLevel()
    {
        DataManager.Instance = new();
        BattleSetup.Story(0);
        var battle = Begin();
        (battle.collectionInfo.score, battle.collectionInfo.gold) = (100, 60);
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // Proves that a chest is waiting, since TakeChests is left out here; a negative number
        // would mean none. Otherwise the caption below would show nothing about which of the two
        // goes first.
        Assert.True(DataManager.Instance.storyModeData.ChapterOfChest >= 0);
        Assert.Equal(Terms.Get("MountPetDetail/LevelUp"), battle.panelResult.btnMain.Caption);
    }

    [Fact]
    public void AStarIsPromisedWithItsPower()
    {
        DataManager.Instance = new();
        BattleSetup.Story(1, level: 5, drones: [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_06]);
        TakeChests();
        // The parts pay for a star, and no gold is given, so a level does not compete with it.
        Purse.Change(ItemInfo.ItemID.GenericShipPart, 50);
        var ship = DataManager.Instance.mountData.currentMountDetail;
        var battle = Begin();
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.Equal(Terms.Get("MountPetDetail/Evolve"), battle.panelResult.btnMain.Caption);
        // The second number is the gain and not the new total: a ship of power 400 that would have
        // 520 with its next star is shown with 400 and 120.
        Assert.Equal(Markup.Power(ship.GetShipPower(), ship.PowerOfNextStar - ship.GetShipPower()), ((ControlUIGameOver_StoryMode)battle.panelResult).txtNextGain.Content);
    }

    /// <summary>Who has lost a few times is shown what waits in the shop for him, and nothing else opens on that day.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void AfterSomeDefeatsThePacksOfTheChaptersOpen(int defeatsLeft, bool opens)
    {
        DataManager.Instance = new();
        BattleSetup.Story(30, level: 90);
        var save = DataManager.Instance;
        (save.shopData.loseBattleCountToShowChapterPack, save.loginCount, save.luckyWheelData.gameCountLeft) = (defeatsLeft, 7, 3);
        // The gift counts as shown today, so that it does not take the place of the pack.
        save.dayCounts[DayCounts.GiftShown]++;
        var battle = Begin();
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        world.Frames(240);
        // The welcome to the chapter comes first.
        PopupManager.Instance.CloseAll();
        world.Frames(240);
        // With 1 left this defeat uses up the count: the popup opens and the counter is set anew,
        // above 1. With 2 left it falls to 1, so nothing opens and the second value is false as
        // well.
        Assert.Equal((opens, opens), (PopupManager.Instance.Object.GetInChildren<ChapterPackPopup>() is { IsOpen: true }, save.shopData.loseBattleCountToShowChapterPack > 1));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    public void TheBarOfTheHighestLevelIsFull(int step, float share)
    {
        var battle = Play(level: 90);
        (DataManager.Instance.playerData.Level, DataManager.Instance.playerData.exp) = (GameInformation.instance.maxLevel - 1 + step, 0);
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // Step 0 puts the player one level below the highest with no experience, and the bar is
        // empty. Step 1 puts him on the highest, where there is nothing left to fill and the bar
        // stands at 1.
        Assert.Equal(share, ((ControlUIGameOver_StoryMode)battle.panelResult).barLevel.Value);
    }

    /// <summary>The last foes may fall while it is on its way back, or gone for good.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheStarsAreToldWithoutAShip(bool returns)
    {
        var battle = Play(level: 90);
        // The ship is away when the battle ends; with SetUpRevive it is on its way back, without
        // it nobody is coming.
        battle.Mount.HideAndWaitToRevive();
        if (returns)
            battle.Mount.SetUpRevive();
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // The first star has to be lit even so, because the battle was won.
        Assert.Equal((true, true), (battle.panelVictory.starRow.ActiveInScene, battle.panelVictory.stars[0].isActive));
    }

    /// <summary>Whoever has found gold but has brought nobody down is told of it, and has it.</summary>
    [Fact]
    public void GoldWithoutAScoreIsThePlayers()
    {
        var battle = Play(level: 90);
        int before = DataManager.Instance.playerData.gold;
        (battle.collectionInfo.score, battle.collectionInfo.gold) = (0, 52);
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // The score is 0, yet the 52 gold must reach the save in full; the difference is taken
        // because the save may start with some.
        Assert.Equal(52, DataManager.Instance.playerData.gold - before);
    }

    /// <summary>Each star that a replay adds pays diamonds, once.</summary>
    [Theory]
    [InlineData("x", true, 3)]
    [InlineData("x", false, 6)]
    [InlineData("xxx", false, 0)]
    public void StarsWonLaterPayToo(string had, bool isHit, int diamonds)
    {
        DataManager.Instance = new();
        BattleSetup.Story(0, level: 90);
        TakeChests();
        // The length of the string is the number of stars already won. It goes into both the star
        // count and the detailed star record, and currentMap 1 makes this flight a replay.
        var save = DataManager.Instance;
        (save.storyModeData.currentMap, save.storyModeData.stars[0], save.storyModeData.listStarData[0]) = (1, had.Length, new(had.Length));
        var battle = Begin();
        int before = save.playerData.diamond;
        battle.collectionInfo.mountLostHp = isHit;
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // A new star pays 3 diamonds. From one star, an unhurt flight reaches three and pays 6, a
        // hit one reaches two and pays 3; with three stars before, nothing is added.
        Assert.Equal((diamonds, isHit ? 2 : 3), (save.playerData.diamond - before, save.storyModeData.stars[0]));
    }

    /// <summary>Who flies there again for a star is not sent for another one that he has.</summary>
    [Theory]
    [InlineData(false, "Battle/StarUnhurt", "Battle/StarKills")]
    [InlineData(true, "Battle/StarKills")]
    public void OnlyStarsThatAreStillToBeWonAreNamed(bool wasUnhurt, params string[] missing)
    {
        var battle = Play(level: 90);
        // Index 1 is the star for an unhurt flight. It is set in the save while this flight is
        // hit, so only the older record can keep it from being named.
        DataManager.Instance.storyModeData.listStarData[0].stars[1] = wasUnhurt;
        battle.collectionInfo.mountLostHp = true;
        // An enemy that is counted as spawned and not as killed keeps the star for kills out of
        // reach.
        battle.IEnemyControllerOnSpawned("one who gets away");
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        string told = ((ControlUIGameOver_StoryMode)battle.panelResult).txtMissing.Content;
        // Filters the known terms by what the text contains, so the expected names have to stand
        // in the order of MapStars.Terms and not in that of the text.
        Assert.Equal(missing, MapStars.Terms.Where(term => told.Contains(Terms.Get(term))));
    }

    /// <summary>The first victory pays and opens the next isle beside it; a replay does neither.</summary>
    [Fact]
    public void ASideIsleIsPaidOnce()
    {
        DataManager.Instance = new();
        int map = Enumerable.Range(0, 100).First(map => DataManager.Instance.storyModeData.MapInfoAt(map).MapExtraInfos.Count > 0);
        BattleSetup.SideIsle(map, level: 90);
        TakeChests();
        var story = DataManager.Instance.storyModeData;
        // Read before the first flight, because the victory changes what is on offer.
        var prizes = StoryBattle.OfferOf(map, 0).Rewards;
        Assert.NotEmpty(prizes);
        var paid = new List<int>();
        for (int flight = 0; flight < 2; flight++)
        {
            // The side isle is selected anew for both flights, since the result of the first moves
            // the story on.
            story.Select(map, 0);
            var battle = Begin();
            battle.SetUpEndGame(true);
            world.RunUntil(() => battle.panelResult.IsAsking);
            paid.Add(BattleMode.Current.RewardsOf(DataManager.Instance).Count);
            // The first victory raises the stage to 1 and the replay leaves it there.
            Assert.Equal(1, story.ListExtraStage.Find(extra => extra.parentMapIndex == map).currentExtraStage);
        }
        // At least the offered prizes must be paid; a victory may bring others on top of them.
        Assert.True(paid[0] >= prizes.Count);
        Assert.Equal(0, paid[1]);
    }

    /// <summary>VIP players need not press: it opens by itself, as often as their level allows in a day, and each chest pays once.</summary>
    [Fact]
    public void TheExtraChestOpensByItselfOnce()
    {
        int level = LevelThatOpensChests;
        int most = GameInformation.instance.vipInfo.GetVipInfoForLevel(level).numAutoOpenVideoRewardDaily;
        // Runs twice, each time with a new save from Play: once with the day's allowance unused
        // and once with it used up.
        foreach (bool isLeft in (bool[])[true, false])
        {
            var battle = Play(level: 90);
            var save = DataManager.Instance;
            (save.playerData.vipData.vipLevel, save.didShowDialogueFirstTimeFailedInStoryMode) = (level, true);
            save.dayCounts[DayCounts.VipChest] = isLeft ? 0 : most;
            battle.collectionInfo.numberOfAdditionalRewardChest = 1;
            battle.SetUpEndGame(false);
            world.RunUntil(() => battle.panelResult.IsAsking);
            var goods = battle.panelResult.panelReward;
            world.Frames(600);
            // With allowance left the chest is gone and the day's count is 1. With none left the
            // chest still waits and the count stays at its limit.
            Assert.Equal((!isLeft, isLeft ? 1 : most), (goods.HasChest, save.dayCounts[DayCounts.VipChest]));
            if (!isLeft)
                continue;
            // The tuple holds copies of the four values that a chest could change, so a second
            // opening that pays again shows up in one of them.
            var purse = (save.playerData.gold, save.playerData.diamond, save.inventoryData.equipments.Count, save.petData.listPetDetail.Count);
            goods.OpenAdditionalChest();
            Assert.Equal(purse, (save.playerData.gold, save.playerData.diamond, save.inventoryData.equipments.Count, save.petData.listPetDetail.Count));
        }
    }

    /// <summary>What was won comes in one by one; until its turn comes nothing of it is seen.</summary>
    [Fact]
    public void PrizesAppearOnce()
    {
        var battle = Play(level: 90);
        (battle.collectionInfo.score, battle.collectionInfo.gold) = (100, 120);
        battle.SetUpEndGame(true);
        var sizes = new List<float>();
        // The condition is called again and again while the result is built, so it also serves to
        // note the size of the first prize whenever it can be found. It ends when the size is
        // exactly 1.
        world.RunUntil(() =>
        {
            if (battle.panelResult.IsAsking && battle.panelResult.panelReward.content.GetInChildren<RewardCellController_v2>() is { } cell)
                sizes.Add(cell.Object.LocalScale.X);
            return sizes.Count > 0 && sizes[^1] == 1;
        });
        // A first note above zero would mean that the prize was seen before its turn.
        Assert.Equal(0, sizes[0]);
    }

    /// <summary>The price of the next endless flight follows the week's best one, and the place is the one that the league names.</summary>
    [Fact]
    public void AGreatEndlessFlightIsToldAsTheLeagueTellsIt()
    {
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        save.storyModeData.currentMap = 30;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        // The league arrives some time after the menu has opened, and it has to be there before
        // the flight is ranked in it.
        world.RunUntil(() => save.leaderboardDataV2.leaderboards.Count > 0);
        BattleSetup.Endless(level: 90);
        var battle = Begin();
        battle.collectionInfo.score = 40_000;
        // The price depends on the week's best flight, which SetUpEndGame changes, so the old one
        // is noted first. The caption must carry the new one.
        int price = BattleMode.Current.Stamina;
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.True(BattleMode.Current.Stamina > price);
        Assert.EndsWith($" {BattleMode.Current.Stamina}</size>", battle.panelResult.btnMain.Caption);
        string place = battle.panelResult.Object.GetInChildren<PanelLeagueResult>().txtPlace.Content;

        // The league answers through a callback, so the variable stays null until then and the
        // loop waits for it. The player's rank in that answer is put into the same term that the
        // result uses.
        List<WSLeaderBoardItem> board = null;
        ApplicationManager.instance.CheckAndLoadLeaderboard(league => board = league.leaderboards);
        world.RunUntil(() => board != null);
        Assert.Equal(string.Format(Terms.Get("Battle/PlaceInLeague"), board.Find(row => row.isMe).rank), place);
    }

    /// <summary>It opens for who wants to leave before its turn, once. New boxes come with the next day, also while the result is looked at.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NobodyLeavesAFullGiftBoxBehind(bool isLeft)
    {
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        var box = GameInformation.instance.endlessModeInfo.dailyBattleGiftBoxInfo;
        // One point short of full, so the 50 kills below fill the box, provided that one is left
        // today.
        save.endlessModeRewardData.currentPoint = box.limitPoint - 1;
        save.dayCounts[DayCounts.GiftBox] = isLeft ? 0 : box.MaxGiftRemote;
        BattleSetup.Endless(level: 90);
        var battle = Begin();
        battle.collectionInfo.numMonstersKilled = 50;
        // Puts the clock twenty seconds before midnight, in the case where the day's boxes are
        // used up and the result counts down to new ones.
        if (!isLeft)
            MovedClock.GoTo(new(2026, 12, 24, 23, 59, 40));
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        if (!isLeft)
        {
            var words = battle.panelResult.Object.GetInChildren<PanelGiftBox>().textWords;
            // Fits 0:10 to 0:19, which is where the countdown stands shortly after 23:59:40.
            Assert.Contains("0:1", words.Content);
            // Two seconds before midnight the day turns while the result is open, and the text has
            // to change from the countdown to what the next box wants.
            MovedClock.GoTo(new(2026, 12, 24, 23, 59, 58));
            world.RunUntil(() => words.Content == string.Format(Terms.Get("GamePlay/Shoot {0} enemies to open"), box.limitPoint));
            return;
        }
        // The first press on home opens the full box instead of leaving, so the result must still
        // be asking afterwards.
        battle.panelResult.ButtonHomeOnClick();
        world.Frames(60);
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<PanelGiftBoxOpenerController>());
        Assert.True(battle.panelResult.IsAsking);
        PopupManager.Instance.CloseAll();
        world.Frames(300);
        Assert.False(PopupManager.Instance.HasActivePopup);
        // Opening has used the points, and the bar starts from zero again. With nothing left to
        // open, the next press on home really leaves.
        Assert.Equal(Markup.Share(0, box.limitPoint), battle.panelResult.Object.GetInChildren<PanelGiftBox>().textProgress.Content);
        battle.panelResult.ButtonHomeOnClick();
        world.RunUntil(() => !battle.panelResult.IsAsking);
    }

    /// <summary>Whoever looks at the chest, or has opened it, is not disturbed by the gift box, whose turn comes meanwhile.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFullGiftBoxWaitsForTheChest(bool opensByItself)
    {
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        save.endlessModeRewardData.currentPoint = GameInformation.instance.endlessModeInfo.dailyBattleGiftBoxInfo.limitPoint - 1;
        if (opensByItself)
            save.playerData.vipData.vipLevel = LevelThatOpensChests;
        BattleSetup.Endless(level: 90);
        var battle = Begin();
        (battle.collectionInfo.numMonstersKilled, battle.collectionInfo.numberOfAdditionalRewardChest) = (50, 1);
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        world.Frames(60);
        // The chest is the last child among the prizes. Its popup is now in front, or it has
        // opened by itself for the VIP level.
        battle.panelResult.panelReward.content.Children[^1].Get<Button>().Click();
        world.Frames(400);
        // After 400 frames the gift box would have had its turn; it must hold back as long as the
        // chest's popup is open and come once that is closed.
        Assert.Null(GiftBox());
        PopupManager.Instance.CloseAll();
        world.RunUntil(() => GiftBox() != null);

        static PanelGiftBoxOpenerController GiftBox() => PopupManager.Instance.Object.GetInChildren<PanelGiftBoxOpenerController>();
    }

    /// <summary>It is given at once, after the new level: the player was sent there for it.</summary>
    [Fact]
    public void TheWayToAChestOpensIt()
    {
        var battle = Play(level: 90);
        var story = DataManager.Instance.storyModeData;
        // Play has marked the chests as taken, so one is closed again to make the golden button
        // lead to it.
        story.ListChapterRewardUnlockData[0].IsOpened[0] = false;
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        battle.panelResult.btnMain.Click();
        world.RunUntil(() => !battle.Alive());
        CloseLevel();
        // The chest is still untouched while the new level is told; it has to be given only after
        // that popup is closed.
        Assert.True(story.ChapterOfChest >= 0);
        // A negative chapter means that no chest waits any longer, and the popup shows that its
        // contents are being told.
        world.RunUntil(() => story.ChapterOfChest < 0 && PopupManager.Instance.HasActivePopup);
    }

    /// <summary>The drone that a victory brings finds no room, and the player is told where it went.</summary>
    [Fact]
    public void WhatFindsNoRoomIsTold()
    {
        DataManager.Instance = new();
        BattleSetup.Story(1, level: 90);
        // Fills the hangar to the last place, so the drones of the victory have nowhere to go.
        while (DataManager.Instance.petData.totalPetSlotsEmpty > 0)
            DataManager.Instance.petData.AddNewPet(IPetInfo.PetType.Pet_01, 1);
        var battle = Begin();
        battle.SetUpEndGame(true);
        // The toast passes by, so it is looked for while frames run. The comparison with true
        // turns a missing toast, which gives null, into false.
        world.RunUntil(() => PopupManager.Instance.Object.GetInChildren<ToastController>()?.Words.StartsWith(Terms.Get("UI/checkMailBox"), StringComparison.Ordinal) == true);
        Assert.True(battle.panelResult.IsAsking);
        // Both drones of this victory have to wait in the mailbox.
        Assert.Equal(2, DataManager.Instance.mailBoxData.listMails.Count(mail => mail.reward?.type == WSRewardData.RewardType.pet));
    }

    /// <summary>It may be an old one, far below: the player finds himself again where the story goes on.</summary>
    [Fact]
    public void TheMapComesBackFromAnOldChest()
    {
        DataManager.Instance = new();
        BattleSetup.Story(12, level: 90);
        var story = DataManager.Instance.storyModeData;
        // Three stars on the twelve maps already won are more than enough for the chests of the
        // early chapters.
        for (int map = 0; map < 12; map++)
            (story.stars[map], story.listStarData[map]) = (3, new(3));
        story.lastCurrentStage = story.currentStage;
        // Both settings are static and have to be made before the menu is loaded, which then opens
        // on the story map and goes for the chest.
        MainMenuScreenController.OpensWith = ScreenID.StoryMode;
        UIStoryMode_Controller.NextErrand = UIStoryMode_Controller.Errand.chest;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        world.RunUntil(() =>
        {
            bool isOpen = story.ListChapterRewardUnlockData.Exists(record => record.IsOpened.Contains(true));
            // Other news comes first.
            if (!isOpen)
                PopupManager.Instance.CloseAll();
            return isOpen;
        });
        var way = MainMenuScreenController.instance.Object.GetInChildren<UIStoryMode_WorldMap_Controller>();
        // The chest that was opened lies in the first chapter, so the map has to be there at this
        // moment.
        Assert.Equal(0, way.ChapterInView);
        // Popups are closed at each step, because the map moves on only when nothing lies over it.
        // Map 12 is in the chapter with index 2, where the view has to end.
        world.RunUntil(() =>
        {
            PopupManager.Instance.CloseAll();
            return way.ChapterInView == 2;
        });
    }

    /// <summary>
    /// Waits for the popup of a new level, gives it a second to settle and closes it, so that what
    /// is queued behind it can come.
    /// </summary>
    private void CloseLevel()
    {
        world.RunUntil(() => PopupManager.Instance.Object.GetInChildren<LevelUpPanelController>() != null);
        world.Frames(60);
        PopupManager.Instance.CloseAll();
    }

    /// <summary>
    /// The save starts without drones and the second victory brings some, so the golden button has
    /// to lead to the list where one can be given a place.
    /// </summary>
    [Fact]
    public void ADroneThatWaitsForAPlaceIsTheNextStep()
    {
        DataManager.Instance = new();
        BattleSetup.Story(1, level: 90);
        var battle = Begin();
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        battle.panelResult.btnMain.Click();
        world.RunUntil(() => !battle.Alive());
        Assert.True(MainMenuScreenController.instance.Object.GetInChildren<UIPetList_Controller>() is { Object.ActiveInScene: true });
    }

    /// <summary>A new level is told over the hangar.</summary>
    [Fact]
    public void TheShipThatAResultLeadsToStaysWhileALevelIsTold()
    {
        var save = DataManager.Instance = new();
        BattleSetup.Story(0);
        var won = save.mountData.listMountDetail.First(ship => !ship.hasSummoned);
        // A reward that still waits makes the menu open a popup for a new level, which could push
        // aside the ship that the menu was asked to show.
        save.tmpLevelUpRewards = [new(ItemInfo.ItemID.gold, 10)];
        MainMenuScreenController.OpensWithShip = won;
        SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
        world.RunUntil(() => PopupManager.Instance.HasActivePopup);
        Assert.Same(won, MainMenuScreenController.instance.Object.GetInChildren<UIMountDetail_Controller>().mountDetail);
    }

    /// <summary>The gate opens on the map, or says there which stars it wants; also to those who have flown back for them.</summary>
    [Theory]
    [InlineData(3, true, false)]
    [InlineData(1, false, false)]
    [InlineData(3, true, true)]
    [InlineData(1, false, true)]
    public void TheLastVictoryOfAChapterLeadsToTheNextGate(int starsOnEachMap, bool isEnough, bool isBack)
    {
        var story = (DataManager.Instance = new()).storyModeData;
        // The first map of the second chapter, less one, is the last map of the first: if the
        // second begins at index 5, this is 4.
        int last = story.GetMapIndexByStageIndexAndSubMapIndex(1, 0) - 1;
        // The last map gets stars beforehand only for those who fly back. Otherwise it is the one
        // being won now and earns its own.
        for (int map = 0; map < (isBack ? last + 1 : last); map++)
            (story.stars[map], story.listStarData[map]) = (starsOnEachMap, new(starsOnEachMap));
        story.currentMap = isBack ? last + 1 : last;
        BattleSetup.Story(isBack ? 1 : last, level: 90);
        var battle = Begin();
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // The golden button leads to the ship that came together on the way.
        var second = battle.panelResult.btnSecond;
        // The stars decide the caption: with three on each map the gate can open, with one the
        // player is sent to look for more.
        Assert.Equal(Terms.Get(isEnough ? "Battle/NextChapter" : "Battle/FindStars"), second.Caption);
        second.Click();
        world.RunUntil(() => !battle.Alive());
        Assert.NotNull(MainMenuScreenController.instance.Object.GetInChildren<UIStoryMode_Controller>());
        if (isEnough)
            return;
        // A new level, or what the later stars have brought, is told first.
        world.RunUntil(() => PopupManager.Instance.HasActivePopup);
        world.Frames(60);
        PopupManager.Instance.CloseAll();
        // The popup that names the missing stars comes only after other news has been closed.
        world.RunUntil(() => PopupManager.Instance.Object.GetInChildren<UIStoryMode_WorldMap_StageUnlockInfo_Controller>() != null);
    }

    /// <summary>There is no gate behind it that would want stars.</summary>
    [Fact]
    public void TheLastVictoryOfTheStoryPromisesNothingBeyondIt()
    {
        DataManager.Instance = new();
        BattleSetup.Story(StoryModeData.TotalMaps - 1, level: 90);
        var battle = Begin();
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // Maps are numbered from 0, so after the last victory currentMap equals the number of maps
        // and points to none of them.
        Assert.Equal(StoryModeData.TotalMaps, DataManager.Instance.storyModeData.currentMap);
        Assert.StartsWith(Terms.Get("UI/Again"), battle.panelResult.btnSecond.Caption);
    }

    /// <summary>Whoever flies would see the jerk.</summary>
    [Fact]
    public void WhatTurnsInABattleMakesNoResultYet()
    {
        var battle = Play(level: 90);
        Purse.Change(ItemInfo.ItemID.diamond, 7);
        // A changed purse and a turn event are what a result might react to. None may exist yet,
        // and includeInactive makes sure that a hidden one is found too.
        EventSystemServiceStatic.DispatchAll(GameConstant.OnTurn);
        world.Frames(10);
        Assert.Null(battle.resultHolder.GetInChildren<IGameOverUIController>(includeInactive: true));
    }

    /// <summary>Whoever still steers or fires when the result comes up has not read it yet.</summary>
    [Fact]
    public void PressesOfTheBattleReachNothingOnItsResult()
    {
        var battle = Play(level: 90);
        var save = DataManager.Instance;
        save.didShowDialogueFirstTimeFailedInStoryMode = true;
        // The finger that steers stays down and is lifted over the button.
        var finger = new Pointer { IsNew = true };
        // This finger goes down before the result exists and stays down across its arrival.
        world.Get<Input>().Pointers.Add(finger);
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        int stamina = save.playerData.staminaInfo.stamina;
        // Enter and a click come right as the result begins to ask and must be ignored, although
        // the same key works at the end of the test.
        Press(Key.Enter);
        new Hand(world).Click(battle.panelResult.btnMain.Object);
        world.Frames(60);
        // The finger slides onto the golden button and is lifted there. As it was not put down on
        // it, this is no press.
        finger.Position = battle.panelResult.btnMain.Object.Frame.WorldMiddle;
        Press(Key.Down);
        finger.IsReleased = true;
        // Keys that steer and fire in a battle must not move through the buttons or press one.
        foreach (var key in (Key[])[Key.Left, Key.Space, Key.Right, Key.Space, Key.W, Key.A, Key.S, Key.D, Key.Up, Key.Space, Key.Down, Key.Space])
            Press(key);
        Assert.True(battle.panelResult.IsAsking);
        // A battle that had been started would have cost stamina, so this also catches a press
        // that IsAsking alone might not show.
        Assert.Equal(stamina, save.playerData.staminaInfo.stamina);
        Press(Key.Enter);
        Assert.False(battle.panelResult.IsAsking);
        Assert.True(save.playerData.staminaInfo.stamina < stamina);

        // A key needs two frames, one in which it is down and one in which it is up, and the input
        // is closed after both so that the next press counts as a new one.
        void Press(Key key)
        {
            var input = world.Get<Input>();
            input.Press(key);
            world.Frame();
            input.EndFrame();
            input.Release(key);
            world.Frame();
            input.EndFrame();
        }
    }

    /// <summary>What was fought is played and paid again, also when it lies beside the story's road.</summary>
    [Fact]
    public void AgainAfterAnExtraStageIsThatStage()
    {
        var save = DataManager.Instance = new();
        var story = save.storyModeData;
        int map = Enumerable.Range(0, 100).First(map => story.MapInfoAt(map).MapExtraInfos.Count > 0);
        story.currentMap = map + 1;
        BattleSetup.Story(map, level: 90);
        story.currentExtraMapSelected = 0;
        // PlayAgain hands back an action that remembers the stage of this moment. The selection is
        // moved on purpose before the action is called, and it still has to go back to the extra
        // stage and take that stage's cost from the 50 stamina.
        var again = BattleMode.Current.PlayAgain();
        story.Select(map + 1);
        save.playerData.staminaInfo.stamina = 50;
        Assert.True(again());
        Assert.Equal((map, 0, 50 - story.MapInfoAt(map).MapExtraInfos[0].staminaCost), (story.currentMapSelected, story.currentExtraMapSelected, save.playerData.staminaInfo.stamina));
    }

    /// <summary>Nothing of a battle counts whose result never arrives.</summary>
    [Theory]
    [InlineData(9001, true, "GamePlay", 1)]
    [InlineData(9001, false, "Login", 0)]
    [InlineData(500, false, "Login", 0)]
    public void AResultIsSentAgainUntilItArrivesOrThePlayerGivesUp(int error, bool triesAgain, string scene, int map)
    {
        var service = new Unreachable { Error = new(error) };
        // The failing service has to be in place before the battle sends its result.
        World.Current.Set<WebserviceHelper>(service);
        var battle = Play();
        battle.SetUpEndGame(true);
        var popups = PopupManager.Instance.Object;
        world.RunUntil(() => popups.GetInChildren<IPopupController>() != null);
        if (triesAgain)
        {
            // The first retry still meets the error and must lead to the question again. Only then
            // is the error removed, so the second retry gets through.
            popups.GetInChildren<PopupDialogController>().OnButtonYesClicked();
            world.RunUntil(() => popups.GetInChildren<PopupDialogController>() != null);
            service.Error = null;
        }
        // Depending on the error the player gets a question with two answers or a message with one
        // button; both ways out without a result have to end at the login.
        if (popups.GetInChildren<PopupDialogController>() is not { } question)
            popups.GetInChildren<PopupMessageController>().OnButtonSubmitClicked();
        else if (triesAgain)
            question.OnButtonYesClicked();
        else
            question.OnButtonNoClicked();
        world.RunUntil(() => triesAgain ? battle.panelResult.IsAsking : Scenes.Current != "GamePlay");
        // After giving up, the story still stands at map 0, although the battle was won.
        Assert.Equal((scene, map), (Scenes.Current, DataManager.Instance.storyModeData.currentMap));
    }

    [Theory]
    [InlineData(true, "complete", "win", "null", 0)]
    [InlineData(false, "fail", "lose", "out_of_live", 1)]
    public void EachBattleIsToldOnce(bool isWin, string outcome, string result, string loseBy, int defeats)
    {
        var sink = new Listener();
        // The sink is set before the battle starts, because events of entering and starting are
        // part of the expected list.
        World.Current.Set<IAnalyticsSink>(sink);
        var battle = Play();
        var player = DataManager.Instance.playerData;
        // One point short of the next level, so that the victory brings it.
        player.exp = GameInformation.instance.GetExpForLevel(player.level) - 1;
        if (!isWin)
        {
            // Diamonds lacked, and then the time was over.
            battle.Events.NotReturned(hasTried: true);
            battle.Events.NotReturned(hasTried: false);
        }
        battle.SetUpEndGame(isWin);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // Nobody leaves a battle that is over.
        world.Notify(AppNotice.Paused);
        // Pausing and resuming after the end must not add an event for leaving.
        world.Notify(AppNotice.Resumed);
        string[] judged = isWin ? ["story_complele_with_gun", "story_level_complete_0"] : ["story_level_fail_0", "story_fail_with_gun"];
        string[] expected = ["level_enter", "story_level_start", "story_level_start_0", "level_start", $"story_level_{outcome}", .. judged, "level_end"];
        // "And" binds before "or": kept are names with "level_" that do not start with "level_up",
        // and besides them whatever ends in "with_gun". The order has to match as well.
        Assert.Equal(expected, sink.Told.Select(told => told.Name).Where(name => name.Contains("level_") && !name.StartsWith("level_up") || name.EndsWith("with_gun")));
        // The level that the victory has brought is told by itself.
        Assert.Equal((isWin ? 2 : 1, 1), (player.level, (int)sink.Told.Last(told => told.Name == $"story_level_{outcome}").Values["player_lv"]));
        // The reason for a victory is the text "null", not a missing value. A defeat has index 1,
        // since it is the first one.
        var end = sink.Told.Last(told => told.Name == "level_end").Values;
        Assert.Equal((result, loseBy, defeats, "no"), (end["result"], end["lose_by"], end["lose_index"], end["is_replay_after_win"]));
        string[] plain = ["story_chapter_started", isWin ? "story_chapter_completed" : "story_chapter_failed"];
        Assert.Equal(plain, sink.Told.Select(told => told.Name).Where(name => name.StartsWith("story_chapter_")));
        Assert.Equal(("1", isWin ? "no" : "failed"), (sink.Told.Last(told => told.Name == plain[1]).Values["chapter_id"], sink.Told.Last(told => told.Name == plain[1]).Values["revived"]));
    }

    /// <summary>Now and then, in place of advice, and never the wrong one.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheMentorSpeaksOfTheFlightOnTheWayOut(bool isWin)
    {
        var battle = Play();
        var way = Assets.Load<Template>("app/scene-loader").Instantiate<SceneLoaderController>();
        // Before the battle has ended there is nothing to speak of, so none of the 50 showings may
        // carry a remark.
        Assert.Empty(Said());
        battle.SetUpEndGame(isWin);
        var remarks = Assets.Load<DataDialogueList>($"DataObject/Dialogues/Remark_{(isWin ? "Victory" : "Defeat")}").listDialogue;
        var said = Said();
        // Between 5 and 35 remarks in 50 showings: often enough to be met, and with room left for
        // advice.
        Assert.InRange(said.Count, 5, 35);
        // The remarks come from the list for this outcome, so a word about defeat after a victory
        // fails here.
        Assert.All(said, text => Assert.Contains(remarks, remark => text.EndsWith(Terms.Get(remark.message))));

        List<string> Said()
        {
            // The speaker's name, taken from the first entry of the victory list, marks a remark:
            // a text that begins with the name and a colon is one, whatever else the loading
            // screen shows.
            string pell = Terms.Get(Assets.Load<DataDialogueList>("DataObject/Dialogues/Remark_Victory").listDialogue[0].name);
            var texts = new List<string>();
            for (int i = 0; i < 50; i++)
            {
                way.Show();
                var shown = new List<Text>();
                way.Object.GetAllInChildren(shown);
                texts.AddRange(shown.Select(text => text.Content).Where(text => text.StartsWith($"{pell}: ")));
            }
            return texts;
        }
    }

    /// <summary>Whether a screen or the result of another battle leads to it.</summary>
    [Fact]
    public void EachBattleMeasuresItsOwnWay()
    {
        DataManager.ResetToDefault();
        Assert.True(BattleStart.PayStory(0));
        var first = GameSetting.enterLevelStopWatch;
        // The first watch is stopped by hand, so one that was merely used again would be found
        // either standing still or identical.
        first.Stop();
        world.Frames(120);
        Assert.True(BattleStart.PayStory(0));
        Assert.True(GameSetting.enterLevelStopWatch.IsRunning && GameSetting.enterLevelStopWatch != first);
    }

    [Fact]
    public void AnEndlessFlightIsToldFromItsDoorOn()
    {
        var sink = new Listener();
        World.Current.Set<IAnalyticsSink>(sink);
        BattleSetup.Endless(level: 90);
        // The index is set before the battle begins, and both events must carry it.
        DataManager.Instance.leaderboardDataV2.playIndex = 7;
        Begin();
        Assert.Equal(["level_enter 7", "level_start 7"], sink.Told.Where(told => told.Name.StartsWith("level_")).Select(told => $"{told.Name} {told.Values["play_index"]}"));
    }

    /// <summary>Everything stands still while it is explained; once in a player's life.</summary>
    [Fact]
    public void TheFirstElementThatCountsIsExplained()
    {
        var battle = Play();
        // Two elements in quick succession may cause only one explanation.
        for (int i = 0; i < 2; i++)
            EventSystemServiceStatic.DispatchAll(GameConstant.OnAddEffectElement, true);
        // After 150 frames the explanation has not begun yet; the pause comes later and stops time
        // and the ship's steering together.
        world.Frames(150);
        Assert.False(battle.IsPauseGame);
        world.RunUntil(() => battle.IsPauseGame);
        Assert.Equal((0f, false), (Time.Scale, battle.Mount.canTouch));
        world.RunUntil(() => !battle.IsPauseGame);
        Assert.Equal((1f, true, true), (Time.Scale, battle.Mount.canTouch, DataManager.Instance.playerData.showedDialogTutorialElemenet));
        // The opposite kind of effect afterwards must not explain anything again, since the save
        // has noted it.
        EventSystemServiceStatic.DispatchAll(GameConstant.OnAddEffectElement, false);
        world.Frames(300);
        Assert.False(battle.IsPauseGame);
    }

    /// <summary>Only where a developer wants it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void HitsThatAnElementChangesCanBeExplained(bool isWanted)
    {
        GameSetting.ExplainsHits = isWanted;
        var battle = Play();
        // Raised, lowered and raised again are two kinds of hits in three effects, so two
        // explanations are expected and the repeated one adds none.
        foreach (bool isRaised in (bool[])[true, false, true])
            battle.effectManager.CreateEffect(isRaised ? battle.poolManager.effectHitUpDefault : battle.poolManager.effectHitDownDefault, default);
        var demos = new HashSet<string>();
        int covered = 0;
        for (int i = 0; i < 60 * 30; i++)
        {
            world.Frame();
            // Only frames in which the battle stands still and the demonstration is visible are
            // looked at.
            if (!battle.IsPauseGame || Dialogue_Manager.instance.DemoView is not { Object.ActiveInScene: true } demo)
                continue;
            demos.Add(demo.Object.GetInChildren<Text>()!.Content);
            // Counts the frames in which a popup and the demonstration are there at once. Up to 20
            // are allowed for the shrinking.
            covered += PopupManager.Instance.HasActivePopup ? 1 : 0;
        }
        Assert.Equal((isWanted ? 2 : 0, false), (demos.Count, battle.IsPauseGame));
        // It shrinks away when the elements come.
        Assert.InRange(covered, 0, 20);
    }

    /// <summary>Closed while the result is read: everything is there at the next start, and is not given again.</summary>
    [Fact]
    public void WhoClosesTheProgramOnTheResultLosesNothingAndGetsNothingTwice()
    {
        string folder = TestFolder.New();
        DataManager.Init(folder);
        BattleSetup.Story(0, level: 1);
        var battle = Begin();
        (battle.collectionInfo.score, battle.collectionInfo.gold) = (100, 300);
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // Taken while the result is read: what the player sees now must be in the save after a
        // restart.
        var had = Owned();

        Restart();
        Assert.Equal((had, 1), (Owned(), DataManager.Instance.storyModeData.currentMap));
        // The reward for the new level is not paid yet but must be kept, or closing the program
        // would lose it.
        Assert.NotEmpty(DataManager.Instance.tmpLevelUpRewards);
        int due = Due();
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        world.RunUntil(() => PopupManager.Instance.HasActivePopup);
        Assert.Equal(had.Gold + due, Owned().Gold);

        // Written or not, it is either paid or still to come.
        Restart();
        // The payment may or may not have reached the disk. With 300 gold and 50 due, the save
        // holds either 350 and nothing due or still 300 and 50 due; the sum is 350 both times.
        Assert.Equal(had.Gold + due, Owned().Gold + Due());

        void Restart()
        {
            // Writing has to be finished before the data is dropped and read again from the same
            // folder; otherwise an older state might be loaded.
            DataManager.WaitForWriting();
            DataManager.Instance = null;
            DataManager.Init(folder);
        }

        static int Due() => DataManager.Instance.tmpLevelUpRewards.Where(item => item.infoId == ItemInfo.ItemID.gold).Sum(item => item.quantity);

        static (int Gold, int Drones) Owned() => (DataManager.Instance.playerData.gold, DataManager.Instance.petData.listPetDetail.Count);
    }

    /// <summary>Who is on his way to the next battle as they begin has not heard them.</summary>
    [Fact]
    public void WordsAfterTheFirstDefeatAreSaidUntilTheyWereHeard()
    {
        var hand = new Hand(world);
        Lose();
        int frames = 0;
        // Counts the frames until the mentor starts to speak, which gives the time for the second
        // half.
        Assert.True(hand.Until(() => Dialogue_Manager.IsSpeaking, 20, () => frames++));
        hand.Until(() => !Dialogue_Manager.isShow, 20, () => hand.Press(Key.Enter));
        hand.Wait(0.1f);
        Assert.True(DataManager.Instance.didShowDialogueFirstTimeFailedInStoryMode);

        // This is a new save, so the words have not been heard in it.
        var result = Lose();
        // Stops ten frames before the words would begin and leaves just then. They must neither
        // appear nor be marked as heard.
        hand.Wait((frames - 10) * Clock.FrameLength);
        result.btnMain.Click();
        hand.Wait(1);
        Assert.Equal((false, false), (Dialogue_Manager.isShow, DataManager.Instance.didShowDialogueFirstTimeFailedInStoryMode));

        IGameOverUIController Lose()
        {
            var battle = Play(level: 90);
            battle.SetUpEndGame(false);
            world.RunUntil(() => battle.panelResult.IsAsking);
            return battle.panelResult;
        }
    }

    /// <summary>Who leaves is told of a chest once. It pays once, at once, and counts for the day.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AChestThatWaitsHoldsUpTheWayHomeOnce(bool isOpened)
    {
        var sink = new Listener();
        World.Current.Set<IAnalyticsSink>(sink);
        var battle = Play(level: 90);
        (battle.collectionInfo.score, battle.collectionInfo.numberOfAdditionalRewardChest) = (100, 1);
        var save = DataManager.Instance;
        save.didShowDialogueFirstTimeFailedInStoryMode = true;
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        int gold = save.playerData.gold;
        // The first press on home does not leave but brings a notice about the chest.
        battle.panelResult.ButtonHomeOnClick();
        world.Frames(60);
        var offer = PopupManager.Instance.Object.GetInChildren<AdditionalRewardNoticePanelController>();
        Assert.True(battle.panelResult.IsAsking);
        if (isOpened)
        {
            // The second click on the same offer must not pay again; a second payment of at least
            // 200 could still fall within the range, so the day's count of 1 below is checked too.
            offer.OnGetClicked();
            offer.OnGetClicked();
            Assert.InRange(save.playerData.gold - gold, 200, 900);
            Assert.Equal((1, false), (save.dayCounts[FreeOffers.BattleChest.Name], save.gamePlayAdditionalRewardData.hasReward));
            world.Frames(60);
            // Taking the chest leaves the player on the result, and he has to press home again.
            // Declining it leads home without another press.
            battle.panelResult.ButtonHomeOnClick();
        }
        else
        {
            offer.OnCloseClicked();
            Assert.Equal(gold, save.playerData.gold);
        }
        world.RunUntil(() => !battle.panelResult.IsAsking);
        // The press that brought the notice and the one that left are told as a single event.
        Assert.Single(sink.Told, told => told.Name == "click_home_story_mode");
    }

    /// <summary>For a VIP level it opens by itself, also for who wants to leave, or presses it, before all has been shown. The next press leaves.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AChestThatOpensByItselfIsNeverLost(bool isPressed)
    {
        var battle = Play(level: 90);
        (battle.collectionInfo.score, battle.collectionInfo.numberOfAdditionalRewardChest) = (100, 1);
        var save = DataManager.Instance;
        save.playerData.vipData.vipLevel = LevelThatOpensChests;
        (save.didShowDialogueFirstTimeFailedInStoryMode, save.gamePlayAdditionalRewardData.dontShowNoticeAgainToday) = (true, true);
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        int gold = save.playerData.gold;
        // Pressing the chest and pressing home must both open it before its turn, with the same
        // payment and without leaving.
        if (isPressed)
            battle.panelResult.panelReward.content.Children[^1].Get<Button>().Click();
        else
            battle.panelResult.ButtonHomeOnClick();
        world.Frames(60);
        Assert.InRange(save.playerData.gold - gold, 200, 900);
        Assert.Equal((1, true), (save.dayCounts[DayCounts.VipChest], battle.panelResult.IsAsking));
        // Who gets the chest by himself need not be asked about it.
        Assert.Null(PopupManager.Instance.Object.GetInChildren<AdditionalRewardNoticePanelController>());
        battle.panelResult.ButtonHomeOnClick();
        world.RunUntil(() => !battle.panelResult.IsAsking);
    }

    /// <summary>The chest may open before the result itself can be left.</summary>
    [Fact]
    public void EscapeClosesTheChestAndNotTheResultBehindIt()
    {
        world.Get<BackgroundWork>().HasWorkers = true;
        var battle = Play(level: 90);
        battle.collectionInfo.numberOfAdditionalRewardChest = 1;
        DataManager.Instance.didShowDialogueFirstTimeFailedInStoryMode = true;
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // Opened as soon as the result asks, so the popup is there before the result has finished
        // building up.
        battle.panelResult.panelReward.OpenAdditionalChest();
        var hand = new Hand(world);
        hand.Wait(2);
        Assert.True(PopupManager.Instance.HasActivePopup);
        // More than one popup may lie over the result, so Escape is pressed up to three times, but
        // not once more than needed, as that would leave the result.
        for (int i = 0; i < 3 && PopupManager.Instance.HasActivePopup; i++)
        {
            hand.Press(Key.Escape);
            hand.Wait(1);
        }
        Assert.Equal((false, true), (PopupManager.Instance.HasActivePopup, battle.panelResult.IsAsking));
        hand.Press(Key.Escape);
        Assert.False(battle.panelResult.IsAsking);
    }

    /// <summary>The gold of a story battle can be multiplied as often as the day allows.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(99, false)]
    public void MoreGoldIsFreeAFewTimesADay(int usedToday, bool isOffered)
    {
        var battle = Play(level: 90);
        var save = DataManager.Instance;
        (save.storyModeData.currentMap, save.dayCounts[FreeOffers.MoreGold.Name]) = (30, usedToday);
        save.didShowDialogueFirstTimeFailedInStoryMode = true;
        (battle.collectionInfo.score, battle.collectionInfo.gold) = (100, 120);
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        int gold = save.playerData.gold;
        // The panel may be hidden when nothing is offered, so inactive objects are searched too.
        var offer = battle.panelResult.Object.GetInChildren<CoinDropPanel>(includeInactive: true);
        offer.OnButtonWatchAds();
        offer.OnButtonWatchAds();
        // The 120 gold of the battle have been paid already, so the offer adds one share less than
        // the multiplier: at a multiplier of 3 it would be 240. The second click must add nothing.
        int due = 120 * (GameInformation.instance.videoAdInfo.CoinDropStoryModeMultiplier - 1);
        Assert.Equal((isOffered ? due : 0, usedToday + (isOffered ? 1 : 0)), (save.playerData.gold - gold, save.dayCounts[FreeOffers.MoreGold.Name]));
    }

    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 1)]
    public void StoryBattlesFillTheSmallPiggies(bool isWin, float diamonds)
    {
        var battle = Play();
        var save = DataManager.Instance;
        // The event starts after Play, because Play replaces the save in which the event's bank is
        // kept.
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_PiggyBankStage_1);
        var bank = Assert.Single(save.metaEvent_PiggyBankStages);
        battle.SetUpEndGame(isWin);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.Equal(diamonds, bank.diamondAdded);
    }

    /// <summary>
    /// Begins the first story battle on a new save, with two drones and the chests of the first
    /// chapter taken, so that neither waiting chests nor a missing squad change what the result
    /// offers. References to an earlier save are stale afterwards.
    /// </summary>
    private GamePlayManager Play(int level = 1)
    {
        DataManager.Instance = new();
        BattleSetup.Story(0, level: level, drones: [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_06]);
        TakeChests();
        return Begin();
    }

    /// <summary>
    /// The lowest VIP level at which chests open by themselves at least once a day. It is looked up
    /// in the game's data, and First throws if none below 50 does.
    /// </summary>
    private static int LevelThatOpensChests =>
        Enumerable.Range(0, 50).First(level => GameInformation.instance.vipInfo.GetVipInfoForLevel(level) is { isAutoOpenVideoReward: true, numAutoOpenVideoRewardDaily: > 0 });

    /// <summary>Those of the first chapter.</summary>
    private static void TakeChests()
    {
        // Adds a record with three opened chests. It must be called once on a new save: tests
        // reach the record at index 0 and close a chest there.
        var record = new ChapterRewardUnlockData(0);
        record.IsOpened.AddRange([true, true, true]);
        DataManager.Instance.storyModeData.ListChapterRewardUnlockData.Add(record);
    }

    /// <summary>
    /// Loads the battle from the save as it stands, gives it 120 frames to set itself up and then
    /// raises the first touch, which tests would otherwise have to make. The save has to be
    /// prepared before this call.
    /// </summary>
    private GamePlayManager Begin()
    {
        Scenes.LoadNow("GamePlay");
        world.Frames(120);
        GamePlayManager.instance.Mount.myCallbackManager.RaiseFirstTouch();
        return GamePlayManager.instance;
    }

    /// <summary>
    /// A service that fails to take story results as long as Error is set. Once it is null, the
    /// call goes to the base class, so a test can let the connection come back in mid-battle.
    /// </summary>
    private sealed class Unreachable : WebserviceHelper
    {
        public WSError Error { get; set; }

        public override void PostScoreStoryMode(CollectionInfo tally, BattlePromise promise, bool isWin, ServiceAnswer<WSPostScoreStoryModeResponse> answer)
        {
            if (Error == null)
                base.PostScoreStoryMode(tally, promise, isWin, answer);
            else
                answer(false, Error, null);
        }
    }
}
