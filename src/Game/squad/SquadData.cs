namespace Cindertide.Game;

public enum SquadStatus
{
    NONE,
    AVAILABLE,
    WAITING_UNLOCK,
    LOCKED,
}

/// <summary>A ship with its two drones.</summary>
public class SquadData
{
    public MountDetail mountDetail;
    public PetDetail? leftPet;
    public PetDetail? rightPet;
}

/// <summary>A squad of the expedition, saved with the event.</summary>
public class ExpeditionSquadData
{
    public IMountInfo.MountType mountType;
    public string? leftPetuID;
    public string? rightPetuID;

    public MountDetail? mountDetail => mountType == IMountInfo.MountType.None ? null : DataManager.Instance.mountData.GetMountDetail(mountType);

    public PetDetail? leftPet => Pet(leftPetuID);

    public PetDetail? rightPet => Pet(rightPetuID);

    public bool IsEmpty => mountDetail == null && leftPet == null && rightPet == null;

    private static PetDetail? Pet(string? uId) => string.IsNullOrEmpty(uId) ? null : DataManager.Instance.petData.GetPetDetailByUID(uId);
}

/// <summary>How one ship or drone fares in the expedition.</summary>
public class UnitExpeditionData
{
    public enum STATUS
    {
        NONE,
        AVAILABLE,
    }

    public bool IsDie;

    /// <summary>Repairs paid today.</summary>
    public int TimeRepair;

    public STATUS Status;

    /// <summary>When a lost unit comes back by itself.</summary>
    public DateTime NextRepair;

    public int RemainHP;

    /// <summary>Who does not come back by himself comes with the event's keys.</summary>
    public DateTime DisplayedRepairTime => NextRepair == DateTime.MaxValue && DataManager.Instance.eventExpeditionaryData is { } run ? run.timeToRegainMaxKey : NextRepair;
}
