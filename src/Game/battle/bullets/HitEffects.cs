using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a shot shows where it strikes; the same for bullets with an object of their own and without.</summary>
public static class HitEffects
{
    private const float Jitter = 0.1f;

    /// <summary>False when the enemy has shown one just now.</summary>
    public static bool ShowHit(Template? effect, ICharacterController.Element element, SceneObject? target, Vector2 posOfHit, IEnemyController? enemy)
    {
        var random = World.Current.Random;
        var jitter = new Vector2(random.Range(-Jitter, Jitter), random.Range(-Jitter, Jitter));
        var sounds = DataAudioList.Instance.listAudioInGamePlay;
        string sound = sounds.listHit[(int)element];
        // Where elements count double, one sees and hears it.
        if (effect != null && enemy is { canBoostElemental: true } && IBulletInfo.Advantage(element, enemy.element) is not 0 and var advantage && GamePlayManager.instance?.poolManager is { } looks)
            (effect, sound) = advantage > 0 ? (looks.effectHitUpDefault ?? effect, sounds.hitUp) : (looks.effectHitDownDefault ?? effect, sound);
        return Show(effect, sound, element, target, posOfHit, jitter, enemy);
    }

    public static bool ShowCritical(Template? effect, ICharacterController.Element element, SceneObject? target, Vector2 posOfHit, IEnemyController? enemy) =>
        Show(effect, DataAudioList.Instance.listAudioInGamePlay.critical, element, target, posOfHit, Vector2.Zero, enemy);

    /// <summary>The blast takes the shot over, so its critical roll is drawn first. One that lasts may stay with whoever set it off.</summary>
    public static void Explode(Template? explosion, IBulletInfo shot, Vector2 posOfHit, float scale = 1, SceneObject? victim = null)
    {
        if (shot == null)
            return;
        shot.SetCritical();
        if (explosion == null || Constant.V2Equal(posOfHit, Constant.posOfHitNull))
            return;
        var blast = GamePlayManager.instance?.explosionManager?.CreateExplosion(explosion, posOfHit, shot, null, scale);
        if (victim?.Get<IEnemyController>() is { } enemy)
            blast?.SetUpFollow(enemy);
    }

    /// <summary>What happens to an enemy's shot that something stops: unless it goes through everything, it is used up. False when it is no shot.</summary>
    public static bool EndShot(Collider other)
    {
        if (other.Owner<IBulletController>()?.bulletInfo is not { } shot)
            return false;
        if (!shot.canPenetrated)
            shot.callbackSelfDestruction?.Invoke();
        return true;
    }

    private static bool Show(
        Template? effect, string sound, ICharacterController.Element element, SceneObject? target, Vector2 posOfHit, Vector2 jitter, IEnemyController? enemy)
    {
        if (effect == null || enemy != null && !enemy.AddEffectHit() || GamePlayManager.instance is not { } battle)
            return false;
        if (target == null && Constant.V2Equal(posOfHit, Constant.posOfHitNull))
            return false;
        if (enemy is { isHitInVain: true } && battle.HitShieldEffectPrefab is { } shield)
            (effect, sound) = (shield, DataAudioList.Instance.listAudioInGamePlay.hitShield);
        AudioManager.PlaySound(sound);
        battle.effectManager?.CreateEffect(effect, (target?.Position ?? posOfHit) + jitter)?.Get<Effect>()?.SetPalette(element.Palette());
        return true;
    }
}
