using System.Globalization;
using System.Net;
using System.Text.Json;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Somebody starts the game once with a wrong clock, or without the operators' values, and then as usual. From then on he has what his twin has, to
/// whom that never happened. Their whole saves are compared: whatever is added to them joins by itself.
/// </summary>
internal sealed class ClocksHunt : Hunt
{
    private enum Web
    {
        Silent,
        Late,
        Awake,
    }

    private const int DaysBefore = 4, DealsOfDay = 15, DealsThere = 6, SecondsToLoad = 20, MostTold = 3;

    /// <summary>With other luck each.</summary>
    private const int Proofs = 3;

    /// <summary>Days that the clock is ahead; below 0 it is behind.</summary>
    private static readonly int[] jumps = [1, 8, 35, 60, 400, -1, -20];

    /// <summary>Days from the right clock on. By the last one everything is over that can come in advance.</summary>
    private static readonly int[] looks = [0, 1, 5, 20, 40];

    /// <summary>Parts of places in the save where nobody misses anything.</summary>
    private static readonly string[] free =
    [
        // Kept for the day on which the clock is right again.
        "daysGivenBack", "eventsLaidAside", "ndedSeasonPass", "earlierSeasons", "endedWeeklyMissions", "tokenRemainEventData", "storageStates", "formerWeek", "formerEnd", "endedNodes", "endedFrame", "endedDays", "endedPrizes", "endedRows",
        // What the player owns is counted in the end, with all letters: a card sends those of its days in advance.
        "_mailBoxData", "_listRewardGenerated", "stackableItemNums", "_playerData.diamond", "_playerData.gold", ".soulStone", "_petShards", "_playerData.vipData", "specialSkillItem", "petDoubleExpItem",
        // Chance has drawn once more.
        "_randomProvider", "_leaderboardData", "superBonusData.rewards", "specialOffers[].packs", "gamePlayOfferAppearAt", "ExchangeData.items[].list", "Fireworks.SlotDatas", "RoadGift.Data", "TreasureLandDatas",
        "VolcanoData.EventMissions", "VolcanoData.list", "VolcanoData.mapLayout", "VolcanoData.drawnAt", "listStage[].List",
        // Numbers and dates by which nothing comes or goes.
        "begunAs", "sessionCount", "lastLostFocusTime", "timeSpentInSecond", "mountUnlockByAdsProgress", "idIAPPackageBoughtRecent", "DateComplete", "uId", "JobId",
        "_listAllBanner[]._startTime", "_listAllBanner[].BannerID", "_listAllBanner[]._expiredDays", "ShipDungeonV3Data.lastRefresh",
        // Something offers itself once more, or later.
        "gameCountLeft", "wasTold", "hadShowed", "canRefreshFree", "gift-shown", "pack-shown", "_seenNews", "seenNodeIds", "_trackFeatureUnlockAnim",
        // A tank, a hold and the keys to a gate that are there sooner.
        "counts.regain", "EventStamina", "STAMINA_EVENT", "ShipPatrolDataV3", "VolcanoData.currentKey", "VolcanoData.timeToRegainMaxKey", "VolcanoData.timeRefreshDiscount",
        // Prizes of the first week have come by letter.
        "NewbieQuest.TotalMilestone[].IsClaimed", "NewbieQuest.daySaveData[].missionDetail[].isClaimedReward",
        // Each season of the fireworks welcomes the player once, and that can have come already.
        "BoostDmg_In_Gameplay_1 +1", "Shield_In_Gameplay +1", "givedFirstReward",
    ];

    /// <summary>Of two that begin by themselves only this is alike: what runs out for a newcomer.</summary>
    private static readonly string[] ofNewcomers =
        ["metaEvent_NewbieQuest", nameof(PlayerData.seasonPassData), nameof(DataManager.nextSeasonPassDate), nameof(PlayerData.newStarterPackData)];

    /// <summary>
    /// Some missions of the first week count on their own day only. A frame that was hired there takes the place of another one.
    /// </summary>
    private static readonly string[] uncounted = [nameof(FrameData.selectedFrame), "NewbieQuest.daySaveData[].missionDetail[].currentValue"];

