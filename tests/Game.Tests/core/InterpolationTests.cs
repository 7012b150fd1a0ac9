using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class InterpolationTests
{
    public static TheoryData<string, float[]> Curves => new()
    {
        { nameof(Interpolation.linear), [0.25f, 0.5f, 0.75f] },
        { nameof(Interpolation.smooth), [0.15625f, 0.5f, 0.84375f] },
        { nameof(Interpolation.smoother), [0.06561f, 0.5f, 0.93439f] },
        { nameof(Interpolation.fade), [0.10352f, 0.5f, 0.89648f] },
        { nameof(Interpolation.circle), [0.06699f, 0.5f, 0.93301f] },
        { nameof(Interpolation.circleIn), [0.06699f, 0.5f, 0.93301f] },
        { nameof(Interpolation.circleOut), [0.66144f, 0.86603f, 0.96825f] },
        { nameof(Interpolation.elastic), [0.01563f, 0, 0.98438f] },
        { nameof(Interpolation.elasticIn), [-0.00552f, 0, 0.17678f] },
        { nameof(Interpolation.elasticOut), [0.875f, 0.96875f, 0.99609f] },
        { nameof(Interpolation.swing), [-0.125f, 0.5f, 1.125f] },
        { nameof(Interpolation.swingIn), [-0.07813f, -0.125f, 0.14063f] },
        { nameof(Interpolation.swingOut), [0.85938f, 1.125f, 1.07813f] },
    };

    [Theory]
    [MemberData(nameof(Curves))]
    public void CurvesHaveTheirShape(string name, float[] quarters)
    {
        var curve = (Interpolation)typeof(Interpolation).GetField(name)!.GetValue(null);
        for (int i = 0; i < 3; i++)
            Assert.Equal(quarters[i], curve.Apply((i + 1) / 4f), 0.0001f);
        Assert.Equal(0, curve.Apply(0), 0.0001f);
        Assert.Equal(1, curve.Apply(1));
    }

    [Fact]
    public void BouncesTouchTheTargetAndStayBelow()
    {
        Interpolation[] curves = [Interpolation.bounceOut, Interpolation.bounceIn, Interpolation.bounce];
        foreach (var curve in curves)
        {
            Assert.Equal(0, curve.Apply(0), 0.0001f);
            Assert.Equal(1, curve.Apply(1));
            Assert.All(Enumerable.Range(0, 101), i => Assert.InRange(curve.Apply(i / 100f), -0.0001f, 1.0001f));
        }
        Assert.Equal(1, Interpolation.bounceOut.Apply(0.34f), 0.0001f);
    }

    [Fact]
    public void ACountUpTellsEachNumberOnce()
    {
        using var world = new World(1);
        var told = new List<int>();
        world.Routines.Start(10.TweenTo(13, 1, told.Add));
        world.Frames(100);
        Assert.Equal([11, 12, 13], told);
    }

    [Fact]
    public void AValueEndsOnItsTargetOneFrameBeforeTheRoutine()
    {
        using var world = new World(1);
        var told = new List<float>();
        IEnumerator tween = 0f.TweenTo(1, 5 * Clock.FrameLength, told.Add, Interpolation.linear);
        world.Frame();
        for (int i = 0; i < 5; i++)
            Assert.True(tween.MoveNext());
        Assert.False(tween.MoveNext());
        Assert.Equal([0.2f, 0.4f, 0.6f, 0.8f, 1], told.Select(value => MathF.Round(value, 4)));
    }
}
