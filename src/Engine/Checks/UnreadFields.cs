using System.Reflection;

namespace Cindertide.Engine;

/// <summary>
/// What authors can set and what changes nothing, since no code reads it. Where a file fills a field already, a method that nothing calls is no reader.
/// </summary>
public static class UnreadFields
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <param name="filled">What files have filled, with the first place of each.</param>
    /// <param name="tables">Types that are filled in another way, by operators for one.</param>
    /// <param name="isNamed">Whether files read the field, by its name.</param>
    public static List<string> Run(IReadOnlyDictionary<MemberInfo, string> filled, IEnumerable<Type> tables, ProgramCode code, Predicate<FieldInfo>? isNamed = null)
    {
        var known = new HashSet<MemberInfo>();
        var problems = new List<string>();
        foreach (var (member, place) in filled)
        {
            if (FieldOf(member) is { } field && !code.IsRead(field) && known.Add(field))
                problems.Add($"{place}: {field.DeclaringType!.Name}.{member.Name} changes nothing, as no code reads it");
        }
        foreach (var type in filled.Keys.Select(member => member.DeclaringType!).Concat(WithParts(tables)).Distinct())
        {
            foreach (var member in type.GetMembers(Declared))
            {
                if (CanBeSet(member) && FieldOf(member) is { } field && !code.IsReadAnywhere(field) && isNamed?.Invoke(field) != true && known.Add(field))
                    problems.Add($"{type.Name}.{member.Name} can be set and changes nothing, as no code reads it");
            }
        }
        return problems;
    }

    /// <summary>
    /// What code asks templates for and what none of them names, such as an effect: the code does nothing then. Numbers and switches have a usual value,
    /// and whoever listens may come later.
    /// </summary>
    /// <param name="filled">What files have filled.</param>
    /// <param name="asks">Whose classes are looked at: others may offer more than is used.</param>
    public static List<string> Unfilled(IReadOnlyDictionary<MemberInfo, string> filled, ProgramCode code, Assembly asks) =>
    [
        .. from field in TemplateFields.Components().SelectMany(TemplateFields.FieldsOf).Distinct()
           where field.DeclaringType!.Assembly == asks && !typeof(Delegate).IsAssignableFrom(field.FieldType) && !filled.ContainsKey(field) && code.IsRead(field) && !code.IsWritten(field)
           select $"{field.DeclaringType!.Name}.{field.Name} is asked for, but no template names one and no code sets it",
    ];

    /// <summary>Of the operators' keys those that nothing asks for. "Offer{0}" in code asks for "Offer".</summary>
    /// <param name="keys">Holds them as constants.</param>
    /// <param name="texts">What files name.</param>
    public static IEnumerable<string> Keys(Type keys, ProgramCode code, IReadOnlySet<string> texts) =>
        from constant in keys.GetFields(BindingFlags.Public | BindingFlags.Static)
        let key = (string)constant.GetRawConstantValue()!
        where !code.Texts.Contains(key) && !texts.Contains(key) && !code.Texts.Any(text => text.StartsWith(key + "{", StringComparison.Ordinal))
        select $"operators can set \"{key}\" and it changes nothing, as no code reads it";

    /// <summary>With the types of their fields, all the way down.</summary>
    private static HashSet<Type> WithParts(IEnumerable<Type> tables)
    {
        var all = new HashSet<Type>();
        var own = TypeNames.OwnAssemblies().ToHashSet();
        var waiting = new Stack<Type>(tables);
        while (waiting.TryPop(out var type))
        {
            foreach (var part in type.IsArray ? [type.GetElementType()!] : type.GetGenericArguments())
                waiting.Push(part);
            if (type.IsEnum || type.IsGenericParameter || typeof(Component).IsAssignableFrom(type) || !own.Contains(type.Assembly) || !all.Add(type))
                continue;
            if (type.BaseType != null)
                waiting.Push(type.BaseType);
            foreach (var field in type.GetFields(Declared))
                waiting.Push(field.FieldType);
        }
        return all;
    }

    private static bool CanBeSet(MemberInfo member) => member switch
    {
        FieldInfo field => field.IsPublic && !field.IsInitOnly && !field.IsDefined(typeof(NotCopiedAttribute)),
        PropertyInfo property => property.SetMethod is { IsPublic: true },
        _ => false,
    };

    /// <summary>The field itself, or what a property without code of its own keeps.</summary>
    private static FieldInfo? FieldOf(MemberInfo member) =>
        member as FieldInfo ?? (member is PropertyInfo ? member.DeclaringType!.GetField($"<{member.Name}>k__BackingField", Declared) : null);
}
