using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Draws a collider's shape and tells what it meets: gold at an enter, green while something stays, red after an exit.</summary>
public sealed class ContactSign : Component
{
    private const int PointsOfCircle = 32;

    private static readonly Color calm = Color.Parse("#8E86D6");
    private static readonly Color entered = Color.Parse("#FFD75E");
    private static readonly Color held = Color.Parse("#6CE36C");
    private static readonly Color left = Color.Parse("#FF4B7D");

    private Line line;
    private Label words;
    private int enters;
    private int stays;
    private int exits;

    protected override void OnStarted()
    {
        line.Color = calm;
        line.Points.AddRange(OutlineOf(Get<Collider>()));
        if (Get<EdgeCollider>() == null)
            line.Points.Add(line.Points[0]);
        ShowCounts();
    }

    protected override void OnContactEnter(Collider other)
    {
        enters++;
        Flash(entered, held);
        ShowCounts();
    }

    protected override void OnContactStay(Collider other)
    {
        stays++;
        ShowCounts();
    }

    protected override void OnContactExit(Collider other)
    {
        exits++;
        Flash(left, calm);
        ShowCounts();
    }

    private static IEnumerable<Vector2> OutlineOf(Collider? collider) => collider switch
    {
        BoxCollider { Size: var size } => [-size / 2, new(size.X / 2, -size.Y / 2), size / 2, new(-size.X / 2, size.Y / 2)],
        CircleCollider { Radius: var radius } => Round(new(radius * 2)),
        CapsuleCollider { Size: var size } => Round(size),
        PointsCollider { Points: var points } => points,
        _ => [],
    };

    /// <summary>A circle whose halves are moved apart until it is as high as asked.</summary>
    private static IEnumerable<Vector2> Round(Vector2 size)
    {
        for (int i = 0; i < PointsOfCircle; i++)
        {
            var side = Angles.Direction(360f * (i + 0.5f) / PointsOfCircle);
            yield return side * size.X / 2 + new Vector2(0, MathF.CopySign((size.Y - size.X) / 2, side.Y));
        }
    }

    private void Flash(Color first, Color last)
    {
        Tween.KillAll(line);
        line.Color = first;
        Tween.Recolor(line, last, 0.5f);
    }

    private void ShowCounts() => words.Text = $"{enters} in, {exits} out<br>{stays} stays";
}

/// <summary>Flies along its path from the start.</summary>
public sealed class Patrol : Component
{
    protected override void OnStarted() => Get<PathMover>()!.StartMove();
}

/// <summary>Blinks a collider in and out of the contacts: whoever is inside hears of both.</summary>
public sealed class BlinkingCollider : Component
{
    private float seconds = 0.8f;

    protected override void OnStarted()
    {
        var collider = Get<Collider>();
        var sprite = Get<Sprite>();
        Tween.Call(seconds, () =>
        {
            collider!.Enabled = !collider.Enabled;
            sprite!.Color = Color.White.Faded(collider.Enabled ? 1 : 0.3f);
        }).Loop().LinkTo(Object);
    }
}

/// <summary>Keeps thousands of bullets in the air.</summary>
public sealed class BulletShow : Component
{
    /// <summary>Turning so far from shot to shot spreads them like the seeds of a sunflower.</summary>
    private const float GoldenAngle = 137.50777f;

    private readonly List<BulletEmitter> emitters = [];
    private Text count;
    private int most = 5000;
    private int perFrame = 15;
    private float speed = 0.75f;
    private int shot;

    protected override void OnFrame()
    {
        int inFlight = emitters.Sum(emitter => emitter.Count);
        for (int i = 0; i < perFrame && inFlight < most; i++, inFlight++, shot++)
            emitters[shot % emitters.Count].Emit(Angles.Direction(shot * GoldenAngle % 360), speed);
        if (World.Clock.FrameNumber % 10 == 0)
            count.Content = $"{inFlight:N0} bullets";
    }
}

/// <summary>Every easing as a curve, with a light that follows it.</summary>
public sealed class EaseShow : Component
{
    private const int PointsOfCurve = 60;
    private const float Seconds = 1.6f;

    private static readonly Vector2 size = new(0.72f, 0.5f);

    private Template cell;
    private int columns = 5;
    private Vector2 from;
    private Vector2 step;

    protected override void OnStarted()
    {
        var eases = Enum.GetValues<Ease>();
        for (int i = 0; i < eases.Length; i++)
        {
            var ease = eases[i];
            var made = cell.Instantiate(Object, from + step * new Vector2(i % columns, i / columns));
            made.Find("Name")!.Get<Label>()!.Text = ease.ToString();
            var curve = made.Find("Curve")!.Get<Line>();
            for (int point = 0; point <= PointsOfCurve; point++)
                curve!.Points.Add(At(ease, point / (float)PointsOfCurve));
            var light = made.Find("Light");
            Tween.Value(0, 1, Seconds, time => light!.LocalPosition = At(ease, time)).Loop().LinkTo(light!);
        }
    }

    private static Vector2 At(Ease ease, float time) => (new Vector2(time, ease.At(time)) - new Vector2(0.5f)) * size;
}

/// <summary>A button for each clip of an animator, how far the clip is, and a word where it calls an event.</summary>
public sealed class ClipShow : Component
{
    private Animator animator;
    private Slider progress;
    private SceneObject buttons;
    private Template button;
    private Template word;
    private Text state;

    /// <summary>Called by the clips' events; the ready-made ones call without a word.</summary>
    public void Say(string text)
    {
        var bar = progress.Object.Frame;
        var said = word.Instantiate<Label>(Object.Parent, bar!.WorldMiddle + new Vector2((animator.Progress - 0.5f) * bar.Size.X / View.CanvasScale, 0.35f));
        said.Text = text ?? "now";
        Tween.MoveBy(said.Object, new(0, 0.5f), 1.2f).Eased(Ease.OutCubic);
        Tween.Fade(said, 0, 1.2f).Eased(Ease.InQuad).OnComplete(said.Object.Destroy);
    }

    protected override void OnStarted()
    {
        foreach (string name in animator.Clips.Keys)
        {
            var made = button.Instantiate<Button>(buttons);
            made.Caption = made.Object.Name = name;
            made.Click = () => animator.Play(name);
        }
    }

    protected override void OnFrame()
    {
        progress.Value = animator.Progress;
        state.Content = animator.State;
    }
}
