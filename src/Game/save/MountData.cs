namespace Cindertide.Game;

/// <summary>The player's ships: one record for every type that is in the game, owned or not.</summary>
public partial class MountData
{
    public NavyRankData navyRankData = new();
    public bool IsDirty;
    public List<MountDetail> listMountDetail = [];
    public IMountInfo.MountType currentMountType;

    /// <summary>The current ship's record, or the trial ship of one battle.</summary>
    [NotSaved] private MountDetail _currentMountDetail;

    /// <summary>The first ship.</summary>
    public IMountInfo.MountType originalMountType;

    /// <summary>Announced on the home screen as ready to summon.</summary>
    public List<IMountInfo.MountType> newShipNotifyAdded = [];

    public int newShipNotifyCount;

    /// <summary>Ships whose first battle was reported.</summary>
    public int CountTrackedNewShip = 1;

    private List<TrackingNewMount> _listTrackingNewShip = [];

    public void InitData()
    {
    }

    public MountDetail GetMountDetail(IMountInfo.MountType type) => listMountDetail?.Find(mount => mount.mountType == type);

    public MountDetail currentMountDetail
    {
        get => _currentMountDetail ??= GetMountDetail(currentMountType);
        set
        {
            _currentMountDetail = value;
            currentMountType = value.mountType;
        }
    }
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

/// <summary>What the player has seen and claimed of the navy ranks. The rank itself follows from the ships.</summary>
public partial class NavyRankData
{
    /// <summary>The highest rank that was shown.</summary>
    public int lastRank;

    /// <summary>Held ranks when the feature came, and has not opened its screen yet.</summary>
    public bool isOldUser;

    public bool bindedOldUser;
    public DateTime lastReceiveWeeklyRewardTime;
}
