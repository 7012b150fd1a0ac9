namespace Cindertide.Game;

/// <summary>The great wheel.</summary>
public partial class MetaEvent_GachaWheelData : SeasonalEventData
{
    public MetaEvent_GachaWheelData() { }

    public MetaEvent_GachaWheelData(WSEventData description) : base(description) { }
}
