namespace Cindertide.Game;

// Timed events that operators describe, each in a text of its own. Where they send none, the festival's calendar says when it comes.
public partial class ApplicationManager
{
    private static readonly OperatorEvent[] operatorEvents =
    [
        new(FirebaseRemoteConfigKey.kValueEventInGame04, IEventData.Type.EventInGame_04),
        new(FirebaseRemoteConfigKey.kValueMetaEvent04, IEventData.Type.MetaEvent_04),
        new(FirebaseRemoteConfigKey.kValueMetaEvent05, IEventData.Type.MetaEvent_05),
        new(FirebaseRemoteConfigKey.kValueMetaEvent13, IEventData.Type.MetaEvent_13),
        new(FirebaseRemoteConfigKey.kValueMetaEvent18, IEventData.Type.MetaEvent_18),
        new(FirebaseRemoteConfigKey.kValueMetaEvent19, IEventData.Type.MetaEvent_19),
        new(FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv1, IEventData.Type.MetaEvent_PiggyBankStage_1),
        new(FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv2, IEventData.Type.MetaEvent_PiggyBankStage_2),
        new(FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv3, IEventData.Type.MetaEvent_PiggyBankStage_3),
        new(FirebaseRemoteConfigKey.kValueMetaEventDoubleFirstBuyDiamond, IEventData.Type.MetaEvent_DoubleFirstBuyDiamond),
        new(FirebaseRemoteConfigKey.kValueMetaEvent06, IEventData.Type.MetaEvent_06) { EndsWhenUnreadable = true },
        new(FirebaseRemoteConfigKey.kValueMetaEvent21, IEventData.Type.MetaEvent_21) { EndsWhenUnreadable = true },
        new(FirebaseRemoteConfigKey.kValueMetaEvent22, IEventData.Type.MetaEvent_22) { EndsWhenUnreadable = true },
        new(FirebaseRemoteConfigKey.kValueMetaEventShipShardChest, IEventData.Type.MetaEvent_ShipShardChest) { EndsWhenUnreadable = true, IsBuiltIn = true },
        new(FirebaseRemoteConfigKey.kValueMetaEventRefinedShipShardChest, IEventData.Type.MetaEvent_RefinedShipShardChest) { EndsWhenUnreadable = true, IsBuiltIn = true },
        new(FirebaseRemoteConfigKey.kValueMetaEventSubmarineVolcano, IEventData.Type.DungeonEvent_SubmarineVolcano) { ChoosesBuilds = true },
    ];

    /// <summary>A text that cannot be read is reported and costs only its own event.</summary>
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
            // Every such text names its event and its dates as the description does.
            if (GameJson.TryRead(text, entry.Key, out WSEventData? found))
            {
                var description = entry.ChoosesBuilds ? found : new() { eventId = found!.eventId, timeStart = found.timeStart, timeExpire = found.timeExpire };
                (description!.eventType, description.data) = (entry.Type, text);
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

    private sealed record OperatorEvent(string Key, IEventData.Type Type)
    {
        /// <summary>It only changes chances or prices; nobody knows any more which ones.</summary>
        public bool EndsWhenUnreadable { get; init; }

        /// <summary>Operators have no say in it.</summary>
        public bool IsBuiltIn { get; init; }

        /// <summary>The text can pause it, or keep it from some builds of the game.</summary>
        public bool ChoosesBuilds { get; init; }
    }
}
