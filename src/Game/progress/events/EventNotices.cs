namespace Cindertide.Game;

/// <summary>The festival: every event that runs now.</summary>
public sealed class EventNotices(DataManager save) : IHomeFeature
{
    public bool IsOnHome => Running.Any();

    public NoticeBadgeType Notice => Running.Any(record => record.Notice == NoticeBadgeType.Red) ? NoticeBadgeType.Red : NoticeBadgeType.None;

    public int NewsCount => Running.Where(record => record.Notice == NoticeBadgeType.Red).Sum(record => record.NewsCount);

    public IEnumerable<Deal> Gifts => Running.SelectMany(static record => record.Gifts);

    /// <summary>Of the event that goes first, among those whose time the list shows.</summary>
    public DateTime? Ends => Running.Where(record => !record.Info!.IsBonus).Min(record => record.Ends);

    /// <summary>Those that a player can look at. The piggy bank has a way of its own.</summary>
    public IEnumerable<IEventData> Running => save.ActiveEvents.Where(record => record is { Info.eventDetailPrefab: not null } and not MetaEvent_20_Data);
}
