namespace Cindertide.Game;

/// <summary>All that comes for nothing within limits. Another one is a line here.</summary>
public sealed class FreeOffers : IDeals
{
    /// <summary>Of the shop, and where gold or diamonds are missing.</summary>
    public static readonly FreeOffer Gold = new("gold")
    {
        Gifts = () => FreeDailyData.Of(FreeDailyType.GoldShop), PerSet = () => GoldSet.maxEarnInSet, Pause = () => GoldSet.resetTime,
        Delay = () => Videos.DelayEarnGold, First = () => FirstDelay, Goods = times => Item(ItemInfo.ItemID.gold, times * Videos.goldEarnedPerVideoFinal),
        Placement = "gold", Log = new("home_shop", "null", "ads_gold"),
    };

    public static readonly FreeOffer Diamonds = new("diamond")
    {
        Gifts = () => FreeDailyData.Of(FreeDailyType.DiamondShop), PerSet = () => DiamondSet.maxEarnInSet, Pause = () => DiamondSet.resetTime,
        Delay = () => Videos.DelayEarnDiamond, First = () => FirstDelay, Goods = times => Item(ItemInfo.ItemID.diamond, times * Videos.diamondEarnedPerVideo),
        Placement = "diamond", Log = new("home_shop", "null", "ads_diamond"),
    };

    public static readonly FreeOffer Fuel = new("fuel")
    {
        PerDay = () => Videos.MaxEarnWingPerDay, Delay = () => Videos.DelayEarnWing, First = () => FirstDelay,
        Goods = times => Item(ItemInfo.ItemID.stamina, times * Videos.wingEarnedPerVideo), Placement = "wing", FilmPlace = "buy_wing",
        Log = new("promp-wings", "null", "watch-ads"),
    };

    public static readonly FreeOffer VolcanoFuel = new("volcano-fuel")
    {
        PerDay = () => DataManager.Instance.SubmarineVolcanoData is { isStillActive: true } ? Volcano.maxAdsEarnEnergy : 0, Delay = () => 3,
        Goods = times => Item(ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO, times * Volcano.energyReceivePerAd), Placement = "wing", FilmPlace = "odyssey_stamina", HasMilestones = false,
        Ends = () => DataManager.Instance.SubmarineVolcanoData?.timeToInActive,
        Log = new("submarine-volcano", "null", "watch-ads"),
    };

    public static readonly FreeOffer ExpeditionFuel = new("expedition-fuel")
    {
        PerDay = () => DataManager.Instance.eventExpeditionaryData is { isStillActive: true } ? Expedition.maxAdsEarnEnergy : 0, Delay = () => 3,
        Goods = times => Item(ItemInfo.ItemID.STAMINA_EVENT_EXPEDITION, times * Expedition.energyReceivePerAd), Placement = "wing", FilmPlace = "expedition_stamina", HasMilestones = false,
        Ends = () => DataManager.Instance.eventExpeditionaryData?.timeToInActive,
        Log = new("expedition", "null", "watch-ads"),
    };

    /// <summary>The free pack of tokens, of whichever event.</summary>
    public static readonly FreeOffer EventTokens = new("event-tokens") { Gifts = () => Volcano.maxFreeTokenPerday, PerDay = () => Volcano.maxAdsTokenPerDay };

    public static readonly FreeOffer DroneEgg = Chest("drone-egg", "shop_drone_box", () => Rule.numAddFreeNormalDroneChest, () => Rule.timeChestDroneNormal);

    public static readonly FreeOffer GearChest = Chest("gear-chest", "shop_equipment_chest", () => Rule.numAddFreeNormalEquipmentChest, () => Rule.timeChestEquipmentNormal);

    public static readonly FreeOffer FineDroneEgg = Chest("fine-drone-egg", "shop_drone_box", () => Rule.numAddFreePremimumDroneChest, () => Rule.timeChestDronePremium, isFine: true);

    public static readonly FreeOffer FineGearChest =
        Chest("fine-gear-chest", "shop_equipment_chest", () => Rule.numAddFreePremimumEquipmentChest, () => Rule.timeChestEquipmentPremium, isFine: true);

    public static readonly FreeOffer ShipChest = Chest("ship-chest", "shop_ship_shard", () => Rule.numAddFreeShipShardChest, () => Rule.timeChestShipShard, isFine: true);

    /// <inheritdoc cref="ShopData.FreeEgg"/>
    public static readonly FreeOffer AnyEgg = new("any-egg") { PerSet = () => 1, Pause = () => Shop.freeEggCountdownTime, First = () => 15 * 60 };

    /// <summary>An egg that is thrown away for what is in it.</summary>
    public static readonly FreeOffer EggRemoval = new("egg-removal") { PerDay = () => Videos.maxEggDestroyPerDay, Delay = () => Videos.DelayEggDestroy, Placement = "remove_egg" };

    /// <summary>Takes some of the time that an egg needs.</summary>
    public static readonly FreeOffer EggSkip = new("egg-skip") { PerDay = () => DOTimeBoxConfig.Instance.GetConfig().maxSkipTimePerDay, Placement = "skip_time_time_box" };

    /// <summary>For who has the season's perk: an egg opens that has not hatched.</summary>
    public static readonly FreeOffer EggOfPerk = new("perk-egg")
    {
        PerSet = () => GameInformation.instance.maxTimeInstanceOpenChestPerk, Pause = () => (int)GameInformation.instance.eggHatchPerkDelay,
        Ends = () => DataManager.Instance.nextSeasonPassDate,
    };

    /// <summary>For who has another perk: new goods in the shop of the day.</summary>
    public static readonly FreeOffer ShopRefreshOfPerk = new("perk-shop-refresh") { PerDay = () => GameInformation.instance.dailyShopFreeRefreshCount };

