using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class ObstacleTests : IDisposable
{
    private readonly World world = new(seed: 3);
    private readonly GamePlayManager battle;

    public ObstacleTests()
    {
        battle = TestBattle.Begin(world);
        battle.Mount.Object.Position = new(0, -20);
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void ABarGrowsAboveTheShipAndItsGoldGoesWithIt()
    {
        var bar = Put<Obstacle01Controller>("bar", new(-2.88f, 1), new Obstacle01Info
        {
            percentLength = new(0.26f, 0.26f), percentLengthWhenAttack = new(0.6f, 0.6f), hasAttack = true, atkDistance = new(2, 2),
        });
        world.Frames(60);
        Assert.Equal(3 * TileBar.Tile, bar.bar.Length, 0.001f);
        Assert.Equal(3, Coins());

        battle.Mount.Object.Position = new(2, -0.9f);
        world.Frames(120);
        Assert.Equal(7 * TileBar.Tile, bar.bar.Length, 0.001f);
        Assert.Equal(7, Coins());

        bar.SetUpDie();
        world.Frames(30);
        Assert.Equal(0, Coins());
    }

    /// <summary>However the curve is drawn, a ship gets from each row to the next.</summary>
    [Fact]
    public void EveryWallHasAWayThrough()
    {
        const float ship = 0.9f;
        for (int i = 0; i < 40; i++)
        {
            var wall = Put<Obstacle03Controller>("wall", new(0, 6), new Obstacle03Info
            {
                height = 4, randomedBezierPoints = [.. Enumerable.Range(0, 4).Select(point => new RandomBezierPoint { from = new(-1, point / 1.5f - 1), to = new(1, point / 1.5f - 1) })],
            });
            var rows = new List<WallRow>();
            wall.Object.GetAllInChildren(rows);
            var gaps = rows.ConvertAll(row => row.Gap);
            Assert.Equal(8, gaps.Count);
            Assert.All(gaps.Zip(gaps.Skip(1)), pair =>
                Assert.True(MathF.Min(pair.First.To, pair.Second.To) - MathF.Max(pair.First.From, pair.Second.From) > ship, string.Join(" ", gaps)));
            wall.DestroyEnemy();
        }
    }

    /// <summary>Who scrapes along the passage of a wall is not hurt, who flies into the stone is.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void ThePassageOfAWallIsSafe(float beside, bool isHurt)
    {
        var wall = Put<Obstacle03Controller>("wall", new(0, 1), new Obstacle03Info
        {
            height = 2, randomedBezierPoints = [new RandomBezierPoint { from = new(0, -1), to = new(0, -1) }, new RandomBezierPoint { from = new(0, 1), to = new(0, 1) }],
        });
        var ship = battle.Mount;
        ship.myCallbackManager.onFirstTouch();
        world.Frames(1);
        Assert.Equal(IMountController.State.fly, ship.currentState);
        float life = ship.hp;
        ship.Object.Position = wall.Object.Position + new Vector2(wall.Object.GetInChildren<WallRow>()!.Gap.To + beside, 1);
        world.Frames(20);
        Assert.Equal(isHurt, ship.hp < life);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AGridHaltsUntilTheShipComesToTheArrow(bool comes)
    {
        var grid = Put<Obstacle05Controller>("grid", new(0, 4), new Obstacle05Info { rows = ["##..bB..####"], cellStops = [new() { posStop = 0.4f }], triggerZone = new(0, -3) });
        world.Frames(180);
        float halted = grid.Object.Position.Y;
        battle.Mount.Object.Position = comes ? new(0, halted - 3) : new(2, -4);
        world.Frames(120);
        Assert.Equal(comes, grid.Object.Position.Y < halted - 0.5f);
    }

    /// <summary>Nobody need fly to the arrow: the battle goes on.</summary>
    [Fact]
    public void AGridHaltsNotForEver()
    {
        var grid = Put<Obstacle05Controller>("grid", new(0, 4), new Obstacle05Info { rows = ["##..bB..####"], cellStops = [new() { posStop = 0.4f }], triggerZone = new(0, -3) });
        world.Frames(180);
        float halted = grid.Object.Position.Y;
        world.Frames(60 * 14);
        Assert.True(grid.Object.Position.Y < halted - 0.5f);
    }

    /// <summary>Walls come one after the other. Those of a battle that was left are in nobody's way.</summary>
    [Fact]
    public void AWallWaitsForTheOneBeforeItButNotForThoseOfAnEarlierBattle()
    {
        Obstacle03Controller Wall() => Put<Obstacle03Controller>("wall", new(0, 6), new Obstacle03Info { height = 2, randomedBezierPoints = [new() { from = new(0, -1), to = new(0, -1) }, new() { from = new(0, 1), to = new(0, 1) }] });
        var (first, second) = (Wall(), Wall());
        world.Frames(60);
        Assert.True(first.Object.Position.Y < 5.5f);
        Assert.Equal(6, second.Object.Position.Y, 0.1f);
        TestBattle.Begin(world).Mount.Object.Position = new(0, -20);
        var next = Wall();
        world.Frames(60);
        Assert.True(next.Object.Position.Y < 5.5f);
    }

    private static int Coins() => Pools.Of(Constant.poolNameItem).SubPools.Sum(sub => sub.Spawned.Count);

    private static T Put<T>(string name, Vector2 place, ObstacleInfo info) where T : IObstacleController
    {
        var obstacle = Pools.Of(Constant.poolNameMonster).Spawn<T>(Assets.Load<Template>("battle/obstacles/" + name), place);
        if (obstacle is Obstacle05Controller or Obstacle03Controller)
        {
            var way = new SceneObject("Way", null).Add<WaypointPath>();
            way.Points = [place, place - new Vector2(0, 20)];
            obstacle.SetRoute(new() { movePath = way });
        }
        obstacle.Install(1, 100, 0);
        obstacle.SetData(info);
        obstacle.Run();
        return obstacle;
    }
}
