namespace Cindertide.Game;

/// <summary>Gold Rush: packs of gold hold more.</summary>
public partial class MetaEvent_19_Data : PackBonusData
{
    public float percentGoldBonus;

    public MetaEvent_19_Data() { }

    public MetaEvent_19_Data(WSEventData description) : base(description) { }

    /// <summary>Of a pack that holds so much as a rule.</summary>
    public static int GoldOf(int amount) => DataManager.Instance.metaEvent_19_Data is { IsEventActive: true } rush
        ? Constant.ConvertFloatToIntCheckMax(MathF.Round((100 + rush.percentGoldBonus) * amount / 100)) : amount;

    protected override float Percent => percentGoldBonus;

    public override void InitDataFromJsonString() => percentGoldBonus = ReadData<FireBase_MetaEvent_19_Value>()?.percentGoldBonus ?? percentGoldBonus;
}
