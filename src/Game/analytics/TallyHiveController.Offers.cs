namespace Cindertide.Game;

// What is on offer in the store, and what comes of it.
public sealed partial class TallyHiveController
{
    private const string NoPlace = "none", Currency = "USD";

    /// <summary>Features with packs: where reports place them, and what they call the list there.</summary>
    private static readonly Dictionary<string, (IAP_Placement Place, string List)> shops = new()
    {
        ["shop"] = (IAP_Placement.home_shop, "null"),
        ["Monthly_card"] = (IAP_Placement.home_icon, "premium_cards"),
        ["Battle_pass"] = (IAP_Placement.home_battlepass, "battlepass"),
        ["fortune-tree"] = (IAP_Placement.fortune_tree, "null"),
    };

    /// <summary>The player has pressed the button of a pack, and the store has not answered yet.</summary>
    private (IAPClickData Click, DateTime When)? clicked;

    /// <summary>The last list that the player has seen.</summary>
    private IAPClickData seen = new(NoPlace, "pack", "click", "null");

    public enum IAP_Placement
    {
        home_icon,
        home_shop,
        home_popup,
        ingame_popup,
        hangar,
        world_map,
        story_map_result,
        top_currency_bar,
        home_battlepass,
        fortune_tree,
    }

    /// <summary>The player has come to a feature where packs may be on offer.</summary>
    public void LogIAPShow(string featureName)
    {
        if (shops.TryGetValue(featureName, out var shop))
            LogIAPShow(shop.Place, "shop", "click", shop.List);
    }

    /// <param name="showType">"pack", or "shop" for a list of them.</param>
    /// <param name="triggerType">"click", or "popup" for what opens by itself.</param>
    public void LogIAPShow(IAP_Placement placement, string showType, string triggerType, string packName) => LogOffer("iap_show", seen = new(placement.ToString(), showType, triggerType, packName));

    /// <summary>A single pack stands on a popup that reports do not count as an offer.</summary>
    public void SetIAPPlace(IAP_Placement placement, string showType, string triggerType) => seen = new(placement.ToString(), showType, triggerType, "null");

    public void LogIAPClick(string packName)
    {
        clicked = (seen with { PackName = packName }, DateTimeHelper.Instance.GetTimeNow());
        LogOffer("iap_click", clicked.Value.Click);
    }

    /// <summary>What the store has answered.</summary>
    /// <param name="price">In US dollars.</param>
    public void LogIAPEnd(bool isPaid, float price)
    {
        if (clicked is not var (click, when))
            return;
        clicked = null;
        if (isPaid)
            LogOffer("iap_purchase", click, ("price", price), ("currency", Currency));
        else
            LogOffer("iap_close", click, ("iap_duration", (int)(DateTimeHelper.Instance.GetTimeNow() - when).TotalSeconds));
    }

    /// <summary>An offer has come before the player's eyes.</summary>
    /// <param name="isAutoPopup">The player did not ask for it.</param>
    public void LogPresented(SpecialOfferPackType offer, bool isAutoPopup = false)
    {
        CountAdjustStorage.Instance.Data.countPresentOffer++;
        ApplicationManager.LogEvent("present_offer", ("item_name", NamesOf(offer).Offer), ("OpenBy", isAutoPopup ? "AutoPopup" : "User"));
    }

    /// <summary>The player looks at all packs of an offer.</summary>
    public void LogIAPShow(SpecialOfferPackType offer) => LogIAPShow(IAP_Placement.home_icon, "shop", "click", NamesOf(offer).List);

    public void LogTransaction(bool isPaid)
    {
        if (!isPaid)
        {
            ApplicationManager.LogEvent("iap_transaction_failed", ("reason", "refused"));
            return;
        }
        int count = ++CountAdjustStorage.Instance.Data.countIAPTransaction;
        if (count is 1 or 2 or 5 or 10)
            ApplicationManager.LogEvent($"iap_transaction_complete_{count}", ("stage_id", DataManager.Instance.storyModeData.currentStage));
        ApplicationManager.LogEvent("iap_transaction_complete");
    }

    /// <summary>As reports spell them.</summary>
    private static (string Offer, string List) NamesOf(SpecialOfferPackType offer) => offer switch
    {
        SpecialOfferPackType.Starter => ("Starter Pack", "growth_packs"),
        SpecialOfferPackType.PlayGameOffer => ("Playgame Offer", "special_offers"),
        SpecialOfferPackType.WeeklyOffer => ("Weekly Offer", "weelky_offers"),
        _ => ("Daily Offer", "daily_offers"),
    };

    private void LogOffer(string name, IAPClickData offer, params ReadOnlySpan<(string Key, object Value)> more) =>
        LogEvent(name, [("placement", offer.Placement), ("show_type", offer.ShowType), ("trigger_type", offer.TriggerType), ("pack_name", offer.PackName), .. more]);

    private sealed record IAPClickData(string Placement, string ShowType, string TriggerType, string PackName);
}
