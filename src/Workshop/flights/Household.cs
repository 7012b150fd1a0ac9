using Cindertide.Engine;
using Cindertide.Game;
using Cindertide.Game.Drovemark;

namespace Cindertide.Workshop;

/// <summary>
/// What a player does at home besides growing ships and drones: takes all that is free, opens what has come, wears the best gear,
/// and buys what is cheap for a full purse. It goes by the deals of the features, so a new feature joins by itself.
/// </summary>
internal sealed class Household(Accounts accounts, Habits habits)
{
    private const int DaysOfWeek = 7;

    /// <summary>Of the gold in the purse: for so little nobody waits.</summary>
    private const float CheapShare = 0.3f;

    /// <summary>For returns in battle.</summary>
    private const int DiamondsToKeep = 100;

    private const int DaysToWaitForKiln = 3;
    private const string Kiln = nameof(ScreenID.Kiln);

    /// <summary>How often something is tried in one visit: some things come back at once.</summary>
    private const int MostOfOne = 12;

    /// <summary>Free, but it is opened with others, throws something away, has a show of its own, or is done once in a life.</summary>
    private static readonly string[] unwanted = ["free-egg", "chest-held", "chest-free", "egg-open", "egg-open-perk", "egg-removal", "time_box_remove", "change_username",
        "region_reset", "tower_reset", "frame-hire", "frame-buy", "fireworks-board", "ship-joins", "ship-summon", "daily_refresh"];

    /// <summary>Their price is the thing itself, or what is good for nothing else.</summary>
    private static readonly string[] opened = ["drone-summon", "drone-wish", "ship-stones", "ship-call", "egg-points", "fireworks"];

    /// <summary>Each day another one comes first: chests and the kiln, which take most diamonds, have three days each.</summary>
    private static readonly string[] bought = ["ship-skill", "kiln", "gear-level", "daily-shop", "chest", "ship-level"];

    /// <summary>One button takes all that waits.</summary>
    private static readonly string[] takenTogether = ["mail", "hunt", "season-step", "achievement"];

    /// <summary>Their screens ask how many.</summary>
    private static readonly string[] counted = ["drone-wish"];

    private static readonly ItemInfo.ItemID[] crystals = [ItemInfo.ItemID.Shard_Fire, ItemInfo.ItemID.Shard_Water, ItemInfo.ItemID.Shard_Wood];

    private static readonly string[] growth = ["ship-level", "ship-skill", "ship-star", "gear-level"];

    /// <summary>What they hold comes by itself: missions pay when they are done, VIP levels once and then by mail.</summary>
    private static readonly ScreenID[] withoutHands = [ScreenID.Mission, ScreenID.Vip];

    /// <summary>Features whose deals wait behind a door.</summary>
    private static readonly Dictionary<string, ScreenID> doors = new()
    {
        [nameof(MissionData)] = ScreenID.Mission, [nameof(AchievementData)] = ScreenID.Mission, [nameof(SeasonPassData)] = ScreenID.BattlePass,
        [nameof(DailyLoginRewardData)] = ScreenID.DailyGift, [nameof(LuckyWheelData)] = ScreenID.LuckyWheel, [nameof(ShipPatrolData)] = ScreenID.ShipPatrol,
        [nameof(VipData)] = ScreenID.Vip, [nameof(ShopData)] = ScreenID.CashShop, [nameof(ShopChests)] = ScreenID.CashShop, [nameof(StoreGoods)] = ScreenID.CashShop,
        [nameof(FreeOffers)] = ScreenID.CashShop, [nameof(GachaData)] = ScreenID.Kiln, [nameof(MetaEvent_FireworksData)] = ScreenID.Fireworks,
        [nameof(EquipmentItemData)] = ScreenID.PombrelDetailEquipment,
    };

    /// <summary>Those behind doors that ask for the player, while they are there.</summary>
    public static IEnumerable<string> OpenFeatures =>
        doors.Values.Except(withoutHands).Where(door => ScreenTable.Of(door) is { IsOpen: true, IsOnHome: true } && !IsComplete(door)).Select(door => door.ToString());

    /// <summary>Of this morning; later they are not counted.</summary>
    private List<string>? presses;

    private string lastPress = "";

    /// <summary>Presses of each morning that take something, by what they were for. Nobody counts the ways there.</summary>
    private readonly Dictionary<int, List<string>> mornings = [];

