using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Smaller ones come out of it when it dies. Its life, and its place in the wave, end with the last of them.</summary>
public class MonsterSplit : MonsterBehaviour
{
    /// <summary>Monsters that come out of it. They take turns.</summary>
    public List<Template> childPrefabs = [];

    /// <summary>Whole numbers, both ends included.</summary>
    public RandomValue numberOfChildSpawnedWhenDie = new(2, 2);

    /// <summary>How far aside they fly for each unit up.</summary>
    public float spread = 1;

    [NotCopied] private Action<IWaveController> childFinished;
    private int living;

    public override void Reset() => living = 0;

    public override void OnDied()
    {
        if (monster.TurnsToGold || IsLastGuardianFalling)
            return;
        int count = World.Random.Range((int)numberOfChildSpawnedWhenDie.min, (int)numberOfChildSpawnedWhenDie.max + 1);
        living = count;
        for (int i = 0; i < count; i++)
        {
            var child = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(childPrefabs[i % childPrefabs.Count], Object.Position);
            child.element = monster.element;
            child.Install(monster.hpLevel, monster.atkLevel, monster.index + i);
            child.Membership.OnFinished = childFinished ??= ChildFinished;
            child.Run();
            float side = count == 1 ? 0 : 2f * i / (count - 1) - 1;
            child.Get<MonsterMover>()?.Launch(new Vector2(side * spread, 1));
        }
    }

    public override bool HoldsRemoval() => living > 0;

    private void ChildFinished(IWaveController child)
    {
        if (--living == 0)
            monster.Leave();
    }
}
