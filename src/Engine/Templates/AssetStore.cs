using System.Collections.Concurrent;
using System.Reflection;
using System.Text;

namespace Cindertide.Engine;

/// <summary>The assets of one world. Game code goes through <see cref="Assets"/>.</summary>
public sealed class AssetStore
{
    private static readonly ConcurrentDictionary<Type, string?> folders = [];

    private static readonly EnumerationOptions anyCase = new() { MatchCasing = MatchCasing.CaseInsensitive };

    private readonly Dictionary<(string Folder, string Path), object?> loaded = [];
    private readonly ConcurrentDictionary<string, DataNode> readAhead = [];

    /// <summary>What templates say together with those they extend, by path: each file is parsed once, until <see cref="ForgetWords"/>.</summary>
    internal readonly Dictionary<string, DataNode> WholeTemplates = [];

    /// <summary>Those that another template or a scene extends, as far as they are read.</summary>
    internal readonly HashSet<string> ExtendedTemplates = [];

    private readonly Dictionary<(IAssetSource Source, Type Type), HashSet<string>> madePaths = [];
    private readonly Dictionary<string, Picture?> pictures = [];
    private PictureSource? pictureSource;
    private List<IAssetSource>? allSources;
    private List<IValueNames>? names;
    private readonly Binder binder;

    public AssetStore()
    {
        World = World.Current;
        binder = new(this);
        Add(new Recordings(this));
    }

    public World World { get; }

    /// <summary>The assets folder. Set it before the first load to work on another one.</summary>
    public string Root { get; set; } = ProgramFolders.Assets;

    private PictureSource Pictures
    {
        get
        {
            if (World.Find<PictureSource>() is { } known)
                return known;
            var files = new PictureFiles(Path.Combine(Root, "art"), World.Log);
            World.Set<PictureSource>(files);
            return files;
        }
    }

