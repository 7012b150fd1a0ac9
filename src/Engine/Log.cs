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
    private readonly List<string> errors = [];

    /// <summary>Where lines go; tests and tools may replace it.</summary>
    public Action<LogLevel, string>? Written { get; set; }

    public IReadOnlyList<string> Errors => errors;

    public void Info(string text) => Written?.Invoke(LogLevel.Info, text);

    public void Warning(string text) => Written?.Invoke(LogLevel.Warning, text);

    public void Error(string text, Exception? error = null)
    {
        string line = error == null ? text : $"{text}: {error}";
        lock (errors)
        {
            if (errors.Count < 1000)
                errors.Add(line);
        }
        Written?.Invoke(LogLevel.Error, line);
    }

    public void ClearErrors() => errors.Clear();
}
