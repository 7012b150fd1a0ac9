/*
 * Lets the event's settings replace its name, slogan and description, each on its own: a text left
 * empty falls back to what the base class gives.
 */
namespace Cindertide.Game;

/// <summary>An event that operators can name and explain themselves.</summary>
public abstract class NamedEventData : IEventData
{
    public string eventName = "", eventSlogan = "", eventDescription = "";

    protected NamedEventData() { }

    protected NamedEventData(WSEventData description) : base(description) { }

    public override string Name => eventName == "" ? base.Name : eventName;

    protected override string OwnSlogan => eventSlogan == "" ? base.OwnSlogan : eventSlogan;

    public override IReadOnlyList<EventLine> Lines => eventDescription == "" ? base.Lines : [new(eventDescription, Info?.eventIcon)];

    /// <summary>
    /// Overwrites all three at once, so a text that the settings no longer hold brings the base one
    /// back.
    /// </summary>
    protected void TakeNames(NamedEventValue settings) => (eventName, eventSlogan, eventDescription) = (settings.eventName, settings.eventSlogan, settings.eventDescription);
}
