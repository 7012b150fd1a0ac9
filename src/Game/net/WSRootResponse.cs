using System.Globalization;
using System.Text.Json;

namespace Cindertide.Game.Drovemark;

/// <summary>What every answer of the service is wrapped in. Whether it succeeded and whether it names an error are two questions.</summary>
public sealed class WSRootResponse : WSBaseDataResponse
{
    private const int Success = 200;

    private static readonly JsonElement nothing = JsonSerializer.Deserialize<JsonElement>("{}");

    /// <summary>1 for success.</summary>
    public int status;

    public WSError error;

    public JsonElement data = nothing;

    public bool IsSuccess => status == 1;

    /// <summary>Throws a <see cref="JsonException"/> for anything else than an answer.</summary>
    public static WSRootResponse Read(string text)
    {
        using var json = JsonDocument.Parse(text);
        var root = json.RootElement;
        if (root.ValueKind != JsonValueKind.Object || Number(root, "s") is not { } state)
            throw new JsonException("The answer does not say how it went");
        var answer = new WSRootResponse { status = state == Success ? 1 : 0 };
        if (Number(root, "code") is { } code)
            answer.error = new(code) { banReason = Present(root, "banReason")?.ToString(), timeLeft = Number(root, "timeLeft") ?? 0 };
        if (Present(root, "data") is { } data)
            answer.data = data.Clone();
        return answer;
    }

    /// <summary>Throws a <see cref="JsonException"/> when the data is none of that record.</summary>
    public T? Parse<T>() => data.Deserialize<T>(GameJson.Options);

    private static JsonElement? Present(JsonElement root, string name) =>
        root.TryGetProperty(name, out var value) && value.ValueKind != JsonValueKind.Null ? value : null;

    /// <summary>Also for a number that comes as text.</summary>
    private static int? Number(JsonElement root, string name)
    {
        if (Present(root, name) is not { } value)
            return null;
        return int.TryParse(value.ToString(), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : throw new JsonException($"\"{name}\" is no number");
    }
}
