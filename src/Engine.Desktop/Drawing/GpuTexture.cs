/*
 * Owns one OpenGL texture of four bytes a pixel, without smaller levels, from its creation to
 * Dispose.
 */
using Raylib_cs;

namespace Cindertide.Engine.Desktop;

internal sealed unsafe class GpuTexture : Texture, IDisposable
{
    public GpuTexture(int width, int height)
    {
        Width = width;
        Height = height;
        // Null reserves the memory without handing over pixels; Write fills it in parts.
        Id = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
    }

    public uint Id { get; private set; }

    /// <summary>
    /// The span must hold at least width * height pixels, row after row without gaps, as its length
    /// is not checked here.
    /// </summary>
    public void Write(int x, int y, int width, int height, ReadOnlySpan<uint> pixels)
    {
        fixed (uint* data = pixels)
            Rlgl.UpdateTexture(Id, x, y, width, height, PixelFormat.UncompressedR8G8B8A8, data);
    }

    public void Dispose()
    {
        // The id becomes 0 afterwards, so a second call does nothing.
        if (Id != 0)
            Rlgl.UnloadTexture(Id);
        Id = 0;
    }
}
