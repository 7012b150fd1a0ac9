using System.Globalization;
using System.Text.Json.Serialization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One season of a timed event.</summary>
public class EventSeason
{
    /// <summary>From 1; saves remember it.</summary>
    public int Season;

    /// <summary>Days in the server's zone; the last one itself is outside.</summary>
    [Date]
    public string timeStart = "", timeEnd = "";

    // Terms.
    public string AliasTitle = "";
    public string AliasDesc = "";

    /// <summary>The number of the season's board.</summary>
    public int FireworksID;

    // The same, as the operators call it for the fortune tree and the gacha wheel.
    public int TreeID { get => FireworksID; set => FireworksID = value; }

    public int GachaID { get => FireworksID; set => FireworksID = value; }

    [JsonIgnore]
    public DateTime TimeStart => DateTimeUtils.Read(timeStart).Date;

    [JsonIgnore]
    public DateTime TimeEnd => DateTimeUtils.Read(timeEnd).Date;

    public bool Holds(DateTime date) => TimeStart <= date && date < TimeEnd;
}

/// <summary>
/// The seasons of a timed event. They follow each other by a rule for ever, unless the operators send a list of their own;
/// seasons of the past stay known, as saves may still hold one.
/// </summary>
public class EventSeasonTable : DataAsset
{
    [Filled, Date]
    private string firstStart = "";

    /// <summary>Days that a season lasts.</summary>
    [Limits(1, 3650)]
    private int days = 14;

    /// <summary>Days from one start to the next.</summary>
    [Limits(1, 3650)]
    private int every = 28;

    /// <summary>Ships that take turns as the prize of the season; each has a board of its own.</summary>
    private List<IMountInfo.MountType> featured = [];

    /// <summary>How many of them a player can choose from: that of the season, and those that come next.</summary>
    private int choices = 4;

    private string title = "";
    private string about = "";

    /// <summary>Of the operators' boards, without their number.</summary>
    private string remoteLayout = "";

    /// <summary>The file of the built-in board.</summary>
    private string layoutFile = "";

    /// <summary>Null while they send none. An empty one ends the event.</summary>
    private List<EventSeason>? fromOperators;

    public EventSeason? GetSeasonConfigIn(DateTime today) =>
        fromOperators != null ? fromOperators.Find(season => season.Holds(today)) : ByRule(NumberAt(today)) is { } season && season.Holds(today) ? season : null;

    /// <summary>The first one that has not begun.</summary>
    public EventSeason? GetNextSeasonConfigIn(DateTime today)
    {
        if (fromOperators != null)
            return fromOperators.Find(season => season.TimeStart >= today && today < season.TimeEnd);
        var current = ByRule(Math.Max(NumberAt(today), 1));
        return current!.TimeStart >= today ? current : ByRule(current.Season + 1);
    }

    /// <summary>The same, also of a list that holds seasons without a day.</summary>
    public EventSeason? GetNextSeasonConfig(DateTime today) => fromOperators != null ? fromOperators.Find(season => season.TimeStart >= today) : GetNextSeasonConfigIn(today);

    /// <summary>
    /// The season that a player is in: the one that their save knows until it ends, then the one that runs now. Null between two.
    /// </summary>
    public EventSeason? GetOperatingSeason(int saved, DateTime now) =>
        GetSeason(saved) is { } season && season.Holds(now) ? season : GetSeasonConfigIn(now);

    /// <summary>Null for a number that never was.</summary>
    public EventSeason? GetSeason(int season) => fromOperators != null ? fromOperators.Find(known => known.Season == season) : ByRule(season);

    /// <summary>As operators call the board of a season, and the log.</summary>
    public string NameOfBoard(EventSeason season) => remoteLayout + season.FireworksID.ToString("00", CultureInfo.InvariantCulture);

    /// <summary>The board of a season as JSON; null, with an error line, when there is none.</summary>
    public string? GetSeasonTreeConfig(int season)
    {
        if (GetSeason(season) is not { } config)
            return null;
        if (FirebaseInit.GetValueRemoteConfig(NameOfBoard(config)) is { Length: > 0 } remote)
            return remote;
        string file = Path.Combine(World.Current.Get<AssetStore>().Root, "data", layoutFile + ".json");
        if (config.FireworksID < 1 || !File.Exists(file))
        {
            World.Current.Log.Error($"Season {season} of {this} has no board {config.FireworksID}");
            return null;
        }
        string board = File.ReadAllText(file);
        if (featured.Count == 0)
            return board;
        var ships = Enumerable.Range(config.FireworksID - 1, Math.Min(choices, featured.Count)).Select(turn => featured[turn % featured.Count]).ToList();
        return board.Replace("{ship}", $"{(int)ships[0]}").Replace("{stone}", $"{(int)ItemInfo.ItemIdFromMountType(ships[0])}")
            .Replace("{ships}", string.Join('/', ships.Select(ship => $"[{DailyShopOptionalRandom.Type.ShipReward}]:1:1:{(int)ship}")));
    }

    /// <summary>Puts the operators' list in force; seasons that never run are left out. One with no other seasons is none.</summary>
    public void MergeWithRemote(string key)
    {
        var seasons = RemoteTables.Read<List<EventSeason>>(key);
        fromOperators = seasons?.FindAll(season => season.TimeStart < season.TimeEnd) is { } real && (real.Count > 0 || seasons.Count == 0) ? real : null;
    }

    private DateTime First => DateTime.Parse(firstStart, CultureInfo.InvariantCulture);

    private int NumberAt(DateTime date) => (int)Math.Floor((date - First).TotalDays / every) + 1;

    private EventSeason? ByRule(int number)
    {
        if (number < 1)
            return null;
        var start = First.AddDays((number - 1) * every);
        return new()
        {
            Season = number,
            timeStart = start.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture),
            timeEnd = start.AddDays(days).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture),
            FireworksID = (number - 1) % Math.Max(featured.Count, 1) + 1,
            AliasTitle = title,
            AliasDesc = about,
        };
    }
}

public partial class GameInformation
{
    public EventSeasonTable EventFireworksSeasonConfig => Assets.Load<EventSeasonTable>("DataObject/Seasons/Fireworks")!;

    public EventSeasonTable MiniFortuneTreeConfig => Assets.Load<EventSeasonTable>("DataObject/Seasons/FortuneTree")!;

    /// <summary>From Wednesday to Sunday, each week.</summary>
    public EventSeasonTable PiggyBankConfig => Assets.Load<EventSeasonTable>("DataObject/Seasons/PiggyBank")!;

    /// <summary>The levels of the piggy bank: those of the operators, if there are any.</summary>
    public List<PiggyConfigData> PiggyBankLevels =>
        RemoteTables.Get<FireBase_MetaEvent_20_Value>(FirebaseRemoteConfigKey.kValueMetaEvent20PiggyBankReworks).piggyConfig is { Count: > 0 } levels
            ? levels
            : Assets.Load<FireBase_MetaEvent_20_Value>("events/piggy")!.piggyConfig;

    /// <summary>The title of the season that the player's tree belongs to.</summary>
    public string GetFortuneTreeTitle() =>
        Terms.Get(MiniFortuneTreeConfig.GetSeason(DataManager.Instance.FortuneTreeOperatingSeason) is { AliasTitle: { Length: > 0 } title } ? title : "Events/RoadGiftEvent_Title");
}
