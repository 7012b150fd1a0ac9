using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Missions one below the other: on top what can be claimed, at the end what is done. A claimed row slides out and the others close up.</summary>
public sealed class MissionList : Component
{
    private Template row;
    private SceneObject holder;

    /// <summary>Claimed missions stay, pale, at the end.</summary>
    private bool keepsClaimed;

    private readonly List<DailyMissionListRowController> rows = [];
    private IEnumerable<WSOrderedMissionDetail> missions = [];

    /// <summary>Where things of a kind fly; what has no place here is shown in a popup.</summary>
    public Func<ItemInfo.ItemID, SceneObject?>? PlaceOf;

    /// <summary>After each claim, when the row has gone.</summary>
    public Action? Changed;

    public void Show(IEnumerable<WSOrderedMissionDetail> shown)
    {
        missions = shown;
        Refresh();
    }

    public void Refresh()
    {
        List<WSOrderedMissionDetail> sorted =
        [
            .. missions.Where(mission => mission.GetMissionInfo() != null && (keepsClaimed || !mission.isClaimedReward))
                .OrderBy(mission => mission.isClaimedReward).ThenByDescending(mission => mission.CanBeClaimed),
        ];
        rows.Show(sorted.Count, row, holder, (shown, i) =>
        {
            shown.onClaimClicked = Claim;
            shown.SetData(sorted[i]);
        });
    }

    private void Claim(DailyMissionListRowController claimed)
    {
        var goods = claimed.missionDetail.Reward.Goods;
        var places = goods.ConvertAll(good => good.item is { } item ? PlaceOf?.Invoke(item.infoId) : null);
        Purchase.Start(claimed.missionDetail.Reward, given =>
        {
            if (given == null)
            {
                Refresh();
                return;
            }
            foreach (var (good, place) in goods.Zip(places))
            {
                if (place != null)
                    Moment.Play("points", claimed.Prize, to: place, count: Math.Clamp(good.item.quantity / 10, 4, 35), pictures: [DOListItem.Instance.GetItemInfo(good.item.infoId).icon]);
            }
            Moment.Play("row-goes", claimed.Object, () =>
            {
                Refresh();
                Changed?.Invoke();
            });
        }, shows: places.Contains(null));
    }
}
