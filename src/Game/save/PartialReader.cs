/*
 * Rebuilds a saved record section by section, so that a section which does not fit costs no more
 * than itself. Read walks the top-level properties of the JSON and tries each as a whole with
 * TryRead. Where that fails it reports the loss, then takes the same section from the former save,
 * and only after that lets TryMend pick out the parts that still fit. What none of these can
 * supply keeps the value from the record's construction.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Cindertide.Game;

/// <summary>Reads a saved record of which some part does not fit.</summary>
internal sealed class PartialReader(JsonSerializerOptions options, Func<byte[]?> former, Action<string, Exception> lost)
{
    public T Read<T>(JsonElement root) where T : class
    {
        // Fetched once for the whole call, before it is known whether a section will fail; null
        // simply means there is nothing to fall back on.
        using var before = Former();
        var type = options.GetTypeInfo(typeof(T));
        object record = type.CreateObject!();
        foreach (var section in root.EnumerateObject())
        {
            // A name without a matching property that has a setter is skipped without a report.
            if (Find(type, section.Name) is not { Set: { } set } property)
                continue;
            if (!TryRead(section.Value, property.PropertyType, out object? value, out var error))
            {
                lost(section.Name, error);
                // A complete older section goes before a mended newer one, so its contents stay
                // consistent with each other.
                bool isInFormer = before?.RootElement.ValueKind == JsonValueKind.Object && before.RootElement.TryGetProperty(section.Name, out var formerSection)
                    && TryRead(formerSection, property.PropertyType, out value!, out _);
                if (!isInFormer && !TryMend(section.Value, property.PropertyType, out value!))
                    continue;
            }
            set(record, value);
        }
        return (T)record;
    }

    /// <summary>
    /// Names are compared exactly, case included.
    /// </summary>
    private static JsonPropertyInfo? Find(JsonTypeInfo type, string name) => type.Properties.FirstOrDefault(property => property.Name == name && !property.IsExtensionData);

    private JsonDocument? Former()
    {
        try
        {
            return former() is { } text ? JsonDocument.Parse(text) : null;
        }
        catch (JsonException)
        {
            // Malformed JSON counts as no former save; other exceptions from the delegate pass
            // through.
            return null;
        }
    }

    private bool TryRead(JsonElement element, Type type, out object? value, [NotNullWhen(false)] out Exception? error)
    {
        try
        {
            (value, error) = (element.Deserialize(type, options), null);
            return true;
        }
        catch (Exception fault) when (fault is JsonException or InvalidOperationException or NotSupportedException)
        {
            (value, error) = (null, fault);
            // These three exceptions mean that the data does not fit the type; others go up to the
            // caller.
            return false;
        }
    }

    /// <summary>All fields of a record and all entries of a list that fit; the others keep what construction gives, or are left out.</summary>
    private bool TryMend(JsonElement element, Type type, out object? value)
    {
        value = null;
        // Whole first: only a value that fails is taken apart, so intact branches are read in one
        // go.
        if (TryRead(element, type, out value, out _))
            return true;
        var info = options.GetTypeInfo(type);
        if (info.CreateObject == null)
            return false;
        if (info.Kind == JsonTypeInfoKind.Object && element.ValueKind == JsonValueKind.Object)
        {
            value = info.CreateObject();
            foreach (var field in element.EnumerateObject())
            {
                if (Find(info, field.Name) is { Set: { } set } property && TryMend(field.Value, property.PropertyType, out object? part))
                    set(value, part);
            }
            // True even when no field fitted; the caller then gets the object as constructed.
            return true;
        }
        if (info.Kind == JsonTypeInfoKind.Enumerable && element.ValueKind == JsonValueKind.Array && info.CreateObject() is IList { IsFixedSize: false } list && info.ElementType != null)
        {
            // Entries that cannot be mended drop out and later ones move up: in a list of ints,
            // [1, "x", 3] becomes [1, 3].
            foreach (var entry in element.EnumerateArray())
            {
                if (TryMend(entry, info.ElementType, out object? part))
                    list.Add(part);
            }
            value = list;
            return true;
        }
        // Simple values and dictionaries end here and are lost as a whole.
        return false;
    }
}
