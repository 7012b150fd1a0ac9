using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>After a fall, a silence, a change of stage or another battle everything is as it was the first time.</summary>
public sealed class SecondTimeTests
{
    private static readonly Action<ShootingRange>[] silences =
    [
        static range =>
        {
            range.Ship.SetUpSilent(false);
            Pass(3);
            range.Ship.SetUpFinishSilent();
        },
        static range =>
        {
            range.Battle.waveManager.currentState = WaveManager.State.ChangeStage;
            Pass(3);
            range.Battle.waveManager.currentState = WaveManager.State.CreateWaveMonster;
        },
    ];

    [Fact]
    public void ADualGunEndsAlsoWhenTheOneBeforeItWasCutShort()
    {
        int[] barrels = ShootingRange.Watch(new(), 1, range =>
        {
            range.Ship.GetItemDualGun();
            Pass(1);
            Fall(range);
            int back = Barrels();
            range.Ship.GetItemDualGun();
            Pass(9);
            int late = Barrels();
            Pass(2);
            return (int[])[back, late, Barrels()];

            int Barrels() => ((GunParticleController)range.Ship.currentActiveGun).numGunActive;
        });
        Assert.Equal([1, 2, 1], barrels);
    }

    /// <summary>A drone's strike and a super shot's rocket share their blasts, and missions count kills by the style.</summary>
    [Fact]
    public void ABlastKeepsNothingOfTheShotBefore()
    {
        var styles = ShootingRange.Watch(new(), 1, range =>
        {
            var (blasts, rocket) = (range.Battle.explosionManager, Assets.Load<Template>("battle/explosions/rocket"));
            var first = blasts.CreateExplosion(rocket, default, new() { style = IBulletInfo.BulletStyle.SuperShot });
            var before = first.bulletInfo.style;
            first.SelfDestruction();
            return (before, first.bulletInfo.style);
        });
        Assert.Equal((IBulletInfo.BulletStyle.SuperShot, IBulletInfo.BulletStyle.normal), styles);
    }

    /// <summary>Fireballs, skipping stones and old stones, which take their time between two turns.</summary>
    [Theory]
    [InlineData("Flarecrest")]
    [InlineData("Veilfin")]
    [InlineData("Oakshell")]
    public void GunsOfBallsAndStonesFireAsSoonAsTheyMay(string name)
    {
        var ship = (IMountInfo.MountType)Find(static roster => roster.Ships, name);
        var waits = ShootingRange.Watch(RangePlan.For(ship, stars: 3, gun: 2, level: 2), 1, range => silences.Select(silence =>
        {
            var guns = new List<GunController>();
            range.Ship.currentActiveGun.Object.GetAllInChildren(guns);
            int turns = 0;
            Assert.Single(guns.FindAll(static gun => gun.listLevel.Count > 0 && gun.currentState == IGunController.State.shot)).callbackStartWaveShot += () => turns++;
            silence(range);
            turns = 0;
            for (int frame = 0; ; frame++)
            {
                if (turns > 0)
                    return frame;
                World.Current.Frame();
            }
        }).ToList());
        Assert.All(waits, wait => Assert.InRange(wait, 0, 2));
    }

    /// <summary>The stage is over before the ship has drawn itself together.</summary>
    [Fact]
    public void ASuperShotHasItsBeamsInTheNextStage()
    {
        var beams = ShootingRange.Watch(new((IMountInfo.MountType)Find(static roster => roster.Ships, "Sparkcrane")), 1, range =>
        {
            range.Ship.GetItemWeapon(TypePowerUp.SuperShot);
            Pass(0.3f);
            silences[1](range);
            Pass(1);
            var weapons = new List<TemporaryWeapon>();
            range.Ship.Object.GetAllInChildren(weapons);
            return weapons.Find(static weapon => weapon.IsShooting)!.guns.OfType<GunLaserController>().Select(static beam => beam.IsLit).ToList();
        });
        Assert.Equal([true, true], beams);
    }

