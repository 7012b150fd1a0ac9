using Cindertide.Engine;

namespace Cindertide.Game;

public enum UnlockFeatureType
{
    None,
    Banner,
    Gold_collected_bonus,
    Tutorial_upgrade_ship,
    Tutorial_equip_drone,
    Popup_login_reward,
    Monthly_card_icon,
    Fs_ad,
    Starter_mission,
    League,
    Special_offer_icon,
    Special_offer_popup,
    Piggy_icon,
    Rating,
    Battle_pass,
    Chapter_pack_popup,
    Piggy_popup,
    Event,
    Data_backup,
    Lucky_wheel,
    Patrol,
    Treasure_hunt,
    Dungeon,
    Tower_of_trial,
    Video_reward_box,
    Fortune_tree,
    Banner_update,
    Tutorial_IncreaseDmg,
    Tutorial_DecreaseDmg,
    ChestExtraMap,
    Event_SubmarineVolcano,
}

public class StageUnlockFeatureData
{
    /// <summary>The name wins over <see cref="featureType"/>.</summary>
    public string featureTypeString;

    public UnlockFeatureType featureType;

    /// <summary>Index of the story map.</summary>
    public int stage;

    /// <summary>Of the player.</summary>
    public int level;
}

/// <summary>When each feature of the game opens to the player.</summary>
public partial class StageUnlockFeatureController : DataAsset
{
    /// <summary>The stage of a feature that never opens.</summary>
    private const int never = 1000000;

    public List<StageUnlockFeatureData> defaultConfig = [];

    public static StageUnlockFeatureController Instance => Assets.Load<StageUnlockFeatureController>("DataObject/UnlockFeatures");

    public int GetUnlockStage(UnlockFeatureType type) => defaultConfig.Find(entry => entry.featureType == type)?.stage ?? never;

    public bool IsUnlocked(UnlockFeatureType type) =>
        defaultConfig.Find(entry => entry.featureType == type) is { } entry
        && DataManager.Instance.storyModeData.currentMap >= entry.stage && DataManager.Instance.playerData.level >= entry.level;
}
