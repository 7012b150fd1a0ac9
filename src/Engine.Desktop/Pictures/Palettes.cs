using System.Text.Json;

namespace Cindertide.Engine.Desktop;

/// <summary>
/// The colours that fill {main}, {light}, {dark} and {glow}. Each art folder brings its own in a kit.json: elements look
/// a little different on screens and in battle, and only screens know button roles.
/// </summary>
internal sealed class Palettes
{
    private readonly Dictionary<(string Folder, string Name), (string Mark, string Colour)[]> palettes = [];

    public Palettes(string artFolder)
    {
        foreach (string folder in (string[])["battle", "ui"])
        {
            string kit = Path.Combine(artFolder, folder, "kit.json");
            if (File.Exists(kit))
                Read(folder, kit);
        }
    }

    /// <summary>The drawing in the palette's colours; false for an unknown palette, which gives the neutral one.</summary>
    public bool Fill(ref string drawing, string picturePath, string name)
    {
        string folder = picturePath.StartsWith("ui/", StringComparison.Ordinal) ? "ui" : "battle";
        bool known = true;
        if (name == "")
            name = folder == "battle" ? "neutral" : picturePath.EndsWith("/title", StringComparison.Ordinal) ? "fire" : "primary";
        if (!palettes.TryGetValue((folder, name.ToLowerInvariant()), out var colours))
        {
            known = false;
            if (!palettes.TryGetValue((folder, "neutral"), out colours))
                return false;
        }
        foreach (var (mark, colour) in colours)
            drawing = drawing.Replace(mark, colour);
        return known;
    }

    private void Read(string folder, string kit)
    {
        using var document = JsonDocument.Parse(File.ReadAllText(kit));
        foreach (string group in (string[])["elements", "roles"])
        {
            if (!document.RootElement.TryGetProperty(group, out var entries))
                continue;
            foreach (var palette in entries.EnumerateObject())
                palettes[(folder, palette.Name)] = [.. palette.Value.EnumerateObject().Select(colour => ($"{{{colour.Name}}}", colour.Value.GetString()!))];
        }
    }
}
