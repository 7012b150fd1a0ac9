using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// An event that is played in battles. Its maps are drawn for each player from the pools of the event's table.
/// </summary>
public partial class DungeonEventData : IEventData
{
    /// <summary>What its battles cost, where that is not the player's fuel.</summary>
    public WSStaminaInfo EventStamina = new();

    /// <summary>What is left of its tries.</summary>
    public int currentKey;

    /// <summary>When another key comes; the end of all days while none is on its way.</summary>
    public DateTime timeToRegainKey = DateTime.MaxValue;

    /// <summary>The place of the next map; as many as there are maps when all are cleared.</summary>
    public int currentMap;

    /// <summary>Places in the event's table of maps.</summary>
    public List<int> listMapId = [];

    /// <summary>By which a run is told from the next one: both can have the same maps.</summary>
    public DateTime drawnAt;

    /// <summary>Of the current map.</summary>
    public float highScore;

    // Battles begun and lost, for each map of the run.
    public List<int> _listPlayIndex = [], _listLoseIndex = [];

    /// <summary>The map that the next battle plays, and its place.</summary>
    [NotSaved] public MapInfo? mapInfoSelected;

    [NotSaved] public int placeSelected;

    public DungeonEventData() { }

    public DungeonEventData(WSEventData description) : base(description) { }

    /// <summary>The event that has this fuel for itself; null while the player has no such event.</summary>
    public static DungeonEventData? With(ItemInfo.ItemID fuel) => DataManager.Instance.EventRecords.OfType<DungeonEventData>().FirstOrDefault(run => run.EventStamina.StaminaID == fuel);

    /// <summary>Of that map among all that a run can have; -1 for one from elsewhere.</summary>
    public int Floor => Table.IndexOf(mapInfoSelected!);

    /// <summary>So many keys come by themselves.</summary>
    public virtual int maxCurrentKey => 0;

    /// <summary>Seconds from one key to the next.</summary>
    protected virtual int timeFor1Key => 0;

    /// <summary>Of the event's own fuel.</summary>
    public virtual int maxStamina => DataManager.Instance.playerData.maxStamina;

    /// <summary>Seconds until a point of it comes back; below 1 none does.</summary>
    public virtual int TimeFor01Stamina => -1;

    /// <summary>All maps that a run can have.</summary>
    public virtual List<MapInfo> Table => [];

    protected virtual List<PoolIdMapTowerOfTrialsInfo> Pools => [];

    /// <summary>The event's name for reports and folders, with the slips that others know it by; empty for the later ones.</summary>
    public string GetDungeonName() => myType switch
    {
        Type.DungeonEvent_00 => "Fireflies",
        Type.DungeonEvent_01 => "Interchange",
        Type.DungeonEvent_02 => "Ememental",
        Type.DungeonEvent_03 => "TourTheSky",
        Type.DungeonEvent_04 => "TowerOfTrial",
        _ => "",
    };

    /// <summary>The maps of this run that are not won.</summary>
    public virtual IEnumerable<(MapInfo Map, bool IsBeside)> Unwon => Enumerable.Range(0, listMapId.Count).Skip(currentMap).Select(place => (MapAt(place)!, false));

    public MapInfo? MapAt(int place) => place >= 0 && place < listMapId.Count ? Table.ElementAtOrDefault(listMapId[place]) : null;

    /// <summary>A battle waits, or a way to the next ones is open. Without one nobody needs the event's fuel.</summary>
    public virtual bool CanFlyOn => true;

    /// <summary>What the current map gives for its first victory.</summary>
    public virtual List<WSRewardData> currentRewards => MapAt(currentMap)?.GetRewards() ?? [];

    public int GetPlayIndexAt(int map) => _listPlayIndex.ElementAtOrDefault(map);

    public int GetLoseIndexAt(int map) => _listLoseIndex.ElementAtOrDefault(map);

    public void IncreasePlayIndex(int map) => Raise(_listPlayIndex, map);

    public void IncreaseLoseIndex(int map) => Raise(_listLoseIndex, map);

    /// <summary>Before anybody looks at the maps: they are drawn when there are none. One that only a newer version has gives its place to another.</summary>
    public virtual void Prepare()
    {
        if (listMapId.Count == 0)
            DrawMaps();
        for (int place = 0; place < listMapId.Count; place++)
        {
            if (MapAt(place) == null)
                listMapId[place] = DrawFrom(Math.Min(place, Pools.Count - 1)).First();
        }
    }

    /// <summary>A new run from its first map.</summary>
    public virtual void DrawMaps()
    {
        listMapId = [.. DrawFrom(0)];
        (currentMap, highScore, drawnAt) = (0, 0, DateTimeHelper.Instance.GetTimeNow());
        _listPlayIndex = [.. listMapId.Select(_ => 0)];
        _listLoseIndex = [.. _listPlayIndex];
    }

    /// <summary>One map for each place of the way, from this one on.</summary>
    protected IEnumerable<int> DrawFrom(int place) => Pools.Skip(place).Where(pool => pool.mapId.Count > 0).Select(pool => World.Current.Random.Pick(pool.mapId));

    /// <summary>The map is won.</summary>
    public virtual void MoveOn()
    {
        if (currentMap >= listMapId.Count)
            return;
        currentMap++;
        highScore = 0;
    }

    /// <summary>Names the map of the next battle; false when there is none left.</summary>
    public virtual bool Choose(int map)
    {
        Prepare();
        (mapInfoSelected, placeSelected) = (MapAt(map), map);
        return mapInfoSelected != null;
    }

    /// <summary>Adds the keys that are due.</summary>
    public virtual void RecalculateEventKey() => Regain.Update(ref currentKey, maxCurrentKey, ref timeToRegainKey, timeFor1Key, DateTime.MaxValue, $"regain-key-{myType}");

    /// <summary>Adds what is due of the event's own fuel.</summary>
    public void ReCaculateStamina()
    {
        EventStamina.maxStamina = maxStamina;
        Regain.Update(ref EventStamina.stamina, EventStamina.maxStamina, ref EventStamina.timeToRegainStamina, TimeFor01Stamina, PlayerData.zeroTime, $"regain-{myType}");
    }

    /// <summary>Zero when it is there, or does not come by itself while the event runs.</summary>
    public TimeSpan TimeUntilStamina(int wanted)
    {
        int missing = Math.Min(wanted, maxStamina) - EventStamina.stamina;
        if (missing <= 0 || EventStamina.timeToRegainStamina == PlayerData.zeroTime)
            return TimeSpan.Zero;
        var end = EventStamina.timeToRegainStamina.AddSeconds((missing - 1) * TimeFor01Stamina);
        return Reaches(end) ? TimeLeft.Until(end) : TimeSpan.Zero;
    }

    /// <summary>The next point is on its way at once.</summary>
    public void ConsumeStamina(int quantity)
    {
        EventStamina.stamina = DataHelper.Sum(EventStamina.stamina, -quantity);
        ReCaculateStamina();
    }

    private void Raise(List<int> counts, int map)
    {
        if (map < 0 || map >= listMapId.Count)
            return;
        while (counts.Count <= map)
            counts.Add(0);
        counts[map]++;
    }
}
