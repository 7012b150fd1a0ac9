using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>What operators can set in a running game.</summary>
internal sealed class OperatorsHunt : ValuesHunt
{
    public override string Name => "operators";

    public override string Help => "values that operators can set and nobody would expect: players can go on, and lose nothing by them";

    protected override IEnumerable<Change> Draw(Random random, SortedDictionary<string, string> today, bool hasList)
    {
        // Who demands an update locks players out on purpose. Without a list of their own, operators change what is built in.
        string[] keys = [.. today.Keys.Where(key => key != FirebaseRemoteConfigKey.kVersion && (hasList || BuiltIn.Contains(key)))];
        int[] places = [.. Enumerable.Range(0, keys.Length)];
        random.Shuffle(places);
        // By their names what belongs together stands side by side: it is changed together.
        foreach (string key in places.SelectMany(place => new[] { keys[place], keys[(place + 1) % keys.Length] }).Distinct())
        {
            string value = new UnusualValue(random).Of(today[key], out string change);
            yield return new(key, value, $"{key}{(change.StartsWith('"') ? $" = {change}" : change)}");
        }
    }
}
