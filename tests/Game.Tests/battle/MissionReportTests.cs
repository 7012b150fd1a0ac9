using Cindertide.Engine;
using Counted = Cindertide.Game.MissionInfomation.MissionValueType;

namespace Cindertide.Game.Tests;

/// <summary>A player does everything that missions and achievements ask for. What then has not moved can never be done.</summary>
public sealed class MissionReportTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    private static DataManager Save => DataManager.Instance;

    [Fact]
    public void WhatMissionsAskForCanBeDone()
    {
        DataManager.Instance = new();
        BattleSetup.Story(30, level: 24);
        BattleSetup.OpenEvents();
        var asked = AskForEverything();
        Save.playerData.Gold = Save.playerData.Diamond = 1_000_000;
        Save.playerData.staminaInfo.stamina = 999;
        DoAtHome();
        var tower = Save.dungeonTowerOfTrialsData;
        tower.Prepare();
        tower.currentMap = 3;
        foreach (var mode in (GamePlayMode[])[GamePlayMode.StoryMode, GamePlayMode.Endless, GamePlayMode.TowerOfTrials, GamePlayMode.ShipDungeon, GamePlayMode.ShipDungeon])
        {
            ShipDungeonV2Storage.Instance.Data.ChooseNextDeck(0);
            Win(mode);
        }
        tower.currentMap = tower.listMapId.Count - 1;
        Win(GamePlayMode.TowerOfTrials);
        // The first week looks some of them up.
        var week = new MetaEvent_NewbieQuest();
        week.Init();
        week.ValidateQuest();
        var known = week.daySaveData.SelectMany(day => day.missionDetail).Where(mission => mission.currentValue > 0).Select(mission => mission.GetMissionInfo().type).ToHashSet();
        Assert.Empty(asked.Where(mission => mission.currentValue == 0).Select(mission => mission.GetMissionInfo().type).Except(known));
        Assert.Empty(Save.achievementData.achievements.Where(achievement => achievement.currentValue == 0).Select(achievement => achievement.GetAchievementInfo().type));
    }

    /// <summary>What is counted is what the words say, and the deed next to it is not.</summary>
    [Theory]
    [InlineData("OpenEgg", "in nests", "open an egg of the shop", 0)]
    [InlineData("OpenEgg", "in nests", "open an egg in a nest", 1)]
    [InlineData("Pet5Stars", "Raise", "hatch a drone of 5 stars", 0)]
    [InlineData("Pet5Stars", "Raise", "raise a drone to 5 stars", 1)]
    [InlineData("PassStageCount", "stages", "win the last map again", 0)]
    [InlineData("PassStageCount", "stages", "win the next map", 1)]
    [InlineData("PlayStoryModeXTime", "battles", "win the last map again", 1)]
    [InlineData("KillBossWithoutPet", "in one battle", "beat a boss in each of two battles", 1)]
    [InlineData("DontKillChest", "in one battle", "beat a boss in each of two battles", 1)]
    public void WordsSayWhatIsCounted(string kind, string words, string deed, int counted)
    {
        DataManager.Instance = new();
        BattleSetup.Story(30, level: 24);
        var asked = AskForEverything();
        Save.playerData.Gold = 1_000_000;
        Save.playerData.staminaInfo.stamina = 999;
        switch (deed)
        {
            case "open an egg of the shop":
                Save.inventoryData.AddStackableItem(ItemInfo.ItemID.petEgg1, 1);
                Assert.NotNull(ShopChest.DroneEgg.OpenHeld(1).Take());
                break;
            case "open an egg in a nest":
                Save.inventoryData.eggStoreData.slot1 = new() { egg = ItemInfo.ItemID.silverEgg, status = EggStatus.Hatched };
                Assert.NotNull(EggStoreData.Open(Save.inventoryData.eggStoreData.slot1).Take());
                break;
            case "hatch a drone of 5 stars":
                Save.petData.AddNewPetCheckNull(DOListPet.Instance.ListPetData.Find(drone => drone.rarityValue == 5).petType, 5, 1);
                Save.achievementData.Init();
                break;
            case "raise a drone to 5 stars":
                RaiseToFiveStars();
                break;
            case "win the last map again":
                Win(GamePlayMode.StoryMode, Save.storyModeData.currentMap - 1);
                break;
            case "win the next map":
                Win(GamePlayMode.StoryMode);
                break;
            case "beat a boss in each of two battles":
                Win(GamePlayMode.Endless);
                Win(GamePlayMode.Endless);
                break;
        }
        Assert.Contains(words, Terms.Get($"MissionDesc/{kind}desc"));
        int moved = asked.Find(mission => mission.GetMissionInfo().type.ToString() == kind)?.currentValue
            ?? Save.achievementData.achievements.Find(achievement => achievement.GetAchievementInfo().type.ToString() == kind).currentValue;
        Assert.Equal(counted, moved);
    }

    /// <summary>On the isle without guns nobody's drones fly, in the Tour of the Sky they are lent.</summary>
    [Theory]
    [InlineData(GamePlayMode.StoryMode)]
    [InlineData(GamePlayMode.TourDeSky)]
    public void DronesThatStayAtHomeGainNoLevels(GamePlayMode mode)
    {
        DataManager.Instance = new();
        BattleSetup.Story(30, level: 40, drones: [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_02]);
        Assert.True(Save.petData.currentPetOnLeftDetail.level > 20);
        var levels = AskForEverything().Find(static mission => mission.GetMissionInfo().type == Counted.LevelUpPet);
        Save.playerData.staminaInfo.stamina = 99;
        BattleSetup.OpenEvents();
        BattleSetup.OpenEvent(mode);
        if (Save.dungeonEvent_03_Data is { } tour)
            (tour.mount, tour.leftPet) = (Save.mountData.currentMountDetail, new(IPetInfo.PetType.Pet_03, "lent", 2, isNew: false));
        Assert.True(mode == GamePlayMode.StoryMode ? BattleStart.Story(6, 0) : BattleStart.Play(mode));
        var battle = world.WaitForBattle();
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(60);
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.Equal(0, levels.currentValue);
    }

    /// <summary>One mission without an end for each kind that a table uses.</summary>
    private static List<WSDailyMissionDetail> AskForEverything()
    {
        var table = DOListMission.Instance;
        var used = table.ListStarterMissionData.Concat(table.ListDailyBattlePassMissionData).Concat(table.ListEventSVMissions).Concat(table.ListWeeklyBattlePassMission.SelectMany(static week => week.All)).Concat(MissionCatalogue.QuestDays().SelectMany(day => day));
        Save.missionData.currentDailyMissionDate = DateTimeHelper.Instance.GetTimeNow();
        Save.achievementData.Init();
        Save.achievementData.achievements.ForEach(achievement => achievement.currentValue = 0);
        return Save.missionData.dailyMissions = [.. used.Select(mission => mission.type).Distinct().Select(type => new Endless(type))];
    }

    private static void DoAtHome()
    {
        var ship = Save.mountData.currentMountDetail;
        ship.levelEvolution = 19;
        ship.soulStone = 100_000;
        Save.playerData.SetStackableItemNum(DataHelper.ConvertToShardElementItem(ship.element), 100_000);
        ship.Evolve();
        while (ship.activeSkills.Find(skill => !skill.IsMaxLevel()) is { } skill)
            skill.level++;
        while (ship.passiveSkills.Find(skill => !skill.IsMaxLevel()) is { } skill)
            skill.level++;
        foreach (int level in (int[])[9, 29, 199])
        {
            ship.level = level;
            ship.Feed(ship.expLimit);
        }

        var drone = Drone(3);
        (drone.level, drone.exp) = (29, PetData.ExpNeedToUpLevel(29) - 1);
        drone.Leveling([Drone(1)], null);
        RaiseToFiveStars();
        drone.passiveSkills.RemoveRange(1, drone.passiveSkills.Count - 1);
        for (int level = 1; level < 20; level++)
            drone.UpgradePassiveSkill(drone.passiveSkills[0], [.. Enumerable.Range(0, PetData.PetsSacrificeNeedToUpgradePassiveSkill()).Select(_ => Drone(1))], null);
        Save.petData.ExtendPetSlot(null);

        var piece = Equipment();
        piece.level = 11;
        for (int tries = 0; piece.level < 12 && tries < 1000; tries++)
            piece.Upgrade([Equipment()], [], null);

        Save.inventoryData.AddStackableItem(ItemInfo.ItemID.petEgg1, 1);
        ShopChest.DroneEgg.OpenHeld(1).Take();
        Save.shopData.TodaysGood(0).Take();
        Save.luckyWheelData.spinLeft = 1;
        Save.luckyWheelData.FreeSpin.Take();
        EggStoreData.OpenNow(EggStoreData.Homeless(ItemInfo.ItemID.silverEgg)).Take();
        var nests = Save.inventoryData.eggStoreData;
        foreach (var egg in (ItemInfo.ItemID[])[ItemInfo.ItemID.silverEgg, ItemInfo.ItemID.goldEgg, ItemInfo.ItemID.MagicalEgg, ItemInfo.ItemID.SuperMagicalEgg])
        {
            nests.slot1 = new() { egg = egg, status = EggStatus.NewEgg };
            Assert.True(nests.StartHatching(0));
        }
        ShipPatrolStorage.Instance.Data.GoOn();
        ShipPatrolStorage.Instance.Data.QuickPatrol.Take();
        ShipPatrolStorage.Instance.Data.Collect.Take();
        Save.achievementData.ResetOnNewDay();

        static EquipmentItemData Equipment()
        {
            var made = UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(ItemInfo.ItemID.Equipment_Jewelry_00, Rarity.Legendary_2, null);
            Save.inventoryData.AddEquipment(made, null);
            return made;
        }
    }

    private static PetDetail Drone(int stars) => Save.petData.AddNewPet(IPetInfo.PetType.Pet_03, stars);

    private static void RaiseToFiveStars()
    {
        var drone = Drone(4);
        drone.level = 40;
        drone.Evolve([.. Enumerable.Range(0, 4).Select(_ => Drone(4))], null);
    }

    /// <param name="map">Of the story, in place of the next one.</param>
    private void Win(GamePlayMode mode, int map = -1)
    {
        world.Frames(120);
        Assert.True(map < 0 ? BattleStart.Play(mode) : BattleStart.Story(map));
        var battle = world.WaitForBattle();
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        var tally = battle.collectionInfo;
        tally.score = 9_999_999;
        tally.numMonstersKilled = tally.numBossesKilled = tally.specialSkillUsedCount = tally.specialSkillCollectedCount = tally.numMonstersKilledUsingPet = tally.numMonsterKilledUsingMonster21Bomb = tally.basicGold = tally.numMonsterMagicChestAlived = tally.maxStageWithoutSpecialSkill = 1;
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
    }

    private sealed class Endless(Counted type) : WSDailyMissionDetail(2000)
    {
        private readonly MissionInfomation info = new() { type = type, valueTarget = int.MaxValue };

        public override MissionInfomation GetMissionInfo() => info;
    }
}
