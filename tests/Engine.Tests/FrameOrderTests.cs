/*
 * Pins down the order of calls within a frame, the effect of the clock's scale on it, and what
 * happens when components or systems throw. Reporter components, routines, a tween and small world
 * systems all write into one list of steps, which the tests compare after running frames. The test
 * framework makes a new instance of the class for each test, so each starts with its own world and
 * an empty list.
 */
using System.Collections;

namespace Cindertide.Engine.Tests;

/// <summary>The order within a frame is the contract that the whole game is written against.</summary>
public class FrameOrderTests
{
    private readonly World world = new(1);
    private readonly List<string> steps = [];

    private sealed class Reporter : Component
    {
        public List<string> Steps;

        /// <summary>
        /// Waits before it writes, so starting the routine adds nothing to the steps by itself.
        /// </summary>
        public IEnumerator Loop(string name, Wait wait)
        {
            while (true)
            {
                yield return wait;
                Steps.Add(name);
            }
        }

        protected internal override void OnCreated() => Steps?.Add("created");

        protected internal override void OnEnabled() => Steps?.Add("enabled");

        protected internal override void OnStarted() => Steps.Add("started");

        protected internal override void OnPhysicsStep() => Steps.Add("step");

        protected internal override void OnContactStay(Collider other) => Steps.Add("contact");

        protected internal override void OnFrame() => Steps.Add("frame");

        protected internal override void OnAfterFrame() => Steps.Add("after frame");
    }

    /// <summary>The type argument only makes it a service of its own.</summary>
    private sealed class Named<T>(FramePhase phase, List<string> steps) : WorldSystem
    {
        public override FramePhase Phase => phase;

        public override void Run() => steps.Add(phase.ToString());
    }

    [Fact]
    public void AFrameRunsItsStepsInTheAgreedOrder()
    {
        // Steps has to be set before the component is added, because Add already calls OnCreated
        // and OnEnabled.
        var reporter = new Reporter { Steps = steps };
        var place = new SceneObject("reporter");
        place.Add(reporter);
        place.Add<CircleCollider>();
        // Both colliders lie at the same place and so touch all the time, which is what brings the
        // contact call.
        new SceneObject("other").Add<CircleCollider>();
        world.Frames(10);
        world.Set(new Named<int[]>(FramePhase.Animators, steps));
        world.Set(new Named<long[]>(FramePhase.Layout, steps));
        world.Set(new Named<byte[]>(FramePhase.Drawing, steps));
        reporter.StartRoutine(reporter.Loop("routine after step", Wait.PhysicsStep));
        reporter.StartRoutine(reporter.Loop("routine", Wait.Frame));
        reporter.StartRoutine(reporter.Loop("routine at end", Wait.EndOfFrame));
        // Ten seconds are far more than the frames that follow, so the tween is still running in
        // the frame that is compared.
        Tween.Value(0, 1, 10, _ => steps.Add("tween"));
        world.Frames(3);
        steps.Clear();
        // There are 60 frames but only 50 physics steps a second, so some frames have none. The
        // loop keeps the steps of the first frame that has one.
        while (!steps.Contains("step"))
        {
            steps.Clear();
            world.Frame();
        }
        Assert.Equal(
            ["step", "contact", "routine after step", "frame", "routine", "tween", "Animators", "after frame", "Layout", "Drawing", "routine at end"],
            steps);
    }

    [Fact]
    public void APauseKeepsFramesButNoPhysicsSteps()
    {
        new SceneObject("reporter").Add(new Reporter { Steps = steps });
        world.Frame();
        steps.Clear();
        world.Clock.Scale = 0;
        world.Frames(2);
        // With a scale of 0 the frame calls go on; only the physics steps are missing.
        Assert.Equal(["frame", "after frame", "frame", "after frame"], steps);
        steps.Clear();
        world.Clock.Scale = 2;
        world.Frames(60);
        // Sixty frames are one second, two at double scale, and 50 steps a second make 100.
        Assert.Equal(100, steps.Count(step => step == "step"));
    }

    [Fact]
    public void AnObjectIsCreatedInTheCallAndStartedBeforeItsFirstFrame()
    {
        new SceneObject("reporter").Add(new Reporter { Steps = steps });
        Assert.Equal(["created", "enabled"], steps);
        world.Frame();
        Assert.Equal(["created", "enabled", "started", "frame", "after frame"], steps);
    }

    [Fact]
    public void AFaultInEveryFrameStopsNobodyAndIsWrittenRarely()
    {
        var written = new List<string>();
        world.Log.Written = (_, text) => written.Add(text);
        new SceneObject("broken").Add<Broken>();
        world.Set(new BrokenSystem());
        new SceneObject("reporter").Add(new Reporter { Steps = steps });
        world.Frames(100);
        Assert.Equal(100, steps.Count(step => step == "frame"));
        // Two hundred faults leave six lines. The last two come from frame 100, the system's
        // first, because its Input phase runs before OnFrame.
        Assert.Equal(6, written.Count);
        Assert.StartsWith("100 times now: BrokenSystem failed", written[^2]);
        Assert.StartsWith("100 times now: broken:Broken failed", written[^1]);
    }

    private sealed class BrokenSystem : WorldSystem
    {
        public override FramePhase Phase => FramePhase.Input;

        public override void Run() => throw new InvalidOperationException("again");
    }

    private sealed class Broken : Component
    {
        protected internal override void OnFrame() => throw new InvalidOperationException("again");
    }
}
