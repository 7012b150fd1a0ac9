using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The maps of the story and the extra stages beside them.</summary>
public class StoryBattle : BattleMode
{
    private static StoryModeData Story => Save.storyModeData;

    public override string Rules => "battle/modes/story";

    public override MapInfo? Map => Story.StageSelected;

    public override UnlockFeatureType Feature => UnlockFeatureType.None;

    public override ModeOffer Offer => OfferOf(Story.NextMap);

    /// <summary>A map of the story, or one of the stages beside it.</summary>
    /// <param name="extra">-1 for the map itself.</param>
    public static ModeOffer OfferOf(int map, int extra = -1)
    {
        var info = Story.KnownMap(map);
        var record = extra < 0 ? null : Story.ListExtraStage.Find(data => data.parentMapIndex == map);
        if (extra >= 0)
            info = info.MapExtraInfos[extra];
        bool isWon = extra < 0 ? map < Story.currentMap : record?.currentExtraStage > extra;
        int starsLeft = extra < 0 && isWon ? Story.listStarData[map].stars.Count(static star => !star) : 0;
        return new(
            extra < 0 ? MapStoryModeInfo.NameOf(map) : Terms.Get(info.nameTerm),
            extra < 0 ? FBUtils.SafeStringFormat(Terms.Get("Story/Stage"), FBUtils.StageLabel(map)) : $"{Terms.Get("Story/SideIsle")} {FBUtils.ExtraStageLabel(map)}",
            info.staminaCost, info, isWon ? [new(new StackableItemData(ItemInfo.ItemID.gold, 0)), .. PayOfStars(starsLeft)] : info.GetRewards())
        {
            Words = GameInformation.instance.mapInfoData.GetUIMapInfo(info.styleMap)?.description is { Length: > 0 } special ? special
                : extra < 0 ? "" : Terms.Get($"{info.nameTerm}_About"),
            IsClaimed = isWon,
            NextChest = starsLeft > 0 ? Story.NextChest : null,
            Goals = MapStars.GoalsOf(info),
            Stars = extra < 0 ? Story.listStarData[map].stars : record?.extraStageStarsData.ElementAtOrDefault(extra)?.stars ?? [],
            AdvisedLevel = AdviceFor(map, info.ShipRequired),
            Hits = extra >= 0 && info.category != GameSetting.EGameCategory.GoldRush && info.styleMap != MapInfo.StyleMap.BurningLife
                ? Load<GamePlayModeInfo>(Of(GamePlayMode.StoryMode).Rules)!.HitsAtSideIsle : null,
        };
    }

    /// <summary>The only ship that may fly there is up to it as it comes.</summary>
    private static int AdviceFor(int map, IMountInfo.MountType ship)
    {
        int fitting = StorySheet.Instance.FittingLevel(map);
        return DOListShip.Instance.GetMountInfo(ship) is { basicLevel: var level } ? Math.Min(level, fitting) : fitting;
    }

    /// <summary>What stars bring that are won after the first victory.</summary>
    public static List<WSRewardData> PayOfStars(int stars) =>
        stars > 0 ? [new(new StackableItemData(ItemInfo.ItemID.diamond, stars * StorySheet.Instance.laterStar))] : [];

    public override string Place => StoryPlace.Name(Story.currentMapSelected, IsExtraStage);

    public override bool HasHelp => Story.currentStage == 0 && Story.currentMapSelected == Story.currentMap;

    public override bool ShowsScore => false;

    public override bool CountsWaves => true;

    public override bool IsStory => true;

    public override bool IsExtraStage => Story.currentExtraMapSelected >= 0;

    /// <summary>On the newest map only.</summary>
    public override bool HasExtraStages => !IsExtraStage && Story.currentMapSelected == Story.currentMap;

    public override string LeaveButton => Constant.kQuit;

    /// <summary>Early maps and those without guns bring one formation after another, others mix them.</summary>
    public override int MostFormations =>
        !WaveRules.UseLvlDesignAug23 ? int.MaxValue
        : Story.currentMap < WaveRules.StageUnlockMixedWave || Map?.styleMap == MapInfo.StyleMap.BurningLife ? 1 : WaveLeaderController.MaxSubStageStoryMode;

    public override BossAngryConfig? TemperOfBosses => IsExtraStage ? GameInformation.instance.storyExtraStageInfo.bossAngryConfig : null;

    public override ReviveRules Revives
    {
        get
        {
            if (!IsExtraStage)
                return ReviveRules.Usual(ReviveHelper.GetCurrentReviveNumEachBattleConfig().numReviveInStoryModeEachBattle);
            var rules = GameInformation.instance.storyExtraStageInfo;
            return new(
                rules.maxRevive == -1 ? int.MaxValue - 1 : Math.Max(rules.maxRevive, 1),
                rules.limitTimeUseDiamondRevive, rules.limitNumberOfVideoAdsRevive, rules.diamondNeedToRevive, CanBeFree: true);
        }
    }

    public override int? LevelOfBoss => StorySheet.Instance.FittingLevel(Story.currentMapSelected);

    /// <summary>Each boss speaks once: when a chapter's last map is new, and not again to who has lost to him.</summary>
    public override DataDialogueList? TakeWordsOfBoss(bool isBeaten)
    {
        if (IsExtraStage || Story.currentMapSelected != Story.currentMap || Map is not { IsLastOfChapter: true })
            return null;
        if (!isBeaten)
        {
            if (Story.showedStoryDialogs.Contains(Story.currentMap))
                return null;
            Story.showedStoryDialogs.Add(Story.currentMap);
        }
        string list = $"DataObject/Dialogues/Boss_{Story.GetStageIndexByMapIndex(Story.currentMap) + 1:00}{(isBeaten ? "_After" : "")}";
        return Assets.Exists<DataDialogueList>(list) ? Assets.Load<DataDialogueList>(list) : null;
    }

