using System.Numerics;

namespace Cindertide.Engine;

/// <summary>What lay where at a moment, and what it said.</summary>
internal sealed class Glance
{
    /// <summary>How far it may have moved since, in canvas units.</summary>
    private const float Tolerance = 20;

    private readonly record struct Seen(SceneObject Thing, Bounds Place, string Words, bool IsMain);

    /// <summary>Topmost last.</summary>
    private readonly List<Seen> seen = [];

    private SceneObject? inHand;

    /// <summary>In real time.</summary>
    public double Time { get; private set; }

    /// <summary>As long as that nobody can have seen what has come since.</summary>
    public double Until { get; set; }

    /// <summary>Prices may have changed by themselves since.</summary>
    public bool CountsNumbers { get; set; }

    /// <summary>What Enter would have pressed, or what was under the finger.</summary>
    private SceneObject? ForKeys => inHand ?? seen.FindLast(thing => thing.IsMain && Belongs(At(thing.Place.Center), thing.Thing)).Thing;

    public void Begin(double now, double until, SceneObject? inHand)
    {
        (Time, Until, CountsNumbers, this.inHand) = (now, until, false, inHand);
        seen.Clear();
    }

    public void Add(Graphic graphic)
    {
        var place = graphic.Frame.WorldBounds;
        if (graphic.Clip is { } clip)
            place = place.Overlap(new(clip.Min, clip.Max));
        if (place.IsEmpty)
            return;
        var button = graphic.Get<Selectable>();
        seen.Add(new(graphic.Object, place, WordsOn(button), button is Button { IsMain: true, IsUsable: true, TakesKeys: true }));
    }

    /// <summary>It could be pressed, and said the same.</summary>
    /// <param name="at">Where it is pressed now; null for a key, which finds it anywhere.</param>
    /// <param name="isChosen">Else Enter presses it for being golden, and had to do so then.</param>
    public bool Had(SceneObject target, string words, Vector2? at, bool isChosen)
    {
        bool wasThere = false;
        foreach (var (thing, place, said, _) in seen)
        {
            if (thing == target && !(CountsNumbers ? words == said : SaysTheSame(words, said)))
                return false;
            if (wasThere || thing != target && !thing.IsChildOf(target))
                continue;
            var point = Vector2.Clamp(at ?? place.Center, place.Min, place.Max);
            wasThere = (at is not { } pressed || Vector2.Distance(point, pressed) * View.CanvasScale <= Tolerance) && Belongs(At(point), target);
        }
        return wasThere && (isChosen || (ForKeys ?? target) == target);
    }

    /// <summary>What is written into a field belongs to the player.</summary>
    public static string WordsOn(Selectable? button) => button is { WantsText: false } ? button.Caption : "";

    private SceneObject? At(Vector2 point) => seen.FindLast(thing => thing.Place.Contains(point)).Thing;

    /// <summary>Whatever the numbers: a price may rise with each press.</summary>
    public static bool SaysTheSame(string words, string others)
    {
        for (int i = 0, j = 0; ; i++, j++)
        {
            (i, j) = (NextLetter(words, i), NextLetter(others, j));
            if (i == words.Length || j == others.Length)
                return i == words.Length && j == others.Length;
            if (words[i] != others[j])
                return false;
        }
    }

    /// <summary>A letter right behind a digit is its unit.</summary>
    private static int NextLetter(string text, int start)
    {
        while (start < text.Length && (!char.IsLetter(text[start]) || start > 0 && char.IsDigit(text[start - 1])))
            start++;
        return start;
    }

    /// <summary>Not so what lies on another one that can be clicked.</summary>
    private static bool Belongs(SceneObject? thing, SceneObject target)
    {
        while (thing != null && thing != target && thing.Get<IClickTarget>() == null)
            thing = thing.Parent;
        return thing == target;
    }
}
