using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Small ones that fly to the left and right of a ship and fire some of its barrels; they lag behind its moves.</summary>
public sealed class GunHelpers : GunPart
{
    /// <summary>Seconds until they have caught up by two thirds.</summary>
    private const float Lag = 0.09f;

    /// <summary>In pairs, the right one first.</summary>
    public List<SceneObject> helpers = [];

    /// <summary>Of the right one of each pair, beside the gun.</summary>
    public List<Vector2> places = [new(0.95f, -0.35f), new(1.7f, -0.75f)];

    /// <summary>The same during the super level.</summary>
    public List<Vector2> placesInSuperLevel = [new(1.3f, 0), new(2.1f, -0.4f)];

    /// <summary>Pairs at each level, for helpers that fire none of the barrels.</summary>
    public List<int> pairs = [];

    public Vector2 PlaceOf(int pair, float side) => helpers[Math.Min(pair * 2 - (side > 0 ? 2 : 1), helpers.Count - 1)].Position;

    /// <summary>Of one after the other.</summary>
    public Vector2 NextPlace()
    {
        do
            last = (last + 1) % helpers.Count;
        while (last > 0 && !helpers[last].Active);
        return helpers[last].Position;
    }

    public override void LevelChanged()
    {
        for (int i = 0; i < helpers.Count; i++)
            helpers[i].Active = IsNeeded(i / 2 + 1);
    }

    /// <summary>They come out of the ship.</summary>
    protected override void OnEnabled()
    {
        foreach (var helper in helpers)
            helper.LocalPosition = Vector2.Zero;
    }

    protected override void OnStarted() => LevelChanged();

    protected override void OnAfterFrame()
    {
        float share = 1 - MathF.Exp(-Time.Delta / Lag);
        var wanted = gun.shotState == IGunController.ShotState.SUPER_LEVEL ? placesInSuperLevel : places;
        for (int i = 0; i < helpers.Count; i++)
        {
            var place = Object.Position + wanted[i / 2] * new Vector2(i % 2 == 0 ? 1 : -1, 1) + new Vector2(0, 0.05f * MathF.Sin((float)Time.Now * 4 + i * 2));
            helpers[i].Position = lastPlaces[i] = Vector2.Lerp(isPlaced ? lastPlaces[i] : Object.Position, place, share);
        }
        isPlaced = true;
    }

    protected override void OnDisabled() => isPlaced = false;

    protected override void OnCreated() => lastPlaces = new Vector2[helpers.Count];

    private int last = -1;
    private Vector2[] lastPlaces = [];
    private bool isPlaced;

    private bool IsNeeded(int pair)
    {
        if (pairs.Count > 0)
            return pair <= pairs[Math.Min(Level, pairs.Count - 1)];
        foreach (var barrel in gun.Barrels)
        {
            if (barrel.helper == pair)
                return true;
        }
        return false;
    }
}
