using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Helpers sink down in rows, all across the view. The boss shoots some of them loose, and those drop fast: who watches his shots
/// knows which.
/// </summary>
public class BossSkillHail : BossSkillWithHelpers
{
    private const float TimeToAppear = 0.3f;

    /// <summary>Units between shot and helper.</summary>
    private const float Touch = 0.4f;

    public int rows = 3;
    public int countInRow = 6;

    /// <summary>How many of a row drop.</summary>
    public int countToDrop = 5;

    /// <summary>How many one throw shoots loose.</summary>
    public RandomValue dropAtOnce = new(1, 1);

    public float heightOfRow = 2.4f;

    // Units a second.
    public float speed = 1.1f;
    public float speedOfDrop = 6;
    public float speedOfShot = 10;

    public string summonTrigger = "Summon";
    public string throwTrigger = "Shot";
    public Template prefabEffectWhenHit;
    public AudioClip sfxCall;
    public AudioClip sfxShot;

    public override IEnumerable<(Template? Helper, int Count)> Needs => [(prefabHelper, 2 * countInRow)];

    public override IEnumerator Play()
    {
        yield return boss.MoveTo(boss.standing, 0.3f);
        for (int row = 0; row < rows; row++)
        {
            yield return boss.Act(summonTrigger);
            Sound(sfxCall);
            var fresh = new List<IBossUnderlingController>();
            for (int i = 0; i < countInRow; i++)
            {
                var helper = Create(boss.Object.Position);
                fresh.Add(helper);
                helper.Do(Sink(helper, new((i - (countInRow - 1) / 2f) * Constant.SizeOfCamera().X / countInRow, heightOfRow)));
            }
            yield return boss.WaitForSeconds(TimeToAppear + 0.2f);
            World.Random.Shuffle(fresh);
            for (int dropped = 0; dropped < countToDrop;)
            {
                int together = World.Random.Range((int)dropAtOnce.min, (int)dropAtOnce.max + 1);
                var targets = fresh.GetRange(dropped, Math.Min(together, countToDrop - dropped)).FindAll(helper => Helpers.Contains(helper));
                dropped += together;
                if (targets.Count == 0)
                    continue;
                yield return boss.Act(throwTrigger);
                Sound(sfxShot);
                foreach (var target in targets.Where(helper => Helpers.Contains(helper)))
                    target.Do(Drop(target));
            }
            yield return boss.WaitForSeconds(1);
        }
    }

    private IEnumerator Sink(IBossUnderlingController helper, Vector2 place)
    {
        yield return helper.MoveTo(place, TimeToAppear);
        yield return Fall(helper, speed);
    }

    /// <summary>It sinks on until the shot has reached it.</summary>
    private IEnumerator Drop(IBossUnderlingController helper)
    {
        var from = Needed(gun).Object.Position;
        var shot = gun.Load(from, Vector2.Normalize(helper.Object.Position - from), speedOfShot);
        int life = shot.Object.LifeNumber;
        shot.rotSpeed = -1;
        shot.SetUpFollow(helper.Object);
        while (IsFlying() && Vector2.Distance(shot.Object.Position, helper.Object.Position) > Touch)
        {
            helper.Object.Position -= new Vector2(0, speed * helper.bulletSpeedMultiplierThisLevel * Time.Delta);
            yield return null;
        }
        if (!IsFlying())
        {
            // The squad has wiped it away.
            yield return Fall(helper, speed);
            yield break;
        }
        shot.SelfDestruction();
        GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(prefabEffectWhenHit, helper.Object.Position);
        helper.Clips.Trigger("Hit");
        yield return Fall(helper, speedOfDrop);

        bool IsFlying() => shot.Object.LifeNumber == life && shot.Object.ActiveInScene && !shot.IsSpent;
    }

    private static IEnumerator Fall(IBossUnderlingController helper, float speed)
    {
        float below = -Constant.CameraTopRight().Y - 1;
        while (helper.Object.Position.Y > below)
        {
            helper.Object.Position -= new Vector2(0, speed * helper.bulletSpeedMultiplierThisLevel * Time.Delta);
            yield return null;
        }
        helper.DestroyEnemy();
    }
}
