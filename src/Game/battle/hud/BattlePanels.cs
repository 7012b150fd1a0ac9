using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Over the standing battle: on, settings, out.</summary>
public class PanelPauseManager : HudPart
{
    private const string backKey = "PanelPauseManager_OnButtonResumeClicked";

    public Slider sliderMusicVolume;
    public Slider sliderSfxVolume;
    public Slider sliderTouchSensitivity;

    /// <summary>How far the stage is, in maps of the story.</summary>
    public WaveProgressBar waveProgressBar;

    public override void Show(bool setNow = false)
    {
        base.Show(setNow);
        if (GamePlayManager.instance is { } battle)
            waveProgressBar?.Show(battle);
        sliderMusicVolume?.SetSilently(AudioManager.instance.musicVolume);
        sliderSfxVolume?.SetSilently(AudioManager.instance.soundVolume);
        sliderTouchSensitivity?.SetSilently(DataManager.Instance.sensitivity);
        PressBackKeyController.instance.RegisterCallback(backKey, OnButtonResumeClicked);
    }

    public override void Hide(bool setNow = false)
    {
        base.Hide(setNow);
        PressBackKeyController.instance.RemoveCallback(backKey);
    }

    /// <summary>Which element has the upper hand.</summary>
    public void ShowPopupElementInfo() => PopupManager.Instance.CreatePopupElementInfo();

    public void OnButtonResumeClicked() => GamePlayManager.instance?.ClosePauseScreen();

    /// <summary>One slip must not end a battle: all but the one answer lead back to the pause.</summary>
    public void OnButtonQuitClicked() => PopupManager.Instance.CreatePopupDialog(
        Terms.Get("Battle/GiveUp"), Terms.Get("Battle/GiveUpQuestion"), Terms.Get("Battle/GiveUp"), "",
        onSubmit: () => GamePlayManager.instance?.Quit(), okayBtnType: "red").SetEnableBackKey(true);

    public void OnChangeMusicValue(float value) => AudioManager.instance.musicVolume = value;

    public void OnChangeSoundValue(float value) => AudioManager.instance.soundVolume = value;

    public void OnChangeSensitivityValue(float value) => DataManager.Instance.sensitivity = value;

    protected override void OnDestroyed() => PressBackKeyController.instance.RemoveCallback(backKey);
}
