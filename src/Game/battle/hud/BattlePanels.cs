/*
 * Runs the pause screen of a battle, which switches between two pages, the pause itself and the
 * settings. Show opens on the pause page and ties the back key to resuming; opening the settings
 * registers a second callback under its own key, and closing them takes that one away. Resuming
 * and quitting are handed to GamePlayManager, quitting only after a dialog is confirmed. Volumes
 * and sensitivity live in AudioManager and DataManager, so the sliders write straight through.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Over the standing battle: on, settings, out.</summary>
public class PanelPauseManager : HudPart
{
    /// <summary>
    /// Each name must be the same when a callback is registered and when it is removed; two names
    /// let the settings go without losing the way to resume.
    /// </summary>
    private const string BackKey = "PanelPauseManager_OnButtonResumeClicked";
    private const string BackKeyOfSettings = "PanelPauseManager_OnButtonCloseSetting";

    public Text txtTitle;
    public SceneObject panelPause;
    public SceneObject panelSetting;
    public SceneObject buttonQuit;
    public Slider sliderMusicVolume;
    public Slider sliderSfxVolume;
    public Slider sliderTouchSensitivity;

    /// <summary>How far the stage is, in maps of the story.</summary>
    public WaveProgressBar waveProgressBar;

    /// <summary>What comes now are gifts.</summary>
    private static bool IsWon => GamePlayManager.instance?.waveManager is { IsMapBeaten: true } && !GameSetting.IsDemoShip;

    /// <summary>Where the enemies come without end, nobody loses: each flight has its score.</summary>
    private static string WhatLeavingMeans =>
        GameSetting.IsDemoShip ? ShipDemoController.Instance.IsOfDrone ? "Battle/EndDroneTrialQuestion" : "Battle/EndTrialQuestion"
        : IsWon ? "Battle/EndBonusQuestion"
        : BattleMode.Current.Map == null ? "Battle/EndFlightQuestion" : "Battle/GiveUpQuestion";

    public override void Show(bool setNow = false)
    {
        base.Show(setNow);
        // Left open at the last Hide, the settings would otherwise greet the player again. It also
        // runs when they were never opened, so their key is removed without having been
        // registered.
        OnButtonCloseSetting();
        // Nothing comes before the first flight.
        buttonQuit.Active = !BattleMode.Current.IsLesson;
        if (GamePlayManager.instance is { } battle)
            waveProgressBar.Show(battle);
        PressBackKeyController.instance.RegisterCallback(this, BackKey, OnButtonResumeClicked);
    }

    public override void Hide(bool setNow = false)
    {
        base.Hide(setNow);
        LetGoOfKeys();
    }

    /// <summary>Which element has the upper hand.</summary>
    public void ShowPopupElementInfo() => PopupManager.Instance.CreatePopupElementInfo();

    /// <summary>
    /// The panel does not hide itself here; without a battle the press does nothing.
    /// </summary>
    public void OnButtonResumeClicked() => GamePlayManager.instance?.ClosePauseScreen();

    /// <summary>One slip must not end a battle: all but the one answer lead back to the pause.</summary>
    public void OnButtonQuitClicked() => PopupManager.Instance.CreatePopupDialog(
        Terms.Get(IsWon ? "Battle/Victory" : "Battle/GiveUp"), Terms.Get(WhatLeavingMeans), IsWon ? Constant.kYes : Terms.Get("Battle/GiveUp"), "",
        onSubmit: () => GamePlayManager.instance?.Quit(), okayBtnType: "red")?.SetEnableBackKey(true);

    public void OnChangeMusicValue(float value) => AudioManager.instance.musicVolume = value;

    public void OnChangeSoundValue(float value) => AudioManager.instance.soundVolume = value;

    public void OnChangeSensitivityValue(float value) => DataManager.Instance.sensitivity = value;

    public void OnButtonSettingClicked()
    {
        // Read anew at each opening, as the panel keeps no copy of these values.
        sliderMusicVolume.SetSilently(AudioManager.instance.musicVolume);
        sliderSfxVolume.SetSilently(AudioManager.instance.soundVolume);
        sliderTouchSensitivity.SetSilently(DataManager.Instance.sensitivity);
        ShowSettings(true);
        PressBackKeyController.instance.RegisterCallback(this, BackKeyOfSettings, OnButtonCloseSetting);
    }

    public void OnButtonCloseSetting()
    {
        ShowSettings(false);
        PressBackKeyController.instance.RemoveCallback(BackKeyOfSettings);
    }

    /// <summary>One step back.</summary>
    public void OnButtonCloseClicked()
    {
        // The visible page decides: from the settings back to the pause, from the pause back into
        // battle.
        if (panelSetting.Active)
            OnButtonCloseSetting();
        else
            OnButtonResumeClicked();
    }

    /// <summary>
    /// A panel destroyed without Hide would leave callbacks behind that still point to it.
    /// </summary>
    protected override void OnDestroyed() => LetGoOfKeys();

    private void ShowSettings(bool areShown)
    {
        (panelPause.Active, panelSetting.Active) = (!areShown, areShown);
        txtTitle.Content = Terms.Get(areShown ? "UI/Settings" : "Battle/Paused");
    }

    private static void LetGoOfKeys()
    {
        PressBackKeyController.instance.RemoveCallback(BackKeyOfSettings);
        PressBackKeyController.instance.RemoveCallback(BackKey);
    }
}
