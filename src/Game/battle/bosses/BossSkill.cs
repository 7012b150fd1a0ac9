using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One thing that a boss does from beginning to end. A part of its template.</summary>
public abstract class BossSkill : Component
{
    /// <summary>For authors.</summary>
    public string title = "";

    /// <summary>Not before the boss has come so far, from 1, and not after that.</summary>
    public int fromPhase = 1;

    public int toPhase = int.MaxValue;

    /// <summary>Nothing hurts the boss meanwhile.</summary>
    public bool protects;

    /// <summary>The boss may draw it.</summary>
    public virtual bool IsOpen => boss.phase >= fromPhase && boss.phase <= toPhase;

    /// <summary>It comes before everything else.</summary>
    public virtual bool IsDue => false;

    /// <summary>Otherwise what is ordered waits for its end.</summary>
    public virtual bool CanBeBrokenOff => true;

    /// <summary>What the pools must hold for it.</summary>
    public virtual IEnumerable<(Template Helper, int Count)> Needs => [];

    protected IBossController boss { get; private set; }

    public virtual void Install(IBossController boss) => this.boss = boss;

    /// <summary>The boss has come, and the fight begins.</summary>
    public virtual void Begin()
    {
    }

    public abstract IEnumerator Play();

    /// <summary>The boss breaks off in the middle: what the skill has in hand is let go, and nothing waits for the rest.</summary>
    public virtual void Stop()
    {
    }

    /// <summary>The boss falls: whatever the skill has on the field goes.</summary>
    public virtual void CleanUp()
    {
    }

    public virtual void TemperChanged()
    {
    }

    /// <summary>From the first number to the second as the boss loses hit points.</summary>
    protected int CountByDamage(int early, int late) => (int)MathF.Round(boss.ByDamage(early, late));
}

/// <summary>A skill with guns. They gather light before they fire, so that everybody sees where it will come from.</summary>
public abstract class BossSkillWithGuns : BossSkill
{
    public List<IGunController> guns = [];

    /// <summary>At each gun that is about to fire.</summary>
    public Template prefabChargeEffect;

    /// <summary>Leads to the clip of the attack. The clip calls the boss's Strike when the guns shall go off.</summary>
    public string trigger = "Shot";

    public AudioClip sfxCharge;
    public AudioClip sfxShot;

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        foreach (var gun in guns)
            gun.Install(boss, 1);
        TemperChanged();
    }

    public override void TemperChanged()
    {
        foreach (var gun in guns)
        {
            gun.basicAttackSpeed = gun.GunValue.atkSpeed;
            boss.ChangeSpeedForGunBaseOnLevel(gun);
        }
    }

    public override void Stop()
    {
        foreach (var gun in guns)
            gun.SetUpStopShot();
    }

    public override void CleanUp()
    {
        foreach (var gun in guns)
            gun.ResetData();
    }

    protected static void Sound(AudioClip clip)
    {
        if (clip != null)
            AudioManager.PlaySound(clip);
    }

    protected void ShowCharge(IGunController gun) =>
        GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(prefabChargeEffect, gun.Object.Position)?.SetFollow(gun.Object, default);
}

/// <summary>Goes from place to place and fires there.</summary>
public class BossSkillVolleys : BossSkillWithGuns
{
    public enum Where
    {
        /// <summary>Always across the middle of its room.</summary>
        Drift,

        AboveShip,

        /// <summary>As near as a blade.</summary>
        BesideShip,
    }

    public Where where;

    public Vector2 positionMin = new(-1.1f, 2);
    public Vector2 positionMax = new(1.1f, 2.9f);

    /// <summary>Moves; the greater number is not drawn.</summary>
    public RandomValue moveCount = new(2, 5);

    public float moveDuration = 0.7f;

    /// <summary>It keeps its stand instead.</summary>
    public bool staysThere;

    /// <summary>Seconds until it goes on.</summary>
    public float rest = 0.6f;

    /// <summary>It goes on to the next place while its guns still fire.</summary>
    public bool firesOnTheWay;

    /// <summary>From the ship to where it strikes.</summary>
    public Vector2 besideShip;

    /// <summary>Its face looks the other way after each move.</summary>
    public SceneObject mirrored;

    /// <summary>So many of the guns fire at one place, in turn; 0 is all.</summary>
    public int gunsAtOnce;

    /// <summary>Its helpers fire too.</summary>
    public BossFrame frame;

    private int nextGun;

    private int CountAtOnce => gunsAtOnce > 0 ? gunsAtOnce : guns.Count;

