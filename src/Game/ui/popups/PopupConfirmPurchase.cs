using System.Globalization;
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
        shopBuyButton.Caption = PriceText.Of(data._priceInfo);
        toggleDontShow.Changed = null;
        toggleDontShow.SetSilently(data._dontShowAgain);
        toggleDontShow.Changed = dontShow => data.OnToggleDontShowAgain?.Invoke(dontShow);
        onClose = () => Answer(false);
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

    private void Answer(bool isBought)
    {
        var answer = onConfirmed;
        onConfirmed = null;
        answer?.Invoke(isBought);
    }
}

/// <summary>A price as buttons and labels show it: the currency's picture and the amount.</summary>
public static class PriceText
{
    public static string Of(PriceInfo price) => price.currency switch
    {
        PriceInfo.Currency.free => Terms.Get("UI/Free"),
        PriceInfo.Currency.none or PriceInfo.Currency.iap => Terms.Get("UI/Buy"),
        _ when GameInformation.instance.commonSprites.currencyIcon.TryGetValue(price.currency, out var icon) =>
            string.Create(CultureInfo.InvariantCulture, $"<icon={icon.Path}> {price.price:N0}"),
        _ => price.price.ToString("N0", CultureInfo.InvariantCulture),
    };
}
