namespace Cindertide.Game;

/// <summary>Tells in the other places of the footer that something new waits at home.</summary>
public sealed class HomeNotices : IHomeFeature
{
    public NoticeBadgeType Notice => NewsCount > 0 ? NoticeBadgeType.Red : NoticeBadgeType.None;

    public int NewsCount => MainMenuScreenController.instance?.WaysThatCall ?? 0;
}
