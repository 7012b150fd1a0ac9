namespace Cindertide.Game;

/// <summary>
/// Red Carpet, Fuel Fair, Second Helpings: each moves one number of the game by some percent. The save keeps none of them, and no calendar has them.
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

    /// <summary>0 while it does not run.</summary>
    public static float PercentOf(Type type) => DataManager.Instance.GetAvailableMetaEventWithType(type) is PercentEventData running ? running.Percent : 0;

    public override void InitDataFromJsonString() => settings = ReadData<PercentEventValue>() ?? new();
}

/// <summary>The text of each holds one of these.</summary>
public sealed class PercentEventValue : FireBase_Event_Value
{
    public float percentVipPointBonus, percentDiamondDecrease, percentEXPReceivedInLevelingIncrease;
}
