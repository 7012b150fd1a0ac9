/*
 * Builds a temporary assets folder with extra templates and points an environment variable at it.
 * The constructor does all the work and Dispose takes it back, so processes that are to use the
 * folder must start between the two and end before the folder is deleted.
 */
using System.Text.Json;
using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>
/// The assets with five times as many templates, as the game may have one day: four copies of each, all of which the first
/// scene refers to. Programs started meanwhile use them.
/// </summary>
internal sealed class ManyTemplates : IDisposable
{
    private const int Copies = 4;
    private const string Variable = "CINDERTIDE_ASSETS", FirstScene = "SplashScreen";

    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("cindertide-assets-");

    public ManyTemplates()
    {
        string templates = Path.Combine(ProgramFolders.Assets, "templates");
        var names = new List<string>();
        foreach (string file in Directory.EnumerateFiles(ProgramFolders.Assets, "*", SearchOption.AllDirectories))
        {
            Copy(file, Path.GetRelativePath(ProgramFolders.Assets, file));
            // The separator at the end keeps out a neighbour whose name merely begins with the
            // same word.
            if (!file.StartsWith(templates + Path.DirectorySeparatorChar, StringComparison.Ordinal))
                continue;
            string name = Path.GetRelativePath(templates, file);
            for (int i = 1; i <= Copies; i++)
            {
                Copy(file, Path.Combine("templates", $"copy{i}", name));
                names.Add($"copy{i}/{Path.ChangeExtension(name, null).Replace('\\', '/')}");
            }
        }
        string scene = Path.Combine(folder.FullName, "scenes", FirstScene + ".json");
        string text = File.ReadAllText(scene).TrimEnd();
        // Cuts the copied scene at its last bracket, adds one inactive object and closes the array
        // again. The comma in front requires that the array already holds something.
        File.WriteAllText(scene, $$"""
            {{text[..text.LastIndexOf(']')]}}
            , { "name": "Far", "active": false, "components": { "SkillVolleyController": { "bulletPrefabs": {{JsonSerializer.Serialize(names)}} } } }]
            """);
        // Set last, when the folder is complete.
        Environment.SetEnvironmentVariable(Variable, folder.FullName);
    }

    public void Dispose()
    {
        Environment.SetEnvironmentVariable(Variable, null);
        folder.Delete(recursive: true);
    }

    private void Copy(string file, string name)
    {
        string copy = Path.Combine(folder.FullName, name);
        Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
        File.Copy(file, copy);
    }
}
