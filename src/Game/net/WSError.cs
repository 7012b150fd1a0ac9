namespace Cindertide.Game.Drovemark;

/// <summary>Why an operation failed.</summary>
public partial class WSError
{
    public int code;
    public string banReason;

    /// <summary>Minutes until a ban ends; -1 for one without end.</summary>
    public int timeLeft;

    public WSError()
    {
    }

    public WSError(int code) => this.code = code;
}

/// <summary>What every reply can carry.</summary>
public class WSBaseDataResponse
{
    public bool isLoadedFromCache;
    public bool hasNewVersion;
}
