using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What authors write in formations.json and story-maps.json, flown to the end.</summary>
public sealed class FormationTests : IDisposable
{
    /// <summary>As far up as pilots often go for coins.</summary>
    private const float HeightOfShips = 0.5f;

    private readonly World world = new(seed: 11);

    public static TheoryData<string> Formations()
    {
        using var world = new World(seed: 1);
        return [.. Assets.Load<FormationSheet>(FormationSheet.Path).formations.Keys];
    }

    public void Dispose() => world.Dispose();

    /// <summary>Where a squad comes to rest, nobody stands still, and all turn back in the same moment.</summary>
    [Fact]
    public void WhoRestsRocksTogether()
    {
        TestBattle.Begin(world).Mount.Object.Position = new(0, -20);
        TestBattle.SendWave(world, "muster-blinkmote");
        world.Frames(12 * Clock.FramesPerSecond);
        var monsters = GamePlayManager.instance!.enemyContainer.listEnemies.ToList();
        Assert.Equal(7, monsters.Count);
        var before = monsters.ConvertAll(monster => monster.Object.Position.X);
        world.Frames(20);
        var steps = monsters.Zip(before, (monster, x) => monster.Object.Position.X - x).ToList();
        Assert.All(steps, step => Assert.Equal(steps[0], step, 0.01f));
        Assert.True(MathF.Abs(steps[0]) > 0.05f);
    }

    /// <summary>Whoever was still on his way has fallen: the others don't wait for him. Ice holds one of them alone.</summary>
    [Fact]
    public void TheRestRocksWhenTheLastOneDoesNotArrive()
    {
        TestBattle.Begin(world).Mount.Object.Position = new(0, -20);
        TestBattle.SendWave(world, "muster-blinkmote");
        var monsters = GamePlayManager.instance!.enemyContainer.listEnemies;
        var moving = new List<IEnemyController>();
        world.RunUntil(() =>
        {
            var before = monsters.ConvertAll(monster => monster.Object.Position);
            world.Frames(1);
            moving = monsters.Where((monster, i) => monster.Object.Position != before[i]).ToList();
            return monsters.TrueForAll(static monster => monster.IsInsideView) && moving.Count == 1;
        });
        moving[0].SetUpDie();
        world.Frames(60);
        monsters[0].SetUpFreeze(1, hasStunnedEffect: false);
        var places = monsters.ConvertAll(monster => monster.Object.Position);
        world.Frames(20);
        Assert.Equal(monsters.Select((_, i) => i > 0), monsters.Select((monster, i) => monster.Object.Position != places[i]));
    }

    /// <summary>One of them is shot down as all are on their way out.</summary>
    [Fact]
    public void WhoLeavesIsNotCalledBackToRock()
    {
        TestBattle.Begin(world).Mount.Object.Position = new(0, -20);
        TestBattle.SendWave(world, "muster-blinkmote");
        var monsters = GamePlayManager.instance!.enemyContainer.listEnemies;
        world.RunUntil(() => monsters.Count > 0 && monsters.TrueForAll(static monster => monster.state == IEnemyController.State.retreat));
        var places = monsters.ConvertAll(static monster => (monster, monster.Object.Position));
        monsters[0].SetUpDie();
        world.Frames(24);
        Assert.All(places.Skip(1), static place => Assert.True(place.monster.Object.Position.Y > place.Position.Y + 1.5f));
    }

