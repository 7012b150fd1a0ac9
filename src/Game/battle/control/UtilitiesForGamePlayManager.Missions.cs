/*
 * Turns the tally of a finished battle into progress of missions and achievements, and into
 * records of the same progress. Two tables pair a mission with a function that reads its value:
 * those of missionCounts are added up, those of bestOfBattle are set. The AddValue methods write
 * to the save, the Generate methods list what is still open. For achievements AchievementsOf works
 * out the values, and both achievement methods share it. SetDataEndGame has to run first, since it
 * fills basicGold, LastLevel and typeMonstersKilled, which are read here.
 */
using Counted = Cindertide.Game.MissionInfomation.MissionValueType;

namespace Cindertide.Game;

// What a finished battle adds to missions and achievements.
public static partial class UtilitiesForGamePlayManager
{
    /// <summary>
    /// The functions run when a battle is evaluated, not when the table is built, so they see the
    /// current save. Bosses are paired by offset: boss 3 reads numBossKilled[3] for KillBoss01Bee +
    /// 2, which needs those eight missions to stay consecutive in the enum. A mission may stand
    /// here twice: the two for drone levels have one entry for the left and one for the right, and
    /// each gain is added by itself.
    /// </summary>
    private static readonly (Counted Mission, Func<CollectionInfo, int> Value)[] missionCounts =
    [
        (Counted.BuyConsumableItem, tally => tally.listConsumableItemUseInGame?.Sum(used => used.quantity) ?? 0),
        (Counted.CollectGold, GoldOf),
        (Counted.CollectTeamPowerUp, tally => tally.teamPowerUpCollectedCount),
        (Counted.CollectDualShotPowerUp, tally => tally.dualShotCollectedCount),
        (Counted.CollectDoubleScorePowerUp, tally => tally.doubleScoreCollectedCount),
        (Counted.CollectSpecialSkill, tally => tally.specialSkillCollectedCount),
        (Counted.UseSpecialSkill, tally => tally.specialSkillUsedCount),
        (Counted.KillMonster, tally => tally.numMonstersKilled),
        (Counted.KillMonsterWithSuperShot, tally => tally.numMonstersKilledUsingSuperShot),
        (Counted.KillMonsterWithSpecialSkill, tally => tally.numMonstersKilledUsingSpecialSkill),
        (Counted.KillMonsterWithPet, tally => tally.numMonstersKilledUsingPet),
        (Counted.KillMacicalChest, tally => tally.numMonsterMagicChestKilled),
        (Counted.KillMagicalChestInLeague, tally => tally.numMonsterMagicChestKilledInLeague),
        (Counted.KillMonsterWith1SpecialSkillPerSession, tally => tally.numMonstersKilledWith1SpecialSkillMax),
        (Counted.CollectPowerUp, tally => tally.teamPowerUpCollectedCount + tally.dualShotCollectedCount + tally.doubleScoreCollectedCount + tally.specialSkillCollectedCount),
        (Counted.KillBoss, tally => tally.numBossesKilled),
        .. Enumerable.Range(1, 8).Select(boss => (Counted.KillBoss01Bee + boss - 1, (Func<CollectionInfo, int>)(tally => tally.numBossKilled[boss]))),
        (Counted.KillBossWithSpecialSkill, tally => tally.numBossKilledUsingSpecialSkill),
        (Counted.KillBossWithPet, tally => tally.numBossKilledUsingPet),
        (Counted.KillMonstersWithMeleeX3, tally => tally.numMonstersKilledUsingMelee),
        (Counted.DoPoison, tally => tally.numMonstersPoisoned),
        (Counted.KillThornback, tally => tally.numBossKilled[8]),
        (Counted.KillIronhide, tally => tally.numBossKilled[6]),
        (Counted.LeaveEnemiesAlive, tally => tally.numEnemiesAlived),
        (Counted.CollectDuringDoubleScore, tally => tally.numScoreCollectedDuringDoubleScore),
        (Counted.CollectEggDuringEndless, tally => tally.numberOfEgg),
        (Counted.KillThornbackPrerequisite, tally => tally.numBossesKilled),
        (Counted.LeaveChestsAlive, tally => tally.numMonsterMagicChestAlived),
        .. new[] { Counted.LevelUpPetInBattle, Counted.LevelUpPet }.SelectMany(mission => new (Counted, Func<CollectionInfo, int>)[]
        {
            (mission, static _ => LevelsGained(DataManager.Instance.petData.currentPetOnLeftDetail)),
            (mission, static _ => LevelsGained(DataManager.Instance.petData.currentPetOnRightDetail)),
        }),
    ];

    /// <summary>What one battle has to bring: the best of them counts.</summary>
    private static readonly (Counted Mission, Func<CollectionInfo, int> Value)[] bestOfBattle =
    [
        (Counted.CollectGoldPerSession, GoldOf),
        (Counted.KillBossPerSession, static tally => tally.numBossesKilled),
        (Counted.KillBossWithoutPowerUp, static tally => tally.maxStageWithoutAnyPowerUp),
        (Counted.KillBossWithoutTakingDamage, static tally => tally.maxStageWithoutLosingHealth),
    ];

