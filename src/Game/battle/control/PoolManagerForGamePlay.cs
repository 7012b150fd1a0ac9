using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The effects that every battle needs, held ready in the pools.</summary>
public class PoolManagerForGamePlay : Component
{
    private const int MarksOfMany = 20, MarksOfSome = 10;

    public Template effectArmoredDefault;
    public Template effectFreezeDefault;
    public Template effectStunnedDefault;
    public Template effectParalysedDefault;
    public Template effectResistanceColdDefault;
    public Template effectResistancePoisonDefault;

    /// <summary>By element: a shot of that element is strong here, or weak.</summary>
    public Dictionary<ICharacterController.Element, Template> effectInscreaseElementalDefault = [];

    public Dictionary<ICharacterController.Element, Template> effectDescreaseElementalDefault = [];

    public Template effectHitDownDefault;
    public Template effectHitUpDefault;
    public Template effectMonsterDieSmallDefault;
    public Template effectMonsterDieLargeDefault;

    /// <summary>What becomes of a foe's shot that is swept away.</summary>
    public Template effectShotFizzles;

    public Template effectGoldenExplosion;
    public Template effectGoldenEnemies;

    /// <summary>Copies of each, by pool.</summary>
    public List<PrefabNeedToCreateInPool> listPrefabNeedToCreateInPool = [];

    public void CreatePrefabInPoolFirst()
    {
        PrefabNeedToCreateInPool.Preload(listPrefabNeedToCreateInPool);
        if (GamePlayManager.instance?.currentGamePlayInfo is not { } rules)
            return;
        Prepare(effectArmoredDefault, rules.enemiesHaveArmor ? MarksOfMany : MarksOfSome);
        if (rules.enemiesCanIncreaseColdResistance)
            Prepare(effectResistanceColdDefault, MarksOfMany);
        if (rules.enemiesCanIncreasePoisonResistance)
            Prepare(effectResistancePoisonDefault, MarksOfMany);
        if (!rules.enemiesCanBoostElemental)
            return;
        foreach (var mark in effectInscreaseElementalDefault.Values.Concat(effectDescreaseElementalDefault.Values))
            Prepare(mark, MarksOfMany);
    }

    private static void Prepare(Template mark, int count)
    {
        if (mark != null && !Pools.Of(Constant.poolNameEffect).Has(mark))
            Pools.Of(Constant.poolNameEffect).PreloadGradually(mark, count, perFrame: 1);
    }
}
