/*
 * Couples a texture with a framebuffer, so that what is drawn between Begin and End lands in the
 * texture. The same framebuffer serves to copy whole pictures from and to the window, and Read
 * brings the pixels back to ordinary memory.
 */
using Raylib_cs;
using SDL;

namespace Cindertide.Engine.Desktop;

/// <summary>A picture in the graphics memory that can be drawn into.</summary>
internal sealed unsafe class Surface : IDisposable
{
    /// <summary>
    /// Fetched through SDL by name. The arguments are the corners of the source, the corners of the
    /// destination, the buffers to copy and the filter.
    /// </summary>
    private static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void> copy =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>)SDL3.SDL_GL_GetProcAddress("glBlitFramebuffer");

    private readonly uint framebuffer;

    public Surface(int width, int height)
    {
        Texture = new GpuTexture(width, height);
        framebuffer = Rlgl.LoadFramebuffer();
        // Colour is all that is attached; there is no depth buffer to test against.
        Rlgl.FramebufferAttach(framebuffer, Texture.Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
    }

    public GpuTexture Texture { get; }

    public PixelArea Area => new(0, 0, Texture.Width, Texture.Height);

    public void Begin() => Rlgl.EnableFramebuffer(framebuffer);

    /// <summary>Goes back to the window.</summary>
    public static void End() => Rlgl.DisableFramebuffer();

    /// <summary>The window has to be as large.</summary>
    public void TakeFromWindow() => Copy(0, framebuffer);

    /// <inheritdoc cref="TakeFromWindow"/>
    public void PutIntoWindow() => Copy(framebuffer, 0);

    /// <summary>
    /// Framebuffer 0 is the window. Both rectangles have the texture's size, so nothing is scaled,
    /// and End leaves the window bound for later drawing.
    /// </summary>
    private void Copy(uint from, uint to)
    {
        const uint reading = 0x8CA8, drawing = 0x8CA9, colours = 0x4000, nearest = 0x2600;
        Rlgl.BindFramebuffer(reading, from);
        Rlgl.BindFramebuffer(drawing, to);
        copy(0, 0, Texture.Width, Texture.Height, 0, 0, Texture.Width, Texture.Height, colours, nearest);
        End();
    }

    /// <summary>Rows from top to bottom, four bytes a pixel.</summary>
    public byte[] Read()
    {
        int stride = Texture.Width * 4;
        byte[] pixels = new byte[stride * Texture.Height];
        byte* data = (byte*)Rlgl.ReadTexturePixels(Texture.Id, Texture.Width, Texture.Height, PixelFormat.UncompressedR8G8B8A8);
        // OpenGL gives the lowest row first, so the order is turned round: in a texture 64 high,
        // row 0 comes from row 63.
        for (int y = 0; y < Texture.Height; y++)
            new ReadOnlySpan<byte>(data + (Texture.Height - 1 - y) * stride, stride).CopyTo(pixels.AsSpan(y * stride));
        // The pixels were allocated by the native library, and the garbage collector does not know
        // of them.
        Raylib.MemFree(data);
        return pixels;
    }

    public void Dispose()
    {
        Rlgl.UnloadFramebuffer(framebuffer);
        Texture.Dispose();
    }
}
