using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json.Serialization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Whether a table that somebody else has written makes sense: numbers within their limits, dates that are dates, lists that hold something.
/// What holds for a field stands beside it as a <see cref="RuleAttribute"/>, what holds for a whole record in its <see cref="IJudged.Problems"/>.
/// </summary>
public static class TableRules
{
    /// <summary>The most that a number can be where nothing else is said: some of them can still be added up.</summary>
    private const double Usual = 100_000_000;

    private static readonly ConditionalWeakTable<Type, Part[]> partsOf = [];

    private static readonly Dictionary<string, RuleAttribute[]> keys = typeof(FirebaseRemoteConfigKey).GetFields(BindingFlags.Public | BindingFlags.Static)
        .ToDictionary(static field => (string)field.GetRawConstantValue()!, static field => field.GetCustomAttributes<RuleAttribute>().ToArray());

    /// <param name="Begins">The number that stands there when nobody writes one.</param>
    /// <param name="IsNeeded">Whoever reads it counts on it.</param>
    private sealed record Part(FieldInfo Field, string Name, RuleAttribute[] Rules, double Begins, bool IsNeeded);

    /// <summary>Each with the way to its field: "nodeDatas[2].duration is -5, ...".</summary>
    /// <param name="name">The operators' key, if it is the value of one.</param>
    /// <param name="hasAngles">Numbers of which nothing is said can be below 0.</param>
    public static IEnumerable<string> Problems(object? table, string name = "", bool hasAngles = false) =>
        Problems(table, "", keys.GetValueOrDefault(name, []), hasAngles ? double.NegativeInfinity : 0);

    private static IEnumerable<string> Problems(object? value, string way, RuleAttribute[] rules, double begins)
    {
        if (value == null)
            yield break;
        string field = way == "" ? "it" : way;
        foreach (var rule in rules)
        {
            if (rule.Refuse(value) is { } reason)
                yield return $"{field} {reason}";
        }
        if (LimitsAttribute.Number(value) is { } number)
        {
            if (!Array.Exists(rules, static rule => rule is LimitsAttribute) && !(number >= Math.Min(begins, 0) && number <= Usual))
                yield return string.Create(CultureInfo.InvariantCulture, $"{field} is {number}, not from {Math.Min(begins, 0)} to {Usual}");
        }
        else if (value is ItemInfo.ItemID item)
        {
            if (item != ItemInfo.ItemID.none && DOListItem.Instance.GetItemInfo(item) == null)
                yield return $"{field} is {(int)item}, and there is no such item";
        }
        else if (value is IMountInfo.MountType ship)
        {
            if (ship != IMountInfo.MountType.None && DOListShip.Instance.GetMountInfo(ship) == null)
                yield return $"{field} is {(int)ship}, and there is no such ship";
        }
        else if (value is ICharacterController.Element element)
        {
            if (!Enum.IsDefined(element))
                yield return $"{field} is {(int)element}, and there is no such element";
        }
        else if (value is IDictionary pairs)
        {
            foreach (DictionaryEntry pair in pairs)
            {
                foreach (string problem in Problems(pair.Value, $"{way}[{pair.Key}]", rules, begins))
                    yield return problem;
            }
        }
        else if (value is IEnumerable list and not string)
        {
            int place = 0;
            foreach (object? entry in list)
            {
                foreach (string problem in Problems(entry, $"{way}[{place}]", rules, begins))
                    yield return problem;
                place++;
            }
        }
        // Assets that a table only refers to are looked at by themselves.
        else if (IsRecord(value) && (way == "" || value is not DataAsset { AssetPath: not "" }))
        {
            foreach (var part in partsOf.GetValue(value.GetType(), PartsOf))
            {
                object? content = part.Field.GetValue(value);
                // Smaller records leave out what they have no use for.
                if (content == null && part.IsNeeded && way == "")
                    yield return $"{part.Name} is missing";
                foreach (string problem in Problems(content, way == "" ? part.Name : $"{way}.{part.Name}", part.Rules, Math.Min(begins, part.Begins)))
                    yield return problem;
            }
            foreach (string problem in (value as IJudged)?.Problems() ?? [])
                yield return way == "" ? problem : $"{way}: {problem}";
        }
    }

    private static bool IsRecord(object value) => value.GetType() is { IsEnum: false } type && type.Assembly == typeof(TableRules).Assembly && value is not Component and not Delegate;

    private static Part[] PartsOf(Type type)
    {
        object? fresh = null;
        try
        {
            fresh = Activator.CreateInstance(type, nonPublic: true);
        }
        catch (MissingMethodException)
        {
            // Its numbers begin with 0.
        }
        var nullability = new NullabilityInfoContext();
        var parts = new List<Part>();
        for (var place = type; place != null && place != typeof(object) && place != typeof(DataAsset); place = place.BaseType)
        {
            foreach (var field in place.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                // A property's rules stand on the property.
                string name = field.Name is ['<', ..] ? field.Name[1..field.Name.IndexOf('>')] : field.Name;
                MemberInfo said = name == field.Name ? field : place.GetProperty(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic) ?? (MemberInfo)field;
                if (!said.IsDefined(typeof(JsonIgnoreAttribute)) && !typeof(Delegate).IsAssignableFrom(field.FieldType))
                    parts.Add(new(field, name, [.. said.GetCustomAttributes<RuleAttribute>()], fresh != null && field.GetValue(fresh) is { } first ? LimitsAttribute.Number(first) ?? 0 : 0,
                        field.IsPublic && !field.FieldType.IsValueType && nullability.Create(field).ReadState == NullabilityState.NotNull));
            }
        }
        return [.. parts];
    }
}
