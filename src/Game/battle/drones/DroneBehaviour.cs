using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Something that a kind of drone does besides firing its gun: a part of its template.</summary>
public abstract class DroneBehaviour : Component
{
    public IPetController drone { get; set; }

    protected IGunController gun => drone.gunController;

    /// <summary>Once, after everything that strengthens the drone.</summary>
    public virtual void GunInstalled()
    {
    }

    /// <summary>The gun has got the strength of a level, at first and with each level more.</summary>
    public virtual void Armed()
    {
    }

    /// <summary>The ship has fallen, or the drone leaves it.</summary>
    public virtual void Stopped()
    {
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

    public override void Stopped() => gun.RemoveAllBulletFromSaveList();
}

/// <summary>Its gun and that of its brother meet in one point above the ship.</summary>
public class DroneConverges : DroneBehaviour
{
    /// <summary>Units above the ship.</summary>
    public float distance = 5;

    public override void GunInstalled()
    {
        if (GamePlayManager.instance?.playerManager?.GetMount() is not { } ship)
            return;
        var way = ship.Position + new Vector2(0, distance) - gun.Object.Position;
        gun.Object.Rotation = way == default ? -90 : Angles.Of(way) - 90;
        gun.currentRangeShot = way.Length();
    }
}

/// <summary>Its poison is as strong as its bite.</summary>
public class DronePoisons : DroneBehaviour
{
    public override void Armed() => gun.basicDamagePoison = gun.basicDamage;
}

/// <summary>A second gun that fires by itself, a share as strong as the first.</summary>
public class DroneTwinGun : DroneBehaviour
{
    public IGunController gunWithBigBulletController;
    public float bigGunDamageMultiplier = 1;

    public override void GunInstalled() => gunWithBigBulletController.canAddParameterBonus = true;

    public override void Armed()
    {
        var twin = gunWithBigBulletController;
        twin.SetParameterBonusFromHost(drone.parameterBonus);
        twin.InstallAgain(drone, drone.currentLevel);
        drone.Arm(twin, bigGunDamageMultiplier);
    }
}
