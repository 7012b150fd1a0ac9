using Cindertide.Engine;

namespace Cindertide.Game;

// What a player is told who lacks something.
public partial class ApplicationManager
{
    /// <summary>Says how long it takes until the stamina suffices, and counts.</summary>
    public static void PromptForBuyStamina(int cost, Action onFinished = null) => PopupManager.Instance.CreatePopupDialog(
        Terms.Get("UI/StaminaTitle"), TimeUntilStamina(cost), Constant.kOk, "", onSubmit: onFinished, hasXBtn: true, hasCancelBtn: false, okayBtnType: "green",
        onUpdateText: () => TimeUntilStamina(cost));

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

    private static string TimeUntilStamina(int cost)
    {
        var player = DataManager.Instance.playerData;
        player.reCaculateStamina();
        return player.staminaInfo.stamina >= cost
            ? Terms.Get("UI/StaminaThere")
            : FBUtils.SafeStringFormat(Terms.Get("UI/StaminaLacks"), cost, player.staminaInfo.stamina, CDTimeView.TextOf(player.TimeUntilStamina(cost), numberOnly: true, notShowHour: true));
    }
}
