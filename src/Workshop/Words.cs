using System.Globalization;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>What a command was told: at most one name, and options with a value each.</summary>
internal sealed class Words
{
    private readonly Dictionary<string, string> values = [];

    public Words(string[] args, string usage, params string[] options)
    {
        for (int i = 0; i < args.Length; i++)
        {
            if (args[i] is "--help" or "-h")
                throw new UsageException(usage);
            if (options.Contains(args[i]))
                values[args[i]] = ++i < args.Length ? args[i] : throw new UsageException($"{args[i - 1]} needs a value.\n{usage}");
            else if (Name == "" && !args[i].StartsWith('-'))
                Name = args[i];
            else
                throw new UsageException($"\"{args[i]}\" is not understood.\n{usage}");
        }
    }

    public string Name { get; } = "";

    public string Text(string option, string otherwise = "") => values.GetValueOrDefault(option, otherwise);

    public int Number(string option, int otherwise) => Read(option, otherwise, int.Parse);

    public float Number(string option, float otherwise) => Read(option, otherwise, float.Parse);

    /// <summary>The game goes on in the language after --language, if there is one.</summary>
    public void SpeakLanguage()
    {
        if (values.TryGetValue("--language", out string? code))
            Languages.Speak(Languages.Knows(code) ? code : throw new UsageException($"The game does not speak \"{code}\"."));
    }

    /// <summary>The value read in the invariant culture.</summary>
    public T Read<T>(string option, T otherwise, Func<string, IFormatProvider, T> parse)
    {
        if (!values.TryGetValue(option, out string? text))
            return otherwise;
        try
        {
            return parse(text, CultureInfo.InvariantCulture);
        }
        catch (Exception error) when (error is FormatException or OverflowException or IndexOutOfRangeException)
        {
            throw new UsageException($"{option} does not take \"{text}\".");
        }
    }
}

/// <summary>The words of a command make no sense; its text says why.</summary>
internal sealed class UsageException(string message) : Exception(message);
