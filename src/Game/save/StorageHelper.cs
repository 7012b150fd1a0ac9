using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Drives all user storages: nobody has to think of it. It is there from the moment the save is loaded.
/// </summary>
public sealed class StorageHelper : Component
{
    private sealed class Holder
    {
        public StorageHelper Instance;
    }

    public static StorageHelper Instance
    {
        get
        {
            var holder = World.Current.Get<Holder>();
            if (!holder.Instance.Alive())
                new SceneObject("StorageHelper").Add(holder.Instance = new());
            return holder.Instance;
        }
    }

    public static IReadOnlyList<BaseUserStorage> ListAllStorage => [CountAdjustStorage.Instance, ShipPatrolStorage.Instance, ShipDungeonV2Storage.Instance];

    /// <param name="player">The save that they belong to.</param>
    /// <param name="states">What <see cref="SaveChanged"/> gave when that one was written.</param>
    public void LoadData(string folder, SaveFile player, Dictionary<string, string>? states)
    {
        foreach (var storage in ListAllStorage)
            storage.Load(Path.Combine(folder, "urst"), player, states?.GetValueOrDefault(storage.FileName3));
    }

    /// <summary>With every save. A file that holds the same is not written. Gives the state of each.</summary>
    public static Dictionary<string, string> SaveChanged(bool saveOnBackground)
    {
        foreach (var storage in ListAllStorage)
            storage.Save(saveOnBackground);
        return ListAllStorage.ToDictionary(storage => storage.FileName3, storage => storage.State)!;
    }

    /// <summary>Answers once, true when all are on disk.</summary>
    public void SaveData(Action<bool>? onFinish = null, bool saveOnBackground = true) =>
        ForAll((storage, answer) => storage.Save(saveOnBackground, error => answer(error == null)), onFinish);

    /// <summary>Answers once, true when all copies are stored.</summary>
    public void UploadDataToCloud(Action<bool> onFinish) => ForAll((storage, answer) => storage.UploadToCloud(answer), onFinish);

    /// <summary>Answers when all have answered, also when some are not there.</summary>
    /// <param name="states">As the copy of the player's own file names them.</param>
    public void PredownloadFromCloud(string socialId, Dictionary<string, string> states, Action onFinish) =>
        ForAll((storage, answer) => storage.PreDownloadFromCloudV3(socialId, states.GetValueOrDefault(storage.FileName3), answer), _ => onFinish());

    public void DeleteAllStorageFromCloud(string socialId, Action<bool> onFinish) => ForAll((storage, answer) => storage.DeleteFromCloud(socialId, answer), onFinish);

    public void DownloadDataFromCloud(string socialId, Action<bool> onFinish) =>
        ForAll((storage, answer) => storage.DownloadFromCloud(socialId, answer), onFinish);

    public void ResetOnNewDay()
    {
        foreach (var storage in ListAllStorage)
            Safely.Do(storage.ResetOnNewDay);
    }

    public void ClearData()
    {
        foreach (var storage in ListAllStorage)
            storage.ClearData();
    }

    protected override void OnCreated() => Object.KeptAcrossScenes = true;

    /// <summary>The program ends: no worker is left behind with half a file.</summary>
    protected override void OnDestroyed()
    {
        DataManager.WaitForWriting();
        foreach (var storage in ListAllStorage)
            storage.WaitForWriting();
    }

    private static void ForAll(Action<BaseUserStorage, Action<bool>> work, Action<bool>? onFinish)
    {
        int left = ListAllStorage.Count;
        bool isWhole = true;
        foreach (var storage in ListAllStorage)
        {
            work(storage, isSuccess =>
            {
                isWhole &= isSuccess;
                if (--left == 0)
                    onFinish?.Invoke(isWhole);
            });
        }
    }
}
