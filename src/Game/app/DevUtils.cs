using Cindertide.Engine;

namespace Cindertide.Game;

public static partial class DevUtils
{
    /// <summary>Opens a letter to the support in the player's own mail program, with the facts that help to answer it.</summary>
    public static void SendSupportEmail()
    {
        var player = DataManager.Instance?.playerData;
        string subject = $"{Constant.productName} ticket {FBUtils.GenerateRandomString(8)}";
        string body = $"""
            Version: {VersionInfoData.fullVersionCode}
            System: {Environment.OSVersion}
            Player: {Known(player?.socialId)}
            Level: {Known(player?.level.ToString())}, VIP {Known(player?.vipData.vipLevel.ToString())}
            Story map: {Known(DataManager.Instance?.storyModeData.currentMap.ToString())}

            {Terms.Get("UI/TypeYourProblem")}

            """;
        World.Current.Get<Display>().OpenLink($"{Constant.LINK_EMAIL}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}");
    }

    private static string Known(string fact) => string.IsNullOrEmpty(fact) ? "n/a" : fact;
}
