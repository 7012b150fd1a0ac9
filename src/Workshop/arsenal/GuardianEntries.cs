/*
 * Measures how evenly the guns of each ship damage lone guardians. Each combination of fight, gun
 * and level runs in a world of its own, and the damage is summed per gun. The weakest gun's total
 * is then judged as a share of the strongest one's. Boarding and steering are shared with
 * ReachEntries.
 */
using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// The three guns of each ship, one after the other, against guardians who are alone: whoever picks one up on his way must not
/// lose the battle by that.
/// </summary>
internal static class GuardianEntries
{
    /// <summary>Of what the ship's best gun does.</summary>
    private const float Least = 0.6f;

    private const float Seconds = 40;

    /// <summary>Until he is there.</summary>
    private const float LongestWait = 60;

    /// <summary>
    /// Both are written again in every frame of the fight, so neither side's losses add up to end
    /// it early.
    /// </summary>
    private const float Lives = 10_000, HpOfGuardian = 1e8f;

    /// <summary>They call nobody, and differ in size and in how they move.</summary>
    private static readonly string[] guardians = ["tootusk", "squeezeboxer", "skirlbag", "clawfoot", "gumgullet", "cuddlespine", "wardlock", "mothrobe"];

    /// <summary>With which players come to them.</summary>
    private static readonly int[] levels = [2, 4];

    public static IEnumerable<ArsenalEntry> All()
    {
        List<(IMountInfo Info, List<ShipGunSheet.Gun> Guns)> ships = [.. DOListShip.Instance.listShip.Select(static ship => (ship, ShipGuns.GunsOf(ship.gunInfo.myName)))];
        List<TrialPlan> fights = [.. guardians.SelectMany(static name => BossTrials.Plan(name, 1)).Where(static plan => plan is { Killed: "", Speed: 1 })];
        foreach (var (ship, guns) in ships)
            yield return new(ship.gunInfo.myName, "", () => Try(fights, ship.mountType, guns));
    }

    private static ArsenalResult Try(List<TrialPlan> fights, IMountInfo.MountType ship, List<ShipGunSheet.Gun> guns)
    {
        // Dividing by the strength of the level keeps the higher level from outweighing the lower
        // one in the sum.
        var damage = guns.Select((_, gun) => fights.Sum(fight => levels.Sum(level => Damage(fight, ship, gun, level) / ShipGuns.Strengths[level]))).ToList();
        // Totals of 50, 80 and 100 give 0.5, which is below Least.
        return ArsenalResult.Of(damage.Min() / damage.Max(), 1, "of best gun", Least, float.PositiveInfinity) with
        {
            Note = string.Join(", ", guns.Select((gun, i) => string.Create(CultureInfo.InvariantCulture, $"{gun.name} {damage[i] / damage.Max():0.00}"))),
        };
    }

    private static float Damage(TrialPlan fight, IMountInfo.MountType type, int gun, int level)
    {
        using var world = new World(fight.Seed);
        DataManager.Instance = new();
        // Boards without drones and with the ship's passive skills locked, so that the guns are
        // compared alone.
        var battle = BossTrials.Begin(world, fight, "battle/waves/boss/" + fight.Fighter, () => ReachEntries.Board(fight, type));
        IBossController? guardian = null;
        float damage = 0, fought = 0, waited = 0;
        // Nothing counts before the guardian is ready, and shots of the skill style never do.
        battle.callbackManager.callbackHurtEnemy += (shot, lost) => damage += guardian != null && shot.style != IBulletInfo.BulletStyle.skill ? lost : 0;
        while (fought < Seconds && waited < LongestWait)
        {
            world.Frame();
            world.Get<Input>().EndFrame();
            if (battle.Mount is not { } ship)
                continue;
            ship.hp = Lives;
            if (guardian == null)
            {
                waited += Clock.FrameLength;
                // Until he attacks and is fighting, only the waiting time grows; if that runs out,
                // the damage stays 0.
                if (battle.enemyContainer.listEnemies.OfType<IBossController>().FirstOrDefault() is not { state: IEnemyController.State.attack, IsFighting: true } there)
                    continue;
                (guardian = there).maxHp = HpOfGuardian;
                // Happens once, as the guardian is kept from here on.
                ship.SwitchGun(gun);
            }
            fought += Clock.FrameLength;
            ReachEntries.Steer(ship, guardian.Object.PlaceToHit().X, fought);
            // He goes through his phases, whoever shoots at him.
            guardian.hp = HpOfGuardian * (1 - 0.9f * fought / Seconds);
            // Health follows the clock: after 20 of 40 seconds 55% is left, and about 10% at the
            // end. Each gun thus meets the same phases for the same time.
            var active = ship.currentActiveGun;
            // Set again only when the level or the shot state has changed, such as after a pickup,
            // and not in every frame.
            if (active.currentLevel != level || active.shotState != IGunController.ShotState.NORMAL)
                active.SetGunLevel(level);
        }
        return world.Log.Errors.Count > 0 ? throw new InvalidOperationException(world.Log.Errors[0]) : damage;
    }
}
