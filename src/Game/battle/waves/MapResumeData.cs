namespace Cindertide.Game;

/// <summary>How far a lost battle of the expedition came. The next one on the same map goes on from there.</summary>
public class MapResumeData
{
    public int MapId;

    /// <summary>The highest wave that was reached.</summary>
    public int LastWave;

    /// <summary>One for each kind of boss that was met.</summary>
    public List<EnemySnapshot> ListEnemiesSnapshot = [];

    /// <summary>Null unless the battle in play goes on from one.</summary>
    public static MapResumeData? Current => BattleMode.Current.Resume;

    /// <summary>Keeps the farthest wave, and of each boss that is still there the fewest hit points.</summary>
    public void Remember(int wave, IEnumerable<IEnemyController> enemies)
    {
        LastWave = Math.Max(LastWave, wave);
        foreach (var boss in enemies.Where(enemy => enemy is IBossController { isBoss: true }))
        {
            if (Find(boss.typeEnemy) is { } known)
                known.remainHP = MathF.Min(known.remainHP, boss.hp);
            else
                ListEnemiesSnapshot.Add(new() { type = boss.typeEnemy, remainHP = boss.hp });
        }
    }

    public EnemySnapshot? Find(IEnemyController.TypeEnemy type) => ListEnemiesSnapshot?.Find(snapshot => snapshot.type == type);
}

public class EnemySnapshot
{
    public IEnemyController.TypeEnemy type;

    /// <summary>The fewest it was ever left with.</summary>
    public float remainHP;
}
