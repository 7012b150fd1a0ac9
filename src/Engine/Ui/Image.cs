using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// A picture over its frame. Pictures with borders are cut into nine slices, so that they can have any size; one without
/// a frame of its own gets the picture's size. Without a picture it is a plain area in its colour.
/// </summary>
public sealed class Image : Graphic, ISized
{
    internal const string Plain = "ui/panels/plain";

    private Picture? picture;
    private string palette = "";
    private PictureMode mode = PictureMode.Sliced;

    /// <summary>Shows the whole picture in its own proportions in the middle of the frame.</summary>
    public bool KeepShape;

    public bool FlipX;

    public bool FlipY;

    public FillKind Fill;

    public float FillAmount = 1;

    public bool FillReversed;

    public float Grey;

    public float Shine;

    public Picture? Picture
    {
        get => picture;
        set
        {
            if (picture == value)
                return;
            picture = value;
            if (IsRunning)
                Object.Frame?.MarkLayout();
        }
    }

    /// <summary>The button role or element whose colours the picture takes; empty keeps those it came with.</summary>
    public string Palette
    {
        get => palette == "" ? picture?.Palette ?? "" : palette;
        set => palette = value;
    }

    public PictureMode Mode
    {
        get => mode;
        set => mode = value;
    }

    /// <summary>Gives the frame the picture's own size.</summary>
    public void TakeOwnSize()
    {
        if (picture != null)
            Frame.Size = picture.Size;
    }

    /// <summary>Pictures with borders serve any size, so only the others ask for theirs.</summary>
    public Wish Ask(int axis) => picture == null || picture.Insets != default ? Wish.None : new(-1, picture.Size[axis]);

    protected internal override void OnCreated()
    {
        if (Object.Frame != null)
            return;
        Object.Add<RectFrame>();
        TakeOwnSize();
    }

    protected internal override void Draw(DrawList list)
    {
        if (Color.A <= 0)
            return;
        var shown = picture?.In(palette) ?? World.Find<PictureSource>()?.Get(Plain);
        if (shown == null)
            return;
        Vector2 min = Frame.Min, max = Frame.Max;
        if (KeepShape)
        {
            var size = shown.Size * Math.Min((max.X - min.X) / shown.Size.X, (max.Y - min.Y) / shown.Size.Y);
            (min, max) = ((min + max - size) / 2, (min + max + size) / 2);
        }
        if (shown.Insets == default)
            shown.ShowAtWidth(max.X - min.X);
        PictureQuads.Draw(
            list, shown, Object.Matrix, min, max, 1, new(mode, Fill, FillAmount, FillReversed, FlipX, FlipY), new(Color, Tint, Grey, Shine), Blend);
    }
}
