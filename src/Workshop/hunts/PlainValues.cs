using System.Numerics;
using System.Reflection;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>What things are at a moment: where their parts lie, and the plain values of what they do. Two that should be alike are compared by it.</summary>
/// <param name="counts">Nothing else is looked at, and of these only what others see.</param>
internal sealed class PlainValues(Predicate<Component>? counts = null) : Dictionary<(string Part, string Value), object?>
{
    private const int Deepest = 3;

    private static readonly Dictionary<Type, (string Name, FieldInfo Field, bool IsPublic)[]> known = [];

    private readonly HashSet<object> seen = new(ReferenceEqualityComparer.Instance);

    /// <summary>With all its parts that are on. What a pool has sent there is a thing of its own.</summary>
    public void Add(string name, SceneObject thing) => Add(name, thing, thing.IsSpawned);

    /// <summary>"Squad/Hull tag is Player, not Enemy".</summary>
    public IEnumerable<string> Against(PlainValues others)
    {
        foreach (var (key, value) in this)
        {
            if (others.TryGetValue(key, out object? other) && !Equals(value, other))
                yield return $"{key.Part} {key.Value} is {value}, not {other}";
        }
        foreach (string part in PartsWithout(others))
            yield return $"{part} is there";
        foreach (string part in others.PartsWithout(this))
            yield return $"{part} is missing";
    }

    private IEnumerable<string> PartsWithout(PlainValues others) => Keys.Where(key => key.Value == "tag" && !others.ContainsKey(key)).Select(static key => key.Part);

    /// <param name="isPooled">The records of its last life are still there until somebody writes them.</param>
    private void Add(string name, SceneObject thing, bool isPooled)
    {
        if (counts == null)
            this[(name, "place")] = thing.LocalPosition;
        this[(name, "size")] = thing.LocalScale;
        this[(name, "layer")] = thing.Layer;
        this[(name, "tag")] = thing.Tag;
        foreach (var component in thing.Components)
        {
            if (counts?.Invoke(component) == false)
                continue;
            this[(name, component.GetType().Name)] = component.Enabled;
            AddFields(name, component, isPooled ? Deepest : 0);
        }
        foreach (var same in thing.Children.Where(static part => part is { Active: true, IsSpawned: false }).GroupBy(static part => part.Name))
        {
            int count = 0;
            foreach (var part in same)
                Add($"{name}/{same.Key}{(count++ > 0 ? $" {count}" : "")}", part, isPooled);
        }
    }

    private void AddFields(string name, object owner, int depth)
    {
        if (!seen.Add(owner))
            return;
        foreach (var (what, field, isPublic) in FieldsOf(owner.GetType()))
        {
            if (counts != null && !isPublic)
                continue;
            object? value = field.GetValue(owner);
            if (IsPlain(field.FieldType))
                this[(name, what)] = value;
            else if (depth < Deepest && value != null)
                AddFields(name, value, depth + 1);
        }
    }

    /// <summary>What the engine keeps for itself, lists and callbacks are nobody's business, nor is how often an object has come from its pool.</summary>
    private static (string Name, FieldInfo Field, bool IsPublic)[] FieldsOf(Type type)
    {
        if (known.TryGetValue(type, out var fields))
            return fields;
        List<FieldInfo> all = [];
        for (var place = type; place != null && place != typeof(Component) && place != typeof(object); place = place.BaseType)
            all.AddRange(place.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly));
        return known[type] = [.. all.Where(static field => IsPlain(field.FieldType) ? (field.IsPublic || IsOfGame(field.DeclaringType!)) && !CountsLives(field) : IsRecord(field.FieldType))
            .Select(field => ($"{type.Name}.{NameOf(field)}", field, field.IsPublic || field.Name[0] == '<'))];
    }

    /// <summary>A property's own field goes by its name.</summary>
    private static string NameOf(FieldInfo field) => field.Name[0] == '<' ? field.Name[1..field.Name.IndexOf('>')] : field.Name;

    private static bool CountsLives(FieldInfo field) => field.FieldType == typeof(int) && field.Name.StartsWith("life", StringComparison.Ordinal);

    private static bool IsPlain(Type type) => type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(Vector2) || type == typeof(Color);

    private static bool IsRecord(Type type) => IsOfGame(type) && type.IsClass
        && !type.IsSubclassOf(typeof(Component)) && !type.IsSubclassOf(typeof(Delegate)) && !type.IsSubclassOf(typeof(DataAsset)) && type != typeof(DataManager);

    private static bool IsOfGame(Type type) => type.Assembly == typeof(GamePlayManager).Assembly;
}
