using System.Text.Json;
using System.Text.RegularExpressions;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Words that a template or a scene shows as they are written there: who plays in another language reads them in English. The gallery may.</summary>
internal static partial class PlainTexts
{
    public static List<string> Run()
    {
        var problems = new List<string>();
        string root = World.Current.Get<AssetStore>().Root;
        foreach (string folder in (string[])["templates", "scenes"])
        {
            foreach (string file in Directory.EnumerateFiles(Path.Combine(root, folder), "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            {
                string name = Path.GetRelativePath(root, file).Replace('\\', '/');
                if (name.StartsWith(folder + "/gallery", StringComparison.Ordinal))
                    continue;
                using var tree = JsonDocument.Parse(File.ReadAllText(file), DesignersFiles.AsWritten);
                Look(tree.RootElement, name, problems);
            }
        }
        return problems;
    }

    private static void Look(JsonElement node, string file, List<string> problems)
    {
        if (node.ValueKind == JsonValueKind.Array)
        {
            foreach (var child in node.EnumerateArray())
                Look(child, file, problems);
        }
        else if (node.ValueKind == JsonValueKind.Object)
        {
            foreach (var field in node.EnumerateObject())
            {
                if (field.Value.ValueKind != JsonValueKind.String)
                    Look(field.Value, file, problems);
                else if (field.Name is "content" or "caption" && field.Value.GetString() is { } text && IsWords(text))
                    problems.Add($"{file}: \"{text}\" stays English in every language: write it into assets/text and name its term "
                        + $"({(field.Name == "content" ? "\"term\" in place of \"content\"" : "\"caption\" takes it")})");
            }
        }
    }

    private static bool IsWords(string text) =>
        text[..Math.Min(text.Length, 1)] != "#" && text != Constant.productName && !Terms.Has(text) && Letters().IsMatch(Tags().Replace(text, ""));

    [GeneratedRegex(@"\p{L}{2}")]
    private static partial Regex Letters();

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tags();
}
