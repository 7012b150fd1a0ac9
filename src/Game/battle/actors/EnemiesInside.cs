using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Who touches an area. An enemy with several parts is inside as long as one of them is, and counts once.</summary>
public sealed class EnemiesInside
{
    /// <summary>Once for each part.</summary>
    private readonly List<IEnemyController> touches = [];

    private readonly List<IEnemyController> fighting = [];

    public IEnemyController? Last => touches.LastOrDefault();

    /// <summary>Those who can be hit now, in the order in which they came. Hits may change who is inside, but not this list.</summary>
    public List<IEnemyController> Fighting()
    {
        fighting.Clear();
        foreach (var enemy in touches)
        {
            if (enemy.Alive() && enemy.IsFighting && !fighting.Contains(enemy))
                fighting.Add(enemy);
        }
        return fighting;
    }

    /// <summary>True with the first of its parts.</summary>
    public bool Add(IEnemyController enemy)
    {
        touches.Add(enemy);
        return touches.IndexOf(enemy) == touches.Count - 1;
    }

    /// <summary>True with the last of its parts.</summary>
    public bool Remove(IEnemyController enemy) => touches.Remove(enemy) && !touches.Contains(enemy);

    public void Clear() => touches.Clear();
}
