using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// Slow, freeze, poison and burn. Each dose has its own end; a kind hears of slow and freeze through its pace.
public partial class IEnemyController
{
    private enum DoseKind
    {
        Slow,
        Poison,
        Burn,
    }

    private struct Dose
    {
        public DoseKind Kind;
        public float Amount;
        public float TimeLeft;

        /// <summary>While the enemy is inside this cloud the time stands still.</summary>
        public Held<Component> Cloud;

        public bool IsOutside;
    }

    private const float MostSlow = 90;
    private const float MostBurnBonus = 20;
    private const float PoisonTick = 0.1f;
    private const float ParalysisTime = 0.15f;

    private static readonly Color cold = new(0.25f, 0.55f, 1, 0.5f);
    private static readonly Color poisoned = new(0.3f, 0.95f, 0.2f, 0.5f);
    private static readonly Color burning = new(1, 0.2f, 0.05f, 0.5f);

    /// <summary>Seconds between two slows.</summary>
    private static readonly RandomValue nextSlow = new(5, 10);

    public ResistanceDetail resistanceDetail = new();

    [NotCopied] private List<Dose> doses;
    private Held<EffectAuraController> effectFreeze;

    /// <summary>The shot itself is back in its pool long before the poison ends.</summary>
    [NotCopied] private IBulletInfo poisonSource;

    private Color statusTint;
    private Color mood;
    private float timeToPoisonTick;
    private double nextSlowAvailable;
    private float slow;
    private bool isBossPoisoned;
    private bool hasBeenSlowed;

    // With what the mode adds, in percent; 100 is immune.
    public float currentColdResistance { get; private set; }

    public float currentPoisonResistance { get; private set; }

    public float currentBurnedResistance => resistanceDetail.burnedResistance;

    public bool isFreeze => timeFreeze > 0;

    /// <summary>Seconds that are left.</summary>
    public float timeFreeze { get; private set; }

    public bool isSlow => slow > 0;

    public bool isPoisoned => totalDamagedByPoison > 0;

    public bool isBurned => totalPercentDamageBonusByBurned > 0;

    /// <summary>Percent, at most 90.</summary>
    public float totalPercentSlowSpeed => slow;

    /// <summary>Hit points each tick.</summary>
    public float totalDamagedByPoison { get; private set; }

    /// <summary>Percent that every hit costs more, at most 20.</summary>
    public float totalPercentDamageBonusByBurned { get; private set; }

    /// <summary>The share of its normal speed at which it lives: 0 frozen, less than 1 slowed.</summary>
    public float pace => isFreeze ? 0 : (100 - slow) / 100;

    public virtual void SetUpSlow(float time, float percentSpeedSlow)
    {
        if (!IsFighting || cannotBeSlowed)
            return;
        // A mist slows it again and again: that counts once.
        if (!isFreeze && !hasBeenSlowed)
            AddPoisonToCollectionInfo();
        hasBeenSlowed = true;
        AddDose(DoseKind.Slow, percentSpeedSlow, time, cold);
    }

