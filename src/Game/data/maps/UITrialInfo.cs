using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How screens tell that a map is harder than its enemies alone.</summary>
public sealed class UITrialInfo
{
    public enum TrialType
    {
        ArmoredMonster,
        ElementalIncrease,
        ResistanceFreeze,
        ResistancePoison,
    }

    public TrialType trialType;
    public Picture? spriteAvatar;

    public string description => Terms.Get($"Dungeons/Trial_{trialType}_Description");
}

public sealed class UITrialInfo_Data : DataAsset
{
    public const string PATH_FILE = "DataObject/MapSetting/UITrialInfo";

    public List<UITrialInfo> listUITrialInfo = [];

    /// <summary>Null for one without a line in the table.</summary>
    public UITrialInfo? GetUITrialInfo(UITrialInfo.TrialType type) => listUITrialInfo.Find(trial => trial.trialType == type);

    /// <summary>Those of a map, always in the same order.</summary>
    public List<UITrialInfo> Of(MapInfo map)
    {
        (UITrialInfo.TrialType Type, bool IsSet)[] rules =
        [
            (UITrialInfo.TrialType.ArmoredMonster, map.armoredMonster),
            (UITrialInfo.TrialType.ElementalIncrease, map.boostElemental),
            (UITrialInfo.TrialType.ResistanceFreeze, map.increaseResistanceCold),
            (UITrialInfo.TrialType.ResistancePoison, map.increasePoisonResistance),
        ];
        return [.. rules.Where(rule => rule.IsSet).Select(rule => GetUITrialInfo(rule.Type)).OfType<UITrialInfo>()];
    }
}

public partial class GameInformation
{
    public UITrialInfo_Data trialInfoData => Assets.Load<UITrialInfo_Data>(UITrialInfo_Data.PATH_FILE)!;
}
