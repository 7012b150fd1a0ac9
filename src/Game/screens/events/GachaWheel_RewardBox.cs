using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A cabin of the great wheel: a prize, and behind it the one that comes next.</summary>
public sealed class GachaWheel_RewardBox : Component
{
    private RewardCellController_v2 prize, next;
    private SceneObject empty, light, spark;
    private Image roof;

    /// <param name="left">The prizes that are still there, the one in front first.</param>
    public void Show(IReadOnlyList<GachaWheelSlotData> left)
    {
        empty.Active = left.Count == 0;
        (prize.Object.Active, next.Object.Active) = (left.Count > 0, left.Count > 1);
        roof.Grey = left.Count == 0 ? 0.7f : 0;
        if (left.Count > 0)
            prize.SetData(left[0].Reward);
        if (left.Count < 2)
            return;
        next.SetData(left[1].Reward);
        next.SetTextQuantity("");
    }

    /// <param name="isFound">The wheel has stopped here.</param>
    public void Light(bool isLit, bool isFound = false)
    {
        (light.Active, spark.Active) = (isLit || isFound, isFound);
        prize.SetSelected(isFound);
    }
}
