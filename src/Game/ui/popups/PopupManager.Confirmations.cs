using Cindertide.Engine;

namespace Cindertide.Game;

// Asked before something is spent.
public partial class PopupManager
{
    public PopupConfirmPurchase CreatePopupConfirmPurchase(PopupConfirmPurchaseData data) =>
        Open<PopupConfirmPurchase>("popups/confirm-purchase", popup => popup.Load(data));

    /// <summary>Parts that would help any ship go into this one.</summary>
    public PopupDialogController CreatePopupConfirmUseGenericShipShard(MountDetail mountDetail, int numGenericShipShard, Action onSubmit)
    {
        string question = FBUtils.SafeStringFormat(
            Terms.Get("UI/ConfirmUseGenericShipShard"), $"<color=#1AFF30>{numGenericShipShard}</color>", $"<color=#FBFA4D>{Terms.Get("Item/Generic Ship Part")}</color>",
            mountDetail.myInfo.mountName);
        var dialog = Open(new(Constant.kNotice, question, "", "") { OnSubmit = onSubmit, Reward = new(new StackableItemData(ItemInfo.ItemID.GenericShipPart, 0)) });
        dialog.SetEnableBackKey(true);
        return dialog;
    }
}
