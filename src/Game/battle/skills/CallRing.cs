using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A ring of lights around the ship. A spark runs round it, and each light that it reaches fires the guns once and goes out;
/// the last one closes the ring.
/// </summary>
public class RingOfLights : Component
{
    private const float Radius = 2;
    private const float TimeToOpen = 0.5f;

    /// <summary>Seconds from the open ring to the spark.</summary>
    private const float TimeToArm = 1;

    /// <summary>Degrees a second.</summary>
    private const float SpeedOfTrigger = 180;

    public SceneObject effectHolder;
    public SceneObject gunTriggerCollider;
    public SceneObject dotHolder;

    /// <summary>One of the lights, and how many there are.</summary>
    public Template dot;

    public int lights = 5;

    private readonly List<SceneObject> dots = [];

    public IEnumerator Open(List<IGunController> guns)
    {
        Close();
        effectHolder.Active = true;
        LayOut();
        effectHolder.LocalScale = default;
        Tween.Scale(effectHolder, 1, TimeToOpen);
        yield return Wait.Seconds(TimeToOpen + TimeToArm);
        gunTriggerCollider.Active = true;
        float angle = 0;
        for (int fired = 0; fired < lights; angle += SpeedOfTrigger * Time.Delta)
        {
            gunTriggerCollider.LocalPosition = Angles.Direction(angle) * Radius;
            if (angle >= 360f / lights * fired)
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

    public void Close()
    {
        Tween.KillAll(effectHolder);
        effectHolder.Active = gunTriggerCollider.Active = false;
    }

    protected override void OnCreated() => Close();

    private void LayOut()
    {
        while (dots.Count < lights)
            dots.Add(dot.Instantiate(dotHolder));
        for (int i = 0; i < dots.Count; i++)
        {
            dots[i].Active = i < lights;
            dots[i].LocalPosition = Angles.Direction(360f / lights * i) * Radius;
        }
    }
}

/// <summary>Opens its ring every so often, whatever has become of the last one.</summary>
public class CallRing : TemporaryWeapon
{
    private RingOfLights ring;
    private RoutineSlot shotCoroutine;
    private RoutineSlot opening;

    protected override void OnCreated() => ring = Object.GetInChildren<RingOfLights>()!;

    protected override void StartWithHost() => shotCoroutine.Restart(this, Shoot());

    protected override void Stop()
    {
        base.Stop();
        shotCoroutine.Stop();
        opening.Stop();
        ring.Close();
    }

    private IEnumerator Shoot()
    {
        while (true)
        {
            yield return Wait.Seconds(1 / TurnsPerSecond);
            // A silence holds the call back.
            while (Host.isSilent)
                yield return null;
            opening.Restart(this, ring.Open(guns));
        }
    }
}
