namespace Cindertide.Workshop;

/// <summary>Something that a squad can have, and how it is tried at the range.</summary>
internal sealed record ArsenalEntry(string Name, string Promise, Func<ArsenalResult> Try)
{
    /// <summary>Of the shown power.</summary>
    private const float Least = 0.5f, Most = 2;

    public const float Seconds = 20;

    /// <summary>What a plan does in a second must fit the power that the screens show for it; the power is asked while the squad is there. What strikes at random needs several battles.</summary>
    public static ArsenalEntry ForPower(string name, string promise, RangePlan plan, Func<float> power, float seconds = Seconds, int battles = 1) => new(name, promise, () =>
    {
        var seen = Enumerable.Range(1, battles).Select(seed => ShootingRange.Watch(plan, seconds, range => (Damage: range.Damage / range.Seconds, Shown: power()), seed)).ToList();
        return ArsenalResult.Of(seen.Average(battle => battle.Damage), seen[0].Shown, "damage/s", Least, Most);
    });
}

/// <summary>What came of it beside what was promised, both in the same unit.</summary>
internal sealed record ArsenalResult(float Did, float Promised, string Unit, string Fault)
{
    /// <summary>What else was seen.</summary>
    public string Note { get; init; } = "";

    public static ArsenalResult Of(float did, float promised, string unit, float least, float most) =>
        new(did, promised, unit, Judge(did, did / promised, least, most));

    private static string Judge(float did, float share, float least, float most) =>
        did == 0 || float.IsNaN(did) ? "does nothing" : share < least ? "too little" : share > most ? "too much" : "";
}