    /// <summary>New goods of the day after each wait, and with them other changes.</summary>
    public static readonly FreeOffer ShopRestock = new("shop-restock") { PerDay = () => (int)Math.Ceiling(86400f / GameInformation.instance.shopInfo.dailyShopInfo.refreshFreeTimeLeft) };

    /// <summary>In the place of diamonds.</summary>
    public static readonly FreeOffer WheelRoll = new("wheel-roll") { PerDay = () => GameInformation.instance.luckyWheelInfo.numberOfFreeRollPerDay };

    /// <summary>Beside the rolls that diamonds pay.</summary>
    public static readonly FreeOffer WheelSpin = new("wheel-spin")
    {
        Gifts = () => FreeDailyData.Of(FreeDailyType.LuckyWheel), PerDay = () => Videos.MaxEarnLuckyWheelPerDay, Delay = () => Videos.DelayEarnLuckyWheel,
        First = () => FirstDelay, Placement = "wheel", FilmPlace = "lucky_wheel",
    };

    public static readonly FreeOffer QuickPatrol = new("quick-patrol")
    {
        Gifts = () => FreeDailyData.Of(FreeDailyType.Patrol), Placement = "quick_claim_patrol",
        PerDay = () => Videos.MaxTimeSpeedUpPatrol + Rule.addQuickPatrolTurn + DataHelper.GetAllQuickClaimPatrolBonus(DataManager.Instance),
    };

    /// <summary>Diamonds for the piggy bank of the event.</summary>
    public static readonly FreeOffer PiggyBank = new("piggy-bank") { PerDay = () => Videos.EnablePiggyRV ? Videos.MaxPiggyAdsPerDay : 0, HasMilestones = false, CountsForMissions = false };

    /// <summary>For all banks that fill with the story's battles.</summary>
    public static readonly FreeOffer PiggyBankOfStages = new("piggy-bank-stages")
    { PerDay = () => Videos.EnablePiggyStageRV ? Videos.MaxPiggyStageAdsPerDay : 0, HasMilestones = false, CountsForMissions = false };

    /// <summary>The chest that a battle can drop. Who opens it says where.</summary>
    public static readonly FreeOffer BattleChest = new("battle-chest")
    { PerDay = () => GamePlayAdditionalRewardData.info!.maxPerDay, Delay = () => GamePlayAdditionalRewardData.info!.delayBetweenEachReward, CountsForMissions = false };

    /// <summary>The gold of a battle, several times.</summary>
    public static readonly FreeOffer MoreGold = new("more-gold")
    { PerDay = () => Videos.MaxCoinDropTimeStoryMode, Placement = "coin_drop_story_mode", HasMilestones = false, CountsForMissions = false };

    /// <summary>The volcano's tokens, twice.</summary>
    public static readonly FreeOffer MoreShells = new("more-shells")
    { PerDay = () => Volcano.maxAdsDoubleMedalPerDay, Placement = "odyssey_thalvane_double_medal", HasMilestones = false, CountsForMissions = false };

    /// <summary>A fallen ship comes back.</summary>
    public static readonly FreeOffer Revive = new("revive")
    {
        PerDay = () => Math.Min(GameInformation.instance.freeAdsRevivePerDay, ReviveHelper.GetCurrentReviveNumByAdsPerDayConfig().maxReviveByAdsPerDay),
        Placement = "revive", CountsForMissions = false,
    };

    private FreeOffers()
    {
    }

    private static VideoAdInfo Videos => GameInformation.instance.videoAdInfo;

    private static ShopInfo Shop => GameInformation.instance.shopInfo;

    private static MapSubmarineVolcanoInfo Volcano => GameInformation.instance.mapSubmarineVolcanoInfo;

    private static MapExpeditionInfo Expedition => GameInformation.instance.mapExpeditionInfo;

    private static RewardRule Rule => RewardAdHelper.GetCurrentRule();

    private static TimeSetInfo GoldSet => RemoteTables.Get<TimeSetInfo>(FirebaseRemoteConfigKey.kGoldTimeSetConfig);

    private static TimeSetInfo DiamondSet => RemoteTables.Get<TimeSetInfo>(FirebaseRemoteConfigKey.kDiamondTimeSetConfig);

    /// <summary>Seconds from the start of the game to its first video.</summary>
    private static int FirstDelay => QvAdsHelper.HasAdverts ? RemoteTables.Read(FirebaseRemoteConfigKey.kDelayFirstViewReward, 120) : 0;

    static IEnumerable<Deal> IDeals.All() => [Gold.Deal(), Diamonds.Deal(), Fuel.Deal(), VolcanoFuel.Deal(), ExpeditionFuel.Deal()];

    static void IDeals.Prepare() => DataManager.Instance.videoAdData.begun = default;

    /// <summary>Operators say whether a new player's first one comes after one wait: usually only a fine one does.</summary>
    private static FreeOffer Chest(string name, string placement, Func<int> perSet, Func<int> pause, bool isFine = false) => new(name)
    {
        PerSet = perSet, Pause = pause, Placement = placement, FilmStart = "egg", HasMilestones = false,
        First = () => (isFine ? Shop.chestPremiumCountdownAtBeginning : Shop.chestCommonCountdownAtBeginning) ? pause() : 0,
    };

    private static List<WSRewardData> Item(ItemInfo.ItemID item, int quantity) => [new(new StackableItemData(item, quantity))];
}

/// <summary>Uses come in sets with a long pause after each, in seconds.</summary>
public class TimeSetInfo
{
    public int maxEarnInSet;
    public int resetTime;
}
