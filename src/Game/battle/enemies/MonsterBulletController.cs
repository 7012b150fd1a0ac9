using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A shot of the enemies that can be shot down: it flies like any bullet and carries a small monster.</summary>
public class BulletContainMonsterController : BulletController
{
    public Template monsterPrefab;

    /// <summary>At its destination it bursts as if it had been shot down.</summary>
    public bool burstsAtDestination;

    private Held<MonsterBulletController> monster;
    private float fullSpeed;

    protected override void Prepare(IGunController gun)
    {
        fullSpeed = speed;
        var waves = GamePlayManager.instance?.waveManager;
        var made = Pools.Of(Constant.poolNameMonster).Spawn<MonsterBulletController>(monsterPrefab, Object.Position, 0, Object);
        monster = new(made);
        made.carrier = this;
        made.Install(waves?.waveHpLevel ?? 1, waves?.waveAttackLevel ?? 1, 1000 - 10 * indexOfBullet);
        made.Run();
    }

    /// <summary>Slow and freeze of the monster hold the shot.</summary>
    public void SetSpeedMultiplier(float value) => ChangeSpeed(fullSpeed, value);

    protected override void EndFlight()
    {
        if (burstsAtDestination && monster.Current is { } carried)
            carried.SetUpDie();
        else
            base.EndFlight();
    }

    public override void SelfDestruction()
    {
        var carried = monster.Current;
        monster = default;
        if (carried != null)
            carried.DestroyEnemy();
        base.SelfDestruction();
    }
}

/// <summary>What such a shot carries. It bursts when it is shot down and when it touches the ship.</summary>
public class MonsterBulletController : IMonsterController
{
    public BulletContainMonsterController? carrier { get; set; }

    public override bool IsNormalEnemy => false;

    public override void DestroyEnemy()
    {
        var shot = carrier;
        carrier = null;
        base.DestroyEnemy();
        shot?.SelfDestruction();
    }

    public override void ResetData()
    {
        base.ResetData();
        carrier = null;
    }

    protected override void PaceChanged()
    {
        base.PaceChanged();
        carrier?.SetSpeedMultiplier(pace);
    }

    protected override void BeganToDie()
    {
        base.BeganToDie();
        carrier?.SetSpeedMultiplier(0);
    }

    protected override void CountTotalEnemiesSummoned()
    {
    }

    protected override void CountTotalEnemiesKilled()
    {
        if (Battle?.collectionInfo is { } tally)
            tally.numBulletsDestroyed++;
    }

    protected override void OnContactEnter(Collider other)
    {
        if (other.Object.Layer == World.Layers[BattleLayers.Player] && state == State.attack)
        {
            Battle?.effectManager?.CreateEffect(effDiePrefab, Object.Position);
            DestroyEnemy();
        }
        else
            base.OnContactEnter(other);
    }
}
