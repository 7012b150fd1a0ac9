using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One ship in a list: its plate has the colours of its element and the corners of its grade. One that the player lacks says what it takes.</summary>
public sealed class UIMountDetailShipListScrollviewRowItem_Controller : Component
{
    private static readonly Color foreign = Color.Parse("#B8BCE08C");

    private Button button;
    private Image imageFrame;
    private Image imageIcon;
    private Text textLevel;
    private UIStarListV3 starListV3;

    /// <summary>The ship that flies.</summary>
    private SceneObject currentMountSelectedIcon;

    /// <summary>Shines behind the ship that is on the stage.</summary>
    private SceneObject imageHighLight;

    /// <summary>Can be won or get a star now.</summary>
    private SceneObject craftDotNotify;
    private SceneObject imageNew;

    private SceneObject way;
    private Image imageWay;
    private Text textWay;

    public void StartShow(MountDetail ship, bool isShown, Action<MountDetail> callbackOnClick)
    {
        bool isOwn = ship.hasSummoned, isReady = !isOwn && ship.CanSummonV2();
        Object.Name = ship.myInfo.mountName;
        imageFrame.Picture = Assets.Load<Picture>($"ui/cells/ship-{ship.myInfo.basicRarity}");
        // Of the button, which gives it back to the plate whenever it can be pressed again.
        button.Role = isOwn || isReady ? ship.element.ToString() : "neutral";
        imageIcon.Picture = ship.GetCurrentModelInfo().icon;
        (imageIcon.Color, imageIcon.Grey) = isOwn || isReady ? (Color.White, 0) : (foreign, 0.55f);
        textLevel.Content = isOwn ? ship.level.ToString(CultureInfo.InvariantCulture) : "";
        starListV3.Object.Active = isOwn;
        if (isOwn)
            starListV3.StartShow(ship.levelEvolution);
        currentMountSelectedIcon.Active = ship == DataManager.Instance.mountData.currentMountDetail;
        imageHighLight.Active = isShown;
        imageNew.Active = isOwn && ship.isNew;
        craftDotNotify.Active = !imageNew.Active && (isOwn ? ship.CanFeedToEvolve() : isReady);
        way.Active = !isOwn;
        if (!isOwn)
        {
            var (icon, words) = ShipWayView.ShortOf(ship, ShipWay.Of(ship));
            (imageWay.Picture, textWay.Content) = (icon, isReady ? Markup.Coloured(words, Markup.Gain) : words);
        }
        button.Click = () => callbackOnClick(ship);
    }
}
