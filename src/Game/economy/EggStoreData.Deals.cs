namespace Cindertide.Game;

// What comes out of eggs, in their time and before it, and what is paid for their time and their room.
public partial class EggStoreData : IDeals
{
    private const int Milestone = 3;

    private static readonly ResourceLogParams opening = new("time-chest", "null", "open-time-chest", "null");

    private static TimeBoxConfig Config => DOTimeBoxConfig.Instance.GetConfig();

    /// <summary>Openings with the season's perk that are left now.</summary>
    public static int LeftOfPerk => HasPerk ? FreeOffers.EggOfPerk.Left : 0;

    public static bool HasPerk => DataManager.Instance.playerData.HasPerk(ItemInfo.ItemID.EggHatchPerk);

    /// <summary>In diamonds, for seconds of hatching.</summary>
    public static int PriceOf(int seconds) => PriceOf(seconds, MetaEvent_13_Data.Share);

    private static int PriceOf(int seconds, decimal share) => (int)Math.Ceiling(share * Math.Max(seconds, 0) / (decimal)GameInformation.instance.timeFor1Diamond);

    /// <summary>An egg that has hatched.</summary>
    public static Deal Open(EggSlotData nest) => Opening("egg-open", nest, 0, () => nest.status == EggStatus.Hatched ? 1 : 0);

    /// <summary>Any other one, also where it has found no nest: the time that it still needs is paid in diamonds.</summary>
    public static Deal OpenNow(EggSlotData nest) => Opening("time_box_open_now", nest, PriceOf(nest.SecondsLeft), () => IsShut(nest) ? 1 : 0);

    /// <summary>The same with one of the openings that the season's perk gives.</summary>
    public static Deal OpenWithPerk(EggSlotData nest) => Opening("egg-open-perk", nest, 0, () => IsShut(nest) ? LeftOfPerk : 0, () =>
    {
        FreeOffers.EggOfPerk.Use();
        ApplicationManager.LogEvent("instant_hatch", ("player_lv", DataManager.Instance.playerData.level), ("egg_type", nest.egg));
    });

    /// <summary>That egg and all that can be opened like it for nothing: those that have hatched, or as many others as the season's perk opens, the longest first.</summary>
    public List<Deal> AllLike(EggSlotData nest) => nest.status == EggStatus.Hatched
        ? slots.FindAll(other => other.status == EggStatus.Hatched).ConvertAll(Open)
        : [.. slots.Where(IsShut).OrderByDescending(other => other == nest).ThenByDescending(other => other.SecondsLeft).Take(LeftOfPerk).Select(OpenWithPerk)];

    /// <summary>Some times a day a hatching is shorter.</summary>
    public static Deal Skip(EggSlotData nest) => new("egg-skip", NameOf(nest))
    {
        Changes = [new("EggDetail/HourSooner", () => nest.SecondsLeft, Math.Max(nest.SecondsLeft - Config.skipTimeInSeconds, 0)) { Flows = true }],
        Left = () => nest is { status: EggStatus.Hatching, SecondsLeft: > 0 } ? FreeOffers.EggSkip.Left : 0,
        Mark = () =>
        {
            FreeOffers.EggSkip.Use();
            nest.endTime = nest.endTime.AddSeconds(-Config.skipTimeInSeconds);
            nest.CheckTime();
        },
        Film = FreeOffers.EggSkip.Placement,
    };

    /// <summary>The egg is gone with all that is in it, and its nest is free.</summary>
    /// <param name="isFree">Now and then; else it costs diamonds.</param>
    public static Deal Remove(EggSlotData nest, bool isFree) => new(isFree ? "egg-removal" : "time_box_remove", NameOf(nest))
    {
        Price = isFree ? [] : [new(ItemInfo.ItemID.diamond, GameInformation.instance.destroyEggPrice)],
        Changes = [new("EggDetail/ThrowAwayAsk", () => nest.status == EggStatus.Empty ? 0 : 1, 0)],
        StandsOn = () => nest.egg,
        Left = () => nest.status == EggStatus.Empty || isFree && !FreeOffers.EggRemoval.IsOpen ? 0 : 1,
        Next = isFree ? () => FreeOffers.EggRemoval.Next : null,
        Mark = () =>
        {
            if (isFree)
                FreeOffers.EggRemoval.Use();
            nest.ResetData();
            ApplicationManager.LogEvent("remove_egg", ("pay_type", isFree ? "ads" : "diamond"));
        },
        Film = isFree ? FreeOffers.EggRemoval.Placement : null,
        Log = new("time_box", "null", "remove_egg", "null"),
    };

