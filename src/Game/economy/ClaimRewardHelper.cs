using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The one place where rewards become the player's.</summary>
public partial class ClaimRewardHelper
{
    /// <summary>What the last claim sent to the mail box, as long as the player has not been told.</summary>
    public List<WSRewardData> Sent { get; private set; } = [];

    /// <summary>What claims before the last one sent there.</summary>
    private readonly List<WSRewardData> untold = [];

    /// <summary>The player has not been told yet.</summary>
    public bool mailChanged => untold.Count + Sent.Count > 0;

    public static ClaimRewardHelper Instance => World.Current.Get<ClaimRewardHelper>();

    /// <summary>What the last claim has put into the player's hands. Several letters can hold the very same gift: each counts.</summary>
    /// <param name="given">All that it gave.</param>
    public List<WSRewardData> WithoutSent(List<WSRewardData> given)
    {
        List<WSRewardData> kept = [.. given];
        foreach (var letter in Sent.Where(letter => !kept.Remove(letter)))
        {
            // Of several eggs only some found a nest.
            int place = kept.FindIndex(reward => reward.item is { quantity: > 1 } eggs && eggs.infoId == letter.item?.infoId);
            if (place >= 0)
                kept[place] = new(letter.item.infoId, kept[place].item.quantity - letter.item.quantity);
        }
        return kept;
    }

