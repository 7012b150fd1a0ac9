using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>An item, with its name and what it is for under the mouse.</summary>
public sealed class PossibleRewardCell : Component
{
    private Image imgIcon;
    private Hint info;

    public void SetData(ItemInfo.ItemID itemId)
    {
        var item = ItemInfo.Of(itemId);
        imgIcon.Picture = item.icon;
        info.Text = $"<b>{item.myName}</b><br>{item.description}";
    }
}
