namespace Cindertide.Game;

/// <summary>One ship type of the player. It is owned once it is summoned.</summary>
public partial class MountDetail
{
    public int level = 1;

    /// <summary>Stars, up to 20.</summary>
    public int levelEvolution = 1;

    /// <summary>Towards the next level.</summary>
    public int exp;

    public IMountInfo.MountType mountType;

    [NotSaved] private IMountInfo _myInfo;

    /// <summary>The ship's own shards.</summary>
    public int soulStone;

    /// <summary>Entry 0 is the active skill, entry k the passive skill with the index k.</summary>
    public List<int> levelSkills = [.. Enumerable.Repeat(1, 20)];

    public List<SetBonusData> SetBonusData = [];
    private List<ActiveSkillDetail> _activeSkills;
    private List<PassiveSkillDetail> _passiveSkills;
    private List<BonusEffectDetail> _bonusEffects;
    public bool hasSummoned;
    public MountUnlockByAdsProgress mountUnlockByAdsProgress = new();

    /// <summary>Left and right; "-1" for an empty slot.</summary>
    public List<string> weaponIds = ["-1", "-1"];

    public List<string> clothesIds = ["-1", "-1"];
    public List<string> jewelryIds = ["-1", "-1"];
    public string weaponId;
    public string clothesId;
    public string jewelryId;

    [NotSaved] public List<EquipmentItemData> cacheListWeapon;
    [NotSaved] public List<EquipmentItemData> cacheListClothes;
    [NotSaved] public List<EquipmentItemData> cacheListJewelry;

    /// <summary>The kinds of equipment that the ship wears.</summary>
    [NotSaved] public HashSet<ItemInfo.ItemID> hashEquipped = [];

    /// <summary>Missing until the ship joins the expedition.</summary>
    public UnitExpeditionData ExpeditionData;

    public IMountInfo myInfo { get => _myInfo ??= DOListShip.Instance.GetMountInfo(mountType); internal set => _myInfo = value; }

    public List<ActiveSkillDetail> activeSkills { get => _activeSkills ??= []; set => _activeSkills = value; }

    public List<PassiveSkillDetail> passiveSkills { get => _passiveSkills ??= []; set => _passiveSkills = value; }

    public List<BonusEffectDetail> bonusEffects { get => _bonusEffects ??= []; set => _bonusEffects = value; }

    public bool IsMaxLevelEvolution => levelEvolution >= 20;

    public void ForcedSummon()
    {
        CalculateDps.Record();
        SetHasSummoned();
        CalculateDps.CheckUpdate(false, true);
    }

    public void SetHasSummoned()
    {
        hasSummoned = true;
        EventSystemServiceStatic.DispatchAll(GameConstant.OnLevelUpShip);
        EventSystemServiceStatic.DispatchAll("MOUNT_DATA_CHANGED");
    }
}

/// <summary>What a ship gains from wearing pieces of one set.</summary>
public partial class SetBonusData
{
    public string setID;
    public List<EquipmentItemStatData> Stats = [];

    /// <summary>The kinds of the set that the ship wears.</summary>
    public List<int> equipments = [];

    public int completion;

    /// <summary>The version of the set's design.</summary>
    public int v;
}
