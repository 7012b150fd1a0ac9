using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Cindertide.Engine;

/// <summary>
/// Says of a data asset what its file would: the way back from loading. Fields that still have the value of a new record
/// are left out. Saved at the path of a made asset, the text takes its place.
/// </summary>
public static class AssetText
{
    private static readonly JsonSerializerOptions options = new() { WriteIndented = true, IndentSize = 2, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static string Of(DataAsset asset) => Record(asset, typeof(DataAsset)).ToJsonString(options) + "\n";

    private static JsonNode? Node(object? value, Type declared) => value switch
    {
        null => null,
        string text => text,
        bool flag => flag,
        Enum => value.ToString(),
        Picture or Template or Color => value.ToString(),
        DataAsset { AssetPath: not "" } other => other.AssetPath,
        IDictionary pairs => Pairs(pairs),
        IEnumerable items => new JsonArray([.. items.Cast<object?>().Select(item => Node(item, ItemType(declared)))]),
        _ when value.GetType().IsPrimitive => JsonSerializer.SerializeToNode(value, value.GetType()),
        // Dates and lengths of time.
        IFormattable plain when value is ISpanParsable<DateTime> or ISpanParsable<TimeSpan> => plain.ToString(null, CultureInfo.InvariantCulture),
        ValueType => new JsonArray([.. FieldMending.FieldsOf(value.GetType()).Select(field => Node(field.GetValue(value), field.FieldType))]),
        _ => Record(value, declared),
    };

    private static Type ItemType(Type list) => list.GetElementType() ?? list.GetGenericArguments().FirstOrDefault(typeof(object));

    private static JsonObject Pairs(IDictionary pairs)
    {
        var written = new JsonObject();
        var type = pairs.GetType().GetGenericArguments()[1];
        foreach (DictionaryEntry pair in pairs)
            written[Convert.ToString(pair.Key, CultureInfo.InvariantCulture)!] = Node(pair.Value, type);
        return written;
    }

    private static JsonObject Record(object record, Type declared)
    {
        var written = new JsonObject();
        var type = record.GetType();
        if (type != declared)
            written["class"] = type.Name;
        object? fresh = type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) == null ? null : Activator.CreateInstance(type, nonPublic: true);
        foreach (var field in FieldMending.FieldsOf(type))
        {
            if (NameOf(field) is not { } name || written.ContainsKey(name))
                continue;
            var value = Node(field.GetValue(record), field.FieldType);
            if (fresh == null || !JsonNode.DeepEquals(value, Node(field.GetValue(fresh), field.FieldType)))
                written[name] = value;
        }
        return written;
    }

    /// <summary>Null for what no file can say.</summary>
    private static string? NameOf(FieldInfo field)
    {
        if (field.DeclaringType == typeof(DataAsset) || field.IsDefined(typeof(NotCopiedAttribute)) || typeof(Delegate).IsAssignableFrom(field.FieldType))
            return null;
        if (!field.IsDefined(typeof(CompilerGeneratedAttribute)))
            return field.IsInitOnly ? null : field.Name;
        // "<Name>k__BackingField" of a property.
        return field.Name.IndexOf('>') is > 1 and var end ? field.Name[1..end] : null;
    }
}
