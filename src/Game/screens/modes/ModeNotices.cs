namespace Cindertide.Game;

/// <summary>The hub tells of modes that the player has never looked at.</summary>
public sealed class ModeNotices : IHomeFeature
{
    public NoticeBadgeType Notice => NewsCount > 0 ? NoticeBadgeType.Red : NoticeBadgeType.None;

    public int NewsCount => BattleMode.Known.Select(BattleMode.Of).Count(mode => mode is { IsUnlocked: true, IsNew: true });
}
