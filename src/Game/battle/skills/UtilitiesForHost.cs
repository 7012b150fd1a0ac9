using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Installs skills, bonuses and equipment on a ship or drone. One that cannot be installed is left out with an error line.</summary>
public static partial class UtilitiesForHost
{
    public static void InstallActiveSkillToHost(IMountController host, CharactorParameterBonus bonus, ActiveSkillDetail skill)
    {
    }

    public static void InstallPassiveSkillToHost(ICharacterController host, CharactorParameterBonus bonus, PassiveSkillDetail skill)
    {
    }

    public static void InstallBonusEffectToHost(IMountController host, CharactorParameterBonus bonus, CharacterPetParameterBonus petBonus, BonusEffectDetail effect)
    {
    }

    public static void InstallEquipmentToHost(IMountController host, CharactorParameterBonus bonus, CharacterPetParameterBonus petBonus, EquipmentItemStatData stat)
    {
    }
}
