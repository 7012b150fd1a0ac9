using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A battle without end in an event of some days; its score counts there.</summary>
public class EventBattle<T>(string name) : BattleMode where T : FlightEventData
{
    private static readonly ResourceLogParams log = new("dungeon", "submit-score-dungeon", "claim-reward");

    /// <summary>Null while the event does not run.</summary>
    protected static T? Run => Save.EventRecords.OfType<T>().FirstOrDefault(run => run.isStillActive);

    public override IEventData? Event => Run;

    public override ModeOffer? Offer
    {
        get
        {
            if (Run is not { IsEventPause: false } run)
                return null;
            run.Prepare();
            return new(run.Name, run.Slogan, run.staminaCost, null, [])
            {
                Words = $"{run.About}<br><br>{BestOf(run)}", End = run.timeToInActive,
                Tickets = (run.currentKey, run.maxCurrentKey), NextTicket = run.currentKey < run.maxCurrentKey ? run.timeToRegainKey : null,
            };
        }
    }

    /// <summary>How well the player has flown so far.</summary>
    private static string BestOf(T run) => run.highScore > 0 ? FBUtils.SafeStringFormat(Terms.Get("Events/BestFlight"), Markup.Score(run.highScore)) : Terms.Get("Events/FirstFlight");

    public override string Rules => $"battle/modes/{name}";

    /// <summary>While it runs, everybody hears of it.</summary>
    public override bool IsUnlocked => base.IsUnlocked && Run is not { IsEventUnlocked: false };

    public override int OpensAt => Math.Max(base.OpensAt, Run?.stageUnlocked ?? 0);

    public override bool IsEvent => true;

    /// <summary>A flight counts in the run in which it began, also after midnight.</summary>
    public override long Term => Run is { } run ? Seconds(run.timeToActive) : -1;

    public override ReviveRules Revives => ReviveRules.OfEvent(times: 1, Run?.diamondForRevive ?? []);

    public override int Stamina => Run?.staminaCost ?? 0;

    public override string ResultScreen => "battle/results/dive";

    public override bool Pay()
    {
        if (Run is not { } run)
            return false;
        run.Prepare();
        if (run.currentKey <= 0)
        {
            var (wait, end) = run.Reaches(run.timeToRegainKey) ? ("Events/OneMoreIn", run.timeToRegainKey) : ("UI/EndIn", run.timeToInActive);
            Purchase.Ask(Terms.Get("Events/TicketsOut"), "", run.MoreTickets, brings: $"{Markup.Icon("ticket")} +{run.maxCurrentKey - run.currentKey}",
                update: () => TimeLeft.Until(end) is var left && left > TimeSpan.Zero ? TimeLeft.Text(wait, left) : null);
            return false;
        }
        // Both are saved together.
        run.currentKey--;
        if (!BattleStart.PayStamina(GameSetting.gamePlayMode, run.staminaCost, "DungeonEvent"))
        {
            run.currentKey++;
            return false;
        }
        run.Prepare();
        Save.currentDungeonEventData = run;
        return true;
    }

    public override Func<bool> PlayAgain() => Pay;

    public override void ReturnTo(BattlePromise promise) => Save.currentDungeonEventData = Run;

    public override void GiveBack(BattlePromise promise)
    {
        base.GiveBack(promise);
        if (Save.currentDungeonEventData is { } run)
            run.currentKey++;
    }

    public override void Post(GamePlayManager battle, Action<WSError?> answered)
    {
        var run = Save.currentDungeonEventData ?? new DungeonEventData();
        WebserviceHelper.Instance.PostScoreEvent(run, "dungeon", battle.collectionInfo, battle.Promise, isWin: false, (isSuccess, error, reply) =>
        {
            if (isSuccess && reply != null)
            {
                UtilitiesForGamePlayManager.Count(battle, hasNewLevel: false);
                UtilitiesForGamePlayManager.TakeCollected(battle, reply.egg, reply.highScore, log);
                var tally = battle.collectionInfo;
                tally.hasBestScore &= !reply.isDayEnded;
                var rise = battle.currentGamePlayInfo.canShowPassOtherPlayer && tally.hasBestScore && Board is { } board
                    ? UtilitiesForGamePlayManager.GenerateRankChanged(board, tally.score) : null;
                Save.dataSubmitScoreDungeonEvent = UtilitiesForGamePlayManager.Fill(new DataSubmitScoreDungeonEvent { response = reply, eventRankChanged = rise }, battle);
            }
            answered(isSuccess ? null : error);
        });
    }

