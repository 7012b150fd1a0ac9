using Cindertide.Engine;

namespace Cindertide.Game;

// The rivals fly as players do: a few times a day, and a good flight is a new best.
public partial class LeaderboardDataV2
{
    private const string Rival = "NPC";
    private const int DaysOfWeek = 7;
    private const float FlightsPerHour = 3 / 24f;

    // What a flight brings, measured by the best one before.
    private const float WorstFlight = 0.6f;
    private const float BestFlight = 1.15f;

    /// <summary>So many of them fly better than the player does.</summary>
    private const int BetterRivals = 12;

    /// <summary>Of what the player could do before, after a week with worse flights.</summary>
    private const float StrengthKept = 0.7f;

    private DateTime rivalsHaveFlownUntil;

    /// <summary>What the player's weeks have shown, in points of one flight. One without a flight tells nothing.</summary>
    private float strength;

    /// <summary>Made on this device.</summary>
    public static bool IsRival(WSLeaderBoardItem row) => row.playerId.StartsWith(Rival, StringComparison.Ordinal);

    /// <summary>All that they have flown since they were last looked at, from the beginning of the week.</summary>
    public void LetRivalsFly()
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        var beginning = leagueEndDate.AddDays(-DaysOfWeek);
        var from = rivalsHaveFlownUntil < beginning ? beginning : rivalsHaveFlownUntil;
        int hours = Math.Clamp((int)(now - from).TotalHours, 0, DaysOfWeek * 24);
        // A clock that was ahead does not ground them.
        rivalsHaveFlownUntil = from > now ? now : from.AddHours(hours);
        var random = World.Current.Random;
        for (int hour = 0; hour < hours; hour++)
        {
            foreach (var pilot in npcs)
            {
                if (random.Value < FlightsPerHour)
                    pilot.score = MathF.Max(pilot.score, MathF.Round(pilot.score * random.Range(WorstFlight, BestFlight)));
            }
        }
        npcs = [.. npcs.OrderByDescending(pilot => pilot.score)];
    }

    /// <summary>Somebody who has outgrown all new rivals meets stronger ones.</summary>
    private void MatchRivals(float score)
    {
        strength = MathF.Max(strength, score);
        // Nobody has the player's own score, to the point.
        float factor = strength * World.Current.Random.Range(1.01f, 1.05f) / npcs[BetterRivals].score;
        if (factor > 1)
            npcs.ForEach(pilot => pilot.score = MathF.Round(pilot.score * factor));
    }
}
