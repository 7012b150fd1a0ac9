using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A mist that lifts: nothing new rises, and a moment later it is gone.</summary>
public sealed class FogController : Component
{
    private const float TimeToLift = 2;

    public ParticleEmitter? myParticleSystem;

    private RoutineSlot actionStop;

    public void Stop()
    {
        if (myParticleSystem != null)
            myParticleSystem.Rate = 0;
        actionStop.StartUnlessRunning(this, Lift);
    }

    private IEnumerator Lift()
    {
        yield return Wait.Seconds(TimeToLift);
        Object.Active = false;
    }
}
