using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>What developers do to the player's events by hand.</summary>
public static class EventRecords
{
    /// <summary>Forgets events that claim to begin in the future: their records come from a wrong clock.</summary>
    public static void CheckAndFixErrorEventDataForUser()
    {
        if (DataManager.Instance is not { } save)
            return;
        var now = DateTimeHelper.Instance.GetTimeNow();
        Mend(ref save.metaEvent_Fireworks!);
        Mend(ref save.metaEvent_RoadGift!);
        Mend(ref save.SubmarineVolcanoData!);
        DataManager.Save(true, true);

        void Mend<T>(ref T? record) where T : IEventData
        {
            if (record == null || record.timeToActive < now)
                return;
            World.Current.Log.Warning($"[Fixer] {typeof(T).Name} > timeToActive:{record.timeToActive}");
            record = null;
        }
    }
}
