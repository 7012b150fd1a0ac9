/*
 * Gives or takes money, experience, items and mails for testing. The console sets the amounts and
 * ids, and the methods pass them on to the player's record, the inventory, the reward screens or
 * the mailbox. Plain items go through Add, which puts them into the inventory, while gold goes
 * through AddGold, which keeps room in a full purse. Popups about levels appear only where the
 * main menu exists.
 */
using System.ComponentModel;
using Cindertide.Engine;

namespace Cindertide.Devtools;

// Money, levels, items and mails.
public sealed partial class DebugOptions
{
    /// <summary>
    /// In seconds: 604,800 and 2,592,000. They are handed over with each new mail here.
    /// </summary>
    private const int Week = 7 * 86400, Month = 30 * 86400;
    /// <summary>
    /// The weight picks the entries of the bonus pool that count as rare; changing it to one that
    /// no entry has leaves the pool empty.
    /// </summary>
    private const int WeightOfRareDrone = 10, StarsOfRareDrone = 4;

    [Category("Utils"), Sort(1)] public int TargetLevel { get; set; } = 1;

    [Category("EXP")] public int ExpAdd { get; set; }

    /// <summary>
    /// Shared by adding an item by its name and by its number.
    /// </summary>
    [Category("AddItem")] public int NumAdd { get; set; }

    [Category("AddItem")] public ItemInfo.ItemID CheatItemId { get; set; }

    /// <summary>For ids that have no name.</summary>
    [Category("AddItem")] public int CheatItemIdAsInt { get; set; }

    /// <summary>
    /// Used by the whole class as the short way to the player's record; it is read from Save each
    /// time, so it follows a changed save.
    /// </summary>
    private static PlayerData Player => Save.playerData;

    /// <summary>One of those that the super bonus seldom gives, with four stars.</summary>
    [Category("AddItem")]
    public void CreateRandomPetShard()
    {
        var pool = GameInformation.instance.shopInfo.superBonusInfo.poolPets.FindAll(static entry => entry.weight == WeightOfRareDrone);
        // The count is tested first, since an empty pool has nothing to draw from. The action also
        // ends quietly when no drone can be made of the drawn kind.
        if (pool.Count == 0 || UtilitiesForWebserviceOffline.CreateRewardPet(pool[World.Current.Random.Range(0, pool.Count)].petType, StarsOfRareDrone, null) is not { } drone)
            return;
        ClaimRewardHelper.Instance.ShowClaimRewardUi(ClaimRewardHelper.Instance.StartClaimReward([drone], onlyReceive: true, null, new("null", "null", "cheat", "null")), null);
    }

    /// <summary>A chest of soul stones, for nothing.</summary>
    [Category("AddItem")]
    public void TestOpenShipShardChest() => ClaimRewardHelper.Instance.StartClaimAndShowUi(
        UtilitiesForWebserviceOffline.CreateRewardsWhenBuyEgg(ItemInfo.ItemID.shipShardChest1, new Random(World.Current.Random.Range(0, int.MaxValue)), useGuarantee: false), () => { }, new("null", "null", "cheat", "null"));

    [Category("Utils"), Sort(2)]
    public void CheatLevel()
    {
        // The clamped level is written back to TargetLevel too, so the console shows what was
        // really set: 0 becomes 1, and a number too high becomes maxLevel.
        Player.Level = TargetLevel = Math.Clamp(TargetLevel, 1, GameInformation.instance.maxLevel);
        SaveAll();
        // The popup tells a single step, from the level below to the new one, however far the jump
        // was. Its list of rewards is empty.
        if (MainMenuScreenController.instance != null)
            PopupManager.Instance.ShowLevelUp(Player.Level - 1, Player.Level, Player.staminaInfo.stamina, []);
    }

    [Category("Utils"), Sort(3)]
    public void CheatGold()
    {
        // Goes through AddGold and so through the balance helper, whereas ResetGold writes the
        // purse directly.
        AddGold(9_999_999);
        SaveAll();
    }

    [Category("Utils"), Sort(3)]
    public void ResetGold()
    {
        Player.Gold = 0;
        SaveAll();
    }

    [Category("Utils"), Sort(5)] public void CheatEmptyGold() => ResetGold();

    /// <summary>Past everything that counts what is earned.</summary>
    [Category("Utils"), Sort(4)]
    public void CheatDiamond()
    {
        Player.diamond = DataHelper.Sum(Player.diamond, 9_999);
        SaveAll();
    }

    /// <summary>Past everything that counts what is spent.</summary>
    [Category("Utils"), Sort(6)]
    public void CheatEmptyDiamond()
    {
        Player.diamond = 0;
        SaveAll();
    }

    [Category("Currency"), Sort(1)]
    public void CheatEventToken()
    {
        // Walks the numbers between the two ids, both included, so an item whose id is put between
        // them gets 9,999 as well.
        for (var token = ItemInfo.ItemID.EVENT_TOKEN_01; token <= ItemInfo.ItemID.EVENT_TOKEN_NEWBIE_QUEST; token++)
            Player.AddStackableItemNum(token, 9_999, true, null);
        Player.AddStackableItemNum(ItemInfo.ItemID.TOKEN_GACHA_WHEEL, 1, true, null);
    }

