using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// From the touch of a shot to the hit points that it costs.
public partial class IEnemyController
{
    private const float FlashTime = 0.05f;

    /// <summary>From flash to flash: under a stream of shots the body blinks and keeps its colours.</summary>
    private const float FlashPause = 0.14f;

    private const float NumberPause = 0.4f;

    /// <summary>Above the middle of the body; bosses show them on their face.</summary>
    private const float HighestNumber = 0.5f;

    /// <summary>Farther than that nobody is fought, only parked.</summary>
    private const float FarthestFight = 500;

    /// <summary>What carries the body, where a clip takes it far from the enemy's own place: there it is aimed at, hit and falls.</summary>
    public SceneObject? transformDefaultToAddEffHit;

    /// <summary>Seconds inside the view before anything can hurt it.</summary>
    public float TimeImmortalWhenEnterScreen;

    // Given by its way: nothing hurts it there.
    protected bool triggerImmortalAlongPath;
    protected bool triggerImmortalWhenIntro;

    [NotCopied] private Held<EffectAuraController>[] auras;
    private float timerImmortal;
    private float flashLeft;
    private double nextFlashAt;
    private double lastTimeAddEffectHit;
    private double nextNumberAt;
    private float damageToShow;
    private bool criticalToShow;

    /// <summary>Nothing could hurt it when the last shot came, and the hit shows that. Special skills always hurt.</summary>
    public bool isHitInVain { get; set; }

    /// <summary>The last hit pushed it back.</summary>
    public bool _isKnockBackByBullet { get; private set; }

    /// <summary>Over the body when it is hit.</summary>
    protected virtual Color HitFlash => new(1, 1, 1, 0.5f);

    protected override Vector2 PlaceOfBody => transformDefaultToAddEffHit.Alive() ? transformDefaultToAddEffHit.Position : base.PlaceOfBody;

    /// <summary>Its body, whole or in part, lies in the view.</summary>
    public bool IsInsideView => !Constant.IsOutOfCameraForBullet(bodyCentre, bodyCharInfo.sizeOnCamera);

    /// <summary>A shot touches the enemy: damage, status effects, the shot's own callbacks.</summary>
    public virtual void SetUpHit(IBulletInfo bulletInfo, Vector2 posOfHit)
    {
        if (!IsFighting || bulletInfo is not { isInstalled: true })
            return;
        if (bulletInfo.style == IBulletInfo.BulletStyle.pet && bulletInfo.whoShot is IPetController { canMakeDamage: false })
            return;
        isHitInVain = !canBeDamaged && bulletInfo.style != IBulletInfo.BulletStyle.skill;
        bool isByDrone = bulletInfo.whoShot is IPetController;
        bool hadHp = hp > 0;
        if (bulletInfo.canExplode)
            Explode(bulletInfo, posOfHit);
        else
        {
            SetUpEffectHitToBody();
            SetDamaged(bulletInfo, posOfHit);
            CallEventHit(bulletInfo);
            ShowHit(bulletInfo, posOfHit);
        }
        RefreshHealthBar();
        if (hp > 0)
            return;
        if (hadHp)
            CountKill(bulletInfo.style, isByDrone);
        SetUpDie();
    }

    public override void OnParticleTriggerEnter2D(ParticleSystemCollider other)
    {
        if (IsFighting && IsOnScreen())
            SetUpHit(other.bulletInfo, other.position);
    }

    /// <summary>A loss below 0 heals. Who calls it starts the death.</summary>
    public override void TakeDamage(IBulletInfo? bulletInfo, float hpLost)
    {
        float before = hp;
        hp = Math.Clamp(hp - hpLost, 0, maxHp);
        if (bulletInfo == null)
            return;
        ShowDamage(hpLost, bulletInfo.IsCritical);
        float counted = Math.Clamp(hpLost, 0, before);
        Battle?.callbackManager.callbackShowDamageEfficient?.Invoke(hpLost, counted);
        Battle?.callbackManager.callbackHurtEnemy?.Invoke(bulletInfo, counted);
        if (hp <= 0 && before > 0)
            bulletInfo.callbackKillEnemy?.Invoke(this);
    }

    /// <summary>True when the shot may show its hit: one at a time looks better than ten.</summary>
    public bool AddEffectHit()
    {
        if (!CanAddEffectHit())
            return false;
        OnAddEffectHit();
        return true;
    }

