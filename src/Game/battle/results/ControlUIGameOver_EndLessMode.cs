using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>After an endless battle: the score, what it means in the league, and the day's gift boxes.</summary>
public class ControlUIGameOver_EndLessMode : IGameOverUIController
{
    public PanelResultInfo_EndlessMode panelResult;
    public PanelGiftBox panelGiftBox;
    public PanelLeagueResult panelLeague;

    private bool hasCelebrated;

    private static DataSubmitScoreEndlessMode? Result => DataManager.Instance.dataSubmitScoreEndlessMode;

    protected override bool IsGood => true;

    protected override string Title => Terms.Get("Battle/WellFlown");

    /// <summary>It follows the week's best score, which this flight may have raised.</summary>
    protected override int StaminaAgain => BattleMode.Current.Stamina;

    protected override string Place =>
        FBUtils.SafeStringFormat(Terms.Get("Battle/EndlessPlace"), TimeSpan.FromSeconds(Battle.SecondsPlayed).ToString(@"m\:ss"), Math.Max(Battle.waveManager?.indexWave ?? 1, 1));

    protected override void Fill()
    {
        base.Fill();
        hasCelebrated = false;
        panelResult.Install(Tally);
        panelLeague.Install(Result?.leagueRankChanged, Battle.Promise.IsOver);
        panelGiftBox.Install(Result?.response?.rewardData ?? new(), panelReward.Add);
    }

    protected override IEnumerator ShowParts()
    {
        yield return panelResult.Show();
        yield return panelLeague.Show();
        yield return base.ShowParts();
        yield return panelGiftBox.Show();
    }

    protected override bool ShowsMore() => base.ShowsMore() || panelGiftBox.Open();

    protected override string? ReportOf(Action go) => go == GoHome ? "click_home_endless_mode" : null;

    protected override bool HasAdvert(Action? go) => true;

    protected override string PlaceOfChest => "additional_reward_endless";

    /// <summary>A better place, then a higher league, each on a panel of its own; after them the way goes on.</summary>
    protected override void TakeLeave(Action go)
    {
        if (hasCelebrated || !BattleMode.Current.IsLeague)
        {
            go();
            return;
        }
        hasCelebrated = true;
        LeagueNews.Tell(Result, go);
    }
}

/// <summary>A score that counts up, beside the best one.</summary>
public class PanelResultInfo_EndlessMode : Component
{
    private const float TimeOfCount = 0.5f;

    public Text textScore;

    /// <summary>What the squad's bonuses have added, and the best score before.</summary>
    public Text textHighScore;

    /// <summary>Unrolls for a new record.</summary>
    public SceneObject imgTextNew;

    /// <summary>Hears of every number on the way to the last one.</summary>
    public Action<float> Counted { get; set; }

    private float targetScore;
    private bool hasNewBest;

    public void Install(CollectionInfo tally)
    {
        (targetScore, hasNewBest) = (BattleMode.Current.ScoreOf(tally), tally.hasBestScore);
        ShowScore(0);
        string best = tally.highScore > 0 ? FBUtils.SafeStringFormat(Terms.Get(hasNewBest ? "Battle/BestBefore" : "Battle/Best"), Markup.Score(tally.highScore)) : "";
        string bonus = BattleMode.Current.CountsBonusScore && tally.bonusScore > 0 ? Markup.Coloured(FBUtils.SafeStringFormat(Terms.Get("Battle/BonusScore"), Markup.Score(tally.bonusScore)), Markup.Gain) : "";
        textHighScore.Content = $"{bonus}  {best}".Trim();
        imgTextNew.Active = false;
    }

    public IEnumerator Show()
    {
        yield return Tween.Value(0, targetScore, TimeOfCount, ShowScore).Eased(Ease.OutQuad).LinkTo(this);
        if (!hasNewBest)
            yield break;
        imgTextNew.Active = true;
        imgTextNew.LocalScale = new(0, 1);
        yield return Tween.Scale(imgTextNew, 1, 0.25f).Eased(Ease.OutBack);
    }

    private void ShowScore(float score)
    {
        textScore.Content = Markup.Score(score);
        Counted?.Invoke(score);
    }
}
