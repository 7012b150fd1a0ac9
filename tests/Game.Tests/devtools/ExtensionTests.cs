using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class ExtensionTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(5, 10, 1, true)]
    [InlineData(5, 1, 10, true)]
    [InlineData(10, 1, 10, true)]
    [InlineData(11, 1, 10, false)]
    public void BothEndsAreBetween(int value, int one, int other, bool isBetween) => Assert.Equal(isBetween, value.IsBetween(one, other));

    [Fact]
    public void ChildrenGoAtOnceOrWithTheFrame()
    {
        var parent = new SceneObject("Parent");
        SceneObject[] children = [new("a", parent), new("b", parent)];
        parent.ClearChildren(isDestroyImmediate: false);
        Assert.Equal(2, parent.Children.Count);
        world.Frame();
        Assert.Empty(parent.Children);
        _ = new SceneObject("c", parent);
        parent.ClearChildren(isDestroyImmediate: true);
        Assert.Empty(parent.Children);
        Assert.All(children, static child => Assert.False(child.Alive()));
    }

    [Fact]
    public void PicturesGoToAnotherLayerAsTheyLie()
    {
        var parent = new SceneObject("Parent");
        Sprite[] pictures = [Put(parent, new Sprite()), Put(new("Child", new SceneObject("Between", parent)), new Sprite { Order = 5 })];
        parent.SetSortingLayer("Player", 2);
        Assert.Equal([("Player", 2), ("Player", 7)], pictures.Select(static picture => (picture.SortingLayer, picture.Order)));
    }

    /// <summary>It first waits for its beginning; a loop is over with its first round.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AClipIsWaitedForFromItsBeginningToItsEnd(bool loops)
    {
        var dancer = Put(new("Dancer"), new Animator { Clips = { ["Idle"] = new() { Length = 9 }, ["Dance"] = new() { Length = 1, Loop = loops } } });
        bool isDone = false;
        dancer.StartRoutine(Wait());
        world.Frames(60);
        dancer.Trigger("Dance");
        world.Frames(55);
        Assert.False(isDone);
        world.Frames(10);
        Assert.True(isDone);

        System.Collections.IEnumerator Wait()
        {
            yield return dancer.WaitForFinish("Dance");
            isDone = true;
            yield return Animator_Extension.WaitForFinish(null);
        }
    }

    /// <summary>As large as in the world, the lowest first; nothing is left of a copy without pictures.</summary>
    [Fact]
    public void WhatIsCopiedOntoAScreenLooksAsItDoesInTheWorld()
    {
        var source = new SceneObject("Ship") { LocalScale = new(2) };
        source.Add(new Sprite { Size = Vector2.One, Color = Color.Black });
        new SceneObject("Above", source) { LocalPosition = new(0.5f, 0) }.Add(new Sprite { Size = new(0.5f), Order = 3 });
        new SceneObject("Below", source).Add(new Sprite { Size = new(0.5f), Order = 1, FlipX = true });
        _ = new SceneObject("Nothing", source);
        var copy = new SceneObject("Copy");
        copy.CopyAsImage(source);
        Assert.Equal(["Below", "Above"], copy.Children.Select(static child => child.Name));
        Assert.Equal((new Vector2(2), new Vector2(View.CanvasScale), Color.Black), (copy.LocalScale, copy.Get<RectFrame>().Size, copy.Get<Image>().Color));
        Assert.Equal(View.CanvasScale / 2, copy.Children[1].LocalPosition.X, 2);
        Assert.True(copy.Children[0].Get<Image>().FlipX);

        var empty = new SceneObject("Empty");
        empty.CopyAsImage(null);
        Assert.True(empty.Alive());
        empty.CopyAsImage(new SceneObject("Nobody"));
        Assert.False(empty.Alive());
    }

    /// <summary>Ten a second: a frame of 0.35 s is three of them.</summary>
    [Fact]
    public void AfterAHitchPicturesAreWhereTheyWouldBe()
    {
        var pictures = Enumerable.Range(0, 5).Select(static i => new Picture($"battle/{i}", "", Vector2.One)).ToList();
        var look = Put(new("Book"), new Sprite { Picture = pictures[0] });
        look.Object.Add(new SimpleSpriteAnimation { spriteRenderer = look, sprites = pictures, speedMultiplier = 21 });
        // A frame is 0.35 s long for it.
        world.Frames(1);
        Assert.Same(pictures[0], look.Picture);
        world.Frames(1);
        Assert.Same(pictures[3], look.Picture);
    }

    private static T Put<T>(SceneObject place, T component) where T : Component
    {
        place.Add(component);
        return component;
    }
}
