using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class EventLogTests
{
    /// <summary>What goes with every event may say who plays.</summary>
    [Fact]
    public void ALineHasPlainNumbersAndNoPlayer()
    {
        using var world = new World(seed: 1);
        string path = Path.Combine(TestFolder.New(), "events.log");
        new EventLog(path).Write("purchase", [("time", 6.3500004f), ("gold", 20_000_000f), ("value", 0.05), ("count", 3)], new Dictionary<string, object> { ["player_name"] = "Maro" });
        Assert.True(SpinWait.SpinUntil(() => File.Exists(path) && File.ReadAllText(path).EndsWith('\n'), TimeSpan.FromSeconds(10)));
        Assert.EndsWith(" purchase time=6.35 gold=20000000 value=0.05 count=3\n", File.ReadAllText(path));
    }
}
