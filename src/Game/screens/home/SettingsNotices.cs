namespace Cindertide.Game;

/// <summary>The settings remind of the copy that lies with the player's account.</summary>
public sealed class SettingsNotices : IHomeFeature
{
    public NoticeBadgeType Notice => NeedsCopy ? NoticeBadgeType.Red : NoticeBadgeType.None;

    /// <summary>It is more than a day old, and there is something to lose.</summary>
    private static bool NeedsCopy => ApplicationManager.LoginKind != LoginType.Guest
        && DataManager.Instance.playerData.level >= GameInformation.instance.dataBackupUnlockLevel
        && DateTimeHelper.Instance.GetTimeNow() >= DataManager.Instance.lastSaveTime.AddDays(1);
}
