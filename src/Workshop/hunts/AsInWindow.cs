using System.Diagnostics;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>
/// A world of a hunt runs as in a window: workers write, read and make screens ready; the mouse moves and leaves; pictures come late; some
/// frames are not drawn. What comes from workers comes at another moment each time, so a seed repeats nearly, not exactly.
/// </summary>
internal sealed class AsInWindow(int seed) : WorldSystem
{
    /// <summary>Milliseconds of a frame at least: workers need time that frames don't take here.</summary>
    private const double LeastFrame = 1;

    private readonly Random random = new(seed);
    private Vector2 goal;
    private int framesUntilPictures, framesUnseen;
    private long last = Stopwatch.GetTimestamp();

    public override FramePhase Phase => FramePhase.Input;

    public static World Furnish(World world, int seed)
    {
        world.Get<BackgroundWork>().HasWorkers = true;
        world.Set(new AsInWindow(seed));
        return world;
    }

    public override void Run()
    {
        MoveMouse();
        if (World.Find<PictureSource>() is { } pictures)
            pictures.IsBusy = IsFor(ref framesUntilPictures, oneIn: 200, most: 40);
        World.Get<Painter>().Enabled = !IsFor(ref framesUnseen, oneIn: 100, most: 4);
        while (Stopwatch.GetElapsedTime(last).TotalMilliseconds < LeastFrame)
            Thread.Yield();
        last = Stopwatch.GetTimestamp();
    }

    private void MoveMouse()
    {
        var input = World.Get<Input>();
        input.HasMouse = random.Next(400) != 0;
        if (random.Next(40) == 0)
            goal = new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * View.Size;
        input.Mouse += (goal - input.Mouse) * 0.2f;
    }

    /// <summary>Begins now and then, and lasts some frames.</summary>
    private bool IsFor(ref int frames, int oneIn, int most)
    {
        if (frames > 0)
            frames--;
        else if (random.Next(oneIn) == 0)
            frames = random.Next(1, most + 1);
        return frames > 0;
    }
}
