/*
 * Steps through made-up flights and shows the daily prizes for each, beside a board of event
 * prizes that is filled once. OnStarted makes sure that there is a player, fills the board and
 * shows the first flight; each further call of Fly shows the next.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>What a day of the sky tour brings after one flight and another, and the prizes of a leaderboard.</summary>
public sealed class EventPrizeShow : Component
{
    /// <summary>
    /// Place, best share in percent and score. The last two score less than the fourth, so results
    /// that fall are shown too.
    /// </summary>
    private static readonly (int Rank, float Share, float Score)[] flights = [(400, 80, 1_200), (90, 18, 6_000), (7, 1.4f, 12_000), (1, 0.2f, 34_000), (1, 0.2f, 15_000), (500, 100, 300)];

    private TourTheSkyDailyPrizesController day;
    private EventPrizeBoard board;
    private Text txtFlight;
    /// <summary>
    /// Raised before use, so -1 makes the first call show flight 0; after the sixth it begins
    /// again.
    /// </summary>
    private int flight = -1;

    public void Fly()
    {
        var (rank, share, score) = flights[++flight % flights.Length];
        txtFlight.Content = string.Create(Terms.Culture, $"Place {rank}, best {share}%, score {score:N0}");
        day.Show(rank, share, score);
    }

    protected override void OnStarted()
    {
        DataManager.BeginIfNobodyPlays();
        board.Show(new()
        {
            prizeBoard =
            [
                new() { prize = EventPrize.Prize1, absoluteRank = 3, minimumScore = 10_000, rewards = Prize(60) },
                new() { prize = EventPrize.Prize2, percentageRank = 5, rewards = Prize(30) },
                new() { prize = EventPrize.Prize3, percentageRank = 50, rewards = Prize(10) },
            ],
        });
        Fly();
    }

    private static List<WSRewardData> Prize(int diamonds) => [new(new StackableItemData(ItemInfo.ItemID.diamond, diamonds))];
}
