// Puts the ships and drones of the squad together from hand-drawn parts. Run it in the root of the repository:
//
//   dotnet run tools/art/squad.cs                  all of them
//   dotnet run tools/art/squad.cs -- oakshell nib  only these
//
// tools/art/squad/README.md tells how parts and compositions are written.
using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;

// Both paths are relative to the working directory. File.WriteAllText creates or overwrites files
// but no folders, so the target folder must exist.
const string Source = "tools/art/squad", Target = "assets/art/battle";

int count = 0;
foreach (var family in new[] { Family.Ships, Family.Drones })
{
    var file = XElement.Load($"{Source}/{family.File}");
    // Designs name parts by id within their own family's file. A missing or repeated id ends the
    // run here, outside the try below.
    var parts = file.Elements("g").ToDictionary(part => (string)part.Attribute("id")!);
    foreach (var design in file.Elements(family.Kind))
    {
        string name = (string)design.Attribute("name")!;
        if (args.Length > 0 && !args.Contains(name))
            continue;
        // A drone has one picture; its rank takes the place of the step.
        int? rank = (int?)design.Attribute("rank");
        // A ship gives three pictures, such as ship-nib-1 to ship-nib-3. A drone of rank 2 gives
        // one, built as step 2 but named without a number.
        foreach (int step in rank is { } only ? [only] : new[] { 1, 2, 3 })
        {
            string picture = $"{family.Kind}-{name}{(rank is null ? $"-{step}" : "")}";
            try
            {
                // Bad numbers, bad points and unknown parts surface here as the two exceptions
                // caught below. The run then stops with code 1, and pictures already written stay.
                File.WriteAllText($"{Target}/{picture}.svg", new Composition(family, parts, design, step).ToSvg());
            }
            catch (Exception fault) when (fault is FormatException or KeyNotFoundException)
            {
                Console.Error.WriteLine($"{picture}: {fault.Message}");
                return 1;
            }
            count++;
        }
    }
}
Console.WriteLine($"{count} pictures");
return 0;

/// <summary>What ships share and drones share: half the picture's width and the scale of each step, and the lines' widths.</summary>
sealed record Family(string Kind, string File, int[] Halves, float[] Scales, float PairOutline, float Outline, float Seam, float Core)
{
    /// <summary>
    /// Halves and Scales are indexed by step - 1, so a step or rank must lie between 1 and 3. A
    /// ship at step 1 is drawn at .87 in a picture 100 wide.
    /// </summary>
    public static readonly Family Ships = new("ship", "ships.xml", [50, 57, 64], [.87f, 1, 1.12f], 4.5f, 3.5f, 1, 2);
    public static readonly Family Drones = new("drone", "drones.xml", [24, 24, 24], [.95f, .95f, .95f], 3.5f, 3.5f, .8f, 1.5f);
}

/// <summary>One picture: the parts that a design names, in its order from back to front.</summary>
sealed class Composition
{
    /// <summary>
    /// These are plain strings, so {main} and {light} reach the SVG unchanged. Each key must equal
    /// the id inside its gradient, because ToSvg looks for url(#key).
    /// </summary>
    static readonly Dictionary<string, string> Gradients = new()
    {
        ["plate"] = """<linearGradient id="plate" x1="0" y1="0" x2=".4" y2="1"><stop offset=".1" stop-color="#FFF8E6"/><stop offset=".55" stop-color="#C6CEEC"/><stop offset="1" stop-color="#6E76B4"/></linearGradient>""",
        ["steel"] = """<linearGradient id="steel" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#6672A8"/><stop offset="1" stop-color="#2A2F60"/></linearGradient>""",
        ["blade"] = """<linearGradient id="blade" x1="0" y1="0" x2=".5" y2="1"><stop offset=".2" stop-color="{main}"/><stop offset="1" stop-color="{light}"/></linearGradient>""",
        ["flare"] = """<linearGradient id="flare" x1="0" y1="1" x2=".3" y2="0"><stop offset=".1" stop-color="{main}"/><stop offset="1" stop-color="{light}"/></linearGradient>""",
        ["hot"] = """<radialGradient id="hot"><stop offset=".2" stop-color="#fff"/><stop offset=".55" stop-color="{light}"/><stop offset="1" stop-color="{main}"/></radialGradient>""",
        ["gold"] = """<linearGradient id="gold" x1="0" y1="0" x2=".4" y2="1"><stop offset=".1" stop-color="#FFF3C4"/><stop offset=".5" stop-color="#FFC24B"/><stop offset="1" stop-color="#B5642A"/></linearGradient>""",
    };