    /// <summary>Beginnings of names of things of which chance gives the one or the other: they count together.</summary>
    private static readonly string[] alike = ["SoulStone", "Shard", "Pet_", "Equipment", "Consumable"];

    /// <summary>Whose prizes come by letter when their time is over.</summary>
    private static readonly string[] reached = [nameof(SeasonPassData), nameof(MetaEvent_NewbieQuest)];

    private Random random = null!;
    private List<string> errors = [];
    private int divesLeft;

    /// <summary>Null where operators have set nothing.</summary>
    private OperatorsBucket? bucket;

    /// <summary>Makes somebody whose first evening it is; else null.</summary>
    private Action? begin;

    public override string Name => "clocks";

    public override string Help => "a clock that was wrong for one start, or operators' values that did not come: nothing is gone afterwards, and nothing has come twice";

    private static DataManager Save => DataManager.Instance;

    /// <summary>What counts the deals of a day: the bank that saves a share of the diamonds spent, and the first week.</summary>
    private static (string? Bank, bool IsFirstWeek) Counting => (Save.metaEvent_20_Data?.eventId, Save.metaEvent_NewbieQuest?.IsOnHome == true);

    public override IEnumerable<string> Play(int seed)
    {
        random = new(seed);
        errors = [];
        string player = TemporaryPlayer.SetUpDevice(Path.Combine(ProgramFolders.Data, "player"));
        var now = new DateTime(2026, 1, 1, 16, 0, 0, DateTimeKind.Utc).AddDays(random.Next(365));
        // Most are no newcomers, and it is the clock that is wrong.
        int kind = random.Next(8);
        bool isFirst = kind == 0, isCutOff = kind is 1 or 2, isNew = isFirst || random.Next(4) == 0;
        bucket = isCutOff ? new() : null;
        begin = () =>
        {
            var draw = new Random(seed);
            new SceneObject("Player").Add(new SamplePlayer
            {
                map = isNew ? draw.Next(5, 20) : draw.Next(8, 100), weekDays = isFirst ? 0 : isNew ? draw.Next(6) : -1, isRich = !isNew && draw.Next(2) == 0,
                eggs = draw.Next(5), moreDrones = 5, sideStars = draw.Next(4), decks = draw.Next(4), floors = draw.Next(6),
            });
            (Save.playerData.Gold, Save.playerData.Diamond) = (5_000_000, 50_000);
            Save.inventoryData.AddStackableItem(ItemInfo.ItemID.vipPoint, draw.Next(1000));
            bucket?.Fill();
        };
        var (ahead, web, isBuying) = (jumps[random.Next(jumps.Length)], (Web)random.Next(3), random.Next(2) == 0);
        if (isCutOff)
            (ahead, web) = (0, Web.Awake);
        if (isFirst)
        {
            // Nobody has told the date before. Less than that could be a newcomer's break.
            (ahead, web) = (-random.Next(DateTimeHelper.MostDaysToWait + 2, 2000), Web.Silent);
        }
        else
        {
            Visit(player, now, seed, begin);
            begin = null;
            for (int day = 0; day < DaysBefore; day++, now = now.AddDays(1))
                Visit(player, now, seed, LiveOn);
        }
        string story = isCutOff ? $"{now:yyyy-MM-dd}, without the operators' values" : $"{now:yyyy-MM-dd}, {ahead:+#;-#} days{(isFirst ? " on the first evening" : web switch { Web.Late => " until the web told", Web.Awake => " that the web corrected", _ => "" })}";
        SortedDictionary<string, string>? faults = null;
        // Where only chance has made a difference, other luck makes none.
        for (int proof = 0; proof < Proofs && faults is not { Count: 0 }; proof++)
        {
            var found = Compare(player, now, seed + proof, ahead, web, isBuying);
            faults = faults == null ? found : new(faults.Where(fault => found.ContainsKey(fault.Key)).ToDictionary(), StringComparer.Ordinal);
        }
        return faults!.Select(fault => $"{story}: {fault.Key}: {fault.Value}").Concat(errors.Distinct());
    }

