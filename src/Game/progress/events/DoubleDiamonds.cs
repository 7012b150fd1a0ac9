namespace Cindertide.Game;

/// <summary>The first purchase of each diamond pack counts twice. Operators switch it on and off; it knows no dates.</summary>
public partial class MetaEvent_DoubleFirstBuyDiamond : IEventData
{
    public List<string> boughtPack = [];

    /// <summary>1 for on.</summary>
    public int isActive;

    public MetaEvent_DoubleFirstBuyDiamond() { }

    public MetaEvent_DoubleFirstBuyDiamond(WSEventData description) : base(description) { }

    public override bool hasStarted => true;

    public override bool isStillActive => true;

    public override bool IsEventUnlocked => isActive == 1;

    public bool CanBuyX2(string packId) => !boughtPack.Contains(packId);

    public void BoughtPack(string packId)
    {
        if (CanBuyX2(packId))
            boughtPack.Add(packId);
    }

    public override void InitDataFromJsonString() => isActive = ReadData<FireBase_MetaEvent_DoubleFirstBuyDiamond_Value>()?.isActive ?? isActive;
}