    public override void Enter()
    {
        if (!GameSetting.IsDemoShip)
            Story.EnterLevel(Story.currentMapSelected);
    }

    public override List<string> Goals => Map is { } map ? MapStars.GoalsOf(map) : base.Goals;

    public override List<string> ShortGoals => Map?.styleMap == MapInfo.StyleMap.BurningLife ? [.. base.ShortGoals.SkipLast(1), Terms.Get("Battle/ShortFree")] : base.ShortGoals;

    public override bool[] Stars(GamePlayManager battle) => MapStars.Of(battle.collectionInfo);

    public override bool[] StarsWon => (IsExtraStage
        ? Story.GetStarDataAtExtraStage(Story.currentMapSelected, Story.currentExtraMapSelected) : Story.listStarData.ElementAtOrDefault(Story.currentMapSelected))?.stars ?? new bool[3];

    /// <summary>Only the first victory has rewards of its own.</summary>
    public override BattlePromise Promise
    {
        get
        {
            var (map, extra) = (Story.currentMapSelected, Story.currentExtraMapSelected);
            bool isFirst = extra < 0 ? map == Story.currentMap : Story.ListExtraStage.Find(record => record.parentMapIndex == map)?.currentExtraStage == extra;
            return base.Promise with { Map = map, Side = extra, Rewards = isFirst && Map is { } info ? [info.GetRewards()] : [] };
        }
    }

    public override void ReturnTo(BattlePromise promise) => Story.Select(promise.Map, promise.Side);

    public override void GiveBack(BattlePromise promise)
    {
        base.GiveBack(promise);
        // Some maps are for one ship alone.
        Save.mountData.ResetCurrentMountDetail();
    }

    public override void Post(GamePlayManager battle, Action<WSError?> answered)
    {
        WebserviceHelper.Instance.PostScoreStoryMode(battle.collectionInfo, battle.Promise, battle.isWin, (isSuccess, error, reply) =>
        {
            if (isSuccess && reply != null)
            {
                UtilitiesForGamePlayManager.Count(battle, reply.levelUpRewards is { Count: > 0 }, () =>
                {
                    if (!battle.isWin && !GameSetting.IsDemoShip)
                        Story.LoseLevel(Story.currentMapSelected);
                });
                UtilitiesForGamePlayManager.HandleAfterSubmitScoreOnStoryMode(battle, reply);
            }
            answered(isSuccess ? null : error);
        });
        // A ship on trial was lent for this battle.
        Save.mountData.ResetCurrentMountDetail();
        Save.petData.ResetTempPet();
    }

    public override bool IsReported => true;

    public override (int Stage, int Plays, int Losses) Position
    {
        get
        {
            int map = Math.Max(Story.currentMapSelected, 0);
            return (map, Story.GetPlayIndexAt(map), Story.GetLoseIndexAt(map));
        }
    }

    public override void TellStart(BattleEvents events) => events.StartedStory();

    public override void TellResult(BattleEvents events) => events.JudgedStory();

    /// <summary>The furthest map.</summary>
    public override bool Pay() => BattleStart.PayStory(Story.currentMap);

    public override int Stamina => Map?.staminaCost ?? 0;

    public override ScreenID Screen => ScreenID.StoryMode;

    public override MoreOfIt? MoreOf(CollectionInfo tally)
    {
        var ads = GameInformation.instance.videoAdInfo;
        int multiplier = IsExtraStage ? ads.CoinDropExtraStageStoryModeMultiplier : ads.CoinDropStoryModeMultiplier;
        return FreeOffers.MoreGold.IsOpen && tally.gold > 0 && StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Gold_collected_bonus)
            ? new(ItemInfo.ItemID.gold, tally.gold * (multiplier - 1), multiplier, FreeOffers.MoreGold, new("battle", "null", "coin_drop_story_mode", "null")) : null;
    }

    public override object? Result(DataManager save) => save.dataSubmitScoreStoryMode;

    public override Func<bool> PlayAgain()
    {
        var (map, extra) = (Story.currentMapSelected, Story.currentExtraMapSelected);
        if (GameSetting.IsDemoShip)
            return () => BattleStart.PrepareDemo(map);
        return () => BattleStart.PayStory(map, extra);
    }
}

/// <summary>The three stars of a won map: won, unhurt, most of the enemies gone.</summary>
public static class MapStars
{
    /// <summary>The share of the enemies that earns a star.</summary>
    public const float KillsForStar = 0.9f;

    /// <summary>What each of them asks for.</summary>
    public static readonly string[] Terms = ["Battle/StarClear", "Battle/StarUnhurt", "Battle/StarKills"];

    public static readonly string[] ShortTerms = ["Battle/ShortClear", "Battle/ShortUnhurt", "Battle/ShortKills"];

    public static List<string> Goals => [.. Terms.Select(term => Engine.Terms.Get(term))];

    /// <summary>Where nobody can be beaten the last star is a gift.</summary>
    public static List<string> GoalsOf(MapInfo map) => map.styleMap == MapInfo.StyleMap.BurningLife ? [.. Goals.SkipLast(1), Engine.Terms.Get("Battle/StarFree")] : Goals;

    public static bool[] Of(CollectionInfo tally) => [true, !tally.mountLostHp, tally.percentEnemiesKilled >= KillsForStar];
}
