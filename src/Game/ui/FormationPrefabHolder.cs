using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One place of a squad on a screen. It holds a ship or a drone as it looks in battle, alive, and as large as its frame.</summary>
public sealed class FormationPrefabHolder : Component
{
    /// <summary>A pool of its own: what battles use is never shown here, nor the other way round.</summary>
    private const string pool = "ShownSquads";

    // Who does not belong to the player is a pale shape without fire.
    private static readonly Color foreignColor = Color.Parse("#FFFFFFE0");
    private static readonly Color foreignTint = Color.Parse("#4A3FA880");

    /// <summary>Stands here until somebody else comes.</summary>
    private Template? look;

    /// <summary>Between the frame and the model, which moves by itself.</summary>
    private SceneObject? viewHolder;

    private SceneObject? spawned;
    private Figure? figure;

    /// <summary>Null for an empty place.</summary>
    /// <param name="isOwn">Others are pale.</param>
    public void Show(ModelInfo? model, bool isOwn = true) => Show(model?.look, isOwn);

    /// <summary>White for a moment.</summary>
    public void Flash() => spawned?.Get<ShipLook>()?.Flash();

    /// <summary>Multiplied with its own colours: dark while something else is asked.</summary>
    public void SetColor(Color color) => figure?.Color = color;

    protected override void OnStarted()
    {
        if (spawned == null)
            Show(look, isOwn: true);
    }

    protected override void OnDestroyed() => Clear();

    private void Show(Template? wanted, bool isOwn)
    {
        // A change of scene takes everything back that came from a pool.
        if (wanted != look || spawned == null || spawned.Parent != viewHolder)
        {
            Clear();
            look = wanted;
            if (wanted != null)
                Spawn(wanted);
        }
        if (figure == null || spawned == null)
            return;
        (figure.Color, figure.Tint) = isOwn ? (Color.White, default) : (foreignColor, foreignTint);
        foreach (var child in spawned.Children)
        {
            if (child.Name.StartsWith("Jet", StringComparison.Ordinal))
                child.Active = isOwn;
        }
    }

    private void Spawn(Template template)
    {
        viewHolder ??= new SceneObject("Model", Object);
        spawned = Pools.Of(pool).Spawn(template, viewHolder);
        figure = spawned.GetInChildren<Figure>()!;
        var drawing = figure.Picture!.Size / View.PixelsPerUnit;
        viewHolder.LocalScale = new(MathF.Min(Object.Frame!.Width / drawing.X, Object.Frame.Height / drawing.Y));
        figure.FindParts();
    }

    private void Clear()
    {
        if (spawned is { } former && former.Parent == viewHolder)
            former.Despawn();
        (spawned, figure) = (null, null);
    }
}
