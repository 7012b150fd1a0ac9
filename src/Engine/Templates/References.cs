/*
 * Turns texts that begin with "#" into objects, components or delegates of the tree that the scope
 * describes. TryFind and TryBindOperation split the text, let FindObject locate the object and
 * then search its components; mistakes go to the binder with the node's place, and the result is
 * false. Operations come from a cached search by type and name, which FindOperation shares. Where
 * a method does not fit the delegate directly, or the file gives arguments, FixedCall stands in
 * between.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace Cindertide.Engine;

/// <summary>
/// "#Path" in a template: an object of the same tree or one of its components, "#Path:Class" a certain component,
/// "#Path.Operation" something to call.
/// </summary>
internal static class References
{
    /// <summary>
    /// Names that were not found are kept too, as empty arrays.
    /// </summary>
    private static readonly ConcurrentDictionary<(Type Type, string Name), MethodInfo[]> methods = [];

    public static bool TryFind(Binder binder, Type type, DataNode node, BindScope? scope, string where, out object? value)
    {
        value = null;
        // Drops the first character unchecked, so the text must not be empty. "#Panel:Label" gives
        // the path "Panel" and the class "Label".
        string path = node.Text[1..];
        int colon = path.IndexOf(':');
        string? className = colon < 0 ? null : path[(colon + 1)..];
        if (colon >= 0)
            path = path[..colon];
        if (FindObject(binder, path, node, scope, where) is not { } found)
            return false;
        // For a SceneObject a class name is ignored. Otherwise the first component that fits the
        // field's type is taken; a given class must match its own name exactly, so a derived class
        // does not count.
        value = type == typeof(SceneObject)
            ? found
            : found.Components.FirstOrDefault(component => type.IsInstanceOfType(component) && (className == null || component.GetType().Name == className));
        if (value == null)
            binder.Report(node, $"{where}: {found.Name} has no {className ?? type.Name}");
        return value != null;
    }

    /// <summary>"#Panel.Open" or, with fixed arguments, "#Panel.Open(3)".</summary>
    public static bool TryBindOperation(Binder binder, Type type, DataNode node, BindScope? scope, string where, out object? value)
    {
        value = null;
        string text = node.Text;
        // An empty text is allowed and binds nothing: the value stays null and no mistake is
        // reported.
        if (text == "")
            return true;
        // The arguments are cut off before the last dot is sought, or the point in
        // "#Panel.Move(1.5)" would be taken for it. Here call is "#Panel.Move" and dot is 6.
        int bracket = text.IndexOf('(');
        string call = bracket < 0 ? text : text[..bracket];
        int dot = call.LastIndexOf('.');
        // A dot at 1, as in "#.Open", is fine: the path is empty and means the object itself.
        // Without a dot the index is -1, which also keeps call[0] from being read on an empty
        // call.
        if (dot < 1 || call[0] != '#')
        {
            binder.Report(node, $"{where}: {node} should be \"#Object.Operation\"");
            return false;
        }
        if (FindObject(binder, call[1..dot], node, scope, where) is not { } found)
            return false;
        string name = call[(dot + 1)..];
        // No bracket gives null, but "()" gives an empty array, and that difference decides below
        // whether a direct delegate is tried. "(3, red)" gives "3" and "red".
        string[]? arguments = bracket < 0 ? null : text[(bracket + 1)..].TrimEnd(')').Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        bool known = false;
        foreach (var component in found.Components)
        {
            foreach (var method in MethodsOf(component.GetType(), name))
            {
                known = true;
                // A direct delegate is tried first and yields null instead of throwing when the
                // signature does not fit. FixedCall then covers, for example, an event that passes
                // a float to a method without parameters.
                value = arguments == null ? Delegate.CreateDelegate(type, component, method, throwOnBindFailure: false) : null;
                value ??= FixedCall.Make(binder, type, component, method, arguments ?? [], node, scope, where);
                if (value != null)
                    return true;
            }
        }
        // Tells a wrong name from a right name with the wrong signature.
        binder.Report(node, known ? $"{where}: {name} takes or gives something else" : $"{where}: {found.Name} has no operation \"{name}\"");
        return false;
    }

    /// <summary>
    /// An operation that is called by its name alone, as clips do. One that takes a value gets the argument, or the type's
    /// plain value where none is given. Null when the component has no such operation.
    /// </summary>
    public static Action? FindOperation(Component component, string name, object? argument)
    {
        foreach (var method in MethodsOf(component.GetType(), name))
        {
            var parameters = method.GetParameters();
            // With an argument, methods without parameters are passed over in favour of another
            // overload. More than one parameter never fits.
            if (parameters.Length > 1 || parameters.Length == 0 && argument != null)
                continue;
            if (parameters.Length == 0 && method.ReturnType == typeof(void))
                return method.CreateDelegate<Action>(component);
            // A method that returns something cannot become an Action directly, so it is invoked
            // by reflection and its result dropped.
            if (parameters.Length == 0)
                return () => method.Invoke(component, BindingFlags.DoNotWrapExceptions, null, null, null);
            var type = parameters[0].ParameterType;
            // Converted once, at lookup, and reused by each call. A text that is no value of the
            // enum, or that cannot be converted, throws here and not when the operation runs.
            object? value = argument == null ? type.IsValueType ? Activator.CreateInstance(type) : null
                : type.IsEnum ? Enum.Parse(type, argument.ToString()!, ignoreCase: true)
                : Convert.ChangeType(argument, type, CultureInfo.InvariantCulture);
            object?[] arguments = [value];
            return () => method.Invoke(component, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        }
        return null;
    }

    private static SceneObject? FindObject(Binder binder, string path, DataNode node, BindScope? scope, string where)
    {
        // Without a scope there is no tree to search.
        if (scope is not { } place)
        {
            binder.Report(node, $"{where}: {node} names an object, which only templates and scenes have");
            return null;
        }
        // The asking object's own tree is searched before the root's, so a nearby object wins over
        // one of the same path elsewhere. The deep search comes last.
        var found = path == "" ? place.Own
            : path == "/" ? place.Root
            : place.Own.Find(path) ?? place.Root.Find(path) ?? (place.Root.Name == path ? place.Root : place.Root.FindDeep(path));
        if (found == null)
            binder.Report(node, $"{where}: there is no object \"{path}\" in this tree");
        return found;
    }

    private static MethodInfo[] MethodsOf(Type type, string name) => methods.GetOrAdd((type, name), static key => [.. FindMethods(key.Type, key.Name)]);

    /// <summary>
    /// Derived classes come first, so callers that take the first match get the most derived
    /// method. Private ones count; generic ones are skipped because nothing here could supply their
    /// type arguments.
    /// </summary>
    private static IEnumerable<MethodInfo> FindMethods(Type type, string name)
    {
        for (var place = type; place != null && place != typeof(object); place = place.BaseType)
        {
            foreach (var method in place.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (method.Name == name && !method.IsGenericMethodDefinition)
                    yield return method;
            }
        }
    }

    /// <summary>An operation with the arguments that the file gives; whatever the event itself passes is ignored.</summary>
    private sealed class FixedCall(Component target, MethodInfo method, object?[] arguments)
    {
        public static Delegate? Make(Binder binder, Type type, Component target, MethodInfo method, string[] texts, DataNode node, BindScope? scope, string where)
        {
            var parameters = method.GetParameters();
            var shape = type.GetMethod("Invoke")!;
            // Null tells the caller to try the next method. Only delegates that return nothing and
            // pass at most one value can be served.
            if (parameters.Length != texts.Length || shape.ReturnType != typeof(void) || shape.GetParameters().Length > 1)
                return null;
            object?[] arguments = new object?[texts.Length];
            for (int i = 0; i < texts.Length; i++)
            {
                // Each text is read as its parameter's type when the file is bound, not at each
                // call. Part keeps the node's file and line for reports.
                if (!binder.TryRead(parameters[i].ParameterType, node.Part(texts[i]), scope, where, out arguments[i]))
                    return null;
            }
            var call = new FixedCall(target, method, arguments);
            // A delegate for a passed value needs a method with exactly that parameter: for
            // Action<float> this is RunWith<float>, which throws the value away.
            return shape.GetParameters() is [var passed]
                ? typeof(FixedCall).GetMethod(nameof(RunWith))!.MakeGenericMethod(passed.ParameterType).CreateDelegate(type, call)
                : Delegate.CreateDelegate(type, call, nameof(Run));
        }

        /// <summary>
        /// Exceptions of the operation come out as they are, not wrapped by reflection.
        /// </summary>
        public void Run() => method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, arguments, null);

        public void RunWith<T>(T ignored) => Run();
    }
}
