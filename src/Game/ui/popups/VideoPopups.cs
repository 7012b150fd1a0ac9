using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

// Around videos: a word before one that comes unasked, a thank-you after it, and the ticket that takes its place.

public partial class PopupWarningBeforeInterstitial
{
    private const float SecondsToWait = 1.25f;

    /// <summary>It goes by itself; then the video begins.</summary>
    public override void StartShow()
    {
        TakeBackKey("PopupWarningBeforeInterstitial_Close", Close);
        Show();
        performance.Restart(this, CloseSoon());
    }

    private IEnumerator CloseSoon()
    {
        yield return Wait.RealSeconds(SecondsToWait);
        Close();
    }
}

public partial class PopupWarningBeforeInterstitial_Block
{
    private CardOffer card;

    /// <summary>It waits for the player, who can get the card that spares him the video.</summary>
    public override void StartShow()
    {
        card.Load();
        TakeBackKey("PopupWarningBeforeInterstitial_Block_Close", Close);
        Show();
    }
}

/// <summary>The card without adverts, on popups around them.</summary>
public sealed class CardOffer : Component
{
    private Text title;
    private ShopBuyButton buttonBuy;

    private static PremiumCardInfo? CardInfo => GameInformation.instance.GetCardInfo(GameConstant.CARD_PREMIUM_ID);

    /// <summary>Away for who has it.</summary>
    public void Load()
    {
        var deal = StoreGoods.Find(CardInfo!.IapPackId);
        Object.Active = deal is { IsOpen: true };
        title.Content = Terms.Get(CardInfo.LocalizedName);
        if (deal != null)
            buttonBuy.Load(deal, Buy);
    }

    private void Buy()
    {
        PremiumCardPanel.OpenedFrom = PremiumCardPanel.Way.NoticeOfAdvert;
        TallyHiveController.Instance.SetIAPPlace(TallyHiveController.IAP_Placement.story_map_result, "pack", "click");
        Purchase.Start(StoreGoods.Find(CardInfo!.IapPackId), given =>
        {
            PremiumCardPanel.OpenedFrom = PremiumCardPanel.Way.Player;
            if (given == null)
                return;
            InterstitialAdHelper.Instance.CardShown = ClaimRewardHelper.Instance.ShowClaimRewardUi(given, null);
            Object.GetInParents<IPopupController>()!.Close();
        }, shows: false);
    }
}

/// <summary>Sells the pack with which adverts end. A store that takes money would show it.</summary>
public sealed class RemoveAdsController : IPopupController
{
    private RewardCellController_v2 diamonds;
    private Button buttonBuy;

    private static Deal Offer => StoreGoods.Find(GameInformation.instance.cashShopInfo.diamondPacks[1].packageId)!;

    /// <param name="price">In US dollars, 0 for a store that gives it away.</param>
    public void Init(float price)
    {
        diamonds.SetData(Offer.Goods.First(good => good.item?.infoId == ItemInfo.ItemID.diamond));
        buttonBuy.Caption = price > 0 ? FBUtils.SafeStringFormat(Terms.Get("UI/RemoveAdsPrice"), FormattableString.Invariant($"${price:0.00}")) : Terms.Get("UI/Free");
        buttonBuy.Interactable = Offer.IsOpen;
        TakeBackKey("RemoveAdsController_OnButtonBackClicked", Close);
        Show();
    }

    public void OnButtonBuyClicked() => Purchase.Start(Offer, given =>
    {
        if (given != null)
            Close();
    });
}

public partial class PopupRewardInterstitial
{
    private RewardCellController_v2 rewardItemUI;
    private CardOffer card;

    public override void StartShow()
    {
        card.Load();
        rewardItemUI.SetData(InterstitialAdHelper.Thanks);
        TakeBackKey("PopupRewardInterstitial_OnCloseClicked", OnCloseClicked);
        Show();
    }

    public void OnCloseClicked() => Close();

    protected override void OnClosed() => finish?.Invoke(false);
}

public partial class PopupUseSkipAdTicket
{
    private const ItemInfo.ItemID Ticket = ItemInfo.ItemID.Skip_Rv_Ads;

    private Text remainText;
    private Button btnUse;
    private RewardCellController_v2 rewardItemUI;

    private static int Held => DataManager.Instance.playerData.GetStackableItemNum(Ticket);

    public override void StartShow()
    {
        rewardItemUI.SetData(new(new StackableItemData(Ticket, 1)));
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
