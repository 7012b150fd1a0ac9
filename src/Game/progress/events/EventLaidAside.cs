using System.Text;
using System.Text.Json;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// An event that is over, or that another one has replaced, as the player had it. That can be a slip of whoever describes it: when its
/// description comes back within some days, so does all of this.
/// </summary>
public sealed class EventLaidAside
{
    private const int DaysToKeep = 14;

    public IEventData.Type type;
    public string eventId = "";

    /// <summary>As the save writes it: each kind has fields of its own.</summary>
    public string record = "";

    /// <summary>The next occurrence begins with none.</summary>
    public List<StackableItemNum> tokens = [];

    public DateTime until;

    public EventLaidAside()
    {
    }

    public EventLaidAside(IEventData.Type type, IEventData event_)
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        event_.TakeAlong();
        (this.type, eventId, record) = (type, event_.eventId, Encoding.UTF8.GetString(SaveFormat.Write<object>(event_)));
        tokens = [.. (event_.Info?.tokens ?? []).Select(token => new StackableItemNum(token, DataManager.Instance.playerData.GetStackableItemNum(token)))];
        until = (event_.timeToInActive > now && event_.timeToInActive < now.AddDays(DaysToKeep) ? event_.timeToInActive : now).AddDays(DaysToKeep);
    }

    public bool IsOver => DateTimeHelper.Instance.GetTimeNow() > until;

    public bool IsOf(IEventData.Type type, string eventId) => (this.type, this.eventId) == (type, eventId);

    /// <summary>Null, with a line in the log, when it does not fit any more.</summary>
    public T? Read<T>() where T : IEventData
    {
        try
        {
            return SaveFormat.Read<T>(Encoding.UTF8.GetBytes(record));
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or NotSupportedException)
        {
            World.Current.Log.Error($"What the player had of {type} {eventId} is lost", error);
            return null;
        }
    }

    public void GiveTokens()
    {
        foreach (var token in tokens)
            DataManager.Instance.playerData.SetStackableItemNum(token.itemId, token.quantity);
    }
}
