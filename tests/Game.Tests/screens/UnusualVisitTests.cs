using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class UnusualVisitTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public static TheoryData<string> Names => [.. UnusualVisits.Names];

    public void Dispose() => world.Dispose();

    /// <summary>Who looks at home first and then has had enough of it is soon free, and misses nothing. The workshop's "hunt home" lets more things meet.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void NoLessonAndNoNewsKeepsAPlayer(string name)
    {
        const int longestLook = 12;
        var warnings = new List<string>();
        world.Log.Written = (level, text) =>
        {
            if (level >= LogLevel.Warning)
                warnings.Add(text);
        };
        UnusualVisits.Prepare(name);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        var hand = new Hand(world);
        hand.Wait(longestLook);
        var homecomer = new Homecomer(world);
        while (!Homecomer.IsFree)
        {
            Assert.True(homecomer.Presses < Homecomer.Patience, $"{world.Get<Screens>().At(default)?.Object.PathInScene} does not go away");
            homecomer.Step();
            hand.Frame();
        }
        hand.Wait(1);
        Assert.Empty(Homecomer.Missing(world));
        Assert.Empty(warnings);
    }
}