    public virtual bool CanAddEffectHit() => Time.Now - lastTimeAddEffectHit > GameConstant.effectHitThresHold;

    public void OnAddEffectHit() => lastTimeAddEffectHit = Time.Now;

    public void RefreshHealthBar()
    {
        if (healthBar.Current is { } bar)
            bar.Show(ratioCurrentHp, canBeDamaged && !GamePlayManager.HideAllEnemyHPBar);
    }

    // Marks that hits leave on the body.

    public void CreateEffectArmored() => ShowAura(0, Battle?.poolManager?.effectArmoredDefault, Vector2.Zero, 1.8f);

    public void CreateEffectAntiPoison() => ShowAura(1, Battle?.poolManager?.effectResistancePoisonDefault, new(-0.45f, 0.45f), 0.7f);

    public void CreateEffectAntiCold() => ShowAura(1, Battle?.poolManager?.effectResistanceColdDefault, new(-0.45f, 0.45f), 0.7f);

    /// <summary>The shot's element is weak against it.</summary>
    public void CreateEffectIncreaseElemental() => ShowElementAura(Battle?.poolManager?.effectInscreaseElementalDefault, isRaise: true);

    /// <summary>The shot's element is strong against it.</summary>
    public void CreateEffectDecreaseElemental() => ShowElementAura(Battle?.poolManager?.effectDescreaseElementalDefault, isRaise: false);

    protected virtual void SetDamaged(IBulletInfo bulletInfo, Vector2 posOfHit)
    {
        if (isHitInVain)
            return;
        if (!bulletInfo.canExplode)
            SetStatusEffect(bulletInfo, posOfHit);
        if (bulletInfo.valueDetail.damageBasic == 0)
            return;
        if (hasArmor)
            CreateEffectArmored();
        float damage = hasArmor ? bulletInfo.GetArmorPierceDamage(this, posOfHit) : bulletInfo.GetTotalDamage(this, posOfHit);
        float burnBonus = damage * totalPercentDamageBonusByBurned / 100;
        if (bulletInfo.valueDetail.dealDmgByPercent)
            damage = maxHp * bulletInfo.valueDetail.percentDealDmg / 100;
        TakeDamage(bulletInfo, damage + burnBonus);
    }

    /// <summary>The body lights up for a moment.</summary>
    protected void SetUpEffectHitToBody()
    {
        if (!isInstalled || !canBeDamaged || Time.Now < nextFlashAt)
            return;
        nextFlashAt = Time.Now + FlashPause;
        flashLeft = FlashTime;
        Tint(HitFlash);
    }

    protected void CallEventHit(IBulletInfo bulletInfo)
    {
        if (IsInsideView)
            bulletInfo.callbackHitEnemy?.Invoke(Object);
    }

    protected bool IsOnScreen() => MathF.Abs(Object.Position.X) < FarthestFight && MathF.Abs(Object.Position.Y) < FarthestFight;

    /// <summary>Something touches one of its colliders.</summary>
    protected virtual void OnEventTriggerEnter2D(Collider other)
    {
        if (other.Object.Tag is Tags.Untagged or Constant.tagObstacle)
            return;
        if (other.Owner<IBulletController>() is { } shot && shot.CanHit(this))
            SetUpHit(shot.bulletInfo, other.Object.Position);
    }

    protected override void OnContactEnter(Collider other)
    {
        if (IsFighting && IsOnScreen())
            OnEventTriggerEnter2D(other);
    }

    /// <summary>Seconds inside the view in which nothing hurts it.</summary>
    protected void BeginEntryImmortality(float seconds)
    {
        timerImmortal = seconds;
        canBeDamaged = seconds <= 0;
    }

    /// <summary>Time outside of the view does not count.</summary>
    private void CountEntryImmortality()
    {
        if (timerImmortal <= 0 || !IsInsideView)
            return;
        timerImmortal -= Time.Delta;
        canBeDamaged = timerImmortal <= 0;
    }

    private void FadeHitFlash()
    {
        if (flashLeft > 0 && (flashLeft -= Time.Delta) <= 0)
            Tint(statusTint);
        if (damageToShow > 0 && Time.Now >= nextNumberAt)
            ShowDamageNow();
    }

