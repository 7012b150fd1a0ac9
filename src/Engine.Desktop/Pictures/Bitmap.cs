namespace Cindertide.Engine.Desktop;

/// <summary>
/// Drawn pixels, four bytes each, colours multiplied by their alpha. Around the picture lies a margin that repeats its
/// edge, so that neighbours in an atlas never shine through.
/// </summary>
internal sealed class Bitmap(int width, int height)
{
    public const int Margin = 2;

    /// <summary>Without the margin.</summary>
    public int Width { get; } = width;

    public int Height { get; } = height;

    public int Stride => Width + 2 * Margin;

    public int Rows => Height + 2 * Margin;

    public uint[] Pixels { get; } = GC.AllocateUninitializedArray<uint>((width + 2 * Margin) * (height + 2 * Margin));

    public void FillMargin()
    {
        for (int y = 0; y < Height; y++)
        {
            var row = Pixels.AsSpan((y + Margin) * Stride, Stride);
            row[..Margin].Fill(row[Margin]);
            row[^Margin..].Fill(row[^(Margin + 1)]);
        }
        var first = Pixels.AsSpan(Margin * Stride, Stride);
        var last = Pixels.AsSpan((Rows - Margin - 1) * Stride, Stride);
        for (int y = 0; y < Margin; y++)
        {
            first.CopyTo(Pixels.AsSpan(y * Stride));
            last.CopyTo(Pixels.AsSpan((Rows - 1 - y) * Stride));
        }
    }
}
