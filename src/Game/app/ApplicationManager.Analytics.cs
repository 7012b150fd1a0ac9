using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

// What is reported: events, and how long a new player stays.
public partial class ApplicationManager
{
    /// <summary>In the settings before the name of an event that comes once for each installation.</summary>
    private const string OnceKey = "GA_";

    /// <summary>Seconds of game time between two events that had to wait.</summary>
    private const float PauseBetweenEvents = 0.5f;

    private static readonly int[] levelMilestones = [2, 5, 10, 15, 20];

    private const int TrackedSeconds = 1800, TrackingStep = 10;

    /// <summary>Events of the first moments, until whoever takes them is there; null when they go straight on.</summary>
    private Queue<(string Name, (string Key, object Value)[] Parameters)>? cachedFirebaseEvents;

    /// <summary>What operators want to hear of under a name of their own.</summary>
    public static List<BeaconryEventConfig> BeaconryEventConfigs => RemoteTables.Get<List<BeaconryEventConfig>>(FirebaseRemoteConfigKey.kBeaconryAnalyticEvent);

    public static void LogEvent(string eventName, params ReadOnlySpan<(string Key, object Value)> parameters)
    {
        if (instance.cachedFirebaseEvents is { } waiting)
            waiting.Enqueue((eventName, parameters.ToArray()));
        else
            Write(eventName, parameters);
        if (eventName.Contains("tutorial_", StringComparison.Ordinal))
            TallyHiveController.Instance.LogEvent("tutorial_action", [.. parameters, ("action_name", eventName)]);
    }

    private static void Write(string eventName, ReadOnlySpan<(string Key, object Value)> parameters)
    {
        TallyHiveController.Instance.LogEvent(eventName, parameters);
        foreach (var watched in BeaconryEventConfigs)
        {
            if (watched.Fits(eventName, parameters))
                TallyHiveController.Instance.LogEvent(watched.beaconryEventName, parameters);
        }
    }

    /// <summary>Only the first time on this device.</summary>
    public static void LogEventOnce(string eventName, params ReadOnlySpan<(string Key, object Value)> parameters)
    {
        if (Settings.GetInt(OnceKey + eventName) != 0)
            return;
        Settings.Set(OnceKey + eventName, 1);
        LogEvent(eventName, parameters);
    }

    public static void LogPremiumCard(PremiumCardInfo card)
    {
        var (save, player, now) = (DataManager.Instance, DataManager.Instance.playerData, DateTimeHelper.Instance.GetTimeNow());
        LogEvent(card.CardId == GameConstant.CARD_SUPER_PREMIUM_ID ? "super_monthly_card_purchased" : "monthly_card_purchased",
            ("prompted", (int)PremiumCardPanel.OpenedFrom), ("player_level", player.level), ("stage_id", save.storyModeData.currentStage), ("current_day_of_month", now.Day), ("purchase_count", save.PremiumCardData.GetCounter(card.CardId)),
            ("lifetime_spent", (now - player.firstLoginTime).Days), ("day_active", player.DayActiveCount), ("session_count", player.sessionCount));
        LogEvent("purchase_premium_card", ("cardId", card.IapPackId), ("day_active", player.DayActiveCount), ("session_count", player.sessionCount));
    }

    public static void LogSpendDiamond(string source, int price)
    {
        var player = DataManager.Instance.playerData;
        LogEvent("spend_diamond", ("source", source), ("price", price), ("day_active", player.DayActiveCount), ("session_count", player.sessionCount));
    }

    /// <summary>The player has reached this level.</summary>
    public static void LogLevelUp(int level)
    {
        var player = DataManager.Instance.playerData;
        if (levelMilestones.Contains(level))
            LogEvent($"level_up_{level}");
        LogEvent("level_up", ("level_id", level), ("day_active", player.DayActiveCount), ("session_count", player.sessionCount));
    }

    private IEnumerator WaitForFirebaseAndLogEvent()
    {
        cachedFirebaseEvents = new();
        while (!FirebaseInit.isFirebaseInitialized)
            yield return null;
        if (World.Current.Find<IAnalyticsSink>() == null)
            World.Current.Set<IAnalyticsSink>(new EventLog());
        while (!isInited)
            yield return null;
        TallyHiveController.Instance.LogStart();
        yield return Wait.Seconds(1);
        while (cachedFirebaseEvents.TryDequeue(out var waiting))
        {
            Write(waiting.Name, waiting.Parameters);
            yield return Wait.Seconds(PauseBetweenEvents);
        }
        cachedFirebaseEvents = null;
    }

    /// <summary>Each minute of a new player's first half hour, over as many runs as it takes.</summary>
    private static IEnumerator TrackLifeTimeUserSpentInGame()
    {
        while (DataManager.Instance is { needTrackLifeTimeSpent: true, timeSpentInSecond: < TrackedSeconds })
        {
            yield return Wait.Seconds(TrackingStep);
            // Another game can have come into force.
            var save = DataManager.Instance;
            save.timeSpentInSecond += TrackingStep;
            if (save.timeSpentInSecond % 60 == 0)
                LogEvent("lifetime_spent", ("value_minute", save.timeSpentInSecond / 60));
        }
    }
}

/// <summary>An event of the game is written as another one too, when a parameter compares to the value.</summary>
public sealed class BeaconryEventConfig
{
    public string eventName = "", paramName = "", paramValue = "", beaconryEventName = "";

    /// <summary>"&gt;", "&gt;=", "&lt;" or "&lt;=" for numbers; all else asks for the same text.</summary>
    public string comparisonMethod = "";

    public bool Fits(string name, ReadOnlySpan<(string Key, object Value)> parameters)
    {
        if (name != eventName)
            return false;
        foreach (var (key, value) in parameters)
        {
            if (key == paramName)
                return Compares(Convert.ToString(value, CultureInfo.InvariantCulture) ?? "");
        }
        return paramName == "";
    }

    private bool Compares(string text)
    {
        if (comparisonMethod is not (">" or ">=" or "<" or "<="))
            return text == paramValue;
        return double.TryParse(text, CultureInfo.InvariantCulture, out double value) && double.TryParse(paramValue, CultureInfo.InvariantCulture, out double limit)
            && comparisonMethod switch
            {
                ">" => value > limit,
                ">=" => value >= limit,
                "<" => value < limit,
                _ => value <= limit,
            };
    }
}
