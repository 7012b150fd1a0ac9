using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Something that was bought for this battle: bright while it works, grey when it is spent.</summary>
public class GameplayConsumableMiniIcon : Component
{
    private static readonly Color spent = new(0.5f, 0.5f, 0.5f);

    public Image border;
    public Image icon;
    public StackableItemIconImage stackableIcon;

    private ConsumableItemInfo.Type consumableType;
    private Action<ConsumableItemInfo.Type, RectFrame> onShowInfoTooltipCb;

    public void Load(ItemInfo.ItemID itemID, ConsumableItemInfo.Type consumableType)
    {
        this.consumableType = consumableType;
        stackableIcon.ItemID = itemID;
        stackableIcon.Load();
    }

    public void SetDisable() => border.Color = icon.Color = spent;

    public void SetShowInfoTooltipCb(Action<ConsumableItemInfo.Type, RectFrame> cb) => onShowInfoTooltipCb = cb;

    public void OnClick() => onShowInfoTooltipCb?.Invoke(consumableType, Object.Frame!);
}