    private static DataManager Save => DataManager.Instance;

    /// <summary>Whoever has all steps of a season waits for the next one.</summary>
    private static bool IsComplete(ScreenID door) => door == ScreenID.BattlePass && Save.playerData.seasonPassData is { } pass && pass.currentStep >= pass.maxStep;

    /// <summary>Letters last: they bring what the others send.</summary>
    private static IEnumerable<DealSource> Open => Ledger.Sources.OrderBy(source => source.Name == nameof(MailBoxData))
        .Where(source => !doors.TryGetValue(source.Name, out var door) || MainMenuScreenController.IsOpen(door));

    /// <summary>On a day like most others, from the second week on.</summary>
    public double PressesOfMorning => Ordinary is { } morning ? morning.Count : 0;

    private List<string>? Ordinary => mornings.Where(morning => morning.Key > DaysOfWeek).Select(morning => morning.Value).OrderBy(presses => presses.Count).ToList() is { Count: > 0 } sorted
        ? sorted[sorted.Count / 2] : null;

    /// <param name="isMorning">The day begins: what is taken now is counted.</param>
    public void TakeWhatIsThere(int day, bool isMorning = false)
    {
        presses = isMorning ? mornings[day] = [] : null;
        var nests = Save.inventoryData.eggStoreData;
        nests.ReCalculateHatchTime();
        // As the shop does for who looks in.
        Save.shopData.superBonusData.CheckAndRefreshRewardForNewWeek();
        ChooseFromLetters(day);
        if (MainMenuScreenController.IsOpen(ScreenID.CashShop) && Save.shopData.TakeGifts().Count > 0)
        {
            accounts.Book(day, "shop-gifts");
            habits.Use(nameof(ScreenID.CashShop));
            presses?.Add("shop-gifts");
        }
        OpenTogether("eggs", ScreenID.NONE, () => nests.slots.Find(nest => nest.status == EggStatus.Hatched) is { } ready ? nests.AllLike(ready) : [], day);
        OpenTogether("eggs-of-perk", ScreenID.NONE, () => nests.slots.Find(nest => nest.status is EggStatus.NewEgg or EggStatus.Hatching) is { } egg ? nests.AllLike(egg) : [], day);
        foreach (var source in Open)
        {
            // Several at once before a single one.
            foreach (string name in source.All().Where(IsWelcome).OrderByDescending(deal => deal.Price.Sum(part => part.item?.quantity ?? 0)).Select(deal => deal.ToString()).ToList())
            {
                for (int i = 0; i < MostOfOne && source.Find(name) is { } deal && IsWelcome(deal) && Take(source, deal, day); i++)
                {
                }
            }
        }
        // Of all that has come.
        OpenTogether("chests", ScreenID.CashShop, () => ShopChest.Waiting, day);
        // Its screen asks for the great prize and lets nobody go before.
        if (Save.metaEvent_Fireworks is { IsEventActive: true, isChangedReward: false } fireworks && fireworks.SlotDatas is [{ WishlistRewards.Count: > 1 }, ..])
            fireworks.UseWishList(0);
        while (nests.canHatchEgg)
            nests.StartHatching(nests.slots.FindIndex(nest => nest.status == EggStatus.NewEgg));
        presses = null;
    }

    /// <summary>Those that are home again set out at once.</summary>
    public static void SendHunts()
    {
        var hunt = Save.treasureHuntV2Data;
        if (!MainMenuScreenController.IsOpen(ScreenID.TreasureHunt))
            return;
        foreach (var land in hunt.TreasureLandDatas.Where(land => land.IsOver).ToList())
            hunt.Collect(land).Take();
        foreach (var land in hunt.TreasureLandDatas)
        {
            var team = new HuntTeam(land);
            team.FillUp();
            team.Send();
        }
    }

    public IEnumerable<string> DescribeMornings()
    {
        foreach (int day in mornings.Keys.Where(day => day is 2 or 5 or 10 or 33 or 75 or 110))
        {
            var kinds = mornings[day].GroupBy(press => press).OrderByDescending(of => of.Count()).Select(of => $"{of.Key} {of.Count()}");
            yield return $"morning of day {day}: {mornings[day].Count} presses that take something: {string.Join(", ", kinds)}";
        }
    }

