using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>What designers can write into their lists. Whatever "check" refuses is theirs to mend.</summary>
internal sealed class DesignersHunt : ValuesHunt
{
    public override string Name => "designers";

    public override string Help => "lines of assets/data that check lets through and nobody would expect: players can go on";

    /// <summary>What is refused would hide the others.</summary>
    protected override int Together => 1;

    protected override IEnumerable<Change> Draw(Random random, SortedDictionary<string, string> today, bool hasList)
    {
        string[] files = [.. DesignersFiles.All];
        random.Shuffle(files);
        foreach (string file in files)
        {
            string value = new UnusualValue(random).Of(DesignersFiles.Read(file), out string change);
            yield return new(file, value, $"{file}{change}");
        }
    }

    protected override bool IsRefused(List<Change> changes)
    {
        using var world = new World(seed: 1);
        DesignersFiles.Use(changes.ToDictionary(change => change.Key, change => change.Value));
        return TableCheck.RunLists().Count > 0 || AssetCheck.Run().Problems.Count + CheckCommand.ProblemsOfData().Count > 0;
    }
}
