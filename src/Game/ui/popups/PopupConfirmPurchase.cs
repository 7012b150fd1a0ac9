#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the player is about to buy.</summary>
public sealed class PopupConfirmPurchaseData
{
    public string _rewardName;
    public WSRewardData _rewardData;
    public PriceInfo _priceInfo;

    /// <summary>Told once: true for a purchase, false however else the popup closes.</summary>
    public Action<bool> OnConfirmed;

    public Action<bool> OnToggleDontShowAgain;
    public bool _dontShowAgain;
}

/// <summary>Shows the goods and the price before anything is paid, and can be told not to ask again.</summary>
public sealed class PopupConfirmPurchase : IPopupController
{
    private RewardCellController_v2 rewardCell;
    private Button shopBuyButton;
    private Text txtName;
    private Toggle toggleDontShow;
    private Action<bool> onConfirmed;

    public void Load(PopupConfirmPurchaseData data)
    {
        onConfirmed = data.OnConfirmed;
        txtName.Content = data._rewardName;
        rewardCell.SetData(data._rewardData);
        shopBuyButton.Caption = Markup.Price(data._priceInfo);
        // What the purse does not hold stands out on violet, not on gold.
        shopBuyButton.Role = Markup.CanPay(data._priceInfo) ? "primary" : "secondary";
        toggleDontShow.Changed = null;
        toggleDontShow.SetSilently(data._dontShowAgain);
        toggleDontShow.Changed = dontShow => data.OnToggleDontShowAgain?.Invoke(dontShow);
        TakeBackKey("PopupConfirmPurchase_OnCancel", Close);
        Show();
    }

    public void OnClickedBuy()
    {
        if (isClosing)
            return;
        Answer(true);
        Close();
    }

    protected override void OnClosed() => Answer(false);

    private void Answer(bool isBought)
    {
        var answer = onConfirmed;
        onConfirmed = null;
        answer?.Invoke(isBought);
    }
}
