using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Light that one gives to another: it grows narrower on its way.</summary>
public sealed class LightWay : Component
{
    /// <summary>Of the way: where the first light lies, and how far the next ones are apart.</summary>
    private const float Start = 0.2f, Step = 0.12f;

    private List<Image> lights = [];

    public void Lay(RectFrame from, RectFrame to, string palette)
    {
        Vector2 first = Object.ToLocal(from.WorldMiddle), last = Object.ToLocal(to.WorldMiddle);
        for (int i = 0; i < lights.Count; i++)
        {
            lights[i].Object.LocalPosition = Vector2.Lerp(first, last, Start + i * Step);
            lights[i].Palette = palette;
        }
    }
}
