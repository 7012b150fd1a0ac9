namespace Cindertide.Engine.Desktop;

/// <summary>
/// Two programs on one folder of saves would overwrite each other's. The first one claims the folder; a second start
/// calls its window forward, with the link that has started it, and ends.
/// </summary>
public sealed class OnlyWindow : IDisposable
{
    /// <summary>Milliseconds in which a program that ends has written all and let go of the folder, also on a slow machine.</summary>
    private const int LongestEnd = 10_000;

    /// <summary>Milliseconds.</summary>
    private const int TimeBetweenTries = 50;

    private readonly FileStream? claim;
    private readonly string call;

    private OnlyWindow(FileStream? claim, string call) => (this.claim, this.call) = (claim, call);

    /// <summary>
    /// Null when another program plays there; its window comes forward. One that is being closed answers no more: then the folder is free
    /// in a moment. Where nothing can be written there is no claim, and no save to protect.
    /// </summary>
    /// <param name="link">What this start was asked to open; the other program is told.</param>
    /// <param name="patience">Milliseconds for the other program to answer or to end.</param>
    public static OnlyWindow? Claim(string folder, string link = "", int patience = LongestEnd)
    {
        string call = Path.Combine(folder, "come-forward");
        for (long? called = null; ; Thread.Sleep(TimeBetweenTries))
        {
            try
            {
                Directory.CreateDirectory(folder);
                var claim = new FileStream(Path.Combine(folder, "playing.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
                File.Delete(call);
                return new(claim, call);
            }
            catch (IOException error) when (SafeFile.IsHeld(error))
            {
                if (called == null)
                {
                    if (OperatingSystem.IsWindows())
                        WindowsCalls.LetOthersForward();
                    Call(call, link);
                    called = Environment.TickCount64;
                }
                if (!File.Exists(call) || Environment.TickCount64 - called >= patience)
                    return null;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                return new(null, call);
            }
        }
    }

    /// <summary>Once for each call: the link that came with it, empty without one. Null when nobody calls.</summary>
    public string? TakeCall()
    {
        if (!File.Exists(call))
            return null;
        try
        {
            string link = File.ReadAllText(call);
            File.Delete(call);
            return link;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Somebody else has it open: a scanner for viruses, or a third start. It is still there the next time.
            return null;
        }
    }

    public void Dispose() => claim?.Dispose();

    /// <summary>It appears as a whole: the other one looks at any time.</summary>
    private static void Call(string call, string link)
    {
        try
        {
            File.WriteAllText(call + ".new", link);
            File.Move(call + ".new", call, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // A full disk has still room for an empty file: the window comes forward, without the link.
            if (link != "")
                Call(call, "");
        }
    }
}
