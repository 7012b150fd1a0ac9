namespace Cindertide.Game;

/// <summary>Which builds the operators still accept.</summary>
public sealed class VersionInfoData
{
    public const string fullVersionCode = "7042016";

    [Build]
    public string minimumRequiredVersion = "";

    [Build]
    public string newestVersion = "";

    public List<string> buggyVersions = [];

    /// <summary>This build must be replaced before it can be played on.</summary>
    public bool IsUpdateForced => IsNewerThan(minimumRequiredVersion, fullVersionCode) || buggyVersions?.Contains(fullVersionCode) == true;

    public bool IsUpdateOffered => IsNewerThan(newestVersion, fullVersionCode);

    /// <summary>Compares numbers as numbers; anything else as text.</summary>
    public static bool IsNewerThan(string version, string other) =>
        long.TryParse(version, out long a) && long.TryParse(other, out long b) ? a > b : string.CompareOrdinal(version, other) > 0;
}
