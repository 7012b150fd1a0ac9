using System.Text.Json;
using System.Text.Json.Serialization;

namespace Cindertide.Game;

/// <summary>
/// How records travel as JSON: by the names of their public fields in any case, enums as numbers, numbers also as texts.
/// Unknown names are ignored, missing ones keep the value that the record starts with.
/// </summary>
public static class GameJson
{
    public static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        PropertyNameCaseInsensitive = true,
        NumberHandling = JsonNumberHandling.AllowReadingFromString | JsonNumberHandling.AllowNamedFloatingPointLiterals,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, Options);

    /// <summary>Throws a <see cref="JsonException"/> for a text that does not fit.</summary>
    public static T Read<T>(string json) => JsonSerializer.Deserialize<T>(json, Options);
}