    /// <summary>Nobody pops up in the middle of the sky or vanishes there, rushes into the ship from outside or stays away, and nobody is left when all is over.</summary>
    [Theory]
    [MemberData(nameof(Formations))]
    public void EverybodyComesFromOutsideAndGoes(string name)
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.Object.Position = new(0, -20);
        int count = Assets.Load<FormationSheet>(FormationSheet.Path).Find(name).Count;
        var wave = Pools.Of(Constant.poolNameWave).Spawn<WaveController>(Assets.Load<Template>($"battle/waves/{name}-blinkmote"), Vector2.Zero);
        bool isOver = false;
        wave.Install(1, 100, 0);
        world.Frames(count + 2);
        Assert.True(wave.waitInstall);
        Assert.All(wave.monsterWarnings, sign => Assert.False(Vector2.Abs(sign.Object.Position) is { X: < View.Width / 2 - 1, Y: < View.Height / 2 - 1 }));
        wave.Membership.OnFinished = _ => isOver = true;
        wave.Run();
        var seen = new HashSet<IEnemyController>();
        var inside = new HashSet<IEnemyController>();
        var there = new HashSet<IEnemyController>();
        for (int i = 0; i < 60 * 60 && !isOver; i++)
        {
            world.Frames(1);
            Assert.DoesNotContain(there, enemy => !enemy.isInstalled && name != "haunt");
            there.Clear();
            foreach (var enemy in battle.enemyContainer.listEnemies)
            {
                if (!enemy.Object.ActiveInScene)
                    continue;
                bool isInside = Vector2.Abs(enemy.Object.Position) is { X: < View.Width / 2, Y: < View.Height / 2 };
                if (isInside)
                    there.Add(enemy);
                // The one that does not fly fades in.
                Assert.True(!seen.Add(enemy) || !isInside || name == "haunt", $"{enemy} appears at {enemy.Object.Position}");
                // They come fast: nobody at the ship's height could still dodge them.
                if (isInside && inside.Add(enemy))
                    Assert.True(enemy.Object.Position.Y > HeightOfShips || wave.monsterWarnings.Count > 0, $"{enemy} comes at {enemy.Object.Position} without a sign");
            }
        }
        Assert.Equal(count, inside.Count);
        Assert.True(isOver);
        Assert.Empty(battle.enemyContainer.listEnemies);
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void FormationsThatFollowEachOtherAreOneWave()
    {
        var sheet = Assets.Load<FormationSheet>(FormationSheet.Path);
        var (row, snake, both) = (sheet.Find("row"), sheet.Find("snake"), sheet.Find("row+snake"));
        Assert.Equal(row.Count + snake.Count, both.Count);
        Assert.True(both.squads[^1].start > snake.squads[^1].start && both.alone && both.stay > row.stay);
        Assert.Null(sheet.Find("row+nonsense"));
    }

    /// <summary>Nothing of the enemies' side is made while a stage is played, not even for a guardian that comes with a crew.</summary>
    [Fact]
    public void WhatAStageShowsWasReadyBefore()
    {
        DataManager.Instance = new();
        BattleSetup.Story(12, level: 40);
        world.Get<AutoPilot>();
        Scenes.LoadNow("GamePlay");
        world.Frames(200);
        // A dash brings a crowd that no stage counts on.
        GamePlayManager.instance!.currentGamePlayInfo.pathsWaveBoostersChest.Clear();
        string[] pools = [Constant.poolNameMonster, Constant.poolNameWave, Constant.poolNameBoss, Constant.poolNameWaveLeader];
        var ready = pools.SelectMany(pool => Pools.Of(pool).SubPools).ToDictionary(sub => sub.Template, sub => sub.Count);
        bool hasMetGuardian = false;
        for (int i = 0; i < 60 * 150; i++)
        {
            world.Frame();
            world.Get<Input>().EndFrame();
            hasMetGuardian |= GamePlayManager.instance.enemyContainer.listEnemies.Exists(enemy => enemy.isBoss);
        }
        Assert.True(hasMetGuardian);
        Assert.Equal([], pools.SelectMany(pool => Pools.Of(pool).SubPools).Where(sub => !sub.Template.Path.Contains("hud/") && sub.Count > ready.GetValueOrDefault(sub.Template))
            .Select(sub => $"{sub.Template.Path}: {ready.GetValueOrDefault(sub.Template)} ready, {sub.Count} needed"));
    }

    /// <summary>A new kind that no map draws is told to its author.</summary>
    [Fact]
    public void TheStoryMeetsEveryMonster()
    {
        Assert.Empty(StoryMapSheet.Instance.Problems());
        Assets.Load<FormationSheet>(FormationSheet.Path).kinds.Add("stranger", new());
        Assert.Contains("stranger", Assert.Single(StoryMapSheet.Instance.Problems()));
    }

    /// <summary>Their names are texts, which no other check follows.</summary>
    [Fact]
    public void EveryMapOfTheStoryFindsItsWaves()
    {
        DataManager.Instance = new();
        var chapters = StoryMapSheet.Instance.chapters;
        Assert.Equal(Assets.Load<StorySheet>("story").chapters.Count, chapters.Count);
        foreach (var map in chapters.SelectMany(chapter => chapter.maps))
        {
            Assert.NotNull(GamePlayModeInfo.LoadWave(map.GuardianPath));
            var group = map.Groups(12);
            Assert.All(group.listSequenceWave, pattern => Assert.NotNull(pattern.GetWaveController));
            Assert.All(group.listMonsterTypeInfo, type => Assert.NotEmpty(type.monsterTypeInfo.listWavePatternInfo));
        }
        var bonus = Enumerable.Range(0, chapters.Sum(chapter => chapter.maps.Count)).Select(map => StoryMapSheet.Instance.BonusAfter(map, chapters[0].maps.Count)).Where(waves => waves.Count > 0).ToList();
        Assert.Equal(chapters.Count - 2, bonus.Count);
        Assert.Empty(world.Log.Errors);
    }
}
