using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

public partial class GamePlayManager
{
    /// <summary>Resumes that ease in; later ones are immediate.</summary>
    private const int GentleResumes = 3;

    /// <summary>Seconds after which a ship that nobody steers does not fight on.</summary>
    private const float LongestAbsence = 20;

    /// <summary>Lies over the way back into the battle, while it waits for the connection.</summary>
    public SceneObject goLoadingCanvas;

    private int countPauseGame;

    /// <summary>Of the battle, since the last touch or key. Who has not begun cannot have gone.</summary>
    private float secondsAlone = float.NegativeInfinity;
    private RoutineSlot pauseWhileAway;

    private bool LastInternetReached { get; set; } = true;

    /// <summary>The player gave up in the pause.</summary>
    public bool didQuitByUser { get; private set; }

    public void OpenPauseScreen()
    {
        if (!CheckLogicGamePlay.CheckCanPause(this))
            return;
        currentSubState = SubState.pause;
        HoldShip(true);
        btnPause?.Hide(true);
        timeScaleManager.StopTweenTimeScale();
        TimeScaleManager.timeScale = 0;
        panelPause.Show();
    }

    /// <summary>The first battles end at home, with what the next lesson needs.</summary>
    protected virtual bool HasWayBack => !DataManager.Instance.isInGamePlayTutorial;

    /// <summary>Escape pauses. Before the first touch it leads home, which gives back what the battle has cost.</summary>
    private void GoBack()
    {
        if (currentState is State.play or State.endgame)
            OpenPauseScreen();
        else if (HasWayBack && !SceneLoader.Instance.isLoading)
            SceneLoader.Instance.LoadLevel(SceneOfHome);
    }

    public void ClosePauseScreen()
    {
        if (!IsPauseGame || !LastInternetReached)
            return;
        LeavePause();
        countPauseGame++;
        btnPause?.Show(true);
        HoldShip(false);
        timeScaleManager.StopTweenTimeScale();
        if (countPauseGame > GentleResumes)
            TimeScaleManager.timeScale = timeScaleManager.currenTimeScale;
        else
            timeScaleManager.EaseBack(0.75f);
    }

    public void Quit()
    {
        LeavePause();
        // Whoever leaves need not listen to the end.
        if (Dialogue_Manager.isShow)
            Dialogue_Manager.HideDialogueList();
        handGuide?.Hide(true);
        timeScaleManager.Reset();
        if (waveManager is { IsMapBeaten: true })
        {
            HoldShip(false);
            BringIn();
            SetUpEndGame(true);
            return;
        }
        didQuitByUser = true;
        UIStoryMode_Controller.battleStatus = UIStoryMode_Controller.BattleStatus.quit;
        Mount?.ForceToDie(true);
    }

    protected override void OnAppNotice(AppNotice notice)
    {
        if (notice == AppNotice.Quitting)
            CloseAtOnce();
        if (notice is AppNotice.Paused or AppNotice.FocusLost)
            pauseWhileAway.Restart(this, PauseWhenPossible());
        else if (notice != AppNotice.Slept)
            pauseWhileAway.Stop();
        else if (currentState == State.play)
            StartRoutine(PauseWhenPossible());
        if (notice is AppNotice.Paused or AppNotice.Slept)
            Events.Left(isBack: false);
        if (notice is AppNotice.Resumed or AppNotice.Slept)
            Events.Left(isBack: true);
    }

    /// <summary>A parked ship wins nothing: the battle waits as soon as there can be a pause.</summary>
    private void WatchForSteering()
    {
        bool canSteer = !IsPauseGame && !Dialogue_Manager.isShow && Mount is { canTouch: true };
        secondsAlone = World.Get<Input>().IsInUse ? 0 : canSteer ? secondsAlone + Time.Delta : MathF.Min(secondsAlone, 0);
        if (secondsAlone >= LongestAbsence)
            OpenPauseScreen();
    }

    /// <summary>There are moments without a pause, such as a boss's entrance or a lesson that closes by itself; the pause comes after them.</summary>
    private IEnumerator PauseWhenPossible()
    {
        while (currentState != State.endgame)
        {
            if (!SceneLoader.Instance.isLoading)
                OpenPauseScreen();
            if (panelPause is { IsShown: true })
                yield break;
            yield return null;
        }
    }

    /// <summary>Without a connection the battle waits, where the operators want one.</summary>
    private IEnumerator CheckInternetInBattle()
    {
        const float timeWhileLost = 2;
        var config = GameInformation.instance.CheckInternetConfig;
        for (float time = config.IntervalCheckDuringBattle; config.CheckNetworkDuringBattle;)
        {
            yield return Wait.RealSeconds(time);
            bool? answer = null;
            ApplicationManager.CheckInternetDuringBattle(isOnline => answer = isOnline);
            while (answer == null)
                yield return null;
            LastInternetReached = answer == true;
            if (goLoadingCanvas.Alive())
                goLoadingCanvas.Active = !LastInternetReached;
            if (!LastInternetReached)
                OpenPauseScreen();
            time = LastInternetReached ? config.IntervalCheckDuringBattle : timeWhileLost;
        }
    }

    private void LeavePause()
    {
        currentSubState = SubState.none;
        panelPause?.Hide();
    }

    private void HoldShip(bool hold)
    {
        if (Mount is not { } mount)
            return;
        if (hold)
            mount.TakeHelm(IMountController.Helm.Pause);
        else
            mount.LeaveHelm(IMountController.Helm.Pause);
    }
}
