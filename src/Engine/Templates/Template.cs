using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// A tree of objects from assets/templates, read when it is first used, copied as often as wanted. One shared instance per path
/// and world; fields of its <see cref="Prototype"/> may be changed in play and then hold for later copies.
/// </summary>
[AssetFolder("templates")]
public sealed class Template
{
    private readonly AssetStore? assets;
    private SceneObject? prototype;

    public Template(string path, SceneObject prototype)
    {
        Path = path;
        Prototype = prototype;
    }

    internal Template(string path, AssetStore assets)
    {
        Path = path;
        this.assets = assets;
    }

    /// <summary>Below assets/templates, without extension: "battle/monsters/monster02".</summary>
    public string Path { get; }

    /// <summary>The last part of the path.</summary>
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];

    /// <summary>The original, never part of the scene.</summary>
    public SceneObject Prototype
    {
        get => prototype ?? Read();
        internal set
        {
            prototype = value;
            value.Template = this;
        }
    }

    internal bool IsRead => prototype != null;

    /// <summary>A template made by code: the call adds components and children to the still inactive original.</summary>
    public static Template Build(string path, Action<SceneObject> fill)
    {
        var prototype = new SceneObject(path[(path.LastIndexOf('/') + 1)..], World.Current);
        prototype.PresetActive(true);
        fill(prototype);
        return new(path, prototype);
    }

    public T? Get<T>() where T : class => Prototype.Get<T>();

    /// <summary>A copy below the parent, at a place in the parent's space. An active template is active at once.</summary>
    public SceneObject Instantiate(SceneObject? parent = null, Vector2? localPosition = null)
    {
        var copy = Prototype.CopyOutside();
        if (localPosition is { } position)
            copy.LocalPosition = position;
        copy.SetParent(parent, keepWorldPlace: false);
        return copy;
    }

    /// <summary>The copy's component of that type; an error when the template has none.</summary>
    public T Instantiate<T>(SceneObject? parent = null, Vector2? localPosition = null) where T : class =>
        Instantiate(parent, localPosition).Get<T>() ?? throw new InvalidOperationException($"{Path} has no {typeof(T).Name}");

    public override string ToString() => Path;

    private SceneObject Read()
    {
        assets!.World.Watch.Begin("reading", Path);
        object? read = assets.ReadTemplate(Path, this);
        assets.World.Watch.End();
        // A broken file has its error line; whoever refers to it goes on with an empty object.
        if (prototype == null)
            Prototype = (read as Template)?.Prototype ?? new SceneObject(Name, assets.World);
        return prototype!;
    }
}
