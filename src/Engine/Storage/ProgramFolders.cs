namespace Cindertide.Engine;

/// <summary>Where the program finds its files and keeps the player's.</summary>
public static class ProgramFolders
{
    /// <summary>The environment variable that names another folder for <see cref="Data"/>.</summary>
    public const string DataVariable = "CINDERTIDE_DATA";

    /// <summary>The same for <see cref="Cache"/>.</summary>
    public const string CacheVariable = "CINDERTIDE_CACHE";

    /// <summary>The folder assets beside the program, or that of the working copy it was built in.</summary>
    public static string Assets { get; } = Chosen("CINDERTIDE_ASSETS") ?? FindAssets();

    private static readonly string own = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Cindertide");

    /// <summary>Saves, settings, logs.</summary>
    public static string Data => Chosen(DataVariable) ?? own;

    /// <summary>What can be made again at any time; the same for all players of this machine.</summary>
    public static string Cache { get; } = Chosen(CacheVariable) ?? Path.Combine(own, "cache");

    private static string? Chosen(string variable) =>
        Environment.GetEnvironmentVariable(variable) is { Length: > 0 } folder ? Path.GetFullPath(folder) : null;

    private static string FindAssets()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string assets = Path.Combine(folder.FullName, "assets");
            if (Directory.Exists(Path.Combine(assets, "art")))
                return assets;
        }
        return Path.Combine(AppContext.BaseDirectory, "assets");
    }
}