    /// <summary>Room for one more egg to hatch, for some days.</summary>
    public Deal Hire => new("hire_opener")
    {
        Price = [new(ItemInfo.ItemID.diamond, Config.diamondHireSlot)],
        Changes = [new("UI/TimedBoxSlot", () => maxNumberOfHatchingEgg, maxNumberOfHatchingEgg + 1)],
        Left = () => IsActiveExtraSource(ESOURCE_INCREASE_SLOT.HIRE_SLOT) ? 0 : 1,
        Next = () => DateTimeHelper.Instance.ShownEnd(HiredUntil),
        Mark = () =>
        {
            startHireSlotTime = Now;
            DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.HireBoxOpener, 1);
        },
        Log = new("time_box", "null", "hire_slot", "null"),
    };

    static IEnumerable<Deal> IDeals.All()
    {
        var store = DataManager.Instance.inventoryData.eggStoreData;
        return
        [
            store.Hire,
            .. store.slots.Where(nest => nest.status != EggStatus.Empty)
                .SelectMany(nest => (Deal[])[Open(nest), OpenNow(nest), OpenWithPerk(nest), Skip(nest), Remove(nest, isFree: true), Remove(nest, isFree: false)]),
            .. Eggs.SelectMany(egg => (Deal[])[OpenNow(Homeless(egg.id)), OpenWithPerk(Homeless(egg.id))]),
        ];
    }

    static void IDeals.Prepare()
    {
        var save = DataManager.Instance;
        save.playerData.seasonPassData.paid = true;
        save.playerData.UnlockPerk(ItemInfo.ItemID.EggHatchPerk);
        var store = save.inventoryData.eggStoreData;
        (store.slot1, store.slot2, store.slot3) = (new() { status = EggStatus.Hatched, egg = ItemInfo.ItemID.silverEgg }, Homeless(ItemInfo.ItemID.goldEgg), Homeless(ItemInfo.ItemID.MagicalEgg));
        store.HatchEgg(1);
    }

    /// <summary>An egg for which there is no nest.</summary>
    public static EggSlotData Homeless(ItemInfo.ItemID egg) => new() { status = EggStatus.NewEgg, egg = egg };

    private static Deal Opening(string kind, EggSlotData nest, int price, Func<int> left, Action? use = null) => new(kind, NameOf(nest))
    {
        Price = [new(ItemInfo.ItemID.diamond, price)],
        PriceBefore = price > 0 && PriceOf(nest.SecondsLeft, share: 1) is var usual && price < usual ? [new(ItemInfo.ItemID.diamond, usual)] : null,
        Goods = AllOf(nest.egg),
        StandsOn = () => nest.egg,
        Draw = () => UtilitiesForWebserviceOffline.CreateRewardsWhenOpenEgg(nest.egg),
        Left = left,
        Mark = () =>
        {
            use?.Invoke();
            nest.ResetData();
            DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.OpenEgg, 1);
            if (++CountAdjustStorage.Instance.Data.countEggHatching == Milestone)
                ApplicationManager.LogEvent($"egg_hatching_{Milestone}");
            ApplicationManager.LogEvent("egg_hatching_complete", ("egg_type", nest.egg.ToString()), ("price", price));
        },
        Log = opening,
    };

    /// <summary>An egg lies there and is not ready.</summary>
    private static bool IsShut(EggSlotData nest) => nest.status is EggStatus.NewEgg or EggStatus.Hatching;

    /// <summary>"goldEgg 2" lies in the second nest.</summary>
    private static string NameOf(EggSlotData nest) =>
        DataManager.Instance.inventoryData.eggStoreData.slots.IndexOf(nest) is >= 0 and var place ? FormattableString.Invariant($"{nest.egg} {place + 1}") : nest.egg.ToString();

    private static List<WSRewardData> AllOf(ItemInfo.ItemID egg) =>
        [.. (GameInformation.instance.listResourceInfo.GetTimeBoxDesign(egg)?.pool ?? []).SelectMany(pool => pool.rewards).Select(entry => entry.GetCurrentReward())];

    private static IEnumerable<EggInfo> Eggs => Enum.GetValues<ItemInfo.ItemID>().Where(ItemInfo.IsItemTimeEggChest).Distinct().Select(GameInformation.instance.GetEggInfo).OfType<EggInfo>();
}
