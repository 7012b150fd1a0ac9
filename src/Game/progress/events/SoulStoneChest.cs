namespace Cindertide.Game;

/// <summary>One of the two chests of soul stones that the shop sells.</summary>
public partial class MetaEvent_ShipShardChest : IEventData
{
    public bool isForever;

    // In diamonds. An old price of 0 is none.
    public int buyX1Price, buyX10Price, buyX1OldPrice, buyX10OldPrice;

    /// <summary>The map of the story from which it is sold.</summary>
    public int stageUnlock;

    public MetaEvent_ShipShardChest() { }

    public MetaEvent_ShipShardChest(WSEventData description) : base(description) { }

    public override bool hasStarted => isForever || base.hasStarted;

    public override bool isStillActive => isForever || base.isStillActive;

    public override bool IsEventUnlocked => DataManager.Instance.storyModeData.currentMap >= stageUnlock;

    /// <summary>The shop has it.</summary>
    public bool canShow => IsEventUnlocked && hasStarted && isStillActive;

    public override void InitDataFromJsonString()
    {
        if (ReadData<FireBase_MetaEvent_ShipShardChest>() is not { } settings)
            return;
        (isForever, stageUnlock) = (settings.isForever == 1, settings.stageUnlock);
        (buyX1Price, buyX10Price, buyX1OldPrice, buyX10OldPrice) = (settings.buyX1Price, settings.buyX10Price, settings.buyX1_OldPrice, settings.buyX10_OldPrice);
    }
}
