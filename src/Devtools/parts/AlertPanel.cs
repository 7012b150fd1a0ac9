namespace Cindertide.Devtools;

/// <summary>The short way to a notice whose answer is the number of a button: 0 for the only one and for OK, 1 for Cancel.</summary>
public static class AlertPanel
{
    public delegate void OnAlertDidClosed(PopupDialogController? panel, int button);

    /// <summary>The X and a click beside it do the same as the button.</summary>
    /// <param name="willNotCloseOnclick">It stays until the caller closes it.</param>
    public static PopupDialogController? show(string title, string message, string buttonTitle, OnAlertDidClosed? callBack = null, bool willNotCloseOnclick = false) =>
        Open(title, message, buttonTitle, null, callBack, willNotCloseOnclick);

    /// <inheritdoc cref="show(string, string, string, OnAlertDidClosed, bool)"/>
    public static PopupDialogController? show(
        string title, string message, string buttonOkTitle, string buttonCancelTitle, OnAlertDidClosed? callBack = null, bool willNotCloseOnclick = false) =>
        Open(title, message, buttonOkTitle, buttonCancelTitle, callBack, willNotCloseOnclick);

    private static PopupDialogController? Open(string title, string message, string ok, string? cancel, OnAlertDidClosed? callBack, bool staysOpen)
    {
        PopupDialogController? panel = null;
        panel = PopupManager.Instance.CreatePopupDialog(
            title, message, ok, cancel, () => Answer(0), () => Answer(1), () => Answer(0), !staysOpen, hasXBtn: cancel == null && !staysOpen, hasCancelBtn: cancel != null);
        return panel;

        void Answer(int button) => callBack?.Invoke(panel, button);
    }
}
