using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Where and how often a booster drops.</summary>
public class BoosterDropRateItem
{
    public EBoosterType Type;
    public bool IsEnable = true;

    /// <summary>The map of the story that the player must have reached.</summary>
    public int stageUnlock;

    public float Weight = 1;
    public Template dropItemPrefab;

    /// <summary>Handed to the booster.</summary>
    public string Extent = "";

    public List<GamePlayMode> AvailableModes = [];

    /// <summary>A drone only while one is at home.</summary>
    public bool IsAvailableToSpawn(GamePlayMode mode) =>
        IsEnable && DataManager.Instance.storyModeData.currentMap >= stageUnlock && AvailableModes.Contains(mode)
        && (Type != EBoosterType.DROP_DRONE || DataManager.Instance.petData.CanSpawnBoosterDropDrone());
}

/// <summary>The booster that a chest holds; the operators can change each row.</summary>
public class DOBoostersDroprateConfig : DataAsset
{
    public List<BoosterDropRateItem> DropItems = [];
    private bool isMerged;

    public static DOBoostersDroprateConfig Instance => Assets.Load<DOBoostersDroprateConfig>("battle/booster-drops")!;

    public List<BoosterDropRateItem> GetConfigs()
    {
        if (isMerged || FirebaseInit.GetValueRemoteConfig(FirebaseRemoteConfigKey.kBoosterDropConfig) == "")
            return DropItems;
        var changes = RemoteTables.Read<List<RemoteRow>>(FirebaseRemoteConfigKey.kBoosterDropConfig, []);
        foreach (var row in DropItems)
            changes.Find(change => change.Type == row.Type)?.ApplyTo(row);
        if (changes.Count > 0)
            AuthorsTables.Change(this, static table => table.isMerged = true);
        return DropItems;
    }

    /// <summary>Null when nothing can drop there now.</summary>
    public BoosterDropRateItem? GetItemDrop(GamePlayMode mode) =>
        Weightable.Draw(GetConfigs().FindAll(row => row.IsAvailableToSpawn(mode)), static row => row.Weight);

    /// <summary>What the operators leave out stays as the author has set it.</summary>
    private sealed class RemoteRow
    {
        public EBoosterType Type;
        public bool? IsEnable;
        public int? stageUnlock;
        public float? Weight;
        public string Extent;
        public List<GamePlayMode> AvailableModes;

        public void ApplyTo(BoosterDropRateItem own) => AuthorsTables.Change(own, row =>
        {
            row.IsEnable = IsEnable ?? row.IsEnable;
            row.stageUnlock = stageUnlock ?? row.stageUnlock;
            row.Weight = Weight ?? row.Weight;
            row.Extent = Extent ?? row.Extent;
            row.AvailableModes = AvailableModes ?? row.AvailableModes;
        });
    }
}
