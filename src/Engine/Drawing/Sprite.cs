using System.Numerics;

namespace Cindertide.Engine;

/// <summary>A picture in the world, its middle at the object's place; 100 of its pixels are one unit.</summary>
public class Sprite : Drawable
{
    public Picture? Picture;

    /// <summary>Element whose colours the picture takes; empty keeps the palette it came with.</summary>
    public string Palette = "";

    public PictureMode Mode;

    /// <summary>Width and height in world units; zero is the picture's own size.</summary>
    public Vector2 Size;

    /// <summary>Where the object's place lies in the picture, from its middle, in its pixels (y up): a jaw's joint.</summary>
    public Vector2 Pivot;

    public bool FlipX;

    public bool FlipY;

    public FillKind Fill;

    public float FillAmount = 1;

    public bool FillReversed;

    public float Grey;

    public float Shine;

    /// <summary>Which part is shown where <see cref="SpriteMask"/>s lie.</summary>
    public MaskUse Mask;

    private const float Unit = 1 / View.PixelsPerUnit;

    /// <summary>In the object's own space.</summary>
    public Vector2 DrawnSize => Size != default ? Size : (Picture?.Size ?? default) * Unit;

    /// <summary>The rectangle of the world that the sprite covers.</summary>
    public Bounds Bounds => LocalBox.Moved(Object.Matrix);

    private Bounds LocalBox => Bounds.Around(-Pivot * Unit, DrawnSize);

    protected internal override void Draw(DrawList list)
    {
        if (Picture == null || Color.A <= 0)
            return;
        Picture = Picture.In(Palette);
        var box = LocalBox;
        var look = new Look(Color, Tint, Grey, Shine);
        var fit = new PictureFit(Mode, Fill, FillAmount, FillReversed, FlipX, FlipY);
        if (Mask == MaskUse.None)
            PictureQuads.Draw(list, Picture, Object.Matrix, box.Min, box.Max, Unit, fit, look, Blend);
        else
            World.Get<SpriteMasks>().Draw(this, list, box, Unit, fit, look);
    }
}
