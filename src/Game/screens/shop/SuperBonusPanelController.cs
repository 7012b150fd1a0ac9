using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The gifts of the week. For tickets those that are left turn over and mix, and the player chooses one.</summary>
public sealed class SuperBonusPanelController : IPopupController
{
    private Text txtRefreshTime, txtTicketYouHave;
    private Button btnStartPicking;

    /// <summary>Stands in the place of the button when every gift is taken.</summary>
    private SceneObject allRewardReceived;

    private SceneObject txtRule;
    private Template cellTemplate;
    private SceneObject cellContainer;

    /// <summary>Shown while one is chosen, behind the cards.</summary>
    private CanvasGroup maskStartPicking;

    private SceneObject txtTap1ItemToPick;

    /// <summary>Canvas units from card to card, sideways and down. They lie in rows of three.</summary>
    private Vector2 distance;

    private List<SuperBonusPanelRewardCellController> cells = [];
    private Countdown countdownRefreshTime = new();
    private RoutineSlot picking;

    /// <summary>The card that was chosen; -1 while the player has a choice, null before that.</summary>
    private int? picked;

    private static SuperBonusData Data => DataManager.Instance.shopData.superBonusData;

    public override void StartShow()
    {
        TakeBackKey("SuperBonusPanelController_OnCloseClicked", Close);
        Refresh();
        Show();
    }

    protected override void ShowChanges()
    {
        if (!picking.IsRunning)
            Refresh();
    }

    public void OnStartPickingClicked()
    {
        if (!picking.IsRunning && Data.CanPick)
            picking.Restart(this, Pick());
    }

    /// <summary>All gifts lie face up, and none is being chosen.</summary>
    private void Refresh()
    {
        picking.Stop();
        picked = null;
        maskStartPicking.Object.Active = txtTap1ItemToPick.Active = false;
        countdownRefreshTime.Start(this, Data.refreshTime, left => txtRefreshTime.Content = TimeLeft.Text("Modes/New", left), Renew);
        cells.Show(Data.rewards.Count, cellTemplate, cellContainer, (cell, i) => cell.SetData(Data.rewards[i], Data.ChanceOf(Data.rewards[i]), () => OnCellPicked(i)));
        txtTicketYouHave.Content = Markup.Number(Data.ticket);
        bool isOver = Data.didReceiveAllReward;
        allRewardReceived.Active = isOver;
        btnStartPicking.Object.Active = txtRule.Active = !isOver;
        btnStartPicking.Interactable = Data.CanPick;
        btnStartPicking.Caption = Markup.Priced(Terms.Get("Shop/MixThem"), $"<icon=ui/icons/ticket> {Markup.Number(Data.ticketRequired)}");
        for (int i = 0; i < cells.Count; i++)
        {
            cells[i].Show(isFaceDown: false);
            cells[i].Object.LocalPosition = PlaceOf(i);
        }
    }

    /// <summary>On Monday. Cards that were mixed are the new gifts, too, and lie face up again; a gift that was chosen is shown first.</summary>
    private void Renew()
    {
        if (picked >= 0)
            return;
        Data.CheckAndRefreshRewardForNewWeek();
        Refresh();
    }

    private void OnCellPicked(int place)
    {
        if (picked == -1)
            picked = place;
    }

    private IEnumerator Pick()
    {
        List<SuperBonusPanelRewardCellController> left = cells.FindAll(cell => cell.Object.Active && !cell.IsReceived);
        maskStartPicking.Object.Active = true;
        btnStartPicking.Object.Active = false;
        Tween.Value(0, 1, 0.2f, alpha => maskStartPicking.Alpha = alpha).InRealTime().LinkTo(maskStartPicking.Object);
        AudioManager.PlaySound("ui/flip");
        left.ForEach(cell => cell.Turn(isFaceDown: true));
        yield return Wait.RealSeconds(0.55f);
        AudioManager.PlaySound("ui/deal");
        left.ForEach(cell => cell.MoveTo(PlaceOf(4)));
        yield return Wait.RealSeconds(0.4f);
        AudioManager.PlaySound("ui/deal");
        left.ForEach(cell => cell.MoveTo(PlaceOf(cells.IndexOf(cell))));
        yield return Wait.RealSeconds(0.25f);
        txtTap1ItemToPick.Active = true;
        picked = -1;
        yield return Wait.Until(() => picked >= 0);
        int place = picked!.Value;
        txtTap1ItemToPick.Active = false;
        // The gift is the player's before he sees it.
        if (Data.Pick(place).Take() != null)
        {
            var found = cells[place];
            found.Gift.SetData(Data.rewards[place].rewardData);
            yield return found.Turn(isFaceDown: false);
            left.Remove(found);
            yield return Moment.Play("prize-won", found.Object);
            ClaimRewardHelper.Instance.CheckStatusMailChanged();
            for (int i = 0; i < cells.Count; i++)
            {
                if (left.Contains(cells[i]))
                    cells[i].Gift.SetData(Data.rewards[i].rewardData);
            }
        }
        left.ForEach(cell => cell.Turn(isFaceDown: false));
        yield return Wait.RealSeconds(0.9f);
        picked = null;
        Renew();
    }

    private Vector2 PlaceOf(int index) => new((index % 3 - 1) * distance.X, (1 - index / 3) * distance.Y);
}
