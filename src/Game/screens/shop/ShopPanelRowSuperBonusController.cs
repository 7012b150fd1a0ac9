/*
 * Shows how many tickets the player has towards the next pick, and opens the popup where gifts are
 * chosen. Everything is read anew from the shared bonus data on each RefreshList; the end of the
 * countdown and the closing of the popup refresh the whole shop, this row included.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The way to the Super Bonus, above the eggs and chests that bring its tickets.</summary>
public sealed class ShopPanelRowSuperBonusController : ShopTabController
{
    private Text txtRefreshTime, txtTickets, txtNeed;
    private Slider ticketProgressBar;
    private Button btnView;
    private Countdown countdownRefreshTime = new();

    public override bool Exists => SuperBonusData.IsUnlocked;

    private static SuperBonusData Data => DataManager.Instance.shopData.superBonusData;

    public override void RefreshList()
    {
        // Must come first: the refresh time, tickets and gifts read below may belong to a new
        // week.
        Data.CheckAndRefreshRewardForNewWeek();
        countdownRefreshTime.Start(this, Data.refreshTime, left => txtRefreshTime.Content = TimeLeft.Text("Shop/SuperBonusRow", left), Shop.RefreshList);
        txtTickets.Content = $"<icon=ui/icons/ticket> {Markup.Number(Data.ticket)}";
        bool isOver = Data.didReceiveAllReward;
        txtNeed.Content = isOver ? "" : Markup.Share(Data.ticket, Data.ticketRequired);
        ticketProgressBar.Object.Active = !isOver;
        // The cast keeps fractions: 3 of 5 tickets give 0.6, and 8 of 5 stop at 1. A need of zero
        // fills the bar instead of dividing by it.
        ticketProgressBar.Value = Data.ticketRequired > 0 ? Math.Min((float)Data.ticket / Data.ticketRequired, 1) : 1;
        btnView.Click = () => PopupManager.Instance.Open<SuperBonusPanelController>("popups/super-bonus", popup =>
        {
            popup.StartShow();
            popup.onClose = Shop.RefreshList;
        });
        MainMenuScreenController.instance?.noticeBadgeManager.Mark(btnView.Object.Frame!, Data.CanPick, NoticeBadgeType.Green);
    }
}
