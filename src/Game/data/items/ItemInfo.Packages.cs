using Cindertide.Engine;

namespace Cindertide.Game;

// What the packages hold that the server puts into the mail box.
public partial class ItemInfo
{
    private readonly record struct ShipPackage(ItemID Package, IMountInfo.MountType Ship, ItemID ShipItem, int SoulStones = 200)
    {
        public WSRewardData Stones => new(ItemIdFromMountType(Ship), SoulStones);
    }

    private static readonly ShipPackage[] shipPackages =
    [
        new(ItemID.IAP_PACKAGE_SHIP_03_03STAR, IMountInfo.MountType.Pombrel_03, ItemID.SHIP_03_03_STAR),
        new(ItemID.IAP_PACKAGE_SHIP_04_02STAR, IMountInfo.MountType.Pombrel_04, ItemID.SHIP_04_02_STAR, 100),
        new(ItemID.IAP_PACKAGE_SHIP_05_02STAR, IMountInfo.MountType.Pombrel_05, ItemID.SHIP_05_02_STAR, 100),
        new(ItemID.IAP_PACKAGE_SHIP_06_01STAR, IMountInfo.MountType.Pombrel_06, ItemID.SHIP_06_01_STAR, 50),
        new(ItemID.IAP_PACKAGE_SHIP_BLUEFIN, IMountInfo.MountType.Ship_Bluefin, ItemID.SHIP_BLUE_FIN),
        new(ItemID.IAP_PACKAGE_SHIP_JADETURTLE, IMountInfo.MountType.Ship_JadeTurtle, ItemID.SHIP_JADE_TURTLE),
        new(ItemID.IAP_PACKAGE_SHIP_12, IMountInfo.MountType.Pombrel_12, ItemID.SHIP_12_1STAR),
        new(ItemID.IAP_PACKAGE_SHIP_13, IMountInfo.MountType.Pombrel_13, ItemID.SHIP_13_1STAR),
        new(ItemID.IAP_PACKAGE_SHIP_14, IMountInfo.MountType.Pombrel_14, ItemID.SHIP_14_3STAR),
        new(ItemID.IAP_PACKAGE_SHIP_15, IMountInfo.MountType.Pombrel_15, ItemID.SHIP_15_3STAR),
        new(ItemID.IAP_PACKAGE_SHIP_16, IMountInfo.MountType.Pombrel_16, ItemID.SHIP_16_4STAR),
        new(ItemID.IAP_PACKAGE_SHIP_17, IMountInfo.MountType.Pombrel_17, ItemID.SHIP_17_2STAR),
        new(ItemID.IAP_PACKAGE_SHIP_18, IMountInfo.MountType.Pombrel_18, ItemID.SHIP_18_4STAR),
        new(ItemID.IAP_PACKAGE_SHIP_19, IMountInfo.MountType.Pombrel_19, ItemID.SHIP_19_3STAR),
        new(ItemID.IAP_PACKAGE_SHIP_20, IMountInfo.MountType.Pombrel_20, ItemID.SHIP_20_4STAR),
        new(ItemID.IAP_PACKAGE_SHIP_21, IMountInfo.MountType.Pombrel_21, ItemID.SHIP_21_4STAR),
        new(ItemID.IAP_PACKAGE_SHIP_22, IMountInfo.MountType.Pombrel_22, ItemID.SHIP_22_4STAR),
        new(ItemID.IAP_PACKAGE_SHIP_23, IMountInfo.MountType.Pombrel_23, ItemID.SHIP_23_4STAR),
    ];

    /// <summary>Of an item that stands for a whole ship; None for all other items.</summary>
    public static IMountInfo.MountType ShipOfShipItem(ItemID id) => Array.Find(shipPackages, package => package.ShipItem == id).Ship;

    /// <summary>Of what can be had only once, a whole ship or a season's pass: what another one is, soul stones or diamonds. Null for all other items.</summary>
    internal static WSRewardData? AnotherOf(ItemID id) => IsPass(id)
        ? new(ItemID.diamond, SeasonPassItemValue.InDiamonds([new(id, 1)]))
        : Array.Find(shipPackages, package => package.ShipItem == id) is { Ship: not IMountInfo.MountType.None } package ? package.Stones : null;

