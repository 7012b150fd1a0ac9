/*
 * Turns the nodes of template and scene files into trees of objects in three stages. First the
 * text is made whole: Extend follows "extends" and merges nodes, before any object exists. Then
 * Build makes the objects and attaches components whose fields are still to be filled, noting each
 * in a list. Last, Fill goes through that list, when references can find every object of the tree.
 * A template's node comes whole from WholeOf and goes to Read or, in steps, to Reading; ReadScene
 * does its own extending.
 */
using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// Builds trees of objects from what files say. "extends" takes over another template and changes it by name: fields of
/// components, children, and anything else that is written again; null for a component or a child's "remove" takes it out.
/// </summary>
internal sealed class TemplateReader(AssetStore assets, Binder binder)
{
    /// <summary>
    /// A new field has to be added here and read in Build, or it is reported as unknown. "extends"
    /// and "remove" are listed because merged nodes still carry them.
    /// </summary>
    private static readonly string[] objectFields =
        ["extends", "name", "tag", "layer", "active", "at", "depth", "rotation", "scale", "components", "children", "remove"];

    /// <summary>
    /// Filled by Attach in the order of the tree, an object's own components before those of its
    /// children.
    /// </summary>
    private readonly List<(Component Component, DataNode Fields, SceneObject Root)> unfilled = [];

    public void Read(Template template, DataNode whole)
    {
        // Set before filling, so that a reference leading back to this template finds its
        // prototype instead of reading the file again.
        template.Prototype = Build(whole, template.Name, null, null);
        Fill();
    }

    /// <summary>Builds the tree, then fills one component in each step. It is whole after the last one.</summary>
    public IEnumerable<Action> Reading(string path, DataNode whole, Action<SceneObject> done)
    {
        // Each step has to run before the next is asked for: the list of components is empty until
        // the first has built the tree.
        SceneObject? prototype = null;
        yield return () => prototype = Build(whole, LastOf(path), null, null);
        foreach (var part in unfilled)
            yield return () => Fill(part);
        if (prototype != null)
            yield return () => done(prototype);
    }

    /// <summary>What a template says together with those it extends; null when there is none, or when a source made it without words.</summary>
    public DataNode? WholeOf(string path, List<string> chain, out object? made)
    {
        // Stays null when the answer comes from the cache, which holds nodes only.
        made = null;
        if (assets.WholeTemplates.TryGetValue(path, out var whole))
            return whole;
        if (assets.Read(typeof(Template), path, out made) is not { } node)
            return null;
        // The chain is copied, so templates extended side by side don't see each other; only those
        // on the way down to this one count as a circle.
        return assets.WholeTemplates[path] = Extend(node, [.. chain, path]);
    }

    /// <summary>A scene file is a list of objects. They come below one that is never part of the scene; references reach all of them.</summary>
    public SceneObject ReadScene(string name, DataNode node)
    {
        var holder = new SceneObject(name, assets.World);
        if (node.Kind != DataKind.List)
            binder.Report(node, "a scene is a list of objects");
        // The holder is passed as root too, so a reference in one item can reach another item. The
        // chain starts empty because a scene has no template path of its own.
        foreach (var item in node.Items)
            Build(Extend(item, []), NameOf(item), holder, holder);
        Fill();
        return holder;
    }

    private static string LastOf(string path) => path[(path.LastIndexOf('/') + 1)..];

    /// <summary>
    /// Without a "name", a child that extends "battle/monsters/monster02" is called "monster02".
    /// Merging finds children by this name, so siblings need different ones to stay apart.
    /// </summary>
    private static string NameOf(DataNode node) => node["name"]?.Text ?? LastOf(node["extends"]?.Text ?? "Object");

    private DataNode Extend(DataNode node, List<string> chain)
    {
        var fields = new List<KeyValuePair<string, DataNode>>();
        // Children are made whole first, with the same chain: a template whose child extends that
        // template is reported as a circle as well.
        foreach (var (name, value) in node.Fields)
            fields.Add(new(name, name == "children" && value.Kind == DataKind.List ? value.With([.. value.Items.Select(child => Extend(child, chain))]) : value));
        var whole = node.With(fields);
        if (node["extends"] is not { Kind: DataKind.Text, Text: not "" } parent)
            return whole;
        if (chain.Contains(parent.Text))
        {
            binder.Report(parent, $"\"{parent.Text}\" extends itself");
            return whole;
        }
        if (WholeOf(parent.Text, chain, out _) is not { } parentNode)
        {
            binder.Report(parent, $"there is no template \"{parent.Text}\" to extend");
            return whole;
        }
        assets.ExtendedTemplates.Add(parent.Text);
        return Merge(parentNode, whole);
    }

    /// <summary>
    /// Works on a new list, since the parent's node is cached and serves other templates too.
    /// Fields keep the parent's order, and new ones follow.
    /// </summary>
    private static DataNode Merge(DataNode parent, DataNode node)
    {
        var fields = new List<KeyValuePair<string, DataNode>>(parent.Fields);
        foreach (var (name, value) in node.Fields)
        {
            int index = fields.FindIndex(field => field.Key == name);
            if (index < 0)
                fields.Add(new(name, value));
            else
                fields[index] = new(name, name switch
                {
                    "components" => MergeComponents(fields[index].Value, value),
                    "children" => MergeChildren(fields[index].Value, value),
                    _ => value,
                });
        }
        return node.With(fields);
    }

