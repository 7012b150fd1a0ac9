namespace Cindertide.Game;

public class MailDetail
{
    public enum MailType
    {
        Person,
        Event,
        Error,
        Vip,
        SpecialPack,
        LeaderBoard,
        SocialPoint,
        Message,
        League,
        DailyLogin,
        SeasonPassReward,
        PremiumCardRewards,
        SuperPremiumCardRewards,
        ContentUpdate,
        VipDaily,
        ChapterPack,
        ServerCompensation,
        ServerRestoreAccount,
        EventNewbie,
        NavyRank,
        Default,
    }

    public string id;

    /// <summary>On the league's board, in the letter that brings the prize of a week; 0 in all others.</summary>
    public int place;

    /// <summary>The title, or who sent it.</summary>
    public string name;

    public MailType kind;
    public string avatar;
    public WSRewardData? reward;

    /// <summary>Mails with several rewards have no <see cref="reward"/>.</summary>
    public List<WSRewardData>? MultipleRewards;

    public bool hasSeen;
    public string friendName;
    public string eventName;

    /// <summary>A text or its term.</summary>
    public string message;

    public string subTitle;

    /// <summary>The minimum date while it is not set.</summary>
    public DateTime expireIn;

    /// <summary>A title in the player's language, with a number in it that stays as it was on the day.</summary>
    public static string Titled(string term, int number) => FormattableString.Invariant($"localize:{term}:{number}");

    public MailDetail()
    {
    }

    public MailDetail(WSMail mail)
    {
        id = mail.id;
        name = mail.name;
        kind = mail.kind;
        avatar = mail.avatar;
        reward = mail.reward;
        eventName = mail.eventName;
        hasSeen = mail.hasSeen;
        message = mail.message;
        ExpireAfter(mail.timeLeft);
    }

    /// <summary>The first question sets the time of a mail that has none.</summary>
    public bool hasExpired
    {
        get
        {
            if (expireIn == DateTime.MinValue)
                ExpireAfter(0);
            return DateTimeHelper.Instance.GetInternetTimeNow() >= expireIn;
        }
    }

    /// <summary>Whole seconds.</summary>
    public int timeLeft => (int)Math.Clamp((expireIn - DateTimeHelper.Instance.GetInternetTimeNow()).TotalSeconds, 0, int.MaxValue);

    public bool mailFromAdmin => kind != MailType.Person;

    /// <summary>All that it brings now, one reward or several.</summary>
    public IEnumerable<WSRewardData> Rewards => Content.Select(ItemInfo.ForOwner);

    private List<WSRewardData> Content => MultipleRewards is { Count: > 0 } ? MultipleRewards : reward != null ? [reward] : [];

    /// <summary>Below 1 second: the usual 30 days.</summary>
    public void ExpireAfter(int seconds) => expireIn = DateTimeHelper.Instance.GetTimeNow().AddSeconds(seconds < 1 ? GameConstant.expireMailTime : seconds);

    /// <summary>Packages are shown, and come, as what is in them.</summary>
    public MailDetail Unpacked()
    {
        List<WSRewardData> content = [.. Content.SelectMany(ItemInfo.Unpack)];
        if (content.SequenceEqual(Content))
            return this;
        // What came with a list keeps one, also of a single thing.
        reward = MultipleRewards == null && content is [var single] ? single : null;
        MultipleRewards = reward == null ? content : null;
        return this;
    }

    /// <summary>Says what the mail brings; it grants nothing. A message has nothing to claim and does not answer.</summary>
    public void Claim(Action<ClaimMailResult> callback)
    {
        if (kind != MailType.Message)
            callback?.Invoke(new() { status = ClaimMailResult.Status.Successful, reward = reward });
    }
}
