namespace Cindertide.Game.Tests;

/// <summary>Hears what is reported.</summary>
internal sealed class Listener : IAnalyticsSink
{
    public List<(string Name, Dictionary<string, object> Values)> Told { get; } = [];

    /// <summary>Of the player, as the last report had them.</summary>
    public Dictionary<string, object> Player { get; private set; } = [];

    public void Write(string name, ReadOnlySpan<(string Key, object Value)> parameters, IReadOnlyDictionary<string, object> properties)
    {
        Told.Add((name, parameters.ToArray().ToDictionary(value => value.Key, value => value.Value)));
        Player = new(properties);
    }
}
