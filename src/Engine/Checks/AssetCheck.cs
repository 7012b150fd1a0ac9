using System.Reflection;

namespace Cindertide.Engine;

/// <summary>Reads everything that authors wrote and collects the mistakes, so that they show before anybody plays.</summary>
public sealed class AssetCheck
{
    private readonly World world;
    private readonly AssetStore assets;
    private readonly HashSet<string> textFiles;
    private readonly SortedSet<string> problems = new(StringComparer.Ordinal);
    private readonly Dictionary<MemberInfo, string> filled = [];

    private AssetCheck(World world)
    {
        this.world = world;
        assets = world.Get<AssetStore>();
        string texts = Path.Combine(assets.Root, "text");
        textFiles = Directory.Exists(texts) ? [.. Directory.GetFiles(texts, "*.json").Select(file => Path.GetFileNameWithoutExtension(file))] : [];
    }

    public int Count { get; private set; }

    public IReadOnlyCollection<string> Problems => problems;

    /// <summary>The fields and properties that files fill, with the first place of each.</summary>
    public IReadOnlyDictionary<MemberInfo, string> Filled => filled;

    /// <summary>Texts that are still shown in English, by language.</summary>
    public IReadOnlyDictionary<string, List<string>> Untranslated { get; private set; } = new Dictionary<string, List<string>>();

    /// <summary>Loads the assets of the current world that are not loaded yet; use a fresh one.</summary>
    /// <param name="languages">Those that the game offers, with texts or without.</param>
    public static AssetCheck Run(params IEnumerable<string> languages)
    {
        var check = new AssetCheck(World.Current);
        check.assets.TextRead = check.LookUp;
        check.assets.MemberFilled = (member, value) => check.filled.TryAdd(member, value.Place);
        // What stumbles over one table still looks at the others.
        check.Try("templates", check.CheckTemplates);
        check.Try("data", check.CheckFolders);
        check.Try("text", () => check.CheckTexts(languages));
        check.Try("fields", check.CheckFields);
        (check.assets.TextRead, check.assets.MemberFilled) = (null, null);
        foreach (string error in check.world.Log.Errors)
            check.problems.Add(error);
        return check;
    }

    private void CheckTemplates()
    {
        foreach (string path in assets.PathsIn(typeof(Template)))
        {
            Count++;
            // Copying compiles what copies need and finds fields that cannot be copied.
            Try(path, () => CheckClips(Assets.Load<Template>(path)?.Prototype.CopyOutside()));
        }
        foreach (string path in assets.PathsIn(typeof(SceneFile)))
        {
            Count++;
            Try(path, () => CheckClips(Assets.Load<SceneFile>(path)?.Objects.CopyOutside()));
        }
    }

    /// <summary>Ties every clip to the copy's objects and operations, which reports those that are missing.</summary>
    private static void CheckClips(SceneObject? copy)
    {
        if (copy == null)
            return;
        var figures = new List<Figure>();
        copy.GetAllInChildren(figures, includeInactive: true);
        foreach (var figure in figures)
            figure.FindParts();
        var animators = new List<Animator>();
        copy.GetAllInChildren(animators, includeInactive: true);
        foreach (var animator in animators)
            animator.FindAllStates();
    }

    /// <summary>Data assets and all other classes that have a folder. The file says which class it is where there are several.</summary>
    private void CheckFolders()
    {
        foreach (var type in TypeNames.WithAttribute<AssetFolderAttribute>().Select(FirstWithFolder).Distinct())
        {
            if (type == typeof(Template) || type == typeof(SceneFile))
                continue;
            foreach (string path in assets.PathsIn(type))
            {
                Count++;
                Try(path, () =>
                {
                    if (assets.Load(type, path) is DataAsset data)
                        problems.UnionWith(data.Problems().Select(problem => $"{path}: {problem}"));
                });
            }
        }
    }

    /// <summary>A field that cannot be missing is filled by every template, unless only code fills it.</summary>
    private void CheckFields()
    {
        var code = new ProgramCode(static _ => true);
        var nullability = new NullabilityInfoContext();
        foreach (var (field, filled, empty) in TemplateFields.All())
        {
            if (empty.Count == 0 || filled.Count == 0 && code.IsWritten(field) || nullability.Create(field).WriteState != NullabilityState.NotNull)
                continue;
            string others = empty.Count == 1 ? "" : $", as in {empty.Count - 1} more";
            problems.Add($"{empty[0]}: {field.DeclaringType!.Name}.{field.Name} is empty{others}: fill it, or say in the code with a \"?\" that it can be missing");
        }
    }

    private void CheckTexts(IEnumerable<string> languages)
    {
        var texts = new TextCheck(assets, languages);
        Count += texts.Run();
        problems.UnionWith(texts.Problems);
        Untranslated = texts.Untranslated;
    }

    /// <summary>Other fields can hold a term as well: it begins with the name of a file of texts.</summary>
    private void LookUp(DataNode node, string text, bool isTerm)
    {
        if (text != "" && (isTerm || LooksLikeTerm(text)) && !Terms.Has(text))
            problems.Add($"{node.Place}: there is no text for \"{text}\"");
    }

    private bool LooksLikeTerm(string text) => text.Split('/') is [var first, not ""] && textFiles.Contains(first);

    private void Try(string path, Action load)
    {
        try
        {
            load();
        }
        catch (Exception error)
        {
            problems.Add($"{path}: {error.Message}");
        }
    }

    private static Type FirstWithFolder(Type type)
    {
        while (!type.IsDefined(typeof(AssetFolderAttribute), inherit: false))
            type = type.BaseType!;
        return type;
    }
}
