using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's ships: one record for every type that is in the game, owned or not.</summary>
public partial class MountData : IHasDates
{
    /// <summary>Stars that a lent ship has at least.</summary>
    private const int StarsOfTrialShip = 3;

    private const IMountInfo.MountType FirstShip = IMountInfo.MountType.Pombrel_00;

    public NavyRankData navyRankData = new();
    public bool IsDirty;
    public List<MountDetail> listMountDetail = [];
    public IMountInfo.MountType currentMountType;

    /// <summary>The current ship's record, or the trial ship of one battle.</summary>
    [NotSaved] private MountDetail? _currentMountDetail;

    /// <summary>The first ship.</summary>
    public IMountInfo.MountType originalMountType;

    /// <summary>Announced on the home screen as ready to summon.</summary>
    public List<IMountInfo.MountType> newShipNotifyAdded = [];

    public int newShipNotifyCount;

    /// <summary>See <see cref="UnknownDesigns"/>.</summary>
    private List<MountDetail> unknownShips = [];

    /// <summary>Ships whose first battle was reported.</summary>
    public int CountTrackedNewShip = 1;

    private List<TrackingNewMount> _listTrackingNewShip = [];

    public MountData()
    {
    }

    /// <summary>Ships as they travel.</summary>
    public MountData(WSMountData data)
    {
        listMountDetail = [.. data.listMountDetail.Select(ship => new MountDetail(ship))];
        currentMountType = data.currentMountType;
        originalMountType = data.originalMountType;
        IsDirty = true;
    }

    /// <summary>Only a ship that is owned can be put in force; the first one never counts as new.</summary>
    public MountDetail currentMountDetail
    {
        get => (_currentMountDetail ??= GetMountDetail(currentMountType))!;
        set
        {
            if (value is not { hasSummoned: true })
            {
                World.Current.Log.Error(value == null ? "The Pombrel cannot be taken out!" : "The Pombrel is not summoned yet!");
                return;
            }
            CalculateDps.Record();
            _currentMountDetail = value;
            currentMountType = value.mountType;
            if (!ListTrackingNewShip.Exists(tracked => tracked.type == value.mountType))
                ListTrackingNewShip.Add(new(value.mountType, false));
            IsDirty = true;
            CalculateDps.CheckUpdate(false, true);
        }
    }

    /// <summary>Ships that were ever flown, with the mark whether their first battle was reported.</summary>
    public List<TrackingNewMount> ListTrackingNewShip
    {
        get
        {
            if (_listTrackingNewShip is not { Count: > 0 })
                _listTrackingNewShip = [new(FirstShip, true)];
            return _listTrackingNewShip;
        }
    }

    /// <summary>That the player has won but not called yet, or null.</summary>
    public MountDetail? ShipToCall => listMountDetail.Find(ship => ship.CanSummonV2());

    public int TotalShipUnlocked => listMountDetail.Count(ship => ship.hasSummoned);

    public int ShipAtMaxLevel => listMountDetail.Count(ship => ship.IsMaxLevel);

    public int HighestLevelOfShip => listMountDetail.Select(ship => ship.level).DefaultIfEmpty().Max();

    public int TotalShipStar => listMountDetail.Where(ship => ship.hasSummoned).Sum(ship => ship.levelEvolution);

    public int ExpeditionAvailableMount => listMountDetail?.Count(ship => ship.hasSummoned && !ship.IsExpeditionDie) ?? 0;

    public void InitData()
    {
        listMountDetail = [];
        foreach (var design in DOListShip.Instance.listShip.Where(design => design.canEnable))
            AddNewMount(design.mountType, -1);
    }

    /// <summary>The player flies it from now on.</summary>
    public void GiveFirstShip(IMountInfo.MountType type = FirstShip)
    {
        if (GetMountDetail(type) is not { } ship)
        {
            World.Current.Log.Error($"There is no ship {type} to begin with");
            return;
        }
        ship.ForcedSummon();
        ship.isNew = false;
        currentMountDetail = ship;
        originalMountType = ship.mountType;
    }

