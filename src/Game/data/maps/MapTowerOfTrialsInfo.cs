using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The floors of the tower of trials. Times are in seconds.</summary>
public class MapTowerOfTrialsInfo : DataAsset
{
    public const string PATH_FILE = "DataObject/MapSetting/Tower/MapTowerOfTrialsInfo";

    /// <summary>A higher one builds the players' towers anew.</summary>
    public int featureVersion = 1;

    public List<MapInfo> listMapInfo = [];

    /// <summary>For each floor the maps that it can be.</summary>
    public List<PoolIdMapTowerOfTrialsInfo> poolIdInfo = [];

    public string nameTerm = "";
    public string descriptionTerm = "";
    public int timeForMaxKey = 604800;
    public int maxKey = 3;
    public int diamondNeedToRefresh = 100;
    public List<int> diamondForRevive = [];

    public string myName => Terms.Get(nameTerm);

    public string myDescription => Terms.Get(descriptionTerm);
}

public class PoolIdMapTowerOfTrialsInfo
{
    /// <summary>Places in the list of maps.</summary>
    public List<int> mapId = [];
}

public partial class GameInformation
{
    public MapTowerOfTrialsInfo mapTowerOfTrialsInfo => Assets.Load<MapTowerOfTrialsInfo>(MapTowerOfTrialsInfo.PATH_FILE)!;
}
