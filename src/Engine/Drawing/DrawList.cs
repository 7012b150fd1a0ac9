using System.Numerics;
using System.Runtime.InteropServices;

namespace Cindertide.Engine;

public enum Blend
{
    Normal,

    /// <summary>Adds light: glows, sparks, jets.</summary>
    Add,
}

/// <summary>
/// What the shader needs for one corner. Tint is mixed over the picture by the strength in its alpha (hit flash, freeze,
/// poison); Effect holds grey, shine, clip and the corner's way along the shine, one byte each.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    public Vector2 Position;
    public Vector2 Uv;
    public uint Color;
    public uint Tint;
    public uint Effect;
}

/// <summary>Quads that share texture, blend and clip; drawn with one call.</summary>
public readonly record struct DrawRun(Texture Texture, Blend Blend, ClipRect? Clip, int FirstQuad, int QuadCount);

/// <summary>A rectangle in world units outside of which nothing is drawn.</summary>
public sealed record ClipRect(Vector2 Min, Vector2 Max);

/// <summary>How a quad looks beyond its picture.</summary>
public readonly record struct Look(Color Color, Color Tint = default, float Grey = 0, float Shine = 0)
{
    public static readonly Look Plain = new(Color.White);

    public uint Effect => (uint)(Math.Clamp(Grey, 0, 1) * 255) | (uint)(Math.Clamp(Shine, 0, 1) * 255) << 8;
}

/// <summary>
/// One frame's picture as the renderer takes it: corners in drawing order, cut into runs. Positions are world units,
/// the view is 5.76 x 10.24 of them around the origin.
/// </summary>
public sealed class DrawList
{
    private readonly List<DrawRun> runs = [];
    private Vertex[] vertices = new Vertex[4096];
    private int quads;
    private int runStart;
    private Texture? texture;
    private Blend blend;
    private ClipRect? clip;

    /// <summary>Applies to what is added from now on.</summary>
    public ClipRect? Clip { get; set; }

    public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, quads * 4);

    public int QuadCount => quads;

    /// <summary>Complete after <see cref="End"/>.</summary>
    public IReadOnlyList<DrawRun> Runs => runs;

    public void Begin()
    {
        runs.Clear();
        quads = runStart = 0;
        texture = null;
        Clip = clip = null;
    }

    public void End()
    {
        CloseRun();
        texture = null;
    }

    /// <summary>Room for one quad, to be filled as upper left, upper right, lower right, lower left.</summary>
    public Span<Vertex> Quad(Texture quadTexture, Blend quadBlend)
    {
        if (!ReferenceEquals(quadTexture, texture) || quadBlend != blend || !ReferenceEquals(Clip, clip))
        {
            CloseRun();
            texture = quadTexture;
            blend = quadBlend;
            clip = Clip;
        }
        int first = quads * 4;
        if (first + 4 > vertices.Length)
            Array.Resize(ref vertices, vertices.Length * 2);
        quads++;
        return vertices.AsSpan(first, 4);
    }

    /// <summary>A picture region over the rectangle from min to max in the space of the matrix (y up).</summary>
    public void Quad(TextureRegion region, in Matrix3x2 matrix, Vector2 min, Vector2 max, in Look look, Blend quadBlend = Blend.Normal) =>
        Quad(region.Texture, region.Min, region.Max, matrix, min, max, look, quadBlend);

    public void Quad(
        Texture quadTexture, Vector2 uvMin, Vector2 uvMax, in Matrix3x2 matrix, Vector2 min, Vector2 max, in Look look, Blend quadBlend = Blend.Normal)
    {
        var corners = Quad(quadTexture, quadBlend);
        uint color = look.Color.Packed, tint = look.Tint.Packed, effect = look.Effect;
        var right = new Vector2(matrix.M11, matrix.M12);
        var up = new Vector2(matrix.M21, matrix.M22);
        var origin = matrix.Translation;
        var left = origin + right * min.X;
        right = origin + right * max.X;
        corners[0] = new() { Position = left + up * max.Y, Uv = uvMin, Color = color, Tint = tint, Effect = effect };
        corners[1] = new() { Position = right + up * max.Y, Uv = new(uvMax.X, uvMin.Y), Color = color, Tint = tint, Effect = effect };
        corners[2] = new() { Position = right + up * min.Y, Uv = uvMax, Color = color, Tint = tint, Effect = effect };
        corners[3] = new() { Position = left + up * min.Y, Uv = new(uvMin.X, uvMax.Y), Color = color, Tint = tint, Effect = effect };
        if (look.Shine > 0)
            PlaceShine(Vector2.Zero, Vector2.One);
    }

    /// <summary>
    /// Says which part of a whole picture the last quad is, in shares from the upper left, so that a shine runs over the
    /// picture and not over each of its pieces.
    /// </summary>
    internal void PlaceShine(Vector2 from, Vector2 to)
    {
        var corners = vertices.AsSpan(quads * 4 - 4, 4);
        Place(ref corners[0], from.X, from.Y);
        Place(ref corners[1], to.X, from.Y);
        Place(ref corners[2], to.X, to.Y);
        Place(ref corners[3], from.X, to.Y);

        // The band leans: what counts is how far a corner lies along its way, -0.2 to 1.2.
        static void Place(ref Vertex corner, float x, float y) =>
            corner.Effect = corner.Effect & 0xFFFFFF | (uint)(Math.Clamp((x + 0.35f * (0.5f - y) + 0.2f) / 1.4f, 0, 1) * 255) << 24;
    }

    /// <summary>Takes alpha from the quads from the given one on.</summary>
    internal void FadeFrom(int firstQuad, float alpha)
    {
        foreach (ref var vertex in vertices.AsSpan(firstQuad * 4, (quads - firstQuad) * 4))
            vertex.Color = vertex.Color & 0xFFFFFF | (uint)((vertex.Color >> 24) * alpha + 0.5f) << 24;
    }

    /// <summary>Moves everything that was added so far.</summary>
    internal void Move(in Matrix3x2 matrix)
    {
        foreach (ref var vertex in vertices.AsSpan(0, quads * 4))
            vertex.Position = Vector2.Transform(vertex.Position, matrix);
    }

    private void CloseRun()
    {
        if (texture != null && quads > runStart)
            runs.Add(new(texture, blend, clip, runStart, quads - runStart));
        runStart = quads;
    }
}
