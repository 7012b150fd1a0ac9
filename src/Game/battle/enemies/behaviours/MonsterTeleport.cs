using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Appears somewhere, acts, vanishes, and appears elsewhere. Nothing hurts it while it is away.</summary>
public class MonsterTeleport : MonsterBehaviour
{
    private enum Phase
    {
        Away,
        Here,
        Fading,
    }

    /// <summary>Where it waits between two places.</summary>
    private static readonly Vector2 defaultPos = new(0, 100);

    public Template? appearEffectPrefab;
    public AudioClip sfxAppear;

    /// <summary>The rectangle in which it appears.</summary>
    public float xMin = -2, xMax = 2, yMin = 1, yMax = 4;

    // Seconds at the base level.
    public float timeAway = 0.7f;
    public float timeHere = 4;
    private Phase phase;
    private float timeLeft;

    /// <summary>Where it was last seen.</summary>
    private Vector2? lastPlace;

    public override bool StandsFirm => phase != Phase.Here;

    public override bool HoldsFire => phase != Phase.Here || monster.Clips.State == "FadeIn";

    public override void Run()
    {
        phase = Phase.Away;
        lastPlace = null;
        timeLeft = timeAway * World.Random.Value;
        monster.Object.Position = defaultPos;
    }

    /// <summary>Called by the clip that makes it fade, when nothing is left to see.</summary>
    public void OnFadedOut()
    {
        if (phase != Phase.Fading || !CanAct)
            return;
        if (monster.state == IEnemyController.State.retreat)
        {
            monster.Escape();
            return;
        }
        phase = Phase.Away;
        timeLeft = timeAway;
        lastPlace = monster.Object.Position;
        monster.Object.Position = defaultPos;
    }

    public override void Stop()
    {
        if (monster.state == IEnemyController.State.retreat && phase != Phase.Fading)
            FadeOut();
        // Poison goes on while it is away. Its gold falls where the player can take it.
        else if (monster.state == IEnemyController.State.die && monster.Object.Position == defaultPos && lastPlace is { } seen)
            monster.Object.Position = seen;
    }

    protected override void OnFrame()
    {
        if (!CanAct || phase == Phase.Fading || (timeLeft -= monster.OwnDelta) > 0)
            return;
        if (phase == Phase.Here)
            FadeOut();
        else
            Appear();
    }

    private void Appear()
    {
        phase = Phase.Here;
        timeLeft = timeHere;
        monster.Object.Position = new(World.Random.Range(xMin, xMax), World.Random.Range(yMin, yMax));
        monster.canBeDamaged = true;
        monster.Clips.Play("FadeIn");
        GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(appearEffectPrefab, monster.bodyCentre);
        if (sfxAppear != null)
            AudioManager.PlaySound(sfxAppear);
    }

    private void FadeOut()
    {
        phase = Phase.Fading;
        monster.LetGo();
        monster.canBeDamaged = false;
        monster.Clips.Play("FadeOut");
    }
}
