using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A letter with rewards that the operators send to everybody.</summary>
public class ThankYouLetter
{
    public string Id = "";
    public string Title = "";
    public string Desc = "";

    /// <summary>Items with their quantities: "1:100&amp;0:500".</summary>
    public string rewardText = "";

    // Builds of the program that get it.
    public int FromVersion = -1;
    public int ToVersion = -1;

    public string DateExpired = "";

    /// <summary>Letters that have arrived and are still valid.</summary>
    public static IEnumerable<ThankYouLetter> Current =>
        RemoteTables.Get<List<ThankYouLetter>>(FirebaseRemoteConfigKey.kThankYouLettersConfig).Where(letter => DateTimeHelper.Instance.GetTimeNow() < letter.DateTimeExpire
            && ApplicationManager.VersionCodeAsInt >= letter.FromVersion && ApplicationManager.VersionCodeAsInt <= letter.ToVersion && letter.rewards.Count > 0);

    public DateTime DateTimeExpire => DateTime.TryParse(DateExpired, CultureInfo.InvariantCulture, out var date) ? date : DateTime.MinValue;

    /// <summary>Made anew each time.</summary>
    public List<WSRewardData> rewards => ReadRewards(rewardText, '&');

    /// <summary>Items with their quantities, joined by a sign.</summary>
    internal static List<WSRewardData> ReadRewards(string text, char separator) =>
    [
        .. (text ?? "").Split(separator).Select(entry => entry.Split(':')).Where(parts => parts.Length >= 2)
            .Select(parts => new WSRewardData(new StackableItemData((ItemInfo.ItemID)DataHelper.ReadInt(parts[0]), DataHelper.ReadInt(parts[1])))),
    ];
}
