using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The shop: one long list of sections, and tabs that lead to them.</summary>
public sealed class ShopPanelController : PanelController, IScreenPlaces
{
    /// <summary>As a share of the view from its top: the section that has passed this line is the one the player looks at.</summary>
    private const float LineOfSight = 0.3f;

    /// <summary>Above a section that a tab leads to.</summary>
    private const float Margin = 14;

    // Seconds of the light on what the player looks for, and between two of them.
    private const float LightTime = 1.2f, LightPause = 0.8f;

    private ScrollView list;

    /// <summary>The tabs, by the first place that each of them leads to.</summary>
    private Dictionary<ShopTabId, Toggle> toggles = [];
    private ShopTabId lookedAt;

    /// <summary>The purses to which what was bought flies.</summary>
    private List<CurrencyBinder> purses = [];

    private List<ShopTabController> controllers = [];

    private ShopTabId targetShopTab = ShopTabId.None;

    /// <summary>From where the player was sent; see <see cref="ShopTabController.Sought"/>.</summary>
    private ScreenID sentTo;

    /// <summary>Runs over what he looks for, until he leaves.</summary>
    private ShineSweep? light;

    /// <summary>Of the list.</summary>
    private Vector2? leftAt;

    /// <summary>A tab was chosen, and the list is on its way there.</summary>
    private bool isLed;

    private IEnumerable<ShopTabController> Shown => controllers.Where(section => section.Object.Active);

    public override IEnumerable<Action> Preparation
    {
        get
        {
            foreach (var section in controllers)
            {
                bool exists = false;
                yield return () => exists = section.Exists;
                if (!exists)
                    continue;
                foreach (var step in section.Preparation)
                    yield return step;
                yield return section.RefreshList;
            }
        }
    }

