/*
 * Gives a boss three skills that fight through helpers, which Create makes and Helpers keeps track
 * of. Each Play is a coroutine that moves the boss, plays his clips and steers the helpers step by
 * step. The flock changes sides from one Play to the next, while the presents stay up across Plays
 * and are hung only once after Install. The finale runs once per Install: it destroys the helpers
 * of the presents skill assigned to it, lets its own presents circle, and turns them into hunters
 * together. Install must come first, since it clears the flags that remember what has already
 * happened.
 */
using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A flock of small ones comes from one side, forms a ring, and is thrown at the ship in one go; then from the other side.</summary>
public class BossSkillFlock : BossSkillWithHelpers
{
    /// <summary>
    /// One of them takes the middle and the others form the ring, so 10 gives a ring of 9.
    /// </summary>
    public int bunnyQuantityBossSummonInPhase1 = 10;

    /// <summary>Units a second.</summary>
    public float bunnyFlyingSpeedInPhase1 = 8;

    /// <summary>Of the ring, to the right; he stands on the other side.</summary>
    public Vector2 place = new(1, 2.6f);

    /// <summary>
    /// How far he steps from the middle, away from the ring.
    /// </summary>
    public float reach = 1.2f;

    /// <summary>It looks to the left; mirrored it looks to the right.</summary>
    public SceneObject viewObject;

    public string summonTrigger = "SummonSide";
    public string throwTrigger = "Throw";
    public AudioClip sfxCome;
    public AudioClip sfxThrow;

    /// <summary>
    /// Seconds of the flight into the ring. Play waits just as long before the throw, so the ring
    /// is closed by then.
    /// </summary>
    private const float TimeToCome = 0.4f;

    /// <summary>
    /// 1 puts the ring on the right and him on the left, -1 the reverse. It turns over only at the
    /// end of Play, so a flock that was broken off comes from the same side again.
    /// </summary>
    private int side = 1;

    public override IEnumerable<(Template Helper, int Count)> Needs => [(prefabHelper, bunnyQuantityBossSummonInPhase1)];

    public override IEnumerator Play()
    {
        // With side 1 he goes to X = -1.2 and the ring hangs around X = 1; the scale of -1 then
        // mirrors him to face it.
        yield return boss.MoveTo(boss.standing with { X = -side * reach }, 0.4f);
        viewObject.LocalScale = new(-side, 1);
        yield return boss.Act(summonTrigger);
        var middle = place with { X = place.X * side };
        Call(middle);
        // The middle is already taken, so i starts at 1 and the circle is divided by one less: 10
        // small ones stand 40 degrees apart, at distance 1. With a quantity of 1 the loop is
        // skipped and nothing is divided by zero.
        for (int i = 1; i < bunnyQuantityBossSummonInPhase1; i++)
            Call(middle + Angles.Direction(i * 360f / (bunnyQuantityBossSummonInPhase1 - 1)));
        yield return boss.WaitForSeconds(TimeToCome);
        yield return boss.Act(throwTrigger);
        Throw();
        // There is no time limit: the skill lasts until the last small one has left Helpers.
        while (Helpers.Count > 0)
            yield return null;
        side = -side;
    }

    /// <summary>
    /// Small ones that were already called are thrown at once instead of being left hanging in the
    /// ring.
    /// </summary>
    public override void Stop()
    {
        viewObject.LocalScale = Vector2.One;
        Throw();
    }

    /// <summary>
    /// Every start is shifted by the same half width of the view, so the flock keeps its shape
    /// while it flies in.
    /// </summary>
    private void Call(Vector2 to)
    {
        var jumper = Create(to + new Vector2(side * Constant.HalfSizeOfCamera().X, 0));
        if (sfxCome != null)
            AudioManager.PlaySound(sfxCome);
        jumper.Do(jumper.MoveTo(to, TimeToCome));
    }

