namespace Cindertide.Engine.Desktop;

/// <summary>
/// Drawn pixels, four bytes each, colours multiplied by their alpha. Around the picture lies a margin that repeats its
/// edge, so that neighbours in an atlas never shine through.
/// </summary>
internal sealed class Bitmap(int width, int height) : IDisposable
{
    public const int Margin = 2;

    private readonly NativeBlock<uint> block = new((width + 2 * Margin) * (height + 2 * Margin));

    /// <summary>Without the margin.</summary>
    public int Width { get; } = width;

    public int Height { get; } = height;

    public int Stride => Width + 2 * Margin;

    public int Rows => Height + 2 * Margin;

    public Span<uint> Pixels => block.Span;

    public void Dispose() => block.Dispose();

    public void FillMargin()
    {
        var pixels = Pixels;
        for (int y = 0; y < Height; y++)
        {
            var row = pixels.Slice((y + Margin) * Stride, Stride);
            row[..Margin].Fill(row[Margin]);
            row[^Margin..].Fill(row[^(Margin + 1)]);
        }
        var first = pixels.Slice(Margin * Stride, Stride);
        var last = pixels.Slice((Rows - Margin - 1) * Stride, Stride);
        for (int y = 0; y < Margin; y++)
        {
            first.CopyTo(pixels[(y * Stride)..]);
            last.CopyTo(pixels[((Rows - 1 - y) * Stride)..]);
        }
    }
}
