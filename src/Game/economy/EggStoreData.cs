namespace Cindertide.Game;

/// <summary>Eight places where eggs lie. Some of them can hatch at the same time; how many is another matter.</summary>
public partial class EggStoreData : IHomeFeature
{
    /// <summary>Where the room for one more hatching egg comes from.</summary>
    public enum ESOURCE_INCREASE_SLOT
    {
        NONE = 0,
        DEFAULT = 1,
        HIRE_SLOT = 2,
        IAP_01 = 10,
        IAP_02 = 11,
        IAP_03 = 12,
        PREMIUM_CARD = 20,
        SUPER_PREMIUM_CARD = 21,
        BATTLE_PASS_PERK = 30,
    }

    private const int CURRENT_DATA_VERSION = 1;

    public int DataVersion;

    /// <summary>When a nest was hired last.</summary>
    public DateTime startHireSlotTime;

    public EggSlotData slot1 = new(), slot2 = new(), slot3 = new(), slot4 = new(), slot5 = new(), slot6 = new(), slot7 = new(), slot8 = new();

    /// <summary>Those that stay, by the names of <see cref="ESOURCE_INCREASE_SLOT"/>.</summary>
    public List<string> ExtraOpenerSources = [];

    /// <summary>The end of the time for which a nest was hired last.</summary>
    public DateTime HiredUntil => startHireSlotTime.AddSafely(DOTimeBoxConfig.Instance.GetConfig().dayHireSlot * 86400.0);

    /// <summary>As many can hatch at the same time at most, with room from everywhere.</summary>
    public static int MAX_SLOT => DataManager.Instance.playerData.seasonPassData.HasPerkIncreaseTimeBoxSlot() ? 8 : 7;

    public List<EggSlotData> slots => [slot1, slot2, slot3, slot4, slot5, slot6, slot7, slot8];

    /// <summary>An egg waits to be hatched or opened.</summary>
    public NoticeBadgeType Notice => canHatchEgg || numberOfHatchedEgg > 0 ? NoticeBadgeType.Red : NoticeBadgeType.None;

    public int NewsCount => numberOfHatchedEgg + (canHatchEgg ? 1 : 0);

    /// <summary>A hired place goes: eggs count down by themselves, but not the room for them.</summary>
    public DateTime? Next => DateTimeHelper.Instance.ShownEnd(HiredUntil);

    /// <summary>Room to hatch one more, for good.</summary>
    public IEnumerable<Deal> Gifts => DOTimeBoxConfig.Instance.GetConfig().IAPPacks.Select(static nest => StoreGoods.Find(nest.PackID)!);

    public int numberOfEmptySlot => Count(EggStatus.Empty);

    public bool HasEggs => slots.Exists(static slot => slot.status != EggStatus.Empty);

    public int numberOfHatchingEgg => Count(EggStatus.Hatching);

    public int numberOfHatchedEgg => Count(EggStatus.Hatched);

    /// <summary>One waits, and there is room to hatch it.</summary>
    public bool canHatchEgg => Count(EggStatus.NewEgg) > 0 && numberOfHatchingEgg < maxNumberOfHatchingEgg;

    public int maxNumberOfHatchingEgg
    {
        get
        {
            var config = DOTimeBoxConfig.Instance.GetConfig();
            return 1 + (ExtraOpenerSources?.Count ?? 0)
                + (IsActiveExtraSource(ESOURCE_INCREASE_SLOT.PREMIUM_CARD) ? config.monthlyCardAddSlot : 0)
                + (IsActiveExtraSource(ESOURCE_INCREASE_SLOT.SUPER_PREMIUM_CARD) ? config.superMonthlyCardAddSlot : 0)
                + (IsActiveExtraSource(ESOURCE_INCREASE_SLOT.BATTLE_PASS_PERK) ? config.battlePassPremiumAddSlot : 0)
                + (IsActiveExtraSource(ESOURCE_INCREASE_SLOT.HIRE_SLOT) ? 1 : 0);
        }
    }

    /// <summary>Which of some eggs asks for the player first: one that is ready, one that can begin, the next that will be ready. Null where there is none.</summary>
    public EggSlotData? Foremost(IEnumerable<EggSlotData> nests)
    {
        bool hasRoom = canHatchEgg;
        return nests.Where(nest => nest.status != EggStatus.Empty).MinBy(nest => (nest.status switch
        {
            EggStatus.Hatched => 0,
            EggStatus.NewEgg when hasRoom => 1,
            EggStatus.Hatching => 2,
            _ => 3,
        }, nest.SecondsLeft));
    }

