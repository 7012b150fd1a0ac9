/*
 * Carries the state of ships, drones, endless mode rewards, stamina and timed events as plain
 * data, without methods. WSLoginResponse holds the ship, drone and event types as parts of the
 * game kept for a player. Some lists start empty and others have no initial value, so a reader
 * must know which of them can be null.
 */
namespace Cindertide.Game.Drovemark;

/// <summary>A ship as it travels. Others may leave out what it wears and what it has learned.</summary>
public class WSMountDetail
{
    public int level;
    public int levelEvolution;
    public int exp;
    public IMountInfo.MountType mountType;
    /// <summary>
    /// This list and the three lists of ids below have no initial value: one that was left out is
    /// null, not empty.
    /// </summary>
    public List<int>? levelSkills;
    public int soulStone;
    public bool hasSummoned;
    public string? weaponId;
    public string? hatId;
    public string? jewelId;
    public List<string>? weaponIds;
    public List<string>? hatIds;
    public List<string>? jewelIds;
}

public class WSMountData : WSBaseDataResponse
{
    public List<WSMountDetail> listMountDetail = [];
    public IMountInfo.MountType currentMountType;
    public IMountInfo.MountType originalMountType;
}

/// <summary>
/// The list of drones may be null although it starts empty, whereas the shards are declared as
/// never null. The ids of the left and right drone are null until they are filled.
/// </summary>
public class WSPetData : WSBaseDataResponse
{
    public List<WSPetDetail>? listPetDetail = [];
    public List<PetShard> petShards = [];
    public string listPetDetailStr;
    public string petOnLeftId;
    public string petOnRightId;
    public BasicSlotInfo basicSlotPetInfo;
    public int countTimeExtendSlotPet;
}

public class WSEndlessModeRewardData : WSBaseDataResponse
{
    public int limitPoint;
    public int startPoint;
    public int endPoint;
    public bool canGetMoreReward;
    public bool canGetCurrentReward;
    public int rewardAvailableTimeLeft;
    public List<WSRewardData> rewards = [];
}

public class WSStaminaInfo : WSBaseDataResponse
{
    public int stamina;

    /// <summary>Seconds.</summary>
    public int timeForNextStamina;

    public int timeForOneStamina;
    public int maxStamina;
    public DateTime timeToRegainStamina;
    public ItemInfo.ItemID StaminaID = ItemInfo.ItemID.none;
}

/// <summary>What a timed event is made from.</summary>
public class WSEventData
{
    public IEventData.Type eventType;
    public string eventId = "";
    public string eventHash = "";

    /// <summary>The event's content as JSON.</summary>
    public string data = "";

    /// <summary>
    /// Both times are kept as text and have to be parsed before they can be compared with a clock.
    /// </summary>
    public string timeExpire = "";
    public string timeStart = "";
    public bool IsEventPause;

    /// <summary>The first version of the program that runs it.</summary>
    public int fromVersion;

    public List<int> excludeVersion = [];
}
