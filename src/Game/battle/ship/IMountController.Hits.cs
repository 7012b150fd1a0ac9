using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// Who touches the ship, and what that costs.
public partial class IMountController
{
    /// <summary>What may keep hits away; the ship is immortal while any of them does.</summary>
    [Flags]
    public enum Protection
    {
        None = 0,
        Hit = 1,
        Entry = 2,
        Hidden = 4,
        Skill = 8,
        Scripted = 16,
        Booster = 32,
        Trial = 64,
    }

    private const float BlinkTime = 0.2f;
    private const float BlinkAlpha = 0.4f;
    private const float TimeBetweenNotices = 0.5f;

    /// <summary>They blink while the ship cannot be hurt.</summary>
    public List<Sprite> myBodyPartRenderers = [];

    /// <summary>Sparks where a shot lands, what shows that the ship is gone, and its level-up.</summary>
    public EffectOfPcPlayer effects = new();

    private readonly List<Collider> currentSilentGas = [];
    private readonly List<Collider> immutingCollider = [];
    private Protection protection;
    private Tween protectionAfterHit;
    private Tween protectionOnEntry;
    private double lastAddImmuteNotify = double.NegativeInfinity;

    /// <summary>No hit reaches it.</summary>
    public bool immortal => protection != Protection.None;

    public void Protect(Protection reason) => protection |= reason;

    public void Unprotect(Protection reason) => protection &= ~reason;

    public override void OnParticleTriggerEnter2D(ParticleSystemCollider other)
    {
        if (!other.DisableDealDmg)
            SetUpHit(other.bulletInfo, other.position);
        if (other.Effect is { type: STATUS_EFFECT.DIZZY } dizziness)
            ApplyEffect(new DizzyEffect(dizziness.duration));
    }

    /// <summary>A touch with a body that hurts.</summary>
    public void SetUpHitByEnemy()
    {
        if (!CheckLogicGamePlay.CheckCanBeCollided(this))
            return;
        if (!CanProtectedByShield())
            LosePoint(null);
        GamePlayManager.Current.effectManager?.CreateEffect(effects.effHitPrefab, Object.Position);
        ShowHp();
    }

    /// <summary>A shot has reached the ship.</summary>
    public virtual void SetUpHit(IBulletInfo shot, Vector2 position)
    {
        if (shot == null || !CheckLogicGamePlay.CheckCanBeCollided(this))
            return;
        bool isShielded = CanProtectedByShield(hurts: shot.style != IBulletInfo.BulletStyle.bubble);
        if (!isShielded && shot.style == IBulletInfo.BulletStyle.bubble)
        {
            BeCaught(shot);
            return;
        }
        bool isBlast = shot.style == IBulletInfo.BulletStyle.explosion;
        // Blasts and beams have their own place far from the ship.
        if (!isShielded || isBlast)
            GamePlayManager.Current.effectManager?.CreateEffect(effects.effHitPrefab, isBlast || shot.style == IBulletInfo.BulletStyle.Laser ? Object.Position : position);
        // The bomb itself does nothing, its blast does.
        if (!isShielded && shot.style != IBulletInfo.BulletStyle.StraightExplosiveBomb)
            LosePoint(shot);
        if (!isBlast && !shot.canPenetrated)
            shot.callbackSelfDestruction?.Invoke();
        ShowHp();
    }

    public override void TakeDamage(IBulletInfo? bulletInfo, float hpLost)
    {
        if (!isPartner)
            GamePlayManager.Current.collectionInfo.healthLost++;
        if (ShieldForAWhile is { } shield)
            shield.End();
        else
            hp = MathF.Max(hp - hpLost, 0);
    }

    private ShieldBooster? ShieldForAWhile => Battle?.boosterManager?.activeBooster is ShieldBooster shield && shield.MainMount == this ? shield : null;

    /// <summary>A shield that is ready takes the hit and breaks. One that would stay is spared where that of a booster takes what hurts.</summary>
    public bool CanProtectedByShield(bool hurts = true)
    {
        if (hurts && ShieldForAWhile != null)
            return false;
        var shields = new List<IShipShield>();
        Object.GetAllInChildren(shields);
        if (shields.Find(static shield => shield.isReady) is not { } shield)
            return false;
        shield.Break();
        SetImmortalAndEffectWhenHit();
        Explode();
        myCallbackManager?.onBreakShield?.Invoke();
        return true;
    }

