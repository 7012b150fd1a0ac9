namespace Cindertide.Game;

/// <summary>The player's drones, their shards and slots, and the two that fly with the ship.</summary>
public partial class PetData
{
    public bool IsDirty;

    /// <summary>Drone types whose first battle was reported.</summary>
    public int CountTrackedNewDrones = 1;

    private List<TrackingNewPet> _listTrackingNewDrones = [];
    private List<PetShard> _petShards = [];

    /// <summary>In order of gain.</summary>
    public List<PetDetail> listPetDetail = [];

    public BasicSlotInfo basicSlotPetInfo = new();
    public int countTimeExtendSlotPet;

    /// <summary>The next drone gets this number as its id.</summary>
    public int currentIdCreated;

    /// <summary>"-1" for an empty side.</summary>
    public string petOnLeftId = "-1";

    public string petOnRightId = "-1";

    /// <summary>The squad's drones, or borrowed ones during a demo battle.</summary>
    [NotSaved] private PetDetail _currentPetOnLeftDetail;

    [NotSaved] private PetDetail _currentPetOnRightDetail;

    public List<PetShard> petShards => _petShards ??= [];

    public PetDetail currentPetOnLeftDetail
    {
        get => petOnLeftId == "-1" ? _currentPetOnLeftDetail : _currentPetOnLeftDetail ??= GetPetDetail(petOnLeftId);
        set
        {
            _currentPetOnLeftDetail = value;
            petOnLeftId = value?.id ?? "-1";
        }
    }

    public PetDetail currentPetOnRightDetail
    {
        get => petOnRightId == "-1" ? _currentPetOnRightDetail : _currentPetOnRightDetail ??= GetPetDetail(petOnRightId);
        set
        {
            _currentPetOnRightDetail = value;
            petOnRightId = value?.id ?? "-1";
        }
    }

    public void InitData()
    {
    }

    public PetDetail GetPetDetail(string id) => listPetDetail?.Find(pet => pet.id == id);

    public PetDetail GetPetDetailByUID(string uId) => listPetDetail?.Find(pet => pet.uId == uId);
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

/// <summary>Which drone types there are, and which the player has ever owned.</summary>
public partial class GlimmerdexData
{
    public bool IsDirty;
    public List<IPetInfo.PetType> globalGlimmerdexInfo = [];

    /// <summary>In order of first gain, each once.</summary>
    public List<IPetInfo.PetType> myGlimmerdex = [];

    /// <summary>Entry i holds the drones of rarity i + 1.</summary>
    private List<DODroneRarity> _listRarity = [];

    public List<DODroneRarity> ListDroneRarity => _listRarity;

    public void InitData()
    {
    }
}
