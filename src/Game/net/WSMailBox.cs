namespace Cindertide.Game.Drovemark;

public class WSMail
{
    public string id;
    public string name;
    public MailDetail.MailType kind;
    public string avatar;
    public WSRewardData reward;
    public bool hasSeen;

    /// <summary>Seconds.</summary>
    public int timeLeft;

    public string friendName;
    public string eventName;
    public string message;
}

public class WSMailBoxResponse : WSBaseDataResponse
{
    public List<WSMail> mails;
}

public class WSClaimAllRewardsMailBoxResponse : WSBaseDataResponse
{
    // The balances before the rewards were granted.
    public int gold;
    public int diamond;

    public List<WSRewardData> rewards = [];
}
