/*
 * Keeps the squads of the expedition: places, swaps and discards ships and drones, brings lost
 * units back and answers what is free or missing. A squad stores its ship's type and its drones'
 * uIds, while a unit's loss and availability stand in its own ExpeditionData. The assign methods
 * look for an empty place and otherwise hand over to the replace methods, which move a turn
 * counter on. Squad changes answer through a callback; ship replacements, discards and repairs
 * also dispatch RefreshExpedition. Discards save at once, the other changes do not save here.
 */
namespace Cindertide.Game;

// The three squads of the expedition. Units lost in its battles must be repaired, or wait.
public static partial class DataHelper
{
    /// <summary>Told whenever somebody was mended or has changed his place.</summary>
    public const string RefreshExpedition = "REFRESH_EXPEDITION";

    private const int ExpeditionSquads = 3;
    private const int RepairedHP = 3;

    /// <summary>Brings back the units whose wait is over, also those that have lost their place meanwhile.</summary>
    public static void RefreshSquadStatus(EventExpeditionData data)
    {
        if (data == null)
            return;
        var now = DateTimeHelper.Instance.GetTimeNow();
        foreach (var unit in EventExpeditionData.Units)
            Revive(unit.State, now);
    }

    /// <summary>
    /// Puts a ship into a squad: into the given one, else into the first without a ship, else it takes turns in replacing one.
    /// Index -1 leaves the choice.
    /// </summary>
    public static void AssignMount(EventExpeditionData data, MountDetail _mount, int _forceToIndex, Action<bool, string>? callback)
    {
        if (data == null || _mount is not { hasSummoned: true })
        {
            callback?.Invoke(false, "error");
            return;
        }
        // Refused even when the forced index is the ship's own squad; moving between squads is
        // left to SwapMount.
        if (data.listSquadInterchange?.Exists(squad => squad.mountDetail == _mount) ?? false)
        {
            callback?.Invoke(false, "duplicate mount");
            return;
        }
        // Waits are settled before IsDie is asked, or a ship whose NextRepair has passed would
        // still be refused. Its own record is looked at separately, so the answer does not hang on
        // its being among Units.
        RefreshSquadStatus(data);
        Revive(_mount.ExpeditionData, DateTimeHelper.Instance.GetTimeNow());
        if (_mount.ExpeditionData is { IsDie: true })
        {
            callback?.Invoke(false, "mount die!");
            return;
        }
        // Fills the list first; on an empty one a forced index would fail and the modulo below
        // would divide by zero.
        var squads = Squads(data);
        var free = _forceToIndex == -1 ? squads.Find(squad => squad.mountDetail == null) : null;
        if (free != null)
        {
            _mount.ExpeditionData ??= new();
            free.mountType = _mount.mountType;
            callback?.Invoke(true, "sucess");
            return;
        }
        // With three squads taken, counter 4 gives 4 % 3 = 1, the second squad; ReplaceMountAt
        // raises the counter, so the next ship goes to the third. Forced replacements move the
        // turn on too.
        ReplaceMountAt(data, _mount, _forceToIndex != -1 ? _forceToIndex : EventExpeditionData.ShipCounterIndex % squads.Count, callback);
    }

    /// <summary>
    /// The ship must be summoned and in no squad: AssignMount checks that, this method does not.
    /// Nor does it fill up the list, so an index outside it ends in the error callback.
    /// </summary>
    public static void ReplaceMountAt(EventExpeditionData data, MountDetail _mount, int _index, Action<bool, string>? callback)
    {
        if (SquadAt(data, _index) is not { } squad)
        {
            callback?.Invoke(false, "error");
            return;
        }
        // The former ship is released while the squad still names it, before mountType is
        // overwritten.
        SetFree(squad.mountDetail?.ExpeditionData);
        EventExpeditionData.ShipCounterIndex++;
        squad.mountType = _mount.mountType;
        _mount.ExpeditionData ??= new();
        EventSystemServiceStatic.DispatchAll(RefreshExpedition);
        callback?.Invoke(true, "success");
    }

