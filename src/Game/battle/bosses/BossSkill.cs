using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One thing that a boss does from beginning to end. A part of its template.</summary>
public abstract class BossSkill : Component
{
    /// <summary>Not before the boss has come so far, from 1.</summary>
    public int fromPhase = 1;

    protected IBossController boss { get; private set; }

    public virtual void Install(IBossController boss) => this.boss = boss;

    public abstract IEnumerator Play();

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

/// <summary>Goes from place to place and fires there.</summary>
public class BossSkillVolleys : BossSkill
{
    public Vector2 positionMin = new(-1.1f, 2.3f);
    public Vector2 positionMax = new(1.1f, 3.4f);

    /// <summary>Moves; the greater number is not drawn.</summary>
    public RandomValue moveCount = new(2, 5);

    public float moveDuration = 0.7f;

    /// <summary>Seconds between arriving and firing.</summary>
    public float delay = 0.6f;

    /// <summary>Seconds until it goes on.</summary>
    public float rest = 0.9f;

    public List<GunController> guns = [];

    /// <summary>So many of the guns fire at one place, in turn; 0 is all.</summary>
    public int gunsAtOnce;

    /// <summary>Its helpers fire too.</summary>
    public BossFrame frame;

    /// <summary>Plays before the guns go off.</summary>
    public string trigger = "Shot";

    public AudioClip sfxShot;

    private int nextGun;

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        foreach (var gun in guns)
        {
            gun.Install(boss, 1);
            boss.ChangeSpeedForGunBaseOnLevel(gun);
        }
    }

    public override IEnumerator Play()
    {
        if (frame != null)
            yield return frame.Fill();
        int moves = World.Random.Range((int)moveCount.min, (int)moveCount.max);
        for (int i = 0; i < moves; i++)
        {
            yield return boss.MoveTo(NextPlace(), moveDuration);
            if (trigger != "")
                boss.myAnimator.Trigger(trigger);
            yield return boss.WaitForSeconds(delay);
            Fire();
            yield return boss.WaitForSeconds(rest);
        }
    }

    public override void CleanUp()
    {
        foreach (var gun in guns)
            gun.ResetData();
    }

    /// <summary>In the half of its room where it is not.</summary>
    private Vector2 NextPlace()
    {
        var middle = (positionMin + positionMax) / 2;
        var at = boss.Object.Position;
        return new(
            at.X > 0 ? World.Random.Range(positionMin.X, middle.X) : World.Random.Range(middle.X, positionMax.X),
            at.Y > middle.Y ? World.Random.Range(positionMin.Y, middle.Y) : World.Random.Range(middle.Y, positionMax.Y));
    }

    private void Fire()
    {
        AudioManager.PlaySound(sfxShot);
        frame?.Shoot();
        for (int i = 0; i < (gunsAtOnce > 0 ? gunsAtOnce : guns.Count); i++)
            guns[nextGun++ % guns.Count].SetUpShot();
    }
}
