using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Its second leg is a dash: it draws back before it, with a call, and flies on with a trail.</summary>
public class MonsterDash : MonsterBehaviour
{
    /// <summary>Seconds that the clip "Dash" takes to draw back.</summary>
    public float timeToDrawBack = 0.45f;

    public SceneObject trail;
    public AudioClip sfxDash;
    private float timeToDash;

    public override void Run()
    {
        trail.Active = false;
        timeToDash = 0;
    }

    public override void LegEnded(int leg, float delay)
    {
        if (leg == 0)
            timeToDash = MathF.Max(delay - timeToDrawBack, 0.01f);
    }

    public override void LegBegins(int leg) => trail.Active = leg > 0;

    public override void Stop() => trail.Active = false;

    protected override void OnFrame()
    {
        if (timeToDash <= 0 || !CanAct || (timeToDash -= monster.OwnDelta) > 0)
            return;
        monster.Clips.Trigger("Dash");
        AudioManager.PlaySound(sfxDash);
    }
}
