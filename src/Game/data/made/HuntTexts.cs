using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The names of the isles where drones hunt, as terms.</summary>
public sealed class HuntTexts : IAssetSource
{
    public object? Make(Type type, string path) => null;

    public IEnumerable<KeyValuePair<string, string>> Texts(string folder) => folder != "TreasureHuntV2" ? []
        : Assets.Load<TreasureHuntTables>("DataObject/TreasureHunt")!.ListLocations.Select(location => new KeyValuePair<string, string>($"Isle_{location.ID}", location.Name));
}
