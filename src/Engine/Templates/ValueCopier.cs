/*
 * Chooses by type how an object is duplicated during a larger tree copy, and does it. For tests
 * the type in a fixed order and yields null where the instance stays shared, while ForRecord then
 * falls back to copying fields. The copiers for memory, arrays, lists, dictionaries and sets
 * report a new object to TreeCopier.Note before they mend its contents, the order that objects
 * referring back to each other need. Delegates are instead rebuilt call by call.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Cindertide.Engine;

/// <summary>Makes a copy's own instance of something that a field refers to.</summary>
internal abstract class ValueCopier
{
    /// <summary>
    /// MemberwiseClone is protected, hence the reflection, done once; the delegate takes the object
    /// as its argument. The clone is shallow: its reference fields still point at the original's
    /// objects until they are mended.
    /// </summary>
    private static readonly Func<object, object> copyMemory =
        typeof(object).GetMethod("MemberwiseClone", BindingFlags.Instance | BindingFlags.NonPublic)!.CreateDelegate<Func<object, object>>();

    /// <summary>Not a collection and not code: data of some class.</summary>
    public virtual bool IsRecord => false;

    /// <summary>
    /// The result may be the original itself, as for an empty array, so callers must use what is
    /// returned.
    /// </summary>
    public abstract object Copy(object original, TreeCopier copier);

    /// <summary>Null for types whose instances are shared.</summary>
    public static ValueCopier? For(Type type)
    {
        if (FieldMending.IsShared(type))
            return null;
        // Delegates and arrays have to be caught before the namespace test below: Action and int[]
        // both report the namespace System and would be shared there.
        if (typeof(Delegate).IsAssignableFrom(type))
            return new OperationCopier();
        if (type.IsArray)
            return Make(typeof(ArrayCopier<>), type.GetElementType()!);
        // Only the exact generic type matches. A class derived from List<T> falls through to the
        // later tests.
        var shape = type.IsGenericType ? type.GetGenericTypeDefinition() : null;
        if (shape == typeof(List<>))
            return Make(typeof(ListCopier<>), type.GetGenericArguments());
        if (shape == typeof(Dictionary<,>))
            return Make(typeof(DictionaryCopier<,>), type.GetGenericArguments());
        if (shape == typeof(HashSet<>))
            return Make(typeof(HashSetCopier<>), type.GetGenericArguments());
        bool isCollection = type.Namespace?.StartsWith("System.Collections", StringComparison.Ordinal) ?? false;
        // && binds before ||, so a name ending in Comparer is enough in any namespace. Other
        // System types are shared, but those of System.Collections without a copier above, such as
        // Queue<T>, go on.
        if (!isCollection && type.Namespace?.StartsWith("System", StringComparison.Ordinal) == true || type.Name.EndsWith("Comparer", StringComparison.Ordinal))
            return null;
        if (FieldMending.IsConstant(type))
            return null;
        // Collections and compiler-generated classes, such as closures, are copied field by field
        // too; they just don't count as records.
        return new MemoryCopier(FieldMending.Of(type), isRecord: !isCollection && !type.IsDefined(typeof(CompilerGeneratedAttribute)));
    }

    /// <summary>Also copies what fields would share.</summary>
    public static ValueCopier ForRecord(Type type) => For(type) ?? new MemoryCopier(FieldMending.Of(type), isRecord: true);

    private static ValueCopier Make(Type copier, params Type[] arguments) => (ValueCopier)Activator.CreateInstance(copier.MakeGenericType(arguments))!;

    private sealed class MemoryCopier(FieldMender mend, bool isRecord) : ValueCopier
    {
        public override bool IsRecord => isRecord;

        public override object Copy(object original, TreeCopier copier)
        {
            object copy = copyMemory(original);
            // Must come before mending, which may lead back to this same original.
            copier.Note(original, copy);
            mend(copy, copier);
            return copy;
        }
    }

    private sealed class ArrayCopier<T> : ValueCopier
    {
        /// <summary>
        /// A static field of a generic class exists once for each T, so the question is asked once
        /// per element type, not per array.
        /// </summary>
        private static readonly bool matters = FieldMending.Matters(typeof(T));

        public override object Copy(object original, TreeCopier copier)
        {
            // Without elements there is nothing a copy could change, so the instance can be
            // shared.
            if (((Array)original).Length == 0)
                return original;
            // The clone keeps rank, bounds and elements; if T doesn't matter, it is already
            // finished.
            var copy = (Array)copyMemory(original);
            copier.Note(original, copy);
            if (matters)
            {
                // One view over all elements, whatever the number of dimensions.
                foreach (ref var item in MemoryMarshal.CreateSpan(ref Unsafe.As<byte, T>(ref MemoryMarshal.GetArrayDataReference(copy)), copy.Length))
                    FieldMending.Mend(ref item, copier);
            }
            return copy;
        }
    }

    private sealed class ListCopier<T> : ValueCopier
    {
        private static readonly bool matters = FieldMending.Matters(typeof(T));

        public override object Copy(object original, TreeCopier copier)
        {
            var copy = new List<T>((List<T>)original);
            copier.Note(original, copy);
            if (matters)
            {
                // The span lies over the list's own storage, so mending writes straight into it.
                // The list must not grow or shrink during the loop.
                foreach (ref var item in CollectionsMarshal.AsSpan(copy))
                    FieldMending.Mend(ref item, copier);
            }
            return copy;
        }
    }

    private sealed class DictionaryCopier<TKey, TValue> : ValueCopier where TKey : notnull
    {
        public override object Copy(object original, TreeCopier copier)
        {
            var source = (Dictionary<TKey, TValue>)original;
            // The same comparer keeps the same idea of equal keys, and the count given up front
            // avoids regrowing.
            var copy = new Dictionary<TKey, TValue>(source.Count, source.Comparer);
            copier.Note(original, copy);
            foreach (var (key, value) in source)
            {
                // Loop variables can't be passed by ref, hence the locals. The key is mended
                // before it is inserted because its hash decides its place, and the mended key may
                // hash differently.
                var ownKey = key;
                var ownValue = value;
                FieldMending.Mend(ref ownKey, copier);
                FieldMending.Mend(ref ownValue, copier);
                copy[ownKey] = ownValue;
            }
            return copy;
        }
    }

    private sealed class HashSetCopier<T> : ValueCopier
    {
        public override object Copy(object original, TreeCopier copier)
        {
            var source = (HashSet<T>)original;
            var copy = new HashSet<T>(source.Count, source.Comparer);
            copier.Note(original, copy);
            foreach (var item in source)
            {
                var own = item;
                FieldMending.Mend(ref own, copier);
                // Added only once mended, for the hash's sake; Add ignores an item equal to one
                // already there.
                copy.Add(own);
            }
            return copy;
        }
    }

    /// <summary>An operation of the original's component becomes one of the copy's.</summary>
    private sealed class OperationCopier : ValueCopier
    {
        public override object Copy(object original, TreeCopier copier)
        {
            Delegate? copy = null;
            foreach (var call in ((Delegate)original).GetInvocationList())
            {
                object? target = copier.CopyValue(call.Target);
                // Combine with null gives the other operand, so the first call starts the chain
                // and the order of calls is kept. A call whose target comes back unchanged is
                // reused; otherwise the same method is bound to the new target.
                copy = Delegate.Combine(copy, target == call.Target ? call : call.Method.CreateDelegate(call.GetType(), target));
            }
            return copy!;
        }
    }
}
