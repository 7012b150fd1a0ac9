using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

// How countable items reach the player.
public partial class InventoryData
{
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
        var player = DataManager.Instance.playerData;
        var granted = itemId == ItemInfo.ItemID.RandomSoultone ? ItemInfo.RandomShipPart() : itemId;
        if (itemId is ItemInfo.ItemID.gold or ItemInfo.ItemID.goldCollected or ItemInfo.ItemID.diamond or ItemInfo.ItemID.diamondCollected)
        {
            var currency = itemId is ItemInfo.ItemID.gold or ItemInfo.ItemID.goldCollected ? PriceInfo.Currency.gold : PriceInfo.Currency.diamond;
            DataHelper.UpdateBalance(currency, quantity, resourceLogParams?.placement, resourceLogParams?.placementDetail, resourceLogParams?.reason, resourceLogParams?.resourcesDetails);
        }
        else
        {
            bool isListed = Purse.IsInList(itemId);
            if (!isListed)
                Grant(granted, quantity, args);
            // What the list takes is reported by it, and a chest twice: as a thing, and as one more that waits.
            if (!isListed || ItemInfo.IsChestInShop(itemId))
            {
                TallyHiveController.Instance.LogResourcesEarn(itemId.ToString(), PriceInfo.GetResourceType(itemId).ToString(), quantity, DetailOf(itemId, granted),
                    resourceLogParams?.placement, resourceLogParams?.placementDetail, resourceLogParams?.reason);
            }
            if (isListed)
                player.AddStackableItemNum(itemId, quantity, true, resourceLogParams);
        }
        ApplicationManager.enableSave = true;
        return granted;
    }

    /// <summary>Of more than <see cref="ClaimRewardHelper.MostAtOnce"/> eggs the rest is lost: a letter from outside can name any number.</summary>
    internal void AddEggs(ItemInfo.ItemID egg, int quantity)
    {
        for (int i = 0; i < Math.Min(quantity, ClaimRewardHelper.MostAtOnce); i++)
            AddEgg(egg);
    }

    /// <summary>For reports.</summary>
    private static string DetailOf(ItemInfo.ItemID itemId, ItemInfo.ItemID granted) => itemId switch
    {
        ItemInfo.ItemID.exp or ItemInfo.ItemID.SeasonPoint or ItemInfo.ItemID.socialPoint or ItemInfo.ItemID.medal or ItemInfo.ItemID.stamina or ItemInfo.ItemID.vipPoint
            or ItemInfo.ItemID.originalMountSoulStone or ItemInfo.ItemID.endlessModeTicket
            or ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO or ItemInfo.ItemID.STAMINA_EVENT_EXPEDITION => "null",
        _ => granted.ToString(),
    };

    private static void Grant(ItemInfo.ItemID itemId, int quantity, object[] args)
    {
        if (itemId == ItemInfo.ItemID.REMOVE_RV_ADS)
            EventSystemServiceStatic.DispatchAll(GameConstant.OnActiveSkipAd);
        else if (itemId != ItemInfo.ItemID.DailyDiamond)
            Purse.Change(itemId, quantity);
        else if (args is [DateTime end, string cardId])
            AddDailyDiamonds(quantity, end, cardId);
        else
            World.Current.Log.Error("Daily diamonds come with a premium card only");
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
