using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

// How countable items reach the player.
public partial class InventoryData
{
    private const string NoDetail = "null";

    /// <summary>
    /// The one door for countable items: each goes to the balance, counter, ship, drone or nest that holds it. Gives the item
    /// that was granted, which for a random one is what was drawn. Equipment is no countable item: see <see cref="AddEquipment"/>.
    /// </summary>
    /// <param name="args">Of daily diamonds: when they end, and the card that brings them.</param>
    public ItemInfo.ItemID AddStackableItem(ItemInfo.ItemID itemId, int quantity, ResourceLogParams? resourceLogParams = null, params object[] args)
    {
        World.Current.Log.Info($"AddStackableItem: {itemId} - {quantity}");
        if (GameSetting.IsDemoShip)
            return ItemInfo.ItemID.none;
        var granted = itemId;
        if (!AddToBalance(itemId, quantity, resourceLogParams))
        {
            string detail = AddToPlayer(itemId, quantity) ?? AddToFeatures(itemId, quantity, args, ref granted);
            TallyHiveController.Instance.LogResourcesEarn(itemId.ToString(), PriceInfo.GetResourceType(itemId).ToString(), quantity, detail,
                resourceLogParams?.placement, resourceLogParams?.placementDetail, resourceLogParams?.reason);
        }
        if (ItemInfo.IsChestInShop(itemId) && GameInformation.instance.EnableStackChestInShop())
            DataManager.Instance.playerData.AddStackableItemNum(itemId, quantity, true, resourceLogParams);
        ApplicationManager.enableSave = true;
        return granted;
    }

    /// <summary>Balances report their changes themselves.</summary>
    private static bool AddToBalance(ItemInfo.ItemID itemId, int quantity, ResourceLogParams? log)
    {
        var player = DataManager.Instance.playerData;
        switch (itemId)
        {
            case ItemInfo.ItemID.gold or ItemInfo.ItemID.goldCollected or ItemInfo.ItemID.diamond or ItemInfo.ItemID.diamondCollected:
                var currency = itemId is ItemInfo.ItemID.gold or ItemInfo.ItemID.goldCollected ? PriceInfo.Currency.gold : PriceInfo.Currency.diamond;
                DataHelper.UpdateBalance(player, currency, quantity, log?.placement, log?.placementDetail, log?.reason, log?.resourcesDetails);
                return true;
            case >= ItemInfo.ItemID.Shard_Fire and <= ItemInfo.ItemID.Shard_Wood or >= ItemInfo.ItemID.Revive_Ticket and <= ItemInfo.ItemID.Mini_Ulti
                or >= ItemInfo.ItemID.EVENT_TOKEN_01 and <= ItemInfo.ItemID.EVENT_TOKEN_20:
                player.AddStackableItemNum(itemId, quantity, true, log);
                return true;
            default:
                return false;
        }
    }

