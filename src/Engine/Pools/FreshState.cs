/*
 * Lets a used object begin again as a new one would, by writing back the plain values of its
 * components and the places of its parts. Of runs first and picks the reference: the original if
 * the new object matches it, otherwise a separate copy of the new object. Restore later writes
 * that reference over the used object. Both walk components and children in parallel by index and
 * share one choice of fields, so whatever Restore would write has been compared.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Cindertide.Engine;

/// <summary>
/// What the objects of a template begin with: where their parts lie, which are on, and the plain values of their components. Lists,
/// callbacks and references to others are the components' own business, and so is what the engine keeps in its private fields.
/// </summary>
internal static class FreshState
{
    /// <summary>
    /// Keyed by the exact runtime type. Threads may compile the same type at once, but only one
    /// result is kept.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, Action<Component, Component>> copiers = [];
    private static readonly ConcurrentDictionary<Type, Func<Component, Component, bool>> comparers = [];

    /// <summary>Of an object that was only created. Most are as their original, which then serves for them.</summary>
    public static SceneObject Of(SceneObject made, SceneObject original) => IsAlike(made, original) ? original : Note(made);

    /// <summary>While the object is off. Parts that came later stay as they are.</summary>
    public static void Restore(SceneObject used, SceneObject fresh)
    {
        // Stops at the first index where the types differ, since a copier fits one type only. The
        // root's own place and Active stay untouched.
        var (own, values) = (used.ComponentList, fresh.ComponentList);
        for (int i = 0; i < values.Count && i < own.Count && own[i].GetType() == values[i].GetType(); i++)
        {
            copiers.GetOrAdd(own[i].GetType(), CompileCopy)(values[i], own[i]);
            own[i].Enabled = values[i].Enabled;
        }
        for (int i = 0; i < fresh.Children.Count && i < used.Children.Count; i++)
        {
            // A part with another name is skipped with all below it, but the loop goes on: with A,
            // B, C against A, X, C, both A and C are restored.
            var (part, child) = (fresh.Children[i], used.Children[i]);
            if (child.Name != part.Name)
                continue;
            (child.LocalPosition, child.LocalRotation, child.LocalScale, child.LocalDepth) = (part.LocalPosition, part.LocalRotation, part.LocalScale, part.LocalDepth);
            child.Active = part.Active;
            Restore(child, part);
        }
    }

    private static SceneObject Note(SceneObject made)
    {
        var note = made.CopyAlone();
        foreach (var component in made.ComponentList)
            note.Attach(component.CopyFields());
        foreach (var child in made.Children)
            note.AttachChild(Note(child));
        return note;
    }

    private static bool IsAlike(SceneObject made, SceneObject original)
    {
        var (own, others) = (made.ComponentList, original.ComponentList);
        if (own.Count != others.Count || made.Children.Count != original.Children.Count)
            return false;
        for (int i = 0; i < own.Count; i++)
        {
            if (own[i].Enabled != others[i].Enabled || !comparers.GetOrAdd(own[i].GetType(), CompileComparison)(own[i], others[i]))
                return false;
        }
        for (int i = 0; i < made.Children.Count; i++)
        {
            // Places must match exactly. The root's place is not compared, as Restore does not
            // write it either.
            var (child, other) = (made.Children[i], original.Children[i]);
            if ((child.LocalPosition, child.LocalRotation, child.LocalScale, child.LocalDepth, child.Active)
                != (other.LocalPosition, other.LocalRotation, other.LocalScale, other.LocalDepth, other.Active) || !IsAlike(child, other))
                return false;
        }
        return true;
    }

    /// <summary>
    /// Engine fields count only if public, those of other assemblies also if private:
    /// BulletEmitter's count stays out, and so does the hidden field behind its HitMask.
    /// </summary>
    private static IEnumerable<FieldInfo> PlainFieldsOf(Type type) => FieldMending.FieldsOf(type).Where(static field =>
        !field.IsInitOnly && !FieldMending.NeedsMending(field) && (field.IsPublic || field.DeclaringType!.Assembly != typeof(FreshState).Assembly));

    private static Action<Component, Component> CompileCopy(Type type)
    {
        var method = new DynamicMethod($"Restore {type.Name}", null, [typeof(Component), typeof(Component)], typeof(FreshState).Module, skipVisibility: true);
        var code = method.GetILGenerator();
        foreach (var field in PlainFieldsOf(type))
        {
            // The target goes on the stack first, because Stfld expects the object below the
            // value. A reference is copied as such, so both components then share what it points
            // to.
            code.Emit(OpCodes.Ldarg_1);
            code.Emit(OpCodes.Castclass, field.DeclaringType!);
            Load(code, OpCodes.Ldarg_0, field);
            code.Emit(OpCodes.Stfld, field);
        }
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<Component, Component>>();
    }

    private static Func<Component, Component, bool> CompileComparison(Type type)
    {
        var method = new DynamicMethod($"Compare {type.Name}", typeof(bool), [typeof(Component), typeof(Component)], typeof(FreshState).Module, skipVisibility: true);
        var code = method.GetILGenerator();
        var differs = code.DefineLabel();
        // The first unequal field jumps to the false return; a type without plain fields falls
        // through to true.
        foreach (var field in PlainFieldsOf(type))
        {
            Load(code, OpCodes.Ldarg_0, field);
            Load(code, OpCodes.Ldarg_1, field);
            code.Emit(OpCodes.Call, typeof(FreshState).GetMethod(nameof(Same), BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(field.FieldType));
            code.Emit(OpCodes.Brfalse, differs);
        }
        code.Emit(OpCodes.Ldc_I4_1);
        code.Emit(OpCodes.Ret);
        code.MarkLabel(differs);
        code.Emit(OpCodes.Ldc_I4_0);
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Func<Component, Component, bool>>();
    }

    private static void Load(ILGenerator code, OpCode owner, FieldInfo field)
    {
        code.Emit(owner);
        code.Emit(OpCodes.Castclass, field.DeclaringType!);
        code.Emit(OpCodes.Ldfld, field);
    }

    /// <summary>
    /// Types without an equality of their own compare by reference, so two arrays of equal content
    /// differ.
    /// </summary>
    private static bool Same<T>(T one, T other) => EqualityComparer<T>.Default.Equals(one, other);
}
