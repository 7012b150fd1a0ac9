using System.Buffers.Binary;
using System.Numerics;

namespace Cindertide.Engine;

/// <summary>Tells how large a PNG or JPEG picture is without decoding it.</summary>
public static class BitmapHeader
{
    private static ReadOnlySpan<byte> PngStart => [0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A];

    /// <summary>Null for anything else.</summary>
    public static Vector2? SizeOf(ReadOnlySpan<byte> content)
    {
        if (content.StartsWith(PngStart) && content.Length >= 24)
            return new(BinaryPrimitives.ReadInt32BigEndian(content[16..]), BinaryPrimitives.ReadInt32BigEndian(content[20..]));
        if (!content.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8]))
            return null;
        // One segment after the other: a mark, a length, and in the one that begins a frame height and width.
        for (int at = 2; at + 9 <= content.Length && content[at] == 0xFF;)
        {
            byte mark = content[at + 1];
            if (mark is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC))
                return new(BinaryPrimitives.ReadUInt16BigEndian(content[(at + 7)..]), BinaryPrimitives.ReadUInt16BigEndian(content[(at + 5)..]));
            at += 2 + BinaryPrimitives.ReadUInt16BigEndian(content[(at + 2)..]);
        }
        return null;
    }
}
