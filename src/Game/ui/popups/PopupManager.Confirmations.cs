using Cindertide.Engine;

namespace Cindertide.Game;

// Asked before something is spent.
public partial class PopupManager
{
    /// <summary>Pays nothing yet: <see cref="Purchase.Confirm"/> goes on with the answer.</summary>
    /// <inheritdoc cref="PopupConfirmPurchase.Load"/>
    public PopupConfirmPurchase? CreatePopupConfirmPurchase(Deal deal, Action<Deal?> answer, string? title = null, Action<bool>? dontAskAgain = null) =>
        Open<PopupConfirmPurchase>("popups/confirm-purchase", popup => popup.Load(deal, title, answer, dontAskAgain), otherwise: () => answer(null));

    /// <summary>Parts that would help any ship go into this one.</summary>
    public PopupDialogController? CreatePopupConfirmUseGenericShipShard(MountDetail mountDetail, int numGenericShipShard, Action onSubmit)
    {
        string question = FBUtils.SafeStringFormat(
            Terms.Get("UI/ConfirmUseGenericShipShard"), $"<color=#1AFF30>{numGenericShipShard}</color>", $"<color=#FBFA4D>{Terms.Get("Item/Generic Ship Part")}</color>",
            mountDetail.myInfo.mountName);
        var dialog = Open(new(Constant.kNotice, question, "", "") { OnSubmit = onSubmit, Reward = new(new StackableItemData(ItemInfo.ItemID.GenericShipPart, 0)) });
        dialog?.SetEnableBackKey(true);
        return dialog;
    }
}
