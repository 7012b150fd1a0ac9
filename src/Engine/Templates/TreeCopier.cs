using System.Collections.Concurrent;

namespace Cindertide.Engine;

/// <summary>
/// Copies trees of objects. Fields are copied as memory; then references into the tree are led to the copy, and lists,
/// arrays and records get copies of their own. Assets and objects outside the tree stay shared.
/// </summary>
internal sealed class TreeCopier
{
    private static readonly ConcurrentDictionary<Type, ValueCopier?> copiers = [];

    private readonly List<SceneObject> originals = [];
    private readonly Dictionary<object, object> values = new(ReferenceEqualityComparer.Instance);
    private bool isLive;

    /// <summary>A copy outside the scene, with the original's own active flag.</summary>
    public SceneObject Copy(SceneObject original)
    {
        var watch = original.World.Watch;
        watch.Begin("copying", original.Template?.Path ?? original.Name);
        var copy = CopyObjects(original);
        try
        {
            for (int i = 0; i < originals.Count; i++)
            {
                var components = originals[i].ComponentList;
                for (int k = 0; k < components.Count; k++)
                {
                    var component = components[k];
                    isLive = component.IsCreated;
                    (component.Mender ??= FieldMending.Of(component.GetType()))(component.Copied!, this);
                }
            }
        }
        finally
        {
            for (int i = 0; i < originals.Count; i++)
            {
                originals[i].Copied = null;
                var components = originals[i].ComponentList;
                for (int k = 0; k < components.Count; k++)
                    components[k].Copied = null;
            }
            originals.Clear();
            if (values.Count > 0)
                values.Clear();
            watch.End();
        }
        return copy;
    }

    /// <summary>A record or data asset and all records below it; the assets it refers to stay shared.</summary>
    public object CopyRecord(object record)
    {
        isLive = false;
        object copy = ValueCopier.ForRecord(record.GetType()).Copy(record, this);
        values.Clear();
        return copy;
    }

    internal object? CopyValue(object? value)
    {
        switch (value)
        {
            case null:
                return null;
            case Component component:
                return component.Copied ?? component;
            case SceneObject sceneObject:
                return sceneObject.Copied ?? sceneObject;
        }
        var copier = copiers.GetOrAdd(value.GetType(), static type => ValueCopier.For(type));
        // What a living object refers to may belong to the whole game: only its collections become the copy's own.
        if (copier == null || isLive && copier.IsRecord)
            return value;
        if (values.TryGetValue(value, out object? known))
            return known;
        return copier.Copy(value, this);
    }

    /// <summary>Says that a value has its copy before the copy is complete: records may refer to each other in a circle.</summary>
    internal void Note(object original, object copy) => values[original] = copy;

    private SceneObject CopyObjects(SceneObject original)
    {
        var copy = original.CopyAlone();
        original.Copied = copy;
        originals.Add(original);
        var components = original.ComponentList;
        for (int i = 0; i < components.Count; i++)
        {
            var component = components[i].CopyFields();
            components[i].Copied = component;
            copy.Attach(component);
        }
        var children = original.Children;
        for (int i = 0; i < children.Count; i++)
            copy.AttachChild(CopyObjects(children[i]));
        return copy;
    }
}