    public void GoTo(ScreenID place, bool forceSetTab) => (sentTo, targetShopTab) = (place, place switch
    {
        ScreenID.ShopGold => ShopTabId.Gold,
        ScreenID.ShopDiamond or ScreenID.CashShop => ShopTabId.Diamond,
        ScreenID.ShopPet or ScreenID.ShopEquipment or ScreenID.ShopCommonEgg or ScreenID.ShopCommonChest => ShopTabId.Gacha,
        ScreenID.ShopShipShard or ScreenID.ShopShipShardFromStoryMode or ScreenID.ShopShipShardEvolveScreen => ShopTabId.ShipShardChest,
        ScreenID.ShopSoulStoneEvolveScreen => ShopTabId.Daily,
        // Who just looks in finds what there is to open first.
        _ when !forceSetTab && ShopChest.BestHeld is { } held => held.IsOfStones ? ShopTabId.ShipShardChest : ShopTabId.Gacha,
        _ => HasDiamondsFirst ? ShopTabId.Diamond : ShopTabId.Daily,
    });

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        if (!toggles.Values.Any(toggle => toggle.On))
            toggles[ShopTabId.Daily].SetSilently(true);
        RefreshList();
        Soon(ShowPlace);
    }

    public override void PanelDidAppear()
    {
        base.PanelDidAppear();
        // Led elsewhere while the shop came into view.
        if (targetShopTab != ShopTabId.None)
            ShowPlace();
    }

    protected override void ShowChanges() => RefreshList();

    /// <summary>Brings a place to the top of the list; one that is not there leaves it as it is.</summary>
    public void GoToTab(ShopTabId target, bool atOnce = false)
    {
        if ((Shown.FirstOrDefault(section => section.Id == target) ?? Shown.FirstOrDefault(section => TabOf(section.Id) == TabOf(target))) is not { } section)
            return;
        list.ShowFromTop(section.Object.Frame!, atOnce, Margin);
        isLed = true;
        Mark(TabOf(section.Id));
    }

    private void PointOut()
    {
        light?.Destroy();
        light = null;
        if (Shown.Select(section => section.Sought(sentTo)).FirstOrDefault(thing => thing != null) is not { } sought)
            return;
        // What is free stands at the top of its section.
        list.ShowFromTop(sought.GetInParents<ShopTabController>()!.Object.Frame!, atOnce: !isVisible, Margin);
        light = sought.Add<ShineSweep>();
        (light.Length, light.Pause, light.PlayOnEnable) = (LightTime, LightPause, false);
        light.Play();
    }

    /// <summary>After something was taken: prices, notes and badges of all sections can have changed.</summary>
    public void RefreshList()
    {
        foreach (var section in controllers)
            Soon(() => Refresh(section));
        foreach (var tab in toggles.Keys)
            Soon(() => ShowTab(tab));
    }

    /// <summary>Null for what has no purse here.</summary>
    public SceneObject? PlaceOf(ItemInfo.ItemID item) => purses.Find(purse => purse.Item == item)?.Object;

    private static void Refresh(ShopTabController section)
    {
        bool isFilled = false;
        Safely.Do(() =>
        {
            section.Object.Active = section.Exists;
            if (section.Object.Active)
                section.RefreshList();
            isFilled = true;
        });
        // Half a section would only puzzle.
        if (!isFilled)
            section.Object.Active = false;
    }

    private void ShowTab(ShopTabId tab)
    {
        toggles[tab].Object.Active = Shown.Any(section => TabOf(section.Id) == tab);
        ShowBadge(tab);
    }

    private void ShowPlace()
    {
        list.Content.RebuildNow();
        // Who comes back, from a gift or from another screen, finds the shop as he left it.
        if (!isVisible && leftAt is { } place)
        {
            // While it was short, the list has sprung back.
            list.Stop();
            list.Content.AnchoredPosition = place;
        }
        if (targetShopTab != ShopTabId.None)
        {
            GoToTab(targetShopTab, atOnce: !isVisible);
            PointOut();
        }
        targetShopTab = ShopTabId.None;
    }

    private void ShowBadge(ShopTabId tab)
    {
        bool waits = Shown.Any(section => TabOf(section.Id) == tab && section.Notice != NoticeBadgeType.None);
        Object.GetOrAdd<NoticeBadgeManager>().Mark(
            toggles[tab].Object.Frame!, DataManager.Instance.seenNews.MarkOf(KeyOf(tab), waits ? NoticeBadgeType.Red : NoticeBadgeType.None, NewsOf(tab)));
    }

    private static string KeyOf(ShopTabId tab) => $"{nameof(ShopData)}.{tab}";

    /// <summary>A section of its own can tell the same as another one of its place.</summary>
    private int NewsOf(ShopTabId tab) => Shown.Where(section => TabOf(section.Id) == tab).DistinctBy(section => section.Id).Sum(section => section.NewsCount);

    public void OnBackKey() => MainMenuScreenController.Current.GoBack();

    protected override void OnCreated()
    {
        foreach (var template in Assets.LoadFolder<Template>("screens/shop").Where(template => template.Get<ShopTabController>() != null).OrderBy(PlaceOf))
        {
            var section = template.Instantiate<ShopTabController>(list.Content.Object);
            section.Shop = this;
            section.Object.Active = false;
            controllers.Add(section);
        }
        foreach (var (tab, toggle) in toggles)
        {
            toggle.Changed = isOn =>
            {
                if (isOn)
                    GoToTab(tab);
            };
            toggle.PressedAgain = () => GoToTab(tab);
        }
        list.Changed = _ => Follow();
    }

    protected override void OnDisabled()
    {
        if (isVisible)
            return;
        // Next time the sections come one by one.
        leftAt = list.Content.AnchoredPosition;
        controllers.ForEach(section => section.Object.Active = false);
    }

    protected override void OnAfterFrame() => isLed &= list.IsMoving && !list.IsDragged;

    /// <summary>Operators can want it so.</summary>
    private static bool HasDiamondsFirst => RemoteTables.IsOn(FirebaseRemoteConfigKey.kShopDiamondOnTop);

    private static int PlaceOf(Template template) =>
        template.Get<ShopTabController>()!.Place - (template.Get<ShopTabController>()!.Id == ShopTabId.Diamond && HasDiamondsFirst ? 100 : 0);

    private static ShopTabId TabOf(ShopTabId place) => place switch
    {
        ShopTabId.Decoration => ShopTabId.Daily,
        ShopTabId.ShipShardChest or ShopTabId.ShipShardRefinedChest => ShopTabId.ChapterPack,
        _ => place,
    };

    /// <summary>The tab of what the player looks at is on.</summary>
    private void Follow()
    {
        if (isLed || !isVisible)
            return;
        var view = list.Viewport;
        float line = view.Object.ToWorld(new(0, view.Max.Y - view.Size.Y * LineOfSight)).Y;
        bool isAtEnd = list.VerticalNormalizedPosition <= 0;
        if (Shown.LastOrDefault(section => isAtEnd || section.Object.ToWorld(section.Object.Frame!.Max).Y > line) is { } section)
            Mark(TabOf(section.Id));
    }

    private void Mark(ShopTabId chosen)
    {
        foreach (var (tab, toggle) in toggles)
            toggle.SetSilently(tab == chosen);
        DataManager.Instance.seenNews.Look(KeyOf(chosen), NewsOf(chosen));
        if (lookedAt != chosen)
            ShowBadge(chosen);
        lookedAt = chosen;
    }
}
