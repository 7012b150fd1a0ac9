/*
 * Checks the life of scene objects and their components: the order of hooks in a tree, switching
 * on and off, and destruction. A witness component notes its hooks and can run a callback in them,
 * which lets a test change the tree while the engine is walking through it. Objects made without a
 * parent hang under the root of the current world.
 */
namespace Cindertide.Engine.Tests;

public class SceneObjectTests
{
    private sealed class Witness : Component
    {
        public List<string> Notes;
        public Action<Witness> WhenCreated, WhenEnabled, WhenDisabled, WhenDestroyed;

        protected internal override void OnCreated() => Tell("created", WhenCreated);

        protected internal override void OnEnabled() => Tell("enabled", WhenEnabled);

        protected internal override void OnStarted() => Tell("started", null);

        protected internal override void OnDisabled() => Tell("disabled", WhenDisabled);

        protected internal override void OnDestroyed() => Tell("destroyed", WhenDestroyed);

        /// <summary>
        /// The note comes before the callback, so the order of notes stays true even if the
        /// callback sets off further hooks. Tests that only need callbacks leave the list null.
        /// </summary>
        private void Tell(string what, Action<Witness> call)
        {
            Notes?.Add($"{Object.Name} {what}");
            call?.Invoke(this);
        }
    }

    private static Witness Make(string name, SceneObject parent, List<string> notes = null)
    {
        // The list is set before the component is added, because under an active parent hooks run
        // during that call.
        var witness = new Witness { Notes = notes };
        var made = new SceneObject(name, parent);
        made.Add(witness);
        return witness;
    }

    [Fact]
    public void ATreeIsCreatedWholeBeforeAnyOfItIsEnabledOrStarted()
    {
        using var world = new World(1);
        var notes = new List<string>();
        // While the root is off no hook runs, so the tree can be built in peace and then woken as
        // a whole.
        var root = new SceneObject("root") { Active = false };
        var a = Make("a", root, notes);
        Make("b", a.Object, notes);
        root.Active = true;
        world.Frame();
        Assert.Equal(["a created", "b created", "a enabled", "b enabled", "a started", "b started"], notes);
        // Setting the value it already has must run no hook, so the notes stay at six.
        root.Active = true;
        Assert.Equal(6, notes.Count);
    }

    [Fact]
    public void AnObjectMayTurnItselfOffWhileItIsTurnedOnAndTheOtherWayRound()
    {
        using var world = new World(1);
        var root = new SceneObject("root") { Active = false };
        var off = Make("off", root);
        var child = Make("child", off.Object);
        off.WhenCreated = self => self.Object.Active = false;
        root.Active = true;
        Assert.False(off.IsRunning);
        // The parent goes off in its own creation, before the walk reaches the child, which must
        // then be left out.
        Assert.False(child.IsCreated);

        var stubborn = Make("stubborn", root);
        stubborn.WhenDisabled = self => self.Object.Active = true;
        stubborn.Object.Active = false;
        Assert.True(stubborn.Object.ActiveInScene);
        Assert.True(stubborn.IsRunning);
    }

    [Fact]
    public void HooksMayDestroyTheirParentTheirNeighboursAndThemselves()
    {
        using var world = new World(1);
        var parent = new SceneObject("parent");
        Witness[] children = [.. Enumerable.Range(0, 4).Select(i => Make($"{i}", parent))];
        // The parent is already being destroyed when this asks for it again, and the other hook
        // destroys neighbours and itself in the middle of the same walk.
        children[3].WhenDisabled = _ => parent.DestroyNow();
        children[2].WhenDestroyed = self =>
        {
            children[0].Object.DestroyNow();
            children[1].Object.DestroyNow();
            self.Object.DestroyNow();
        };
        parent.DestroyNow();
        Assert.All(children, child => Assert.True(child.IsDestroyed && child.Object.IsDestroyed));
        Assert.Empty(world.Root.Children);
        Assert.Empty(world.Log.Errors);

        var late = Make("late", null);
        late.WhenEnabled = self => self.Object.DestroyNow();
        late.Object.Active = false;
        // Making the object enabled it before the callback was set, so it is turned off and on to
        // run the hook again.
        late.Object.Active = true;
        Assert.False(late.IsRunning);
        Assert.False(late.Alive());
    }

    [Fact]
    public void DestroyWaitsForTheEndOfTheFrame()
    {
        using var world = new World(1);
        var parent = new SceneObject("parent");
        var child = Make("child", parent);
        child.Object.Destroy();
        Assert.Single(parent.Children);
        // Until the frame ends the child stays in the tree and usable.
        Assert.True(child.Alive());
        world.Frame();
        Assert.Empty(parent.Children);
        Assert.False(child.Object.Alive());
    }
}
