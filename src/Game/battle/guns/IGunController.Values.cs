namespace Cindertide.Game;

// What a shot is worth at this moment. A basic value comes from the gun's table unless the host has set another one; a current
// value adds the host's bonuses. Bullets copy the current values when they are made.
public abstract partial class IGunController
{
    /// <summary>Stands for a basic value that is read from the table when it is asked for.</summary>
    private const float FromTable = -1;

    private GunValueDetail? gunValueDetail;
    private ICharacterController.Element _currentElementOfBullet;
    private float _basicDamage = FromTable, _basicArmorPierceDamage = FromTable, _basicCriticalChance = FromTable, _basicAttackSpeed = FromTable;
    private float _basicFreezingChance = FromTable, _basicTimeFreezing = FromTable, _basicSlowChance = FromTable, _basicTimeSlow = FromTable, _basicPercentSpeedSlow = FromTable;
    private float _basicPoisonChance = FromTable, _basicTimePoison = FromTable, _basicDamagePoison = FromTable;
    private float _basicBurnChance = FromTable, _basicTimeBurn = FromTable, _basicPercentDamageBonusWhenBurn = FromTable;
    private float boostOfMode;

    public GunValueDetail? GunValue { get => gunValueDetail; set => gunValueDetail = value; }

    /// <summary>The row of the table in use, counted from 1: normally the host's level.</summary>
    public int currentLevelOfBullet { get; set; }

    public ICharacterController.Element currentElementOfBullet
    {
        get => _currentElementOfBullet != ICharacterController.Element.unknown ? _currentElementOfBullet : gunValueDetail?.element ?? ICharacterController.Element.unknown;
        set
        {
            _currentElementOfBullet = value;
            AskForBoost();
            SetInfoAgain();
        }
    }

    public float basicDamage { get => Basic(ref _basicDamage, Row?.damage ?? 0); set => _basicDamage = value; }

    public float basicArmorPierceDamage { get => Basic(ref _basicArmorPierceDamage, Row?.armorPierceDamage ?? 0); set => _basicArmorPierceDamage = value; }

    public float basicCriticalChance { get => Basic(ref _basicCriticalChance, GunValue?.criticalChance ?? 0); set => _basicCriticalChance = value; }

    public float basicAttackSpeed { get => Basic(ref _basicAttackSpeed, GunValue?.atkSpeed ?? 0); set => _basicAttackSpeed = value; }

    public float basicFreezingChance { get => Basic(ref _basicFreezingChance, GunValue?.freezeStatusEffect.currentFreezingChance ?? 0); set => _basicFreezingChance = value; }

    public float basicTimeFreezing { get => Basic(ref _basicTimeFreezing, GunValue?.freezeStatusEffect.currentTimeFreezing ?? 0); set => _basicTimeFreezing = value; }

    public float basicSlowChance { get => Basic(ref _basicSlowChance, GunValue?.freezeStatusEffect.currentSlowChance ?? 0); set => _basicSlowChance = value; }

    public float basicTimeSlow { get => Basic(ref _basicTimeSlow, GunValue?.freezeStatusEffect.currentTimeSlow ?? 0); set => _basicTimeSlow = value; }

    public float basicPercentSpeedSlow { get => Basic(ref _basicPercentSpeedSlow, GunValue?.freezeStatusEffect.currentPercentSpeedSlow ?? 0); set => _basicPercentSpeedSlow = value; }

    public float basicPoisonChance { get => Basic(ref _basicPoisonChance, GunValue?.poisonStatusEffect.currentPoisonChance ?? 0); set => _basicPoisonChance = value; }

    public float basicTimePoison { get => Basic(ref _basicTimePoison, GunValue?.poisonStatusEffect.currentTimePoison ?? 0); set => _basicTimePoison = value; }

    public float basicDamagePoison { get => Basic(ref _basicDamagePoison, GunValue?.poisonStatusEffect.currentDamagePoison ?? 0); set => _basicDamagePoison = value; }

    public float basicBurnChance { get => Basic(ref _basicBurnChance, GunValue?.burnStatusEffect.currentBurnChance ?? 0); set => _basicBurnChance = value; }

    public float basicTimeBurn { get => Basic(ref _basicTimeBurn, GunValue?.burnStatusEffect.currentTimeBurn ?? 0); set => _basicTimeBurn = value; }

    public float basicPercentDamageBonusWhenBurn
    {
        get => Basic(ref _basicPercentDamageBonusWhenBurn, GunValue?.burnStatusEffect.currentPercentDamageBonusWhenBurn ?? 0);
        set => _basicPercentDamageBonusWhenBurn = value;
    }

    public float currentDamageOfBullet => parameterBonusFromHost is { } bonus
        ? (basicDamage + bonus.damageBonus + bonus.totalPercentDamageBonus * basicDamage / 100) * (1 + boostOfMode) * (KeepsPace ? Haste : 1)
        : basicDamage;

    public float currentArmorPierceDamage => basicArmorPierceDamage;

    public float currentCriticalChance => basicCriticalChance + (parameterBonusFromHost?.totalCriticalChanceBonus ?? 0);

    public float currentCriticalDamageRatio => 1 + (parameterBonusFromHost?.percentCriticalDamageBonus ?? 0) / 100;

    public float currentFreezingChance => basicFreezingChance;

    public float currentTimeFreezing => Longer(basicTimeFreezing);

    public float currentSlowChance => Likelier(basicSlowChance);

    public float currentTimeSlow => Longer(basicTimeSlow);

