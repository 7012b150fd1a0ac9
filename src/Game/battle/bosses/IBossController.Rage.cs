using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// Below a share of its hit points the boss gets angry again and again: faster for some seconds, and red.
public partial class IBossController
{
    private const float BlinkTime = 0.08f;

    /// <summary>Higher up lies his bar.</summary>
    private const float HighestNotice = 3.8f;

    private static readonly Color red = new(1, 0, 0, 0.3f);

    public BossAngryConfig angryConfig = new();
    public Template angryNotice;

    /// <summary>At the end of each rage, and at the beginning of all but the first.</summary>
    public Action<AngryStep>? OnBossAngry;

    private RoutineSlot rage;
    private Fury fury = Fury.None;
    private float animationSpeed = 1;
    private BossAngryConfig temper;
    private float hpToRage;
    private AngryStep? lastStep;
    private double nextRage;

    public bool isPerformingAngry { get; private set; }

    /// <summary>Clips follow the attacks, but a rage does not turn them into a flicker.</summary>
    protected override void PaceChanged()
    {
        if (myAnimator.Alive())
            myAnimator.Speed = pace * (isPerformingAngry ? attackSpeedMulplierThisLevel / fury.Attack * animationSpeed : attackSpeedMulplierThisLevel);
    }

    private void InstallRage()
    {
        isPerformingAngry = false;
        fury = Fury.None;
        temper = BattleMode.Current.TemperOfBosses ?? angryConfig;
        hpToRage = temper._hpTriggerAngry.Random() / 100 * maxHp;
        lastStep = null;
        nextRage = 0;
    }

    private void CheckBossAngry()
    {
        if (!temper._canAngry || isPerformingAngry || state != State.attack || !IsInsideView || hp > hpToRage || Time.Now < nextRage
            || hp - (lastStep?._snapshotHP ?? maxHp) > temper._hpTriggerAngryAgain.Random() / 100 * maxHp)
            return;
        isPerformingAngry = true;
        if (lastStep != null)
            Note();
        rage.Restart(this, Rage(temper));
    }

    private IEnumerator Rage(BossAngryConfig config)
    {
        if (config._minAtkLevel > 0 && atkLevel < config._minAtkLevel)
            RaiseAttackLevel(config._overwriteAtkLevel);
        float above = MathF.Min(bodyCharInfo.bodySize.Y / 2, HighestNotice - Object.Position.Y);
        Battle?.effectManager?.CreateEffect(angryNotice, Object.Position)?.SetFollow(Object, new(0, above));
        animationSpeed = config._animationSpeed.Random();
        ChangeTemper(new(config._angryMoveSpeed.Random(), config._angryAtkSpeed.Random(), config._angryBulletSpeed.Random()));
        for (float left = config._angryDuration.Random(); left > 0; left -= 2 * BlinkTime)
        {
            ShowRage(red);
            yield return Wait.Seconds(BlinkTime);
            ShowRage(default);
            yield return Wait.Seconds(BlinkTime);
        }
        nextRage = Time.Now + config._angryThreshold.Random();
        EndRage();
        Note();
    }

    private void Note()
    {
        lastStep = new(Time.Now, hp);
        OnBossAngry?.Invoke(lastStep);
    }

    /// <summary>For the rest of the fight.</summary>
    private void RaiseAttackLevel(int level)
    {
        HastenAll(new(
            GetMoveSpeedRatioForLevel(level) / GetMoveSpeedRatioForLevel(atkLevel),
            GetShotRateSpeedRatioForLevel(level) / GetShotRateSpeedRatioForLevel(atkLevel),
            GetGunBulletSpeedRatioForLevel(level) / GetGunBulletSpeedRatioForLevel(atkLevel)));
        atkLevel = level;
    }

    private void EndRage()
    {
        if (!isPerformingAngry)
            return;
        isPerformingAngry = false;
        rage.Stop();
        ShowRage(default);
        ChangeTemper(Fury.None);
    }

    private void ChangeTemper(Fury next)
    {
        var change = next.Since(fury);
        fury = next;
        HastenAll(change);
        foreach (var skill in skills)
            skill.TemperChanged();
    }

    /// <summary>Whoever comes later takes over how fast he is then.</summary>
    private void HastenAll(Fury change)
    {
        Hasten(change);
        foreach (var body in bodies)
            body.Hasten(change);
    }

    private void ShowRage(Color color)
    {
        Blink(color);
        foreach (var body in bodies)
            body.Blink(color);
    }
}

/// <summary>When a rage began or ended, and what he had left then.</summary>
public sealed record AngryStep(double _time, float _snapshotHP);
