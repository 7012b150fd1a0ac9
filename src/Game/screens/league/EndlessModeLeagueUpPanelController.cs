using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player has reached a higher league: its sign, and how much Monday's prize has grown. From then on the league is theirs.</summary>
public sealed class EndlessModeLeagueUpPanelController : Celebration
{
    private const float TurnTime = 0.14f;

    private Image emblem;
    private Text txtName;
    private Text txtThen;
    private Template prizeCell;
    private SceneObject prizeHolder;
    private List<LeaguePrizeCell> cells = [];
    private SeasonV2PrizeItem? league;

    protected override string Fanfare => "ui/league-up";

    public override void StartShow()
    {
        var save = DataManager.Instance;
        var prizes = SeasonV2PrizeInfos.Instance.prizes;
        league = SeasonV2PrizeInfos.Instance.Reached(save.bestScoreInWeek2);
        var before = prizes.Find(other => other.id == save.leaderboardDataV2.currentLeagueRank) ?? prizes[0];
        save.leaderboardDataV2.currentLeagueRank = league!.id;
        ApplicationManager.enableSave = true;

        emblem.Picture = before.icon;
        txtName.Content = league.myName;
        var next = prizes.ElementAtOrDefault(prizes.IndexOf(league) + 1);
        txtThen.Content = next == null ? "" : FBUtils.SafeStringFormat(Terms.Get("Leaderboard/LeagueAt"), next.myName, AbbrevationUtility.AbbreviateAmount((long)next.minScore));
        var (now, then) = (LeaguePrize.Of(league), LeaguePrize.Of(before));
        cells.Show(now.Count, prizeCell, prizeHolder, (cell, i) => cell.SetData(now[i], then));
        Begin("EndlessModeLeagueUpPanelController_OnButtonNextClicked");
    }

    protected override IEnumerator Move()
    {
        yield return Tween.Scale(emblem.Object, new System.Numerics.Vector2(0, 1), TurnTime).InRealTime();
        emblem.Picture = league!.icon;
        yield return Tween.Scale(emblem.Object, 1, TurnTime).Eased(Ease.OutBack).InRealTime();
        foreach (var cell in cells.Where(cell => cell.Object.Active))
        {
            Spring(cell.Object);
            yield return Wait.RealSeconds(0.08f);
        }
    }

    protected override void Settle()
    {
        Tween.KillAll(emblem.Object);
        emblem.Object.LocalScale = new(1);
        emblem.Picture = league!.icon;
    }
}

public sealed class LeaguePrizeCell : Component
{
    private RewardCellController_v2 cell;
    private Text txtMore;

    /// <param name="before">What the former league gives.</param>
    public void SetData(WSRewardData reward, List<WSRewardData> before)
    {
        cell.SetData(reward);
        int more = LeaguePrize.Amount(reward) - (before.Find(other => other.item?.infoId == reward.item?.infoId) is { } old ? LeaguePrize.Amount(old) : 0);
        txtMore.Content = more > 0 ? string.Create(CultureInfo.InvariantCulture, $"+{AbbrevationUtility.AbbreviateAmount(more)}") : "";
    }
}