    public override object? Result(DataManager save) => save.dataSubmitScoreDungeonEvent;

    public override ItemInfo.ItemID EggOf(DataManager save) => save.dataSubmitScoreDungeonEvent?.response?.egg ?? ItemInfo.ItemID.none;
}

/// <summary>One ship after the other.</summary>
public class InterchangeBattle() : EventBattle<DungeonEvent_01_Data>("interchange")
{
    public override List<SquadData> WaitingSquads => Run?.Waiting.ConvertAll(ship => new SquadData { mountDetail = ship }) ?? [];
}

/// <summary>Everybody flies the same squad.</summary>
public class SkyTourBattle() : EventBattle<DungeonEvent_03_Data>("sky-tour")
{
    public override SquadData Squad => Run is { mount: { } ship } tour ? new() { mountDetail = ship, leftPet = tour.leftPet, rightPet = tour.rightPet } : base.Squad;

    public override IEnumerable<PetDetail?> Learners(IEnumerable<PetDetail?> flying) => [Save.petData.currentPetOnLeftDetail, Save.petData.currentPetOnRightDetail];
}

/// <summary>One of three lands, each with the enemies of its element.</summary>
public class ElementalLandBattle() : EventBattle<DungeonEvent_02_Data>("land")
{
    public override ModeOffer? Offer => base.Offer is { } offer ? offer with { Element = ICharacterController.Elements[(int)(Run?.elementalLand ?? default)] } : null;

    public override string Rules => $"battle/modes/land-{(Run?.elementalLand ?? default).ToString().ToLowerInvariant()}";
}

public class SurvivalBattle() : EventBattle<DungeonEvent_00_Data>("survival")
{
    public override BackgroundManager.TypeBackground Sky => BackgroundManager.TypeBackground.SurvivalDodging;
}

/// <summary>A map of an event, as strong as the story is for this player. The event keeps how far the player has come.</summary>
public abstract class EventMapBattle : BattleMode
{
    /// <summary>The event's record; null while the event does not run.</summary>
    public abstract DungeonEventData? Run { get; }

    /// <summary>The number of the next map, as the event counts.</summary>
    protected virtual string AboutTerm => "Modes/MapOf";

    /// <summary>As players read them.</summary>
    protected abstract (string Name, string Words) Texts { get; }

    public override ModeOffer? Offer
    {
        get
        {
            if (Run is not { isStillActive: true } run)
                return null;
            run.Prepare();
            var map = run.MapAt(run.currentMap);
            string about = map == null ? Terms.Get("Modes/AllWon") : FBUtils.SafeStringFormat(Terms.Get(AboutTerm), run.currentMap + 1, run.listMapId.Count);
            return new(Texts.Name, about, map == null ? 0 : StaminaOf(map), map, run.currentRewards) { Words = Texts.Words, End = run.timeToInActive, IsDone = map == null, Fuel = Fuel };
        }
    }

    /// <summary>What the log of resources calls the event.</summary>
    protected abstract string Name { get; }

    /// <summary>The same for what its battles bring.</summary>
    protected virtual string Submission => $"submit-{Name}";

    private ResourceLogParams Log => new(Name, Submission, "claim-reward");

    public override MapInfo? Map => Run?.mapInfoSelected;

    public override bool IsEvent => true;

    public override bool CountsWaves => true;

    public override bool FollowsTheStory => true;

    /// <summary>Each run draws its maps anew.</summary>
    public override long Term => Seconds(Run?.drawnAt ?? default);

    public override BattlePromise Promise => base.Promise with
    {
        Map = Run?.placeSelected ?? -1,
        Side = GameSetting.ParentOfExtraSubmarineMapId,
        Rewards = [Map?.GetRewards() ?? []],
        IsLast = Run is { } run && run.placeSelected == run.listMapId.Count - 1,
    };

    public override void ReturnTo(BattlePromise promise)
    {
        GameSetting.ParentOfExtraSubmarineMapId = promise.Side;
        Run?.Choose(promise.Map);
        Save.currentDungeonEventData = Run;
    }

    public override int Stamina => Map is { } map ? StaminaOf(map) : 0;