    /// <summary>The detail for the report, or null for an item that is not the player's own.</summary>
    private static string? AddToPlayer(ItemInfo.ItemID itemId, int quantity)
    {
        var player = DataManager.Instance.playerData;
        switch (itemId)
        {
            case ItemInfo.ItemID.exp:
                player.AddExp(quantity);
                return NoDetail;
            case ItemInfo.ItemID.SeasonPoint:
                player.seasonPassData.AddPoints(quantity, dispatchChanged: true);
                return NoDetail;
            case ItemInfo.ItemID.socialPoint:
                player.socialPoint = DataHelper.Sum(player.socialPoint, quantity);
                return NoDetail;
            case ItemInfo.ItemID.medal:
                player.medal = DataHelper.Sum(player.medal, quantity);
                return NoDetail;
            case ItemInfo.ItemID.stamina:
                player.staminaInfo.stamina = DataHelper.Sum(player.staminaInfo.stamina, quantity);
                player.reCaculateStamina();
                EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_CURRENCY);
                return NoDetail;
            case ItemInfo.ItemID.vipPoint:
                AddVipPoints(player.vipData, quantity);
                return NoDetail;
            case ItemInfo.ItemID.GenericShipPart:
                player.genericShipPart = DataHelper.Sum(player.genericShipPart, quantity);
                return itemId.ToString();
            case ItemInfo.ItemID.ConsumableSpecialSkill:
                player.specialSkillItem = DataHelper.Sum(player.specialSkillItem, quantity);
                return itemId.ToString();
            case ItemInfo.ItemID.ConsumableX2Exp:
                player.petDoubleExpItem = DataHelper.Sum(player.petDoubleExpItem, quantity);
                return itemId.ToString();
            default:
                return null;
        }
    }

    private string AddToFeatures(ItemInfo.ItemID itemId, int quantity, object[] args, ref ItemInfo.ItemID granted)
    {
        var save = DataManager.Instance;
        switch (itemId)
        {
            case ItemInfo.ItemID.RandomSoultone:
                granted = ItemInfo.RandomShipPart();
                AddSoulStones(ItemInfo.MountTypeFromItemId(granted), granted, quantity);
                return granted.ToString();
            case ItemInfo.ItemID.originalMountSoulStone:
                AddSoulStones(save.mountData.originalMountType, itemId, quantity);
                return NoDetail;
            case ItemInfo.ItemID.endlessModeTicket:
                save.isEndlessModeUnlocked = true;
                return NoDetail;
            case ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO or ItemInfo.ItemID.STAMINA_EVENT_EXPEDITION:
                if (DungeonEventData.With(itemId) is { } run)
                {
                    run.EventStamina.stamina = DataHelper.Sum(run.EventStamina.stamina, quantity);
                    run.ReCaculateStamina();
                }
                return NoDetail;
            case ItemInfo.ItemID.RemoveAds:
                save.IsPayingUser = true;
                EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_PAYING_USER);
                break;
            case ItemInfo.ItemID.REMOVE_RV_ADS:
                EventSystemServiceStatic.DispatchAll(GameConstant.OnActiveSkipAd);
                break;
            case ItemInfo.ItemID.DailyDiamond when args is [DateTime end, string cardId]:
                AddDailyDiamonds(quantity, end, cardId);
                break;
            case ItemInfo.ItemID.DailyDiamond:
                World.Current.Log.Error("Daily diamonds come with a premium card only");
                break;
            default:
                AddByType(itemId, quantity);
                break;
        }
        return itemId.ToString();
    }

    private void AddByType(ItemInfo.ItemID itemId, int quantity)
    {
        // A drone beyond the range of the item's type is a drone all the same.
        for (int i = 0; i < quantity && ItemInfo.IsRewardPetItem(itemId); i++)
            DataManager.Instance.petData.AddNewPet(ItemInfo.PetTypeFromRewardItemId(itemId), -1);
        switch (ItemInfo.ItemTypeForId(itemId))
        {
            case ItemType.MountSoulStone:
                AddSoulStones(ItemInfo.MountTypeFromItemId(itemId), itemId, quantity);
                break;
            case ItemType.PetShard:
                var shards = DataManager.Instance.petData.petShards;
                var type = ItemInfo.PetTypeFromItemId(itemId);
                var shard = shards.Find(shard => shard.petType == type);
                if (shard == null)
                    shards.Add(shard = new(type, 0));
                shard.quantity = DataHelper.Sum(shard.quantity, quantity);
                break;
        }
        for (int i = 0; i < Math.Min(quantity, ClaimRewardHelper.MostAtOnce) && ItemInfo.IsItemTimeEggChest(itemId); i++)
            AddEgg(itemId);
    }

    private static void AddSoulStones(IMountInfo.MountType type, ItemInfo.ItemID itemId, int quantity)
    {
        if (DataManager.Instance.mountData.GetMountDetail(type) is { } ship)
            ship.soulStone = DataHelper.Sum(ship.soulStone, quantity);
        else
            World.Current.Log.Error($"Cant add mount item: {itemId}");
    }

    /// <summary>Into a nest, or by mail when all are taken.</summary>
    private void AddEgg(ItemInfo.ItemID egg)
    {
        if (eggStoreData.numberOfEmptySlot > 0)
        {
            eggStoreData.AddEgg(egg, DataManager.Instance.mountData.currentMountType);
            return;
        }
        var letter = new WSRewardData(egg, 1);
        DataManager.Instance.mailBoxData.CreateAndAddNewMail(Constant.productName, MailDetail.MailType.Person, letter, GameConstant.expireMailTime);
        ClaimRewardHelper.Instance.Sent.Add(letter);
    }

    /// <summary>Every level reached is announced by itself.</summary>
    private static void AddVipPoints(VipData vip, int points)
    {
        var table = GameInformation.instance.vipInfo;
        vip.vipPoint = DataHelper.Sum(vip.vipPoint, points);
        while (table.GetVipInfoForLevel(vip.vipLevel + 1) is { } next && vip.vipPoint >= next.vipPoint)
        {
            int formerAttempts = table.GetVipInfoForLevel(vip.vipLevel)?.shipDungeonV2LimitBonus ?? 0;
            vip.VipLevel++;
            DataManager.Instance.dayCounts[DayCounts.VipChest] = 0;
            ShipDungeonV2Storage.Instance.Data.TodayAttempt += Math.Max(next.shipDungeonV2LimitBonus - formerAttempts, 0);
            EventSystemServiceStatic.DispatchAll(GameConstant.OnUpdateVipPoint);
        }
    }

    private static void AddDailyDiamonds(int quantity, DateTime end, string cardId)
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        DataManager.Instance.ListCronJobs.Add(new()
        {
            JobId = "daily.diamond." + now.ToString("G", CultureInfo.InvariantCulture),
            StartDate = now,
            ExpiredDate = end,
            listRewards = [new() { itemId = ItemInfo.ItemID.diamond, quantity = quantity }],
            ExtentData = cardId,
            IsActive = true,
            ExcuteType = ExcuteType.ResetOnNewDay,
        });
    }
}