    /// <summary>Null for a type that is there already. The new ship is not owned yet; -1 stands for its design's stars.</summary>
    public MountDetail? AddNewMount(IMountInfo.MountType type, int levelEvolution)
    {
        IsDirty = true;
        if (GetMountDetail(type) != null)
            return null;
        var ship = new MountDetail(type, levelEvolution);
        (listMountDetail ??= []).Add(ship);
        return ship;
    }

    /// <summary>The ships by the ids of the pieces that they wear.</summary>
    public Dictionary<string, MountDetail> Wearers()
    {
        Dictionary<string, MountDetail> wearers = [];
        foreach (var ship in listMountDetail)
        {
            foreach (var piece in ship.WornEquipment)
                wearers.TryAdd(piece.id, ship);
        }
        return wearers;
    }

    /// <summary>Neither in front nor, for who flies it these days, in the Relay.</summary>
    public List<MountDetail> AtHome
    {
        get
        {
            var relay = DataManager.Instance.EventOf(IEventData.Type.DungeonEvent_01) is DungeonEvent_01_Data { IsEventActive: true, IsTakenUp: true } running ? running.Waiting : [];
            return listMountDetail.FindAll(ship => ship != currentMountDetail && !relay.Contains(ship));
        }
    }

    /// <summary>Whether a ship can be won, or get a star, up to half way round the list from this one.</summary>
    /// <param name="direction">1 or -1.</param>
    public bool CanSummonOrEvolve(MountDetail from, int direction)
    {
        int count = listMountDetail.Count, place = listMountDetail.IndexOf(from);
        return count > 1 && Enumerable.Range(1, count / 2)
            .Select(step => listMountDetail[((place + step * direction) % count + count) % count])
            .Any(ship => ship.CanSummonV2() || ship.CanFeedToEvolve());
    }

    /// <summary>Null for a ship that is not in the game.</summary>
    public MountDetail? GetMountDetail(IMountInfo.MountType type) => listMountDetail?.Find(ship => ship.mountType == type);

    /// <summary>For those who know that it is in the game.</summary>
    public MountDetail ShipOf(IMountInfo.MountType type) => GetMountDetail(type) ?? throw new KeyNotFoundException($"There is no ship {type}");

    public void SetCurrentMount(IMountInfo.MountType type, Action? onFinished = null)
    {
        if (GetMountDetail(type) is not { } ship)
        {
            World.Current.Log.Error("Not in the list!");
            return;
        }
        currentMountDetail = ship;
        ApplicationManager.enableSave = true;
        onFinished?.Invoke();
    }

    public void SetCurrentMount(MountDetail mountDetail, Action? onFinished = null) => SetCurrentMount(mountDetail.mountType, onFinished);

    /// <summary>
    /// The ship that flies in a map: one that the map lends, as good as the player's; the only one that may fly there, summoned
    /// or not; or the player's.
    /// </summary>
    public MountDetail ShipFor(MapInfo? map)
    {
        if (map is { ShipRequired: not IMountInfo.MountType.None and var required })
            return GetMountDetail(required) ?? new MountDetail(required, -1);
        if (map is not { ShipTrialType: var lent } || !CanLend(lent))
            return currentMountDetail;
        var trial = CopyFromCurrentMountDetail(lent);
        trial.levelEvolution = Math.Max(trial.levelEvolution, StarsOfLoan(trial.myInfo));
        trial.hasSummoned = true;
        return trial;
    }

    /// <summary>Of a map's trial ship: it is another one than the player's. Who flies such a ship himself keeps it, with all that it has learnt, unless the loan has more stars.</summary>
    public bool CanLend(IMountInfo.MountType ship) => ship != IMountInfo.MountType.None
        && !(currentMountDetail is { } own && own.mountType == ship && own.levelEvolution >= StarsOfLoan(own.myInfo));

