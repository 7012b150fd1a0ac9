namespace Cindertide.Engine;

/// <summary>
/// A component that shows something. All drawables of a world share one order: sorting layer, order, depth (lower is in
/// front), hierarchy. Screens, sprites and particles mix freely.
/// </summary>
public abstract class Drawable : Component
{
    /// <summary>A name of <see cref="SortingLayers"/>.</summary>
    public string SortingLayer = SortingLayers.Default;

    public int Order;

    public Color Color = Color.White;

    /// <summary>Mixed over the picture; its alpha is the strength.</summary>
    public Color Tint;

    public Blend Blend;

    private string? knownLayer;
    private int layerNumber;

    /// <summary>Nothing is shown outside of it; a scroll view gives one and the same to all it holds.</summary>
    public ClipRect? Clip { get; set; }

    /// <summary>What the groups above leave of its alpha.</summary>
    public float Fade { get; set; } = 1;

    internal int LayerNumber
    {
        get
        {
            if (!ReferenceEquals(knownLayer, SortingLayer))
            {
                knownLayer = SortingLayer;
                layerNumber = SortingLayers.NumberOf(SortingLayer);
                if (layerNumber < 0)
                {
                    World.Log.Error($"{this}: there is no sorting layer \"{SortingLayer}\"");
                    layerNumber = SortingLayers.NumberOf(SortingLayers.Default);
                }
            }
            return layerNumber;
        }
    }

    protected internal abstract void Draw(DrawList list);
}

/// <summary>From back to front.</summary>
public static class SortingLayers
{
    public const string Default = "Default";

    public static readonly IReadOnlyList<string> All =
    [
        "Background", "Decor", "Boss", "Enemy", Default, "BulletOfPlayer", "Explosion", "Item", "Player",
        "BulletOfEnemy", "Effect", "HUD", "UI", "Popup", "Overlay",
    ];

    private static readonly Dictionary<string, int> numbers = All.Select((name, index) => (name, index)).ToDictionary(pair => pair.name, pair => pair.index);

    /// <summary>-1 for an unknown name.</summary>
    public static int NumberOf(string name) => numbers.GetValueOrDefault(name, -1);

    internal static long DepthOf(string layer, int order) => (long)NumberOf(layer) << 32 | (uint)(order ^ int.MinValue);
}
