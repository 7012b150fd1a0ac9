namespace Cindertide.Engine;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

/// <summary>What the program tells its developers. Tests read <see cref="Errors"/>; the program writes every line out.</summary>
[SharedByCopies]
public sealed class Log
{
    private const int Most = 1000;

    private readonly List<string> errors = [];
    private readonly Dictionary<string, int> times = [];

    /// <summary>Where lines go; tests and tools may replace it.</summary>
    public Action<LogLevel, string>? Written { get; set; }

    /// <summary>When off, only warnings and faults are written.</summary>
    public bool TellsAll { get; set; } = true;

    public IReadOnlyList<string> Errors => errors;

    public void Info(string text)
    {
        if (TellsAll)
            Written?.Invoke(LogLevel.Info, text);
    }

    public void Warning(string text) => Written?.Invoke(LogLevel.Warning, text);

    /// <summary>The same fault in every frame is written the 1st, 10th, 100th time and so on, or nobody could find the others.</summary>
    public void Error(string text, Exception? error = null)
    {
        string line = error == null ? text : $"{text}: {error}";
        int count = 1;
        lock (errors)
        {
            if (errors.Count < Most)
                errors.Add(line);
            if (times.Count < Most || times.ContainsKey(line))
                times[line] = count = times.GetValueOrDefault(line) + 1;
        }
        int round = 1;
        while (round < count)
            round *= 10;
        if (round == count)
            Written?.Invoke(LogLevel.Error, count == 1 ? line : $"{count} times now: {line}");
    }

    public void ClearErrors() => errors.Clear();
}
