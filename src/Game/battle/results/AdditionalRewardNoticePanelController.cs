/*
 * Shows what a chest may hold and sends the player one of two ways. Init keeps both callbacks,
 * fills the cells and captions from the reward design and the player's data, and then shows the
 * panel. Taking the chest closes the panel and runs onWatchedVideo; leaving it, by button or back
 * key, runs onBack from OnClosed. Both ways pass through Close, which stores the choice about the
 * reminder.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A chest that the battle has dropped, and what may be in it.</summary>
public class AdditionalRewardNoticePanelController : IPopupController
{
    /// <summary>
    /// The order here is the order on the panel: cell 0 is gold, and cell i shows entry i - 1.
    /// </summary>
    private static readonly (ItemInfo.ItemID Item, GamePlayAdditionalReward.Type Type)[] contents =
    [
        (ItemInfo.ItemID.diamond, GamePlayAdditionalReward.Type.Diamond),
        (ItemInfo.ItemID.stamina, GamePlayAdditionalReward.Type.Wing),
        (ItemInfo.ItemID.Random_DroneShard_3, GamePlayAdditionalReward.Type.PetShard),
        (ItemInfo.ItemID.RandomSoultone, GamePlayAdditionalReward.Type.Soulstone),
        (ItemInfo.ItemID.Random_Equipment_1_Star, GamePlayAdditionalReward.Type.Equipment),
        (ItemInfo.ItemID.ConsumableSpecialSkill, GamePlayAdditionalReward.Type.ConsumableSpecialSkill),
        (ItemInfo.ItemID.ConsumableX2Exp, GamePlayAdditionalReward.Type.ConsumableX2Exp),
    ];

    private Template previewPrefab;
    private SceneObject previews;
    private Text txtVipBenefit;

    /// <summary>There only where the operators want it.</summary>
    private SceneObject remind;

    private Toggle toggleRemind;
    private Button btnOpen;
    private Button btnLeave;

    private readonly List<RewardCellController_v2> cells = [];
    private Action onWatchedVideo;
    private Action? onBack;

    /// <param name="onBack">What the player wanted when the chest came between; null when he only looks at it.</param>
    /// <param name="place">Of the video that can stand before it.</param>
    public void Init(int goldEarnedInBattle, string place, Action onWatchedVideo, Action? onBack)
    {
        (this.onWatchedVideo, this.onBack) = (onWatchedVideo, onBack);
        var chest = DataManager.Instance.gamePlayAdditionalRewardData;
        var design = GamePlayAdditionalRewardData.info;
        cells.Show(contents.Length + 1, previewPrefab, previews, (cell, i) =>
        {
            if (i == 0)
            {
                cell.SetData(new(new StackableItemData(ItemInfo.ItemID.gold, design!.GetMinGoldAdditionalChest(goldEarnedInBattle))));
                // The battle's gold sets only a lower bound, hence the plus sign after the amount.
                cell.SetTextQuantity(AbbrevationUtility.AbbreviateAmount(design.GetMinGoldAdditionalChest(goldEarnedInBattle)) + "+");
                return;
            }
            var (item, type) = contents[i - 1];
            cell.SetData(new(new StackableItemData(item, 1)));
            var entry = design!.GetRewardInfo(type);
            // A range of 2 to 5 reads "2–5" and one of 3 to 3 reads "3"; a missing entry or a
            // maximum of 1 leaves the text empty.
            cell.SetTextQuantity(entry == null || entry.max <= 1 ? "" : entry.min == entry.max ? $"{entry.min}" : $"{entry.min}–{entry.max}");
        });
        int vip = GameInformation.instance.vipInfo.FindFirstVipLevelWithFreeVideoRewardBox();
        // Shown only to a player whose level is known and lies below the one found.
        txtVipBenefit.Object.Active = DataManager.Instance.playerData.vipData is { IsKnown: true } player && vip > player.vipLevel;
        txtVipBenefit.Content = FBUtils.SafeStringFormat(Terms.Get("Vip/VipBenefitVideoRewardBoxScreen"), vip);
        remind.Active = RemoteTables.IsOn(FirebaseRemoteConfigKey.kEnableToggleDontShowToday);
        // The toggle means the opposite of the stored flag: on is "go on reminding". Close turns
        // it round again.
        toggleRemind.SetSilently(!chest.dontShowNoticeAgainToday);
        string sign = RewardAdHelper.SignOf(place);
        btnOpen.Caption = Markup.Priced(sign + Terms.Get("Battle/OpenChest"), FBUtils.SafeStringFormat(Terms.Get("Battle/FreeLeftToday"), FreeOffers.BattleChest.Left));
        btnLeave.Caption = Terms.Get(onBack == null ? "Battle/Later" : "Battle/LeaveIt");
        TakeBackKey("AdditionalRewardNoticePanelController_OnCloseClicked", Close);
        Show();
    }

    public void OnGetClicked()
    {
        // The same check in Close would only end Close; without this one a second click would run
        // onWatchedVideo again.
        if (isClosing)
            return;
        // Cleared before closing, since OnClosed would otherwise also take the player where he was
        // going.
        onBack = null;
        Close();
        onWatchedVideo();
    }

    /// <summary>Leaves the chest, and the result if that was the way.</summary>
    public void OnCloseClicked() => Close();

    public override void Close()
    {
        if (isClosing)
            return;
        DataManager.Instance.gamePlayAdditionalRewardData.dontShowNoticeAgainToday = !toggleRemind.On;
        base.Close();
    }

    protected override void OnClosed() => onBack?.Invoke();
}
