#nullable disable
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>All ships of the game, the player's own first.</summary>
public sealed class UIMountDetailShipListController : HangarPage
{
    private RecycledList shipList;

    private List<MountDetail> ships = [];

    public override void StartRefresh(MountDetail shown)
    {
        var sorted = DataManager.Instance.mountData.listMountDetail
            .OrderByDescending(ship => ship.hasSummoned).ThenByDescending(ship => !ship.hasSummoned && ship.CanSummonV2())
            .ThenBy(ship => ship.GetSortIndexWhenUnsummon()).ToList();
        bool isNew = !sorted.SequenceEqual(ships);
        ships = sorted;
        shipList.Show(ships.Count, (row, i) => row.Get<UIMountDetailShipListScrollviewRowItem_Controller>().StartShow(ships[i], ships[i] == shown, ship => controller.StartShow(ship)), fromTop: isNew);
    }
}

/// <summary>One ship in the list.</summary>
public sealed class UIMountDetailShipListScrollviewRowItem_Controller : Component
{
    private RewardCellController_v2 cell;
    private Button button;

    /// <summary>The ship that flies.</summary>
    private SceneObject imageCurrent;

    /// <summary>Can be won or get a star now.</summary>
    private SceneObject notice;

    public void StartShow(MountDetail ship, bool isShown, Action<MountDetail> callbackOnClick)
    {
        cell.LoadShipData(ship.mountType, ship.levelEvolution.ToString(CultureInfo.InvariantCulture));
        cell.Picture.Picture = ship.GetCurrentModelInfo().icon;
        cell.SetTextQuantity(ship.hasSummoned ? Markup.ShortLevel(ship.level) : "");
        cell.SetGrayScale(!ship.hasSummoned);
        cell.SetSelected(isShown);
        imageCurrent.Active = ship == DataManager.Instance.mountData.currentMountDetail;
        notice.Active = ship.hasSummoned ? ship.CanFeedToEvolve() : ship.CanSummonV2();
        button.Click = () => callbackOnClick(ship);
    }
}
