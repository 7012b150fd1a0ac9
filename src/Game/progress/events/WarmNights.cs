namespace Cindertide.Game;

/// <summary>Warm Nights: to open an egg before its time costs less.</summary>
public partial class MetaEvent_13_Data : IEventData
{
    public float percentDiscount;

    public MetaEvent_13_Data() { }

    public MetaEvent_13_Data(WSEventData description) : base(description) { }

    /// <summary>What is left of a price now, as a fraction: exact, as prices are rounded up.</summary>
    public static decimal Share => DataManager.Instance.metaEvent_13_Data is { IsEventActive: true } nights ? 1 - (decimal)Math.Clamp(nights.percentDiscount, 0, 100) / 100 : 1;

    public override string Headline => FormattableString.Invariant($"−{percentDiscount:0}%");

    public override void InitDataFromJsonString() => percentDiscount = ReadData<FireBase_MetaEvent_13_Value>()?.percentDiscount ?? percentDiscount;
}
