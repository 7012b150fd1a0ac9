using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A prize of an event's board: its sign, which places and which score win it, and what it brings.</summary>
public sealed class EventPrizeRow : Component
{
    private Image plate;

    /// <summary>Plates of other prizes, and of the player's.</summary>
    private List<Picture> plates = [];

    private Image emblem;
    private Text txtRank;
    private Text txtScore;
    private Template cellPrefab;
    private SceneObject holder;
    private readonly List<RewardCellController_v2> cells = [];

    public void SetData(Picture? icon, string rank, int minimumScore, IReadOnlyList<WSRewardData> rewards, bool isOwn = false)
    {
        plate.Picture = plates[isOwn ? 1 : 0];
        emblem.Picture = icon;
        txtRank.Content = rank;
        txtRank.Style = isOwn ? TextStyles.Title : TextStyles.Heading;
        txtScore.Color = Color.Parse(isOwn ? "#6B3FA0" : "#DCD4FA");
        txtScore.Content = minimumScore >= 1 ? FBUtils.SafeStringFormat(Terms.Get("Leaderboard/From"), AbbrevationUtility.AbbreviateAmount(minimumScore)) : "";
        RewardCellController_v2.ShowAll(rewards, cells, cellPrefab, holder);
    }
}

/// <summary>The prizes of a day of the sky tour. The player's is marked.</summary>
public sealed class TourTheSkyDailyPrizesController : Component
{
    private Template rowPrefab;
    private readonly List<EventPrizeRow> rows = [];

    /// <param name="percentageRank">The player's rank as a share of all players, in percent.</param>
    public void Show(int absoluteRank, float percentageRank, float score)
    {
        var table = GameInformation.instance.eventInfo.tourTheSkyDailyPrizeInfo;
        var own = table.Reached(absoluteRank, percentageRank, score);
        rows.Show(table.prizes.Count, rowPrefab, Object, (row, i) =>
        {
            var item = table.prizes[i];
            row.SetData(item.icon, item.topDescription, item.minimumScore, item.rewards.ConvertAll(static reward => new WSRewardData(reward)), item == own);
        });
    }
}

/// <summary>The prizes of an event's leaderboard, as they are sent.</summary>
public sealed class EventPrizeBoard : Component
{
    private Template rowPrefab;
    private readonly List<EventPrizeRow> rows = [];

    public void Show(WSDungeonEventPrizeResponse reply)
    {
        var looks = GameInformation.instance.eventInfo.eventPrizeInfo;
        rows.Show(reply.prizeBoard.Count, rowPrefab, Object, (row, i) =>
        {
            var tier = reply.prizeBoard[i];
            row.SetData(looks.IconOf(tier.prize), tier.RankText, tier.minimumScore, tier.rewards);
        });
    }
}