    /// <summary>
    /// Filters missionCounts for GenerateMissionStatistic. A mission that is added to the table but
    /// not here still makes progress, yet does not appear in the record of the battle. The range
    /// starts at 0 here and names the same eight boss missions as the table does.
    /// </summary>
    private static readonly HashSet<Counted> toldOfBattle =
    [
        Counted.CollectGold, Counted.CollectTeamPowerUp, Counted.CollectDualShotPowerUp, Counted.CollectDoubleScorePowerUp, Counted.CollectSpecialSkill,
        Counted.UseSpecialSkill, Counted.KillMacicalChest, Counted.CollectPowerUp, Counted.KillBoss, .. Enumerable.Range(0, 8).Select(boss => Counted.KillBoss01Bee + boss),
    ];

    public static void AddValueToMissionData(GamePlayManager battle)
    {
        var missions = DataManager.Instance.missionData;
        var tally = battle.collectionInfo;
        // This mission is given the kinds themselves, not a number, so it stands outside the table
        // and its count is 0.
        if (tally.typeMonstersKilled.Count > 0)
            missions.AddValueToOrderedMission(Counted.KillXTypeOfMonster, 0, tally.typeMonstersKilled);
        foreach (var (mission, value) in missionCounts)
        {
            // Only gains are added; a value of 0 or less leaves the mission alone.
            if (value(tally) is > 0 and var count)
                missions.AddValueToOrderedMission(mission, count);
        }
        // Unlike the counts above, these are handed on even when they are 0.
        foreach (var (mission, value) in bestOfBattle)
            missions.SetValueToOrderedMission(mission, value(tally));
        // A friend's help counts once for a battle.
        if (!string.IsNullOrEmpty(tally.requestFriend))
            missions.AddValueToOrderedMission(Counted.UseFriendHelp, 1);
        missions.SetValueToOrderedMission(Counted.GetHighScore, Constant.ConvertFloatToIntCheckMax(tally.score));
    }

    /// <summary>The same counts as a record of the battle: those that an open mission asks for.</summary>
    public static List<WSMissionStatistic> GenerateMissionStatistic(GamePlayManager battle)
    {
        var missions = DataManager.Instance.missionData;
        var tally = battle.collectionInfo;
        var records = new List<WSMissionStatistic>();
        foreach (var (mission, value) in missionCounts)
        {
            // The conditions run from left to right: the set is asked first, then the value is
            // worked out, and only a count other than 0 leads to the search for an open mission.
            if (toldOfBattle.Contains(mission) && value(tally) is not 0 and var count && missions.HasOpenMission(mission))
                records.Add(new() { type = (int)mission, quantity = count });
        }
        // This record carries the list of kinds in typeMonsters and sets no quantity.
        if (tally.typeMonstersKilled.Count > 0 && missions.HasOpenMission(Counted.KillXTypeOfMonster))
            records.Add(new() { type = (int)Counted.KillXTypeOfMonster, typeMonsters = tally.typeMonstersKilled });
        return records;
    }

    public static void AddValueToAchievementData(GamePlayManager battle)
    {
        var achievements = DataManager.Instance.achievementData;
        foreach (var (achievement, value, adds) in AchievementsOf(battle))
        {
            // The flag comes from AchievementsOf: true adds the value to what was reached before,
            // false hands it over as the result of this one battle.
            if (adds)
                achievements.AddValueToAchievement(achievement, value);
            else
                achievements.SetValueToAchievement(achievement, value);
        }
    }

    /// <summary>The same as a record of the battle: those that are still open.</summary>
    public static List<WSAchievementStatistic> GenerateAchievementStatistic(GamePlayManager battle) =>
    [
        .. AchievementsOf(battle).Where(entry => DataManager.Instance.achievementData.HasOpenAchievement(entry.Achievement))
            .Select(entry => new WSAchievementStatistic { type = (int)entry.Achievement, quantity = entry.Value }),
    ];

