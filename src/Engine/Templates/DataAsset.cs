namespace Cindertide.Engine;

/// <summary>
/// Data that an author edits: assets/data/PATH.json fills the fields by name. One shared instance per path and world;
/// what play writes into it holds for the rest of the run.
/// </summary>
[AssetFolder("data")]
public abstract class DataAsset : IJudged
{
    /// <summary>The last part of the path.</summary>
    public string AssetName { get; internal set; } = "";

    /// <summary>Below assets/data, without extension. Empty for one that was written inside another file.</summary>
    public string AssetPath { get; internal set; } = "";

    public override string ToString() => AssetPath == "" ? GetType().Name : AssetPath;

    /// <summary>What its author must mend though every field is of the right kind. The check of all assets lists it.</summary>
    public virtual IEnumerable<string> Problems() => [];

    /// <summary>Once, when all fields are filled.</summary>
    protected internal virtual void OnLoaded() { }
}

/// <summary>A record that knows what must hold between its fields.</summary>
public interface IJudged
{
    /// <summary>What its author must mend though every field is of the right kind.</summary>
    IEnumerable<string> Problems();
}

public static class DeepCopy
{
    /// <summary>
    /// A record of its own with lists and records of its own all the way down. The copy of a data asset may be changed
    /// without touching the shared one; pictures, templates and other assets that it refers to are not copied.
    /// </summary>
    public static T Of<T>(T record) where T : class => (T)World.Current.Get<TreeCopier>().CopyRecord(record);
}

/// <summary>Assets of this type and of those derived from it are JSON files below this folder of assets.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AssetFolderAttribute(string folder) : Attribute
{
    public string Folder { get; } = folder;
}

/// <summary>
/// Makes the assets that follow a rule, on demand. A file at the same path wins. Every public class with this interface
/// is asked; nobody has to register it.
/// </summary>
public interface IAssetSource
{
    /// <summary>The asset, or what its file would hold as a node or as JSON text; null when the path is not this source's business.</summary>
    object? Make(Type type, string path);

    /// <summary>All paths it can make, for tools that look at everything.</summary>
    IEnumerable<string> Paths(Type type) => [];

    /// <summary>English texts that follow a rule, for a folder of terms such as "Item". The lines of its file win.</summary>
    IEnumerable<KeyValuePair<string, string>> Texts(string folder) => [];
}

/// <summary>
/// Names that data may use for the values of an enum besides those in the code, such as a ship's own name. Every public class with this
/// interface is asked; nobody has to register it.
/// </summary>
public interface IValueNames
{
    /// <summary>Null for a name or a type that it does not know.</summary>
    object? Find(Type type, string name);
}
