using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What each level gives, in three lanes: for everybody, and for the owners of each pass.</summary>
public sealed class SeasonRewardsPage : Component
{
    private RecycledList rewardScrollView;
    private SceneObject claimAll;

    /// <summary>The last one that the list has shown as reached.</summary>
    private int shownStep;

    /// <summary>What decides which prizes wait, when the way was last moved to them.</summary>
    private (int Season, int Step, bool Paid, bool PaidSuper) led;

    /// <summary>For each of the two passes: what buys it, and the mark of who has it.</summary>
    private List<SceneObject> buyButtons = [];
    private List<SceneObject> boughtMarks = [];

    public SeasonPassPanel Window { get; set; }

    private static SeasonPassData Pass => DataManager.Instance.playerData.seasonPassData;

    private static (int Season, int Step, bool Paid, bool PaidSuper) Reached => (Pass.ID, Pass.currentStep, Pass.paid, Pass.paidSuperPremium);

    /// <summary>Begins at the first step where something waits, else where the player is.</summary>
    public void Refresh()
    {
        led = Reached;
        ShowHeads();
        shownStep = Pass.currentStep;
        rewardScrollView.Show(Pass.rewards.Count, Fill);
        int ready = Pass.rewards.FindIndex(step => SeasonPassData.Tracks.Any(track => Pass.CanClaim(step, track)));
        rewardScrollView.ScrollTo(ready < 0 ? Math.Min(Pass.currentStep, Pass.rewards.Count - 1) : ready, atOnce: true);
        if (!Pass.wasOffered && !Pass.justUnlocked && !Pass.paid && !Pass.paidSuperPremium)
            ShowPass(SeasonTrack.SuperPremium);
        Pass.wasOffered = true;
    }

    /// <summary>A pass or a level more leads to what it has opened; after all else the player stays where he is.</summary>
    public void LookAgain()
    {
        if (led != Reached)
            Refresh();
        else
            Look();
    }

    public void OnSeasonPassInfoOpenClicked() => ShowPass(SeasonTrack.Premium);

    public void OnSeasonSuperPassInfoClick() => ShowPass(SeasonTrack.SuperPremium);

    public void OnClickClaimAll() => Purchase.Together(() =>
    {
        var cells = Rows().SelectMany(row => row.ReadyCells).ToList();
        if (Pass.ReadySteps == 0)
            return;
        var given = Pass.ClaimAll();
        Moment.PlayInTurn("prize-taken", [.. cells.Select(cell => cell.Object)], i => cells[i].Refresh());
        ClaimRewardHelper.Instance.ShowClaimRewardUiSumUp(given, null);
        claimAll.Active = false;
        Window.ShowBadges();
    });

    private static void Say(string term) => PopupManager.Instance.CreateToast(Terms.Get(term));

    private List<RewardItemContainerUI> Rows()
    {
        var rows = new List<RewardItemContainerUI>();
        rewardScrollView.Object.GetAllInChildren(rows);
        return rows;
    }

    private void Fill(SceneObject row, int index) => row.Get<RewardItemContainerUI>()!.SetReward(Pass.rewards[index], Press);

    /// <summary>Takes what is ready; a locked prize leads to its pass.</summary>
    private void Press(RewardItemUI cell)
    {
        if (!Pass.Owns(cell.Track))
        {
            Say("UI/BattlePassPurchaseNotice");
            ShowPass(cell.Track);
            return;
        }
        Purchase.Start(Pass.RewardOf(cell.Step, cell.Track), given =>
        {
            if (given != null)
                Moment.Play("prize-taken", cell.Object, Look);
            else
                Look();
        });
    }

    private void ShowPass(SeasonTrack track) => PopupManager.Instance.Open<SeasonPassPurchaseDetailController>("popups/season-pass", popup => popup.Init(track, ShowBought));

    /// <summary>The locks of the lane fall.</summary>
    private void ShowBought(SeasonTrack track)
    {
        ShowHeads();
        var locks = Rows().Select(row => row.LockOf(track)).Where(mark => mark.ActiveInScene).ToList();
        Moment.PlayInTurn("lock-falls", locks, _ => rewardScrollView.Refresh());
        if (locks.Count == 0)
            rewardScrollView.Refresh();
        Window.ShowBadges();
    }

    /// <summary>Where the player is, after something was taken or a level was reached.</summary>
    public void Look()
    {
        if (Pass.currentStep > shownStep && rewardScrollView.RowOf(Pass.currentStep - 1) is { } reached)
            Moment.Play("step-opens", reached, rewardScrollView.Refresh);
        else
            rewardScrollView.Refresh();
        shownStep = Pass.currentStep;
        claimAll.Active = Pass.ReadySteps > 0;
        Window.ShowBadges();
    }

    private void ShowHeads()
    {
        for (int i = 0; i < buyButtons.Count; i++)
        {
            var track = SeasonTrack.Premium + i;
            boughtMarks[i].Active = Pass.Owns(track);
            buyButtons[i].Active = !boughtMarks[i].Active;
            Object.GetOrAdd<NoticeBadgeManager>().Mark(buyButtons[i].Frame, Pass.PassOf(track).IsGift, NoticeBadgeType.Still);
        }
        claimAll.Active = Pass.ReadySteps > 0;
    }
}
