using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a player sees whose save cannot be read. Nothing is tried or written without their choice.</summary>
public sealed class SaveFailureDialog : LoginPopup
{
    private Text txtWords;
    private Text txtHelp;

    /// <summary>There when the account has a copy.</summary>
    private SceneObject copy;

    private Text txtCopyTime, txtCopyOwner;

    private DataManager found;

    /// <summary>Ends when the player wants to try again, or when a game is in place.</summary>
    public static IEnumerator Ask()
    {
        bool isAnswered = false;
        PopupManager.Instance.Open<SaveFailureDialog>("popups/save-failure", popup =>
        {
            popup.onClose = () => isAnswered = true;
            popup.Init();
        });
        do
            yield return null;
        while (!isAnswered);
    }

    public void Init()
    {
        bool canWrite = Makers.Support != "";
        txtWords.Content = Terms.Get(canWrite ? "Error/CantReadSaveFile" : "Error/CantReadSave");
        // Who has no mail program finds the address and the folder on the screen.
        txtHelp.Content = canWrite
            ? FBUtils.SafeStringFormat(Terms.Get("Error/SaveHelp"), Makers.Support, ProgramFolders.Data)
            : FBUtils.SafeStringFormat(Terms.Get("Error/SaveFolder"), ProgramFolders.Data);
        copy.Active = false;
        Begin();
        if (ApplicationManager.Account.SignedIn is { } player)
            LookForCopy(player.Id);
    }

    public void Again() => Close();

    public void Support() => DevUtils.SendSupportEmail();

    public void UseCopy()
    {
        if (!IsOpen || found == null)
            return;
        ApplicationManager.LogEvent("data_restore_start");
        ApplicationManager.GoOnWith(found, () =>
        {
            ApplicationManager.LogEvent("data_restore_complete");
            Close();
        });
    }

    public void AskToBeginAnew() => PopupManager.Instance.CreatePopupDialog(
        Terms.Get("UI/NewGame"), Terms.Get("Error/BeginAnewQuestion"), Constant.kYes, Constant.kNo, BeginAnew, okayBtnType: "red");

    private void BeginAnew()
    {
        DataManager.Init(beginAnew: true);
        Close();
    }

    private void LookForCopy(string account)
    {
        int life = Object.LifeNumber;
        ApplicationManager.DownloadFromFirebaseStorageWithStream(account, (_, save) =>
        {
            if (save == null || Object.LifeNumber != life)
                return;
            found = save;
            txtCopyTime.Content = FBUtils.MomentText(save.lastDateOnline);
            txtCopyOwner.Content = FBUtils.SafeStringFormat(Terms.Get("UI/CopyOwner"), save.playerData.name, save.playerData.level);
            txtWords.Content = Terms.Get("Error/CantReadSaveFile2");
            copy.Active = true;
        });
    }
}
