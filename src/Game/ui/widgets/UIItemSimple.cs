using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A reward, or anything else with a picture, in a row of others; a tap explains it.</summary>
public sealed class UIItemSimple : Component
{
    private RewardCellController cell;

    public void SetValue(Picture? icon, int quantity, int starCount = 0, string name = "", string description = "")
    {
        cell.SetData(icon, name, description, quantity);
        cell.ShowStars(starCount);
    }
}
