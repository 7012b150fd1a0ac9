using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A frame for the player's portrait: what it costs, how long it is still lent, and whether it is worn.</summary>
public sealed class ShopFrameRowController : Component
{
    private Image imgPortrait, imgBorder;
    private Text txtName, txtExpireDate;
    private Button btnHire, btnBuy, btnSelect;

    private FrameItemInfo info;
    private FrameItemData data;
    private Action onStateChanged;
    private Countdown countdown = new();

    private static FrameData Frames => DataManager.Instance.frameData;

    private FrameAvailableState State => data?.availableState ?? FrameAvailableState.None;

    /// <param name="record">Null for a frame that the player never had.</param>
    /// <param name="whenChanged">Called after every change, also when a hire ends.</param>
    public void SetData(FrameItemInfo frame, FrameItemData record, Action whenChanged)
    {
        (info, data, onStateChanged) = (frame, record, whenChanged);
        txtName.Content = info.myName;
        imgBorder.Picture = info.sprFrame;
        imgPortrait.Picture = DataManager.Instance.playerData.Portrait() ?? imgPortrait.Picture;
        btnHire.Object.Active = State == FrameAvailableState.None;
        btnBuy.Object.Active = State != FrameAvailableState.Owned && info.enabled;
        btnSelect.Object.Active = State != FrameAvailableState.None;
        btnHire.Caption = Markup.Priced(Terms.Get("UI/Hire"), Markup.Price(info.hirePrice));
        btnBuy.Caption = Markup.Priced(Terms.Get("UI/Buy"), Markup.Price(info.buyPrice));
        btnSelect.Caption = Terms.Get(data is { isEquipped: true } ? "UI/TakeOff" : "UI/Wear");
        txtExpireDate.Content = State switch
        {
            FrameAvailableState.Owned => Terms.Get("UI/YoursForGood"),
            FrameAvailableState.Hired => "",
            _ => $"{Terms.Get("UI/HireDuration")} {FBUtils.SafeStringFormat(Terms.Get("UI/HireDurationFormat"), FrameInfo.Instance.hireDuration / 86400)}",
        };
        if (State == FrameAvailableState.Hired)
            countdown.Start(
                this, data.expiredDate, left => txtExpireDate.Content = $"{Terms.Get("UI/ExpireIn")} {TimeLeft.Text(left, TimeForm.DaysAndHours)}", () =>
                {
                    MainMenuScreenController.instance?.UpdateCashValue();
                    onStateChanged?.Invoke();
                });
        else
            countdown.Stop();
    }

    public void OnButtonHireClicked()
    {
        if (State == FrameAvailableState.None)
            Pay(info.hirePrice, WebserviceHelper.Instance.HireFrame, frame => (frame.availableState, frame.timeLeft) = (FrameAvailableState.Hired, FrameInfo.Instance.hireDuration));
    }

    public void OnButtonBuyClicked()
    {
        if (State != FrameAvailableState.Owned)
            Pay(info.buyPrice, WebserviceHelper.Instance.BuyFrame, frame => frame.availableState = FrameAvailableState.Owned);
    }

    public void OnButtonEquipClicked()
    {
        if (State == FrameAvailableState.None)
            return;
        var id = info.id;
        if (data.isEquipped)
            Ask<WSBaseDataResponse>(WebserviceHelper.Instance.UnEquipFrame, _ => Frames.selectedFrame = FrameId.None);
        else
            Ask<WSBaseDataResponse>(WebserviceHelper.Instance.EquipFrame, _ => Frames.selectedFrame = id);
    }

    private void Pay(PriceInfo price, Func<FrameId, ServiceAnswer<WSBuyFrameResponse>, ServiceCall> ask, Action<FrameItemData> take)
    {
        if (!Markup.CanPay(price))
        {
            if (price.currency == PriceInfo.Currency.diamond)
                ApplicationManager.PromptForBuyDiamond(price.price);
            else
                ApplicationManager.PromptForBuyGold(price.price);
            return;
        }
        var id = info.id;
        Ask(ask, reply =>
        {
            take(Frames.RecordOf(id));
            (DataManager.Instance.playerData.Diamond, DataManager.Instance.playerData.Gold) = (reply.diamond, reply.gold);
            if (Frames.selectedFrame == FrameId.None)
                Frames.selectedFrame = id;
        });
    }

    private void Ask<T>(Func<FrameId, ServiceAnswer<T>, ServiceCall> ask, Action<T> take) where T : WSBaseDataResponse
    {
        LoadingCanvas.Instance.Show();
        ask(info.id, (isSuccess, error, reply) =>
        {
            LoadingCanvas.Instance.Hide();
            if (!isSuccess)
            {
                PopupManager.Instance.CreatePopupError(error);
                return;
            }
            take(reply);
            ApplicationManager.enableSave = true;
            MainMenuScreenController.instance?.UpdateCashValue();
            onStateChanged?.Invoke();
        });
    }
}
