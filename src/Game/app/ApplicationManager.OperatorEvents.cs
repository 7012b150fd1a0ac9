namespace Cindertide.Game;

// Timed events that operators describe, each in a text of its own. Where they send none, the festival's calendar says when it comes.
public partial class ApplicationManager
{
    private static readonly OperatorEvent[] operatorEvents =
    [
        new(FirebaseRemoteConfigKey.kValueEventInGame04, IEventData.Type.EventInGame_04, typeof(FireBase_EventInGame_04_Value)),
        new(FirebaseRemoteConfigKey.kValueMetaEvent04, IEventData.Type.MetaEvent_04, typeof(FireBase_MetaEvent_04_Value)),
        new(FirebaseRemoteConfigKey.kValueMetaEvent05, IEventData.Type.MetaEvent_05, typeof(FireBase_MetaEvent_05_Value)),
        new(FirebaseRemoteConfigKey.kValueMetaEvent13, IEventData.Type.MetaEvent_13, typeof(FireBase_MetaEvent_13_Value)),
        new(FirebaseRemoteConfigKey.kValueMetaEvent18, IEventData.Type.MetaEvent_18, typeof(FireBase_MetaEvent_18_Value)),
        new(FirebaseRemoteConfigKey.kValueMetaEvent19, IEventData.Type.MetaEvent_19, typeof(FireBase_MetaEvent_19_Value)),
        new(FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv1, IEventData.Type.MetaEvent_PiggyBankStage_1, typeof(FireBase_MetaEvent_PiggyBankStage_Value)),
        new(FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv2, IEventData.Type.MetaEvent_PiggyBankStage_2, typeof(FireBase_MetaEvent_PiggyBankStage_Value)),
        new(FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv3, IEventData.Type.MetaEvent_PiggyBankStage_3, typeof(FireBase_MetaEvent_PiggyBankStage_Value)),
        new(FirebaseRemoteConfigKey.kValueMetaEventDoubleFirstBuyDiamond, IEventData.Type.MetaEvent_DoubleFirstBuyDiamond, typeof(FireBase_MetaEvent_DoubleFirstBuyDiamond_Value)),
        new(FirebaseRemoteConfigKey.kValueMetaEvent06, IEventData.Type.MetaEvent_06, typeof(FireBase_MetaEvent_06_Value)) { EndsWhenUnreadable = true },
        new(FirebaseRemoteConfigKey.kValueMetaEvent21, IEventData.Type.MetaEvent_21, typeof(FireBase_MetaEvent_21_Value)) { EndsWhenUnreadable = true },
        new(FirebaseRemoteConfigKey.kValueMetaEvent22, IEventData.Type.MetaEvent_22, typeof(FireBase_MetaEvent_22_Value)) { EndsWhenUnreadable = true },
        new(FirebaseRemoteConfigKey.kValueMetaEventShipShardChest, IEventData.Type.MetaEvent_ShipShardChest, typeof(FireBase_MetaEvent_ShipShardChest)) { EndsWhenUnreadable = true, IsBuiltIn = true },
        new(FirebaseRemoteConfigKey.kValueMetaEventRefinedShipShardChest, IEventData.Type.MetaEvent_RefinedShipShardChest, typeof(FireBase_MetaEvent_ShipShardChest)) { EndsWhenUnreadable = true, IsBuiltIn = true },
        new(FirebaseRemoteConfigKey.kValueMetaEventSubmarineVolcano, IEventData.Type.DungeonEvent_SubmarineVolcano, typeof(FireBase_MetaEvent_SubmarineVolcano_Value)) { ChoosesBuilds = true },
    ];

    /// <summary>A text that cannot be read is reported and costs only its own event: what the player has of it goes on as it was.</summary>
    private static IEnumerable<WSEventData> OperatorEvents()
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        foreach (var entry in operatorEvents)
        {
            string text = entry.IsBuiltIn ? FirebaseInit.GetValueRemoteConfigDefault(entry.Key) : FirebaseInit.GetValueRemoteConfig(entry.Key);
            if (string.IsNullOrEmpty(text))
            {
                if (GameInformation.instance.Festival.Find(entry.Type, now) is { } byRule)
                    yield return byRule;
                continue;
            }
            if (GameJson.TryRead(entry.Settings, text, entry.Key, out object? read) && read is FireBase_Event_Value settings)
            {
                var description = new WSEventData { eventType = entry.Type, eventId = settings.eventId, timeStart = settings.timeStart, timeExpire = settings.timeExpire, data = text };
                if (entry.ChoosesBuilds)
                    (description.eventHash, description.IsEventPause, description.fromVersion, description.excludeVersion) = (settings.eventHash, settings.IsEventPause, settings.fromVersion, settings.excludeVersion);
                yield return description;
            }
            else if (entry.EndsWhenUnreadable)
            {
                DataManager.Instance.ForgetEvent(entry.Type);
            }
        }
        foreach (var type in GameInformation.instance.Festival.Types.Where(type => !Array.Exists(operatorEvents, entry => entry.Type == type)))
        {
            if (GameInformation.instance.Festival.Find(type, now) is { } byRule)
                yield return byRule;
        }
    }

    /// <param name="Settings">What the text can hold.</param>
    private sealed record OperatorEvent(string Key, IEventData.Type Type, Type Settings)
    {
        /// <summary>It only changes chances or prices; nobody knows any more which ones.</summary>
        public bool EndsWhenUnreadable { get; init; }

        /// <summary>Operators have no say in it.</summary>
        public bool IsBuiltIn { get; init; }

        /// <summary>The text can pause it, or keep it from some builds of the game.</summary>
        public bool ChoosesBuilds { get; init; }
    }
}
