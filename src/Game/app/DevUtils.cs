using Cindertide.Engine;

namespace Cindertide.Game;

public static partial class DevUtils
{
    /// <summary>Windows opens no longer address, and a Japanese letter counts as nine.</summary>
    private const int LongestAddress = 2000;

    /// <summary>Opens a letter to the support in the player's own mail program, with the facts that help to answer it.</summary>
    /// <param name="issue">What the player has written already.</param>
    /// <returns>False when no program has opened.</returns>
    public static bool SendSupportEmail(string issue = "")
    {
        var player = DataManager.Instance?.playerData;
        var machine = World.Current.Find<Machine>() ?? new();
        string subject = $"{Constant.productName} ticket {FBUtils.GenerateRandomString(8)}";
        string address = With(issue == "" ? Terms.Get("UI/TypeYourProblem") : issue);
        if (address.Length > LongestAddress && issue != "")
        {
            World.Current.Get<Input>().WriteClipboard(issue);
            address = With(Terms.Get("UI/SupportTooLong"));
        }
        return OpenLink(address);

        string With(string words) => $"mailto:{Makers.Support}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString($"""
            Version: {VersionInfoData.fullVersionCode}
            System: {machine.System}, {machine.Memory} MB
            Graphics: {Known(machine.Graphics)}, {machine.GraphicsMemory} MB
            Player: {Known(player?.userId)}
            Level: {Known(player?.level.ToString())}, VIP {Known(player?.vipData.vipLevel.ToString())}
            Story map: {Known(DataManager.Instance?.storyModeData.currentMap.ToString())}

            {words}

            """)}";
    }

    /// <summary>In the player's own program for it. Who has none is told the address.</summary>
    /// <returns>False when no program has opened.</returns>
    public static bool OpenLink(string address)
    {
        try
        {
            World.Current.Get<Display>().OpenLink(address);
            return true;
        }
        catch (Exception error) when (error is System.ComponentModel.Win32Exception or InvalidOperationException or PlatformNotSupportedException)
        {
            World.Current.Log.Warning($"Nothing opens links here: {error.Message}");
            var place = new Uri(address);
            string name = place.Scheme == Uri.UriSchemeMailto ? $"{place.UserInfo}@{place.Host}" : place.GetLeftPart(UriPartial.Path);
            PopupManager.Instance.CreatePopupMessage(Constant.kNotice, FBUtils.SafeStringFormat(Terms.Get("UI/OpenYourself"), name), Constant.kOk);
            return false;
        }
    }

    private static string Known(string? fact) => string.IsNullOrEmpty(fact) ? "n/a" : fact;
}
