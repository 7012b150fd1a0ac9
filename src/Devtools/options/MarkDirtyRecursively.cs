/*
 * Lists the objects that can be reached from a given one through instance fields, each with the
 * path to it. MarkDirty takes them from a stack, IsPlain turns away what is not worth opening, and
 * FieldsOf supplies the fields to follow. Objects are told apart by reference, so circles come to
 * an end and equal but separate objects are both listed. The set of visited objects is emptied at
 * each call, so a walker can be reused, but not by two threads at once.
 */
using System.Collections;
using System.Reflection;

namespace Cindertide.Devtools;

/// <summary>Walks through all that an object holds, private fields too, and changes nothing. What it meets again it passes by.</summary>
public sealed class MarkDirtyRecursively(object obj)
{
    private readonly HashSet<object> processedObjects = new(ReferenceEqualityComparer.Instance);

    /// <summary>Each object with the fields that lead to it: "playerData - vipData - ".</summary>
    public List<(string Path, object Found)> MarkDirty()
    {
        processedObjects.Clear();
        var found = new List<(string, object)>();
        // A stack of its own instead of recursion, so that long chains cannot overflow the call
        // stack.
        var waiting = new Stack<(string Path, object Value)>([("", obj)]);
        while (waiting.TryPop(out var next))
        {
            // A struct is boxed anew whenever its field is read, so it counts as a new object each
            // time.
            if (IsPlain(next.Value.GetType()) || !processedObjects.Add(next.Value))
                continue;
            found.Add(next);
            foreach (var field in FieldsOf(next.Value.GetType()))
            {
                string path = $"{next.Path}{field.Name} - ";
                // A collection in a field is not listed itself; its elements go on under the
                // field's path, without an index. Three drones in one list give three entries with
                // the same path.
                foreach (var value in field.GetValue(next.Value) switch { null => [], string => [], IEnumerable many => many.Cast<object?>(), var one => [one] })
                {
                    if (value != null)
                        waiting.Push((path, value));
                }
            }
        }
        return found;
    }

    public static bool IsSameOrSubclass(Type potentialBase, Type potentialDescendant) => potentialBase == potentialDescendant || potentialDescendant.IsSubclassOf(potentialBase);

    /// <summary>Nothing of the game's is in it.</summary>
    private static bool IsPlain(Type type) =>
        type.IsPrimitive || type.IsEnum || type.IsPointer || type.Namespace?.StartsWith("System", StringComparison.Ordinal) == true && !type.IsGenericType
        || IsSameOrSubclass(typeof(Delegate), type) || IsSameOrSubclass(typeof(MemberInfo), type);

    private static IEnumerable<FieldInfo> FieldsOf(Type? type)
    {
        // Climbs through the base types because GetFields leaves out their private fields.
        // DeclaredOnly keeps inherited ones from coming twice.
        for (; type != null && type != typeof(object); type = type.BaseType)
        {
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                yield return field;
        }
    }
}
