using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Isles, arches and bones that drift by at the sides of the sky, now and then, never two at the same height.</summary>
public class SkyDecor : Component
{
    private const float OutOfView = 1.6f;

    /// <summary>Pictures for each set of the sky's pictures.</summary>
    public Dictionary<string, List<Picture>> pictures = [];

    /// <summary>Units a second at the sky's normal speed.</summary>
    public float speed = 0.5f;

    /// <summary>Units between two of them.</summary>
    public RandomValue gap = new(3.5f, 7);

    public Color color = new(1, 1, 1, 0.75f);

    private readonly List<Sprite> drifting = [];
    private List<Picture> set = [];
    private float toNext;
    private int side = 1;

    /// <summary>Multiple of the sky's speed.</summary>
    public float SpeedFactor { get; set; } = 1;

    public void Show(string sky)
    {
        set = pictures.GetValueOrDefault(sky) ?? [];
        foreach (var sprite in drifting)
            sprite.Object.Active = false;
        toNext = 0;
    }

    protected override void OnFrame()
    {
        float way = speed * SpeedFactor * Time.Delta;
        float top = View.Height / 2 + OutOfView;
        foreach (var sprite in drifting)
        {
            if (!sprite.Object.Active)
                continue;
            sprite.Object.LocalPosition -= new Vector2(0, way);
            if (sprite.Object.LocalPosition.Y < -top)
                sprite.Object.Active = false;
        }
        if (set.Count == 0 || (toNext -= way) > 0)
            return;
        toNext = gap.Random();
        side = -side;
        var next = drifting.Find(sprite => !sprite.Object.Active) ?? Make();
        next.Picture = World.Random.Pick(set);
        next.FlipX = side > 0;
        next.Object.LocalPosition = new(side * World.Random.Range(1.5f, View.Width / 2 - 0.5f), top);
        next.Object.Active = true;
    }

    private Sprite Make()
    {
        var sprite = new SceneObject("Decor", Object).Add<Sprite>();
        sprite.SortingLayer = "Decor";
        sprite.Color = color;
        drifting.Add(sprite);
        return sprite;
    }
}
