namespace Cindertide.Game;

/// <summary>Stands on the home screen while the operators offer a newer build.</summary>
public sealed class UpdateEntry : HomeEntry
{
    public override bool Exists => DataManager.Instance.hasNewVersion;

    public override NoticeBadgeType Notice => NoticeBadgeType.Red;

    public override void Open() => ApplicationManager.ShowNotificationUpdate(isForce: false, isAskedFor: true);
}
