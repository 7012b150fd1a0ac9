/*
 * Times the painter alone while it writes 10,000 sprites. They share one texture cut into eight
 * upright strips and are spread over five orders; the world runs 300 frames before the clock
 * starts.
 */
using Cindertide.Engine;

namespace Cindertide.Workshop;

internal static class SpriteBench
{
    public static double WriteTime()
    {
        using var world = new World(seed: 1);
        var texture = new Sheet();
        var pictures = new Picture[8];
        for (int i = 0; i < pictures.Length; i++)
            pictures[i] = new($"bench/{i}", "", new(64, 64)) { Region = new(texture, new(i / 8f, 0), new((i + 1) / 8f, 1)) };
        for (int i = 0; i < 10_000; i++)
        {
            var sprite = new SceneObject("sprite") { Position = new(world.Random.Range(-3f, 3), world.Random.Range(-5f, 5)) }.Add<Sprite>();
            sprite.Picture = pictures[i % pictures.Length];
            sprite.Order = i % 5;
        }
        var painter = world.Get<Painter>();
        world.Frames(300);
        // Checked before timing, as a list with fewer quads would make the painter look faster
        // than it is.
        if (painter.List.QuadCount != 10_000)
            throw new InvalidOperationException($"{painter.List.QuadCount} sprites were written.");
        return BenchCommand.MedianTime(300, painter.Run);
    }

    private sealed class Sheet : Texture;
}
