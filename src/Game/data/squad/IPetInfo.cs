using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The design of one drone.</summary>
public class IPetInfo : DataAsset
{
    public enum PetType
    {
        None = 0, Pet_00, Pet_01, Pet_02, Pet_03, Pet_04, Pet_05, Pet_06, Pet_07, Pet_08, Pet_09, Pet_10, Pet_11, Pet_12, Pet_13, Pet_14,
        Pet_15, Pet_16, Pet_17, Pet_18, Pet_19, Pet_20, Pet_21, Pet_22, Pet_23, Pet_24, Pet_25, Pet_26, Pet_27, Pet_28, Pet_29, Pet_30,
        Pet_31, Pet_32, Pet_33, Pet_34, Pet_35, Pet_36, Pet_37, Pet_38, Pet_39, Pet_40, Pet_41, Pet_42, Pet_43, Pet_44, Pet_45, Pet_46,
        Pet_47, Pet_48, Pet_49, Pet_50, Pet_51, Pet_52, Pet_53, Pet_54, Pet_55, Pet_56, Pet_57, Pet_58, Pet_59, Pet_60, Pet_61, Pet_62,
        Pet_63, Pet_64, Pet_65, Pet_66, Pet_67, Pet_68, Pet_69, Pet_70, Pet_71, Pet_72, Pet_73, Pet_74, Pet_75, Pet_76, Pet_77, Pet_78,
        Pet_79, Pet_80, Pet_81, Pet_82, Pet_83, Pet_84, Pet_85, Pet_86, Pet_87, Pet_88, Pet_89, Pet_90, Pet_91, Pet_92, Pet_93, Pet_94,
        Pet_95, Pet_96, Pet_97, Pet_98, Pet_99, Pet_100, Pet_101, Pet_102, Pet_103, Pet_104, Pet_105, Pet_106, Pet_107, Pet_108, Pet_109,
        PetFoodExp = 10000, PetFoodSkill,
    }

    public const int PET_MAX_STAR = 5;

    public PetType petType;
    public ICharacterController.Element element;

    /// <summary>Listed in the drone index.</summary>
    public bool canAddGlobalGlimmerdex = true;

    /// <summary>From 1; also the stars that a new drone has. 0 hides the drone.</summary>
    public int rarityValue;

    public string petNameTerm = "";
    public string descriptionTerm = "";

    /// <summary>Level-up pickups that count in one battle.</summary>
    public int maxItemLevelUpCanCollect = 10;

    public int shardRequired = 100;

    /// <summary>In gold, besides the shards.</summary>
    public int summonPrice = 2000;

    /// <summary>Entry i belongs to i + 1 stars.</summary>
    public List<ModelInfo> models = [];

    public BasicAttackInfo basicAttackInfo = new();

    /// <summary>The skills that this drone can learn.</summary>
    public List<IPassiveSkillInfo.Type> poolSkill = [];

    private float _controlDifficulty = 1;
    public PetStat mainStat = new();

    /// <summary>For those who know that it is in the game; see <see cref="DOListPet.GetPetInfo"/>.</summary>
    public static IPetInfo Of(PetType type) => DOListPet.Instance.GetPetInfo(type) ?? throw new KeyNotFoundException($"There is no drone {type}");

    public string petName => Terms.Get(petNameTerm);

    /// <summary>In the book of drones.</summary>
    public string about => Terms.Get(descriptionTerm);

    public string description => Terms.Get(IsFood ? descriptionTerm : "PetInfo/Pet_General_Info_Description");

    /// <summary>Divides the estimated power.</summary>
    public float ControlDifficulty { get => _controlDifficulty; init => _controlDifficulty = value; }

    public Picture? Icon => models.Count > 0 ? models[0].icon : null;

    /// <summary>Food drones only serve to feed others.</summary>
    public bool IsFood => petType >= PetType.PetFoodExp;

    /// <summary>The attack with these stars at this level.</summary>
    public PetStat MainStat(int levelEvolution, int level) => mainStat.At(levelEvolution, level);
}
