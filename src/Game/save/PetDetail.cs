namespace Cindertide.Game;

/// <summary>One drone that the player owns.</summary>
public partial class PetDetail
{
    public bool IsDirty;
    public bool isNew;
    public int level = 1;

    /// <summary>Stars, 1 to 7.</summary>
    public int levelEvolution = 1;

    /// <summary>The squad and the upgrades refer to it.</summary>
    public string id;

    /// <summary>The expedition refers to it.</summary>
    public string uId;

    public int exp;
    public IPetInfo.PetType petType;

    [NotSaved] private IPetInfo _myInfo;

    private List<PassiveSkillDetail> _passiveSkills = [];

    /// <summary>Neither sold nor sacrificed.</summary>
    public bool isLocked;

    public int salePriceDefault = 100;

    /// <summary>False for the picture of a drone that is not owned.</summary>
    public bool isSummoned = true;

    /// <summary>Missing until the drone joins the expedition.</summary>
    public UnitExpeditionData ExpeditionData;

    // Before the last battle's gain, for its result screen.
    [NotSaved] public float LastExp;
    [NotSaved] public int LastLevel;

    /// <summary>The battle's score when the drone came in.</summary>
    [NotSaved] public float InitScore;

    [NotSaved] public float TotalGainScore;

    public IPetInfo myInfo { get => _myInfo ??= DOListPet.Instance.GetPetInfo(petType); set => _myInfo = value; }

    public List<PassiveSkillDetail> passiveSkills { get => _passiveSkills ??= []; set => _passiveSkills = value; }
}
