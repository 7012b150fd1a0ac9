using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A short-lived look from a pool. It follows a body, if told so, and returns by itself.</summary>
public class EffectController : Component
{
    public bool autoDestroy = true;

    /// <summary>Seconds.</summary>
    public float selfDestructionTime = 0.5f;

    private SceneObject followed;
    private Vector2 offsetToFollowed;

    public virtual void SetFollow(SceneObject target, Vector2 offset) => (followed, offsetToFollowed) = (target, offset);

    public virtual void SelfDestruction() => Object.Despawn();

    protected override void OnAfterFrame()
    {
        if (followed.Alive())
            Object.Position = followed.Position + offsetToFollowed;
    }

    protected override void OnDespawned() => followed = null;
}

/// <summary>A mark on a body that lasts: armour, ice, a stun. Asked for again, it starts its time anew.</summary>
public class EffectAuraController : EffectController
{
    private float timeLeft;

    /// <summary>Without a time of its own it takes the template's.</summary>
    public virtual void Install(Vector2 size, float seconds = 0)
    {
        if (seconds > 0)
            selfDestructionTime = seconds;
        Object.LocalScale = size;
        ResetCountTime();
    }

    public virtual void ResetCountTime() => timeLeft = selfDestructionTime;

    public virtual void ForcedToDisappear() => SelfDestruction();

    protected override void OnFrame()
    {
        if ((timeLeft -= Time.Delta) <= 0)
            SelfDestruction();
    }
}

/// <summary>Where all effects of a battle come from.</summary>
public class EffectManager : Component
{
    /// <summary>Null without a template.</summary>
    public virtual EffectController CreateEffect(Template effect, Vector2 position) =>
        effect == null ? null : Pools.Of(Constant.poolNameEffect).Spawn(effect, position).Get<EffectController>();

    public virtual EffectController CreateEffectPoolOfEnemy(Template effect, Vector2 position) =>
        effect == null ? null : Pools.Of(Constant.poolNameEffectOfEnemy).Spawn(effect, position).Get<EffectController>();

    /// <summary>Makes the first copy before the battle needs it.</summary>
    public void PreloadEffect(Template effect)
    {
        if (effect != null)
            Pools.Of(Constant.poolNameEffect).Preload(effect, 1);
    }
}

/// <summary>A blast: everyone who touches it takes the shot that caused it.</summary>
public class ExplosionController : IBulletController
{
    public float timeToSelfDestruction = 0.5f;

    public virtual void SetUpExplode() => Tween.Call(timeToSelfDestruction, SelfDestruction).LinkTo(this);

    public override void SelfDestruction() => Object.Despawn();
}

public class ExplosionManager : Component
{
    public virtual ExplosionController CreateExplosion(Template explosion, Vector2 position, IBulletInfo shot = null, SceneObject parent = null, float scale = 1)
    {
        if (explosion == null)
            return null;
        var made = Pools.Of(Constant.poolNameExplosion).Spawn<ExplosionController>(explosion, position, 0, parent);
        made.Object.LocalScale = new(scale);
        made.bulletInfo.Init(shot);
        made.bulletInfo.canExplode = false;
        made.bulletInfo.canPenetrated = true;
        made.SetUpExplode();
        return made;
    }
}

/// <summary>Numbers that rise from who is hit.</summary>
public class FloatingTextManager : Component
{
    public virtual void ShowDamage(Vector2 position, float damage, bool isCritical)
    {
    }

    /// <summary>Of a kill; the closer the ship was, the greater the factor.</summary>
    public virtual void ShowScore(Vector2 position, int score, int factor)
    {
    }
}