    public bool CheckCanAddEgg(int quantity) => numberOfEmptySlot >= quantity;

    public bool IsActiveExtraSource(ESOURCE_INCREASE_SLOT source) => source switch
    {
        ESOURCE_INCREASE_SLOT.DEFAULT => true,
        ESOURCE_INCREASE_SLOT.HIRE_SLOT => HiredUntil > DateTimeHelper.Instance.GetInternetTimeNow(),
        ESOURCE_INCREASE_SLOT.PREMIUM_CARD => DataHelper.IsPurchasedCardAndAvailable(DataManager.Instance, GameConstant.CARD_PREMIUM_ID),
        ESOURCE_INCREASE_SLOT.SUPER_PREMIUM_CARD => DataHelper.IsPurchasedSuperCard(DataManager.Instance),
        ESOURCE_INCREASE_SLOT.BATTLE_PASS_PERK => DataManager.Instance.playerData.HasPerk(ItemInfo.ItemID.IncreaseSlotTimeBoxPerk),
        ESOURCE_INCREASE_SLOT.IAP_01 or ESOURCE_INCREASE_SLOT.IAP_02 or ESOURCE_INCREASE_SLOT.IAP_03 => ExtraOpenerSources?.Contains($"{source}") == true,
        _ => false,
    };

    /// <summary>Into the first empty place; without one nothing happens.</summary>
    public void AddEgg(ItemInfo.ItemID eggId, IMountInfo.MountType mountType)
    {
        if (slots.Find(slot => slot.status == EggStatus.Empty) is { } slot)
            (slot.egg, slot.mountType, slot.status) = (eggId, mountType, EggStatus.NewEgg);
    }

    /// <summary>Whether there is room for it the caller asks: <see cref="canHatchEgg"/>.</summary>
    public void HatchEgg(int index)
    {
        if (slots[index] is not { status: EggStatus.NewEgg } slot)
            return;
        slot.status = EggStatus.Hatching;
        slot.endTime = Now.AddSeconds(slot.HatchTime);
        slot.Announce();
    }

    /// <summary>Those whose time has come are ready to be opened.</summary>
    public void ReCalculateHatchTime()
    {
        foreach (var slot in slots)
            slot.CheckTime();
    }

    /// <summary>A clock that went back makes nobody wait longer than a whole hatching.</summary>
    public void CheckAndFixDateTimeBug()
    {
        startHireSlotTime = startHireSlotTime.WithinCalendar();
        foreach (var slot in slots.Where(slot => slot.endTime > Now.AddSeconds(slot.HatchTime)))
            slot.endTime = Now.AddSeconds(slot.HatchTime);
    }

    public void ValidateData()
    {
        slot1 ??= new();
        slot2 ??= new();
        slot3 ??= new();
        slot4 ??= new();
        slot5 ??= new();
        slot6 ??= new();
        slot7 ??= new();
        slot8 ??= new();
        ReCalculateHatchTime();
        foreach (var slot in slots.Where(slot => slot.status != EggStatus.Empty && !ItemInfo.IsItemTimeEggChest(slot.egg)))
            slot.egg = ItemInfo.ItemID.silverEgg;
        if (DataVersion < CURRENT_DATA_VERSION)
            KeepNestsOfVip();
        DataVersion = CURRENT_DATA_VERSION;
    }

    private static DateTime Now => DateTimeHelper.Instance.GetTimeNow();

    private int Count(EggStatus status) => slots.Count(slot => slot.status == status);

    /// <summary>Older games had them as long as the VIP level lasted.</summary>
    private void KeepNestsOfVip()
    {
        const int beforeFirst = (int)ESOURCE_INCREASE_SLOT.IAP_01 - 1;
        ExtraOpenerSources ??= [];
        foreach (var level in GameInformation.instance.vipInfo.levels.Take(DataManager.Instance.playerData.vipData.vipLevel + 1).Where(level => level.hatchEggSlotBonus > 0))
        {
            string source = $"{(ESOURCE_INCREASE_SLOT)(level.hatchEggSlotBonus + beforeFirst)}";
            if (!ExtraOpenerSources.Contains(source))
                ExtraOpenerSources.Add(source);
        }
    }
}