    /// <summary>Side by side, all the same way.</summary>
    private void Throw()
    {
        if (sfxThrow != null)
            AudioManager.PlaySound(sfxThrow);
        // Measured once, from the middle of the ring. A direction taken from each small one would
        // make their paths converge on the ship and the ring collapse.
        var direction = boss.DirectionToShip(place with { X = place.X * side });
        foreach (var jumper in Helpers.Where(static jumper => !jumper.IsHunting).ToList())
            jumper.ThrowAt(jumper.Object.Position + direction, bunnyFlyingSpeedInPhase1);
    }
}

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
    public float bossMoveRangeInPhase2 = 1.2f;
    public Vector2 placeOfPresents = new(2, 0.9f);

    private bool hasPresents;
    /// <summary>
    /// His place in steps of bossMoveRangeInPhase2: -1, 0 or 1.
    /// </summary>
    private int at;

    public override IEnumerable<(Template Helper, int Count)> Needs => [(prefabHelper, 20), (prefabSummoningBallController, 2)];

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
                // Spreads the fan evenly around its middle: 3 small ones over 90 degrees get -45,
                // 0 and 45, and the next line turns them to -135, -90 and -45. Max keeps a fan of
                // one from dividing 0 by 0, which would give NaN.
                float angle = bunnyRangeInPhase2 * (one / MathF.Max(bunntyQuantityInOneShotInPhase2 - 1, 1) - 0.5f);
                jumper.ThrowAt(jumper.Object.Position + Angles.Direction(angle - 90), bunnyFlyingSpeedInPhase2);
            }
            yield return boss.WaitForSeconds(bunnyBossShootPhase2Delay);
        }
        // Goes round the three places, so that a step of 1 or 2 ends on a different one: from 1, a
        // step of 1 gives 3 % 3 - 1 = -1, and a step of 2 gives 4 % 3 - 1 = 0.
        at = (at + World.Random.Range(1, 3) + 1) % 3 - 1;
        yield return boss.MoveTo(boss.standing with { X = at * bossMoveRangeInPhase2 }, 0.4f);
    }

    private IEnumerator Unpack()
    {
        yield return boss.MoveTo(boss.standing, 0.4f);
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
        // Set last, so an unpacking that was broken off is done again. Only Install clears it;
        // presents lost later are not replaced by the next Play.
        hasPresents = true;
    }
}

/// <summary>His last trick: six presents circle around him while he charges behind a shield, and then all of them burst at once.</summary>
public class BossSkillFinale : BossSkillWithHelpers
{
    public BossCue cue;

    /// <summary>What he brought before goes first.</summary>
    public BossSkillPresents presents;

    public Template prefabSummoningBallController;
    public Template prefabBossShieldEffect;
    public Template prefabChargeEffect;
    public Template prefabNovaEffect;
    public AudioClip chargeAudioClip;
    public AudioClip explodeAudioClip;

    /// <summary>Out of each present, in all directions and then after the ship.</summary>
    public int bunnyQuantityAfterBallExplosion = 10;

    private const int Presents = 6;
    private const float Radius = 2, DegreesPerSecond = -10;
    private const float TimeOfSound = 0.8f;

    private Held<EffectController> shield;
    private bool hasPlayed;

    public BossSkillFinale() => protects = true;

    /// <summary>
    /// Asks base.IsOpen because the override below is false and would keep the finale from ever
    /// being due.
    /// </summary>
    public override bool IsDue => !hasPlayed && base.IsOpen && boss.state == IEnemyController.State.attack;

    public override bool IsOpen => false;

    public override bool CanBeBrokenOff => false;

