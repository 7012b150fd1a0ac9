using System.Security.Cryptography;
using System.Text;

namespace Cindertide.Engine;

/// <summary>
/// Files that could be made again, named by all that decides what is in them. What cannot be read or written costs time,
/// nothing else. Several programs can use it side by side.
/// </summary>
public sealed class CacheFolder(string folder, long mostBytes)
{
    /// <summary>How exactly it is known when a file was last of use.</summary>
    private static readonly TimeSpan dayOfUse = TimeSpan.FromDays(1);

    /// <param name="content">Whatever differs for another file.</param>
    public string PathOf(string content) => Path.Combine(folder, Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(content)).AsSpan(0, 16)));

    /// <summary>Gives null when there is no such file, or none that can be read.</summary>
    public static T? Read<T>(string path, Func<FileStream, T> read) where T : class
    {
        try
        {
            var file = new FileInfo(path);
            if (!file.Exists)
                return null;
#pragma warning disable RS0030 // Files go by the system's clock.
            var now = DateTime.UtcNow;
#pragma warning restore RS0030
            if (now - file.LastWriteTimeUtc > dayOfUse)
                file.LastWriteTimeUtc = now;
            // Another program may take it away meanwhile; who has it open keeps it.
            using var stream = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
            return read(stream);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>The file is there as a whole or not at all; false for the latter.</summary>
    public bool Write(string path, Action<Stream> write)
    {
        string fresh = $"{path}.{Environment.ProcessId}";
        try
        {
            Directory.CreateDirectory(folder);
            using (var file = File.Create(fresh))
                write(file);
            File.Move(fresh, path, overwrite: true);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Remove(fresh);
            return false;
        }
    }

    /// <summary>Removes what was of no use for the longest time once the folder has grown too big.</summary>
    public void Trim()
    {
        try
        {
            long total = 0;
            foreach (var file in new DirectoryInfo(folder).EnumerateFiles().OrderByDescending(file => file.LastWriteTimeUtc).ToList())
            {
                total += file.Length;
                if (total > mostBytes)
                    Remove(file.FullName);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // There is no folder yet, or another program is at it.
        }
    }

    private static void Remove(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The next start tries again.
        }
    }
}
