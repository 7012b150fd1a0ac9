namespace Cindertide.Engine;

/// <summary>
/// Finds what an author edits by its path below assets/templates, assets/data, assets/art and so on, without extension.
/// One shared instance per path and world. What is missing is null and one error line, never an exception.
/// </summary>
public static class Assets
{
    private static AssetStore Store => World.Current.Get<AssetStore>();

    public static T? Load<T>(string path) where T : class => (T?)Store.Load(typeof(T), path);

    public static bool Exists<T>(string path) where T : class => Store.Exists(typeof(T), path);

    /// <summary>A value of an enum, as data may write it.</summary>
    public static bool TryReadName<T>(string text, out T value) where T : struct, Enum
    {
        bool isKnown = Store.TryReadName(typeof(T), text, out object? read);
        value = isKnown ? (T)read! : default;
        return isKnown;
    }

    /// <summary>From now on the source is asked for what no file holds; later sources come first.</summary>
    public static void AddSource(IAssetSource source) => Store.Add(source);

    /// <summary>All assets of a folder and its folders, ordered by path.</summary>
    public static IReadOnlyList<T> LoadFolder<T>(string folder) where T : class =>
        [.. Store.PathsIn(typeof(T), folder).Select(path => Store.Load(typeof(T), path)).OfType<T>().Distinct()];

    /// <summary>Yield it in a routine; the asset is there when it goes on.</summary>
    public static AssetLoad<T> LoadInBackground<T>(string path, Action<T?>? loaded = null) where T : class => new(Store, path, loaded);
}

/// <summary>The file is read by a worker, the objects are made on the world's thread in the first frame after that.</summary>
public sealed class AssetLoad<T> : IWaitable where T : class
{
    private readonly AssetStore store;
    private readonly string path;
    private readonly Action<T?>? loaded;
    private readonly Task reading;

    internal AssetLoad(AssetStore store, string path, Action<T?>? loaded)
    {
        this.store = store;
        this.path = path;
        this.loaded = loaded;
        reading = store.IsLoaded(typeof(T), path) ? Task.CompletedTask : store.World.Get<BackgroundWork>().Run(() => store.ReadAhead(typeof(T), path));
        store.World.Routines.Start(Finish());
    }

    public bool IsDone { get; private set; }

    /// <summary>Null until it is done, and when there is no such asset.</summary>
    public T? Asset { get; private set; }

    private System.Collections.IEnumerator Finish()
    {
        while (!reading.IsCompleted)
            yield return null;
        Asset = (T?)store.Load(typeof(T), path);
        IsDone = true;
        loaded?.Invoke(Asset);
    }
}
