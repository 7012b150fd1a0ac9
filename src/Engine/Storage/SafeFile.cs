namespace Cindertide.Engine;

/// <summary>Files that survive a crash or a full disk: the old content is only replaced by a complete new one.</summary>
public static class SafeFile
{
    public static void Write(string path, ReadOnlySpan<byte> content, string? backup = null)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string fresh = path + ".new";
        try
        {
            using var file = new FileStream(fresh, FileMode.Create, FileAccess.Write);
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        catch (IOException)
        {
            // Half a file would take the last room on a full disk.
            Discard(fresh);
            throw;
        }
        if (backup != null && File.Exists(path))
            File.Move(path, backup, overwrite: true);
        File.Move(fresh, path, overwrite: true);
    }

    /// <summary>Renames a damaged file, so that nothing overwrites what could still be rescued. Gives the new path.</summary>
    public static string SetAside(string path)
    {
        string aside = $"{path}.damaged-{Clock.Present().ToLocalTime():yyyyMMdd-HHmmss}";
        File.Move(path, aside, overwrite: true);
        return aside;
    }

    private static void Discard(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // What is told is why the file could not be written.
        }
    }
}
