using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Fires from the shots of another skill of its ship instead of from the ship, as long as there are any.</summary>
public class RidingWeapon : TemporaryWeapon
{
    /// <summary>Seconds for which it stays where such a shot has ended.</summary>
    private const float TimeToStay = 1;

    /// <summary>The event with which the other skill's gun tells of its shots.</summary>
    public string rides = "";

    private Held<BulletController> carrier;
    private Vector2 place;
    private float left;

    protected override void OnCreated() => EventSystemServiceStatic.AddListener(this, rides, Mount);

    protected override void OnDestroyed() => EventSystemServiceStatic.RemoveListener(this, rides, Mount);

    protected override void OnAfterFrame()
    {
        if (carrier.Current is { isInstalled: true } shot)
            (place, left) = (shot.Object.Position, TimeToStay);
        else
            left -= Time.Delta;
        if (left > 0 && !Constant.IsOutOfSceneGamePlay(place))
            Object.Position = place;
        else
            Object.LocalPosition = default;
    }

    private void Mount(object[] shot)
    {
        if (shot is [BulletController bullet] && bullet.bulletInfo.whoShot == Host)
            carrier = new(bullet);
    }
}
