using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Lifts a part of a screen, or a group of pictures in the world, above the others for a while.</summary>
public sealed class OrderChanger : Component
{
    private Canvas? canvas;
    private SortingGroup? sortingGroup;
    private int changeToOrder;
    private int originOrder;

    /// <summary>The canvas has no order of its own at other times.</summary>
    private bool turnOffOverideSorting;

    public void ChangeToNewOrder()
    {
        if (turnOffOverideSorting)
            canvas?.Sorts = true;
        Take(changeToOrder);
    }

    public void ResetToOrigin()
    {
        Take(originOrder);
        if (turnOffOverideSorting)
            canvas?.Sorts = false;
    }

    protected override void OnStarted() => originOrder = sortingGroup?.Order ?? canvas?.Order ?? 0;

    private void Take(int order)
    {
        canvas?.Order = order;
        sortingGroup?.Order = order;
    }
}

/// <summary>Lifts all pictures below it above others, each time by as much.</summary>
public sealed class IncreaseSpriteRenderOrderHelper : Component
{
    private int addOrder;

    public void Increase()
    {
        var pictures = new List<Sprite>();
        Object.GetAllInChildren(pictures);
        pictures.ForEach(picture => picture.Order += addOrder);
    }
}
