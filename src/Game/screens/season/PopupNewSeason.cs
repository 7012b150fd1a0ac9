using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The first visit after a season's end: the new one large, the old one as a line, and what lies in the mail.</summary>
public sealed class PopupNewSeason : IPopupController
{
    private const int MostGifts = 3;

    private Text txtAbout;
    private SeasonBand band;
    private CDTimeView time;
    private SceneObject old;
    private Text txtLevel;
    private Text txtName;
    private Text txtHowFar;
    private SceneObject mail;
    private SceneObject gifts;
    private Template cellPrefab;
    private Text txtMore;

    private readonly List<RewardCellController_v2> cells = [];

    private static DataManager Save => DataManager.Instance;

    /// <summary>Once for each season but a player's first. Null when there is nothing to tell.</summary>
    public static Routine? TellIfNew()
    {
        var pass = Save.playerData.seasonPassData;
        if (!pass.reset || !Save.missionData.enableSeasonPass)
            return null;
        pass.reset = false;
        ApplicationManager.enableSave = true;
        return Save.LastSeason == null ? null : PopupManager.Instance.ShowPopupNewBattlePass();
    }

    public void Init()
    {
        var pass = Save.playerData.seasonPassData;
        // Only the first one is for beginners.
        txtAbout.Content = Terms.Get(pass.ID == 2 ? "UI/BattlePassPromoted" : "UI/BattlePassAvailable");
        band.Show(pass.ID);
        time.Load(DateTimeHelper.Instance.ShownEnd(Save.nextSeasonPassDate));
        time.Play();
        var last = Save.LastSeason;
        old.Active = last != null;
        if (last != null)
        {
            txtLevel.Content = $"{last.currentStep}";
            txtName.Content = SeasonPassPanel.NameOf(last.ID);
            txtHowFar.Content = FBUtils.SafeStringFormat(Terms.Get("Season/ReachedLevel"), last.currentStep, last.maxStep);
        }
        // Letters of the season before it can wait there as well.
        var sent = Save.mailBoxData.listMails.Where(letter => letter is { kind: MailDetail.MailType.SeasonPassReward, hasSeen: false } && letter.name == last?.LetterTitle).SelectMany(letter => letter.Rewards).ToList();
        mail.Active = sent.Count > 0;
        RewardCellController_v2.ShowAll([.. sent.Take(MostGifts)], cells, cellPrefab, gifts);
        txtMore.Content = sent.Count > MostGifts ? $"+{sent.Count - MostGifts}" : "";
        AudioManager.PlaySound("ui/season-new");
        TakeBackKey("PopupNewSeason_Close", Close);
        Show();
    }
}
