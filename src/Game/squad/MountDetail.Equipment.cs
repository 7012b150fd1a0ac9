#nullable disable
namespace Cindertide.Game;

// What a ship wears: two weapons, two suits, two jewels. Pieces of one set give more together.
public partial class MountDetail
{
    private const string NoEquipment = "-1";

    public IReadOnlyList<EquipmentItemData> weaponDatas => cacheListWeapon;

    public IReadOnlyList<EquipmentItemData> clothesDatas => cacheListClothes;

    public IReadOnlyList<EquipmentItemData> jewelryDatas => cacheListJewelry;

    /// <summary>Weapons, suits, jewels.</summary>
    public IEnumerable<EquipmentItemData> WornEquipment =>
        new[] { cacheListWeapon, cacheListClothes, cacheListJewelry }.SelectMany(worn => worn ?? []).Where(piece => piece != null);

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

    public void EquipEquipmentWithOutCheckDps(EquipmentItemData equipment, bool isLeft)
    {
        int slot = isLeft ? 0 : 1;
        if (SlotsOf(ItemInfo.ItemTypeForId(equipment.infoId)) is { } slots && slot < slots.Count)
            slots[slot] = equipment.id;
    }

    /// <summary>The slot that the piece left: 0 on the left, 1 on the right.</summary>
    public int UnEquipEquipment(EquipmentItemData equipment, bool showDPSToast)
    {
        CalculateDps.Record();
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
        CalculateDps.CheckUpdate(false, showDPSToast);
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

    /// <summary>Finds the worn pieces anew. An empty slot gives null.</summary>
    public void InitCacheEquipment()
    {
        cacheListWeapon = Find(weaponIds);
        cacheListClothes = Find(clothesIds);
        cacheListJewelry = Find(jewelryIds);
        hashEquipped = [.. WornEquipment.Select(piece => piece.infoId)];

        static List<EquipmentItemData> Find(List<string> slots) =>
            [.. Enumerable.Range(0, 2).Select(i => slots?.ElementAtOrDefault(i) is { } id ? DataManager.Instance.inventoryData.GetEquipmentData(id) : null)];
    }

    /// <summary>Whether a piece of this kind is worn.</summary>
    public bool HasEquipment(ItemInfo.ItemID equipmentId) => hashEquipped.Contains(equipmentId);

    /// <summary>The id of the first worn piece of this kind, or nothing.</summary>
    public string GetEquippedItemWithType(ItemInfo.ItemID infoID) => WornEquipment.FirstOrDefault(piece => piece.infoId == infoID)?.id ?? "";

    public List<EquipmentItemStatData> GetListStatFromEquipment() => [.. WornEquipment.SelectMany(piece => piece.substats.Prepend(piece.primaryStat))];

    /// <summary>For analytics.</summary>
    public string LogEquipments() => string.Join(',', WornEquipment.Select(piece => piece.ToLog())) is { Length: > 0 } text ? text : "null";

    /// <summary>
    /// Brings the set bonuses in line with what is worn. Their values are drawn when a set begins to count, and stay until
    /// too few of its pieces are worn or the set itself was changed.
    /// </summary>
    public void ValidateSetBonusDataV2()
    {
        SetBonusData ??= [];
        var former = SetBonusData.ToLookup(bonus => bonus.setID);
        SetBonusData.Clear();
        foreach (var set in DOListEquipmentSetBonus.Instance.ListDefines)
        {
            var worn = set.EquipmentRequired.Where(hashEquipped.Contains).Select(piece => (int)piece).Distinct().ToList();
            if (worn.Count == 0 || worn.Count < set.MinSetRequire)
                continue;
            var bonus = former[set.ID].FirstOrDefault(bonus => bonus.v >= set.Version);
            if (bonus == null && set.ElementRequired != ICharacterController.Element.unknown && set.ElementRequired != myInfo?.element)
                continue;
            bonus ??= new(set);
            bonus.Wear(worn, set);
            SetBonusData.Add(bonus);
        }
    }

    private IEnumerable<List<string>> AllSlots => new[] { weaponIds, clothesIds, jewelryIds }.Where(slots => slots != null);

    private static bool IsEmpty(List<string> slots) => slots?.TrueForAll(id => string.IsNullOrEmpty(id) || id == NoEquipment) ?? true;

    private List<string> SlotsOf(ItemType type) => type switch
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
