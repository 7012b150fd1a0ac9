using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Short lists: one copy of a template for each entry. More are made when they are needed, and those left over wait.</summary>
public static class TemplateRows
{
    public static void Show<T>(this List<T> rows, int count, Template template, SceneObject holder, Action<T, int> fill) where T : Component
    {
        while (rows.Count < count)
            rows.Add(template.Instantiate<T>(holder));
        for (int i = 0; i < rows.Count; i++)
        {
            rows[i].Object.Active = i < count;
            if (i < count)
                fill(rows[i], i);
        }
    }

    /// <summary>Makes what <see cref="Show"/> will need, one in each step.</summary>
    public static IEnumerable<Action> Making<T>(this List<T> rows, int count, Template template, SceneObject holder) where T : Component
    {
        while (rows.Count < count)
            yield return () => rows.Add(template.Instantiate<T>(holder));
    }

    /// <summary>Of a list that may have been put in order since: the row that shows now what this one did.</summary>
    public static T? Beside<T>(this T row, Predicate<T> isMeant) where T : Component =>
        row.Object.Parent!.Children.Where(static child => child.Active).Select(static child => child.Get<T>()).FirstOrDefault(other => other != null && isMeant(other));
}
