/*
 * Loads a whole font into memory and answers questions about letter widths and line heights from
 * its big-endian tables. The constructor finds the tables and keeps their offsets; later calls
 * only read, going from letter to glyph number to width.
 */
using System.Buffers.Binary;
using System.Text;

namespace Cindertide.Engine;

/// <summary>Reads the widths of a TrueType font, so that texts are laid out alike with and without a window.</summary>
public sealed class FontFile
{
    private readonly byte[] data;
    private readonly float unitsPerSize;
    private readonly int map;
    private readonly int widths;
    private readonly int widthCount;

    public FontFile(string path)
    {
        Path = path;
        data = File.ReadAllBytes(path);
        // Measures in the file are whole font units; with 2048 of them, a width of 1024 becomes
        // 0.5 of the size.
        unitsPerSize = UInt16(Table("head") + 18);
        int heights = Table("hhea");
        Ascent = Int16(heights + 4) / unitsPerSize;
        // Stored as negative below the baseline, turned positive here.
        Descent = -Int16(heights + 6) / unitsPerSize;
        // Later glyphs share the last width, so Advance caps the index: with 3 entries, glyph 7
        // uses entry 2.
        widthCount = UInt16(heights + 34);
        widths = Table("hmtx");
        map = FindMap(Table("cmap"));
    }

    public string Path { get; }

    public float Ascent { get; }

    public float Descent { get; }

    public bool Has(Rune letter) => GlyphOf(letter) != 0;

    /// <summary>As a share of the size.</summary>
    public float Advance(Rune letter) => UInt16(widths + Math.Min(GlyphOf(letter), widthCount - 1) * 4) / unitsPerSize;

    private int GlyphOf(Rune letter)
    {
        if (letter.Value > 0xFFFF)
            return 0;
        // Twice the segment count is also the byte length of each array. For 3 segments it is 6:
        // ends at map + 14, starts at map + 22, deltas at map + 28.
        int doubledCount = UInt16(map + 6);
        int ends = map + 14, starts = ends + doubledCount + 2, deltas = starts + doubledCount, offsets = deltas + doubledCount;
        for (int i = 0; i < doubledCount; i += 2)
        {
            // Segments are sorted by their end, so the first that reaches the letter is the only
            // candidate.
            if (letter.Value > UInt16(ends + i))
                continue;
            int start = UInt16(starts + i);
            if (letter.Value < start)
                return 0;
            int offset = UInt16(offsets + i);
            // A nonzero offset counts from its own place in the file.
            int glyph = offset == 0 ? letter.Value : UInt16(offsets + i + offset + (letter.Value - start) * 2);
            // The sum is taken first, then wrapped to 16 bits: 65 + 65507 gives 36.
            return glyph == 0 ? 0 : glyph + UInt16(deltas + i) & 0xFFFF;
        }
        return 0;
    }

    private int Table(string name)
    {
        int count = UInt16(4);
        for (int i = 0; i < count; i++)
        {
            int entry = 12 + i * 16;
            if (Encoding.ASCII.GetString(data, entry, 4) == name)
                return (int)BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(entry + 8));
        }
        throw new FormatException($"The font has no table {name}.");
    }

    private int FindMap(int table)
    {
        int count = UInt16(table + 2);
        for (int i = 0; i < count; i++)
        {
            int start = table + (int)BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(table + 8 + i * 8));
            // The first map of format 4 wins, whatever platform it is listed for.
            if (UInt16(start) == 4)
                return start;
        }
        throw new FormatException("The font has no letter map that can be read.");
    }

    private int UInt16(int at) => BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(at));

    private int Int16(int at) => BinaryPrimitives.ReadInt16BigEndian(data.AsSpan(at));
}
