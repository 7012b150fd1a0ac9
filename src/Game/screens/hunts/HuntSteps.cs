using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the player does with an isle, the same from the list and from its own screen.</summary>
public static class HuntSteps
{
    private static TreasureHuntV2Data Hunt => DataManager.Instance.treasureHuntV2Data;

    /// <summary>The treasure is the player's, then it is shown.</summary>
    /// <param name="done">Told whether there was one, once it has been seen.</param>
    public static void Collect(TreasureLandV2Data land, Action<bool> done) => Take(Hunt.Collect(land), land, done);

    /// <inheritdoc cref="Collect"/>
    public static void FinishNow(TreasureLandV2Data land, Action<bool> done) => Take(Hunt.FinishNow(land), land, done);

    public static string Hours(TimeSpan duration) =>
        $"<icon=ui/marks/timer> {FBUtils.SafeStringFormat(Terms.Get(duration.TotalHours < 2 ? "TreasureHuntV2/RemainingHour" : "TreasureHuntV2/RemainingHours"), (int)duration.TotalHours)}";

    private static void Take(Deal deal, TreasureLandV2Data land, Action<bool> done) => Purchase.Start(deal, given =>
    {
        if (given == null)
            done(false);
        else
            PopupManager.Instance.Open<PopupHuntFound>("popups/hunt-found", popup =>
            {
                popup.onClose = () => done(true);
                popup.Init(land, given);
            });
    }, shows: false);
}
