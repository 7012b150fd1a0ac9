using System.Globalization;
using System.Numerics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Two drones and a gun of a ship fire at the range, alone and beside everybody who cannot be hurt. The seed goes through all drones and guns.
/// </summary>
internal sealed class TargetsHunt : Hunt
{
    private const float Seconds = 10;

    /// <summary>Of what each of them does alone, in several battles where it seems to be less: luck evens out.</summary>
    private const float Least = 0.6f;

    private const int MostLooks = 4;

    /// <summary>Seconds for which nobody may be held by mistake.</summary>
    private const float LongestHold = 0.3f;

    /// <summary>Nearer to the squad than all targets. What stops shots is beside it, out of their way.</summary>
    private static readonly (string Path, Vector2 At)[] bystanders =
    [
        ("battle/monsters/hostage-lantern", new(-0.75f, -1)),
        ("battle/monsters/hostage-cage", new(0.75f, -1)),
        ("battle/items/coin-member", new(0, -1.5f)),
        ("battle/bosses/shade", new(2.6f, -3.4f)),
        ("battle/bosses/hive", new(-2.6f, -3.4f)),
        ("battle/monsters/whorl", new(4.2f, -1)),
        ("battle/monsters/whorl", new(0.3f, 7)),
        ("battle/monsters/meteor", new(0.3f, 6.2f)),
    ];

    private readonly Dictionary<string, float> alone = [], beside = [];
    private readonly List<IEnemyController> others = [];
    private float held;

    public override string Name => "targets";

    public override string Help => "captives, shells and who is not there yet draw no fire, and nothing holds them";

    public override IEnumerable<string> Play(int seed)
    {
        var plan = PlanOf(seed);
        alone.Clear();
        beside.Clear();
        held = 0;
        for (int look = 0; look < MostLooks && (look == 0 || Distracted().Any()); look++)
        {
            Fight(plan, alone, areOthersThere: false, seed + look);
            Fight(plan, beside, areOthersThere: true, seed + look);
        }
        foreach (string name in Distracted())
            yield return string.Create(CultureInfo.InvariantCulture, $"{name} does {beside.GetValueOrDefault(name) / alone[name]:0%} of its damage beside those who cannot be hurt");
        if (held > LongestHold)
            yield return string.Create(CultureInfo.InvariantCulture, $"captives are held for {held:0.0} s by one of {string.Join(", ", alone.Keys)}");
    }

    private IEnumerable<string> Distracted() => alone.Keys.Where(name => beside.GetValueOrDefault(name) < alone[name] * Least);

    private static RangePlan PlanOf(int seed)
    {
        using var world = new World(seed);
        var drones = Roster.Instance.Drones.Where(static drone => drone.Type < (int)IPetInfo.PetType.PetFoodExp).Select(static drone => (IPetInfo.PetType)drone.Type).ToList();
        var (left, right) = (drones[2 * seed % drones.Count], drones[(2 * seed + 1) % drones.Count]);
        var ship = DOListShip.Instance.listShip[seed % DOListShip.Instance.listShip.Count];
        var gun = RangePlan.For(ship.mountType, ship.basicLevelEvolution, seed / DOListShip.Instance.listShip.Count % ShipGunSheet.GunsOfAShip, level: 3);
        // Whatever sets off one of the two.
        var (one, other) = (RangePlan.For(left), RangePlan.For(right));
        return gun with { Drones = [left, right], FewTargets = one.FewTargets || other.FewTargets, IsUnderFire = one.IsUnderFire && other.IsUnderFire, Begin = gun.Begin + one.Begin, Frame = gun.Frame + one.Frame };
    }

    private void Fight(RangePlan plan, Dictionary<string, float> damage, bool areOthersThere, int seed) => ShootingRange.Watch(plan with
    {
        Begin = range =>
        {
            plan.Begin!(range);
            range.Battle.callbackManager.callbackHurtEnemy += (shot, lost) =>
            {
                string name = shot.whoShot is IPetController drone ? drone.petDetail!.myInfo.petName : plan.Ship.ToString();
                damage[name] = damage.GetValueOrDefault(name) + lost;
            };
            others.Clear();
        },
        Frame = range =>
        {
            plan.Frame!(range);
            if (areOthersThere)
                PutOut();
        },
    }, Seconds, static _ => true, seed);

    /// <summary>Whoever is gone comes again, and all keep their places.</summary>
    private void PutOut()
    {
        for (int i = 0; i < bystanders.Length; i++)
        {
            var (path, at) = bystanders[i];
            if (i == others.Count)
                others.Add(null!);
            if (others[i] is not { IsFighting: true })
            {
                others[i] = Pools.Of(Constant.poolNameMonster).Spawn<IEnemyController>(Assets.Load<Template>(path)!, at);
                others[i].Install(1, 1, 0);
                others[i].Run();
            }
            held += others[i] is Hostage01Controller { IsHeld: true } ? Time.Delta : 0;
            others[i].hp = others[i].maxHp;
            others[i].Object.Position = at;
        }
    }
}