    /// <summary>What the player lacks, or has twice, by its place in the save.</summary>
    private SortedDictionary<string, string> Compare(string home, DateTime now, int chance, int ahead, Web web, bool isBuying)
    {
        var faults = new SortedDictionary<string, string>(StringComparer.Ordinal);
        var (player, twin) = (Ledger.Copy(home), Ledger.Copy(home));
        random = new(chance);
        // Yesterday's dives and offers are none of today's.
        divesLeft = ahead < 0 ? 1 : 0;
        List<string> open = [], taken = [];
        (string?, bool) counting = default;
        bool isCounted = true;
        if (ahead > 0 && isBuying)
            Visit(Ledger.Copy(home), now, chance, () => (open, counting) = (Open(isSure: true), Counting));
        bucket?.IsAway = true;
        Visit(player, now, chance, () =>
        {
            begin?.Invoke();
            isCounted = Counting == counting;
            while (open.Count > 0 && taken.Count < DealsThere)
                taken.Add(TakeThere([.. Open(isSure: true).Intersect(open)], isCounted));
        }, ahead, web);
        bucket?.IsAway = false;
        Visit(twin, now, chance, () =>
        {
            begin?.Invoke();
            taken.ForEach(deal => TakeThere([deal], isCounted));
        });
        divesLeft = 1;
        // And when the far day comes.
        foreach (int later in looks.Append(ahead).Where(static day => day >= 0 && day <= looks[^1]).Distinct().Order())
        {
            var found = Look(later);
            // A day can have come early, and is waited for.
            if (found.Count > 0 && later != looks[^1])
            {
                var next = Look(later + 1);
                found = found.Where(fault => next.ContainsKey(fault.Key)).ToDictionary();
            }
            foreach (var (place, words) in found)
                faults.TryAdd(place, $"{words} {(later == 0 ? "at once" : $"after {later} days")}{(taken.Count == 0 ? "" : $", taken: {string.Join(", ", taken.Select(static deal => deal.Split('|')[0]))}")}");
        }
        return faults;

        Dictionary<string, string> Look(int later)
        {
            Possessions his = new(), others = new();
            Visit(player, now.AddDays(later), chance, () => his = Owned());
            Visit(twin, now.AddDays(later), chance, () => others = Owned());
            bool isLast = later == looks[^1];
            string[] left = [.. free, .. taken.Count > 0 ? uncounted : []];
            var found = Differences(player, twin, left, now.AddDays(later).AddHours(DateTimeHelper.BASE_UTC_HOUR_OFFSET));
            if (begin != null)
                found = found.Where(static fault => ofNewcomers.Any(fault.Key.Contains)).ToDictionary();
            else if (isLast && Changes(his.Since(others)) is { Count: > 0 } changes)
                found["the purse"] = string.Join(", ", changes);
            return found;
        }
    }

    private static List<string> Changes(string purse) =>
    [
        .. purse.Split(", ", StringSplitOptions.RemoveEmptyEntries).Where(static change => !free.Any(change.Contains))
            .GroupBy(static change => Array.Find(alike, change.StartsWith) ?? change.Split(' ')[0])
            .Where(static kind => kind.Sum(static change => int.Parse(change.Split(' ')[1], CultureInfo.InvariantCulture)) != 0).SelectMany(static kind => kind),
    ];

    /// <summary>A day on which a bit of everything happens.</summary>
    private void LiveOn()
    {
        foreach (var record in Save.ActiveEvents.Where(_ => random.Next(4) == 0).ToList())
            ReachedPrizes.Reach(record);
        for (int i = 0; i < DealsOfDay; i++)
            Take(Open());
        Save.playerData.UpdatePiggyBalance(random.Next(30), isSeen: true);
        // Whoever leaves nothing behind needs no letter with it.
        while (Save.EventRecords.SelectMany(record => record.Prizes).Concat(Ledger.Sources.Where(source => reached.Contains(source.Name)).SelectMany(source => source.All())).Any(prize => prize.IsFree && prize.Take() != null))
        {
        }
    }