    /// <summary>Where the player may choose, the ship in use gets it. One that has all its stars and levels leaves the choice to what there is least of.</summary>
    public static RewardChoice.Option? Favourite(RewardChoice choice)
    {
        var ship = Save.mountData.currentMountDetail;
        if (ship is { IsMaxLevelEvolution: true, IsMaxLevel: true })
            return choice.Options.MinBy(option => Purse.Of(option.Item));
        ItemInfo.ItemID[] wanted = [ItemInfo.ItemIdFromMountType(ship.mountType), DataHelper.ConvertToShardElementItem(ship.element)];
        return choice.Options.Find(option => wanted.Contains(option.Item));
    }

    /// <summary>As the buttons do that open all.</summary>
    private void OpenTogether(string press, ScreenID door, Func<List<Deal>> waiting, int day)
    {
        if (door != ScreenID.NONE && !MainMenuScreenController.IsOpen(door))
            return;
        for (int i = 0; i < MostOfOne && waiting() is { Count: > 0 } deals; i++)
        {
            Deal.TakeAll(deals);
            presses?.Add(press);
            accounts.Book(day, deals[0].Kind);
            habits.Use(door.ToString());
        }
    }

    private void ChooseFromLetters(int day)
    {
        var box = Save.mailBoxData;
        foreach (var mail in box.listMails.ToList())
        {
            if (mail.Rewards.ToList() is not [var single] || RewardChoice.Of(single) is not { } choice || Favourite(choice) is not { } chosen)
                continue;
            new Deal("choice", mail.id) { Goods = [new(chosen.Item, chosen.Quantity)], Mark = () => box.RemoveMail(mail) }.Take();
            accounts.Book(day, "choice");
            presses?.Add("choice");
        }
    }

    /// <summary>Places that ask for the player at home.</summary>
    public static List<ScreenID> Calls(World world)
    {
        var entries = new List<HomeEntry>();
        world.Root.GetAllInChildren(entries);
        return [.. entries.Where(entry => entry is { Exists: true, Notice: NoticeBadgeType.Red } && entry.Screen != ScreenID.NONE).Select(entry => entry.Screen).Distinct()];
    }

    /// <param name="isShipDone">It can grow no more for now: all gold is free.</param>
    public void Spend(MountDetail ship, int day, bool isShipDone)
    {
        if (MainMenuScreenController.IsOpen(ScreenID.PombrelDetailEquipment))
            ship.WearBest();
        var kinds = bought.Skip(day % bought.Length).Concat(bought.Take(day % bought.Length));
        if (habits.DaysSince(Kiln) >= DaysToWaitForKiln)
            kinds = kinds.Prepend("kiln");
        if (habits.DaysSince(nameof(ScreenID.PombrelDetailEquipment)) >= DaysToWaitForKiln)
            kinds = kinds.Prepend("gear-level");
        kinds = kinds.Append("ship-star");
        foreach (string kind in kinds)
        {
            // Other goods, once there is nothing left to buy among these.
            while (BuyAll(kind) && kind == "daily-shop" && Find("daily_refresh") is ({ } shop, { IsFree: true } change) && Take(shop, change, day))
            {
            }
        }

        // False when there was nothing.
        bool BuyAll(string kind)
        {
            int bought = 0;
            while (bought < MostOfOne && Find(kind) is ({ } source, { } deal) && Take(source, deal, day))
                bought++;
            return bought > 0;
        }

        (DealSource, Deal) Find(string kind) =>
            (from source in Open
             from deal in source.All()
             where deal.Kind == kind && IsFor(deal, ship, isShipDone) && CanSpare(deal, isShipDone) && !IsSavedFor(deal)
             // Of several ships the one whose crystals lie there in heaps.
             orderby deal.Price.Where(part => part.item is { } item && crystals.Contains(item.infoId)).Sum(part => Purse.Of(part.item!.infoId)) descending
             select (source, deal)).FirstOrDefault();
    }

