using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What players have given their squad arrives in the battle, once.</summary>
public sealed class LoadoutTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private GamePlayManager battle = null!;

    private static PlayerManager Squad => GamePlayManager.instance.playerManager;

    public LoadoutTests() => DataManager.Instance = new();

    public void Dispose() => world.Dispose();

    /// <summary>Each ship has the pause of its own skill, also while a partner flies and after it.</summary>
    [Fact]
    public void TheShipInPlaySaysHowLongItsSkillRests()
    {
        Begin(GamePlayMode.Endless);
        float own = battle.Mount.mountDetail.activeSkills[0].levelInfo.cooldown, partners = Squad.partnerInfo.mountDetail.activeSkills[0].levelInfo.cooldown;
        Assert.NotEqual(own, partners);
        Assert.Equal(own, battle.btnSkill.timeDelay);
        battle.Mount.parameterBonus.percentDecreaseSpecialSkillCountdown = 20;
        Assert.Equal(own * 0.8f, battle.btnSkill.timeDelay, 0.001f);
        Fall();
        world.RunUntil(() => battle.Mount is { isPartner: true, currentState: IMountController.State.fly });
        Assert.Equal(partners, battle.btnSkill.timeDelay);
        Fall();
        world.RunUntil(() => battle.panelAskForRevive.IsShown);
        Assert.Equal(own * 0.8f, battle.btnSkill.timeDelay, 0.001f);
        battle.Mount.currentActiveSkill = null;
        battle.Mount.parameterBonus.percentDecreaseSpecialSkillCountdown = 0;
        Assert.Equal(battle.currentGamePlayInfo.timeCoolDownSpecialSkill, battle.btnSkill.timeDelay);
    }

    [Fact]
    public void TheDisplayShowsTheShipsGunsFromTheBeginning()
    {
        BattleSetup.Story(0, IMountInfo.MountType.Pombrel_02);
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        battle = GamePlayManager.instance;
        var signs = new List<Image>();
        battle.collectObject.uiIconGun.Object.GetAllInChildren(signs);
        Assert.All(battle.Mount.listGunController, gun => Assert.Contains(signs, sign => sign.Picture == gun.IconOfShot && sign.Palette == battle.Mount.element.ToString()));
    }

    /// <summary>Fire from a weapon counts once, however many boosters the player takes along.</summary>
    [Fact]
    public void ABoosterLeavesTheEffectsOfGearAsTheyAre()
    {
        BattleSetup.Story(0, level: 5);
        DataManager.Instance.mountData.currentMountDetail.cacheListWeapon = [new() { primaryStat = new() { id = EquipmentItemStatId.BurnEnemyWhenAttack, value = 5 }, substats = [] }, null];
        DataManager.Instance.playerData.SetStackableItemNum(ItemInfo.ItemID.BoostDmg_In_Gameplay_1, 3);
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        battle = GamePlayManager.instance;
        float chance = battle.Mount.currentActiveGun.currentBurnChance;
        foreach (var item in battle.consumableItems.items)
            item.OnButtonBuyClicked();
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(10);
        Assert.True(battle.Mount.parameterBonus.percentDamageBonusFromPowerUp > 0);
        Assert.Equal((5f, 5f), (chance, battle.Mount.currentActiveGun.currentBurnChance));
    }

    /// <summary>In the battle, on the screens and for the waves that follow the squad: what the stars of the ship in play gave it, and nothing of ships at home.</summary>
    [Fact]
    public void StarsStrengthenTheShipThatHasThem()
    {
        var (few, many) = (Strength(stars: 1), Strength(stars: 2));
        Assert.Equal(few.Bonus + 100, many.Bonus);
        Assert.True(many.Shown > few.Shown * 1.3f && many.Estimated > few.Estimated * 1.3f, $"{few} {many}");
        Assert.Equal(few, Strength(stars: 1, starsAtHome: 2));

        (float Bonus, float Shown, float Estimated) Strength(int stars, int starsAtHome = 1)
        {
            DataManager.Instance = new();
            BattleSetup.Story(0);
            var save = DataManager.Instance.mountData;
            var (flown, atHome) = (save.currentMountDetail, save.GetMountDetail(IMountInfo.MountType.Pombrel_01));
            atHome.hasSummoned = true;
            foreach (var (ship, count) in ((MountDetail, int)[])[(flown, stars), (atHome, starsAtHome)])
            {
                ship.bonusEffects = [new(new() { myType = IBonusEffectInfo.Type.ATTACK_POWER, myTarget = IBonusEffectInfo.Target.SHIP, myStatValue = 100 }) { levelCanBeUnlocked = 2 }];
                ship.bonusEffects[0].Unlock(count);
            }
            Scenes.LoadNow("GamePlay");
            world.Frames(240);
            return (GamePlayManager.instance.Mount.parameterBonus.percentDamageBonus, flown.GetShipPower(), TeamPower.OfShip(flown));
        }
    }

    /// <summary>What a drone has learnt and what its ship lends it add up.</summary>
    [Fact]
    public void ADroneKeepsItsSkillsBesideAShipThatHelpsIt()
    {
        Dictionary<IPassiveSkillInfo.Type, Func<CharactorParameterBonus, float>> skills = new()
        {
            [IPassiveSkillInfo.Type.ExploitTheUnbenefitcal] = bonus => bonus.percentDamageBonusWhenEnemyIsUnbenefitcal,
            [IPassiveSkillInfo.Type.ExploitTheWeak] = bonus => bonus.percentDamageBonusWhenEnemyIsWeak,
            [IPassiveSkillInfo.Type.ElementalAbuse] = bonus => bonus.percentDamageBonusWhenEnemyHasElementalAbuse,
            [IPassiveSkillInfo.Type.TormentExtender] = bonus => bonus.percentStatusEffectTimeBonus,
            [IPassiveSkillInfo.Type.GreatAmmunition] = bonus => bonus.percentDamageBonus,
        };
        BattleSetup.Story(0, drones: [IPetInfo.PetType.Pet_01]);
        var ship = DataManager.Instance.mountData.currentMountDetail;
        ship.bonusEffects = [new(new() { myType = IBonusEffectInfo.Type.ELEMENTAL_DAMAGE, myTarget = IBonusEffectInfo.Target.TEAM, myStatValue = 5 }) { unLocked = true }];
        DataManager.Instance.petData.currentPetOnLeftDetail.passiveSkills = [.. skills.Keys.Select(type =>
        {
            var skill = new PassiveSkillDetail { typeHost = PassiveSkillDetail.TypeHost.pet, myType = type, unLocked = true, level = 3 };
            skill.ForceSetMyInfo(SkillCatalogue.Passive(type));
            return skill;
        })];
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        var drone = Assert.Single(Squad.petControllers).parameterBonus;
        foreach (var (type, read) in skills)
            Assert.Equal((type, SkillCatalogue.Passive(type).GetLevel(3).value + (type == IPassiveSkillInfo.Type.ElementalAbuse ? 5 : 0)), (type, read(drone)));
    }

    /// <summary>Whatever guns, cadets and flails it fights with.</summary>
    [Fact]
    public void ADroneEarnsOnceForEachDeed()
    {
        var wrong = new List<string>();
        BattleSetup.Story(0, level: 30);
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        battle = GamePlayManager.instance;
        battle.currentState = GamePlayManager.State.play;
        TestBattle.AddTarget<IMonsterController>(new(0, 3)).hp = 1e9f;
        foreach (var entry in Assets.Load<Roster>("roster").Drones.Where(entry => DroneCatalogue.AttackOf(entry) is { gun: not "" }))
        {
            var drone = TestBattle.AddDrone(battle, new() { petType = (IPetInfo.PetType)entry.Type, level = 1, levelEvolution = 1 });
            var bonus = drone.parameterBonus;
            (bonus.percentDamageBonusAfterUsingSpecialSkill, bonus.bloodThirstyValueDetail.percentDamageBonus, bonus.bloodThirstyValueDetail.limitPercentDamageBonus) = (2, 3, 30);
            drone.SetUpFly();
            drone.GetItemLevelUp();
            world.Frames(90);
            battle.callbackManager.callbackActiveSkillFinished();
            battle.callbackManager.callbackEnemyDie();
            if (bonus.totalPercentDamageBonus != 5)
                wrong.Add($"{entry.Name} {bonus.totalPercentDamageBonus}");
            drone.SelfDestruction();
            drone.Object.Destroy();
        }
        Assert.True(wrong.Count == 0, string.Join(", ", wrong));
    }

    /// <summary>Frost, fire or poison of a piece comes on top of what the ship's own shots do.</summary>
    [Theory]
    [InlineData(EquipmentItemStatId.SlowEnemyWhenAttack)]
    [InlineData(EquipmentItemStatId.BurnEnemyWhenAttack)]
    [InlineData(EquipmentItemStatId.PoisonEnemyWhenAttack)]
    public void GearAddsToTheEffectsThatAShipHas(EquipmentItemStatId stat)
    {
        const float chance = 5;
        var ship = DOListShip.Instance.listShip.Find(ship => stat switch
        {
            EquipmentItemStatId.SlowEnemyWhenAttack => ship is { element: ICharacterController.Element.water, gunInfo.freezeStatusEffect.currentSlowChance: > 0 },
            EquipmentItemStatId.BurnEnemyWhenAttack => ship is { element: ICharacterController.Element.fire, gunInfo.burnStatusEffect.currentBurnChance: > 0 },
            _ => ship is { element: ICharacterController.Element.wood, gunInfo.poisonStatusEffect.currentPoisonChance: > 0 },
        });
        var (without, with) = (Effects(null), Effects(new() { id = stat, value = chance }));
        Assert.Equal(without.Chance + chance, with.Chance, 0.001f);
        Assert.True(without.Chance > 0 && with.Seconds >= without.Seconds && with.Strength >= without.Strength, $"{ship.mountName}: {without} {with}");

        (float Chance, float Seconds, float Strength) Effects(EquipmentItemStatData worn)
        {
            DataManager.Instance = new();
            BattleSetup.Story(0, ship.mountType, level: 5);
            DataManager.Instance.mountData.currentMountDetail.cacheListWeapon = [worn == null ? null : new() { primaryStat = worn, substats = [] }, null];
            Scenes.LoadNow("GamePlay");
            world.Frames(240);
            GamePlayManager.instance.Mount.GetItemLevelUp(1, 1);
            var gun = GamePlayManager.instance.Mount.currentActiveGun;
            return stat switch
            {
                EquipmentItemStatId.SlowEnemyWhenAttack => (gun.currentSlowChance, gun.currentTimeSlow, gun.currentPercentSpeedSlow),
                EquipmentItemStatId.BurnEnemyWhenAttack => (gun.currentBurnChance, gun.currentTimeBurn, gun.currentPercentDamageBonusWhenBurn),
                _ => (gun.currentPoisonChance, gun.currentTimePoison, gun.currentDamagePoison),
            };
        }
    }

    /// <summary>Of ships that follow each other the best purse counts, wherever it waits; a squad that flies together adds up.</summary>
    [Theory]
    [InlineData(GamePlayMode.InterChange, 1240)]
    [InlineData(GamePlayMode.StoryMode, 1100)]
    public void TheBestPurseOfSeveralShipsCounts(GamePlayMode mode, int gold)
    {
        BattleSetup.Story(0);
        var save = DataManager.Instance;
        BattleSetup.OpenEvents();
        BattleSetup.OpenEvent(mode);
        var next = save.mountData.GetMountDetail(IMountInfo.MountType.Pombrel_01);
        foreach (var (ship, percent) in ((MountDetail, int)[])[(save.mountData.currentMountDetail, 10), (next, 24)])
            ship.cacheListWeapon = [new() { primaryStat = new() { id = EquipmentItemStatId.IncreaseGold, value = percent }, substats = [] }, null];
        if (save.currentDungeonEventData is DungeonEvent_01_Data interchange)
            interchange.listMountInterChange = [next];
        GameSetting.gamePlayMode = mode;
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        var battle = GamePlayManager.instance;
        battle.collectionInfo.basicGold = battle.collectionInfo.gold = 1000;
        battle.callbackManager.callbackBonusGold();
        Assert.Equal(gold, battle.collectionInfo.gold);
    }

    private void Begin(GamePlayMode mode, params ReadOnlySpan<IPetInfo.PetType> drones)
    {
        BattleSetup.Story(0, level: 30, drones: drones);
        GameSetting.gamePlayMode = mode;
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        battle = GamePlayManager.instance;
        ListPartnerInfo.Init();
        Squad.SetDataForPartner(ListPartnerInfo.masterTolvikInfo);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(60);
    }

    /// <summary>A hit that nothing keeps away.</summary>
    private void Fall()
    {
        battle.Mount.Unprotect(~IMountController.Protection.None);
        battle.Mount.hp = 0;
        battle.Mount.SetUpDie();
    }
}
