/*
 * Writes the player's holding of one item as a short number and rewrites it whenever that may have
 * changed. A new item, a change of the inherited Coming and two bus events all end in
 * UpdateCurrency, which reads the purse afresh. The holder below indexes the binders among its
 * children by item, once, when it starts.
 */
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
        // Goods still in flight are in the purse already, so they are taken off: 500 held with 120
        // coming reads 380, and 500 once Coming is back at 0. If a check fails, the old text
        // stays.
        if (txtValue != null && DataManager.Instance != null && Purse.Keeps(ItemId))
            txtValue.Content = AbbrevationUtility.AbbreviateAmount(Purse.Of(ItemId) - Coming) + (Most is { } most ? $"/{Markup.Number(most)}" : "");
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
        // Only an event whose first argument is this very item counts; other arguments are
        // ignored.
        if (args is [ItemInfo.ItemID id, ..] && id == ItemId)
            UpdateCurrency();
    }

    /// <summary>Of the fuel that an event has for itself.</summary>
    private int? Most => ItemId == ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO ? DataManager.Instance.SubmarineVolcanoData?.maxStamina : null;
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
        // Keys are the items at this moment, so a later Show with another item does not move a
        // binder. Two binders with the same item would make ToDictionary throw.
        DictBinders = binders.ToDictionary(binder => binder.Item);
    }
}
