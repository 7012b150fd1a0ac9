using System.Text;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>
/// Installing a skill or a piece of equipment must change something: a bonus, a part of the ship, or a callback that it takes.
/// </summary>
public sealed class SilentBonusTests : IDisposable
{
    private readonly World world = new(1);
    private readonly IMountController ship;

    public SilentBonusTests() => ship = TestBattle.Begin(world).Mount;

    public void Dispose() => world.Dispose();

    [Fact]
    public void EveryPassiveSkillOfAShipDoesSomething()
    {
        var works = new Dictionary<IPassiveSkillInfo.Type, bool>();
        var silent = new List<string>();
        foreach (var entry in Assets.Load<Roster>("roster").Ships)
        {
            var type = (IMountInfo.MountType)entry.Type;
            var detail = new MountDetail { mountType = type, level = 1, levelEvolution = DOListShip.Instance.GetMountInfo(type).basicLevelEvolution };
            foreach (var skill in detail.passiveSkills)
            {
                string name = $"{entry.Name}: {skill.myType}{(skill.unLocked ? ", open from the start" : "")}";
                (skill.unLocked, skill.level) = (true, 3);
                if (!works.ContainsKey(skill.myType))
                    works[skill.myType] = Changes(() => UtilitiesForHost.InstallPassiveSkillToHost(ship, ship.parameterBonus, skill));
                if (!works[skill.myType])
                    silent.Add(name);
            }
        }
        Assert.True(silent.Count == 0, $"{silent.Count} do nothing:\n{string.Join('\n', silent)}");
    }

    [Fact]
    public void EveryStatOfEquipmentDoesSomething()
    {
        // These belong to treasure hunts, to modes with eggs, and to ships of another element.
        EquipmentItemStatId[] elsewhere =
        [
            EquipmentItemStatId.IncreaseMiningPowerOnEveryLand, EquipmentItemStatId.IncreaseMiningPowerOnFireLand, EquipmentItemStatId.IncreaseMiningPowerOnWaterLand,
            EquipmentItemStatId.IncreaseMiningPowerOnWoodLand, EquipmentItemStatId.DecreaseMiningTimeByPercent, EquipmentItemStatId.DecreaseMiningTimeByMinune,
            EquipmentItemStatId.DropEggEarlier, EquipmentItemStatId.SlowEnemyWhenAttack, EquipmentItemStatId.PoisonEnemyWhenAttack,
            EquipmentItemStatId.IncreaseAtk_WaterShip, EquipmentItemStatId.IncreaseAtk_WoodShip,
        ];
        var silent = Assets.Load<EquipmentSheet>("equipment").stats.Select(stat => stat.id).Except(elsewhere)
            .Where(id => !Changes(() => UtilitiesForHost.InstallEquipmentToHost(ship, ship.parameterBonus, ship.petParameterBonus, new() { id = id, value = 12 })))
            .ToList();
        Assert.True(silent.Count == 0, $"{silent.Count} do nothing for a ship of {ship.element}: {string.Join(' ', silent)}");
    }

    /// <summary>It comes on top of what the ship has: criticals hit a boss as hard as everybody else.</summary>
    [Fact]
    public void ABonusAgainstBossesMakesNothingWeaker()
    {
        var (bonus, critical) = ShootingRange.Watch(new RangePlan { Skill = IPassiveSkillInfo.Type.BossFighter, Begin = static range => range.MeetBoss() }, 1, static range =>
        {
            range.Ship.parameterBonus.percentCriticalDamageBonus = 100;
            return (range.Ship.parameterBonus._tmpTotalPercentDamageBonusWhenFightBoss, range.Gun.currentCriticalDamageRatio);
        });
        Assert.Equal((true, 2), (bonus > 0, critical));
    }

    /// <summary>Members of a formation sleep at their places, in the middle of the view, until they come in.</summary>
    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 1)]
    public void WhoStillWaitsForHisTurnSurroundsNobody(bool isThere, int around)
    {
        float bonus = ShootingRange.Watch(new RangePlan { Skill = IPassiveSkillInfo.Type.BreakOut, HoldsFire = true }, 1, range =>
        {
            foreach (var target in range.Battle.enemyContainer.listEnemies.ToArray())
                range.Battle.enemyContainer.RemoveEnemy(target);
            foreach (float side in (float[])[-1, 1])
            {
                var enemy = TestBattle.AddTarget<IMonsterController>(range.Ship.Object.Position + new System.Numerics.Vector2(side, 1));
                range.Battle.enemyContainer.RemoveEnemy(enemy);
                enemy.Object.Active = isThere || side < 0;
            }
            World.Current.Frame();
            return range.Ship.parameterBonus._tmpTotalPercentDamageBonusWhenBeSurrounded / range.Ship.parameterBonus.percentDamageBonusWhenBeSurrounded;
        });
        Assert.Equal(around, bonus, 3);
    }

    private bool Changes(Action install)
    {
        ship.SetImmune(false);
        string before = Snapshot();
        install();
        return Snapshot() != before;
    }

    private string Snapshot()
    {
        var bonus = ship.parameterBonus;
        object[] records =
        [
            bonus, ship.petParameterBonus, bonus.comboStrikeValueDetail, bonus.berserkValueDetail, bonus.bloodThirstyValueDetail,
            bonus.freezeStatusEffectBonus, bonus.burnStatusEffectBonus, bonus.poisonStatusEffectBonus,
        ];
        var text = new StringBuilder();
        foreach (object record in records)
        {
            foreach (var field in record.GetType().GetFields())
                text.Append(field.GetValue(record)).Append('|');
        }
        text.Append(ship.Object.Children.Count).Append('|').Append(GamePlayManager.instance.playerManager.Object.Children.Count);
        text.Append('|').Append(ship.isImmune).Append('|').Append(ship.myCallbackManager.onCollectItemLevelUp?.GetInvocationList().Length);
        return text.ToString();
    }
}
