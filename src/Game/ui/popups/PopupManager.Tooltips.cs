using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// What the player reads after a tap on an item, a ship, a drone or a piece of equipment.
public partial class PopupManager
{
    /// <summary>In the middle of the screen.</summary>
    public PopupInfoController CreatePopupInfo(TooltipText text) => OpenTooltip(text, tooltip => tooltip.PlaceInMiddle());

    public PopupInfoController CreatePopupInfo(string description) => CreatePopupInfo(new TooltipText(Description: description));

    /// <summary>Beside a frame of any screen; without one in the middle.</summary>
    /// <param name="continueTooltip">The touch that closes it does its work below as well.</param>
    public PopupInfoController CreatePopupInfoAutoPosition(TooltipText text, RectFrame rect, bool continueTooltip = false) => OpenTooltip(text, tooltip =>
    {
        if (rect == null)
            tooltip.PlaceInMiddle();
        else
            tooltip.SetAutoPosition(rect);
    }, continueTooltip);

    /// <summary>At a place in the world.</summary>
    public PopupInfoController CreatePopupInfoWithPosition(TooltipText text, Vector2 position) => OpenTooltip(text, tooltip => tooltip.PointAt(new(position, position)));

    private PopupInfoController OpenTooltip(TooltipText text, Action<PopupInfoController> place, bool continueTooltip = false, string template = "popups/info") =>
        Open<PopupInfoController>(template, tooltip =>
        {
            tooltip.Init(text, continueTooltip);
            place(tooltip);
        });
}