    /// <summary>
    /// All presents open in the same frame, so 6 * 10 = 60 small ones are needed at once.
    /// </summary>
    public override IEnumerable<(Template Helper, int Count)> Needs => [(prefabHelper, Presents * bunnyQuantityAfterBallExplosion), (prefabSummoningBallController, Presents)];

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        hasPlayed = false;
    }

    public override IEnumerator Play()
    {
        var battle = GamePlayManager.instance;
        // Set before the first wait, so that IsDue is false from the moment the finale begins.
        hasPlayed = true;
        BossCue.ProtectShip();
        battle?.backgroundManager?.DimBG();
        // Goes through a copy, as helpers may leave the list while they are destroyed.
        foreach (var old in presents.Helpers.ToList())
            old.DestroyEnemy();
        yield return boss.MoveTo(boss.standing with { X = 0 }, 0.4f);
        shield = new(battle?.effectManager?.CreateEffectPoolOfEnemy(prefabBossShieldEffect, boss.Object.Position));
        yield return boss.WaitForSeconds(0.5f);
        // Runs next to this coroutine and repeats without end while there is a clip, so it has to
        // be stopped by hand below.
        var sound = boss.Beside(RepeatSound());
        yield return boss.Act("LaserBegin");
        battle?.shakeController?.SetUpShakeLocalPoint(0.8f, 0.05f);
        yield return boss.WaitForSeconds(0.5f);
        // Kept apart from Helpers, which also receives the small ones while the presents are being
        // opened.
        var circle = new List<IBossUnderlingController>();
        for (int i = 0; i < Presents; i++)
        {
            // Half a step of offset places the six at -60, 0, 60, 120, 180 and 240 degrees.
            float angle = (i + 0.5f) * 360 / Presents - 90;
            var present = Create(prefabSummoningBallController, boss.Object.Position + Angles.Direction(angle) * Radius);
            present.canBeDamaged = false;
            present.isUntouchable = true;
            present.Do(Circle(present, angle));
            circle.Add(present);
            yield return null;
        }
        yield return boss.WaitForSeconds(1);
        battle?.effectManager?.CreateEffectPoolOfEnemy(prefabChargeEffect, boss.Object.Position);
        battle?.shakeController?.SetUpShakeLocalPoint(1.6f, 0.08f);
        yield return boss.WaitForSeconds(1.5f);
        yield return boss.Act("LaserCast");
        HideShield();
        battle?.effectManager?.CreateEffectPoolOfEnemy(prefabNovaEffect, boss.Object.Position);
        yield return boss.WaitForSeconds(0.4f);
        sound.Stop();
        if (explodeAudioClip != null)
            AudioManager.PlaySound(explodeAudioClip);
        foreach (var present in circle)
            Open(present);
        yield return boss.Act("LaserEnd");
        yield return boss.WaitForSeconds(0.5f);
        battle?.backgroundManager?.UnDimBG();
        cue.EndScript();
    }

    /// <summary>
    /// Takes back the shield and the dimmed background when the finale did not reach its end.
    /// </summary>
    public override void CleanUp()
    {
        base.CleanUp();
        HideShield();
        GamePlayManager.instance?.backgroundManager?.UnDimBG();
    }

    /// <summary>
    /// Forgets the effect after ending it, so that the call from CleanUp does not end it a second
    /// time.
    /// </summary>
    private void HideShield()
    {
        shield.Current?.SelfDestruction();
        shield = default;
    }

    private IEnumerator RepeatSound()
    {
        for (; chargeAudioClip != null;)
        {
            AudioManager.PlaySound(chargeAudioClip);
            yield return Wait.Seconds(TimeOfSound);
        }
    }

    /// <summary>
    /// Reads the boss's position anew each frame, so the ring goes along if he moves. It has no end
    /// of its own.
    /// </summary>
    private IEnumerator Circle(IBossUnderlingController present, float angle)
    {
        for (; ; angle += DegreesPerSecond * Time.Delta)
        {
            present.Object.Position = boss.Object.Position + Angles.Direction(angle) * Radius;
            yield return null;
        }
    }

    /// <summary>
    /// The small ones start where the present is, 36 degrees apart for 10, so they are made before
    /// it dies.
    /// </summary>
    private void Open(IBossUnderlingController present)
    {
        for (int i = 0; i < bunnyQuantityAfterBallExplosion; i++)
            Create(present.Object.Position).Hunt(Angles.Direction(i * 360f / bunnyQuantityAfterBallExplosion), boss.transformPlayer);
        present.isUntouchable = false;
        present.SetUpDie();
    }
}
