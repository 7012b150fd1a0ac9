/*
 * Holds the designs of missions, what they pay, and the catalogue that finds them by id.
 * DOListMission keeps starter, daily, weekly and event missions in lists of their own, and each
 * lookup searches only its own kind; the weekly one goes through the weeks by way of
 * WeeklyMissionInformation.All. A mission words its own goal in DescriptionFor and adds up its pay
 * in GetTotalWorth. Problems checks these four kinds together with the quest days of
 * MissionCatalogue, because an id must be unique across all of them.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The design of one mission: what is counted, how far, and what it pays.</summary>
public class MissionInfomation : DataAsset
{
    /// <summary>What is counted.</summary>
    public enum MissionValueType
    {
        /// <summary>
        /// Counting starts at 1, so a type that is left unset is 0 and equals none of these names.
        /// The names after the first take the next numbers in turn, so one put in the middle
        /// changes the number of all that follow it.
        /// </summary>
        FeedPombrelTillUpLevel = 1, EvolvePombrel, SummonOrEvolvePombrel, UpgrageSkillPombrel, BuyPet, InviteFriend, SendEnergy, FeedPet,
        EvolvePet, UpgradeSkillPet, BuyEquipment, PlayEndless, UseSpecialSkill, CollectGold, CollectPowerUp, CollectSpecialSkill,
        CollectTeamPowerUp, CollectDualShotPowerUp, CollectDoubleScorePowerUp, OpenGameChest, OpenEgg, BuyConsumableItem, KillMonster,
        KillBoss, GetHighScore, HatchEgg, StartTreasureHunt, UseFriendHelp, RollLuckyWheel, BuySoulstone, UpgradeEquipmentSuccess,
        KillXTypeOfMonster, KillMacicalChest, Revive, KillBoss01Bee, KillBoss02Owl, KillBoss03Cat, KillBoss04Crap, KillBoss05Dragon,
        KillBoss06Splitter, KillBoss07Rabbit, KillBoss08Ox, LevelUpPetInBattle, EquipPet, BuyInGachaShop, FinishTreasureHunt,
        OpenFreeGacha, LevelUpPombrel, LevelUpPet, WatchAd, OpenVideoGiftBox, BackupData, BindAccount, KillMonsterWithSuperShot,
        KillBossWithSpecialSkill, KillMonstersWithMeleeX3, KillIronhide, DestroyEnemyBullets, DoPoison, KillMonsterWithSpecialSkill,
        KillMonsterWithPet, CollectGoldPerSession, KillThornback, KillThornbackPrerequisite, LeaveEnemiesAlive, CollectDuringDoubleScore,
        KillBossWithoutPowerUp, KillBossWithoutTakingDamage, OpenBattleGiftBox, PassStage, CollectStars, CollectEggDuringEndless,
        KillBossPerSession, UseConsumableItem, KillMonsterWith1SpecialSkillPerSession, UpgradeEquipment, KillMagicalChestInLeague,
        BuyInDailyShop, KillMonstersWithMonster21Bomb, KillBossWithPet, LeaveChestsAlive, SpeedUpPatrol, BuyGold, BuyDiamond, BuyGoldTime,
        BuyDiamondTime, PassStageCount, KillMonstersInAnyMode, Pombrel10Level, SpendDiamond, HireBoxOpener, AssembleOrEvolvePet,
        ClaimPatrol, PlayDungeonModeXTime, PassStage2Dungeon, Pet30Level, KillBoss_Dungeon, PlayTowerTrialModeXTime,
        PassTowerTrialModeFloor4, CollectPowerUp_Dungeon, ResetTowerTrialByDiamond, KillMonsterWithSuperShot_TowerTrial, Pombrel30Level,
        KillXTypeOfMonster_Dungeon, KillBoss_TowerTrial, PassStoryModeStageX, PlayStoryModeXTime, LevelUpPetBySacrifice,
    }

    /// <summary>Unique in the whole catalogue; the missions of the volcano event begin at 5000.</summary>
    public int id;

    public string nameTerm = "";

    /// <summary>Has one place {0} for the target, or for the stage that is to be passed.</summary>
    public string descriptionTerm = "";

    /// <summary>Of the mission kind; for PassStoryModeStageX the number of the story map.</summary>
    public int customValueTarget;

    /// <summary>
    /// Also chooses the wording in DescriptionFor. PassStage and PassStoryModeStageX name a stage
    /// by its label, and StageLabel gets the number less 1: a PassStage mission with target 5 asks
    /// for StageLabel(4). Every other type is worded as a count.
    /// </summary>
    public MissionValueType type;
    /// <summary>
    /// Starts at 0, which Problems reports, so each design has to set it, even PassStoryModeStageX,
    /// whose text takes its number from customValueTarget.
    /// </summary>
    public int valueTarget;

    /// <summary>The target depends on the player's level.</summary>
    public bool scaledToPlayerLevel;

    /// <summary>Shown as 0 of 1, whatever the target.</summary>
    public bool countAsASingleValue;

    /// <summary>The best value counts, not the sum.</summary>
    public bool countAsHighScore;

    /// <summary>Drones, ships and equipment; shown before the items.</summary>
    public List<WSRewardData> rewardsAsWsRewardData = [];

    /// <summary>
    /// GetTotalWorth and SeasonPoints add up only this list, not rewardsAsWsRewardData. Problems
    /// wants at least one entry here, so a mission that pays only through the other list is
    /// reported.
    /// </summary>
    public List<MissionRewardInfo> rewards = [];
    public List<ScaledTargetValueData> scaledData = [];
    public Picture? missionIcon;

    /// <summary>In words: "Open an egg", "Open 5 eggs".</summary>
    public string DescriptionFor(int target) => type is MissionValueType.PassStoryModeStageX or MissionValueType.PassStage
        ? FBUtils.SafeStringFormat(Terms.Get(descriptionTerm), FBUtils.StageLabel((type == MissionValueType.PassStage ? target : customValueTarget) - 1))
        : FBUtils.Counted(descriptionTerm, target);

    /// <summary>How often a daily mission can be done in a day.</summary>
    public int DailyLoop = 1;

    /// <summary>How much of an item it pays; of all items with "none".</summary>
    public int GetTotalWorth(ItemInfo.ItemID item) => rewards.Where(reward => item == ItemInfo.ItemID.none || reward.rewardItem == item).Sum(static reward => reward.numberOfRewardItem);
}

public class MissionRewardInfo
{
    /// <summary>
    /// A reward left at none counts only when GetTotalWorth is asked for none, which takes in all
    /// items; a question about one particular item passes it over.
    /// </summary>
    public ItemInfo.ItemID rewardItem = ItemInfo.ItemID.none;
    /// <summary>
    /// Sums of these are checked: a total above int.MaxValue throws an OverflowException instead of
    /// wrapping round. No rewards give 0.
    /// </summary>
    public int numberOfRewardItem;

    public WSRewardData Convert() => new(new StackableItemData(rewardItem, numberOfRewardItem));
}

public class ScaledTargetValueData
{
    public int level;
    public float value;
}

/// <summary>The season's missions of one week.</summary>
public class WeeklyMissionInformation : DataAsset
{
    /// <summary>
    /// GetWeeklyMissionInfo does not read this number; the first week is the one that stands first
    /// in the catalogue's list.
    /// </summary>
    public int week;
    public List<MissionInfomation> easyMissionList = [];
    public List<MissionInfomation> mediumMissionList = [];
    public List<MissionInfomation> hardMissionList = [];

    /// <summary>Easy before medium before hard.</summary>
    public IEnumerable<MissionInfomation> All => [.. easyMissionList, .. mediumMissionList, .. hardMissionList];

    /// <summary>What all of them pay together.</summary>
    public int SeasonPoints => All.SelectMany(mission => mission.rewards).Where(reward => reward.rewardItem == ItemInfo.ItemID.SeasonPoint).Sum(reward => reward.numberOfRewardItem);
}

/// <summary>The mission catalogue.</summary>
public class DOListMission : DataAsset
{
    public const string PATH_FILE = "DataObject/Mission/List Mission Data";

    private readonly List<MissionInfomation> listDailyBattlePassMissionData = [];
    private readonly List<MissionInfomation> listStarterMissionData = [];
    private readonly List<WeeklyMissionInformation> listWeeklyBattlePassMission = [];
    private readonly List<MissionInfomation> listEventSVMissions = [];
    private readonly List<MissionInfomation> listOldDailyBattlePassMissionData = [];

    public DOListMission()
    {
    }

    public DOListMission(List<MissionInfomation> starter, List<MissionInfomation> daily, List<WeeklyMissionInformation> weekly, List<MissionInfomation> ofEvents)
    {
        // The lists are kept as they are given, not copied, so what the caller adds to one later
        // shows up in the catalogue too.
        listStarterMissionData = starter;
        listDailyBattlePassMissionData = daily;
        listWeeklyBattlePassMission = weekly;
        listEventSVMissions = ofEvents;
    }

    public static DOListMission Instance => Assets.Load<DOListMission>(PATH_FILE)!;

    public List<MissionInfomation> ListDailyBattlePassMissionData => listDailyBattlePassMissionData;

    public List<MissionInfomation> ListStarterMissionData => listStarterMissionData;

    public List<WeeklyMissionInformation> ListWeeklyBattlePassMission => listWeeklyBattlePassMission;

    public List<MissionInfomation> ListEventSVMissions => listEventSVMissions;

    /// <summary>
    /// Null for an id that belongs to another kind of mission, even if the catalogue has it: the
    /// caller must know the kind before it asks.
    /// </summary>
    public MissionInfomation? GetStarterMissionInfo(int missionId) => Find(listStarterMissionData, missionId);

    public MissionInfomation? GetDailyBattlePassMissionInfo(int missionId) => Find(listDailyBattlePassMissionData, missionId);

    public MissionInfomation? GetOldDailyBattlePassMissionInfo(int missionId) => Find(listOldDailyBattlePassMissionData, missionId);

    public MissionInfomation? GetEventSVMissionInfo(int missionId) => Find(listEventSVMissions, missionId);

    /// <summary>In the first week that has it; easy before medium before hard.</summary>
    public MissionInfomation? GetWeeklyMissionInfo(int missionId) => listWeeklyBattlePassMission.SelectMany(week => week.All).FirstOrDefault(mission => mission.id == missionId);

    /// <summary>
    /// Walks the list from the start and stops at the first match; null when there is none, as in
    /// an empty list.
    /// </summary>
    private static MissionInfomation? Find(List<MissionInfomation> missions, int id) => missions.Find(mission => mission.id == id);

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        var ids = new HashSet<int>();
        // The cast gives the collection expression a type, which foreach cannot work out by
        // itself. The spreads put all missions into one array, so that a single set of ids covers
        // them.
        foreach (var mission in (MissionInfomation[])
            [
                .. ListStarterMissionData, .. ListDailyBattlePassMissionData, .. ListWeeklyBattlePassMission.SelectMany(week => week.All), .. ListEventSVMissions,
                .. MissionCatalogue.QuestDays().SelectMany(day => day),
            ])
        {
            // Add does two jobs: it remembers the id and gives false if the set already has it.
            // The first mission with an id passes and each later one is reported, so three with
            // the same id make two reports.
            flaws.Expect(ids.Add(mission.id), $"two missions have the id {mission.id}");
            // One message stands for three rules, so look at all three values when it appears.
            // DailyLoop starts at 1 and fails only when a design sets it to 0 or less.
            flaws.Expect(mission.valueTarget > 0 && mission.DailyLoop > 0 && mission.rewards.Count > 0, $"mission {mission.id}, {mission.type}, needs a target, a loop and a reward");
            flaws.Text(mission.nameTerm, $"mission {mission.type}");
            flaws.Goal(mission.descriptionTerm, mission.valueTarget, $"mission {mission.type}");
        }
        return flaws;
    }
}
