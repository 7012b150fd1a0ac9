/*
 * Turns a list of quads and runs into OpenGL calls. Upload copies the corners into one vertex
 * buffer; Draw then walks the runs in order and changes clip, blend or block only where a run
 * differs from the one before. The index buffer covers a single block, and SetBlock moves the
 * attribute pointers to reach later ones. Colours in the textures are taken as multiplied by their
 * alpha, and the shaders keep to that.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Cindertide.Engine.Desktop;

/// <summary>Draws a frame's list: all corners are uploaded at once, each run is one call.</summary>
internal sealed unsafe class Renderer : IDisposable
{
    /// <summary>Indices have 16 bits; the corners of a longer list are reached block by block.</summary>
    private const int QuadsPerBlock = 16384;

    /// <summary>
    /// Four corners a quad let the low two bits of the index tell the corner: 0 to 3 become (0,0),
    /// (1,0), (1,1) and (0,1) in quadAt. shineAt runs from -0.2 to 1.2 while effect.a goes from 0
    /// to 1.
    /// </summary>
    private const string VertexShader =
        """
        #version 330
        layout(location = 0) in vec2 position;
        layout(location = 1) in vec2 uv;
        layout(location = 2) in vec4 color;
        layout(location = 3) in vec4 tint;
        layout(location = 4) in vec4 effect;
        uniform vec2 viewScale;
        out vec2 textureAt;
        out vec2 quadAt;
        out vec4 mixColor;
        out vec4 mixTint;
        flat out vec4 mixEffect;
        out float shineAt;
        void main()
        {
            int corner = gl_VertexID & 3;
            quadAt = vec2(corner == 1 || corner == 2 ? 1.0 : 0.0, corner > 1 ? 1.0 : 0.0);
            textureAt = uv;
            mixColor = vec4(color.rgb * color.a, color.a);
            mixTint = tint;
            mixEffect = effect;
            shineAt = effect.a * 1.4 - 0.2;
            gl_Position = vec4(position * viewScale, 0.0, 1.0);
        }
        """;

    /// <summary>
    /// effect.r pulls the colours towards grey, effect.g moves a band of light, and effect.b cuts
    /// away the part where quadAt.y is below it. The band's centre goes from -0.4 to 1.4, which is
    /// 0.2 beyond either end of shineAt, so that it starts and ends outside the picture. The tint
    /// is multiplied by the pixel's alpha to stay premultiplied.
    /// </summary>
    private const string FragmentShader =
        """
        #version 330
        in vec2 textureAt;
        in vec2 quadAt;
        in vec4 mixColor;
        in vec4 mixTint;
        flat in vec4 mixEffect;
        in float shineAt;
        uniform sampler2D picture;
        uniform float alphaShare;
        out vec4 result;
        void main()
        {
            vec2 right = dFdx(textureAt), down = dFdy(textureAt);
            vec2 size = vec2(textureSize(picture, 0));
            vec4 pixel;
            // A picture drawn much smaller than it was rasterised is read at four places, or it would flicker.
            if (max(length(right * size), length(down * size)) > 1.4)
                pixel = 0.25 * (texture(picture, textureAt + 0.25 * right + 0.1 * down) + texture(picture, textureAt - 0.25 * right - 0.1 * down)
                    + texture(picture, textureAt + 0.25 * down - 0.1 * right) + texture(picture, textureAt - 0.25 * down + 0.1 * right));
            else
                pixel = texture(picture, textureAt);
            pixel.rgb = mix(pixel.rgb, vec3(dot(pixel.rgb, vec3(0.3, 0.59, 0.11))), mixEffect.r);
            // A light tint leaves soft shadows and glows as they are; a full one covers everything.
            float solid = smoothstep(0.35, 0.9, pixel.a);
            pixel.rgb = mix(pixel.rgb, mixTint.rgb * pixel.a, mixTint.a * mix(solid, 1.0, mixTint.a));
            if (mixEffect.g > 0.0)
            {
                float distance = abs(shineAt - mix(-0.4, 1.4, mixEffect.g));
                pixel.rgb += (pixel.a - pixel.rgb) * solid * 0.75 * smoothstep(0.2, 0.0, distance);
            }
            if (quadAt.y < mixEffect.b)
                discard;
            result = pixel * mixColor;
            result.a *= alphaShare;
        }
        """;

    private readonly GpuProgram program = new(VertexShader, FragmentShader);
    private readonly int viewScale;
    private readonly int alphaShare;
    private readonly uint vertexArray;
    private readonly uint indexBuffer;
    private uint vertexBuffer;
    /// <summary>
    /// Zero until the first upload, so that the first list with quads creates the buffer.
    /// </summary>
    private int roomInQuads;

    public Renderer()
    {
        viewScale = program.Uniform("viewScale");
        alphaShare = program.Uniform("alphaShare");
        vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(vertexArray);
        ushort[] indices = new ushort[QuadsPerBlock * 6];
        for (int quad = 0; quad < QuadsPerBlock; quad++)
        {
            int corner = quad * 4, at = quad * 6;
            // Two triangles share a diagonal: quad 1 gets 4, 5, 6 and 4, 6, 7. The last corner of
            // the block is 65535, the highest index 16 bits can hold.
            indices[at] = indices[at + 3] = (ushort)corner;
            indices[at + 1] = (ushort)(corner + 1);
            indices[at + 2] = indices[at + 4] = (ushort)(corner + 2);
            indices[at + 5] = (ushort)(corner + 3);
        }
        // The vertex array remembers the index buffer bound while it is enabled, so Draw only has
        // to enable the array.
        fixed (ushort* data = indices)
            indexBuffer = Rlgl.LoadVertexBufferElement(data, indices.Length * 2, false);
        Rlgl.DisableVertexArray();
    }

    /// <summary>Calls of the last list.</summary>
    public int CallCount { get; private set; }

    /// <summary>Draws into the rectangle of the current target, given in its pixels from the lower left.</summary>
    public void Draw(DrawList list, PixelArea area)
    {
        CallCount = 0;
        if (list.QuadCount == 0)
            return;
        Rlgl.Viewport(area.X, area.Y, area.Width, area.Height);
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableColorBlend();
        // Additive pictures leave the alpha out, so that one blend rule serves both kinds.
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        program.Use();
        // Positions count from the middle of the view: half its width becomes 1, the right edge of
        // the area.
        program.Set(viewScale, new Vector2(2 / View.Width, 2 / View.Height));
        Rlgl.EnableVertexArray(vertexArray);
        Upload(list);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableScissorTest();
        // Starts anew for each list, because Upload may have replaced the buffer that the
        // attribute pointers refer to; -1 makes the first quad set them.
        int block = -1;
        Blend? blend = null;
        ClipRect? clip = null;
        Scissor(null, area);
        // The cast needs Runs to be a List in fact, and the span needs it to stay unchanged during
        // the loop.
        foreach (var run in CollectionsMarshal.AsSpan((List<DrawRun>)list.Runs))
        {
            // Compares objects and not values: equal clips in two objects merely cost one more
            // scissor call.
            if (!ReferenceEquals(run.Clip, clip))
                Scissor(clip = run.Clip, area);
            if (run.Blend != blend)
            {
                blend = run.Blend;
                // The blend rule keeps 1 - alpha of what is already there. With alpha 0 all of
                // that stays and the colours are added to it.
                program.Set(alphaShare, blend == Blend.Add ? 0f : 1f);
            }
            Rlgl.EnableTexture(((GpuTexture)run.Texture).Id);
            int quad = run.FirstQuad, end = run.FirstQuad + run.QuadCount;
            while (quad < end)
            {
                if (quad / QuadsPerBlock != block)
                    SetBlock(block = quad / QuadsPerBlock);
                // A run may cross blocks: 10 quads from 16380 on become a call for 4 and, at the
                // start of the next block, one for 6.
                int count = Math.Min(end, (block + 1) * QuadsPerBlock) - quad;
                Rlgl.DrawVertexArrayElements((quad - block * QuadsPerBlock) * 6, count * 6, null);
                CallCount++;
                quad += count;
            }
        }
        Rlgl.DisableScissorTest();
        Rlgl.DisableTexture();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(vertexArray);
        Rlgl.UnloadVertexBuffer(indexBuffer);
        // Still 0 if no quad was ever drawn, which OpenGL ignores.
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        program.Dispose();
    }

    private void Upload(DrawList list)
    {
        if (list.QuadCount > roomInQuads)
        {
            if (vertexBuffer != 0)
                Rlgl.UnloadVertexBuffer(vertexBuffer);
            // Grows by powers of two and never shrinks: 5000 quads make room for 8192, so slightly
            // longer lists need no new buffer.
            roomInQuads = Math.Max(4096, (int)BitOperations.RoundUpToPowerOf2((uint)list.QuadCount));
            vertexBuffer = Rlgl.LoadVertexBuffer(null, roomInQuads * 4 * sizeof(Vertex), true);
        }
        Rlgl.EnableVertexBuffer(vertexBuffer);
        fixed (Vertex* data = list.Vertices)
            Rlgl.UpdateVertexBuffer(vertexBuffer, data, list.QuadCount * 4 * sizeof(Vertex), 0);
    }

    private static void SetBlock(int block)
    {
        // In bytes. The indices begin at 0 in every block, so the pointers have to move instead.
        int start = block * QuadsPerBlock * 4 * sizeof(Vertex);
        for (uint index = 0; index < 5; index++)
        {
            // Position and place in the texture are two floats each, then come three sets of four bytes.
            bool isFloats = index < 2;
            int offset = isFloats ? (int)index * 8 : 8 + (int)index * 4;
            Rlgl.EnableVertexAttribute(index);
            // The offsets are 0, 8, 16, 20 and 24, and the fields of Vertex must match them. Bytes
            // are normalised, so 255 arrives as 1. The pointer refers to the vertex buffer enabled
            // at this moment, hence Upload comes first.
            Rlgl.SetVertexAttribute(index, isFloats ? 2 : 4, isFloats ? Rlgl.FLOAT : Rlgl.UNSIGNED_BYTE, !isFloats, sizeof(Vertex), start + offset);
        }
    }

    private static void Scissor(ClipRect? clip, PixelArea area)
    {
        if (clip == null)
        {
            Rlgl.Scissor(area.X, area.Y, area.Width, area.Height);
            return;
        }
        var scale = new Vector2(area.Width, area.Height) / View.Size;
        // Clips count from the middle of the view too, while pixels count from the corner, so half
        // the view is added before scaling.
        var min = Vector2.Clamp((clip.Min + View.Size / 2) * scale, Vector2.Zero, new(area.Width, area.Height));
        // Held at min or above, so that a clip outside the area gives an empty rectangle and not a
        // negative size.
        var max = Vector2.Clamp((clip.Max + View.Size / 2) * scale, min, new(area.Width, area.Height));
        // Edges are rounded, not widths: clips that touch then share an edge, without a gap or an
        // overlap.
        int left = (int)MathF.Round(min.X), bottom = (int)MathF.Round(min.Y);
        Rlgl.Scissor(area.X + left, area.Y + bottom, (int)MathF.Round(max.X) - left, (int)MathF.Round(max.Y) - bottom);
    }
}

/// <summary>A rectangle of a drawing target in its own pixels, (0,0) at the lower left.</summary>
internal readonly record struct PixelArea(int X, int Y, int Width, int Height);
