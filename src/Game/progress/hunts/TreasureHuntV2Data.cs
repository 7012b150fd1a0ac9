using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The isles where drones look for treasure. Each place has a new one every day, unless drones are still there.</summary>
public sealed partial class TreasureHuntV2Data : IResetOnNewDay, IHasDates
{
    /// <summary>In the order of their places. A place whose isle is done stays empty until the day turns.</summary>
    public List<TreasureLandV2Data> TreasureLandDatas = [];

    /// <summary>0 until the hunt is open to the player.</summary>
    public int NumberOfRefreshes;

    /// <summary>Places that the player has had already.</summary>
    public int NumberOfUnlockedSlots;

    /// <summary>Some isles have not been seen yet.</summary>
    public bool HasNews;

    private static List<TreasureHuntV2SlotRuleData> Places => GameInformation.instance.treasureHuntV2Data.ListSlotRules;

    private static int Level => DataManager.Instance.playerData.level;

    /// <summary>Of the player, for one more isle; null when there are no more.</summary>
    public static int? NextHuntingSlotUnlockLevel => Places.Find(place => place.RequiredLevel > Level)?.RequiredLevel;

    public static bool IsFeatureUnlocked => StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Treasure_hunt);

    private bool HasNewPlace => Places.Count(IsOpen) > NumberOfUnlockedSlots;

    /// <summary>When the next drones come home; null while none are away.</summary>
    public DateTime? Next => TreasureLandDatas.Where(static land => land.IsHunting).Min(static land => (DateTime?)land.TimeEnd);

    public bool IsHunting(PetDetail drone)
    {
        foreach (var land in TreasureLandDatas)
        {
            foreach (var away in land.Drones)
            {
                if (away.ID == drone.id && away.ID != "" && land.IsHunting)
                    return true;
            }
        }
        return false;
    }

    public void Initialize()
    {
        DataManager.Instance.treasureHuntData.HandOver();
        CheckAndRefreshTreasureHuntIfNeeded();
    }

    public void ResetOnNewDay()
    {
        if (IsFeatureUnlocked)
            RefreshNewTreasureLands();
    }

    /// <summary>The first isles when the hunt opens to the player, one more when his level opens a place.</summary>
    public void CheckAndRefreshTreasureHuntIfNeeded()
    {
        if (!IsFeatureUnlocked)
            return;
        if (NumberOfRefreshes == 0)
            RefreshNewTreasureLands();
        else if (HasNewPlace)
            AppendTreasureHuntSlots();
    }

    public void CheckAndFixDateTimeBug() => TreasureLandDatas.ForEach(land => land.CheckAndFixDateTimeBug());

    /// <summary>New isles for all places but those where drones are, or something waits.</summary>
    public void RefreshNewTreasureLands()
    {
        int away = TreasureLandDatas.Count(land => land.IsHunting), unused = TreasureLandDatas.Count(land => land.State == TreasureLandV2State.ReadyToHunt);
        TreasureLandDatas.RemoveAll(land => !land.IsHunting && !land.IsOver);
        TreasureLandDatas.ForEach(land => land.AutoRefreshMarker = true);
        FillPlaces(Places.Where(IsOpen));
        NumberOfRefreshes++;
        if (NumberOfRefreshes == 1)
            ApplicationManager.LogEvent("treasure_hunt_unlocked", ("day_active", DataManager.Instance.playerData.DayActiveCount), ("session_count", DataManager.Instance.playerData.sessionCount));
        ApplicationManager.LogEvent("treasure_hunt_renew", ("treasure_hunt_number_of_hunt_in_progress", away), ("treasure_hunt_number_of_hunt_not_started", unused));
        CountPlaces();
    }

    /// <summary>The isle is done: it goes, or a new one of today comes in its place.</summary>
    private void Leave(TreasureLandV2Data land)
    {
        int i = TreasureLandDatas.IndexOf(land);
        if (land.AutoRefreshMarker && Places.Find(place => place.Slot - 1 == land.LandID) is { } place)
            TreasureLandDatas[i] = Discover(place);
        else
            TreasureLandDatas.RemoveAt(i);
    }

    private void AppendTreasureHuntSlots()
    {
        FillPlaces(Places.Where(IsOpen).Skip(NumberOfUnlockedSlots));
        CountPlaces();
    }

    private void FillPlaces(IEnumerable<TreasureHuntV2SlotRuleData> places)
    {
        foreach (var place in places)
        {
            if (!TreasureLandDatas.Exists(land => land.LandID == place.Slot - 1))
                TreasureLandDatas.Add(Discover(place));
        }
        TreasureLandDatas.Sort((one, other) => one.LandID.CompareTo(other.LandID));
    }

    private void CountPlaces()
    {
        if (HasNewPlace)
        {
            NumberOfUnlockedSlots = Places.Count(IsOpen);
            ApplicationManager.LogEvent("treasure_hunt_slot_unlock", ("treasure_hunt_slot_id", NumberOfUnlockedSlots));
        }
        HasNews = true;
        ApplicationManager.enableSave = true;
    }

    private static bool IsOpen(TreasureHuntV2SlotRuleData place) => place.RequiredLevel <= Level;

    /// <summary>Each difficulty of the place is as likely as the others. No isle lies there twice, as long as there are others.</summary>
    private TreasureLandV2Data Discover(TreasureHuntV2SlotRuleData place)
    {
        var difficulty = World.Current.Random.Pick(place.ListPossibleDifficulities);
        var isles = GameInformation.instance.treasureHuntV2Data.ListLocations.FindAll(location => location.Difficulty == difficulty);
        var others = isles.FindAll(location => !TreasureLandDatas.Exists(land => land.LocationID == location.ID));
        return new(place.Slot - 1, World.Current.Random.Pick(others.Count > 0 ? others : isles));
    }
}
