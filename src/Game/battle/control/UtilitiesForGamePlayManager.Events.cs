/*
 * Builds the event records of a finished battle from its tally, which is only read.
 * GenerateEventInGameStatistic goes through the event rules: enemies that bring currency, then
 * guest enemies, then collected letters. Each detail goes to CheckAndCreateEventStatistic, which
 * gathers the details of one event type in one record. A kind of enemy without a counter gives a
 * null detail, and that adds nothing.
 */
using static Cindertide.Game.IEnemyController;

namespace Cindertide.Game;

// What a finished battle has done for the events that ran in it, as a record of the battle.
public static partial class UtilitiesForGamePlayManager
{
    /// <summary>Null when the battle took part in no event.</summary>
    public static List<EventInGameStatistic>? GenerateEventInGameStatistic(GamePlayManager battle)
    {
        if (battle.EventRules is not { } events)
            return null;
        var records = new List<EventInGameStatistic>();
        // A kind that is counted but was not killed still gets a detail, with the value 0; only
        // null is dropped.
        foreach (var enemy in events.listTypeEnemyCheckToAddEventCurrency)
            CheckAndCreateEventStatistic(IEventData.Type.EventInGame_01, records, GenerateEventInGameStatistic_CheckEnemiesKilled(battle, enemy));
        foreach (var guest in events.listTypeSpecialEnemyAppear)
            CheckAndCreateEventStatistic(IEventData.Type.EventInGame_00, records, GenerateEventInGameStatistic_CheckEnemiesKilled(battle, guest.typeEnemy));
        if (events.haveEventCollectWord)
            CheckAndCreateEventStatistic(IEventData.Type.EventInGame_04, records, new Event_CollectWordItem_Statistic_Detail(battle.collectionInfo.wordEventCollected));
        // Can be empty, when the rules name no counted enemy and no letters. Null is kept for a
        // battle without event rules.
        return records;
    }

    /// <summary>Null for a kind that nobody counts.</summary>
    public static Event_KillEnemies_Statistic_Detail? GenerateEventInGameStatistic_CheckEnemiesKilled(GamePlayManager battle, TypeEnemy typeEnemy)
    {
        var tally = battle.collectionInfo;
        // The counters start at index 1: Monster_01 lies 0 behind itself in the enum, plus 1 gives
        // slot 1. Reordering the enum would therefore shift the counts to other enemies.
        int? kills = typeEnemy switch
        {
            TypeEnemy.Monster_MagicChest => tally.numMonsterMagicChestKilled,
            >= TypeEnemy.Monster_01 and <= TypeEnemy.Monster_51 or TypeEnemy.Monster_60 => tally.numMonsterKilled[typeEnemy - TypeEnemy.Monster_01 + 1],
            >= TypeEnemy.Boss01 and <= TypeEnemy.Boss08 => tally.numBossKilled[typeEnemy - TypeEnemy.Boss01 + 1],
            TypeEnemy.EventMonster_01 => tally.numEventMonster01Killed,
            _ => null,
        };
        return kills is { } count ? new(typeEnemy, count) : null;
    }

    /// <summary>One record for each event, with all its details.</summary>
    public static List<EventInGameStatistic> CheckAndCreateEventStatistic(IEventData.Type eventType, List<EventInGameStatistic> records, EventInGameStatisticDetail? detail)
    {
        // A list that is passed in is changed in place, so callers may ignore the result, as the
        // method above does. Only a null list makes the returned one necessary.
        records ??= [];
        if (detail == null)
            return records;
        var record = records.Find(known => known.eventType == eventType);
        // The first detail of an event type creates its record, so no record is left without
        // details.
        if (record == null)
            records.Add(record = new(eventType));
        record.listEventStatisticDetail.Add(detail);
        return records;
    }
}

public sealed class EventInGameStatistic(IEventData.Type type)
{
    public readonly IEventData.Type eventType = type;
    public readonly List<EventInGameStatisticDetail> listEventStatisticDetail = [];
}

public abstract record EventInGameStatisticDetail;

public sealed record Event_KillEnemies_Statistic_Detail(TypeEnemy typeEnemy, int myValue) : EventInGameStatisticDetail;

/// <param name="words">Letters, in the order in which they were found.</param>
public sealed record Event_CollectWordItem_Statistic_Detail(string words) : EventInGameStatisticDetail;
