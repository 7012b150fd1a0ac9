using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class BoosterTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    private GamePlayManager Begin()
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(2);
        return battle;
    }

    /// <summary>Whatever ends the dash: time runs as before, the ship steers, fires and can be hurt.</summary>
    [Theory]
    [InlineData("time")]
    [InlineData("boss")]
    [InlineData("other")]
    [InlineData("pause")]
    [InlineData("early")]
    public void AfterADashEverythingIsAsBefore(string end)
    {
        var battle = Begin();
        var ship = battle.Mount;
        battle.boosterManager.ApplyBooster(EBoosterType.HYPER_DASH, "");
        world.Frames(end == "early" ? 20 : 150);
        Assert.True(ship.immortal);
        Assert.False(ship.canTouch);
        Assert.Equal(end == "early" ? 1 : 2, Time.Scale, 0.1f);
        if (end is "boss" or "early")
            battle.boosterManager.ClearAllBoosters();
        else if (end == "other")
            battle.boosterManager.ApplyBooster(EBoosterType.ALCHEMY, "");
        else if (end == "pause")
        {
            float left = battle.boosterManager.activeBooster.timeRemaining;
            battle.OpenPauseScreen();
            world.Frames(400);
            Assert.Equal((0f, left), (Time.Scale, battle.boosterManager.activeBooster.timeRemaining));
            battle.ClosePauseScreen();
        }
        // The blinking after the return lasts some seconds, and so does that after a hit.
        world.Frames(900);
        world.RunUntil(() => !ship.immortal);
        Assert.Null(battle.boosterManager.activeBooster);
        Assert.Equal((true, false, 1f), (ship.canTouch, ship.isSilent, TimeScaleManager.timeScaleMultiplier));
        Assert.False(GamePlayManager.HideAllEnemyHPBar);
        Assert.InRange(Time.Scale, 0.9f, 1.3f);
    }

    /// <summary>Its guns rest beside the beam, although the special skill that ends meanwhile drives a gas away.</summary>
    [Fact]
    public void ASkillThatEndsInADashDoesNotWakeTheGuns()
    {
        var battle = Begin();
        var ship = battle.Mount;
        ship.SetUpSilent(true, ICharacterController.Silence.Gas);
        ship.SetUpSkill();
        int ended = 0;
        battle.callbackManager.callbackActiveSkillFinished += () => ended++;
        battle.boosterManager.ApplyBooster(EBoosterType.HYPER_DASH, "");
        while (ended == 0)
            world.Frame();
        Assert.True(battle.boosterManager.activeBooster != null && ship.isSilent && !ship.currentActiveGun.canShot);
        battle.boosterManager.ClearAllBoosters();
        world.Frames(300);
        Assert.True(!ship.isSilent && ship.currentActiveGun.canShot);
    }

    [Fact]
    public void WhoGivesUpDuringADashLeavesNothingToTheNextBattle()
    {
        var battle = Begin();
        battle.boosterManager.ApplyBooster(EBoosterType.HYPER_DASH, "");
        world.Frames(150);
        battle.OpenPauseScreen();
        battle.Quit();
        Assert.True(battle.IsEnding);
        world.Frames(60);
        Assert.Equal((1f, 1f), (TimeScaleManager.timeScaleMultiplier, Time.Scale));
    }

    /// <summary>His time is over long before: the beam would rush on without a ship.</summary>
    [Fact]
    public void APartnerFinishesHisDash()
    {
        var battle = Begin();
        var partner = battle.Mount;
        partner.isPartner = true;
        partner.SetUpPartnerAutoDestroy(1);
        battle.boosterManager.ApplyBooster(EBoosterType.HYPER_DASH, "");
        world.Frames(150);
        Assert.Equal((0f, IMountController.State.fly), (MathF.Max(partner.TimeAsPartner, 0), partner.currentState));
        world.RunUntil(() => partner.currentState != IMountController.State.fly);
        Assert.Equal((true, 1f), (battle.boosterManager.activeBooster == null, TimeScaleManager.timeScaleMultiplier));
    }

    /// <summary>The end of the protection after a hit belongs to the ship, not to the dash.</summary>
    [Theory]
    [InlineData("time")]
    [InlineData("boss")]
    [InlineData("other")]
    public void WhoWasHitBeforeADashCanBeHurtAfterIt(string end)
    {
        var battle = Begin();
        var ship = battle.Mount;
        ship.SetUpHitByEnemy();
        Assert.True(ship.immortal);
        world.Frames(30);
        battle.boosterManager.ApplyBooster(EBoosterType.HYPER_DASH, "");
        world.Frames(60);
        if (end == "other")
            battle.boosterManager.ApplyBooster(EBoosterType.MAGNET, "");
        else if (end == "boss")
            battle.boosterManager.ClearAllBoosters();
        world.RunUntil(() => !ship.immortal);
    }

    /// <summary>The ship stands amid the crowd that came to be run over. The ring tells of the new one, and a gun for a while has lost no time beside the beam.</summary>
    [Fact]
    public void AnotherBoosterEndsADashWithoutHarm()
    {
        var battle = Begin();
        var ship = battle.Mount;
        battle.btnSkill.FillNow();
        ship.GetItemDualGun();
        battle.boosterManager.ApplyBooster(EBoosterType.HYPER_DASH, "");
        world.Frames(200);
        Assert.False(battle.btnSkill.Glows);
        battle.boosterManager.ApplyBooster(EBoosterType.MAGNET, "");
        Assert.Equal((true, true, 1f), (ship.canTouch, ship.immortal, TimeScaleManager.timeScaleMultiplier));
        world.Frames(2);
        Assert.Equal((true, battle.boosterManager.activeBooster.Config.icon), (battle.btnSkill.Glows, world.Root.GetInChildren<BoosterRing>().icon.Picture));
        world.Frames(60 * 4);
        Assert.True(ship.immortal);
        world.Frames(60 * 5);
        Assert.NotNull(ship.aura.currentAtkPowerUpAuraController);
        world.Frames(90);
        Assert.Null(ship.aura.currentAtkPowerUpAuraController);
    }

    /// <summary>That of the booster would be gone soon, the other one stays until it is needed.</summary>
    [Fact]
    public void AShieldForAWhileTakesTheHitBeforeOneThatStays()
    {
        var battle = Begin();
        var ship = battle.Mount;
        var bought = battle.consumableItems.shield.Instantiate<FleeceShield>(ship.Object);
        bought.JoinOnce(ship);
        battle.boosterManager.ApplyBooster(EBoosterType.SHIELD, "");
        float hp = ship.hp;
        ship.SetUpHitByEnemy();
        Assert.Equal((hp, true, true), (ship.hp, bought.isReady, battle.boosterManager.activeBooster == null));
        world.RunUntil(() => !ship.immortal);
        ship.SetUpHitByEnemy();
        Assert.Equal((hp, false), (ship.hp, bought.isReady));
    }

    /// <summary>The ship flies off by itself, and whoever pauses meanwhile does not get it back, either.</summary>
    [Fact]
    public void ADashThatEndsAfterTheVictoryGivesNobodyTheHelm()
    {
        var battle = Begin();
        battle.boosterManager.ApplyBooster(EBoosterType.HYPER_DASH, "");
        world.Frames(60);
        Assert.False(battle.Mount.canTouch);
        battle.Mount.MoveOverScreen();
        battle.boosterManager.ClearAllBoosters();
        world.Frames(120);
        Assert.Null(battle.boosterManager.activeBooster);
        Assert.False(battle.Mount.canTouch);
    }

    /// <summary>Neither who waits at the end of a map nor a guardian who comes in the middle of the rush, however hard the ship hits.</summary>
    [Theory]
    [InlineData(25, false)]
    [InlineData(28, true)]
    [InlineData(50, false, IMountInfo.MountType.Pombrel_20)]
    public void ADashEndsNoBoss(int map, bool ambushes, IMountInfo.MountType ship = BattleSetup.DefaultShip)
    {
        DataManager.Instance = new();
        BattleSetup.Story(map - 1, ship, level: Assets.Load<StorySheet>("story").FittingLevel(map - 1));
        var detail = DataManager.Instance.storyModeData.mapInfoSelected.mapDetail;
        if (ambushes)
            detail.miniBossConfig.rangeWaveSpawn = new(1, 1);
        else
            detail.listStagesInfo[0].numWaveToFightBoss = 1;
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        var battle = GamePlayManager.instance;
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        IBossController boss = null;
        for (int i = 0; i < 60 * 20 && (boss == null || !ambushes && boss.state != IEnemyController.State.attack); i++)
        {
            world.Frames(1);
            boss = battle.enemyContainer.listEnemies.OfType<IBossController>().FirstOrDefault();
        }
        float speedOfSky = battle.backgroundManager.layers[0].Speed;
        battle.boosterManager.ApplyBooster(EBoosterType.HYPER_DASH, "");
        for (int i = 0; i < 60 * 20 && battle.boosterManager.activeBooster != null; i++)
            world.Frames(1);
        Assert.Null(battle.boosterManager.activeBooster);
        Assert.InRange(boss.ratioCurrentHp, 0.5f, 0.99f);
        world.Frames(60);
        Assert.Equal(speedOfSky, battle.backgroundManager.layers[0].Speed, 0.001f);
    }

    [Fact]
    public void TheMagnetPullsOnlyAsLongAsItsBoosterLasts()
    {
        var battle = Begin();
        var usual = battle.Mount.myMagnetAura.rect;
        battle.boosterManager.ApplyBooster(EBoosterType.MAGNET, "");
        world.Frames(60);
        Assert.True(battle.Mount.myMagnetAura.rect.Width > usual.Width);
        world.RunUntil(() => battle.boosterManager.activeBooster == null);
        world.Frames(2);
        Assert.Equal(usual, battle.Mount.myMagnetAura.rect);
    }

    /// <summary>A dash draws in what lies about, so also the booster that ends it; a rush through gold has a pull of its own.</summary>
    [Theory]
    [InlineData("dash")]
    [InlineData("rush")]
    public void AMagnetPullsOnWhenWhatPulledBesideItEnds(string other)
    {
        var battle = Begin();
        var ship = battle.Mount;
        float usual = ship.myMagnetAura.rect.Width;
        if (other == "dash")
            battle.boosterManager.ApplyBooster(EBoosterType.HYPER_DASH, "");
        else
            ship.SetupBigmagnet(IMountController.Pull.Rush);
        world.Frames(150);
        battle.boosterManager.ApplyBooster(EBoosterType.MAGNET, "");
        ship.RefreshMagnet(IMountController.Pull.Rush);
        world.Frames(5);
        Assert.True(ship.myMagnetAura.rect.Width > usual);
        world.RunUntil(() => battle.boosterManager.activeBooster == null);
        world.Frames(2);
        Assert.Equal(usual, ship.myMagnetAura.rect.Width);
    }

    [Fact]
    public void AShieldTakesOneHitAndAnotherOneDoesNotRenewIt()
    {
        var battle = Begin();
        battle.boosterManager.ApplyBooster(EBoosterType.SHIELD, "");
        world.Frames(120);
        float left = battle.boosterManager.activeBooster.timeRemaining;
        battle.boosterManager.ApplyBooster(EBoosterType.SHIELD, "");
        Assert.Equal(left, battle.boosterManager.activeBooster.timeRemaining);
        battle.OpenPauseScreen();
        world.Frames(60 * 20);
        battle.ClosePauseScreen();
        Assert.Equal(left, battle.boosterManager.activeBooster?.timeRemaining);

        float hp = battle.Mount.hp;
        battle.Mount.SetUpHitByEnemy();
        // It was a hit all the same, but no star is lost by it.
        Assert.Equal((hp, 1, true, false), (battle.Mount.hp, battle.collectionInfo.healthLost, battle.Mount.immortal, battle.collectionInfo.mountLostHp));
        Assert.Null(battle.boosterManager.activeBooster);
        world.RunUntil(() => !battle.Mount.immortal);
        battle.Mount.SetUpHitByEnemy();
        Assert.Equal((hp - 1, true), (battle.Mount.hp, battle.collectionInfo.mountLostHp));
    }

    /// <summary>What the operators leave out of a row keeps its value; drones need one that is not in the squad.</summary>
    [Fact]
    public void ChestsHoldWhatIsOpenAndAllowed()
    {
        Begin();
        var table = DOBoostersDroprateConfig.Instance;
        Assert.Null(table.GetItemDrop(GamePlayMode.StoryMode));
        DataManager.Instance.storyModeData.currentMap = 20;
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kBoosterDropConfig, """[{ "Type": 1, "Weight": 0 }, { "Type": 2, "IsEnable": false }, { "Type": 4, "AvailableModes": [0] }]""");
        var drawn = Enumerable.Range(0, 100).Select(_ => table.GetItemDrop(GamePlayMode.StoryMode).Type).Distinct();
        Assert.Equal([EBoosterType.ALCHEMY], drawn);
        Assert.False(table.DropItems.Find(static row => row.Type == EBoosterType.DROP_DRONE).IsAvailableToSpawn(GamePlayMode.StoryMode));
        Assert.Equal(4, table.DropItems[0].stageUnlock);
    }

    [Fact]
    public void AGiftIsAWaveUntilItIsCollected()
    {
        var battle = Begin();
        DataManager.Instance.storyModeData.currentMap = 20;
        var wave = Pools.Of(Constant.poolNameWave).Spawn<WaveController>(Assets.Load<Template>("battle/waves/gift"), default);
        bool isOver = false;
        wave.Membership.OnFinished = _ => isOver = true;
        wave.Install(1, 1, 0);
        world.Frames(3);
        wave.Run();
        world.Frames(30);
        Assert.False(isOver);
        Assert.Single(battle.itemContainer.listItem.OfType<ItemBoosterDrop>()).HandleTakenItem(battle.Mount);
        world.Frames(10);
        Assert.True(isOver);
    }

    [Fact]
    public void DronesThatJoinedLeaveWhenTheirTimeIsOver()
    {
        var battle = Begin();
        var squad = battle.playerManager;
        squad.AddPetFromDropDroneItem(new() { petType = IPetInfo.PetType.Pet_00, levelEvolution = 1, level = 1 });
        squad.SetDropDroneDuration(1);
        squad.KillDropDroneDuration();
        world.Frames(90);
        Assert.Single(squad.petControllers);
        squad.SetDropDroneDuration(1);
        world.Frames(90);
        Assert.Empty(squad.petControllers);
    }
}
