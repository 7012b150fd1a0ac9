/*
 * Carries the outcome of feeding, evolving, summoning or upgrading a ship to the callback that
 * waits for it. A result is created empty and then filled, for the classes shown with fields by
 * one call of Init. Unknown comes first in each status enum, so a result that was not filled reads
 * as Unknown.
 */
namespace Cindertide.Game;

public class FeedMountResult
{
    public enum Status
    {
        Unknown,
        NotEnoughSoulStone,
        NotEnoughGold,
        NotBeSummonedYet,
        MaxLevel,
        Successful,
        ErrorFromServer,
    }

    public Status status;
    public int newLevel;
    public int newExp;
    public WSError? error;

    /// <summary>
    /// The level and the exp are neighbouring ints, so swapped arguments would still compile.
    /// </summary>
    public void Init(Status status, int newLevel, int newExp, WSError? error)
    {
        this.status = status;
        this.newLevel = newLevel;
        this.newExp = newExp;
        this.error = error;
    }
}

public class EvolveMountResult
{
    public enum Status
    {
        Unknown,
        Successful,
        ErrorFromServer,
        NotEnoughSoulStone,
        NotEnoughGold,
        NotEnoughDiamond,
        NotBeSummonedYet,
        MaxLevelEvolution,
        NotEnoughElementShard,
    }

    public Status status;
    public int newLevelEvolution;
    public float newAtkPower;
    public float newLevelCap;
    public List<PassiveSkillDetail>? listPassiveSkillUnlocked;
    public List<BonusEffectDetail>? listBonusEffectUnlocked;
    public WSError? error;

    public void Init(Status status, int newLevelEvolution, float newAtkPower, List<PassiveSkillDetail>? listPassiveSkillUnlocked,
        List<BonusEffectDetail>? listBonusEffectUnlocked, float newLevelCap, WSError? error)
    {
        this.status = status;
        this.newLevelEvolution = newLevelEvolution;
        this.newAtkPower = newAtkPower;
        this.listPassiveSkillUnlocked = listPassiveSkillUnlocked;
        this.listBonusEffectUnlocked = listBonusEffectUnlocked;
        this.newLevelCap = newLevelCap;
        this.error = error;
    }
}

public class SummonMountResult : SquadResult<SummonMountResult.Status>
{
    public enum Status
    {
        Unknown,
        Successfull,
        ErrorFromServer,
        NotEnoughSoulStone,
        NotEnoughGold,
        HasSummoned,
    }
}

/// <summary>Why a ship's skill can or cannot be raised.</summary>
public enum UpgradeSkillMountStatus
{
    Unknown,
    Successful,
    ErrorFromServer,
    NotBeSummonedYet,
    NotEnoughGold,
    NotEnoughSoulStone,
    /// <summary>
    /// Stands for a null skill as well as for one that is not in the ship's list.
    /// </summary>
    IndexSkillIsWrong,
    /// <summary>
    /// Also given when the price lookup returns a negative number.
    /// </summary>
    IndexSkillIsMax,
    IndexSkillIsNotUnlocked,
    /// <summary>
    /// The ship has no skills of the asked kind at all; a null argument alone does not lead here.
    /// </summary>
    SkillIsNull,
}

public abstract class UpgradeSkillMountResult
{
    public UpgradeSkillMountStatus status;
    /// <summary>
    /// It is -1 when the check finds no usable skill, and the level aimed at when only soul stones
    /// or gold are short.
    /// </summary>
    public int newLevel;
    public WSError? error;

    /// <summary>
    /// A method and not a constructor, because the new() constraint in MountDetail can only create
    /// a result without arguments.
    /// </summary>
    public void Init(UpgradeSkillMountStatus status, int newLevel, WSError? error)
    {
        this.status = status;
        this.newLevel = newLevel;
        this.error = error;
    }
}

public class UpgradePassiveSkillMountResult : UpgradeSkillMountResult;

public class UpgradeActiveSkillMountResult : UpgradeSkillMountResult;
