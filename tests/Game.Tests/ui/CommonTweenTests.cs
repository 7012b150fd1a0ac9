using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class CommonTweenTests : IDisposable
{
    private readonly World world = new(1);
    private readonly RectFrame panel = new SceneObject("Panel", Canvas.Create("Canvas").Object).Add<RectFrame>();
    private readonly List<string> told = [];

    public void Dispose() => world.Dispose();

    private static int Requests => ScreenOverlayCanvasManager.Instance.layer;

    [Fact]
    public void TouchesWaitUntilAPanelHasComeToRest()
    {
        var outer = CommonTweenFunction.Show(panel, panel, onFinished: () => told.Add("shown"));
        CommonTweenFunction.Show(panel, null, onFinished: () => told.Add("nothing shown"));
        Assert.Equal(2, Requests);
        world.Frames(30);
        Assert.True(outer.IsDone);
        Assert.Equal((0, 1f), (Requests, panel.Object.LocalScale.Y));

        CommonTweenFunction.Hide(panel, panel, onFinished: () => told.Add("hidden"));
        Assert.Equal(1, Requests);
        world.Frames(30);
        Assert.Equal(["nothing shown", "shown", "hidden"], told);
        Assert.True(Requests == 0 && panel.Object.Active);
    }

    /// <summary>One unfolds from a line and keeps its place, in the other what it holds springs up.</summary>
    [Fact]
    public void PanelsOpenInWaysOfTheirOwn()
    {
        var content = new SceneObject("Content", panel.Object) { Active = false };
        panel.AnchoredPosition = new(5, 7);
        CommonTweenFunction.ShowNoChangeYValue(panel, panel, onFinished: () => told.Add("unfolded"));
        world.Frames(2);
        Assert.Equal((1, new(5, 7)), (panel.Object.LocalScale.X, panel.AnchoredPosition));
        Assert.InRange(panel.Object.LocalScale.Y, 0.01f, 0.9f);
        world.Frames(30);
        Assert.Equal(Vector2.One, panel.Object.LocalScale);

        CommonTweenFunction.ShowInZoom(panel, panel, content, onFinished: () => told.Add("sprung up"));
        world.Frames(2);
        Assert.Equal((Vector2.One, true), (panel.Object.LocalScale, content.Active));
        Assert.InRange(content.LocalScale.X, 0.82f, 0.99f);
        world.Frames(30);
        Assert.Equal(Vector2.One, content.LocalScale);
        Assert.Equal(["unfolded", "sprung up"], told);
    }

    [Fact]
    public void InAPauseOnlyWhatRunsInRealTimeMoves()
    {
        world.Clock.Scale = 0;
        CommonTweenFunction.Show(panel, panel, onFinished: () => told.Add("game time"));
        var other = new SceneObject("Other", panel.Object.Parent).Add<RectFrame>();
        CommonTweenFunction.Show(other, other, onFinished: () => told.Add("real time"), isIndependentUpdate: true);
        world.Frames(60);
        Assert.Equal(["real time"], told);
    }

    [Fact]
    public void TouchesComeBackWhenAPanelGoesAwayWhileItMoves()
    {
        CommonTweenFunction.Show(panel, panel);
        world.Frames(3);
        panel.Object.Active = false;
        world.Frames(1);
        Assert.False(ScreenOverlayCanvasManager.Instance.IsVisible);
    }
}
