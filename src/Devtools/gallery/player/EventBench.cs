/*
 * Lists the seasonal events and the festival's events with their dates, and offers operations on
 * the player's event data. The base page calls Lines anew whenever it draws, so what is shown is
 * read from the save each time. Three events with fields of their own in the save come first, with
 * a season number; after them comes one line for each type the festival knows. Two overloads of
 * LineOf build the two sorts of line, and both get their date text from Dates.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>The events that come by seasons, as the player has them.</summary>
public sealed class EventBench : ListBench
{
    protected override string Summary => $"{DateTimeHelper.Instance.GetTimeNow():d MMM yyyy}";

    protected override IEnumerable<BenchAction> Actions =>
    [
        Act("Start seasons", ApplicationManager.StartSeasons),
        Act("Mend dates", EventRecords.CheckAndFixErrorEventDataForUser),
        Act("Fly with all", () =>
        {
            // The test data is written only after BattleStart.Story has returned true; on false
            // the save keeps the event data it had.
            if (BattleStart.Story(HomePanelController.NextMap))
                Save.eventInGameData = EventInGameData.ForTest();
        }),
        Act("Welcome again", () => Save.EventRecords.OfType<IGreatEvent>().ToList().ForEach(record => record.HasWelcomed = false)),
    ];

    /// <summary>
    /// The season is read again when the button is pressed: with season 3 in the save, the press
    /// begins season 4, and the next press season 5 if the save has moved on.
    /// </summary>
    protected override IEnumerable<Line> Lines() =>
    [
        LineOf("Fireworks", "events", Save.metaEvent_Fireworks!, Save.FireworksOperatingSeason,
            Act("Next season", () => ApplicationManager.BeginSeason(IEventData.Type.EventInGame_Fireworks, Save.FireworksOperatingSeason + 1))),
        LineOf("Fortune tree", "gift", Save.metaEvent_RoadGift!, Save.FortuneTreeOperatingSeason,
            Act("Next season", () => ApplicationManager.BeginSeason(IEventData.Type.EventInGame_GiftRoad, Save.FortuneTreeOperatingSeason + 1))),
        LineOf("Piggy bank", "diamond", Save.metaEvent_20_Data!, Save.PiggyBankOperatingSeason),
        .. GameInformation.instance.Festival.Types.Select(type => LineOf(type, Save.EventOf(type))),
    ];

    /// <summary>
    /// A null record fails the pattern and counts as inactive, which gives cell 1 instead of 3. A
    /// type without event info has no icon and goes by its enum name.
    /// </summary>
    private static Line LineOf(IEventData.Type type, IEventData? record) => new(
        type, GameInformation.instance.GetEventInfo(type)?.eventIcon, record is { IsEventActive: true } ? 3 : 1, GameInformation.instance.GetEventInfo(type)?.myName ?? $"{type}",
        Dates(record), Act("Begin today", () => GameInformation.instance.Festival.Begin(type)));

    private static string Dates(IEventData? record) => record == null ? "Does not run" : $"{record.timeToActive:d MMM yyyy} to {record.timeToInActive:d MMM yyyy}";

    /// <summary>
    /// The name doubles as the subject. Callers pass literals, which are the same object on each
    /// call, so the chosen line is found again after a redraw.
    /// </summary>
    private static Line LineOf(string name, string icon, IEventData record, int season, params BenchAction[] actions) => new(
        name, Assets.Load<Picture>("ui/icons/" + icon), record is { isStillActive: true } ? 3 : 1, $"{name}, season {season}",
        Dates(record), actions);
}