    /// <summary>
    /// Gives the player a list of rewards and asks for a save. What wants a choice or finds no room goes to the mail box.
    /// <paramref name="actionBeforeSave"/> changes what must be saved with them. Returns what was given, random rewards as
    /// what they became.
    /// </summary>
    /// <param name="onlyReceive">The caller announces, counts and saves by itself.</param>
    public List<WSRewardData> StartClaimReward(List<WSRewardData> listItem, bool onlyReceive, Action? actionBeforeSave, ResourceLogParams resourcesLog)
    {
        untold.AddRange(Sent);
        Sent = [];
        var player = DataManager.Instance.playerData;
        int level = player.level;
        var given = ValidateListRewards(listItem).FindAll(reward => reward?.type switch
        {
            null => false,
            WSRewardData.RewardType.item => reward.item.quantity > 0,
            WSRewardData.RewardType.equipment => reward.equipment != null,
            _ => true,
        });
        foreach (var reward in given)
        {
            try
            {
                Give(reward, resourcesLog);
            }
            catch (Exception error)
            {
                // The others are the player's all the same.
                World.Current.Log.Error($"{reward} cannot be given", error);
            }
        }
        if (onlyReceive)
            return given;
        if (player.level > level)
        {
            UtilitiesForGamePlayManager.KeepLevelUpRewards(player.LevelRewardsSince(level));
            for (int reached = level + 1; reached <= player.level; reached++)
                ApplicationManager.LogLevelUp(reached);
        }
        LogBuy(listItem);
        EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_CURRENCY);
        actionBeforeSave?.Invoke();
        ApplicationManager.enableSave = true;
        DataManager.Save(true, false);
        return given;
    }

    /// <summary>Items of the same kind become one; drones, equipment and ships are left out.</summary>
    public List<WSRewardData> MergeListReward(List<WSRewardData> listRewards) =>
        listRewards is not { Count: > 0 } ? listRewards : Purse.Sum(listRewards.FindAll(reward => reward.type == WSRewardData.RewardType.item));

    /// <summary>The list holds shards of the ship in use.</summary>
    public static bool IsMatchEquippedShipShard(List<WSRewardData> listRewards) => listRewards?.Exists(reward =>
        reward.item is { } item && ItemInfo.IsShipShardItem(item.infoId) && ItemInfo.MountTypeFromItemId(item.infoId) == DataManager.Instance.mountData.currentMountType) ?? false;

    /// <summary>Missions count what was bought, and every claim counts as that. The Super Bonus remembers whose stones and shards the player collects.</summary>
    public void LogBuy(List<WSRewardData> rewards)
    {
        var collected = DataManager.Instance.shopData.dailyShopV2;
        foreach (var item in rewards.Select(reward => reward?.item).Where(item => item != null))
        {
            switch (item!.infoId)
            {
                case ItemInfo.ItemID.gold:
                    Count(MissionInfomation.MissionValueType.BuyGold, item.quantity);
                    Count(MissionInfomation.MissionValueType.BuyGoldTime, 1);
                    break;
                case ItemInfo.ItemID.diamond:
                    Count(MissionInfomation.MissionValueType.BuyDiamond, item.quantity);
                    Count(MissionInfomation.MissionValueType.BuyDiamondTime, 1);
                    break;
                case ItemInfo.ItemID.petEgg2 or ItemInfo.ItemID.equipmentEgg2:
                    Count(MissionInfomation.MissionValueType.BuyInGachaShop, 1);
                    break;
                case var id when ItemInfo.ItemTypeForId(id) == ItemType.MountSoulStone:
                    Count(MissionInfomation.MissionValueType.BuySoulstone, 1);
                    collected.LogBuyMountSoulstoneHistory(ItemInfo.MountTypeFromItemId(id), item.quantity);
                    break;
                case var id when ItemInfo.ItemTypeForId(id) == ItemType.PetShard:
                    collected.LogBuyPetShardHistory(ItemInfo.PetTypeFromItemId(id), item.quantity);
                    break;
            }
        }

        static void Count(MissionInfomation.MissionValueType type, int value) => DataManager.Instance.missionData.AddValueToOrderedMission(type, value);
    }

    /// <summary>Whether the player has something of an item of that kind: it is kept, or becomes others that are.</summary>
    public bool IsOfUse(ItemInfo.ItemID id) =>
        ValidateListRewards([new(id, 1)]).TrueForAll(thing => thing.type != WSRewardData.RewardType.item || Purse.Keeps(thing.item.infoId) || IsChoice(thing.item.infoId));

    /// <summary>The player says what it becomes.</summary>
    private static bool IsChoice(ItemInfo.ItemID id) =>
        id is ItemInfo.ItemID.RandomSoultone or ItemInfo.ItemID.SelectSoulstone or ItemInfo.ItemID.Random_Shard_Element;

    internal static bool HasRoom(WSRewardData reward)
    {
        var save = DataManager.Instance;
        return reward?.type switch
        {
            // Of more eggs than there are nests the others come as letters.
            WSRewardData.RewardType.item when ItemInfo.IsItemTimeEggChest(reward.item.infoId) =>
                save.inventoryData.eggStoreData is var nests && nests.CheckCanAddEgg(Math.Min(reward.item.quantity, nests.slots.Count)),
            WSRewardData.RewardType.pet => save.petData.totalPetSlotsEmpty > 0,
            WSRewardData.RewardType.equipment => save.inventoryData.totalEquipmentSlotsEmpty > 0,
            _ => true,
        };
    }

    private void Give(WSRewardData reward, ResourceLogParams log)
    {
        var save = DataManager.Instance;
        // While there is a nest, the eggs beyond it take the mail by themselves.
        bool isTimeEgg = reward.type == WSRewardData.RewardType.item && ItemInfo.IsItemTimeEggChest(reward.item.infoId);
        bool goesByMail = reward.type == WSRewardData.RewardType.item
            ? IsChoice(reward.item.infoId) || isTimeEgg && save.inventoryData.eggStoreData.numberOfEmptySlot == 0
            : !HasRoom(reward);
        if (goesByMail)
        {
            save.mailBoxData.CreateAndAddNewMail(Constant.productName, isTimeEgg ? MailDetail.MailType.Person : MailDetail.MailType.Default, reward, GameConstant.expireMailTime);
            Sent.Add(reward);
            return;
        }
        switch (reward.type)
        {
            case WSRewardData.RewardType.item:
                GiveItem(reward, log);
                break;
            case WSRewardData.RewardType.pet:
                var drone = new PetDetail(reward.pet, isNew: true);
                save.petData.AddNewPet(drone, log);
                // By this the screens find it.
                reward.pet.id = drone.id;
                break;
            case WSRewardData.RewardType.equipment:
                save.inventoryData.AddEquipment(reward.equipment, log);
                break;
            case WSRewardData.RewardType.mount:
                GiveShip(save.mountData.GetMountDetail(reward.rewardMount), reward, log);
                break;
        }
    }

    private void GiveItem(WSRewardData reward, ResourceLogParams log)
    {
        var save = DataManager.Instance;
        var id = reward.item.infoId;
        if (ItemInfo.IsItemAPerk(id) || id == ItemInfo.ItemID.battlePass)
        {
            Purse.Change(id, 1);
        }
        else if (ProductIn(id) is { } product)
        {
            product.Mark!();
        }
        else
        {
            int level = save.playerData.vipData.vipLevel;
            save.inventoryData.AddStackableItem(id, reward.item.quantity, log);
            WelcomeToVipLevels(save, level);
        }
    }

    /// <summary>Levels that were just reached send their gifts at once, and fill the tank by what they add to it.</summary>
    private static void WelcomeToVipLevels(DataManager save, int before)
    {
        var table = GameInformation.instance.vipInfo;
        for (int level = before + 1; level <= save.playerData.vipData.vipLevel; level++)
        {
            if (table.GetVipInfoForLevel(level) is not { } reached)
                return;
            ApplicationManager.SendVipMail(save, level);
            save.playerData.staminaInfo.stamina += Math.Max(reached.staminaLimitBonus - (table.GetVipInfoForLevel(level - 1)?.staminaLimitBonus ?? 0), 0);
        }
    }

    /// <summary>With the stars and the level that the reward names, unless the player's own has more.</summary>
    private static void GiveShip(MountDetail? ship, WSRewardData reward, ResourceLogParams log)
    {
        if (ship == null)
            return;
        ship.ForcedSummon();
        if (int.TryParse(reward.extendData, CultureInfo.InvariantCulture, out int stars))
            ship.levelEvolution = Math.Max(ship.levelEvolution, stars);
        if (int.TryParse(reward.extendData2, CultureInfo.InvariantCulture, out int level))
            ship.level = Math.Max(ship.level, level);
        DataManager.Instance.achievementData.ValidateDataForMount();
        if (log != null)
            TallyHiveController.Instance.LogResourcesEarn("ship", "ship", 1, ship.mountType.ToString(), log.placement, log.placementDetail, log.reason);
    }
}
