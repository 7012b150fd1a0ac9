/*
 * Launches single drones in a full battle and checks what they do besides shooting: growing a
 * column, fetching items, ramming, falling silent, coming home. The constructor begins a battle in
 * its play state with the ship at the origin, and Launch puts a drone by name on its place beside
 * the ship. Tests then raise the battle's callbacks for taps and deaths directly, or set out items
 * and monsters, and step the world. Whether a drone is away is read from canFollow, which is false
 * while it is off on its own.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What drones do besides firing: when they start, hold back, remember and return.</summary>
public sealed class DroneTrickTests : IDisposable
{
    private readonly World world = new(seed: 4);
    private readonly GamePlayManager battle;

    /// <summary>
    /// The ship is moved to the origin, so positions are easy to mirror and compare. Tests that
    /// need room above it move it to (0, -4) and set it flying themselves.
    /// </summary>
    public DroneTrickTests()
    {
        battle = TestBattle.Begin(world);
        battle.currentState = GamePlayManager.State.play;
        battle.Mount.Object.Position = default;
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("Flint", 0, 2)]
    [InlineData("Toast", 0, 0)]
    [InlineData("Jinx", 1, 5)]
    public void AColumnGrowsHidesWithTheShipAndComesBack(string name, int atFirst, int after25Seconds)
    {
        var drone = Launch(name);
        var column = drone.Object.GetInChildren<DroneColumn>();
        Assert.Equal(atFirst, column.Count);
        world.Frames(60 * 25);
        // Two counts are compared: what the column remembers and how many cadets are really in the
        // scene. They agree while the drone is out and part when it hides.
        Assert.Equal((after25Seconds, after25Seconds), (column.Count, Cadets()));
        drone.GetItemLevelUp();
        // Read again because the level-up may have added a cadet. From here on the column must
        // keep this number through hiding and revival.
        int grown = column.Count;
        drone.HideAndWaitToRevive();
        Assert.Equal((grown, 0), (column.Count, Cadets()));
        drone.SetUpRevive();
        Assert.Equal((grown, grown), (column.Count, Cadets()));
        drone.HideAndWaitToRevive();
        drone.SelfDestruction();
        // Searches the spawned shots instead of calling Cadets, which gives 0 for a hidden column
        // anyway and could not show a cadet left behind.
        Assert.DoesNotContain(Pools.Of(Constant.poolNameBulletsOfPlayer).SubPools.SelectMany(pool => pool.Spawned), shot => shot.Get<DroneCadet>() != null);
    }

    /// <summary>Past a booster, which it leaves to the ship.</summary>
    [Fact]
    public void AFetcherTakesThePowerUpBehindABooster()
    {
        (battle.Mount.Object.Position, battle.Mount.currentState) = (new(0, -4), IMountController.State.fly);
        Launch("Bean");
        var shield = battle.itemManager.CreateItem(Assets.Load<Template>("battle/items/booster-shield"), new(-1, 1));
        var score = battle.itemManager.CreateItem(Assets.Load<Template>("battle/items/score"), new(1.5f, 2.5f));
        world.Frames(90);
        // The shield lies nearer to the ship than the score, yet after a second and a half only
        // the score is gone.
        Assert.Equal((true, false), (shield.Object.IsSpawned, score.Object.IsSpawned));
    }

    /// <summary>For three seconds, as it says of itself.</summary>
    [Fact]
    public void WhereItGetsAPowerUpAFetcherFiresTenTimesAsFast()
    {
        (battle.Mount.Object.Position, battle.Mount.currentState) = (new(0, -4), IMountController.State.fly);
        var gun = Launch("Bean").gunController;
        int turns = 0;
        gun.callbackStartWaveShot += () => turns++;
        world.Frames(60 * 20);
        // The usual rate in turns per second, measured over 20 seconds before there is anything to
        // fetch.
        float usual = turns / 20f;
        battle.itemManager.CreateItem(Assets.Load<Template>("battle/items/score"), new(1.5f, 2.5f));
        world.RunUntil(() => gun.attackSpeedMultiplier > 1);
        // Counting starts afresh when the multiplier rises and ends when it is back at 1. With a
        // usual rate of 2, the three seconds should hold about 60 turns: 60 / 3 / 2 = 10.
        turns = 0;
        world.RunUntil(() => gun.attackSpeedMultiplier == 1);
        Assert.InRange(turns / 3f / usual, 9, 11);
    }

    /// <summary>Its ship leaves the field, and does not wait for it.</summary>
    [Fact]
    public void ABiterLetsGoWhenTheBattleIsWon()
    {
        (battle.Mount.Object.Position, battle.Mount.currentState) = (new(0, -4), IMountController.State.fly);
        var victim = TestBattle.AddTarget<IMonsterController>(new(1, 3));
        // Enough health to outlive the bite, so that only the end of the battle can make the drone
        // let go.
        victim.hp = victim.maxHp = 1e9f;
        var drone = Launch("Grit");
        // The ship is at height -4 and the victim at 3, so above 2 the drone has reached it.
        world.RunUntil(() => drone.Object.Position.Y > 2);
        battle.SetUpEndGame(true);
        world.Frames(240);
        Assert.InRange(Vector2.Distance(drone.Object.Position, drone.objFollow.Position), 0, 0.5f);
    }

    /// <summary>On its way to something, and while it enjoys what it has got.</summary>
    [Theory]
    [InlineData("Bean", 10)]
    [InlineData("Bean", 60)]
    [InlineData("Rill", 60)]
    public void AFetcherComesHomeWhenTheBattleIsWon(string name, int frames)
    {
        (battle.Mount.Object.Position, battle.Mount.currentState) = (new(0, -4), IMountController.State.fly);
        var drone = Launch(name);
        battle.itemManager.CreateItem(Assets.Load<Template>("battle/items/score"), new(1.5f, 2.5f));
        // Waits until the drone has set out. The frames after that choose the moment of victory:
        // after 10 it is still on its way, after 60 it has what it came for.
        world.RunUntil(() => !drone.canFollow);
        world.Frames(frames);
        battle.SetUpEndGame(true);
        world.Frames(240);
        Assert.InRange(Vector2.Distance(drone.Object.Position, drone.objFollow.Position), 0, 0.5f);
    }

    /// <summary>Otherwise all that one of them lets go misses the field.</summary>
    [Fact]
    public void TwoRingsOfSoulsAreMirrorImages()
    {
        var left = Launch("Loop");
        // Launch gives one drone its place; the second is built by hand from the same model and
        // put on the right slot. Its gun is installed only after it knows whom to follow, and then
        // it flies.
        var right = left.petDetail!.GetCurrentModelInfo().prefab.Instantiate<IPetController>(battle.playerManager.Object);
        right.Install(left.petDetail, battle.Mount);
        right.SetUpFollow(battle.Mount.slotPetOnRight);
        right.InstallGun();
        right.SetUpFly();
        right.Object.Position = right.objFollow.Position;
        world.Frames(150);
        var souls = Pools.Of(Constant.poolNameBulletsOfPlayer).SubPools.SelectMany(pool => pool.Spawned).Select(soul => soul.Position).ToList();
        Assert.Equal(10, souls.Count);
        // The ship stands at x = 0, so the mirror image of a soul at (1.2, 0.5) is (-1.2, 0.5).
        // Each of the ten, five to a drone, needs a partner within 0.05 of that point.
        Assert.All(souls, soul => Assert.Contains(souls, other => Vector2.Distance(other, soul * new Vector2(-1, 1)) < 0.05f));
    }

    /// <summary>A drone without an element begins as one of fire.</summary>
    [Fact]
    public void AChangingBeamBurnsFirst()
    {
        var drone = Launch("Husk");
        var gun = drone.gunController;
        // Takes the element away and then calls Armed directly, the step in which the drone has to
        // choose one.
        gun.currentElementOfBullet = ICharacterController.Element.unknown;
        drone.Object.GetInChildren<DroneChangesElement>().Armed();
        Assert.Equal((100, 0), (gun.basicBurnChance, gun.basicPoisonChance));
        // The elements go round from fire to water to wood and back to fire. That the gun's next
        // one is water therefore also shows that it now holds fire.
        Assert.Equal([ICharacterController.Element.water, ICharacterController.Element.wood, ICharacterController.Element.fire],
            [gun.currentElementOfBullet.Next(), ICharacterController.Element.water.Next(), ICharacterController.Element.wood.Next()]);
    }

    /// <summary>The drone itself has learnt all it can by then.</summary>
    [Fact]
    public void ALostCadetIsReplacedWithAnyLevelUp()
    {
        var drone = Launch("Toast");
        var column = drone.Object.GetInChildren<DroneColumn>();
        // Twelve level-ups are more than the drone can use: at the end it refuses power-ups, and
        // its column is full at four.
        for (int i = 0; i < 12; i++)
            drone.GetItemLevelUp();
        Assert.Equal((false, 4), (drone.CanCollectPowerUp, column.Count));
        drone.Object.Position = new(0, -3);
        Pools.Of(Constant.poolNameBulletsOfPlayer).Root.GetInChildren<DroneCadet>().SelfDestruction();
        Assert.Equal(3, column.Count);
        // CanCollectPowerUp is already false here, but the call must still fill the gap in the
        // column.
        drone.GetItemLevelUp();
        Assert.Equal(4, column.Count);
    }

    /// <summary>Deaths count while it is ready, also in a silence, which takes what was there before.</summary>
    [Theory]
    [InlineData("die die die tap", 3)]
    [InlineData("die die die die die die die die die die tap", 8)]
    [InlineData("tap", 0)]
    [InlineData("die silence die tap sound tap", 1)]
    [InlineData("die die tap die tap wait tap", 2)]
    [InlineData("die die tap wait die tap", 3)]
    public void SavedShotsLeaveWithATap(string events, int waves)
    {
        var drone = Launch("Tinker");
        int fired = 0;
        // Every shot the gun announces under this name raises the event once, so the count covers
        // shots that have since left the field.
        EventSystemServiceStatic.AddListener(this, "saved", _ => fired++);
        ((GunController)drone.gunController).announcement = "saved";
        // Each word is followed by one frame, so neighbouring events are a frame apart. In "die
        // silence die tap sound tap" the silence takes the first death, the second is saved, the
        // tap in the silence does nothing, and the last one releases a single wave.
        foreach (string what in events.Split(' '))
        {
            switch (what)
            {
                case "die":
                    battle.callbackManager.callbackEnemyDie();
                    break;
                case "tap":
                    battle.callbackManager.callbackTap(default);
                    break;
                case "silence":
                    drone.SetUpSilent();
                    break;
                case "sound":
                    drone.SetUpFinishSilent();
                    break;
                default:
                    // Any other word, here "wait", lets three seconds pass, enough to be ready
                    // again. Without it a death right after a tap is not saved: "die die tap die
                    // tap wait tap" gives 2.
                    world.Frames(180);
                    break;
            }
            world.Frame();
        }
        world.Frames(180);
        // A wave is three shots. Ten deaths release only 8 waves, or 24 shots, so no more than
        // eight are saved.
        Assert.Equal(3 * waves, fired);
    }

    [Fact]
    public void AThrownGuardWipesShotsAwayAtOnceAndFliesOn()
    {
        var drone = Launch("Jinx");
        var guard = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<BulletController>(Assets.Load<Template>("battle/bullets/guard"), new(0, 1));
        guard.Install(drone.gunController, new(0, 20));
        guard.SetUpMove();
        var shot = Pools.Of(Constant.poolNameBulletsOfEnemy).Spawn<BulletController>(Assets.Load<Template>("battle/bullets/foe-orb"), new(0, 2.5f));
        // The orb gets an empty IBulletInfo instead of a gun, so its side and speed have to be set
        // by hand before it starts to move.
        shot.Install(new IBulletInfo(), new(0, -5));
        (shot.isBulletOfEnemy, shot.speed) = (true, 3);
        shot.SetUpMove();
        world.Frames(15);
        // The guard outlives the meeting, the orb does not, and the battle counts one destroyed
        // bullet.
        Assert.Equal((true, false, 1), (guard.Object.IsSpawned, shot.Object.IsSpawned, battle.collectionInfo.numBulletsDestroyed));
    }

    [Fact]
    public void ItAimsOneTurnAtATimeAtWhomItsLightMeets()
    {
        var drone = Launch("Zag");
        int turns = 0;
        drone.gunController.callbackStartWaveShot += () => turns++;
        world.Frames(90);
        // A second and a half without anyone in its light, and the gun must not have begun a turn.
        Assert.Equal(0, turns);
        var target = PutOut(drone.objFollow.Position + new Vector2(0, 3));
        world.Frames(5);
        Assert.Equal(1, turns);
        world.RunUntil(() => turns == 3);
        // Despawned after the third turn. The count has to stay at three for the next three
        // seconds, so the drone does not go on firing at a target that is gone.
        target.Object.Despawn();
        world.Frames(180);
        Assert.Equal(3, turns);
    }

    /// <summary>He hangs right above the drone, and nothing hurts him. The foe is behind him.</summary>
    [Theory]
    [InlineData("Zag")]
    [InlineData("Bop")]
    [InlineData("Spark")]
    public void ACaptiveIsInNobodysWay(string name)
    {
        var above = Launch(name).objFollow.Position + new Vector2(0, 2);
        var captive = Pools.Of(Constant.poolNameMonster).Spawn<Hostage01Controller>(Assets.Load<Template>("battle/monsters/hostage-cage"), above);
        captive.Install(1, 1, 0);
        captive.Run();
        // The foe is 3.5 above the drone and the cage 2, in the same line. It can lose health only
        // if the attack gets past the captive.
        var target = PutOut(above + new Vector2(0, 1.5f));
        float before = target.hp;
        world.RunUntil(() => target.hp < before);
        // Compared exactly: the captive must not be pushed by even a small amount.
        Assert.Equal(above, captive.Object.Position);
    }

    [Fact]
    public void ItLosesWhoLeavesTheView()
    {
        var drone = Launch("Zag");
        int turns = 0;
        drone.gunController.callbackStartWaveShot += () => turns++;
        var target = PutOut(drone.objFollow.Position + new Vector2(0, 3));
        world.RunUntil(() => turns == 1);
        // Carried out of the view while still alive and spawned. This is a different way to lose a
        // target than the despawn tested above.
        target.Object.Position += new Vector2(0, 20);
        world.Frames(180);
        Assert.Equal(1, turns);
    }

    [Fact]
    public void ARamRestsOnItsPlaceBeforeItDashesAgain()
    {
        var drone = Launch("Fizz");
        PutOut(drone.objFollow.Position + new Vector2(0, 4));
        for (int i = 0; i < 2; i++)
        {
            // Waits for a whole dash, out and back, so that the clock is read in the moment of
            // return and not somewhere during the rest.
            world.RunUntil(() => !drone.canFollow);
            world.RunUntil(() => drone.canFollow);
            double home = world.Clock.Now;
            world.RunUntil(() => !drone.canFollow);
            // The rest runs from the return, not from the start of the dash, and gets shorter as
            // the speed multiplier grows. A twentieth of a second is allowed for the length of a
            // frame.
            Assert.Equal(drone.gunController.timeDelayToShot / drone.gunController.attackSpeedMultiplier, world.Clock.Now - home, 0.05);
        }
    }

    /// <summary>While it is away a tap is lost, while it rests it counts as soon as it can.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void ATapSendsItOffOnce(bool isBackAtSecondTap, int rams)
    {
        var drone = Launch("Umber");
        int gone = 0;
        drone.gunController.callbackStartWaveShot += () => gone++;
        // At 0.2 turns a second a turn takes five seconds. The second tap thus falls into the
        // rest, and the six seconds at the end are enough for a saved tap to take effect.
        drone.gunController.basicAttackSpeed = 0.2f;
        battle.callbackManager.callbackTap(default);
        world.Frames(10);
        Assert.False(drone.canFollow);
        if (isBackAtSecondTap)
            world.RunUntil(() => drone.canFollow);
        battle.callbackManager.callbackTap(default);
        world.Frames(60 * 6);
        Assert.Equal(rams, gone);
    }

    [Fact]
    public void ADashEndsWhenTheShipFalls()
    {
        var drone = Launch("Umber");
        battle.callbackManager.callbackTap(default);
        world.Frames(10);
        Assert.False(drone.canFollow);
        // Called in mid-dash. The drone has to be back on its place, able to follow and harmless,
        // or it would return to life still ramming.
        drone.HideAndWaitToRevive();
        world.Frames(10);
        Assert.True(drone is { canFollow: true, canMakeDamage: false } && Vector2.Distance(drone.Object.Position, drone.objFollow.Position) < 0.1f);
    }

    [Fact]
    public void TheRageOfAWheelKeeperBurnsAroundTheWheel()
    {
        var drone = Launch("Twill");
        world.Frames(40);
        drone.SetUpEffectStatusBerserk();
        world.Frames(2);
        var wheel = ((GunNormalController)drone.gunController).bulletInPlay;
        // Makes sure that the wheel is well away from the drone. Otherwise the next check could
        // not tell an aura around the wheel from one around the drone.
        Assert.True(Vector2.Distance(wheel.Object.Position, drone.Object.Position) > 1);
        Assert.True(Vector2.Distance(wheel.Object.Position, drone.auraBerserk.Object.Position) < 0.01f);
    }

    /// <summary>Where the finger comes down and goes up, in units beside the drone.</summary>
    [Theory]
    [InlineData(0, 0.3f, true)]
    [InlineData(0, 0.6f, false)]
    [InlineData(0.6f, 0, false)]
    public void ItKeepsItsElementAfterAPressAndAReleaseOnIt(float down, float up, bool isKept)
    {
        var drone = Launch("Basil");
        battle.Mount.AddToMyListPet(drone);
        // Its wheel has to stand still.
        world.Frames(15);
        var input = world.Get<Input>();
        var finger = new Pointer { Position = drone.Object.Position + new Vector2(-down, 0), IsNew = true };
        // Press and release are fed in as two separate frames, with EndFrame called by hand after
        // each to close that frame's input.
        input.Pointers.Add(finger);
        world.Frame();
        input.EndFrame();
        finger.Position = drone.Object.Position + new Vector2(-up, 0);
        finger.IsReleased = true;
        world.Frame();
        input.EndFrame();
        // Only a press and a release that are both near the drone lock the gun: 0.3 away still
        // counts, while 0.6 is too far at either end.
        Assert.Equal(isKept, ((OddsGunNormalController)drone.gunController).lockGun);
    }

    [Fact]
    public void EverySecondDeathBringsSomethingButForABoss()
    {
        Launch("Skiff");
        int Found() => Pools.Of(Constant.poolNameItem).CountSpawned;
        int before = Found();
        Die(4);
        Assert.Equal(before + 2, Found());
        int boss = battle.waveManager.indexWaveToFightBoss;
        // Declares the present wave to be that of the boss, so the next four deaths bring nothing.
        // The old index is restored afterwards.
        battle.waveManager.indexWaveToFightBoss = battle.waveManager.indexWave;
        Die(4);
        Assert.Equal(before + 2, Found());
        battle.waveManager.indexWaveToFightBoss = boss;
        Die(1);
        // A single death is enough after the boss wave; no second one is needed for the next item.
        Assert.Equal(before + 3, Found());

        // Raises the battle's callback without any enemy, so only the drone's own count decides
        // what appears.
        void Die(int times)
        {
            for (int i = 0; i < times; i++)
                battle.callbackManager.callbackEnemyDie();
        }
    }

    /// <summary>Whoever else has silenced it meanwhile lets it speak again himself.</summary>
    [Theory]
    [InlineData("Pip", false, false)]
    [InlineData("Tuft", false, false)]
    [InlineData("Pip", true, false)]
    [InlineData("Pip", false, true)]
    public void GasSilencesItUnlessItsShipIsImmune(string name, bool isImmune, bool isHushed)
    {
        var drone = Launch(name);
        battle.Mount.isImmune = isImmune;
        SceneObject[] clouds = [Gas(), Gas()];
        world.Frames(5);
        Assert.Equal(!isImmune, drone.isSilent);
        clouds[0].Destroy();
        world.Frames(5);
        // One cloud is gone, but the other still covers the drone. Leaving the first must not end
        // the silence.
        Assert.Equal(!isImmune, drone.isSilent);
        // This silence comes from elsewhere while the gas still holds. When the last cloud goes,
        // the drone may take back only the silence that the gas has caused.
        if (isHushed)
            drone.SetUpSilent();
        clouds[1].Destroy();
        world.Frames(5);
        Assert.Equal(isHushed, drone.isSilent);

        // A bare object is gas to the drone through its tag, and its layer is that of enemy
        // bullets. It lies right on the drone's place, so they touch at once.
        SceneObject Gas()
        {
            var gas = new SceneObject("Gas") { Position = drone.objFollow.Position, Tag = Constant.tagSilentGas, Layer = world.Layers[BattleLayers.BulletOfEnemy] };
            gas.Add(new CircleCollider { Radius = 0.5f });
            return gas;
        }
    }

    /// <summary>
    /// Counts the cadets found below the root of the player's bullet pool, independently of what a
    /// DroneColumn says it has.
    /// </summary>
    private static int Cadets()
    {
        var cadets = new List<DroneCadet>();
        Pools.Of(Constant.poolNameBulletsOfPlayer).Root.GetAllInChildren(cadets);
        return cadets.Count;
    }

    /// <summary>
    /// Puts out a running monster as a target. Its health is raised after Install, so the value set
    /// here is the one that counts, and it is high enough to survive a whole test.
    /// </summary>
    private static IMonsterController PutOut(Vector2 place)
    {
        var monster = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(Assets.Load<Template>("battle/monsters/whorl"), place);
        monster.Install(1, 1, 0);
        monster.hp = monster.maxHp = 1e7f;
        monster.Run();
        return monster;
    }

    /// <summary>
    /// Finds the type by the drone's name in the roster and throws if there is none. The drone
    /// starts at level 1 and is set straight onto its place before SetUpFly, so tests need not wait
    /// for it to arrive.
    /// </summary>
    private IPetController Launch(string name)
    {
        var type = (IPetInfo.PetType)Assets.Load<Roster>("roster").Drones.First(drone => drone.Name == name).Type;
        var drone = TestBattle.AddDrone(battle, new() { petType = type, level = 1, levelEvolution = 1 });
        drone.Object.Position = drone.objFollow.Position;
        drone.SetUpFly();
        return drone;
    }
}