    /// <summary>At first one of each public class that makes assets.</summary>
    private List<IAssetSource> Sources => allSources ??=
    [
        .. TypeNames.DerivedFrom<IAssetSource>()
            .Where(type => type.IsPublic && type.GetConstructor([]) != null)
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => (IAssetSource)Activator.CreateInstance(type)!),
    ];

    private List<IValueNames> Names => names ??= [.. TypeNames.DerivedFrom<IValueNames>().Where(type => type.GetConstructor([]) != null).Select(type => (IValueNames)Activator.CreateInstance(type)!)];

    /// <summary>Told of every text that a file gives to a field, and whether the field is named "...Term".</summary>
    internal Action<DataNode, string, bool>? TextRead { get; set; }

    /// <summary>Told of every field and property that a file fills.</summary>
    internal Action<MemberInfo, DataNode>? MemberFilled { get; set; }

    /// <summary>
    /// Looks through the program for the classes that files can name, and compiles what copies of them need: else the first copy of each
    /// class waits for that. Needs no world: it can be done while a window opens.
    /// </summary>
    public static void LearnClasses()
    {
        TypeNames.Learn();
        FieldMending.Learn(TypeNames.DerivedFrom<Component>());
    }

    /// <summary>Sources added later are asked first.</summary>
    public void Add(IAssetSource source) => Sources.Insert(0, source);

    /// <summary>A value of an enum: by its name in the code, by its number, or by the name that the game's own data gives it.</summary>
    public bool TryReadName(Type type, string text, out object? value)
    {
        if (Enum.TryParse(type, text, ignoreCase: true, out value) && (Enum.IsDefined(type, value!) || type.IsDefined(typeof(FlagsAttribute), inherit: false)))
            return true;
        value = null;
        for (int i = 0; i < Names.Count && value == null; i++)
            value = Names[i].Find(type, text);
        return value != null;
    }

    public object? Load(Type type, string path)
    {
        if (string.IsNullOrEmpty(path))
            return null;
        if (type == typeof(Picture))
            return LoadPicture(path);
        // Kept by folder: one path is one instance, whatever class it is asked by.
        (string Folder, string Path) key = (FolderOf(type) ?? throw new ArgumentException($"{type.Name} is no asset"), path);
        if (!loaded.TryGetValue(key, out object? asset) || asset is Template { IsRead: false })
        {
            int errors = World.Log.Errors.Count;
            World.Watch.Begin("reading", path);
            asset = loaded[key] = asset is Template known ? ReadTemplate(path, known) : Make(type, key);
            World.Watch.End();
            if (asset == null && World.Log.Errors.Count == errors)
                World.Log.Error($"There is no {key.Folder}/{path}");
        }
        if (asset != null && !type.IsInstanceOfType(asset))
        {
            World.Log.Error($"\"{path}\" is a {asset.GetType().Name}, not a {type.Name}");
            return null;
        }
        return asset;
    }

    /// <summary>A template that somebody refers to is read when it is first used; everything else is loaded.</summary>
    internal object? Refer(Type type, string path)
    {
        if (type != typeof(Template) || path == "" || loaded.ContainsKey((FolderOf(type)!, path)) || !Exists(type, path))
            return Load(type, path);
        return loaded[(FolderOf(type)!, path)] = new Template(path, this);
    }

    public bool Exists(Type type, string path)
    {
        if (type == typeof(Picture))
            return Pictures.Exists(path.Split('@')[0]);
        return loaded.GetValueOrDefault((FolderOf(type)!, path)) != null || File.Exists(FileOf(type, path))
            // Lists tell without making anything; only what a source does not list has to be tried.
            || Sources.Exists(source => PathsOf(source, type).Contains(path)) || Sources.Exists(source => source.Make(type, path) != null);
    }

    private HashSet<string> PathsOf(IAssetSource source, Type type)
    {
        // Sources list whole folders, whatever class somebody looks for in them.
        while (type.BaseType is { } wider && FolderOf(wider) == FolderOf(type))
            type = wider;
        if (!madePaths.TryGetValue((source, type), out var paths))
            madePaths[(source, type)] = paths = [.. source.Paths(type)];
        return paths;
    }

    public bool IsLoaded(Type type, string path) => type == typeof(Picture) || loaded.TryGetValue((FolderOf(type)!, path), out object? asset) && asset is not Template { IsRead: false };

    /// <summary>All paths of a kind below a folder, ordered; "" for all.</summary>
    public IEnumerable<string> PathsIn(Type type, string folder = "")
    {
        string root = Path.Combine(Root, FolderOf(type) ?? throw new ArgumentException($"{type.Name} is no asset"));
        string place = Path.Combine(root, folder);
        var files = Directory.Exists(place)
            ? Directory.EnumerateFiles(place, "*.json", SearchOption.AllDirectories).Select(file => Path.ChangeExtension(Path.GetRelativePath(root, file), null).Replace('\\', '/'))
            : [];
        var made = Sources.SelectMany(source => PathsOf(source, type)).Where(path => folder == "" || path.StartsWith(folder + "/", StringComparison.Ordinal));
        return files.Concat(made).Distinct().Order(StringComparer.Ordinal);
    }

    /// <summary>Forgets what was loaded; objects in use keep what they have.</summary>
    public void Clear()
    {
        loaded.Clear();
        WholeTemplates.Clear();
        madePaths.Clear();
    }

    /// <summary>Loads a template in short steps. Whoever asks for it before the last one reads it himself, and his is the one that stays.</summary>
    public IEnumerable<Action> Loading(string template)
    {
        var reader = new TemplateReader(this, binder);
        DataNode? whole = null;
        yield return () => whole = reader.WholeOf(template, [], out _);
        var steps = whole == null ? [() => Load(typeof(Template), template)] : reader.Reading(template, whole, Keep);
        foreach (var step in steps.TakeWhile(_ => !IsLoaded(typeof(Template), template)))
            yield return step;

        void Keep(SceneObject prototype)
        {
            if (Refer(typeof(Template), template) is Template { IsRead: false } unread)
                unread.Prototype = prototype;
        }
    }

    /// <summary>Gives back the memory of what was read: whatever extends it later reads it again.</summary>
    public void ForgetWords() => WholeTemplates.Clear();

    internal static string? FolderOf(Type type) => folders.GetOrAdd(type, static type => type.GetCustomAttribute<AssetFolderAttribute>()?.Folder);

    internal void ReadAhead(Type type, string path)
    {
        string file = FileOf(type, path);
        if (type != typeof(Picture) && File.Exists(file) && TryParse(file) is { } node)
            readAhead[file] = node;
    }

    /// <summary>The lines of a file of assets/text over those that follow a rule; none when there are neither.</summary>
    internal Dictionary<string, string> ReadTexts(string name)
    {
        var texts = new Dictionary<string, string>();
        if (name.IndexOf('.') == name.Length - ".json".Length)
        {
            foreach (var (key, text) in Sources.SelectMany(source => source.Texts(name[..^".json".Length])))
                texts[key] = text;
        }
        if (FindTexts(name) is { } file && TryParse(file) is { } node)
        {
            foreach (var (key, text) in node.Fields)
                texts[key] = text.Text;
        }
        return texts;
    }

    /// <summary>Of those that have English texts of their own.</summary>
    internal IEnumerable<string> TextFolders =>
        Directory.Exists(Texts)
            ? Directory.EnumerateFiles(Texts, "*.json").Select(file => Path.GetFileNameWithoutExtension(file)).Where(name => !name.Contains('.')).Order(StringComparer.Ordinal)
            : [];

    private string Texts => Path.Combine(Root, "text");

    /// <summary>Whether the folder of a term is written "GamePlay" or "Gameplay" makes no difference.</summary>
    private string? FindTexts(string name)
    {
        string file = Path.Combine(Texts, name);
        // Mostly it is written as the file is, which spares a look through all of them.
        return File.Exists(file) ? file : Directory.Exists(Texts) ? Directory.EnumerateFiles(Texts, name, anyCase).FirstOrDefault() : null;
    }

    /// <summary>What the file at a path says, or what a source says instead; null with an error line when nothing does.</summary>
    internal DataNode? Read(Type type, string path, out object? made)
    {
        made = null;
        string file = FileOf(type, path);
        if (readAhead.TryRemove(file, out var node))
            return node;
        if (File.Exists(file))
            return TryParse(file);
        foreach (var source in Sources)
        {
            made = source.Make(type, path);
            if (made is not (string or DataNode))
            {
                if (made != null)
                    return null;
                continue;
            }
            string origin = $"{FolderOf(type)}/{path} of {source.GetType().Name}";
            var written = made as DataNode;
            string json = made as string ?? "";
            made = null;
            return written?.From(origin) ?? TryParse(origin, () => Encoding.UTF8.GetBytes(json));
        }
        return null;
    }

    /// <summary>Null when its file is broken. What a source made as a whole is taken as it is.</summary>
    internal object? ReadTemplate(string path, Template? known)
    {
        var reader = new TemplateReader(this, binder);
        if (reader.WholeOf(path, [], out object? made) is not { } node)
            return made;
        // Known before it is filled: templates may refer to each other in a circle.
        var template = known ?? new Template(path, this);
        loaded[(FolderOf(typeof(Template))!, path)] = template;
        reader.Read(template, node);
        return template;
    }

    private object? Make(Type type, (string Folder, string Path) key)
    {
        if (type == typeof(Template))
            return ReadTemplate(key.Path, null);
        var node = Read(type, key.Path, out object? made);
        if (node == null)
        {
            Name(made, key.Path);
            return made;
        }
        if (type == typeof(SceneFile))
            return new SceneFile(new TemplateReader(this, binder).ReadScene(key.Path, node));
        var asset = binder.Make(type, node);
        if (asset == null)
            return null;
        // Known before it is filled: assets may refer to each other in a circle.
        loaded[key] = asset;
        Name(asset, key.Path);
        foreach (var part in WithThoseItExtends(type, node))
            binder.Fill(asset, part, null);
        try
        {
            (asset as DataAsset)?.OnLoaded();
        }
        catch (Exception error)
        {
            World.Log.Error($"{node.File} is not usable", error);
        }
        return asset;
    }

    /// <summary>From the first to the last, whose fields win.</summary>
    private List<DataNode> WithThoseItExtends(Type type, DataNode node)
    {
        List<DataNode> parts = [node];
        while (parts[0]["extends"] is { Kind: DataKind.Text } parent)
        {
            if (Read(type, parent.Text, out _) is not { } next || parts.Exists(part => part.File == next.File))
            {
                binder.Report(parent, $"\"{parent.Text}\" cannot be extended");
                break;
            }
            parts.Insert(0, next);
        }
        return parts;
    }

    private static void Name(object? asset, string path)
    {
        // A source can give what lies in another file, and has its name from there.
        if (asset is not DataAsset { AssetPath: "" } data)
            return;
        data.AssetPath = path;
        data.AssetName = path[(path.LastIndexOf('/') + 1)..];
    }

    /// <summary>Asked for in every frame by some, so the path is taken apart only once.</summary>
    private Picture? LoadPicture(string path)
    {
        var source = Pictures;
        if (source != pictureSource)
        {
            pictureSource = source;
            pictures.Clear();
        }
        if (!pictures.TryGetValue(path, out var picture))
        {
            int palette = path.IndexOf('@');
            picture = pictures[path] = palette < 0 ? source.Get(path) : source.Get(path[..palette], path[(palette + 1)..]);
        }
        return picture;
    }

    private DataNode? TryParse(string file) => TryParse(Path.GetRelativePath(Root, file).Replace('\\', '/'), () => File.ReadAllBytes(file));

    private DataNode? TryParse(string name, Func<byte[]> read)
    {
        try
        {
            return DataNode.Parse(name, read());
        }
        catch (FormatException error)
        {
            World.Log.Error(error.Message);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            World.Log.Error($"{name} cannot be read", error);
        }
        return null;
    }

    private string FileOf(Type type, string path) =>
        Path.Combine(Root, FolderOf(type) ?? throw new ArgumentException($"{type.Name} is no asset"), path + ".json");
}
