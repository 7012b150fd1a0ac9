namespace Cindertide.Engine;

/// <summary>Which files of texts there are: "UI.json" and "UI.es.json" are the category UI, in English and Spanish.</summary>
internal sealed class TextFiles
{
    public TextFiles(AssetStore assets)
    {
        string folder = Path.Combine(assets.Root, "text");
        string[] names = !Directory.Exists(folder) ? []
            :
            [
                .. Directory.EnumerateFiles(folder, "*.json", SearchOption.AllDirectories)
                    .Select(file => Path.GetRelativePath(folder, file)[..^".json".Length].Replace('\\', '/')).Order(StringComparer.Ordinal),
            ];
        Count = names.Length;
        Languages = [.. names.Where(name => name.Contains('.')).Select(name => name[(name.IndexOf('.') + 1)..]).Distinct()];
        Categories = [.. names.Select(name => name.Split('.')[0]).Distinct()];
    }

    public int Count { get; }

    public IReadOnlyList<string> Categories { get; }

    /// <summary>All but English.</summary>
    public IReadOnlyList<string> Languages { get; }
}
