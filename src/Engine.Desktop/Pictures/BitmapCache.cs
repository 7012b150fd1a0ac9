using System.IO.Compression;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Cindertide.Engine.Desktop;

/// <summary>
/// Drawn pictures of former runs, by everything that decides their look. A cache that cannot be read or written costs
/// time, nothing else.
/// </summary>
internal sealed class BitmapCache(string folder)
{
    private const string Version = "1";
    private const long MostBytes = 400 << 20;

    public Bitmap Get(string drawing, int width, int height, Func<Bitmap> draw)
    {
        string name = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{Version} {width}x{height} {drawing}")).AsSpan(0, 16));
        string path = Path.Combine(folder, name + ".pix");
        if (Read(path, width, height) is { } kept)
            return kept;
        var bitmap = draw();
        Write(path, bitmap);
        return bitmap;
    }

    /// <summary>Removes what was not drawn for the longest time once the folder has grown too big.</summary>
    public void Trim()
    {
        try
        {
            var files = new DirectoryInfo(folder).EnumerateFiles("*.pix").OrderByDescending(file => file.LastWriteTimeUtc).ToList();
            long total = 0;
            foreach (var file in files)
            {
                total += file.Length;
                if (total > MostBytes)
                    file.Delete();
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
        }
    }

    private static Bitmap? Read(string path, int width, int height)
    {
        try
        {
            if (!File.Exists(path))
                return null;
            using var file = new DeflateStream(File.OpenRead(path), CompressionMode.Decompress);
            var bitmap = new Bitmap(width, height);
            file.ReadExactly(MemoryMarshal.AsBytes(bitmap.Pixels.AsSpan()));
            return bitmap;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private void Write(string path, Bitmap bitmap)
    {
        try
        {
            Directory.CreateDirectory(folder);
            string fresh = $"{path}.{Environment.ProcessId}";
            using (var file = new DeflateStream(File.Create(fresh), CompressionLevel.Fastest))
                file.Write(MemoryMarshal.AsBytes(bitmap.Pixels.AsSpan()));
            File.Move(fresh, path, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
        }
    }
}
