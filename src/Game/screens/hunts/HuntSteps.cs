using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the player does with an isle, the same from the list and from its own screen.</summary>
public static class HuntSteps
{
    private static TreasureHuntV2Data Hunt => DataManager.Instance.treasureHuntV2Data;

    /// <summary>The treasure is the player's, then it is shown.</summary>
    /// <param name="done">Told whether there was one, once it has been seen.</param>
    public static void Collect(TreasureLandV2Data land, Action<bool> done) => Purchase.Start(Hunt.Collect(land), Found(land, done), shows: false);

    /// <summary>All treasures that are home, with one look at them.</summary>
    public static void CollectAll(Action done) => Purchase.Together(() =>
        ClaimRewardHelper.Instance.ShowClaimRewardUiSumUp(Deal.TakeAll(Hunt.TreasureLandDatas.FindAll(land => land.IsOver).Select(Hunt.Collect)), done));

    /// <summary>The same before its time. Who has to pay for that is asked first.</summary>
    /// <param name="done">Told whether there was one, once it has been seen.</param>
    public static void FinishNow(TreasureLandV2Data land, Action<bool> done) => FinishNow(Hunt.FinishNow(land), Found(land, done), shows: false);

    /// <summary>The button stood somewhere else a moment ago, and there is no way back.</summary>
    public static void FinishNow(Deal deal, Action<List<WSRewardData>?> done, bool shows)
    {
        if (deal.IsFree)
            Purchase.Start(deal, done, shows);
        else
            Purchase.Ask(Constant.kNotice, FBUtils.Counted("Error/FinishNow", deal.Price[0].item.quantity), deal, done, shows);
    }

    public static string Hours(TimeSpan duration) => "<icon=ui/marks/timer> " + (duration.Minutes > 0
        ? TimeLeft.Duration((int)duration.TotalSeconds)
        : FBUtils.SafeStringFormat(Terms.Get(duration.TotalHours < 2 ? "TreasureHuntV2/RemainingHour" : "TreasureHuntV2/RemainingHours"), (int)duration.TotalHours));

    private static Action<List<WSRewardData>?> Found(TreasureLandV2Data land, Action<bool> done) => given =>
    {
        if (given == null)
            done(false);
        else
            PopupManager.Instance.Open<PopupHuntFound>("popups/hunt-found", popup =>
            {
                popup.onClose = () => done(true);
                popup.Init(land, given);
            });
    };
}
