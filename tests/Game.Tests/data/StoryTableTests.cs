using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class StoryTableTests
{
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
        int map = player.FindNextMapIndexContainExtraMap(-1);
        var extra = Assert.Single(player.MapInfoAt(map).MapExtraInfos);
        Assert.Single(story.GetMapInfoMetaData(map / 5, map % 5).ExtraInfos);
        Assert.NotEmpty(extra.rewards);
        Assert.Null(story.listStageInfo[map / 5].GetExtraMapMetaData(map % 5, 1));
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
            known.UnionWith(info.listEnemyInfo.Select(enemy => enemy.monsterType));
            foreach (var isle in info.MapExtraInfos)
            {
                Assert.Subset(known, isle.listEnemyInfo.Select(enemy => enemy.monsterType).ToHashSet());
                Assert.DoesNotContain(isle.mapDetail.listStagesInfo, stage => stage.pathWaveBoss == info.mapDetail.listStagesInfo[0].pathWaveBoss);
                Assert.NotEmpty(isle.listEnemyInfo.ExceptBy(info.listEnemyInfo.Select(enemy => enemy.monsterType), enemy => enemy.monsterType));
            }
        }
    }

    [Fact]
    public void StarsOfExtraMapsThatTheStoryLostDoNotCount()
    {
        using var world = new World(1);
        var story = (DataManager.Instance = new()).storyModeData;
        int map = story.FindNextMapIndexContainExtraMap(-1);
        foreach (int parent in new[] { map, 1000 })
            story.ListExtraStage.Add(new() { parentMapIndex = parent, ObsoleteStage = parent == map, extraStageStarsData = [new(2)] });
        story.ValidateData();
        Assert.Equal((2, 2), (story.GetTotalExtraStageStars(), story.GetTotalStarAtExtraStage(map, 0)));
    }
}
