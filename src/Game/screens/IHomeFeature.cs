namespace Cindertide.Game;

/// <summary>A feature that the home screen leads to, as it tells of itself there. It is asked each time home appears.</summary>
public interface IHomeFeature
{
    /// <summary>Its way stands on the home screen: an offer is open, an event runs.</summary>
    bool IsOnHome => true;

    /// <summary>What waits there: red to take or to see, green to improve.</summary>
    NoticeBadgeType Notice => NoticeBadgeType.None;

    /// <summary>How much of it is worth a call: the mark stands out while there is more than at the player's last visit. What comes every day is none of that.</summary>
    int NewsCount => Notice == NoticeBadgeType.None ? 0 : 1;

    /// <summary>What can be had there for nothing, now or at other times.</summary>
    IEnumerable<Deal> Gifts => [];

    /// <summary>The notice, or a still dot while nothing but a gift is left there.</summary>
    NoticeBadgeType NoticeWithGifts => Notice == NoticeBadgeType.None && Gifts.Any(static gift => gift.IsGift) ? NoticeBadgeType.Still : Notice;

    /// <summary>Something becomes ready there by itself then: drones come home, a gift can be had again. Null, or long past, for nothing. Nests count down by themselves.</summary>
    DateTime? Next => null;

    /// <summary>Counts down below the caption.</summary>
    DateTime? Ends => null;
}
