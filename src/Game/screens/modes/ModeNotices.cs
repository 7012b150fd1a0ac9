namespace Cindertide.Game;

/// <summary>The hub tells of modes that the player has never looked at.</summary>
public sealed class ModeNotices : IHomeFeature
{
    public NoticeBadgeType Notice => BattleMode.Known.Select(BattleMode.Of).Any(mode => mode is { IsUnlocked: true, IsNew: true }) ? NoticeBadgeType.Red : NoticeBadgeType.None;
}
