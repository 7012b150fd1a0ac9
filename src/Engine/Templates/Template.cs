using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// A tree of objects read from assets/templates, checked once, copied as often as wanted. One shared instance per path
/// and world; fields of its <see cref="Prototype"/> may be changed in play and then hold for later copies.
/// </summary>
public sealed class Template(string path, SceneObject prototype)
{
    /// <summary>Below assets/templates, without extension: "battle/monsters/monster02".</summary>
    public string Path { get; } = path;

    /// <summary>The original, never active.</summary>
    public SceneObject Prototype { get; } = prototype;

    public T? Get<T>() where T : class => Prototype.Get<T>();

    /// <summary>A copy below the parent, at a place in the parent's space. An active template is active at once.</summary>
    public SceneObject Instantiate(SceneObject? parent = null, Vector2? localPosition = null) =>
        throw new NotImplementedException();

    public override string ToString() => Path;
}
