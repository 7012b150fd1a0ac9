using System.Reflection;

namespace Cindertide.Engine;

/// <summary>Finds classes by the names that files use.</summary>
internal static class TypeNames
{
    private static readonly Lock gate = new();
    private static ILookup<string, Type> types = Array.Empty<Type>().ToLookup(type => type.Name);
    private static int knownAssemblies;

    /// <summary>A class by its name, or by its full name where two share the short one.</summary>
    public static Type? Find(string name, Type baseType, out string? problem)
    {
        Type[] matches = [.. types[name].Where(baseType.IsAssignableFrom)];
        if (matches.Length == 0)
            matches = [.. All()[name].Where(baseType.IsAssignableFrom)];
        if (matches.Length > 1 && Array.FindAll(matches, type => !type.IsNested) is { Length: 1 } outer)
            matches = outer;
        problem = matches.Length switch
        {
            0 => $"there is no {baseType.Name} called \"{name}\"",
            1 => null,
            _ => $"\"{name}\" can be {string.Join(" or ", matches.Select(type => type.FullName))}",
        };
        return problem == null ? matches[0] : null;
    }

    /// <summary>Whoever looks for a class meanwhile waits for it.</summary>
    public static void Learn() => All();

    public static IEnumerable<Type> WithAttribute<T>() where T : Attribute =>
        All().SelectMany(types => types).Distinct().Where(type => type.IsDefined(typeof(T), inherit: true));

    public static IEnumerable<Type> DerivedFrom<T>() => All().SelectMany(types => types).Distinct().Where(typeof(T).IsAssignableFrom);

    /// <summary>The engine and whatever is built on it.</summary>
    public static IEnumerable<Assembly> OwnAssemblies()
    {
        All();
        return AppDomain.CurrentDomain.GetAssemblies().Where(IsOwn);
    }

    private static bool IsOwn(Assembly assembly) =>
        assembly == typeof(TypeNames).Assembly || Array.Exists(assembly.GetReferencedAssemblies(), reference => reference.Name == typeof(TypeNames).Assembly.GetName().Name);

    /// <summary>Looks again when the program has loaded more libraries since.</summary>
    private static ILookup<string, Type> All()
    {
        lock (gate)
        {
            if (knownAssemblies == 0)
                LoadOwnAssemblies();
            var assemblies = AppDomain.CurrentDomain.GetAssemblies();
            if (assemblies.Length != knownAssemblies)
            {
                knownAssemblies = assemblies.Length;
                types = assemblies
                    .Where(IsOwn)
                    .SelectMany(assembly => assembly.GetTypes())
                    .Where(type => !type.IsAbstract && !type.IsGenericTypeDefinition)
                    .SelectMany(type => new[] { (type.Name, type), (Name: type.FullName!, type) }.Distinct())
                    .ToLookup(pair => pair.Name, pair => pair.type);
            }
            return types;
        }
    }

    /// <summary>
    /// The program's own libraries may not have been needed yet when the first template is read, and a program that uses
    /// one only through its files has no reference to it at all: so all that belong to it are loaded.
    /// </summary>
    private static void LoadOwnAssemblies()
    {
        string family = typeof(TypeNames).Assembly.GetName().Name!.Split('.')[0] + ".";
        string libraries = (string?)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES") ?? "";
        foreach (string name in libraries.Split(Path.PathSeparator).Select(path => Path.GetFileNameWithoutExtension(path)))
        {
            if (name.StartsWith(family, StringComparison.Ordinal))
                Assembly.Load(name);
        }
    }
}
