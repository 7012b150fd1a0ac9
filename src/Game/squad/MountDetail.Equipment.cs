using Cindertide.Engine;

namespace Cindertide.Game;

// What a ship wears: two weapons, two suits, two jewels. Pieces of one set give more together.
public partial class MountDetail
{
    private const string NoEquipment = "-1";

    private static readonly ItemType[] wornTypes = [ItemType.Weapon, ItemType.Clothes, ItemType.Jewelry];

    public IReadOnlyList<EquipmentItemData?> weaponDatas => cacheListWeapon;

    public IReadOnlyList<EquipmentItemData?> clothesDatas => cacheListClothes;

    public IReadOnlyList<EquipmentItemData?> jewelryDatas => cacheListJewelry;

    /// <summary>Weapons, suits, jewels.</summary>
    public IEnumerable<EquipmentItemData> WornEquipment => AllWorn.SelectMany(worn => worn ?? []).OfType<EquipmentItemData>();

    public bool IsEmptyWeapon() => IsEmpty(weaponIds);

    public bool IsEmptyClothes() => IsEmpty(clothesIds);

    public bool IsEmptyJewelry() => IsEmpty(jewelryIds);

    /// <summary>The piece's id; "-1" or nothing for an empty slot.</summary>
    public string GetEquipmentAt(ItemType type, bool isLeft) => SlotsOf(type)?.ElementAtOrDefault(isLeft ? 0 : 1) ?? "";

    public bool IsEquipEquipment(string equipmentId) => AllSlots.Any(slots => slots.Contains(equipmentId));

    public void EquipEquipment(EquipmentItemData equipment, bool isLeft, bool showToastDPS)
    {
        CalculateDps.Record();
        EquipEquipmentWithOutCheckDps(equipment, isLeft);
        OnEquipmentChanged();
        CalculateDps.CheckUpdate(false, showToastDPS);
    }

    /// <summary>A piece is worn once: it leaves the place that it had, and what lay here goes there in its stead.</summary>
    public void EquipEquipmentWithOutCheckDps(EquipmentItemData equipment, bool isLeft)
    {
        int slot = isLeft ? 0 : 1;
        var type = ItemInfo.ItemTypeForId(equipment.infoId);
        if (SlotsOf(type) is not { } slots || slot >= slots.Count || slots[slot] == equipment.id)
            return;
        equipment.isNew = false;
        string displaced = slots[slot];
        if (DataManager.Instance.isEquipmentUsed(equipment, out var wearer))
        {
            var theirs = wearer!.SlotsOf(type);
            int left = theirs!.IndexOf(equipment.id);
            theirs[left] = NoEquipment;
            // On the same side, if nothing else is worn there.
            theirs[wearer != this && IsFree(theirs.ElementAtOrDefault(slot)) && slot < theirs.Count ? slot : left] = displaced;
        }
        slots[slot] = equipment.id;
        if (wearer != null && wearer != this)
            wearer.OnEquipmentChanged();
    }

    /// <summary>The slot that the piece left: 0 on the left, 1 on the right.</summary>
    public int UnEquipEquipment(EquipmentItemData equipment, bool showDPSToast)
    {
        CalculateDps.Record();
        int left = UnEquipEquipmentWithOutCheckDps(equipment);
        CalculateDps.CheckUpdate(false, showDPSToast);
        return left;
    }

    /// <inheritdoc cref="UnEquipEquipment"/>
    public int UnEquipEquipmentWithOutCheckDps(EquipmentItemData equipment)
    {
        int left = 0;
        foreach (var slots in AllSlots)
        {
            for (int i = 0; i < slots.Count; i++)
            {
                if (slots[i] != equipment.id)
                    continue;
                slots[i] = NoEquipment;
                left = i;
            }
        }
        OnEquipmentChanged();
        return left;
    }

    /// <summary>Whether the ship wore anything.</summary>
    public bool UnEquipAllEquipment()
    {
        CalculateDps.Record();
        bool hasWorn = UnEquipAllEquipmentWithOutCheckDps();
        CalculateDps.CheckUpdate(false, true);
        return hasWorn;
    }

    public bool UnEquipAllEquipmentWithOutCheckDps()
    {
        if (!hasSummoned)
            return false;
        bool hasWorn = !AllSlots.All(IsEmpty);
        foreach (var slots in AllSlots)
        {
            for (int i = 0; i < slots.Count; i++)
                slots[i] = NoEquipment;
        }
        OnEquipmentChanged();
        return hasWorn;
    }

