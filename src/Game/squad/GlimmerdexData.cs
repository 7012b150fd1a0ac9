namespace Cindertide.Game;

/// <summary>Which drone types there are, and which the player has ever owned.</summary>
public partial class GlimmerdexData
{
    private const int SmallestHighestRarity = 5;

    public bool IsDirty;
    public List<IPetInfo.PetType> globalGlimmerdexInfo = [];

    /// <summary>In order of first gain, each once.</summary>
    public List<IPetInfo.PetType> myGlimmerdex = [];

    /// <summary>Entry i holds the drones of rarity i + 1.</summary>
    private List<DODroneRarity> _listRarity = [];

    /// <summary>Food has no page in the book.</summary>
    public int CollectedCount => myGlimmerdex?.Count(type => type < IPetInfo.PetType.PetFoodExp) ?? 0;

    public List<DODroneRarity> ListDroneRarity => _listRarity;

    /// <summary>A new player.</summary>
    public void InitData()
    {
        myGlimmerdex = [];
        globalGlimmerdexInfo = [.. DOListPet.Instance.ListPetData.Where(info => info.canAddGlobalGlimmerdex).Select(info => info.petType)];
        CheckForNewPet();
    }

    /// <summary>Brings the lists in line with the catalogue.</summary>
    public void CheckForNewPet()
    {
        myGlimmerdex ??= [];
        _listRarity ??= [];
        AddDroneRarityUpto(SmallestHighestRarity);
        foreach (var info in DOListPet.Instance.ListPetData)
        {
            if (info.canAddGlobalGlimmerdex && !globalGlimmerdexInfo.Contains(info.petType))
            {
                globalGlimmerdexInfo.Add(info.petType);
                globalGlimmerdexInfo.Sort();
            }
            if (info.rarityValue > _listRarity.Count)
                AddDroneRarityUpto(info.rarityValue);
            var group = _listRarity[info.rarityValue - 1].listPetId;
            if (group.Contains(info.petType))
                continue;
            foreach (var rarity in _listRarity)
                rarity.listPetId.Remove(info.petType);
            group.Add(info.petType);
        }
    }

    public void AddDroneRarityUpto(int rarityValue)
    {
        while (_listRarity.Count < rarityValue)
            _listRarity.Add(new() { baseEvolution = _listRarity.Count + 1 });
        IsDirty = true;
    }

    public void AddToMyGlimmerDex(IPetInfo.PetType petType)
    {
        myGlimmerdex ??= [];
        if (!myGlimmerdex.Contains(petType))
        {
            myGlimmerdex.Add(petType);
            DataManager.Instance.achievementData.SetValueToAchievement(AchievementValueType.GlimmerDex, CollectedCount);
        }
        IsDirty = true;
    }

    public void SetNewMyGlimmerDex(List<IPetInfo.PetType> types)
    {
        myGlimmerdex = types ?? [];
        DataManager.Instance.achievementData.SetValueToAchievement(AchievementValueType.GlimmerDex, CollectedCount);
        IsDirty = true;
    }

    /// <summary>The player signed out. What still flies with them stays collected.</summary>
    public void ResetMyGlimmerDex()
    {
        myGlimmerdex = [.. DataManager.Instance.petData.listPetDetail.Select(drone => drone.petType).Distinct()];
        IsDirty = true;
    }

    public void ResetDirty() => IsDirty = false;
}
