namespace Cindertide.Game;

/// <summary>The next battle of a mode as screens offer it.</summary>
/// <param name="About">One line: where it stands, or what it is about.</param>
/// <param name="Map">Null where the enemies come without end, and when nothing is left to fly.</param>
/// <param name="Rewards">What the next victory brings.</param>
public sealed record ModeOffer(string About, int Stamina, MapInfo Map, List<WSRewardData> Rewards)
{
    /// <summary>Null where nobody counts.</summary>
    public int? BattlesToday { get; init; }

    /// <summary>When it ends or begins anew.</summary>
    public DateTime? End { get; init; }

    /// <summary>Everything is won; something new comes at the <see cref="End"/>.</summary>
    public bool IsDone { get; init; }

    public bool CanFly => !IsDone && BattlesToday is not 0;
}
