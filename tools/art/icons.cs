// Draws the game's icons out of the shapes in tools/art/icons. Run it in the root of the repository:
//
//   dotnet run tools/art/icons.cs                 all icons
//   dotnet run tools/art/icons.cs -- eggs ranks   only those of eggs.xml and ranks.xml
//
// tools/art/icons/README.md lists the elements. The shapes are free of size and place: every icon is fitted into
// its frame here and gets its outline, its shaded lower edge and its light, so that all look like one family.
using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;

const string Source = "tools/art/icons", Target = "assets/art/ui";

// Every sheet is loaded, even if the arguments choose only a few, because an icon may use
// materials and shapes from any of them. The library has to be complete before the first Drawing
// is made.
var sheets = Directory.GetFiles(Source, "*.xml").Order().Select(path => (Path: path, Content: XElement.Load(path))).ToList();
var library = new Library(sheets.Select(sheet => sheet.Content));
int count = 0;
foreach (var (path, sheet) in sheets)
{
    if (args.Length > 0 && !args.Contains(Path.GetFileNameWithoutExtension(path)))
        continue;
    foreach (var icon in sheet.Elements("icon"))
    {
        // A sheet without a folder attribute writes to "icons": its icon "egg" becomes
        // assets/art/ui/icons/egg.svg.
        string file = $"{Target}/{(string?)sheet.Attribute("folder") ?? "icons"}/{(string?)icon.Attribute("name")}.svg";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        try
        {
            // The text is finished before the file is opened, so an icon with a mistake leaves its
            // earlier picture untouched. Icons written before it in the same run stay written.
            File.WriteAllText(file, new Drawing(library, icon).ToSvg());
        }
        catch (Exception fault) when (fault is FormatException or KeyNotFoundException)
        {
            // These two exceptions are how the classes below report mistakes in a sheet. The run
            // ends at the first one, with the icon's name and exit code 1.
            Console.Error.WriteLine($"{path}: {(string?)icon.Attribute("name")}: {fault.Message}");
            return 1;
        }
        count++;
    }
}
Console.WriteLine($"{count} icons");
return 0;

/// <summary>The named materials (three or four colours each) and shapes that icons refer to.</summary>
sealed class Library
{
    /// <summary>
    /// Names are shared by all sheets and must be unique among them, for materials and for shapes:
    /// Add throws on a second one.
    /// </summary>
    readonly Dictionary<string, string> materials = [];
    readonly Dictionary<string, XElement> shapes = [];

    public Library(IEnumerable<XElement> sheets)
    {
        foreach (var sheet in sheets)
        {
            foreach (var material in sheet.Elements("material"))
                materials.Add((string)material.Attribute("name")!, (string)material.Attribute("colours")!);
            foreach (var shape in sheet.Elements("shape"))
                shapes.Add((string)shape.Attribute("name")!, shape);
        }
    }

    public XElement Shape(string name) =>
        shapes.TryGetValue(name, out var shape) ? shape : throw new KeyNotFoundException($"no shape '{name}'");

    /// <summary>
    /// A fill that names no material is read as the colours themselves: "#F00 #800" gives two
    /// colours without any entry in a sheet.
    /// </summary>
    public string[] Colours(string fill) => materials.GetValueOrDefault(fill, fill).Split(' ');
}

/// <summary>One outline or line of an icon, in the icon's own coordinates.</summary>
sealed record Piece(string Kind, Outline Outline, XElement Look, float Scale);

/// <summary>Collects the pieces of one icon, fits them into the frame and writes them as SVG.</summary>
sealed class Drawing
{
    const float OutlineWidth = 9;

    readonly Library library;
    readonly XElement icon;
    /// <summary>
    /// The colour of the outline, of the edges between pieces and of ink lines. Shade does
    /// arithmetic with it, so it has to be written in hex digits, as #RGB or #RRGGBB.
    /// </summary>
    readonly string tint;
    readonly List<Piece> pieces = [];
    /// <summary>
    /// Shape, Line and Paint append to these while ToSvg runs, and nothing clears them, so ToSvg is
    /// to be called once for each Drawing.
    /// </summary>
    readonly StringBuilder definitions = new(), body = new();
    /// <summary>
    /// From the text of a gradient to its id, so that pieces with equal gradients share one
    /// definition.
    /// </summary>
    readonly Dictionary<string, string> gradients = [];

