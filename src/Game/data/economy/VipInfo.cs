using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The levels of the VIP programme; entry 0 is for players without VIP.</summary>
public class VipInfo : DataAsset
{
    [Filled]
    public List<VipLevelInfo> levels = [];

    public bool isVipLevelMaxed(int level) => level >= levels.Count - 1;

    /// <summary>Null past the last level.</summary>
    public VipLevelInfo? GetVipInfoForLevel(int vipLevel) => levels.ElementAtOrDefault(vipLevel);

    /// <summary>-1 when no level has it.</summary>
    public int FindFirstVipLevelWithFreeVideoRewardBox() => levels.FindIndex(level => level.isAutoOpenVideoReward);

    public int FindNextVipLevelInfoWithFreeReviveBonus(int currentVipLevel) =>
        levels.FindIndex(currentVipLevel, level => level.freeReviveBonus > levels[currentVipLevel].freeReviveBonus);
}

public class VipLevelInfo
{
    /// <summary>Points that reach this level.</summary>
    public int vipPoint;

    public int staminaLimitBonus;

    /// <summary>Places that saves of older games have from it. No level lets more eggs hatch today.</summary>
    public int hatchEggSlotBonus;

    public int freeReviveBonus;
    public int inventoryLimitBonus;
    public int shipDungeonV2LimitBonus;

    /// <summary>Boxes that ask for a video open without it, so many a day; -1 for all.</summary>
    public bool isAutoOpenVideoReward;

    public int numAutoOpenVideoRewardDaily = -1;

    /// <summary>Once.</summary>
    [Good]
    public List<StackableItemData> gift = [];

    /// <summary>Percent.</summary>
    public int increaseShipAndDroneDmg;

    public int receiveSpecialSkillDaily;
    public int receiveGoldDaily;
    public int receiveDiamondDaily;
    public int addBattleHP;
}
