using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// A boss falls slowly, and everything that is left of its side falls with it.
public partial class IBossController
{
    private const float TimeToFall = 2;
    private const float TimeOfExplosions = 0.11f;

    public Template prefabSmallExplosion;

    /// <summary>Where the small explosions are, around its place.</summary>
    public Vector2 sizeOfExplosions = new(1.6f, 1.2f);

    /// <summary>Only the stage's own boss ends the stage; a mini-boss falls while its waves go on.</summary>
    private static bool EndsStage => Battle?.waveManager?.currentState == WaveManager.State.CreateWaveBoss;

    public override void DestroyEnemy()
    {
        if (!Object.Alive() || !Object.ActiveInScene)
            return;
        Battle?.bossHealthBar?.Hide(true);
        if (EndsStage)
        {
            Battle.btnPause?.SetUninteractable();
            Battle.btnSkill?.Hide(true);
        }
        if (Battle?.waveManager is { } waves)
            waves.subState = WaveManager.SubState.None;
        base.DestroyEnemy();
    }

    protected override void BeganToDie()
    {
        base.BeganToDie();
        // Skills, moves and rage end here; the death itself begins after this.
        StopRoutines();
        EndRage();
        foreach (var skill in skills)
            skill.CleanUp();
        if (Battle is not { } battle)
            return;
        if (EndsStage)
            battle.waveManager.subState = WaveManager.SubState.BossIsDying;
        foreach (var enemy in battle.enemyContainer.listEnemies.ToArray())
        {
            if (enemy.isBoss)
                continue;
            if (enemy.typeEnemy == TypeEnemy.Unknown)
                enemy.DestroyEnemy();
            else
                enemy.SetUpDie();
        }
    }

    protected override IEnumerator DoActionDie(bool forceGolden)
    {
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossDie);
        if (myAnimator.Alive())
            myAnimator.Speed = 0;
        var from = Object.Position;
        for (float time = 0, next = 0; time < TimeToFall; time += Time.Delta)
        {
            if (time >= next)
            {
                next += TimeOfExplosions;
                var place = new Vector2(World.Random.Range(-1f, 1f), World.Random.Range(-1f, 1f)) * sizeOfExplosions;
                Battle?.effectManager?.CreateEffect(prefabSmallExplosion, from + place);
                AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossSmallExplosion);
                Battle?.shakeController?.SetUpShakeWorldPoint(0.15f, 0.04f);
            }
            Object.Position = from + new Vector2(MathF.Sin(time * 60) * 0.04f, -0.25f * time);
            yield return null;
        }
        yield return DoActionDieIEnemyController(null, forceGolden);
    }

    protected override void PlaySoundWhenDie() => AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.explosionBomb);

    protected override void CountTotalEnemiesKilled()
    {
        base.CountTotalEnemiesKilled();
        if (Battle is not { collectionInfo: var tally, waveManager: { } waves })
            return;
        int stage = waves.indexStage + 1;
        if (typeEnemy is >= TypeEnemy.Boss01 and <= TypeEnemy.Boss10)
            tally.numBossKilled[typeEnemy - TypeEnemy.Boss01 + 1]++;
        if (tally.specialSkillUsedCount == 0)
        {
            tally.maxStageWithoutSpecialSkill = stage;
            if (tally.teamPowerUpCollectedCount + tally.dualShotCollectedCount + tally.doubleScoreCollectedCount == 0)
                tally.maxStageWithoutAnyPowerUp = stage;
        }
        if (tally.healthLost <= 0)
            tally.maxStageWithoutLosingHealth = stage;
    }
}
