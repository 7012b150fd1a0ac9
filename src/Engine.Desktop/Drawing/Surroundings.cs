/*
 * Keeps a tiny, slowly changing copy of the scene and paints it beside the view. Watch draws the
 * frame's list into one small surface and blends a blurred version of it into a second, which
 * thereby carries the colours from call to call. Draw stretches that second surface over the bands
 * around the view. Watch binds surfaces and ends at the window, so it belongs before Draw.
 */
using System.Numerics;
using Raylib_cs;

namespace Cindertide.Engine.Desktop;

/// <summary>
/// What a window that is not 9:16 shows beside the view: the scene's own colours, mirrored outwards, blurred, dark and
/// slow, so that nothing there asks for attention.
/// </summary>
internal sealed class Surroundings : IDisposable
{
    /// <summary>
    /// Share of the new scene in each call of Watch; about eleven calls cover half of a change, as
    /// 0.94 to the eleventh is roughly 0.5.
    /// </summary>
    private const float FollowSpeed = 0.06f;

    /// <summary>
    /// One triangle, made from the vertex number alone, with corners (-1,-1), (3,-1) and (-1,3). It
    /// covers the whole target, and within it the place runs from 0 to 1.
    /// </summary>
    private const string WholeTarget =
        """
        #version 330
        out vec2 at;
        void main()
        {
            at = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
            gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
        }
        """;

    /// <summary>
    /// The samples lie two pixels apart and half a pixel off, so that linear filtering averages
    /// four pixels in each. The colours are multiplied by share and share is the alpha: blending
    /// then keeps 1 - share of the older picture. 36 and 64 must match the size of the surfaces.
    /// </summary>
    private const string Follow =
        """
        #version 330
        in vec2 at;
        uniform sampler2D picture;
        uniform float share;
        uniform float time;
        out vec4 result;
        void main()
        {
            vec3 sum = vec3(0.0);
            float weights = 0.0;
            for (int y = -6; y <= 6; y++)
                for (int x = -6; x <= 6; x++)
                {
                    float weight = exp(-float(x * x + y * y) / 14.0);
                    sum += weight * texture(picture, at + (2.0 * vec2(x, y) + 0.5) / vec2(36.0, 64.0)).rgb;
                    weights += weight;
                }
            // Eight bits would never take in the last steps of a slow change: grain lets some of them through.
            float grain = fract(sin(dot(gl_FragCoord.xy + time, vec2(12.9898, 78.233))) * 43758.5453) - 0.5;
            result = vec4(sum / weights * share + grain / 255.0, share);
        }
        """;

    /// <summary>
    /// The view is 0 to 1 in place, and outside it the picture is mirrored at the edge: -0.2 reads
    /// 0.2, and 1.2 reads 0.8. The scene's part falls from 0.8 at the edge to 0.3 at a distance of
    /// 1.2, and a thin strip along the edge is darker still.
    /// </summary>
    private const string Spread =
        """
        #version 330
        in vec2 at;
        uniform sampler2D picture;
        uniform vec4 view;
        out vec4 result;
        void main()
        {
            vec2 place = (at - view.xy) / view.zw;
            vec2 outside = max(max(-place, place - 1.0), 0.0);
            float distance = max(outside.x, outside.y * 1.8);
            vec2 from = 1.0 - abs(1.0 - abs(place));
            // One sample has only the steps of eight bits, which show as rings in the dark.
            vec3 scene = vec3(0.0);
            for (int y = -1; y <= 1; y++)
                for (int x = -1; x <= 1; x++)
                    scene += texture(picture, from + vec2(x, y) * 0.83 / vec2(36.0, 64.0)).rgb / 9.0;
            vec3 calm = vec3(0.055, 0.067, 0.188);
            float edge = smoothstep(0.0, 0.03, distance);
            float grain = fract(sin(dot(gl_FragCoord.xy, vec2(12.9898, 78.233))) * 43758.5453)
                + fract(sin(dot(gl_FragCoord.yx, vec2(39.3461, 11.135))) * 24634.6345) - 1.0;
            result = vec4(mix(calm, scene, mix(0.8, 0.3, smoothstep(0.0, 1.2, distance))) * mix(0.7, 1.0, edge) + grain * 1.5 / 255.0, 1.0);
        }
        """;

