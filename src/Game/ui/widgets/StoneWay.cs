using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Stepping stones between two places of a map. They are lit as far as the player has come.</summary>
public sealed class StoneWay : Component
{
    private const float StepLength = 36;

    private RectFrame? from;
    private RectFrame? to;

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
        if (from != null)
            Lay(from, to);
    }

    /// <summary>Leads from one place to another, as often as they change. Stones are used again.</summary>
    public void Lay(RectFrame? start, RectFrame? end)
    {
        (from, to) = (start, end);
        Lay(Object.ToLocal(from!.WorldMiddle), Object.ToLocal(to!.WorldMiddle));
    }

    /// <summary>Between two places beside its own.</summary>
    public void Lay(Vector2 first, Vector2 last)
    {
        float length = Vector2.Distance(first, last) - 2 * margin;
        int count = Math.Max(1, (int)MathF.Round(length / StepLength) + 1);
        while (stones.Count < count)
            stones.Add(NewStone());
        for (int i = 0; i < stones.Count; i++)
        {
            stones[i].Object.Active = i < count;
            float share = (margin + (count == 1 ? length / 2 : length * i / (count - 1))) / (length + 2 * margin);
            if (i < count)
                stones[i].Object.LocalPosition = Vector2.Lerp(first, last, share) - new Vector2(0, 4 * sag * share * (1 - share));
        }
    }

    private Image NewStone()
    {
        var step = new SceneObject("Stone", Object).Add<Image>();
        step.TakesTouches = false;
        step.Picture = isLit ? litStone : stone;
        step.TakeOwnSize();
        return step;
    }
}
