namespace Cindertide.Game;

/// <summary>The rows of rewards of a season: one for everybody, two for who has the passes.</summary>
public enum SeasonTrack
{
    Free,
    Premium,
    SuperPremium,
}

public partial class SeasonPassData : IDeals
{
    private const int PointsForSale = 100;

    public static readonly SeasonTrack[] Tracks = Enum.GetValues<SeasonTrack>();

    /// <summary>A whole level at once, or what is missing to the last one. A diamond for each.</summary>
    public Deal MorePoints => new("season-points")
    {
        Price = [new(ItemInfo.ItemID.diamond, Math.Min(PointsForSale, PointsToLastStep))],
        Goods = [new(ItemInfo.ItemID.SeasonPoint, PointsForSale)],
        Left = () => IsMaxedLevels() ? 0 : 1,
        Mark = () => ApplicationManager.LogEvent("battle_point_purchased", ("battle_pass_season_id", ID), ("player_lv", DataManager.Instance.playerData.level),
            ("battle_pass_purchased", paid), ("battle_pass_lv", currentStep)),
        SpentOn = "battle_point",
        Log = new("battle_pass", "null", "buy_season_point", "null"),
    };

    /// <summary>Steps that were reached and hold something to take.</summary>
    public int ReadySteps => rewards.Count(step => Tracks.Any(track => CanClaim(step, track)));

    /// <summary>Something to take, or a level that the player has not seen.</summary>
    public NoticeBadgeType Notice => ReadySteps > 0 || currentStep > lastRunAnimCurrentStep ? NoticeBadgeType.Green : NoticeBadgeType.None;

    public int NewsCount => ReadySteps;

    /// <summary>The pass that opens one of the golden rows.</summary>
    public Deal PassOf(SeasonTrack track) => StoreGoods.Find((IsStarterSeasonPass ? "rookie." : "") + (track == SeasonTrack.SuperPremium ? "seasonpass2" : "seasonpass"))!;

    public IEnumerable<Deal> Gifts => [PassOf(SeasonTrack.Premium), PassOf(SeasonTrack.SuperPremium)];

    public bool Owns(SeasonTrack track) => track == SeasonTrack.Free || (track == SeasonTrack.Premium ? paid : paidSuperPremium);

    public bool CanClaim(SeasonPassReward step, SeasonTrack track) => step.Index < currentStep && Owns(track) && step.On(track) is { claim: false };

    /// <summary>What a step gives on one of its tracks.</summary>
    public Deal RewardOf(SeasonPassReward step, SeasonTrack track) => new("season-step", $"{track}-{step.Index + 1}")
    {
        Goods = step.On(track) is { } reward ? [.. ApplicationManager.RewardsOf(reward)] : [],
        Left = () => CanClaim(step, track) ? 1 : 0,
        Mark = () =>
        {
            step.On(track)!.claim = true;
            ApplicationManager.LogEvent("battle_pass_reward_collect", ("reward", step.On(track)!.ToString()), ("tier", (int)track),
                ("battle_pass_lv", currentStep), ("player_lv", DataManager.Instance.playerData.level));
        },
        Log = new("battle-pass",
            FormattableString.Invariant($"{track switch { SeasonTrack.Free => "free", SeasonTrack.Premium => "premium", _ => "super-premium" }}-step-{currentStep}"),
            "claim-reward", "null"),
    };

    /// <summary>All that waits, in one save. Gives what came; what wants a choice lies in the mail.</summary>
    public List<WSRewardData> ClaimAll() => Deal.TakeAll(rewards.SelectMany(step => Tracks.Select(track => RewardOf(step, track))));

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.playerData.seasonPassData is var pass
        ? pass.rewards.SelectMany(step => Tracks.Where(track => step.On(track) != null).Select(track => pass.RewardOf(step, track))).Append(pass.MorePoints) : [];

    static void IDeals.Prepare()
    {
        var pass = DataManager.Instance.playerData.seasonPassData;
        ApplicationManager.ResetSeasonPass(forceReset: true);
        (pass.paid, pass.paidSuperPremium) = (true, true);
        pass.AddPoints(1500, dispatchChanged: false);
    }
}
