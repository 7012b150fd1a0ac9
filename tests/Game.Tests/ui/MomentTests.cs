using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class MomentTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Hand hand;
    private readonly SceneObject page;
    private readonly List<SceneObject> rows = [];

    /// <summary>A list of four; the last one floats by itself.</summary>
    public MomentTests()
    {
        hand = new(world);
        page = new("Page", Canvas.Create("Screen").Object);
        page.Add<RectFrame>().Fill();
        var list = new SceneObject("List", page);
        list.Add<RectFrame>();
        list.Add<Column>();
        for (int i = 0; i < 4; i++)
        {
            rows.Add(Assets.Load<Template>("ui/card").Instantiate(list));
            Assets.Load<Template>("ui/cell").Instantiate(rows[i]);
        }
        rows[3].Add(new Animator { Clips = { ["Float"] = new() { Length = 1, Tracks = { ["rotation"] = [new(0f), new(8f), new(0f)] } } } });
        hand.Wait(0.1f);
    }

    private static Pool Pool => Pools.Of("Moments");

    private static int Made => Pool.SubPools.Sum(subPool => subPool.Count);

    public static TheoryData<string> Names
    {
        get
        {
            using var world = new World();
            return [.. Assets.LoadFolder<Template>("ui/moments").Select(template => template.Name)];
        }
    }

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void HoweverItEndsEverythingIsAsItWasAndItsTurnCameOnce(string name)
    {
        var random = new Random(name.Length);
        string before = Looks();
        int made = 0;
        for (int round = 0; round < 50; round++)
        {
            int turns = 0, arrivals = 0, started = 1;
            bool isHidden = round % 4 == 1;
            var shown = Play(name, rows[round % 3], () => turns++, _ => arrivals++);
            hand.Wait(random.NextSingle());
            switch (round % 4)
            {
                case 1:
                    page.Active = false;
                    Assert.Equal(0, Pool.CountSpawned);
                    page.Active = true;
                    break;
                case 2:
                    hand.Press(Key.Space);
                    break;
                case 3:
                    Play(name, rows[round % 3], () => turns++, _ => arrivals++);
                    started++;
                    break;
            }
            hand.Wait(3);
            Assert.True(shown.IsDone);
            Assert.InRange(turns, isHidden ? 0 : started, started);
            Assert.True(isHidden || arrivals >= started);
            Assert.Equal((0, "", before), (Pool.CountSpawned, PressBackKeyController.instance.GetCurrentKeyBackStack(), Looks()));
            if (round == 0)
                made = Made;
            // Two of them at the same time at most.
            Assert.InRange(Made, made, made * 2);
        }
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void OnceKnownItLeavesNoGarbage(string name)
    {
        // Sparks come by chance, and now and then more of them than ever before.
        long least = long.MaxValue;
        for (int i = 0; i < 8; i++)
        {
            Play(name, rows[0], null, null);
            world.Frame();
            long before = GC.GetAllocatedBytesForCurrentThread();
            world.Frames(180);
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.InRange(least, 0, 1000);
    }

    [Fact]
    public void AScreenThatIsDestroyedTakesItsMomentsAlong()
    {
        int turns = 0;
        foreach (string name in new[] { "ship-evolved", "row-goes", "goods" })
            Play(name, rows[0], () => turns++, null);
        turns = 0;
        hand.Wait(0.3f);
        page.Destroy();
        hand.Wait(3);
        Assert.Equal((0, 0, ""), (turns, Pool.CountSpawned, PressBackKeyController.instance.GetCurrentKeyBackStack()));
        Assert.True(Moment.Play("badge", rows[0], () => turns++).IsDone);
        Assert.Equal(0, turns);
    }

    [Fact]
    public void AListThatIsFilledAnewMeanwhileWins()
    {
        float place = rows[1].Frame.Y;
        Moment.Play("prize-ready", rows[1], () => rows[0].Active = false);
        hand.Wait(1.5f);
        Assert.True(rows[1].Frame.Y > place + 50);
        Assert.Equal(Vector2.One, rows[1].LocalScale);
    }

    [Fact]
    public void ARowIsPlayedInTurnAndAPressBringsTheRest()
    {
        var turns = new List<int>();
        var all = Moment.PlayInTurn("prize-taken", rows, turns.Add, gap: 0.2f);
        hand.Wait(0.25f);
        Assert.Equal([0], turns);
        hand.Press(Key.Space);
        hand.Wait(0.2f);
        Assert.Equal([0, 1, 2, 3], turns);
        Assert.True(all.IsDone);
    }

    [Fact]
    public void EscapeClosesNothingBehindAGreatMoment()
    {
        bool left = false;
        PressBackKeyController.instance.RegisterCallback("Screen", () => left = true);
        var show = Moment.Play("ship-won", rows[0]);
        hand.Press(Key.Escape);
        Assert.False(left);
        hand.Wait(3);
        Assert.True(show.IsDone);
        hand.Press(Key.Escape);
        Assert.True(left);
    }

    private Routine Play(string name, SceneObject subject, Action turn, Action<float> arrived) =>
        Moment.Play(name, subject, turn, rows[3], rows, 4, [Assets.Load<Picture>("ui/icons/gold")], arrived);

    private string Looks() => string.Join('\n', rows.Select(row =>
        $"{row.Active} {row.Frame.AnchoredPosition:0.0} {row.LocalScale} {row.Get<CanvasGroup>()?.Alpha ?? 1} {row.Get<Animator>()?.Enabled} {(row == rows[3] ? 0 : row.LocalRotation)} {row.Children[0].LocalScale} {row.Children[0].LocalRotation}"));
}