    public float currentPercentSpeedSlow => basicPercentSpeedSlow;

    public float currentPoisonChance => Likelier(basicPoisonChance);

    public float currentTimePoison => Longer(basicTimePoison);

    public float currentDamagePoison => basicDamagePoison;

    public float currentBurnChance => Likelier(basicBurnChance);

    public float currentTimeBurn => Longer(basicTimeBurn);

    public float currentPercentDamageBonusWhenBurn => basicPercentDamageBonusWhenBurn;

    public KnockBackInfo currentKnockBackInfo => isInstalled && GunValue != null ? GunValue.knockBackInfo : new();

    /// <summary>Turns a second.</summary>
    public virtual float currentAttackSpeed => basicAttackSpeed * (KeepsPace ? 1 : Haste);

    // For estimates, with the conditional bonuses at their average worth.

    public float eDamageOfBullet =>
        basicDamage + (parameterBonusFromHost is { } bonus ? bonus.damageBonus + bonus.ePercentDamageBonus * basicDamage / 100 : 0);

    public float eCriticalChance => basicCriticalChance + (parameterBonusFromHost?.eCriticalChanceBonus ?? 0);

    public float eAttackSpeed => basicAttackSpeed * (1 + (parameterBonusFromHost?.ePercentAttackSpeedBonus ?? 0) / 100);

    /// <summary>Seconds between two turns.</summary>
    public float timeDelayToShot => DelayAt(currentAttackSpeed);

    protected virtual float DelayAt(float turnsPerSecond) => turnsPerSecond > 0 ? 1 / turnsPerSecond : 0;

    /// <summary>How many times as fast its host makes it.</summary>
    protected float Haste => 1 + (parameterBonusFromHost?.totalPercentAttackSpeedBonus ?? 0) / 100;

    /// <summary>Nobody's speed says how often it hurts: a faster host makes it hit harder instead.</summary>
    protected virtual bool KeepsPace => isCalled;

    /// <summary>Past the last row the last one goes on.</summary>
    protected GunLevelDetail? Row =>
        GunValue?.gunsLevelDetail is { Count: > 0 } rows && currentLevelOfBullet > 0 ? rows[Math.Min(currentLevelOfBullet, rows.Count) - 1] : null;

    /// <summary>The host's record, which all its guns share.</summary>
    public CharactorParameterBonus? parameterBonusFromHost { get; private set; }

    /// <summary>Before or after the gun's install.</summary>
    public void SetParameterBonusFromHost(CharactorParameterBonus? bonus)
    {
        parameterBonusFromHost = bonus;
        AskForBoost();
    }

    public void ResetBasicValue()
    {
        _basicDamage = _basicArmorPierceDamage = _basicCriticalChance = _basicAttackSpeed = FromTable;
        ResetBasicStatusEffect();
    }

    public void ResetBasicStatusEffect()
    {
        _basicFreezingChance = _basicTimeFreezing = _basicSlowChance = _basicTimeSlow = _basicPercentSpeedSlow = FromTable;
        _basicPoisonChance = _basicTimePoison = _basicDamagePoison = FromTable;
        _basicBurnChance = _basicTimeBurn = _basicPercentDamageBonusWhenBurn = FromTable;
    }

    /// <summary>Those of another gun, with what its host has set.</summary>
    public void TakeStatusEffects(IGunController other)
    {
        (basicFreezingChance, basicTimeFreezing) = (other.basicFreezingChance, other.basicTimeFreezing);
        (basicSlowChance, basicTimeSlow, basicPercentSpeedSlow) = (other.basicSlowChance, other.basicTimeSlow, other.basicPercentSpeedSlow);
        (basicPoisonChance, basicTimePoison, basicDamagePoison) = (other.basicPoisonChance, other.basicTimePoison, other.basicDamagePoison);
        (basicBurnChance, basicTimeBurn, basicPercentDamageBonusWhenBurn) = (other.basicBurnChance, other.basicTimeBurn, other.basicPercentDamageBonusWhenBurn);
    }

    /// <summary>The table's status effects at another level, in place of what the host has set.</summary>
    public void InitStatusEffectInfoAgain(int levelEvolution, int level)
    {
        if (GunValue?.gunsLevelDetail is not { Count: > 0 } rows || level < 1 || level > rows.Count || levelEvolution is < 1 or > 5)
            return;
        GunValue.freezeStatusEffect.Init(levelEvolution, level);
        GunValue.poisonStatusEffect.Init(levelEvolution, level);
        GunValue.burnStatusEffect.Init(levelEvolution, level);
        ResetBasicStatusEffect();
    }

    /// <summary>The mode may favour some hosts and some elements, so both have to be known.</summary>
    private void AskForBoost() =>
        boostOfMode = isInstalled && parameterBonusFromHost != null ? GamePlayManager.instance?.currentGamePlayInfo?.GetDamageBoost(this) ?? 0 : 0;

    private float Basic(ref float value, float fromTable)
    {
        if (!isInstalled || GunValue == null)
            return 0;
        if (value == FromTable)
            value = fromTable;
        return value;
    }

    private float Longer(float time) => time > 0 ? time * (1 + (parameterBonusFromHost?.percentStatusEffectTimeBonus ?? 0) / 100) : time;

    private float Likelier(float chance) =>
        chance > 0 && parameterBonusFromHost is { } bonus
            ? chance + bonus.percentStatusEffectAppearBonus + bonus._tmpTotalPercentStatusEffectAppearBonusWhenMissBefore
            : chance;
}
