namespace Cindertide.Game;

public class SellPetResult : SquadResult<SellPetResult.Status>
{
    public enum Status
    {
        Unknown,
        PetIsBeingLocked,
        Successful,
        ErrorFromServer,
    }
}

public class LevelingPetResult
{
    public enum Status
    {
        Unknown,
        Successful,
        ErrorFromServer,
        NotEnoughGold,
        NotEnoughPetSacrifice,
        PetSacrificeIsBeingEquipped,
        PetSacrificeIsBeingLocked,
        CanEvolve,
        MaxLevel,
    }

    public Status status;
    public int newLevel;
    public int newExp;
    public int goldNeedToLeveling;
}

public class EvolvePetResult
{
    public enum Status
    {
        Unknown,
        Successful,
        ErrorFromServer,
        NotEnoughGold,
        CanNotEvolve,
        NotEnoughPetSacrifice,
        PetSacrificeIsBeingEquipped,
        PetSacrificeIsBeingLocked,
        PetSacrificeIsNotEqualLevelEvolution,
    }

    public Status status;
    public int newLevel;
    public int newLevelEvolution;
    public int newLevelCap;
    public List<PassiveSkillDetail> listPassiveSkillUnlocked;
    public WSError? error;
}

public class UpgradePassiveSkillPetResult
{
    public enum Status
    {
        Unknown,
        Successful,
        NotEnoughGold,
        ErrorFromServer,
        IndexSkillIsWrong,
        IndexSkillIsMax,
        IndexSkillIsNotUnlocked,
        PassiveSkillIsNull,
        NotEnoughPetSacrifice,
        PetSacrificeIsBeingEquipped,
        PetSacrificeIsBeingLocked,
        PetSacrificeIsNotSameType,
    }

    public Status status;
    public int newLevel;
    public WSError? error;

    public void Init(Status status, int newLevel, WSError? error)
    {
        this.status = status;
        this.newLevel = newLevel;
        this.error = error;
    }
}

public class RerollPassiveSkillPetResult : SquadResult<RerollPassiveSkillPetResult.Status>
{
    public enum Status
    {
        Unknown,
        Successful,
        NotEnoughDiamond,
        ErrorFromServer,
        IndexSkillIsWrong,
        NotEnoughPetSacrifice,
        PassiveSkillIsNull,
        PetSacrificeIsBeingEquipped,
        PetSacrificeIsBeingLocked,
        PetSacrificeIsNotSameType,
    }
}
