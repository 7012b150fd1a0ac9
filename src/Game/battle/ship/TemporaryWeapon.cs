using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A weapon of the ship that is none of its guns: for a while, as pickups give it, or as long as the ship fires, as skills
/// and equipment do. What it fires are the guns of its template.
/// </summary>
public class TemporaryWeapon : Component
{
    private const int ShotsAtOnce = 4;
    private const float TimeToGrow = 0.5f;

    public List<IGunController> guns = [];

    /// <summary>Percent of the damage of a bullet of the ship's gun in use, for each bullet. Skills and equipment bring their own.</summary>
    public float percentDamageFromHost = 62;

    /// <summary>Share of the damage of a shot that poisons, for each dose of a tenth of a second.</summary>
    public float shareOfPoison = 0.02f;

    /// <summary>The element whose colours it has; unknown is the ship's own.</summary>
    public ICharacterController.Element aura;

    /// <summary>The glow of the ship's wings while it shoots for a while.</summary>
    public GlowColor glow;

    public AudioClip? sfxBegin;

    /// <summary>Shown at the ship while it shoots for a while.</summary>
    public SceneObject? shown;

    /// <summary>Seconds for which a pickup gives it; 0 is as long as the others.</summary>
    public float timeToUse;

    /// <summary>Seconds in which it goes out when its time is up or the ship takes another weapon up; when the ship falls, it is gone at once.</summary>
    public float timeToFade;

    /// <summary>Seconds for which the ship draws itself together before the guns of a pickup fire.</summary>
    public float timeToGather;

    /// <summary>Its guns are there to be seen: they grow out of nothing, shrink as it goes out, and fall silent with the ship.</summary>
    public bool hasBodies;

    /// <summary>Seconds after which a gun that ended by itself is started again; 0 leaves it at that.</summary>
    public float pause;

    /// <summary>Seconds between the ship's first shot and the weapon's, when it stays with the ship.</summary>
    public float lead = 1;

    /// <summary>It goes on while the ship that it stays with is silent.</summary>
    public bool ignoresSilence;

    /// <summary>The weapon of another skill, whose place it takes.</summary>
    public string replaces = "";

    /// <summary>The skill whose weapon has the other side of the ship. Without it this one keeps to the middle.</summary>
    public string besides = "";

    private IMountController? host;
    private Action? finished;
    private Action levelUp;
    private IMountCallbackManager callbacks;
    private float percent;
    private float timeLeft;
    private float fadeLeft;
    private float pauseLeft;
    private RoutineSlot starting;

    public bool IsShooting => timeLeft > 0;

    /// <summary>It is not used up meanwhile. Those without bodies fire on beside the beam of a dash.</summary>
    private bool Rests => hasBodies ? callbacks.controller.DoGunsRest : !CheckLogicGamePlay.IsFighting;

    /// <summary>It stays with a ship. Those that come and go never do.</summary>
    protected bool HasJoined => host != null;

    /// <summary>The ship that it has joined.</summary>
    protected IMountController Host => host ?? throw new InvalidOperationException($"{Object.Name} has joined no ship");

    /// <summary>It has joined one that flies and may fire.</summary>
    protected bool CanHostFire => host is { currentState: IMountController.State.fly, isSilent: false };

    /// <summary>The numbers of the skill's level, or of the piece of equipment.</summary>
    protected PassiveSkillLevel Row { get; private set; }

    /// <summary>Percent of the ship's bullet, for all bullets of a turn.</summary>
    protected virtual float Strength => Row.value;

    /// <summary>0 leaves the pace to the guns.</summary>
    protected virtual float TurnsPerSecond => Row.TurnsPerSecond;