    public void SetImmortalAndEffectWhenHit()
    {
        if (immortal)
            return;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.playerHit);
        ShakeCamera(shakeCameraInfo.timeShake, shakeCameraInfo.shakeIntensity);
        look?.Flash();
        Blink(8, Protection.Hit, ref protectionAfterHit);
    }

    /// <summary>Of a ship that has just come.</summary>
    public void SetImmortalAndEffect() => Blink(11, Protection.Entry, ref protectionOnEntry);

    protected override void OnContactEnter(Collider other) => OnEventTriggerEnter2D(other);

    protected override void OnContactStay(Collider other) => OnEventTriggerEnter2D(other);

    protected override void OnContactExit(Collider other)
    {
        if (other.Object.Tag != Constant.tagSilentGas)
            return;
        immutingCollider.Remove(other);
        if (currentSilentGas.Remove(other) && currentSilentGas.Count == 0)
            SetUpFinishSilent(Silence.Gas);
    }

    private void OnEventTriggerEnter2D(Collider other)
    {
        switch (other.Object.Tag)
        {
            case Constant.tagSilentGas:
                EnterGas(other);
                break;
            case Constant.tagObstacle:
                if (!IsInGap())
                    SetUpHitByEnemy();
                break;
            case Constant.tagEnemy:
                SetUpHitByEnemy();
                break;
            default:
                var bullet = other.Owner<IBulletController>();
                if (bullet is BubbleController bubble)
                {
                    MeetBubble(bubble);
                    break;
                }
                if (bullet?.bulletInfo is not { } shot)
                    break;
                if (shot.canParalysed && shot.paralysedTime > 0)
                    BeParalysed(shot);
                else if (shot.effect is { type: STATUS_EFFECT.DIZZY } dizziness)
                {
                    ApplyEffect(new DizzyEffect(dizziness.duration));
                    shot.callbackSelfDestruction?.Invoke();
                }
                else
                    SetUpHit(shot, other.Object.Position);
                break;
        }
    }

    private void MeetBubble(BubbleController bubble)
    {
        if (bubble.isJoining || isImmune || !CheckLogicGamePlay.CheckCanBeCollided(this))
            return;
        if (CanProtectedByShield(hurts: false))
            bubble.SelfDestruction();
        else
            bubble.SetUpJoin(Object, SetUpShotSlowly);
    }

    private bool IsInGap() =>
        myMainCollider is { Bounds: var bounds } && BattleLayers.IsInGap(myMainCollider.Object.Position, bounds.Max - bounds.Min);

    private void EnterGas(Collider gas)
    {
        if (isImmune)
        {
            if (immutingCollider.Contains(gas))
                return;
            immutingCollider.Add(gas);
            if (Time.Now - lastAddImmuteNotify <= TimeBetweenNotices)
                return;
            lastAddImmuteNotify = Time.Now;
            Squad?.ShowEffect(Squad.effects.immuneNotice, this);
            return;
        }
        if (currentSilentGas.Contains(gas))
            return;
        currentSilentGas.Add(gas);
        if (currentSilentGas.Count == 1)
            SetUpSilent(true, Silence.Gas);
    }

    private void LosePoint(IBulletInfo? shot)
    {
        if (GameplayTutorialManager.instance is { keepCharactorAlive: true })
        {
            SetImmortalAndEffectWhenHit();
            return;
        }
        float before = hp;
        TakeDamage(shot, GamePlayManager.Current.currentGamePlayInfo.PointsOfHit);
        // Whom a booster has saved has lost nothing, the map's star neither.
        if (hp < before)
            GamePlayManager.Current.callbackManager.callbackMountIsBleeding?.Invoke();
        if (hp > 0)
            SetImmortalAndEffectWhenHit();
    }

    private void ShowHp()
    {
        Battle?.mountHealthBar?.SetHp(hp, true);
        BattleMode.Current.KeepHp(this);
        if (hp <= 0)
            SetUpDie();
    }

    private void ShakeCamera(float time, float intensity)
    {
        if (shakeCameraInfo.canShake)
            Battle?.shakeController?.SetUpShakeLocalPoint(time, intensity);
    }

    /// <summary>The protection lasts as long as the blinking.</summary>
    private void Blink(int times, Protection reason, ref Tween end)
    {
        Protect(reason);
        foreach (var part in myBodyPartRenderers)
        {
            Tween.KillAll(part);
            part.Color = part.Color with { A = 1 };
            Tween.Fade(part, BlinkAlpha, BlinkTime).PingPong(times);
        }
        end.Kill();
        end = Tween.Call(times * 2 * BlinkTime, () => Unprotect(reason)).LinkTo(this);
    }
}

/// <summary>Takes one hit for the ship that carries it.</summary>
public interface IShipShield
{
    bool isReady { get; }

    void Break();
}
