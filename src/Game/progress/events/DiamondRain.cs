namespace Cindertide.Game;

/// <summary>Diamond Rain: packs of diamonds hold more.</summary>
public partial class MetaEvent_18_Data : PackBonusData
{
    public float percentDiamondBonus;

    public MetaEvent_18_Data() { }

    public MetaEvent_18_Data(WSEventData description) : base(description) { }

    /// <summary>Of a pack that holds so many as a rule.</summary>
    public static int DiamondsOf(int amount) => DataManager.Instance.metaEvent_18_Data is { IsEventActive: true } rain
        ? Constant.ConvertFloatToIntCheckMax(MathF.Ceiling((100 + rain.percentDiamondBonus) * amount / 100)) : amount;

    protected override float Percent => percentDiamondBonus;

    public override void InitDataFromJsonString() => percentDiamondBonus = ReadData<FireBase_MetaEvent_18_Value>()?.percentDiamondBonus ?? percentDiamondBonus;
}
