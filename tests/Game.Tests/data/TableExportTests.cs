/*
 * Writes each DataAsset out as text, serves that text under a second path and loads it from there;
 * writing the loaded copy out again must give the same text. Texts is the in-memory source that
 * the AssetStore asks for those copies.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class TableExportTests
{
    private const string Copy = "copies/";

    /// <summary>Every table says in its text all that it holds.</summary>
    [Fact]
    public void AnExportedTableIsReadBackAsItWas()
    {
        using var world = new World(1);
        var assets = world.Get<AssetStore>();
        var texts = new Texts();
        assets.Add(texts);
        foreach (string path in assets.PathsIn(typeof(DataAsset)).ToList())
        {
            string text = AssetText.Of(Assets.Load<DataAsset>(path));
            texts.All[Copy + path] = text;
            Assert.Equal(text, AssetText.Of(Assets.Load<DataAsset>(Copy + path)));
        }
        // Without this, a store that lists no tables would pass.
        Assert.NotEmpty(texts.All);
        Assert.Empty(world.Log.Errors);
    }

    private sealed class Texts : IAssetSource
    {
        public readonly Dictionary<string, string> All = [];

        /// <summary>
        /// Paths outside the copies give null.
        /// </summary>
        public object Make(Type type, string path) => All.GetValueOrDefault(path);
    }
}
