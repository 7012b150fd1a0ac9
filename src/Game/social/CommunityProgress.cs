namespace Cindertide.Game;

public enum ENUM_COMMUNITY
{
    NONE,
    GROUP,
    FANPAGE,
    STUDIO,
}

/// <summary>A social channel that the player followed, and got the reward for.</summary>
public class CommunityProgress
{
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
}
