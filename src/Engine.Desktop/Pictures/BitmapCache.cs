/*
 * Saves drawing a picture again by keeping its compressed pixels, margin included, in a folder.
 * Get reads the file for the key or else draws and writes it; the bitmap it returns is not
 * disposed of here.
 */
using System.IO.Compression;
using System.Runtime.InteropServices;

namespace Cindertide.Engine.Desktop;

/// <summary>Drawn pictures of former runs, by everything that decides their look.</summary>
internal sealed class BitmapCache(string folder)
{
    private const string Version = "1";
    private const long MostBytes = 400 << 20;

    private readonly CacheFolder files = new(folder, MostBytes);

    public Bitmap Get(string drawing, int width, int height, Func<Bitmap> draw)
    {
        // The size is part of the key because the file holds bare pixels without any header.
        string path = files.PathOf($"{Version} {width}x{height} {drawing}");
        if (CacheFolder.Read(path, file => Read(file, width, height)) is { } kept)
            return kept;
        var bitmap = draw();
        files.Write(path, file =>
        {
            // Its disposal writes out the last compressed bytes.
            using var packed = new DeflateStream(file, CompressionLevel.Fastest);
            packed.Write(MemoryMarshal.AsBytes(bitmap.Pixels));
        });
        return bitmap;
    }

    public void Trim() => files.Trim();

    private static Bitmap Read(Stream file, int width, int height)
    {
        using var packed = new DeflateStream(file, CompressionMode.Decompress);
        var bitmap = new Bitmap(width, height);
        // Throws if the file holds too few bytes, so a half-filled bitmap is not returned.
        packed.ReadExactly(MemoryMarshal.AsBytes(bitmap.Pixels));
        return bitmap;
    }
}
