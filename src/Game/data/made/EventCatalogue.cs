using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/events/list.json.</summary>
public sealed class EventSheet : DataAsset
{
    public Dictionary<IEventData.Type, Line> events = [];

    public sealed class Line
    {
        public string name = "", about = "", slogan = "", icon = "";

        /// <summary>What it looks like, below "ui/events": behind glass on its card and above its rules.</summary>
        public string view = "";

        /// <summary>The term that says how to play, in lines; empty for "..._RuleDetail".</summary>
        public string rules = "";

        /// <summary>A picture for each line of the rules.</summary>
        public List<Picture> steps = [];

        /// <summary>The template of its own screen; empty for the common one.</summary>
        public string screen = "";

        /// <summary>What it is played with; the first one is the one that its screen shows.</summary>
        public List<ItemInfo.ItemID> tokens = [];

        /// <summary>What reports of single deeds call it.</summary>
        public string reportId = "";
    }
}

/// <summary>How a timed event is shown.</summary>
public class IEventInfo
{
    public IEventData.Type eventType;
    public string nameTerm = "", descriptionTerm = "", sloganTerm = "";
    public Picture? eventIcon;
    public Template? eventDetailPrefab;

    /// <inheritdoc cref="EventSheet.Line.view"/>
    public Template? view;

    public string rulesTerm = "";

    /// <inheritdoc cref="EventSheet.Line.steps"/>
    public List<Picture> steps = [];

    /// <inheritdoc cref="EventSheet.Line.tokens"/>
    public List<ItemInfo.ItemID> tokens = [];

    /// <inheritdoc cref="EventSheet.Line.reportId"/>
    public string reportId = "";

    /// <summary>It has no screen: a popup says what it changes.</summary>
    public bool IsBonus => eventDetailPrefab?.Path.StartsWith("popups/", StringComparison.Ordinal) ?? false;

    public ItemInfo.ItemID Token => tokens.Count > 0 ? tokens[0] : ItemInfo.ItemID.none;

    public string myName => Terms.Get(nameTerm);

    public string myDescription => Terms.Get(descriptionTerm);

    public string mySlogan => Terms.Get(sloganTerm);
}

/// <summary>Gives events their names and texts.</summary>
public sealed class EventCatalogue : IAssetSource
{
    private const string Folder = "Events";

    private static EventSheet Sheet => Assets.Load<EventSheet>("events/list")!;

    public static List<IEventInfo> Events() => [.. Sheet.events.Select(line => new IEventInfo
    {
        eventType = line.Key,
        nameTerm = $"{Folder}/{line.Key}_Name",
        descriptionTerm = line.Value.about == "" ? "" : $"{Folder}/{line.Key}_Description",
        sloganTerm = $"{Folder}/{line.Key}_Slogan",
        eventIcon = Assets.Load<Picture>("ui/icons/" + line.Value.icon),
        eventDetailPrefab = line.Value.screen == "" ? null : Assets.Load<Template>(line.Value.screen),
        view = line.Value.view == "" ? null : Assets.Load<Template>("ui/events/" + line.Value.view),
        rulesTerm = $"{Folder}/{(line.Value.rules == "" ? $"{line.Key}_RuleDetail" : line.Value.rules)}",
        steps = line.Value.steps,
        tokens = line.Value.tokens,
        reportId = line.Value.reportId,
    })];

    public object? Make(Type type, string path) => null;

    public IEnumerable<string> Paths(Type type) => [];

    public IEnumerable<KeyValuePair<string, string>> Texts(string folder)
    {
        if (folder != Folder)
            yield break;
        foreach (var (type, line) in Sheet.events)
        {
            yield return new($"{type}_Name", line.name);
            if (line.about != "")
                yield return new($"{type}_Description", line.about);
            yield return new($"{type}_Slogan", line.slogan);
        }
    }
}

public partial class GameInformation
{
    private List<IEventInfo> eventInfos;

    /// <summary>Null for an event that is not shown to players.</summary>
    public IEventInfo? GetEventInfo(IEventData.Type type) => EventInfos.Find(info => info.eventType == type);

    /// <summary>The event that is played with this item; null for any other item.</summary>
    public IEventInfo? GetEventOfToken(ItemInfo.ItemID itemId) => EventInfos.Find(info => info.Token == itemId && itemId != ItemInfo.ItemID.none);

    private List<IEventInfo> EventInfos => eventInfos ??= EventCatalogue.Events();
}
