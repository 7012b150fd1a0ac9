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
    public static MapResumeData Current => BattleMode.Current.Resume;

    public EnemySnapshot Find(IEnemyController.TypeEnemy type) => ListEnemiesSnapshot?.Find(snapshot => snapshot.type == type);
}

public class EnemySnapshot
{
    public IEnemyController.TypeEnemy type;

    /// <summary>The fewest it was ever left with.</summary>
    public float remainHP;
}