    /// <summary>Both squads must have a ship.</summary>
    public static void SwapMount(EventExpeditionData data, MountDetail _mount, int indexToSwap, Action<bool, string>? callback)
    {
        if (data == null)
        {
            callback?.Invoke(false, "data is empty!");
            return;
        }
        // A ship that flies nowhere gives -1, which SquadAt turns into null below.
        int index = Squads(data).FindIndex(squad => squad.mountType == _mount.mountType);
        if (index == indexToSwap)
        {
            callback?.Invoke(false, "same index do not swap!");
            return;
        }
        // Both ends are checked before anything is written, so a refused swap changes neither
        // ship. The drones stay with their squads.
        if (SquadAt(data, index) is not { mountDetail: not null } from || SquadAt(data, indexToSwap) is not { mountDetail: not null } to)
        {
            callback?.Invoke(false, "slot are empty!!!");
            return;
        }
        (from.mountType, to.mountType) = (to.mountType, from.mountType);
        callback?.Invoke(true, "success");
    }

    public static void DiscardMount(EventExpeditionData data, MountDetail _mount, Action<bool, string>? callback)
    {
        // The ship is set available even when no squad holds it and the callback answers with an
        // error.
        if (data != null)
            SetFree(_mount.ExpeditionData);
        var squad = data?.listSquadInterchange?.Find(squad => squad.mountDetail == _mount);
        if (squad != null)
            squad.mountType = IMountInfo.MountType.None;
        FinishDiscard(squad != null, callback);
    }

    /// <summary>As for ships; every squad has a left and a right place. A lost drone may be assigned.</summary>
    public static void AssignDrone(EventExpeditionData data, PetDetail _pet, int _forceToIndex, bool _forceLeft, Action<bool, string>? callback)
    {
        if (data == null)
        {
            callback?.Invoke(false, "error");
            return;
        }
        if (FindDrone(data, _pet).squad != null)
        {
            callback?.Invoke(false, "duplicate mount");
            return;
        }
        RefreshSquadStatus(data);
        var squads = Squads(data);
        if (_forceToIndex != -1)
        {
            ReplaceDroneAt(data, _pet, _forceToIndex, _forceLeft, callback);
            return;
        }
        var free = squads.Find(squad => squad.leftPet == null || squad.rightPet == null);
        if (free != null)
        {
            SetDrone(free, free.leftPet == null, _pet.uId);
            _pet.ExpeditionData ??= new();
            callback?.Invoke(true, "success");
            return;
        }
        // The counter runs through places, two to a squad: 3 gives squad 3 / 2 = 1 and, being odd,
        // its right place; 6 gives 3 % 3 = 0, the left place of the first squad again.
        int turn = EventExpeditionData.DroneCounterIndex;
        ReplaceDroneAt(data, _pet, turn / 2 % squads.Count, turn % 2 == 0, callback);
    }

    /// <summary>
    /// Does not ask whether the drone already has a place; AssignDrone does so before it comes
    /// here.
    /// </summary>
    public static void ReplaceDroneAt(EventExpeditionData data, PetDetail _pet, int _index, bool _isLeft, Action<bool, string>? callback)
    {
        if (SquadAt(data, _index) is not { } squad)
        {
            callback?.Invoke(false, "error");
            return;
        }
        // SetDrone writes only the uId, so the former drone's Status is released here, while the
        // squad still names it.
        SetFree((_isLeft ? squad.leftPet : squad.rightPet)?.ExpeditionData);
        EventExpeditionData.DroneCounterIndex++;
        SetDrone(squad, _isLeft, _pet.uId);
        _pet.ExpeditionData ??= new();
        callback?.Invoke(true, "success");
    }

    /// <summary>Onto an empty place the drone simply moves.</summary>
    public static void SwapDrone(EventExpeditionData data, PetDetail _pet, int _indexToSwap, bool _isLeft, Action<bool, string>? callback)
    {
        var (from, isFromLeft) = FindDrone(data, _pet);
        var to = SquadAt(data, _indexToSwap);
        if (from == null || to == null)
        {
            callback?.Invoke(false, "error");
            return;
        }
        if (from == to && isFromLeft == _isLeft)
        {
            callback?.Invoke(false, "same index do not swap!");
            return;
        }
        // The start place takes the target's uId first, because the next step overwrites it. This
        // also holds within one squad: A left and B right becomes B and B, then B and A.
        SetDrone(from, isFromLeft, _isLeft ? to.leftPetuID : to.rightPetuID);
        SetDrone(to, _isLeft, _pet.uId);
        callback?.Invoke(true, "success");
    }

    public static void DiscardDrone(EventExpeditionData data, PetDetail _pet, Action<bool, string>? callback)
    {
        var (squad, isLeft) = FindDrone(data, _pet);
        if (squad != null)
        {
            SetFree(_pet.ExpeditionData);
            SetDrone(squad, isLeft, null);
        }
        FinishDiscard(squad != null, callback);
    }