    /// <summary>Picked up again while it shoots, it only begins to count anew.</summary>
    public void Begin(IMountController host, float seconds, Action? onFinished, float shareOfDamage = 1)
    {
        bool isNew = !IsShooting;
        (timeLeft, finished) = (seconds, onFinished);
        if (sfxBegin != null)
            AudioManager.PlaySound(sfxBegin);
        if (!isNew)
            return;
        timeLeft += timeToGather;
        percent = percentDamageFromHost * shareOfDamage;
        ResetGuns();
        Arm(host, percent, IBulletInfo.BulletStyle.SuperShot);
        levelUp = () => TakeDamage(host, percent);
        callbacks = host.myCallbackManager;
        callbacks.onCollectItemLevelUp += levelUp;
        if (hasBodies)
        {
            callbacks.onBeginSilent += Pause;
            callbacks.onFinishSilent += Resume;
        }
        if (timeToGather > 0)
        {
            host.look?.Gather(timeToGather);
            AudioManager.PlaySound("battle/gun-charge");
        }
        foreach (var gun in guns)
        {
            if (timeToGather > 0)
                gun.SetUpShot(timeToGather);
            else
                gun.SetUpShot();
            if (hasBodies)
                Tween.Scale(gun.Object, 1, TimeToGrow).Eased(Ease.OutBack);
        }
        // Picked up while the ship is silent already.
        if (hasBodies && host.isSilent)
            Pause();
        shown?.SetActiveEx(true);
    }

    /// <summary>While it shoots it becomes stronger or weaker.</summary>
    public void ChangeDamage(IMountController host, float shareOfDamage)
    {
        percent = percentDamageFromHost * shareOfDamage;
        TakeDamage(host, percent);
    }

    /// <summary>At once: the ship has fallen.</summary>
    public void End()
    {
        if (IsShooting)
            GoOut();
        ResetGuns();
    }

    /// <summary>It no longer shoots; what is to be seen of it may need a moment.</summary>
    public void GoOut()
    {
        timeLeft = 0;
        shown?.SetActiveEx(false);
        callbacks.onCollectItemLevelUp -= levelUp;
        callbacks.onBeginSilent -= Pause;
        callbacks.onFinishSilent -= Resume;
        foreach (var gun in guns)
        {
            gun.SetUpStopShot();
            if (hasBodies)
                Tween.Scale(gun.Object, 0, timeToFade);
        }
        if (timeToFade <= 0)
            ResetGuns();
        fadeLeft = timeToFade;
        finished?.Invoke();
    }

    private void ResetGuns()
    {
        fadeLeft = 0;
        foreach (var gun in guns)
        {
            gun.ResetData();
            if (!hasBodies)
                continue;
            Tween.KillAll(gun.Object);
            gun.Object.LocalScale = default;
        }
    }

    /// <summary>From now on it does what the ship does: fires, falls silent, dies and returns with it.</summary>
    public virtual void Join(IMountController host, PassiveSkillLevel row)
    {
        if (this.host != null || host.myCallbackManager is not { } callbacks)
            return;
        (this.host, Row) = (host, row);
        if (row.volley is { } volley)
            Take(volley);
        if (replaces != "")
            host.Object.Find(replaces)?.SetActiveEx(false);
        callbacks.onInstallGun += Install;
        callbacks.onShot += StartWithHost;
        callbacks.onCollectItemLevelUp += TakeDamageOfHost;
        if (!ignoresSilence)
        {
            callbacks.onBeginSilent += Pause;
            callbacks.onFinishSilent += Resume;
        }
        callbacks.onHideAndWaitToRevive += Stop;
        callbacks.onStopShooting += Stop;
        callbacks.onDestroy += Stop;
    }

    private void Take(SkillVolley volley)
    {
        foreach (var gun in guns)
        {
            if (gun is GunOrbitController orbit)
                (orbit.timeToCircle, orbit.speed) = (Or(volley.lasts, orbit.timeToCircle), Or(volley.speed, orbit.speed));
            else if (gun is GunController shots)
            {
                int before = shots.numerOfBulletPerWave * shots.numWavePerShot;
                if (volley.count > 0)
                    shots.numerOfBulletPerWave = volley.count;
                if (volley.rows > 0)
                    shots.numWavePerShot = volley.rows;
                shots.damageRatio *= (float)before / (shots.numerOfBulletPerWave * shots.numWavePerShot);
                shots.speedOfBullet = Or(volley.speed, shots.speedOfBullet);
            }
        }
        if (volley.lights > 0 && Object.GetInChildren<RingOfLights>() is { } ring)
            ring.lights = volley.lights;

        static float Or(float wanted, float own) => wanted > 0 ? wanted : own;
    }

