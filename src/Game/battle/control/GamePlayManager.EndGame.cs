using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

public partial class GamePlayManager
{
    private enum Post
    {
        Waiting,
        Delivered,
        GivenUp,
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
        this.isWin = BattleMode.Current.IsWon(this, isWin);
        IsEnding = true;
        EndingCallBack?.Invoke();
        StartRoutine(EndGameRoutine());
    }

    private IEnumerator EndGameRoutine()
    {
        collectionInfo.totalNumberOfEnemies = currentGamePlayInfo.canAttack ? CountEnemySpawned : 0;
        collectionInfo.numEnemiesKilled = CountEnemyDied;
        panelResult?.Remember();
        if (isWin && BattleMode.Current.TimeLimit > 0)
            yield return ShowFinale();
        if (isWin)
            yield return ShowVictory();
        currentState = State.endgame;
        PressBackKeyController.instance.RemoveCallback(backKey);
        callbackManager.callbackEndGame?.Invoke();
        yield return HideDisplay();
        string next = Constant.SCENENAME_MainMenu;
        UtilitiesForGamePlayManager.SetDataEndGame(this);
        yield return PostScore();
        if (post == Post.GivenUp)
        {
            yield return Wait.Seconds(0.2f);
            SceneLoader.Instance.LoadLevel(isEventOver ? Constant.SCENENAME_MainMenu : Constant.SCENENAME_Login);
            yield break;
        }
        // A trial brings nothing; the ship that was tried is shown at home.
        if (panelResult != null && !GameSetting.IsDemoShip)
            yield return panelResult.Ask(this, chosen => next = chosen);
        if (GameSetting.isTestMode && next == Constant.SCENENAME_MainMenu)
            next = Constant.SCENENAME_TestGamePlay;
        SceneLoader.Instance.LoadLevelAndSubmitScore(next);
    }

    /// <summary>Until the service has taken the result, or the player has given up.</summary>
    private IEnumerator PostScore()
    {
        post = Post.Waiting;
        SendScore();
        while (post == Post.Waiting)
            yield return null;
    }

    private void SendScore() => BattleMode.Current.Post(this, error =>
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
    });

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
