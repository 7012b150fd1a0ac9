using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// A boss falls slowly: explosions that come faster and faster, part after part breaks off, and everything that is left of
// its side falls with it. Then time holds its breath, and the rest bursts.
public partial class IBossController
{
    private const float TimeToFall = 2;
    private const float TimeToComeBack = 0.4f;
    private const float LongestExplosionPause = 0.2f, ShortestExplosionPause = 0.05f;
    private const float SlowMotion = 0.25f;
    private const float TimeOfSlowMotion = 0.5f;

    private static readonly Color heat = new(1, 0.95f, 0.8f, 1);

    public Template prefabSmallExplosion;

    /// <summary>Width and height of the room around its place in which the small explosions are.</summary>
    public Vector2 sizeOfExplosions = new(1.6f, 1.2f);

    public override void DestroyEnemy()
    {
        if (!Object.IsThere())
            return;
        Battle?.bossHealthBar?.Hide(true);
        // A mini-boss often falls while his waves go on.
        if (Battle is { waveManager: { } waves } battle)
        {
            if (waves.subState == WaveManager.SubState.BossIsDying)
            {
                battle.btnPause?.Hide();
                battle.btnSkill?.Hide(true);
            }
            waves.GuardianHasFallen();
        }
        base.DestroyEnemy();
    }

    public override void ResetData()
    {
        // Whose battle is left in the middle of a skill has something in hand.
        if (isInstalled)
            PutSkillsAway();
        base.ResetData();
        CurrentSkill = ordered = null;
        isUltiMode = false;
        Object.Rotation = 0;
        foreach (var gun in guns)
            gun.ResetData();
    }

    private void PutSkillsAway()
    {
        foreach (var skill in skills)
        {
            skill.Stop();
            skill.CleanUp();
        }
    }

    protected override void BeganToDie()
    {
        base.BeganToDie();
        // Skills, moves and rage end here; the death itself begins after this.
        StopRoutines();
        ClearAllStatusEffect();
        EndRage();
        foreach (var limb in limbs)
            limb.state = State.die;
        // However his last deed has turned him, he falls like that.
        var (turned, side) = (Object.Rotation, figure?.Object.LocalScale.X ?? 1);
        PutSkillsAway();
        Object.Rotation = turned;
        if (figure?.Object is { } body)
            body.LocalScale = new(MathF.CopySign(body.LocalScale.X, side), body.LocalScale.Y);
        if (Battle is not { } battle)
            return;
        battle.SweepFoeShots();
        foreach (var enemy in battle.enemyContainer.listEnemies.ToArray())
        {
            if (enemy.isBoss)
                continue;
            if (enemy.typeEnemy != TypeEnemy.Unknown)
            {
                enemy.SetUpDie();
                continue;
            }
            // Nobody is simply gone.
            if (enemy.IsInsideView)
                enemy.ShowDeath();
            enemy.DestroyEnemy();
        }
        battle.waveManager?.GuardianFalls();
    }

    protected override IEnumerator DoActionDie(bool forceGolden)
    {
        // Poison goes on while he is above the view in a leap, or below it after a ram.
        if (!IsInsideView)
        {
            Object.Position = standing with { Y = Constant.CameraTopRight().Y + bodyCharInfo.sizeOnCamera.Y };
            yield return ComeToPlace(TimeToComeBack, Ease.OutQuad);
        }
        SlowDown();
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossDie);
        if (myAnimator.Alive())
        {
            // Who has no last words stands still.
            bool hasClip = myAnimator.HasState("Die");
            myAnimator.Speed = hasClip ? 1 : 0;
            if (hasClip)
                myAnimator.Play("Die");
        }
        var from = Object.Position;
        float turned = Object.Rotation, side = World.Random.Chance(0.5f) ? -1 : 1;
        float nextExplosion = 0, nextPart = 0.4f;
        for (float time = 0; time < TimeToFall; time += Time.Delta)
        {
            float way = time / TimeToFall;
            if (time >= nextExplosion)
            {
                nextExplosion += LongestExplosionPause + (ShortestExplosionPause - LongestExplosionPause) * way;
                ExplodeNear(from, way);
            }
            if (time >= nextPart && brokenParts < parts.Count)
            {
                nextPart += (TimeToFall - time) / (parts.Count - brokenParts + 1);
                BreakNextPart();
            }
            Tint(heat with { A = way * way * (0.6f + 0.4f * MathF.Sin(time * 50)) });
            Object.Position = from + new Vector2(MathF.Sin(time * 60) * (0.03f + 0.04f * way), -0.35f * way * way);
            Object.Rotation = turned + side * 9 * way * way;
            yield return null;
        }
        SlowDown();
        yield return LastSteps(forceGolden);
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

    /// <summary>The blow that felled it.</summary>
    private static void CountFall(IBulletInfo? shot)
    {
        if (shot == null || Battle?.collectionInfo is not { } tally)
            return;
        if (shot.style == IBulletInfo.BulletStyle.skill)
            tally.numBossKilledUsingSpecialSkill++;
        if (shot.whoShot is IPetController)
            tally.numBossKilledUsingPet++;
    }

    /// <summary>The ship's own slow motion comes first.</summary>
    private static void SlowDown()
    {
        if (Battle is { IsPauseGame: false, timeScaleManager: var time } && !time.IsTweeningTimeScale())
            time.TweenTimeScale(SlowMotion, time.currenTimeScale, TimeOfSlowMotion);
    }

    private void ExplodeNear(Vector2 middle, float way)
    {
        var place = new Vector2(World.Random.Range(-1f, 1f), World.Random.Range(-1f, 1f)) * sizeOfExplosions;
        if (Battle?.effectManager?.CreateEffect(prefabSmallExplosion, middle + place) is { } explosion)
            explosion.Object.LocalScale *= World.Random.Range(0.8f, 1.2f + way);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossSmallExplosion);
        Battle?.shakeController?.SetUpShakeWorldPoint(0.2f, 0.03f + 0.06f * way);
    }
}
