using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Everything that came out of a chest or a mail, cell by cell.</summary>
public sealed class PopupRewardSummary : RewardPopup
{
    private const int mostInWideRows = 6;
    private const float plateForOneRow = 270;
    private const float plateForMore = 420;

    private Template rewardItemPrefab;
    private Grid rewardHolder;
    private RectFrame plate;
    private List<RewardCellController_v2> rewardItems = [];

    public void ShowMultiReward(List<WSRewardData> rewards, string title, Action onSkip)
    {
        RewardCellController_v2.ShowAll(rewards, rewardItems, rewardItemPrefab, rewardHolder.Object);
        bool isWide = rewards.Count <= mostInWideRows;
        rewardHolder.Columns = isWide ? 3 : 4;
        rewardHolder.CellSize = new(isWide ? 140 : 120);
        rewardHolder.Spacing = isWide ? new(20, 16) : new(18, 14);
        plate.Height = rewards.Count <= rewardHolder.Columns ? plateForOneRow : plateForMore;
        Begin(title, rewardItems.Take(rewards.Count).Select(cell => cell.Object), onSkip);
    }
}
