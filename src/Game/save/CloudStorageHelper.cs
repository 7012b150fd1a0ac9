using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Files outside of this device.</summary>
public interface ICloudStore
{
    /// <summary>Null for a file that is not there; throws when that cannot be known.</summary>
    Task<byte[]> Read(string path);

    Task Write(string path, byte[] content);
}

public enum CloudFileState
{
    /// <summary>The store did not answer. Only <see cref="Absent"/> says that there is no file.</summary>
    Unknown,
    Absent,
    Exists,
}

/// <summary>Answers on the world's thread, whatever the store does.</summary>
public static class CloudStorageHelper
{
    private static ICloudStore Store => World.Current.Find<ICloudStore>() ?? World.Current.Get<CloudFolder>();

    public static void Download(string path, Action<CloudFileState, byte[]> finished)
    {
        var reading = Store.Read(path);
        WhenDone(reading, () =>
        {
            byte[] content = reading.IsCompletedSuccessfully ? reading.Result : null;
            finished(!reading.IsCompletedSuccessfully ? CloudFileState.Unknown : content == null ? CloudFileState.Absent : CloudFileState.Exists, content);
        });
    }

    public static void Upload(string path, byte[] content, Action<bool> finished)
    {
        var writing = Store.Write(path, content);
        WhenDone(writing, () => finished?.Invoke(writing.IsCompletedSuccessfully));
    }

    /// <summary>Sends the save files as they are, for a support ticket, unless the operators want none.</summary>
    public static void UploadFileBytesForUserMailReport(string fileName, string folder, string filePath, Action<bool> finished)
    {
        if (RemoteTables.IsOn(FirebaseRemoteConfigKey.kStackTraceErrorSave))
            Upload($"BugReport/User/{folder}/{fileName}", File.ReadAllBytes(filePath), finished);
        else
            finished?.Invoke(false);
    }

    private static void WhenDone(Task task, Action done) => World.Current.Routines.Start(Wait(task, done));

    private static IEnumerator Wait(Task task, Action done)
    {
        while (!task.IsCompleted)
            yield return null;
        if (task.Exception?.InnerException is { } error)
            World.Current.Log.Error("The cloud store failed", error);
        done();
    }
}

/// <summary>A folder on this device in place of a store outside.</summary>
public sealed class CloudFolder(string folder) : ICloudStore
{
    public CloudFolder() : this(Path.Combine(ProgramFolders.Data, "cloud"))
    {
    }

    public Task<byte[]> Read(string path)
    {
        string file = Place(path);
        return World.Current.Get<BackgroundWork>().Run(() => File.Exists(file) ? File.ReadAllBytes(file) : null);
    }

    public Task Write(string path, byte[] content) => World.Current.Get<BackgroundWork>().Run(() => SafeFile.Write(Place(path), content));

    /// <summary>Ids of accounts come from outside: no part of a path may lead anywhere but down.</summary>
    private string Place(string path) => Path.Combine([folder, .. path.Split('/', StringSplitOptions.RemoveEmptyEntries).Select(Safe)]);

    private static string Safe(string part) => Uri.EscapeDataString(part) is var name && name.All(letter => letter == '.') ? "_" + name.Length : name;
}
