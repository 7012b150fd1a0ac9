namespace Cindertide.Game;

/// <summary>The events that the next battle takes part in.</summary>
public partial class EventInGameData
{
    public readonly List<IEventData> events;

    /// <summary>Enemies that an event counts, and those that it sends.</summary>
    public readonly List<IEnemyController.TypeEnemy> listTypeEnemyCheckToAddEventCurrency = [], listTypeSpecialEnemyAppear = [];

    public EventInGameData(List<IEventData> events) => this.events = events.FindAll(item => item.hasStarted && item.isStillActive);

    public bool haveEventCollectWord => events.Exists(item => item is EventInGame_04_Data { wordEvent.Length: > 0 });
}
