namespace Cindertide.Devtools;

/// <summary>Another pace than the ship's own, and the share of its usual damage that it should do then.</summary>
public sealed record RangePace(string Name, float Promised, Action<IMountController> Begin)
{
    public static readonly RangePace Usual = new("usual", 1, _ => { });

    public static readonly RangePace[] Others =
    [
        new("half", 0.5f, ship => ship.myCallbackManager.onBeginShotSlowly!()),
        new("+50%", 1.5f, ship => ship.parameterBonus.percentAtkSpeedBonus += 50),
        new("double", 2, ship => ship.parameterBonus.percentAtkSpeedBonus += 100),
        new("dual gun", 2, ship => ship.myCallbackManager.onBeginUseDualGun!()),
    ];

    /// <summary>Units to both sides, and how often: a barrel more would hit or miss somebody who stands still.</summary>
    private const float Sway = 0.9f, Pace = 1.7f;

    /// <summary>Of the ship: so close that also short shots hit all the time.</summary>
    private const float Height = -1.2f;

    /// <summary>The plan's gun alone, without the fire and poison that luck decides about.</summary>
    public RangePlan Of(RangePlan plan) => plan with
    {
        Frame = range =>
        {
            plan.Frame?.Invoke(range);
            range.Ship.Object.Position = new(Sway * MathF.Sin(range.Seconds * Pace), Height);
        },
        Begin = range =>
        {
            plan.Begin?.Invoke(range);
            Begin(range.Ship);
            foreach (var gun in range.Ship.listGunController)
            {
                (gun.basicPoisonChance, gun.basicBurnChance) = (0, 0);
                gun.SetInfoAgain();
                gun.ApplyAttackSpeedMultiplier();
            }
        },
    };

    /// <summary>A pair of drones with gear that lets them shoot so many percent faster. They fly from side to side: rings and fans would always leave at the same place.</summary>
    public static RangePlan OfDrones(IPetInfo.PetType drone, float percent)
    {
        const float sway = 1.6f, pace = 1.3f;
        var plan = RangePlan.For(drone);
        return plan with
        {
            Stat = new() { id = EquipmentItemStatId.IncreasePetAttackSpeed, value = percent },
            Frame = range =>
            {
                plan.Frame!(range);
                range.Ship.Object.Position = new(sway * MathF.Sin(range.Seconds * pace), range.Ship.Object.Position.Y);
            },
        };
    }
}
