namespace Cindertide.Game;

/// <summary>The eight places where eggs will hatch. None hatch yet.</summary>
public partial class EggStoreData : IHomeFeature
{
    /// <summary>Where a nest comes from.</summary>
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

    public int DataVersion;
    public DateTime startHireSlotTime;
    public EggSlotData slot1 = new(), slot2 = new(), slot3 = new(), slot4 = new(), slot5 = new(), slot6 = new(), slot7 = new(), slot8 = new();
    public List<string> ExtraOpenerSources = [];

    public List<EggSlotData> slots => [slot1, slot2, slot3, slot4, slot5, slot6, slot7, slot8];

    /// <summary>An egg waits to be hatched or opened.</summary>
    public NoticeBadgeType Notice => slots.Exists(slot => slot.status is EggStatus.NewEgg or EggStatus.Hatched) ? NoticeBadgeType.Red : NoticeBadgeType.None;

    public int numberOfEmptySlot => slots.Count(slot => slot.status == EggStatus.Empty);

    public void AddEgg(ItemInfo.ItemID eggId, IMountInfo.MountType mountType)
    {
        var slot = slots.Find(slot => slot.status == EggStatus.Empty);
        if (slot == null)
            return;
        slot.egg = eggId;
        slot.mountType = mountType;
        slot.status = EggStatus.NewEgg;
    }

    public void CheckAndFixDateTimeBug()
    {
    }

    public void ValidateData()
    {
    }
}

public enum EggStatus
{
    Empty,
    NewEgg,
    Hatching,
    Hatched,
}

public class EggSlotData
{
    public EggStatus status;
    public ItemInfo.ItemID egg;

    /// <summary>The ship in use when the egg came.</summary>
    public IMountInfo.MountType mountType;

    public DateTime endTime;
}
