namespace Cindertide.Game;

/// <summary>How something went that was done to the squad, with the server's error if it was the reason.</summary>
public abstract class SquadResult<TStatus> where TStatus : struct, Enum
{
    public TStatus status;
    public WSError? error;

    public void Init(TStatus status, WSError? error)
    {
        this.status = status;
        this.error = error;
    }
}
