using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Stepping stones between two places of a map. They are lit as far as the player has come.</summary>
public sealed class StoneWay : Component
{
    private const float stepLength = 36;

    private RectFrame from;
    private RectFrame to;

    /// <summary>How far the way sags, in canvas units.</summary>
    private float sag = 24;

    /// <summary>Kept free around the two places.</summary>
    private float margin = 66;

    private Picture stone;
    private Picture litStone;
    private bool isLit;
    private List<Image> stones = [];

    public bool IsLit
    {
        get => isLit;
        set
        {
            isLit = value;
            foreach (var step in stones)
                step.Picture = isLit ? litStone : stone;
        }
    }

    protected override void OnStarted()
    {
        Vector2 start = Object.ToLocal(from.WorldMiddle), end = Object.ToLocal(to.WorldMiddle);
        float length = Vector2.Distance(start, end) - 2 * margin;
        int count = Math.Max(1, (int)MathF.Round(length / stepLength) + 1);
        for (int i = 0; i < count; i++)
        {
            float share = (margin + (count == 1 ? length / 2 : length * i / (count - 1))) / (length + 2 * margin);
            var step = new SceneObject("Stone", Object).Add<Image>();
            step.TakesTouches = false;
            step.Picture = isLit ? litStone : stone;
            step.TakeOwnSize();
            step.Object.LocalPosition = Vector2.Lerp(start, end, share) - new Vector2(0, 4 * sag * share * (1 - share));
            stones.Add(step);
        }
    }
}
