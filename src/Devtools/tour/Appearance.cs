using System.Numerics;
using System.Text.RegularExpressions;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>What a person sees of a world, in words that can be compared.</summary>
public static partial class Appearance
{
    /// <summary>Texts and pictures in view, marks among them, by their places in the tree. Hints, which follow the mouse, are left out, as is what counts down.</summary>
    /// <param name="places">Where each of them is seen.</param>
    public static Dictionary<string, string> Of(World world, Dictionary<string, Vector2>? places = null)
    {
        var graphics = new List<Graphic>();
        world.Root.GetAllInChildren(graphics);
        var shown = new Dictionary<string, string>();
        foreach (var graphic in graphics)
        {
            string? said = graphic switch
            {
                Text text => text.Content,
                Image { Picture: { } picture } image => $"{picture.In(image.Palette)}",
                _ => null,
            };
            if (said is null or "" || !graphic.IsRunning || Time().IsMatch(said) || IsFadedOut(graphic.Object))
                continue;
            string place = $"{PlaceOf(graphic.Object)}.{graphic.GetType().Name}";
            if (place.StartsWith("Hint#", StringComparison.Ordinal))
                continue;
            shown[place] = said;
            places?[place] = graphic.Object.Position;
        }
        return shown;
    }

    /// <summary>From the root down; things of one name are counted as they lie, since lists use their rows again.</summary>
    public static string PlaceOf(SceneObject thing)
    {
        var names = new List<string>();
        for (var above = thing; above.Parent != null; above = above.Parent)
        {
            var alike = above.Parent.Children.Where(other => other.Active && other.Name == above.Name);
            int number = alike.OrderByDescending(static other => MathF.Round(other.LocalPosition.Y)).ThenBy(static other => MathF.Round(other.LocalPosition.X))
                .TakeWhile(other => other != above).Count();
            names.Insert(0, $"{above.Name}#{number}");
        }
        return string.Join('/', names);
    }

    /// <summary>Whether one of two looks says something there that the other one says nowhere. What has only gone to another place is still said.</summary>
    public static bool Differs(string place, Dictionary<string, string> one, Dictionary<string, string> other)
    {
        string? said = one.GetValueOrDefault(place), now = other.GetValueOrDefault(place);
        return said != now && IsGone(said, one, other) && IsGone(now, other, one);

        static bool IsGone(string? said, Dictionary<string, string> from, Dictionary<string, string> to) =>
            said == null || from.Values.Count(other => other == said) > to.Values.Count(other => other == said);
    }

    /// <summary>The last steps of a place, which tell a reader where it is.</summary>
    public static string ShortOf(string place) => string.Join('/', place.Split('/').TakeLast(4));

    public static bool IsFadedOut(SceneObject? place)
    {
        while (place != null && place.Get<CanvasGroup>() is not { Alpha: < 0.05f })
            place = place.Parent;
        return place != null;
    }

    [GeneratedRegex(@"\d+ ?[dhms]\b|\d:\d\d")]
    private static partial Regex Time();
}
