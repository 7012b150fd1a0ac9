using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Everything that came out of a chest or a mail, cell by cell.</summary>
public sealed class PopupRewardSummary : RewardPopup
{
    private const float PlateForOneRow = 270;
    private const float PlateForMore = 420;
    private const float PlateForTen = 360;
    private const float PlateForThreeRows = 466;

    private Template rewardItemPrefab;
    private Grid rewardHolder;
    private RectFrame plate;
    private List<RewardCellController_v2> rewardItems = [];

    public void ShowMultiReward(List<WSRewardData> rewards, string title, Action? onSkip)
    {
        RewardCellController_v2.ShowAll(rewards, rewardItems, rewardItemPrefab, rewardHolder.Object);
        // Three rows are seen whole, and of more the third one in part: there is something to scroll.
        (rewardHolder.Columns, float cell, rewardHolder.Spacing) = rewards.Count switch
        {
            <= 6 => (3, 140, new(20, 16)),
            <= 8 => (4, 120, new(18, 14)),
            > 10 and <= 15 => (5, 100, new(16, 18)),
            _ => (5, 108, new Vector2(10, 20)),
        };
        rewardHolder.CellSize = new(cell);
        plate.Height = rewards.Count <= rewardHolder.Columns ? PlateForOneRow : rewards.Count switch
        {
            <= 8 => PlateForMore,
            <= 10 => PlateForTen,
            _ => PlateForThreeRows,
        };
        Begin(title, rewardItems.Take(rewards.Count).Select(cell => cell.Object), onSkip);
    }
}
