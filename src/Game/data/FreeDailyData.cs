namespace Cindertide.Game;

/// <summary>What the player can still use for free today.</summary>
public partial class FreeDailyData
{
    public void InitData()
    {
    }
}
