using System.Text.Json.Serialization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The news of the game's versions.</summary>
public class AppUpdateContentInfo : DataAsset
{
    public enum STATUS
    {
        NONE,
        LIVE,

        /// <summary>Withdrawn.</summary>
        HALT,
    }

    [MayBeEmpty]
    public List<AppUpdateContentInfoElement> listUpdates = [];
}

public class AppUpdateContentInfoElement
{
    public ApplicationUpdateData.APP_UPDATE_ENUM type;
    public string DisplayVersion;

    /// <summary>Seconds that the entry is shown.</summary>
    public long Duration = 604800;

    /// <summary>Opens in place of the letter, see <see cref="ContentUpdatePanel"/>. Only authors can set it.</summary>
    [JsonIgnore]
    public Template? updatePanel;
    public AppUpdateContentInfo.STATUS status = AppUpdateContentInfo.STATUS.LIVE;

    /// <summary>Empty for one that never expires.</summary>
    [Date]
    public string DateExpired = "";

    /// <summary>The zero date when there is none.</summary>
    public DateTime DateTimeExpire => DateTimeUtils.Read(DateExpired);

    public bool ShouldRemove => status == AppUpdateContentInfo.STATUS.HALT
        || DateTimeExpire != DateTime.MinValue && DateTimeHelper.Instance.GetTimeNow() > DateTimeExpire;

    /// <summary>What operators may change.</summary>
    public void MergeInfo(AppUpdateContentInfoElement? remote)
    {
        if (remote == null)
            return;
        AuthorsTables.Change(this, update => (update.type, update.DisplayVersion, update.Duration, update.status, update.DateExpired) =
            (remote.type, remote.DisplayVersion, remote.Duration, remote.status, remote.DateExpired));
    }
}
