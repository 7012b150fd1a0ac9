using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Something of a screen that a moment moves for a while, relative to where it rests. What others do to it meanwhile holds:
/// a list that moves a row gives it a new place to rest.
/// </summary>
internal sealed class Borrowed
{
    /// <summary>Layouts work with sums: a place comes back a little different.</summary>
    private const float SamePlace = 0.01f;

    private SceneObject thing;
    private CanvasGroup? group;

    /// <summary>Its own one, which waits.</summary>
    private Animator? animator;

    private Rest<Vector2> place, scale;
    private Rest<float> rotation, alpha;

    public Moment Owner { get; private set; }

    private Vector2 Place
    {
        get
        {
            var now = thing.Frame?.AnchoredPosition ?? thing.LocalPosition;
            return Vector2.DistanceSquared(now, place.Written) < SamePlace * SamePlace ? place.Written : now;
        }
        set
        {
            if (thing.Frame is { } frame)
                frame.AnchoredPosition = value;
            else
                thing.LocalPosition = value;
        }
    }

    public void Take(SceneObject taken, Moment owner)
    {
        (thing, Owner) = (taken, owner);
        group = taken.Get<CanvasGroup>();
        animator = taken.Get<Animator>() is { Enabled: true } moving ? moving : null;
        if (animator != null)
            animator.Enabled = false;
        place = new(thing.Frame?.AnchoredPosition ?? thing.LocalPosition);
        scale = new(thing.LocalScale);
        rotation = new(thing.LocalRotation);
        alpha = new(group?.Alpha ?? 1);
    }

    /// <param name="offset">In the space of its parent.</param>
    public void Show(Vector2 offset, float turn, Vector2 size, float visibility = 1)
    {
        if (!thing.Alive())
            return;
        Place = place.Written = place.RestOf(Place) + offset;
        thing.LocalRotation = rotation.Written = rotation.RestOf(thing.LocalRotation) + turn;
        thing.LocalScale = scale.Written = scale.RestOf(thing.LocalScale) * size;
        if (group == null && visibility < 1)
            group = thing.GetOrAdd<CanvasGroup>();
        if (group != null)
            group.Alpha = alpha.Written = alpha.RestOf(group.Alpha) * visibility;
    }

    /// <summary>As it would be without the moment.</summary>
    public void ShowAtRest() => Show(default, 0, Vector2.One);

    public void GiveBack()
    {
        if (!thing.Alive())
            return;
        ShowAtRest();
        if (animator.Alive())
            animator.Enabled = true;
    }

    private struct Rest<T>(T now) where T : IEquatable<T>
    {
        private T rest = now;

        public T Written { get; set; } = now;

        public T RestOf(T now)
        {
            if (!now.Equals(Written))
                rest = now;
            return rest;
        }
    }
}

/// <summary>Who has what: two moments never move the same thing.</summary>
internal sealed class Lending
{
    private const int MostEnds = 10;

    private readonly Dictionary<SceneObject, Borrowed> lent = [];
    private readonly Stack<Borrowed> spare = [];

    public Borrowed? Find(SceneObject thing) => lent.GetValueOrDefault(thing);

    /// <summary>An earlier moment ends first. Its end can begin another one there, which ends too, or close the screen: then there is nothing to have.</summary>
    public Borrowed? Borrow(SceneObject thing, Moment owner)
    {
        for (int i = 0; i < MostEnds && Find(thing) is { } held; i++)
        {
            if (held.Owner == owner)
                return held;
            held.Owner.End();
        }
        if (owner.IsOver || lent.ContainsKey(thing))
            return null;
        if (!spare.TryPop(out var borrowed))
            borrowed = new();
        borrowed.Take(thing, owner);
        return lent[thing] = borrowed;
    }

    public void GiveBackAll(Moment owner)
    {
        foreach (var (thing, borrowed) in lent)
        {
            if (borrowed.Owner != owner)
                continue;
            borrowed.GiveBack();
            lent.Remove(thing);
            spare.Push(borrowed);
        }
    }
}
