using Cindertide.Engine;

namespace Cindertide.Game;

// Questions, messages and toasts. Empty captions stand for "Yes", "No" and "OK".
public partial class PopupManager
{
    private ToastController toast;

    /// <summary>A question with two answers. The X is there when it has something to do, unless <paramref name="hasXBtn"/> decides.</summary>
    /// <param name="isRemoveOnSubmit">Whether an answer closes the dialog; else only the X does.</param>
    /// <param name="onUpdateText">Gives the message anew every <paramref name="updateTextInterval"/> seconds. With null the dialog closes as by its X.</param>
    /// <param name="cancelBtnType">"red", "green" or "blue", as for the other button.</param>
    public PopupDialogController? CreatePopupDialog(
        string stringTitle, string stringMessage, string stringSubmitButton, string? stringCancelButton, Action? onSubmit = null, Action? onCancel = null,
        Action? onXBtnClicked = null, bool isRemoveOnSubmit = true, bool? hasXBtn = null, bool hasSubmitBtn = true, bool hasCancelBtn = true,
        Func<string?>? onUpdateText = null, float updateTextInterval = 1, string cancelBtnType = "red", string okayBtnType = "blue") =>
        Open(new(stringTitle, stringMessage, stringSubmitButton, stringCancelButton)
        {
            OnSubmit = onSubmit,
            OnCancel = onCancel,
            OnX = onXBtnClicked,
            RemoveOnSubmit = isRemoveOnSubmit,
            HasX = hasXBtn ?? onXBtnClicked != null,
            HasSubmit = hasSubmitBtn,
            HasCancel = hasCancelBtn,
            UpdateText = onUpdateText,
            UpdateTextInterval = updateTextInterval,
            CancelButtonType = cancelBtnType,
            OkayButtonType = okayBtnType,
        });

    /// <summary>Only its two buttons lead out.</summary>
    public PopupDialogController? CreatePopupDialogNoX(
        string stringTitle, string stringMessage, string stringSubmitButton, string stringCancelButton, Action? onSubmit = null, Action? onCancel = null,
        bool isRemoveOnSubmit = true) =>
        CreatePopupDialog(stringTitle, stringMessage, stringSubmitButton, stringCancelButton, onSubmit, onCancel, onCancel, isRemoveOnSubmit, hasXBtn: false);

    /// <summary>The X gives the negative answer.</summary>
    public PopupDialogController? CreatePopupDialogWithXAsCancel(
        string stringTitle, string stringMessage, string stringSubmitButton, string stringCancelButton, Action? onSubmit = null, Action? onCancel = null,
        bool isRemoveOnSubmit = true) =>
        CreatePopupDialog(stringTitle, stringMessage, stringSubmitButton, stringCancelButton, onSubmit, onCancel, onCancel, isRemoveOnSubmit, hasXBtn: true);

    /// <summary>With an X; clicks beside it do nothing.</summary>
    public PopupDialogController? CreatePopupDialogNoTapOutSide(
        string stringTitle, string stringMessage, string stringSubmitButton, string stringCancelButton, Action? onSubmit = null, Action? onCancel = null,
        Action? onXBtnClicked = null, bool isRemoveOnSubmit = true, bool hasSubmitBtn = true, bool hasCancelBtn = true) =>
        Open(new(stringTitle, stringMessage, stringSubmitButton, stringCancelButton)
        {
            OnSubmit = onSubmit,
            OnCancel = onCancel,
            OnX = onXBtnClicked,
            RemoveOnSubmit = isRemoveOnSubmit,
            HasX = true,
            HasSubmit = hasSubmitBtn,
            HasCancel = hasCancelBtn,
            IgnoresTapOutside = true,
        });

    /// <summary>Why a service did not do what was asked; the usual words when it gave no reason.</summary>
    public PopupMessageController? CreatePopupError(WSError? error) =>
        CreatePopupMessage(Constant.kError, (error ?? WebserviceHelper.nullResponseError).message, Constant.kOk);

    public PopupMessageController? CreatePopupMessage(string textTitle, string? textMessage, string textSubmitButton = "", Action? onSubmit = null) =>
        Open<PopupMessageController>("popups/message", popup => popup.Init(textTitle, textMessage, textSubmitButton, onSubmit));

    /// <summary>An explanation: a heading above the message.</summary>
    public PopupMessageController? CreatePopupMessageNoTitle(string textDescription, string textMessage, string textSubmitButton = "", Action? onSubmit = null) =>
        Open<PopupMessageController>("popups/message", popup => popup.InitNoTitle(textDescription, textMessage, textSubmitButton, onSubmit));

    public bool IsToasting => toast.Object.Active;

    /// <summary>A short text over everything that does not disturb.</summary>
    public void CreateToast(string text, bool hasSfx = true, Color? colour = null) => toast.Init(text, hasSfx, colour);

    /// <summary>Nothing that was said on one screen stays over the next.</summary>
    public void LeaveToast() => toast.Leave();

    private PopupDialogController? Open(PopupDialogController.Content content) => Open<PopupDialogController>("popups/dialog", popup => popup.Init(content));
}
