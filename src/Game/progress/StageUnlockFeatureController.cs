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

    // Without a place of their own on the home screen.
    Gear,
    Merge_drones,
    Ship_skills,
    Kiln,
    Great_wheel,
    Super_bonus,
}

public class StageUnlockFeatureData
{
    /// <summary>The name wins over <see cref="featureType"/>.</summary>
    public string featureTypeString = "";

    public UnlockFeatureType featureType;

    /// <summary>Index of the story map.</summary>
    public int stage;

    /// <summary>Of the player.</summary>
    public int level;

    /// <summary>Brings name and type into step. An unknown name stands for no feature.</summary>
    public void InitString()
    {
        if (string.IsNullOrEmpty(featureTypeString))
            featureTypeString = featureType.ToString();
        featureType = Enum.TryParse(featureTypeString, out UnlockFeatureType type) ? type : UnlockFeatureType.None;
    }
}

/// <summary>
/// When each feature of the game opens to the player. What was reached under a table of the operators stays open, whatever
/// they set later.
/// </summary>
public partial class StageUnlockFeatureController : DataAsset
{
    // Of a feature that never opens: nobody reaches these.
    private const int NeverLevel = 100, NeverStage = 1000000;

    private const int MapsOfChapter = 5;

    /// <summary>A later line counts more.</summary>
    public List<StageUnlockFeatureData> defaultConfig = [];

    /// <summary>Of the operators; null until it was read.</summary>
    private List<StageUnlockFeatureData>? remoteConfig;

    public static StageUnlockFeatureController Instance => Assets.Load<StageUnlockFeatureController>("DataObject/UnlockFeatures")!;

    /// <summary>Null for a feature that stays closed.</summary>
    public StageUnlockFeatureData? GetFeatureData(UnlockFeatureType type)
    {
        bool IsMeant(StageUnlockFeatureData entry) => entry.featureType == type;
        return DataManager.Instance?.playerData?.unlockedFeatured?.Find(IsMeant) ?? remoteConfig?.FindLast(IsMeant) ?? defaultConfig.FindLast(IsMeant);
    }

    public int GetUnlockLevel(UnlockFeatureType type) => GetFeatureData(type)?.level ?? NeverLevel;

    public int GetUnlockStage(UnlockFeatureType type) => GetFeatureData(type)?.stage ?? NeverStage;

    /// <summary>False for a feature that operators have closed: nobody gets as far as what opens it.</summary>
    public bool CanOpen(UnlockFeatureType type) => GetUnlockStage(type) <= StoryModeData.TotalMaps && GetUnlockLevel(type) <= GameInformation.instance.maxLevel;

    public bool IsUnlocked(UnlockFeatureType type) =>
        GetFeatureData(type) is { } entry && DataManager.Instance.storyModeData.currentMap >= entry.stage && DataManager.Instance.playerData.level >= entry.level;

    /// <summary>The player has just come to what opens the feature: the map, or the level where no map is named.</summary>
    public bool IsExactStageOrLevel(UnlockFeatureType type) => GetFeatureData(type) switch
    {
        { stage: not 0 and var stage } => DataManager.Instance.storyModeData.currentMap == stage,
        { level: not 0 and var level } => DataManager.Instance.playerData.level == level,
        _ => false,
    };

    /// <summary>One thing at a time: each battle opens one at most, and after a boss the new ship is enough.</summary>
    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        foreach (var feature in Enum.GetValues<UnlockFeatureType>())
            flaws.Expect(feature == UnlockFeatureType.None || defaultConfig.Exists(entry => entry.featureType == feature), $"{feature} has no line: it never opens");
        // The gift of the day comes with the next start of the game.
        var opened = defaultConfig.FindAll(entry => entry.stage > 0 && entry.featureType != UnlockFeatureType.Popup_login_reward);
        foreach (var entry in opened)
        {
            flaws.Expect(entry.stage % MapsOfChapter != 0, $"{entry.featureType} opens after a boss");
            flaws.Expect(opened.Find(other => other.stage == entry.stage) == entry, $"{entry.featureType} opens together with something else");
        }
        return flaws;
    }

    /// <summary>Takes the operators' table, if it is not in force yet. Needs the save.</summary>
    public void CheckToGetRemoteConfig()
    {
        if (remoteConfig != null || RemoteTables.Read<List<StageUnlockFeatureData>>(FirebaseRemoteConfigKey.kUnlockFeatureData) is not { } entries)
            return;
        entries.ForEach(entry => entry.InitString());
        entries.RemoveAll(entry => entry.featureType == UnlockFeatureType.None);
        AuthorsTables.Change(this, table => table.remoteConfig = entries);
        var player = DataManager.Instance.playerData;
        int map = DataManager.Instance.storyModeData.currentMap;
        foreach (var entry in entries)
        {
            if (entry.level != 0 && player.level >= entry.level || entry.stage != 0 && map >= entry.stage)
                player.AddNewFeatureUnlocked(entry.featureType, entry.stage, entry.level);
        }
    }
}
