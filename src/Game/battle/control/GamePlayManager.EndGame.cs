namespace Cindertide.Game;

public partial class GamePlayManager
{
    public bool isWin { get; private set; }

    /// <summary>The result stands; the score is final.</summary>
    public bool IsEnding { get; private set; }

    /// <summary>Run once when the battle starts ending.</summary>
    public Action EndingCallBack { get; set; }

    /// <summary>The battle is won or lost. Only the first call counts.</summary>
    public virtual void SetUpEndGame(bool isWin)
    {
        if (IsEnding)
            return;
        this.isWin = isWin;
        IsEnding = true;
        currentState = State.endgame;
        EndingCallBack?.Invoke();
        callbackManager.callbackEndGame?.Invoke();
    }
}
