using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Small ones that fly in pairs on the way that a ship has flown, to both sides of it, and fire some of its barrels.</summary>
public sealed class GunHelpers : GunPart
{
    /// <summary>Seconds until they have caught up by two thirds.</summary>
    private const float Lag = 0.09f;

    /// <summary>Units between two points of the ship's way, and the points that each pair is behind the one before it.</summary>
    private const float StepOfWay = 0.1f;

    private const int PointsBehind = 5;

    /// <summary>Helpers in pairs, the right one first.</summary>
    public List<SceneObject> helpers = [];

    /// <summary>Places of the right one of each pair, beside the way.</summary>
    public List<Vector2> places = [new(0.95f, -0.35f), new(1.7f, -0.75f)];

    /// <summary>Places beside the gun itself, in the super level. Without them nothing changes there.</summary>
    public List<Vector2> placesInSuperLevel = [];

    /// <summary>They follow the ship to the sides, but keep their height above it.</summary>
    public bool keepsHeight;

    /// <summary>Pairs at each level, for helpers that fire none of the barrels.</summary>
    public List<int> pairs = [];

    private int last = -1;
    private Vector2[] lastPlaces = [];
    private FlownWay[] ways = [];
    private bool isPlaced;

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
        // They come into view and fall with their ship.
        if (Constant.IsOutOfSceneGamePlay(Object.Position))
            isPlaced = false;
        float share = 1 - MathF.Exp(-Time.Delta / Lag);
        bool isBeside = placesInSuperLevel.Count > 0 && gun.shotState == IGunController.ShotState.SUPER_LEVEL;
        var wanted = isBeside ? placesInSuperLevel : places;
        FollowShip();
        for (int i = 0; i < helpers.Count; i++)
        {
            var place = (isBeside ? Object.Position : OnWay(i / 2)) + wanted[i / 2] * new Vector2(i % 2 == 0 ? 1 : -1, 1) + new Vector2(0, 0.05f * MathF.Sin((float)Time.Now * 4 + i * 2));
            helpers[i].Position = lastPlaces[i] = Vector2.Lerp(isPlaced ? lastPlaces[i] : Object.Position, place, share);
        }
        isPlaced = true;
    }

    protected override void OnDisabled() => isPlaced = false;

    protected override void OnCreated()
    {
        lastPlaces = new Vector2[helpers.Count];
        ways = [.. places.Select(static _ => new FlownWay())];
    }

    private void FollowShip()
    {
        for (int pair = 0; pair < ways.Length; pair++)
        {
            if (isPlaced && gun.currentState == IGunController.State.shot)
                ways[pair].GoOn(Object.Position, StepOfWay, PointsBehind * (pair + 1));
            else
                ways[pair].Begin(Object.Position);
        }
    }

    private Vector2 OnWay(int pair)
    {
        var place = ways[pair].Oldest ?? Object.Position;
        return keepsHeight ? place with { Y = Object.Position.Y } : place;
    }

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
