using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>What developers want to look at later: a file for each report, in the folder "Reports" of the player's data.</summary>
public static class ReportFile
{
    /// <summary>On every system, whichever wrote it.</summary>
    private static readonly char[] notInNames = ['<', '>', ':', '"', '/', '\\', '|', '?', '*'];

    /// <summary>False when it could not be written; the log knows why.</summary>
    public static bool Write<T>(string folder, string name, T report)
    {
        string clean = string.Concat(name.Select(letter => notInNames.Contains(letter) || char.IsControl(letter) ? '-' : letter));
        string path = Path.Combine(ProgramFolders.Data, "Reports", folder, FBUtils.Truncate(clean, 100) + ".json");
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, GameJson.Write(report));
            World.Current.Log.Info($"Report {path}");
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            World.Current.Log.Error("The report is not written", error);
            return false;
        }
    }
}
