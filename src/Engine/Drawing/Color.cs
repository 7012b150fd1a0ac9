/*
 * Holds a colour as four float shares, reads it from text and turns it into bytes. Text goes
 * through TryParse, which replaces names by hex digits first; Parse only adds the exception.
 * Arithmetic does not limit the shares, so Packed and ToString both go through Byte, which does.
 */
using System.Globalization;

namespace Cindertide.Engine;

public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    /// <summary>
    /// White without alpha, so a Lerp between it and White changes only the alpha and darkens
    /// nothing.
    /// </summary>
    public static readonly Color Clear = new(1, 1, 1, 0);

    /// <summary>Reads "#RRGGBB", "#RRGGBBAA" or one of the common names.</summary>
    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is no colour; write #RRGGBB or #RRGGBBAA.");

    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        // Names match in lower case only and then take the same path as hex digits.
        text = text switch
        {
            "white" => "#FFFFFF",
            "black" => "#000000",
            "red" => "#FF0000",
            "green" => "#008000",
            "blue" => "#0000FF",
            "yellow" => "#FFEB04",
            "orange" => "#FFA500",
            "purple" => "#800080",
            "cyan" => "#00FFFF",
            "magenta" => "#FF00FF",
            "lime" => "#00FF00",
            "grey" or "gray" => "#808080",
            _ => text,
        };
        color = White;
        if (text.Length is not (7 or 9) || text[0] != '#' || !uint.TryParse(text[1..], NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint value))
            return false;
        // Six digits get full alpha at the low end: 0xFFA500 becomes 0xFFA500FF.
        if (text.Length == 7)
            value = value << 8 | 0xFF;
        color = new((value >> 24) / 255f, (value >> 16 & 0xFF) / 255f, (value >> 8 & 0xFF) / 255f, (value & 0xFF) / 255f);
        return true;
    }

    public static Color Lerp(Color from, Color to, float share) => new(
        from.R + (to.R - from.R) * share,
        from.G + (to.G - from.G) * share,
        from.B + (to.B - from.B) * share,
        from.A + (to.A - from.A) * share);

    /// <summary>A colour of a row that is spread evenly from 0 to 1; white for an empty row.</summary>
    public static Color Along(ReadOnlySpan<Color> row, float share)
    {
        if (row.Length < 2)
            return row.IsEmpty ? White : row[0];
        float place = Math.Clamp(share, 0, 1) * (row.Length - 1);
        // Stops one short of the end so that first + 1 exists. With three colours, share 0.75
        // gives place 1.5, halfway from second to third; share 1 gives place 2 but first 1, which
        // yields the last.
        int first = Math.Min((int)place, row.Length - 2);
        return Lerp(row[first], row[first + 1], place - first);
    }

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public Color Faded(float alpha) => this with { A = A * alpha };

    /// <summary>Four bytes, red lowest, as vertices carry them.</summary>
    public uint Packed => Byte(R) | Byte(G) << 8 | Byte(B) << 16 | Byte(A) << 24;

    public override string ToString() => $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}";

    /// <summary>
    /// Half is added because the cast cuts off: 0.5 gives 128.
    /// </summary>
    private static uint Byte(float share) => (uint)(Math.Clamp(share, 0, 1) * 255 + 0.5f);
}
