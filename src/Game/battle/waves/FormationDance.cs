using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Moves the places below it as one body while their wave lasts; the members keep after them, a little late.</summary>
public sealed class FormationDance : Component
{
    /// <summary>Degrees a second.</summary>
    public float turn;

    /// <summary>Degrees to each side.</summary>
    public float lean;

    /// <summary>Units to each side, up and down; twice as fast upwards, so both together draw an eight.</summary>
    public Vector2 drift;

    /// <summary>The share by which it spreads and closes.</summary>
    public float breath;

    /// <summary>Seconds of one round of all but the turning.</summary>
    public float period = 5;

    private WaveController wave;
    private Vector2 home;

    protected override void OnCreated() => wave = Object.GetInParents<WaveController>()!;

    protected override void OnSpawned() => home = Object.LocalPosition;

    protected override void OnFrame()
    {
        float age = wave.Age;
        float way = age / period * MathF.Tau;
        Object.LocalPosition = home + drift * new Vector2(MathF.Sin(way), MathF.Sin(way * 2));
        Object.LocalRotation = turn * age + lean * MathF.Sin(way);
        Object.LocalScale = new(1 + breath * (1 - MathF.Cos(way)) / 2);
    }
}
