namespace Cindertide.Game.Drovemark;

// What the operations on drones answer. Balances are those after the operation.

public class WSGetGlimmerDexResponse : WSBaseDataResponse
{
    public List<IPetInfo.PetType> glimmerdex = [];
}

public class WSLockPet : WSBaseDataResponse
{
    public bool isLocked;
}

public class WSSummonPet : WSBaseDataResponse
{
    public WSPetDetail? pet;
}

public class WSExtendPetSlot : WSBaseDataResponse
{
    public BasicSlotInfo basicSlotPetInfo;
    public int gold;
    public int diamond;
}

public class WSLevelingPetResponse : WSBaseDataResponse
{
    public int level;
    public int exp;
    public int gold;
}

public class WSEvolvePetResponse : WSBaseDataResponse
{
    public int level;
    public int levelEvolution;
    public int gold;

    /// <summary>Null when the drone knows all that it can learn.</summary>
    public WSPassiveSkillDetail? newPassiveSkill;
}

public class WSUpgradePassiveSkillPetResponse : WSBaseDataResponse
{
    public int level;
    public int gold;
}

public class WSRerollPassiveSkillPetResponse : WSBaseDataResponse
{
    /// <summary>One for each skill that was given up, in the order of the request.</summary>
    public List<IPassiveSkillInfo.Type> listPassiveSkillAfterRerolling = [];

    public int diamond;
}
