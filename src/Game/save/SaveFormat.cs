using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// How saved records become text: every field under its own name, private and inherited ones included, except those
/// marked <see cref="NotSavedAttribute"/> and those that refer to design data, scene objects or code. Enums are numbers,
/// dates "MM/dd/yyyy HH:mm:ss". Names without a field are skipped; one that is missing or null keeps what construction
/// gives, so that a record is as complete after loading as after its construction.
/// </summary>
public static class SaveFormat
{
    private static readonly JsonSerializerOptions options = Options(TakeFields);

    /// <summary>Reads the same, and writes back also what it did not know.</summary>
    private static readonly JsonSerializerOptions keepingOptions = Options(TakeFields, TakeStrangers);

    /// <summary>What the records held that this version has no field for.</summary>
    private static readonly ConditionalWeakTable<object, Dictionary<string, JsonElement>> strangers = [];

    /// <param name="keepsStrangers">For the save of a newer version: fields that this one does not know go back to where they were.</param>
    public static byte[] Write<T>(T record, bool keepsStrangers = false) => JsonSerializer.SerializeToUtf8Bytes(record, keepsStrangers ? keepingOptions : options);

    /// <summary>
    /// Looks at the fields of a record and of all that it can hold. Without that the first text that is read, and the first one
    /// that is written, take many frames. Any thread may do it meanwhile.
    /// </summary>
    public static void Learn<T>()
    {
        Learn(typeof(T), keepingOptions);
        Learn(typeof(T), options);
    }

    /// <summary>Throws a <see cref="JsonException"/> for a text that is damaged or does not fit.</summary>
    public static T? Read<T>(ReadOnlySpan<byte> text) => JsonSerializer.Deserialize<T>(text, keepingOptions);

    /// <summary>
    /// For texts that must not be lost for a single value. A section that does not fit comes from the former text; if it has none either,
    /// all is taken that does fit. Throws for what is no record at all.
    /// </summary>
    /// <param name="lost">Is told the name of each section that did not fit, and why.</param>
    public static T ReadWhatFits<T>(byte[] text, Func<byte[]?> former, Action<string, Exception> lost) where T : class
    {
        try
        {
            return Read<T>(text) ?? throw new JsonException("The text holds nothing");
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or NotSupportedException)
        {
            using var json = JsonDocument.Parse(text);
            if (json.RootElement.ValueKind != JsonValueKind.Object)
                throw;
            return new PartialReader(keepingOptions, former, lost).Read<T>(json.RootElement);
        }
    }

    /// <summary>A field that the record had in an earlier version; null when its text had none, or nothing in it. It is given once.</summary>
    public static JsonElement? TakeFormer(object record, string field) =>
        strangers.TryGetValue(record, out var fields) && fields.Remove(field, out var value) && value.ValueKind != JsonValueKind.Null ? value : null;

    /// <summary>
    /// The names that saves know things by: each field of the records that one of this kind can hold, and each value of their enums
    /// with its number.
    /// </summary>
    public static IEnumerable<string> NamesIn(Type record)
    {
        foreach (var info in TypesIn(record, options))
        {
            string name = info.Type.ToString().Replace($"{typeof(SaveFormat).Namespace}.", "").Replace('+', '.');
            if (info.Type.IsEnum)
            {
                foreach (string value in Enum.GetNames(info.Type))
                    yield return $"{name}.{value} = {Convert.ToInt64(Enum.Parse(info.Type, value), CultureInfo.InvariantCulture)}";
            }
            foreach (var field in info.Properties)
                yield return $"{name}.{field.Name}";
        }
    }

    private static void Learn(Type record, JsonSerializerOptions format)
    {
        foreach (var info in TypesIn(record, format))
        {
            // To write one without any content is the quickest way through its fields; its constructor may need a world.
            if (info.Kind != JsonTypeInfoKind.None && !info.Type.IsArray && !info.Type.IsAbstract || info.Type.IsEnum)
                JsonSerializer.SerializeToUtf8Bytes(RuntimeHelpers.GetUninitializedObject(info.Type), info);
        }
    }

    /// <summary>The record's own, and all that it can hold.</summary>
    private static IEnumerable<JsonTypeInfo> TypesIn(Type record, JsonSerializerOptions format)
    {
        var known = new HashSet<Type>();
        var waiting = new Stack<Type>([record]);
        while (waiting.TryPop(out var type))
        {
            if (!known.Add(type))
                continue;
            var info = format.GetTypeInfo(type);
            yield return info;
            foreach (var part in info.Properties.Select(property => property.PropertyType).Append(info.ElementType).Append(info.KeyType))
            {
                if (part != null)
                    waiting.Push(part);
            }
        }
    }

