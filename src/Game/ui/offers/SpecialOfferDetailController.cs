using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One special offer by itself: its packs with all that is in them, how many are left, and until when.</summary>
public sealed class SpecialOfferDetailController : IPopupController
{
    private Text txtTitle, txtPackLeft;
    private CDTimeView timeLeft;
    private SceneObject rowContainer;
    private Template rowTemplate;
    private List<PackCardUi> rows = [];

    /// <summary>Says that a purchase ends the adverts between battles, where it does.</summary>
    private SceneObject anyPurchaseWillRemoveAds;

    private WSSpecialOfferPack data;

    /// <param name="isAutoPopup">The player did not ask for it.</param>
    public void Init(WSSpecialOfferPack offer, bool isAutoPopup)
    {
        data = offer;
        txtTitle.Content = GameInformation.instance.specialOfferInfo.specialOfferPacks.Find(info => info.type == offer.type)?.myName ?? "";
        anyPurchaseWillRemoveAds.Active = IapRemoveAdsInfo.IsTrue;
        TallyHiveController.Instance.LogPresented(offer.type, isAutoPopup);
        timeLeft.Load(offer.expireTime, Close);
        timeLeft.Play();
        Refresh();
        TakeBackKey("SpecialOfferDetailController_OnCloseClick", Close);
        Show();
    }

    private void Refresh()
    {
        txtPackLeft.Content = $"{data.Gifts}/{data.packs.Count}";
        var packs = data.InOrder.Select(pack => PackCard.Of(pack, data.type)).OfType<PackCard>().ToList();
        rows.Show(packs.Count, rowTemplate, rowContainer, (row, i) => row.Load(packs[i] with { Words = Contents(packs[i].Offer()) }, _ => Refresh()));
    }

    private static string Contents(Deal deal) => FBUtils.Listed(deal.Goods.Select(good => good.item?.myInfo?.myName).OfType<string>());
}

/// <summary>A button that explains what a purchase does to the adverts between battles.</summary>
public sealed class IapRemoveAdsInfo : Component
{
    /// <summary>There are some, and the player has not paid for anything yet.</summary>
    public static bool IsTrue => !DataManager.Instance.isPayingUser && World.Current.Find<IQvAdsMediation>() != null;

    public void OnClickButtonRemoveAdsInfo() => PopupManager.Instance.CreatePopupMessageNoTitle(Terms.Get("UI/purchaseWillRemoveAds"), Terms.Get("UI/RemoveAdsDetails"), Constant.kOk);
}
