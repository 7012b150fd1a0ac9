using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the player's levels need and give, and how stamina comes back.</summary>
public class LevelUpInfo : DataAsset
{
    /// <summary>Who can hold less cannot pay for every flight.</summary>
    [Limits(10, 100_000_000)]
    public int baseStamina = 10;

    public int staminaIncreasePerLevel = 1;

    /// <summary>No bonus raises the stamina of a player above this.</summary>
    [Limits(10, 100_000_000)]
    public int maxStamina = 150;

    /// <summary>Seconds for one point of stamina.</summary>
    public int timeFor1Stamina = 300;

    /// <summary>Entry i belongs to level i + 1.</summary>
    public List<LevelInfo> levelInfos = [];

    /// <summary>What a player gets who reaches this level.</summary>
    /// <param name="mountType">The ship that the player began with.</param>
    public List<StackableItemData> GenerateLevelUpReward(int newLevel, IMountInfo.MountType mountType)
    {
        int left = newLevel - 2;
        if (left < 0 || left >= levelInfos.Count)
            return [];
        return levelInfos[left].rewards.ConvertAll(reward => new StackableItemData(reward.infoId switch
        {
            ItemInfo.ItemID.RandomSoultone => ItemInfo.RandomShipPart(),
            ItemInfo.ItemID.originalMountSoulStone => ItemInfo.ItemIdFromMountType(mountType),
            var id => id,
        }, reward.quantity));
    }
}

public class LevelInfo
{
    public int expNeededToNextLevel;

    [Good]
    public List<StackableItemData> rewards = [];
}
