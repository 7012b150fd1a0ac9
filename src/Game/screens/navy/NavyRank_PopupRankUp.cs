/*
 * Presents the rank just reached with its bonus, its weekly gold and the gifts that wait.
 * StartShow draws the emblem of the earlier rank; Move turns it over to the new one, while Settle
 * sets the same end state at once. Close takes the gifts, and OnClosed then ends the block in
 * CalculateDps and may open the rank list.
 */
using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A new navy rank: what it gives for good and every week, and the gifts of all ranks that were reached since the last one.</summary>
public partial class NavyRank_PopupRankUp
{
    private const float TurnTime = 0.14f;

    private Image emblem;
    private Text txtName;
    private Image bonusIcon;
    private Text txtBonus;
    private Text txtGain;
    private Text txtPay;
    private SceneObject giftPart;
    private SceneObject holder;
    private Template cellPrefab;
    private List<RewardCellController_v2> cells = [];
    /// <summary>
    /// Kept from StartShow, so that Move and Settle end on the rank whose texts are shown.
    /// </summary>
    private int rank;

    private static NavyRankData Data => DataManager.Instance.mountData.navyRankData;

    public override void StartShow()
    {
        var ranks = NavyRankInfo.Instance.list;
        int before = Data.lastRank;
        rank = NavyRankData.GetCurrentRankIndex();
        var row = ranks[rank];
        var rewards = Data.GiftOfNewRanks.Goods;
        // From rank 2 to 4 the emblem starts as that of 2. If the stored rank is the higher one,
        // the current emblem is there from the start.
        emblem.Picture = ranks[Math.Min(before, rank)].rankIcon;
        txtName.Content = Terms.Get(row.rankNameLocalizeId);
        (bonusIcon.Picture, txtBonus.Content, txtGain.Content) = (row.bonusEffectInfo.Avatar, NavyRankLine.About(row), NavyRankLine.Gain(row));
        // Takes the first gold entry only and passes over entries without an item; without gold
        // the text is 0.
        txtPay.Content = (row.weeklyRewards.Find(pay => pay.item?.infoId == ItemInfo.ItemID.gold)?.item.quantity ?? 0).ToString("N0", Terms.Culture);
        giftPart.Active = rewards.Count > 0;
        RewardCellController_v2.ShowAll(rewards, cells, cellPrefab, holder);
        Begin("NavyRank_PopupRankUp");
    }

    /// <summary>However it closes, the gifts are the player's.</summary>
    public override void Close()
    {
        // A second call while the popup is already closing must not take the gifts again.
        if (!isClosing)
            Data.GiftOfNewRanks.Take();
        base.Close();
    }

    protected override void OnClosed()
    {
        if (CalculateDps.isBlockByNavyRank)
            CalculateDps.FinishNavyRankUp();
        if (autoPopupNavyRankMain)
            PopupManager.Instance.CreatePopup_NavyRankMain(runAnimText: true);
    }

    protected override IEnumerator Move()
    {
        // The picture is swapped while the emblem has no width, so the change can't be seen and
        // looks like a turn.
        yield return Tween.Scale(emblem.Object, new Vector2(0, 1), TurnTime).InRealTime();
        emblem.Picture = NavyRankInfo.Instance.list[rank].rankIcon;
        yield return Tween.Scale(emblem.Object, 1, TurnTime).Eased(Ease.OutBack).InRealTime();
    }

    protected override void Settle()
    {
        // A tween still running would go on changing the scale after it is set here.
        Tween.KillAll(emblem.Object);
        emblem.Object.LocalScale = new(1);
        emblem.Picture = NavyRankInfo.Instance.list[rank].rankIcon;
    }
}
