using System.Numerics;

namespace Cindertide.Engine;

/// <summary>What lay where at a moment: nobody can have aimed at anything else for as long as a hand needs.</summary>
internal sealed class Glance
{
    private readonly record struct Seen(SceneObject Thing, Bounds Place, string Words);

    /// <summary>Topmost last.</summary>
    private readonly List<Seen> seen = [];

    public void Clear() => seen.Clear();

    public void Add(Graphic graphic)
    {
        var place = graphic.Frame.WorldBounds;
        if (graphic.Clip is { } clip)
            place = place.Overlap(new(clip.Min, clip.Max));
        if (!place.IsEmpty)
            seen.Add(new(graphic.Object, place, graphic.Get<Selectable>()?.Caption ?? ""));
    }

    /// <summary>It could be pressed, and said the same.</summary>
    /// <param name="at">Where it is pressed now; null for a key, which finds it anywhere.</param>
    /// <param name="tolerance">How far it may have moved meanwhile.</param>
    /// <param name="withNumbers">They had to be the same, too.</param>
    public bool Had(SceneObject target, string words, Vector2? at, float tolerance, bool withNumbers)
    {
        for (int i = seen.Count - 1; i >= 0; i--)
        {
            var (thing, place, said) = seen[i];
            if (thing == target && !(withNumbers ? words == said : Touches.SaysTheSame(words, said)))
                return false;
            if (thing != target && !thing.IsChildOf(target))
                continue;
            var point = Vector2.Clamp(at ?? place.Center, place.Min, place.Max);
            if (at is { } pressed && Vector2.Distance(point, pressed) > tolerance)
                continue;
            if (Belongs(seen.FindLast(other => other.Place.Contains(point)).Thing, target))
                return true;
        }
        return false;
    }

    /// <summary>Not so what lies on another one that can be clicked.</summary>
    private static bool Belongs(SceneObject? thing, SceneObject target)
    {
        while (thing != null && thing != target && thing.Get<IClickTarget>() == null)
            thing = thing.Parent;
        return thing == target;
    }
}
