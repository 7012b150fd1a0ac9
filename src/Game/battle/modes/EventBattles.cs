namespace Cindertide.Game;

/// <summary>A battle without end in an event of some days; its score counts there.</summary>
public class EventBattle(string name) : BattleMode
{
    public override string Rules => $"battle/modes/{name}";

    public override bool IsEvent => true;

    public override ReviveRules Revives => ReviveRules.OfEvent(times: 1, []);

    public override object Result(DataManager save) => save.dataSubmitScoreDungeonEvent;
}

/// <summary>One of three lands, each with the enemies of its element.</summary>
public class ElementalLandBattle() : EventBattle("land")
{
    public override string Rules => $"battle/modes/land-{(Save.currentDungeonEventData as DungeonEvent_02_Data)?.elementalLand.ToString().ToLowerInvariant() ?? "fire"}";
}

public class SurvivalBattle() : EventBattle("survival")
{
    public override BackgroundManager.TypeBackground Sky => BackgroundManager.TypeBackground.SurvivalDodging;
}

/// <summary>A map of an event, as strong as the story is for this player.</summary>
public abstract class EventMapBattle : BattleMode
{
    public override MapInfo Map => Save.currentDungeonEventData?.mapInfoSelected;

    public override bool IsEvent => true;

    public override bool CountsWaves => true;

    public override bool FollowsTheStory => true;
}

public class TowerBattle : EventMapBattle
{
    public override string Rules => "battle/modes/tower";

    public override bool HasPlannedWaves => true;

    public override bool DrawsBosses => true;

    public override ReviveRules Revives => ReviveRules.OfEvent(times: 1, GameInformation.instance.mapTowerOfTrialsInfo.diamondForRevive);

    public override string Music(ListAudioInGamePlay sounds, string chosen) => Map is { mapDetail.stageAllBoss: true } ? BossMusic(sounds) : chosen;

    public override object Result(DataManager save) => save.dataSubmitScoreTowerOfTrials;
}

public class VolcanoBattle : EventMapBattle
{
    public override string Rules => "battle/modes/volcano";

    public override bool HasCostumes => true;

    public override ReviveRules Revives
    {
        get
        {
            var rules = GameInformation.instance.mapSubmarineVolcanoInfo;
            return ReviveRules.OfEvent(rules.maxRevive, rules.diamondForRevive);
        }
    }

    public override string Music(ListAudioInGamePlay sounds, string chosen) => sounds.BGMHalloween;

    public override string BossMusic(ListAudioInGamePlay sounds) => sounds.BGMHalloween;

    public override object Result(DataManager save) => save.dataSubmitScoreSubmarineVolcano;
}

public class ExpeditionBattle : EventMapBattle
{
    public override string Rules => "battle/modes/expedition";

    public override ReviveRules Revives => ReviveRules.OfEvent(times: 1, GameInformation.instance.mapExpeditionInfo.diamondForRevive);

    /// <summary>Far floors have angrier bosses for who has many ships left.</summary>
    public override BossAngryConfig TemperOfBosses
    {
        get
        {
            int map = GameSetting.CurrentMapExpedition;
            var expedition = GameInformation.instance.mapExpeditionInfo;
            return Save.eventExpeditionaryData != null
                && expedition.GetExpeditionAngryDetail(map, Save.mountData.ExpeditionAvailableMount) is { } detail && Engine.World.Current.Random.Chance(detail.percentTriggerConfig)
                ? expedition.GetAngryConfig(expedition.GetExpeditionAngryConfig(map).angryConfig) : null;
        }
    }

    public override MapResumeData Resume =>
        Save.eventExpeditionaryData?.MapResumeData is { } record && record.MapId == GameSetting.CurrentMapExpedition ? record : null;

    public override bool[] Stars(GamePlayManager battle) => MapStars.Of(battle.collectionInfo);

    public override object Result(DataManager save) => save.dataSubmitScoreExpedition;
}
