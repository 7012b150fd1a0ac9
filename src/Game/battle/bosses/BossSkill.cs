using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One thing that a boss does from beginning to end. A part of its template.</summary>
public abstract class BossSkill : Component
{
    /// <summary>A name for authors, which nobody else reads.</summary>
    public string title = "";

    /// <summary>The first phase, counted from 1, in which the boss may draw it.</summary>
    public int fromPhase = 1;

    /// <summary>The last phase in which the boss may draw it.</summary>
    public int toPhase = int.MaxValue;

    /// <summary>The boss begins a new shape with it.</summary>
    public bool opens;

    /// <summary>Sound of a great skill, heard before anything is seen.</summary>
    public AudioClip? sfxBegin;

    /// <summary>Nothing hurts the boss while it lasts.</summary>
    public bool protects;

    /// <summary>The boss may draw it.</summary>
    public virtual bool IsOpen => boss.phase >= fromPhase && boss.phase <= toPhase;

    /// <summary>It comes before everything else.</summary>
    public virtual bool IsDue => false;

    /// <summary>Otherwise what is ordered waits for its end.</summary>
    public virtual bool CanBeBrokenOff => true;

    /// <summary>What the pools must hold for it.</summary>
    public virtual IEnumerable<(Template? Helper, int Count)> Needs => [];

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

    /// <summary>The sign that it gathers light; null for none.</summary>
    public virtual Template? ChargeEffect => null;

    protected static void Sound(AudioClip? clip)
    {
        if (clip != null)
            AudioManager.PlaySound(clip);
    }

    /// <summary>From the first number to the second as the boss loses hit points.</summary>
    protected int CountByDamage(int early, int late) => (int)MathF.Round(boss.ByDamage(early, late));
}

/// <summary>A skill with guns. They gather light before they fire, so that everybody sees where it will come from.</summary>
public abstract class BossSkillWithGuns : BossSkill
{
    public List<IGunController> guns = [];

    /// <summary>Shown at each gun that is about to fire.</summary>
    public Template? prefabChargeEffect;

    public override Template? ChargeEffect => prefabChargeEffect;

    /// <summary>Leads to the clip of the attack. The clip calls the boss's Strike when the guns shall go off.</summary>
    public string trigger = "Shot";

    public AudioClip? sfxCharge;
    public AudioClip? sfxShot;

    /// <summary>One of them is <see cref="sfxShot"/> for a whole fight.</summary>
    public List<AudioClip> listRandomSfxShot = [];

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        if (listRandomSfxShot.Count > 0)
            sfxShot = World.Random.Pick(listRandomSfxShot);
        foreach (var gun in guns)
            gun.Install(boss, 1);
        TemperChanged();
    }

    public override void TemperChanged()
    {
        foreach (var gun in guns)
        {
            gun.basicAttackSpeed = gun.Needed(gun.GunValue).atkSpeed;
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

    protected void ShowCharge(IGunController gun) =>
        GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(prefabChargeEffect, gun.Object.Position)?.SetFollow(gun.Object, default);
}
