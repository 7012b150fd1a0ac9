using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A bubble around the ship that takes one hit. That of a skill grows again, a bought one is used up.</summary>
public class SkillGoldenFleeceController : IPombrelSkillController
{
    public Animator myAnimator;
    private IMountController host;
    private bool isOneTime;
    private bool hasRisen;
    private bool canCreateShield = true;
    private float timeCountDown;
    private RoutineSlot actionCreateShield;

    public bool isReady { get; private set; }

    /// <summary>Up from the ship's first shot on; after a hit it takes its time, in seconds, to grow again.</summary>
    public void InitFirst(IMountController host, float cooldown)
    {
        this.cooldown = cooldown;
        Bind(host);
    }

    /// <summary>For one hit, at once.</summary>
    public void InitSimple(IMountController host)
    {
        isOneTime = true;
        Bind(host);
        Raise();
    }

    public override void SetUpShot()
    {
        if (isInstalled && !hasRisen)
            Raise();
    }

    /// <summary>The hit was meant for the ship.</summary>
    public void SetUpBreakShield()
    {
        if (!isReady)
            return;
        isReady = false;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.breakShield);
        myAnimator.Play("Break");
        Grow();
    }

    private void Bind(IMountController host)
    {
        if (isInstalled)
            return;
        this.host = host;
        isInstalled = true;
        var callbacks = host.myCallbackManager;
        callbacks.onShot += SetUpShot;
        callbacks.onBeginSilent += () => canCreateShield = false;
        callbacks.onFinishSilent += () => canCreateShield = true;
        callbacks.onHideAndWaitToRevive += () => actionCreateShield.Stop();
        callbacks.onRevive += () =>
        {
            if (!isReady)
                Grow();
        };
    }

    private void Raise()
    {
        isReady = hasRisen = true;
        timeCountDown = 0;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.createShield);
        myAnimator.Play("Ready");
    }

    private void Grow()
    {
        if (!isOneTime && Object.ActiveInScene)
            actionCreateShield.StartUnlessRunning(this, CountDownToCreateShield);
    }

    private IEnumerator CountDownToCreateShield()
    {
        while (timeCountDown < cooldown)
        {
            yield return Wait.PhysicsStep;
            if (canCreateShield)
                timeCountDown += Time.PhysicsStep;
        }
        if (host.Alive())
            Raise();
    }
}
