/*
 * Draws one node of the fortune tree by its status, and through Fill, which chooses between the
 * look of a fruit and that of the top, also serves the foot of the tree screen.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A fruit of the fortune tree, or its top: what it is, what it costs, whether it can be reached.</summary>
public sealed class RoadGiftItemView : Component
{
    private static readonly Color unreached = Color.Parse("#6C8C96");

    private PrizeCell prize;
    private SceneObject light, selected, stem, price, taken;
    private Text txtPrice;

    /// <param name="cost">Ready for the price tag.</param>
    public void Show(EventRoadGiftTracker fruit, string cost, bool isChosen, Action choose)
    {
        Fill(prize, fruit, choose);
        bool isPicked = fruit.Status == MetaEvent_RoadGiftData.STATUS.PURCHASED, isOpen = fruit.Status == MetaEvent_RoadGiftData.STATUS.AVAILABLE;
        // A status other than available or purchased gets the darker shade. A picked fruit keeps
        // its colours, but fades to 0.45 and loses its stem and price.
        prize.Shade = isOpen || isPicked ? Color.White : unreached;
        prize.Get<CanvasGroup>()!.Alpha = isPicked ? 0.45f : 1;
        (taken.Active, stem.Active, price.Active) = (isPicked, !isPicked, !isPicked);
        (selected.Active, light.Active) = (isChosen, isChosen && isOpen);
        txtPrice.Content = cost;
        price.Get<CanvasGroup>()!.Alpha = isOpen ? 1 : 0.7f;
    }

    public static void Fill(PrizeCell cell, EventRoadGiftTracker fruit, Action? click = null)
    {
        if (fruit.IsEndPath)
            cell.Show(Assets.Load<Picture>("ui/icons/fortune-tree")!, Terms.Get("Events/TreeNext"), Terms.Get("Events/TreeNextAbout"), ItemInfo.BorderRarity.SuperRare, click);
        else
            cell.Show(fruit.Item, click);
    }
}
