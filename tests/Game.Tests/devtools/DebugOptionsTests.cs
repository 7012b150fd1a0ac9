/*
 * Presses the developer console's options and checks what they leave behind in the save, on the
 * open screen and in a running battle. Each case starts from a World with seed 1 and a save reset
 * to its defaults. Values are set on Options.Current first, then the option that reads them is
 * called directly or pressed through DebugOption.All, and frames are run by hand until its effect
 * can be seen. FlyUnharmed and TestBattle supply the battles.
 */
using System.Text.Json.Nodes;
using Cindertide.Engine;
using Options = Cindertide.Devtools.DebugOptions;

namespace Cindertide.Game.Tests;

public sealed class DebugOptionsTests : IDisposable
{
    private readonly World world = new(seed: 1);

    /// <summary>
    /// Field initialisers run before this body, so the World already exists when the save is reset.
    /// </summary>
    public DebugOptionsTests()
    {
        DataManager.ResetToDefault();
        Options.Current.FreezeSeconds = 0;
    }

    /// <summary>
    /// Read anew on each use, so it follows when a restart or a reset puts another DataManager in
    /// place.
    /// </summary>
    private static DataManager Save => DataManager.Instance;

    public void Dispose() => world.Dispose();

    /// <summary>Nobody asks first whether there is a battle, a home screen or an event.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("GamePlay")]
    [InlineData("MainMenu")]
    public void EveryOptionCanBePressedAnywhere(string scene)
    {
        // Faults are gathered with the option's name and checked at the end, so one bad option
        // does not hide those after it.
        var faults = new List<string>();
        foreach (var option in DebugOption.All.Where(option => option.IsAction))
        {
            // Each may lead elsewhere.
            if (scene != "" && Scenes.Current != scene)
            {
                Scenes.LoadNow(scene);
                world.Frames(30);
            }
            option.Press();
            world.RunUntil(() => !SceneLoader.Instance.isLoading);
            faults.AddRange(world.Log.Errors.Select(error => $"{option.Name}: {error}"));
            // Errors left in the log would be charged to the next option as well.
            world.Log.ClearErrors();
        }
        Assert.Empty(faults);
    }

