using System.Globalization;
using System.Text.Json.Nodes;

namespace Cindertide.Devtools;

public enum BugType
{
    None,
    BattlePass,
    Battle,
    Advertising,
}

/// <summary>What went wrong, and where missions and season pass stood.</summary>
public sealed record BugDetail(string title, string userID, string stackTrace, JsonNode? seasonPassData, JsonNode? missionData);

public static class BugReporter
{
    /// <summary>One for each day, kind and title: a later one takes its place.</summary>
    /// <param name="bugID">The place in the game that it belongs to.</param>
    public static bool PostBug(string title, string stackTrace, BugType bugType, int bugID)
    {
        var player = DataManager.Instance.playerData;
        return ReportFile.Write(Path.Combine("BugReport", bugID.ToString(CultureInfo.InvariantCulture)),
            string.Create(CultureInfo.InvariantCulture, $"{player.socialId}_{title}_{bugType}_{DateTime.Now:dd-MM-yyyy}"),
            new BugDetail(title, player.socialId, stackTrace, JsonNode.Parse(SaveFormat.Write(player.seasonPassData)), JsonNode.Parse(SaveFormat.Write(DataManager.Instance.missionData))));
    }
}
