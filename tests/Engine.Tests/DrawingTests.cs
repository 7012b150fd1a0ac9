/*
 * Checks what ends up in a DrawList: the order in which drawables come, and the geometry of
 * pictures, trails, fills, holes and figures. The ordering tests put Probe components into a
 * world, run one frame with a Painter and read back the names that the probes wrote. The geometry
 * tests mostly skip the Painter, fill a DrawList by hand and measure its vertices, four to a quad.
 * Begin comes before the drawing and, in the picture helper, End before the reading.
 */
using System.Numerics;

namespace Cindertide.Engine.Tests;

public class DrawingTests
{
    private sealed class Probe : Drawable
    {
        /// <summary>
        /// Notes the name in a list that belongs to the world. No test sets that list, so Get makes
        /// it on first use and hands out the same one afterwards.
        /// </summary>
        protected internal override void Draw(DrawList list) => World.Get<List<string>>().Add(Object.Name);
    }

    private sealed class Canvas(int width, int height) : Texture
    {
        /// <summary>
        /// The size is assigned from within a subclass, which lets a test have a texture of a given
        /// size without any image data.
        /// </summary>
        public Texture Sized()
        {
            (Width, Height) = (width, height);
            return this;
        }
    }

    private static Probe Add(string name, string layer = SortingLayers.Default, int order = 0, float depth = 0, SceneObject parent = null)
    {
        var probe = new SceneObject(name, parent).Add<Probe>();
        (probe.SortingLayer, probe.Order, probe.Object.LocalDepth) = (layer, order, depth);
        return probe;
    }

    /// <summary>
    /// Width and height are the picture's own size; the texture behind it is scaled by pixelScale.
    /// A 40 by 20 picture at 0.75 gets a texture of 30 by 15.
    /// </summary>
    private static Picture Drawn(int width, int height, float pixelScale = 1)
    {
        var texture = new Canvas((int)(width * pixelScale), (int)(height * pixelScale)).Sized();
        return new("test", "", new(width, height)) { Region = new(texture, Vector2.Zero, Vector2.One) { PixelScale = pixelScale } };
    }

    private static DrawList Draw(Picture picture, Vector2 size, PictureFit fit, params Bounds[] holes)
    {
        var list = new DrawList();
        list.Begin();
        PictureQuads.Draw(list, picture, Matrix3x2.Identity, default, size, 1, fit, Look.Plain, holes: holes);
        list.End();
        return list;
    }

    /// <summary>
    /// Sums the quads by the shoelace formula, which needs the corners of each quad in order around
    /// its edge. Overlapping quads count twice, so a wrong cut shows up as a wrong sum. The sign
    /// depends only on the winding, hence the absolute value at the end.
    /// </summary>
    private static float Area(DrawList list)
    {
        float area = 0;
        for (int i = 0; i < list.QuadCount; i++)
        {
            var corners = list.Vertices.Slice(i * 4, 4);
            for (int j = 0; j < 4; j++)
            {
                Vector2 a = corners[j].Position, b = corners[(j + 1) % 4].Position;
                area += (b.X * a.Y - a.X * b.Y) / 2;
            }
        }
        return Math.Abs(area);
    }

    /// <summary>As long as it flies for its time, also around a corner; never longer.</summary>
    [Fact]
    public void ABulletsTrailLiesOnTheWayBehindIt()
    {
        using var world = new World(1);
        var emitter = new SceneObject("gun").Add<BulletEmitter>();
        // Emit returns a reference into the emitter's storage. Without the ref local, the trail
        // settings would go to a copy and never be drawn.
        ref var bullet = ref emitter.Emit(Vector2.UnitX, 4);
        (bullet.Trail, bullet.TrailTime, bullet.TrailWidth) = (Drawn(10, 40), 0.5f, 0.1f);
        world.Frames(15);
        // After 15 frames, a quarter of a second at speed 4, the bullet has flown 1 unit, so the
        // trail is no longer than that although half a second would allow 2.
        Assert.Equal((0, 1), Ends(), InTheMiddle);
        world.Frames(30);
        // After 45 frames the bullet is at 3, and half a second of trail reaches back 2 units, to
        // 1.
        Assert.Equal((1, 3), Ends(), InTheMiddle);
        emitter.Live[0].Velocity = new(0, 4);
        world.Frames(60);
        // A second after the turn the whole trail lies on the vertical stretch at x = 3, so only
        // its width of 0.1 is left between the ends.
        Assert.Equal((2.95f, 3.05f), Ends(), InTheMiddle);

        (float Left, float Right) Ends()
        {
            var list = new DrawList();
            list.Begin();
            emitter.Draw(list);
            float left = float.MaxValue, right = float.MinValue;
            foreach (var corner in list.Vertices)
                (left, right) = (MathF.Min(left, corner.Position.X), MathF.Max(right, corner.Position.X));
            return (left, right);
        }

        // The tolerance of 0.08 is a little more than the bullet flies in one frame, 4 / 60 or
        // about 0.067.
        static bool InTheMiddle((float Left, float Right) a, (float Left, float Right) b) => MathF.Abs(a.Left - b.Left) < 0.08f && MathF.Abs(a.Right - b.Right) < 0.08f;
    }

