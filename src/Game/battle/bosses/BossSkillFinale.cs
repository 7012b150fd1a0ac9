using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>His last trick: six presents circle around him while he charges behind a shield, and then all of them burst at once.</summary>
public class BossSkillFinale : BossSkillWithHelpers
{
    public BossCue cue;

    /// <summary>What he brought before goes first.</summary>
    public BossSkillPresents presents;

    public Template prefabSummoningBallController;
    public Template prefabBossShieldEffect;
    public Template prefabChargeEffect;

    public override Template ChargeEffect => prefabChargeEffect;
    public Template prefabNovaEffect;
    public AudioClip chargeAudioClip;
    public AudioClip fuseAudioClip;
    public AudioClip explodeAudioClip;

    /// <summary>Out of each present, in all directions and then after the ship.</summary>
    public int bunnyQuantityAfterBallExplosion = 10;

    private const int Presents = 6;
    private const float Radius = 2, DegreesPerSecond = -10;
    private const float TimeOfSound = 0.8f;

    private Held<EffectController> shield;
    private bool hasPlayed;

    public BossSkillFinale() => protects = true;

    public override bool IsDue => !hasPlayed && base.IsOpen && presents.HasPresents && boss.state == IEnemyController.State.attack;

    public override bool IsOpen => false;

    public override bool CanBeBrokenOff => false;

    public override IEnumerable<(Template? Helper, int Count)> Needs => [(prefabHelper, Presents * bunnyQuantityAfterBallExplosion), (prefabSummoningBallController, Presents)];

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        hasPlayed = false;
    }

    public override IEnumerator Play()
    {
        var battle = GamePlayManager.instance;
        hasPlayed = true;
        BossCue.ProtectShip();
        battle?.backgroundManager?.DimBG();
        foreach (var old in presents.Helpers.ToList())
            old.DestroyEnemy();
        yield return boss.MoveTo(boss.standing with { X = 0 }, 0.4f);
        shield = new(battle?.effectManager?.CreateEffectPoolOfEnemy(prefabBossShieldEffect, boss.Object.Position)!);
        yield return boss.WaitForSeconds(0.5f);
        var sound = boss.Beside(RepeatSound());
        yield return boss.Act("LaserBegin");
        battle?.shakeController?.SetUpShakeLocalPoint(0.8f, 0.05f);
        yield return boss.WaitForSeconds(0.5f);
        var circle = new List<IBossUnderlingController>();
        for (int i = 0; i < Presents; i++)
        {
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
        Sound(fuseAudioClip);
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

    public override void CleanUp()
    {
        base.CleanUp();
        HideShield();
        GamePlayManager.instance?.backgroundManager?.UnDimBG();
    }

    private void HideShield()
    {
        shield.Current?.SelfDestruction();
        shield = default;
    }

    private IEnumerator RepeatSound()
    {
        while (chargeAudioClip != null)
        {
            AudioManager.PlaySound(chargeAudioClip);
            yield return Wait.Seconds(TimeOfSound);
        }
    }

    private IEnumerator Circle(IBossUnderlingController present, float angle)
    {
        for (; ; angle += DegreesPerSecond * Time.Delta)
        {
            present.Object.Position = boss.Object.Position + Angles.Direction(angle) * Radius;
            yield return null;
        }
    }

    private void Open(IBossUnderlingController present)
    {
        for (int i = 0; i < bunnyQuantityAfterBallExplosion; i++)
            Create(present.Object.Position).Hunt(Angles.Direction(i * 360f / bunnyQuantityAfterBallExplosion), boss.transformPlayer);
        present.isUntouchable = false;
        present.SetUpDie();
    }
}
