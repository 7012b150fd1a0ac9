namespace Cindertide.Engine.Desktop;

/// <summary>The picture in the task bar. Drawn in the background, so that the window need not wait for it.</summary>
internal sealed class WindowIcon(NativeWindow window, string drawingFile, BitmapCache cache)
{
    private const int Size = 128;

    private Task<uint[]>? drawing = Task.Run(() =>
    {
        string text = File.ReadAllText(drawingFile);
        using var bitmap = cache.Get(text, Size, Size, () => DrawingRasteriser.Draw(text, Size, Size));
        uint[] pixels = new uint[Size * Size];
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = WithPlainColours(bitmap.Pixels[(i / Size + Bitmap.Margin) * bitmap.Stride + i % Size + Bitmap.Margin]);
        return pixels;
    });

    /// <summary>Once a frame; does something in one of them.</summary>
    public void Update()
    {
        if (drawing is not { IsCompleted: true })
            return;
        if (drawing.IsCompletedSuccessfully)
            window.SetIcon(drawing.Result, Size);
        drawing = null;
    }

    /// <summary>Desktops expect colours that are not multiplied by their alpha.</summary>
    private static uint WithPlainColours(uint pixel)
    {
        uint alpha = pixel >> 24;
        if (alpha is 0 or 255)
            return pixel;
        uint Plain(int shift) => Math.Min(255, (pixel >> shift & 255) * 255 / alpha) << shift;
        return Plain(0) | Plain(8) | Plain(16) | alpha << 24;
    }
}
