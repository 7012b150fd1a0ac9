namespace Cindertide.Game;

// What the player is told, or asked, when a service does not do what it should.
public partial class WebserviceHelper
{
    /// <summary>False when the error was told to the player, whom the button leads to the login.</summary>
    public static bool CheckValidForGeneralError(WSRootResponse answer)
    {
        if (answer.error?.code is not (InvalidSession or InvalidSignIn or WSError.Banned or InvalidRequest or UnderRepair or Constant.kErrorCodeServerError))
            return true;
        LoadingCanvas.Instance.Hide();
        if (PopupManager.Instance.CreatePopupMessage(Constant.kError, answer.error.message, Constant.kOk, ApplicationManager.BackToSceneLogin) == null)
            ApplicationManager.BackToSceneLogin();
        return false;
    }

    /// <summary>Nothing has changed.</summary>
    public static void TellRefusal(WSError? error) => PopupManager.Instance.CreatePopupMessage(Constant.kError, (error ?? nullResponseError).message, Constant.kClose);

    private void AskToTryAgain<T>(Exchange<T> exchange) where T : WSBaseDataResponse
    {
        if (exchange.Form != null)
            LoadingCanvas.Instance.Hide();
        var dialog = PopupManager.Instance.CreatePopupDialogWithXAsCancel(Constant.kWarning, nullResponseError.message, Constant.kTryAgain, Constant.kCancel, Again, GiveUp);
        if (dialog == null)
            GiveUp();

        void Again()
        {
            if (exchange.Form != null)
                LoadingCanvas.Instance.Show();
            (exchange.HandleDefaultError, exchange.Token) = (true, null);
            Send(exchange);
        }

        void GiveUp() => exchange.Finish(false, nullResponseError, null);
    }
}
