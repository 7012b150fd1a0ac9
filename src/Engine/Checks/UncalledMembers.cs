using System.Collections;
using System.Reflection;
using System.Text.Json.Serialization;

namespace Cindertide.Engine;

/// <summary>
/// Functions and properties that nothing calls: neither code nor, by their names, files and tests. Whoever has the same name as something that is
/// called can hide; nothing is named that is in use.
/// </summary>
public static class UncalledMembers
{
    /// <param name="names">What files, tests and the code's own texts name.</param>
    /// <param name="isFound">Whether somebody goes through all members of its class and calls this one.</param>
    public static IEnumerable<string> Run(ProgramCode code, IEnumerable<string> names, Predicate<MethodBase> isFound)
    {
        var exact = names.ToHashSet();
        var loose = exact.ToHashSet(StringComparer.OrdinalIgnoreCase);
        // The compiler wants an enumerator to be there for collections that are written as [a, b].
        return code.Uncalled(method => exact.Contains(method.Name) || method.Name == nameof(IEnumerable.GetEnumerator)
                || PropertyOf(method) is { } property && (loose.Contains(property.Name) || IsFilled(property)) || isFound(method))
            .Where(method => !ProgramCode.IsMade(method) && !ProgramCode.IsMade(method.DeclaringType!))
            .Select(method => $"{method.DeclaringType!.Name.Split('`')[0]}.{PropertyOf(method)?.Name ?? method.Name}")
            .Distinct().Order(StringComparer.Ordinal)
            .Select(member => $"nothing calls {member}: take it out, or let a test show what it is for");
    }

    private static PropertyInfo? PropertyOf(MethodBase method) =>
        method.IsSpecialName ? method.DeclaringType!.GetProperties(ProgramCode.Declared).FirstOrDefault(property => property.GetMethod == method || property.SetMethod == method) : null;

    /// <summary>What others write can fill it, or it is written for them.</summary>
    private static bool IsFilled(PropertyInfo property) => property.SetMethod is { IsPublic: true, IsStatic: false } || property.IsDefined(typeof(JsonAttribute));
}
