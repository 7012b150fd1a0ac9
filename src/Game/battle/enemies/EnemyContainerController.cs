using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The living enemies, in the order in which they came. Walk a copy when your calls can kill.</summary>
public class EnemyContainerController : Component
{
    public List<IEnemyController> listEnemies { get; } = new(200);

    public virtual void AddEnemy(IEnemyController enemyController)
    {
        if (!listEnemies.Contains(enemyController))
            listEnemies.Add(enemyController);
    }

    public virtual void RemoveEnemy(IEnemyController enemyController) => listEnemies.Remove(enemyController);
}
