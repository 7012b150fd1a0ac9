/*
 * Writes three panels, one below the other, into one SVG file. The helpers inside Save measure
 * from the shared variable top, so a panel and its curves must be drawn before top moves on to the
 * next.
 */
using System.Globalization;
using System.Text;

namespace Cindertide.Workshop;

/// <summary>The curve of the story as a drawing (SVG): who wins, how long battles last, and how long guardians stand, map by map.</summary>
internal static class StoryChart
{
    private const float Left = 60, Width = 1400, Height = 230, Gap = 60;

    private const string Average = "#2F6FD0", Slow = "#D0432F", Seconds = "#2E8B57";

    public static void Save(StoryFlights[] flights, string file)
    {
        var drawing = new StringBuilder();
        float top = Gap;
        Panel("Flights won, %: an average pilot (blue), a slow one (red)", 100, 25);
        Line(Average, 100, of => 100 * StoryFlights.ShareWon(of.Average));
        Line(Slow, 100, of => 100 * StoryFlights.ShareWon(of.Slow));
        top += Height + Gap;
        Panel("Seconds of a battle that is won", 200, 50);
        Line(Seconds, 200, of => of.Seconds);
        top += Height + Gap;
        Panel("Seconds that guardians stand, and how long they should", 60, 15);
        // Bands come before the curve, or they would cover it. A span of 30 to 45 on the scale of
        // 60 reaches from 115 up to 57.5 below top.
        foreach (var (i, of) in flights.Index())
            Add($"<rect x=\"{X(i) - 4:0.#}\" y=\"{Y(of.Stand.Most, 60):0.#}\" width=\"8\" height=\"{Y(of.Stand.Least, 60) - Y(of.Stand.Most, 60):0.#}\" fill=\"#DCEFE3\"/>");
        Line(Seconds, 60, of => of.GuardianSeconds);
        top += Height + Gap;
        // After three panels top is 60 + 3 * 290 = 930, the height of the drawing.
        File.WriteAllText(file, string.Create(CultureInfo.InvariantCulture,
            $"<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 {Left + Width + 40} {top}\" font-family=\"Open Sans, sans-serif\" font-size=\"15\"><rect width=\"100%\" height=\"100%\" fill=\"#FFF\"/>\n{drawing}</svg>\n"));
        Console.WriteLine(file);

        // Takes the place in the array, not the number of the map. Max keeps a single flight from
        // dividing by zero.
        float X(int map) => Left + Width * map / Math.Max(flights.Length - 1, 1);

        // SVG counts downwards, so 0 lies at the bottom; what exceeds most stays at the upper
        // edge.
        float Y(float value, float most) => top + Height * (1 - Math.Min(value / most, 1));

        // Takes the shape unformatted, since a decimal comma of the local culture would break the
        // coordinates.
        void Add(FormattableString shape) => drawing.AppendLine(shape.ToString(CultureInfo.InvariantCulture));

        void Panel(string title, int most, int step)
        {
            Add($"<text x=\"{Left}\" y=\"{top - 12}\" font-weight=\"bold\">{title}</text>");
            for (int value = 0; value <= most; value += step)
                Add($"<path d=\"M{Left} {Y(value, most)}h{Width}\" stroke=\"#DDD\"/><text x=\"{Left - 8}\" y=\"{Y(value, most) + 5}\" text-anchor=\"end\">{value}</text>");
            foreach (var (i, of) in flights.Index().Where(of => of.Item.HasBoss))
                Add($"<path d=\"M{X(i):0.#} {top}v{Height}\" stroke=\"#EEE\"/><text x=\"{X(i):0.#}\" y=\"{top + Height + 18}\" text-anchor=\"middle\">{of.Map + 1}</text>");
        }

        // The points become a string before Add sees them, so they name the invariant culture
        // themselves.
        void Line(string colour, float most, Func<StoryFlights, float> value) => Add(
            $"<polyline fill=\"none\" stroke=\"{colour}\" stroke-width=\"2.5\" stroke-linejoin=\"round\" points=\"{string.Join(' ', flights.Select((of, i) => string.Create(CultureInfo.InvariantCulture, $"{X(i):0.#},{Y(value(of), most):0.#}")))}\"/>");
    }
}
