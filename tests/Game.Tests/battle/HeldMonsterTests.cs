/*
 * Puts monsters, and the bombs and bubbles around them, into a running battle and checks that a
 * push, stun, pull or retreat holds them only as long as it may, and that they then go on, leave
 * or die as their kind does. Every test begins a battle in its own world first. It then puts a
 * thing into a pool, mostly through Spawn, takes hold of it by calls such as SetUpKnockBack or
 * SetUpGravitated, and steps the world with Frames or RunUntil. Time passes only in those steps,
 * so two calls with no step between them fall into the same frame.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Pushes, pulls, stuns and ice meet monsters in the middle of whatever they do.</summary>
public sealed class HeldMonsterTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so no case sees what another
    /// left in the world. The fixed seed lets a failure be repeated.
    /// </summary>
    private readonly World world = new(seed: 6);

    public void Dispose() => world.Dispose();

    /// <summary>The next kind of monster is in it by itself.</summary>
    [Fact]
    public void WhateverTakesHoldOfMonstersTheyGoOnAndFallWhenTheyAreShotDown()
    {
        TestBattle.Begin(world);
        var dice = new Rng(3);
        var ordeal = new MonsterOrdeal(world, dice);
        // The wave numbers are drawn from the same dice that the ordeal holds, kind after kind, so
        // a kind inserted in the middle of the sheet changes the draws of those behind it. ToList
        // plays all of them to the end before the log is checked.
        var faults = Enumerable.Range(0, Assets.Load<FormationSheet>(FormationSheet.Path).kinds.Count)
            .SelectMany(kind => ordeal.Play(MonsterOrdeal.WaveOf(kind, dice.Range(0, 100)))).ToList();
        Assert.Empty(faults);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>To its victim, or to the place where it was sent.</summary>
    [Theory]
    [InlineData("battle/guns/foe-pursue")]
    [InlineData("battle/guns/foe-pod")]
    public void ABombThatIsPushedFliesOnFromWhereItIs(string template)
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.Object.Position = new(-1.5f, -3);
        var gun = Assets.Load<Template>(template).Instantiate<GunController>(battle.Object, new(0, 3));
        gun.Install(null, 1);
        gun.SetUpShot();
        world.Frames(30);
        // The bomb lives in the pool of the monsters, and Single fails unless it is the only one
        // there. It is steered by a second object, its carrier.
        var bomb = Pools.Of(Constant.poolNameMonster).SubPools.SelectMany(pool => pool.Spawned).Single().Get<MonsterBulletController>();
        var shot = bomb.carrier;
        for (int i = 0; i < 3; i++)
        {
            bomb.SetUpKnockBack(0.3f, new(0.6f, 0.4f));
            // The carrier's place is taken after the push begins and before a frame passes. At 60
            // frames a second a push of 0.3 lasts 18 frames: after 15 the carrier must not have
            // moved, and after 30 the push is over and the next may begin.
            var place = shot.Object.Position;
            world.Frames(15);
            Assert.Equal(place, shot.Object.Position);
            world.Frames(15);
        }
        Assert.Equal(shot.Object.Position, bomb.Object.Position);
        // Three pushes of 0.6 ask for 1.8 to the right, while the ship waits at the left, at -1.5.
        // An x above 0.8 thus comes from the pushes and not from the pursuit.
        Assert.True(bomb.Object.Position.X > 0.8f);
        var last = Vector2.Zero;
        world.RunUntil(() =>
        {
            // Once the bomb is no longer installed its position is not read any more, so this
            // keeps the last place where it was still in play.
            last = bomb.isInstalled ? bomb.Object.Position : last;
            return !bomb.isInstalled || bomb.IsFalling;
        });
        // The pod has to end exactly at the destination of its carrier. The pursuer only has to
        // come near the ship, which is at a height of -3.
        if (template.EndsWith("pod"))
            Assert.Equal(shot.destination, last);
        else
            Assert.True(last.Y < -2);
    }

    /// <summary>Nothing keeps it in the view, neither from before nor from now on.</summary>
    [Fact]
    public void WhoFadesAwayIsGone()
    {
        TestBattle.Begin(world);
        var monster = Spawn("hushveil");
        world.RunUntil(() => monster.myAnimator.State == "FadeIn");
        // The push is renewed at every check, the one that first sees FadeOut included, so the
        // monster must shake off even a push that came just then.
        world.RunUntil(() =>
        {
            monster.SetUpKnockBack(1, new(0, 0.5f));
            return monster.myAnimator.State == "FadeOut";
        });
        Assert.False(monster.IsHeld);
        world.RunUntil(() => !monster.IsInsideView);
        // A push that comes after it has left must not bring it back either.
        monster.SetUpKnockBack(1, new(0, 0.5f));
        world.Frames(5);
        Assert.False(monster.IsInsideView);
    }

    /// <summary>The push costs it its own time, and no more: the way on which it waits leaves it alone meanwhile.</summary>
    [Fact]
    public void AHunterGoesOnWithItsDash()
    {
        var ship = TestBattle.Begin(world).Mount.Object;
        ship.Position = new(0, -3);
        var way = new SceneObject("Way").Add<WaypointPath>();
        // Both points of the way are at height 3, so a hunter below 1.5 must have left it for its
        // dash.
        way.Points = [new(0, 3), new(1, 3)];
        var hunter = Spawn("stackfret-hunter", new() { idlePath = way });
        world.RunUntil(() => hunter.Object.Position.Y < 1.5f);
        hunter.SetUpKnockBack(0.2f, new(0, 0.3f));
        // The push takes about 12 of these 70 frames, which leaves some 58 for the way from 1.5
        // down past -1.5.
        world.Frames(70);
        Assert.True(hunter.Object.Position.Y < -1.5f);
    }

    /// <summary>What it is stands on its template; the numbers are those for the star, for missions, and of destroyed shots.</summary>
    [Theory]
    [InlineData("pillgrub", 1, 1, 0, true, true, true)]
    [InlineData("snoreknob", 0, 1, 0, true, true, true)]
    [InlineData("parts/cluckfuse-egg", 0, 0, 0, false, false, false)]
    [InlineData("meteor", 0, 0, 0, false, true, true)]
    [InlineData("jubilump", 1, 1, 0, false, true, false)]
    public void EveryThingIsCountedFrozenAndPushedAsWhatItIs(string name, int forStar, int kills, int shots, bool freezes, bool slows, bool isPushed)
    {
        var battle = TestBattle.Begin(world);
        var thing = Spawn(name);
        // The state is set by hand, so the thing counts as attacking without having to arrive
        // first.
        thing.state = IEnemyController.State.attack;
        Assert.Equal(forStar, battle.CountEnemySpawned);
        thing.SetUpFreeze(1, hasStunnedEffect: false);
        thing.SetUpSlow(1, 50);
        thing.SetUpKnockBack(1, new(0.1f, 0));
        Assert.Equal((freezes, slows, isPushed), (thing.isFreeze, thing.isSlow, thing.isKnockBack));
        thing.SetUpDie();
        world.Frames(20);
        // What counts for the star and what counts as a kill are told apart: a snoreknob adds 0 to
        // those spawned and those died, yet 1 to the kills. The first number is the same as at the
        // spawn above, so whatever was counted in is counted out again.
        Assert.Equal((forStar, kills, shots), (battle.CountEnemyDied, battle.collectionInfo.numMonstersKilled, battle.collectionInfo.numBulletsDestroyed));
    }

    [Fact]
    public void APiggyBankLosesCoinsWithTheBlowThatCracksIt()
    {
        var battle = TestBattle.Begin(world);
        var bank = Spawn("clinkhog");
        world.RunUntil(() => bank.state == IEnemyController.State.attack && bank.canBeDamaged);
        // Counted just before the blow, so that only the coins it knocks out are compared: two or
        // three for 30 percent of the full health.
        int before = battle.itemGoldContainer.listItem.Count;
        bank.SetUpHit(new() { isInstalled = true, valueDetail = { damageBasic = bank.maxHp * 0.3f } }, bank.Object.Position);
        Assert.InRange(battle.itemGoldContainer.listItem.Count - before, 2, 3);
    }

    /// <summary>Shots hold nobody in the view who is sent away.</summary>
    [Fact]
    public void WhoLeavesIsNotAngryAnyMore()
    {
        TestBattle.Begin(world);
        var volcano = Spawn("simmerpeak");
        world.RunUntil(() => volcano.state == IEnemyController.State.attack && volcano.canBeDamaged);
        volcano.Retreat();
        world.Frames(5);
        // The blows land five frames after the retreat began, when it is already on its way out.
        // They must not call it back into the fight.
        for (int i = 0; i < 8; i++)
            volcano.SetUpHit(new() { isInstalled = true, valueDetail = { damageBasic = 1 } }, volcano.Object.Position);
        float height = volcano.Object.Position.Y;
        world.Frames(30);
        // Either it is gone already, or it has risen by more than 0.3 within the 30 frames since
        // the last blow.
        Assert.True(!volcano.isInstalled || volcano.Object.Position.Y > height + 0.3f);
    }

    [Fact]
    public void AnEggFallsAlsoWhenAllAreSentAway()
    {
        TestBattle.Begin(world);
        var egg = Spawn("parts/cluckfuse-egg");
        world.RunUntil(() => egg.state == IEnemyController.State.attack);
        egg.Retreat();
        world.Frames(120);
        // Eggs are spawned at height 3. Where a simmerpeak has to rise after Retreat, an egg must
        // be no higher than it began.
        Assert.InRange(egg.Object.Position.Y, 0, 3);
    }

    [Fact]
    public void GunsThatFireInTurnBeginWithTheFirst()
    {
        TestBattle.Begin(world);
        Spawn("stackfret");
        var fired = new List<string>();
        // Looks after every single frame, for at most 600, since a longer step could show several
        // guns at once and lose their order.
        for (int i = 0; i < 600 && fired.Count < 3; i++)
        {
            world.Frames(1);
            // Except drops the guns that are known already and also repeats within one frame, so
            // each name enters the list once, in the order of its first shot.
            fired.AddRange(Pools.Of(Constant.poolNameBulletsOfEnemy).SubPools.SelectMany(pool => pool.Spawned).Select(shot => shot.Get<BulletController>().bulletInfo.whichGun.Object.Name).Except(fired));
        }
        Assert.Equal(["Left", "Middle", "Right"], fired);
    }

    [Fact]
    public void SmallOnesOfABroodFlyFaster()
    {
        TestBattle.Begin(world);
        var brood = Enumerable.Range(0, 20).Select(_ => (MonsterWithCustomPathController)Spawn("glarelid-brood")).ToList();
        float plain = ((MonsterWithCustomPathController)Spawn("glarelid")).CurrentSpeed;
        // Speed grows by half of what is missing in size: at a scale of 0.8 it is 1 + 0.2 / 2, or
        // 1.1 times that of the plain one.
        Assert.All(brood, one => Assert.Equal(plain * (1 + (1 - one.Object.LocalScale.X) / 2), one.CurrentSpeed, 0.001f));
    }

    /// <summary>A hole near the upper edge reaches those that still wait above the view.</summary>
    [Fact]
    public void AMeteorIsDrawnInOnlyWhenItFalls()
    {
        TestBattle.Begin(world);
        var meteor = Pools.Of(Constant.poolNameMonster).Spawn<MeteorController>(Assets.Load<Template>("battle/monsters/meteor"), default(Vector2));
        meteor.Install(1, 100, 0);
        meteor.Run();
        var hole = new SceneObject("Hole") { Position = new(0, 4.5f) }.Add<GravityInfo>();
        hole.canMagnet = true;
        // Hole and call are the same both times. Only the meteor differs: here no frame has passed
        // since Run, while below it can already be damaged.
        meteor.SetUpGravitated(hole);
        Assert.False(meteor.IsHeld);
        world.RunUntil(() => meteor.canBeDamaged);
        meteor.SetUpGravitated(hole);
        Assert.True(meteor.IsHeld);
    }

    /// <summary>The gun's next bubble is the same object, sometimes in the same frame.</summary>
    [Fact]
    public void ABubbleThatIsFiredAgainTakesNobodyAlong()
    {
        TestBattle.Begin(world);
        var monster = Spawn("whorl");
        var bubble = Blow(new(0, 2.5f));
        monster.SetUpGravitated(bubble.gravityInfo);
        world.Frames(20);
        Assert.True(monster.IsHeld);
        var place = monster.Object.Position;
        // No frame passes between the end of the first bubble and the next Blow, so the monster
        // never gets a frame in which the bubble is missing. Assert.Same makes sure that the pool
        // really gave back the same object, without which the test would prove nothing.
        bubble.SelfDestruction();
        Assert.Same(bubble, Blow(new(0, -3)));
        world.Frames(1);
        Assert.False(monster.IsHeld);
        // The new bubble is more than five units below, so a monster still tied to it would be
        // drawn towards it.
        Assert.InRange(Vector2.Distance(place, monster.Object.Position), 0, 0.2f);

        static GravityBulletController Blow(Vector2 at)
        {
            var blown = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<GravityBulletController>(Assets.Load<Template>("battle/bullets/ally-well"), at);
            blown.gravityInfo.canMagnet = true;
            return blown;
        }
    }

    /// <summary>
    /// Places the monster at (0, 3), gives it its route, or null for none, and only then installs
    /// and runs it. The name is a path below battle/monsters, so parts/ can be part of it. A battle
    /// must have begun before.
    /// </summary>
    private static IMonsterController Spawn(string name, MonsterRoute route = null)
    {
        var monster = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(Assets.Load<Template>("battle/monsters/" + name), new(0, 3));
        monster.SetRoute(route);
        monster.Install(1, 100, 0);
        monster.Run();
        return monster;
    }
}
