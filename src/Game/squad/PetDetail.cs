using Cindertide.Engine;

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

    [NotSaved] private IPetInfo? _myInfo;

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

    public PetDetail()
    {
    }

    /// <summary>A drone as it travels. Battles that lend drones give their own descriptions.</summary>
    public PetDetail(WSPetDetail? petDetail, bool isNew) : this(petDetail, null, null, isNew)
    {
    }

    public PetDetail(WSPetDetail? petDetail, IPetInfo? info, List<IPassiveSkillInfo>? skillInfos, bool isNew)
    {
        if (petDetail == null)
        {
            World.Current.Log.Error("petdetail is null");
            return;
        }
        this.isNew = isNew;
        level = petDetail.level;
        levelEvolution = petDetail.levelEvolution;
        id = petDetail.id;
        uId = NewUId();
        exp = petDetail.exp;
        petType = petDetail.petType;
        isLocked = petDetail.isLocked;
        _myInfo = info;
        _passiveSkills = [.. petDetail.passiveSkills.Select((skill, i) => new PassiveSkillDetail(id, skill, i, skillInfos?.ElementAtOrDefault(i)))];
    }

    /// <summary>A new drone without skills; -1 stands for one star.</summary>
    public PetDetail(IPetInfo.PetType petType, string id, int levelEvolution, bool isNew)
    {
        this.isNew = isNew;
        this.petType = petType;
        this.id = id;
        this.levelEvolution = levelEvolution == -1 ? 1 : levelEvolution;
        uId = NewUId();
    }

    /// <summary>As it would come out of its shards. It belongs to nobody, and its skills are not drawn yet.</summary>
    public static PetDetail Preview(IPetInfo info)
    {
        int stars = info.petType == IPetInfo.PetType.PetFoodSkill ? 5 : info.rarityValue;
        return new(info.petType, "", stars, isNew: false) { isSummoned = false, level = info.IsFood ? stars * 10 : 1 };
    }

    /// <summary>Its design. Drones of other versions are set aside when a save is loaded, so who has one can rely on it.</summary>
    public IPetInfo myInfo { get => KnownInfo ?? throw new InvalidOperationException($"There is no drone {petType}"); set => _myInfo = value; }

    /// <summary>The same; null for a drone that this version does not have. One that is only promised can be such.</summary>
    public IPetInfo? KnownInfo => _myInfo ??= DOListPet.Instance.GetPetInfo(petType);

    public List<PassiveSkillDetail> passiveSkills { get => _passiveSkills ??= []; set => _passiveSkills = value; }

    public ICharacterController.Element element => KnownInfo?.element ?? ICharacterController.Element.unknown;

    public bool IsFood => petType >= IPetInfo.PetType.PetFoodExp;

    /// <summary>Something was put into it since it came. Food comes full-grown.</summary>
    public bool IsRaised => !IsFood && (level > 1 || exp > 0 || levelEvolution > myInfo.rarityValue);

    public int levelMax => PetData.levelMax;

    public int levelEvolutionMax => PetData.levelEvolutionMax;

    /// <summary>Towards the next level.</summary>
    public int expLimit => PetData.ExpNeedToUpLevel(level);

    /// <summary>The highest level with these stars.</summary>
    public int levelCap => LevelCapAt(levelEvolution);

    public int goldNeedToEvolve => PetData.GoldNeedToEvolve(levelEvolution);

    public bool IsExpeditionDie => ExpeditionData is { IsDie: true };

    public bool IsExpeditionInUse =>
        DataManager.Instance.eventExpeditionaryData?.listSquadInterchange?.Exists(squad => squad.leftPet == this || squad.rightPet == this) ?? false;

    public bool IsOnExpedition => DataManager.Instance.eventExpeditionaryData is { isStillActive: true } && IsExpeditionInUse;

    /// <summary>On a hunt or in the expedition.</summary>
    public bool IsAway => IsOnExpedition || DataManager.Instance.treasureHuntV2Data.IsHunting(this);

    /// <summary>At home, and neither locked nor beside the ship: it can be given up.</summary>
    public bool IsFree => !isLocked && !DataManager.Instance.petData.IsEquipped(this) && !IsAway;

    public float GetBaseAtk(int level)
    {
        var stat = myInfo.MainStat(levelEvolution, level);
        return stat.ownDamage + stat.ownDamage * (PetStat.GrownRate(levelEvolution) / 100 * level);
    }

    public ModelInfo? GetCurrentModelInfo() => KnownInfo is { models: { Count: > 0 } models } ? models[Math.Clamp(levelEvolution - 1, 0, models.Count - 1)] : null;

    /// <summary>In gold.</summary>
    public int GetSalePrice() =>
        GameInformation.instance.salePriceInfo?.pets is { } prices && levelEvolution >= 1 && levelEvolution <= prices.Count ? prices[levelEvolution - 1] : salePriceDefault;

    public void SetLockStatus(Action? onLockSucessfully = null) => WebserviceHelper.Instance.LockPet(id, (isSuccess, error, reply) =>
    {
        if (!isSuccess || reply == null)
        {
            WebserviceHelper.TellRefusal(error);
            return;
        }
        isLocked = reply.isLocked;
        onLockSucessfully?.Invoke();
    });

    /// <summary>Completes what an older save lacks.</summary>
    public void ValidateData()
    {
        levelEvolution = Math.Clamp(levelEvolution, 1, levelEvolutionMax);
        level = Math.Clamp(level, 1, levelMax);
        if (!IsFood && passiveSkills.Count < levelEvolution)
        {
            World.Current.Log.Info($"Fix missing passive skill for: {id}");
            LearnMissingSkills();
        }
    }

    internal static string NewUId() => FBUtils.GenerateRandomString(10);

    private static int LevelCapAt(int levelEvolution) =>
        PetData.IsMaxLevelEvolution(levelEvolution) ? PetData.levelMax : PetData.NextLvToEvolve(levelEvolution);

    public void ResetDirty() => IsDirty = false;
}