    private static JsonSerializerOptions Options(params Action<JsonTypeInfo>[] fields)
    {
        var resolver = new DefaultJsonTypeInfoResolver();
        foreach (var modifier in fields)
            resolver.Modifiers.Add(modifier);
        return new()
        {
            IncludeFields = true,
            NumberHandling = JsonNumberHandling.AllowReadingFromString,
            Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
            Converters = { new DateText(), new FiniteFloat(), new FiniteDouble() },
            TypeInfoResolver = resolver,
        };
    }

    private static void TakeStrangers(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object || type.Type.IsValueType)
            return;
        var rest = type.CreateJsonPropertyInfo(typeof(Dictionary<string, JsonElement>), "(unknown)");
        rest.IsExtensionData = true;
        rest.Get = record => strangers.TryGetValue(record, out var fields) ? fields : null;
        rest.Set = (record, fields) => strangers.AddOrUpdate(record, ((Dictionary<string, JsonElement>?)fields)!);
        type.Properties.Add(rest);
    }

    private static void TakeFields(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object)
            return;
        // The serializer has found the public fields already, with faster access than can be given here.
        var publicFields = type.Properties.Where(property => property.AttributeProvider is FieldInfo field && IsSaved(field)).ToList();
        type.Properties.Clear();
        foreach (var property in publicFields)
            type.Properties.Add(property);
        for (var place = type.Type; place != null && place != typeof(object); place = place.BaseType)
        {
            foreach (var field in place.GetFields(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (!IsSaved(field) || type.Properties.Any(property => property.Name == field.Name))
                    continue;
                var property = type.CreateJsonPropertyInfo(field.FieldType, field.Name);
                property.Get = field.GetValue;
                property.Set = field.SetValue;
                type.Properties.Add(property);
            }
        }
        KeepWhatIsPresent(type);
    }

    /// <summary>What a text leaves empty stays as construction made it.</summary>
    internal static void KeepWhatIsPresent(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object)
            return;
        foreach (var property in type.Properties)
        {
            if (!property.PropertyType.IsValueType && property.Set is { } set)
                property.Set = (record, value) => SetPresent(set, record, value);
        }
    }

    /// <summary>Records that are missing from a list leave no gap; missing texts do.</summary>
    internal static void DropMissing(object? value)
    {
        if (value is not IList { IsFixedSize: false } list || value is List<string>)
            return;
        for (int i = list.Count - 1; i >= 0; i--)
        {
            if (list[i] == null)
                list.RemoveAt(i);
        }
    }

    private static void SetPresent(Action<object, object> set, object record, object? value)
    {
        if (value == null)
            return;
        DropMissing(value);
        set(record, value);
    }

    internal static bool IsSaved(FieldInfo field) =>
        !field.IsDefined(typeof(NotSavedAttribute)) && !field.IsDefined(typeof(CompilerGeneratedAttribute)) && !field.IsInitOnly
        && !IsDesignOrCode(field.FieldType) && !field.FieldType.GetGenericArguments().Any(IsDesignOrCode);

    private static bool IsDesignOrCode(Type type) =>
        typeof(Delegate).IsAssignableFrom(type) || typeof(DataAsset).IsAssignableFrom(type) || typeof(Component).IsAssignableFrom(type)
        || type == typeof(SceneObject) || type == typeof(Picture) || type == typeof(Template) || type == typeof(Random);

    /// <summary>Without fractions of a second and without a zone.</summary>
    private sealed class DateText : JsonConverter<DateTime>
    {
        private const string Form = "MM/dd/yyyy HH:mm:ss";

        public override DateTime Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            DateTime.TryParseExact(reader.GetString(), Form, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
                ? date
                : throw new JsonException("Not a date");

        public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options)
        {
            Span<char> text = stackalloc char[Form.Length];
            value.TryFormat(text, out _, Form, CultureInfo.InvariantCulture);
            writer.WriteStringValue(text);
        }
    }

    // One number gone wrong must not keep everything else from being saved.
    private sealed class FiniteFloat : JsonConverter<float>
    {
        public override float Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetSingle();

        public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options) =>
            writer.WriteNumberValue(float.IsNaN(value) ? 0 : Math.Clamp(value, float.MinValue, float.MaxValue));
    }

    private sealed class FiniteDouble : JsonConverter<double>
    {
        public override double Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetDouble();

        public override void Write(Utf8JsonWriter writer, double value, JsonSerializerOptions options) =>
            writer.WriteNumberValue(double.IsNaN(value) ? 0 : Math.Clamp(value, double.MinValue, double.MaxValue));
    }
}
