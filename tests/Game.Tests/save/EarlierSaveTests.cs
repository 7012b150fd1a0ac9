using System.Text;
using System.Text.Json.Nodes;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>A late player in the middle of several events, as the version of May 2026 has saved him on the 13th of that month.</summary>
public sealed class EarlierSaveTests
{
    [Fact]
    public void NothingOfItIsLost()
    {
        using var world = new World(1);
        world.Clock.Trusted = () => new(2026, 5, 13, 18, 0, 0);
        using var file = typeof(EarlierSaveTests).Assembly.GetManifestResourceStream("late-player.dat");
        using var content = new MemoryStream();
        file.CopyTo(content);
        string former = Encoding.UTF8.GetString(SaveFile.Unpack(content.ToArray()));
        Restart.With(former);
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        ApplicationManager.StartSeasons();
        List<string> left = [.. Values(JsonNode.Parse(former))];
        foreach (string value in Values(JsonNode.Parse(DataManager.GenerateDataJsonString())))
            left.Remove(value);
        // The calendar has other weights for the Strange Eggs now.
        left.RemoveAll(value => value.StartsWith(".metaEvent_06_Data.", StringComparison.Ordinal) && value.EndsWith(".weight: 1000000", StringComparison.Ordinal));
        // So many kinds of drones he has met, food included. His achievement no longer counts that.
        Assert.Equal(["._achievementData.achievements.currentValue: 30"], left);
        Assert.Equal(30, DataManager.Instance.glimmerdexData.myGlimmerdex.Count);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>With their places, but for those that stand for nothing. The order of a list tells nothing.</summary>
    private static IEnumerable<string> Values(JsonNode part, string place = "") => part switch
    {
        JsonObject record => record.SelectMany(field => Values(field.Value, $"{place}.{field.Key}")),
        JsonArray list => list.SelectMany(one => Values(one, place)),
        null => [],
        _ => $"{part}" is "" or "0" or "false" ? [] : [$"{place}: {part}"],
    };
}
