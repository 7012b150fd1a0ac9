namespace Cindertide.Game;

// An event on the home screen: there while it runs, with its time.
public partial class IEventData : IHomeFeature
{
    public bool IsOnHome => IsEventActive;

    public virtual NoticeBadgeType Notice => HasMissionNews ? NoticeBadgeType.Red : NoticeBadgeType.None;

    public virtual int NewsCount => Notice == NoticeBadgeType.None ? 0 : 1;

    public virtual DateTime? Ends => timeToInActive;

    /// <summary>Can be won there. The hangar leads to it.</summary>
    public virtual IMountInfo.MountType FeaturedShip => TokenShop?.Ship ?? IMountInfo.MountType.None;

    /// <summary>Can be won there, though another one may be featured now.</summary>
    public virtual bool HasShip(IMountInfo.MountType ship) => FeaturedShip == ship;

    /// <summary>What the ship costs in the event's own token. 0 where none is traded: then its soul stones are won there.</summary>
    public int ShipPrice => TokenShop?.ShipPrice ?? 0;
}
