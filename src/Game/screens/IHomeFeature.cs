namespace Cindertide.Game;

/// <summary>A feature that the home screen leads to, as it tells of itself there. It is asked each time home appears.</summary>
public interface IHomeFeature
{
    /// <summary>Its way stands on the home screen: an offer is open, an event runs.</summary>
    bool IsOnHome => true;

    /// <summary>What waits there: red to take or to see, green to improve.</summary>
    NoticeBadgeType Notice => NoticeBadgeType.None;

    /// <summary>Counts down below the caption.</summary>
    DateTime? Ends => null;
}
