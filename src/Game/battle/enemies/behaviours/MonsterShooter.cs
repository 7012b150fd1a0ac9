using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Fires the monster's guns in volleys, on and on, from the moment it is in sight. A shot first plays a clip; the clip calls
/// <see cref="OnAnimShotEvent"/> when the gun shall go off.
/// </summary>
public class MonsterShooter : MonsterBehaviour
{
    public enum Order
    {
        /// <summary>All guns with each shot.</summary>
        Together,

        InTurn,
        Random,

        /// <summary>The first gun on the left half of the screen, the second on the right.</summary>
        BySide,
    }

    public List<IGunController> guns = [];
    public Order order;

    /// <summary>One for all guns or one for each; without any, or without such a clip, the guns go off at once.</summary>
    public List<string> triggers = ["Shot"];

    /// <summary>One is drawn for each monster.</summary>
    public List<AudioClip> listRandomSfxShot = [];

    // Seconds at the base level. Late maps shorten the first.
    public RandomValue startShotDelay = new(0.3f, 1.2f);
    public float baseTimeDelayToShot = 2;
    public float baseTimeDelayChangeNextGun = 0.3f;

    /// <summary>False leaves it to others when it shoots.</summary>
    public bool startsByItself = true;

    public int shotsInVolley = 1;

    /// <summary>0 is no end.</summary>
    public int maxNumberOfVolleys;

    private bool isShooting;
    private float timeToShot;
    private int shots;
    private int volleys;
    private int indexGun = -1;

    public override void Install()
    {
        var sound = listRandomSfxShot.Count > 0 ? World.Random.Pick(listRandomSfxShot) : null;
        foreach (var gun in guns)
        {
            gun.Install(monster, 1);
            gun.SetSfxShot(sound);
            monster.ChangeSpeedForGunBaseOnLevel(gun);
        }
    }

    public override void Run()
    {
        if (startsByItself)
            StartShot();
    }

    /// <summary>Does nothing while it shoots.</summary>
    public void StartShot()
    {
        if (isShooting || !CanAct)
            return;
        isShooting = true;
        shots = volleys = 0;
        timeToShot = startShotDelay.Random() * (GamePlayManager.instance?.currentGamePlayInfo?.patienceOfEnemies ?? 1);
    }

    public override void Stop()
    {
        isShooting = false;
        StopGuns();
    }

    public override void Reset()
    {
        isShooting = false;
        indexGun = -1;
        foreach (var gun in guns)
            gun.ResetData();
    }

    public override void PaceChanged()
    {
        foreach (var gun in guns)
        {
            if (monster.isFreeze)
                gun.PauseShot();
            else
            {
                gun.SetAttackSpeedMultiplier(monster.pace);
                gun.ResumeShot();
            }
        }
    }

    /// <summary>The gun whose turn it is goes off.</summary>
    public void OnAnimShotEvent()
    {
        if (!CanAct || monster.state != IEnemyController.State.attack || monster.HoldsFire)
            return;
        if (order != Order.Together)
        {
            guns[Math.Max(indexGun, 0)].SetUpShot();
            return;
        }
        foreach (var gun in guns)
            gun.SetUpShot();
    }

    protected override void OnFrame()
    {
        if (!isShooting || !CanAct || monster.state != IEnemyController.State.attack)
            return;
        if (monster.HoldsFire)
        {
            StopGuns();
            return;
        }
        if ((timeToShot -= monster.OwnDelta) > 0)
            return;
        Shoot();
        if (++shots < shotsInVolley)
        {
            timeToShot += baseTimeDelayChangeNextGun;
            return;
        }
        shots = 0;
        timeToShot += baseTimeDelayToShot;
        isShooting = ++volleys != maxNumberOfVolleys;
    }

    private void StopGuns()
    {
        foreach (var gun in guns)
            gun.SetUpStopShot();
    }

    private void Shoot()
    {
        indexGun = order switch
        {
            Order.InTurn => (indexGun + 1) % guns.Count,
            Order.Random => World.Random.Range(0, guns.Count),
            Order.BySide => Object.Position.X < 0 ? 0 : guns.Count - 1,
            _ => 0,
        };
        string trigger = triggers.Count > 0 ? triggers[Math.Min(indexGun, triggers.Count - 1)] : "";
        if (monster.myAnimator.Alive() && monster.myAnimator.HasState(trigger))
            monster.myAnimator.Trigger(trigger);
        else
            OnAnimShotEvent();
    }
}
