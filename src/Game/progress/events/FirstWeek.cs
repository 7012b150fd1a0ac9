namespace Cindertide.Game;

/// <summary>The quest of a new player's first days. It is no event of the calendar: it begins when its player does.</summary>
public partial class MetaEvent_NewbieQuest : IHomeFeature
{
    public void ValidateData()
    {
    }
}