    public override IEnumerator Play()
    {
        if (frame != null)
            yield return frame.Fill();
        int moves = World.Random.Range((int)moveCount.min, (int)moveCount.max);
        for (int i = 0; i < moves; i++)
        {
            yield return boss.MoveTo(staysThere ? boss.standing : NextPlace(), moveDuration);
            if (firesOnTheWay)
                yield return boss.WaitForGuns(guns);
            for (int gun = 0; gun < CountAtOnce; gun++)
                ShowCharge(guns[(nextGun + gun) % guns.Count]);
            Sound(sfxCharge);
            yield return boss.Act(trigger);
            Sound(sfxShot);
            frame?.Shoot();
            for (int gun = 0; gun < CountAtOnce; gun++)
                guns[nextGun++ % guns.Count].SetUpShot();
            if (!firesOnTheWay)
            {
                yield return boss.WaitForGuns(guns);
                boss.Relax();
            }
            if (mirrored != null)
                mirrored.LocalScale *= new Vector2(-1, 1);
            yield return boss.WaitForSeconds(rest);
        }
        if (firesOnTheWay)
            yield return boss.WaitForGuns(guns);
        boss.Relax();
    }

    private Vector2 NextPlace() => where switch
    {
        Where.AboveShip => boss.PlaceAboveShip(positionMin, positionMax),
        Where.BesideShip => Vector2.Clamp((boss.transformPlayer?.Position ?? default) + besideShip, positionMin, positionMax),
        _ => boss.NextPlace(positionMin, positionMax),
    };
}

/// <summary>
/// The great blow: it takes its stand, draws in all its fire, and lets it go in waves, each turned against the last. Who
/// keeps a distance finds the gaps.
/// </summary>
public class BossSkillBlast : BossSkillWithGuns
{
    public Template prefabNovaEffect;

    /// <summary>Seconds of drawing in.</summary>
    public float chargeTime = 1.5f;

    // Waves, unhurt and nearly dead.
    public int repeatCountEarly = 4;
    public int repeatCountLate = 7;

    public float timeBetweenWaves = 0.55f;

    /// <summary>Degrees from one wave to the next.</summary>
    public float turn = 7.5f;

    /// <summary>Units above the boss's own stand.</summary>
    public float offsetUlti;

    /// <summary>What has grown for good after the first great blow, from the second phase on, and how much.</summary>
    public List<SceneObject> swelling = [];

    public float swell = 1.5f;

    /// <summary>Whose bullets grow with it.</summary>
    public List<IGunController> swellingGuns = [];

    private const int BeatsToSwell = 6;
    private const float TimeOfBeat = 0.16f;

    private bool hasSwollen;
    private float turned;

    public override void Stop()
    {
        base.Stop();
        TurnTo(0);
    }

    public override IEnumerator Play()
    {
        var sounds = DataAudioList.Instance.listAudioInGamePlay;
        yield return boss.MoveTo(boss.standing + new Vector2(0, offsetUlti), 0.3f);
        if (sfxCharge != null)
            AudioManager.PlaySound(sfxCharge);
        else
            AudioManager.PlaySound(sounds.bossComing);
        boss.myAnimator.Trigger(trigger);
        ShowCharge(guns[0]);
        GamePlayManager.instance?.shakeController?.SetUpShakeLocalPoint(chargeTime, 0.03f);
        yield return boss.WaitForSeconds(chargeTime);
        GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(prefabNovaEffect, guns[0].Object.Position);
        GamePlayManager.instance?.shakeController?.SetUpShakeLocalPoint(0.4f, 0.12f);
        for (int left = CountByDamage(repeatCountEarly, repeatCountLate); left > 0; left--)
        {
            Sound(sfxShot);
            TurnTo(left % 2 * turn);
            foreach (var gun in guns)
                gun.SetUpShot();
            yield return boss.WaitForSeconds(timeBetweenWaves);
        }
        yield return boss.WaitForGuns(guns);
        TurnTo(0);
        if (!hasSwollen && boss.phase > 1 && swelling.Count > 0)
            yield return Swell();
        yield return boss.WaitForSeconds(0.5f);
    }

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        SetSwell(1);
        hasSwollen = false;
    }

    /// <summary>In beats, each larger than the last.</summary>
    private IEnumerator Swell()
    {
        hasSwollen = true;
        for (int beat = 1; beat <= BeatsToSwell; beat++)
        {
            float size = MathF.Pow(swell, beat / (float)BeatsToSwell);
            for (float way = 0; way < 1; way += Time.Delta / TimeOfBeat)
            {
                SetSwell(1 + (size - 1) * MathF.Max(Ease.OutBack.At(way), 0));
                yield return null;
            }
            SetSwell(size);
        }
        foreach (var gun in swellingGuns)
            gun.bulletScale = swell;
    }

    private void SetSwell(float size)
    {
        foreach (var part in swelling)
            part.LocalScale = new Vector2(MathF.CopySign(size, part.LocalScale.X), size);
    }

    private void TurnTo(float degrees)
    {
        foreach (var gun in guns)
            gun.Object.Rotation += degrees - turned;
        turned = degrees;
    }
}
