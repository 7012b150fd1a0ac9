using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One ship type of the player. It is owned once it is summoned.</summary>
public partial class MountDetail : IComparable<MountDetail>
{
    /// <summary>One for the special skill, the others for passive skills.</summary>
    private const int SkillPlaces = 20;

    public int level = 1;

    /// <summary>Stars, up to 20.</summary>
    public int levelEvolution = 1;

    /// <summary>Towards the next level.</summary>
    public int exp;

    public IMountInfo.MountType mountType;

    [NotSaved] private IMountInfo? _myInfo;

    /// <summary>The ship's own shards.</summary>
    public int soulStone;

    /// <summary>Entry 0 is the active skill, entry k the passive skill with the index k.</summary>
    public List<int> levelSkills = [.. Enumerable.Repeat(1, SkillPlaces)];

    public List<SetBonusData> SetBonusData = [];
    private List<ActiveSkillDetail> _activeSkills;
    private List<PassiveSkillDetail> _passiveSkills;
    private List<BonusEffectDetail> _bonusEffects;
    public bool hasSummoned;

    /// <summary>The player has not looked at it since it came.</summary>
    public bool isNew;

    public MountUnlockByAdsProgress mountUnlockByAdsProgress = new();

    /// <summary>Left and right; "-1" for an empty slot.</summary>
    public List<string> weaponIds = ["-1", "-1"];

    public List<string> clothesIds = ["-1", "-1"];
    public List<string> jewelryIds = ["-1", "-1"];
    public string weaponId;
    public string clothesId;
    public string jewelryId;

    [NotSaved] public List<EquipmentItemData?> cacheListWeapon = [null, null];
    [NotSaved] public List<EquipmentItemData?> cacheListClothes = [null, null];
    [NotSaved] public List<EquipmentItemData?> cacheListJewelry = [null, null];

    /// <summary>The kinds of equipment that the ship wears.</summary>
    [NotSaved] public HashSet<ItemInfo.ItemID> hashEquipped = [];

    /// <summary>Missing until the ship joins the expedition.</summary>
    public UnitExpeditionData ExpeditionData;

    public MountDetail()
    {
    }

    /// <summary>A ship that is not owned yet; -1 stands for the stars that its design begins with.</summary>
    public MountDetail(IMountInfo.MountType mountType, int levelEvolution)
    {
        this.mountType = mountType;
        level = KnownInfo?.basicLevel ?? 1;
        this.levelEvolution = levelEvolution == -1 ? KnownInfo?.basicLevelEvolution ?? 1 : levelEvolution;
    }

    /// <summary>A ship as it travels.</summary>
    public MountDetail(WSMountDetail ship)
    {
        level = ship.level;
        levelEvolution = ship.levelEvolution;
        exp = ship.exp;
        mountType = ship.mountType;
        hasSummoned = ship.hasSummoned;
        soulStone = ship.soulStone;
        // ValidateData completes what is missing.
        (weaponId, clothesId, jewelryId) = (ship.weaponId!, ship.hatId!, ship.jewelId!);
        (weaponIds, clothesIds, jewelryIds) = (ship.weaponIds!, ship.hatIds!, ship.jewelIds!);
        if (ship.levelSkills == null)
            return;
        levelSkills = ship.levelSkills;
        foreach (var skill in activeSkills)
            skill.level = LevelOfSkill(skill.myIndex);
        foreach (var skill in passiveSkills)
            skill.level = LevelOfSkill(skill.myIndex);
    }

    /// <summary>Its design. Ships of other versions are set aside when a save is loaded, so who has one can rely on it.</summary>
    public IMountInfo myInfo { get => KnownInfo ?? throw new InvalidOperationException($"There is no ship {mountType}"); internal set => _myInfo = value; }

    /// <summary>The same; null for a ship that this version does not have.</summary>
    public IMountInfo? KnownInfo => _myInfo ??= DOListShip.Instance.GetMountInfo(mountType);

    public ICharacterController.Element element => myInfo.element;