    /// <param name="ahead">Days of the clock.</param>
    private void Visit(string folder, DateTime now, int chance, Action act, int ahead = 0, Web web = Web.Awake)
    {
        Environment.SetEnvironmentVariable(ProgramFolders.DataVariable, folder);
        var sites = new Sites(now) { IsAwake = web == Web.Awake, IsSilent = web == Web.Silent };
        using var client = new DateClient(sites);
        using var world = new World(chance);
        world.Set(client);
        world.Clock.Trusted = () => now.AddDays(ahead).AddSeconds(world.Clock.RealNow);
        world.Clock.Device = () => world.Clock.Trusted().ToLocalTime();
        DateTimeHelper.Instance.FollowsWeb = true;
        bucket?.Serve(world, folder);
        var hand = new Hand(world);
        world.Routines.Start(ApplicationManager.instance.StartServices());
        hand.Until(static () => ApplicationManager.instance.isInited, SecondsToLoad);
        hand.Wait(0.2f);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Until(static () => !SceneLoader.Instance.isLoading, SecondsToLoad);
        Homecomer.LeaveAll(world);
        act();
        if (web == Web.Late)
        {
            sites.Wake();
            hand.Until(static () => DateTimeHelper.Instance.IsDateKnown == true, SecondsToLoad);
            hand.Wait(0.2f);
        }
        // Whoever looks at everything finds goods that are laid out then.
        _ = (Open(), BattleMode.Of(GamePlayMode.ShipDungeon).Offer);
        ShipDungeonV2Storage.Instance.Data.TodayAttempt *= divesLeft;
        // Those that renew themselves do so with the first visit after their end, whenever that is.
        Save.cashShopData.specialPacks.ForEach(static pack => pack.isSubscribed = false);
        DataManager.Save(saveInBackground: false, forceSave: true);
        errors.AddRange(world.Log.Errors.Where(static error => !error.Contains("The remote configuration cannot be fetched")));
    }

    /// <summary>Letters are opened, before they are too old.</summary>
    private static Possessions Owned()
    {
        foreach (var letter in Save.mailBoxData.listMails.ToList())
            Save.mailBoxData.ClaimAndRemove(letter);
        return Possessions.Now([]);
    }

    /// <summary>With what they take and bring: others of the same name can lie there on another day.</summary>
    /// <param name="isSure">Without those that chance decides.</param>
    private static List<string> Open(bool isSure = false) => [.. Ledger.Sources.SelectMany(source => source.All()).Where(deal => deal is { IsOpen: true, Missing: null } && !(isSure && (deal.Draw != null || deal.Goods.Exists(good => $"{good}".StartsWith("Random", StringComparison.Ordinal)))))
        .Select(deal => $"{deal}|{string.Join(',', deal.Price)}|{string.Join(',', deal.Goods)}")];

    private string Take(List<string> deals)
    {
        if (deals.Count == 0)
            return "";
        // There are hundreds of some kinds.
        var kinds = deals.GroupBy(deal => deal.Split('|', '/')[0]).ToList();
        var kind = kinds[random.Next(kinds.Count)].ToList();
        string chosen = kind[random.Next(kind.Count)];
        // The same luck for both.
        World.Current.Random = new(chosen.Length);
        Ledger.Sources.Select(source => source.Find(chosen.Split('|')[0])).FirstOrDefault(deal => deal != null)?.Take();
        return chosen;
    }

    /// <param name="isCounted">False where another bank or no first week runs: the deal would fill that one for the player and this one for his twin, so it fills none.</param>
    private string TakeThere(List<string> deals, bool isCounted)
    {
        var saved = (Save.playerData.listPiggySpent ?? []).ConvertAll(DeepCopy.Of);
        var missions = (Save.metaEvent_NewbieQuest?.daySaveData ?? []).SelectMany(static day => day.missionDetail).Select(static mission => (Mission: mission, mission.currentValue)).ToList();
        string deal = Take(deals);
        if (isCounted)
            return deal;
        Save.playerData.listPiggySpent = saved;
        missions.ForEach(static before => before.Mission.currentValue = before.currentValue);
        return deal;
    }