    /// <summary>Brings a lost ship back. The caller has charged the price, if there was one.</summary>
    public static void Repair(MountDetail _data, PriceInfo priceInfo)
    {
        // Screens are told of the repair and show its points.
        if (IsLost(_data?.ExpeditionData))
            _data!.ExpeditionData.RemainHP = RepairedHP;
        // Must come after the points are set: it clears IsDie, and the test above would then fail.
        Repair(_data?.ExpeditionData, $"{_data?.mountType}", priceInfo);
    }

    public static void Repair(PetDetail? _data, PriceInfo priceInfo) => Repair(_data?.ExpeditionData, $"{_data?.petType}", priceInfo);

    /// <summary>With <paramref name="isCountCanFill"/> only when a squad needs one.</summary>
    public static bool IsAnyFreeMount(bool isCountCanFill)
    {
        var data = DataManager.Instance.eventExpeditionaryData;
        // A squad wants a ship when it has none or its ship is lost. Without expedition data no
        // squad wants one.
        if (isCountCanFill && !(data?.listSquadInterchange?.Exists(squad => squad.mountDetail is not { } ship || IsLost(ship.ExpeditionData)) ?? false))
            return false;
        return DataManager.Instance.mountData.listMountDetail.Exists(ship => ship.hasSummoned
            && IsFree(ship.ExpeditionData, data?.listSquadInterchange?.Exists(squad => squad.mountDetail == ship) ?? false));
    }

    public static bool IsAnyFreeDrone(bool isCountCanFill)
    {
        var data = DataManager.Instance.eventExpeditionaryData;
        // Places count only in squads whose ship is present and not lost; a gap beside a missing
        // ship asks for no drone.
        if (isCountCanFill && !(data?.listSquadInterchange?.Exists(squad => squad.mountDetail is { } ship && !IsLost(ship.ExpeditionData)
            && (NeedsDrone(squad.leftPet) || NeedsDrone(squad.rightPet))) ?? false))
            return false;
        return DataManager.Instance.petData.listPetDetail.Exists(pet => IsFree(pet.ExpeditionData, FindDrone(data!, pet).squad != null));

        static bool NeedsDrone(PetDetail? pet) => pet == null || IsLost(pet.ExpeditionData);
    }

    /// <summary>A squad lacks something that the player could put there.</summary>
    public static bool IsSquadNotFilled(EventExpeditionData data) =>
        (data?.listSquadInterchange?.Exists(squad => !IsComplete(squad)) ?? false) && (IsAnyFreeMount(true) || IsAnyFreeDrone(true));

    public static int GetTotalStar(EventExpeditionData data) => data?.listStarData?.Sum(star => star.CountTotalStar()) ?? 0;

    public static int GetMapStar(EventExpeditionData data, int mapIndex) => data?.listStarData?.ElementAtOrDefault(mapIndex)?.CountTotalStar() ?? 0;

    public static float GetMapProgress(EventExpeditionData data, int mapIndex) => data?.listStarData?.ElementAtOrDefault(mapIndex)?.MapProgress ?? 0;

    /// <summary>What can be bought on the way after that map.</summary>
    public static List<ExpeditionPurchaseNodeTracker> GetNodePurchaseTracker(EventExpeditionData data, int mapId) =>
        data?.NodePurchaseTracker?.FindAll(tracker => tracker.MapId == mapId) ?? [];

    /// <summary>All that lie before it on its map are bought.</summary>
    public static bool IsPreviousNodePurchased(EventExpeditionData data, int mapId, int nodeId) =>
        GetNodePurchaseTracker(data, mapId).TrueForAll(node => node.Node >= nodeId || node.Status == MetaEvent_RoadGiftData.STATUS.PURCHASED);

    /// <summary>
    /// Locks the nodes of maps whose chest is not claimed, bought ones included, and opens the next
    /// node on the others. With node 1 PURCHASED and 2 and 3 LOCKED, 2 becomes AVAILABLE, while 3
    /// stays locked because 2 is not bought yet.
    /// </summary>
    public static void ResetNodeStatus(EventExpeditionData data)
    {
        foreach (var node in data?.NodePurchaseTracker ?? [])
        {
            if (!data!.claimedChestIndex.Contains(node.MapId))
                node.Status = MetaEvent_RoadGiftData.STATUS.LOCKED;
            else if (node.Status == MetaEvent_RoadGiftData.STATUS.LOCKED && IsPreviousNodePurchased(data, node.MapId, node.Node))
                node.Status = MetaEvent_RoadGiftData.STATUS.AVAILABLE;
        }
    }