    /// <summary>Only a longer freeze takes the place of a running one. A stun is a freeze without ice.</summary>
    public virtual void SetUpFreeze(float time, bool hasStunnedEffect)
    {
        if (!IsFighting || cannotBeFrozen || time <= timeFreeze)
            return;
        AddPoisonToCollectionInfo();
        effectFreeze.Current?.ForcedToDisappear();
        timeFreeze = time;
        var offset = bodyCharInfo.centerPos;
        if (hasStunnedEffect)
            offset.Y += bodyCharInfo.bodySize.Y / 2 + 0.05f;
        else
        {
            ShowStatus(cold);
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.freezeStart);
        }
        var pool = Battle?.poolManager;
        if (CreateAura(hasStunnedEffect ? pool?.effectStunnedDefault : pool?.effectFreezeDefault, offset) is { } ice)
        {
            ice.Install(hasStunnedEffect ? Vector2.One : 1.8f * sizeEffectDependOnBodySize, time);
            effectFreeze = new(ice);
        }
        PaceChanged();
    }

    public virtual void SetUpPoison(IBulletInfo bulletInfo, float timePoison, float damagePoison)
    {
        if (!IsFighting)
            return;
        AddPoisonToCollectionInfo();
        BeginPoison(bulletInfo);
        AddDose(DoseKind.Poison, damagePoison, timePoison, poisoned);
    }

    /// <summary>A cloud poisons as long as the enemy stays in it, and for a while after.</summary>
    public virtual void SetUpPoison(Component toxicSmoke, IBulletInfo bulletInfo, float timePoison, float damagePoison)
    {
        if (!IsFighting)
            return;
        AddPoisonToCollectionInfo();
        for (int i = 0; i < doses.Count; i++)
        {
            if (doses[i].Cloud.Current != toxicSmoke)
                continue;
            doses[i] = doses[i] with { IsOutside = false, TimeLeft = timePoison };
            return;
        }
        BeginPoison(bulletInfo);
        AddDose(DoseKind.Poison, damagePoison, timePoison, poisoned, toxicSmoke);
    }

    public void SetUpOutOfPoisonGas(Component toxicSmoke)
    {
        for (int i = 0; i < doses.Count; i++)
        {
            if (doses[i].Cloud.Current == toxicSmoke)
                doses[i] = doses[i] with { IsOutside = true };
        }
    }

    public void SetUpBurned(float timeBurned, float percentDamageBonusWhenBeBurned)
    {
        if (!IsFighting)
            return;
        if (!isBurned)
            AddPoisonToCollectionInfo();
        AddDose(DoseKind.Burn, percentDamageBonusWhenBeBurned, timeBurned, burning);
    }

    public virtual void SetUpKnockBack(float time, Vector2 knockBackRange)
    {
    }

    /// <summary>It stands still for an instant.</summary>
    public virtual void SetUpParalyzed(float time)
    {
    }

    public virtual void SetUpGravitated(GravityInfo gravityInfo)
    {
    }

    public virtual void FinishGravitated()
    {
    }

    public float GetActuallyDamagedByPoison(float damage) => hasArmor ? 1 : Resisted(damage, currentPoisonResistance);

    public void ClearAllStatusEffect()
    {
        effectFreeze.Current?.ForcedToDisappear();
        timeFreeze = 0;
        doses.Clear();
        AddUp();
        ShowStatus(mood);
        PaceChanged();
    }

    /// <summary>Slow, freeze or the level has changed. Whatever moves or counts by itself takes the new <see cref="pace"/>.</summary>
    protected virtual void PaceChanged()
    {
        if (myAnimator.Alive())
            myAnimator.Speed = attackSpeedMulplierThisLevel * pace;
    }

    /// <summary>A shot knocks it back; the base stays where it is.</summary>
    protected virtual void SetUpKnockBack(float time, float knockBackDistance, IBulletInfo bulletInfo, Vector2 posOfHit)
    {
    }

    private bool Roll(float chance) => chance > World.Random.Range(0, 100);

    private static float Resisted(float value, float resistance) => value * (100 - Math.Clamp(resistance, 0, 100)) / 100;

    protected virtual void SetStatusEffect(IBulletInfo shot, Vector2 posOfHit)
    {
        var values = shot.valueDetail;
        var landed = (Cold: SetStatusEffectCold(values), Poison: SetStatusEffectPoison(shot), Burn: SetStatusEffectBurned(values));
        _isKnockBackByBullet = values.knockBackInfo.knockBackChance > 0 && Roll(values.knockBackInfo.knockBackChance);
        if (_isKnockBackByBullet)
            SetUpKnockBack(values.knockBackInfo.timeKnockBack, values.knockBackInfo.knockBackRange, shot, posOfHit);
        if (landed.Cold == true || landed.Poison == true || landed.Burn == true)
            shot.callbackShotHitEffectConditionBefore?.Invoke();
        else if (landed is { Cold: false, Poison: false, Burn: false })
            shot.callbackShotMissEffectConditionBefore?.Invoke();
        if (values.canParalyzed)
            SetUpParalyzed(ParalysisTime);
    }

    /// <summary>Null when the shot has no such effect, false when it failed.</summary>
    private bool? SetStatusEffectCold(BulletValueDetail shot)
    {
        if (shot.hasStunnedEffect)
        {
            if (shot.willBeStunned)
                SetUpFreeze(shot.timeFreezing, true);
            return null;
        }
        if (shot is { slowChance: <= 0, freezingChance: <= 0 })
            return null;
        if (currentColdResistance >= 100)
        {
            CreateEffectAntiCold();
            return null;
        }
        // Only who was slowed has peace for a while; ice that does not slow takes hold at any time.
        bool slows = shot.timeSlow > 0;
        if (slows && (!Roll(shot.slowChance) || !shot.slowsAgain && Time.Now < nextSlowAvailable))
            return false;
        bool freezes = Roll(Resisted(shot.freezingChance * shot.slowChance / 100, currentColdResistance));
        if (freezes)
            SetUpFreeze(shot.timeFreezing, false);
        if (!slows)
            return freezes;
        SetUpSlow(shot.timeSlow, Resisted(shot.percentSpeedSlow, currentColdResistance));
        if (!shot.slowsAgain)
            nextSlowAvailable = Time.Now + nextSlow.Random();
        return true;
    }

    private bool? SetStatusEffectPoison(IBulletInfo shot)
    {
        var values = shot.valueDetail;
        if (values.poisonChance <= 0)
            return null;
        if (currentPoisonResistance >= 100)
        {
            CreateEffectAntiPoison();
            return null;
        }
        if (!Roll(values.poisonChance))
            return false;
        SetUpPoison(shot, values.timePoison, GetActuallyDamagedByPoison(values.damagePoison));
        return true;
    }

    private bool? SetStatusEffectBurned(BulletValueDetail shot)
    {
        if (shot.burnChance <= 0 || currentBurnedResistance >= 100)
            return null;
        if (!Roll(shot.burnChance))
            return false;
        SetUpBurned(shot.timeBurn, Resisted(shot.percentDamageBonusWhenBurn, currentBurnedResistance));
        return true;
    }

    private void BeginPoison(IBulletInfo source)
    {
        if (isPoisoned)
            return;
        poisonSource.Init(source);
        timeToPoisonTick = PoisonTick;
    }

    private void AddDose(DoseKind kind, float amount, float time, Color tint, Component? cloud = null)
    {
        doses.Add(new() { Kind = kind, Amount = amount, TimeLeft = time, Cloud = new(cloud!) });
        AddUp();
        ShowStatus(tint);
        if (kind == DoseKind.Slow)
            PaceChanged();
    }

    private void CountStatusEffects()
    {
        if (state == State.die)
            return;
        if (isFreeze && (timeFreeze -= Time.Delta) <= 0)
        {
            timeFreeze = 0;
            ShowWhatIsLeft(afterSlow: false);
            PaceChanged();
        }
        if (doses.Count == 0)
            return;
        CountPoison();
        bool hasEnded = false;
        float slowBefore = slow;
        var before = (isSlow, isPoisoned, isBurned);
        for (int i = 0; i < doses.Count; i++)
        {
            var dose = doses[i];
            if (!dose.IsOutside && dose.Cloud.Current is { Object.ActiveInScene: true })
                continue;
            dose.TimeLeft -= Time.Delta;
            doses[i] = dose;
            if (dose.TimeLeft > 0)
                continue;
            doses.RemoveAt(i--);
            hasEnded = true;
        }
        if (!hasEnded)
            return;
        AddUp();
        if (before != (isSlow, isPoisoned, isBurned))
            ShowWhatIsLeft(afterSlow: before.isSlow && !isSlow);
        if (slow != slowBefore)
            PaceChanged();
    }

    private void CountPoison()
    {
        if (!isPoisoned || (timeToPoisonTick -= Time.Delta) > 0)
            return;
        timeToPoisonTick += PoisonTick;
        bool hadHp = hp > 0;
        TakeDamage(poisonSource, totalDamagedByPoison);
        RefreshHealthBar();
        if (hp > 0)
            return;
        if (hadHp)
            CountKill(poisonSource.style, poisonSource.whoShot is IPetController);
        SetUpDie();
    }

    /// <summary>Slows take their share of what the others leave; poison and burn add up.</summary>
    private void AddUp()
    {
        slow = totalDamagedByPoison = totalPercentDamageBonusByBurned = 0;
        foreach (var dose in doses)
        {
            if (dose.Kind == DoseKind.Slow)
                slow = MathF.Min(MostSlow, slow + (100 - slow) * dose.Amount / 100);
            else if (dose.Kind == DoseKind.Poison)
                totalDamagedByPoison += dose.Amount;
            else
                totalPercentDamageBonusByBurned = MathF.Min(MostBurnBonus, totalPercentDamageBonusByBurned + dose.Amount);
        }
    }

    /// <summary>Of whom it is a part.</summary>
    protected virtual IEnemyController Whole => this;

    /// <summary>The newest effect shows; when one ends, what is left: after a slow the fire, otherwise the poison.</summary>
    private void ShowWhatIsLeft(bool afterSlow) =>
        ShowStatus(isFreeze || isSlow ? cold : afterSlow && isBurned ? burning : isPoisoned ? poisoned : isBurned ? burning : mood);

    /// <summary>A colour over the body that gives way to status effects; the default is none.</summary>
    public void ShowMood(Color tint)
    {
        bool isShown = statusTint == mood;
        mood = tint;
        if (isShown)
            ShowStatus(mood);
    }

    private void ShowStatus(Color tint)
    {
        statusTint = tint;
        if (flashLeft <= 0)
            Tint(tint);
    }

    /// <summary>A boss counts once, with all his bodies.</summary>
    private void AddPoisonToCollectionInfo()
    {
        var whole = Whole;
        if (Battle?.collectionInfo is { } tally && !(whole.isBoss && whole.isBossPoisoned))
            tally.numMonstersPoisoned++;
        whole.isBossPoisoned = true;
    }

    private void ForgetStatusEffects()
    {
        effectFreeze.Current?.ForcedToDisappear();
        doses.Clear();
        AddUp();
        poisonSource.ResetData();
        (timeFreeze, nextSlowAvailable, isBossPoisoned, hasBeenSlowed, mood) = (0, 0, false, false, default);
        ShowStatus(default);
    }
}

/// <summary>In percent; 100 is immune.</summary>
public class ResistanceDetail
{
    public float poisonResistance, burnedResistance, coldResistance;
}
