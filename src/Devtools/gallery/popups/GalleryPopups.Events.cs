/*
 * Adds the gallery entries for event popups: rules, bonuses, prizes, tokens, gifts and prompts for
 * supplies. AddEvents registers them, and their bodies run only when an entry is opened. The event
 * is started before its popup is filled, because the popup is handed the event's record from the
 * save. Explain does this for popups that differ only in template and type, and Fireworks for the
 * three of the fireworks.
 */
namespace Cindertide.Devtools;

// What events open over their screens and over the festival.
public sealed partial class GalleryPopups
{
    private void AddEvents()
    {
        Explain("Event, rules", "popups/event-rules", IEventData.Type.EventInGame_04);
        Explain("Event, bonus", "popups/event-bonus", IEventData.Type.MetaEvent_19);
        // Shares the template of the bonus entry; only the event type differs.
        Explain("Event, sale", "popups/event-bonus", IEventData.Type.MetaEvent_05);
        Add("Fireworks, rules", () => PopupManager.Instance.Open<Event_Firework_PopupInfo>("popups/fireworks-rules", popup => popup.InitData(Fireworks())));
        Add("Fireworks, great prize", () => PopupManager.Instance.Open<Event_Firework_PopupChangeReward>("popups/fireworks-choice", popup => popup.Init(Fireworks(), () => Say("chosen"))));
        Add("Fireworks, tokens", () => PopupManager.Instance.Open<Event_Firework_PopupGetToken>("popups/fireworks-tokens", popup => popup.Init(Fireworks())));
        Add("Event, tokens", () =>
        {
            // Must come before the record is read in the next statement, where it is taken to be
            // there.
            GameInformation.instance.Festival.Begin(IEventData.Type.DungeonEvent_SubmarineVolcano);
            PopupManager.Instance.OpenPanel<PopupBuyToken>("popups/event-tokens", null, DataManager.Instance.SubmarineVolcanoData!);
        });
        Add("Event, gifts", () =>
        {
            GameInformation.instance.Festival.Begin(IEventData.Type.DungeonEvent_SubmarineVolcano);
            PopupManager.Instance.Open<PopupEventGifts>("popups/event-gifts", popup => popup.Init(DataManager.Instance.SubmarineVolcanoData!));
        });
        Add("Event, oil", () =>
        {
            // The prompt is handed no event record, so the events are opened beforehand.
            BattleSetup.OpenEvents();
            ApplicationManager.PromptForOil();
        });
        Add("Event, air", () =>
        {
            GameInformation.instance.Festival.Begin(IEventData.Type.DungeonEvent_SubmarineVolcano);
            ApplicationManager.PromptForAir(1);
        });
    }

    private static MetaEvent_FireworksData Fireworks()
    {
        // Begins the season the save already stands at, without adding one, so opening these
        // popups repeatedly does not count the season up as the event bench's button does.
        ApplicationManager.BeginSeason(IEventData.Type.EventInGame_Fireworks, DataManager.Instance.FireworksOperatingSeason);
        return DataManager.Instance.metaEvent_Fireworks!;
    }

    private void Explain(string name, string template, IEventData.Type type) => Add(name, () =>
    {
        // Begin stands inside the lambda, so the event starts when the entry is opened, not when
        // it is registered. EventOf then reads the record after the start.
        GameInformation.instance.Festival.Begin(type);
        PopupManager.Instance.Open<EventDetailController>(template, popup => popup.InitData(DataManager.Instance.EventOf(type)));
    });
}
