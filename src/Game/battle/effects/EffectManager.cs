using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A short-lived look from a pool. It follows a body, if told so. Its <see cref="Effect"/> returns it when everything has
/// played; one that lasts names its time.
/// </summary>
public class EffectController : Component
{
    public bool autoDestroy;

    /// <summary>Seconds; counted where <see cref="autoDestroy"/> is set.</summary>
    public float selfDestructionTime = 0.5f;

    /// <summary>Path of a sound.</summary>
    public string sfxAppear = "";

    /// <summary>Of a hit: the part that flies off the edge of the body.</summary>
    public SceneObject? effectBlood;

    // Units of a body's height between which hits grow with it.
    private const float SmallBody = 0.4f, LargeBody = 1.2f;

    private SceneObject? followed;
    private IMountController? shipFollowed;
    private int lifeOfFollowed;
    private Vector2 offsetToFollowed;
    private float timeLeft;

    /// <summary>Only the first one counts. While the body is away the effect waits where it is.</summary>
    public void SetFollow(SceneObject target, Vector2 offset)
    {
        if (followed == null)
            (followed, shipFollowed, lifeOfFollowed, offsetToFollowed) = (target, target.Get<IMountController>(), target.LifeNumber, offset);
    }

    /// <summary>As large as the body that was hit; heavy hits, of type 1, grow twice as much.</summary>
    public void SetScale(float bodySizeY, int hitType)
    {
        if (bodySizeY >= SmallBody)
            Object.LocalScale = new(Growth(bodySizeY, hitType == 1 ? 0.4f : 0.2f));
    }

    /// <summary>To the upper edge of such a body.</summary>
    public void SetPosEffectBlood(float bodySizeY)
    {
        if (effectBlood != null)
            effectBlood.LocalPosition = new(0, bodySizeY / Growth(bodySizeY, 0.2f) - 0.1f);
    }

    public void SetPosEffectBlood(Vector2 pos)
    {
        if (effectBlood != null)
            effectBlood.Position = pos;
    }

    private static float Growth(float bodySizeY, float share) => 1 + (MathF.Min(bodySizeY, LargeBody) - SmallBody) * share / SmallBody;

    public virtual void SelfDestruction() => Object.Despawn();

    protected override void OnSpawned()
    {
        timeLeft = selfDestructionTime;
        if (sfxAppear != "")
            AudioManager.PlaySound(sfxAppear);
    }

    protected override void OnFrame()
    {
        if (autoDestroy && (timeLeft -= Time.Delta) <= 0)
            SelfDestruction();
    }

    protected override void OnAfterFrame()
    {
        // One that has fallen is put below the view, where nobody looks for its words.
        if (shipFollowed is { currentState: IMountController.State.waitToRevive })
            LetGo();
        if (followed.IsThere() && followed.LifeNumber == lifeOfFollowed)
            Object.Position = followed.Position + offsetToFollowed;
    }

    protected override void OnDespawned() => LetGo();

    private void LetGo() => (followed, shipFollowed) = (null, null);
}

/// <summary>
/// A mark on a body that lasts: armour, ice, a stun. Asked for again, it starts its time anew. It comes and
/// goes with the clips "Appear" and "Disappear"; its emitters run dry meanwhile.
/// </summary>
public class EffectAuraController : EffectController
{
    private const string Appear = "Appear";
    private const string Disappear = "Disappear";

    /// <summary>Seconds of its time that the going takes.</summary>
    public float timeDisappear = 0.25f;

    public Animator? myAnimator;
    public List<ParticleEmitter> myParticleSystem = [];

    public string sfxDisappear = "";

    private float timeLeft;
    private bool isGoing;

    /// <summary>Without a time of its own it takes the template's.</summary>
    public virtual void Install(Vector2 size, float seconds = 0)
    {
        timeLeft = seconds > 0 ? seconds : selfDestructionTime;
        Object.LocalScale = size;
    }

    /// <summary>One that was about to go comes back.</summary>
    public void ResetCountTime()
    {
        timeLeft = MathF.Max(timeLeft, selfDestructionTime);
        if (!isGoing)
            return;
        isGoing = false;
        foreach (var emitter in myParticleSystem)
            emitter.Play();
        if (myAnimator != null)
            myAnimator.Play(Appear);
    }

    public void ForcedToDisappear() => timeLeft = MathF.Min(timeLeft, timeDisappear);

    protected override void OnSpawned()
    {
        base.OnSpawned();
        timeLeft = selfDestructionTime;
        isGoing = false;
    }

    protected override void OnFrame()
    {
        timeLeft -= Time.Delta;
        if (timeLeft <= timeDisappear && !isGoing)
            Go();
        if (timeLeft <= 0)
            SelfDestruction();
    }

    private void Go()
    {
        isGoing = true;
        foreach (var emitter in myParticleSystem)
            emitter.FadeOut(timeDisappear);
        if (myAnimator != null)
            myAnimator.Play(Disappear);
        if (sfxDisappear != "")
            AudioManager.PlaySound(sfxDisappear);
    }
}

/// <summary>Where all effects of a battle come from.</summary>
public class EffectManager : Component
{
    // Made once, as they go with many hits.
    private static readonly object[] raised = [true], lowered = [false];

    /// <summary>Null without a template.</summary>
    public virtual EffectController? CreateEffect(Template? effect, Vector2 position)
    {
        // Whoever explains the elements waits for these two.
        if (effect != null && GamePlayManager.instance?.poolManager is { } looks && (effect == looks.effectHitUpDefault || effect == looks.effectHitDownDefault))
            EventSystemServiceStatic.DispatchAll(GameConstant.OnEffectHitUpDown, effect == looks.effectHitUpDefault ? raised : lowered);
        return Create(Constant.poolNameEffect, effect, position);
    }

    public EffectController? CreateEffectPoolOfEnemy(Template? effect, Vector2 position) => Create(Constant.poolNameEffectOfEnemy, effect, position);

    /// <summary>Makes the first copy before the battle needs it.</summary>
    public void PreloadEffect(Template? effect)
    {
        if (effect != null)
            Pools.Of(Constant.poolNameEffect).Preload(effect, 1);
    }

    private static EffectController? Create(string pool, Template? effect, Vector2 position) =>
        effect == null ? null : Pools.Of(pool).Spawn(effect, position).Get<EffectController>();
}
