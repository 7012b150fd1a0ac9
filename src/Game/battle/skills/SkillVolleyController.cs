using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A ship's special skill: wave after wave, each one great shot at a place of its own, which looks after itself from then
/// on. All special skills are this one with other numbers, shots and places.
/// </summary>
public class SkillVolleyController : Component
{
    public enum Places
    {
        /// <summary>Anywhere within <see cref="posRange"/>.</summary>
        Random,

        /// <summary>From the lower end of the field to the upper one, left and right of the middle.</summary>
        Climbing,

        /// <summary>Those of <see cref="waves"/>; later waves are random.</summary>
        Listed,
    }

    /// <summary>That each skill level adds to the size of the shots.</summary>
    private const float GrowthForLevel = 0.02f;

    private const float TimeToCoverSky = 0.2f;

    /// <summary>Seconds in which the ring around the ship opens and closes.</summary>
    private const float TimeOfAura = 0.2f;

    private const float LowestWave = -3;
    private const float HighestWave = 4;

    /// <summary>The shot of each skill level; the last one serves all further levels.</summary>
    public List<Template> bulletPrefabs = [];

    public string sfx = "";

    /// <summary>Otherwise the sound comes once, with the first wave.</summary>
    public bool playSfxEachWave = true;

    /// <summary>Lies around the ship while the skill runs.</summary>
    public SceneObject aura;

    /// <summary>Seconds until it shows.</summary>
    public float delayAura;

    public Sprite auraRing;
    public Sprite auraGlow;

    /// <summary>Covers the sky behind the shots, in the ship's colours.</summary>
    public Sprite? effect;

    public Places places;

    /// <summary>Half of the box in which waves are drawn, and its middle.</summary>
    public Vector2 posRange = Vector2.One;

    public Vector2 middle;

    public List<SkillWave> waves = [];

    /// <summary>Every second shot faces the other way.</summary>
    public bool mirrors = true;

    /// <summary>Seconds between two waves.</summary>
    public float delay = 0.1f;

    public float delayAfterShot;

    /// <summary>Seconds in which the sky comes back.</summary>
    public float delayHideEffectAfterEnd;

    /// <summary>How many waves hurt, by skill level; all of them without a list.</summary>
    public List<int> lvTakeDamage = [];

    /// <summary>Share of the damage that each hit does, where a shot reaches the whole field.</summary>
    public float strength = 1;

    /// <summary>How many shots come with all their sparks; 0 is all of them.</summary>
    public int numExplosion;

    /// <summary>Seconds for which whoever is hit stands still.</summary>
    public float timeFreezing;

    public bool isInstalled;

    /// <summary>Set by who fires the skill; called once when that run ends.</summary>
    public Action? onFinished;

    private readonly IBulletInfo shot = new() { style = IBulletInfo.BulletStyle.skill, canPenetrated = true };
    private readonly List<ParticleEmitter> sparks = [];
    private Tween auraComes;
    private IMountController host;
    private int lvBullet;
    private int numWavePerShot;
    private float damagePerHit;

    /// <summary>Seconds until it can be used again.</summary>
    public float Cooldown { get; private set; }

    public Template CurrentBulletPrefab => bulletPrefabs[Math.Min(lvBullet, bulletPrefabs.Count) - 1];

    /// <summary>It makes coins of the shots that it touches.</summary>
    public bool IsAlchemy => bulletPrefabs.Exists(static shot => shot.Prototype.Get<CauldronBurstController>() != null);

    public void Install(IMountController host, int lvBullet, float damagePerHit, float cooldown, int numWavePerShot)
    {
        if (isInstalled)
            return;
        (this.host, this.lvBullet, this.damagePerHit, Cooldown, this.numWavePerShot) = (host, lvBullet, damagePerHit, cooldown, numWavePerShot);
        if (timeFreezing > 0)
            // Only who can be slowed can be frozen.
            (shot.valueDetail.slowChance, shot.valueDetail.freezingChance, shot.valueDetail.timeFreezing) = (100, 100, timeFreezing);
        Pools.Of(Constant.poolNameBulletsOfPlayer).PreloadGradually(CurrentBulletPrefab, numWavePerShot, perFrame: 1);
        effect?.Object.Active = false;
        if (aura != null)
        {
            aura.Active = false;
            aura.SetParent(host.Object, keepWorldPlace: false);
        }
        isInstalled = true;
    }

