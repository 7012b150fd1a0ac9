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

    /// <summary>Small ones that a present throws at the ship, one after the other, once it has begun.</summary>
    public int bunnyQuantityBallShoot = 3;

    private const float SpeedFromPresent = 5, PauseOfPresent = 2, TimeBetweenThrows = 0.35f;

    private readonly List<IBossUnderlingController> presents = [];
    private int at;

    /// <summary>They have come, whatever has become of them.</summary>
    public bool HasPresents { get; private set; }

    /// <summary>Also for who has brought him past this phase at one blow.</summary>
    public override bool IsDue => !HasPresents && toPhase >= fromPhase && boss.phase >= fromPhase && boss.state == IEnemyController.State.attack;

    public override IEnumerable<(Template? Helper, int Count)> Needs => [(prefabHelper, 20), (prefabSummoningBallController, 2)];

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        (HasPresents, at) = (false, 0);
        presents.Clear();
    }

    public override IEnumerator Play()
    {
        yield return Unpack();
        BossCue.ProtectShip();
        yield return boss.WaitForSeconds(1);
        for (int i = 0; i < bunnyQuantityBossShootInPhase2 && IsOpen; i++)
        {
            yield return boss.Act("SummonBoth");
            if (!IsOpen)
                yield break;
            for (int one = 0; one < bunntyQuantityInOneShotInPhase2; one++)
            {
                var jumper = Create(boss.Object.Position);
                float angle = bunnyRangeInPhase2 * (one / MathF.Max(bunntyQuantityInOneShotInPhase2 - 1, 1) - 0.5f);
                jumper.ThrowAt(jumper.Object.Position + Angles.Direction(angle - 90), bunnyFlyingSpeedInPhase2);
            }
            yield return boss.WaitForSeconds(bunnyBossShootPhase2Delay);
        }
        if (!IsOpen)
            yield break;
        at = (at + World.Random.Range(1, 3) + 1) % 3 - 1;
        yield return boss.MoveTo(place with { X = at * bossMoveRangeInPhase2 }, 0.4f);
    }

    /// <summary>The presents of this fight, once.</summary>
    public IEnumerator Unpack()
    {
        if (HasPresents)
            yield break;
        yield return boss.MoveTo(place, 0.4f);
        if (chargeAudioClip != null)
            AudioManager.PlaySound(chargeAudioClip);
        yield return boss.Act("LaserBegin");
        yield return boss.WaitForSeconds(0.5f);
        for (int side = -1; side <= 1; side += 2)
        {
            var place = placeOfPresents with { X = side * placeOfPresents.X };
            GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(prefabSummonBallEffect, place);
            presents.Add(Create(prefabSummoningBallController, place));
        }
        HasPresents = true;
    }

    /// <summary>From now on each of them throws small ones at the ship, every few seconds.</summary>
    public void ShootPlayer()
    {
        foreach (var present in presents)
            present.Do(Shoot(present));
    }

    protected override void Forget(IBossUnderlingController helper)
    {
        base.Forget(helper);
        presents.Remove(helper);
    }

    private IEnumerator Shoot(IBossUnderlingController present)
    {
        for (; ; )
        {
            yield return present.WaitForSeconds(PauseOfPresent);
            var way = present.DirectionToShip(present.Object.Position);
            for (int i = 0; i < bunnyQuantityBallShoot; i++)
            {
                Create(present.Object.Position).ThrowAt(present.Object.Position + way, SpeedFromPresent);
                yield return present.WaitForSeconds(TimeBetweenThrows);
            }
        }
    }
}

/// <summary>Lets the presents throw by themselves.</summary>
public class BossSkillPresentsThrow : BossSkill
{
    public BossSkillPresents presents;

    public override IEnumerator Play()
    {
        yield return presents.Unpack();
        presents.ShootPlayer();
    }
}