    /// <summary>Those that the last one could not fire between two stages hold back none of the next.</summary>
    [Theory]
    [InlineData(IPassiveSkillInfo.Type.SuperSquadroneMount22Arcade, 5)]
    [InlineData(IPassiveSkillInfo.Type.BlizzWarden, 9)]
    public void AGreatMoveIsWholeAgain(IPassiveSkillInfo.Type skill, int volleys)
    {
        int fired = ShootingRange.Watch(new() { Skill = skill }, 2, range =>
        {
            var move = SquadronMove.Of(range.Ship);
            int turns = 0;
            move.guns[0].callbackStartWaveShot += () => turns++;
            move.Call();
            Pass(2);
            silences[1](range);
            Pass(move.Cooldown - 5);
            turns = 0;
            move.Call();
            Pass(8);
            return turns;
        });
        Assert.Equal(volleys, fired);
    }

    /// <summary>What is out already goes on, and leaves when its time has come.</summary>
    [Fact]
    public void MoonsGrindOnInASilence()
    {
        var calm = MoonsOf(isSilent: false);
        Assert.Equal(5, calm[0]);
        Assert.Equal(calm, MoonsOf(isSilent: true));

        static List<int> MoonsOf(bool isSilent) => ShootingRange.Watch(new() { Skill = IPassiveSkillInfo.Type.SkillMount21Luna_01 }, 1, range =>
        {
            while (Moons() < 5)
                World.Current.Frame();
            if (isSilent)
                range.Ship.SetUpSilent(false);
            return Enumerable.Range(0, 5).Select(_ =>
            {
                Pass(0.5f);
                return Moons();
            }).ToList();
        });

        static int Moons() => Pools.Of(Constant.poolNameBulletsOfPlayer).SubPools.Where(static pool => pool.Template.Name.Contains("moon")).Sum(static pool => pool.Spawned.Count);
    }

    /// <summary>A ship that comes back in the middle of a field in which nobody shoots, with its drones, fires when the field is gone.</summary>
    [Fact]
    public void NobodyComesBackFiringIntoAField()
    {
        var plan = new RangePlan { Drones = [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_02] };
        var fires = ShootingRange.Watch(plan, 1, range =>
        {
            var field = new SceneObject("Field") { Tag = Constant.tagSilentGas, Layer = World.Current.Layers[BattleLayers.BulletOfEnemy], Position = new(0, -3) };
            field.Add(new BoxCollider { Size = new(3, 4) });
            Fall(range);
            Pass(0.5f);
            var inField = Fires();
            field.Active = false;
            Pass(0.1f);
            return (inField, Fires());

            List<bool> Fires() => [.. range.Ship.myPets.Select(static drone => drone.Gun).Prepend(range.Ship.currentActiveGun).Select(CheckLogicGamePlay.CanAttack)];
        });
        Assert.Equal([false, false, false], fires.inField);
        Assert.Equal([true, true, true], fires.Item2);
    }

    /// <summary>"Silenced!" above a ship that falls just then, and comes back below.</summary>
    [Fact]
    public void WordsStayWhereTheShipHasFallen()
    {
        var (before, fallen, back) = ShootingRange.Watch(new(), 1, range =>
        {
            range.Ship.Object.Position = new(1, 1);
            range.Ship.SetUpSilent(true);
            Pass(0.1f);
            var words = World.Current.Root.GetInChildren<BattleNotice>()!.Object;
            var before = words.Position;
            range.Ship.HideAndWaitToRevive();
            Pass(0.1f);
            var fallen = words.Position;
            range.Ship.SetUpRevive();
            Pass(0.3f);
            return (before, fallen, words.Position);
        });
        Assert.Equal((before, before), (fallen, back));
    }

    [Fact]
    public void BladesThatCircleAShipFallWithIt()
    {
        var blades = ShootingRange.Watch(new() { Skill = IPassiveSkillInfo.Type.MeleeBlade }, 1, range =>
        {
            var ring = range.Ship.Object.GetInChildren<GunOrbitController>()!;
            while (!ring.bodies[0].Object.Active)
                World.Current.Frame();
            range.Ship.HideAndWaitToRevive();
            return ring.bodies.ConvertAll(static blade => blade.Object.Active);
        });
        Assert.All(blades, Assert.False);
    }

