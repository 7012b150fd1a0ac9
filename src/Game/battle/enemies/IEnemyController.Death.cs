using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// Death takes a few frames, one step in each, so that many deaths at once do not crowd one frame.
public partial class IEnemyController
{
    private const float MostMeleeDistance = 2.5f;

    /// <summary>Shown when it dies, in the colours of its element.</summary>
    public Template? effDiePrefab;

    /// <summary>Shown when it dies where explosions are plain; without one it is the other.</summary>
    public Template? effDiePrefabOld;

    public EnemyDrops? drops;

    [NotCopied] private StepsOfDeath lastSteps;

    /// <summary>It begins to die. Only the first call counts.</summary>
    public virtual void SetUpDie() => BeginToDie(forceGolden: false);

    /// <summary>The wave turns all its members to gold.</summary>
    public void SetUpDieForceDrop() => BeginToDie(forceGolden: true);

    /// <summary>It becomes gold, with all that is in it.</summary>
    protected internal bool TurnsToGold => state == State.die && lastSteps.IsGolden;

    /// <summary>What is left of its death happens in this call.</summary>
    public void BurstNow()
    {
        if (state != State.die || !Object.IsThere())
            return;
        StopRoutines();
        if (!lastSteps.AreUnderWay)
            LastSteps(forceGolden: false);
        while (lastSteps.MoveNext())
        {
        }
    }

    /// <summary>
    /// The last step of every life, dead or gone: out of the list of the living, the wave is told, back to the pool.
    /// </summary>
    public virtual void DestroyEnemy()
    {
        if (!Object.IsThere())
            return;
        LeaveBattle();
        Battle?.callbackManager.callbackDestroyEnemy?.Invoke(this);
        Object.Despawn();
    }

    /// <summary>The wave and the registry hear that it is gone; its object is somebody else's.</summary>
    public void LeaveBattle()
    {
        var finished = Membership.OnFinished;
        Membership.OnFinished = null;
        finished?.Invoke(this);
        HideFromBattle();
    }

    /// <summary>Nobody sees, counts or aims at it any more.</summary>
    protected void HideFromBattle()
    {
        healthBar.Current?.Despawn();
        Battle?.enemyContainer?.RemoveEnemy(this);
    }

    protected virtual IEnumerator DoActionDie(bool forceGolden) => LastSteps(forceGolden);

    /// <summary>The end of every death.</summary>
    protected IEnumerator LastSteps(bool forceGolden)
    {
        lastSteps.Begin(forceGolden);
        return lastSteps;
    }

    protected virtual GamePlayManager.DropSource SourceOfTokens => isBoss ? GamePlayManager.DropSource.boss : GamePlayManager.DropSource.monster;

    /// <summary>What events drop falls from it besides; asked after its own drops.</summary>
    protected virtual bool GivesTokens => true;

