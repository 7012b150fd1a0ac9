using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Loses some of its treasure when it is hit.</summary>
public class MonsterLoot : MonsterBehaviour
{
    /// <summary>0 to 1, for each hit.</summary>
    public float itemDropRateWhenHit;

    /// <summary>Besides, a handful with each such share of its hit points; 0 for none.</summary>
    public float percentDescreaseHPSpawnGold;

    public RandomValue numGoldWhenHit = new(2, 4);

    /// <summary>It has a chest with a super shot brought along.</summary>
    public bool initMagicChestDropSuperShot;

    /// <summary>A hole through which some of it falls as long as it flies.</summary>
    public ItemLauncherController? leak;

    private float nextShare;

    public override void Run()
    {
        leak?.SetUpThrowItem();
        if (initMagicChestDropSuperShot)
            EventSystemServiceStatic.DispatchAll(WaveManager.callForSuperShotName);
    }

    public override void Install() => nextShare = 1 - percentDescreaseHPSpawnGold;

    public override void OnHit(IBulletInfo shot, Vector2 place)
    {
        if (!monster.canBeDamaged || monster.drops is not { listItemCanDrop.Count: > 0 } drops || GamePlayManager.instance?.itemManager is not { } items)
            return;
        if (World.Random.Chance(itemDropRateWhenHit))
            items.CreateItems(drops.listItemCanDrop, 1, monster.Object.Position, monster.hpLevel);
    }

    /// <summary>One hit brings one handful, however much it costs.</summary>
    public override void OnDamaged()
    {
        if (percentDescreaseHPSpawnGold <= 0 || monster.ratioCurrentHp > nextShare
            || monster.drops is not { listItemCanDrop.Count: > 0 } drops || GamePlayManager.instance?.itemManager is not { } items)
            return;
        nextShare -= percentDescreaseHPSpawnGold;
        items.CreateItems(drops.listItemCanDrop, World.Random.Range((int)numGoldWhenHit.min, (int)numGoldWhenHit.max), monster.Object.Position, monster.hpLevel);
    }

    protected override void OnFrame()
    {
        if (leak != null)
            leak.canThrow = CanAct && monster.IsInsideView;
    }
}