    public override (int Stage, int Plays, int Losses) Position =>
        Run is { } run ? (run.placeSelected, run.GetPlayIndexAt(run.placeSelected), run.GetLoseIndexAt(run.placeSelected)) : default;

    public override bool IsReported => true;

    public override bool MovesOn => true;

    public override bool HasNext => Run is { isStillActive: true } run && run.currentMap < run.listMapId.Count;

    /// <summary>The event's next map.</summary>
    public override bool Pay()
    {
        Run?.Prepare();
        return Pay(NextPlace);
    }

    protected virtual int NextPlace => Run?.currentMap ?? 0;

    public override Func<bool>? PlayAgain()
    {
        int map = NextPlace;
        return () =>
        {
            // A new run can have begun meanwhile.
            Run?.Prepare();
            // A map that is won lies behind the player.
            return NextPlace == map && Pay(map);
        };
    }

    public override void Post(GamePlayManager battle, Action<WSError?> answered)
    {
        // Told as a result that is lost; what the battle has brought is kept.
        var run = Run ?? throw new InvalidOperationException($"The event of {Name} has no record");
        WebserviceHelper.Instance.PostScoreEvent(run, Name, battle.collectionInfo, battle.Promise, battle.isWin, (isSuccess, error, reply) =>
        {
            if (isSuccess && reply != null)
            {
                UtilitiesForGamePlayManager.Count(battle, hasNewLevel: false, () =>
                {
                    if (!battle.isWin && !battle.Promise.IsOver)
                        run.IncreaseLoseIndex(run.placeSelected);
                });
                UtilitiesForGamePlayManager.TakeCollected(battle, reply.egg, reply.highScore, Log);
                UtilitiesForGamePlayManager.KeepLevelUpRewards(reply.levelUpRewards);
                Write(battle, reply);
            }
            answered(isSuccess ? null : error);
        });
    }

    /// <summary>Stores the record that the home scene waits for.</summary>
    protected abstract void Write(GamePlayManager battle, WSPostScoreDungeonEventResponse reply);

    /// <summary>The gift box fills with the waves that were cleared, out of all that the map has.</summary>
    protected static T Fill<T>(T result, GamePlayManager battle, WSPostScoreDungeonEventResponse reply) where T : DataSubmitScoreOfMap
    {
        var tally = battle.collectionInfo;
        (result.response, result.isWin) = (reply, battle.isWin);
        if (battle.isWin)
            result.giftBoxEndPoint = result.giftBoxLimitPoint = 100;
        else
        {
            int stages = (battle.currentGamePlayInfo as LimitedModeInfo)?.myMapDetail?.listStagesInfo.Count ?? 1;
            result.giftBoxLimitPoint = tally.totalWave * Math.Max(stages - battle.waveManager.indexStage, 1);
            result.giftBoxEndPoint = Math.Min(tally.numWaveCleared, result.giftBoxLimitPoint);
        }
        UtilitiesForGamePlayManager.FillBanks(battle.isWin);
        return UtilitiesForGamePlayManager.Fill(result, battle);
    }

    private bool Pay(int map)
    {
        if (Run is not { isStillActive: true } run || !run.Choose(map) || !BattleStart.PayStamina(GameSetting.gamePlayMode, StaminaOf(run.mapInfoSelected!), Name))
            return false;
        Save.currentDungeonEventData = run;
        run.IncreasePlayIndex(map);
        if (run is RoadEventData road)
            BattleEvents.SetOut(road, map);
        return true;
    }

    protected virtual int StaminaOf(MapInfo map) => map.staminaCost;
}

public class TowerBattle : EventMapBattle
{
    public override string Rules => "battle/modes/tower";

    public override DungeonEventData Run => Save.dungeonTowerOfTrialsData;

    public override UnlockFeatureType Feature => UnlockFeatureType.Tower_of_trial;

    public override bool IsNew => !Save.didOpenTowerOfTrials;

    public override BattleDefaultTab Tab => BattleDefaultTab.TowerOfTrial;

    public override ScreenID Screen => ScreenID.Dungeon;

    protected override string AboutTerm => "Modes/FloorOf";

    protected override (string Name, string Words) Texts => (GameInformation.instance.mapTowerOfTrialsInfo.myName, GameInformation.instance.mapTowerOfTrialsInfo.myDescription);

    protected override string Name => "tower-of-trial";

    protected override string Submission => "submit-score-tot";

    public override bool HasPlannedWaves => true;

