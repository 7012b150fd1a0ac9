using System.Globalization;
using System.Text;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Keeps events on this device, a line for each: they are there to be read, and go nowhere. Who plays is not written down.
/// </summary>
public sealed class EventLog : IAnalyticsSink
{
    private const long MostBytes = 1 << 20;

    private readonly string path;
    private readonly BackgroundWork background = World.Current.Get<BackgroundWork>();
    private readonly Log log = World.Current.Log;
    private Task writing = Task.CompletedTask;

    public EventLog() : this(Path.Combine(ProgramFolders.Data, "events.log"))
    {
    }

    public EventLog(string path) => this.path = path;

    public void Write(string? name, ReadOnlySpan<(string Key, object Value)> parameters, IReadOnlyDictionary<string, object> properties)
    {
        var line = new StringBuilder(FormattableString.Invariant($"{DeviceInfo.Time:yyyy-MM-dd HH:mm:ss} {name}"));
        foreach (var (key, value) in parameters)
            line.Append(FormattableString.Invariant($" {key}={Said(value)}"));
        string text = line.Replace('\n', ' ').Append('\n').ToString();
        var former = writing;
        writing = background.Run(() =>
        {
            Task.WhenAny(former).Wait();
            Append(text);
        });
    }

    /// <summary>Numbers as people write them: 6.35, 20000000.</summary>
    private static object Said(object value) => value is float or double ? Convert.ToDouble(value, CultureInfo.InvariantCulture).ToString("0.######", CultureInfo.InvariantCulture) : value;

    /// <summary>A full file becomes the former one.</summary>
    private void Append(string text)
    {
        try
        {
            if (new FileInfo(path) is { Exists: true, Length: > MostBytes })
                File.Move(path, path + ".former", overwrite: true);
            File.AppendAllText(path, text);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"An event cannot be written: {error.Message}");
        }
    }
}
