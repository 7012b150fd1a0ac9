namespace Cindertide.Game;

// Countable items, leftovers of events, unlocked features.
public partial class PlayerData
{
    public List<TrackFeatureUnlockAnim> TrackFeatureUnlockAnim => _trackFeatureUnlockAnim ??= [];

    /// <summary>An egg or chest of the player's that the shop opens; with the great wheel in place of the fine ones, rather its ticket.</summary>
    public ItemInfo? WaitsInShop =>
        GameInformation.instance.IsEnableGachaWheel() && Holds(ItemInfo.ItemID.TOKEN_GACHA_WHEEL)
            ? DOListItem.Instance.GetItemInfo(ItemInfo.ItemID.TOKEN_GACHA_WHEEL) : ShopChest.BestHeld?.Info;

    /// <summary>A chest can be opened for nothing.</summary>
    public bool IsAnyFreeOpenChest => ShopChest.BestHeld != null;

    public int GetStackableItemNum(ItemInfo.ItemID itemId) => Find(itemId)?.quantity ?? 0;

    public void AddStackableItemNum(ItemInfo.ItemID itemId, int quantity, bool logEvent, ResourceLogParams? resourceLog)
    {
        var item = FindOrAdd(itemId);
        item.quantity = DataHelper.Sum(item.quantity, quantity);
        if (resourceLog != null)
        {
            TallyHiveController.Instance.LogResourcesEarn(itemId.ToString(), PriceInfo.GetResourceType(itemId).ToString(), quantity, "null",
                resourceLog.placement, resourceLog.placementDetail, resourceLog.reason);
        }
        if (logEvent && GameInformation.instance.GetEventOfToken(itemId) is { } playedWithIt)
            ApplicationManager.LogEvent("event_token_collected", ("event_id", playedWithIt.reportId), ("count", quantity));
        OnStackableItemChanged(itemId, quantity, item.quantity);
    }

    /// <summary>Never below zero.</summary>
    public void MinusStackableItemNum(ItemInfo.ItemID itemId, int quantity)
    {
        if (Find(itemId) is { } item)
            item.quantity = Math.Max(DataHelper.Sum(item.quantity, -quantity), 0);
        OnStackableItemChanged(itemId, -quantity, GetStackableItemNum(itemId));
    }

    public void SetStackableItemNum(ItemInfo.ItemID itemId, int quantity)
    {
        var item = FindOrAdd(itemId);
        int former = item.quantity;
        item.quantity = quantity;
        OnStackableItemChanged(itemId, quantity - former, quantity);
    }

    /// <summary>Keeps the terms under which the player got the feature; a second call changes nothing.</summary>
    public void AddNewFeatureUnlocked(UnlockFeatureType featureType, int stage, int level)
    {
        unlockedFeatured ??= [];
        if (!unlockedFeatured.Exists(feature => feature.featureType == featureType))
            unlockedFeatured.Add(new() { featureType = featureType, stage = stage, level = level });
    }

    public bool IsPlayedAnimUnlock(string key) => TrackFeatureUnlockAnim.Find(track => track._key == key)?._value ?? false;

    /// <summary>The player has seen the way to this screen open.</summary>
    public bool KnowsWay(string screen) => TrackFeatureUnlockAnim.Exists(track => track._key == screen);

    /// <summary>It has opened, and the player has not been there yet.</summary>
    public bool IsNewWay(string screen) => KnowsWay(screen) && !IsPlayedAnimUnlock(screen);

    public void RememberWay(string screen, bool hasLooked)
    {
        TrackAnimUnlock(screen, hasLooked);
        ApplicationManager.enableSave = true;
    }

    public void TrackAnimUnlock(string key, bool newValue)
    {
        if (TrackFeatureUnlockAnim.Find(track => track._key == key) is { } track)
            track._value = newValue;
        else
            TrackFeatureUnlockAnim.Add(new() { _key = key, _value = newValue });
    }

    public bool HasTokenRemainData(IEventData.Type eventType, string eventId) => tokenRemainEventData?.Exists(left => left.eventType == eventType && left.eventId == eventId) ?? false;

    public void AddTokenRemainData(IEventData.Type eventType, string eventId, string eventHash, List<StackableItemNum> items, DateTime endTime,
        DateTime realClientTime, string extentData)
    {
        (tokenRemainEventData ??= []).Add(new()
        {
            remainData = items,
            eventId = eventId,
            eventHash = eventHash,
            eventType = eventType,
            endTime = endTime,
            realClientTime = realClientTime,
            extentData = extentData,
        });
    }

    private static void OnStackableItemChanged(ItemInfo.ItemID itemId, int change, int quantity)
    {
        ApplicationManager.enableSave = true;
        EventSystemServiceStatic.DispatchAll(GameConstant.OnStackableItemNumChange, itemId, change);
        if (ItemInfo.IsEventToken(itemId))
            TallyHiveController.Instance.SetProperty("balance_" + itemId.ToString().ToLowerInvariant(), quantity);
    }

    private bool Holds(ItemInfo.ItemID itemId) => GetStackableItemNum(itemId) > 0;

    private StackableItemNum? Find(ItemInfo.ItemID itemId) => stackableItemNums?.Find(item => item.itemId == itemId);

    private StackableItemNum FindOrAdd(ItemInfo.ItemID itemId)
    {
        var item = Find(itemId);
        if (item == null)
            (stackableItemNums ??= []).Add(item = new(itemId, 0));
        return item;
    }
}
