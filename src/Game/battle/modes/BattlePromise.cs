namespace Cindertide.Game;

/// <summary>
/// What a battle promises. Its mode fills this when the battle is paid for (<see cref="BattleMode.Promise"/>), and the result
/// pays it, whatever has turned by then: a day, a week, an event.
/// </summary>
public sealed record BattlePromise(GamePlayMode Mode)
{
    /// <summary>The place's name, as titles show it.</summary>
    public string Place { get; init; } = "";

    /// <summary>Of a victory with one star, two ...; a single entry where stars do not count. Empty where nothing is left to win.</summary>
    public IReadOnlyList<List<WSRewardData>> Rewards { get; init; } = [];

    /// <summary>It is the last place of its run.</summary>
    public bool IsLast { get; init; }

    /// <summary>The day, week or run that the battle belongs to; see <see cref="BattleMode.Term"/>.</summary>
    public object? Term { get; init; }

    /// <summary>Shares that the player's favours add to the gold, and to what drones learn.</summary>
    public float MoreGold { get; init; }

    /// <inheritdoc cref="MoreGold"/>
    public float MoreExp { get; init; }

    /// <summary>What was paid. It comes back when the battle cannot be made.</summary>
    public StackableItemData? Price { get; init; }

    /// <summary>Something new has begun meanwhile: the rewards are paid all the same, but nothing moves on there.</summary>
    public bool IsOver => !Equals(Term, BattleMode.Of(Mode).Term);

    public List<WSRewardData> RewardsFor(int stars) => Rewards.Count == 0 || stars < 1 ? [] : Rewards[Math.Min(stars, Rewards.Count) - 1];
}
