using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Keeps a text equal to what the player has of one thing.</summary>
public sealed class CurrencyBinder : GoodsCounter
{
    private ItemInfo.ItemID ItemId;
    private Text txtValue;

    public ItemInfo.ItemID Item => ItemId;

    public void Show(ItemInfo.ItemID item)
    {
        ItemId = item;
        UpdateCurrency();
    }

    public void UpdateCurrency()
    {
        if (txtValue != null && DataManager.Instance?.playerData is { } player && Balance(player) is { } balance)
            txtValue.Content = AbbrevationUtility.AbbreviateAmount(balance - Coming) + (Most is { } most ? $"/{Markup.Number(most)}" : "");
    }

    protected override void Show() => UpdateCurrency();

    protected override void OnStarted()
    {
        EventSystemServiceStatic.AddListener(this, GameConstant.REFRESH_CURRENCY, Refresh);
        EventSystemServiceStatic.AddListener(this, GameConstant.REFRESH_STAMINA, Count);
        UpdateCurrency();
    }

    protected override void OnDestroyed()
    {
        EventSystemServiceStatic.RemoveListener(this, GameConstant.REFRESH_CURRENCY, Refresh);
        EventSystemServiceStatic.RemoveListener(this, GameConstant.REFRESH_STAMINA, Count);
    }

    private void Refresh(object[] args) => UpdateCurrency();

    /// <summary>Fuel comes back by itself.</summary>
    private void Count(object[] args)
    {
        if (args is [ItemInfo.ItemID id, ..] && id == ItemId)
            UpdateCurrency();
    }

    /// <summary>Of the fuel that an event has for itself.</summary>
    private int? Most => ItemId == ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO ? DataManager.Instance.SubmarineVolcanoData?.maxStamina : null;

    private int? Balance(PlayerData player) => ItemId switch
    {
        ItemInfo.ItemID.gold => player.gold,
        ItemInfo.ItemID.diamond => player.diamond,
        ItemInfo.ItemID.medal => player.medal,
        ItemInfo.ItemID.exp => player.exp,
        ItemInfo.ItemID.socialPoint => player.socialPoint,
        ItemInfo.ItemID.stamina => player.staminaInfo.stamina,
        ItemInfo.ItemID.vipPoint => player.vipData.vipPoint,
        ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO => Purse.Of(ItemId),
        _ when (int)ItemId is >= 60000 and <= 60019 => player.GetStackableItemNum(ItemId),
        _ => null,
    };
}

/// <summary>The purses of a screen by what they hold.</summary>
public sealed class CurrencyProfileHolder : Component
{
    private Dictionary<ItemInfo.ItemID, CurrencyBinder> DictBinders = [];

    public CurrencyBinder? GetBinder(ItemInfo.ItemID itemId) => DictBinders.GetValueOrDefault(itemId);

    protected override void OnStarted()
    {
        var binders = new List<CurrencyBinder>();
        Object.GetAllInChildren(binders, includeInactive: true);
        DictBinders = binders.ToDictionary(binder => binder.Item);
    }
}
