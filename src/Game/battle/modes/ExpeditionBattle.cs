using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Three squads share a long way. A lost map goes on where it was lost, against what is left of its bosses.</summary>
public class ExpeditionBattle : EventMapBattle
{
    public override string Rules => "battle/modes/expedition";

    public override DungeonEventData? Run => Save.eventExpeditionaryData;

    public override BattleDefaultTab Tab => BattleDefaultTab.Expeditionary;

    protected override (string Name, string Words) Texts => (GameInformation.instance.mapExpeditionInfo.myName, GameInformation.instance.mapExpeditionInfo.myDescription);

    protected override string Name => "expedition";

    public override ReviveRules Revives => ReviveRules.OfEvent(times: 1, GameInformation.instance.mapExpeditionInfo.diamondForRevive);

    public override bool ChoosesWhoReturns => true;

    public override bool DronesLearnAlone => true;

    /// <summary>The first squad whose ship still flies.</summary>
    public override SquadData Squad => WaitingSquads.FirstOrDefault() ?? base.Squad;

    public override List<SquadData> WaitingSquads =>
    [
        .. Squads.Where(squad => squad.mountDetail is { IsExpeditionDie: false })
            .Select(squad => new SquadData { mountDetail = squad.mountDetail!, leftPet = Living(squad.leftPet), rightPet = Living(squad.rightPet) }),
    ];

    /// <summary>Far floors have angrier bosses for who has many ships left.</summary>
    public override BossAngryConfig? TemperOfBosses
    {
        get
        {
            int map = GameSetting.CurrentMapExpedition;
            var expedition = GameInformation.instance.mapExpeditionInfo;
            return Save.eventExpeditionaryData != null
                && expedition.GetExpeditionAngryDetail(map, Save.mountData.ExpeditionAvailableMount) is { } detail && World.Current.Random.Chance(detail.percentTriggerConfig)
                ? expedition.GetAngryConfig(expedition.GetExpeditionAngryConfig(map)!.angryConfig) : null;
        }
    }

    public override MapResumeData? Resume =>
        Save.eventExpeditionaryData?.MapResumeData is { } record && record.MapId == GameSetting.CurrentMapExpedition ? record : null;

    private static List<ExpeditionSquadData> Squads => Save.eventExpeditionaryData?.listSquadInterchange ?? [];

    public override bool[] Stars(GamePlayManager battle) => MapStars.Of(battle.collectionInfo);

    /// <summary>Nobody sets out without a ship. The way itself costs nothing.</summary>
    public override bool Pay() => HasShip && base.Pay();

    public override Func<bool>? PlayAgain() => HasShip ? base.PlayAgain() : null;

    private static bool HasShip => Squads.Exists(squad => squad.mountDetail is { IsExpeditionDie: false });

    public override float HpAtStart(MountDetail ship, float full) =>
        ship.ExpeditionData is { RemainHP: > 0 and var left } ? MathF.Min(left, full) : full;

    /// <summary>Who falls here is lost to the expedition, its drones too, until it is repaired or revived.</summary>
    public override void KeepHp(IMountController ship)
    {
        if (ship.isPartner)
            return;
        bool isLost = ship.hp <= 0;
        var unit = ship.mountDetail.ExpeditionData ??= new();
        if (isLost && !unit.IsDie)
            GamePlayManager.Current.collectionInfo.ListMountDieInBattle.Add(ship.mountDetail.mountType);
        unit.RemainHP = (int)MathF.Max(ship.hp, 0);
        Mark(unit, isLost);
        foreach (var drone in ship.myPets)
            Mark(drone.petDetail?.ExpeditionData, isLost);
        if (isLost)
            DataManager.Save(saveInBackground: true, forceSave: false);
    }

    protected override int StaminaOf(MapInfo? map) => 0;

    /// <summary>Only how it ends is told.</summary>
    public override bool IsReported => false;

    public override void TellResult(BattleEvents events) => events.JudgedExpedition(Squads);

    public override object? Result(DataManager save) => save.dataSubmitScoreExpedition;

    protected override void Write(GamePlayManager battle, WSPostScoreDungeonEventResponse reply)
    {
        var result = Fill(new DataSubmitScoreExpedition(), battle, reply);
        var data = Save.eventExpeditionaryData!;
        int map = GameSetting.CurrentMapExpedition;
        var record = data.listStarData.ElementAtOrDefault(map);
        if (battle.isWin && record != null)
        {
            record.MapProgress = 1;
            record.AddWin(!battle.collectionInfo.mountLostHp, battle.collectionInfo.percentEnemiesKilled >= MapStars.KillsForStar);
            battle.collectionInfo.stars = record.CountTotalStar();
        }
        else if (!battle.isWin)
        {
            result.giftBoxEndPoint = result.giftBoxLimitPoint = 0;
            int waves = Math.Max(battle.currentGamePlayInfo.GetTotalWaveThisStage(), 1);
            int wave = Math.Clamp(battle.waveManager.indexWave, 0, waves);
            data.MapResumeData = Resume ?? new() { MapId = map };
            data.MapResumeData.Remember(wave, battle.enemyContainer.listEnemies);
            record?.MapProgress = (float)wave / waves;
            GameSetting.CurrentMapExpedition = -1;
        }
        Save.dataSubmitScoreExpedition = result;
    }

    private static void Mark(UnitExpeditionData? unit, bool isLost)
    {
        if (unit == null || unit.IsDie == isLost)
            return;
        int seconds = Save.eventExpeditionaryData!.EventConfig.TimeAutoRepair;
        (unit.IsDie, unit.NextRepair) = (isLost, seconds < 1 ? DateTime.MaxValue : DateTimeHelper.Instance.GetTimeNow().AddSeconds(seconds));
    }

    private static PetDetail? Living(PetDetail? drone) => drone is { IsExpeditionDie: true } ? null : drone;
}
