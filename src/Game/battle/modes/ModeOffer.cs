namespace Cindertide.Game;

/// <summary>A battle as screens offer it: the next one of a mode, or one that the player picks.</summary>
/// <param name="About">One line: where it stands, or what it is about.</param>
/// <param name="Map">Null where the enemies come without end, and when nothing is left to fly.</param>
/// <param name="Rewards">What the next victory brings.</param>
public sealed record ModeOffer(string Name, string About, int Stamina, MapInfo? Map, List<WSRewardData> Rewards)
{
    /// <summary>The victory was won before; the rewards are what is left to win.</summary>
    public bool IsClaimed { get; init; }

    /// <summary>The next chest that stars open; null where a flight cannot bring any.</summary>
    public RewardUnlockInfo? NextChest { get; init; }

    /// <summary>Each victory brings the rewards, not only the first.</summary>
    public bool PaysAgain { get; init; }

    /// <summary>What the battle costs.</summary>
    public ItemInfo.ItemID Fuel { get; init; } = ItemInfo.ItemID.stamina;

    /// <summary>What is special there.</summary>
    public string Words { get; init; } = "";

    /// <summary>One for each star.</summary>
    public List<string> Goals { get; init; } = [];

    /// <summary>The stars that the player has.</summary>
    public bool[] Stars { get; init; } = [];

    /// <summary>That a ship should have; null where the enemies are as strong as the player.</summary>
    public int? AdvisedLevel { get; init; }

    /// <summary>That any ship can take here; null where each has its own.</summary>
    public int? Hits { get; init; }

    /// <summary>That all enemies but the bosses have; null where the map tells, or nobody can.</summary>
    public ICharacterController.Element? Element { get; init; }

    /// <summary>Null where nobody counts.</summary>
    public int? BattlesToday { get; init; }

    /// <summary>Each battle takes one; they come back with time. Null where none is needed.</summary>
    public (int Held, int Most)? Tickets { get; init; }

    /// <summary>When another ticket comes by itself.</summary>
    public DateTime? NextTicket { get; init; }

    /// <summary>A ticket for the flight is there, or none is needed.</summary>
    public bool HasTicket => Tickets is not { Held: < 1 };

    /// <summary>What a flight takes, as buttons say it; empty where it is free.</summary>
    public string Price => Stamina <= 0 ? "" : Markup.Amount(Fuel, Stamina) + Ticket;

    /// <summary>Stands behind the fuel.</summary>
    public string Ticket => Tickets is { } tickets ? $"  {Markup.Price("ticket", 1, tickets.Held)}" : "";

    /// <summary>When it ends or begins anew.</summary>
    public DateTime? End { get; init; }

    /// <summary>Everything is won; something new comes at the <see cref="End"/>.</summary>
    public bool IsDone { get; init; }

    public bool CanFly => !IsDone && BattlesToday is not 0;
}
