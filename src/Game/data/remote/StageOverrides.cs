using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the operators can change for single stages of the battle, for coins and for gold packs.</summary>
public static class StageOverrides
{
    /// <summary>Null where the map keeps its own curve.</summary>
    public static HpCurve? OfStoryMap(int map) => HpCurve.Parse(RemoteTables.Get<List<CustomStoryModeData>>(FirebaseRemoteConfigKey.kCustomStoryModeData).Find(row => row.StageId == map)?.HpLevel);

    /// <summary>Null where the extra stage keeps its own curve.</summary>
    public static HpCurve? OfExtraStage(int map, int extraStage) =>
        HpCurve.Parse(RemoteTables.Get<List<CustomExtraStageData>>(FirebaseRemoteConfigKey.kCustomBonusStageData).Find(row => row.MapIndex == map && row.ExtraStageIndex == extraStage)?.HpLevel);

    /// <summary>Enemies are tougher while the wheel makes ships stronger. Null outside the ranges.</summary>
    public static float? HpScaleWithWheel(int map) =>
        RemoteTables.Get<List<CustomStoryMultiHpScale>>(FirebaseRemoteConfigKey.kCustomStoryModeMultiHpScaleGachawheel).Find(row => row.fromStage <= map && map <= row.toStage)?.ratio;

    /// <summary>When the magic chests of a map's stage come; null where the stage keeps its own time.</summary>
    public static RandomValue? MagicChestTime(int map, int stage)
    {
        var range = RemoteTables.Get<CustomTimeSummonMagicChest>(FirebaseRemoteConfigKey.kCustomTimeMGChestStory).MGChest.Find(chest => chest.from <= map && map <= chest.to)?.GetMagicChestAt(stage);
        return range is { min: not 0, max: not 0 } ? range : null;
    }

    /// <summary>The gold of a coin pickup; null where the coin keeps its own.</summary>
    public static int? GoldOfCoin(string itemId)
    {
        foreach (var row in RemoteTables.Get<List<CustomCoinDropConfig>>(FirebaseRemoteConfigKey.kCoinDropConfig))
        {
            if (row.ItemId == itemId)
                return (int?)row.GoldBonus;
        }
        return null;
    }

    /// <summary>Null where the pack keeps its own growth.</summary>
    public static string? GrowthOfGoldPack(int packageId) => RemoteTables.Get<List<CustomCashShopInfo>>(FirebaseRemoteConfigKey.kCashShopInfoOffset).Find(row => row.packageId == packageId)?.offset;
}

/// <summary>Hit-point levels from the first wave on: "min;max;k".</summary>
public readonly record struct HpCurve(int Min, int Max, float K)
{
    public static HpCurve? Parse(string? text)
    {
        string[] parts = (text ?? "").Split(';');
        return parts.Length >= 3 && int.TryParse(parts[0], CultureInfo.InvariantCulture, out int min) && int.TryParse(parts[1], CultureInfo.InvariantCulture, out int max)
            && float.TryParse(parts[2], CultureInfo.InvariantCulture, out float k)
            ? new(min, max, k)
            : null;
    }
}

public class CustomTimeSummonMagicChest
{
    public List<MgChest> MGChest = [];
}

/// <summary>Times of the magic chests for a range of maps: "min;max" for each stage, joined by "#".</summary>
public class MgChest
{
    public int from;
    public int to;
    public string value = "";

    public RandomValue GetMagicChestAt(int stage)
    {
        string[] stages = value.Split('#');
        if (value == "")
            return new();
        if (stage < 0 || stage >= stages.Length)
        {
            World.Current.Log.Error($"CUSTOM MAGIC chest do not cotain for stage : {stage}");
            return new();
        }
        string[] range = stages[stage].Split(';');
        return range.Length < 2 ? new() : new(DataHelper.ReadInt(range[0]), DataHelper.ReadInt(range[1]));
    }
}

public class CustomCoinDropConfig
{
    [PathOf<Template>("battle/items/")]
    public string ItemId = "";
    public float GoldBonus;
}

public class CustomCashShopInfo
{
    public int packageId;

    [Growth]
    public string offset = "";
}

public class CustomStoryModeData
{
    public int StageId;
    public string HpLevel = "";
}

public class CustomStoryMultiHpScale
{
    public int fromStage;
    public int toStage;
    public float ratio;
}

public class CustomExtraStageData
{
    public int MapIndex;
    public int ExtraStageIndex;
    public string HpLevel = "";
}
