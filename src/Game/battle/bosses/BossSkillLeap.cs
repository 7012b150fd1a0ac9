using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Kneels, leaps out of the view, and comes down where the ship was: the mark tells where.</summary>
public class BossSkillLeap : BossSkill
{
    private const float Above = 7;
    private const float TimeToRise = 0.3f;

    /// <summary>Seconds and units of the bounce after the landing.</summary>
    private const float TimeToBounce = 0.1f;

    private const float Bounce = 0.5f;

    public Template markerPrefab;

    /// <summary>Heard while he is above his mark.</summary>
    public AudioClip sfxFall;
    public Template effectJumpUp;
    public Template effectLand;

    /// <summary>Leaps; the greater number is not drawn.</summary>
    public RandomValue leaps = new(3, 6);

    /// <summary>Seconds above the view before the first fall, and before each of the others.</summary>
    public float delayAfterFirstJump = 1;

    public float delayAfterJump = 0.75f;
    public float timeToFall = 0.5f;

    /// <summary>Seconds after the last landing.</summary>
    public float delayAfterLand = 0.5f;

    private Held<EffectController> marker;

    public override IEnumerator Play()
    {
        int count = World.Random.Range((int)leaps.min, (int)leaps.max);
        for (int i = 0; i < count && boss.transformPlayer != null; i++)
        {
            yield return boss.Act("KneeDown");
            if (boss.transformPlayer is not { } ship)
                break;
            yield return Leap(ship.Position, i == 0 ? delayAfterFirstJump : delayAfterJump);
        }
        yield return boss.Act("Land");
        yield return boss.WaitForSeconds(delayAfterLand);
        yield return boss.MoveTo(boss.standing, 1);
    }

    public override void Stop()
    {
        boss.canBeDamaged = true;
        HideMarker();
        boss.Relax();
    }

    private IEnumerator Leap(Vector2 target, float delay)
    {
        var sounds = DataAudioList.Instance.listAudioInGamePlay;
        var effects = GamePlayManager.instance?.effectManager;
        AudioManager.PlaySound(sounds.miniboss37Jump);
        effects?.CreateEffectPoolOfEnemy(effectJumpUp, boss.Object.Position);
        boss.Clips.Trigger("JumpUp");
        boss.canBeDamaged = false;
        yield return boss.MoveTo(boss.Object.Position with { Y = Above }, TimeToRise);
        marker = new(effects?.CreateEffectPoolOfEnemy(markerPrefab, target)!);
        boss.Object.Position = target with { Y = Above };
        Sound(sfxFall);
        yield return boss.WaitForSeconds(delay);
        yield return boss.MoveTo(target, timeToFall);
        HideMarker();
        boss.canBeDamaged = true;
        AudioManager.PlaySound(sounds.miniboss37LandImpact);
        effects?.CreateEffectPoolOfEnemy(effectLand, target);
        GamePlayManager.instance?.shakeController?.SetUpShakeLocalPoint(0.25f, 0.08f);
        yield return boss.MoveTo(target, 2 * TimeToBounce, Bounce);
    }

    private void HideMarker()
    {
        marker.Current?.Object.Despawn();
        marker = default;
    }
}

/// <summary>Shows where something is about to land.</summary>
public class DangerMark : Component
{
    /// <summary>Units around it that are hit.</summary>
    public float radius = 1;
}
