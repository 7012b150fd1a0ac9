using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Where more rockets come from: missions of the fireworks, and packs.</summary>
public sealed class Event_Firework_PopupGetToken : IPopupController
{
    private const int PageOfMissions = 1;

    private Text txtGetMore;
    private CurrencyBinder purse;
    private TabPages pages;
    private SceneObject packHolder;
    private Template packItemPrefab;
    private List<EventFireworksPackItem> listPackItems = [];
    private MissionList missions;

    private MetaEvent_FireworksData fireworks;

    /// <param name="whenClosed">Called once, whatever was had.</param>
    /// <param name="forMissions">The player looks for them.</param>
    public void Init(MetaEvent_FireworksData record, Action? whenClosed = null, bool forMissions = false)
    {
        (fireworks, onClose) = (record, whenClosed);
        txtGetMore.Content = FBUtils.SafeStringFormat(Terms.Get("UI/GetMore"), Terms.Get("Item/EventToken04_Name"));
        purse.Show(record.Token);
        missions.PlaceOf = PlaceOf;
        missions.Changed = Mark;
        missions.Show(record.EventMissions);
        RefreshPacks();
        pages.Show(forMissions || record.HasMissionReward && !record.HasGiftOf(record.Token) ? PageOfMissions : 0);
        TakeBackKey("Event_Firework_PopupGetToken", Close);
        Show();
    }

    /// <summary>The page that is not in view, too.</summary>
    protected override void ShowChanges()
    {
        missions.Refresh();
        Mark();
    }

    private void RefreshPacks()
    {
        var packs = fireworks.RemoteConfig.eventPackInfo;
        listPackItems.Show(packs.Count, packItemPrefab, packHolder, (row, i) => row.Load(packs[i].rewards, i, () => fireworks.Packs.ElementAt(i), _ => Mark(), PlaceOf));
        Mark();
    }

    private void Mark()
    {
        if (MainMenuScreenController.instance?.noticeBadgeManager is not { } badges)
            return;
        badges.Mark(pages.Tabs[0].Object.Frame, fireworks.HasGiftOf(fireworks.Token), NoticeBadgeType.Still);
        badges.Mark(pages.Tabs[PageOfMissions].Object.Frame, fireworks.HasMissionReward);
    }

    private SceneObject? PlaceOf(ItemInfo.ItemID item) => item == fireworks.Token ? purse.Object : null;
}

/// <summary>A pack of an event's tokens: how many are in it, what else, and how often it can still be had.</summary>
public sealed class EventFireworksPackItem : PackItemUi
{
    /// <summary>Greater packs show more of them.</summary>
    private List<Image> tokens = [];

    private Image glow;

    /// <param name="place">Among the packs. The first one is that of the day.</param>
    public void Load(List<WSRewardData> rewards, int place, Func<Deal> offer, Action<List<WSRewardData>?> whenTaken, Func<ItemInfo.ItemID, SceneObject?> placeOf)
    {
        var item = rewards[0].item;
        for (int i = 0; i < tokens.Count; i++)
        {
            tokens[i].Picture = item.myInfo?.icon;
            tokens[i].Object.Active = item.quantity >= 10 * (i + 1);
        }
        glow.Palette = place == 0 ? "water" : "wood";
        Load(item.myInfo?.icon, item.quantity, offer, whenTaken, placeOf);
    }

    protected override void ShowGoods()
    {
        base.ShowGoods();
        Object.GetOrAdd<NoticeBadgeManager>().Mark(Object.Frame!, Deal.IsGift, NoticeBadgeType.Still);
    }

    protected override string Note()
    {
        if (Deal.Goods.Skip(1).FirstOrDefault()?.item is { myInfo: { } info } more)
            return $"<icon={info.icon.Path}> +{AbbrevationUtility.AbbreviateAmount(more.quantity)}";
        // Those of the store come once an event, the others every day.
        if (Deal.Product != null)
            return Terms.Get(Deal.IsOpen ? "UI/OnlyOnce" : "Offer/Taken");
        return Deal.IsOpen ? FBUtils.SafeStringFormat(Terms.Get("UI/LeftToday"), Deal.Left!()) : Terms.Get("UI/BackTomorrow");
    }
}