    readonly Family family;
    readonly int step;
    readonly StringBuilder definitions = new(), groups = new();
    readonly List<Vector2> muzzles = [], jets = [];

    /// <summary>
    /// All the drawing happens here; ToSvg only joins the results. Each attribute but name and rank
    /// is a slot, whose value is a part's id and then its placing, split at single spaces.
    /// Attribute order is drawing order.
    /// </summary>
    public Composition(Family family, Dictionary<string, XElement> parts, XElement design, int step)
    {
        this.family = family;
        this.step = step;
        foreach (var slot in design.Attributes().Where(slot => slot.Name.LocalName is not ("name" or "rank")))
        {
            string[] words = slot.Value.Split(' ');
            if (!parts.TryGetValue(words[0], out var part))
                throw new KeyNotFoundException($"no part '{words[0]}'");
            if (IsShown(part))
                Add(slot.Name.LocalName, part, words[1..]);
        }
    }

    public string ToSvg()
    {
        int half = family.Halves[step - 1];
        // Only gradients that the drawing refers to are written. The closing defs tag stands here
        // because the definitions follow the gradients inside the same element.
        string drawing = $"{definitions}</defs>\n{groups}";
        string gradients = string.Concat(Gradients.Where(gradient => drawing.Contains($"url(#{gradient.Key})")).Select(gradient => gradient.Value + "\n"));
        // The origin is the middle of the picture, so negating x mirrors a part from one side to
        // the other.
        return $"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="{-half} {-half} {2 * half} {2 * half}" stroke-linejoin="round" stroke-linecap="round" data-muzzles="{Places(muzzles)}" data-jets="{Places(jets)}">
            <defs>
            {gradients}{drawing}</svg>

            """;
    }

    /// <summary>Draws a part once with the thick dark line that becomes the outline and once with the thin one of the seams.</summary>
    void Add(string slot, XElement part, string[] placing)
    {
        // The placing may hold one move with a comma, and plain numbers for size and then turn in
        // degrees. A turn therefore needs a size before it, as in "1 30". Without them the part
        // stays at its joint, at size 1 and unturned.
        var joint = Point((string?)part.Attribute("data-joint") ?? "0,0");
        var move = placing.Where(word => word.Contains(',')).Select(Point).FirstOrDefault();
        float[] numbers = [.. placing.Where(word => !word.Contains(',')).Select(Number)];
        float size = (numbers.Length > 0 ? numbers[0] : 1) * family.Scales[step - 1], turn = numbers.Length > 1 ? numbers[1] : 0;

        // The part grows and turns around its joint; the whole picture grows around its middle.
        var around = Matrix3x2.CreateScale(size) * Matrix3x2.CreateRotation(turn * MathF.PI / 180);
        var at = (joint + move) * family.Scales[step - 1];
        // The shift brings the joint back to its place after scaling and turning. With joint 10,0,
        // move 5,0, size 2 and step scale 1, the joint should land at 15,0 but scaling takes it to
        // 20,0, so the shift is -5,0. SVG applies the rightmost transform first, which matches
        // scale, rotation, shift.
        var shift = at - Vector2.Transform(joint, around);
        string transform = $"{(shift == Vector2.Zero ? "" : $"translate({Text(shift.X)},{Text(shift.Y)})")}{(turn == 0 ? "" : $"rotate({Text(turn)})")}{(size == 1 ? "" : $"scale({Text(size)})")}";
        if (transform != "")
            transform = $" transform=\"{transform}\"";

        bool pair = part.Attribute("data-pair") is not null;
        AddPlace(muzzles, part, "data-muzzle", around, shift, pair);
        AddPlace(jets, part, "data-jet", around, shift, pair);

        string shapes = string.Join('\n', part.Elements().Where(IsShown).Select(Plain));
        if (part.Attribute("data-core") is not null)
        {
            // A core is drawn directly with a single line, under the fixed id core instead of the
            // slot's name, and isn't mirrored. Dividing by size cancels the transform's scale: 2 /
            // .87 gives 2.3, which shows as 2 again.
            groups.AppendLine($"<g id=\"core\"><g stroke=\"#171A3E\" stroke-width=\"{Text(family.Core / size)}\"{transform}>{shapes}</g></g>");
            return;
        }

        string id = (string)part.Attribute("id")!;
        // A part used in several slots is defined once. Its shapes depend only on the part and the
        // step, and the step is fixed for the whole picture.
        if (!definitions.ToString().Contains($"<g id=\"{id}\">"))
            definitions.AppendLine($"<g id=\"{id}\">\n{shapes}\n</g>");
        // The shapes take stroke and width from the use element unless they set their own, so one
        // definition serves both lines.
        string Use(string colour, float width) => $"<use href=\"#{id}\" stroke=\"{colour}\" stroke-width=\"{Text(width / size)}\"{transform}/>";
        string drawn = Use("#171A3E", pair ? family.PairOutline : family.Outline) + Use("#39427A", family.Seam);
        if (!pair)
        {
            groups.AppendLine($"<g id=\"{slot}\" data-joint=\"{Text(at.X)},{Text(at.Y)}\">{drawn}</g>");
            return;
        }
        groups.AppendLine($"<g id=\"{slot}-r\" data-joint=\"{Text(at.X)},{Text(at.Y)}\">{drawn}</g>");
        // The mirror sits on the group, outside the part's own transform. data-joint is in picture
        // coordinates, so its x is negated separately.
        groups.AppendLine($"<g id=\"{slot}-l\" data-joint=\"{Text(-at.X)},{Text(at.Y)}\" transform=\"scale(-1,1)\">{drawn}</g>");
    }

    static void AddPlace(List<Vector2> places, XElement part, string name, Matrix3x2 around, Vector2 shift, bool pair)
    {
        if ((string?)part.Attribute(name) is not { } text)
            return;
        // The place goes through the same scaling, turn and shift as the shapes. A pair adds its
        // mirrored place first.
        var place = Vector2.Transform(Point(text), around) + shift;
        if (pair)
            places.Add(new(-place.X, place.Y));
        places.Add(place);
    }

    /// <summary>
    /// Steps are matched as digits in the text: "23" shows an element at steps 2 and 3, and no
    /// attribute shows it at each step. This is asked of parts and their direct children, not of
    /// deeper elements.
    /// </summary>
    bool IsShown(XElement element) =>
        (string?)element.Attribute("data-step") is not { } steps || steps.Contains(step.ToString(CultureInfo.InvariantCulture));

    /// <summary>The element as it stands in the picture: without its steps, and with the materials that change with them.</summary>
    string Plain(XElement element)
    {
        // The parts are shared by all steps and designs. Without the copy, removing data-step at
        // step 1 would make the element show at the later steps too.
        var copy = new XElement(element);
        copy.Attribute("data-step")?.Remove();
        return copy.ToString(SaveOptions.DisableFormatting).Replace(" />", "/>")
            .Replace("{trim}", step == 3 ? "#FFC24B" : "{main}")
            .Replace("{horn}", step == 3 ? "url(#gold)" : "url(#plate)")
            .Replace("{cheek}", step == 3 ? "url(#plate)" : "url(#blade)");
    }

    static string Places(List<Vector2> places) => string.Join(' ', places.Select(place => $"{Text(MathF.Round(place.X))},{Text(MathF.Round(place.Y))}"));

    static Vector2 Point(string text)
    {
        string[] numbers = text.Split(',');
        return numbers.Length == 2 ? new(Number(numbers[0]), Number(numbers[1])) : throw new FormatException($"'{text}' is no point");
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>
    /// Adding 0f turns negative zero into zero, so -0.001 is written as 0 and not -0. The invariant
    /// culture keeps the decimal point on every machine.
    /// </summary>
    static string Text(float value) => (MathF.Round(value, 2) + 0f).ToString("0.##", CultureInfo.InvariantCulture);
}
