using Cindertide.Engine;

namespace Cindertide.Game;

// Who flies in the expedition's squads, and how those who fell come back.
public partial class EventExpeditionData : IDeals
{
    /// <summary>Units that were mended for nothing today.</summary>
    public int adsWatchedRepair;

    public int maxAdsRepairPerDay => EventConfig.maxAdsRepairPerDay;

    /// <summary>One after the other, from the best ship and its two best drones down. Whoever has chosen anybody is left alone.</summary>
    public void AutoAssignSquadIfNot()
    {
        while (listSquadInterchange.Count < MapExpeditionInfo.MAX_SQUAD_TEAM)
            listSquadInterchange.Add(new());
        if (listSquadInterchange.Exists(squad => !squad.IsEmpty))
            return;
        var save = DataManager.Instance;
        Queue<MountDetail> ships = new(save.mountData.listMountDetail.Where(ship => ship.hasSummoned).OrderByDescending(ship => ship.levelEvolution).ThenByDescending(ship => ship.level));
        Queue<PetDetail> drones = new(save.petData.listPetDetail.Where(drone => !drone.IsFood && !string.IsNullOrEmpty(drone.uId))
            .OrderByDescending(drone => drone.levelEvolution).ThenByDescending(drone => drone.level));
        foreach (var squad in listSquadInterchange)
        {
            if (ships.TryDequeue(out var ship))
                (squad.mountType, ship.ExpeditionData) = (ship.mountType, Ready());
            if (drones.TryDequeue(out var left))
                (squad.leftPetuID, left.ExpeditionData) = (left.uId, Ready());
            if (drones.TryDequeue(out var right))
                (squad.rightPetuID, right.ExpeditionData) = (right.uId, Ready());
        }
    }

    public override void CheckAndFixDateTimeBug()
    {
        base.CheckAndFixDateTimeBug();
        foreach (var unit in Units.Select(static unit => unit.State).OfType<UnitExpeditionData>().Where(static unit => unit.NextRepair < DateTime.MaxValue.Date))
            unit.NextRepair = unit.NextRepair.WithinCalendar(EventConfig.TimeAutoRepair);
    }

    public override void ResetOnNewDay()
    {
        base.ResetOnNewDay();
        adsWatchedRepair = 0;
        foreach (var unit in Units)
            unit.State?.TimeRepair = 0;
        DataHelper.ResetNodeStatus(this);
    }

    /// <summary>Brings back who fell: dearer each time on the same day.</summary>
    public Deal Mend(ExpeditionUnit unit)
    {
        var prices = unit.Ship != null ? EventConfig.ListRepairShipPrice : EventConfig.ListRepairDrone;
        var price = prices.Count > 0 ? prices[Math.Clamp(unit.State?.TimeRepair ?? 0, 0, prices.Count - 1)] : new();
        return new("expedition-mend", unit.Id) { Price = price.Things(), Changes = [Flies(unit)], Left = () => unit.IsLost ? 1 : 0, Mark = () => unit.Repair(price), Log = Expedition };
    }

    /// <summary>The same for nothing, a few times a day.</summary>
    public Deal MendFree(ExpeditionUnit unit) => new("expedition-mend-free", unit.Id)
    {
        Changes = [Flies(unit)],
        Left = () => unit.IsLost ? maxAdsRepairPerDay - adsWatchedRepair : 0,
        Mark = () =>
        {
            unit.Repair(new(PriceInfo.Currency.ads, 1));
            adsWatchedRepair++;
        },
        Film = unit.Ship != null ? "expedition_repair_ship" : "expedition_repair_drone",
        Log = Expedition,
    };

    private static ResourceLogParams Expedition => new("expedition", "null", "repair_ship", "null");

    internal static IEnumerable<ExpeditionUnit> Units =>
        DataManager.Instance.mountData.listMountDetail.Select(ship => new ExpeditionUnit(ship)).Concat(DataManager.Instance.petData.listPetDetail.Select(drone => new ExpeditionUnit(drone)));

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.eventExpeditionaryData is { } run
        ?
        [
            .. Units.Where(unit => unit.IsLost).SelectMany(unit => new[] { run.Mend(unit), run.MendFree(unit) }),
            .. run.TokenShop!.All, .. Enumerable.Range(0, run.listMapId.Count).SelectMany(run.GoodsAt),
        ]
        : [];

    /// <summary>Somebody has fallen, and all chests are open.</summary>
    static void IDeals.Prepare()
    {
        DataManager.Instance.mountData.currentMountDetail.ExpeditionData = new() { IsDie = true, NextRepair = DateTime.MaxValue };
        if (DataManager.Instance.eventExpeditionaryData is not { } run)
            return;
        run.Prepare();
        run.claimedChestIndex = [.. Enumerable.Range(0, run.listMapId.Count)];
        DataHelper.ResetNodeStatus(run);
    }

    private static Change Flies(ExpeditionUnit unit) => new("Events/Mend", () => unit.IsLost ? 0 : 1, 1);

    private static UnitExpeditionData Ready() => new() { Status = UnitExpeditionData.STATUS.AVAILABLE };
}

/// <summary>A ship or a drone, as the expedition sees it. Nobody, where a place is free.</summary>
public readonly record struct ExpeditionUnit(MountDetail? Ship, PetDetail? Drone)
{
    public ExpeditionUnit(MountDetail? ship) : this(ship, null)
    {
    }

    public ExpeditionUnit(PetDetail? drone) : this(null, drone)
    {
    }

    public bool IsNobody => Ship == null && Drone == null;

    public UnitExpeditionData? State => Ship?.ExpeditionData ?? Drone?.ExpeditionData;

    public bool IsLost => State is { IsDie: true };

    public bool IsInSquad => Ship?.IsExpeditionInUse ?? Drone?.IsExpeditionInUse ?? false;

    public string Id => Ship?.mountType.ToString() ?? Drone?.uId ?? "";

    public Picture? Picture => Ship?.GetCurrentModelInfo().icon ?? Drone?.GetCurrentModelInfo()?.icon;

    public string Name => Ship?.myInfo.mountName ?? Drone?.myInfo.petName ?? "";

    public void Repair(PriceInfo price)
    {
        if (Ship != null)
            DataHelper.Repair(Ship, price);
        else
            DataHelper.Repair(Drone, price);
    }
}

public partial class ExpeditionEventConfig
{
    /// <summary>For the first repair of a day, the second, and so on; the last one holds for all others.</summary>
    public string PriceRepairShip = "diamond:20/diamond:35/diamond:50";

    public string PriceRepairDrone = "diamond:10/diamond:15/diamond:25";

    /// <summary>For nothing, each day.</summary>
    public int maxAdsRepairPerDay = 2;

    public List<PriceInfo> ListRepairShipPrice => field ??= DataHelper.Convert(PriceRepairShip) ?? [];

    public List<PriceInfo> ListRepairDrone => field ??= DataHelper.Convert(PriceRepairDrone) ?? [];
}
