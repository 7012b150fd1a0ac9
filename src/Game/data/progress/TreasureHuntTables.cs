using Cindertide.Engine;

namespace Cindertide.Game;

public enum TreasureHuntV2Difficulty
{
    Level_1,
    Level_2,
    Level_3,
    Level_4,
    Level_5,
    Level_6,
    Level_7,
}

/// <summary>The lands of the treasure hunt, how long a hunt takes, and where which land can appear.</summary>
public class TreasureHuntTables : DataAsset
{
    private List<TreasureHuntV2DifficultyRuleData> listRules = [];
    private List<TreasureHuntV2SlotRuleData> listSlotRules = [];
    private List<TreasureHuntV2LocationData> listLocations = [];

    public List<TreasureHuntV2DifficultyRuleData> ListRules => listRules;

    public List<TreasureHuntV2SlotRuleData> ListSlotRules => listSlotRules;

    public List<TreasureHuntV2LocationData> ListLocations => listLocations;
}

public class TreasureHuntV2DifficultyRuleData
{
    public TreasureHuntV2Difficulty Difficulty;

    /// <summary>Seconds.</summary>
    public ulong Duration;
}

/// <summary>One place of the map, from 1 on.</summary>
public class TreasureHuntV2SlotRuleData
{
    public int Slot;
    public List<TreasureHuntV2Difficulty> ListPossibleDifficulities = [];

    /// <summary>Of the player.</summary>
    public int RequiredLevel;
}

public class TreasureHuntV2LocationData
{
    /// <summary>Saves remember it: never reuse one, never remove one.</summary>
    public int ID;

    public TreasureHuntV2Difficulty Difficulty;
    public string Name = "";

    /// <summary>How it looks from afar.</summary>
    public Picture Isle;

    /// <summary>In the player's language.</summary>
    public string DisplayName => Terms.Get($"TreasureHuntV2/Isle_{ID}");

    /// <summary>Of its element, if it has only one.</summary>
    public string Palette => PoolLandElements is [var element] ? $"{element}" : "neutral";

    /// <summary>What the land can ask of the drones.</summary>
    public List<ICharacterController.Element> PoolLandElements = [];

    /// <summary>Whose soul stones it can give.</summary>
    public List<ICharacterController.Element> PoolShipParts = [];

    public TreasureHuntV2LocationRewardData Rewards = new();
}

public class TreasureHuntV2LocationRewardData
{
    public int Diamonds;
    public int Gold;
    public int ShipParts;
}

public partial class GameInformation
{
    public TreasureHuntTables treasureHuntV2Data => Assets.Load<TreasureHuntTables>("DataObject/TreasureHunt")!;

    public TreasureHuntInfo treasureHuntInfo => Assets.Load<TreasureHuntInfo>("DataObject/ShipHunt")!;
}
