using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A written pattern of bullets: voices that play at the same time.</summary>
public class BulletPattern : DataAsset
{
    public List<PatternVoice> voices = [];

    public override IEnumerable<string> Problems()
    {
        if (voices.Count == 0)
            yield return "has no voice";
        if (voices.Any(voice => voice.bullet == null))
            yield return "has a voice without a bullet";
        if (voices.Any(voice => voice.interval <= 0 && voice.repeats > 1))
            yield return "has a voice that repeats without a pause";
    }
}

/// <summary>One voice: a fan or ring of bullets, again and again.</summary>
public class PatternVoice
{
    public Template bullet;

    /// <summary>Seconds before the first and between two.</summary>
    public float delay;

    public float interval = 0.2f;
    public int repeats = 1;

    /// <summary>Bullets at a time, over so many degrees; 360 is a ring.</summary>
    public int count = 1;

    public float spread = 360;

    /// <summary>Of the middle one from the gun's direction, and how it turns from one time to the next.</summary>
    public float angle;

    public float turn;

    /// <summary>Around the way to the target in place of the gun's direction.</summary>
    public bool aimed;

    /// <summary>Units a second at first, and how it changes from one time to the next and in flight.</summary>
    public float speed = 2.5f;

    public float speedStep;
    public float acceleration;

    /// <summary>Degrees a second in which the bullets turn in flight.</summary>
    public float curl;
}

/// <summary>Plays a pattern. A special skill that touches one of its bullets sweeps all of them away.</summary>
public class GunVollexController : GunController
{
    private const string KillAllEvent = "OnKillAllVollex";

    public BulletPattern emitterProfile;

    /// <summary>The pattern has come to its end by itself.</summary>
    public Action? stopShotCallBack;

    private readonly List<int> played = [];
    private float time;

    public static void KillAll() => EventSystemServiceStatic.DispatchAll(KillAllEvent);

    protected override bool IsReadyToShoot => false;

    public override void Install(ICharacterController? host, int levelOfBullet, GunInfo? gunInfo = null)
    {
        if (isInstalled)
            return;
        base.Install(host, levelOfBullet, gunInfo);
        canAddBulletToSaveList = true;
        EventSystemServiceStatic.AddListener(this, KillAllEvent, RemoveAll);
    }

    public override void ResetData()
    {
        if (isInstalled)
            EventSystemServiceStatic.RemoveListener(this, KillAllEvent, RemoveAll);
        base.ResetData();
        time = -1;
    }

    public override void SetUpShot()
    {
        if (!isInstalled || currentState == State.shot)
            return;
        SetCheckCallBackForGun();
        (currentState, canShot, time) = (State.shot, true, 0);
        callbackStartWaveShot?.Invoke();
        played.Clear();
        foreach (var _ in emitterProfile.voices)
            played.Add(0);
    }

    public override void SetUpStopShot()
    {
        if (currentState == State.shot)
            (currentState, canShot, time) = (State.none, false, -1);
    }

    protected override void OnDisabled() => SetUpStopShot();

    protected override void OnDestroyed()
    {
        EventSystemServiceStatic.RemoveListener(this, KillAllEvent, RemoveAll);
        base.OnDestroyed();
    }

    protected override void OnFrame()
    {
        if (time < 0 || !CheckLogicGamePlay.CanAttack(this))
            return;
        time += Time.Delta * attackSpeedMultiplier;
        bool isOver = true;
        for (int i = 0; i < played.Count; i++)
        {
            var voice = emitterProfile.voices[i];
            while (played[i] < voice.repeats && time >= voice.delay + voice.interval * played[i])
                Play(voice, played[i]++);
            isOver &= played[i] >= voice.repeats;
        }
        if (!isOver)
            return;
        SetUpStopShot();
        stopShotCallBack?.Invoke();
    }

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
    }

    private void Play(PatternVoice voice, int round)
    {
        if (voice.aimed)
            targetLocked = Target();
        float middle = voice.aimed && targetLocked.IsThere() ? Angles.Of(targetLocked.Position - Object.Position) - 90 : Object.Rotation;
        float step = voice.spread >= 360 ? 360f / voice.count : voice.count > 1 ? voice.spread / (voice.count - 1) : 0;
        float first = middle + voice.angle + voice.turn * round - (voice.spread >= 360 ? 0 : step * (voice.count - 1) / 2);
        bulletPrefab = voice.bullet;
        speedOfBullet = voice.speed + voice.speedStep * round;
        if (sfxShot != null)
            AudioManager.PlaySound(sfxShot);
        for (int i = 0; i < voice.count; i++)
        {
            var bullet = CreateBullet(i, Object.Position, first + step * i);
            bullet.acceleration = voice.acceleration;
            bullet.SetUpCurl(voice.curl);
        }
    }

    private void RemoveAll(object[] _) => StartClearAllBullets();
}
