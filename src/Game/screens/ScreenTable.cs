namespace Cindertide.Game;

/// <summary>Every place that the home scene can be sent to. A new screen is its template, its class and a row here.</summary>
public static class ScreenTable
{
    // Places of one screen, which is told which of them is meant; see IScreenPlaces.
    private static readonly ScreenRow hangar = new("screens/hangar", Feature: static _ => new HangarNotices());
    private static readonly ScreenRow shop = new("screens/shop", UnlockFeatureType.Banner, static save => save.shopData, "shop");
    private static readonly ScreenRow league = new("screens/league", UnlockFeatureType.League, static save => save.leaderboardDataV2);
    private static readonly ScreenRow dungeon = new("screens/ship-dungeon", UnlockFeatureType.Dungeon);
    private static readonly ScreenRow hunts = new("screens/hunts", UnlockFeatureType.Treasure_hunt, static save => save.treasureHuntV2Data, "TreasureHunt");
    private static readonly ScreenRow nests = new("screens/egg-nest", Feature: static save => save.inventoryData.eggStoreData, ReportedAs: "Timed_box");

    private static readonly Dictionary<ScreenID, ScreenRow> rows = new()
    {
        [ScreenID.Home] = new("screens/home", Feature: static _ => new HomeNotices()),

        // The squad.
        [ScreenID.PombrelDetail] = hangar,
        [ScreenID.PombrelDetailSkill] = hangar,
        [ScreenID.PombrelDetailEquipment] = hangar with { Gate = UnlockFeatureType.Gear },
        [ScreenID.PetList] = hangar,
        [ScreenID.Glimmerdex] = new("screens/drone-book"),

        // Ways to fly.
        [ScreenID.StoryMode] = new("screens/story", Feature: static save => save.storyModeData),
        [ScreenID.Modes] = new("screens/modes", UnlockFeatureType.League, static _ => new ModeNotices()),
        [ScreenID.LeaderboardLeague] = league,
        [ScreenID.LeaderboardFriend] = league,
        [ScreenID.Dungeon] = new("screens/tower", UnlockFeatureType.Tower_of_trial),
        [ScreenID.ShipDungeonV2] = dungeon,
        [ScreenID.ShipDungeonV2EvolveScreen] = dungeon,
        [ScreenID.Wreck] = new("screens/wreck", UnlockFeatureType.Dungeon),

        // What to do.
        [ScreenID.Mission] = new("screens/missions", UnlockFeatureType.Starter_mission, static save => new MissionNotices(save), "Mission_Popup"),
        [ScreenID.FirstWeek] = new("screens/first-week", UnlockFeatureType.Starter_mission, static save => save.metaEvent_NewbieQuest, "Starter_mission"),
        [ScreenID.BattlePass] = new("screens/season", UnlockFeatureType.Battle_pass, static save => save.playerData.seasonPassData, "Battle_pass"),
        [ScreenID.ShipPatrol] = new("screens/hunts", UnlockFeatureType.Patrol, static _ => ShipPatrolStorage.Instance.Data, "Patrol"),
        [ScreenID.TreasureHunt] = hunts,
        [ScreenID.TreasureHuntEvolveScreen] = hunts,
        [ScreenID.ShipHunts] = new("screens/ship-hunts", UnlockFeatureType.Treasure_hunt, static save => save.treasureHuntData),
        [ScreenID.TimeBox] = nests,
        [ScreenID.TimeboxSlotDetail] = nests,

        // Events.
        [ScreenID.Events] = new("screens/events", UnlockFeatureType.Event, static save => new EventNotices(save)),
        [ScreenID.Fireworks] = new("screens/fireworks", UnlockFeatureType.Event, static save => save.metaEvent_Fireworks),
        [ScreenID.FortuneTree] = new("screens/fortune-tree", UnlockFeatureType.Fortune_tree, static save => save.metaEvent_RoadGift),
        [ScreenID.GreatWheel] = new("screens/great-wheel", UnlockFeatureType.Great_wheel, static save => save.metaEvent_GachWheel),
        [ScreenID.SubmarineVolcano] = new("screens/forge", UnlockFeatureType.Event_SubmarineVolcano, static save => save.SubmarineVolcanoData),
        [ScreenID.Expedition] = new("screens/expedition", UnlockFeatureType.Event, static save => save.eventExpeditionaryData),
        [ScreenID.Relay] = new("screens/relay", UnlockFeatureType.Event, static save => save.EventOf(IEventData.Type.DungeonEvent_01)),

        // What to get.
        [ScreenID.Mail] = new("screens/mail", Feature: static save => save.mailBoxData),
        [ScreenID.StarterPack] = new("popups/offer-starter", UnlockFeatureType.Special_offer_icon, static save => save.playerData.newStarterPackData),
        [ScreenID.ShipOffer] = new("popups/offer-growth", Feature: static _ => ShipOffers.Now),
        [ScreenID.Offers] = new("popups/offers", UnlockFeatureType.Special_offer_icon, static save => save.specialOfferPackData),
        [ScreenID.Premium] = new("screens/premium-cards", UnlockFeatureType.Monthly_card_icon, static save => save.PremiumCardData, "Monthly_card"),
        [ScreenID.DailyGift] = new("screens/missions", UnlockFeatureType.Popup_login_reward, static save => save.dailyLoginRewardData, "Login_reward"),
        [ScreenID.LuckyWheel] = new("screens/lucky-wheel", UnlockFeatureType.Lucky_wheel, static save => save.luckyWheelData),
        [ScreenID.PiggyBank] = new("screens/piggy-bank", UnlockFeatureType.Piggy_icon, static save => save.metaEvent_20_Data),
        [ScreenID.SmallPiggy] = new("screens/piggy-bank", UnlockFeatureType.Piggy_icon, static _ => MetaEvent_PiggyBank_Stage.Shown.FirstOrDefault()),
        [ScreenID.Vip] = new("screens/vip", Feature: static save => save.playerData.vipData),
        [ScreenID.Settings] = new("popups/settings", Feature: static _ => new SettingsNotices()),

        [ScreenID.Kiln] = new("screens/kiln", UnlockFeatureType.Kiln, static save => save.GachaData),
        [ScreenID.CashShop] = shop,
        [ScreenID.ShopDiamond] = shop,
        [ScreenID.ShopGold] = shop,
        [ScreenID.ShopSoulstone] = shop,
        [ScreenID.ShopPet] = shop,
        [ScreenID.ShopEquipment] = shop,
        [ScreenID.ShopCommonEgg] = shop,
        [ScreenID.ShopCommonChest] = shop,
        [ScreenID.ShopShipShard] = shop,
        [ScreenID.ShopShipShardFromStoryMode] = shop,
        [ScreenID.ShopShipShardEvolveScreen] = shop,
        [ScreenID.ShopSoulStoneEvolveScreen] = shop,
    };

    /// <summary>When something that stands behind a way from home comes or goes next, as an event or an offer does, or is ready; the end of all days for never.</summary>
    public static DateTime NextTurn => rows.Values.Distinct().SelectMany(static row => new[] { row.Ends, row.Next }).OfType<DateTime>().Append(DataManager.Instance.nextTurnOfEvents)
        .Where(static turn => turn > DateTimeHelper.Instance.GetTimeNow()).DefaultIfEmpty(DateTime.MaxValue).Min();

    public static IEnumerable<string> Templates => rows.Values.Select(row => row.Template).Distinct();

    /// <summary>Null for an id that leads nowhere.</summary>
    public static ScreenRow? Of(ScreenID id) => rows.GetValueOrDefault(id);

    /// <summary>Null for a screen that has none, and for home.</summary>
    public static ScreenID? IdOf(ScreenRow? row) => row != null && rows.FirstOrDefault(entry => entry.Value.Template == row.Template) is { Value: not null } found ? found.Key : null;

    /// <summary>Some screens have no id: only one place leads there.</summary>
    public static ScreenRow Of(string template) => rows.Values.FirstOrDefault(row => row.Template == template) ?? new(template);
}
