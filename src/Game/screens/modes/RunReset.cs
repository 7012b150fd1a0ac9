using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>New maps in an event, from the first one, for diamonds.</summary>
internal static class RunReset
{
    /// <param name="place">What the log of resources calls the event.</param>
    /// <param name="begin">Called once it is paid; the save is written then.</param>
    public static void Ask(string title, string words, int price, string place, string reason, Action begin) =>
        PopupManager.Instance.CreatePopupDialog(title, words, $"{Markup.Icon("diamond")} {price}", "", hasXBtn: true, hasCancelBtn: false, onSubmit: () =>
        {
            var player = DataManager.Instance.playerData;
            if (player.diamond < price)
            {
                ApplicationManager.PromptForBuyDiamond(price);
                return;
            }
            DataHelper.UpdateBalance(player, PriceInfo.Currency.diamond, -price, place, "null", reason, "null");
            ApplicationManager.LogSpendDiamond("tower_reset", price);
            begin();
            DataManager.Save(saveInBackground: true, forceSave: false);
        });
}
