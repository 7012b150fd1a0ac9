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
}