    /// <summary>The best piece that has an empty slot here and lies in the bag, or on one of the <see cref="Lenders"/>; null when there is none.</summary>
    public EquipmentItemData? GearForEmptySlot
    {
        get
        {
            if (!hasSummoned || !StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Gear))
                return null;
            return FreeGear(DataManager.Instance.mountData.Wearers())
                .Where(piece => !IsEquipEquipment(piece.id) && SlotsOf(ItemInfo.ItemTypeForId(piece.infoId))?.Exists(IsFree) == true)
                .In(GearOrder.Level).FirstOrDefault();
        }
    }

    /// <summary>A new piece that nobody wears and this ship would; null when there is none, and before gear opens.</summary>
    public EquipmentItemData? NewGear =>
        hasSummoned && StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Gear)
            ? Preferred(DataManager.Instance.inventoryData.equipments.Where(piece => piece.isNew)).FirstOrDefault(piece => !DataManager.Instance.isEquipmentUsed(piece, out _))
            : null;

    /// <summary><see cref="WearBest"/> would fill an empty slot, or make the ship stronger.</summary>
    public bool HasBetterGear => hasSummoned && Preferred(FreeGear(DataManager.Instance.mountData.Wearers()).Where(piece => !IsEquipEquipment(piece.id))).Any();

    /// <summary>
    /// Those that fill an empty slot, or make the ship stronger in place of something that it has on. Home asks for the whole bag, several
    /// times at each look: each piece keeps the answer, together with all that it went by.
    /// </summary>
    public IEnumerable<EquipmentItemData> Preferred(IEnumerable<EquipmentItemData> pieces)
    {
        int ship = WornEquipment.Aggregate(HashCode.Combine(mountType, GetBaseAtk()), WithPiece);
        ship = (SetBonusData ?? []).SelectMany(set => set.Stats).Aggregate(ship, WithStat);
        foreach (var piece in pieces)
        {
            if (SlotsOf(ItemInfo.ItemTypeForId(piece.infoId)) is { } slots && (slots.Exists(IsFree) || IsBetter(piece)))
                yield return piece;
        }

        bool IsBetter(EquipmentItemData piece)
        {
            int inputs = WithPiece(ship, piece);
            if (piece.triedOn?.Inputs != inputs)
                piece.triedOn = (inputs, MakesStronger(piece));
            return piece.triedOn.Value.IsStronger;
        }

        static int WithPiece(int all, EquipmentItemData piece) => piece.substats.Prepend(piece.primaryStat).Aggregate(HashCode.Combine(all, piece.infoId), WithStat);

        static int WithStat(int all, EquipmentItemStatData stat) => HashCode.Combine(all, stat.id, stat.value);
    }

    /// <summary>
    /// Wears the best of what lies in the bag, of what its <see cref="Lenders"/> have on, and of its own: the highest levels, unless what it
    /// wore is stronger, and then in each place whatever makes it stronger still. False when there is nothing but its own.
    /// </summary>
    public bool WearBest()
    {
        var others = DataManager.Instance.mountData.Wearers();
        var free = FreeGear(others);
        if (free.TrueForAll(piece => others.GetValueOrDefault(piece.id) == this))
            return false;
        CalculateDps.Record();
        float power = PowerOfGear;
        List<List<string>> before = [.. AllSlots.Select(slots => slots.ToList())];
        var kinds = free.In(GearOrder.Level).ToLookup(piece => ItemInfo.ItemTypeForId(piece.infoId), piece => piece.id);
        foreach (var type in wornTypes)
            Fill(SlotsOf(type), [.. kinds[type]]);
        if (TryOn() < power)
        {
            foreach (var (slots, ids) in AllSlots.Zip(before))
                Fill(slots, ids);
            // Also by what adds nothing to the power.
            foreach (var type in wornTypes)
                FillEmpty(SlotsOf(type)!, kinds[type]);
            InitCacheEquipment();
        }
        do
        {
            while (wornTypes.Any(WearStronger))
            {
            }
            OnEquipmentChanged();
        }
        // With what a new set has drawn another piece may be the better one.
        while (wornTypes.Any(WearStronger));
        // A piece is worn once.
        foreach (var taken in WornEquipment)
        {
            taken.isNew = false;
            if (others.GetValueOrDefault(taken.id) is { } wearer && wearer != this)
                wearer.UnEquipEquipmentWithOutCheckDps(taken);
        }
        CalculateDps.CheckUpdate(false, true);
        return true;

        bool WearStronger(ItemType type)
        {
            var slots = SlotsOf(type)!;
            float strongest = PowerOfGear;
            List<string> best = [.. slots], own = [.. slots];
            for (int i = 0; i < slots.Count; i++)
            {
                foreach (string id in kinds[type].Except(own))
                {
                    slots[i] = id;
                    if (TryOn() is var stronger && stronger > strongest)
                        (strongest, best) = (stronger, [.. slots]);
                }
                slots[i] = own[i];
            }
            Fill(slots, best);
            InitCacheEquipment();
            return !best.SequenceEqual(own);
        }

        static void Fill(List<string>? slots, List<string> ids)
        {
            for (int i = 0; i < slots!.Count; i++)
                slots[i] = ids.ElementAtOrDefault(i) ?? NoEquipment;
        }

        static void FillEmpty(List<string> slots, IEnumerable<string> ids)
        {
            for (int i = 0; i < slots.Count; i++)
            {
                if (IsFree(slots[i]))
                    slots[i] = ids.Except(slots).FirstOrDefault(NoEquipment);
            }
        }
    }

    /// <summary>In the bag, on one of the <see cref="Lenders"/>, or on the ship itself.</summary>
    private List<EquipmentItemData> FreeGear(Dictionary<string, MountDetail> wearers)
    {
        var lenders = Lenders;
        return DataManager.Instance.inventoryData.equipments.FindAll(piece => wearers.GetValueOrDefault(piece.id) is not { } wearer || wearer == this || lenders.Contains(wearer));
    }

    /// <summary>In place of something that the ship has on.</summary>
    private bool MakesStronger(EquipmentItemData piece)
    {
        var worn = AllWorn[Array.IndexOf(wornTypes, ItemInfo.ItemTypeForId(piece.infoId))];
        float power = PowerOfGear;
        bool isStronger = false;
        for (int i = 0; i < worn.Count; i++)
        {
            var own = worn[i];
            worn[i] = piece;
            isStronger |= PowerOfGear > power;
            worn[i] = own;
        }
        return isStronger;
    }

    /// <summary>What it adds to the ship's power. Of a set that does not count yet only what is sure: luck is no reason to change clothes.</summary>
    private float PowerOfGear => CalculateDps.GetDpsOfGear(this, MatchSets([.. WornEquipment.Select(piece => piece.infoId)], isTried: true));

    /// <summary>The same with what lies in its slots now.</summary>
    private float TryOn()
    {
        InitCacheEquipment();
        return PowerOfGear;
    }

    /// <summary>Keeps what is not worn by another ship already.</summary>
    internal void TakeOffDoubles(HashSet<string> worn)
    {
        foreach (var slots in AllSlots)
        {
            for (int i = 0; i < slots.Count; i++)
            {
                if (!IsFree(slots[i]) && !worn.Add(slots[i]))
                    slots[i] = NoEquipment;
            }
        }
    }

    /// <summary>Finds the worn pieces anew. An empty slot gives null.</summary>
    public void InitCacheEquipment()
    {
        cacheListWeapon = Find(weaponIds);
        cacheListClothes = Find(clothesIds);
        cacheListJewelry = Find(jewelryIds);
        hashEquipped = [.. WornEquipment.Select(piece => piece.infoId)];

        static List<EquipmentItemData?> Find(List<string> slots) =>
            [.. Enumerable.Range(0, 2).Select(i => slots?.ElementAtOrDefault(i) is { } id ? DataManager.Instance.inventoryData.GetEquipmentData(id) : null)];
    }

    /// <summary>Whether a piece of this kind is worn.</summary>
    public bool HasEquipment(ItemInfo.ItemID equipmentId) => hashEquipped.Contains(equipmentId);

    /// <summary>Kinds of the set, whether or not it counts on this ship.</summary>
    public int CountWornOf(SetBonusInfo set) => set.EquipmentRequired.Distinct().Count(hashEquipped.Contains);

    /// <summary>The id of the first worn piece of this kind, or nothing.</summary>
    public string GetEquippedItemWithType(ItemInfo.ItemID infoID) => WornEquipment.FirstOrDefault(piece => piece.infoId == infoID)?.id ?? "";

    /// <summary>All pairs and threes of worn pieces, by their ids.</summary>
    public List<HashSet<string>> GetAllCombinationEquipments()
    {
        List<string> worn = [.. AllSlots.SelectMany(slots => slots).Where(id => !IsFree(id))];
        return [.. Enumerable.Range(1, (1 << worn.Count) - 1)
            .Select(mask => worn.Where((_, i) => (mask & 1 << i) != 0).ToHashSet())
            .Where(pieces => pieces.Count is 2 or 3)];
    }

    /// <summary>The ids of the worn pieces that a set asks for; null where the set does not suit the ship, or nothing of it is worn.</summary>
    public List<string>? GetListEquipmentMeetRequired(SetBonusInfo? set)
    {
        if (set == null)
            return null;
        if (set.ElementRequired != ICharacterController.Element.unknown && set.ElementRequired != element)
        {
            World.Current.Log.Error($"Not meet element: {set.ElementRequired}");
            return null;
        }
        return set.EquipmentRequired.Select(GetEquippedItemWithType).Where(id => id != "").ToList() is { Count: > 0 } worn ? worn : null;
    }

    public List<EquipmentItemStatData> GetListStatFromEquipment() => [.. WornEquipment.SelectMany(piece => piece.substats.Prepend(piece.primaryStat))];

    /// <summary>For analytics.</summary>
    public string LogEquipments() => string.Join(',', WornEquipment.Select(piece => piece.ToLog())) is { Length: > 0 } text ? text : "null";

    /// <summary>
    /// Brings the set bonuses in line with what is worn. Their values are drawn when a set begins to count, and stay until
    /// too few of its pieces are worn or the set itself was changed.
    /// </summary>
    public void ValidateSetBonusDataV2() => SetBonusData = MatchSets(hashEquipped, isTried: false);

    /// <param name="isTried">What the ship has drawn stays as it is, and nothing is drawn.</param>
    private List<SetBonusData> MatchSets(HashSet<ItemInfo.ItemID> kinds, bool isTried)
    {
        List<SetBonusData> matched = [];
        foreach (var set in DOListEquipmentSetBonus.Instance.ListDefines)
        {
            var worn = set.EquipmentRequired.Where(kinds.Contains).Select(piece => (int)piece).Distinct().ToList();
            if (worn.Count == 0 || worn.Count < set.MinSetRequire)
                continue;
            var bonus = SetBonusData?.Find(bonus => bonus.setID == set.ID && bonus.v >= set.Version);
            if (bonus == null && set.ElementRequired != ICharacterController.Element.unknown && set.ElementRequired != element)
                continue;
            bonus = bonus == null ? new(set, isTried) : isTried ? bonus.Copy() : bonus;
            bonus.Wear(worn, set);
            matched.Add(bonus);
        }
        return matched;
    }

    /// <summary>For a ship that only stands in for another: the same gear, and what its sets have drawn there.</summary>
    internal void WearSameAs(MountDetail other)
    {
        (weaponId, clothesId, jewelryId) = (other.weaponId, other.clothesId, other.jewelryId);
        (weaponIds, clothesIds, jewelryIds) = ([.. other.weaponIds], [.. other.clothesIds], [.. other.jewelryIds]);
        // Another ship may be of an element that the set does not suit.
        SetBonusData = other.SetBonusData.FindAll(bonus => mountType == other.mountType || DOListEquipmentSetBonus.Instance.GetSetBonus(bonus.setID) is { } set
            && (set.ElementRequired == ICharacterController.Element.unknown || set.ElementRequired == element));
        ValidateData();
    }

    private List<EquipmentItemData?>[] AllWorn => [cacheListWeapon, cacheListClothes, cacheListJewelry];

    private IEnumerable<List<string>> AllSlots => new[] { weaponIds, clothesIds, jewelryIds }.Where(slots => slots != null);

    /// <summary>Ships that give theirs for this one: those at home, for the one that flies. At home nobody takes from another.</summary>
    private List<MountDetail> Lenders => this == DataManager.Instance.mountData.currentMountDetail ? DataManager.Instance.mountData.AtHome : [];

    private static bool IsEmpty(List<string> slots) => slots?.TrueForAll(IsFree) ?? true;

    private static bool IsFree(string? id) => string.IsNullOrEmpty(id) || id == NoEquipment;

    private List<string>? SlotsOf(ItemType type) => type switch
    {
        ItemType.Weapon => weaponIds,
        ItemType.Clothes => clothesIds,
        ItemType.Jewelry => jewelryIds,
        _ => null,
    };

    private void OnEquipmentChanged()
    {
        InitCacheEquipment();
        ValidateSetBonusDataV2();
    }
}