    /// <summary>Runs may overlap; the first one to end tells who waits.</summary>
    public void SetUpShot()
    {
        if (isInstalled)
            StartRoutine(Shoot());
    }

    public void SetUpStopShot()
    {
        if (!isInstalled)
            return;
        auraComes.Kill();
        if (aura.Alive() && aura.Active)
        {
            Tween.KillAll(aura);
            Tween.Scale(aura, 0, TimeOfAura).OnComplete(() => aura.Active = false);
        }
        var finished = onFinished;
        onFinished = null;
        finished?.Invoke();
    }

    private IEnumerator Shoot()
    {
        CoverSky();
        if (aura.Alive())
            // Some ships change their element.
            (auraRing.Picture, auraGlow.Palette) = (Assets.Load<Picture>("battle/aura-" + host.element.Palette()), host.element.Palette());
        if (aura.Alive() && delayAura > 0)
            auraComes = Tween.Call(delayAura, OpenAura).LinkTo(aura);
        else if (aura.Alive())
            OpenAura();
        for (int wave = 0; wave < numWavePerShot && host.Alive(); wave++)
        {
            Place(wave);
            if (sfx != "" && (playSfxEachWave || wave == 0))
                AudioManager.PlaySound(sfx);
            yield return Wait.Seconds(places == Places.Listed && wave < waves.Count && waves[wave].delay > 0 ? waves[wave].delay : delay);
        }
        if (delayAfterShot > 0)
            yield return Wait.Seconds(delayAfterShot);
        SetUpStopShot();
        if (effect == null)
            yield break;
        Tween.KillAll(effect);
        Tween.Fade(effect, 0, delayHideEffectAfterEnd);
        yield return Wait.Seconds(delayHideEffectAfterEnd);
        effect.Object.Active = false;
    }

    private void OpenAura()
    {
        Tween.KillAll(aura);
        if (!aura.Active)
            aura.LocalScale = Vector2.Zero;
        aura.Active = true;
        Tween.Scale(aura, 1, TimeOfAura).Eased(Ease.OutBack);
    }

    private void CoverSky()
    {
        if (effect == null)
            return;
        effect.Object.Active = true;
        effect.Palette = host.element.Palette();
        Tween.KillAll(effect);
        Tween.Fade(effect, 1, TimeToCoverSky);
    }

    private void Place(int wave)
    {
        var (place, angle) = PlaceOf(wave);
        shot.isInstalled = true;
        shot.whoShot = host;
        shot.hasSetCritical = false;
        shot.valueDetail.element = host.element;
        shot.valueDetail.damageBasic = lvTakeDamage.Count == 0 || wave < lvTakeDamage[Math.Min(lvBullet, lvTakeDamage.Count) - 1] ? damagePerHit * strength : 0;
        var bullet = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<BulletController>(CurrentBulletPrefab, place, angle);
        bullet.Object.LocalScale *= (1 + GrowthForLevel * (lvBullet - 1)) * new Vector2(mirrors && wave % 2 == 1 ? -1 : 1, 1);
        bullet.Install(shot, place);
        if (numExplosion <= 0)
            return;
        sparks.Clear();
        bullet.Object.GetAllInChildren(sparks, includeInactive: true);
        foreach (var emitter in sparks)
            emitter.Object.Active = wave < numExplosion;
    }

    private (Vector2 Place, float Angle) PlaceOf(int wave)
    {
        if (places == Places.Listed && wave < waves.Count)
            return (waves[wave].at, waves[wave].angle);
        var random = World.Random;
        float x = middle.X + random.Range(-posRange.X, posRange.X);
        float y = places == Places.Climbing
            ? LowestWave + (HighestWave - LowestWave) * (numWavePerShot > 1 ? wave / (numWavePerShot - 1f) : 0.5f)
            : middle.Y + random.Range(-posRange.Y, posRange.Y);
        return (new(x, y), 0);
    }
}

/// <summary>Where one wave of a special skill stands.</summary>
public class SkillWave
{
    public Vector2 at;

    /// <summary>Degrees.</summary>
    public float angle;

    /// <summary>Seconds to the next wave; 0 leaves it to the skill.</summary>
    public float delay;
}
