using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// When the small events come, and what each of them brings. They follow a rule for ever; what operators send for an event takes the place of its lines.
/// </summary>
public sealed class EventCalendar : DataAsset
{
    private List<Line> events = [];

    public IEnumerable<IEventData.Type> Types => events.Select(line => line.Type).Distinct();

    /// <summary>What runs at this moment of the server's clock; null for nothing.</summary>
    public WSEventData? Find(IEventData.Type type, DateTime now) =>
        events.Where(line => line.Type == type).Select(line => line.At(now)).FirstOrDefault(found => found is not null);

    /// <summary>For tools: the event runs. It begins today if the calendar has none now.</summary>
    public void Begin(IEventData.Type type)
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        DataManager.Instance.InitEventData([Find(type, now) ?? events.First(line => line.Type == type).From(now.Date, number: 0)]);
    }

    /// <summary>What the festival will bring, the next one first.</summary>
    public IEnumerable<(IEventInfo Event, DateTime Start)> Coming(DateTime now) =>
        events.Where(line => line.IsOpen && line.HasMaps && line.At(now) == null).GroupBy(line => line.Type)
            .Select(lines => (Event: GameInformation.instance.GetEventInfo(lines.Key), Start: lines.Min(line => line.StartAfter(now))))
            .Where(next => next.Event?.eventDetailPrefab != null).OrderBy(next => next.Start)!;

    public override IEnumerable<string> Problems()
    {
        foreach (var line in events.Where(line => line.Days < 1 || line.Days > line.ShortestTurn))
            yield return $"{line.Type} lasts {line.Days} days and comes every {line.ShortestTurn}";
        foreach (var type in Types.Except(DataManager.EventTypes))
            yield return $"{type} never begins: DataManager.Events.cs has no row for it";
        foreach (var type in DataManager.FestivalTypes.Except(Types))
            yield return $"{type} never comes: it has no line here";
        foreach (string word in events.SelectMany(line => line.Words).Where(word => !word.All(letter => letter == ' ' || char.IsAsciiLetter(letter))))
            yield return $"{word} has letters that no monster carries";
    }

    private sealed class Line
    {
        private IEventData.Type type;

        /// <summary>The first day, of the server's zone.</summary>
        [Filled, Date]
        private string from = "";

        private int days;

        /// <summary>Days from one start to the next; 0 for the same day of each month.</summary>
        private int every;

        /// <summary>What has to be open to the player.</summary>
        private UnlockFeatureType feature = UnlockFeatureType.Event;

        /// <summary>And so many maps of the story won, or nobody hears of it before it runs.</summary>
        private int maps;

        /// <summary>They take turns. Without any the event goes by its own table.</summary>
        private List<FireBase_Event_Value> settings = [];

        public IEventData.Type Type => type;

        public int Days => days;

        public int ShortestTurn => every > 0 ? every : 28;

        public bool IsOpen => StageUnlockFeatureController.Instance.IsUnlocked(feature);

        public bool HasMaps => DataManager.Instance.storyModeData.currentMap >= maps;

        /// <summary>That players spell.</summary>
        public IEnumerable<string> Words => settings.OfType<FireBase_EventInGame_04_Value>().SelectMany(letters => letters.words.Values.Prepend(letters.wordEvent));

        private DateTime First => DateTime.Parse(from, CultureInfo.InvariantCulture);

        public WSEventData? At(DateTime now)
        {
            int number = NumberAt(now);
            return number < 0 || now >= Start(number).AddDays(days) || !IsOpen ? null : From(Start(number), number);
        }

        /// <param name="number">Whose turn it is.</param>
        public WSEventData From(DateTime start, int number)
        {
            // The date as a number: later ones are greater, as those of the operators have to be.
            string id = start.ToString("yyyyMMdd", CultureInfo.InvariantCulture);
            return new()
            {
                eventType = type,
                eventId = id,
                eventHash = FBUtils.CalculateMD5(id),
                timeStart = Text(start),
                timeExpire = Text(start.AddDays(days)),
                data = settings.Count > 0 ? GameJson.Write<object>(settings[number % settings.Count]) : "",
            };
        }

        public DateTime StartAfter(DateTime now) => Start(Math.Max(NumberAt(now) + 1, 0));

        private DateTime Start(int number) => every > 0 ? First.AddDays(number * every) : First.AddMonths(number);

        /// <summary>Of the last one that has begun, from 0.</summary>
        private int NumberAt(DateTime now)
        {
            if (every > 0)
                return (int)Math.Floor((now - First).TotalDays / every);
            int months = (now.Year - First.Year) * 12 + now.Month - First.Month;
            return now < Start(months) ? months - 1 : months;
        }

        private static string Text(DateTime day) => day.ToString("yyyy-MM-ddTHH:mm:ssZ", CultureInfo.InvariantCulture);
    }
}

public partial class GameInformation
{
    public EventCalendar Festival => Assets.Load<EventCalendar>("DataObject/Seasons/Festival")!;
}
