using System.Globalization;

namespace Cindertide.Engine.Desktop;

/// <summary>Writes what a world reports to the console and to a file; the file of the run before is kept beside it.</summary>
public sealed class LogFile : IDisposable
{
    private readonly Lock gate = new();
    private TextWriter? file;

    public LogFile() : this(Open())
    {
    }

    /// <param name="file">Null for none.</param>
    public LogFile(TextWriter? file) => this.file = file;

    public static string FilePath { get; } = Path.Combine(ProgramFolders.Data, "log.txt");

    public void Write(LogLevel level, string text)
    {
        string line = $"{Clock.Present().ToLocalTime().ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture)} {level}: {text}";
        lock (gate)
        {
            Say(level, line);
            try
            {
                file?.WriteLine(line);
            }
            catch (IOException error)
            {
                // A full disk. The writer keeps what it could not write and would fail again at its end.
                file = null;
                Say(LogLevel.Error, $"The log file ends here: {error.Message}");
            }
        }
    }

    public void Dispose() => file?.Dispose();

    private static StreamWriter? Open()
    {
        try
        {
            Directory.CreateDirectory(ProgramFolders.Data);
            if (File.Exists(FilePath))
                File.Move(FilePath, Path.Combine(ProgramFolders.Data, "log-before.txt"), overwrite: true);
            return new StreamWriter(FilePath) { AutoFlush = true };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Say(LogLevel.Error, $"There will be no log file: {error.Message}");
            return null;
        }
    }

    /// <summary>Desktops can lead the console to a file on a disk that is full, or to a program that has gone.</summary>
    private static void Say(LogLevel level, string line)
    {
        try
        {
            (level == LogLevel.Info ? Console.Out : Console.Error).WriteLine(line);
        }
        catch (IOException)
        {
            // The log file has it.
        }
    }
}
