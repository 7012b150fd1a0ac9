namespace Cindertide.Game;

public class StackableItemNum
{
    public ItemInfo.ItemID itemId;
    public int quantity;

    public StackableItemNum()
    {
    }

    public StackableItemNum(ItemInfo.ItemID itemId, int quantity)
    {
        this.itemId = itemId;
        this.quantity = quantity;
    }
}

/// <summary>Whether the unlock of a feature was shown.</summary>
public class TrackFeatureUnlockAnim
{
    public string _key;
    public bool _value;
}

/// <summary>Tokens that were left when an event ended.</summary>
public class TokenRemainEventData
{
    public List<StackableItemNum> remainData = [];
    public string eventId;
    public string eventHash;
    public IEventData.Type eventType;
    public DateTime endTime;

    /// <summary>When it was recorded.</summary>
    public DateTime realClientTime;

    public string extentData = "";
}

/// <summary>Diamonds saved at one level of the piggy bank.</summary>
public class PiggySpentTracker
{
    public int levelIdx;
    public float piggySpent;

    /// <summary>The player was told that it is full.</summary>
    public bool markedFullNoti;
}

public class PurchasedIAP
{
    public string iapId;

    /// <summary>Server time.</summary>
    public DateTime purchasedDate;

    public string version;

    /// <summary>1 for a recorded purchase.</summary>
    public int status;
}
