using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>All ships of the game: the player's own by grade, then those that can be won now, then the others.</summary>
public sealed class UIMountDetailShipListController : HangarPage
{
    private RecycledList shipList;

    private List<MountDetail> ships = [];

    /// <summary>The one that the list has shown last, or that was pressed in it.</summary>
    private MountDetail? inView;

    public override void StartRefresh(MountDetail shown)
    {
        var sorted = DataManager.Instance.mountData.listMountDetail.Order(new ShipOrder()).ToList();
        bool isOther = !sorted.SequenceEqual(ships);
        ships = sorted;
        shipList.Show(
            ships.Count, (row, i) => row.Get<UIMountDetailShipListScrollviewRowItem_Controller>()!.StartShow(ships[i], ships[i] == shown, Choose),
            fromTop: isOther);
        if (isOther || shown != inView)
            shipList.ScrollTo(ships.IndexOf(shown));
        inView = shown;
    }

    private void Choose(MountDetail ship)
    {
        inView = ship;
        controller.StartShow(ship);
    }

    /// <summary>As players find them.</summary>
    private sealed class ShipOrder : IComparer<MountDetail>
    {
        public int Compare(MountDetail? one, MountDetail? other) => Key(one!).CompareTo(Key(other!));

        private static (bool, int, bool, int) Key(MountDetail ship) => ship.hasSummoned
            ? (false, -ship.myInfo.basicRarity, false, ship.GetSortIndexWhenUnsummon())
            : (true, 0, !ship.CanSummonV2(), ship.GetSortIndexWhenUnsummon());
    }
}
