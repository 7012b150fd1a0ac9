namespace Cindertide.Engine;

/// <summary>
/// Files that survive a crash or a full disk: the old content is only replaced by a complete new one. Where a file that another program
/// reads can neither be read nor replaced (scanners for viruses and backups look at each new one), all of this tries again for a second.
/// </summary>
public static class SafeFile
{
    /// <summary>In milliseconds.</summary>
    public const int Patience = 1000;

    private const int Pause = 20;

    public static void Write(string path, ReadOnlySpan<byte> content, string? backup = null, int patience = Patience)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string fresh = path + ".new";
        try
        {
            using var file = Try(() => new FileStream(fresh, FileMode.Create, FileAccess.Write), IsHeld, patience);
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
            Move(path, backup, patience);
        Move(fresh, path, patience);
    }

    public static byte[] Read(string path) => Try(() => File.ReadAllBytes(path), IsHeld);

    /// <summary>For files that people write, too. Their editors put marks before a text, which bytes still have: no reader of JSON takes them.</summary>
    public static string ReadText(string path, int patience = Patience) => Try(() => File.ReadAllText(path), IsHeld, patience);

    /// <summary>Whatever lies at the new place gives way.</summary>
    public static void Move(string path, string target, int patience = Patience) => Try(() => { File.Move(path, target, overwrite: true); return true; }, MayPass, patience);

    public static void Delete(string path) => Try(() => { File.Delete(path); return true; }, MayPass);

    /// <summary>Renames a damaged file, so that nothing overwrites what could still be rescued. Gives the new path.</summary>
    public static string SetAside(string path)
    {
        string aside = $"{path}.damaged-{Clock.Present().ToLocalTime():yyyyMMdd-HHmmss}";
        Move(path, aside);
        return aside;
    }

    /// <summary>Another program has the file, by the numbers of Windows, Linux and macOS.</summary>
    public static bool IsHeld(Exception error) => error is IOException && (error.HResult & 0xFFFF) is 32 or 33 or 11 or 35;

    /// <summary>A file that is held refuses a new name in more than one way.</summary>
    private static bool MayPass(Exception error) => error is IOException and not (FileNotFoundException or DirectoryNotFoundException or PathTooLongException) or UnauthorizedAccessException;

    private static T Try<T>(Func<T> step, Func<Exception, bool> mayPass, int patience = Patience)
    {
        long end = Environment.TickCount64 + patience;
        while (true)
        {
            try
            {
                return step();
            }
            catch (Exception error) when (mayPass(error) && Environment.TickCount64 < end)
            {
                Thread.Sleep(Pause);
            }
        }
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