    public Drawing(Library library, XElement icon)
    {
        this.library = library;
        this.icon = icon;
        tint = (string?)icon.Attribute("tint") ?? "#171A3E";
        // The elements of the named shape come first and the icon's own ones after them, so the
        // latter are painted on top.
        var content = (string?)icon.Attribute("shape") is { } shape ? Filled(library.Shape(shape), icon).Concat(icon.Elements()) : icon.Elements();
        Collect(content, Place(icon, 0));
    }

    public string ToSvg()
    {
        float frame = Number(icon, "frame", 96), outline = Number(icon, "outline", OutlineWidth);
        // Half the room for the bare shapes. A stroke lies half outside its path, so with a frame
        // of 96 and an outline of 9 this is 48 - 5 - 4.5 = 38.5, which leaves 5 units free around
        // the outline.
        var fit = Fit(frame / 2 - 5 - outline / 2);
        // Fit scales both axes alike, so M11 alone tells how much wider the strokes have to
        // become. Without it a rod would keep its old width on a resized icon.
        var placed = pieces.Select(piece => piece with { Outline = piece.Outline.Moved(fit), Scale = piece.Scale * fit.M11 }).ToList();

        var silhouette = new StringBuilder();
        // The index makes the ids unique within the icon. Pieces are painted in the order of the
        // sheet, but their silhouettes are gathered apart and go below all of them, so the thick
        // outline runs around the whole icon and not between its parts.
        for (int i = 0; i < placed.Count; i++)
        {
            var piece = placed[i];
            if (piece.Kind is "part" or "face")
                Shape(piece, i, silhouette);
            else
                Line(piece, i, silhouette, outline);
        }

        // The view box has its origin in the middle, "-48 -48 96 96" for a frame of 96, which is
        // why Fit centres the pieces on zero. The definitions are read only here, after the loop
        // has filled them.
        return $"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="{-frame / 2} {-frame / 2} {frame} {frame}" stroke-linejoin="round" stroke-linecap="round">
            <defs>
            {definitions}</defs>
            <g id="outline" fill="{tint}" stroke="{tint}" stroke-width="{Text(outline)}">
            {silhouette}</g>
            {body}</svg>

            """;
    }

    /// <summary>
    /// Walks the tree together with Add, which comes back here for groups and shapes. The matrix
    /// holds the placement of all the parents; in these products the left factor is applied first.
    /// </summary>
    void Collect(IEnumerable<XElement> elements, Matrix3x2 place)
    {
        foreach (var element in elements)
        {
            // Copies are spread evenly around the parent's origin. With repeat 4 and a move of "0
            // -20" they stand above, right, below and left of it.
            int copies = (int)Number(element, "repeat", 1);
            for (int copy = 0; copy < copies; copy++)
            {
                Matrix3x2 here = Place(element, 360f * copy / copies), otherSide = Matrix3x2.CreateScale(-1, 1);
                // A flip comes before the element's own placement, so it turns the element over on
                // the spot. A mirror comes after it and adds a second copy across the parent's
                // axis: a piece moved to x = 20 also appears at x = -20.
                Add(element, ((string?)element.Attribute("flip") == "yes" ? otherSide * here : here) * place);
                if ((string?)element.Attribute("mirror") == "yes")
                    Add(element, here * otherSide * place);
            }
        }
    }

    void Add(XElement element, Matrix3x2 place)
    {
        switch (element.Name.LocalName)
        {
            case "g": Collect(element.Elements(), place); break;
            case "draw": Collect(Filled(library.Shape((string)element.Attribute("shape")!), element), place); break;
            case var kind:
                // The root of the determinant is the total scale of all nested sizes: 2 inside 0.5
                // gives 1. A mirrored placement has a negative determinant, hence Abs. A name that
                // is no known kind is rejected later, in Line.
                pieces.Add(new Piece(kind, Outline.Of(element).Moved(place), element, MathF.Sqrt(MathF.Abs(place.GetDeterminant()))));
                break;
        }
    }

    /// <summary>The elements of a shape with {name} replaced by the caller's attribute, or by the shape's own one.</summary>
    static IEnumerable<XElement> Filled(XElement shape, XElement caller)
    {
        // Works on a copy, because the shape in the library serves other callers too. The shape's
        // own attributes are not among its descendants and stay as the default values. A draw
        // inside the shape has its placeholders filled here, before Add opens it, so values pass
        // on to inner shapes.
        var copy = new XElement(shape);
        foreach (var attribute in copy.Descendants().Attributes())
            attribute.Value = Regex.Replace(attribute.Value, @"\{(\w+)\}", match =>
                (string?)caller.Attribute(match.Groups[1].Value) ?? (string?)shape.Attribute(match.Groups[1].Value)
                ?? throw new KeyNotFoundException($"{match.Value} has no value"));
        return copy.Elements();
    }

    static Matrix3x2 Place(XElement element, float aroundCentre)
    {
        var move = Numbers((string?)element.Attribute("move") ?? "0 0");
        // The order matters: size and turn act around the element's own origin, and the move comes
        // after them. An element with size 2 and a move of "10 0" is therefore shifted by 10, not
        // by 20.
        return Matrix3x2.CreateScale(Number(element, "size", 1))
            * Matrix3x2.CreateRotation(Number(element, "turn", 0) * MathF.PI / 180)
            * Matrix3x2.CreateTranslation(move[0], move[1])
            * Matrix3x2.CreateRotation(aroundCentre * MathF.PI / 180);
    }

    Matrix3x2 Fit(float room)
    {
        if ((string?)icon.Attribute("fit") == "no")
            return Matrix3x2.Identity;
        // Only parts and rods decide the fit; faces, shines and ink may reach over the edge
        // without shrinking the icon. A rod counts with half its width around each point. At least
        // one part or rod is needed, as Aggregate throws on an empty list.
        var points = pieces.Where(piece => piece.Kind is "part" or "rod")
            .SelectMany(piece => piece.Outline.Samples().SelectMany(point => Around(point, piece.Kind == "rod" ? Number(piece.Look, "width", 8) * piece.Scale / 2 : 0))).ToList();
        Vector2 low = points.Aggregate(Vector2.Min), high = points.Aggregate(Vector2.Max);
        var size = high - low;
        // The longer side fills the room and the other follows: pieces of 20 by 40 in a room of
        // 38.5 are scaled by 77 / 40 = 1.925. An icon's room attribute below 1 makes it smaller
        // than its neighbours.
        float scale = room * 2 * Number(icon, "room", 1) / MathF.Max(size.X, size.Y);
        return Matrix3x2.CreateTranslation(-(low + high) / 2) * Matrix3x2.CreateScale(scale);

        static Vector2[] Around(Vector2 point, float radius) => [point - new Vector2(radius), point + new Vector2(radius)];
    }

    void Shape(Piece piece, int index, StringBuilder silhouette)
    {
        bool part = piece.Kind == "part";
        // Small pieces get finer details, but not in full proportion: at a scale of 0.5 the factor
        // is 0.6, so an edge of 3 becomes 1.8. From 0.9 upwards it stays 1.
        float fine = MathF.Min(1, piece.Scale + .1f);
        float edge = Number(piece.Look, "edge", part ? 3 : 0) * fine, lip = Number(piece.Look, "lip", part ? 4 : 0) * fine;
        string[] colours = library.Colours((string?)piece.Look.Attribute("fill") ?? "cream");
        string opacity = (string?)piece.Look.Attribute("opacity") is { } value ? $" opacity=\"{value}\"" : "";
        string shape = $"s{index}";

        string path = $"<path id=\"{shape}\" d=\"{piece.Outline}\"/>";
        // The path has the same id whether it stands alone or inside the clip path, so the lines
        // below can refer to it either way.
        definitions.AppendLine(lip == 0 ? path : $"<clipPath id=\"c{index}\">{path}</clipPath>");
        if (part)
            silhouette.AppendLine($"<use href=\"#{shape}\"/>");
        // Twice the edge, because the fill painted over it afterwards hides the inner half of the
        // stroke.
        if (edge > 0)
            body.AppendLine($"<use href=\"#{shape}\" fill=\"{tint}\" stroke=\"{tint}\" stroke-width=\"{Text(edge * 2)}\"/>");

        string paint = Paint(colours, (string?)piece.Look.Attribute("light"), piece.Outline);
        // With a lip, the shape is painted in its shade first and then again in its real paint,
        // moved up and left and clipped to the shape. A lip of 4 moves it by -3 and -4, which
        // leaves the dark rim at the lower right.
        if (lip == 0)
            body.AppendLine($"<use href=\"#{shape}\" fill=\"{paint}\"{opacity}/>");
        else
            body.AppendLine($"<g clip-path=\"url(#c{index})\"{opacity}><use href=\"#{shape}\" fill=\"{Shade(colours)}\"/><use href=\"#{shape}\" fill=\"{paint}\" transform=\"translate({Text(-lip * .75f)},{Text(-lip)})\"/></g>");
    }

    void Line(Piece piece, int index, StringBuilder silhouette, float outline)
    {
        // A rod is a body and its width follows the scale fully, shine and ink only become
        // thinner, and a line keeps its width. At a scale of 0.5 the default widths are 4, 2.7,
        // 1.8 and 3, at a scale of 2 they are 16, 4.5, 3 and 3.
        var (width, colour) = piece.Kind switch
        {
            "rod" => (Number(piece.Look, "width", 8) * piece.Scale, ""),
            "shine" => (Number(piece.Look, "width", 4.5f) * MathF.Min(1, piece.Scale + .1f), "#FFF"),
            "ink" => (Number(piece.Look, "width", 3) * MathF.Min(1, piece.Scale + .1f), tint),
            "line" => (Number(piece.Look, "width", 3), (string?)piece.Look.Attribute("fill") ?? "#FFF"),
            _ => throw new FormatException($"unknown element '{piece.Kind}'"),
        };
        string opacity = (string?)piece.Look.Attribute("opacity") is { } value ? $" opacity=\"{value}\"" : "";
        if (piece.Kind != "rod")
        {
            body.AppendLine($"<path d=\"{piece.Outline}\" fill=\"none\" stroke=\"{colour}\" stroke-width=\"{Text(width)}\"{opacity}/>");
            return;
        }

        string[] colours = library.Colours((string?)piece.Look.Attribute("fill") ?? "cream");
        // The light strip covers 62% of a narrow rod and all but 4 units of a wide one: 4.96 of 8,
        // but 16 of 20. Moved by half the difference, its upper edge meets that of a level rod and
        // the shade shows below.
        float edge = Number(piece.Look, "edge", 3), thin = MathF.Max(width * .62f, width - 4), shift = (thin - width) / 2;
        definitions.AppendLine($"<path id=\"s{index}\" d=\"{piece.Outline}\"/>");
        // The group around the silhouettes sets a fill and the plain outline width. A rod needs
        // neither: it is an open line, and its own width has to be added to that of the outline.
        silhouette.AppendLine($"<use href=\"#s{index}\" fill=\"none\" stroke-width=\"{Text(width + outline)}\"/>");
        body.AppendLine($"<g fill=\"none\"><use href=\"#s{index}\" stroke=\"{tint}\" stroke-width=\"{Text(width + edge * 2)}\"/><use href=\"#s{index}\" stroke=\"{Shade(colours)}\" stroke-width=\"{Text(width)}\"/><use href=\"#s{index}\" stroke=\"{colours[Math.Min(1, colours.Length - 1)]}\" stroke-width=\"{Text(thin)}\" transform=\"translate({Text(shift * .75f)},{Text(shift)})\"/></g>");
    }

    /// <summary>
    /// The colour itself, or a gradient from the upper left (or from the centre) through up to three colours.
    /// It is measured here because renderers disagree about the box around a curve.
    /// </summary>
    string Paint(string[] colours, string? light, Outline outline)
    {
        if (colours.Length == 1)
            return colours[0];
        var (low, high) = outline.Bounds();
        string X(float share) => Text(low.X + (high.X - low.X) * share);
        string Y(float share) => Text(low.Y + (high.Y - low.Y) * share);
        string R(float share) => Text((high - low).Length() * share);
        var (kind, place) = light switch
        {
            "centre" => ("radial", $"cx=\"{X(.5f)}\" cy=\"{Y(.55f)}\" r=\"{R(.4f)}\""),
            "ball" => ("radial", $"cx=\"{X(.35f)}\" cy=\"{Y(.3f)}\" r=\"{R(.55f)}\""),
            "above" => ("linear", $"x1=\"0\" y1=\"{Y(0)}\" x2=\"0\" y2=\"{Y(1)}\""),
            _ => ("linear", $"x1=\"{X(.1f)}\" y1=\"{Y(0)}\" x2=\"{X(.9f)}\" y2=\"{Y(1)}\""),
        };
        // The stops lie at 0, 0.5 and 1. With two colours the second is reached in the middle and
        // holds to the end. A fourth colour is left out, since it belongs to Shade.
        string stops = string.Concat(colours.Take(3).Select((colour, i) => $"<stop offset=\"{Text(i * .5f)}\" stop-color=\"{colour}\"/>"));
        string gradient = $"gradientUnits=\"userSpaceOnUse\" {place}>{stops}</{kind}Gradient>";
        if (!gradients.TryGetValue(gradient, out string? id))
        {
            // The key is the text without the id, or no two gradients would ever be equal. The
            // count is taken before the entry is added, so ids start at m0.
            gradients[gradient] = id = $"m{gradients.Count}";
            definitions.AppendLine($"<{kind}Gradient id=\"{id}\" {gradient}");
        }
        return $"url(#{id})";
    }

    /// <summary>The fourth colour, or the last one halfway to the outline's tint.</summary>
    string Shade(string[] colours)
    {
        if (colours.Length > 3)
            return colours[3];
        // The mix is made channel by channel, with six tenths of the last colour and four tenths
        // of the tint. White with #171A3E gives #A2A3B1: for red, 255 * 0.6 + 23 * 0.4 = 162.
        int from = Rgb(colours[^1]), to = Rgb(tint), mixed = 0;
        for (int shift = 16; shift >= 0; shift -= 8)
            mixed |= (int)((from >> shift & 255) * .6f + (to >> shift & 255) * .4f) << shift;
        return $"#{mixed:X6}";

        static int Rgb(string colour) => colour.Length == 4
            ? int.Parse(string.Concat(colour[1..].Select(digit => $"{digit}{digit}")), NumberStyles.HexNumber)
            : int.Parse(colour[1..], NumberStyles.HexNumber);
    }

    static float Number(XElement element, string name, float otherwise) =>
        (string?)element.Attribute(name) is { } value ? float.Parse(value, CultureInfo.InvariantCulture) : otherwise;

    /// <summary>
    /// Picks out the numbers and ignores what stands between them, so the terse writing of paths
    /// works: "1-2.5.5" gives 1, -2.5 and 0.5.
    /// </summary>
    public static float[] Numbers(string text) =>
        [.. Regex.Matches(text, @"-?(\d+\.?\d*|\.\d+)").Select(match => float.Parse(match.Value, CultureInfo.InvariantCulture))];

    /// <summary>
    /// Adding zero turns a negative zero, as left by rounding -0.04, into a plain one, so that "-0"
    /// does not get into the file.
    /// </summary>
    public static string Text(float value) => (MathF.Round(value, 1) + 0f).ToString("0.#", CultureInfo.InvariantCulture);
}

/// <summary>A path of moves, straight lines and curves. Everything else is turned into these when read.</summary>
sealed class Outline
{
    /// <summary>
    /// All points are absolute. M and L have one, C has two handles and its end, Z has none; the
    /// methods below rely on the last point being the end of the step.
    /// </summary>
    readonly List<(char Kind, Vector2[] Points)> steps = [];

    /// <summary>
    /// The first of these attributes that is present decides the form, and the others are ignored.
    /// </summary>
    public static Outline Of(XElement element)
    {
        string? Value(string name) => (string?)element.Attribute(name);
        if (Value("d") is { } path)
            return Parse(path);
        if (Value("half") is { } half)
            return Parse(half).WithMirroredWayBack();
        if (Value("circle") is { } circle)
            return Ellipse(Drawing.Numbers(circle));
        if (Value("box") is { } box)
            return Box(Drawing.Numbers(box));
        if (Value("star") is { } star)
            return Star(Drawing.Numbers(star));
        throw new FormatException($"<{element.Name}> needs d, half, circle, box or star");
    }

    /// <summary>
    /// Moving the points is enough, because a curve through moved handles is the moved curve. This
    /// holds for the steps kept here, which is why Parse turns arcs into curves at once.
    /// </summary>
    public Outline Moved(Matrix3x2 place)
    {
        var moved = new Outline();
        moved.steps.AddRange(steps.Select(step => (step.Kind, step.Points.Select(point => Vector2.Transform(point, place)).ToArray())));
        return moved;
    }

    public IEnumerable<Vector2> Samples()
    {
        Vector2 from = default;
        foreach (var (kind, points) in steps)
        {
            if (kind == 'C')
            {
                // Seven points inside each curve, besides its ends. The handles themselves would
                // not do, as they usually lie outside the curve and would make the icon too small.
                for (float t = .125f; t < 1; t += .125f)
                {
                    float s = 1 - t;
                    yield return s * s * s * from + 3 * s * s * t * points[0] + 3 * s * t * t * points[1] + t * t * t * points[2];
                }
            }
            if (points.Length > 0)
                yield return from = points[^1];
        }
    }

    public (Vector2 Low, Vector2 High) Bounds()
    {
        var points = Samples().ToList();
        return (points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max));
    }

    public override string ToString() =>
        string.Concat(steps.Select(step => step.Kind + string.Join(' ', step.Points.Select(point => $"{Drawing.Text(point.X)} {Drawing.Text(point.Y)}"))));

    /// <summary>Closes an outline drawn down its right (or left) side with the same way back up on the other side.</summary>
    Outline WithMirroredWayBack()
    {
        var way = steps.Where(step => step.Kind != 'Z').ToList();
        var result = new Outline();
        result.steps.AddRange(way);
        // Crosses over to the other side. If the way ends on the axis, this line has no length.
        result.steps.Add(('L', [Mirror(way[^1].Points[^1])]));
        // Going back, a step ends where it once began, at the last point of the step before it,
        // and its handles swap places. "M0 -5L4 0L0 5" thus continues through -4 0 to 0 -5 and
        // becomes a rhombus. The loop stops before step 0, the opening move.
        for (int i = way.Count - 1; i > 0; i--)
            result.steps.Add((way[i].Kind, [.. way[i].Points.SkipLast(1).Reverse().Append(way[i - 1].Points[^1]).Select(Mirror)]));
        result.steps.Add(('Z', []));
        return result;

        static Vector2 Mirror(Vector2 point) => new(-point.X, point.Y);
    }

    static Outline Ellipse(float[] n)
    {
        float x = n[0], y = n[1], rx = n[2], ry = n.Length > 3 ? n[3] : rx;
        // Two half arcs, because a single one would have to end where it starts, and Arc cannot
        // find a centre for that.
        return Parse(FormattableString.Invariant($"M{x - rx} {y}A{rx} {ry} 0 0 1 {x + rx} {y}A{rx} {ry} 0 0 1 {x - rx} {y}Z"));
    }

    static Outline Box(float[] n)
    {
        // The upper left corner, the size and, if given, the radius of the corners. The radius may
        // be at most half the shorter side, or the straight runs between the corners turn
        // backwards.
        float x = n[0], y = n[1], w = n[2], h = n[3], r = n.Length > 4 ? n[4] : 0;
        return Parse(r == 0
            ? FormattableString.Invariant($"M{x} {y}h{w}v{h}h{-w}Z")
            : FormattableString.Invariant($"M{x + r} {y}h{w - 2 * r}q{r} 0 {r} {r}v{h - 2 * r}q0 {r} {-r} {r}h{2 * r - w}q{-r} 0 {-r} {-r}v{2 * r - h}q0 {-r} {r} {-r}Z"));
    }

    static Outline Star(float[] n)
    {
        var star = new Outline();
        // Tips and notches alternate between the two radii, beginning with a tip that points
        // straight up. "5 10 4" makes ten points 36 degrees apart, at distances of 10 and 4 from
        // the origin.
        int corners = (int)n[0] * 2;
        for (int i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2 * MathF.PI / corners);
            star.steps.Add((i == 0 ? 'M' : 'L', [new Vector2(sin, -cos) * n[i % 2 == 0 ? 1 : 2]]));
        }
        star.steps.Add(('Z', []));
        return star;
    }

    static Outline Parse(string path)
    {
        var outline = new Outline();
        // The current point, the start of the current subpath and the last handle, which S and T
        // continue from.
        Vector2 at = default, start = default, handle = default;
        foreach (Match match in Regex.Matches(path, "([a-zA-Z])([^a-zA-Z]*)"))
        {
            char command = match.Groups[1].Value[0], kind = char.ToUpperInvariant(command);
            bool relative = command != kind;
            var n = kind == 'A' ? ArcNumbers(match.Groups[2].Value) : Drawing.Numbers(match.Groups[2].Value);
            int size = kind switch { 'M' or 'L' or 'T' => 2, 'H' or 'V' => 1, 'C' => 6, 'S' or 'Q' => 4, 'A' => 7, 'Z' => 0, _ => throw new FormatException($"unknown path command {command}") };
            // Z takes no numbers; the other commands need one or more full sets. "L1 2 3 4" is two
            // lines, while "L1 2 3" is an error.
            if (size == 0 ? n.Length != 0 : n.Length == 0 || n.Length % size != 0)
                throw new FormatException($"'{match.Value}' has {n.Length} numbers");
            if (kind == 'Z')
            {
                outline.steps.Add(('Z', []));
                // A relative command after Z counts from the start of the closed subpath.
                at = start;
            }
            for (int i = 0; i < n.Length; i += size)
            {
                // Taken anew for each set of numbers, so in "l1 0 1 0" the second line starts from
                // the end of the first.
                var origin = relative ? at : default;
                Vector2 Point(int index) => origin + new Vector2(n[i + index], n[i + index + 1]);
                var from = at;
                switch (kind)
                {
                    // Only the first pair of a move is a move; further pairs are lines.
                    case 'M' when i == 0: start = at = Point(0); outline.steps.Add(('M', [at])); break;
                    case 'M' or 'L': at = Point(0); outline.steps.Add(('L', [at])); break;
                    case 'H': at = new(origin.X + n[i], at.Y); outline.steps.Add(('L', [at])); break;
                    case 'V': at = new(at.X, origin.Y + n[i]); outline.steps.Add(('L', [at])); break;
                    case 'C': outline.Curve(Point(0), handle = Point(2), at = Point(4)); break;
                    // The first handle mirrors the previous one across the current point.
                    // Arguments are evaluated from left to right, so it is worked out before
                    // handle gets its new value.
                    case 'S': outline.Curve(2 * from - handle, handle = Point(0), at = Point(2)); break;
                    case 'Q' or 'T':
                        handle = kind == 'Q' ? Point(0) : 2 * from - handle;
                        at = Point(size - 2);
                        // A curve with one handle is written with two, each two thirds of the way
                        // from an end to that handle. From 0 0 through 3 6 to 6 0, they are 2 4
                        // and 4 4.
                        outline.Curve(from + (handle - from) * 2 / 3, at + (handle - at) * 2 / 3, at);
                        break;
                    case 'A': at = Point(5); outline.Arc(from, at, n[i], n[i + 1], n[i + 3] != 0, n[i + 4] != 0); break;
                }
                // After a step that is no curve there is nothing to mirror: S or T then finds the
                // handle on the current point.
                if (kind is not ('C' or 'S' or 'Q' or 'T'))
                    handle = at;
            }
        }
        return outline;
    }

    /// <summary>The two flags of an arc may stand without a space, as in "A5 5 0 013 4".</summary>
    static float[] ArcNumbers(string text) =>
        Drawing.Numbers(Regex.Replace(text, @"^(\s*[\d.]+[\s,]+[\d.]+[\s,]+[\d.]+[\s,]+)([01])[\s,]*([01])", "$1$2 $3 "));

    void Curve(Vector2 a, Vector2 b, Vector2 to) => steps.Add(('C', [a, b, to]));

    void Arc(Vector2 from, Vector2 to, float rx, float ry, bool large, bool sweep)
    {
        // On the unit circle the arc is a plain turn around one centre.
        var scale = new Vector2(rx, ry);
        // Dividing by the radii turns the ellipse into a circle of radius 1, so neither radius may
        // be zero. The points are multiplied by the same scale again when the curves are added.
        Vector2 a = from / scale, b = to / scale, half = (b - a) / 2;
        float reach = half.Length();
        // The ends are further apart than the ellipse is wide, so it grows until it just reaches
        // them. With radii of 5 and ends 20 apart, reach is 2, the radii become 10 and the arc is
        // a half circle.
        if (reach > 1)
        {
            scale *= reach;
            (a, b, half, reach) = (a / reach, b / reach, half / reach, 1);
        }
        // Two circles pass through both ends, and the flags choose between their centres. A centre
        // lies off the middle of the chord by the root of 1 - reach²: 0.8 for a reach of 0.6.
        // Dividing by reach, the length of the vector below, requires that the ends differ.
        float side = MathF.Sqrt(MathF.Max(0, 1 - reach * reach)) / reach * (large == sweep ? -1 : 1);
        var centre = (a + b) / 2 + new Vector2(-half.Y, half.X) * side;
        float first = MathF.Atan2(a.Y - centre.Y, a.X - centre.X), turn = MathF.Atan2(b.Y - centre.Y, b.X - centre.X) - first;
        // The flag fixes the direction, while the difference of two angles may have either sign.
        // From 170 to -170 degrees it is -340, which a sweep turns into +20.
        if (sweep && turn <= 0)
            turn += 2 * MathF.PI;
        if (!sweep && turn >= 0)
            turn -= 2 * MathF.PI;

        // A curve covers a quarter turn at most, as it strays too far from the circle beyond that.
        // The small amount taken off keeps rounding from splitting a half circle into three.
        int pieces = (int)MathF.Ceiling(MathF.Abs(turn) / (MathF.PI / 2) - .001f);
        float step = turn / pieces, reachOfHandle = 4 / 3f * MathF.Tan(step / 4);
        for (int i = 0; i < pieces; i++)
        {
            Vector2 p = On(first + step * i), q = On(first + step * (i + 1));
            // The handles lie on the tangents at both ends; for a turn the other way,
            // reachOfHandle is negative and points them back. The last curve ends on the given
            // point itself, so rounding leaves no gap before the next step.
            Curve((centre + p + new Vector2(-p.Y, p.X) * reachOfHandle) * scale, (centre + q - new Vector2(-q.Y, q.X) * reachOfHandle) * scale,
                i == pieces - 1 ? to : (centre + q) * scale);
        }

        static Vector2 On(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));
    }
}
