using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A boss that is gone in one place and there in another. Meanwhile nothing reaches him.</summary>
public class BossVanish : Component
{
    private const float TimeToCome = 0.7f;

    private static readonly Vector2 away = new(0, 100);

    public Template appearEffectPrefab;
    public AudioClip sfxAppear;
    public string fadeOutTrigger = "FadeOut";
    public string fadeInTrigger = "FadeIn";

    private Vector2 prePosFadeOut;
    private bool fadeOuting;

    public IEnumerator FadeOut(IBossController boss)
    {
        if (fadeOuting)
            yield break;
        if (sfxAppear != null)
            AudioManager.PlaySound(sfxAppear);
        ShowEffect(boss.Object.Position);
        // After a ram he is below the view.
        prePosFadeOut = boss.IsInsideView ? boss.Object.Position : boss.standing;
        (boss.canBeDamaged, fadeOuting) = (false, true);
        yield return boss.Act(fadeOutTrigger);
        boss.Object.Position = away;
    }

    /// <summary>The effect is there first, so that nobody finds him in his face.</summary>
    public IEnumerator FadeIn(IBossController boss, Vector2 newPosition)
    {
        ShowEffect(newPosition);
        yield return boss.WaitForSeconds(TimeToCome);
        boss.Object.Position = newPosition;
        (boss.canBeDamaged, fadeOuting) = (true, false);
        yield return boss.Act(fadeInTrigger);
    }

    /// <summary>Whatever ends him or his deed finds him where he was.</summary>
    public void ComeBack(IBossController boss)
    {
        if (!fadeOuting)
            return;
        boss.Object.Position = prePosFadeOut;
        (boss.canBeDamaged, fadeOuting) = (true, false);
        boss.Clips.Play("Idle");
    }

    private void ShowEffect(Vector2 place) => GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(appearEffectPrefab, place);
}

/// <summary>Fires, and is elsewhere before the answer comes.</summary>
public class BossSkillHop : BossSkillWithGuns
{
    public BossVanish vanish;
    public int hops = 3;
    public Vector2 positionMin = new(-1.35f, 2.2f);
    public Vector2 positionMax = new(1.35f, 3.2f);

    /// <summary>Seconds that he stays away.</summary>
    public float delayAfterFadeOut = 0.3f;

    public override IEnumerator Play()
    {
        for (int i = 0; i < hops; i++)
        {
            foreach (var gun in guns)
                ShowCharge(gun);
            Sound(sfxCharge);
            yield return boss.Act(trigger);
            Sound(sfxShot);
            yield return boss.Fire(guns);
            var next = boss.NextPlace(positionMin, positionMax);
            yield return vanish.FadeOut(boss);
            yield return boss.WaitForSeconds(delayAfterFadeOut);
            yield return vanish.FadeIn(boss, next);
        }
    }

    public override void Stop()
    {
        base.Stop();
        vanish.ComeBack(boss);
    }
}

/// <summary>
/// Sows shots that stay in the air, appears on the other side, and calls them back: now they come from behind.
/// </summary>
public class BossSkillRecall : BossSkillWithGuns
{
    public BossVanish vanish;

    /// <summary>Half of the way between the two sides.</summary>
    public Vector2 stand = new(1.2f, 3);

    public int volleys = 3;

    /// <summary>Seconds before they start.</summary>
    public float delayBeforeRecall = 0.5f;

    /// <summary>Seconds of the way back: near or far, all arrive together.</summary>
    public float timeOfRecall = 1.2f;

    public string recallTrigger = "Recall";
    public AudioClip sfxRecall;

    /// <summary>Shows from where they will come.</summary>
    public Template prefabWaitingEffect;

    private const float TimeToSow = 0.7f;

    /// <summary>Nobody has to wait as long as that.</summary>
    private const float LongestWait = 30;

    private readonly List<Held<BulletController>> sown = [];
    private IGunOfBossController gun;

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        gun = (IGunOfBossController)guns[0];
        sown.Clear();
    }

    public override IEnumerator Play()
    {
        float side = World.Random.Chance(0.5f) ? 1 : -1;
        yield return vanish.FadeOut(boss);
        yield return vanish.FadeIn(boss, stand with { X = side * stand.X });
        for (int i = 0; i < volleys; i++)
        {
            ShowCharge(gun);
            yield return boss.Act(trigger);
            Sound(sfxShot);
            Sow(i);
        }
        yield return vanish.FadeOut(boss);
        yield return vanish.FadeIn(boss, stand with { X = -side * stand.X });
        Sound(sfxRecall);
        foreach (var nail in sown)
        {
            if (nail.Current is { isInstalled: true, IsSpent: false } bullet)
                GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(prefabWaitingEffect, bullet.Object.Position);
        }
        boss.Clips.Trigger(recallTrigger);
        yield return boss.WaitForSeconds(delayBeforeRecall);
        Recall();
        yield return boss.WaitForSeconds(1.6f);
    }

    public override void Stop()
    {
        base.Stop();
        vanish.ComeBack(boss);
        Recall();
    }

    /// <summary>A fan that stops in the lower half of the view, each volley between the ones before.</summary>
    private void Sow(int volley)
    {
        int count = gun.numerOfBulletPerWave;
        var from = gun.Object.Position;
        for (int i = 0; i < count; i++)
        {
            float way = (i + 0.5f + (volley % 2 * 0.5f)) / (count + 0.5f) * 2 - 1;
            var place = new Vector2(way * 2.6f, -0.6f - 1.3f * volley);
            var nail = gun.Load(from, Vector2.Normalize(place - from), gun.speedOfBullet);
            nail.timeMoveToFirstPoint = TimeToSow;
            nail.SetUpMoveToFirstPointAndShot(place, LongestWait, 0, 0, false, false, null, Ease.OutQuad, Ease.Linear);
            sown.Add(new(nail));
        }
    }

    private void Recall()
    {
        foreach (var held in sown)
        {
            if (held.Current is not { isInstalled: true, IsSpent: false } nail)
                continue;
            var from = nail.Object.Position;
            var way = gun.Object.Position - from;
            var again = gun.Load(from, Vector2.Normalize(way), way.Length() / timeOfRecall);
            again.SetDestination(gun.Object.Position);
            again.SetUpMove(Ease.InQuad);
            nail.SelfDestruction();
        }
        sown.Clear();
    }
}
