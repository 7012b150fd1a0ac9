namespace Cindertide.Game;

/// <summary>
/// What a battle promises. Its mode fills this when the battle is paid for (<see cref="BattleMode.Promise"/>), and the result
/// pays it, whatever has turned by then: a day, a week, an event. It is saved with the player until the result is: if the program
/// ends before, the next start does what closing the window does (<see cref="UnpaidBattle"/>).
/// </summary>
public sealed record BattlePromise
{
    public GamePlayMode Mode;

    /// <summary>The place's name, as titles show it.</summary>
    public string Place = "";

    /// <summary>Its number in the mode, and that of the place beside it; -1 for none.</summary>
    public int Map = -1, Side = -1;

    /// <summary>Of a victory with one star, two ...; a single entry where stars do not count. Empty where nothing is left to win.</summary>
    public List<List<WSRewardData>> Rewards = [];

    /// <summary>Scores that the stars ask for, where they do: those of the day on which it began.</summary>
    public List<float> Marks = [];

    /// <summary>It is the last place of its run.</summary>
    public bool IsLast;

    /// <summary>The day, week or run that the battle belongs to; see <see cref="BattleMode.Term"/>.</summary>
    public long Term;

    /// <summary>Shares that the player's favours add to the gold, and to what drones learn.</summary>
    public float MoreGold, MoreExp;

    /// <summary>What was paid. It comes back when the battle cannot be made.</summary>
    public StackableItemData? Price;

    /// <summary>Null until the battle is decided. From then on it grows no worse.</summary>
    public CollectionInfo? Tally;

    /// <summary>With a <see cref="Tally"/>: how it was decided.</summary>
    public bool IsWon;

    /// <summary>Something new has begun meanwhile: the rewards are paid all the same, but nothing moves on there.</summary>
    public bool IsOver => Term != BattleMode.Of(Mode).Term;

    public List<WSRewardData> RewardsFor(int stars) => Rewards.Count == 0 || stars < 1 ? [] : Rewards[Math.Min(stars, Rewards.Count) - 1];
}
