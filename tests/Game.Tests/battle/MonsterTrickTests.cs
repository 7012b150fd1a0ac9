/*
 * Puts monsters and waves into a running battle and watches over many frames how they move, burst,
 * heal, steal, shoot and leave. Spawn takes one monster from the pool and runs it, Meet sends a
 * named wave, and Shot builds a hit that is handed straight to a monster. Many tests first move
 * the ship to y = -20, far from the monsters, so that it does not interfere. Timing matters
 * throughout: 60 frames are one second, and a check made some frames earlier or later may meet
 * another state.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What monsters do that one alone cannot show.</summary>
public sealed class MonsterTrickTests : IDisposable
{
    /// <summary>
    /// The seed fixes the random draws, on which the frame counts in the tests may depend.
    /// </summary>
    private readonly World world = new(seed: 4);

    public void Dispose() => world.Dispose();

    /// <summary>Without its head the chain is gone; from a link that is shot out on, it bursts.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(2, 2)]
    [InlineData(7, 7)]
    public void AChainBreaksBehindWhoIsShot(int shot, int left)
    {
        var battle = Meet("chain-moorgrim");
        world.Frames(200);
        var links = battle.enemyContainer.listEnemies.Cast<IMonsterController>().ToList();
        // The list of enemies need not be in the order of the chain. So the head is found by its
        // type, and the others by following nextMonster until it is null.
        var chain = new List<IMonsterController> { links.Single(link => link.typeEnemy == IEnemyController.TypeEnemy.Monster_26) };
        while (chain[^1].nextMonster is { } next)
            chain.Add(next);
        Assert.Equal(8, chain.Count);
        // The hit is given directly to the link, with damage far above what it can bear.
        chain[shot].SetUpHit(Shot(9999), chain[shot].Object.Position);
        world.Frames(90);
        // Shot at link 2, links 0 and 1 live on and 2 to 7 burst. Shot at the head, Take(0)
        // expects nobody.
        Assert.Equal(chain.Take(left), chain.Where(link => battle.enemyContainer.listEnemies.Contains(link)));
    }

    /// <summary>Its head falls before the last links have come: those are a chain, too.</summary>
    [Fact]
    public void TheRestOfAChainThatLostItsHeadEarlyBurstsInARow()
    {
        var battle = Meet("chain-moorgrim");
        // Counts those that are in view and fighting, and is evaluated anew at each call, since
        // links come and go between frames.
        List<IMonsterController> Links() => [.. battle.enemyContainer.listEnemies.Where(enemy => enemy is { IsInsideView: true, IsFighting: true }).Cast<IMonsterController>()];
        world.RunUntil(() => Links().Count == 3);
        Links()[0].SetUpHit(Shot(1e9f), Links()[0].Object.Position);
        world.Frames(60);
        // The links that were still on their way fly in without a head.
        world.RunUntil(() => Links().Count >= 3);
        // The link that no other one names as its next is the first of the rest. Shot there, the
        // burst has to run through everything behind it.
        var first = Links().Find(link => Links().TrueForAll(other => other.nextMonster != link));
        first.SetUpHit(Shot(1e9f), first.Object.Position);
        // They burst one after another, so this takes longer than a single death.
        world.Frames(180);
        Assert.Empty(Links());
    }

    /// <summary>A special skill that hits it blows them away, and one that touches them puts them out. Fog is no fire.</summary>
    [Theory]
    [InlineData("sootling", true, true)]
    [InlineData("sootling", false, true)]
    [InlineData("whifftail", true, false)]
    public void ASpecialSkillPutsOutTheEmbersOfATrail(string name, bool hitsMonster, bool areGone)
    {
        TestBattle.Begin(world);
        var monster = Spawn("battle/monsters/" + name, new(-2, 3), level: 1);
        // Sixty steps of 0.05 carry it three units to the right, from x = -2 to 1, and leave a
        // trail along the way.
        for (int i = 0; i < 60; i++)
        {
            monster.Object.Position += new Vector2(0.05f, 0);
            world.Frames(1);
        }
        // Embers share the explosion pool with other effects, so they are told apart by the
        // template the monster uses for its trail. The result is a new list, which stays valid
        // while embers go back to the pool.
        List<SceneObject> Embers() => [.. Pools.Of(Constant.poolNameExplosion).SubPools.Where(pool => pool.Template == monster.Get<MonsterTrail>().trailPrefab).SelectMany(static pool => pool.Spawned)];
        Assert.NotEmpty(Embers());
        if (hitsMonster)
        {
            var skill = Shot(1);
            skill.style = IBulletInfo.BulletStyle.skill;
            monster.SetUpHit(skill, monster.Object.Position);
        }
        else
        {
            // The monster is removed first, so that what happens to the embers comes from the
            // skill colliders put on them and not from a hit on the monster.
            monster.DestroyEnemy();
            foreach (var ember in Embers())
                new SceneObject("Skill") { Tag = Constant.tagSkill, Layer = world.Layers[BattleLayers.Skill], Position = ember.Position }.Add<CircleCollider>();
        }
        // Gives the collisions a few frames to be noticed.
        world.Frames(3);
        Assert.Equal(areGone, Embers().Count == 0);
    }

    /// <summary>Who is thrown past it is on its own.</summary>
    [Theory]
    [InlineData("pillgrub", true)]
    [InlineData("lidkin", false)]
    public void ATeapotHealsItsFriends(string kind, bool isHealed)
    {
        TestBattle.Begin(world);
        var healer = Spawn("battle/monsters/balmpot", new(0, 3));
        var friend = Spawn("battle/monsters/" + kind, new(0.5f, 3));
        world.Frames(10);
        // Both have moved during the ten frames, so the friend is put back close to the healer.
        // One more frame lets the new place take effect.
        friend.Object.Position = new(0.5f, 3);
        world.Frames(1);
        friend.hp = 10;
        // Called directly instead of waiting for its turn. From 10, a rise in hp can then only
        // come from this healing.
        healer.Get<MonsterHealer>().Heal();
        Assert.Equal(isHealed, friend.hp > 10);
    }

    /// <summary>Dazzled, not frozen: no cold comes into it, and stars go round its head.</summary>
    [Fact]
    public void WhoMeetsADazzlingMaskIsStunned()
    {
        TestBattle.Begin(world);
        var monster = Spawn("battle/monsters/pillgrub", new(0, 3));
        // With full resistance to cold, a freeze that came from cold would not show. The stun has
        // to get through all the same.
        monster.resistanceDetail.coldResistance = 100;
        world.Frames(10);
        var mask = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<ClawController>(Assets.Load<Template>("battle/skills/shots/charm"), monster.Object.Position);
        mask.Install(new IBulletInfo { isInstalled = true, style = IBulletInfo.BulletStyle.skill, canPenetrated = true, valueDetail = { damageBasic = 1, timeFreezing = 1.5f } }, monster.Object.Position);
        world.RunUntil(() => monster.isFreeze);
        // The stars may come from either of the two effect pools, so both are searched for a
        // living one.
        Assert.Contains(new[] { Constant.poolNameEffect, Constant.poolNameEffectOfEnemy }.SelectMany(name => Pools.Of(name).SubPools), pool => pool.Template.Name == "stunned" && pool.Spawned.Count > 0);
    }

    /// <summary>It waits some seconds for coins.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ARobberWithoutCoinsLeaves(bool hasCoins)
    {
        var battle = TestBattle.Begin(world);
        var robber = Spawn("battle/monsters/pursebill", new(0, 4));
        for (int second = 0; second < 30; second++)
        {
            // A coin falls at seconds 0, 7, 14, 21 and 28, so the robber is not left waiting for
            // longer than seven seconds.
            if (hasCoins && second % 7 == 0)
                battle.itemManager.CreateItem(Assets.Load<Template>("battle/items/coin-1"), new(2, 2));
            world.Frames(60);
        }
        Assert.Equal(hasCoins, battle.enemyContainer.listEnemies.Contains(robber));
    }

    /// <summary>
    /// What a robber picks up is remembered piece by piece and thrown out doubled when it dies.
    /// </summary>
    [Fact]
    public void ARobberGivesEachPieceBackTwice()
    {
        var battle = TestBattle.Begin(world);
        var robber = Spawn("battle/monsters/pursebill", new(0, 4));
        foreach (string piece in (string[])["coin-50", "coin-1", "diamond"])
            battle.itemManager.CreateItem(Assets.Load<Template>("battle/items/" + piece), new(0, 3));
        // The robber has taken the three pieces when nothing lies there any more. Killed sooner,
        // it would have less to give back.
        world.RunUntil(() => Lying().Count == 0);
        // Its own drops are taken away, so that what lies there afterwards is the loot alone.
        robber.drops = null;
        robber.SetUpDie();
        world.Frames(20);
        Assert.Equal(["coin-1", "coin-1", "coin-50", "coin-50", "diamond", "diamond"], Lying());

        // Names are sorted, so the order in which the pieces fall out does not matter.
        List<string> Lying() => [.. battle.itemGoldContainer.listItem.Select(static item => item.Object.Template.Name).Order()];
    }

    /// <summary>Monsters outlive their battle, the scene around them does not.</summary>
    [Fact]
    public void WhoCrossesTheViewDoesItAlsoInTheNextBattle()
    {
        for (int battle = 0; battle < 2; battle++)
        {
            TestBattle.Begin(world);
            var monsters = Pools.Of(Constant.poolNameMonster);
            var crosser = monsters.Spawn<IMonsterController>(Assets.Load<Template>("battle/monsters/whorl-captain"), new(0, 4));
            crosser.Install(1, 1, 0);
            crosser.Run();
            world.Frames(90);
            // It has come down from y = 4 in a second and a half. In the second round this fails
            // if it still holds on to something of the first scene.
            Assert.True(crosser.Object.Position.Y < 2);
            // Goes back to the pool, from which the next round can take it again.
            crosser.Object.Despawn();
        }
    }

    /// <summary>
    /// Slowing and poisoning feed the same counter, but each effect counts once for a monster.
    /// </summary>
    [Fact]
    public void MissionsCountAMonsterOnceHoweverOftenItIsSlowed()
    {
        var tally = TestBattle.Begin(world).collectionInfo;
        var monster = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(Assets.Load<Template>("battle/monsters/pillgrub"), new(0, 3));
        monster.Install(1, 1, 0);
        monster.Run();
        for (int i = 0; i < 3; i++)
        {
            monster.SetUpSlow(0.1f, 20);
            world.Frames(10);
            // A slowing of 0.1 seconds is six frames, so after ten it has worn off. The next one
            // is a fresh start, and still the count stays at 1.
            Assert.Equal((false, 1), (monster.isSlow, tally.numMonstersPoisoned));
        }
        monster.SetUpPoison(Shot(1), 1, 0.1f);
        Assert.Equal(2, tally.numMonstersPoisoned);
    }

    [Fact]
    public void WhoThrowsAFitEndsItBeforeHeLeaves()
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.Object.Position = new(0, -20);
        var monster = Spawn("battle/monsters/jubilump", new(0, 3));
        world.Frames(60);
        // A single point of damage does not kill it but sets off the fit.
        monster.SetUpHit(Shot(1), monster.Object.Position);
        world.Frames(30);
        monster.Retreat();
        // The wish to leave is accepted in the middle of the fit but does not interrupt it.
        Assert.Equal(IEnemyController.State.attack, monster.state);
        int frames = 0;
        while (monster.isInstalled && frames < 1800)
        {
            world.Frames(10);
            frames += 10;
        }
        // At least three seconds pass before it is gone. The loop gives up at 1800, so 1799 as the
        // upper bound means that it did leave.
        Assert.InRange(frames, 180, 1799);
    }

    /// <summary>The blow carries his body far below his own place, which is nearly out of the view.</summary>
    [Fact]
    public void WhoStrikesDoesSoBeforeHeLeaves()
    {
        TestBattle.Begin(world).Mount.Object.Position = new(0, -20);
        var monster = Spawn("battle/monsters/thudram", new(0, 4));
        world.RunUntil(() => monster.Clips.State == "Attack");
        // Sent away in the middle of the blow: the state has to stay attack until the clip is
        // over, and turn to retreat within two frames after it.
        monster.Retreat();
        Assert.Equal(IEnemyController.State.attack, monster.state);
        world.RunUntil(() => monster.Clips.State != "Attack");
        world.Frames(2);
        Assert.Equal(IEnemyController.State.retreat, monster.state);
    }

    /// <summary>
    /// The membership of the parent ends with its last child. Whoever waits for the parent would
    /// otherwise go on while its children still fly.
    /// </summary>
    [Fact]
    public void WhoSplitsIsGoneWithTheLastOfHisChildren()
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.Object.Position = new(0, -20);
        var parent = Spawn("battle/monsters/twinseam", new(0, 4));
        int ends = 0;
        parent.Membership.OnFinished = _ => ends++;
        world.Frames(60);
        parent.SetUpHit(Shot(99999), parent.Object.Position);
        world.Frames(20);
        var twins = battle.enemyContainer.listEnemies.ToList();
        // The parent has burst into two, and its end has not been reported.
        Assert.Equal((2, 0), (twins.Count, ends));
        twins[0].SetUpDie();
        world.Frames(20);
        Assert.Equal(0, ends);
        twins[1].SetUpDie();
        world.Frames(20);
        // The end is told exactly once, and the pool holds no enemy that was left behind.
        Assert.Equal((1, 0), (ends, Pools.Of(Constant.poolNameMonster).SubPools.SelectMany(pool => pool.Spawned).Count(member => member.Get<IEnemyController>() != null)));
    }

    /// <summary>Whoever came out of them would be left behind.</summary>
    [Theory]
    [InlineData("twinseam", true)]
    [InlineData("twinseam", false)]
    [InlineData("cluckfuse", false)]
    public void NobodyComesOutOfGoldNorOfThoseWhoFallWithTheLastGuardian(string name, bool isGold)
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.Object.Position = new(0, -20);
        var parent = Spawn("battle/monsters/" + name, new(0, 3));
        world.Frames(30);
        if (isGold)
            parent.SetUpDieForceDrop();
        else
        {
            // The battle is put into its boss stage by hand. The parent dies just before the
            // guardian falls, with no frame in between, so children that come out with a delay
            // would appear after the field was cleared.
            battle.waveManager.currentState = WaveManager.State.CreateWaveBoss;
            parent.SetUpDie();
            battle.waveManager.GuardianFalls();
        }
        world.Frames(30);
        // Counts in the pool and not in the list of the battle, so that a child the list does not
        // know is found as well.
        Assert.Equal(0, Pools.Of(Constant.poolNameMonster).SubPools.SelectMany(pool => pool.Spawned).Count(member => member.Get<IEnemyController>() != null));
    }

    /// <summary>A guardian falls while others still wait for their turn. They come, and can be shot down: nobody waits for the end of a show that has never begun.</summary>
    [Theory]
    [InlineData("juggle-pomgrin")]
    [InlineData("columns-gumsnap")]
    [InlineData("columns-squeakhound")]
    [InlineData("trio+columns-corkpuff")]
    public void WhoWaitsForHisTurnAsTheGuardianFallsHoldsNobodyUp(string wave)
    {
        var battle = Meet(wave);
        world.Frames(10);
        // Those already there die in the first moments, while others of the wave have yet to come.
        // ToList makes a copy, because dying takes enemies out of the list being walked.
        foreach (var enemy in battle.enemyContainer.listEnemies.ToList())
            enemy.SetUpDie();
        for (int second = 0; second < 25; second++)
        {
            world.Frames(60);
            // Once a second, whoever is in view is shot. Those still outside are spared, as a
            // player could not hit them either.
            foreach (var enemy in battle.enemyContainer.listEnemies.ToList().Where(static enemy => enemy is { IsInsideView: true, Object.ActiveInScene: true }))
                enemy.SetUpHit(Shot(1e9f), enemy.Object.Position);
        }
        Assert.Empty(battle.enemyContainer.listEnemies);
    }

    /// <summary>Its last run is its own; the others go on dancing.</summary>
    [Fact]
    public void WhoDiesInADanceLeavesIt()
    {
        var battle = Meet("cogs-squeakhound");
        world.Frames(60 * 6);
        var hounds = battle.enemyContainer.listEnemies.ToList();
        hounds[0].SetUpDie();
        world.Frames(60 * 3);
        // The remaining hounds have to be the same ones in the same order: nobody left with the
        // one that died.
        Assert.Equal(hounds.Skip(1), battle.enemyContainer.listEnemies);
    }

    /// <summary>The air goes out of them wherever they are and whatever hits them, also while the squad rocks or is sent away.</summary>
    [Theory]
    [InlineData("muster-squeakhound", 9, 0, false)]
    [InlineData("muster-squeakhound", 13.5f, 0.2f, false)]
    [InlineData("regiment-squeakhound", 6, 1, false)]
    [InlineData("regiment-squeakhound", 6, 0, true)]
    public void HoundsThatAreShotDownFall(string wave, float seconds, float push, bool isParalyzed)
    {
        var battle = Meet(wave);
        // The seconds pick different moments of the flight, so that the hounds are hit in
        // different states: 13.5 seconds are 810 frames.
        world.Frames((int)(60 * seconds));
        var hounds = battle.enemyContainer.listEnemies.ToList();
        foreach (var hound in hounds)
        {
            var shot = Shot(9999);
            shot.heading = Vector2.UnitY;
            shot.valueDetail.canParalyzed = isParalyzed;
            // The knock-back comes with a chance of 100, and push is its time in seconds. A value
            // of 0 is tried too.
            shot.valueDetail.knockBackInfo = new() { knockBackChance = 100, timeKnockBack = push, knockBackRange = 0.1f };
            hound.SetUpHit(shot, hound.Object.Position);
        }
        world.Frames(60 * 3);
        Assert.Empty(battle.enemyContainer.listEnemies);
        // An empty list alone could mean that they flew away, so the kills have to match the
        // number of hounds.
        Assert.Equal((hounds.Count, 0), (battle.collectionInfo.numMonstersKilled, battle.collectionInfo.numEnemiesAlived));
    }

    /// <summary>A parent that bursts at the upper edge throws its children out of the view.</summary>
    [Fact]
    public void WhoIsThrownOutOfTheViewComesBack()
    {
        TestBattle.Begin(world).Mount.Object.Position = new(0, -20);
        var twin = Spawn("battle/monsters/parts/twinseam-l", new(0, 6));
        // Thrown upwards from y = 6 and a little to the right, as a bursting parent would do it.
        // Two seconds later it must be back in view.
        twin.Get<MonsterBounce>().Launch(new(0.4f, 1));
        world.Frames(120);
        Assert.True(twin.IsInsideView);
    }

    /// <summary>Nobody fires there, meteors fall, and hearts keep the ship in the air.</summary>
    [Fact]
    public void WhereLifeBurnsAwayThereIsTimeToFly()
    {
        DataManager.Instance = new();
        BattleSetup.Story(0);
        // The style has to be set before the scene is loaded, because the battle takes its rules
        // from the map as it starts.
        DataManager.Instance.storyModeData.mapInfoSelected.styleMap = MapInfo.StyleMap.BurningLife;
        world.Get<AutoPilot>();
        Scenes.LoadNow("GamePlay");
        var battle = GamePlayManager.instance;
        bool hasSeenMeteor = false;
        for (int i = 0; i < 60 * 22; i++)
        {
            world.Frame();
            // Frames are run one by one here, and the input is closed by hand after each.
            world.Get<Input>().EndFrame();
            // A meteor is in the list for a while only, so having seen one is remembered over the
            // 22 seconds.
            hasSeenMeteor |= battle.enemyContainer.listEnemies.Exists(enemy => enemy is MeteorController);
        }
        Assert.True(hasSeenMeteor);
        Assert.InRange(battle.Mount.hp, 1, 30);
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void TheHuntersBillPointsToTheShip()
    {
        var ship = TestBattle.Begin(world).Mount.Object;
        var bill = Spawn("battle/monsters/lungebill-hunter", new(-2, 3)).Object.Find("Look");
        foreach (float x in (float[])[-2, 1])
        {
            ship.Position = new(x, -3);
            world.Frames(1);
            // The dot product of two directions of length 1 is 1 when they agree. From 0.99 on,
            // they differ by about eight degrees at most. The bill points down its own axis, hence
            // the minus.
            Assert.InRange(Vector2.Dot(-bill.Up, Vector2.Normalize(ship.Position - bill.Position)), 0.99f, 1.01f);
        }
    }

    [Theory]
    [InlineData("hawks-lungebill")]
    [InlineData("stoop-whooshell")]
    public void WhoDivesAtTheShipLooksWhereItFlies(string wave)
    {
        var battle = TestBattle.Begin(world);
        // The ship has to survive until the diver comes, as its place is what the diver aims at.
        battle.Mount.Protect(IMountController.Protection.Scripted);
        battle.Mount.Object.Position = new(0.5f, -3);
        TestBattle.SendWave(world, wave);
        var diver = battle.enemyContainer.listEnemies[0].Object;
        world.RunUntil(() => diver.Position.Y < 0);
        var before = diver.Position;
        world.Frames(1);
        // The way flown in one frame gives the direction of flight, and the figure has to point
        // along it within about eight degrees.
        Assert.InRange(Vector2.Dot(-diver.Find("Look/Figure").Up, Vector2.Normalize(diver.Position - before)), 0.99f, 1.01f);
    }

    /// <summary>Neither from where it hides nor in the ship's face, and it fades to the end.</summary>
    [Theory]
    [InlineData("hushveil")]
    [InlineData("slinkhue")]
    [InlineData("stackfret-hunter")]
    public void WhoIsElsewhereDoesNotShoot(string name)
    {
        TestBattle.Begin(world).Mount.Protect(IMountController.Protection.Scripted);
        var monster = Spawn("battle/monsters/" + name, new(0, 3));
        world.RunUntil(() => monster.state == IEnemyController.State.attack);
        int fired = 0;
        for (int i = 0; i < 60 * 30; i++)
        {
            int before = Pools.Of(Constant.poolNameBulletsOfEnemy).CountSpawned;
            world.Frames(1);
            // Checked in every frame of the thirty seconds: it may be out of view only while its
            // clip is still fading out.
            Assert.True(monster.IsInsideView || monster.Clips.State == "FadeOut");
            // A higher count of bullets means that a shot was fired in this frame. Bullets that
            // vanish lower the count, so an equal or smaller one says nothing.
            if (Pools.Of(Constant.poolNameBulletsOfEnemy).CountSpawned <= before)
                continue;
            Assert.True(monster is { IsInsideView: true, isPaused: false });
            fired++;
        }
        // The lower bound keeps the test from passing with a monster that does not shoot at all.
        Assert.InRange(fired, 8, 100);
    }

    /// <summary>Its clip takes it three units down. There it bursts and leaves its gold, and not where it came from.</summary>
    [Fact]
    public void WhoButtsIsShotDownWhereOneSeesIt()
    {
        TestBattle.Begin(world).Mount.Object.Position = new(0, -20);
        var ram = Spawn("battle/monsters/thudram", new(0, 3));
        var figure = ram.Object.Find("Look/Figure")!;
        // The clip moves the figure while the object stays behind. Waiting until they are more
        // than 2.5 units apart makes the two places easy to tell from each other.
        world.RunUntil(() => ram.Object.Position.Y - figure.Position.Y > 2.5f);
        float place = figure.Position.Y;
        ram.SetUpDieForceDrop();
        world.Frames(4);
        // Effects and items have to lie within one unit of where the figure was, which leaves out
        // the place of the object.
        Assert.All(
            ((string[])[Constant.poolNameEffect, Constant.poolNameItem]).Select(static pool => Pools.Of(pool).SubPools.SelectMany(static sub => sub.Spawned)),
            left => Assert.All(left, part => Assert.InRange(part.Position.Y, place - 1, place + 1)));
        // Without this, the check above would also pass if no gold had fallen.
        Assert.True(Pools.Of(Constant.poolNameItem).CountSpawned > 0);
    }

    /// <summary>Poison does not stop while it is away. Its gold lay ninety units above the view.</summary>
    [Theory]
    [InlineData("hushveil", false)]
    [InlineData("hushveil", true)]
    [InlineData("slinkhue", false)]
    public void WhoDiesElsewhereFallsWhereItWasSeen(string name, bool isSentAway)
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.Object.Position = new(0, -20);
        var monster = Spawn("battle/monsters/" + name, new(0, 3));
        world.RunUntil(() => monster.state == IEnemyController.State.attack);
        // Waits for the moment when it has gone to where nobody sees it, so that the poison kills
        // it there.
        world.RunUntil(() => !monster.IsInsideView);
        bool? isSeen = null;
        // Notes whether it was in view at the moment its death was told. Null means that it still
        // lives, which is what the wait below looks for.
        battle.callbackManager.callbackDestroyEnemy += enemy => isSeen = enemy.IsInsideView;
        if (isSentAway)
            monster.Retreat();
        monster.SetUpPoison(Shot(1), 5, 1e6f);
        world.RunUntil(() => isSeen != null);
        Assert.True(isSeen);
    }

    /// <summary>It was just on its way to another place.</summary>
    [Fact]
    public void WhoIsSentAwayAsItFadesFadesToTheEnd()
    {
        TestBattle.Begin(world);
        var monster = Spawn("battle/monsters/hushveil", new(0, 3));
        world.RunUntil(() => monster.Clips.State == "FadeOut");
        world.Frames(6);
        // Sent away six frames into its fading. It is still there after 24 frames and gone after
        // 36, so the clip is played to its end.
        monster.Retreat();
        Assert.True(monster.isInstalled);
        world.Frames(18);
        Assert.True(monster.isInstalled);
        world.Frames(12);
        Assert.False(monster.isInstalled);
    }

    [Fact]
    public void WhoLeapsAtTheShipComesBack()
    {
        var ship = TestBattle.Begin(world).Mount;
        ship.Protect(IMountController.Protection.Scripted);
        var hunter = Spawn("battle/monsters/stackfret-hunter", new(0, 3));
        // It is paused while it leaps. The three waits follow it from the start of the leap to the
        // ship and back to the end of the pause.
        world.RunUntil(() => hunter.isPaused);
        world.RunUntil(() => Vector2.Distance(hunter.Object.Position, ship.Object.Position) < 1);
        world.RunUntil(() => !hunter.isPaused);
        // The leap has to end where it began, within 0.3 units.
        Assert.InRange(Vector2.Distance(hunter.Object.Position, new(0, 3)), 0, 0.3f);
    }

    /// <summary>Who comes late in the story has no time to lose.</summary>
    [Fact]
    public void InLateMapsTheFirstShotComesSooner()
    {
        Assert.True(TimeToFire(map: 100) < 0.6f * TimeToFire(map: 1));

        float TimeToFire(int map)
        {
            // Twelve shooters, and half as many bullets to wait for: one alone could be early or
            // late by chance.
            const int shooters = 12;
            DataManager.Instance = new();
            BattleSetup.Story(map - 1);
            Scenes.LoadNow("GamePlay");
            world.Frames(240);
            GamePlayManager.instance.Mount.Object.Position = new(0, -20);
            // They stand in a row from x = -2.4 to 2, 0.4 apart.
            for (int i = 0; i < shooters; i++)
                Spawn("battle/monsters/flapjaw", new(0.4f * (i - shooters / 2), 3));
            // Stops after 600 frames even if too few have fired, so that a silent squad does not
            // hang the test.
            int frames = 0;
            for (; frames < 600 && Pools.Of(Constant.poolNameBulletsOfEnemy).CountSpawned < shooters / 2; frames++)
                world.Frames(1);
            // The bullets have to go back to the pool, or the second measurement would begin with
            // some already counted.
            Pools.DespawnAll();
            return frames;
        }
    }

    /// <summary>Its level makes it faster; a second stays a second.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(100)]
    public void WhoIsThrownHasItsSeconds(int level)
    {
        TestBattle.Begin(world).Mount.Object.Position = new(0, -20);
        var thrown = Spawn("battle/monsters/lidkin", new(-2, 1), level);
        thrown.Get<MonsterThrown>().MaxAliveTime = 2;
        // Two seconds are 120 frames. After 115 it is still attacking, after 125 no longer, at
        // level 1 as at level 100.
        world.Frames(60 + 55);
        Assert.Equal(IEnemyController.State.attack, thrown.state);
        world.Frames(10);
        Assert.NotEqual(IEnemyController.State.attack, thrown.state);
    }

    [Fact]
    public void WhoDancesStandsStillInAPause()
    {
        var battle = Meet("row-glarelid");
        world.Frames(60 * 5);
        // Five seconds in, the dance is running. With a time scale of 0, frames go on but no time
        // passes in the battle.
        TimeScaleManager.timeScale = 0;
        var dancers = battle.enemyContainer.listEnemies;
        var places = dancers.ConvertAll(Places);
        world.Frames(40);
        // Six dancers are still there, so the comparison below is not one of two empty lists.
        Assert.Equal(6, dancers.Count);
        Assert.Equal(places, dancers.ConvertAll(Places));

        // The eye is compared as well as the object, because a clip could move the figure while
        // its owner stands still.
        static (Vector2, Vector2) Places(IEnemyController one) => (one.Object.Position, one.Object.Find("Look/Figure/eye").Position);
    }

    /// <summary>
    /// Puts a single monster into the battle without a wave. It has to be installed before it runs.
    /// A battle has to be there first.
    /// </summary>
    private static IMonsterController Spawn(string path, Vector2 place, int level = 100)
    {
        var monster = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(Assets.Load<Template>(path), place);
        monster.Install(1, level, 0);
        monster.Run();
        return monster;
    }

    /// <summary>
    /// A hit without a bullet in the scene: it is already marked as installed and goes straight
    /// into SetUpHit or SetUpPoison. Tests change its style or details before they use it.
    /// </summary>
    private static IBulletInfo Shot(float damage) => new() { isInstalled = true, valueDetail = { damageBasic = damage } };

    /// <summary>The wave flies in, and nobody shoots at it.</summary>
    private GamePlayManager Meet(string name)
    {
        var battle = TestBattle.Begin(world);
        // Moved away before the wave is sent, so the ship is out of reach from its first frame on.
        battle.Mount.Object.Position = new(0, -20);
        TestBattle.SendWave(world, name);
        return battle;
    }
}