    public override bool DrawsBosses => true;

    public override ReviveRules Revives => ReviveRules.OfEvent(times: 1, GameInformation.instance.mapTowerOfTrialsInfo.diamondForRevive);

    public override string Music(ListAudioInGamePlay sounds, string chosen) => Map is { mapDetail.stageAllBoss: true } ? BossMusic(sounds) : chosen;

    public override void TellStart(BattleEvents events) => events.StartedMap("tower_of_trials_start", Run.Floor, withSquad: true);

    public override void TellResult(BattleEvents events) => events.JudgedTower(Run.Floor);

    public override object? Result(DataManager save) => save.dataSubmitScoreTowerOfTrials;

    protected override void Write(GamePlayManager battle, WSPostScoreDungeonEventResponse reply)
    {
        var missions = Save.missionData;
        var tally = battle.collectionInfo;
        missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.KillBoss_TowerTrial, tally.numBossesKilled);
        missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.KillMonsterWithSuperShot_TowerTrial, tally.numMonstersKilledUsingSuperShot);
        missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.PlayTowerTrialModeXTime, 1);
        if (Run.placeSelected + (battle.isWin ? 1 : 0) > 3)
            missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.PassTowerTrialModeFloor4, 1);
        if (battle.isWin && battle.Promise.IsLast)
            Save.achievementData.AddValueToAchievement(AchievementValueType.ClearToT, 1);
        Save.dataSubmitScoreTowerOfTrials = Fill(new DataSubmitScoreTowerOfTrials(), battle, reply);
    }
}

public class VolcanoBattle : EventMapBattle
{
    public override string Rules => "battle/modes/volcano";

    public override UnlockFeatureType Feature => UnlockFeatureType.Event_SubmarineVolcano;

    public override DungeonEventData? Run => Save.SubmarineVolcanoData;

    public override BattleDefaultTab Tab => BattleDefaultTab.SubmarineVolcano;

    public override ScreenID Screen => ScreenID.SubmarineVolcano;

    protected override string AboutTerm => "Modes/DiveOf";

    protected override (string Name, string Words) Texts => (GameInformation.instance.mapSubmarineVolcanoInfo.myName, GameInformation.instance.mapSubmarineVolcanoInfo.myDescription);

    protected override string Name => "submarine-volcano";

    /// <summary>Its own air.</summary>
    public override ItemInfo.ItemID Fuel => ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO;

    public override bool HasCostumes => true;

    /// <summary>Of the map itself, or of the one that has the picked map beside it.</summary>
    protected override int NextPlace => Save.SubmarineVolcanoData?.PickedExtra is >= 0 and var parent ? parent : base.NextPlace;

    public override ModeOffer? Offer => base.Offer is { } next && Save.SubmarineVolcanoData is { PickedExtra: >= 0 and var parent } forge && forge.ExtraAt(parent) is { } extra
        ? next with
        {
            About = FBUtils.SafeStringFormat(Terms.Get("Dungeons/Depth"), forge.NameOf(parent, isBeside: true)),
            Stamina = StaminaOf(extra),
            Map = extra,
            Rewards = extra.GetRewards(),
            IsDone = false,
        }
        : base.Offer;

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

    public override void TellStart(BattleEvents events) => events.StartedMap("submarine_volcano_start", Run?.Floor ?? -1, withSquad: false);

    public override void TellResult(BattleEvents events) => events.JudgedVolcano(Run?.Floor ?? -1);

    /// <summary>Its tokens, twice.</summary>
    public override MoreOfIt? MoreOf(CollectionInfo tally)
    {
        const ItemInfo.ItemID token = ItemInfo.ItemID.EVENT_TOKEN_01;
        return FreeOffers.MoreShells.IsOpen && Save.SubmarineVolcanoData is { IsEventActive: true } && tally.DictEventTokenCollected.GetValueOrDefault(token) is > 0 and var count
            ? new(token, count, 2, FreeOffers.MoreShells, new("battle", "null", "watch-rv", "null")) : null;
    }

    public override object? Result(DataManager save) => save.dataSubmitScoreSubmarineVolcano;

    protected override void Write(GamePlayManager battle, WSPostScoreDungeonEventResponse reply) =>
        Save.dataSubmitScoreSubmarineVolcano = Fill(new DataSubmitScoreSubmarineVolcano(), battle, reply);
}
