using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One cell for a prize, whether it is one reward or several ("ui/prize-cell"). A press tells what is in it, if it does nothing else.</summary>
public sealed class PrizeCell : Component
{
    private RewardCellController_v2 one;
    private NestedRewardItemView many;
    private List<Image> images = [];

    /// <summary>Of a single one.</summary>
    public string Name => one.Object.Active ? one.Name : "";

    /// <summary>Darkens the pictures. White for none.</summary>
    public Color Shade
    {
        set
        {
            if (images.Count == 0)
                Object.GetAllInChildren(images, includeInactive: true);
            images.ForEach(image => image.Color = value);
        }
    }

    public void Show(List<WSRewardData> rewards, Action? onClick = null)
    {
        Take(isOne: rewards.Count == 1, onClick);
        if (rewards.Count == 1)
            one.SetData(rewards[0]);
        else
            many.Load(rewards);
    }

    /// <summary>What is no reward.</summary>
    public void Show(Picture icon, string name, string about, ItemInfo.BorderRarity rarity, Action? onClick = null)
    {
        Take(isOne: true, onClick);
        one.LoadOther(icon, name, about);
        one.LoadBorderRarity(rarity);
    }

    private void Take(bool isOne, Action? onClick)
    {
        (one.Object.Active, many.Object.Active) = (isOne, !isOne);
        one.Get<RewardCellClickController>()!.OverwriteOnClicked = onClick;
        many.Get<Button>()!.Click = onClick ?? many.OnClick;
    }
}
