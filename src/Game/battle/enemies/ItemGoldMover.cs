namespace Cindertide.Game;

/// <summary>Lets a pickup, a coin or a token, come as a wave's member. It is done when the pickup is collected or lost.</summary>
public class ItemGoldMover : IMonsterController
{
    public ItemController item;

    public ItemGoldMover()
    {
        countsAs = Tally.Nothing;
        SkipCountEnemyKilled = cannotTurnToGold = true;
    }

    public override bool EnableHPBar => false;

    public override void Run()
    {
        Object.Active = true;
        item.Install();
    }

    protected override void OnDespawned()
    {
        LeaveBattle();
        base.OnDespawned();
    }
}
