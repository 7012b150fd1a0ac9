using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A reward cell with a name below that counts drones and pieces too. It also shows what is no reward of the game, by a picture and two texts.</summary>
public sealed class RewardCellController : RewardCellController_v2
{
    private Text txtName;

    /// <summary>How many it shows, whatever its text says.</summary>
    private int quantity;

    public override void SetData(WSRewardData? rewardData) => SetData(rewardData, forceShowQuantity: false);

    /// <param name="forceShowQuantity">Shows a 0 as well.</param>
    public void SetData(WSRewardData? rewardData, bool forceShowQuantity)
    {
        if (rewardData == null)
            return;
        base.SetData(rewardData);
        ShowNameAndCount(rewardData.type == WSRewardData.RewardType.equipment ? rewardData.equipmentCount : rewardData.GetItemQuantity, forceShowQuantity);
        ShowRange(rewardData);
    }

    public void SetData(StackableItemData item, bool forceShowQuantity = false) => SetData(new WSRewardData(item), forceShowQuantity);

    public void SetData(Picture? icon, string name, string description, int count, bool forceShowQuantity = false)
    {
        LoadOther(icon, name, description);
        ShowNameAndCount(count, forceShowQuantity);
    }

    public bool IsTheSame(WSRewardData rewardData) => rewardData.type == WSRewardData.RewardType.item && CurrentItem is ItemInfo shown && shown.id == rewardData.item.infoId;

    public void AddQuantity(WSRewardData rewardData)
    {
        if (rewardData.type == WSRewardData.RewardType.item)
            ShowNameAndCount(quantity + rewardData.item.quantity);
    }

    private void ShowNameAndCount(int count, bool showsZero = false)
    {
        quantity = count;
        if (txtName != null)
            txtName.Content = Name;
        ShowQuantity(count, showsZero);
    }
}
