using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Something that a kind of drone does besides firing its gun: a part of its template. It is at work from the start of the
/// battle until the ship falls or the drone leaves, and hears of the battle only meanwhile.
/// </summary>
public abstract class DroneBehaviour : Component
{
    /// <summary>Its own, besides the drone's. They are armed, silenced and stopped with it; when they fire is up to the part.</summary>
    public List<IGunController> guns = [];

    /// <summary>Share of the drone's damage that its own deeds do.</summary>
    public float share = 1;

    /// <summary>Of the part, in the drone's colours.</summary>
    private readonly List<Sprite> looks = [];

    public IPetController drone { get; set; }

    /// <summary>The drone's gun does not begin with the battle: this part starts it.</summary>
    public virtual bool HoldsGun => false;

    /// <summary>Turns a second of its own guns; 0 is as many as the drone's.</summary>
    public virtual float PaceOfGuns => 0;

    protected static GamePlayManager? Battle => GamePlayManager.instance;

    protected IGunController gun => drone.Gun;

    protected bool IsAtWork { get; private set; }

    protected bool CanAct => IsAtWork && !drone.isSilent && !drone.isPause;

    public void TakeColours()
    {
        if (looks.Count == 0)
            Object.GetAllInChildren(looks, includeInactive: true);
        foreach (var look in looks)
            look.Palette = drone.element.Palette();
    }

    public void Begin()
    {
        if (IsAtWork || Battle is not { } battle)
            return;
        IsAtWork = true;
        battle.callbackManager.callbackTap += Tapped;
        battle.callbackManager.callbackEnemyDie += EnemyDied;
        battle.callbackManager.callbackActiveSkillFinished += SkillFinished;
        Started();
    }

    public void End()
    {
        if (!IsAtWork)
            return;
        IsAtWork = false;
        if (Battle is { } battle)
        {
            battle.callbackManager.callbackTap -= Tapped;
            battle.callbackManager.callbackEnemyDie -= EnemyDied;
            battle.callbackManager.callbackActiveSkillFinished -= SkillFinished;
        }
        foreach (var own in guns)
            own.SetUpStopShot();
        Stopped();
    }

    /// <summary>Once, after everything that strengthens the drone.</summary>
    public virtual void GunInstalled()
    {
    }

    /// <summary>The gun has got the strength of a level, at first and with each level more.</summary>
    public virtual void Armed()
    {
    }

    /// <summary>The squad has picked up a level, whether or not the drone can still take it.</summary>
    public virtual void LevelPickedUp()
    {
    }

    /// <summary>A silence has begun, and all guns of the drone pause.</summary>
    public virtual void Silenced()
    {
    }

    /// <summary>The drone has left its ship, perhaps while that was down: what waited there for its return goes, too.</summary>
    public virtual void Left()
    {
    }

    protected virtual void Started()
    {
    }

    /// <summary>The ship has fallen, or the drone leaves it.</summary>
    protected virtual void Stopped()
    {
    }

    protected virtual void Tapped(Vector2 place)
    {
    }

    /// <summary>Whoever killed it.</summary>
    protected virtual void EnemyDied()
    {
    }

    /// <summary>A special skill of the ship has played.</summary>
    protected virtual void SkillFinished()
    {
    }

    protected override void OnDestroyed()
    {
        End();
        Left();
    }

    protected void ShootOwnGuns()
    {
        foreach (var own in guns)
            own.SetUpShot();
    }

    /// <summary>Moves the drone to its place; true when it is there and follows the ship again.</summary>
    protected bool FlyHome(float speed)
    {
        if (!drone.objFollow.Alive())
            return false;
        var way = drone.objFollow.Position - drone.Object.Position;
        float step = speed * Time.Delta;
        if (way.Length() > step + 0.1f)
        {
            drone.Object.Position += way * (step / way.Length());
            return false;
        }
        drone.Object.Position = drone.objFollow.Position;
        return drone.canFollow = true;
    }
}

/// <summary>Its bullets stay as long as it does: lightning, chains, seekers that circle.</summary>
public class DroneHoldsBullets : DroneBehaviour
{
    public override void GunInstalled()
    {
        gun.SetSfxShot(Assets.Load<AudioClip>(DataAudioList.Instance.listAudioInGamePlay.lightning));
        gun.canAddBulletToSaveList = true;
    }

    protected override void Stopped() => gun.RemoveAllBulletFromSaveList();
}

/// <summary>Its gun and that of its brother meet in one point above the ship.</summary>
public class DroneConverges : DroneBehaviour
{
    /// <summary>Units above the ship.</summary>
    public float distance = 5;

    public override void GunInstalled()
    {
        if (Battle?.playerManager?.GetMount() is not { } ship)
            return;
        var way = ship.Position + new Vector2(0, distance) - gun.Object.Position;
        gun.Object.Rotation = way == default ? -90 : Angles.Of(way) - 90;
        gun.currentRangeShot = way.Length();
    }
}

/// <summary>Its rage burns around what it has in play instead of around itself.</summary>
public class DroneLendsAura : DroneBehaviour
{
    protected override void OnAfterFrame()
    {
        if (drone.auraBerserk.Alive())
            drone.auraBerserk.Object.Position = gun is GunNormalController { bulletInPlay: { } bullet } ? bullet.Object.Position : drone.Object.Position;
    }
}

/// <summary>Its poison is as strong as its bite.</summary>
public class DronePoisons : DroneBehaviour
{
    public override void Armed() => gun.basicDamagePoison = gun.basicDamage * share;
}

/// <summary>The big bullets between the others are as strong as the drone, times a share.</summary>
public class DroneTwinGun : DroneBehaviour
{
    public override void Armed()
    {
        if (gun is not GunNormalController { gunWithBigBullet: { } big })
            return;
        big.SetParameterBonusFromHost(drone.parameterBonus);
        big.currentElementOfBullet = drone.element;
        big.InstallAgain(drone, drone.currentLevel);
        drone.Arm(big, share);
    }
}

/// <summary>Its gun ends by itself and begins again after a rest.</summary>
public class DroneRests : DroneBehaviour
{
    /// <summary>Seconds.</summary>
    public float rest = 0.5f;

    private float left;

    protected override void OnFrame()
    {
        if (gun.currentState == IGunController.State.shot)
            left = rest / gun.attackSpeedMultiplier;
        else if (CanAct && (left -= Time.Delta) <= 0)
            gun.SetUpShot();
    }
}

/// <summary>Another gun that fires a turn every so often.</summary>
public class DroneTimedGun : DroneBehaviour
{
    /// <summary>Seconds.</summary>
    public float every = 1;

    /// <summary>A silence does not reach it.</summary>
    public bool ignoresSilence;

    public override float PaceOfGuns => 1 / every;

    public override void Silenced()
    {
        if (ignoresSilence)
            guns.ForEach(static gun => gun.ResumeShot());
    }

    protected override void Started() => ShootOwnGuns();
}
