using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How screens tell that a map has rules of its own.</summary>
public sealed class UIMapInfo
{
    public MapInfo.StyleMap typeMap;
    public Picture? spriteAvatar;
    public string descriptionTerm = "";

    public string description => descriptionTerm == "" ? "" : Terms.Get(descriptionTerm);
}

public sealed class UIMapInfo_Data : DataAsset
{
    public const string PATH_FILE = "DataObject/MapSetting/UIMapInfo";

    public List<UIMapInfo> listUIMapInfo = [];

    /// <summary>Null for one without a line in the table.</summary>
    public UIMapInfo? GetUIMapInfo(MapInfo.StyleMap style) => listUIMapInfo.Find(info => info.typeMap == style);
}

/// <summary>A chapter of the story as lists show it.</summary>
public sealed class UIStageInfo
{
    public int stageIndex;
    public Picture? spriteStageAvatar;

    public string stageName => GameInformation.instance.mapStoryModeInfo.listStageInfo.ElementAtOrDefault(stageIndex)?.myName ?? "";
}

public sealed class UIStageInfo_Data : DataAsset
{
    public const string PATH_FILE = "DataObject/MapSetting/UIStageInfo";

    /// <summary>A place can be left empty.</summary>
    public List<UIStageInfo?> listStageInfo = [];

    /// <summary>Null for one without a line in the table.</summary>
    public UIStageInfo? GetStageInfoByIndex(int stageIndex) => listStageInfo.Find(info => info?.stageIndex == stageIndex);
}

public partial class GameInformation
{
    public UIMapInfo_Data mapInfoData => Assets.Load<UIMapInfo_Data>(UIMapInfo_Data.PATH_FILE)!;

    public UIStageInfo_Data stageInfoData => Assets.Load<UIStageInfo_Data>(UIStageInfo_Data.PATH_FILE)!;
}
