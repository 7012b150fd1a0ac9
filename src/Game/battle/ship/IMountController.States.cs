using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// What holds for the ship for a while: what enemies do to it besides hitting it, and its frenzy.
public partial class IMountController
{
    private readonly Dictionary<STATUS_EFFECT, StatusEffect> dictActiveEffects = [];
    private readonly List<STATUS_EFFECT> effectsToRemove = [];
    private RoutineSlot updatingEffects;
    private RoutineSlot actionShotSlowly;
    private RoutineSlot paralysedRoutine;
    private float currentTimeShotSlowly;
    private EffectController? vfx_paralysed;
    private ParticleEmitter silentEffect;
    private Silence silence;

    /// <summary>Gas and paralysis do nothing to it.</summary>
    public bool isImmune { get; set; }

    public bool isSilent => silence != Silence.None;

    /// <summary>On the way to the next stage, or beside the beam of a dash. Nothing that makes them stronger for a while is used up meanwhile.</summary>
    public bool DoGunsRest => (silence & Silence.Booster) != 0 || !CheckLogicGamePlay.IsFighting;

    public bool hasShotSlowly { get; private set; }

    public void SetImmune(bool immune) => isImmune = immune;

    /// <summary>Its guns fall silent; it still steers.</summary>
    public void SetUpSilent(bool shouldNoti, Silence by = Silence.Scripted)
    {
        if (!isInstalled || IsGone || isImmune && (by & Silence.OfEnemies) != 0)
            return;
        if (SetSilence(silence | by, shouldNoti))
            myCallbackManager?.onBeginSilent?.Invoke();
    }

    public void SetUpFinishSilent(Silence by = Silence.Scripted)
    {
        if (!isInstalled || IsGone)
            return;
        if (SetSilence(silence & ~by, shouldNoti: true))
            myCallbackManager?.onFinishSilent?.Invoke();
    }

    /// <summary>Caught: it fires at half speed for a while.</summary>
    public void SetUpShotSlowly()
    {
        if (!isInstalled || isImmune || IsGone)
            return;
        currentTimeShotSlowly = Lengths.timeShotSlowly;
        if (hasShotSlowly)
            return;
        aura.shotSlowlyAuraController?.SetVisible();
        myCallbackManager?.onBeginShotSlowly?.Invoke();
        hasShotSlowly = true;
        actionShotSlowly.Restart(this, ShootSlowly());
    }

    public void SetUpStopShotSlowly()
    {
        if (!hasShotSlowly)
            return;
        aura.shotSlowlyAuraController?.Hide();
        myCallbackManager?.onFinishShotSlowly?.Invoke();
        hasShotSlowly = false;
    }

    public override void SetUpEffectStatusBerserk() => ShowBerserk(true);

    public override void SetUpFinishEffectStatusBerserk() => ShowBerserk(false);

    /// <summary>One that already holds begins anew.</summary>
    public void ApplyEffect(StatusEffect newEffect)
    {
        if (dictActiveEffects.TryGetValue(newEffect.Type, out var held))
        {
            held.ResetDuration();
            return;
        }
        newEffect.OnApply(this);
        dictActiveEffects[newEffect.Type] = newEffect;
        UpdateEffects();
    }

    /// <summary>A bubble does not hurt.</summary>
    private void BeCaught(IBulletInfo bubble)
    {
        if (isImmune)
            return;
        SetUpShotSlowly();
        bubble.callbackSelfDestruction?.Invoke();
    }

    public void BeParalysed(IBulletInfo shot)
    {
        if (!isImmune)
        {
            SetUpFinishSilent(Silence.Paralysis);
            SetUpSilent(true, Silence.Paralysis);
            EndParalysis();
            vfx_paralysed = Squad?.ShowEffect(Squad.effects.paralysed, this);
            paralysedRoutine.Restart(this, Paralysed(shot.paralysedTime));
        }
        if (!shot.canPenetrated)
            shot.callbackSelfDestruction?.Invoke();
    }

    private IEnumerator Paralysed(float seconds)
    {
        yield return Wait.Seconds(seconds);
        SetUpFinishSilent(Silence.Paralysis);
        EndParalysis();
    }

    private void EndParalysis()
    {
        if (vfx_paralysed is { Object.IsSpawned: true })
            vfx_paralysed.SelfDestruction();
        vfx_paralysed = null;
        paralysedRoutine.Stop();
    }

    /// <summary>True when the guns have fallen silent by it, or may speak again.</summary>
    private bool SetSilence(Silence owners, bool shouldNoti)
    {
        bool wasSilent = isSilent;
        silence = owners;
        if (isSilent == wasSilent)
            return false;
        if (isSilent && shouldNoti && Squad is { } squad)
        {
            if (silentEffect == null && squad.effects.silent != null)
                silentEffect = squad.effects.silent.Instantiate<ParticleEmitter>(Object);
            squad.ShowEffect(squad.effects.silentNotice, this);
        }
        if (silentEffect != null)
            silentEffect.Object.Active = isSilent;
        return true;
    }

    private IEnumerator ShootSlowly()
    {
        while ((currentTimeShotSlowly -= Time.PhysicsStep) > 0)
            yield return Wait.PhysicsStep;
        SetUpStopShotSlowly();
    }

    private void ShowBerserk(bool isOn)
    {
        if (!isInstalled)
            return;
        if (look != null)
            look.Pace = isOn ? 2 : 1;
        if (isOn)
            aura.berserkAuraController?.SetVisible();
        else
            aura.berserkAuraController?.Hide();
    }

    private void UpdateEffects()
    {
        if (dictActiveEffects.Count > 0 && Object.ActiveInScene)
            updatingEffects.StartUnlessRunning(this, UpdateActiveEffects);
    }

    private IEnumerator UpdateActiveEffects()
    {
        while (dictActiveEffects.Count > 0)
        {
            foreach (var (type, effect) in dictActiveEffects)
            {
                effect.OnUpdate(this, Time.Delta);
                if (effect.IsFinished)
                    effectsToRemove.Add(type);
            }
            foreach (var type in effectsToRemove)
            {
                dictActiveEffects.Remove(type, out var effect);
                effect!.OnRemove(this);
            }
            effectsToRemove.Clear();
            yield return null;
        }
    }

    private void ResetStatus()
    {
        SetSilence(Silence.None, shouldNoti: true);
        EndParalysis();
        actionShotSlowly.Stop();
        hasShotSlowly = false;
        SetUpFinishEffectStatusBerserk();
    }
}
