using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Cindertide.Engine;

/// <summary>Where "#..." looks: first below the object whose component is filled, then in the whole tree.</summary>
internal readonly record struct BindScope(SceneObject Own, SceneObject Root);

/// <summary>
/// Turns what files say into the values of fields. Every mistake becomes one error line with file, line and field; the
/// field keeps the value that its class gave it.
/// </summary>
internal sealed class Binder(AssetStore assets)
{
    /// <summary>Chooses a class derived from the declared one. No field can bear this name.</summary>
    private const string ClassField = "class";

    /// <summary>Names a data asset whose fields hold where this one says nothing else.</summary>
    private const string ParentField = "extends";

    // What a type offers is looked up once.
    private static readonly ConcurrentDictionary<Type, Type?> collectionItems = [];
    private static readonly ConcurrentDictionary<Type, MethodInfo?> parsers = [];
    private static readonly ConcurrentDictionary<(Type, int), ConstructorInfo?> constructors = [];

    public void Fill(object target, DataNode node, BindScope? scope)
    {
        var type = target.GetType();
        var members = Members.Of(type);
        foreach (var (name, value) in node.Fields)
        {
            var member = members.Find(name);
            if (member == null)
            {
                if (name is not (ClassField or ParentField))
                    Report(value, $"{type.Name} has no field \"{name}\"");
                continue;
            }
            if (!TryRead(member.Type, value, scope, member.Place, out object? read))
                continue;
            if (assets.TextRead != null && read is string text)
                assets.TextRead(value, text, member.Name.EndsWith("term", StringComparison.OrdinalIgnoreCase));
            assets.MemberFilled?.Invoke(member.Source, value);
            try
            {
                member.Set(target, read);
            }
            catch (Exception error)
            {
                Report(value, $"{member.Place} refuses {value}: {(error.InnerException ?? error).Message}");
            }
        }
    }

    /// <summary>An empty instance; "class" in the file chooses a class derived from the declared one.</summary>
    public object? Make(Type declared, DataNode node)
    {
        var type = TypeOf(declared, node);
        return type == null ? null : Construct(type, node);
    }

    public object? Construct(Type type, DataNode node)
    {
        try
        {
            return Activator.CreateInstance(type, nonPublic: true);
        }
        catch (Exception error)
        {
            Report(node, $"a {type.Name} cannot be made: {(error.InnerException ?? error).Message}");
            return null;
        }
    }

    public void Report(DataNode node, string problem) => assets.World.Log.Error($"{node.Place}: {problem}");

    /// <summary>False, with an error line, when the file says something that the type cannot be.</summary>
    public bool TryRead(Type type, DataNode node, BindScope? scope, string where, out object? value)
    {
        value = null;
        type = Nullable.GetUnderlyingType(type) is { } inner && node.Kind != DataKind.Nothing ? inner : type;
        if (node.Kind == DataKind.Nothing)
            return !type.IsValueType || Nullable.GetUnderlyingType(type) != null || Refuse(type, node, where);
        if (TryReadPlain(type, node, out value))
            return true;
        if (type.IsEnum)
            return TryReadEnum(type, node, out value) || Refuse(type, node, where);
        if (node.Kind == DataKind.Text)
            return TryReadText(type, node, scope, where, out value);
        if (CollectionItem(type) is { } item)
            return node.Kind == DataKind.List ? TryReadList(type, item, node, scope, where, out value) : Refuse(type, node, where);
        if (typeof(IDictionary).IsAssignableFrom(type) && type.IsGenericType)
        {
            value = node.Kind == DataKind.Fields ? ReadDictionary(type, node, scope, where) : null;
            return value != null || Refuse(type, node, where);
        }
        return node.Kind == DataKind.Fields ? TryReadRecord(type, node, scope, where, out value) : TryReadParts(type, node, scope, where, out value);
    }

    private bool Refuse(Type type, DataNode node, string where)
    {
        Report(node, $"{where}: {node} is no {NameOf(type)}");
        return false;
    }

    private static string NameOf(Type type) => type.IsGenericType
        ? $"{type.Name[..type.Name.IndexOf('`')]}<{string.Join(", ", type.GetGenericArguments().Select(NameOf))}>"
        : type == typeof(bool) ? "flag"
        : type.IsPrimitive ? "number"
        // "Type" alone says nothing.
        : type.DeclaringType is { } owner ? $"{owner.Name}.{type.Name}"
        : type.Name;