    /// <summary>Also locked ones, and those that fly.</summary>
    [Fact]
    public void AllDronesGo()
    {
        var drones = Save.petData;
        // This drone is in use, so its slot has to be emptied along with the list, or it would
        // still point at a drone that is gone.
        drones.currentPetOnLeftDetail = drones.AddNewPet(IPetInfo.PetType.Pet_00, 1);
        drones.AddNewPet(IPetInfo.PetType.Pet_01, 1).isLocked = true;
        Options.Current.RemoveAllPet();
        Assert.Equal((0, null), (drones.listPetDetail.Count, drones.currentPetOnLeftDetail));
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void AFalseLetterBoxHoldsWhatIsOpenedByHand()
    {
        // The level is set to a value that can be recognised, since making the letters must leave
        // it unchanged.
        Save.playerData.vipData.vipLevel = 8;
        Options.Current.GeneFakeMailBox();
        Assert.Equal(8, Save.playerData.vipData.vipLevel);
        // Gifts are sorted by their place in the expected list. An item that is not in that list
        // gets place -1 and moves to the front, so it fails the comparison too.
        Assert.Equal(
            [(1001, 2), (1000, 2), (1002, 2), (1003, 2), (1052, 2), (1053, 2), (1054, 200), (97, 2), (30013, 2)],
            Save.mailBoxData.listMails.Where(letter => letter.kind == MailDetail.MailType.DailyLogin).Select(letter => letter.Rewards.Single().item).Select(item => ((int)item.infoId, item.quantity)).Order().OrderBy(gift => Array.IndexOf([1001, 1000, 1002, 1003, 1052, 1053, 1054, 97, 30013], gift.Item1)));
    }

    /// <summary>What lies in the nest afterwards can be opened.</summary>
    [Fact]
    public void AnEggOfADeveloperIsARealOne()
    {
        var battle = TestBattle.Begin(world);
        Options.Current.AddEgg();
        Assert.Equal((1, ItemInfo.ItemID.silverEgg), (battle.collectionInfo.numberOfEgg, battle.collectionInfo.eggType));
        // The first egg into an empty nest makes it silver. A type that is already set must
        // survive the next one, while the count still rises.
        battle.collectionInfo.eggType = ItemInfo.ItemID.goldEgg;
        Options.Current.AddEgg();
        Assert.Equal((2, ItemInfo.ItemID.goldEgg), (battle.collectionInfo.numberOfEgg, battle.collectionInfo.eggType));
    }

    /// <summary>Whatever lies open below the console follows, and the save keeps it.</summary>
    [Theory]
    [InlineData(ScreenID.Home, "CheatGold")]
    [InlineData(ScreenID.PombrelDetail, "SetShipLevel")]
    public void WhatAnOptionGivesIsSeenAtOnce(ScreenID screen, string option)
    {
        Scenes.LoadNow("gallery/menu");
        world.Frames(30);
        if (screen != ScreenID.Home)
            MainMenuScreenController.Current.GoToScreen(screen);
        world.Frames(60);
        // Only SetShipLevel needs this number, but it has to be set before the button is pressed.
        Options.Current.ShipLevel = 3;
        var console = AppWide<DebugConsole>.Get("gallery/console");
        console.Turn();
        // The search narrows the list, so the first active Press button below belongs to the
        // wanted option.
        console.Object.GetInChildren<OptionsList>().Search(option);
        world.Frames(2);
        string before = Words();
        // Cleared just before the click, so the flag can only have been set by what follows.
        DataManager.unsavedChanges = false;
        var buttons = new List<Button>();
        console.Object.GetAllInChildren(buttons);
        buttons.First(button => button.Object.Name == "Press" && button.Object.ActiveInScene).Click();
        Assert.True(DataManager.unsavedChanges);
        world.Frames(2);
        Assert.NotEqual(before, Words());

        // Joins the texts visible on the menu. Those with a colon are left out, so a running clock
        // such as 12:05 cannot pass for a change made by the option.
        static string Words()
        {
            var texts = new List<Text>();
            MainMenuScreenController.Current.Object.GetAllInChildren(texts);
            return string.Join('|', texts.Where(text => text.Object.ActiveInScene && !text.Content.Contains(':')).Select(text => text.Content));
        }
    }

    /// <summary>The next start repairs what does not go together.</summary>
    [Theory]
    [InlineData(nameof(Options.UnlockAllPerks), "_playerData")]
    [InlineData(nameof(Options.CheatNextSeasonPass), "nextSeasonPassDate")]
    public void WhatAnOptionHasDoneIsStillSoAfterARestart(string name, string part)
    {
        // A start may itself repair the save. Going through one first keeps such repairs out of
        // the difference between before and done.
        Restart.Now();
        string before = Part();
        DebugOption.All.Single(option => option.Name == name).Press();
        string done = Part();
        Restart.Now();
        Assert.NotEqual(before, done);
        Assert.Equal(done, Part());

        // Only the named part of the saved JSON is compared, so unrelated changes elsewhere do not
        // matter.
        string Part() => JsonNode.Parse(DataManager.GenerateDataJsonString())![part]!.ToJsonString();
    }

    /// <summary>It begins as after any other way there, whatever lay open.</summary>
    [Fact]
    public void AHomeThatIsLoadedAgainIsFreeToGoAnywhere()
    {
        world.Get<BackgroundWork>().HasWorkers = true;
        new SceneObject("Player").Add(new SamplePlayer { map = 13 });
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        var hand = new Hand(world);
        hand.Wait(1);
        // The second round leaves and reloads a home that was itself reloaded.
        for (int round = 0; round < 2; round++)
        {
            MainMenuScreenController.Current.GoToScreen(ScreenID.CashShop);
            hand.Wait(1);
            Options.Current.CreatePopupDialog();
            // Current changes with the reload, so the old controller is kept to tell when it is
            // really gone.
            var former = MainMenuScreenController.Current;
            Options.Current.ResetScene();
            Assert.True(hand.Until(() => !former.Alive() && Homecomer.IsFree, 5));
        }
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Whatever stopped and went on below the console, and at the pace that was chosen there.</summary>
    [Fact]
    public void TheGameGoesOnWhenTheConsoleCloses()
    {
        var console = AppWide<DebugConsole>.Get("gallery/console");
        foreach (float pace in (float[])[1, 10, 1])
        {
            console.Turn();
            TimeScaleManager.timeScale = pace;
            // The hold ends while the console is still open. Its release must not start time
            // again, so the scale is still 0 afterwards and takes the chosen pace only when the
            // console closes.
            using (TimeScaleManager.Instance.StandStill(console))
                world.Frames(5);
            world.Frames(5);
            Assert.Equal(0, Time.Scale);
            console.Turn();
            Assert.Equal(pace, Time.Scale);
        }
    }

    [Fact]
    public void FewerStarsLockWhatNeedsMore()
    {
        var ship = Save.mountData.currentMountDetail;
        // Going up to the maximum and back to 3 shows that skills and effects are locked again,
        // not merely unlocked.
        foreach (int stars in (int[])[3, ship.levelEvolutionMax, 3])
        {
            Options.Current.ShipStar = stars;
            Options.Current.SetShipStar();
            Assert.All(ship.passiveSkills, skill => Assert.Equal(skill.levelCanBeUnlocked <= stars, skill.unLocked));
            Assert.All(ship.bonusEffects, effect => Assert.Equal(effect.levelCanBeUnlocked <= stars, effect.unLocked));
        }
    }

    [Theory]
    [InlineData(nameof(Options.NumAdd), " 12 ", true, "12")]
    [InlineData(nameof(Options.NumAdd), "many", false, "0")]
    [InlineData(nameof(Options.AttackSpeedMultiplier), "2.5", true, "2.5")]
    [InlineData(nameof(Options.AttackSpeedMultiplier), "NaN", false, "1")]
    [InlineData(nameof(Options.CheatItemId), "diamond", true, "diamond")]
    [InlineData(nameof(Options.CheatItemId), "-7", false, "gold")]
    [InlineData(nameof(Options.ShowDebugDmg), "True", true, "True")]
    public void AValueIsTakenOnlyWhenItFits(string name, string text, bool isTaken, string shown)
    {
        // Refused text leaves the value as it was, so "many" still shows 0 and "NaN" still shows
        // 1. Spaces around a number are accepted.
        var option = DebugOption.All.Single(option => option.Name == name);
        // The order inside the tuple matters: Set runs before ToString, so the text shown is the
        // value after the attempt.
        Assert.Equal((isTaken, shown), (option.Set(text), option.ToString()));
    }

    /// <summary>
    /// Stars are held between 1 and 7 and the level between 1 and ten times the stars: five stars
    /// with level 100 give 50, and 99 of both give 7 and 70. The drone must have as many different
    /// skills as stars.
    /// </summary>
    [Theory]
    [InlineData(0, 5, 1, 5)]
    [InlineData(5, 100, 5, 50)]
    [InlineData(7, 0, 7, 1)]
    [InlineData(99, 99, 7, 70)]
    public void ADroneComesWithAsManySkillsAsStars(int star, int level, int stars, int levelMade)
    {
        (Options.Current.DroneType, Options.Current.DroneStar, Options.Current.DroneLevel) = (IPetInfo.PetType.Pet_00, star, level);
        Options.Current.CheatAddDrone();
        var drone = Save.petData.listPetDetail[^1];
        Assert.Equal((stars, levelMade, stars), (drone.levelEvolution, drone.level, drone.passiveSkills.Select(skill => skill.myType).Distinct().Count()));
    }

    /// <summary>Of what stands still there is one.</summary>
    [Fact]
    public void ARowOfPicturesShowsOnlyWhatChanges()
    {
        string folder = TestFolder.New();
        var display = new Display();
        var row = new PictureRow(display, folder);
        foreach (string look in (string[])["a", "a", "b", "a", "a"])
        {
            // Take only asks for a picture by setting a path. The test plays the display's part:
            // it writes the file there and clears the request before the next one.
            row.Take();
            File.WriteAllText(display.PictureWanted!, look);
            display.PictureWanted = null;
        }
        Assert.True(row.End());
        // A picture is dropped only if it equals the one just before it, so the look "a" is kept
        // again after "b" and five pictures leave three files.
        Assert.Equal("aba", string.Concat(Directory.GetFiles(folder).Order().Select(File.ReadAllText)));
    }

    [Fact]
    public void ChaptersAreClearedWithTheirStars()
    {
        // Counted from zero, the number of maps in the first two chapters is also the index of the
        // first map of the third, where the player should now stand.
        int maps = GameInformation.instance.mapStoryModeInfo.listStageInfo.Take(2).Sum(chapter => chapter.listMapInfo.Count);
        (Options.Current.TargetChapter, Options.Current.cheatStageWithStar) = (2, 2);
        Options.Current.CheatStage();
        Assert.Equal((maps, 1), (Save.storyModeData.currentMap, Save.storyModeData.lastCurrentStage));
        // One map more is read than was cleared, to show that the stars stop there.
        Assert.Equal(Enumerable.Repeat(2, maps).Append(0), Save.storyModeData.stars.Take(maps + 1));
    }

    /// <summary>Back to the first map too, after ten chapters.</summary>
    [Fact]
    public void HomeStandsWhereverADeveloperSendsThePlayer()
    {
        Options.Current.TargetChapter = 10;
        Options.Current.CheatStage();
        // Clearing chapters can start a scene load; it has to finish before the next jump is made.
        world.RunUntil(() => !SceneLoader.Instance.isLoading);
        // After ten chapters, maps 0 and 1 lead backwards and 57 forwards again, so the chapter
        // shown has to follow in both directions.
        foreach (int map in (int[])[0, 1, 57])
        {
            Options.Current.targetCurrentMap = map;
            Options.Current.CheatCurrentMap();
            world.RunUntil(() => !SceneLoader.Instance.isLoading);
            world.Frames(30);
            Assert.Equal(Save.storyModeData.currentStage, Save.storyModeData.lastCurrentStage);
        }
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void ALeagueThatIsToldToFinishPaysAfterTenSeconds()
    {
        (Save.storyModeData.currentMap, Save.bestScoreInWeek2) = (50, 4439);
        Options.Current.CheatFinishLeague();
        // At 60 frames a second the score must still stand after nine seconds; two seconds later
        // it is paid out by letter and back to 0.
        world.Frames(60 * 9);
        Assert.Equal(4439, Save.bestScoreInWeek2);
        world.Frames(60 * 2);
        Assert.Equal(0, Save.bestScoreInWeek2);
        Assert.Single(Save.mailBoxData.listMails, mail => mail.kind == MailDetail.MailType.League);
    }

    /// <summary>The board's answer takes neither the season nor its score away.</summary>
    [Fact]
    public void ASeasonThatIsNamedStays()
    {
        Save.storyModeData.currentMap = 50;
        (Options.Current.leagueScore, Options.Current.nextSeasonIndex) = (5000, 100);
        Options.Current.CheatEnd();
        // These frames leave time for the board's answer. The end time and the score of 5000 must
        // both outlast it.
        world.Frames(60 * 4);
        Assert.Equal((1_676_865_600, 5000), (Save.leaderboardDataV2.endTimeFromServer, Save.bestScoreInWeek2));
        Assert.Single(Save.mailBoxData.listMails, mail => mail.kind == MailDetail.MailType.League);
    }

    [Fact]
    public void ChestsOfAnOldSaveBecomeLetters()
    {
        Options.Current.TestOldBoxToMail();
        // Entries with a quantity of zero may remain; only chests still held would mean that they
        // were not turned into letters.
        Assert.DoesNotContain(Save.playerData.stackableItemNums, held => ItemInfo.IsChestInShop(held.itemId) && held.quantity > 0);
        Assert.Equal([5, 6, 6, 7, 8, 8], Save.mailBoxData.listMails.SelectMany(mail => mail.Rewards).Select(reward => reward.item.quantity).Order());
    }

    /// <summary>
    /// Fourteen letters over four places give three each, and the two left over go to the first
    /// two.
    /// </summary>
    [Fact]
    public void LettersSpreadOverTheirPlaces() => Assert.Equal([4, 4, 3, 3], TestForGetEventValue.Spread("hahahahahahaha", "haha"));

    /// <summary>The save holds lists of lists, and parts that know each other.</summary>
    [Fact]
    public void AWalkThroughTheSaveMeetsEachPartOnceAndEnds()
    {
        var found = new MarkDirtyRecursively(Save).MarkDirty();
        Assert.Contains(found, entry => entry.Found == Save.playerData.vipData);
        // Parts are told apart by reference, so two different parts with equal contents are not
        // mistaken for one met twice.
        Assert.Equal(found.Count, found.Select(entry => entry.Found).Distinct(ReferenceEqualityComparer.Instance).Count());
    }

    [Fact]
    public void AFullPurseStaysFull()
    {
        // Only five below the limit of int, so adding six or more without a cap would overflow
        // into a negative amount. The purse must end at its own ceiling, 100 below that limit.
        Save.playerData.Gold = int.MaxValue - 5;
        Options.Current.CheatGold();
        Assert.Equal(int.MaxValue - 100, Save.playerData.Gold);
    }

    /// <summary>
    /// A number of stars outside 1 to 7 becomes 1 and is not moved to the nearest end: 8 gives 1,
    /// not 7. Rarity counts from zero, so seven stars match the value 6, and the option itself
    /// shows the corrected number.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(8, 1)]
    [InlineData(7, 7)]
    public void GearComesInSevenRarities(int star, int made)
    {
        (Options.Current.EquipmentStar, Options.Current.EquipmentID) = (star, (int)ItemInfo.ItemID.Equipment_Weapon_01);
        Options.Current.CheatEquipmentByID();
        Assert.Equal(((Rarity)(made - 1), made), (Save.inventoryData.equipments[^1].rarity, Options.Current.EquipmentStar));
    }

    [Fact]
    public void UpgradesSucceedWhileTheyAreToldTo()
    {
        // The same piece is asked under both settings, so the rate has to be worked out on each
        // call and not kept in the piece.
        var piece = new EquipmentItemData { level = 9 };
        Options.Current.CheatRateUpgrade();
        Assert.Equal(90, piece.BasicUpgradeSuccessRate());
        Options.Current.ResetRateUpgrade();
        Assert.Equal(6, piece.BasicUpgradeSuccessRate());
    }

    [Theory]
    [InlineData(3)]
    [InlineData(2)]
    [InlineData(1)]
    public void ABattleIsWonWithTheWantedStars(int stars)
    {
        var battle = TestBattle.Begin(world);
        // The battle waits for the first touch, so it is given before the frames are run.
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(300);
        DebugOption.All.Single(option => option.Name == $"WinBattle{stars}Star").Press();
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.True(battle.isWin);
        Assert.Equal(stars, BattleMode.Current.Stars(battle).Count(star => star));
    }

    [Fact]
    public void AShipThatIsToldToDieIsOfferedAReturn()
    {
        var battle = TestBattle.Begin(world, map: 40, level: 40);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(60);
        Options.Current.DieInBattle();
        world.RunUntil(() => battle.panelAskForRevive.IsShown);
        // The console can be opened over the offer.
        Options.Current.DieInBattle();
        world.Frames(30);
        battle.panelAskForRevive.OnButtonReviveFree();
        // Dying a second time under the open offer must not cost a second return: one press has to
        // bring the ship back to flying with the offer closed.
        world.RunUntil(() => battle.Mount.currentState == IMountController.State.fly);
        Assert.False(battle.panelAskForRevive.IsShown);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Also the one in which an egg would be. Nobody else comes.</summary>
    [Fact]
    public void AChestThatIsCalledHoldsWhatItWasCalledFor()
    {
        var battle = FlyUnharmed();
        world.Frames(120);
        Options.Current.StopSpawnWave();
        // Makes the next chest the one that would hold an egg, so the test shows that the called
        // item wins.
        battle.waveManager.indexOfMagicChestContainEgg = battle.waveManager.indexMagicChest;
        Options.Current.CreateMagicChestSuperShot();
        world.Frames(60);
        var enemies = battle.enemyContainer.listEnemies;
        enemies.OfType<MagicChestController>().Single().SetUpDie();
        world.Frames(5);
        // Whatever lies on the field is read from the item pools, by the template names of those
        // with something spawned. Coins may fall as well and are ignored below.
        var fallen = Pools.Of(Constant.poolNameItem).SubPools.Where(items => items.Spawned.Count > 0).Select(items => items.Template.Name);
        Assert.Equal(["super"], fallen.Where(name => !name.StartsWith("coin")));
        int wave = battle.waveManager.indexWave;
        // The loop runs over a copy, because dying enemies leave the list it was made from.
        enemies.ToList().ForEach(enemy => enemy.SetUpDie());
        world.Frames(600);
        // With nobody left, the next wave would normally be due. The index must stand still, since
        // spawning was stopped above.
        Assert.Equal((wave, 0), (battle.waveManager.indexWave, enemies.Count));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Each wave has a pace of its own.</summary>
    [Fact]
    public void ABattleIsFastUntilItIsToldToStop()
    {
        var battle = FlyUnharmed();
        Options.Current.CheatTimeScale();
        world.RunUntil(() => battle.waveManager.indexWave == 3);
        // The factor of ten is multiplied by the wave's own pace, which may lie between 0.99 and
        // 1.1; hence 9.9 to 11 here and the same range without the factor below.
        Assert.InRange(Time.Scale, 9.9f, 11);
        Options.Current.NormalTimeScale();
        Assert.InRange(Time.Scale, 0.99f, 1.1f);
    }

    [Fact]
    public void AGunIsFasterOnlyUntilItIsToldToStop()
    {
        var battle = TestBattle.Begin(world);
        var gun = battle.Mount.currentActiveGun;
        float usual = gun.attackSpeedMultiplier;
        // Stopping before anything was started must leave the usual speed alone.
        Options.Current.StopAttackSpeedMultiplier();
        Assert.Equal(usual, gun.attackSpeedMultiplier);
        // The second factor replaces the first, giving 5 and not 15, and stopping must return to
        // the usual speed instead of to 3.
        foreach (float factor in (float[])[3, 5])
        {
            Options.Current.AttackSpeedMultiplier = factor;
            Options.Current.CheatAttackSpeedMultiplier();
            Assert.Equal(factor, gun.attackSpeedMultiplier);
        }
        Options.Current.StopAttackSpeedMultiplier();
        Assert.Equal(usual, gun.attackSpeedMultiplier);
    }

    /// <summary>
    /// Starts a battle on map 10 with a ship that is protected before the first touch, so that it
    /// lasts through the hundreds of frames its callers run.
    /// </summary>
    private GamePlayManager FlyUnharmed()
    {
        var battle = TestBattle.Begin(world, map: 10, level: 40);
        battle.Mount.Protect(IMountController.Protection.Scripted);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        return battle;
    }
}
