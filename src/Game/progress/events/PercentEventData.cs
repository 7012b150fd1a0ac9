namespace Cindertide.Game;

/// <summary>
/// Red Carpet, Fuel Fair, Second Helpings: each moves one number of the game by some percent. The save keeps none of them.
/// </summary>
public sealed class PercentEventData : IEventData
{
    private PercentEventValue settings = new();

    public PercentEventData(WSEventData description) : base(description) { }

    public float Percent => myType switch
    {
        Type.MetaEvent_00 => settings.percentVipPointBonus,
        Type.MetaEvent_03 => settings.percentDiamondDecrease,
        Type.MetaEvent_09 => settings.percentEXPReceivedInLevelingIncrease,
        _ => 0,
    };

    public override string Headline => myType == Type.MetaEvent_03 ? FormattableString.Invariant($"−{Percent:0}%") : FormattableString.Invariant($"+{Percent:0}%");

    /// <summary>0 while it does not run.</summary>
    public static float PercentOf(Type type) => DataManager.Instance.GetAvailableMetaEventWithType(type) is PercentEventData { IsEventActive: true } running ? running.Percent : 0;

    /// <summary>What comes with a pack, with the VIP points that Red Carpet adds.</summary>
    public static List<WSRewardData> WithMorePoints(List<WSRewardData> goods) => PercentOf(Type.MetaEvent_00) is > 0 and var percent
        ? goods.ConvertAll(good => good.item is { infoId: ItemInfo.ItemID.vipPoint, quantity: var points } ? new(ItemInfo.ItemID.vipPoint, (int)MathF.Ceiling((100 + percent) * points / 100)) : good)
        : goods;

    /// <summary>What fuel of any kind costs now.</summary>
    public static int PriceOfFuel(int diamonds) => (int)MathF.Ceiling((100 - Math.Clamp(PercentOf(Type.MetaEvent_03), 0, 100)) * diamonds / 100);

    public override void InitDataFromJsonString() => settings = ReadData<PercentEventValue>() ?? new();
}

/// <summary>The text of each holds one of these.</summary>
public sealed class PercentEventValue : FireBase_Event_Value
{
    public float percentVipPointBonus, percentDiamondDecrease, percentEXPReceivedInLevelingIncrease;
}
