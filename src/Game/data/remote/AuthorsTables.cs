using System.Reflection;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Tables as their authors have written them, below what operators put into them. Values can come twice in a run, those of the last
/// time and newer ones, in which something is withdrawn.
/// </summary>
internal sealed class AuthorsTables
{
    private readonly Dictionary<object, List<(FieldInfo Field, object? Value)>> written = new(ReferenceEqualityComparer.Instance);

    /// <summary>Puts something of the operators into the fields of a table, or of one of its records. Lists are not changed but replaced.</summary>
    public static void Change<T>(T table, Action<T> put) where T : class
    {
        var written = World.Current.Get<AuthorsTables>().written;
        if (!written.ContainsKey(table))
            written[table] = [.. FieldsOf(table.GetType()).Select(field => (field, field.GetValue(table)))];
        put(table);
    }

    public void PutBack()
    {
        foreach (var (table, fields) in written)
            fields.ForEach(entry => entry.Field.SetValue(table, entry.Value));
        written.Clear();
    }

    private static IEnumerable<FieldInfo> FieldsOf(Type type)
    {
        for (var place = type; place != null && place != typeof(DataAsset) && place != typeof(object); place = place.BaseType)
        {
            foreach (var field in place.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                yield return field;
        }
    }
}
