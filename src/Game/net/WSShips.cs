namespace Cindertide.Game.Drovemark;

// What the operations on ships answer. Balances are those after the operation.

public class WSSummonMountResponse : WSBaseDataResponse
{
    public int soulStone;
    public int gold;
}

public class WSEvolveMountResponse : WSBaseDataResponse
{
    public int levelEvolution;
    public int gold;
    public int soulStone;
    public int genericShipPart;
}

public class WSUpgradeMountSkillResponse : WSBaseDataResponse
{
    public int soulStone;

    /// <summary>The ship's own list, with the skill raised.</summary>
    public List<int> levelSkills;

    public int gold;
}
