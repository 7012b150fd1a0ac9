namespace Cindertide.Game;

/// <summary>An event that comes again each season and keeps what an ended season left.</summary>
public abstract class SeasonalEventData : IEventData
{
    private int _operatingSeason = 1;

    protected SeasonalEventData()
    {
    }

    protected SeasonalEventData(WSEventData description) : base(description)
    {
    }

    public int OperatingSeason => _operatingSeason;

    public override bool IsForgottenAtItsEnd => false;

    public void SetOperatingSeason(int season) => _operatingSeason = season;

    /// <summary>The id is the number of the season. A later one that the save knows is not taken back.</summary>
    public override bool Continues(WSEventData description) => eventHash == ApplicationManager.SeasonHash && OperatingSeason >= DataHelper.ReadInt(description.eventId);

    /// <summary>Also the number of an earlier season, when a clock was ahead: the next one begins anew.</summary>
    public override void InitData(WSEventData description)
    {
        base.InitData(description);
        SetOperatingSeason(DataHelper.ReadInt(description.eventId));
    }

    /// <summary>Seasons turn at midnight, whatever hour stands beside the day.</summary>
    protected override DateTime ReadTime(string text) => base.ReadTime(text).Date;

    /// <summary>The board of a season names the map that opens it. Without one it stays closed.</summary>
    protected static bool IsReached(int stageUnlock) => stageUnlock > 0 && DataManager.Instance.storyModeData.currentMap >= stageUnlock;
}
