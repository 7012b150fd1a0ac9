using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// A sprite whose moving groups follow objects of their own: "jaw", "wing-l", "claw-r" as the drawing names them. They are
/// children of this object, made where the template has none, and lie at the groups' joints; animators turn them. To the
/// rest of the game the figure stays one sprite, with one colour, tint and place in the order.
/// </summary>
public sealed class Figure : Sprite
{
    [NotCopied] private List<Part>? parts;
    [NotCopied] private List<SceneObject>? placed;
    [NotCopied] private Picture? partsOf;
    [NotCopied] private string? partsPalette;

    protected internal override void OnCreated() => FindParts();

    protected internal override void Draw(DrawList list)
    {
        if (Picture == null || Color.A <= 0)
            return;
        if (partsOf != Picture || partsPalette != Palette)
            FindParts();
        var look = new Look(Color, Tint, Grey, Shine);
        var fit = new PictureFit(Amount: 1);
        // A size of its own and flips hold for the whole figure.
        var stretch = Size == default ? Vector2.One : Size / (Picture.Size / View.PixelsPerUnit);
        var whole = Matrix3x2.CreateScale(FlipX ? -stretch.X : stretch.X, FlipY ? -stretch.Y : stretch.Y)
            * Matrix3x2.CreateTranslation(-Pivot / View.PixelsPerUnit) * Object.Matrix;
        foreach (var part in parts!)
        {
            if (part.Place is { Active: false })
                continue;
            var half = part.Picture.Size / View.PixelsPerUnit / 2;
            var middle = -part.Joint / View.PixelsPerUnit;
            PictureQuads.Draw(list, part.Picture, part.Place == null ? whole : MatrixOf(part.Place) * whole, middle - half, middle + half, 1, fit, look, Blend);
        }
    }

    /// <summary>Looks at its drawing anew: after it has been placed where it is much larger.</summary>
    public void FindParts()
    {
        (partsOf, partsPalette) = (Picture, Palette);
        parts ??= [];
        parts.Clear();
        if (Picture == null || World.Find<PictureSource>() is not { } pictures)
            return;
        string palette = Palette == "" ? Picture.Palette : Palette;
        var layers = pictures.LayersOf(Picture.Path);
        float scale = MathF.Sqrt(MathF.Abs(Object.Matrix.GetDeterminant()));
        for (int i = 0; i < layers.Count; i++)
        {
            var layer = layers[i];
            if (pictures.Get(layer.Path, palette) is not { } picture)
                continue;
            // Drawn as finely as it is shown: some figures are much larger than their drawing.
            picture.ShowAtWidth(picture.Size.X / picture.PixelsPerUnit * View.CanvasScale * scale);
            parts.Add(new(picture, layer.Name == "" ? null : PlaceOf(layer), layer.IsOwnDrawing ? default : layer.Joint));
        }
    }

    /// <summary>From a part's space to this object's.</summary>
    private static Matrix3x2 MatrixOf(SceneObject place) =>
        Matrix3x2.CreateScale(place.LocalScale) * Matrix3x2.CreateRotation(place.LocalRotation * MathF.PI / 180) * Matrix3x2.CreateTranslation(place.LocalPosition);

    private SceneObject PlaceOf(PictureLayer layer)
    {
        var place = Object.Find(layer.Name);
        placed ??= [];
        if (place != null && place.LocalPosition != default && !placed.Contains(place))
            return place;
        place ??= new SceneObject(layer.Name, Object);
        if (!placed.Contains(place))
            placed.Add(place);
        place.LocalPosition = layer.Joint / View.PixelsPerUnit;
        place.LocalRotation = layer.Turn;
        place.LocalScale = layer.Scale;
        return place;
    }

    private readonly record struct Part(Picture Picture, SceneObject? Place, Vector2 Joint);
}
