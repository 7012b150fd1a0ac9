using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's drones, their shards and slots, and the two that fly with the ship.</summary>
public partial class PetData
{
    public bool IsDirty;

    /// <summary>Drone types whose first battle was reported.</summary>
    public int CountTrackedNewDrones = 1;

    private List<TrackingNewPet> _listTrackingNewDrones = [];
    private List<PetShard> _petShards = [];

    /// <summary>See <see cref="UnknownDesigns"/>.</summary>
    private List<PetDetail> unknownDrones = [];

    /// <summary>In order of gain.</summary>
    public List<PetDetail> listPetDetail = [];

    public BasicSlotInfo basicSlotPetInfo = new();
    public int countTimeExtendSlotPet;

    /// <summary>The next drone gets this number as its id.</summary>
    public int currentIdCreated;

    /// <summary>"-1" for an empty side.</summary>
    public string petOnLeftId = NoPet;

    public string petOnRightId = NoPet;

    /// <summary>The squad's drones, or borrowed ones during a demo battle.</summary>
    [NotSaved] private PetDetail? _currentPetOnLeftDetail;

    [NotSaved] private PetDetail? _currentPetOnRightDetail;

    /// <summary>Who flies there was lent for a battle; nobody, if it was lent empty.</summary>
    [NotSaved] private bool isLeftLent, isRightLent;

    public PetData()
    {
    }

    /// <summary>Drones that come from another device.</summary>
    public PetData(WSPetData data)
    {
        foreach (var pet in data.listPetDetail!)
        {
            listPetDetail.Add(new(pet, isNew: false));
            DataManager.Instance.glimmerdexData.AddToMyGlimmerDex(pet.petType);
        }
        petOnLeftId = data.petOnLeftId ?? NoPet;
        petOnRightId = data.petOnRightId ?? NoPet;
        _petShards = data.petShards;
        basicSlotPetInfo = data.basicSlotPetInfo ?? FirstSlots();
        countTimeExtendSlotPet = data.countTimeExtendSlotPet;
        FindNextId();
        LogPetBalance();
        IsDirty = true;
    }

    public List<PetShard> petShards => _petShards ??= [];

    /// <summary>Drone types that were ever in the squad. The first one is known from the start.</summary>
    public List<TrackingNewPet> ListTrackingNewDrones =>
        _listTrackingNewDrones is { Count: > 0 } ? _listTrackingNewDrones : _listTrackingNewDrones = [new(IPetInfo.PetType.Pet_12, true)];

    public int totalPetNotUsed => listPetDetail?.Count ?? 0;

    /// <summary>With those of the VIP level.</summary>
    public int limitPetSlot => basicSlotPetInfo.currentSlot + VipData.Bonus.inventoryLimitBonus;

    /// <summary>Below zero for a player with too many drones.</summary>
    public int totalPetSlotsEmpty => limitPetSlot - totalPetNotUsed;

    /// <summary>A new player.</summary>
    public void InitData()
    {
        listPetDetail = [];
        petOnLeftId = petOnRightId = NoPet;
        currentIdCreated = countTimeExtendSlotPet = 0;
        basicSlotPetInfo = FirstSlots();
        IsDirty = true;
    }

    /// <summary>Brings a loaded save in line with the tables.</summary>
    public void ValidateData()
    {
        var slots = GameInformation.instance.extendSlotPetInfo;
        basicSlotPetInfo?.Init(slots[Math.Clamp(countTimeExtendSlotPet, 0, slots.Count - 1)]);
        listPetDetail ??= [];
        UnknownDesigns.Sort(listPetDetail, unknownDrones, pet => pet.KnownInfo != null);
        foreach (var pet in listPetDetail)
        {
            if (string.IsNullOrEmpty(pet.uId))
                pet.uId = PetDetail.NewUId();
            if (pet.ExpeditionData is { IsDie: true } state && DateTimeHelper.Instance.GetTimeNow() >= state.NextRepair)
            {
                state.IsDie = false;
                state.NextRepair = DateTime.MinValue;
                state.TimeRepair++;
            }
            pet.ValidateData();
        }
        FindNextId();
        LogPetBalance();
    }

    public void LogPetBalance() => TallyHiveController.Instance.SetProperty("balance_drone", totalPetNotUsed);

    /// <summary>A drone that is not in the collection yet.</summary>
    public PetDetail CreateNewPet(IPetInfo.PetType petType, int levelEvolution)
    {
        IsDirty = true;
        return new(petType, NextId, levelEvolution, isNew: true);
    }

    /// <summary>With -1 for one star. Food comes full-grown: what it has learnt is what it is worth.</summary>
    public PetDetail AddNewPet(IPetInfo.PetType petType, int levelEvolution)
    {
        var pet = CreateNewPet(petType, levelEvolution);
        if (pet.IsFood)
            pet.level = pet.levelEvolution * 10;
        pet.LearnMissingSkills();
        Keep(pet);
        return pet;
    }

    /// <summary>Has at least the stars of its kind. Null for a drone that is not in the game.</summary>
    public PetDetail? AddNewPetCheckNull(IPetInfo.PetType petType, int levelEvolution, int level)
    {
        IsDirty = true;
        if (DOListPet.Instance.GetPetInfo(petType) is not { } info)
            return null;
        var pet = AddNewPet(petType, Math.Max(levelEvolution, info.rarityValue));
        pet.level = Math.Clamp(level, 1, pet.levelEvolution * 10);
        return pet;
    }

