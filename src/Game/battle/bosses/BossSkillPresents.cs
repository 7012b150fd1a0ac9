using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What he does with presents: they hang in the air, and he throws small ones in fans and hops aside.</summary>
public class BossSkillPresents : BossSkillWithHelpers
{
    public Template prefabSummoningBallController;
    public Template prefabSummonBallEffect;
    public AudioClip chargeAudioClip;

    public int bunnyQuantityBossShootInPhase2 = 3;

    /// <summary>Units a second.</summary>
    public float bunnyFlyingSpeedInPhase2 = 5;

    /// <summary>Seconds after each fan.</summary>
    public float bunnyBossShootPhase2Delay = 0.1f;

    /// <summary>Small ones of a fan, and its degrees.</summary>
    public int bunntyQuantityInOneShotInPhase2 = 3;

    public float bunnyRangeInPhase2 = 90;
    public float bossMoveRangeInPhase2 = 1.5f;

    /// <summary>The place where the boss stands with them.</summary>
    public Vector2 place = new(0, 3);

    public Vector2 placeOfPresents = new(1, 1.5f);

    private bool hasPresents;
    private int at;

    public override IEnumerable<(Template? Helper, int Count)> Needs => [(prefabHelper, 20), (prefabSummoningBallController, 2)];

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        (hasPresents, at) = (false, 0);
    }

    public override IEnumerator Play()
    {
        if (!hasPresents)
            yield return Unpack();
        BossCue.ProtectShip();
        yield return boss.WaitForSeconds(1);
        for (int i = 0; i < bunnyQuantityBossShootInPhase2; i++)
        {
            yield return boss.Act("SummonBoth");
            for (int one = 0; one < bunntyQuantityInOneShotInPhase2; one++)
            {
                var jumper = Create(boss.Object.Position);
                float angle = bunnyRangeInPhase2 * (one / MathF.Max(bunntyQuantityInOneShotInPhase2 - 1, 1) - 0.5f);
                jumper.ThrowAt(jumper.Object.Position + Angles.Direction(angle - 90), bunnyFlyingSpeedInPhase2);
            }
            yield return boss.WaitForSeconds(bunnyBossShootPhase2Delay);
        }
        at = (at + World.Random.Range(1, 3) + 1) % 3 - 1;
        yield return boss.MoveTo(place with { X = at * bossMoveRangeInPhase2 }, 0.4f);
    }

    private IEnumerator Unpack()
    {
        yield return boss.MoveTo(place, 0.4f);
        if (chargeAudioClip != null)
            AudioManager.PlaySound(chargeAudioClip);
        yield return boss.Act("LaserBegin");
        yield return boss.WaitForSeconds(0.5f);
        for (int side = -1; side <= 1; side += 2)
        {
            var place = placeOfPresents with { X = side * placeOfPresents.X };
            GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(prefabSummonBallEffect, place);
            Create(prefabSummoningBallController, place);
        }
        hasPresents = true;
    }
}
