using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;
using System.Reflection.Emit;

namespace Cindertide.Engine;

/// <summary>
/// What the objects of a template begin with: where their parts lie, which are on, and the plain values of their components. Lists,
/// callbacks and references to others are the components' own business, and so is what the engine keeps in its private fields.
/// </summary>
internal sealed class FreshState
{
    private static readonly ConcurrentDictionary<Type, Action<Component, Component>> copiers = [];

    private readonly string name;
    private readonly bool active;
    private readonly Vector2 place, scale;
    private readonly float turn, depth;
    private readonly (Component Values, bool IsEnabled, Action<Component, Component> Copy)[] components;
    private readonly FreshState[] parts;

    public FreshState(SceneObject made)
    {
        (name, active, place, turn, scale, depth) = (made.Name, made.Active, made.LocalPosition, made.LocalRotation, made.LocalScale, made.LocalDepth);
        components = [.. made.Components.Select(static component => (component.CopyFields(), component.Enabled, copiers.GetOrAdd(component.GetType(), Compile)))];
        parts = [.. made.Children.Select(static child => new FreshState(child))];
    }

    /// <summary>While the object is off. Parts that came later stay as they are.</summary>
    public void Restore(SceneObject used)
    {
        var own = used.ComponentList;
        for (int i = 0; i < components.Length && i < own.Count; i++)
        {
            var (values, isEnabled, copy) = components[i];
            if (own[i].GetType() != values.GetType())
                break;
            copy(values, own[i]);
            own[i].Enabled = isEnabled;
        }
        for (int i = 0; i < parts.Length && i < used.Children.Count; i++)
        {
            var (part, child) = (parts[i], used.Children[i]);
            if (child.Name != part.name)
                continue;
            (child.LocalPosition, child.LocalRotation, child.LocalScale, child.LocalDepth) = (part.place, part.turn, part.scale, part.depth);
            child.Active = part.active;
            part.Restore(child);
        }
    }

    private static bool IsPutBack(FieldInfo field) =>
        !field.IsInitOnly && !FieldMending.NeedsMending(field) && (field.IsPublic || field.DeclaringType!.Assembly != typeof(FreshState).Assembly);

    private static Action<Component, Component> Compile(Type type)
    {
        var method = new DynamicMethod($"Restore {type.Name}", null, [typeof(Component), typeof(Component)], typeof(FreshState).Module, skipVisibility: true);
        var code = method.GetILGenerator();
        foreach (var field in FieldMending.FieldsOf(type).Where(IsPutBack))
        {
            code.Emit(OpCodes.Ldarg_1);
            code.Emit(OpCodes.Castclass, field.DeclaringType!);
            code.Emit(OpCodes.Ldarg_0);
            code.Emit(OpCodes.Castclass, field.DeclaringType!);
            code.Emit(OpCodes.Ldfld, field);
            code.Emit(OpCodes.Stfld, field);
        }
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<Component, Component>>();
    }
}