    /// <summary>Takes in a drone that was made elsewhere.</summary>
    public void AddNewPet(PetDetail petDetail, ResourceLogParams? resourceLog)
    {
        petDetail.id = NextId;
        petDetail.uId = PetDetail.NewUId();
        foreach (var skill in petDetail.passiveSkills)
            skill.petID = petDetail.id;
        Keep(petDetail);
        if (resourceLog != null)
        {
            TallyHiveController.Instance.LogResourcesEarn("drone", "drone", 1, petDetail.petType.ToString(), resourceLog.placement,
                resourceLog.placementDetail, resourceLog.reason);
        }
    }

    public PetDetail? GetPetDetail(string id) => listPetDetail?.Find(pet => pet.id == id);

    public PetDetail? GetPetDetailByUID(string uId) => listPetDetail?.Find(pet => pet.uId == uId);

    /// <summary>The squad's sides are not looked at.</summary>
    public void RemovePet(PetDetail petDetail)
    {
        if (listPetDetail is not { Count: > 0 })
            World.Current.Log.Error("Empty!");
        else if (!listPetDetail.Contains(petDetail))
            World.Current.Log.Error("No such pet, nothing to remove!");
        else if (petDetail.isLocked)
            World.Current.Log.Error("The pet is locked");
        else
        {
            listPetDetail.Remove(petDetail);
            IsDirty = true;
        }
    }

    public bool HasAnyNewPet() => listPetDetail?.Exists(pet => pet.isNew) ?? false;

    /// <summary>Those that are complete first. None of a drone that is not in the game.</summary>
    public List<PetShard> ShardsToUse =>
    [
        .. petShards.Where(shard => shard.quantity > 0 && DOListPet.Instance.GetPetInfoForDataCheck(shard.petType) is { rarityValue: > 0 })
            .OrderByDescending(shard => shard.quantity >= IPetInfo.Of(shard.petType).shardRequired).ThenBy(shard => shard.petType),
    ];

    /// <summary>How many drones could be made now.</summary>
    public int DronesToMake => ShardsToUse.Count(shard => Summon(IPetInfo.Of(shard.petType)).Missing == null);

    /// <summary>The shards of some drone are complete, and there is gold to build it.</summary>
    public bool HasCanCraftPet() => DronesToMake > 0;

    /// <summary>A drone of the squad that can have its next star now; null without one.</summary>
    public PetDetail? DroneToMerge => new[] { currentPetOnLeftDetail, currentPetOnRightDetail }.FirstOrDefault(CanMerge);

    /// <summary>Its levels are full, enough others are free to be given for it, and the gold is there.</summary>
    public bool CanMerge(PetDetail? drone) => drone != null && CanEvolve(drone.levelEvolution, drone.level)
        && drone.NextStar([.. listPetDetail.Where(other => other != drone && other.IsFree && other.levelEvolution == drone.levelEvolution).Take(PetsSacrificeNeedToEvolve(drone.levelEvolution))])
            is { IsOpen: true, Missing: null };

    /// <summary>A battle is on, and a drone is left that a booster could bring.</summary>
    public bool CanSpawnBoosterDropDrone() => GamePlayManager.instance?.GetCanSpawnPetDetail() != null;

    private static BasicSlotInfo FirstSlots()
    {
        var slots = new BasicSlotInfo();
        slots.Init(GameInformation.instance.extendSlotPetInfo[0]);
        return slots;
    }

    private string NextId => currentIdCreated.ToString(CultureInfo.InvariantCulture);

    private void Keep(PetDetail pet)
    {
        (listPetDetail ??= []).Add(pet);
        currentIdCreated++;
        DataManager.Instance.glimmerdexData.AddToMyGlimmerDex(pet.petType);
        LogPetBalance();
        IsDirty = true;
        ApplicationManager.enableSave = true;
    }

    /// <summary>Drones from elsewhere bring their ids along; a new drone must not get one of them.</summary>
    private void FindNextId()
    {
        foreach (var pet in listPetDetail.Concat(unknownDrones))
        {
            if (int.TryParse(pet.id, NumberStyles.None, CultureInfo.InvariantCulture, out int number) && number >= currentIdCreated)
                currentIdCreated = number + 1;
        }
    }

    public void ResetDirty() => IsDirty = false;
}

public class PetShard
{
    public IPetInfo.PetType petType;
    public int quantity;

    /// <summary>Filled by the list that shows it.</summary>
    public int shardRequired;

    public PetShard()
    {
    }

    public PetShard(IPetInfo.PetType petType, int quantity)
    {
        this.petType = petType;
        this.quantity = quantity;
    }
}

public class TrackingNewPet
{
    private IPetInfo.PetType _type;
    public bool isLogged;

    public TrackingNewPet()
    {
    }

    public TrackingNewPet(IPetInfo.PetType type, bool isLogged)
    {
        _type = type;
        this.isLogged = isLogged;
    }

    public IPetInfo.PetType type => _type;
}