    private readonly GpuProgram follow = new(WholeTarget, Follow);
    private readonly GpuProgram spread = new(WholeTarget, Spread);
    private readonly Surface now = new(36, 64);
    private readonly Surface calm = new(36, 64);
    /// <summary>
    /// Holds no attributes, but the core profile of OpenGL draws nothing without a vertex array
    /// bound.
    /// </summary>
    private readonly uint vertexArray = Rlgl.LoadVertexArray();
    private readonly int followShare;
    private readonly int followTime;
    private readonly int spreadView;
    private bool isFilled;
    private int frames;

    public Surroundings()
    {
        followShare = follow.Uniform("share");
        followTime = follow.Uniform("time");
        spreadView = spread.Uniform("view");
    }

    /// <summary>Takes in a frame; call it before anything is drawn to the window.</summary>
    public void Watch(DrawList list, Renderer renderer)
    {
        now.Begin();
        // The same colour as calm in the Spread shader: 0.055, 0.067 and 0.188 times 255.
        Rlgl.ClearColor(14, 17, 48, 255);
        Rlgl.ClearScreenBuffers();
        renderer.Draw(list, now.Area);
        calm.Begin();
        follow.Use();
        // With 1 nothing of the old content remains, so the first frame after the start or after
        // Forget is taken over whole.
        follow.Set(followShare, isFilled ? FollowSpeed : 1);
        // Shifts the grain from call to call, so that its rounding does not favour the same pixels
        // each time.
        follow.Set(followTime, ++frames % 61);
        // Reads one surface and writes the other; a texture must not be sampled while it is being
        // drawn into.
        DrawWhole(now.Texture, calm.Area);
        Rlgl.DisableShader();
        Surface.End();
        isFilled = true;
    }

    /// <summary>While nobody sees them: the next ones begin with the scene as it is then.</summary>
    public void Forget() => isFilled = false;

    /// <summary>Fills the two bands of the target that the view leaves free.</summary>
    public void Draw(PixelArea target, PixelArea view)
    {
        spread.Use();
        // As shares of the target: a view 608 wide at 656 in a target of 1920 by 1080 gives about
        // (0.342, 0, 0.317, 1), with bands from 0 to 656 and from 1264 to 1920.
        spread.Set(spreadView, new Vector4(
            (view.X - target.X) / (float)target.Width, (view.Y - target.Y) / (float)target.Height,
            view.Width / (float)target.Width, view.Height / (float)target.Height));
        Rlgl.EnableScissorTest();
        if (view.Width < target.Width)
        {
            DrawBand(target, 0, 0, view.X, target.Height);
            DrawBand(target, view.X + view.Width, 0, target.Width - view.X - view.Width, target.Height);
        }
        if (view.Height < target.Height)
        {
            DrawBand(target, 0, 0, target.Width, view.Y);
            DrawBand(target, 0, view.Y + view.Height, target.Width, target.Height - view.Y - view.Height);
        }
        Rlgl.DisableScissorTest();
        Rlgl.DisableShader();
    }

    public void Dispose()
    {
        follow.Dispose();
        spread.Dispose();
        now.Dispose();
        calm.Dispose();
        Rlgl.UnloadVertexArray(vertexArray);
    }

    private void DrawBand(PixelArea target, int x, int y, int width, int height)
    {
        // The scissor cuts out the band while the triangle still spans the target, so both bands
        // share one system of coordinates.
        Rlgl.Scissor(x, y, width, height);
        DrawWhole(calm.Texture, target);
    }

    /// <summary>
    /// The caller chooses the program and the framebuffer beforehand; the program stays in use,
    /// which lets Draw paint several bands in a row.
    /// </summary>
    private void DrawWhole(GpuTexture texture, PixelArea area)
    {
        Rlgl.Viewport(area.X, area.Y, area.Width, area.Height);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableVertexArray(vertexArray);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(texture.Id);
        Rlgl.DrawVertexArray(0, 3);
        Rlgl.DisableTexture();
        Rlgl.DisableVertexArray();
    }
}