    protected virtual void Install()
    {
        if (besides != "" && Host.Object.Find(besides) == null)
        {
            foreach (var part in Object.Children)
                part.LocalPosition *= Vector2.UnitY;
        }
        Arm(Host, Strength, null);
        SetPace();
        MakeReady();
    }

    /// <summary>So that its first shots have nothing to create.</summary>
    public void MakeReady()
    {
        foreach (var gun in guns)
        {
            if (gun.GunValue?.gunsLevelDetail is [{ bulletPrefab: { } bullet }, ..])
                MakeReady(bullet);
        }
    }

    /// <summary>As many shots, and the blasts in which they end, as are likely to be in the air at once.</summary>
    private static void MakeReady(Template bullet)
    {
        Pools.Of(Constant.poolNameBulletsOfPlayer).PreloadGradually(bullet, ShotsAtOnce, perFrame: 1);
        if (bullet.Get<BulletController>()?.explosionBonus is { } blast)
            Pools.Of(Constant.poolNameExplosion).PreloadGradually(blast, ShotsAtOnce, perFrame: 1);
    }

    protected virtual void StartWithHost()
    {
        if (Object.ActiveInScene)
            starting.StartUnlessRunning(this, StartAfterLead);
        pauseLeft = lead + pause;
    }

    private IEnumerator StartAfterLead()
    {
        yield return Wait.Seconds(lead);
        while (Host.isSilent && !ignoresSilence)
            yield return null;
        guns.ForEach(static gun => gun.SetUpShot());
    }

    protected virtual void Stop()
    {
        starting.Stop();
        foreach (var gun in guns)
        {
            gun.StopRoutines();
            gun.SetUpStopShot();
        }
        pauseLeft = float.PositiveInfinity;
    }

    protected void Pause() => guns.ForEach(static gun => gun.PauseShot());

    protected virtual void Resume() => guns.ForEach(static gun => gun.ResumeShot());

    protected override void OnFrame()
    {
        if (IsShooting && !Rests && (timeLeft -= Time.Delta) <= 0)
            GoOut();
        else if (fadeLeft > 0 && (fadeLeft -= Time.Delta) <= 0)
            ResetGuns();
        if (pause > 0 && (IsShooting || CanHostFire))
            StartAgain();
    }

    /// <summary>The damage is final: the ship's bonuses are in it.</summary>
    private void Arm(IMountController host, float percent, IBulletInfo.BulletStyle? style)
    {
        foreach (var gun in guns)
        {
            gun.styleOfBullet = style ?? gun.styleOfBullet;
            gun.currentElementOfBullet = aura != ICharacterController.Element.unknown ? aura : host.element;
            gun.Install(host, 1);
        }
        TakeDamage(host, percent);
    }

    private void TakeDamage(IMountController host, float percent)
    {
        foreach (var gun in guns)
        {
            gun.basicDamage = host.currentActiveGun.currentDamageOfBullet * percent / 100;
            if (gun.basicPoisonChance > 0)
                gun.basicDamagePoison = gun.basicDamage * shareOfPoison;
            gun.SetInfoAgain();
        }
    }

    private void TakeDamageOfHost()
    {
        TakeDamage(Host, Strength);
        SetPace();
    }

    private void SetPace()
    {
        if (TurnsPerSecond is > 0 and var pace)
            guns.ForEach(gun => gun.basicAttackSpeed = pace);
    }

    private void StartAgain()
    {
        if (guns.Exists(static gun => gun.currentState == IGunController.State.shot))
            pauseLeft = pause;
        else if (CheckLogicGamePlay.IsFighting && (pauseLeft -= Time.Delta) <= 0)
            guns.ForEach(static gun => gun.SetUpShot());
    }
}
