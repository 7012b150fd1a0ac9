using System.Numerics;

namespace Cindertide.Engine;

/// <summary>A picture that repeats from bottom to top and flows past: clouds, haze, a starry sky.</summary>
public sealed class Backdrop : Drawable
{
    public Picture? Picture;

    public string Palette = "";

    /// <summary>Units a second; above 0 the picture comes down.</summary>
    public float Speed = 1;

    /// <summary>Width in world units; 0 is the view's. What it has more than the view, it has above and below as well.</summary>
    public float Width;

    /// <summary>How far it has flown, kept below one picture's height.</summary>
    [NotCopied] private float passed;
    [NotCopied] private double reached;

    protected internal override void OnEnabled() => reached = World.Clock.Now;

    protected internal override void Draw(DrawList list)
    {
        double now = World.Clock.Now;
        if (Picture == null || Color.A <= 0)
            return;
        Picture = Picture.In(Palette);
        float width = Width > 0 ? Width : View.Width;
        float height = width * Picture.Size.Y / Picture.Size.X;
        passed = (float)((passed + Speed * (now - reached)) % height);
        reached = now;
        if (passed < 0)
            passed += height;
        float top = (View.Height + MathF.Max(width - View.Width, 0)) / 2;
        for (float bottom = -top - passed; bottom < top; bottom += height)
        {
            var min = new Vector2(-width / 2, bottom);
            PictureQuads.Draw(list, Picture, Object.Matrix, min, min + new Vector2(width, height), 1, new(Amount: 1), new(Color, Tint), Blend);
        }
    }
}
