using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The living enemies, in the order in which they came: whoever aims, hunts or steers chooses among them, and nobody else is a
/// target. Walk a copy when your calls can kill. Who asks for it hears when the ship is surrounded.
/// </summary>
public class EnemyContainerController : Component
{
    private const int ManyEnemies = 6;
    private const int FewEnemies = 4;

    private bool checkQuantityEnemiesInScreen;
    private bool beingSurrounded;

    public List<IEnemyController> listEnemies { get; } = new(200);

    public void AddEnemy(IEnemyController enemyController)
    {
        if (!enemyController.IsTarget || listEnemies.Contains(enemyController))
            return;
        listEnemies.Add(enemyController);
        CheckQuantity();
    }

    public void RemoveEnemy(IEnemyController enemyController)
    {
        if (listEnemies.Remove(enemyController))
            CheckQuantity();
    }

    public void RegisterActionCheckQuantityEnemiesInScreen()
    {
        checkQuantityEnemiesInScreen = true;
        beingSurrounded = false;
        if (GamePlayManager.instance is { } battle)
            battle.callbackManager.callbackEndGame += UnRegisterActionCheckQuantityEnemiesInScreen;
    }

    public void UnRegisterActionCheckQuantityEnemiesInScreen() => checkQuantityEnemiesInScreen = false;

    private void CheckQuantity()
    {
        if (!checkQuantityEnemiesInScreen || GamePlayManager.instance is not { callbackManager: var callbacks })
            return;
        if (!beingSurrounded && listEnemies.Count >= ManyEnemies)
        {
            beingSurrounded = true;
            callbacks.callbackWhenHaveManyEnemiesInScreen?.Invoke();
        }
        else if (beingSurrounded && listEnemies.Count <= FewEnemies)
        {
            beingSurrounded = false;
            callbacks.callbackWhenHaveNotMuchEnemiesInScreen?.Invoke();
        }
    }
}
