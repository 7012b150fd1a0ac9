using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// How records travel as JSON: by the names of their public fields in any case, enums as numbers, numbers also as texts.
/// People may write an enum by its name.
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
        Converters = { new EnumsByName() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { SaveFormat.KeepWhatIsPresent } },
    };

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, Options);

    /// <summary>Throws a <see cref="JsonException"/> for a text that does not fit.</summary>
    public static T? Read<T>(string? json) => JsonSerializer.Deserialize<T>(json!, Options);

    /// <summary>
    /// For what others wrote: an empty text is nothing. One that does not fit, or makes no sense by the <see cref="TableRules"/>, is
    /// reported by its name and counts as nothing.
    /// </summary>
    /// <param name="name">The operators' key, if it is the value of one.</param>
    public static bool TryRead<T>(string json, string name, [NotNullWhen(true)] out T? value)
    {
        bool isRead = TryRead(typeof(T), json, name, out object? read);
        value = isRead ? (T)read! : default;
        return isRead;
    }

    /// <inheritdoc cref="TryRead{T}"/>
    public static bool TryRead(Type type, string json, string name, [NotNullWhen(true)] out object? value)
    {
        value = null;
        if (string.IsNullOrEmpty(json))
            return false;
        try
        {
            value = type == typeof(string) ? json : JsonSerializer.Deserialize(json, type, Options);
            SaveFormat.DropMissing(value);
            if (TableRules.Problems(value, name).FirstOrDefault() is not { } problem)
                return value != null;
            World.Current.Log.Error($"{name} cannot be read: {problem}");
        }
        catch (Exception error) when (error is JsonException or NotSupportedException or InvalidOperationException or ArgumentException or FormatException or OverflowException)
        {
            World.Current.Log.Error($"{name} cannot be read", error);
        }
        value = null;
        return false;
    }

    private sealed class EnumsByName : JsonConverterFactory
    {
        public override bool CanConvert(Type type) => type.IsEnum;

        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(EnumByName<>).MakeGenericType(type))!;
    }

    private sealed class EnumByName<T> : JsonConverter<T> where T : struct, Enum
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.TokenType == JsonTokenType.Number)
                return (T)Enum.ToObject(type, reader.GetInt64());
            return reader.TokenType == JsonTokenType.String && (Enum.TryParse(reader.GetString(), ignoreCase: true, out T value) || Assets.TryReadName(reader.GetString()!, out value))
                ? value
                : throw new JsonException($"This is no {type.Name}");
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WriteNumberValue(Convert.ToInt64(value, CultureInfo.InvariantCulture));
    }
}
