using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Two emitters that run along drawn ways, one after the other, each time it appears.</summary>
public sealed class TrailSlashController : Component
{
    public WaypointPath? spline1, spline2;
    public ParticleEmitter particleSystem1, particleSystem2;

    /// <summary>Of the way, a second.</summary>
    public float speed = 2;

    /// <summary>Seconds until the second one sets out.</summary>
    public float delayTime = 0.8f;

    /// <summary>Seconds for which an emitter goes on at the end of its way.</summary>
    public float disableDelayTime = 0.1f;

    /// <summary>Who goes further in a step keeps the direction.</summary>
    public float distanceMin = 2;

    private RoutineSlot first, second;

    protected override void OnEnabled()
    {
        first.Restart(this, Slash(particleSystem1, particleSystem2, spline1));
        second.Restart(this, SlashLater());
    }

    private IEnumerator SlashLater()
    {
        yield return Wait.Seconds(delayTime);
        yield return Slash(particleSystem2, particleSystem1, spline2);
    }

    private IEnumerator Slash(ParticleEmitter emitter, ParticleEmitter other, WaypointPath? way)
    {
        other.Object.Active = false;
        emitter.Object.Active = true;
        var line = new Spline(SplineKind.CatmullRom, way?.Points ?? []);
        var last = emitter.Object.LocalPosition = line.At(0);
        emitter.Play();
        for (float share = 0; share <= 1; share += speed * Time.PhysicsStep)
        {
            var place = line.At(share);
            emitter.Object.LocalPosition = place;
            if (place != last && Vector2.Distance(place, last) < distanceMin)
                emitter.Object.LocalRotation = Angles.Of(place - last) - 90;
            last = place;
            yield return Wait.PhysicsStep;
        }
        yield return Wait.Seconds(disableDelayTime);
        emitter.Stop();
    }
}
