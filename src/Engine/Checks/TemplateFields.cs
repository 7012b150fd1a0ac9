using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Cindertide.Engine;

/// <summary>A field of a component, with the templates and scenes that leave it empty and those that do not: "popups/mail.json (Panel/Title)".</summary>
public sealed record TemplateField(FieldInfo Field, List<string> Filled, List<string> Empty);

/// <summary>
/// What templates and scenes have given to the fields of their components. Those that need not be whole are left out: templates that others
/// extend, and pages of the gallery, which show parts without the scene around them.
/// </summary>
public static class TemplateFields
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, FieldInfo[]> fields = [];

    /// <summary>Fields that can be empty; loads what the current world has not loaded yet.</summary>
    public static List<TemplateField> All()
    {
        var assets = World.Current.Get<AssetStore>();
        var all = new Dictionary<FieldInfo, TemplateField>();
        // Which ones are extended is known when all are read.
        var templates = assets.PathsIn(typeof(Template)).Select(path => (Path: path, Root: Assets.Load<Template>(path)?.Prototype)).ToList();
        var scenes = assets.PathsIn(typeof(SceneFile)).Select(path => (Path: path, Root: Assets.Load<SceneFile>(path)?.Objects)).ToList();
        foreach (var (path, root) in templates.Where(template => !assets.ExtendedTemplates.Contains(template.Path)))
            Look(root, $"templates/{path}.json", "", all);
        foreach (var (path, root) in scenes.Where(scene => !scene.Path.StartsWith("gallery/", StringComparison.Ordinal)))
            Look(root, $"scenes/{path}.json", "", all);
        return [.. all.Values];
    }

    /// <summary>The classes of all components that files use, also those of the gallery.</summary>
    public static HashSet<Type> Components()
    {
        var assets = World.Current.Get<AssetStore>();
        var found = new List<Component>();
        foreach (string path in assets.PathsIn(typeof(Template)))
            Assets.Load<Template>(path)?.Prototype.GetAllInChildren(found, includeInactive: true);
        var all = found.Select(component => component.GetType()).ToHashSet();
        foreach (string path in assets.PathsIn(typeof(SceneFile)))
        {
            Assets.Load<SceneFile>(path)?.Objects.GetAllInChildren(found, includeInactive: true);
            all.UnionWith(found.Select(component => component.GetType()));
        }
        return all;
    }

    private static void Look(SceneObject? part, string file, string place, Dictionary<FieldInfo, TemplateField> all)
    {
        foreach (var component in part?.Components ?? [])
        {
            foreach (var field in FieldsOf(component.GetType()))
            {
                if (!all.TryGetValue(field, out var known))
                    all[field] = known = new(field, [], []);
                (field.GetValue(component) == null ? known.Empty : known.Filled).Add(place == "" ? file : $"{file} ({place})");
            }
        }
        foreach (var child in part?.Children ?? [])
            Look(child, file, place == "" ? child.Name : $"{place}/{child.Name}", all);
    }

    /// <summary>Those that can be empty, with those of the classes that it derives from.</summary>
    internal static FieldInfo[] FieldsOf(Type type)
    {
        if (type == typeof(Component))
            return [];
        return fields.GetOrAdd(type, static type =>
        {
            var own = type.GetFields(Declared).Where(field => !field.FieldType.IsValueType && !field.IsDefined(typeof(CompilerGeneratedAttribute)));
            return [.. own, .. FieldsOf(type.BaseType!)];
        });
    }
}
