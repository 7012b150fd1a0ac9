using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Everything that came out of a chest or a mail, cell by cell.</summary>
public sealed class PopupRewardSummary : RewardPopup
{
    private const float plateForOneRow = 270;
    private const float plateForMore = 420;
    private const float plateForTen = 360;

    private Template rewardItemPrefab;
    private Grid rewardHolder;
    private RectFrame plate;
    private List<RewardCellController_v2> rewardItems = [];

    public void ShowMultiReward(List<WSRewardData> rewards, string title, Action onSkip)
    {
        RewardCellController_v2.ShowAll(rewards, rewardItems, rewardItemPrefab, rewardHolder.Object);
        // Two rows are seen at once, and most chests and draws bring ten things at most.
        (rewardHolder.Columns, float cell, rewardHolder.Spacing) = rewards.Count switch
        {
            <= 6 => (3, 140, new(20, 16)),
            <= 8 => (4, 120, new(18, 14)),
            _ => (5, 108, new Vector2(10, 20)),
        };
        rewardHolder.CellSize = new(cell);
        plate.Height = rewards.Count <= rewardHolder.Columns ? plateForOneRow : rewards.Count is 9 or 10 ? plateForTen : plateForMore;
        Begin(title, rewardItems.Take(rewards.Count).Select(cell => cell.Object), onSkip);
    }
}
