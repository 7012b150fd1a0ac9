namespace Cindertide.Game;

public class ThankYouLetterHistory
{
    public List<ThankYouLetterTracker> ListClaimedMails = [];

    public void InitData() => ListClaimedMails = [];
}

/// <summary>One compensation letter that was claimed.</summary>
public class ThankYouLetterTracker
{
    public DateTime ClaimedAt;
    public string Id;
}

/// <summary>A reward mail that was made once and is not made again.</summary>
public class RewardGeneratedTracker
{
    public string Id;
    public DateTime DateGenerated;
}

/// <summary>Rewarded videos watched for one item of the shops.</summary>
public class ShopItemTracker
{
    public string UID;
    public int NumAdsWatched;
}
