using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Strengthens another skill of its ship: its guns fire from each shot of that one, or where it bursts.</summary>
public class RidingWeapon : TemporaryWeapon
{
    /// <summary>The event with which the other skill's gun tells of its shots.</summary>
    public string rides = "";

    public bool waitsForBurst;

    [NotCopied] private Action<IBulletInfo, SceneObject?, Vector2> burst;
    private Held<BulletController> carrier;

    protected override void OnCreated() => EventSystemServiceStatic.AddListener(this, rides, Mount);

    protected override void OnDestroyed() => EventSystemServiceStatic.RemoveListener(this, rides, Mount);

    protected override void StartWithHost()
    {
    }

    protected override void OnAfterFrame()
    {
        if (waitsForBurst)
            return;
        if (carrier.Current is { isInstalled: true } shot)
            Object.Position = shot.Object.Position;
        else
            guns.ForEach(static gun => gun.SetUpStopShot());
    }

    private void Mount(object[] shot)
    {
        if (!HasJoined || shot is not [BulletController bullet] || bullet.bulletInfo.whoShot != Host)
            return;
        if (waitsForBurst)
        {
            bullet.bulletInfo.callbackCreateExplosion += burst ??= (_, _, place) => ShootFrom(place);
            return;
        }
        carrier = new(bullet);
        ShootFrom(bullet.Object.Position);
    }

    private void ShootFrom(Vector2 place)
    {
        Object.Position = place;
        guns.ForEach(static gun => gun.SetUpShot());
    }
}
