/*
 * Gives one pickup of a chosen type to a ship that only notes what it is told, and compares that
 * note and the battle's tally with the expected row. A battle object with a bare squad is enough,
 * since no frame is run.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class PowerUpTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    /// <summary>What the ship is told, and what the battle counts: dual shots, those in a row, double scores, special skills, team levels.</summary>
    [Theory]
    [InlineData(TypePowerUp.DualGun, "dual gun", 1, 3, 0, 0, 0)]
    [InlineData(TypePowerUp.DoubleScore, "double score", 0, 0, 1, 0, 0)]
    [InlineData(TypePowerUp.PombrelSpecialSkill, "special skill", 0, 0, 0, 1, 0)]
    [InlineData(TypePowerUp.TeamLevelUp, "level 1", 0, 0, 0, 0, 1)]
    [InlineData(TypePowerUp.HpBonus, "hp 7", 0, 2, 0, 0, 0)]
    [InlineData(TypePowerUp.SuperShot, "weapon SuperShot", 1, 3, 0, 0, 0)]
    [InlineData(TypePowerUp.IceBall, "weapon IceBall", 0, 2, 0, 0, 0)]
    public void EachGivesItsOwn(TypePowerUp type, string told, int dualShots, int inARow, int doubleScores, int specialSkills, int teamLevels)
    {
        DataManager.Instance = new();
        var battle = new SceneObject("Battle").Add<StillBattle>();
        battle.playerManager = battle.Object.Add<BareSquad>();
        var tally = battle.collectionInfo;
        // Starting at 2 shows three outcomes: a dual gun or SuperShot makes it 3, hit points and
        // IceBall leave it at 2, and the others set it back to 0.
        tally.dualShotContinuouslyCollectedCount = 2;
        var ship = new SceneObject("Ship").Add<Listener>();
        var pickup = new SceneObject("Pickup").Add<OpenPickup>();
        (pickup.typePowerUp, pickup.hpBonus) = (type, 7);
        pickup.GiveTo(ship);
        // Comparing the whole list proves that the ship was told one thing and nothing besides.
        Assert.Equal([told], ship.Told);
        Assert.Equal((dualShots, inARow, doubleScores, specialSkills, teamLevels),
            (tally.dualShotCollectedCount, tally.dualShotContinuouslyCollectedCount, tally.doubleScoreCollectedCount, tally.specialSkillCollectedCount, tally.teamPowerUpCollectedCount));
    }

    /// <summary>
    /// Makes the inherited Give callable, so that no collision or item manager is needed.
    /// </summary>
    private sealed class OpenPickup : PowerUpController
    {
        public void GiveTo(IMountController ship) => Give(ship);
    }

    /// <summary>
    /// The overrides do not call their base, so a pickup leaves nothing but its words in Told.
    /// </summary>
    private sealed class Listener : IMountController
    {
        public List<string> Told { get; } = [];

        public override void GetItemDualGun() => Told.Add("dual gun");

        public override void GetItemDoubleScore() => Told.Add("double score");

        public override void GetItemPombrelSpecialSkill() => Told.Add("special skill");

        /// <summary>
        /// The product is noted, so level and times count only together.
        /// </summary>
        public override void GetItemLevelUp(int level, int times) => Told.Add($"level {level * times}");

        public override void GetItemHpBonus(float hpBonus) => Told.Add($"hp {hpBonus}");

        public override void GetItemWeapon(TypePowerUp weapon) => Told.Add($"weapon {weapon}");
    }
}
