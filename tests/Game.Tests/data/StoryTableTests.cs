/*
 * Checks the story tables and the player's progress that is laid over them: places of extra maps,
 * chapter gifts, enemy casts and stars. Where progress matters, a test opens a World, puts a fresh
 * DataManager in place and compares its storyModeData with the tables in GameInformation.instance.
 * The walks in SideIslesHaveACastOfTheirOwn and EveryMapShowsSomethingNew carry a set of what
 * earlier maps have shown, so they depend on going through the maps in story order.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class StoryTableTests
{
    /// <summary>
    /// The place counts maps that have extras, not the extras themselves: map 0 holds two, yet map
    /// 2 comes at place 1. A map without extras (1) or outside the chapter (-1) gets the last
    /// place, and a chapter without maps gives -1.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(2, 1)]
    [InlineData(1, 1)]
    [InlineData(-1, 1)]
    public void ExtraMapsAreCountedWithinTheirChapter(int map, int place)
    {
        var chapter = new StageMapStoryModeInfo { metaDataInfos = [new() { TotalExtraMap = 2 }, new(), new() { TotalExtraMap = 1 }, new()] };
        Assert.Equal(place, chapter.GetExtraMapIndex(map));
        Assert.Equal(-1, new StageMapStoryModeInfo().GetExtraMapIndex(map));
    }

    [Fact]
    public void TheWorldMapKnowsWhatHangsOnAMap()
    {
        using var world = new World(1);
        DataManager.Instance = new();
        var story = GameInformation.instance.mapStoryModeInfo;
        var player = DataManager.Instance.storyModeData;
        // Searching from -1 lets map 0 be found too.
        int map = player.FindNextMapIndexContainExtraMap(-1);
        var extra = Assert.Single(player.MapInfoAt(map).MapExtraInfos);
        // The player's side numbers maps through the whole story, the table by chapter and place.
        // With five maps to a chapter, map 7 would be chapter 1, place 2, both counted from zero.
        Assert.Single(story.GetMapInfoMetaData(map / 5, map % 5).ExtraInfos);
        Assert.NotEmpty(extra.rewards);
        // The map has a single extra at place 0, so asking for place 1 must give null instead of
        // failing.
        Assert.Null(story.listStageInfo[map / 5].GetExtraMapMetaData(map % 5, 1));
    }

    [Fact]
    public void ListsKnowHowMapsAndChaptersLook()
    {
        using var world = new World(1);
        var maps = GameInformation.instance.mapInfoData;
        Assert.Equal("", maps.GetUIMapInfo(MapInfo.StyleMap.Normal)!.description);
        Assert.Contains("No guns", maps.GetUIMapInfo(MapInfo.StyleMap.BurningLife)!.description);
        var chapters = GameInformation.instance.stageInfoData;
        // An empty place before it does no harm, and the first of two counts.
        chapters.listStageInfo = [null, .. chapters.listStageInfo, new() { stageIndex = 1 }];
        // The entry added at the end has the same index but no name, so this name shows that the
        // earlier entry was found.
        Assert.Equal("The Drowned Court", chapters.GetStageInfoByIndex(1)!.stageName);
        Assert.NotNull(chapters.GetStageInfoByIndex(1)!.spriteStageAvatar);
        Assert.Null(chapters.GetStageInfoByIndex(99));
    }

    [Fact]
    public void ChaptersWithAnotherGiftDrawItForEverybody()
    {
        using var world = new World(1);
        var player = (DataManager.Instance = new()).storyModeData;
        // This fills the list of chapter rewards, so it has to run before the list is read.
        player.CheckForRewardChestCanUnlock();
        var gifts = player.ListChapterRewardUnlockData;
        // With each gift claimed beforehand, an unclaimed one further down can only come from the
        // new list of gifts.
        gifts.ForEach(chapter => chapter.instantReward.Take());
        gifts[0].Unlock();
        gifts[0].ForceOpenAt(0);
        // There is one chest here, so place 7 does not exist; opening it must change nothing and
        // must not throw.
        gifts[0].ForceOpenAt(7);
        Assert.Equal([true], gifts[0].IsOpened);
        gifts[0].ResetOpened();
        Assert.Equal([false], gifts[0].IsOpened);
        // The middle number is the quantity. The list has one entry, for the first chapter, so the
        // second chapter's gift has to stay claimed.
        GameInformation.instance.mapStoryModeInfo.UpdateInstantRewards(["1:7:1"]);
        player.CheckWhenLogin();
        Assert.Equal((false, 7), (gifts[0].instantReward.isClaimed, gifts[0].instantReward.rewards[0].item.quantity));
        Assert.True(gifts[1].instantReward.isClaimed);

        // The next start counts from the table's own version again.
        gifts[0].instantReward.Take();
        GameInformation.instance.mapStoryModeInfo.UpdateInstantRewards(["1:9:1"]);
        player.CheckWhenLogin();
        Assert.Equal((false, 9), (gifts[0].instantReward.isClaimed, gifts[0].instantReward.rewards[0].item.quantity));
        gifts[0].instantReward.Take();
        // The gift of 7 was taken before the gift of 9. When it comes back it must stay claimed,
        // or switching between two lists would pay out again each time.
        GameInformation.instance.mapStoryModeInfo.UpdateInstantRewards(["1:7:1"]);
        player.CheckWhenLogin();
        Assert.True(gifts[0].instantReward.isClaimed);
    }

    /// <summary>
    /// Each of twenty players gets a World seeded with their own number, and at least five
    /// different items must turn up among them. A gift drawn once for everybody would leave a
    /// single item in the set.
    /// </summary>
    [Theory]
    [InlineData("[SoulStoneX5]:5:1")]
    [InlineData("[PetShardX10]:10:1")]
    public void AGiftThatChanceDecidesIsNotTheSameForEverybody(string pool)
    {
        var gifts = new HashSet<ItemInfo.ItemID>();
        for (int player = 0; player < 20; player++)
        {
            using var world = new World(player);
            var story = (DataManager.Instance = new()).storyModeData;
            // The pool has to be in place before the rewards are made, because the item is read
            // straight afterwards without another login.
            GameInformation.instance.mapStoryModeInfo.UpdateInstantRewards([pool]);
            story.CheckForRewardChestCanUnlock();
            gifts.Add(story.ListChapterRewardUnlockData[0].instantReward.rewards.Single().item.infoId);
        }
        Assert.InRange(gifts.Count, 5, 20);
    }

    /// <summary>Somebody else than on the map beside it, whom the player knows.</summary>
    [Fact]
    public void SideIslesHaveACastOfTheirOwn()
    {
        using var world = new World(1);
        var story = (DataManager.Instance = new()).storyModeData;
        var known = new HashSet<IEnemyController.TypeEnemy>();
        for (int map = 0; map < GameInformation.instance.mapStoryModeInfo.TotalMaps; map++)
        {
            var info = story.MapInfoAt(map);
            // The map's own enemies are added before its isles are checked, so an isle may use
            // those just met on the map beside it, but none that first appear on a later map.
            known.UnionWith(info.listEnemyInfo.Select(enemy => enemy.monsterType));
            foreach (var isle in info.MapExtraInfos)
            {
                Assert.Subset(known, isle.listEnemyInfo.Select(enemy => enemy.monsterType).ToHashSet());
                Assert.DoesNotContain(isle.mapDetail.listStagesInfo, stage => stage.pathWaveBoss == info.mapDetail.listStagesInfo[0].pathWaveBoss);
                // Sharing some enemies with the neighbouring map is allowed; at least one kind
                // must be missing there.
                Assert.NotEmpty(isle.listEnemyInfo.ExceptBy(info.listEnemyInfo.Select(enemy => enemy.monsterType), enemy => enemy.monsterType));
                // What its card promises, in every second wave.
                int highlights = SideIsleSheet.Instance.isles[isle.nameTerm["Story/Isle_".Length..]].highlights;
                // Highlights fill every second wave, so three of them need a sequence of exactly
                // six waves.
                Assert.All(isle.mapDetail.listStagesInfo, stage => Assert.Equal(2 * highlights, stage.listWaveTypeInfo[0].listSequenceWave.Count));
            }
        }
    }

    /// <summary>Each face on a card has a wave in which it can come, and whoever comes in any case has one there. On wrecks others stay away each day.</summary>
    [Fact]
    public void CardsShowThoseWhoCome()
    {
        using var world = new World(1);
        var story = (DataManager.Instance = new()).storyModeData;
        var wrecks = GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo.SelectMany(wreck => wreck.ListStageDetail).ToList();
        wrecks.ForEach(deck => deck.MeetKinds(new()));
        var maps = Enumerable.Range(0, GameInformation.instance.mapStoryModeInfo.TotalMaps).Select(map => story.MapInfoAt(map)).SelectMany(map => map.MapExtraInfos.Prepend(map));
        // Maps whose first stage has entries in overideStage are left out of the comparison.
        foreach (var map in maps.Concat(wrecks.Select(deck => deck.map)).Where(map => map.mapDetail.listStagesInfo[0].overideStage.Count == 0))
        {
            // Kinds from Boss01 upwards in the enum are dropped, so only ordinary enemies are
            // compared.
            var shown = map.listEnemyInfo.Select(enemy => enemy.monsterType).Where(kind => kind < IEnemyController.TypeEnemy.Boss01).ToHashSet();
            // Those in fixed waves are sure to come; those in drawn waves are merely possible. The
            // card must show the first group and may show nobody outside the two together.
            HashSet<IEnemyController.TypeEnemy> sure = [], possible = [];
            foreach (var stage in map.mapDetail.listStagesInfo)
            {
                var waves = stage.listWaveTypeInfo[0];
                // The copy carries the fixed sequence alone, so kinds that are only drawn by
                // chance do not get in among the sure ones.
                sure.UnionWith(StoryMapSheet.KindsOf(new() { listSequenceWave = waves.listSequenceWave }));
                // Waves are drawn only if the fixed ones end before the boss: with the boss in
                // wave 10, nine fixed waves leave no room. A kind also needs a formation light
                // enough for the map's density limit, or it could not be drawn.
                if (waves.listSequenceWave.Count < stage.numWaveToFightBoss - 1)
                    possible.UnionWith(waves.listMonsterTypeInfo.Select(drawn => drawn.monsterTypeInfo)
                        .Where(kind => kind.listWavePatternInfo.Exists(wave => wave.wavePatternWeight <= map.mapDetail.weightLimitGenerator.maxDensityLimit)).Select(kind => kind.typeEnemy));
            }
            Assert.Subset(shown, sure);
            // A kind that appears only in fixed waves is missing from the drawn ones, so both are
            // joined before the card is held against them.
            possible.UnionWith(sure);
            Assert.Subset(possible, shown);
        }
    }

    /// <summary>
    /// A battle takes two minutes, and nobody shall wait five for the next surprise: each map brings an enemy, a guardian, a
    /// formation, an obstacle or a sky that no earlier one can have shown. Another colour or two old formations in a row are none.
    /// </summary>
    [Fact]
    public void EveryMapShowsSomethingNew()
    {
        using var world = new World(1);
        var shown = new HashSet<string>();
        List<string> stale = [];
        var chapters = StoryMapSheet.Instance.chapters;
        for (int chapter = 0; chapter < chapters.Count; chapter++)
        {
            for (int i = 0; i < chapters[chapter].maps.Count; i++)
            {
                var map = chapters[chapter].maps[i];
                string[] surprises =
                [
                    chapters[chapter].sky, .. map.Enemies(room: 4).Select(enemy => enemy.monsterType.ToString()), .. map.Waves.SelectMany(ShapesOf),
                    .. GamePlayModeInfo.LoadWave(map.GuardianPath).monsters.Select(guard => guard.defaultPrefab.Path),
                ];
                // A map is stale only if each of its surprises is known already; a single new one
                // is enough.
                if (shown.IsSupersetOf(surprises))
                    stale.Add($"{chapter + 1}-{i + 1}");
                shown.UnionWith(surprises);
                // Formations that chance might have drawn within twelve waves are added only after
                // the check. They do not count as news for this map, but a later map cannot claim
                // them as its own.
                shown.UnionWith(map.Groups(waves: 12).listMonsterTypeInfo.SelectMany(kind => kind.monsterTypeInfo.listWavePatternInfo).SelectMany(wave => ShapesOf(wave.wavePatternPath)));
            }
        }
        // Comparing with an empty string makes a failure name the stale maps, such as "2-3" for
        // the third map of the second chapter.
        Assert.Equal("", string.Join(", ", stale));

        // "battle/waves/row+snake-capnut" shows "row" and "snake".
        static string[] ShapesOf(string wave) => wave.Contains("obstacles/") ? [wave] : wave[(wave.LastIndexOf('/') + 1)..].Split('-')[0].Split('+');
    }

    [Fact]
    public void StarsOfExtraMapsThatTheStoryLostDoNotCount()
    {
        using var world = new World(1);
        var story = (DataManager.Instance = new()).storyModeData;
        int map = story.FindNextMapIndexContainExtraMap(-1);
        // The entry of a real map is wrongly marked obsolete and the entry of map 1000 wrongly is
        // not. ValidateData has to turn both marks round, so the total is 2 instead of 4.
        foreach (int parent in new[] { map, 1000 })
            story.ListExtraStage.Add(new() { parentMapIndex = parent, ObsoleteStage = parent == map, extraStageStarsData = [new(2)] });
        story.ValidateData();
        Assert.Equal((2, 2), (story.GetTotalExtraStageStars(), story.GetTotalStarAtExtraStage(map, 0)));
        Assert.Equal([true, false, false], [DataHelper.IsCompleteExtraMap(story, map, 0), DataHelper.IsCompleteExtraMap(story, map, 1), DataHelper.IsCompleteExtraMap(story, map + 1, 0)]);
    }

    [Fact]
    public void StarsAreFoundByChapterAndPlace()
    {
        using var world = new World(1);
        var story = (DataManager.Instance = new()).storyModeData;
        story.ValidateData();
        // ValidateData runs first because the next step writes by index, which needs lists that
        // already reach this map.
        int map = story.GetMapIndexByStageIndexAndSubMapIndex(1, 2);
        (story.stars[map], story.listStarData[map]) = (2, new(2));
        Assert.Equal((2, 2, 0), (story.GetTotalStarAtSubMapAndStage(1, 2), story.GetStarDataAtSubMapAndStage(1, 2)?.CountTotalStar(), story.GetTotalStarAtSubMapAndStage(1, 1)));
        (story.stars, story.listStarData) = ([], []);
        // Lists that are too short for the map must read as no stars, not as an index error.
        Assert.Equal((0, null), (story.GetTotalStarAtSubMapAndStage(1, 2), story.GetStarDataAtSubMapAndStage(1, 2)));
    }
}
