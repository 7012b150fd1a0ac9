/*
 * Checks how assets come into being from JSON files or from registered IAssetSource rules, and how
 * deep copies treat them. Each test first opens an AssetFolder holding path and text pairs, adds a
 * source where it needs one, and then reads through the static Assets. The folder's world collects
 * the errors, so the tests can also tell whether a load went through quietly.
 */
using System.Numerics;

namespace Cindertide.Engine.Tests;

public class DataAssetTests
{
    private sealed class TestEgg : DataAsset
    {
        public List<TestHatch> Hatches = [];
        public TestEgg Next;
        public bool WasLoaded;

        /// <summary>
        /// WasLoaded turns true only if Hatches is already filled when this runs, so it shows that
        /// the fields are read before the call.
        /// </summary>
        protected internal override void OnLoaded() => WasLoaded = Hatches.Count > 0;
    }

    private sealed class TestHatch
    {
        public string Drone;
        public float Weight = 1;
    }

    private sealed class Rule : IAssetSource
    {
        /// <summary>
        /// A source may answer with JSON text, as for egg/2, or with a finished object, as for
        /// egg/3; null means that it has nothing for the path.
        /// </summary>
        public object Make(Type type, string path) => path switch
        {
            "egg/2" => """{ "class": "TestEgg", "hatches": [{ "drone": "snip" }], "next": "egg/1" }""",
            "egg/3" => new TestEgg(),
            _ => null,
        };

        public IEnumerable<string> Paths(Type type) => ["egg/1", "egg/2", "egg/3"];
    }

    [Fact]
    public void OneInstanceForAPathAndWhatIsMissingIsMadeByRule()
    {
        using var assets = new AssetFolder(("data/egg/1.json", """{ "class": "TestEgg", "hatches": [{ "drone": "pip", "weight": 3 }], "next": "egg/2" }"""));
        Assets.AddSource(new Rule());
        var first = Assets.Load<TestEgg>("egg/1");
        Assert.Equal(("1", "egg/1", "pip", true), (first.AssetName, first.AssetPath, first.Hatches[0].Drone, first.WasLoaded));
        Assert.Equal("snip", first.Next.Hatches[0].Drone);
        // egg/1 names egg/2 as its next and egg/2 names egg/1, so the circle has to close on the
        // instance that is still being loaded.
        Assert.Same(first, first.Next.Next);
        Assert.Same(first, Assets.Load<DataAsset>("egg/1"));
        // egg/1 is both a file and a path listed by the rule, yet it counts once: three eggs, not
        // four.
        Assert.Equal(3, Assets.LoadFolder<TestEgg>("egg").Count);
        Assert.Empty(assets.World.Log.Errors);

        Assert.Null(Assets.Load<TestEgg>("egg/4"));
        Assert.Null(Assets.Load<TestEgg>("egg/4"));
        // Two failed loads of the same path leave a single error.
        Assert.Single(assets.World.Log.Errors);
    }

    private sealed class Written : IAssetSource
    {
        public object Make(Type type, string path) => path != "egg/kite" ? null : (DataNode)new DataFields
        {
            ["extends"] = "egg/base", ["at"] = new Vector2(1.5f, -2), ["tag"] = "say \"boo\"", ["layer"] = null,
            ["children"] = [new DataFields { ["name"] = "Tail", ["active"] = false }, new DataFields { ["wings"] = 2 }],
        };
    }

    [Fact]
    public void CodeWritesTemplatesAsFilesDo()
    {
        using var assets = new AssetFolder(("templates/egg/base.json", """{ "children": [{ "name": "Tail", "at": [0, 1] }] }"""));
        Assets.AddSource(new Written());
        var kite = Assets.Load<Template>("egg/kite").Prototype;
        Assert.Equal((new Vector2(1.5f, -2), "say \"boo\""), (kite.LocalPosition, kite.Tag));
        // The two children called Tail are merged by name: the position comes from the base file,
        // Active from the code.
        Assert.Equal((new Vector2(0, 1), false), (kite.Find("Tail").LocalPosition, kite.Find("Tail").Active));
        Assert.Contains("egg/kite of Written", Assert.Single(assets.World.Log.Errors));
    }

    [Fact]
    public void ADeepCopyLeavesTheSharedAssetAlone()
    {
        // The egg names itself as next. The copy's Next must still be the shared egg, while its
        // own list and the hatches in it are new.
        using var assets = new AssetFolder(("data/egg.json", """{ "class": "TestEgg", "hatches": [{ "drone": "pip" }], "next": "egg" }"""));
        var egg = Assets.Load<TestEgg>("egg");
        var copy = DeepCopy.Of(egg);
        copy.Hatches[0].Weight = 5;
        copy.Hatches.Add(new());
        Assert.Equal((1, 1f), (egg.Hatches.Count, egg.Hatches[0].Weight));
        Assert.Same(egg, copy.Next);
    }
}
