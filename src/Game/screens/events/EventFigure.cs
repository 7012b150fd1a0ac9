using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A drone or a piece of gear that an event is about, as it looks. A press tells more.</summary>
public sealed class EventFigure : Component
{
    private Image look;
    private WSRewardData shown;

    public void SetData(WSRewardData reward)
    {
        shown = reward;
        look.Picture = LookOf(reward);
        Get<Hint>()!.Text = Drone(reward)?.KnownInfo?.petName ?? Thing(reward)?.myName ?? "";
    }

    public void OnClick()
    {
        if (Drone(shown) is { } drone)
            PopupManager.Instance.CreatePopupPetInfo(drone);
        else if (Thing(shown) is { } thing)
            PopupManager.Instance.CreatePopupInfoAutoPosition(new StackableItemData(thing.id, 0), Object.Frame);
    }

    public static Picture? LookOf(WSRewardData reward) => Drone(reward)?.GetCurrentModelInfo()?.icon ?? Thing(reward)?.icon;

    /// <summary>The same drone or piece, whatever its stars.</summary>
    public static bool IsSame(WSRewardData one, WSRewardData other) => one.pet != null && other.pet != null ? one.pet.petType == other.pet.petType : Thing(one) == Thing(other);

    private static PetDetail? Drone(WSRewardData reward) => reward.pet is { } drone ? new(drone, isNew: true) : null;

    private static ItemInfo? Thing(WSRewardData reward) => DOListItem.Instance.GetItemInfo(reward.equipment?.infoId ?? reward.item?.infoId ?? ItemInfo.ItemID.none);
}