    /// <summary>Against a boss who is still there: the bonus of a ship and that of its drones.</summary>
    [Fact]
    public void WhoComesBackFightsTheBossAsBefore()
    {
        var plan = new RangePlan { Stat = new() { id = EquipmentItemStatId.IncreaseMountDamageVSBoss, value = 20 } };
        float[] bonuses = ShootingRange.Watch(plan, 1, range =>
        {
            var bonus = range.Ship.parameterBonus;
            range.Battle.waveManager.currentState = WaveManager.State.CreateWaveBoss;
            Pass(1);
            float before = bonus._tmpTotalPercentDamageBonusWhenFightBoss;
            Fall(range);
            Pass(0.1f);
            float after = bonus._tmpTotalPercentDamageBonusWhenFightBoss;
            range.Battle.waveManager.currentState = WaveManager.State.CreateWaveMonster;
            Pass(0.1f);
            return (float[])[before, after, bonus._tmpTotalPercentDamageBonusWhenFightBoss];
        });
        Assert.Equal([20, 20, 0], bonuses);
    }

    /// <summary>Whose guns fire in turn. What every third turn gives comes and goes.</summary>
    [Theory]
    [InlineData("Twig")]
    [InlineData("Basil")]
    [InlineData("Bub")]
    public void ADroneThatComesBackEarnsWhatItDid(string name)
    {
        var drone = (IPetInfo.PetType)Find(static roster => roster.Drones, name);
        var plan = new RangePlan { Drones = [drone], IsAboutDrone = true, Skill = IPassiveSkillInfo.Type.ThirdShot };
        var (before, after) = ShootingRange.Watch(plan, 1, range =>
        {
            int first = ThirdTurns(range);
            Fall(range);
            return (first, ThirdTurns(range));
        });
        Assert.True(before > 1);
        Assert.InRange(after, before - 1, before + 1);

        static int ThirdTurns(ShootingRange range)
        {
            var bonus = range.Battle.playerManager.petControllers[0].parameterBonus;
            int count = 0;
            bool had = false;
            for (int frame = 0; frame < 60 * 12; frame++)
            {
                World.Current.Frame();
                bool has = bonus._tmpTotalPercentDamageBonusAfterThreeTimesShot > 0;
                count += has && !had ? 1 : 0;
                had = has;
            }
            return count;
        }
    }

    /// <summary>Whoever flies the same map again in the same run of the program.</summary>
    [Fact]
    public void AFieldOpensInEachBattle()
    {
        using var world = new World(1);
        for (int flight = 0; flight < 3; flight++)
        {
            TestBattle.Begin(world);
            TestBattle.SendWave(world, "storm-twangstag");
            world.Frames(150);
            Assert.True(GamePlayManager.Current.Object.GetInChildren<EmpZone>()?.boxCollider2D.Enabled, $"flight {flight + 1}");
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            world.Frames(60);
        }
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>The formation that came first falls first and has the first draw of the drops, whichever an earlier battle met first.</summary>
    [Fact]
    public void GoldTouchTakesFormationsAsTheyCame()
    {
        using var world = new World(1);
        string[] kinds = ["capnut", "blinkmote"];
        foreach (var order in new[] { kinds, [.. kinds.Reverse()] })
        {
            var battle = TestBattle.Begin(world);
            foreach (string kind in order)
                TestBattle.SendWave(world, "row-" + kind);
            world.Frames(130);
            var fallen = new List<string>();
            battle.callbackManager.callbackDestroyEnemy += enemy => fallen.Add(enemy.Object.Name.Split('-')[0]);
            battle.waveManager.TurnAllMonstersToGold();
            world.Frames(20);
            Assert.Equal(order, fallen.Distinct());
            Assert.Equal(order[1], fallen[^1]);
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            world.Frames(60);
        }
    }

    private static int Find(Func<Roster, RosterEntry[]> kin, string name)
    {
        using var world = new World(1);
        return kin(Assets.Load<Roster>("roster")).First(entry => entry.Name == name).Type;
    }

    /// <summary>The ship falls and comes back.</summary>
    private static void Fall(ShootingRange range)
    {
        range.Ship.HideAndWaitToRevive();
        Pass(0.5f);
        range.Ship.SetUpRevive();
        while (range.Ship.currentState != IMountController.State.fly)
            World.Current.Frame();
    }

    private static void Pass(float seconds)
    {
        for (int i = 0; i < seconds * 60; i++)
            World.Current.Frame();
    }
}
