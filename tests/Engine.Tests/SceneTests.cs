/*
 * Checks loading scenes from code and from JSON files. Loading in the background stops at 0.9
 * until activation is allowed; only then does the new scene replace the old one. Objects marked as
 * kept survive the change.
 */
namespace Cindertide.Engine.Tests;

public class SceneTests
{
    private sealed class Neighbour : Component
    {
        public SceneObject Other;
        public bool OtherWasThere;

        /// <summary>
        /// Works only if the whole scene is created before any of it starts: A refers to B, which
        /// stands later in the file.
        /// </summary>
        protected internal override void OnStarted() => OtherWasThere = Other.Get<Neighbour>().IsCreated;
    }

    [Fact]
    public void ASceneTakesThePlaceOfTheFormerWhenItIsAllowedTo()
    {
        using var assets = new AssetFolder(("scenes/Battle.json", """
            [
              { "name": "A", "components": { "Neighbour": { "other": "#B" } } },
              { "name": "B", "components": { "Neighbour": { "other": "#A" } } },
              { "name": "Off", "active": false },
            ]
            """));
        var world = assets.World;
        Scenes.Register("Home", home => _ = new SceneObject("Button", home));
        Scenes.LoadNow("Home");
        Assert.True(world.Root.Find("Button").ActiveInScene);
        // It hangs under a button that goes away with its scene, so being kept also means moving
        // to the root.
        new SceneObject("Music", world.Root.Find("Button")).KeptAcrossScenes = true;

        var load = Scenes.Load("Battle", allowActivation: false);
        world.RunUntil(() => load.Progress >= 0.9f);
        // Further frames must not carry the load past 0.9 without permission.
        world.Frames(3);
        Assert.Equal((0.9f, false, "Home"), (load.Progress, load.IsDone, Scenes.Current));

        load.AllowActivation = true;
        world.Frames(2);
        Assert.Equal((1f, true, "Battle"), (load.Progress, load.IsDone, Scenes.Current));
        Assert.Equal(["Music", "A", "B", "Off"], world.Root.Children.Select(child => child.Name));
        Assert.All(["A", "B"], name => Assert.True(world.Root.Find(name).Get<Neighbour>().OtherWasThere));
        Assert.False(world.Root.Find("Off").ActiveInScene);
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void AMissingSceneLeavesTheRunningOne()
    {
        using var assets = new AssetFolder();
        Scenes.Register("Home", home => _ = new SceneObject("Button", home));
        Scenes.LoadNow("Home");
        var load = Scenes.Load("Nowhere");
        assets.World.RunUntil(() => load.IsDone);
        // A failed load still counts as done, so waiting for it ends, but the running scene stays.
        Assert.Equal("Home", Scenes.Current);
        Assert.NotEmpty(assets.World.Log.Errors);
    }
}
