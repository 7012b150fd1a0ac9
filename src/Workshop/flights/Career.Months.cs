using System.Globalization;
using Cindertide.Game;
using Cindertide.Game.Drovemark;

namespace Cindertide.Workshop;

/// <summary>
/// The months after the story. Evenings are as long as before, but the pilot knows all stages by heart: after two weeks their
/// battles are not flown any more, and each brings what those of its kind have brought.
/// </summary>
internal sealed partial class Career
{
    private const int LastDay = 120, DaysOfYear = 365, DaysOfWeek = 7;

    /// <summary>After the story.</summary>
    private const int DaysOfFlight = 14;

    /// <summary>Of the story, besides the sorties: half an hour.</summary>
    private const int BattlesOfEvening = 13;

    private readonly List<Evening> evenings = [];
    private readonly List<GamePlayMode> recalled = [];

    /// <summary>What the last battles of each kind have brought, in the order of <see cref="Accounts.Kinds"/>. First clears do not count.</summary>
    private readonly Dictionary<string, List<int[]>> memory = [];

    /// <summary>Steps of daily missions that a battle has brought at most, by what they count.</summary>
    private readonly Dictionary<MissionInfomation.MissionValueType, int> steadySteps = [];

    private int dayOfVictory = int.MaxValue;

    private bool KnowsAll => Day > (long)dayOfVictory + DaysOfFlight;

    /// <summary>Until the last day. Returns how this time is judged.</summary>
    private List<CareerFigure> LiveOn()
    {
        dayOfVictory = Day;
        int since = Day + 1, stones = StonesLeft, level = Save.playerData.level;
        while (Day < LastDay)
        {
            BeginNextDay();
            var counts = CountMissions();
            int battles = BattlesOfEvening;
            if (!KnowsAll)
            {
                steps.Add(PlayOne());
                battles--;
                foreach (var (type, count) in CountMissions())
                    steadySteps[type] = Math.Max(steadySteps.GetValueOrDefault(type), count - counts.GetValueOrDefault(type));
            }
            battles = BattlesOfEvening - battles + RecallStory(battles);
            household.TakeWhatIsThere(Day);
            LookAround();
            List<string> done = [];
            Upgrade(done, []);
            double away = household.GoldToNextUpgrade(Save.mountData.currentMountDetail) / Math.Max(Usual(Accounts.Battles)[0], 1);
            evenings.Add(new(Day, battles + SortiesOfDay, away, Save.playerData.gold, Wealth, done));
        }
        var ship = Save.mountData.currentMountDetail;
        int days = Day - since + 1;
        double untilComplete = StonesLeft <= 0 ? evenings.Find(evening => evening.Owned.IsShipComplete)?.Day ?? Day : Day + StonesLeft * (double)days / Math.Max(stones - StonesLeft, 1);
        var weeks = evenings.Chunk(DaysOfWeek).Where(week => week.Length == DaysOfWeek).ToList();
        return
        [
            .. Accounts.Kinds.Select(kind => new CareerFigure(
                $"days' income of {kind} are left on day {LastDay}", accounts.DaysUnused(kind, since, SavedFor(ship, kind)), 0, CareerReport.MostDaysUnused)),
            new("tickets of the Super Bonus are left that no gift of a week takes", Save.shopData.superBonusData.ticket, 0,
                GameInformation.instance.shopInfo.superBonusInfo.ticketRequiredForRolling.Sum()),
            new($"features were open for a week and not used{string.Concat(habits.LeftAlone.Select(feature => $" {feature.Key} (day {feature.Value})"))}", habits.LeftAlone.Count, 0, 0),
            new("% of the evenings after the story have an upgrade that is at most two battles away", 100 * evenings.Average(evening => evening.Away <= CareerReport.LongestPatience ? 1 : 0), 90, 100),
            new("weeks after the story without a new ship, star or pilot level", weeks.Zip(weeks.Skip(1)).Count(pair => pair.First[^1].Owned == pair.Second[^1].Owned), 0, 0),
            new("days until the first ship has all its stars, at this pace", untilComplete, 60, 110),
            new("level of the pilot after a year, at this pace", LevelAfterYear(since, level), 60, 100),
            new("presses take what is free on an ordinary morning; the ways there, the mail and new hunts ask for more", household.PressesOfMorning, 0, CareerReport.MostPresses),
        ];
    }