    private static int StarsOfLoan(IMountInfo ship) => Math.Max(ship.basicLevelEvolution, StarsOfTrialShip);

    /// <summary>A ship to try out as strong as it can become.</summary>
    public MountDetail AtItsBest(IMountInfo.MountType type)
    {
        var ship = CopyFromCurrentMountDetail(type);
        (ship.levelEvolution, ship.level, ship.hasSummoned) = (levelEvolutionMax, levelMax(levelEvolutionMax), true);
        return ship;
    }

    /// <summary>Lends a ship to one battle; <see cref="ResetCurrentMountDetail"/> gives the player's own back.</summary>
    public void SetCurrentMountDetail(MountDetail mountDetail) => _currentMountDetail = mountDetail ?? _currentMountDetail;

    public void ResetCurrentMountDetail() => _currentMountDetail = null;

    /// <summary>A ship to try out, with the level, the stars and the equipment of the current one. It is not owned.</summary>
    public MountDetail CopyFromCurrentMountDetail(IMountInfo.MountType type)
    {
        var current = currentMountDetail;
        var ship = new MountDetail(new WSMountDetail
        {
            mountType = type,
            level = current.level,
            levelEvolution = current.levelEvolution,
            exp = current.exp,
        });
        ship.WearSameAs(current);
        return ship;
    }

    public MountDetail GetShipFormation(int index) => currentMountDetail;

    public void LogMountStatus()
    {
        var owned = listMountDetail.FindAll(ship => ship.hasSummoned);
        TallyHiveController.Instance.SetProperty("ship_info_current", string.Join(',', owned.Select(ship => ship.ToLog())));
        TallyHiveController.Instance.SetProperty("balance_ship", owned.Count);
    }

    public void CheckAndFixDateTimeBug() => navyRankData.CheckAndFixDateTimeBug();

    /// <summary>Brings a loaded save up to the designs of this version: ships, skills and effects that came, went or changed.</summary>
    public void ValidateData()
    {
        listMountDetail ??= [];
        UnknownDesigns.Sort(listMountDetail, unknownShips, ship => ship.KnownInfo != null);
        HashSet<string> worn = [];
        listMountDetail.ForEach(ship => ship.TakeOffDoubles(worn));
        listMountDetail.ForEach(ship => ship.ValidateData());
        foreach (var design in DOListShip.Instance.listShip.Where(design => design.canEnable && GetMountDetail(design.mountType) == null))
            AddNewMount(design.mountType, -1);
        listMountDetail = [.. listMountDetail.OrderBy(ship => ship.myInfo.OrderInList)];
        foreach (var ship in listMountDetail)
        {
            ship.FollowDesign();
            if (ship.myInfo.supportUnlockByAds && !ship.hasSummoned)
                DataHelper.CheckAndUnlockAdsMount(ship);
        }
        if (currentMountDetail is not { hasSummoned: true })
            GiveFirstShip();
        newShipNotifyAdded ??= [];
        navyRankData ??= new();
        navyRankData.ValidateData();
        LogMountStatus();
    }

    public void ResetDirty() => IsDirty = false;
}

public class TrackingNewMount
{
    private IMountInfo.MountType _type;
    public bool isLogged;

    public TrackingNewMount()
    {
    }

    public TrackingNewMount(IMountInfo.MountType type, bool isLogged)
    {
        _type = type;
        this.isLogged = isLogged;
    }

    public IMountInfo.MountType type => _type;
}

/// <summary>Videos watched for a ship and for its shards.</summary>
public class MountUnlockByAdsProgress
{
    public List<MountUnlockByAdsElement> wacthAdsHistory = [];
    public List<MountUnlockByAdsElement> gainShardHistory = [];
}

public class MountUnlockByAdsElement
{
    /// <summary>ddMMyyyy.</summary>
    public string dateKey;

    public List<DateTime> listWatchedAds = [];
}
