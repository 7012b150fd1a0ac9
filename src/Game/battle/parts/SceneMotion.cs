using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Turns its object steadily.</summary>
public class RotateSelf : Component
{
    /// <summary>Degrees a second, against the clock.</summary>
    public float speed = -50;

    /// <summary>Otherwise it goes on in a pause.</summary>
    public bool canScaleDeltaTime = true;

    protected override void OnFrame() => Object.LocalRotation += speed * (canScaleDeltaTime ? Time.Delta : Time.RealDelta);
}

/// <summary>Swings its object to one side and back.</summary>
public class RotateCone : Component
{
    public bool startOnEnabled;

    /// <summary>Degrees from the rest to the far end.</summary>
    public float angle = 10;

    /// <summary>Seconds for one way.</summary>
    public float time = 1;

    private float cacheAngle;
    private RoutineSlot rotating;

    public void SetAngle(float angle, float cacheAngle) => (this.angle, this.cacheAngle) = (angle, cacheAngle);

    public void StartRotate() => rotating.Restart(this, Swing());

    protected override void OnCreated() => cacheAngle = Object.LocalRotation;

    protected override void OnEnabled()
    {
        if (startOnEnabled)
            StartRotate();
    }

    private IEnumerator Swing()
    {
        for (float passed = 0; ; passed += Time.Delta)
        {
            float way = passed / time % 2;
            float share = way <= 1 ? way : 2 - way;
            Object.LocalRotation = cacheAngle + angle * Ease.Smooth.At(share);
            yield return null;
        }
    }
}

/// <summary>Turns its object's upper side to the ship.</summary>
public class LookAtPlayer : Component
{
    /// <summary>The lower side instead.</summary>
    public bool lookDown;

    protected override void OnFrame()
    {
        if (GamePlayManager.instance?.playerManager?.GetMount() is { } ship)
            Object.Rotation = Angles.Of(ship.Position - Object.Position) + (lookDown ? 90 : -90);
    }
}
