using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Missions one below the other: on top what can be claimed, at the end what is done. A claimed row slides out and the others close up.</summary>
public sealed class MissionList : Component, ILooksAgain
{
    private Template row;
    private SceneObject holder;

    /// <summary>Claimed missions stay, pale, at the end.</summary>
    private bool keepsClaimed;

    private readonly List<DailyMissionListRowController> rows = [];
    private IEnumerable<WSOrderedMissionDetail> missions = [], later = [];

    /// <summary>Where things of a kind fly; what has no place here is shown in a popup.</summary>
    public Func<ItemInfo.ItemID, SceneObject?>? PlaceOf;

    /// <summary>After each claim, when the row has gone.</summary>
    public Action? Changed;

    /// <param name="next">Those that come when others are done; pale until then.</param>
    public void Show(IEnumerable<WSOrderedMissionDetail> shown, IEnumerable<WSOrderedMissionDetail>? next = null)
    {
        (missions, later) = (shown, next ?? []);
        Refresh();
    }

    /// <summary>The first one of these kinds that is not done yet and can be done now.</summary>
    public DailyMissionListRowController? Find(params MissionInfomation.MissionValueType[] types) =>
        rows.Find(row => row.Object.Active && row.ButtonGo.Active && types.Contains(row.missionDetail.GetMissionInfo()!.type));

    public void Refresh()
    {
        List<WSOrderedMissionDetail> sorted =
        [
            .. missions.Where(mission => mission.GetMissionInfo() != null && (keepsClaimed || !mission.isClaimedReward))
                .OrderBy(mission => mission.isClaimedReward).ThenByDescending(mission => mission.CanBeClaimed),
        ];
        int now = sorted.Count;
        sorted.AddRange(later.Where(mission => !mission.isClaimedReward && !sorted.Contains(mission) && mission.GetMissionInfo() != null));
        rows.Show(sorted.Count, row, holder, (shown, i) =>
        {
            shown.onClaimClicked = Claim;
            shown.SetData(sorted[i], isLater: i >= now);
            // Enter takes one reward after the other.
            shown.ButtonClaim.Get<Button>()!.IsMain = i == 0;
        });
    }

    public void LookAgain() => Refresh();

    private void Claim(DailyMissionListRowController claimed) => GoodsFlight.Take(claimed.missionDetail.Reward, claimed.Prize, PlaceOf, isClaimed =>
    {
        if (!isClaimed)
        {
            Refresh();
            return;
        }
        Moment.Play("row-goes", claimed.Object, () =>
        {
            Refresh();
            Changed?.Invoke();
        });
    });
}
