using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A ship that helps to build another one, with its stars, and those that it still needs. A click leads to it.</summary>
public sealed class ShipHelperCard : Component
{
    private Image plate;
    private Image ship;
    private Text txtName;
    private UIStarListV3 stars;
    private Text txtMissing;
    private SceneObject done;

    public void Show(BonusCollectionMountData helper, Action<MountDetail> click)
    {
        var record = DataManager.Instance.mountData.ShipOf(helper.mountType);
        plate.Picture = Assets.Load<Picture>($"ui/cells/ship-{record.myInfo.basicRarity}");
        plate.Palette = record.element.ToString();
        ship.Picture = record.GetCurrentModelInfo().icon;
        ship.Grey = record.hasSummoned ? 0 : 1;
        txtName.Content = record.myInfo.mountName;
        // Of one that is still to be won, those that it will need.
        stars.StartShow(record.hasSummoned ? record.levelEvolution : helper.star);
        done.Active = ShipWay.IsMet(helper);
        int missing = helper.star - record.levelEvolution;
        txtMissing.Content = done.Active ? ""
            : !record.hasSummoned ? Terms.Get("MountPetDetail/NA")
            : missing == 1 ? Terms.Get("MountPetDetail/OneMoreStar")
            : FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/MoreStars"), missing);
        Get<Button>()!.Click = () => click(record);
    }
}
