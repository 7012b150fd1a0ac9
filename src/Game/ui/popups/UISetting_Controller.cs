using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Volumes, steering and the picture. Every change counts at once.</summary>
public sealed class UISetting_Controller : IPopupController
{
    private Slider sliderMusicVolume;
    private Slider sliderSfxVolume;
    private Slider sliderTouchSensitivity;
    private Toggle toggleHighFPS;
    private Toggle toggleFullScreen;
    private Text txtCopyState;
    private Text txtFolder;

    public override void StartShow()
    {
        var save = DataManager.Instance;
        sliderMusicVolume.SetSilently(AudioManager.instance.musicVolume);
        sliderSfxVolume.SetSilently(AudioManager.instance.soundVolume);
        sliderTouchSensitivity.SetSilently(save.sensitivity);
        toggleHighFPS.SetSilently(save.isHighFPS);
        toggleFullScreen.SetSilently(World.Get<Display>().FullScreen);
        ShowCopy();
        TakeBackKey("UISetting_Controller_Close", Close);
        Show();
    }

    public void OnChangeMusicValue(float value)
    {
        AudioManager.instance.musicVolume = value;
        ApplicationManager.enableSave = true;
    }

    public void OnChangeSoundValue(float value)
    {
        AudioManager.instance.soundVolume = value;
        ApplicationManager.enableSave = true;
    }

    public void OnChangeSensitivityValue(float value)
    {
        DataManager.Instance.sensitivity = value;
        ApplicationManager.enableSave = true;
    }

    public void OnChangeHighFPS(bool isOn)
    {
        DataManager.Instance.isHighFPS = isOn;
        ApplicationManager.ApplyFrameRate();
        ApplicationManager.enableSave = true;
    }

    public void OnChangeFullScreen(bool isOn) => World.Get<Display>().FullScreen = isOn;

    /// <summary>A guest signs in first: copies lie under an account.</summary>
    public void OnButtonBackUpClicked()
    {
        if (DataManager.Instance.playerData.isGuest)
            PopupManager.Instance.CreatePopupLogin(BackUp);
        else
            BackUp();
    }

    public void OnButtonFolderClicked() => PopupManager.Instance.Open<PopupCopyFolder>("popups/copy-folder", popup =>
    {
        popup.onClose = ShowCopy;
        popup.StartShow();
    });

    public void OnButtonSupportClicked() => PopupManager.Instance.CreatePopupMailSupport(null, null);

    public void OnButtonDeleteAccountClicked() => PopupManager.Instance.CreatePopupDialog(
        Terms.Get("Setting/DeleteAccount"), FBUtils.SafeStringFormat(Terms.Get("Setting/DeleteQuestion"), DataManager.Instance.playerData.level),
        Constant.kDelete, Constant.kCancel, DeleteAccount, okayBtnType: "red", cancelBtnType: "green");

    private static void DeleteAccount()
    {
        LoadingCanvas.Instance.Show();
        WebserviceHelper.Instance.DeleteAccount((isSuccess, error, _) =>
        {
            LoadingCanvas.Instance.Hide();
            if (isSuccess)
                ApplicationManager.BackToSceneLogin();
            else
                PopupManager.Instance.CreatePopupMessage(Constant.kError, error.message, Constant.kOk);
        });
    }

    private void BackUp() => World.Routines.Start(ApplicationManager.UploadToFirebaseStorage(ShowCopy));

    private void ShowCopy()
    {
        if (!this.Alive())
            return;
        var made = DataManager.Instance.lastSaveTime;
        txtCopyState.Content = made == default ? Terms.Get("Setting/NoCopyYet") : FBUtils.MomentText(made);
        txtFolder.Content = CloudFolder.Chosen;
    }
}
