using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Files outside of this device.</summary>
public interface ICloudStore
{
    /// <summary>Null for a file that is not there; throws when that cannot be known.</summary>
    /// <param name="state">Which one is wanted (<see cref="SaveFile.StateOf"/>), where several are kept. The newest serves as well.</param>
    Task<byte[]?> Read(string path, string? state = null);

    Task Write(string path, byte[] content);

    /// <summary>Also when there is none.</summary>
    Task Delete(string path);
}

public enum CloudFileState
{
    /// <summary>The store did not answer. Only <see cref="Absent"/> says that there is no file.</summary>
    Unknown,
    Absent,
    Exists,
}

/// <summary>Answers on the world's thread, whatever the store does, and also when it does nothing.</summary>
public static class CloudStorageHelper
{
    /// <summary>Seconds of real time that a transfer may take.</summary>
    private const double Patience = 30;

    /// <summary>A folder of this device can be reached without a connection.</summary>
    public static bool IsOutside => World.Current.Find<ICloudStore>() != null;

    private static ICloudStore Store => World.Current.Find<ICloudStore>() ?? World.Current.Get<CloudFolder>();

    /// <param name="wanted">See <see cref="ICloudStore.Read"/>.</param>
    /// <param name="finished">Also told why the state is unknown.</param>
    public static void Download(string path, string? wanted, Action<CloudFileState, byte[]?, Exception?> finished)
    {
        var reading = Store.Read(path, wanted);
        WhenDone(reading, error =>
        {
            byte[]? content = error == null ? reading.Result : null;
            finished(error != null ? CloudFileState.Unknown : content == null ? CloudFileState.Absent : CloudFileState.Exists, content, error);
        });
    }

    public static void Upload(string path, byte[] content, Action<bool>? finished) => WhenDone(Store.Write(path, content), error => finished?.Invoke(error == null));

    public static void Delete(string path, Action<bool> finished) => WhenDone(Store.Delete(path), error => finished?.Invoke(error == null));

    /// <summary>Sends the save files as they are, for a support ticket, unless the operators want none.</summary>
    public static void UploadFileBytesForUserMailReport(string fileName, string folder, string filePath, Action<bool>? finished) =>
        UploadReport($"BugReport/User/{folder}/{fileName}", filePath, finished);

    /// <summary>The same for a save that cannot be read.</summary>
    public static void UploadFileBytesForStackTrace(string fileName, string folder, string filePath, Action<bool>? finished) =>
        UploadReport($"BugStackTrace/{folder}/{fileName}", filePath, finished);

    private static void UploadReport(string path, string filePath, Action<bool>? finished)
    {
        try
        {
            if (RemoteTables.IsOn(FirebaseRemoteConfigKey.kStackTraceErrorSave))
            {
                Upload(path, SafeFile.Read(filePath), finished);
                return;
            }
            World.Current.Log.Info($"Disable upload error save: {filePath}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            World.Current.Log.Error("A report cannot be sent", error);
        }
        finished?.Invoke(false);
    }

    private static void WhenDone(Task task, Action<Exception?> done) => World.Current.Routines.Start(Wait(task, done));

    private static IEnumerator Wait(Task task, Action<Exception?> done)
    {
        double end = Time.RealNow + Patience;
        while (!task.IsCompleted && Time.RealNow < end)
            yield return null;
        var error = task.IsCompletedSuccessfully ? null : task.Exception?.InnerException ?? new TimeoutException("The cloud store does not answer");
        if (error != null)
            World.Current.Log.Error("The cloud store failed", error);
        done(error);
    }
}

/// <summary>
/// A folder in place of a store outside: beside the save, or one that the player has chosen because other devices see it,
/// too. The last file before it that can be read stays as a backup, and serves when the newest cannot.
/// </summary>
public sealed class CloudFolder(string folder) : ICloudStore
{
    /// <summary>The setting that names the chosen folder.</summary>
    public const string FolderKey = "CLOUD_FOLDER";

    private const string Backup = ".bak";

    private readonly bool isChosen;

    public CloudFolder() : this(Chosen) => isChosen = HasChosen;

    public static string Chosen => HasChosen ? Setting : Path.Combine(ProgramFolders.Data, "cloud");

    private static string Setting => World.Current.Get<SettingsStore>().GetText(FolderKey);

    /// <summary>Settings can come from another system, whose paths mean nothing here.</summary>
    private static bool HasChosen => Path.IsPathFullyQualified(Setting);

    /// <summary>False, and nothing changes, for a folder that nothing can be written to. The copies stay where they are.</summary>
    public static bool Choose(string folder)
    {
        try
        {
            string trial = Path.Combine(folder, $".{Guid.NewGuid():N}");
            SafeFile.Write(trial, []);
            SafeFile.Delete(trial);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            World.Current.Log.Warning($"Copies cannot lie in that folder: {error.Message}");
            return false;
        }
        if (Path.GetFullPath(folder) != Chosen && DataManager.Instance is { } save)
            save.lastSaveTime = default;
        World.Current.Get<SettingsStore>().Set(FolderKey, Path.GetFullPath(folder));
        World.Current.Set(new CloudFolder());
        return true;
    }

    public Task<byte[]?> Read(string path, string? state = null)
    {
        string file = Place(path);
        return Run(() =>
        {
            var copies = new[] { file, file + Backup }.Where(File.Exists).Select(SafeFile.Read).ToList();
            var whole = copies.FindAll(SaveFile.IsPacked);
            return whole.Find(copy => SaveFile.StateOf(SaveFile.Unpack(copy)) == state) ?? whole.FirstOrDefault() ?? copies.FirstOrDefault();
        })!;
    }

    public Task Write(string path, byte[] content) => Run(() =>
    {
        string file = Place(path);
        SafeFile.Write(file, content, File.Exists(file) && SaveFile.IsPacked(SafeFile.Read(file)) ? file + Backup : null);
        return true;
    });

    public Task Delete(string path) => Run(() =>
    {
        foreach (string file in new[] { Place(path), Place(path) + Backup }.Where(File.Exists))
            SafeFile.Delete(file);
        return true;
    });

    /// <summary>A shared drive may be away: then nobody knows what lies there, and nothing may be written to where it will come back.</summary>
    private Task<T> Run<T>(Func<T> work) =>
        World.Current.Get<BackgroundWork>().Run(() => !isChosen || Directory.Exists(folder) ? work() : throw new DirectoryNotFoundException($"{folder} is not there"));

    /// <summary>Ids of accounts come from outside: no part of a path may lead anywhere but down.</summary>
    private string Place(string path) => Path.Combine([folder, .. path.Split('/', StringSplitOptions.RemoveEmptyEntries).Select(Safe)]);

    private static string Safe(string part) => Uri.EscapeDataString(part) is var name && name.All(letter => letter == '.') ? "_" + name.Length : name;
}
