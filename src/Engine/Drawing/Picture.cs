using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// A drawn picture of assets/art in one palette. Its size is known at once, its pixels come when the window's
/// rasteriser has drawn them; until then nothing is shown.
/// </summary>
[SharedByCopies]
public sealed class Picture(string path, string palette, Vector2 size)
{
    private const float MostEnlargement = 4;

    /// <summary>Below assets/art, without extension: "battle/ship-ashkite-1".</summary>
    public string Path { get; } = path;

    /// <summary>The element or button role that fills {main}, {light}, {dark} and {glow}; empty for the neutral one.</summary>
    public string Palette { get; } = palette;

    /// <summary>In the picture's own pixels: 100 to a world unit for battle pictures, 1 to a canvas unit for screens.</summary>
    public Vector2 Size { get; } = size;

    /// <summary>The unstretched borders of a nine-slice picture: left, top, right, bottom.</summary>
    public Vector4 Insets { get; set; }

    /// <summary>Where the pixels lie; null while they are not drawn yet.</summary>
    public TextureRegion? Region { get; set; }

    /// <summary>Set by whoever draws it, so that the rasteriser knows what is wanted.</summary>
    public bool IsWanted { get; set; }

    /// <summary>How much larger than its own size it is shown on a screen; its pixels follow.</summary>
    public float Enlargement { get; private set; } = 1;

    /// <summary>Has pixels, but not enough for its present size.</summary>
    public bool IsTooCoarse { get; set; }

    /// <summary>All others are drawn for the battle.</summary>
    public bool IsOfScreens => Path.StartsWith("ui/", StringComparison.Ordinal);

    /// <summary>Pixels to a world unit that the drawing is made for.</summary>
    public float PixelsPerUnit => IsOfScreens ? View.CanvasScale : View.PixelsPerUnit;

    public void ShowAtWidth(float canvasUnits)
    {
        float wanted = MathF.Min(MostEnlargement, canvasUnits / View.CanvasScale * PixelsPerUnit / Size.X);
        if (wanted <= Enlargement * 1.2f)
            return;
        Enlargement = wanted;
        IsTooCoarse = Region != null;
    }

    /// <summary>The same picture in other colours; empty keeps its own.</summary>
    public Picture In(string palette) =>
        palette == "" || palette == Palette ? this : World.Current.Find<PictureSource>()?.Get(Path, palette) ?? this;

    public override string ToString() => Palette == "" ? Path : $"{Path}@{Palette}";
}

/// <summary>A rectangle of a texture; Min and Max are shares of it, (0,0) at the upper left.</summary>
[SharedByCopies]
public sealed record TextureRegion(Texture Texture, Vector2 Min, Vector2 Max)
{
    /// <summary>Texture pixels to one pixel of the picture; nine slices are cut on whole texture pixels.</summary>
    public float PixelScale { get; init; } = 1;
}

/// <summary>A texture of the window; the engine only tells one from another and knows its size.</summary>
[SharedByCopies]
public abstract class Texture
{
    public int Width { get; protected set; }

    public int Height { get; protected set; }
}

/// <summary>Finds pictures by path and palette; one instance of each for the run.</summary>
public abstract class PictureSource
{
    /// <summary>Pictures that the last frame wanted are still being drawn. Never without a window.</summary>
    public bool IsBusy { get; set; }

    /// <summary>An unknown path gives a visible "missing" picture and one error line, never a crash. Empty text gives null.</summary>
    public abstract Picture? Get(string path, string palette = "");

    public abstract bool Exists(string path);

    /// <summary>What can move in a picture and what lies still between, from back to front.</summary>
    public virtual IReadOnlyList<PictureLayer> LayersOf(string path) => [new("", path, default)];

    /// <summary>Places that the drawing marks, "muzzles" or "jets", in world units from its middle.</summary>
    public virtual IReadOnlyList<Vector2> PointsOf(string path, string name) => [];

    /// <summary>A colour of a screen's palette by its mark: main, light, dark, glow.</summary>
    public virtual Color? ColorOf(string palette, string mark) => null;
}
