using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

public partial class GamePlayManager
{
    private enum Post
    {
        /// <summary>The books are open.</summary>
        None,

        Waiting,
        Delivered,
        GivenUp,

        /// <summary>By a fault: what was found is saved, the rest is lost.</summary>
        Failed,
    }

    /// <summary>The event has closed while the battle went on.</summary>
    private const int CodeOfClosedEvent = 504;

    private Post post;
    private bool isEventOver;

    public bool isWin { get; protected set; }

    /// <summary>The result stands; the score is final.</summary>
    public bool IsEnding { get; protected set; }

    /// <summary>Run once when the battle starts ending.</summary>
    public Action EndingCallBack { get; set; }

    /// <summary>The battle is won or lost. Only the first call counts.</summary>
    public virtual void SetUpEndGame(bool isWin)
    {
        if (IsEnding)
            return;
        Judge(isWin);
        StartRoutine(EndGameRoutine());
    }

    /// <summary>
    /// The program ends. What was won and found is written at once, and who leaves in the middle of a battle has given it up. Who
    /// leaves before the first touch has not begun it, and whose ship has fallen only says no to its return.
    /// </summary>
    protected virtual void CloseAtOnce()
    {
        if (post != Post.None)
            return;
        if (currentState is not (State.play or State.endgame))
        {
            // One of the first battles goes on at the next start, for nothing.
            if (!DataManager.Instance.isInGamePlayTutorial)
                GiveBackPrice();
            return;
        }
        if (!IsEnding)
        {
            bool isBeaten = waveManager is { IsMapBeaten: true };
            didQuitByUser = !isBeaten && Mount is { currentState: not (IMountController.State.waitToRevive or IMountController.State.die) };
            Judge(isBeaten);
        }
        CloseBooks();
        DataManager.Save(saveInBackground: false, forceSave: true);
    }

    private void Judge(bool hasReachedTheEnd)
    {
        isWin = BattleMode.Current.IsWon(this, hasReachedTheEnd);
        IsEnding = true;
        collectionInfo.totalNumberOfEnemies = currentGamePlayInfo.canAttack ? CountEnemySpawned : 0;
        collectionInfo.numEnemiesKilled = CountEnemyDied;
    }

    /// <summary>Each part is a routine of its own: a fault ends that part, and the player gets home all the same.</summary>
    private IEnumerator EndGameRoutine()
    {
        yield return StartRoutine(ShowEnd());
        currentState = State.endgame;
        CloseBooks();
        while (post == Post.Waiting)
            yield return null;
        if (post != Post.Delivered)
        {
            yield return Wait.Seconds(0.2f);
            SceneLoader.Instance.LoadLevel(isEventOver || post == Post.Failed ? Constant.SCENENAME_MainMenu : Constant.SCENENAME_Login);
            yield break;
        }
        string next = Constant.SCENENAME_MainMenu;
        // A trial brings nothing; the ship that was tried is shown at home.
        if (!GameSetting.IsDemoShip)
            yield return StartRoutine(ShowResult(chosen => next = chosen));
        if (GameSetting.isTestMode && next == Constant.SCENENAME_MainMenu)
            next = Constant.SCENENAME_TestGamePlay;
        SceneLoader.Instance.LoadLevelAndSubmitScore(next);
    }

    private IEnumerator ShowEnd()
    {
        EndingCallBack?.Invoke();
        panelResult?.Remember();
        if (isWin && BattleMode.Current.TimeLimit > 0)
            yield return ShowFinale();
        if (isWin)
            yield return ShowVictory();
        currentState = State.endgame;
        PressBackKeyController.instance.RemoveCallback(backKey);
        callbackManager.callbackEndGame?.Invoke();
        yield return HideDisplay();
    }

    private IEnumerator ShowResult(Action<string> choose)
    {
        if (panelResult is { } panel)
            yield return panel.Ask(this, choose);
    }

    /// <summary>Once, however the battle ends: the tally becomes final, and the service gets it.</summary>
    private void CloseBooks()
    {
        if (post != Post.None)
            return;
        post = Post.Waiting;
        try
        {
            UtilitiesForGamePlayManager.SetDataEndGame(this);
        }
        catch (Exception error)
        {
            World.Log.Error("The tally of the battle is not whole", error);
        }
        SendScore();
    }

    private void SendScore()
    {
        try
        {
            BattleMode.Current.Post(this, Answered);
        }
        catch (Exception error)
        {
            World.Log.Error("The result of the battle cannot be written", error);
            if (post == Post.Delivered)
                return;
            UtilitiesForGamePlayManager.SaveHaul(this);
            PlayerNotices.Tell(Terms.Get("Battle/ResultLost"));
            post = Post.Failed;
        }
    }

    /// <summary>Until the service has taken the result, or the player has given up.</summary>
    private void Answered(WSError? error)
    {
        if (error == null)
            post = Post.Delivered;
        else if (error.code == Constant.kErrorCodeCantConnectToServer)
            PopupManager.Instance.CreatePopupDialogWithXAsCancel(Constant.kWarning, error.message, Constant.kTryAgain, Constant.kCancel, SendScore, GiveUp);
        else
        {
            isEventOver = error.code == CodeOfClosedEvent && isPlayingDungeonEvent;
            PopupManager.Instance.CreatePopupMessage(Constant.kError, error.message, BattleMode.Current.LeaveButton, GiveUp);
        }
    }

    private void GiveUp() => post = Post.GivenUp;

    private IEnumerator ShowVictory()
    {
        if (Mount is not { currentState: IMountController.State.fly } || panelVictory == null)
            yield break;
        btnPause?.Hide();
        yield return Wait.Seconds(1);
        panelVictory.Init(BattleMode.Current.Stars(this));
        var told = panelVictory.Show();
        yield return Wait.Seconds(1);
        Mount?.MoveOverScreen();
        yield return told;
    }

    protected IEnumerator HideDisplay()
    {
        timeScaleManager.Reset();
        btnSkill?.Hide();
        btnPause?.Hide();
        mountHealthBar?.Hide();
        yield return Wait.Seconds(1);
        AudioManager.StopMusic();
        foreach (var part in (HudPart[])[collectObject, lootItemIndicatorController, comboInfo, passUser])
            part?.Hide();
        fightBossProgressBar?.Hide();
        diveProgress?.Hide();
        bossHealthBar?.Hide();
    }
}
