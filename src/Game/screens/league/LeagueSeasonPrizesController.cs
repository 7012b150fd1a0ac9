using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What each league brings when the week ends, the highest on top.</summary>
public sealed class LeagueSeasonPrizesController : PanelController
{
    private CDTimeView clock;
    private ScrollView scrollView;
    private Template rowPrefab;
    private Button btnBattle;
    private readonly List<LeaguePrizeRow> rows = [];

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        float best = DataManager.Instance.bestScoreInWeek2;
        var leagues = SeasonV2PrizeInfos.Instance.prizes.AsEnumerable().Reverse().ToList();
        int own = leagues.IndexOf(SeasonV2PrizeInfos.Instance.Reached(best)!);
        LeagueLeaderboardPanelV2Controller.ShowTimeLeft(clock);
        btnBattle.Caption = LeagueLeaderboardPanelV2Controller.BattleCaption;
        rows.Show(leagues.Count, rowPrefab, scrollView.Content.Object, (row, i) => row.SetData(leagues[i], i - own, best));
        scrollView.Content.RebuildNow();
        scrollView.Center(rows[own].Object.Frame!, atOnce: true);
    }

    public void OnButtonCloseClicked() => MainMenuScreenController.Current.GoBack();

    public void OnButtonBattleClicked() => LeagueLeaderboardPanelV2Controller.Fly();
}

public sealed class LeaguePrizeRow : Component
{
    private const float PassedAlpha = 0.55f;

    private Image plate;

    /// <summary>Plates of other leagues, and of the player's.</summary>
    private List<Picture> plates = [];

    private Image emblem;
    private Text txtName;
    private Text txtScore;
    private Template cellPrefab;
    private SceneObject holder;
    private readonly List<RewardCellController_v2> cells = [];

    /// <param name="place">How far below the player's league.</param>
    public void SetData(SeasonV2PrizeItem league, int place, float best)
    {
        bool isOwn = place == 0;
        Object.GetOrAdd<CanvasGroup>().Alpha = place > 0 ? PassedAlpha : 1;
        plate.Picture = plates[isOwn ? 1 : 0];
        emblem.Picture = league.icon;
        txtName.Content = league.myName;
        txtName.Style = isOwn ? TextStyles.Title : TextStyles.Heading;
        txtScore.Color = Color.Parse(isOwn ? "#6B3FA0" : "#DCD4FA");
        txtScore.Content = isOwn ? Terms.Get(best > 0 ? "Leaderboard/OnMonday" : "Leaderboard/NotYet")
            : FBUtils.SafeStringFormat(Terms.Get(place == -1 ? "Leaderboard/ToGo" : "Leaderboard/From"),
                AbbrevationUtility.AbbreviateAmount((long)(place == -1 ? league.minScore - best : league.minScore)));
        RewardCellController_v2.ShowAll(LeaguePrize.Of(league), cells, cellPrefab, holder);
    }
}