    /// <summary>Most count the best of a single battle, some how often it was done.</summary>
    private static List<(AchievementValueType Achievement, int Value, bool Adds)> AchievementsOf(GamePlayManager battle)
    {
        var reached = new List<(AchievementValueType, int, bool)>();
        var tally = battle.collectionInfo;
        // Some flights lend a squad.
        var squad = battle.playerManager;
        var (left, right) = (squad.mainPetLeftDetail, squad.mainPetRightDetail);
        // A condition that is not met is written as the value 0, which Raise drops. Three bosses
        // with one drone in the squad give 0 and so no entry; without drones they give 3.
        Raise(AchievementValueType.KillBossWithoutPet, left == null && right == null ? tally.numBossesKilled : 0);
        Raise(AchievementValueType.KillBossIn1Game, tally.numBossesKilled);
        // Without a ship record this is false, so a missing ship does not pass for one without
        // equipment.
        bool isBare = squad.mainMountDetail is { } ship && ship.IsEmptyWeapon() && ship.IsEmptyClothes() && ship.IsEmptyJewelry();
        Raise(AchievementValueType.KillBossWithoutEquipment, isBare ? tally.numBossesKilled : 0);
        Raise(AchievementValueType.KillBossWithoutSpecialSkill, tally.maxStageWithoutSpecialSkill);
        Raise(AchievementValueType.DontKillChest, tally.numMonsterMagicChestAlived);
        Raise(AchievementValueType.EatDoubleGunConinuously, tally.maxDualShotContinuouslyCollectedCount);
        Raise(AchievementValueType.TrihueSwitchElement, tally.trihueSwitchElementCount);
        Raise(AchievementValueType.GulperEatBullet, tally.gulperEatBulletCount);
        Raise(AchievementValueType.KillBossWith2Beakling, HasTwo(IPetInfo.PetType.Pet_02) ? tally.numBossesKilled : 0);
        // Counts only boss 8, the same slot that the KillThornback mission reads; the two other
        // pairs of drones count all bosses.
        Raise(AchievementValueType.KillThornbackWith2Shardram, HasTwo(IPetInfo.PetType.Pet_36) ? tally.numBossKilled[8] : 0);
        Raise(AchievementValueType.KillBossWith2Bulktusk, HasTwo(IPetInfo.PetType.Pet_01) ? tally.numBossesKilled : 0);
        Raise(AchievementValueType.UsePetCoinDrakeCreateCoin, tally.coinDrakeGoldCount);
        Raise(AchievementValueType.UsePetDuskhartKillBoss, tally.bossKilledByDuskHartCount);
        // Only that very score.
        if (tally.score is 9999 or 4999)
            reached.Add((tally.score == 9999 ? AchievementValueType.Get9999Score : AchievementValueType.Get4999Score, 1, true));
        // The list holds at most one entry for an exact score, with the value 1 and the flag for
        // adding. All that came through Raise is to be set.
        return reached;

        // An empty side compares as null and equals no type, so one drone of the kind is not
        // enough.
        bool HasTwo(IPetInfo.PetType type) => left?.petType == type && right?.petType == type;

        // Keeps 0 and less out of the list, so neither the save nor the record gets an entry
        // without progress.
        void Raise(AchievementValueType achievement, int value)
        {
            if (value > 0)
                reached.Add((achievement, value, false));
        }
    }

    /// <summary>What missions count in every mode, whether the service answers or not.</summary>
    private static void ReportToMissions(GamePlayManager battle)
    {
        // Called by SetDataEndGame right after levelPassed was worked out and before the story
        // moves on; both matter for the comparison of maps below.
        var missions = DataManager.Instance.missionData;
        var tally = battle.collectionInfo;
        // A flight with a ship on loan does not count as story here, but the last three missions
        // of this method still get their values.
        bool isStory = BattleMode.Current.IsStory && !GameSetting.IsDemoShip;
        // Maps count, not victories: one that was won before leads no further.
        var story = DataManager.Instance.storyModeData;
        // Holds only for a win on the newest map. After MoveOn has raised currentMap, the map just
        // flown would look like an old one and the win would not count.
        if (battle.isWin && isStory && !GameSetting.IsPlayingStoryExtraStage() && story.currentMapSelected == story.currentMap)
        {
            // The level itself is given, not an increase, hence additive: false. A win on map 12
            // hands over 13, while PassStageCount below goes up by 1.
            missions.AddValueToOrderedMission(Counted.PassStage, tally.levelPassed, additive: false);
            missions.AddValueToOrderedMission(Counted.PassStageCount, 1);
        }
        // Defeats and replays count as well.
        if (isStory)
            missions.AddValueToOrderedMission(Counted.PlayStoryModeXTime, 1);
        missions.AddValueToOrderedMission(Counted.KillMonstersWithMonster21Bomb, tally.numMonsterKilledUsingMonster21Bomb);
        missions.AddValueToOrderedMission(Counted.KillMonstersInAnyMode, tally.numMonstersKilled);
        missions.AddValueToOrderedMission(Counted.DestroyEnemyBullets, tally.numBulletsDestroyed);
    }

    /// <summary>
    /// The gold that was found plus the player's bonus on it, cut to a whole number: 105 gold with
    /// a bonus of 0.25 gives 105 + 26 = 131. It starts from basicGold, so what the gold callbacks
    /// add to tally.gold is not in it.
    /// </summary>
    private static int GoldOf(CollectionInfo tally) => tally.basicGold + (int)(DataManager.Instance.playerData.GetBonusGold * tally.basicGold);

    /// <summary>In this battle.</summary>
    private static int LevelsGained(PetDetail? drone) => drone == null ? 0 : drone.level - drone.LastLevel;
}