    private static Dictionary<string, string> Differences(string player, string twin, string[] left, DateTime now)
    {
        var found = new Dictionary<string, string>();
        var (his, others) = (Read(player, now), Read(twin, now));
        foreach (string place in his.Concat(others).Select(static values => values.Key).Distinct().Where(place => !left.Any(place.Contains)))
        {
            var (more, less) = (Without(his[place], others[place]), Without(others[place], his[place]));
            bool isPay = place.EndsWith(nameof(NavyRankData.lastReceiveWeeklyRewardTime), StringComparison.Ordinal);
            if (more.Count + less.Count == 0 || more.Count == less.Count && more.Zip(less).All(pair => AreClose(pair.First, pair.Second, isPay)))
                continue;
            // One line tells enough of a record.
            string thing = place.Split("[]")[0];
            found.TryAdd(thing, $"{place[thing.Length..].TrimStart('[', ']', '.')} {TextOf(more)} instead of {TextOf(less)}".TrimStart());
        }
        return found;

        static List<string> Without(IEnumerable<string> values, IEnumerable<string> others)
        {
            List<string> left = [.. values];
            foreach (string value in others)
                left.Remove(value);
            return [.. left.Order(StringComparer.Ordinal)];
        }

        static string TextOf(List<string> values) => values.Count == 0 ? "nothing" : string.Join(", ", values.Take(MostTold));

        // A day can have come early, and of all that is past only the pay of a week asks how long ago that was.
        bool AreClose(string one, string other, bool isPay) =>
            DateOf(one) is { } first && DateOf(other) is { } second && ((first - second).Duration() <= TimeSpan.FromDays(1) || !isPay && first <= now && second <= now);
    }

    private static DateTime? DateOf(string value) => DateTime.TryParseExact(value, "MM/dd/yyyy HH:mm:ss", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date) ? date : null;

    /// <summary>All values of a save by their places, but for those that stand for nothing. The order of a list tells nothing.</summary>
    private static ILookup<string, string> Read(string folder, DateTime now)
    {
        var values = new List<(string Place, string Value)>();
        foreach (string file in Directory.GetFiles(folder, "*.dat", SearchOption.AllDirectories))
        {
            using var text = JsonDocument.Parse(SaveFile.Unpack(File.ReadAllBytes(file)));
            string name = Path.GetFileNameWithoutExtension(file);
            Add(name.StartsWith("PlayerInfo", StringComparison.Ordinal) ? "" : name, text.RootElement);
        }
        // They lie elsewhere, and mean nothing without the event.
        if (!values.Exists(static value => value.Place.StartsWith(nameof(DataManager.metaEvent_20_Data), StringComparison.Ordinal)))
            values.RemoveAll(static value => value.Place.Contains(nameof(PlayerData.piggyLevelIndex)) || value.Place.Contains(nameof(PlayerData.listPiggySpent)));
        return values.ToLookup(value => value.Place, value => value.Value);

        void Add(string place, JsonElement part)
        {
            if (part.ValueKind == JsonValueKind.Array)
            {
                foreach (var one in part.EnumerateArray())
                    Add($"{place}[]", one);
            }
            // Nobody sees an event that does not run.
            else if (part.ValueKind == JsonValueKind.Object && !(Time(part, nameof(IEventData.timeToActive)) > now) && !(Time(part, nameof(IEventData.timeToInActive)) <= now))
            {
                foreach (var field in part.EnumerateObject())
                    Add(place == "" ? field.Name : $"{place}.{field.Name}", field.Value);
            }
            else if (part.ValueKind != JsonValueKind.Object && part.ToString() is not ("" or "0" or "False") and var value)
                values.Add((place, value));
        }

        static DateTime? Time(JsonElement part, string name) => part.TryGetProperty(name, out var date) ? DateOf(date.GetString()!) : null;
    }

    /// <summary>They tell the date, at once or later, or do not answer.</summary>
    private sealed class Sites(DateTime date) : HttpMessageHandler
    {
        private readonly TaskCompletionSource awake = new();

        public bool IsSilent { get; init; }

        public bool IsAwake
        {
            init
            {
                if (value)
                    Wake();
            }
        }

        public void Wake() => awake.TrySetResult();

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            if (IsSilent)
                return new(HttpStatusCode.ServiceUnavailable);
            await awake.Task.WaitAsync(cancellationToken);
            var reply = new HttpResponseMessage(HttpStatusCode.OK);
            reply.Headers.Date = date;
            return reply;
        }
    }
}
