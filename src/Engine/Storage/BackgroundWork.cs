namespace Cindertide.Engine;

/// <summary>
/// What must not hold up a frame: files that are read, packed and written. The window's world gives it to workers; every
/// other one does it at once, in the call, so that runs without a window repeat exactly and tests wait for nothing.
/// </summary>
public sealed class BackgroundWork
{
    public bool HasWorkers { get; set; }

    public Task Run(Action work) => HasWorkers ? Task.Run(work) : RunNow(work);

    public Task<T> Run<T>(Func<T> work)
    {
        if (HasWorkers)
            return Task.Run(work);
        T? result = default;
        var done = RunNow(() => result = work());
        return done.IsCompletedSuccessfully ? Task.FromResult(result!) : Task.FromException<T>(done.Exception!.InnerException!);
    }

    private static Task RunNow(Action work)
    {
        try
        {
            work();
            return Task.CompletedTask;
        }
        catch (Exception error)
        {
            return Task.FromException(error);
        }
    }
}
