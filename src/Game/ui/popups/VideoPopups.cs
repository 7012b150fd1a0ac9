#nullable disable
using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

// Around videos: a word before one that comes unasked, a thank-you after it, and the ticket that takes its place.

public partial class PopupWarningBeforeInterstitial
{
    private const float time = 1.25f;

    /// <summary>It goes by itself; then the video begins.</summary>
    public override void StartShow()
    {
        TakeBackKey("PopupWarningBeforeInterstitial_Close", Close);
        Show();
        StartRoutine(CloseSoon());
    }

    private IEnumerator CloseSoon()
    {
        yield return Wait.RealSeconds(time);
        Close();
    }
}

public partial class PopupRewardInterstitial
{
    /// <summary>Diamonds that the video has brought.</summary>
    private const int reward = 2;

    private RewardCellController_v2 rewardItemUI;

    public override void StartShow()
    {
        rewardItemUI.SetData(new(new StackableItemData(ItemInfo.ItemID.diamond, reward)));
        TakeBackKey("PopupRewardInterstitial_OnCloseClicked", OnCloseClicked);
        Show();
    }

    public void OnCloseClicked() => Close();

    protected override void OnClosed() => finish?.Invoke(false);
}

public partial class PopupUseSkipAdTicket
{
    private const ItemInfo.ItemID ticket = (ItemInfo.ItemID)30025;

    private Text remainText;
    private Button btnUse;
    private RewardCellController_v2 rewardItemUI;

    private static int Held => DataManager.Instance.playerData.GetStackableItemNum(ticket);

    public override void StartShow()
    {
        rewardItemUI.SetData(new(new StackableItemData(ticket, 1)));
        remainText.Content = FBUtils.SafeStringFormat(Terms.Get("UI/SkipAdAbout"), Held.ToString(CultureInfo.InvariantCulture));
        btnUse.Interactable = Held > 0;
        TakeBackKey("PopupUseSkipAdTicket_OnCancelClick", OnCancelClick);
        Show();
    }

    public void OnUseTicketClick() => Answer(true);

    public void OnCancelClick() => Answer(false);

    /// <summary>Closing it in any other way is a "no".</summary>
    protected override void OnClosed() => Answer(false);

    private void Answer(bool isUsed)
    {
        var answer = finish;
        finish = null;
        answer?.Invoke(isUsed);
        Close();
    }
}
