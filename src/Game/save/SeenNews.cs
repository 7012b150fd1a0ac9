namespace Cindertide.Game;

/// <summary>
/// What the player has seen waiting behind each way: the one memory of all marks that call him. Red with "!" is only what came since he was
/// there; what he left lying keeps a still dot.
/// </summary>
public sealed class SeenNews
{
    /// <summary>By place: so much waited when the player left it, or less if some of that has gone since.</summary>
    private Dictionary<string, int> counts = [];

    /// <param name="notice">What waits there.</param>
    /// <param name="news">How much of it is worth a call.</param>
    public NoticeBadgeType MarkOf(string place, NoticeBadgeType notice, int news)
    {
        if (notice == NoticeBadgeType.None)
            news = 0;
        if (news < counts.GetValueOrDefault(place))
            Look(place, news);
        return notice == NoticeBadgeType.None ? notice : news > counts.GetValueOrDefault(place) ? notice : NoticeBadgeType.Still;
    }

    /// <summary>The player is there.</summary>
    public void Look(string place, int news)
    {
        if (counts.GetValueOrDefault(place) == news)
            return;
        if (news == 0)
            counts.Remove(place);
        else
            counts[place] = news;
        ApplicationManager.enableSave = true;
    }
}
