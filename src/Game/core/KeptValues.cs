using System.Text.Json;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The operators' values as they were last fetched, on disk for starts without a network. They belong to this device and to the place that they came from.</summary>
internal sealed class KeptValues(string path)
{
    private sealed record Content(string Place, Dictionary<string, string> Values);

    private readonly Log log = World.Current.Log;

    /// <summary>Null when there are none from that place. A damaged file is none, and the next fetch replaces it.</summary>
    public IReadOnlyDictionary<string, string>? Read(string place)
    {
        try
        {
            return File.Exists(path) && GameJson.Read<Content>(SafeFile.ReadText(path)) is { Values: not null } kept && kept.Place == place ? kept.Values : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            log.Error("The operators' values of the last time cannot be read", error);
            return null;
        }
    }

    public void Write(string place, Dictionary<string, string> values)
    {
        try
        {
            SafeFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(new Content(place, values), GameJson.Options));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Error("The operators' values cannot be kept for the next time", error);
        }
    }
}
