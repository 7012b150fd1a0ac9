using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Shows how much the player has of something, and counts up what flies there before his eyes.</summary>
public abstract class GoodsCounter : Component
{
    private int coming;

    /// <summary>The player's already, but still on its way here.</summary>
    public int Coming
    {
        get => coming;
        set
        {
            coming = value;
            Show();
        }
    }

    protected abstract void Show();

    protected override void OnEnabled() => Coming = 0;
}
