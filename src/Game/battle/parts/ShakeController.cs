using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Shakes the view of the battle at a steady pace of real time: for a while at full strength, then weaker with each
/// step. A weaker shake than the running one is ignored, a stronger one takes its place.
/// </summary>
public sealed class ShakeController : Component
{
    /// <summary>Until <see cref="SetUpStopShake"/>.</summary>
    public const float Endless = -1;

    private const float Step = 0.02f;

    public bool canShake = true;
    public bool isChangeRotation;

    /// <summary>World units, where a caller gives no strength.</summary>
    private float m_shakeIntensity = 0.1f;

    /// <summary>Strength lost with each step at the end.</summary>
    private float m_shakeDecay = 0.03f;

    private float strength;
    private float decay;
    private float rest;
    private double nextStep;

    public bool IsShaking { get; private set; }

    /// <summary>The time is counted in tenths of a second.</summary>
    public void SetUpShakeWorldPoint(float timeShake, float shakeIntensity = 0) => SetUp(timeShake / 10, shakeIntensity, m_shakeDecay);

    public void SetUpShakeWorldPointV2(float timeShake, float shakeIntensity, float shakeDecay) => SetUp(timeShake / 10, shakeIntensity, shakeDecay);

    /// <summary>The time is counted in seconds.</summary>
    public void SetUpShakeLocalPoint(float timeShake, float shakeIntensity = 0) => SetUp(timeShake, shakeIntensity, m_shakeDecay);

    /// <summary>From now on the running shake gets weaker.</summary>
    public void SetUpStopShake() => rest = 0;

    public void Reset()
    {
        IsShaking = false;
        Place(Vector2.Zero, 0);
    }

    protected override void OnDisabled() => Reset();

    protected override void OnFrame()
    {
        if (IsShaking && canShake && Time.RealNow >= nextStep)
            Shake();
    }

    private void SetUp(float seconds, float shakeIntensity, float shakeDecay)
    {
        if (IsShaking && shakeIntensity < strength)
            return;
        strength = shakeIntensity > 0 ? shakeIntensity : m_shakeIntensity;
        rest = seconds < 0 ? float.PositiveInfinity : seconds;
        decay = shakeDecay;
        if (IsShaking)
            return;
        IsShaking = true;
        if (canShake)
            Shake();
    }

    private void Shake()
    {
        var random = World.Random;
        Place(Angles.Direction(random.Range(0f, 360)) * (MathF.Sqrt(random.Value) * strength), isChangeRotation ? random.Range(-5f, 5) * strength : 0);
        nextStep = Time.RealNow + Step - 1e-6;
        rest -= Step;
        if (rest <= 0.0001f)
            strength -= decay;
        if (strength <= 0)
            Reset();
    }

    private void Place(Vector2 position, float rotation)
    {
        var view = World.Get<View>();
        view.Position = position;
        view.Rotation = rotation;
    }
}
