namespace Cindertide.Game;

// What events open over their screens and over the festival.
public sealed partial class GalleryPopups
{
    private void AddEvents()
    {
        Explain("Event, rules", "popups/event-rules", IEventData.Type.EventInGame_04);
        Explain("Event, bonus", "popups/event-bonus", IEventData.Type.MetaEvent_19);
        Explain("Event, sale", "popups/event-bonus", IEventData.Type.MetaEvent_05);
    }

    private void Explain(string name, string template, IEventData.Type type) => Add(name, () =>
    {
        GameInformation.instance.Festival.Begin(type);
        PopupManager.Instance.Open<EventDetailController>(template, popup => popup.InitData(DataManager.Instance.EventOf(type)));
    });
}
