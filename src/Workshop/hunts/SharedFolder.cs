using System.Collections;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The folder that the player has chosen for copies, as shared folders are: quick, slow, full or away.</summary>
internal sealed class SharedFolder : ICloudStore
{
    private readonly World world = World.Current;

    /// <summary>For each file.</summary>
    public float Seconds { get; set; }

    public bool IsFull { get; set; }

    public bool IsAway { get; set; }

    private static CloudFolder Folder => World.Current.Get<CloudFolder>();

    public Task<byte[]?> Read(string path, string? state = null) => Later(() => Folder.Read(path, state));

    public Task Write(string path, byte[] content) => Later(async () =>
    {
        if (IsFull)
            throw new IOException("No space left on device");
        await Folder.Write(path, content);
        return true;
    });

    public Task Delete(string path) => Later(async () =>
    {
        await Folder.Delete(path);
        return true;
    });

    private Task<T> Later<T>(Func<Task<T>> work)
    {
        var done = new TaskCompletionSource<T>();
        world.Routines.Start(Run());
        return done.Task;

        IEnumerator Run()
        {
            if (Seconds > 0)
                yield return Wait.RealSeconds(Seconds);
            var task = IsAway ? Task.FromException<T>(new IOException("The folder is away")) : work();
            while (!task.IsCompleted)
                yield return null;
            if (task.IsCompletedSuccessfully)
                done.SetResult(task.Result);
            else
                done.SetException(task.Exception!.InnerExceptions);
        }
    }
}
