namespace Cindertide.Game;

/// <summary>Where players meet and hear of the game.</summary>
public enum ENUM_COMMUNITY
{
    NONE,
    GROUP,
    FANPAGE,
    STUDIO,
}

/// <summary>A social channel that the player followed, and got the reward for.</summary>
public class CommunityProgress : IDeals
{
    private const int Diamonds = 10;

    public ENUM_COMMUNITY type;
    public DateTime DateComplete;

    public CommunityProgress()
    {
    }

    public CommunityProgress(ENUM_COMMUNITY type, DateTime dateComplete)
    {
        this.type = type;
        DateComplete = dateComplete;
    }

    /// <summary>For the first visit.</summary>
    public static Deal Gift(ENUM_COMMUNITY channel)
    {
        var visited = DataManager.Instance.CommunityProgress;
        return new("community", channel)
        {
            Goods = [new(ItemInfo.ItemID.diamond, Diamonds)],
            Left = () => visited.Exists(visit => visit.type == channel) ? 0 : 1,
            Log = new("settings", channel.ToString(), "community"),
            Mark = () => visited.Add(new(channel, DateTimeHelper.Instance.GetTimeNow())),
        };
    }

    static IEnumerable<Deal> IDeals.All() => [Gift(ENUM_COMMUNITY.GROUP), Gift(ENUM_COMMUNITY.FANPAGE), Gift(ENUM_COMMUNITY.STUDIO)];
}
