using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Opens a ring of lights around the ship every so often. A spark runs round it, and each light that it reaches fires the
/// guns once and goes out; the last one closes the ring.
/// </summary>
public class CallRing : TemporaryWeapon
{
    private const float TimeToOpen = 0.5f;
    private const float TimeToArm = 1;

    /// <summary>Degrees a second.</summary>
    private const float SpeedOfTrigger = 180;

    private SceneObject effectHolder;
    private SceneObject gunTriggerCollider;
    private List<SceneObject> dots;
    private RoutineSlot shotCoroutine;

    protected override void OnStarted()
    {
        effectHolder = Object.Find("Carrier/Ring");
        gunTriggerCollider = effectHolder.Find("Trigger");
        dots = [.. effectHolder.Find("Dots").Children];
        for (int i = 0; i < dots.Count; i++)
            dots[i].LocalPosition = Angles.Direction(360f / dots.Count * i);
        effectHolder.Active = false;
    }

    protected override void StartWithHost() => shotCoroutine.Restart(this, Shoot());

    protected override void Stop()
    {
        base.Stop();
        shotCoroutine.Stop();
        effectHolder.Active = false;
    }

    private IEnumerator Shoot()
    {
        while (true)
        {
            yield return Wait.Seconds(1 / TurnsPerSecond);
            // A silence holds the call back.
            while (Host.isSilent)
                yield return null;
            yield return Open();
        }
    }

    private IEnumerator Open()
    {
        effectHolder.Active = true;
        gunTriggerCollider.Active = false;
        foreach (var dot in dots)
            dot.Active = true;
        effectHolder.LocalScale = default;
        Tween.Scale(effectHolder, 1, TimeToOpen);
        yield return Wait.Seconds(TimeToOpen + TimeToArm);
        gunTriggerCollider.Active = true;
        float angle = 0;
        for (int fired = 0; fired < dots.Count; angle += SpeedOfTrigger * Time.Delta)
        {
            gunTriggerCollider.LocalPosition = Angles.Direction(angle);
            if (angle >= 360f / dots.Count * fired)
            {
                dots[fired++].Active = false;
                foreach (var gun in guns)
                    gun.SetUpShot();
            }
            yield return null;
        }
        gunTriggerCollider.Active = false;
        Tween.Scale(effectHolder, 0, TimeToOpen);
        yield return Wait.Seconds(TimeToOpen);
        effectHolder.Active = false;
    }
}
