using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The effects that every battle needs, held ready in the pools.</summary>
public class PoolManagerForGamePlay : Component
{
    public Template effectArmoredDefault;
    public Template effectFreezeDefault;
    public Template effectStunnedDefault;
    public Template effectParalysedDefault;
    public Template effectResistanceColdDefault;
    public Template effectResistancePoisonDefault;

    /// <summary>By element: a shot of that element is strong here, or weak.</summary>
    public Dictionary<ICharacterController.Element, Template> effectInscreaseElementalDefault = [];

    public Dictionary<ICharacterController.Element, Template> effectDescreaseElementalDefault = [];

    public Template effectHitDefault;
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

    public void CreatePrefabInPoolFirst() => PrefabNeedToCreateInPool.Preload(listPrefabNeedToCreateInPool);
}
