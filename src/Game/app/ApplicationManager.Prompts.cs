using Cindertide.Engine;

namespace Cindertide.Game;

// What a player is told who lacks something, and how touches are kept away for a while.
public partial class ApplicationManager
{
    private Tween touchBlock;
    private Hold? heldTouches;

    private PromptForMoneyController? promptForGold;

    /// <summary>How long it takes until the stamina suffices, and what fills it at once.</summary>
    /// <param name="cost">Of the flight that lacks it; 0 when the player just looks.</param>
    public static IPopupController? PromptForBuyStamina(int cost, Action? onFinished = null) =>
        PopupManager.Instance.Open<PromptForResourceController>("popups/fuel", popup =>
        {
            popup.onClose = onFinished;
            popup.Init(cost, FuelTank.OfPlayer);
        });

    /// <summary>The same for dives of the Deep Forge.</summary>
    public static IPopupController? PromptForAir(int cost = 0, Action? onFinished = null) =>
        PopupManager.Instance.Open<PromptForResourceController>("popups/air", popup =>
        {
            popup.onClose = onFinished;
            popup.Init(cost, FuelTank.Air);
        });

    /// <summary>The oil of the expedition. No flight lacks it.</summary>
    public static IPopupController? PromptForOil() => PopupManager.Instance.Open<PromptForResourceController>("popups/oil", popup => popup.Init(0, FuelTank.Oil));

    /// <param name="preventDuplicate">Nothing happens while there is a prompt for gold already.</param>
    public static IPopupController? PromptForBuyGold(int cost, Action? onFinished = null, bool preventDuplicate = false) => PromptForOfferGold(null, cost, onFinished, preventDuplicate);

    /// <summary>For the next level of a ship: now and then the player is offered what all its levels cost.</summary>
    public static IPopupController? PromptForOfferGold(MountDetail? ship, int cost, Action? onFinished = null, bool preventDuplicate = false)
    {
        if (preventDuplicate && instance.promptForGold is { Object.ActiveInScene: true })
            return null;
        return instance.promptForGold = Prompt(ItemInfo.ItemID.gold, cost - DataManager.Instance.playerData.gold, showShop: true, onFinished, ship);
    }

    public static IPopupController? PromptForBuyDiamond(int cost, Action? onFinished = null, bool showShop = true) =>
        Prompt(ItemInfo.ItemID.diamond, cost - DataManager.Instance.playerData.diamond, showShop, onFinished);

    /// <summary>What it is says where there is more.</summary>
    /// <param name="purpose">What it is for; null if that is plain.</param>
    public static IPopupController? PromptForItem(ItemInfo.ItemID item, int missing, string? purpose = null) =>
        WayToMore.Of(item).Count == 0 ? Prompt(item, missing, showShop: false, null)
        : PopupManager.Instance.Open<PromptForShipPartController>("popups/ship-part", popup => popup.Init(
            item, Purse.Of(item), Purse.Of(item) + missing, purpose ?? FBUtils.SafeStringFormat(Terms.Get("UI/MoreNeeded"), AbbrevationUtility.AbbreviateAmount(missing))));

    /// <summary>For the ship's next star, its skills, or to build it.</summary>
    /// <param name="needed">0 when the player just looks.</param>
    /// <param name="evolves">For a star the player may be offered all that is missing.</param>
    public static void PromptForSoulStones(MountDetail ship, int held, int needed, bool evolves = false) =>
        PopupManager.Instance.Open<PromptForShipPartController>("popups/ship-part", popup => popup.Init(
            ItemInfo.ItemIdFromMountType(ship.mountType), held, needed, ship.myInfo.mountName, ship, evolves));

    /// <summary>Keeps touches from all screens while something plays. A new block takes the place of the former.</summary>
    /// <param name="timeOut">Seconds of real time after which they come back, whatever has happened.</param>
    public static void BlockTouch(bool block, float timeOut = 0)
    {
        var manager = instance;
        manager.touchBlock.Kill();
        manager.heldTouches?.Dispose();
        if (!block)
            return;
        var overlay = ScreenOverlayCanvasManager.Instance;
        manager.heldTouches = overlay.HoldTouches(overlay);
        manager.touchBlock = Tween.Call(timeOut, manager.heldTouches.Dispose).InRealTime();
    }

    private static PromptForMoneyController? Prompt(ItemInfo.ItemID item, int missing, bool showShop, Action? onFinished, MountDetail? ship = null) =>
        PopupManager.Instance.Open<PromptForMoneyController>("popups/money", popup =>
        {
            popup.onClose = onFinished;
            popup.Init(item, missing, showShop, ship);
        });
}
