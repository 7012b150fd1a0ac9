using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// What goes on while the player is away, in two tabs: ships on patrol, and drones that hunt for treasure. A page is a template
/// in templates/screens/hunts with a <see cref="HuntPage"/>; its tab stays hidden until it exists.
/// </summary>
public sealed class TreasureHuntV2PanelController : PanelController, IScreenPlaces
{
    private enum TreasureHuntV2Tab
    {
        ShipPatrol,
        TreasureHunt,
    }

    /// <summary>In the order of the tabs.</summary>
    private static readonly (ScreenID Place, string Template)[] pages = [(ScreenID.ShipPatrol, "screens/hunts/patrol"), (ScreenID.TreasureHunt, "screens/hunts/treasure")];

    private List<Toggle> _toggles = [];
    private SceneObject tabs;

    /// <summary>What the pages fill.</summary>
    private SceneObject holder;

    private readonly Dictionary<TreasureHuntV2Tab, HuntPage> made = [];
    private TreasureHuntV2Tab _lastSelectedTab;

    public ScreenID? LeftAt => pages[(int)_lastSelectedTab].Place;

    public void GoTo(ScreenID place, bool forceSetTab) => _lastSelectedTab = place == ScreenID.ShipPatrol ? TreasureHuntV2Tab.ShipPatrol : TreasureHuntV2Tab.TreasureHunt;

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        for (int i = 0; i < _toggles.Count; i++)
            _toggles[i].Object.Active = IsThere((TreasureHuntV2Tab)i);
        tabs.Active = Array.TrueForAll(pages, page => Assets.Exists<Template>(page.Template));
        Soon(() => SelectTab(IsThere(_lastSelectedTab) ? _lastSelectedTab : TreasureHuntV2Tab.ShipPatrol));
    }

    protected override void ShowChanges()
    {
        made[_lastSelectedTab].Refresh();
        UpdateNotificationBadge();
    }

    /// <summary>On the tabs, and on the way here. The pages call it after whatever the player has done.</summary>
    public void UpdateNotificationBadge()
    {
        ScreenTable.Of(pages[(int)_lastSelectedTab].Place)?.Look();
        var badges = Object.GetOrAdd<NoticeBadgeManager>();
        badges.HideAllBadges();
        for (int i = 0; i < _toggles.Count; i++)
        {
            if (ScreenTable.Of(pages[i].Place) is { IsOpen: true, Notice: not NoticeBadgeType.None and var notice })
                badges.ShowBadgeOnPanel(_toggles[i].Object.Frame!, notice);
        }
        MainMenuScreenController.instance?.CalculateNotificationBadge();
    }

    protected override void OnCreated()
    {
        for (int i = 0; i < _toggles.Count; i++)
        {
            var tab = (TreasureHuntV2Tab)i;
            _toggles[i].Changed = isOn =>
            {
                if (isOn)
                    SelectTab(tab);
            };
        }
    }

    private static bool IsThere(TreasureHuntV2Tab tab) => Assets.Exists<Template>(pages[(int)tab].Template);

    private void SelectTab(TreasureHuntV2Tab tab)
    {
        // A closed page says what opens it, and the player stays.
        if (ScreenTable.Of(pages[(int)tab].Place) is { IsOpen: false } closed)
        {
            PopupManager.Instance.CreateToast(closed.Refusal!);
            tab = _lastSelectedTab == tab ? TreasureHuntV2Tab.ShipPatrol : _lastSelectedTab;
        }
        if (_lastSelectedTab != tab && made.ContainsKey(_lastSelectedTab))
        {
            TallyHiveController.Instance.LogFeatureClose(ScreenTable.Of(pages[(int)_lastSelectedTab].Place)!.Name, "home_icon");
            TallyHiveController.Instance.LogFeatureOpen(ScreenTable.Of(pages[(int)tab].Place)!.Name, "home_icon", "click");
            MainMenuScreenController.instance?.MoveTo(pages[(int)tab].Place);
        }
        _lastSelectedTab = tab;
        for (int i = 0; i < _toggles.Count; i++)
            _toggles[i].SetSilently(i == (int)tab);
        if (!made.TryGetValue(tab, out var page))
            made.Add(tab, page = Assets.Load<Template>(pages[(int)tab].Template)!.Instantiate<HuntPage>(holder));
        foreach (var (other, shown) in made)
            shown.Object.Active = other == tab;
        Soon(page.Refresh);
        if (tab == TreasureHuntV2Tab.TreasureHunt)
            ApplicationManager.LogEvent("treasure_hunt_screen_open");
        Soon(UpdateNotificationBadge);
    }
}

/// <summary>One tab of the hunts.</summary>
public abstract class HuntPage : Component
{
    protected TreasureHuntV2PanelController Screen => Object.GetInParents<TreasureHuntV2PanelController>()!;

    /// <summary>The page has come into view.</summary>
    public abstract void Refresh();
}
