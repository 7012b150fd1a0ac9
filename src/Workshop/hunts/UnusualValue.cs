using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Changes one thing in a value, or two, so that it can still be read, and says what.</summary>
internal sealed partial class UnusualValue(Random random)
{
    private static readonly string[] numbers = ["0", "1", "-1", "-1000", "7", "1000000000", "2147483647"];

    /// <summary>In compact lists the first one mostly names a thing.</summary>
    private static readonly string[] shortNumbers = ["0", "-1", "99999", "1000000000"];

    private static readonly string[] dates = ["2020-01-01", "2020-01-01T00:00:00Z", "2099-01-01", "2099-01-01T00:00:00Z"];

    /// <param name="change">Where, and what stands there now.</param>
    public string Of(string value, out string change)
    {
        var whole = value is ['{' or '[' or '/', ..] ? JsonNode.Parse(value, documentOptions: DesignersFiles.AsWritten) : null;
        if (whole == null)
        {
            string text = Text(value);
            change = $"\"{text}\"";
            return text;
        }
        change = Change(whole);
        if (random.Next(3) == 0)
            change += $" and {Change(whole)}";
        return whole.ToJsonString(GameJson.Options);
    }

    private string Change(JsonNode place)
    {
        while (true)
        {
            List<JsonNode?> parts = place switch
            {
                JsonArray list => [.. list],
                JsonObject record => [.. record.Select(static field => field.Value)],
                _ => [],
            };
            if (parts.Count == 0 || random.Next(4) == 0)
                break;
            var next = parts[random.Next(parts.Count)];
            if (next is null or JsonValue)
            {
                // A field: as often left out as changed.
                if (place is JsonObject && random.Next(3) == 0 || next == null)
                    break;
                place = next;
                break;
            }
            place = next;
        }
        string path = place.GetPath()[1..];
        return place switch
        {
            JsonArray list => $"{path} {ChangeList(list)}",
            JsonObject { Count: > 0 } record => $"{path}.{LeaveOut(record)} left out",
            JsonValue value => $"{path} = {Replace(value)}",
            _ => "nothing",
        };
    }

    private string ChangeList(JsonArray list)
    {
        switch (list.Count == 0 ? 0 : random.Next(5))
        {
            case 0:
                list.Clear();
                return "empty";
            case 1:
                list.RemoveAt(list.Count - 1);
                return "without its last one";
            case 2:
                list.RemoveAt(0);
                return "without its first one";
            case 3:
                list.Add(list[^1]?.DeepClone());
                return "with its last one twice";
            default:
                foreach (var one in list.ToArray())
                    list.Add(one?.DeepClone());
                return "twice as long";
        }
    }

    private string LeaveOut(JsonObject record)
    {
        // Which class it is stands there for the reader.
        List<string> names = [.. record.Select(static field => field.Key).Where(static name => name != "class")];
        if (names.Count == 0)
            return "nothing";
        string name = names[random.Next(names.Count)];
        record.Remove(name);
        return name;
    }

    private string Replace(JsonValue value)
    {
        JsonNode other = value.GetValueKind() switch
        {
            JsonValueKind.True or JsonValueKind.False => !value.GetValue<bool>(),
            JsonValueKind.Number => JsonNode.Parse(numbers[random.Next(numbers.Length)])!,
            _ => Text(value.GetValue<string>()),
        };
        value.ReplaceWith(other);
        return other.ToJsonString(GameJson.Options);
    }

    private string Text(string text)
    {
        if (double.TryParse(text, CultureInfo.InvariantCulture, out _))
            return numbers[random.Next(numbers.Length)];
        if (text == "" || random.Next(6) == 0)
            return text == "" ? "Nobody" : "";
        if (Date().IsMatch(text))
            return dates[random.Next(dates.Length)];
        if (Number().Matches(text) is { Count: > 0 } all)
        {
            char separator = "/&,#".FirstOrDefault(text.Contains);
            switch (random.Next(4))
            {
                case 0 when separator != 0:
                    return text[..text.LastIndexOf(separator)];
                case 1 when separator != 0:
                    return text + separator + text[(text.LastIndexOf(separator) + 1)..];
                default:
                    var chosen = all[random.Next(all.Count)];
                    return text[..chosen.Index] + shortNumbers[random.Next(shortNumbers.Length)] + text[(chosen.Index + chosen.Length)..];
            }
        }
        return "Nobody";
    }

    [GeneratedRegex(@"^\d{4}-\d\d-\d\d")]
    private static partial Regex Date();

    [GeneratedRegex(@"-?\d+(\.\d+)?")]
    private static partial Regex Number();
}