    /// <summary>
    /// Matches by the whole key, label included. If the parent gives a component speed 2 and size 1
    /// and the node says speed 3, the result has size 1 and speed 3.
    /// </summary>
    private static DataNode MergeComponents(DataNode parent, DataNode node)
    {
        var components = new List<KeyValuePair<string, DataNode>>(parent.Fields);
        foreach (var (name, value) in node.Fields)
        {
            int index = components.FindIndex(component => component.Key == name);
            if (index < 0)
                components.Add(new(name, value));
            else if (value.Kind == DataKind.Nothing)
                components.RemoveAt(index);
            else
                components[index] = new(name, value.With([.. components[index].Value.Fields.Where(field => value[field.Key] == null), .. value.Fields]));
        }
        return node.With(components);
    }

    /// <summary>
    /// Children that match are merged in depth. The child is already whole here, so what its own
    /// "extends" brings also wins over the parent's child.
    /// </summary>
    private static DataNode MergeChildren(DataNode parent, DataNode node)
    {
        var children = new List<DataNode>(parent.Items);
        foreach (var child in node.Items)
        {
            string name = NameOf(child);
            int index = children.FindIndex(other => NameOf(other) == name);
            if (index < 0)
                children.Add(child);
            else if (child["remove"] is { Text: "true" })
                children.RemoveAt(index);
            else
                children[index] = Merge(children[index], child);
        }
        return node.With(children);
    }

    /// <summary>
    /// The given name counts only when the node has none. Problems are reported and building goes
    /// on, so one wrong field doesn't cost the whole tree.
    /// </summary>
    private SceneObject Build(DataNode node, string name, SceneObject? parent, SceneObject? root)
    {
        if (node.Kind != DataKind.Fields)
            binder.Report(node, $"{node} is no object of a scene");
        var made = new SceneObject(node["name"]?.Text ?? name, assets.World);
        if (parent != null)
            made.SetParent(parent, keepWorldPlace: false);
        // Only the top object of a template comes without a root and becomes it.
        root ??= made;
        foreach (var (field, value) in node.Fields)
        {
            if (Array.IndexOf(objectFields, field) < 0)
                binder.Report(value, $"an object has no \"{field}\"; fields of components stand below \"components\"");
            if (field == "components" && value.Kind != DataKind.Fields || field == "children" && value.Kind != DataKind.List)
                binder.Report(value, $"\"{field}\" cannot be {value}");
        }
        made.PresetActive(Value(node, "active", true));
        made.Tag = Value(node, "tag", Tags.Untagged);
        // A text is the name of a layer, anything else is read as its number.
        made.Layer = node["layer"] is { Kind: DataKind.Text } layer ? assets.World.Layers[layer.Text] : Value(node, "layer", 0);
        made.LocalPosition = Value(node, "at", Vector2.Zero);
        made.LocalDepth = Value(node, "depth", 0f);
        made.LocalRotation = Value(node, "rotation", 0f);
        made.LocalScale = Value(node, "scale", Vector2.One);
        foreach (var (className, fields) in node["components"]?.Fields ?? [])
            Attach(made, className, fields, root);
        foreach (var child in node["children"]?.Items ?? [])
            Build(child, NameOf(child), made, root);
        return made;
    }

    /// <summary>
    /// A field that is missing and one that can't be read both give the fallback.
    /// </summary>
    private T Value<T>(DataNode node, string name, T otherwise) =>
        node[name] is { } field && binder.TryRead(typeof(T), field, null, name, out object? value) ? (T)value! : otherwise;

    /// <summary>"Class" or, for a second one on the same object, "Class:label". A template can choose a derived class for a component that it extends.</summary>
    private void Attach(SceneObject sceneObject, string className, DataNode fields, SceneObject root)
    {
        // A null is still here when no extended template had that component to take out.
        if (fields.Kind == DataKind.Nothing)
            return;
        var type = TypeNames.Find(className.Split(':')[0], typeof(Component), out string? problem);
        if (type == null)
        {
            binder.Report(fields, problem!);
            return;
        }
        if (fields.Kind != DataKind.Fields)
            binder.Report(fields, $"{className} should hold its fields, not {fields}");
        if (binder.Make(type, fields) is not Component component)
            return;
        sceneObject.Attach(component);
        unfilled.Add((component, fields, root));
    }

    /// <summary>After all objects exist, so that references find them. Filling can load, and so fill, other templates.</summary>
    private void Fill()
    {
        // The list must not grow during this walk, or ForEach throws. It is cleared afterwards so
        // that the next tree doesn't fill these components again.
        unfilled.ForEach(Fill);
        unfilled.Clear();
    }

    private void Fill((Component Component, DataNode Fields, SceneObject Root) part) => binder.Fill(part.Component, part.Fields, new BindScope(part.Component.Object, part.Root));
}
