using Cindertide.Engine;

namespace Cindertide.Game;

// What a player is told who lacks something.
public partial class ApplicationManager
{
    /// <summary>How long it takes until the stamina suffices, and what fills it at once.</summary>
    /// <param name="cost">Of the flight that lacks it; 0 when the player just looks.</param>
    public static void PromptForBuyStamina(int cost, Action onFinished = null) =>
        PopupManager.Instance.Open<PromptForResourceController>("popups/fuel", popup =>
        {
            popup.Init(cost);
            popup.onClose = onFinished;
        });

    public static void PromptForBuyGold(int cost, Action onFinished = null)
    {
        PopupManager.Instance.CreateToast(Lacks("UI/MoreGold", cost - DataManager.Instance.playerData.gold));
        onFinished?.Invoke();
    }

    public static void PromptForBuyDiamond(int cost, Action onFinished = null, bool showShop = true, Action onBuyIapRewarded = null)
    {
        PopupManager.Instance.CreateToast(Lacks("UI/MoreDiamonds", cost - DataManager.Instance.playerData.diamond));
        onFinished?.Invoke();
    }

    private static string Lacks(string term, int missing) => FBUtils.SafeStringFormat(Terms.Get(term), AbbrevationUtility.AbbreviateAmount(Math.Max(missing, 0)));
}
