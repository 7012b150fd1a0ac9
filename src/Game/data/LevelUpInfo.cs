using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the player's levels need and give, and how stamina comes back.</summary>
public class LevelUpInfo : DataAsset
{
    public int baseStamina = 10;
    public int staminaIncreasePerLevel = 1;

    /// <summary>No bonus raises the stamina of a player above this.</summary>
    public int maxStamina = 150;

    /// <summary>Seconds for one point of stamina.</summary>
    public int timeFor1Stamina = 300;

    /// <summary>Entry i belongs to level i + 1.</summary>
    public List<LevelInfo> levelInfos = [];
}

public class LevelInfo
{
    public int expNeededToNextLevel;
    public List<StackableItemData> rewards = [];
}
