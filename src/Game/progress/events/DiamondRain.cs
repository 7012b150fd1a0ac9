/*
 * Reads one percent from the event's settings and hands it to the base class through Percent.
 */
namespace Cindertide.Game;

/// <summary>Diamond Rain: packs of diamonds hold more.</summary>
public partial class MetaEvent_18_Data : PackBonusData
{
    public float percentDiamondBonus;

    public MetaEvent_18_Data() { }

    public MetaEvent_18_Data(WSEventData description) : base(description) { }

    protected override float Percent => percentDiamondBonus;

    /// <summary>
    /// Without settings to read, the percent held before stays.
    /// </summary>
    public override void InitDataFromJsonString() => percentDiamondBonus = ReadData<FireBase_MetaEvent_18_Value>()?.percentDiamondBonus ?? percentDiamondBonus;
}
