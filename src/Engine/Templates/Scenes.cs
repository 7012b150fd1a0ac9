using System.Collections;

namespace Cindertide.Engine;

/// <summary>
/// The part of the world that is exchanged as a whole: a file of assets/scenes, or objects that code makes under a name.
/// </summary>
public static class Scenes
{
    private static SceneSet Set => World.Current.Get<SceneSet>();

    /// <summary>The scene that was activated last; empty before the first.</summary>
    public static string Current => Set.Current;

    /// <summary>The loading scene, or null.</summary>
    public static SceneLoad? Loading => Set.Loading;

    /// <summary>A scene made by code. The call adds objects below the given one; they come alive together when the scene is activated.</summary>
    public static void Register(string name, Action<SceneObject> build) => Set.Builders[name] = build;

    public static bool Exists(string name) => Set.Builders.ContainsKey(name) || Assets.Exists<SceneFile>(name);

    /// <summary>The names of all scenes below a folder, in order.</summary>
    public static IEnumerable<string> NamesIn(string folder) =>
        World.Current.Get<AssetStore>().PathsIn(typeof(SceneFile), folder)
            .Concat(Set.Builders.Keys.Where(name => name.StartsWith(folder + "/", StringComparison.Ordinal)))
            .Distinct().Order(StringComparer.Ordinal);

    /// <summary>
    /// Prepares the scene beside the running one, then puts it in the place of everything that is not kept across scenes.
    /// </summary>
    public static SceneLoad Load(string name, bool allowActivation = true)
    {
        var set = Set;
        set.Loading?.Cancel();
        return set.Loading = new SceneLoad(set, name, allowActivation);
    }

    /// <summary>Loads and activates inside the call: for the first scene of the program, for tests and tools.</summary>
    public static void LoadNow(string name)
    {
        var set = Set;
        set.Loading?.Cancel();
        if (set.Prepare(name) is { } objects)
            set.Activate(name, objects);
    }
}

/// <summary>Yield it in a routine to wait until the scene is there.</summary>
public sealed class SceneLoad : IWaitable
{
    private const float ProgressWhenReady = 0.9f;

    private readonly Routine routine;

    internal SceneLoad(SceneSet set, string name, bool allowActivation)
    {
        Name = name;
        AllowActivation = allowActivation;
        routine = set.World.Routines.Start(Run(set));
    }

    public string Name { get; }

    /// <summary>0.9 when everything is ready to be activated, 1 when it has been.</summary>
    public float Progress { get; private set; }

    /// <summary>While this is false the finished scene waits.</summary>
    public bool AllowActivation { get; set; }

    /// <summary>Also when there is no such scene; the running one then stays.</summary>
    public bool IsDone { get; private set; }

    internal void Cancel()
    {
        routine.Stop();
        IsDone = true;
    }

    private IEnumerator Run(SceneSet set)
    {
        yield return null;
        if (!set.Builders.ContainsKey(Name))
            yield return Assets.LoadInBackground<SceneFile>(Name);
        Progress = 0.5f;
        yield return null;
        var objects = set.Prepare(Name);
        if (objects != null)
        {
            Progress = ProgressWhenReady;
            do
                yield return null;
            while (!AllowActivation);
            set.Activate(Name, objects);
            Progress = 1;
        }
        if (set.Loading == this)
            set.Loading = null;
        IsDone = true;
    }
}

/// <summary>The objects of a scene as its file describes them.</summary>
[AssetFolder("scenes")]
internal sealed class SceneFile(SceneObject objects)
{
    public SceneObject Objects { get; } = objects;
}

internal sealed class SceneSet
{
    public World World { get; } = World.Current;

    public Dictionary<string, Action<SceneObject>> Builders { get; } = [];

    public string Current { get; private set; } = "";

    public SceneLoad? Loading { get; set; }

    /// <summary>The scene's objects below one that is outside the scene; null with an error line when there is no such scene.</summary>
    public SceneObject? Prepare(string name)
    {
        if (!Builders.TryGetValue(name, out var build))
            return Assets.Load<SceneFile>(name)?.Objects.CopyOutside();
        var objects = new SceneObject(name, World);
        build(objects);
        return objects;
    }

    public void Activate(string name, SceneObject objects)
    {
        foreach (var former in World.Root.Children.ToArray())
        {
            if (!former.KeptAcrossScenes)
                former.DestroyNow();
        }
        Current = name;
        World.Current.Log.Info($"Scene {name}");
        World.Root.AdoptChildrenOf(objects);
    }
}
