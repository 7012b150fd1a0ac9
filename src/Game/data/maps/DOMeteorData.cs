using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The looks of plain meteors. A shower takes one of them for each stone.</summary>
public class DOMeteorData : DataAsset
{
    public const string PATH_FILE = "DataObject/Monster/DOMeteorData";

    public List<MeteorData> arrMeteorData = [];

    public static DOMeteorData Instance => Assets.Load<DOMeteorData>(PATH_FILE)!;
}

public class MeteorData
{
    public Picture sprite;
    public float scale = 1;

    /// <summary>Of the hit points that the wave gives.</summary>
    public float hpRatio = 1;
}
