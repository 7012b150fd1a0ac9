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

    public override void StartShow()
    {
        var save = DataManager.Instance;
        sliderMusicVolume.SetSilently(AudioManager.instance.musicVolume);
        sliderSfxVolume.SetSilently(AudioManager.instance.soundVolume);
        sliderTouchSensitivity.SetSilently(save.sensitivity);
        toggleHighFPS.SetSilently(save.isHighFPS);
        toggleFullScreen.SetSilently(World.Get<Display>().FullScreen);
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
}
