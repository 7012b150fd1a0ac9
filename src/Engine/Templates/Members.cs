/*
 * Lists by name what a file may fill in a type and wraps each entry in a setter that works by
 * reflection. The constructor climbs from the type to its bases, collects fields and then
 * properties, and builds a second table that ignores case. Of keeps one instance per type, and
 * Find asks the exact table before the loose one.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Cindertide.Engine;

/// <summary>A field or property that a file can fill.</summary>
/// <param name="Place">For reports: "Class.field".</param>
internal sealed record Member(MemberInfo Source, string Place, Type Type, bool IsPublic, Action<object, object?> Set)
{
    public string Name => Source.Name;
}

/// <summary>The fields and properties of a type by their names in the code, private and inherited ones included.</summary>
internal sealed class Members
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, Members> all = [];

    private readonly Dictionary<string, Member> exact = [];
    private readonly Dictionary<string, Member> loose = new(StringComparer.OrdinalIgnoreCase);

    private Members(Type type)
    {
        // The most derived class comes first and TryAdd keeps the first, so a derived member hides
        // one of the same name below it. Stopping at DataAsset keeps AssetName and AssetPath out
        // of reach of files.
        for (var place = type; place != null && place != typeof(object) && place != typeof(Component) && place != typeof(DataAsset); place = place.BaseType)
        {
            foreach (var field in place.GetFields(Declared))
            {
                // The hidden field behind an auto-property is skipped; the property itself stands
                // for it.
                if (!field.IsDefined(typeof(CompilerGeneratedAttribute)))
                    exact.TryAdd(field.Name, new(field, $"{type.Name}.{field.Name}", field.FieldType, field.IsPublic, field.SetValue));
            }
            foreach (var property in place.GetProperties(Declared))
            {
                if (property.GetIndexParameters().Length == 0 && SetterOf(property) is { } setter)
                    exact.TryAdd(property.Name, new(property, $"{type.Name}.{property.Name}", property.PropertyType, property.GetMethod?.IsPublic ?? false, setter));
            }
        }
        // The climb leaves Component out, so its switch is added by hand. It replaces any member
        // called exactly "enabled".
        if (type.IsSubclassOf(typeof(Component)))
            exact["enabled"] = new(typeof(Component).GetProperty(nameof(Component.Enabled))!, $"{type.Name}.enabled", typeof(bool), true, static (component, value) => ((Component)component).Enabled = (bool)value!);
        // Public members go in first and so win among names that differ only in case: with a
        // private speed and a public Speed, "SPEED" finds the public one.
        foreach (var member in exact.Values.OrderByDescending(member => member.IsPublic))
            loose.TryAdd(member.Name, member);
    }

    public static Members Of(Type type) => all.GetOrAdd(type, static type => new(type));

    public IEnumerable<Member> All => exact.Values;

    /// <summary>The exact name wins; else upper and lower case do not matter.</summary>
    public Member? Find(string name) => exact.GetValueOrDefault(name) ?? loose.GetValueOrDefault(name);

    private static Action<object, object?>? SetterOf(PropertyInfo property)
    {
        if (property.SetMethod != null)
            return property.SetValue;
        // A property without a setter can still be filled through its backing field. A computed
        // one has none and is left out.
        var backing = property.DeclaringType!.GetField($"<{property.Name}>k__BackingField", Declared);
        return backing == null ? null : backing.SetValue;
    }
}
