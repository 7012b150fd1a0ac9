namespace Cindertide.Game;

/// <summary>Who is to be sent to an isle, place by place.</summary>
public sealed class HuntTeam(TreasureLandV2Data land)
{
    private readonly PetDetail?[] drones = new PetDetail?[land.RequirementData.Count];

    public TreasureLandV2Data Land => land;

    public int Count => drones.Length;

    public bool IsComplete => !drones.Contains(null);

    /// <summary>Somebody is there for an empty place.</summary>
    public bool CanGrow => Enumerable.Range(0, Count).Any(place => drones[place] == null && FreeFor(place).Count > 0);

    /// <summary>-1 when all places are taken.</summary>
    public int FirstEmpty => Array.IndexOf(drones, null);

    public PetDetail? this[int place] { get => drones[place]; set => drones[place] = value; }

    /// <summary>Whoever is at home and fits, the best ones first.</summary>
    public List<PetDetail> FreeFor(int place) =>
    [
        .. DataManager.Instance.petData.listPetDetail
            .Where(drone => drone is { isSummoned: true, IsFood: false, IsFree: true } && !drones.Contains(drone) && land.RequirementData[place].IsDroneMeetRequirement(drone))
            .OrderByDescending(drone => drone.levelEvolution).ThenByDescending(drone => drone.level),
    ];

    /// <summary>Takes the weakest who fit, so that the best ones stay for other isles. Gives the places that were filled.</summary>
    public List<int> FillUp()
    {
        List<int> filled = [.. Enumerable.Range(0, Count).Where(place => drones[place] == null).OrderByDescending(place => land.RequirementData[place].IsCompareElement)];
        foreach (int place in filled)
        {
            var free = FreeFor(place);
            // Of equally good ones the most experienced.
            drones[place] = free.Count > 0 && free[^1].levelEvolution < free[0].levelEvolution ? free[^1] : free.FirstOrDefault();
        }
        filled.RemoveAll(place => drones[place] == null);
        return filled;
    }

    /// <summary>Whoever has gone elsewhere since loses the place.</summary>
    public void Renew()
    {
        for (int place = 0; place < Count; place++)
        {
            if (drones[place] is { } drone && !(drone.IsFree && DataManager.Instance.petData.listPetDetail.Contains(drone)))
                drones[place] = null;
        }
    }

    /// <summary>Who is called back keeps the place.</summary>
    public void CallBack()
    {
        List<LightweightDroneInfo> away = [.. land.Drones];
        land.StopHunt();
        for (int place = 0; place < Count && place < away.Count; place++)
            drones[place] = DataManager.Instance.petData.listPetDetail.Find(drone => drone.id == away[place].ID);
        Renew();
    }

    /// <summary>They set out. False when somebody is missing.</summary>
    public bool Send()
    {
        Renew();
        if (!IsComplete || land.State != TreasureLandV2State.ReadyToHunt)
            return false;
        // Nobody is called to look at a new drone that is away.
        Array.ForEach(drones, drone => drone!.isNew = false);
        land.StartHunt([.. drones.Select(drone => new LightweightDroneInfo(drone!))]);
        DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.StartTreasureHunt, 1);
        ApplicationManager.LogEvent("treasure_hunt_begin_hunt", ("treasure_hunt_location_id", land.LocationID), ("player_level", DataManager.Instance.playerData.level));
        ApplicationManager.enableSave = true;
        return true;
    }
}
