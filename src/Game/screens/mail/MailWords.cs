using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How letters look: most are written by their kind, some bring words of their own.</summary>
internal static class MailWords
{
    private const string Translated = "localize:";

    public static string TitleOf(MailDetail mail) => Term(mail) is { } term ? Numbered(term)
        : mail.name is not (null or "" or Constant.productName) ? mail.name : Word(mail, "Title", null) ?? Terms.Get("Mail/Gift_Title");

    /// <summary>Below the title; empty where the kind has none. A letter with a title of its own also brings its note, or none.</summary>
    public static string NoteOf(MailDetail mail)
    {
        if (!string.IsNullOrEmpty(mail.subTitle))
            return mail.subTitle;
        if (Term(mail)?.Split("_Title") is [var own, _] && own.StartsWith("Mail/", StringComparison.Ordinal))
            return Terms.Has(own + "_Note") ? Terms.Get(own + "_Note") : "";
        return Term(mail) == null && mail.name is not (null or "" or Constant.productName) ? "" : Word(mail, "Note", null) ?? "";
    }

    /// <summary>What the letter says.</summary>
    public static string TextOf(MailDetail mail)
    {
        // Those about updates carry the name of theirs.
        string? message = mail.kind == MailDetail.MailType.ContentUpdate ? "Mail/ContentUpdate_Text" : mail.message;
        string player = DataManager.Instance.playerData.name, text = !string.IsNullOrEmpty(message) ? Terms.Has(message.Split(':', '\n')[0]) ? Translate(message) : message
            : mail.place > 0 ? FBUtils.SafeStringFormat(Terms.Get("Mail/League_Place"), TitleOf(mail), mail.place)
            : Word(mail, "Text", TitleOf(mail)) ?? (ComesDaily(mail) ? FBUtils.SafeStringFormat(Terms.Get("Mail/Daily_Text"), TitleOf(mail)) : Terms.Get("Mail/Gift_Text"));
        return $"{FBUtils.SafeStringFormat(Terms.Get("Mail/Greeting"), player == "" ? Terms.Get("UI/NewPilot") : player)}<br><br>{text}";
    }

    public static string TimeOf(MailDetail mail)
    {
        var left = TimeSpan.FromSeconds(mail.timeLeft);
        return left.TotalDays >= 1 ? FBUtils.SafeStringFormat(Terms.Get("UI/Days"), left.Days) : FBUtils.SafeStringFormat(Terms.Get("UI/Hours"), Math.Max(left.Hours, 1));
    }

    public static Picture? PictureOf(MailDetail mail) => mail.kind switch
    {
        MailDetail.MailType.League => SeasonV2PrizeInfos.Instance.prizes.Find(league => mail.name == Translated + league.nameTerm)?.icon ?? Icon("league-cup"),
        MailDetail.MailType.NavyRank => NavyRankInfo.Instance.list.Find(rank => mail.name == Translated + rank.rankNameLocalizeId)?.rankIcon ?? Icon("medal"),
        MailDetail.MailType.Vip or MailDetail.MailType.VipDaily => Icon("crown"),
        MailDetail.MailType.PremiumCardRewards or MailDetail.MailType.SuperPremiumCardRewards => Icon("premium-card"),
        MailDetail.MailType.SeasonPassReward => Icon("battle-pass"),
        MailDetail.MailType.Message or MailDetail.MailType.ContentUpdate => Icon("bell"),
        MailDetail.MailType.ServerCompensation or MailDetail.MailType.EventNewbie => Assets.Load<Picture>("ui/speakers/pell"),
        _ => Icon("gift"),
    };

    /// <summary>It wants a choice, or a nest where none is free, and waits for the player.</summary>
    public static bool WantsPlayer(MailDetail mail) => mail.Rewards.Any(static reward => reward.item is { } item
        && (ItemInfo.IsItemTimeEggChest(item.infoId) ? !ClaimRewardHelper.HasRoom(reward) : ItemInfo.IsRequireOpenByHand(item.infoId)));

    private static bool ComesDaily(MailDetail mail) => mail.kind
        is MailDetail.MailType.VipDaily or MailDetail.MailType.PremiumCardRewards or MailDetail.MailType.SuperPremiumCardRewards or MailDetail.MailType.SpecialPack;

    /// <summary>Of its title; null for one that is a text.</summary>
    private static string? Term(MailDetail mail) => mail.name?.StartsWith(Translated, StringComparison.Ordinal) == true ? mail.name[Translated.Length..] : null;

    /// <summary>Lines below the first one are no terms.</summary>
    private static string Translate(string message) => message.Split('\n') is [var first, .. var more] ? string.Join("<br>", [Numbered(first), .. more]) : "";

    /// <summary>"Mail/VipDaily_Title:3" has a number: see <see cref="MailDetail.Titled"/>.</summary>
    private static string Numbered(string term) => term.Split(':') is [var words, var number] ? FBUtils.SafeStringFormat(Terms.Get(words), number) : Terms.Get(term);

    /// <summary>Null when the kind has no such word, or one that nobody can complete.</summary>
    private static string? Word(MailDetail mail, string part, object? arg)
    {
        bool isHomelessEgg = mail.kind == MailDetail.MailType.Person && mail.Rewards.Any(reward => reward.item is { } item && ItemInfo.IsItemTimeEggChest(item.infoId));
        string term = $"Mail/{(isHomelessEgg ? "FullNests" : mail.kind)}_{part}";
        string? word = Terms.Has(term) ? Terms.Get(term) : null;
        return word == null || arg == null && word.Contains("{0}", StringComparison.Ordinal) ? null : FBUtils.SafeStringFormat(word, arg!);
    }

    private static Picture? Icon(string name) => Assets.Load<Picture>($"ui/icons/{name}");
}
