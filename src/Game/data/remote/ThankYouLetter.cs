namespace Cindertide.Game;

/// <summary>A letter with rewards that the operators send to everybody.</summary>
public class ThankYouLetter
{
    public string Id = "";
    public string Title = "";
    public string Desc = "";

    /// <summary>Items with their quantities: "1:100&amp;0:500".</summary>
    [Items('&')]
    public string rewardText = "";

    // Builds of the program that get it.
    [Limits(-1, int.MaxValue)]
    public int FromVersion = -1, ToVersion = -1;

    [Date]
    public string DateExpired = "";

    /// <summary>Letters that have arrived and are still valid.</summary>
    public static IEnumerable<ThankYouLetter> Current =>
        RemoteTables.Get<List<ThankYouLetter>>(FirebaseRemoteConfigKey.kThankYouLettersConfig).Where(letter => DateTimeHelper.Instance.GetTimeNow() < letter.DateTimeExpire
            && ApplicationManager.VersionCodeAsInt >= letter.FromVersion && ApplicationManager.VersionCodeAsInt <= letter.ToVersion && letter.rewards.Count > 0);

    public DateTime DateTimeExpire => DateTimeUtils.Read(DateExpired);

    /// <summary>Made anew each time.</summary>
    public List<WSRewardData> rewards => ItemText.ReadRewards(rewardText, '&');
}
