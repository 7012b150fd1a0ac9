using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A mission whose week has not opened yet. A click says when it does.</summary>
public sealed class MissionCellLockedPropController : Component
{
    private DailyMissionListRowController row;
    private DateTime opening;

    public void SetData(MissionInfomation mission, DateTime opens)
    {
        opening = opens;
        row.SetData(new Untouched(mission), isLater: true);
    }

    public void OnClickButtonLocked() => PopupManager.Instance.CreateToast(TimeLeft.Text("UI/AvailableIn", TimeLeft.Until(opening)));

    /// <summary>Nobody can have done anything for it.</summary>
    private sealed class Untouched(MissionInfomation info) : WSWeeklyMissionDetail
    {
        public override MissionInfomation GetMissionInfo() => info;
    }
}
