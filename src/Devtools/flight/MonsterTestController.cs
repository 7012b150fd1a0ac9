/*
 * A target for trying out weapons, which works out its damage from each hit and writes the figures
 * to the labels of a TestWeaponManager. SetDamaged computes the damage and passes the sum to
 * TakeDamage, which writes the total. OnFrame keeps the lasting effects up to date.
 */
using System.Globalization;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Takes every hit and tells what it was worth.</summary>
public sealed class MonsterTestController : IMonsterController
{
    /// <summary>
    /// May be null: then nothing is written, and hits count as before.
    /// </summary>
    public TestWeaponManager? Labels { get; set; }

    public override void TakeDamage(IBulletInfo? bulletInfo, float hpLost)
    {
        base.TakeDamage(bulletInfo, hpLost);
        Write(Labels?.txtTotalDamage, hpLost);
    }

    protected override void SetDamaged(IBulletInfo bulletInfo, Vector2 posOfHit)
    {
        if (!canBeDamaged)
            return;
        if (!bulletInfo.damagedBeforeExploding)
            SetStatusEffect(bulletInfo, posOfHit);
        float damage = hasArmor ? bulletInfo.GetArmorPierceDamage(this, posOfHit) : bulletInfo.GetTotalDamage(this, posOfHit);
        // A percentage on top: 200 damage with 25 percent gives a bonus of 50, and TakeDamage gets
        // 250.
        float bonus = damage * totalPercentDamageBonusByBurned / 100;
        Write(Labels?.txtBasicDamage, hasArmor ? bulletInfo.valueDetail.armorPierceDamage : bulletInfo.valueDetail.damageBasic);
        Write(Labels?.txtDamageBonusByBurned, bonus);
        TakeDamage(bulletInfo, damage + bonus);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        Write(Labels?.txtSlowSpeed, totalPercentSlowSpeed);
        // A time below zero is shown as 0.
        Write(Labels?.txtTimeFreeze, MathF.Max(timeFreeze, 0));
        Write(Labels?.txtTotalDamagedByPoison, totalDamagedByPoison);
        Write(Labels?.txtTotalPercentDamageBonusByBurned, totalPercentDamageBonusByBurned);
    }

    /// <summary>
    /// At most two decimals and a point in any language: 12.5 stays "12.5", and 12 has no decimals.
    /// </summary>
    private static void Write(Text? label, float value) => label?.Content = value.ToString("0.##", CultureInfo.InvariantCulture);
}
