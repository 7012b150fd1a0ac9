/*
 * Finds the reward tables of eggs and chests by asset name in one folder. The properties go
 * through Table at each read and keep nothing here, while GetTimeBoxDesign loads another asset
 * type from the same folder, named after the enum member of the egg.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The reward tables of eggs, chests and boxes.</summary>
public class ListResourceInfo
{
    /// <summary>
    /// Ends with a slash because names are appended as they are: "WoodEgg" gives
    /// "DataObject/RewardCollect/WoodEgg".
    /// </summary>
    private const string Folder = "DataObject/RewardCollect/";

    public RewardCollectInfo shopNormalPetEggRewardInfo => Table("ShopNormalPetEgg");

    public RewardCollectInfo shopRarePetEggRewardInfo => Table("ShopRarePetEgg");

    public RewardCollectInfo shopEvent21EggRewardInfo => Table("ShopEventPetEgg");

    public RewardCollectInfo shopNormalEquipmentEggRewardInfo => Table("ShopNormalEquipmentEgg");

    public RewardCollectInfo shopRareEquipmentEggRewardInfo => Table("ShopRareEquipmentEgg");

    public RewardCollectInfo shopEvent21EquipmentEggRewardInfo => Table("ShopEventEquipmentEgg");

    public RewardCollectInfo woodEggRewardInfo => Table("WoodEgg");

    public RewardCollectInfo waterEggRewardInfo => Table("WaterEgg");

    public RewardCollectInfo fireEggRewardInfo => Table("FireEgg");

    public RewardCollectInfo legendaryPetEggRewardInfo => Table("LegendaryPetEgg");

    public RewardCollectInfo legendaryEquipmentEggRewardInfo => Table("LegendaryEquipmentEgg");

    /// <summary>
    /// Here the asset's own name ends in RewardInfo, unlike those of the eggs.
    /// </summary>
    public RewardCollectInfo shipShardChest1RewardInfo => Table("ShipShardChest1RewardInfo");

    public RewardCollectInfo event01ShipChestRewardInfo => Table("Event01ShipChestRewardInfo");

    /// <summary>Of the eggs and boxes that hatch; null for all else.</summary>
    public TimeBoxRewardSO? GetTimeBoxDesign(ItemInfo.ItemID eggId) => ItemInfo.IsItemTimeEggChest(eggId) ? Assets.Load<TimeBoxRewardSO>(Folder + eggId) : null;

    /// <summary>
    /// The "!" checks nothing at run time: a null from Load would reach the caller.
    /// </summary>
    private static RewardCollectInfo Table(string name) => Assets.Load<RewardCollectInfo>(Folder + name)!;
}