    [Fact]
    public void LayerOrderDepthAndHierarchyDecideInThisSequence()
    {
        using var world = new World(1);
        Add("player", "Player");
        Add("first");
        var second = Add("second");
        Add("front", depth: -3);
        Add("back", depth: 2);
        // The order outweighs the depth: this one comes before "back" although its depth of -9
        // would put it in front of everything.
        Add("below", order: -1, depth: -9);
        Add("above", order: 1, depth: 9);
        Add("hidden").Enabled = false;
        Add("child of second", parent: second.Object);
        Add("background", "Background", order: 50);
        for (int i = 0; i < 60; i++)
            Add("item", "Item", order: 60 - i);
        // The result is dropped; the call is there so that the world has a Painter when the frame
        // runs.
        world.Get<Painter>();
        world.Frame();

        var drawn = world.Get<List<string>>();
        // Layers come first, so "background" leads in spite of its order of 50. At equal order the
        // greater depth is drawn earlier, and at equal depth the sequence of the hierarchy
        // decides.
        Assert.Equal(["background", "below", "back", "first", "second", "child of second", "front", "above"], drawn.Take(8));
        Assert.Equal("player", drawn[^1]);
        // Eight names, 60 items and the player make 69; the disabled probe is not drawn.
        Assert.Equal(69, drawn.Count);
    }

    [Fact]
    public void AGroupIsOrderedAsOne()
    {
        using var world = new World(1);
        var group = new SceneObject("group").Add<SortingGroup>();
        group.Order = 5;
        Add("inner front", order: 100, parent: group.Object);
        Add("inner back", order: -100, parent: group.Object);
        Add("before", order: 4);
        Add("after", order: 6);
        world.Get<Painter>();
        world.Frame();
        // The orders of 100 and -100 count only inside the group. Seen from outside, both parts
        // stand at the group's 5, between 4 and 6.
        Assert.Equal(["before", "inner back", "inner front", "after"], world.Get<List<string>>());
    }

    /// <summary>A ship on a screen: its parts keep their order among themselves, and fade once.</summary>
    [Fact]
    public void AGroupOnAScreenLiesAndFadesWithIt()
    {
        using var world = new World(1);
        // The name needs its namespace, because the texture class nested above is also called
        // Canvas.
        var canvas = Engine.Canvas.Create("popup", "Popup", order: 7);
        canvas.Object.Add<CanvasGroup>().Alpha = 0.5f;
        var group = new SceneObject("group", canvas.Object).Add<SortingGroup>();
        var part = new SceneObject("part", group.Object).Add<Sprite>();
        (part.SortingLayer, part.Picture) = ("Player", Drawn(10, 10));
        var painter = world.Get<Painter>();
        world.Frame();
        Assert.Equal(("Popup", 7, "Player"), (group.SortingLayer, group.Order, part.SortingLayer));
        // The top byte of the color is its alpha: half of 255, rounded up, is 128. Fading by the
        // canvas group twice would give about 64.
        Assert.Equal(128u, painter.List.Vertices[0].Color >> 24);
    }

    [Fact]
    public void SlicesKeepTheirBordersAndAreCutOnWholePixels()
    {
        var picture = Drawn(40, 20, pixelScale: 0.75f);
        picture.Insets = new(10, 6, 10, 5);
        var corners = Draw(picture, new(100, 60), new(PictureMode.Sliced, Amount: 1)).Vertices;

        // Nine slices of four corners each. Index 34 is therefore the third corner of the last
        // slice, the lower right end of the picture.
        Assert.Equal(36, corners.Length);
        // 10 pixels of the picture are 7.5 of the texture: 8 of them are cut off and shown as large as they are.
        Assert.Equal(8 / 30f, corners[1].Uv.X, 5);
        Assert.Equal(8 / 0.75f, corners[1].Position.X, 4);
        Assert.Equal(60 - 4 / 0.75f, corners[2].Position.Y, 4);
        Assert.Equal(new Vector2(100, 0), corners[34].Position);
    }

