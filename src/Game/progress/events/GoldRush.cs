namespace Cindertide.Game;

/// <summary>Gold Rush: packs of gold hold more.</summary>
public partial class MetaEvent_19_Data : IEventData
{
    public float percentGoldBonus;

    public MetaEvent_19_Data() { }

    public MetaEvent_19_Data(WSEventData description) : base(description) { }

    public override void InitDataFromJsonString() => percentGoldBonus = ReadData<FireBase_MetaEvent_19_Value>()?.percentGoldBonus ?? percentGoldBonus;
}
