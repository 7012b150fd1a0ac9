namespace Cindertide.Game;

// Timed events that operators describe, each in a text of its own.
public partial class ApplicationManager
{
    private static readonly (string Key, IEventData.Type Type)[] operatorEvents =
    [
        (FirebaseRemoteConfigKey.kValueEventInGame04, IEventData.Type.EventInGame_04),
        (FirebaseRemoteConfigKey.kValueMetaEvent04, IEventData.Type.MetaEvent_04),
        (FirebaseRemoteConfigKey.kValueMetaEvent05, IEventData.Type.MetaEvent_05),
        (FirebaseRemoteConfigKey.kValueMetaEvent18, IEventData.Type.MetaEvent_18),
        (FirebaseRemoteConfigKey.kValueMetaEvent19, IEventData.Type.MetaEvent_19),
        (FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv1, IEventData.Type.MetaEvent_PiggyBankStage_1),
        (FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv2, IEventData.Type.MetaEvent_PiggyBankStage_2),
        (FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv3, IEventData.Type.MetaEvent_PiggyBankStage_3),
        (FirebaseRemoteConfigKey.kValueMetaEventDoubleFirstBuyDiamond, IEventData.Type.MetaEvent_DoubleFirstBuyDiamond),
        (FirebaseRemoteConfigKey.kValueMetaEvent06, IEventData.Type.MetaEvent_06),
        (FirebaseRemoteConfigKey.kValueMetaEvent21, IEventData.Type.MetaEvent_21),
        (FirebaseRemoteConfigKey.kValueMetaEvent22, IEventData.Type.MetaEvent_22),
        (FirebaseRemoteConfigKey.kValueMetaEventShipShardChest, IEventData.Type.MetaEvent_ShipShardChest),
        (FirebaseRemoteConfigKey.kValueMetaEventRefinedShipShardChest, IEventData.Type.MetaEvent_RefinedShipShardChest),
        (FirebaseRemoteConfigKey.kValueMetaEventSubmarineVolcano, IEventData.Type.DungeonEvent_SubmarineVolcano),
    ];

    /// <summary>An empty text is no event, and one that cannot be read is reported and costs only its own.</summary>
    private static IEnumerable<WSEventData> OperatorEvents()
    {
        foreach (var (key, type) in operatorEvents)
        {
            string text = FirebaseInit.GetValueRemoteConfig(key);
            // Every such text names its event and its dates as the description does.
            if (string.IsNullOrEmpty(text) || !GameJson.TryRead(text, key, out WSEventData found) || found == null)
                continue;
            (found.eventType, found.data) = (type, text);
            yield return found;
        }
    }
}
