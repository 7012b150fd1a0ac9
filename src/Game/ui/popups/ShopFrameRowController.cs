using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A frame for the player's portrait: what it costs, how long it is still lent, and whether it is worn.</summary>
public sealed class ShopFrameRowController : Component
{
    private Image imgPortrait, imgBorder;
    private Text txtName, txtExpireDate;
    private Button btnHire, btnBuy, btnSelect;

    private FrameItemInfo info;
    private FrameItemData? data;
    private Action onStateChanged;
    private Countdown countdown = new();

    private static FrameData Frames => DataManager.Instance.frameData;

    private FrameAvailableState State => data?.availableState ?? FrameAvailableState.None;

    /// <param name="record">Null for a frame that the player never had.</param>
    /// <param name="whenChanged">Called after every change, also when a hire ends.</param>
    public void SetData(FrameItemInfo frame, FrameItemData? record, Action whenChanged)
    {
        (info, data, onStateChanged) = (frame, record, whenChanged);
        txtName.Content = info.myName;
        imgBorder.Picture = info.sprFrame;
        imgPortrait.ShowFace(DataManager.Instance.playerData.CurrentSelectingAvatar);
        btnHire.Object.Active = State == FrameAvailableState.None;
        btnBuy.Object.Active = State != FrameAvailableState.Owned && info.enabled;
        btnSelect.Object.Active = State != FrameAvailableState.None;
        btnHire.ShowPrice(Terms.Get("UI/Hire"), Frames.Hire(info));
        btnBuy.ShowPrice(Terms.Get("UI/Buy"), Frames.Buy(info));
        btnSelect.Caption = Terms.Get(data is { isEquipped: true } ? "UI/TakeOff" : "UI/Wear");
        txtExpireDate.Content = State switch
        {
            FrameAvailableState.Owned => Terms.Get("UI/YoursForGood"),
            FrameAvailableState.Hired => "",
            _ => $"{Terms.Get("UI/HireDuration")} {FBUtils.SafeStringFormat(Terms.Get("UI/HireDurationFormat"), FrameInfo.Instance.hireDuration / 86400)}",
        };
        if (State == FrameAvailableState.Hired)
            countdown.Start(
                this, DateTimeHelper.Instance.ShownEnd(data!.expiredDate), left => txtExpireDate.Content = $"{Terms.Get("UI/ExpireIn")} {FBUtils.SafeStringFormat(Terms.Get("UI/ExpireInDateFormat"), left.Days, left.Hours, left.Minutes, left.Seconds)}", TellOfChange);
        else
            countdown.Stop();
    }

    public void OnButtonHireClicked() => Pay(Frames.Hire(info), WebserviceHelper.Instance.HireFrame);

    public void OnButtonBuyClicked() => Pay(Frames.Buy(info), WebserviceHelper.Instance.BuyFrame);

    public void OnButtonEquipClicked()
    {
        if (State == FrameAvailableState.None)
            return;
        var id = info.id;
        if (data!.isEquipped)
            Ask<WSBaseDataResponse>(WebserviceHelper.Instance.UnEquipFrame, _ => Frames.selectedFrame = FrameId.None);
        else
            Ask<WSBaseDataResponse>(WebserviceHelper.Instance.EquipFrame, _ => Frames.selectedFrame = id);
    }

    private void Pay(Deal deal, Func<FrameId, ServiceAnswer<WSBuyFrameResponse>, ServiceCall> ask) =>
        Purchase.Start(deal, _ => TellOfChange(), agree: answer => ask(info.id, (isSuccess, error, _) =>
    {
        if (!isSuccess)
            PopupManager.Instance.CreatePopupError(error);
        answer(isSuccess);
    }));

    private void Ask<T>(Func<FrameId, ServiceAnswer<T>, ServiceCall> ask, Action<T> take) where T : WSBaseDataResponse
    {
        LoadingCanvas.Instance.ShowFor(() => ask(info.id, (isSuccess, error, reply) =>
        {
            LoadingCanvas.Instance.Hide();
            if (!isSuccess || reply == null)
            {
                PopupManager.Instance.CreatePopupError(error);
                return;
            }
            take(reply);
            ApplicationManager.enableSave = true;
            TellOfChange();
        }));
    }

    /// <summary>Every portrait shows the frame that is worn now, also those below.</summary>
    private void TellOfChange()
    {
        EventSystemServiceStatic.DispatchAll(GameConstant.OnChangedPlayerAvatar);
        onStateChanged?.Invoke();
    }
}