    /// <summary>The player has the ship or the pass.</summary>
    internal static bool IsHad(ItemID id) => IsPass(id)
        ? DataManager.Instance.playerData.seasonPassData.Owns(id == ItemID.battlePass ? SeasonTrack.Premium : SeasonTrack.SuperPremium)
        : DataManager.Instance.mountData.GetMountDetail(ShipOfShipItem(id)) is { hasSummoned: true };

    /// <summary>The item that stands for a whole ship; none for ships that are never given so.</summary>
    public static ItemID ShipItemOf(IMountInfo.MountType ship) =>
        Array.Find(shipPackages, package => package.Ship == ship) is { Ship: not IMountInfo.MountType.None } found ? found.ShipItem : ItemID.none;

    /// <summary>The package's rewards. Copy them before you change them: some belong to the shop's tables.</summary>
    public static void GetListRewardIAPPackage(ItemID itemId, out List<WSRewardData> list)
    {
        list = [];
        if (itemId is >= ItemID.IAP_PACKAGE_DIAMOND_PACK_1 and <= ItemID.IAP_PACKAGE_DIAMOND_PACK_6)
        {
            if (GameInformation.instance.cashShopInfo.diamondPacks.ElementAtOrDefault(itemId - ItemID.IAP_PACKAGE_DIAMOND_PACK_1) is { } pack)
                list.AddRange(pack.rewards);
        }
        else if (Array.Find(shipPackages, package => package.Package == itemId) is { Ship: not IMountInfo.MountType.None } package)
        {
            if (DataManager.Instance.mountData.GetMountDetail(package.Ship) is { } ship)
                list.Add(ship.hasSummoned ? package.Stones : new(package.ShipItem, 1));
        }
        else if (DroneOf(itemId) is { } drone)
        {
            if (UtilitiesForWebserviceOffline.CreateRewardPet(drone, null) is { } reward)
                list.Add(reward);
        }
        else if (ProductOf(itemId) is { } product)
        {
            GameInformation.instance.specialOfferInfo.GetItem(Constant.ProductId(product), out var offer);
            offer?.UpdateGoldReward();
            list.AddRange(offer?.rewards ?? []);
        }
    }

    /// <summary>A whole ship is soul stones for who owns it by now, a season's pass diamonds. All else stays.</summary>
    public static WSRewardData ForOwner(WSRewardData reward) =>
        reward?.item is { } item && AnotherOf(item.infoId) is { } other && IsHad(item.infoId) ? other : reward!;

    /// <summary>A package as what is in it, records of its own; anything else, and a package without goods, as it is.</summary>
    public static List<WSRewardData> Unpack(WSRewardData reward)
    {
        if (reward?.item is not { infoId: >= ItemID.IAP_PACKAGE_DAILY_OFFER_1 and <= ItemID.IAP_PACKAGE_ROOKIE_BATTLE_PASS_2 } item)
            return [reward!];
        GetListRewardIAPPackage(item.infoId, out var content);
        if (content.Count == 0)
            content = GoodsOf(item.infoId);
        return content.Count == 0 ? [reward] : [.. Enumerable.Range(0, Math.Clamp(item.quantity, 0, ClaimRewardHelper.MostAtOnce)).SelectMany(_ => content.ConvertAll(DeepCopy.Of))];
    }

    public static void GetDescriptionIAPPackage(ItemID itemId, out string description) =>
        description = ChapterPackOf(itemId) != null || ProductOf(itemId) != null && itemId is not (ItemID.IAP_PACKAGE_BATTLE_PASS_1 or ItemID.IAP_PACKAGE_BATTLE_PASS_2)
            ? Terms.Get("Item/IAP_TARGET_PACKAGE_Description")
            : Terms.Get("UI/MailPerson");

    /// <summary>The store's product; empty for packages that are given without one.</summary>
    public static string ConvertServerIAPPackageToPackId(ItemID serverPackId) =>
        ChapterPackOf(serverPackId)?.FullPackId
        ?? (serverPackId >= ItemID.IAP_PACKAGE_SHIP_15 && ProductOf(serverPackId) is { } product ? Constant.ProductId(product) : "");

    /// <summary>Both forms in which letters bring it. The packages of the first one hold the item.</summary>
    private static bool IsPass(ItemID id) => id is ItemID.battlePass or ItemID.IAP_PACKAGE_BATTLE_PASS_2;