    /// <summary>What its next star will take. Crystals wait for the soul stones of the other ships, too.</summary>
    private static int SavedFor(MountDetail inUse, ItemInfo.ItemID kind) => Save.mountData.listMountDetail
        .Where(ship => ship is { hasSummoned: true, IsMaxLevelEvolution: false } && (ship == inUse || ship.GetShardEvolve().item?.infoId == kind))
        .Select(ship => ship.NextStar.Price.Where(part => part.item?.infoId == kind).Sum(part => part.item!.quantity)).DefaultIfEmpty().Max();

    private static Possession Wealth => new(
        Save.mountData.listMountDetail.Count(ship => ship.hasSummoned), Save.mountData.listMountDetail.Where(ship => ship.hasSummoned).Sum(ship => ship.levelEvolution), Save.playerData.level,
        Save.mountData.listMountDetail.Exists(ship => ship is { hasSummoned: true, IsMaxLevelEvolution: true }));

    /// <summary>That the ship which is nearest to all its stars still lacks.</summary>
    private static int StonesLeft => Save.mountData.listMountDetail.Where(ship => ship.hasSummoned).Min(ship => ship.IsMaxLevelEvolution ? 0 :
        Enumerable.Range(ship.levelEvolution, ship.levelEvolutionMax - ship.levelEvolution).Sum(star => MountData.NumSoulStonesNeedToEvolve(ship.mountType, star)) - ship.SoulStoneCanUseToEvolve());

    /// <summary>By the experience of the days since then.</summary>
    private static double LevelAfterYear(int since, int levelThen)
    {
        var needed = GameInformation.instance.levelUpInfos.levelInfos;
        int level = Save.playerData.level;
        double gained = needed.Skip(levelThen - 1).Take(level - levelThen).Sum(step => (double)step.expNeededToNextLevel) + Save.playerData.exp;
        double more = Save.playerData.exp + gained / (LastDay - since + 1) * (DaysOfYear - LastDay);
        for (; level <= needed.Count && more >= needed[level - 1].expNeededToNextLevel; level++)
            more -= needed[level - 1].expNeededToNextLevel;
        return level;
    }

    private static Dictionary<MissionInfomation.MissionValueType, int> CountMissions() =>
        Save.missionData.dailyMissions.GroupBy(mission => mission.GetMissionInfo()!.type)
            .ToDictionary(of => of.Key, of => of.Max(mission => mission.CountClaimed * mission.GetRealTargetValue() + mission.currentValue));

    /// <summary>As many as there is fuel for. Returns their number.</summary>
    private int RecallStory(int battles)
    {
        var player = Save.playerData;
        player.reCaculateStamina();
        int cost = Story.KnownMap(MapCount - 1).staminaCost, count = Math.Min(battles, player.staminaInfo.stamina / Math.Max(cost, 1));
        player.staminaInfo.stamina -= count * cost;
        Receive(Accounts.Battles, count);
        foreach (var (type, each) in steadySteps)
            Save.missionData.AddValueToOrderedMission(type, each * count);
        accounts.Book(Day, "missions");
        return count;
    }

    private void Recall(GamePlayMode mode)
    {
        recalled.Add(mode);
        habits.Use(mode.ToString());
        Receive($"{Accounts.Battles} {mode}", 1);
    }

    private void Remember(string cause, int[] brought)
    {
        if (!memory.TryGetValue(cause, out var last))
            memory[cause] = last = [];
        last.Add(brought);
        if (last.Count > DaysOfFlight)
            last.RemoveAt(0);
    }

    /// <summary>What a battle of this kind brings.</summary>
    private double[] Usual(string cause) => [.. Accounts.Kinds.Select((_, kind) => memory.TryGetValue(cause, out var last) ? last.Average(battle => battle[kind]) : 0)];

    private void Receive(string cause, int times)
    {
        List<WSRewardData> goods = [.. Usual(cause).Select((each, kind) => new WSRewardData(Accounts.Kinds[kind], (int)Math.Round(Math.Max(each, 0) * times)))];
        new Deal("battle") { Goods = goods }.Take();
        accounts.Book(Day, cause);
    }
}

/// <summary>What shows at the hangar's door.</summary>
internal sealed record Possession(int Ships, int Stars, int Level, bool IsShipComplete);

/// <summary>A day after the story.</summary>
/// <param name="Away">Battles to the next upgrade, after all was spent.</param>
/// <param name="Gold">That was left.</param>
internal sealed record Evening(int Day, int Battles, double Away, int Gold, Possession Owned, List<string> Done)
{
    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"{Day,4}{Battles,4} battles, next upgrade {Away,4:0.0} away{Gold,9} gold, pilot {Owned.Level,3}, {Owned.Ships} ships with {Owned.Stars} stars: {string.Join(", ", Done)}");
}
