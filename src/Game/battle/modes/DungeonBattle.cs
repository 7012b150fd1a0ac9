using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The dungeons of the three elements: a battle against time, judged by its score.</summary>
public class DungeonBattle : BattleMode
{
    private static readonly ResourceLogParams log = new("dungeon", "submit-dungeon", "claim-reward");

    private static readonly ResourceLogParams levelUpLog = new("levelup", "null", "claim-reward");

    private static readonly string[] goalTerms = ["ShipDungeonV2/ChallengeBasicReward", "ShipDungeonV2/ChallengeMediumReward", "ShipDungeonV2/ChallengeAdvancedReward"];

    private static ShipDungeonV2Data Data => ShipDungeonV2Storage.Instance.Data;

    /// <summary>The stage of the next battle; null for one that does not exist.</summary>
    public static DOShipDungeonV2StageDetail? Stage
    {
        get
        {
            var stage = Dungeon?.ListStageDetail.ElementAtOrDefault(Data.CurrentDungeonStageIndex);
            stage?.MeetKinds(Data.CurrentShipDungeonV2DungeonStageData);
            return stage;
        }
    }

    private static ShipDungeonV2TypeInfo? Dungeon => GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo.ElementAtOrDefault(Data.CurrentDungeonIndex);

    public override string Rules => "battle/modes/dungeon";

    public override MapInfo? Map => Stage?.map;

    public override UnlockFeatureType Feature => UnlockFeatureType.Dungeon;

    public override bool IsNew => !Data.hasOpened;

    public override void ChooseNext() => Data.ChooseNextDeck(Data.lastDungeonPlayedIndex);

    public override ModeOffer? Offer
    {
        get
        {
            Data.CheckForRefreshDungeonOnNewDay();
            if (Dungeon is not { } dungeon || Stage is not { } stage)
                return null;
            var record = Data.CurrentShipDungeonV2DungeonStageData;
            return new(Terms.Get($"ShipDungeonV2/Wreck_{dungeon.Element}"), FBUtils.SafeStringFormat(Terms.Get("ShipDungeonV2/Deck"), Data.CurrentDungeonStageIndex + 1),
                stage.map.staminaCost, stage.map, Prizes.LastOrDefault() ?? [])
            {
                Goals = GoalsFor(Prizes, stage.StarChallenge),
                Stars = [.. stage.StarChallenge.Select((_, i) => i < record.Star)],
                AdvisedLevel = stage.RecommendedShipLevel,
                BattlesToday = Data.TodayAttempt,
                PaysAgain = true,
            };
        }
    }

    /// <summary>Of the dive in play, whatever is left of the day since it began.</summary>
    public override List<string> Goals => GoalsFor(GamePlayManager.instance?.Promise.Rewards ?? Prizes, Marks);

    public override bool[] StarsWon => [.. Marks.Select((_, star) => star < Data.CurrentShipDungeonV2DungeonStageData.Star)];

    public override float TimeLimit => Stage?.timeLimit ?? 0;

    public override int? LevelOfBoss => Stage?.RecommendedShipLevel;

    public override List<float> Marks => GamePlayManager.instance?.Promise is { Marks: { Count: > 0 } promised } ? promised : Stage?.StarChallenge ?? [];

    public override bool ShowsScoreOfKills => true;

    public override string LeaveButton => Constant.kQuit;

    public override (int Stage, int Plays, int Losses) Position => (Data.CurrentDungeonStageIndex,
        Data.GetPlayIndex(Data.lastDungeonPlayedIndex, Data.CurrentDungeonStageIndex), Data.GetLoseIndex(Data.lastDungeonPlayedIndex, Data.CurrentDungeonStageIndex));

    public override bool IsReported => true;

    public override void TellStart(BattleEvents events) => events.StartedDungeon(Data.CurrentDungeonIndex, Dungeon?.Element ?? default, Data.CurrentDungeonStageIndex);

    public override void TellResult(BattleEvents events)
    {
        if (Dungeon is { } dungeon && Stage is { } stage)
            events.JudgedDungeon(Data.CurrentDungeonIndex, stage, dungeon.Element, Data.CurrentDungeonStageIndex, StarsOf(GamePlayManager.Current));
    }

    /// <summary>Each stage once it was reached. When the day's dives are used up, it brings stars and nothing else.</summary>
    public override bool Pay()
    {
        if (Stage is not { } stage || !BattleStart.PayStamina(GamePlayMode.ShipDungeon, stage.map.staminaCost, "ShipDungeon"))
            return false;
        Data.lastDungeonPlayedIndex = Data.CurrentDungeonIndex;
        return true;
    }

    /// <summary>A dive's start is told with the number of those before it.</summary>
    public override void Begun() => Data.IncreasePlayIndex(Data.CurrentDungeonIndex, Data.CurrentDungeonStageIndex);

    /// <summary>The prizes lie there for a day.</summary>
    public override long Term => Seconds(Data.lastRefresh);

    public override BattlePromise Promise
    {
        get
        {
            Data.CheckForRefreshDungeonOnNewDay();
            return base.Promise with { Rewards = Prizes, Marks = Stage?.StarChallenge ?? [] };
        }
    }

    public override int Stamina => Stage?.map.staminaCost ?? 0;

    public override Func<bool> PlayAgain() => Pay;

