/*
 * Flies a real ship in a battle built by hand, with a wave manager that sends nothing and a revive
 * panel that only notes that it was asked. Begin sets up fresh player data, loads the scene and
 * waits until the ship can be touched; almost all tests start with it. Touch and Drag then change
 * the one shared finger and advance a single frame, so the result can be read right after the
 * call. Where a test lets time pass, it counts frames at 60 to the second, often checking just
 * before and just after a limit.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The ship as the player feels it: steering, hits, death, skill. No enemies come.</summary>
public sealed class FlightTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Pointer finger = new() { Number = 0 };
    /// <summary>
    /// Assigned by Build while the scene loads, so it and Ship are null until Begin has run.
    /// </summary>
    private GamePlayManager battle;
    private ReviveOffer offer;

    /// <summary>
    /// Read from the battle on each use, so it follows whatever ship the battle holds at the time.
    /// </summary>
    private IMountController Ship => battle.Mount;

    private Vector2 Place => Ship.Object.Position;

    public void Dispose() => world.Dispose();

    [Fact]
    public void TheShipFollowsTheFingerInTheSameFrameAndOnlyByHowFarItIsDragged()
    {
        Begin();
        DataManager.Instance.sensitivity = 1;
        var start = Place;
        // A touch far from the ship starts the flight but must not pull the ship towards the
        // finger.
        Touch(new(2, 4));
        Assert.Equal(start, Place);
        Assert.Equal(IMountController.State.fly, Ship.currentState);

        Drag(new(0.5f, 0.25f));
        Assert.Equal(start + new Vector2(0.5f, 0.25f), Place);
        // Goes far beyond the corner: the ship stops at x -2.6 and the upper bound.
        Drag(new(-50, 50));
        Assert.InRange(Vector2.Distance(new(-2.6f, Ship.bound.yTop), Place), 0, 0.001f);
        // The overshoot is not owed. One unit back moves the ship at once, from -2.6 to -1.6.
        Drag(new(1, 0));
        Assert.Equal(-1.6f, Place.X, 0.0001f);

        // Dizziness turns the steering round: half a unit to the right takes the ship from -1.6 to
        // -2.1. After 61 frames the one second is over and the same drag brings it back.
        Ship.ApplyEffect(new DizzyEffect(1));
        Drag(new(0.5f, 0));
        Assert.Equal(-2.1f, Place.X, 0.0001f);
        world.Frames(61);
        Drag(new(0.5f, 0));
        Assert.Equal(-1.6f, Place.X, 0.0001f);

        // A drag while time stands still must neither move the ship nor be made up for once time
        // runs again, nor must the new touch elsewhere.
        Time.Scale = 0;
        Drag(new(0.5f, 0));
        Time.Scale = 1;
        finger.IsReleased = true;
        world.Frame();
        Touch(new(-2, -4));
        Assert.Equal(-1.6f, Place.X, 0.0001f);
    }

    /// <summary>Nobody steers or hits it meanwhile. Who does not fly yet stays.</summary>
    [Theory]
    [InlineData("top", 1)]
    [InlineData("bottom", 0.1f)]
    [InlineData("over", 10)]
    public void AShipCanFlyToItsPlaceByItself(string place, float height)
    {
        Begin();
        Action go = place switch { "top" => Ship.MoveToTopOfScreen, "bottom" => Ship.MoveToBottomOfScreen, _ => Ship.MoveOverScreen };
        var start = Place;
        // Before the first touch the call does nothing: after 65 frames the ship is in its place
        // and can still be touched.
        go();
        world.Frames(65);
        Assert.Equal((start, true), (Place, Ship.canTouch));
        Touch(new(0, -4));
        go();
        Assert.Equal((false, true), (Ship.canTouch, Ship.immortal));
        // Slightly more than a second, enough for the flight to reach its height.
        world.Frames(65);
        Assert.Equal(height, Place.Y, 0.001f);
    }

    [Fact]
    public void AShipThatFiresOnlyWhileItIsHeldTakesItsOtherWeaponsAlong()
    {
        Begin();
        int told = 0;
        // Counts the reports, as letting go must tell the other weapons to stop once and not on
        // each frame.
        Ship.myCallbackManager.onStopShooting += () => told++;
        Ship.Object.Add<HoldToShoot>();
        Touch(new(0, -4));
        Assert.Equal((IGunController.State.shot, 0), (Ship.currentActiveGun.currentState, told));
        finger.IsReleased = true;
        world.Frames(2);
        Assert.Equal((IGunController.State.none, 1), (Ship.currentActiveGun.currentState, told));
        Touch(new(0, -4));
        Assert.Equal(IGunController.State.shot, Ship.currentActiveGun.currentState);
    }

    /// <summary>The one that begins the battle is for steering.</summary>
    [Fact]
    public void EachTouchButTheFirstTurnsTheShipToItsNextElement()
    {
        Begin();
        Assets.Load<Template>("battle/skills/ElementSwitch").Instantiate<ElementSwitchWeapon>(Ship.Object).Join(Ship, new());
        var own = Ship.element;
        Touch(new(0, -4));
        Assert.Equal((IMountController.State.fly, own), (Ship.currentState, Ship.element));
        finger.IsReleased = true;
        world.Frames(2);
        // The element changes within the frame of the touch, while the ring reports its end only
        // later, between 100 and 130 frames after.
        Touch(new(0, -4));
        Assert.NotEqual(own, Ship.element);
        bool isOver = false;
        Ship.Object.GetInChildren<ElementRing>().onElementSwitch = () => isOver = true;
        world.Frames(100);
        Assert.False(isOver);
        world.Frames(30);
        Assert.True(isOver);
    }

    [Theory]
    [InlineData(Key.Right, 1, 0)]
    [InlineData(Key.A, -1, 0)]
    [InlineData(Key.W, 0, 1)]
    public void AKeyBeginsTheBattleAndSteers(Key key, int x, int y)
    {
        Begin();
        var start = Place;
        world.Get<Input>().Press(key);
        world.Frame();
        world.Get<Input>().EndFrame();
        var way = Place - start;
        Assert.Equal((x, y), (Math.Sign(way.X), Math.Sign(way.Y)));
        // With the frame above this makes 15, a quarter of a second, in which the ship covers 1 to
        // 1.7 units.
        world.Frames(14);
        Assert.InRange((Place - start).Length(), 1, 1.7f);
        world.Get<Input>().Release(key);
        // The ship may glide for a few frames after the release; from then on it must stand still.
        world.Frames(6);
        var rest = Place;
        world.Frames(10);
        Assert.Equal(rest, Place);
        Assert.Equal(GamePlayManager.State.play, battle.currentState);
    }

    /// <summary>While it fades it is still there, but lets touches through.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFingerThatWentDownOnTheLoadingPictureSteersOnceThatHasGone(bool isFading)
    {
        Begin();
        var curtain = new SceneObject("Curtain");
        curtain.Add<Canvas>();
        curtain.Add<Image>();
        var group = curtain.Add<CanvasGroup>();
        // Gives the curtain a frame to take its place before the finger goes down on it.
        world.Frame();
        Touch(default);
        Drag(new(0.5f, 0));
        Assert.False(Ship.Object.Get<MountMovermentController>().FirstTouch);

        // One case removes the curtain, the other leaves it in sight but lets touches through. The
        // finger stays down in both, so a drag alone must begin the flight, without a new touch.
        curtain.Active = isFading;
        group.TakesTouches = false;
        var start = Place;
        Drag(new(0.5f, 0));
        Assert.Equal(IMountController.State.fly, Ship.currentState);
        Assert.NotEqual(start, Place);
    }

    [Fact]
    public void AHitCostsAPointAndTheNextOneMustWaitUntilTheBlinkingEnds()
    {
        Begin();
        Touch(default);
        float hp = Ship.hp;
        Ship.SetUpHitByEnemy();
        // The second hit falls in the same frame and meets a ship that is already protected, so
        // one point is lost, not two.
        Ship.SetUpHitByEnemy();
        Assert.Equal(hp - 1, Ship.hp);
        // The protection ends between 185 and 195 frames, a little over three seconds. The parts
        // must then be fully opaque again, not left halfway through a blink.
        world.Frames(185);
        Assert.True(Ship.immortal);
        world.Frames(10);
        Assert.False(Ship.immortal);
        Assert.All(Ship.myBodyPartRenderers, part => Assert.Equal(1, part.Color.A, 0.01f));

        // A shot that hits is told to destroy itself. The point it costs is the second, which the
        // battle's count of lost health must show too.
        var shot = new IBulletInfo();
        bool isGone = false;
        shot.callbackSelfDestruction = () => isGone = true;
        Ship.SetUpHit(shot, Place);
        Assert.Equal((hp - 2, true), (Ship.hp, isGone));
        Assert.Equal(2, battle.collectionInfo.healthLost);
    }

    [Theory]
    [InlineData(false, true, 1)]
    [InlineData(true, false, 0)]
    public void SomeShotsHoldTheShipAndDoNotHurt(bool isImmune, bool isHeld, int ended)
    {
        Begin();
        Touch(default);
        Ship.isImmune = isImmune;
        float hp = Ship.hp;
        int ends = 0;
        // A bubble slows the guns and is used up, but takes no health. On an immune ship it has no
        // effect and is not used up either.
        Ship.SetUpHit(new() { style = IBulletInfo.BulletStyle.bubble, callbackSelfDestruction = () => ends++ }, Place);
        Assert.Equal((hp, isHeld, ended), (Ship.hp, Ship.hasShotSlowly, ends));

        // With its damage switched off, the particle still brings its effect, for the immune ship
        // as well.
        Ship.OnParticleTriggerEnter2D(new() { bulletInfo = new(), DisableDealDmg = true, Effect = new() { type = STATUS_EFFECT.DIZZY, duration = 1 } });
        Assert.Equal((hp, true), (Ship.hp, Ship.movermentController.InverseControl));
    }

    /// <summary>As late monsters send them.</summary>
    [Theory]
    [InlineData("foe-jolt", true, false)]
    [InlineData("foe-giddy", false, true)]
    public void SomeShotsJamTheGunsOrTurnTheSteeringRound(string shot, bool isSilent, bool isDizzy)
    {
        Begin();
        Touch(default);
        float hp = Ship.hp;
        // Spawned right on the ship, so it hits within the next few frames and goes back to its
        // pool.
        var bullet = Pools.Of(Constant.poolNameBulletsOfEnemy).Spawn<BulletController>(Assets.Load<Template>("battle/bullets/" + shot), Place);
        bullet.Install(new IBulletInfo(), Place);
        world.Frames(5);
        Assert.Equal((hp, isSilent, isDizzy, false), (Ship.hp, Ship.isSilent, Ship.movermentController.InverseControl, bullet.Object.IsSpawned));
        // Three seconds later both effects must have worn off by themselves.
        world.Frames(180);
        Assert.Equal((false, false), (Ship.isSilent, Ship.movermentController.InverseControl));
    }

    public static TheoryData<bool, bool, bool, string> Deaths => new()
    {
        // helped, revives left, declined -> what comes of it
        { true, false, false, "flies" },
        { false, true, false, "flies" },
        { false, true, true, "lost" },
        { false, false, false, "lost" },
    };

    [Theory]
    [MemberData(nameof(Deaths))]
    public void WhatComesOfADeath(bool isHelped, bool hasRevives, bool declines, string outcome)
    {
        Begin();
        Touch(default);
        finger.IsReleased = true;
        battle.letsMrTolvikHelpToRevive = isHelped;
        offer.Left = hasRevives;
        // One point left, so the next hit kills.
        Ship.hp = 1;
        Ship.SetUpHitByEnemy();
        Assert.Equal(0, Ship.hp);
        // Death does not end the battle at once; there has to be time for help or for the offer.
        Assert.False(battle.IsEnding);
        world.Frames(150);
        // The friend says who helps.
        Assert.Equal(isHelped, Dialogue_Manager.isShow);
        // The revival by the friend goes on only after his dialogue is closed.
        if (isHelped)
            Dialogue_Manager.HideDialogueList();
        Assert.Equal(hasRevives, offer.IsAsking);
        // When nobody helps and no revive is left, neither branch is taken and the battle must be
        // lost by itself.
        if (declines)
            Ship.ForceToDie(false);
        else if (hasRevives)
            Ship.SetUpRevive();
        world.Frames(200);
        Assert.Equal(outcome == "lost", battle.IsEnding);
        if (outcome == "lost")
            return;
        // A revived ship has one point, can be steered and is protected for a while. Time must
        // also run at its normal pace again in the end.
        Assert.Equal((IMountController.State.fly, 1f, true), (Ship.currentState, Ship.hp, Ship.canTouch));
        Assert.True(Ship.immortal);
        world.Frames(200);
        Assert.False(Ship.immortal);
        Assert.Equal(1, Time.Scale, 0.01f);
    }

    [Fact]
    public void ThreeSkillsAtOnceAreThreeVolleysAndOneReport()
    {
        Begin();
        Touch(default);
        var skill = Assert.IsType<SkillVolleyController>(Ship.currentActiveSkill);
        int waves = DataManager.Instance.mountData.currentMountDetail.activeSkills[0].levelInfo.numShotLoop;
        int shots = 0, reports = 0;
        battle.callbackManager.callbackActiveSkillFinished += () => reports++;
        var shotsOfFoes = Pools.Of(Constant.poolNameBulletsOfEnemy);
        // A foe's bullet in the air, to show that the skill clears such bullets in the very call
        // that starts it.
        shotsOfFoes.Spawn<BulletController>(Assets.Load<Template>("battle/bullets/foe-orb"), new(0, 3));
        Ship.SetUpSkill();
        Assert.Equal((true, 0), (Ship.immortal, shotsOfFoes.CountSpawned));
        // Two more volleys while the first still runs. They add their shots, but the skill must
        // report its end only once, after the last.
        skill.SetUpShot();
        skill.SetUpShot();
        var pool = Pools.Of(Constant.poolNameBulletsOfPlayer)[skill.CurrentBulletPrefab];
        // A pooled shot can be fired again as the same object, so it is told apart by its life
        // number. Counting objects alone would give too few.
        HashSet<(SceneObject, int)> seen = [];
        for (int i = 0; i < 180; i++)
        {
            // Looks at the pool on each frame, because a shot may be gone long before the three
            // seconds are over.
            foreach (var shot in pool.Spawned)
                shots += seen.Add((shot, shot.LifeNumber)) ? 1 : 0;
            world.Frame();
        }
        Assert.Equal((3 * waves, 1), (shots, reports));
        Assert.Empty(pool.Spawned);
        Assert.False(Ship.immortal);
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void PickupsSwitchAndRaiseGuns()
    {
        Begin();
        Touch(default);
        Assert.Equal((0, 1), (Ship.CurrentIndexGun, Ship.CurrentLevelGun));
        // A pickup raises the gun level by one whether it matches the current gun or not; another
        // gun's also switches: (0, 1), (0, 2), then (2, 3).
        Ship.GetItemGun(0);
        Assert.Equal((0, 2), (Ship.CurrentIndexGun, Ship.CurrentLevelGun));
        Ship.GetItemGun(2);
        Assert.Equal((2, 3), (Ship.CurrentIndexGun, Ship.CurrentLevelGun));
        Assert.Equal([false, false, true], Ship.listGunController.Select(gun => gun.Object.Active));

        float damage = Ship.currentActiveGun.currentDamageOfBullet;
        // Twelve pickups but only ten levels gained, as the ship stops at ten above its saved
        // level. The guns not in use must grow as well.
        for (int i = 0; i < 12; i++)
            Ship.GetItemLevelUp(1, 1);
        Assert.Equal(Ship.saveCurrentLvOfMount + 10, Ship.currentLevelOfMount);
        Assert.All(Ship.listGunController, gun => Assert.True(gun.currentDamageOfBullet > damage));

        Ship.SetUpSilent(false);
        // Switching must not be a way round the silence: the new gun is blocked too, until the
        // silence ends.
        Ship.GetItemGun(1);
        Assert.False(Ship.currentActiveGun.canShot);
        Ship.SetUpFinishSilent();
        Assert.True(Ship.currentActiveGun.canShot);
    }

    /// <summary>Its own pickup does, another gun's does not.</summary>
    [Theory]
    [InlineData(0, IGunController.ShotState.SUPER_LEVEL, 1)]
    [InlineData(1, IGunController.ShotState.NORMAL, 0)]
    public void AGunAtItsLastLevelAnnouncesTheSuperLevelThatComes(int pickup, IGunController.ShotState state, int sounds)
    {
        Begin();
        Touch(default);
        // Puts the gun one short of the number of normal levels, where its own pickup leads to the
        // super level.
        Ship.InstallGunWithLevel(DOStraightGun.NormalLevels - 1);
        int heard = 0;
        world.Get<AudioMixer>().Played += (clip, _) => heard += clip.AssetName == "gun-ready" ? 1 : 0;
        Ship.GetItemGun(pickup);
        Assert.Equal((state, sounds), (Ship.currentActiveGun.shotState, heard));
    }

    [Fact]
    public void SlowedGunsAllGetTheirPaceBackThoughTheShipSwitchesBetweenThem()
    {
        Begin();
        Touch(new(0, 0));
        Ship.SetUpShotSlowly();
        Assert.All(Ship.listGunController, gun => Assert.Equal(0.5f, gun.attackSpeedMultiplier));
        // Switches while the guns are slowed, so restoring only the gun in use would leave another
        // at half pace.
        Ship.SwitchGun(1);
        Ship.SetUpStopShotSlowly();
        Assert.All(Ship.listGunController, gun => Assert.Equal(1, gun.attackSpeedMultiplier));
    }

    /// <summary>An advert at the foot of the screen hides nobody.</summary>
    [Fact]
    public void TheShipKeepsAboveAStrip()
    {
        Begin();
        DataManager.Instance.sensitivity = 1;
        Touch(new(0, 4));
        Drag(new(0, -50));
        Assert.Equal(Ship.bound.yBottom, Place.Y, 0.001f);
        // The strip is as high as one unit of the world, so the lowest place for the ship rises by
        // 1.
        world.Set<IQvAdsMediation>(new Strip());
        Drag(new(0, -1));
        Assert.Equal(Ship.bound.yBottom + 1, Place.Y, 0.001f);
    }

    /// <summary>
    /// A mediation with a banner but no adverts: a request is answered at once, within the call, as
    /// not ready.
    /// </summary>
    private sealed class Strip : IQvAdsMediation
    {
        public float HeightOfBanner => View.CanvasScale;

        public bool IsReady(AdKind kind) => false;

        public void Show(AdKind kind, string placement, Action<AdResult> done) => done(AdResult.NotReady);
    }

    [Fact]
    public void EveryShipHasItsModels()
    {
        // This test loads no scene, so the layers have to be installed by hand before the prefabs
        // are read.
        BattleLayers.Install(world);
        foreach (var ship in DOListShip.Instance.listShip)
        {
            // Models may share a prefab, which needs checking only once.
            foreach (var model in ship.models.DistinctBy(model => model.prefabPath))
            {
                // Read from the template itself, without making a ship of it.
                var original = model.prefab.Get<IMountController>();
                Assert.Equal((3, ship.element), (original.listGunPrefab.Count, original.element));
                Assert.NotEmpty(original.look.jets);
                Assert.All(original.listGunPrefab, Assert.NotNull);
            }
        }
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>
    /// Fresh data keeps the tests apart. The scene has to be registered before it is loaded, and
    /// the 80 frames bring the ship to where it takes touches, which the assertion confirms.
    /// </summary>
    private void Begin()
    {
        DataManager.Instance = new();
        BattleSetup.Endless();
        Scenes.Register("GamePlay", objects => Build(new SceneObject("Battle", objects)));
        Scenes.LoadNow("GamePlay");
        world.Frames(80);
        Assert.True(Ship.canTouch);
    }

    private void Build(SceneObject root)
    {
        var effects = Assets.Load<Template>("battle/parts/effects").Instantiate(root);
        // The battle is created with its parts filled in before Add receives it, so they are there
        // from the start. The field is set in the same expression, for the tests to use.
        root.Add(battle = new GamePlayManager
        {
            modeInfos = { [GamePlayMode.StoryMode] = new StoryModeInfo(), [GamePlayMode.Endless] = new UnLimitedModeInfo() },
            playerManager = Assets.Load<Template>("battle/parts/squad").Instantiate<PlayerManager>(root),
            effectManager = effects.Get<EffectManager>(),
            explosionManager = effects.Get<ExplosionManager>(),
            panelAskForRevive = offer = new SceneObject("Offer", root).Add<ReviveOffer>(),
            waveManager = root.Add<NoWaves>(),
        });
    }

    /// <summary>
    /// Puts the finger down as new and runs one frame. A test that touches again must first release
    /// the finger.
    /// </summary>
    private void Touch(Vector2 at)
    {
        finger.Position = at;
        finger.IsNew = true;
        finger.IsReleased = false;
        world.Get<Input>().Pointers.Add(finger);
        Step();
    }

    /// <summary>
    /// Moves the finger that is already down. Position and Delta are changed together, as a real
    /// pointer would report them.
    /// </summary>
    private void Drag(Vector2 way)
    {
        finger.Delta = way;
        finger.Position += way;
        Step();
    }

    /// <summary>
    /// Runs the frame first and closes the input after it, so the frame still sees the touch as
    /// new.
    /// </summary>
    private void Step()
    {
        world.Frame();
        world.Get<Input>().EndFrame();
    }

    /// <summary>
    /// Overrides both steps with nothing, so the ship meets only what a test itself sends.
    /// </summary>
    private sealed class NoWaves : WaveManager
    {
        public override void Install()
        {
        }

        public override void CreateWaves()
        {
        }
    }

    /// <summary>
    /// Left decides whether a revive can be offered. Show only notes the question, and IsAsking
    /// then stays true, so the answer is up to the test.
    /// </summary>
    private sealed class ReviveOffer : PanelAskForReviveController
    {
        public bool Left { get; set; }

        public bool IsAsking { get; private set; }

        public override bool CanRevive() => Left;

        public override void Show(bool setNow = false) => IsAsking = true;
    }
}
