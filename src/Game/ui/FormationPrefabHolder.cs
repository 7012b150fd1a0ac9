using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One place of a squad on a screen. It holds a ship or a drone as it looks in battle, alive, and as large as its frame.</summary>
public sealed class FormationPrefabHolder : Component
{
    /// <summary>A pool of its own: what battles use is never shown here, nor the other way round.</summary>
    private const string PoolName = "ShownSquads";

    // Who does not belong to the player is a pale shape without fire.
    private static readonly Color foreignColor = Color.Parse("#FFFFFFE0");
    private static readonly Color foreignTint = Color.Parse("#4A3FA880");

    /// <summary>Nothing but a dark shape.</summary>
    public static readonly Color UnknownTint = Color.Parse("#171A3EF4");

    /// <summary>Stands here until somebody else comes.</summary>
    private Template? look;

    /// <summary>Between the frame and the model, which moves by itself.</summary>
    private SceneObject? viewHolder;

    private SceneObject? spawned;
    private Figure? figure;

    private Color color = Color.White;
    private Color shade = Color.White;

    /// <summary>Null for an empty place.</summary>
    /// <param name="isOwn">Others are pale.</param>
    public void Show(ModelInfo? model, bool isOwn = true) => Show(model?.look, isOwn ? default : foreignTint, isOwn ? Color.White : foreignColor);

    /// <summary>Whom the player has never met.</summary>
    public void ShowUnknown(ModelInfo? model) => Show(model?.look, UnknownTint, Color.White);

    /// <summary>White for a moment.</summary>
    public void Flash() => spawned?.Get<ShipLook>()?.Flash();

    /// <summary>Lies over whoever stands here: dark while something else is asked.</summary>
    public void SetColor(Color newShade)
    {
        shade = newShade;
        figure?.Color = color * shade;
    }

    protected override void OnStarted()
    {
        if (spawned == null)
            Show(look, default, Color.White);
    }

    protected override void OnDestroyed() => Clear();

    private void Show(Template? wanted, Color tint, Color ownColor)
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
        (color, figure.Tint) = (ownColor, tint);
        figure.Color = color * shade;
        foreach (var child in spawned.Children)
        {
            if (child.Name.StartsWith("Jet", StringComparison.Ordinal))
                child.Active = tint == default;
        }
    }

    private void Spawn(Template template)
    {
        viewHolder ??= new SceneObject("Model", Object);
        spawned = Pools.Of(PoolName).Spawn(template, viewHolder);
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
