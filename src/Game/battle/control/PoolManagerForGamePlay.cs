using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The effects that every battle needs, held ready in the pools.</summary>
public class PoolManagerForGamePlay : Component
{
    /// <summary>That serve battles alone.</summary>
    public static readonly IReadOnlyList<string> PoolsOfBattles =
    [
        Constant.poolNameWaveLeader, Constant.poolNameWave, Constant.poolNameMonster, Constant.poolNameBoss, Constant.poolNameBulletsOfPlayer, Constant.poolNameBulletsOfEnemy,
        Constant.poolNameExplosion, Constant.poolNameItem, Constant.poolNameEffectOfEnemy, Constant.poolNameEffect, Constant.poolNameFloatingText,
    ];

    /// <summary>Marks that many enemies wear, or some; the second number is for weak machines.</summary>
    private static readonly (int Strong, int Weak) many = (20, 6), some = (10, 3);

    public Template effectArmoredDefault;
    public Template effectFreezeDefault;
    public Template effectStunnedDefault;
    public Template effectResistanceColdDefault;
    public Template effectResistancePoisonDefault;

    /// <summary>By element: shown where a shot of that element is strong.</summary>
    public Dictionary<ICharacterController.Element, Template> effectInscreaseElementalDefault = [];

    public Dictionary<ICharacterController.Element, Template> effectDescreaseElementalDefault = [];

    public Template effectHitDownDefault;
    public Template effectHitUpDefault;

    /// <summary>What becomes of a foe's shot that is swept away or shot down.</summary>
    public Template effectShotFizzles;

    /// <summary>Goes out from the ship when everybody turns to gold.</summary>
    public Template effectGoldenExplosion;

    public Template effectGoldenEnemies;

    /// <summary>Copies of each, by pool.</summary>
    public List<PrefabNeedToCreateInPool> listPrefabNeedToCreateInPool = [];

    /// <summary>Nobody fights on when a battle is left, and what it did not need goes. The next one finds the rest.</summary>
    public static void Leave()
    {
        foreach (string name in PoolsOfBattles)
            Pools.Of(name).DespawnAll();
        foreach (string name in PoolsOfBattles)
            Pools.Of(name).DropUnused();
    }

    public void CreatePrefabInPoolFirst()
    {
        PrefabNeedToCreateInPool.Preload(listPrefabNeedToCreateInPool);
        if (GamePlayManager.instance?.currentGamePlayInfo is not { } rules)
            return;
        Prepare(effectArmoredDefault, rules.enemiesHaveArmor ? many : some);
        if (rules.enemiesCanIncreaseColdResistance)
            Prepare(effectResistanceColdDefault, many);
        if (rules.enemiesCanIncreasePoisonResistance)
            Prepare(effectResistancePoisonDefault, many);
        if (!rules.enemiesCanBoostElemental)
            return;
        foreach (var mark in effectInscreaseElementalDefault.Values.Concat(effectDescreaseElementalDefault.Values))
            Prepare(mark, many);
    }

    private static void Prepare(Template mark, (int Strong, int Weak) counts)
    {
        int count = DeviceTierDetector.Instance.Tier == DeviceTier.LowEnd ? counts.Weak : counts.Strong;
        if (mark != null)
            Pools.Of(Constant.poolNameEffect).PreloadGradually(mark, count, perFrame: 1);
    }
}
