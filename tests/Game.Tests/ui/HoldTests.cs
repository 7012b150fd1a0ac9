using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class HoldTests : IDisposable
{
    private readonly World world = new(1);

    public void Dispose() => world.Dispose();

    /// <summary>However it ends: the player gets everything back.</summary>
    [Theory]
    [InlineData("ended")]
    [InlineData("failed")]
    [InlineData("stopped")]
    [InlineData("switched off")]
    [InlineData("destroyed")]
    [InlineData("left with its scene")]
    public void WhatIsHeldComesBack(string how)
    {
        Scenes.Register("Here", objects => _ = new SceneObject("Owner", objects).Add<Image>());
        Scenes.Register("Elsewhere", _ => { });
        Scenes.LoadNow("Here");
        var owner = world.Root.FindDeep("Owner").Get<Image>();
        SceneObject cover = new("Cover") { Active = false }, button = new("Button");
        TimeScaleManager.timeScale = 0.5f;
        bool goesOn = false;
        var routine = owner.StartRoutine(Show());
        world.Frames(3);
        Assert.Equal((true, 0f, true, 0f), Held());
        switch (how)
        {
            case "stopped":
                routine.Stop();
                break;
            case "switched off":
                owner.Object.Active = false;
                break;
            case "destroyed":
                owner.Object.Destroy();
                break;
            case "left with its scene":
                Scenes.LoadNow("Elsewhere");
                break;
            default:
                goesOn = true;
                break;
        }
        world.Frames(3);
        Assert.Equal((false, 1f, false, 0.5f), Held());

        (bool, float, bool, float) Held() => (cover.Active, button.Get<CanvasGroup>().Alpha, ScreenOverlayCanvasManager.Instance.IsVisible, Time.Scale);

        IEnumerator Show()
        {
            using var sheet = Hold.Cover(owner, cover);
            using var gap = Hold.Hide(owner, button);
            using var touches = ScreenOverlayCanvasManager.Instance.HoldTouches(owner);
            using var standstill = TimeScaleManager.Instance.StandStill(owner);
            while (!goesOn)
                yield return null;
            if (how == "failed")
                throw new InvalidOperationException();
        }
    }

    /// <summary>Two at once: the later end counts, and whatever sets the pace meanwhile waits for it.</summary>
    [Fact]
    public void TimeGoesOnWhenNobodyHoldsItAnyMore()
    {
        var owner = new SceneObject("Owner").Add<Image>();
        var first = TimeScaleManager.Instance.StandStill(owner);
        var second = TimeScaleManager.Instance.StandStill(owner);
        first.Dispose();
        TimeScaleManager.timeScale = 1.5f;
        // A dash that ends meanwhile.
        TimeScaleManager.timeScaleMultiplier = 2;
        TimeScaleManager.timeScaleMultiplier = 1;
        Assert.Equal(0, Time.Scale);
        second.Dispose();
        second.Dispose();
        Assert.Equal(1.5f, Time.Scale);
    }
}