    public List<ActiveSkillDetail> activeSkills
    {
        get
        {
            Complete(ref _activeSkills, myInfo?.activeSkill?.skillsInfo, (entry, place) =>
                new(myInfo, entry.info, entry.levelEvolutionCanBeUnlocked) { myIndex = place });
            _activeSkills.ForEach(skill => skill.Unlock(levelEvolution));
            return _activeSkills;
        }
        set => _activeSkills = value;
    }

    /// <summary>Skills that the design got since the ship was saved are there as well, and those that the stars allow are unlocked.</summary>
    public List<PassiveSkillDetail> passiveSkills
    {
        get
        {
            AllPassiveSkills().ForEach(skill => skill.Unlock(levelEvolution));
            return _passiveSkills;
        }
        set => _passiveSkills = value;
    }

    public List<BonusEffectDetail> bonusEffects
    {
        get
        {
            AllBonusEffects().ForEach(effect => effect.Unlock(levelEvolution));
            return _bonusEffects;
        }
        set => _bonusEffects = value;
    }

    public int levelMax => MountData.levelMax(levelEvolution);

    public bool IsMaxLevel => level >= levelMax;

    public int levelEvolutionMax => MountData.levelEvolutionMax;

    public bool IsMaxLevelEvolution => MountData.IsMaxLevelEvolution(levelEvolution);

    /// <summary>Percent of the gun's damage that each level adds.</summary>
    public float growthValue => MountData.GrowthValue(levelEvolution);

    public float baseAtk => myInfo.gunInfo.basicDamage;

    public float currentAtkPower => MountData.GetAtkPowerOfMountAtLevel(this, level, levelEvolution);

    public float currentVipAtkBonusPercent => VipData.Bonus.increaseShipAndDroneDmg;

    /// <summary>The item that the ship's soul stones are.</summary>
    public ItemInfo mySoulStoneInfo => ItemInfo.Of(ItemInfo.ItemIdFromMountType(mountType));

    public bool IsExpeditionDie => ExpeditionData is { IsDie: true };

    public bool IsExpeditionInUse => DataManager.Instance.eventExpeditionaryData?.listSquadInterchange?.Exists(squad => squad.mountDetail == this) ?? false;

    public int GrownLevel => MountData.GrownLevel(hasSummoned ? level : LevelToComeAt, levelEvolution);

    public float GetBaseAtk() => GetBaseAtk(hasSummoned ? level : LevelToComeAt);

    public float GetBaseAtk(int level) => baseAtk + baseAtk * (growthValue / 100 * level);

    public float GetShipPower() => CalculateDps.GetDps(this);

    /// <summary>Whoever changes ships takes the gear along.</summary>
    public float PowerWithoutGear =>
        GetShipPower() - CalculateDps.SourcesOf(this).Where(source => source.sourceDps == CalculateDps.SourceDps.Equipment).Sum(source => source.dps);

    /// <summary>What the squad wins by flying it.</summary>
    public float PowerBeyondCurrent => GetShipPower() - (DataManager.Instance.mountData.currentMountDetail?.GetShipPower() ?? 0);

    /// <summary>It waits in the hangar while a weaker one flies.</summary>
    public bool ShouldFly => hasSummoned && PowerBeyondCurrent > 0;

    /// <summary>Its place among the ships that the player does not have yet.</summary>
    public int GetSortIndexWhenUnsummon() => DOListShip.Instance.DictSortDisplayUnsummon.GetValueOrDefault(mountType, int.MaxValue);

    public ModelInfo GetCurrentModelInfo() => GetModelInfo(levelEvolution);

    /// <summary>Its shape with so many stars.</summary>
    public ModelInfo GetModelInfo(int stars) => myInfo.models[Math.Clamp(Math.Max(stars, myInfo.basicLevelEvolution), 1, myInfo.models.Count) - 1];

    public Picture GetPedestialSprite()
    {
        var sprites = GameInformation.instance.commonSprites;
        return element switch
        {
            ICharacterController.Element.wood => sprites.sprShipPedesWood,
            ICharacterController.Element.water => sprites.sprShipPedesWater,
            _ => sprites.sprShipPedesFire,
        };
    }

