using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class StoryTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly StoryModeData story;

    public StoryTests()
    {
        DataManager.Instance = new();
        story = DataManager.Instance.storyModeData;
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(4, 0, 4)]
    [InlineData(5, 1, 0)]
    [InlineData(24, 4, 4)]
    [InlineData(25, 5, 0)]
    [InlineData(-1, -1, -1)]
    public void MapsAreCountedAcrossChapters(int map, int stage, int subMap)
    {
        Assert.Equal((stage, subMap), story.GetStageAndSubMapSelected(map));
        if (story.MapInfoAt(map) != null)
            Assert.Equal(map, story.GetMapIndexByStageIndexAndSubMapIndex(stage, subMap));
    }

    /// <summary>The map and the cards of the stages show them.</summary>
    [Fact]
    public void EverybodyInTheStoryHasAPortrait()
    {
        var maps = Enumerable.Range(0, GameInformation.instance.mapStoryModeInfo.TotalMaps).Select(story.MapInfoAt);
        var kinds = maps.SelectMany(map => map.listEnemyInfo).DistinctBy(enemy => (enemy.monsterType, enemy.element));
        Assert.DoesNotContain(kinds, enemy => GameInformation.instance.monsterInfos.FindByMonsterID(enemy.monsterType)?.AvatarOf(enemy.element) == null);
    }

    /// <summary>Nestlass was shown as her grandmother, others as the small ones of their kind.</summary>
    [Fact]
    public void WhoWaitsAtTheEndLooksTheSameOnTheCard()
    {
        foreach (string path in StoryMapSheet.Instance.chapters.SelectMany(chapter => chapter.maps).Select(map => map.GuardianPath).Where(path => path != "").Distinct())
        {
            var fighter = GamePlayModeInfo.LoadWave(path).monsters[0].defaultPrefab;
            var card = GameInformation.instance.monsterInfos.FindByMonsterID(MapInfo.GuardsOf(path).First().monsterType);
            Assert.Equal(fighter.Get<IBossController>().myNameTerm, card.nameTerm);
            Assert.Equal(PersonOf(fighter.Prototype.GetInChildren<Figure>(includeInactive: true).Picture.Path), PersonOf(card.avatarPath));
        }

        // Of "battle/boss-millmother-portrait@fire".
        static string PersonOf(string picture) => string.Join('-', picture.Split('-', '@').Take(2));
    }

    /// <summary>Players choose their ship by it. The Kilnfather burned red once.</summary>
    [Theory]
    [InlineData(24, false)]
    [InlineData(74, true)]
    public void ACardTellsInWhichElementABossReturns(int map, bool isWater) =>
        Assert.Equal(isWater, story.MapInfoAt(map).Elements.Contains(ICharacterController.Element.water));

    /// <summary>Where life burns away a hit costs a share of it, and what is left may run out while the ship still blinks.</summary>
    [Fact]
    public void LifeAlsoBurnsOutWhileTheShipBlinks()
    {
        BattleSetup.SideIsle(Enumerable.Range(0, 100).First(map => story.MapInfoAt(map).MapExtraInfos.Exists(isle => isle.styleMap == MapInfo.StyleMap.BurningLife)), level: 10);
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        var battle = GamePlayManager.instance;
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(120);
        battle.waveManager.StopRoutines();
        battle.enemyContainer.listEnemies.ToList().ForEach(enemy => enemy.DestroyEnemy());
        var ship = battle.Mount;
        ship.hp = battle.currentGamePlayInfo.PointsOfHit + 2;
        ship.SetUpHitByEnemy();
        Assert.True(ship.immortal);
        for (int i = 0; i < 60 * 8; i++)
        {
            // No heart saves it.
            foreach (var item in battle.itemContainer.listItem.Concat(battle.powerUpContainer.listItem).ToList())
                item.Object.Position = new(0, 4);
            world.Frame();
        }
        Assert.False(battle.Mount is { currentState: IMountController.State.fly });
    }

    [Theory]
    [InlineData(GameSetting.EGameCategory.Normal, false)]
    [InlineData(GameSetting.EGameCategory.SaveHostage, true)]
    public void CaptivesWaitInTheirOwnStages(GameSetting.EGameCategory category, bool areThere)
    {
        int map = Enumerable.Range(0, 100).First(map => story.MapInfoAt(map).MapExtraInfos.Exists(extra => extra.category == category));
        BattleSetup.Story(map, level: 100);
        story.currentExtraMapSelected = 0;
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        var battle = GamePlayManager.instance;
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        bool wasSeen = false;
        for (int i = 0; i < 25 * Clock.FramesPerSecond; i++)
        {
            world.Frame();
            battle.Mount.Object.Position = new(0, -20);
            wasSeen |= i % 30 == 0 && Pools.Of(Constant.poolNameMonster).SubPools.Any(pool => pool.Template.Name.StartsWith("hostage", StringComparison.Ordinal) && pool.Spawned.Count > 0);
        }
        Assert.Equal(areThere, wasSeen);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(11)]
    public void ACardOfASideIsleTellsHowManyHitsTheShipCanTakeThere(int vipLevel)
    {
        int map = Enumerable.Range(0, 100).First(map => story.MapInfoAt(map).MapExtraInfos is [{ category: GameSetting.EGameCategory.Normal, styleMap: not MapInfo.StyleMap.BurningLife }, ..]);
        BattleSetup.SideIsle(map);
        DataManager.Instance.playerData.vipData.vipLevel = vipLevel;
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        Assert.Equal((int)GamePlayManager.instance.Mount.hp, StoryBattle.OfferOf(map, 0).Hits);
    }

    [Fact]
    public void WhereNobodyHasGunsTheStarForBeatenFoesIsAGift()
    {
        BattleSetup.SideIsle(Enumerable.Range(0, 100).First(map => story.MapInfoAt(map).MapExtraInfos.Exists(extra => extra.styleMap == MapInfo.StyleMap.BurningLife)));
        world.Get<AutoPilot>();
        Scenes.LoadNow("GamePlay");
        var battle = GamePlayManager.instance;
        for (int i = 0; i < 10 * Clock.FramesPerSecond; i++)
        {
            world.Frame();
            world.Get<Input>().EndFrame();
        }
        Assert.True(battle.CountEnemySpawned > battle.CountEnemyDied);
        battle.SetUpEndGame(true);
        Assert.True(BattleMode.Current.Stars(battle)[2]);
        Assert.Equal(Terms.Get("Battle/StarFree"), BattleMode.Current.Goals[2]);
    }

    /// <summary>The last of them pays best. Only a gate that wants stars leads back to easy ones.</summary>
    [Theory]
    [InlineData(new[] { 3, 97 }, 97)]
    [InlineData(new int[0], 99)]
    public void BehindTheStoryItsLastMapsGoOn(int[] lackingAStar, int next)
    {
        story.currentMap = StoryModeData.TotalMaps;
        story.lastCurrentStage = story.currentStage;
        for (int map = 0; map < story.currentMap; map++)
        {
            story.listStarData[map] = new(lackingAStar.Contains(map) ? 2 : 3);
            story.stars[map] = story.listStarData[map].CountTotalStar();
        }
        Assert.Equal(next, story.NextMap);
    }

    [Fact]
    public void AChapterWaitsForItsStars()
    {
        story.currentMap = 5;
        Assert.True(story.HasClearedAllMapInStage());
        Assert.False(story.IsStageUnlocked(1));
        story.UnlockStage();
        Assert.Equal(0, story.lastCurrentStage);

        for (int left = story.GetStarRequiredToUnlockStage(1), map = 0; left > 0; map++)
        {
            story.stars[map] = Math.Min(left, 3);
            left -= story.stars[map];
        }
        story.stars[0]--;
        story.UnlockStage();
        Assert.Equal(0, story.lastCurrentStage);
        story.stars[0]++;
        story.UnlockStage();
        Assert.Equal(1, story.lastCurrentStage);
        Assert.True(story.IsStageUnlocked(1));
    }

    /// <summary>From a service, which knows how many stars a map has: a flight over it again pays for new ones only.</summary>
    [Fact]
    public void StarsThatWereFetchedAreNotPaidAgain()
    {
        story.Init(new() { currentMap = 2, stars = [3, 1] });
        Assert.Equal((0, 2), (StoryBattle.OfferOf(0).Stars.Count(static star => !star), StoryBattle.OfferOf(1).Stars.Count(static star => !star)));
    }

    [Fact]
    public void ChestsOpenInOrderWithTheStars()
    {
        var chests = GameInformation.instance.mapStoryModeInfo.listStageInfo[0].ListRewardChest;
        story.stars[0] = chests[0].StarNeedUnlockReward;
        story.CheckForRewardChestCanUnlock();
        var track = story.ListChapterRewardUnlockData[0];
        Assert.Equal((1, 0), (track.CountUnlocked(), track.CountClaimed()));

        track.Claim(isExtraChest: false, place: 0);
        story.stars[1] = chests[2].StarNeedUnlockReward;
        story.CheckForRewardChestCanUnlock();
        Assert.Equal((2, 1, 1), (track.CountUnlocked(), track.CountClaimed(), track.CurrentUnlocked()));
        Assert.Equal(0, story.currentStageReward);
    }

    [Fact]
    public void StarsOfAChapterAreItsMapsStars()
    {
        story.stars = [3, 1, 2, 0, 0, 3, 2];
        Assert.Equal([6, 5, 0, 0], new[] { 0, 1, 2, -1 }.Select(story.GetTotalStarAtIndexStage));
    }

    /// <summary>Chapters without extra chests are passed over.</summary>
    [Fact]
    public void TheExtraChestsHaveATrackOfTheirOwn()
    {
        var chapters = GameInformation.instance.mapStoryModeInfo.listStageInfo;
        chapters.ForEach(chapter => chapter.ListRewardExtraChest.Clear());
        Assert.Equal(0, story.currentStageRewardExtra);
        chapters[1].ListRewardExtraChest.Add(new());
        chapters[3].ListRewardExtraChest.Add(new());
        Assert.Equal(-1, story.currentStageRewardExtra);
        story.CheckForRewardChestCanUnlock();
        Assert.Equal(1, story.currentStageRewardExtra);
        story.ListChapterRewardExtraUnlockData[1].Claim(isExtraChest: true, place: 0);
        Assert.Equal(3, story.currentStageRewardExtra);
        story.ListChapterRewardExtraUnlockData[3].Claim(isExtraChest: true, place: 0);
        Assert.Equal(3, story.currentStageRewardExtra);
    }
}
