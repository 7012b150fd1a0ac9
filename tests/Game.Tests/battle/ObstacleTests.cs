/*
 * Plays obstacles of a battle through a simulated world, one frame at a time, and checks where
 * they, their coins and their riders end up and who loses hp. xUnit builds a new instance for each
 * test case, so each starts with its own seeded world and battle, disposed of afterwards. A test
 * puts up an obstacle with Put, which spawns, installs, fills and runs it in that order, then
 * advances time with world.Frames and reads positions or pools. Coins and effects are read from
 * pools shared by the battle's obstacles, so tests that loop destroy one obstacle before they put
 * up the next. Sixty frames count as one second.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class ObstacleTests : IDisposable
{
    private readonly World world = new(seed: 3);
    private readonly GamePlayManager battle;
    /// <summary>
    /// Both points have a range of zero width at x 0, so nothing is left to chance and the passage
    /// starts in the middle.
    /// </summary>
    private readonly List<RandomBezierPoint> straight = [PointAt(0, 0, -1), PointAt(0, 0, 1)];

    public ObstacleTests()
    {
        battle = TestBattle.Begin(world);
        // Far below every obstacle, so the ship sets nothing off until a test moves it closer.
        battle.Mount.Object.Position = new(0, -20);
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void ABarGrowsAboveTheShipAndItsGoldGoesWithIt()
    {
        // Both ends of each range are equal, so the lengths are certain: 3 tiles at rest and 7 in
        // attack, with one coin for each tile.
        var bar = Put<Obstacle01Controller>("bar", new(-2.88f, 1), new Obstacle01Info
        {
            percentLength = new(0.26f, 0.26f), percentLengthWhenAttack = new(0.6f, 0.6f), hasAttack = true, atkDistance = new(2, 2),
        });
        world.Frames(60);
        Assert.Equal(3 * TileBar.Tile, bar.bar.Length, 0.001f);
        Assert.Equal(3, Coins());

        // This is 1.9 below where the bar was put, just within atkDistance 2, though almost 5 to
        // the side: the sideways distance does not hold the attack back.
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
        // The least width that the gaps of two neighbouring rows must have in common.
        const float ship = 0.9f;
        // The curve is drawn anew for each wall, so one wall would prove little.
        for (int i = 0; i < 40; i++)
        {
            var wall = Put<Obstacle03Controller>("wall", new(0, 6), new Obstacle03Info
            {
                height = 4, randomedBezierPoints = [.. Enumerable.Range(0, 4).Select(point => PointAt(-1, 1, point / 1.5f - 1))],
            });
            var rows = new List<WallRow>();
            wall.Object.GetAllInChildren(rows);
            var gaps = rows.ConvertAll(row => row.Gap);
            Assert.Equal(8, gaps.Count);
            // The shared opening runs from the larger From to the smaller To. Gaps of -1 to 0.5
            // and -0.5 to 1 share 1.0, which is enough; the message lists all gaps if a pair
            // fails.
            Assert.All(gaps.Zip(gaps.Skip(1)), pair =>
                Assert.True(MathF.Min(pair.First.To, pair.Second.To) - MathF.Max(pair.First.From, pair.Second.From) > ship, string.Join(" ", gaps)));
            // A wall waits for the one before it, and its rows would stay in the scene, so it has
            // to go before the next round.
            wall.DestroyEnemy();
        }
    }

    /// <summary>Its passage slides, and whatever lies or waits there goes with it.</summary>
    [Fact]
    public void NothingInAPassageGetsIntoTheStone()
    {
        // The curve is straight, so sideways movement of the passage comes from moveSpeed alone.
        var wall = Put<Obstacle03Controller>("wall", new(0, 3), new Obstacle03Info { height = 4, numGold = 6, randomedBezierPoints = straight, moveSpeed = 1.5f }, "capnut");
        var rows = new List<WallRow>();
        wall.Object.GetAllInChildren(rows);
        float farthest = 0;
        for (int i = 0; i < 200; i++)
        {
            world.Frames(1);
            // Without this the test would also pass for a passage that never slides; it must get
            // more than 1 away from the middle.
            farthest = MathF.Max(farthest, MathF.Abs(rows[0].way.Object.Position.X));
            // Coins are looked up afresh in each frame. Each coin and the rider must be within 0.3
            // of the way of at least one row, not of a particular one.
            foreach (var inside in CoinsOut().Append(RiderOf(wall).Object))
                Assert.Contains(rows, row => MathF.Abs(inside.Position.X - row.way.Object.Position.X) < 0.3f);
        }
        Assert.True(farthest > 1);
    }

    /// <summary>
    /// Even rounds give each point one place and check the coin's height. Odd rounds give each
    /// point two places and check that both get chosen over the ten walls.
    /// </summary>
    [Fact]
    public void ASingleCoinLiesHalfwayAndEachPointHasOneOfItsPlaces()
    {
        var sides = new HashSet<int>();
        for (int i = 0; i < 20; i++)
        {
            // Made anew in each round because odd rounds add places to its points. The middle
            // point sits at 0.7, not 0, so a coin laid at that point would not be at half the
            // height, 2.4 of 4.8.
            var info = new Obstacle03Info { height = 4.8f, numGold = 1, randomedBezierPoints = [PointAt(-0.9f, -0.9f, -1), PointAt(-0.9f, -0.9f, 0.7f), PointAt(-0.9f, -0.9f, 1)] };
            if (i % 2 == 1)
                info.randomedBezierPoints.ForEach(point => point.randomPositionPoint.Add(new() { xRange = new(0.9f, 0.9f), yRange = point.randomPositionPoint[0].yRange }));
            var wall = Put<Obstacle03Controller>("wall", new(0, 1), info);
            var coin = Assert.Single(CoinsOut());
            if (i % 2 == 0)
                Assert.Equal(2.4f, coin.Position.Y - wall.Object.Position.Y, 0.1f);
            else
                sides.Add(MathF.Sign(wall.Object.GetInChildren<WallRow>().Gap.From + 0.85f));
            wall.DestroyEnemy();
        }
        Assert.Equal(2, sides.Count);
    }

    /// <summary>Who scrapes along the passage of a wall is not hurt, who flies into the stone is.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void ThePassageOfAWallIsSafe(float beside, bool isHurt)
    {
        var wall = Put<Obstacle03Controller>("wall", new(0, 1), new Obstacle03Info
        {
            height = 2, randomedBezierPoints = straight,
        });
        var ship = battle.Mount;
        ship.myCallbackManager.RaiseFirstTouch();
        world.Frames(1);
        // If the ship were not flying yet, unchanged hp would say nothing about the passage.
        Assert.Equal(IMountController.State.fly, ship.currentState);
        float life = ship.hp;
        // With 0 the ship's centre is right on the edge of the stone, with 1 it is a whole unit
        // inside. The y offset of 1 is half the wall's height.
        ship.Object.Position = wall.Object.Position + new Vector2(wall.Object.GetInChildren<WallRow>().Gap.To + beside, 1);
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
        // The trigger zone lies 3 below the grid, so the ship goes there relative to where the
        // grid halted, or else waits off to the side.
        battle.Mount.Object.Position = comes ? new(0, halted - 3) : new(2, -4);
        world.Frames(120);
        Assert.Equal(comes, grid.Object.Position.Y < halted - 0.5f);
    }

    /// <summary>It halts for three seconds, or until its last monster has fallen, and then has its own speed again.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AGridThatHaltsForATimeGoesOnWhenNobodyIsLeft(bool falls)
    {
        var grid = Put<Obstacle05Controller>("grid", new(0, 4), new Obstacle05Info
        {
            rows = ["##......####"], cellStops = [new() { posStop = 0.6f, delayStart = 0.1f, multiplySpeed = 2 }, new() { posStop = 1.4f, delayStart = 3 }],
        }, "capnut");
        float place = 0;
        int halted = 0, longest = 0;
        for (int i = 0; i < 60 * 6; i++)
        {
            // Counts frames in a row without movement. Exact comparison works because a halted
            // grid keeps the very same position.
            halted = grid.Object.Position.Y == place ? halted + 1 : 0;
            longest = Math.Max(longest, halted);
            place = grid.Object.Position.Y;
            // Thirty still frames are reached only at the second stop, so the rider falls there
            // and not at the short first one.
            if (falls && halted == 30)
                RiderOf(grid).SetUpDie();
            world.Frames(1);
        }
        // Three seconds are 180 frames, give or take 5. When the rider falls at 30, the grid has
        // 10 more frames to set off.
        Assert.InRange(longest, falls ? 30 : 175, falls ? 40 : 185);
        // The variable still holds the position before the last frame, so the difference is one
        // frame's way: 1 unit a second. At doubled speed it would be 0.033 and fail.
        Assert.Equal(1 / 60f, place - grid.Object.Position.Y, 0.001f);
    }

    [Fact]
    public void AGridWhoseMonsterFellOnTheWayDoesNotWait()
    {
        var grid = Put<Obstacle05Controller>("grid", new(0, 4), new Obstacle05Info { rows = ["##......####"], cellStops = [new() { posStop = 0.4f }], triggerZone = new(0, -3) }, "capnut");
        battle.Mount.Object.Position = new(2, -4);
        RiderOf(grid).SetUpDie();
        world.Frames(300);
        // That is more than 4 units in 5 seconds. At 1 unit a second, less than a second is left
        // for any waiting.
        Assert.True(grid.Object.Position.Y < 0);
    }

    /// <summary>It rode to the middle of the wall, wherever it had met it.</summary>
    [Fact]
    public void AThunderBallEndsAtAWall()
    {
        var wall = Put<Obstacle03Controller>("wall", new(0, 1), new Obstacle03Info { height = 2, randomedBezierPoints = straight });
        // The ball flies straight up at x -2.6, far from the passage at x 0, so it meets stone.
        var ball = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<BulletController>(Assets.Load<Template>("battle/bullets/ally-thunderball"), new(-2.6f, -2));
        ball.Install(new IBulletInfo(), new(-2.6f, 6));
        ball.speed = 6;
        ball.SetUpMove();
        // Stops at the first sideways movement as well as at the end of the ball, so a ball that
        // turns towards the middle is caught still spawned.
        world.RunUntil(() => !ball.Object.IsSpawned || ball.Object.Position.X != -2.6f);
        Assert.False(ball.Object.IsSpawned);
        Assert.True(wall.isInstalled);
    }

    [Fact]
    public void GoldOfABrokenBlockStaysInTheGrid()
    {
        var grid = Put<Obstacle05Controller>("grid", new(0, 4), new Obstacle05Info { rows = ["####.B..####"] });
        var block = grid.Object.GetInChildren<DestroyableObstacleController>();
        var place = block.Object.LocalPosition;
        world.Frames(60);
        block.SetUpDie();
        world.Frames(120);
        var coin = Assert.Single(CoinsOut());
        // The grid has moved on for two seconds since the block broke, so both places are compared
        // relative to it.
        Assert.True(Vector2.Distance(place, coin.Position - grid.Object.Position) < 0.01f);
        grid.DestroyEnemy();
        Assert.Empty(CoinsOut());
    }

    [Fact]
    public void CellsOfAGridCountFromBelow()
    {
        var grid = new Obstacle05Info();
        grid.GenerateGrid(0, 0);
        // A size of zero still yields one empty cell.
        Assert.Equal(["."], grid.rows);
        grid.GenerateGrid(2, 3);
        grid.SetCellType(0, 2, TypeObstacleCell.destroyableObstacleHasGold);
        grid.SetCellType(1, 0, TypeObstacleCell.obstacle);
        grid.SetCellType(0, 3, TypeObstacleCell.gold);
        // The strings run from top to bottom but row 0 is the lowest, so cell (0, 2) is in the
        // last string. Column 3 does not exist and setting it changes nothing.
        Assert.Equal(["#..", "..B"], grid.rows);
        Assert.Equal((TypeObstacleCell.destroyableObstacleHasGold, TypeObstacleCell.none), (grid.GetCell(0, 2), grid.GetCell(0, 0)));
        // Outside the grid, on any side, the answer is null and not the type none.
        Assert.Equal(new TypeObstacleCell?[4], [grid.GetCell(-1, 0), grid.GetCell(0, -1), grid.GetCell(2, 0), grid.GetCell(0, 3)]);
        // Columns count from 1 to 12, and x 0 is the border between 6 and 7.
        Assert.Equal([1, 6, 7, 12], new[] { -2.8f, -0.1f, 0.1f, 2.8f }.Select(x => ObstacleBarrier.GetColumn(new(x, 0))));
    }

    /// <summary>One that points up is as high as it is long.</summary>
    [Fact]
    public void ABarIsGoneWhenNothingOfItIsInViewAnyMore()
    {
        var bar = Put<Obstacle08Controller>("reach", new(-2, -4), new Obstacle08Info { numTile = 6, numTileWhenAttack = 6, angleZ = new(60, 60) });
        float top = 0;
        for (int i = 0; i < 60 * 20 && bar.Object.ActiveInScene; i++)
        {
            // The bar leans at 60 degrees, so its upper end is its length times sin 60 above its
            // position. Taken before the frame, it keeps the last height at which the bar was
            // still there.
            top = bar.Object.Position.Y + 6 * TileBar.Tile * MathF.Sin(MathF.PI / 3);
            world.Frames(1);
        }
        // It must not vanish while its end is above the lower edge of the view, nor stay more than
        // 0.6 beyond it.
        Assert.InRange(top, -Constant.HalfSizeOfCamera().Y - 0.6f, -Constant.HalfSizeOfCamera().Y);
    }

    /// <summary>Also at high levels each of its shots is over before the next one, and it ends half a unit before the other side.</summary>
    [Fact]
    public void ATurretFiresMoreOftenTheStrongerItIs()
    {
        int[] beams = [.. new[] { 1, 100, 200, 400 }.Select(CountBeams)];
        Assert.True(beams[0] < beams[1] && beams[1] < beams[2] && beams[2] < beams[3], string.Join(' ', beams));
    }

    /// <summary>
    /// Counts how often the turret's beam lights up in 40 seconds at the given level. A beam still
    /// lit when the next shot begins counts once, so overlapping shots would keep the number from
    /// growing.
    /// </summary>
    private int CountBeams(int level)
    {
        var turret = Pools.Of(Constant.poolNameMonster).Spawn<MonsterWithCustomPathController>(Assets.Load<Template>("battle/obstacles/turret"), new(-2.4f, 2));
        turret.Install(1, level, 0);
        turret.Run();
        turret.state = IEnemyController.State.attack;
        turret.Object.Get<MonsterShooter>().StartShot();
        var beam = turret.Object.GetInChildren<GunLaserController>();
        int count = 0;
        bool wasLit = false;
        for (int i = 0; i < 60 * 40; i++)
        {
            // Put back in each frame, so that its path cannot carry it off and change the beam's
            // reach.
            turret.Object.Position = new(-2.4f, 2);
            world.Frames(1);
            count += beam.IsLit && !wasLit ? 1 : 0;
            wasLit = beam.IsLit;
        }
        Assert.Equal(Constant.HalfSizeOfCamera().X - 0.5f, beam.Object.Position.X + beam.length, 0.01f);
        turret.DestroyEnemy();
        return count;
    }

    /// <summary>One blast in the middle of it would not show where the sides have gone.</summary>
    [Fact]
    public void AWallThatIsShotDownBurstsFromSideToSide()
    {
        var grid = Put<Obstacle05Controller>("grid", new(0, 1), new Obstacle05Info { rows = ["###......b##"] });
        world.Frames(60);
        grid.SetUpDie();
        world.Frames(10);
        Assert.False(grid.isInstalled);
        var places = ((string[])[Constant.poolNameEffect, Constant.poolNameEffectOfEnemy]).SelectMany(static pool => Pools.Of(pool).SubPools)
            .SelectMany(static pool => pool.Spawned).Select(static effect => effect.Position.X / TileBar.Tile);
        // In tiles from the middle: the three stones on the left span -6 to -3 and burst at a
        // quarter and three quarters of that, the block bursts at 3.5, the two stones on the right
        // at 5, and 0 is the grid's own middle. Sorted, since pools hold effects in no promised
        // order.
        Assert.Equal([-5.25f, -3.75f, 0, 3.5f, 5], places.Order(), static (one, other) => MathF.Abs(one - other) < 0.01f);
    }

    /// <summary>Nobody need fly to the arrow: the battle goes on.</summary>
    [Fact]
    public void AGridHaltsNotForEver()
    {
        // The ship stays at y -20, where the constructor put it, so it never reaches the trigger
        // zone.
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
        Obstacle03Controller Wall() => Put<Obstacle03Controller>("wall", new(0, 6), new Obstacle03Info { height = 2, randomedBezierPoints = straight });
        var (first, second) = (Wall(), Wall());
        world.Frames(60);
        Assert.True(first.Object.Position.Y < 5.5f);
        Assert.Equal(6, second.Object.Position.Y, 0.1f);
        // The new battle has its own ship, which has to be moved out of the way again. The two
        // earlier walls are deliberately left standing.
        TestBattle.Begin(world).Mount.Object.Position = new(0, -20);
        var next = Wall();
        world.Frames(60);
        Assert.True(next.Object.Position.Y < 5.5f);
    }

    /// <summary>They are most of what some guns can do. Through three rows of cells one hurts as much as through one.</summary>
    [Fact]
    public void BeamsHurtWhatStandsInTheWay()
    {
        (battle.currentState, battle.Mount.currentState) = (GamePlayManager.State.play, IMountController.State.fly);
        Assert.True(Burn<DestroyableObstacleController>("......b.....") > 0);
        // The seventh cell begins at x 0, so the beam at 0.24 meets it. If each row were charged
        // separately, three rows would lose about three times as much and the ratio would leave
        // the range.
        float thin = Burn<Obstacle05Controller>("......#....."), thick = Burn<Obstacle05Controller>("......#.....", "......#.....", "......#.....");
        Assert.True(thin > 0);
        Assert.InRange(thick / thin, 0.5f, 1.5f);

        // Puts up a fresh grid, burns it for a second and returns the hp lost by the first T found
        // in it. Beam and grid are removed afterwards so that the next call starts without them.
        float Burn<T>(params List<string> rows) where T : IObstacleController
        {
            var grid = Put<Obstacle05Controller>("grid", new(0, 1), new Obstacle05Info { rows = rows });
            world.Frames(5);
            var beam = Assets.Load<Template>("battle/guns/ally-beam-surge").Instantiate<GunLaserController>(battle.Object, new(0.24f, -1));
            beam.Install(battle.Mount, 1);
            beam.SetUpShot();
            world.Frames(60);
            var burnt = grid.Object.GetInChildren<T>();
            float lost = burnt.maxHp - burnt.hp;
            beam.Object.DestroyNow();
            grid.DestroyEnemy();
            return lost;
        }
    }

    /// <summary>Back to the place from where it was taken, and on from there: nobody goes on walking in the air.</summary>
    [Theory]
    [InlineData("carrier")]
    [InlineData("wall")]
    public void WhoIsPushedOffAnObstacleComesBack(string name)
    {
        IObstacleController obstacle = name == "carrier"
            ? Put<Obstacle02Controller>(name, new(-2.8f, 2), new Obstacle01Info { percentLength = new(0.8f, 0.8f) }, "capnut")
            : Put<Obstacle03Controller>(name, new(0, 3), new Obstacle03Info { height = 4, monster02CanMove = true, monster02Speed = 0.5f, startMoveMonster02Distance = 50, randomedBezierPoints = straight }, "capnut");
        world.Frames(60);
        var rider = RiderOf(obstacle);
        var along = name == "carrier" ? Vector2.UnitX : Vector2.UnitY;
        // The carrier's rider walks along x and is pushed along y; on the wall it is the other way
        // round. One minus either unit vector gives the other.
        var across = Vector2.One - along;
        var place = rider.Object.LocalPosition;
        rider.SetUpKnockBack(0.3f, 0.6f * across);
        world.Frames(15);
        Assert.InRange(Vector2.Dot(rider.Object.LocalPosition - place, across), 0.4f, 0.7f);
        world.Frames(60);
        // The push must be undone completely while the walk along the obstacle has gone on. Local
        // positions leave out the obstacle's own movement.
        Assert.Equal(0, Vector2.Dot(rider.Object.LocalPosition - place, across), 0.001f);
        Assert.True(Vector2.Dot(rider.Object.LocalPosition - place, along) > 0.1f);
    }

    private static RandomBezierPoint PointAt(float left, float right, float height) =>
        new() { randomPositionPoint = [new() { xRange = new(left, right), yRange = new(height, height) }] };

    /// <summary>
    /// Children without a monster are passed over; an obstacle with no rider makes First throw.
    /// </summary>
    private static IMonsterController RiderOf(IObstacleController obstacle) => obstacle.Object.Children.Select(child => child.Get<IMonsterController>()).First(rider => rider != null);

    private static int Coins() => CoinsOut().Count();

    /// <summary>
    /// Evaluated when enumerated, so each use sees the coins out at that moment, whichever obstacle
    /// they belong to.
    /// </summary>
    private static IEnumerable<SceneObject> CoinsOut() => Pools.Of(Constant.poolNameItem).SubPools.SelectMany(sub => sub.Spawned);

    /// <summary>
    /// Installs the obstacle at level 100 and a rider, if one is named, at level 1. The obstacle
    /// runs last, when its route, data and rider are in place.
    /// </summary>
    private static T Put<T>(string name, Vector2 place, ObstacleInfo info, string rider = "") where T : IObstacleController
    {
        var obstacle = Pools.Of(Constant.poolNameMonster).Spawn<T>(Assets.Load<Template>("battle/obstacles/" + name), place);
        if (obstacle is not Obstacle01Controller)
        {
            var way = new SceneObject("Way", null).Add<WaypointPath>();
            // Straight down for 20 units from where the obstacle stands.
            way.Points = [place, place - new Vector2(0, 20)];
            obstacle.SetRoute(new() { movePath = way });
        }
        obstacle.Install(1, 100, 0);
        obstacle.SetData(info);
        if (rider != "")
        {
            var monster = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(Assets.Load<Template>("battle/monsters/" + rider), place);
            monster.Install(1, 1, 0);
            obstacle.AddRider(monster, default);
            monster.Run();
        }
        obstacle.Run();
        return obstacle;
    }
}
