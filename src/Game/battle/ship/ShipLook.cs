using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Brings a ship's drawing to life: it leans into turns, sweeps its wings back when it dashes, and its jets answer to every
/// move. Only what is seen moves; the ship itself stays where it is.
/// </summary>
public sealed class ShipLook : Component
{
    /// <summary>Units a second at which the lean is full.</summary>
    private const float FullSpeed = 6;

    /// <summary>Farther in one frame is a new place, not a flight.</summary>
    private const float LongestStep = 1;

    private const float TimeToFollow = 0.07f;
    private const float FlashTime = 0.25f;

    /// <summary>Share of its size, and degrees of its wings, by which it draws itself together.</summary>
    private const float GatherSize = 0.25f, GatherSweep = 28;

    private static readonly Color flashColor = new(1, 1, 1, 0.9f);

    public Figure figure;

    /// <summary>Flames, their upper end at the engine.</summary>
    public List<SceneObject> jets = [];

    public float leanAngle = 7;

    /// <summary>Share of its width that a full lean takes.</summary>
    public float leanWidth = 0.12f;

    public float wingSweep = 9;
    public float wingFlap = 2.5f;

    /// <summary>Degrees to both sides by which wings and tail swing together, like an anchor on its chain.</summary>
    public float rocks;

    private readonly List<Part> parts = [];
    private Vector2 former;
    private Vector2 speed;
    private float beat;
    private float flash;
    private float gatherTime, gatherLeft;

    /// <summary>Multiple of the speed of its idle movements; 2 is a frenzy.</summary>
    public float Pace { get; set; } = 1;

    /// <summary>White for a moment.</summary>
    public void Flash() => flash = FlashTime;

    /// <summary>Draws itself together with its wings swept back, and springs open with a flash.</summary>
    public void Gather(float seconds) => gatherTime = gatherLeft = seconds;

    protected override void OnCreated()
    {
        former = Object.Position;
        foreach (var child in Object.Children)
        {
            float side = child.Name.EndsWith("-r", StringComparison.Ordinal) ? 1 : child.Name.EndsWith("-l", StringComparison.Ordinal) ? -1 : 0;
            if (side != 0 || child.Name is "tail" or "head")
                parts.Add(new(child, side, child.Name == "tail", child.LocalRotation, child.LocalScale));
        }
    }

    protected override void OnAfterFrame()
    {
        if (Time.SteadyDelta <= 0)
            return;
        var way = Object.Position - former;
        former = Object.Position;
        var wanted = way.Length() > LongestStep ? default : Vector2.Clamp(way / (Time.SteadyDelta * FullSpeed), new(-1), Vector2.One);
        speed += (wanted - speed) * (1 - MathF.Exp(-Time.SteadyDelta / TimeToFollow));
        beat += Time.Delta * Pace;
        MoveBody();
        MoveJets();
        if (flash <= 0)
            return;
        flash -= Time.SteadyDelta;
        figure.Tint = flashColor.Faded(MathF.Max(flash / FlashTime, 0));
    }

    private void MoveBody()
    {
        float lean = speed.X;
        Object.LocalRotation = -lean * leanAngle;
        float drawn = DrawTogether();
        Object.LocalScale = new Vector2(1 - MathF.Abs(lean) * leanWidth, 1) * (1 - drawn * GatherSize);
        float flap = MathF.Sin(beat * 5) * wingFlap;
        float rock = MathF.Sin(beat * 2) * rocks;
        foreach (var part in parts)
        {
            if (part.Side == 0)
            {
                part.Place.LocalRotation = part.Rotation + (part.IsTail ? lean * 10 + rock : lean * -6);
                continue;
            }
            part.Place.LocalRotation = part.Rotation + rock + part.Side * (flap - speed.Y * wingSweep - drawn * GatherSweep);
            // The wing on the inner side dips away from the eye, the other one comes nearer.
            part.Place.LocalScale = new(part.Scale.X * (1 - part.Side * lean * 0.14f), part.Scale.Y);
        }
    }

    /// <summary>From 0 to 1 while it gathers; then it is open at once.</summary>
    private float DrawTogether()
    {
        if (gatherLeft <= 0)
            return 0;
        gatherLeft -= Time.Delta;
        if (gatherLeft > 0)
            return MathF.Sqrt(1 - gatherLeft / gatherTime);
        Flash();
        return 0;
    }

    private void MoveJets()
    {
        float flicker = 0.06f * MathF.Sin(beat * 47) + 0.05f * MathF.Sin(beat * 31);
        foreach (var jet in jets)
            jet.LocalScale = new(1 - speed.Y * 0.12f, MathF.Max(1 + speed.Y * 0.6f + flicker, 0.3f));
    }

    private readonly record struct Part(SceneObject Place, float Side, bool IsTail, float Rotation, Vector2 Scale);
}
