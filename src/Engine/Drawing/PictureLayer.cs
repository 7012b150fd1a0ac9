using System.Globalization;
using System.Numerics;
using System.Xml.Linq;

namespace Cindertide.Engine;

/// <summary>
/// A part of a drawing that can move, or what lies still between two of them. Joint is where it turns, from the drawing's
/// middle in its pixels with y up. The name is empty for still layers.
/// </summary>
public sealed record PictureLayer(string Name, string Path, Vector2 Joint)
{
    /// <summary>Parts with a drawing of their own have their joint in its middle.</summary>
    public bool IsOwnDrawing { get; init; }

    public float Turn { get; init; }

    public Vector2 Scale { get; init; } = Vector2.One;
}

/// <summary>Reads the marks that drawings carry for the game: data-joint and data-part on groups, points on the root.</summary>
public static class DrawingMarks
{
    /// <summary>Marks a still layer in a picture's path: "battle/ship#~1" is what lies behind the second moving group.</summary>
    public const char StillMark = '~';

    /// <summary>From back to front. A drawing without moving groups is one layer.</summary>
    public static IReadOnlyList<PictureLayer> Layers(string path, XElement root)
    {
        var layers = new List<PictureLayer>();
        int moving = 0;
        bool isStill = false;
        foreach (var element in Pieces(root))
        {
            if (!IsMoving(element))
            {
                if (!isStill)
                    layers.Add(new("", $"{path}#{StillMark}{moving}", default));
                isStill = true;
                continue;
            }
            isStill = false;
            moving++;
            string name = Text(element, "id");
            string part = Text(element, "data-part");
            float scale = Number(element, "data-scale", 1);
            layers.Add(new(name, part == "" ? $"{path}#{name}" : $"{path[..(path.LastIndexOf('-') + 1)]}{part}", Points(Text(element, "data-joint"))[0])
            {
                IsOwnDrawing = part != "",
                Turn = -Number(element, "data-turn", 0),
                Scale = new(Text(element, "data-flip") == "1" ? -scale : scale, scale),
            });
        }
        return moving == 0 ? [new("", path, default)] : layers;
    }

    /// <summary>The places that the root names, "data-muzzles" for one, with y up.</summary>
    public static Vector2[] PointsOf(XElement root, string name) => Points(Text(root, $"data-{name}"));

    /// <summary>All that is drawn but does not belong to the still layer of this number.</summary>
    public static List<XElement> Outside(XElement root, int layer)
    {
        var others = new List<XElement>();
        int moving = 0;
        foreach (var element in Pieces(root))
        {
            if (IsMoving(element))
                moving++;
            if (IsMoving(element) || moving != layer)
                others.Add(element);
        }
        return others;
    }

    /// <summary>Moving groups, and the largest groups and shapes that hold none.</summary>
    private static IEnumerable<XElement> Pieces(XElement place)
    {
        foreach (var element in place.Elements())
        {
            if (element.Name.LocalName is "defs" or "style" or "title" or "desc")
                continue;
            if (!IsMoving(element) && element.Descendants().Any(IsMoving))
            {
                foreach (var inner in Pieces(element))
                    yield return inner;
            }
            else
                yield return element;
        }
    }

    private static bool IsMoving(XElement element) => element.Attribute("data-joint") != null;

    private static string Text(XElement element, string name) => (string?)element.Attribute(name) ?? "";

    private static float Number(XElement element, string name, float otherwise) =>
        Text(element, name) is { Length: > 0 } text ? float.Parse(text, CultureInfo.InvariantCulture) : otherwise;

    private static Vector2[] Points(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(point => point.Split(',')).Select(parts =>
            new Vector2(float.Parse(parts[0], CultureInfo.InvariantCulture), -float.Parse(parts[1], CultureInfo.InvariantCulture)))];
}
