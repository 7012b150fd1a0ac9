using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A prize of the season: taken, ready to be taken, ahead, or behind the lock of a pass.</summary>
public sealed class RewardItemUI : Component
{
    private static readonly Color ahead = Color.Parse("#1D215280"), plain = Color.Clear;

    private RewardCellController_v2 rewardCell;
    private Image plate;
    private SceneObject ready;
    private SceneObject locked;
    private Action<RewardItemUI> press;

    public SeasonPassReward Step { get; private set; }

    public SeasonTrack Track { get; private set; }

    public bool IsReady => Object.Active && Pass.CanClaim(Step, Track);

    public SceneObject Lock => locked;

    private static SeasonPassData Pass => DataManager.Instance.playerData.seasonPassData;

    public void SetData(SeasonPassReward step, SeasonTrack track, Action<RewardItemUI> pressed)
    {
        (Step, Track, press) = (step, track, pressed);
        var reward = step.On(track);
        Object.Active = reward != null;
        if (reward == null)
            return;
        var goods = ApplicationManager.RewardsOf(reward).ToList();
        rewardCell.SetData(goods[0]);
        if (goods.Count > 1)
            rewardCell.SetTextQuantity($"x{goods.Count}");
        bool isReached = step.Index < Pass.currentStep, isOwned = Pass.Owns(track);
        rewardCell.SetGrayScale(reward.claim);
        rewardCell.SetTick(reward.claim);
        if (reward.claim)
            rewardCell.SetTextQuantity("");
        plate.Tint = rewardCell.Picture.Tint = isReached && isOwned || reward.claim ? plain : ahead;
        ready.Active = Pass.CanClaim(step, track);
        // The padlock leads to the pass; whatever cannot be taken explains itself.
        locked.Active = !isOwned;
        locked.Get<Button>()!.Click = () => press(this);
        rewardCell.Object.Get<RewardCellClickController>()!.OverwriteOnClicked = ready.Active ? () => press(this) : Explain;
    }

    public void Refresh() => SetData(Step, Track, press);

    private void Explain()
    {
        rewardCell.Object.Get<RewardCellClickController>()!.ShowPopupInfo();
        ApplicationManager.LogEvent("battle_pass_reward_info_open", ("reward_id", (int)Step.On(Track)!.reward),
            ("player_lv", DataManager.Instance.playerData.level), ("battle_pass_purchased", Pass.paid));
    }
}
