namespace Cindertide.Game;

public static partial class CalculateDps
{
    public enum SourceDps
    {
        None,
        Active_Skill,
        Passive_Skill,
        Equipment,
        Shared_Bonus,
        VIP,
    }

    /// <summary>What one kind of bonuses adds to the power of one ship or drone.</summary>
    public sealed class CharactorBonusData(SourceDps sourceDps)
    {
        /// <summary>Shown for every ship that has navy ranks or equipment, on top of what they are worth.</summary>
        private const float Extra = 200;

        public readonly SourceDps sourceDps = sourceDps;
        public readonly CharactorParameterBonus parameterBonus = new();
        public readonly CharacterPetParameterBonus petParameterBonus = new();
        public float dps;

        public void ApplySpecialStat() => parameterBonus.ApplySpecialStat(petParameterBonus);

        public void CalculateDps(MountDetail mountDetail, float baseDps, float baseAtk)
        {
            var gun = mountDetail.myInfo.gunInfo;
            dps = WithBonuses(baseDps, baseAtk, gun.AtkSpeed, gun.criticalChance, gun.shipDifficulty);
            if (sourceDps == SourceDps.Equipment && dps > 0 || sourceDps == SourceDps.Shared_Bonus)
                dps += Extra;
        }

        public void CalculateDps(PetDetail petDetail, float baseDps, float baseAtk) =>
            dps = WithBonuses(baseDps, baseAtk, AttackSpeed(petDetail), 0, petDetail.myInfo.ControlDifficulty);

        /// <summary>The damage per second with these bonuses alone, less what it is without.</summary>
        private float WithBonuses(float baseDps, float baseAtk, float speed, float criticalChance, float difficulty)
        {
            var bonus = parameterBonus;
            ApplySpecialStat();
            foreach (var shots in bonus.specialBonus)
                bonus.bonusDps += shots.percentDmgFromHost / 100 * baseAtk * shots.atkSpd;
            float damage = bonus.damageBonus + (bonus.percentDamageBonus / 100 + 1) * baseAtk;
            float critical = criticalChance + bonus.criticalChanceBonus, criticalDamage = (bonus.percentCriticalDamageBonus + 120) / 100;
            return MathF.Floor(speed * (bonus.percentAtkSpeedBonus / 100 + 1) * (damage * (1 - critical / 100) + damage * critical / 100 * criticalDamage)
                / difficulty + bonus.bonusDps - baseDps);
        }
    }
}
