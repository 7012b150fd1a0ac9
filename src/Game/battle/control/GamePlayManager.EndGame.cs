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
    /// The last foe falls: the map is won, whatever becomes of the program. What is picked up after this is saved along with the next
    /// save that somebody asks for.
    /// </summary>
    public void NoteVictory()
    {
        if (!IsEnding)
            WriteDown(BattleMode.Current.IsWon(this, hasReachedTheEnd: true), enemyContainer.listEnemies.Count(static enemy => enemy is { IsNormalEnemy: true, IsFighting: false }));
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
            if (isBeaten)
                BringIn();
            else
                BurstWhoFalls();
            didQuitByUser = !isBeaten && Mount is { currentState: not (IMountController.State.waitToRevive or IMountController.State.die) };
            Judge(isBeaten);
        }
        CloseBooks();
        DataManager.Save(saveInBackground: false, forceSave: true);
    }

    /// <summary>A beaten map stays so, even if the ship falls after it.</summary>
    private void Judge(bool hasReachedTheEnd)
    {
        isWin = BattleMode.Current.IsWon(this, hasReachedTheEnd || waveManager is { IsMapBeaten: true });
        IsEnding = true;
        WriteDown(isWin, falling: 0);
    }

    /// <summary>From here on the next start closes the books, should this run not come to it.</summary>
    private void WriteDown(bool isWon, int falling)
    {
        collectionInfo.totalNumberOfEnemies = currentGamePlayInfo.canAttack ? CountEnemySpawned : 0;
        collectionInfo.numEnemiesKilled = CountEnemyDied + falling;
        if (GameSetting.IsDemoShip || post != Post.None)
            return;
        (Promise.Tally, Promise.IsWon) = (collectionInfo, isWon);
        DataManager.Instance.openBattle = Promise;
        DataManager.Save(saveInBackground: true, forceSave: true);
    }

    /// <summary>Who is falling bursts now, and what lies there or is on its way is the player's.</summary>
    private void BringIn()
    {
        BurstWhoFalls();
        itemManager?.DropTheRest();
        foreach (var container in (ItemContainerController?[])[itemGoldContainer, powerUpContainer, itemContainer])
        {
            foreach (var item in container?.listItem.ToArray() ?? [])
            {
                if (item.canBeDrawnIn && Mount is { } ship)
                    Safely.Do(() => item.HandleTakenItem(ship));
            }
        }
    }

    /// <summary>Whoever leaves has beaten them all the same. Guardians fall longer than others: their many points come last, as the next ones count less after them.</summary>
    public void BurstWhoFalls()
    {
        foreach (var enemy in enemyContainer.listEnemies.OrderBy(static enemy => enemy.isBoss).ToArray())
            Safely.Do(enemy.BurstNow);
    }

    /// <summary>No wave comes any more, by a fault: a beaten map is won, any other battle costs nothing and keeps what was found.</summary>
    public void BreakOff()
    {
        if (IsEnding)
            return;
        World.Log.Error("The battle does not go on after a stage");
        if (waveManager.IsMapBeaten)
        {
            SetUpEndGame(true);
            return;
        }
        (IsEnding, post) = (true, Post.Failed);
        UtilitiesForGamePlayManager.SaveHaul(this);
        SceneLoader.Instance.LoadLevel(LeadHome("Battle/BrokenOff"));
    }

    /// <summary>Each part is a routine of its own: a fault ends that part, and the player gets home all the same.</summary>
    private IEnumerator EndGameRoutine()
    {
        yield return StartRoutine(ShowEnd());
        currentState = State.endgame;
        DataManager.Instance.isFlying = false;
        CloseBooks();
        // The result is made in a frame of its own, whenever the answer comes.
        do
            yield return null;
        while (post == Post.Waiting);
        if (post != Post.Delivered)
        {
            yield return Wait.Seconds(0.2f);
            SceneLoader.Instance.LoadLevel(isEventOver || post == Post.Failed ? SceneOfHome : Constant.SCENENAME_Login);
            yield break;
        }
        string next = Constant.SCENENAME_MainMenu;
        // A trial brings nothing; the ship that was tried is shown at home.
        if (!GameSetting.IsDemoShip)
            yield return StartRoutine(ShowResult(chosen => next = chosen));
        SceneLoader.Instance.LoadLevelAndSubmitScore(next == Constant.SCENENAME_MainMenu ? SceneOfHome : next);
    }

    private IEnumerator ShowEnd()
    {
        EndingCallBack?.Invoke();
        panelResult?.Remember();
        // A dash would go on through the last sweep, or bring the ship back when it has flown off.
        if (isWin)
            boosterManager.ClearAllBoosters();
        else
            boosterManager.EndNow();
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
    protected void CloseBooks()
    {
        if (post != Post.None)
            return;
        post = Post.Waiting;
        DataManager.Instance.openBattle = null;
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

    /// <summary>Also when the last foes have fallen while the ship was on its way back: the stars are told here alone.</summary>
    private IEnumerator ShowVictory()
    {
        if (panelVictory == null)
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
