#nullable disable
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

// What developers do to the player's events by hand.
public static partial class DevUtils
{
    /// <summary>Ends the fortune tree that runs and begins another season of it, for a week.</summary>
    public static void SwitchTreeMiniFortuneTree(int season)
    {
        if (GameInformation.instance.MiniFortuneTreeConfig.GetSeasonTreeConfig(season) is not { } board)
        {
            World.Current.Log.Error($"The fortune tree has no season {season}");
            return;
        }
        var save = DataManager.Instance;
        var now = DateTimeHelper.Instance.GetTimeNow();
        save.metaEvent_RoadGift?.SaveBeforeReset();
        save.metaEvent_RoadGift = new(new()
        {
            eventType = IEventData.Type.EventInGame_GiftRoad,
            eventId = season.ToString(CultureInfo.InvariantCulture),
            eventHash = ApplicationManager.SeasonHash,
            data = board,
            timeStart = now.AddMinutes(-10).ToString("s", CultureInfo.InvariantCulture),
            timeExpire = now.AddDays(7).ToString("s", CultureInfo.InvariantCulture),
        });
        save.metaEvent_RoadGift.ValidateShop();
        save.metaEvent_RoadGift.SetOperatingSeason(season);
    }

    /// <summary>Forgets events that claim to begin in the future: their records come from a wrong clock.</summary>
    public static void CheckAndFixErrorEventDataForUser()
    {
        if (DataManager.Instance is not { } save)
            return;
        var now = DateTimeHelper.Instance.GetTimeNow();
        Mend(ref save.metaEvent_Fireworks);
        Mend(ref save.metaEvent_RoadGift);
        Mend(ref save.SubmarineVolcanoData);
        DataManager.Save(true, true);

        void Mend<T>(ref T record) where T : IEventData
        {
            if (record == null || record.timeToActive < now)
                return;
            World.Current.Log.Warning($"[Fixer] {typeof(T).Name} > timeToActive:{record.timeToActive}");
            record = null;
        }
    }
}
