/*
 * Repairs an object that was copied byte by byte and still shares its references with the source.
 * For a class, Of emits a method that visits just the fields for which NeedsMending holds: dropped
 * fields are cleared, the others go by address to Mend. Mend leads to Fields, where structs get an
 * emitted method of their own and references are replaced by what TreeCopier.CopyValue returns.
 * Copier and menders thus call each other down the tree, and what is compiled or decided for a
 * type is cached for the whole run.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Cindertide.Engine;

/// <summary>A copy starts with this field, or with all fields of this type, empty.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class NotCopiedAttribute : Attribute;

/// <summary>Copies refer to the same instance.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SharedByCopiesAttribute : Attribute;

internal delegate void FieldMender(object copy, TreeCopier copier);

/// <summary>
/// By reference, because a struct must be changed where it lies and not in a copy.
/// </summary>
internal delegate void ValueMender<T>(ref T value, TreeCopier copier);

/// <summary>
/// Compiles, once for each type, the code that gives a memory copy its own references. Fields that hold plain values
/// cost nothing.
/// </summary>
internal static class FieldMending
{
    private static readonly ConcurrentDictionary<Type, FieldMender> menders = [];
    private static readonly ConcurrentDictionary<Type, bool> matters = [];

    public static FieldMender Of(Type type) => menders.GetOrAdd(type, Compile);

    /// <summary>Code is compiled when it first runs: here over empty objects.</summary>
    public static void Learn(IEnumerable<Type> classes)
    {
        // No constructor runs, so every field is null or zero. The classes must not be abstract,
        // since those cannot be instantiated this way either.
        var copier = new TreeCopier();
        foreach (var type in classes)
            Of(type)(RuntimeHelpers.GetUninitializedObject(type), copier);
    }

    /// <summary>
    /// MendField looks this method up by name among the public ones, so it has to stay public and
    /// without overloads.
    /// </summary>
    public static void Mend<T>(ref T value, TreeCopier copier) => Fields<T>.Mend(ref value, copier);

    /// <summary>False when a memory copy of such a value is right as it is.</summary>
    public static bool Matters(Type type)
    {
        // Primitives must leave here: an int has a field of type int, and asking for its fields
        // would never end.
        if (type.IsPrimitive || type.IsEnum || type.IsPointer || type == typeof(string) || IsShared(type))
            return false;
        // Any other reference matters. A struct matters when one of its fields does: two floats do
        // not, a float and a list do.
        return !type.IsValueType || matters.GetOrAdd(type, static type => FieldsOf(type).Any(NeedsMending));
    }

    public static bool IsShared(Type type) =>
        type == typeof(string) || type.IsDefined(typeof(SharedByCopiesAttribute), inherit: true) || AssetStore.FolderOf(type) != null
        || typeof(WorldSystem).IsAssignableFrom(type);

    /// <summary>Nothing in such a record can change, so nobody can tell a copy from the original.</summary>
    public static bool IsConstant(Type type) => IsConstant(type, []);

    /// <summary>
    /// A type that was already asked counts as not constant. That ends cycles, and it errs on the
    /// careful side when two fields have the same class.
    /// </summary>
    private static bool IsConstant(Type type, HashSet<Type> asked) =>
        asked.Add(type) && FieldsOf(type).All(field => field.IsInitOnly && HoldsConstant(field.FieldType, asked));

    private static bool HoldsConstant(Type type, HashSet<Type> asked)
    {
        if (!Matters(type))
            return true;
        // The fields of a struct need not be read-only themselves, because the read-only field
        // that holds the struct protects them.
        if (type.IsValueType)
            return FieldsOf(type).All(field => HoldsConstant(field.FieldType, asked));
        // Array elements can be replaced even in a read-only field. A class that is not sealed
        // could hold a derived object with fields that change.
        bool isReference = type == typeof(SceneObject) || typeof(Component).IsAssignableFrom(type) || typeof(Delegate).IsAssignableFrom(type) || type.IsArray;
        return type.IsSealed && !isReference && IsConstant(type, asked);
    }

    /// <summary>
    /// Climbs class by class because reflection does not hand out the private fields of base
    /// classes. It stops below Component, whose own fields are therefore not mended here.
    /// </summary>
    public static IEnumerable<FieldInfo> FieldsOf(Type type)
    {
        for (var place = type; place != null && place != typeof(object) && place != typeof(Component); place = place.BaseType)
        {
            foreach (var field in place.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                yield return field;
        }
    }

    public static bool NeedsMending(FieldInfo field) => IsDropped(field) || Matters(field.FieldType);

    private static bool IsDropped(FieldInfo field) =>
        field.IsDefined(typeof(NotCopiedAttribute)) || field.FieldType.IsDefined(typeof(NotCopiedAttribute));

    private static FieldMender Compile(Type type)
    {
        FieldInfo[] fields = [.. FieldsOf(type).Where(NeedsMending)];
        if (fields.Length == 0)
            return static (_, _) => { };
        // Skipping visibility lets the emitted code reach private fields.
        var method = new DynamicMethod($"Mend {type.Name}", null, [typeof(object), typeof(TreeCopier)], typeof(FieldMending).Module, skipVisibility: true);
        var code = method.GetILGenerator();
        // The argument arrives as a plain object and is cast to the class that declares the field.
        // The cast suits classes only; structs go through CompileValue.
        foreach (var field in fields)
            MendField(code, field, static (code, owner) => code.Emit(OpCodes.Castclass, owner));
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<FieldMender>();
    }

    private static ValueMender<T> CompileValue<T>()
    {
        var method = new DynamicMethod($"Mend {typeof(T).Name}", null, [typeof(T).MakeByRefType(), typeof(TreeCopier)], typeof(FieldMending).Module, skipVisibility: true);
        var code = method.GetILGenerator();
        // The argument is already the address of the struct, so no cast is emitted.
        foreach (var field in FieldsOf(typeof(T)).Where(NeedsMending))
            MendField(code, field, static (_, _) => { });
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<ValueMender<T>>();
    }

    private static void MendField(ILGenerator code, FieldInfo field, Action<ILGenerator, Type> loadOwner)
    {
        // Leaves the address of the field on the stack. A dropped field is set to null or zero
        // there; for any other the copier follows and Mend is called for the field's type, such as
        // Mend<List<int>>.
        code.Emit(OpCodes.Ldarg_0);
        loadOwner(code, field.DeclaringType!);
        code.Emit(OpCodes.Ldflda, field);
        if (IsDropped(field))
        {
            code.Emit(OpCodes.Initobj, field.FieldType);
            return;
        }
        code.Emit(OpCodes.Ldarg_1);
        code.Emit(OpCodes.Call, typeof(FieldMending).GetMethod(nameof(Mend))!.MakeGenericMethod(field.FieldType));
    }

    /// <summary>
    /// The runtime keeps one such field for each T and fills it on first use, so Mend needs no
    /// lookup by type.
    /// </summary>
    private static class Fields<T>
    {
        public static readonly ValueMender<T> Mend = typeof(T).IsValueType
            ? CompileValue<T>()
            : static (ref value, copier) => value = (T)copier.CopyValue(value)!;
    }
}