    /// <summary>The blast does the rest.</summary>
    private void Explode(IBulletInfo bulletInfo, Vector2 posOfHit)
    {
        if (bulletInfo.damagedBeforeExploding)
            SetDamaged(bulletInfo, posOfHit);
        CallEventHit(bulletInfo);
        bulletInfo.callbackShowEffectHit?.Invoke(null, posOfHit, this);
        bulletInfo.callbackCreateExplosion?.Invoke(bulletInfo, Object, posOfHit);
        if (bulletInfo.style != IBulletInfo.BulletStyle.pet)
            bulletInfo.callbackSelfDestruction?.Invoke();
    }

    private void ShowHit(IBulletInfo bulletInfo, Vector2 posOfHit)
    {
        if (bulletInfo.style is IBulletInfo.BulletStyle.skill or IBulletInfo.BulletStyle.explosion or IBulletInfo.BulletStyle.Laser)
        {
            bulletInfo.callbackShowEffectHit?.Invoke(null, bodyCentre, this);
            return;
        }
        bulletInfo.callbackShowEffectHit?.Invoke(null, posOfHit, this);
        if (!bulletInfo.canPenetrated && bulletInfo.style is not (IBulletInfo.BulletStyle.electrified or IBulletInfo.BulletStyle.pet))
            bulletInfo.callbackSelfDestruction?.Invoke();
    }

    private void CountKill(IBulletInfo.BulletStyle style, bool isByDrone)
    {
        if (Battle?.collectionInfo is not { } tally)
            return;
        switch (style)
        {
            case IBulletInfo.BulletStyle.SuperShot or IBulletInfo.BulletStyle.Laser:
                tally.numMonstersKilledUsingSuperShot++;
                break;
            case IBulletInfo.BulletStyle.skill:
                tally.numMonstersKilledUsingSpecialSkill++;
                break;
            case IBulletInfo.BulletStyle.Monster21Bomb:
                tally.numMonsterKilledUsingMonster21Bomb++;
                break;
        }
        if (isByDrone)
            tally.numMonstersKilledUsingPet++;
    }

    /// <summary>Hits that follow each other closely add up to one number.</summary>
    private void ShowDamage(float damage, bool isCritical)
    {
        if (GameSetting.ShowDebugDmg)
            Battle?.floatingTextManager?.CreateFloatingText(Object.Position, FormattableString.Invariant($"<color={(isCritical ? "#FF6600" : "#FE2E2E")}>-{damage}</color>"), NumberPause);
        damageToShow += MathF.Max(0, damage);
        criticalToShow |= isCritical;
        if (hp <= 0)
            ShowDamageNow();
    }

    private void ShowDamageNow()
    {
        if (damageToShow > 0)
        {
            var size = bodyCharInfo.bodySize;
            var place = new Vector2(World.Random.Range(-0.25f, 0.25f) * size.X, MathF.Min(size.Y / 2, HighestNumber));
            Battle?.floatingTextManager?.ShowDamage(bodyCentre + place, damageToShow, criticalToShow);
        }
        nextNumberAt = Time.Now + NumberPause;
        damageToShow = 0;
        criticalToShow = false;
    }

    private void ShowElementAura(Dictionary<Element, Template>? effects, bool isRaise)
    {
        bool isNew = auras[2].Current == null;
        ShowAura(2, effects?.GetValueOrDefault(element), new(0.45f, 0.45f), 0.7f);
        if (isNew && auras[2].Current != null)
            EventSystemServiceStatic.DispatchAll(GameConstant.OnAddEffectElement, isRaise);
    }

    private void ShowAura(int place, Template? effect, Vector2 offset, float size)
    {
        if (auras[place].Current is { } shown)
            shown.ResetCountTime();
        else if (effect != null && CreateAura(effect, bodyCharInfo.centerPos + offset * sizeEffectDependOnBodySize) is { } aura)
        {
            aura.Install(size * sizeEffectDependOnBodySize);
            auras[place] = new(aura);
        }
    }

    private EffectAuraController? CreateAura(Template? effect, Vector2 offset)
    {
        var aura = Battle?.effectManager?.CreateEffect(effect, Object.Position + offset) as EffectAuraController;
        aura?.SetFollow(Object, offset);
        return aura;
    }

    private void ForgetHits()
    {
        flashLeft = timerImmortal = damageToShow = 0;
        criticalToShow = _isKnockBackByBullet = triggerImmortalAlongPath = triggerImmortalWhenIntro = false;
        foreach (var aura in auras)
            aura.Current?.ForcedToDisappear();
    }

    protected void Tint(Color color)
    {
        foreach (var part in myBodyPartRenderers)
            part.Tint = color;
    }
}