    private static bool TryReadPlain(Type type, DataNode node, out object? value)
    {
        value = null;
        if (type == typeof(Vector2) && node.Items is [{ Kind: DataKind.Number } x, { Kind: DataKind.Number } y])
            value = new Vector2(float.Parse(x.Text, CultureInfo.InvariantCulture), float.Parse(y.Text, CultureInfo.InvariantCulture));
        else if (type == typeof(string))
            value = node.Kind is DataKind.Text or DataKind.Number ? node.Text : null;
        else if (type == typeof(bool))
            value = node.Kind == DataKind.Flag ? node.Text == "true" : null;
        else if (type == typeof(object))
            value = node.Kind switch
            {
                DataKind.Text => node.Text,
                DataKind.Flag => node.Text == "true",
                DataKind.Number => int.TryParse(node.Text, CultureInfo.InvariantCulture, out int whole) ? whole : float.Parse(node.Text, CultureInfo.InvariantCulture),
                _ => null,
            };
        else if (type.IsPrimitive && !type.IsEnum && node.Kind == DataKind.Number)
        {
            try
            {
                // Whole numbers may be written as 3.0 or 1e6.
                value = type == typeof(float) || type == typeof(double)
                    ? Convert.ChangeType(double.Parse(node.Text, CultureInfo.InvariantCulture), type, CultureInfo.InvariantCulture)
                    : decimal.Parse(node.Text, NumberStyles.Float, CultureInfo.InvariantCulture) is var number && number == decimal.Truncate(number)
                        ? Convert.ChangeType(number, type, CultureInfo.InvariantCulture)
                        : null;
            }
            catch (Exception error) when (error is OverflowException or InvalidCastException)
            {
            }
        }
        return value != null;
    }

    private bool TryReadEnum(Type type, DataNode node, out object? value)
    {
        value = null;
        if (node.Kind == DataKind.List)
        {
            long flags = 0;
            foreach (var item in node.Items)
            {
                if (!TryReadEnum(type, item, out object? flag))
                    return false;
                flags |= Convert.ToInt64(flag, CultureInfo.InvariantCulture);
            }
            value = Enum.ToObject(type, flags);
            return true;
        }
        return node.Kind is DataKind.Text or DataKind.Number && assets.TryReadName(type, node.Text, out value);
    }

    private bool TryReadText(Type type, DataNode node, BindScope? scope, string where, out object? value)
    {
        string text = node.Text;
        value = null;
        if (typeof(Delegate).IsAssignableFrom(type))
            return References.TryBindOperation(this, type, node, scope, where, out value);
        bool isObject = type == typeof(SceneObject);
        bool isComponent = typeof(Component).IsAssignableFrom(type) || type.IsInterface && text.StartsWith('#');
        if (text.StartsWith('#') && (isObject || isComponent))
            return References.TryFind(this, type, node, scope, where, out value);
        if (isObject || isComponent)
        {
            // A component field may name a template: it then holds that component of the original.
            if (text == "" || assets.Load(typeof(Template), text) is not Template template)
                return text == "" || Refuse(type, node, where);
            value = isObject ? template.Prototype : template.Prototype.Components.FirstOrDefault(type.IsInstanceOfType);
            return value != null || Refuse(type, node, where);
        }
        if (type == typeof(Picture) || AssetStore.FolderOf(type) != null)
        {
            value = assets.Refer(type, text);
            if (text != "" && (value == null || type == typeof(Picture) && !assets.Exists(type, text.Split('@')[0])))
                Report(node, $"{where}: \"{text}\" is missing");
            return value != null || text == "";
        }
        if (parsers.GetOrAdd(type, FindParser) is { } parse)
            return TryParse(parse, parse.GetParameters().Length == 1 ? [text] : [text, CultureInfo.InvariantCulture], type, node, where, out value);
        return Refuse(type, node, where);
    }

