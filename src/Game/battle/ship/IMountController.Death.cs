using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// The end of the ship, and its return.
public partial class IMountController
{
    /// <summary>Of a shot's damage, for whoever is in the battle when the ship clears it.</summary>
    public const float SweepStrength = 10, DeadlyStrength = 9999;

    /// <summary>Falls after which the friend of new pilots does more than to bring the ship back.</summary>
    private const int FallsWithoutGift = 2;

    /// <summary>Percent more damage with each further return, so that no battle goes on for ever.</summary>
    private const float GiftOfFriend = 50;

    private readonly IBulletInfo sweep = new();
    private int helpedReturns;

    /// <summary>All points are gone. The squad knows who helps, if anybody does.</summary>
    public virtual void SetUpDie()
    {
        if (currentState != State.die && !immortal)
            Fall();
    }

    /// <summary>Seconds until a partner leaves.</summary>
    public float TimeAsPartner { get; private set; }

    /// <summary>A partner leaves after some seconds, however well it flies. They stand still while the stage changes.</summary>
    public void SetUpPartnerAutoDestroy(float seconds)
    {
        if (isPartner && seconds > 0)
            StartRoutine(LeaveAfter(seconds));
    }

    /// <summary>Without a revive being offered; as a quit it leaves no blame.</summary>
    public void ForceToDie(bool isQuit)
    {
        if (currentState == State.die)
            return;
        var battle = Battle;
        myCallbackManager?.onStartSetUpDie?.Invoke();
        if (currentState == State.waitToRevive || isQuit)
        {
            // The last shots may have felled a guardian meanwhile; a dead ship wins no points.
            battle?.BurstWhoFalls();
            currentState = State.die;
            SelfDestruction(true);
            battle?.SetUpEndGame(false);
        }
        else
        {
            DieForGood();
            Squad!.AfterSlowMotion(0.5f, () => battle?.SetUpEndGame(false));
        }
    }

    /// <summary>Out of sight and silent, until <see cref="SetUpRevive"/> or <see cref="ForceToDie"/>.</summary>
    public void HideAndWaitToRevive()
    {
        if (!isInstalled || currentState == State.waitToRevive)
            return;
        currentState = State.waitToRevive;
        StopRoutines();
        canTouch = false;
        Protect(Protection.Hidden);
        ResetStatus();
        EndPickups();
        ShowDeath(0.3f, 0.4f);
        Object.Position = StartPosition;
        myCallbackManager?.onHideAndWaitToRevive?.Invoke();
    }

    /// <summary>With one point, behind a blast that sweeps the field.</summary>
    public void SetUpRevive()
    {
        if (!isInstalled)
            return;
        currentState = State.none;
        Object.Position = StartPosition;
        var info = GamePlayManager.Current.currentGamePlayInfo;
        hp = info.canBurningLife ? baseHp : 1;
        GamePlayManager.Current.mountHealthBar?.SetHp(hp, true);
        BattleMode.Current.KeepHp(this);
        StartRoutine(ExplodeAfter(0.5f));
        UpdateEffects();
        SetUpIntro(() =>
        {
            Unprotect(Protection.Hidden);
            SetImmortalAndEffect();
            SetUpFly();
            if (info.canBurningLife)
                GamePlayManager.Current.mountHealthBar?.BurningLife(this);
            myCallbackManager?.onRevive?.Invoke();
        });
    }

    /// <summary>Clears the field after some seconds; nobody survives a deadly one.</summary>
    public Routine SetUpExplodeWhenRevive(float timeDelay, float strength = SweepStrength) => StartRoutine(ExplodeAfter(timeDelay, strength));

    private System.Numerics.Vector2 StartPosition => Squad?.startPos ?? Object.Position;

    private static PlayerManager? Squad => Battle?.playerManager;

    private IEnumerator ExplodeAfter(float seconds, float strength = SweepStrength)
    {
        yield return Wait.Seconds(seconds);
        Explode(strength);
        Battle?.callbackManager.callbackClearAllObject?.Invoke();
    }

    /// <summary>Hurts all enemies, so many times as much as a shot.</summary>
    private void Explode(float strength = SweepStrength)
    {
        sweep.Init(currentActiveGun);
        sweep.style = IBulletInfo.BulletStyle.explosion;
        sweep.valueDetail.damageBasic *= strength;
        Battle?.explosionManager?.CreateExplosion(Squad?.effects.revive, Object.Position, sweep);
    }

    private void Fall()
    {
        TellOfDeath();
        BattleMode.Current.KeepHp(this);
        Squad!.Succeed(this);
    }

    private IEnumerator LeaveAfter(float seconds)
    {
        // A dash would go on without him, and the sky stay as dark as his special skill has made it.
        for (TimeAsPartner = seconds; TimeAsPartner > 0 || (protection & (Protection.Booster | Protection.Skill)) != 0;
            TimeAsPartner -= CheckLogicGamePlay.CheckCanCountDownTimeOfPartner(this) ? Time.PhysicsStep : 0)
        {
            yield return Wait.PhysicsStep;
            if (Battle?.waveManager is not { IsMapBeaten: true })
                continue;
            // Who has won stays for the gold.
            TimeAsPartner = 0;
            yield break;
        }
        Fall();
    }

    private void TellOfDeath()
    {
        if (myCallbackManager is not { } callbacks)
            return;
        var once = callbacks.onStartSetUpDie;
        callbacks.onStartSetUpDie = null;
        once?.Invoke();
        callbacks.onStartSetUpDieNonReset?.Invoke();
    }

    /// <summary>Seen by everybody, and without a way back.</summary>
    public void DieForGood()
    {
        currentState = State.die;
        ShowDeath(shakeCameraInfo.timeShake, shakeCameraInfo.shakeIntensity);
        SelfDestruction(true);
    }

    private void ShowDeath(float shakeTime, float shakeIntensity)
    {
        Battle?.effectManager?.CreateEffect(effects.effDiePrefab, Object.Position);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.playerDie);
        ShakeCamera(shakeTime, shakeIntensity);
    }

    /// <summary>The friend who looks after a new pilot brings the ship back for nothing.</summary>
    public void ReturnWithHelp()
    {
        if (!this.Alive())
            return;
        TimeScaleManager.Instance.EaseBack(1);
        if (++helpedReturns > FallsWithoutGift)
            parameterBonus.percentDamageBonus += GiftOfFriend;
        SetUpRevive();
    }
}
