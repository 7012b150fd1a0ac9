namespace Cindertide.Game;

/// <summary>
/// A feature from which the player gets something, for a price or for nothing. Its screens take their deals from the same
/// methods that stand in <see cref="All"/>; nobody has to register it.
/// </summary>
public interface IDeals
{
    /// <summary>Every deal that there is for the player, also those that are closed now.</summary>
    static abstract IEnumerable<Deal> All();

    /// <summary>For tools: brings a player in mid-game to where some of these deals are open.</summary>
    static virtual void Prepare()
    {
    }
}
