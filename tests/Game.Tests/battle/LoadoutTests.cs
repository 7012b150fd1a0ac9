using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What equipment and skills do in battle beyond the plain sums that the power screens share.</summary>
public sealed class LoadoutTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly IMountController ship;

    public LoadoutTests()
    {
        DataManager.Instance = new();
        var root = new SceneObject("Battle");
        root.Active = false;
        root.Add(new GamePlayManager { modeInfos = { [GamePlayMode.Endless] = new UnLimitedModeInfo() } });
        world.Set(root.Get<GamePlayManager>());
        ship = root.Add<IMountController>();
        ship.myCallbackManager = root.Add<IMountCallbackManager>();
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(EquipmentItemStatId.BurnEnemyWhenAttack, ICharacterController.Element.fire, 80)]
    [InlineData(EquipmentItemStatId.BurnEnemyWhenAttack, ICharacterController.Element.water, 0)]
    [InlineData(EquipmentItemStatId.SlowEnemyWhenAttack, ICharacterController.Element.water, 80)]
    [InlineData(EquipmentItemStatId.PoisonEnemyWhenAttack, ICharacterController.Element.wood, 80)]
    public void FrostFireAndPoisonNeedTheShipsElementAndHaveALimit(EquipmentItemStatId stat, ICharacterController.Element element, float chance)
    {
        ship.element = element;
        Equip(stat, 50);
        Equip(stat, 50);
        var bonus = ship.parameterBonus;
        Assert.Equal(chance, bonus.burnStatusEffectBonus.basicBurnChance + bonus.freezeStatusEffectBonus.basicSlowChance + bonus.poisonStatusEffectBonus.basicPoisonChance);
    }

    [Fact]
    public void ImmunityIsAStateAndADisabledStatIsNothing()
    {
        UtilitiesForHost.InstallEquipmentToHost(ship, ship.parameterBonus, ship.petParameterBonus, new() { id = EquipmentItemStatId.Immune, value = 1, isDisable = true });
        Assert.False(ship.isImmune);
        Equip(EquipmentItemStatId.Immune, 1);
        Assert.True(ship.isImmune);
    }

    [Fact]
    public void WhatADroneKnowsOfGoldHelpsTheShip()
    {
        var drone = ship.Object.Add<IPetController>();
        drone.host = ship;
        Learn(drone, drone.parameterBonus, IPassiveSkillInfo.Type.WealthyMagic);
        Learn(drone, drone.parameterBonus, IPassiveSkillInfo.Type.SwiftHands);
        Learn(drone, drone.parameterBonus, IPassiveSkillInfo.Type.Leadership);
        Assert.True(ship.parameterBonus.percentGetDoubleCoinFromMonster > 0 && drone.parameterBonus.percentGetDoubleCoinFromMonster == 0);
        Assert.True(drone.parameterBonus.percentAtkSpeedBonus > 0 && ship.parameterBonus.percentAtkSpeedBonus == 0);
        Assert.Equal(0, ship.petParameterBonus.percentDamageBonusBuff);

        ship.isPartner = true;
        float before = ship.parameterBonus.percentGetDoubleCoinFromMonster;
        Learn(ship, ship.parameterBonus, IPassiveSkillInfo.Type.WealthyMagic);
        Assert.Equal(before, ship.parameterBonus.percentGetDoubleCoinFromMonster);
    }

    [Fact]
    public void AQuickLearnerGainsWithEveryLevelUp()
    {
        Learn(ship, ship.parameterBonus, IPassiveSkillInfo.Type.QuickLearner);
        ship.myCallbackManager.onCollectItemLevelUp();
        float once = ship.parameterBonus.percentDamageBonusFromPowerUp;
        ship.myCallbackManager.onCollectItemLevelUp();
        Assert.True(once > 0);
        Assert.Equal(2 * once, ship.parameterBonus.percentDamageBonusFromPowerUp);
    }

    private static void Learn(ICharacterController host, CharactorParameterBonus bonus, IPassiveSkillInfo.Type type)
    {
        var info = SkillCatalogue.Passive(type);
        var skill = new PassiveSkillDetail(DOListShip.Instance.listShip[0], info, 1) { unLocked = true, level = 3 };
        skill.typeHost = host is IPetController ? PassiveSkillDetail.TypeHost.pet : PassiveSkillDetail.TypeHost.mount;
        skill.OverrideSkillInfo(info);
        UtilitiesForHost.InstallPassiveSkillToHost(host, bonus, skill);
    }

    private void Equip(EquipmentItemStatId stat, float value) =>
        UtilitiesForHost.InstallEquipmentToHost(ship, ship.parameterBonus, ship.petParameterBonus, new() { id = stat, value = value });
}