    private static MethodInfo? FindParser(Type type) =>
        type.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string)]) is { } parse && type.IsAssignableFrom(parse.ReturnType)
            ? parse
            : type.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string), typeof(IFormatProvider)]);

    private bool TryParse(MethodInfo parse, object[] arguments, Type type, DataNode node, string where, out object? value)
    {
        try
        {
            value = parse.Invoke(null, arguments);
            return true;
        }
        catch (TargetInvocationException)
        {
            value = null;
            return Refuse(type, node, where);
        }
    }

    private static Type? CollectionItem(Type type) => collectionItems.GetOrAdd(type, FindCollectionItem);

    private static Type? FindCollectionItem(Type type)
    {
        if (type.IsArray)
            return type.GetElementType();
        if (!type.IsGenericType || type.GetGenericArguments().Length != 1)
            return null;
        var item = type.GetGenericArguments()[0];
        return type.IsInterface && type.IsAssignableFrom(typeof(List<>).MakeGenericType(item)) || typeof(ICollection<>).MakeGenericType(item).IsAssignableFrom(type) ? item : null;
    }

    private bool TryReadList(Type type, Type itemType, DataNode node, BindScope? scope, string where, out object? value)
    {
        var items = Array.CreateInstance(itemType, node.Items.Count);
        bool whole = true;
        for (int i = 0; i < items.Length; i++)
        {
            if (TryRead(itemType, node.Items[i], scope, $"{where}[{i}]", out object? item))
                items.SetValue(item, i);
            else
                whole = false;
        }
        value = type.IsArray ? items : Activator.CreateInstance(type.IsInterface ? typeof(List<>).MakeGenericType(itemType) : type, items);
        return whole;
    }

    /// <summary>Entries that make no sense are reported and left out: one slip in a table must not cost the others.</summary>
    private IDictionary ReadDictionary(Type type, DataNode node, BindScope? scope, string where)
    {
        var types = type.GetGenericArguments();
        var dictionary = (IDictionary)Activator.CreateInstance(type)!;
        foreach (var (name, item) in node.Fields)
        {
            if (!TryReadKey(types[0], name, out object? key))
                Report(item, $"{where}: \"{name}\" is no {NameOf(types[0])}");
            else if (TryRead(types[1], item, scope, $"{where}[{name}]", out object? read))
                dictionary[key!] = read;
        }
        return dictionary;
    }

    private bool TryReadKey(Type type, string text, out object? key)
    {
        key = text;
        if (type == typeof(string))
            return true;
        if (type.IsEnum)
            return assets.TryReadName(type, text, out key);
        key = long.TryParse(text, CultureInfo.InvariantCulture, out long number) ? Convert.ChangeType(number, type, CultureInfo.InvariantCulture) : null;
        return key != null;
    }

    private Type? TypeOf(Type declared, DataNode node)
    {
        if (node[ClassField] is { Kind: DataKind.Text } name)
        {
            var chosen = TypeNames.Find(name.Text, declared, out string? problem);
            if (chosen == null)
                Report(name, problem!);
            return chosen;
        }
        if (!declared.IsAbstract)
            return declared;
        Report(node, $"\"class\" must say which {declared.Name} this is");
        return null;
    }

    private bool TryReadRecord(Type declared, DataNode node, BindScope? scope, string where, out object? value)
    {
        value = null;
        var type = TypeOf(declared, node);
        if (type == null)
            return false;
        const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        if (type.IsValueType || type.GetConstructor(Any, []) != null)
        {
            value = Construct(type, node);
            if (value != null)
                Fill(value, node, scope);
            return value != null;
        }
        // A record with a primary constructor: its parameters carry the names of the fields.
        var constructor = type.GetConstructors().MaxBy(candidate => candidate.GetParameters().Length);
        if (constructor == null)
            return Refuse(type, node, where);
        var arguments = constructor.GetParameters().Select(parameter =>
        {
            var field = node.Fields.FirstOrDefault(field => string.Equals(field.Key, parameter.Name, StringComparison.OrdinalIgnoreCase));
            if (field.Value != null && TryRead(parameter.ParameterType, field.Value, scope, $"{where}.{parameter.Name}", out object? read))
                return read;
            return parameter.HasDefaultValue ? parameter.DefaultValue : parameter.ParameterType.IsValueType ? Activator.CreateInstance(parameter.ParameterType) : null;
        });
        value = constructor.Invoke([.. arguments]);
        var names = constructor.GetParameters().Select(parameter => parameter.Name!).ToHashSet(StringComparer.OrdinalIgnoreCase);
        Fill(value, node.With([.. node.Fields.Where(field => !names.Contains(field.Key))]), scope);
        return true;
    }

    /// <summary>[1, 2] for a vector, a range or any other small value: the arguments of a constructor. One number stands for itself.</summary>
    private bool TryReadParts(Type type, DataNode node, BindScope? scope, string where, out object? value)
    {
        value = null;
        IReadOnlyList<DataNode> parts = node.Kind == DataKind.List ? node.Items : [node];
        if (constructors.GetOrAdd((type, parts.Count), FindConstructor) is not { } constructor)
            return Refuse(type, node, where);
        object?[] arguments = new object?[parts.Count];
        var parameters = constructor.GetParameters();
        for (int i = 0; i < arguments.Length; i++)
        {
            if (!TryRead(parameters[i].ParameterType, parts[i], scope, where, out arguments[i]))
                return false;
        }
        value = constructor.Invoke(arguments);
        return true;
    }

    private static ConstructorInfo? FindConstructor((Type Type, int Parts) wanted) => wanted.Type.GetConstructors().FirstOrDefault(candidate =>
        candidate.GetParameters() is var parameters && parameters.Length == wanted.Parts && Array.TrueForAll(parameters, parameter => !parameter.ParameterType.IsByRefLike));
}