    [Theory]
    [InlineData(PictureMode.Stretched, FillKind.Horizontal, 0.3f)]
    [InlineData(PictureMode.Sliced, FillKind.Vertical, 0.6f)]
    [InlineData(PictureMode.Tiled, FillKind.Horizontal, 0.5f)]
    [InlineData(PictureMode.Stretched, FillKind.Radial, 0.5f)]
    [InlineData(PictureMode.Stretched, FillKind.Radial, 0.125f)]
    [InlineData(PictureMode.Tiled, FillKind.None, 1)]
    public void AFillShowsItsShare(PictureMode mode, FillKind fill, float amount)
    {
        var picture = Drawn(30, 30);
        picture.Insets = new(8, 8, 8, 8);
        // The full area is 100 by 80, or 8000, and a fill has to leave its share of that. An
        // eighth of the radial fill must be 1000, so the amount stands for area even though the
        // rectangle is not square.
        Assert.Equal(8000 * amount, Area(Draw(picture, new(100, 80), new(mode, fill, amount))), 0);
    }

    [Fact]
    public void OverlappingHolesAreCutOutOnce()
    {
        var holes = new[] { new Bounds(new(10, 10), new(30, 30)), new Bounds(new(20, 20), new(40, 40)), new Bounds(new(90, -10), new(110, 200)) };
        // Two holes of 400 share 100, which makes 700. The third reaches beyond the picture, and
        // only its part inside counts, 10 by 100.
        Assert.Equal(10000 - 700 - 1000, Area(Draw(Drawn(10, 10), new(100, 100), new(PictureMode.Tiled, Amount: 1), holes)), 0);
        Assert.Equal(10000 - 700 - 1000, Area(Draw(Drawn(10, 10), new(100, 100), new(Amount: 1, FlipX: true), holes)), 0);
    }

    [Fact]
    public void AFiguresPartsFollowTheirObjectsAndKeepTheOrderOfTheDrawing()
    {
        using var folder = new AssetFolder(("art/crab.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -50 100 100" data-muzzles="-10,-20 10,-20">
            <defs><g id="claw"/></defs>
            <g><g id="legs"/><g id="claw-r" data-joint="20,5"/><g id="claw-l" data-joint="-20,5"/><path/><g id="mask"/></g>
            </svg>
            """));
        var pictures = new PictureFiles(Path.Combine(folder.Root, "art"), folder.World.Log);
        folder.World.Set<PictureSource>(pictures);
        // Each group with a joint is a layer of its own. What lies before and after the claws is
        // gathered into unnamed layers, so that the drawing's order survives, and the group in
        // defs does not appear.
        Assert.Equal(["crab#~0", "crab#claw-r", "crab#claw-l", "crab#~2"], pictures.LayersOf("crab").Select(layer => layer.Path));
        // A hundred units of the drawing are one unit of the world, and y is turned over, since it
        // points down in an SVG: -10,-20 becomes -0.1, 0.2.
        Assert.Equal(new Vector2(-0.1f, 0.2f), pictures.PointsOf("crab", "muzzles")[0]);

        var figure = new Figure { Picture = pictures.Get("crab") };
        var crab = new SceneObject("crab");
        crab.Add(figure);
        crab.LocalPosition = new(1, 1);
        var claw = crab.Find("claw-r");
        Assert.Equal(new Vector2(0.2f, -0.05f), claw.LocalPosition);
        claw.LocalRotation = 90;
        // The claw gets its Region by hand, and the first vertex of the list is then expected to
        // be the claw's, although the layer with the legs lies below it.
        pictures.Get("crab#claw-r").Region = Drawn(100, 100).Region;

        folder.World.Get<Painter>();
        folder.World.Frame();
        // The frame's upper left corner, turned by 90 degrees around the joint.
        var corner = folder.World.Get<Painter>().List.Vertices[0].Position;
        // The joint is at (1.2, 0.95) in the world. Seen from it, the frame's corner is at (-0.7,
        // 0.55), which a quarter turn to the left makes (-0.55, -0.7).
        Assert.Equal(1.2f - 0.55f, corner.X, 4);
        Assert.Equal(0.95f - 0.7f, corner.Y, 4);
    }

    [Fact]
    public void ATrailKeepsToItsLength()
    {
        using var world = new World(1);
        var trail = new SceneObject("Comet").Add<Trail>();
        (trail.Seconds, trail.Length, trail.Step) = (100, 2, 0.5f);
        var list = new DrawList();
        for (int i = 1; i <= 12; i++)
        {
            trail.Object.Position = new(i * 0.75f, 0);
            trail.Draw(list);
            float length = trail.Object.Position.X - trail.Points[0].Position.X;
            // The first Draw only sets the starting point, so the trail is 0 long at i = 1 and
            // grows by 0.75 until it stays at 2.
            Assert.Equal(MathF.Min(2, (i - 1) * 0.75f), length, 4);
        }
        trail.Length = 1;
        trail.Draw(list);
        // The object stands at 9 and has not moved, yet the next Draw cuts the trail to 1. Its end
        // lies at exactly 8, between two of the drawn positions.
        Assert.Equal(8, trail.Points[0].Position.X, 4);
    }
}
