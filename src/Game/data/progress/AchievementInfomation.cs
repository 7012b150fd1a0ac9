/*
 * Holds the designs of achievements and the catalogue that finds them by id. DOListAchievement
 * keeps two lists: the one in force, which GetAchievementInfo and Problems read and
 * UpdateAchivement replaces, and the full one, which UpdateAchivement leaves alone. An achievement
 * can carry further achievements as the steps of a sequence.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What an achievement counts.</summary>
public enum AchievementValueType
{
    /// <summary>
    /// PlayLeagueIn1Day is 0, so a type that is left unset reads as this one.
    /// </summary>
    PlayLeagueIn1Day, LoginContinuous, FriendsNumber, RollLuckyWheel, Hatch24HoursEgg, Hatch12HoursEgg, HatchEgg, IAP, ClearToT,
    Top10TourTheSky, Top10FireFlies, Pombrel100Level, Pombrel5Stars, PombrelMaxSkill, Pet5Stars, PetMaxSkill, SellPet5Stars,
    ExpandPetInventory, GlimmerDex, UpEquipmentTo12, KillBossWithoutPet, KillBossIn1Game, ClearMapStory, KillBossWithoutEquipment,
    Get9999Score, Get4999Score, KillBossWithoutSpecialSkill, DontKillChest, EatDoubleGunConinuously, TrihueSwitchElement,
    GulperEatBullet, KillBossWith2Beakling, KillThornbackWith2Shardram, KillBossWith2Bulktusk, UsePetCoinDrakeCreateCoin,
    UsePetDuskhartKillBoss, Hatch3HoursEgg, Hatch8HoursEgg, Pombrel25Level, Pombrel60Level, Pombrel200Level, Pombrel300Level,
    Pombrel400Level, EvolveShip, Pombrel10Stars, Pombrel15Stars, Pombrel20Stars,
}

/// <summary>The design of one achievement, or of one step of a sequence of them.</summary>
public class AchievementInfomation : DataAsset
{
    public int id;
    public string nameTerm = "";
    public string descriptionTerm = "";
    public AchievementValueType type;
    public int valueTarget;
    public List<MissionRewardInfo> rewards = [];
    public bool isSequence;
    /// <summary>
    /// Problems checks these whatever isSequence says, and of each step only the target.
    /// </summary>
    public List<AchievementInfomation> sequenceTask = [];
}

/// <summary>The achievement catalogue.</summary>
public class DOListAchievement : DataAsset
{
    public const string PATH_FILE = "DataObject/Achievement/List Achievement Data";

    private readonly List<AchievementInfomation> allListAchievementData = [];
    private List<AchievementInfomation> listAchievementData = [];

    public DOListAchievement()
    {
    }

    public DOListAchievement(List<AchievementInfomation> achievements)
    {
        // The list in force is the caller's own, the full one a copy, so adding to one does not
        // change the other. Both share the same achievement objects.
        listAchievementData = achievements;
        allListAchievementData = [.. achievements];
    }

    public static DOListAchievement Instance => Assets.Load<DOListAchievement>(PATH_FILE)!;

    public List<AchievementInfomation> ListAchievementData => listAchievementData;

    public List<AchievementInfomation> AllListAchievementData => allListAchievementData;

    /// <summary>Puts another list in force for the rest of the run.</summary>
    public void UpdateAchivement(List<AchievementInfomation> list) => listAchievementData = list;

    /// <summary>
    /// Looks through the top level of the list in force, not into sequenceTask. Null when no id
    /// fits, the first when several do.
    /// </summary>
    public AchievementInfomation? GetAchievementInfo(int id) => listAchievementData.Find(achievement => achievement.id == id);

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        foreach (var achievement in ListAchievementData)
        {
            flaws.Text(achievement.nameTerm, $"achievement {achievement.type}");
            flaws.Goal(achievement.descriptionTerm, achievement.valueTarget, $"achievement {achievement.type}");
            int[] targets = [.. achievement.sequenceTask.Select(step => step.valueTarget)];
            // Distinct drops repeats and Order sorts, so only strictly rising targets come out
            // unchanged: 5, 10, 20 passes, while 5, 10, 10 shrinks to 5, 10 and is reported. An
            // empty sequence passes.
            flaws.Expect(targets.SequenceEqual(targets.Distinct().Order()), $"the targets of achievement {achievement.type} must rise");
        }
        return flaws;
    }
}