    /// <summary>Of what the store has as well: the player's own pack of a chapter, and his piggy bank, stay as they are.</summary>
    private static List<WSRewardData> GoodsOf(ItemID package) => package switch
    {
        ItemID.IAP_PACKAGE_ROOKIE_BATTLE_PASS_1 => [new(ItemID.battlePass, 1)],
        ItemID.IAP_PACKAGE_ROOKIE_BATTLE_PASS_2 => [new(ItemID.IAP_PACKAGE_BATTLE_PASS_2, 1)],
        ItemID.IAP_PACKAGE_PIGGY_BANK_2 or ItemID.IAP_PACKAGE_PIGGY_BANK_3 when GameInformation.instance.PiggyBankLevels.Find(level => level.packId == ProductOf(package)) is { } full =>
            [new(ItemID.diamond, full.diamondLimit), new(ItemID.vipPoint, full.vipPoint)],
        _ => ChapterPackOf(package)?.Rewards ?? [],
    };

    private static IPetInfo.PetType? DroneOf(ItemID package) => package switch
    {
        ItemID.IAP_PACKAGE_DRONE_96 => IPetInfo.PetType.Pet_96,
        ItemID.IAP_PACKAGE_DRONE_103 => IPetInfo.PetType.Pet_103,
        ItemID.IAP_PACKAGE_DRONE_104 => IPetInfo.PetType.Pet_104,
        _ => null,
    };

    private static ChapterPackInfo? ChapterPackOf(ItemID package) =>
        package is >= ItemID.IAP_PACKAGE_CHAPTER_PACK_1 and <= ItemID.IAP_PACKAGE_CHAPTER_PACK_40
            ? GameInformation.instance.GetchapterPackInfos().ElementAtOrDefault(package - ItemID.IAP_PACKAGE_CHAPTER_PACK_1)
            : null;

    /// <summary>The end of the product's name. The number 20046 also once was a piggy bank: its product stays, its package is a ship.</summary>
    internal static string? ProductOf(ItemID package) => package switch
    {
        >= ItemID.IAP_PACKAGE_DAILY_OFFER_1 and <= ItemID.IAP_PACKAGE_DAILY_OFFER_8 => $"dailyoffer{package - ItemID.IAP_PACKAGE_DAILY_OFFER_1 + 1}",
        >= ItemID.IAP_PACKAGE_LOGIN_PACK_1 and <= ItemID.IAP_PACKAGE_LOGIN_PACK_3 => $"loginpack{package - ItemID.IAP_PACKAGE_LOGIN_PACK_1 + 1}",
        >= ItemID.IAP_PACKAGE_DIAMOND_PACK_1 and <= ItemID.IAP_PACKAGE_DIAMOND_PACK_6 => $"pack{package - ItemID.IAP_PACKAGE_DIAMOND_PACK_1 + 1}",
        ItemID.IAP_PACKAGE_PIGGY_BANK => "piggybank",
        >= ItemID.IAP_PACKAGE_GAME_OFFER_1 and <= ItemID.IAP_PACKAGE_GAME_OFFER_6 => $"playgameoffer{package - ItemID.IAP_PACKAGE_GAME_OFFER_1 + 1}",
        ItemID.IAP_PACKAGE_BATTLE_PASS or ItemID.IAP_PACKAGE_BATTLE_PASS_1 => "seasonpass",
        ItemID.IAP_PACKAGE_BATTLE_PASS_2 => "seasonpass2",
        >= ItemID.IAP_PACKAGE_WEEKLY_OFFER_1 and <= ItemID.IAP_PACKAGE_WEEKLY_OFFER_8 => $"weeklyoffer{package - ItemID.IAP_PACKAGE_WEEKLY_OFFER_1 + 1}",
        >= ItemID.IAP_PACKAGE_SHIP_15 and <= ItemID.IAP_PACKAGE_PIGGY_BANK_3 => $"piggy.lv{package - ItemID.IAP_PACKAGE_SHIP_15 + 1}a",
        ItemID.IAP_PACKAGE_PREMIUM_CARD => "premium",
        ItemID.IAP_PACKAGE_SUPER_PREMIUM_CARD => "premium.super",
        ItemID.IAP_PACKAGE_ROOKIE_BATTLE_PASS_1 => "rookie.seasonpass",
        ItemID.IAP_PACKAGE_ROOKIE_BATTLE_PASS_2 => "rookie.seasonpass2",
        _ => null,
    };
}