    /// <summary>That is still missing for the cheapest thing that makes the squad stronger, where nothing else is missing.</summary>
    public double GoldToNextUpgrade(MountDetail ship) =>
        (from source in Open
         from deal in source.All()
         where deal.IsOpen && (growth.Contains(deal.Kind) && IsFor(deal, ship, isShipDone: true) || deal.Goods.Exists(good => good.item?.infoId == ItemInfo.ItemID.GenericShipPart))
         let gold = deal.Price.Where(part => part.item?.infoId == ItemInfo.ItemID.gold).Sum(part => (double)part.item!.quantity)
         where gold > 0 && deal.Price.TrueForAll(part => part.item?.infoId == ItemInfo.ItemID.gold || Purse.Holds(part))
         select Math.Max(gold - Save.playerData.gold, 0)).DefaultIfEmpty(double.PositiveInfinity).Min();

    /// <summary>Whoever has not baked for days keeps the diamonds for the kiln.</summary>
    private bool IsSavedFor(Deal deal) => deal.Kind != "kiln" && MainMenuScreenController.IsOpen(ScreenID.Kiln) && habits.DaysSince(Kiln) >= DaysToWaitForKiln
        && deal.Price.Exists(part => part.item?.infoId == ItemInfo.ItemID.diamond);

    /// <summary>Ten rockets cost less than ten times one: they are waited for until the last day.</summary>
    private static bool IsWelcome(Deal deal) => deal.IsOpen && deal.Missing == null && !unwanted.Contains(deal.Kind) && (deal.IsFree && !deal.IsPaidByMark || opened.Contains(deal.Kind))
        && (deal.Kind != "wheel_refresh" || Save.luckyWheelData.spinLeft == 0)
        && (deal.Kind != "fireworks" || deal.Price[0].item!.quantity > 1 || Save.metaEvent_Fireworks!.timeToInActive - DateTimeHelper.Instance.GetTimeNow() < TimeSpan.FromDays(1))
        && !deal.Goods.Exists(good => deal.Kind == "mail" && RewardChoice.Of(good) != null);

    /// <summary>Skills of the ship in use, and what it wears; when it is done, the others have their turn.</summary>
    private static bool IsFor(Deal deal, MountDetail ship, bool isShipDone) => deal.Kind switch
    {
        "ship-skill" => deal.Id.StartsWith($"{ship.mountType}-", StringComparison.Ordinal),
        "gear-level" => (ship.IsMaxLevelEvolution && ship.WornEquipment.All(piece => piece.IsLevelMax()) ? Save.inventoryData.equipments.Where(piece => piece.IsWorn) : ship.WornEquipment)
            .Any(piece => piece.id.ToString() == deal.Id),
        "ship-level" or "ship-star" => isShipDone && (ship.IsMaxLevelEvolution || deal.Price.TrueForAll(part => IsLeftBy(ship, part))),
        _ => true,
    };

    /// <summary>Parts that fit every ship are for the one in use, and so are the crystals of its next star.</summary>
    private static bool IsLeftBy(MountDetail ship, WSRewardData part) => part.item?.infoId != ItemInfo.ItemID.GenericShipPart
        && (ship.GetShardEvolve().item is not { } crystals || part.item?.infoId != crystals.infoId || Purse.Of(crystals.infoId) - part.item.quantity >= crystals.quantity);

    private static bool CanSpare(Deal deal, bool isShipDone)
    {
        if (!deal.IsOpen || deal.Missing != null)
            return false;
        int gold = PriceIn(ItemInfo.ItemID.gold), diamonds = PriceIn(ItemInfo.ItemID.diamond);
        return gold <= Save.playerData.gold * (isShipDone ? 1 : CheapShare) && (diamonds == 0 || diamonds <= Save.playerData.diamond - DiamondsToKeep);

        int PriceIn(ItemInfo.ItemID kind) => deal.Price.Where(part => part.item?.infoId == kind).Sum(part => part.item!.quantity);
    }

    private bool Take(DealSource source, Deal deal, int day)
    {
        if (deal.Take() == null)
            return false;
        if (doors.TryGetValue(source.Name, out var door))
            habits.Use(door.ToString());
        string press = takenTogether.Contains(deal.Kind) ? deal.Kind : deal.ToString();
        bool isSamePress = press == lastPress && (takenTogether.Contains(deal.Kind) || counted.Contains(deal.Kind));
        // What costs gold is no gift.
        if (!isSamePress && !deal.Price.Exists(part => part.item?.infoId == ItemInfo.ItemID.gold))
            presses?.Add(deal.Kind);
        lastPress = press;
        accounts.Book(day, deal.Kind);
        return true;
    }
}