    /// <summary>
    /// Returns the list of the data itself, created if absent and filled up with empty squads to
    /// three. A longer list is not cut.
    /// </summary>
    private static List<ExpeditionSquadData> Squads(EventExpeditionData data)
    {
        var squads = data.listSquadInterchange ??= [];
        while (squads.Count < ExpeditionSquads)
            squads.Add(new());
        return squads;
    }

    /// <summary>
    /// Null for an index outside the list, so the -1 of FindIndex can be passed on unchecked.
    /// Unlike Squads it creates nothing.
    /// </summary>
    private static ExpeditionSquadData? SquadAt(EventExpeditionData data, int index) =>
        index < 0 ? null : data?.listSquadInterchange?.ElementAtOrDefault(index);

    private static (ExpeditionSquadData? squad, bool isLeft) FindDrone(EventExpeditionData data, PetDetail pet)
    {
        var squad = data?.listSquadInterchange?.Find(squad => squad.leftPetuID == pet.uId || squad.rightPetuID == pet.uId);
        return (squad, squad?.leftPetuID == pet.uId);
    }

    private static void SetDrone(ExpeditionSquadData squad, bool isLeft, string? uId)
    {
        if (isLeft)
            squad.leftPetuID = uId;
        else
            squad.rightPetuID = uId;
    }

    /// <summary>
    /// A unit without ExpeditionData does not count as lost here.
    /// </summary>
    private static bool IsComplete(ExpeditionSquadData squad) =>
        squad.mountType != IMountInfo.MountType.None && !string.IsNullOrEmpty(squad.leftPetuID) && !string.IsNullOrEmpty(squad.rightPetuID)
        && !IsLost(squad.mountDetail?.ExpeditionData) && !IsLost(squad.leftPet?.ExpeditionData) && !IsLost(squad.rightPet?.ExpeditionData);

    /// <summary>
    /// Reads the flag alone: a unit whose NextRepair has passed counts as lost until Revive clears
    /// it.
    /// </summary>
    private static bool IsLost(UnitExpeditionData? unit) => unit is { IsDie: true };

    /// <summary>
    /// A unit without a record is free whatever isInUse says, since &amp;&amp; binds before ||. The
    /// assign and replace methods create the record when they place a unit.
    /// </summary>
    private static bool IsFree(UnitExpeditionData unit, bool isInUse) =>
        unit == null || unit is { Status: UnitExpeditionData.STATUS.AVAILABLE, IsDie: false } && !isInUse;

    /// <summary>
    /// Leaves IsDie and NextRepair alone, so a lost unit taken out of its squad stays lost until
    /// repaired or its wait is over.
    /// </summary>
    private static void SetFree(UnitExpeditionData? unit)
    {
        if (unit != null)
            unit.Status = UnitExpeditionData.STATUS.AVAILABLE;
    }

    /// <summary>
    /// The last moment counts: with NextRepair at 12:00 the unit is back at 12:00 sharp. TimeRepair
    /// and RemainHP stay as they are.
    /// </summary>
    private static void Revive(UnitExpeditionData? unit, DateTime now)
    {
        if (unit is { IsDie: true } && unit.NextRepair <= now)
            unit.IsDie = false;
    }

    private static void FinishDiscard(bool isDiscarded, Action<bool, string>? callback)
    {
        // Only a discard that found its squad is announced and saved; the callback runs after
        // both.
        if (isDiscarded)
        {
            EventSystemServiceStatic.DispatchAll(RefreshExpedition);
            DataManager.Save(true, false);
        }
        callback?.Invoke(isDiscarded, isDiscarded ? "success" : "error");
    }

    private static void Repair(UnitExpeditionData? unit, string name, PriceInfo price)
    {
        // A unit that is not lost is passed over without count or event, so a second call for the
        // same loss changes nothing.
        if (!IsLost(unit))
            return;
        unit!.IsDie = false;
        unit.NextRepair = DateTime.MinValue;
        unit.TimeRepair++;
        if (price == null)
            ApplicationManager.LogEvent("event_repair", ("event_id", "expedition"), ("id", name));
        else
            ApplicationManager.LogEvent("event_repair", ("event_id", "expedition"), ("id", name), ("currency", price.currency.ToString()), ("price", price.price));
        EventSystemServiceStatic.DispatchAll(RefreshExpedition);
    }
}