    /// <summary>Levels that it reaches are told at home, with what they bring.</summary>
    [Category("EXP")]
    public void AddExp()
    {
        int before = Player.level;
        // A negative amount counts as 0, so experience is never taken away here.
        Player.AddExp(Math.Max(ExpAdd, 0));
        if (Player.level == before)
            return;
        // The rewards from the old level on are kept before going home, because they are told
        // there. Without a new level the method has already returned.
        UtilitiesForGamePlayManager.KeepLevelUpRewards(Player.LevelRewardsSince(before));
        if (MainMenuScreenController.instance != null)
            GoHome();
    }

    [Category("AddItem")] public void CheatAddItem() => Add(CheatItemId, NumAdd);

    /// <summary>
    /// The cast accepts any number, with or without a named item; unlike AddRange, nothing is
    /// filtered here.
    /// </summary>
    [Category("AddItem")] public void CheatAddItemAsInt() => Add((ItemInfo.ItemID)CheatItemIdAsInt, NumAdd);

    /// <summary>
    /// Tries the 24 ids from 10 to 33 and adds 10,000 of each one that is defined.
    /// </summary>
    [Category("AddItem")] public void AddAllShipShard() => AddRange(10, 33, 10_000);

    [Category("AddItem")]
    public void CheatAddShardElement()
    {
        foreach (var shard in (ItemInfo.ItemID[])[ItemInfo.ItemID.Shard_Fire, ItemInfo.ItemID.Shard_Water, ItemInfo.ItemID.Shard_Wood])
            Add(shard, 100_000);
    }

    [Category("AddItem")]
    public void CheatAddNewConsumableItem()
    {
        foreach (var item in (ItemInfo.ItemID[])
        [
            ItemInfo.ItemID.Upgrade_Equipment_Ticket_1, ItemInfo.ItemID.Upgrade_Equipment_Ticket_2, ItemInfo.ItemID.Upgrade_Equipment_Ticket_3, ItemInfo.ItemID.Shield_In_Gameplay,
            ItemInfo.ItemID.Revive_Ticket, ItemInfo.ItemID.BoostDmg_In_Gameplay_1, ItemInfo.ItemID.BoostDmg_In_Gameplay_2, ItemInfo.ItemID.BoostDmg_In_Gameplay_3,
            ItemInfo.ItemID.Wishful_DroneShard_Fire, ItemInfo.ItemID.Wishful_DroneShard_Water, ItemInfo.ItemID.Wishful_DroneShard_Wood, ItemInfo.ItemID.Skip_Rv_Ads, ItemInfo.ItemID.Mini_Ulti,
        ])
            Add(item, 1);
    }

    [Category("Mails")]
    public void AddMultipleRewardsMail() => Save.mailBoxData.CreateAndAddNewMail(Constant.productName, MailDetail.MailType.ServerCompensation,
        [new(new StackableItemData(ItemInfo.ItemID.gold, 999)), new(new StackableItemData(ItemInfo.ItemID.diamond, 99))], Month);

    /// <summary>
    /// Carries an empty list of rewards, for trying a letter that has nothing to claim.
    /// </summary>
    [Category("Mails")]
    public void AddRestoreAccountMail() => Save.mailBoxData.CreateAndAddNewMail(Constant.productName, MailDetail.MailType.ServerRestoreAccount, new List<WSRewardData>(), Month);

    /// <summary>One letter of every kind, and nine with what is opened or chosen by hand.</summary>
    [Category("Utils"), Sort(6)]
    public void GeneFakeMailBox()
    {
        // The sample letters are written first, and the nine below are added to them; one save at
        // the end covers both.
        SamplePlayer.Write(Save);
        // Item 1054 comes 200 at a time, the other eight by twos.
        foreach (int item in (int[])[1001, 1000, 1002, 1003, 1052, 1053, 1054, 97, 30013])
            Save.mailBoxData.CreateAndAddNewMail(Constant.productName, MailDetail.MailType.DailyLogin, new WSRewardData((ItemInfo.ItemID)item, item == 1054 ? 200 : 2), Week);
        SaveAll();
    }

    /// <summary>A full purse keeps some room, so that the next earning can be seen.</summary>
    private static void AddGold(int amount)
    {
        DataHelper.UpdateBalance(PriceInfo.Currency.gold, amount, "null", "null", "null", "null");
        // At exactly 2,147,483,647 it goes down by 100 to 2,147,483,547, so a further earning of
        // up to 100 still fits.
        if (Player.Gold == int.MaxValue)
            Player.Gold -= 100;
    }

    private static void Add(ItemInfo.ItemID item, int quantity) => Save.inventoryData.AddStackableItem(item, quantity);

    /// <summary>Both ends included; numbers that no item has are left out.</summary>
    private static void AddRange(int first, int last, int quantity)
    {
        for (int id = first; id <= last; id++)
        {
            // Ids may have gaps, and a cast alone would let undefined numbers into the inventory.
            if (Enum.IsDefined((ItemInfo.ItemID)id))
                Add((ItemInfo.ItemID)id, quantity);
        }
    }
}