    protected virtual void PlaySoundWhenDie() => AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.monsterDie);

    /// <summary>False when its luck or its template gives nothing.</summary>
    protected virtual bool DropItemWhenDie(bool forceGolden)
    {
        float rate = ItemDropRate;
        float multiplier = 1;
        if (!isBoss)
        {
            rate *= Rules.GoldDropMultiplier;
            multiplier = MathF.Max(1, rate);
        }
        if (Battle?.itemManager is not { } items || drops is not { listItemCanDrop.Count: > 0 } || !World.Random.Chance(forceGolden ? MathF.Max(rate, 1) : rate))
            return false;
        int count = drops.DrawCount(World.Random, multiplier);
        if (!isBoss && typeEnemy != TypeEnemy.Monster_MagicChest
            && World.Random.Chance((Battle.Mount?.parameterBonus?.percentGetDoubleCoinFromMonster ?? 0) / 100))
            count *= 2;
        if (isBoss && Battle.EventRules is { percentNumGoldItemDropBonusFromBoss: > 0 and var more })
            count += (int)MathF.Ceiling(more * count / 100);
        var bossesOnly = BattleMode.Current.DrawsBosses && Battle.currentGamePlayInfo is LimitedModeInfo { myMapDetail: { stageAllBoss: true } map } ? map : null;
        if (isBoss && bossesOnly != null)
            count = (int)MathF.Ceiling(bossesOnly.multiGoldStageAllBossInTower * count);
        if (count > 0)
            items.CreateItemsWithDelay(drops.listItemCanDrop, count, PlaceOfBody, hpLevel, isRich: bossesOnly != null);
        return true;
    }

    protected virtual void CountTotalEnemiesKilled()
    {
        if (Battle?.collectionInfo is not { } tally)
            return;
        if (countsAs == Tally.Bullet)
            tally.numBulletsDestroyed++;
        if (countsAs != Tally.Enemy)
            return;
        tally.numEnemiesKilled++;
        if (isBoss)
            tally.numBossesKilled++;
        else
            tally.numMonstersKilled++;
        if (typeEnemy is >= TypeEnemy.Monster_01 and <= TypeEnemy.Monster_60)
            tally.numMonsterKilled[typeEnemy - TypeEnemy.Monster_01 + 1]++;
        if (typeEnemy == TypeEnemy.EventMonster_01)
            tally.numEventMonster01Killed++;
    }

    /// <summary>The share of its deaths that drop something; more than 1 drops more.</summary>
    protected float ItemDropRate => Battle?.GetDropRateRemote(typeEnemy) is >= 0 and var remote ? remote : drops?.itemDropRate ?? 0;

    /// <summary>Kills close to the ship are worth more.</summary>
    public static int CheckDistanceToMount(bool isBoss, TypeEnemy typeEnemy, Vector2 posEnemy)
    {
        if (Battle?.Mount is not { } ship)
            return 0;
        if (isBoss || typeEnemy == TypeEnemy.Unknown)
            return 1;
        return Vector2.DistanceSquared(ship.Object.Position, posEnemy) switch
        {
            <= 1.25f * 1.25f => 4,
            <= MostMeleeDistance * MostMeleeDistance => 3,
            <= 5 * 5 => 2,
            _ => 1,
        };
    }

    private void AddScoreBonus()
    {
        if (Battle is not { } battle || !CheckLogicGamePlay.CheckCanAddScoreBonus(battle))
            return;
        var tally = battle.collectionInfo;
        int closeness = CheckDistanceToMount(isBoss, typeEnemy, PlaceOfBody);
        bool isDouble = battle.Mount is { isUsingDoubleScore: true };
        if (isDouble)
            closeness *= 2;
        int total = closeness * score;
        if (isDouble)
            tally.numScoreCollectedDuringDoubleScore += total;
        tally.score += total * battle.GetScoreOffset(tally.score);
        if (typeEnemy == TypeEnemy.Unknown || total < 1 || isBoss)
            return;
        if (BattleMode.Current.ShowsScoreOfKills)
            battle.floatingTextManager?.ShowScore(bodyCentre, score, closeness);
        if (closeness >= 3)
            tally.numMonstersKilledUsingMelee++;
    }

    private void TellOfDeath()
    {
        var died = callbackDie;
        callbackDie = null;
        died?.Invoke();
        Battle?.callbackManager.callbackEnemyDie?.Invoke();
        CountTotalEnemiesKilled();
        if (IsNormalEnemy)
            Battle?.IEnemyControllerOnDied(Object.Name);
    }

    private void BeginToDie(bool forceGolden)
    {
        if (!Object.IsThere() || !IsFighting)
            return;
        state = State.die;
        BeganToDie();
        RunSteps(DoActionDie(forceGolden));
    }

    /// <summary>Guns, plans and ways end here.</summary>
    protected virtual void BeganToDie()
    {
    }

    /// <summary>Whatever is wrong with a drop, the enemy leaves and its wave goes on.</summary>
    private void TryToDrop(bool forceGolden)
    {
        // It fell in an earlier attempt already.
        if (isBoss && MapResumeData.Current?.Find(typeEnemy) is { remainHP: <= 0 })
            return;
        try
        {
            bool hasDropped = DropItemWhenDie(forceGolden);
            if (!GivesTokens)
                return;
            if (SourceOfTokens != GamePlayManager.DropSource.monster)
                Battle?.itemManager?.Get<WordEventManager>()?.CreateItemWordEvent(PlaceOfBody, isBoss);
            // A boss gives its tokens along with its items, everybody else in any case.
            if (hasDropped || !isBoss)
                Battle?.CheckAndSpawnEventDropTokens(PlaceOfBody, SourceOfTokens, typeEnemy);
        }
        catch (Exception error)
        {
            World.Log.Error($"{this} could not drop", error);
        }
    }

    internal void ShowDeath(bool forceGolden = false)
    {
        var effect = forceGolden ? Battle?.poolManager?.effectGoldenEnemies : Rules.HasRichExplosions ? effDiePrefab : effDiePrefabOld ?? effDiePrefab;
        if (Battle?.effectManager?.CreateEffect(effect, bodyCentre) is not { } shown)
            return;
        shown.Object.LocalScale *= sizeEffectDependOnBodySize / 0.7f;
        if (element != Element.unknown)
            shown.Get<Effect>()?.SetPalette(element.Palette());
    }

    /// <summary>Enemies die all the time: each keeps its steps for all its lives.</summary>
    private sealed class StepsOfDeath(IEnemyController enemy) : IEnumerator
    {
        private const int Steps = 6;

        private int done;

        public object Current => null!;

        public bool AreUnderWay => done is > 0 and < Steps;

        public bool IsGolden { get; private set; }

        public void Begin(bool isForcedGolden)
        {
            Reset();
            IsGolden = isForcedGolden;
        }

        public void Reset() => done = 0;

        public bool MoveNext()
        {
            switch (done++)
            {
                case 0:
                    return true;
                case 1:
                    enemy.PlaySoundWhenDie();
                    enemy.TryToDrop(IsGolden);
                    return true;
                case 2:
                    enemy.ShowDeath(IsGolden);
                    return true;
                case 3:
                    if (enemy.shakeCameraInfo.canShake)
                        Battle?.shakeController?.SetUpShakeWorldPoint(enemy.shakeCameraInfo.timeShake, enemy.shakeCameraInfo.shakeIntensity);
                    enemy.AddScoreBonus();
                    return true;
                case 4:
                    enemy.TellOfDeath();
                    return true;
                default:
                    enemy.DestroyEnemy();
                    return false;
            }
        }
    }
}

/// <summary>What an enemy leaves behind. A few of these serve all enemies.</summary>
public class EnemyDrops : DataAsset
{
    /// <summary>0 to 1, and above for more than the drawn number.</summary>
    public float itemDropRate;

    public List<ItemTypeDrop> listItemCanDrop = [];

    /// <summary>Whole numbers, the greater one excluded unless both are equal.</summary>
    public RandomValue numItemCanDrop = new(1, 1);

    /// <summary>The part behind the point is the chance of one more.</summary>
    public int DrawCount(Rng random, float multiplier = 1)
    {
        if (numItemCanDrop.min > numItemCanDrop.max)
            return 0;
        float exact = random.Range((int)numItemCanDrop.min, (int)numItemCanDrop.max) * multiplier;
        int count = (int)exact;
        return random.Value < exact - count ? count + 1 : count;
    }
}