    /// <summary>The deck below the last one, once that was won; null without one, or without a dive left today.</summary>
    public static Func<bool>? NextDeck()
    {
        int next = Data.CurrentDungeonStageIndex + 1;
        if (next > Data.CurrentShipDungeonV2DungeonData.CurrentClearedStageIndex || next >= Dungeon?.ListStageDetail.Count || Data.TodayAttempt < 1)
            return null;
        return () =>
        {
            Data.CurrentDungeonStageIndex = next;
            bool isPaid = Current.Pay();
            if (!isPaid)
                Data.CurrentDungeonStageIndex = next - 1;
            return isPaid;
        };
    }

    public override BattleDefaultTab Tab => BattleDefaultTab.Dungeon;

    public override ScreenID Screen => ScreenID.Wreck;

    public override string ResultScreen => "battle/results/dungeon";

    /// <summary>The first mark is what counts, whether the ship fell or the time is over. Who gives up has not won.</summary>
    public override bool IsWon(GamePlayManager battle, bool hasReachedTheEnd) => !battle.didQuitByUser && StarsOf(battle) > 0;

    public override bool[] Stars(GamePlayManager battle)
    {
        int stars = StarsOf(battle);
        return [stars > 0, stars > 1, stars > 2];
    }

    public override void Post(GamePlayManager battle, Action<WSError?> answered) =>
        WebserviceHelper.Instance.PostScoreDungeonMode(Stage ?? throw new InvalidOperationException("There is no such deck"), battle.collectionInfo, battle.Promise, battle.isWin, (isSuccess, error, reply) =>
        {
            if (isSuccess && reply != null)
            {
                UtilitiesForGamePlayManager.Count(battle, reply.levelUpRewards is { Count: > 0 }, () =>
                {
                    if (!battle.isWin)
                        Data.IncreaseLoseIndex(Data.lastDungeonPlayedIndex, Data.CurrentDungeonStageIndex);
                });
                Write(battle, reply);
            }
            answered(isSuccess ? null : error);
        });

    public override object? Result(DataManager save) => save.dataSubmitScoreShipDungeonV2;

    private static void Write(GamePlayManager battle, WSPostScoreShipDungeonV2Response reply)
    {
        var tally = battle.collectionInfo;
        var missions = Save.missionData;
        int powerUps = tally.teamPowerUpCollectedCount + tally.doubleScoreCollectedCount + tally.specialSkillCollectedCount + tally.dualShotCollectedCount;
        if (powerUps > 0)
            missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.CollectPowerUp_Dungeon, powerUps);
        missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.KillBoss_Dungeon, tally.numBossesKilled);
        missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.PlayDungeonModeXTime, 1);
        missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.KillXTypeOfMonster_Dungeon, 0, tally.typeMonstersKilled);
        UtilitiesForGamePlayManager.TakeCollected(battle, reply.egg, reply.highScore, log);
        UtilitiesForGamePlayManager.KeepLevelUpRewards(reply.levelUpRewards, levelUpLog);
        if (battle.isWin)
        {
            var dungeon = Data.CurrentShipDungeonV2DungeonData;
            if (Data.CurrentDungeonStageIndex >= dungeon.CurrentClearedStageIndex)
                dungeon.CurrentClearedStageIndex++;
            var stage = Data.CurrentShipDungeonV2DungeonStageData;
            stage.Star = Math.Max(stage.Star, reply.stars);
        }
        Save.dataSubmitScoreShipDungeonV2 = UtilitiesForGamePlayManager.Fill(new DataSubmitScoreDungeonMode { response = reply, isWin = battle.isWin }, battle);
    }

    private static int StarsOf(GamePlayManager battle) => Stage?.StarsOf(battle.collectionInfo.score, battle.Promise) ?? 0;

    /// <summary>Of one star, two and three, for who dives now. Without a dive left there are none.</summary>
    private static List<List<WSRewardData>> Prizes => Stage is { } stage && Data.TodayAttempt > 0
        ? [.. stage.StarChallenge.Select((_, star) => stage.RewardsOf(star + 1, Data.CurrentShipDungeonV2DungeonStageData))] : [];

    /// <summary>The score of each star, and how many prizes it brings, if any.</summary>
    private static List<string> GoalsFor(List<List<WSRewardData>> prizes, List<float> marks) => Stage is not { } stage ? [] :
    [
        .. marks.Select((score, star) => FBUtils.SafeStringFormat(Terms.Get(prizes.Count > 0 ? goalTerms[star] : "ShipDungeonV2/ChallengePractice"),
            score.ToString("N0", Terms.Culture), stage.timeLimit, (prizes.ElementAtOrDefault(star) ?? []).Sum(static reward => reward.GetItemQuantity))),
    ];
}

/// <summary>A map beside the story, which leaves nothing behind.</summary>
public class SideStoryBattle : BattleMode
{
    public override string Rules => "battle/modes/story";

    public override MapInfo? Map => Save.storyModeData.mapInfoSelected;

    public override bool LeavesStragglers => true;

    public override bool FollowsTheStory => true;
}

/// <summary>Where designers try a map.</summary>
public class TestBattle : SideStoryBattle
{
    public override bool HasPlannedWaves => true;

    public override bool FollowsTheStory => false;
}
