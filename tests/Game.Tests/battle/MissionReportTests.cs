using Cindertide.Engine;
using Counted = Cindertide.Game.MissionInfomation.MissionValueType;

namespace Cindertide.Game.Tests;

/// <summary>A player does everything that missions and achievements ask for. What then has not moved can never be done.</summary>
public sealed class MissionReportTests : IDisposable
{
    /// <summary>Of features that are still to come. Whoever builds one does its deeds below and takes them out here.</summary>
    private static readonly string[] awaited =
        ["BuyInDailyShop", "OpenFreeGacha", "PassStage2Dungeon"];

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
        foreach (var mode in (GamePlayMode[])[GamePlayMode.StoryMode, GamePlayMode.Endless, GamePlayMode.TowerOfTrials, GamePlayMode.ShipDungeon])
            Win(mode);
        List<string> undone =
        [
            .. asked.Where(mission => mission.currentValue == 0).Select(mission => mission.GetMissionInfo().type.ToString()),
            .. Save.achievementData.achievements.Where(achievement => achievement.currentValue == 0).Select(achievement => achievement.GetAchievementInfo().type.ToString()),
        ];
        Assert.Empty(undone.Except(awaited));
        Assert.Empty(awaited.Except(undone));
    }

    /// <summary>One mission without an end for each kind that a table uses.</summary>
    private static List<WSDailyMissionDetail> AskForEverything()
    {
        var table = DOListMission.Instance;
        var used = table.ListStarterMissionData.Concat(table.ListDailyBattlePassMissionData).Concat(table.ListEventSVMissions).Concat(MissionCatalogue.QuestDays().SelectMany(day => day));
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
        (drone.level, drone.levelEvolution) = (40, 4);
        drone.Evolve([.. Enumerable.Range(0, 4).Select(_ => Drone(4))], null);
        drone.passiveSkills.RemoveRange(1, drone.passiveSkills.Count - 1);
        for (int level = 1; level < 20; level++)
            drone.UpgradePassiveSkill(drone.passiveSkills[0], [.. Enumerable.Range(0, PetData.PetsSacrificeNeedToUpgradePassiveSkill()).Select(_ => Drone(1))], null);
        Save.petData.ExtendPetSlot(null);

        var piece = Equipment();
        piece.level = 11;
        for (int tries = 0; piece.level < 12 && tries < 1000; tries++)
            piece.Upgrade([Equipment()], [], null);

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

        static PetDetail Drone(int stars) => Save.petData.AddNewPet(IPetInfo.PetType.Pet_03, stars);

        static EquipmentItemData Equipment()
        {
            var made = UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(ItemInfo.ItemID.Equipment_Jewelry_00, Rarity.Legendary_2, null);
            Save.inventoryData.AddEquipment(made, null);
            return made;
        }
    }

    private void Win(GamePlayMode mode)
    {
        world.Frames(120);
        Assert.True(BattleStart.Play(mode));
        world.RunUntil(() => GamePlayManager.instance is { canShowScene: true, IsEnding: false } && !SceneLoader.Instance.isLoading);
        var battle = GamePlayManager.instance;
        battle.Mount.myCallbackManager.onFirstTouch();
        var tally = battle.collectionInfo;
        tally.score = 99999;
        tally.numMonstersKilled = tally.numBossesKilled = tally.specialSkillUsedCount = tally.specialSkillCollectedCount = tally.numMonstersKilledUsingPet = tally.basicGold = tally.numMonsterMagicChestAlived = tally.maxStageWithoutSpecialSkill = 1;
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
    }

    private sealed class Endless(Counted type) : WSDailyMissionDetail(2000)
    {
        private readonly MissionInfomation info = new() { type = type, valueTarget = int.MaxValue };

        public override MissionInfomation GetMissionInfo() => info;
    }
}
