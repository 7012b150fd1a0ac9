using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The ship catalogue.</summary>
public class DOListShip : DataAsset
{
    public const string PATH_FILE = "DataObject/Ship/List Ship Data";

    public List<IMountInfo> listShip = [];

    /// <summary>The order in which the ships are shown that the player does not have yet.</summary>
    public List<IMountInfo.MountType> ListSortDisplayUnsummon = [];

    private Dictionary<IMountInfo.MountType, int> _dictSortDisplayUnsummon;

    public static DOListShip Instance => Assets.Load<DOListShip>(PATH_FILE);

    public List<IMountInfo> ListShipData => listShip;

    public Dictionary<IMountInfo.MountType, int> DictSortDisplayUnsummon =>
        _dictSortDisplayUnsummon ??= ListSortDisplayUnsummon.Select((type, place) => (type, place)).ToDictionary(pair => pair.type, pair => pair.place);

    /// <summary>Calls back with true when the catalogue is there, at once when it is loaded already.</summary>
    public static void PreloadAsync(Action<bool> callback) => Preload.Start<DOListShip>(PATH_FILE, callback);

    public IMountInfo GetMountInfo(IMountInfo.MountType shipType) => listShip.Find(ship => ship.mountType == shipType);

    /// <summary>Puts the remote settings of single ships over their design; they last for the run.</summary>
    public void SyncWithRemoteCustomInfo(List<ShipCustomInfo> settings)
    {
        foreach (var custom in settings ?? [])
        {
            if (custom != null && custom.shipId != IMountInfo.MountType.None)
                GetMountInfo(custom.shipId)?.SyncWithRemote(custom);
        }
    }
}

/// <summary>Loads the large catalogues ahead of their first use.</summary>
internal static class Preload
{
    public static void Start<T>(string path, Action<bool> callback) where T : DataAsset
    {
        if (World.Current.Get<AssetStore>().IsLoaded(typeof(T), path))
            callback(Assets.Load<T>(path) != null);
        else
            Assets.LoadInBackground<T>(path, asset => callback(asset != null));
    }
}