    /// <summary>Completes what an older save lacks.</summary>
    public void ValidateData()
    {
        level = Math.Clamp(level, 1, MountData.levelMax(MountData.levelEvolutionMax));
        weaponIds ??= [weaponId, ""];
        clothesIds ??= [clothesId, ""];
        jewelryIds ??= [jewelryId, ""];
        mountUnlockByAdsProgress ??= new();
        levelSkills ??= [];
        while (levelSkills.Count < SkillPlaces)
            levelSkills.Add(1);
        OnEquipmentChanged();
    }

    /// <summary>A level above the cap keeps its worth: the stars rise to it.</summary>
    public void SyncLevelAndEvolution()
    {
        int needed = level > levelMax ? MountData.LevelEvolutionAt(level) : -1;
        if (needed <= levelEvolution)
            return;
        World.Current.Log.Info($"Resync > Mount: {mountType} old level Evo {levelEvolution} - new: {needed}");
        levelEvolution = needed;
    }

    /// <summary>Takes over what changed in the design since the ship was saved.</summary>
    internal void FollowDesign()
    {
        level = Math.Max(level, myInfo.basicLevel);
        SyncLevelAndEvolution();
        levelEvolution = Math.Max(levelEvolution, myInfo.basicLevelEvolution);
        Follow(activeSkills, myInfo.activeSkill.skillsInfo, (skill, info) => skill.OverrideSkillInfo(info));
        Follow(passiveSkills, myInfo.passiveSkill.skillsInfo, (skill, info) => skill.OverrideSkillInfo(info));
        Follow(bonusEffects, myInfo.bonusEffectData.effectsInfo, (effect, info) => effect.OverrideBonusInfo(info));
    }

    /// <summary>By the stars that the designs begin with.</summary>
    public int CompareTo(MountDetail? other) => myInfo.basicLevelEvolution - other!.myInfo.basicLevelEvolution;

    /// <summary>For analytics.</summary>
    public string ToLog() => FormattableString.Invariant($"{mountType}:{level}:{levelEvolution}");

    /// <summary>Unlocks nothing, so that an evolution can tell what it brought.</summary>
    private List<PassiveSkillDetail> AllPassiveSkills() =>
        Complete(ref _passiveSkills, KnownInfo?.passiveSkill.skillsInfo, (entry, place) =>
            new(myInfo, entry.info, entry.levelEvolutionCanBeUnlocked) { myIndex = place + 1 });

    private List<BonusEffectDetail> AllBonusEffects() =>
        Complete(ref _bonusEffects, KnownInfo?.bonusEffectData.effectsInfo, (entry, place) => new(myInfo, entry.info, entry.levelEvolutionCanBeUnlocked));

    private static List<T> Complete<T, TEntry>(ref List<T> held, List<TEntry>? design, Func<TEntry, int, T> make)
    {
        held ??= [];
        for (int place = held.Count; place < (design?.Count ?? 0); place++)
            held.Add(make(design![place], place));
        return held;
    }

    private static void Follow<T, TInfo>(List<T> held, IReadOnlyList<StackInfo<TInfo>> design, Action<T, TInfo> replace)
        where T : HostGift<TInfo> where TInfo : DataAsset
    {
        if (design.Count > 0 && held.Count > design.Count)
            held.RemoveRange(design.Count, held.Count - design.Count);
        for (int place = 0; place < design.Count; place++)
        {
            if (design[place].overrideCurrent)
                replace(held[place], design[place].info);
        }
        // What the design no longer has becomes something that the ship lacks.
        foreach (var gone in held.Where(gift => gift.myInfo == null))
        {
            if (design.FirstOrDefault(entry => !held.Exists(gift => gift.myInfo == entry.info)) is { } entry)
                replace(gone, entry.info);
        }
    }

    private int LevelOfSkill(int index) => index < levelSkills.Count ? levelSkills[index] : 1;
}
