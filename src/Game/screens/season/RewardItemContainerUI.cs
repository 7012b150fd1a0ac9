using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One level of the season: its stone on the way, and a prize in each lane.</summary>
public sealed class RewardItemContainerUI : Component
{
    private Text levelText;
    private Image stone;
    private Picture stoneDone;
    private Picture stoneHere;
    private Picture stoneAhead;

    // The way before and behind the stone, as far as the player is.
    private SceneObject wayBefore;
    private SceneObject wayBehind;

    /// <summary>Lies below the level that the player has reached.</summary>
    private SceneObject here;

    /// <summary>The cells in the order of <see cref="SeasonTrack"/>.</summary>
    private List<RewardItemUI> cells = [];

    public IEnumerable<RewardItemUI> ReadyCells => cells.Where(cell => cell.IsReady);

    private static SeasonPassData Pass => DataManager.Instance.playerData.seasonPassData;

    public SceneObject LockOf(SeasonTrack track) => cells[(int)track].Lock;

    public void SetReward(SeasonPassReward step, Action<RewardItemUI> press)
    {
        int level = step.Index + 1, reached = Pass.currentStep;
        levelText.Content = level.ToString(CultureInfo.InvariantCulture);
        stone.Picture = level == reached ? stoneHere : level < reached ? stoneDone : stoneAhead;
        wayBefore.Active = level <= reached;
        wayBehind.Active = level < reached;
        here.Active = level == reached && level < Pass.maxStep;
        for (int i = 0; i < cells.Count; i++)
            cells[i].SetData(step, (SeasonTrack)i, press);
    }
}
