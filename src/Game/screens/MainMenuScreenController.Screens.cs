#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

// The screens that open over the home panel, one at a time. Each is made from its template when it is first opened and
// stays as long as the home scene.
public sealed partial class MainMenuScreenController
{
    private const string backKey = "MainMenuScreenController_GoBack";

    private static KeyFocus Keys => World.Current.Get<KeyFocus>();

    private readonly Dictionary<string, PanelController> screens = [];

    /// <summary>What lies over the home panel.</summary>
    private PanelController screen;

    /// <summary>Where the way back leads, if not home.</summary>
    private PanelController cameFrom;

    /// <summary>On the home panel: what the keys had chosen. They go on there.</summary>
    private Selectable openedFrom;

    /// <summary>Whether anything is to be seen there. What leads to a screen that does not exist is not shown.</summary>
    public static bool HasScreen(ScreenID screenId) => screenId == ScreenID.Home || Assets.Exists<Template>(TemplateOf(screenId));

    /// <summary>
    /// Closes what is open and shows another screen, or says what opens it. One that stands for several ids is told which of them is meant
    /// (<see cref="IScreenPlaces"/>). Where the template is missing the player stays.
    /// </summary>
    /// <param name="forceSetTab">The screen begins at its first place, wherever it was left.</param>
    /// <param name="callback">Called when the screen stands.</param>
    /// <param name="_params">For the ship's screen: true leads back to the screen that is open now.</param>
    public void GoToScreen(ScreenID screenId, bool forceSetTab = false, Action callback = null, params object[] _params)
    {
        if (screenId == ScreenID.Home)
            GoHome();
        else if (HasScreen(screenId) && !IsOpen(screenId))
        {
            SayWhatOpens(screenId);
            return;
        }
        else if (screenId == ScreenID.Settings)
            PopupManager.Instance.Open<UISetting_Controller>(TemplateOf(screenId), settings => settings.StartShow());
        else if (HasScreen(screenId))
            Open<PanelController>(TemplateOf(screenId), next => (next as IScreenPlaces)?.GoTo(screenId, forceSetTab), _params is [true]);
        else
            return;
        callback?.Invoke();
    }

    /// <summary>Shows a screen that has no id of its own: "screens/mail".</summary>
    /// <param name="setUp">Called before it fills itself.</param>
    /// <param name="leadsBack">Its way out leads to the screen that is open now, not home.</param>
    public T Open<T>(string template, Action<T> setUp = null, bool leadsBack = false) where T : PanelController
    {
        if (!screens.TryGetValue(template, out var next))
        {
            next = Assets.Load<Template>(template).Instantiate<PanelController>(Object);
            screens.Add(template, next);
        }
        setUp?.Invoke((T)next);
        if (screen == next)
            next.PanelWillAppear();
        else
            Show(next, leadsBack ? screen : null);
        return (T)next;
    }

    /// <summary>What the back button and Escape do in every screen.</summary>
    public void GoBack()
    {
        if (cameFrom != null)
            Show(cameFrom, null);
        else
            GoHome();
    }

    public void GoHome()
    {
        if (screen == null)
            return;
        Leave();
        screen = cameFrom = null;
        PressBackKeyController.instance.RemoveCallback(backKey);
        homePanel.Object.Active = true;
        Keys.Set(null);
        DismissPanel(animated: true, () => Keys.GoBackTo(openedFrom));
    }

    private void Show(PanelController next, PanelController wayBack)
    {
        Leave();
        if (screen == null)
        {
            openedFrom = Keys.Marked;
            homePanel.HideScreenElements();
        }
        Keys.Set(null);
        // What it shows is made before it is told to appear.
        next.Object.Active = true;
        PresentPanel(next, animated: true, () => homePanel.Object.Active = screen == null);
        if (screen != null)
            screen.Object.Active = false;
        (screen, cameFrom) = (next, wayBack);
        PressBackKeyController.instance.RegisterCallback(backKey, GoBack);
    }

    /// <summary>Before the home panel looks for news.</summary>
    private void Leave()
    {
        (screen as UIUpgradeScreen)?.ForgetNewDrones();
        PopupManager.Instance.LeaveToast();
    }

    private static string TemplateOf(ScreenID screenId) => screenId == ScreenID.Settings ? "popups/settings" : $"screens/{NameOf(screenId)}";

    /// <summary>Of the file below templates/screens; some of them are still to come.</summary>
    private static string NameOf(ScreenID screenId) => screenId switch
    {
        ScreenID.StoryMode => "story",
        ScreenID.Modes => "modes",
        ScreenID.Mail => "mail",
        ScreenID.PombrelDetail or ScreenID.PombrelDetailSkill or ScreenID.PombrelDetailEquipment or ScreenID.PetList => "hangar",
        ScreenID.ShopSoulstone or ScreenID.ShopPet or ScreenID.ShopEquipment or ScreenID.ShopGold or ScreenID.ShopDiamond or ScreenID.CashShop
            or ScreenID.ShopShipShard or ScreenID.ShopShipShardFromStoryMode or ScreenID.ShopShipShardEvolveScreen or ScreenID.ShopSoulStoneEvolveScreen => "shop",
        ScreenID.LeaderboardFriend or ScreenID.LeaderboardLeague => "league",
        ScreenID.TreasureHunt or ScreenID.TreasureHuntEvolveScreen => "treasure-hunt",
        ScreenID.ShipDungeonV2 or ScreenID.ShipDungeonV2EvolveScreen => "ship-dungeon",
        ScreenID.TimeBox or ScreenID.TimeboxSlotDetail => "time-box",
        ScreenID.LuckyWheel => "lucky-wheel",
        ScreenID.Dungeon => "tower",
        ScreenID.SubmarineVolcano => "forge",
        ScreenID.Glimmerdex => "drone-index",
        ScreenID.Mission => "missions",
        ScreenID.BattlePass => "season-pass",
        ScreenID.ShipPatrol => "patrol",
        _ => "none",
    };
}

/// <summary>A screen that stands for several <see cref="ScreenID"/>s, a tab for each of them.</summary>
public interface IScreenPlaces
{
    /// <summary>Called before the screen appears, also when it is open already.</summary>
    void GoTo(ScreenID place, bool forceSetTab);
}
