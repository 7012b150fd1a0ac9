using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// Near its end a boss loses its temper now and then: for some seconds it moves, shoots and blinks faster.
public partial class IBossController
{
    private const float BlinkTime = 0.08f;

    private static readonly Color red = new(1, 0, 0, 0.3f);

    public BossAngryConfig angryConfig = new();
    public Template angryNotice;

    private RoutineSlot rage;
    private (float Move, float Attack, float Bullet, float Clips) calm;
    private float hpToRage;
    private double nextRage;

    public bool isPerformingAngry { get; private set; }

    /// <summary>The story's extra stages have tempers of their own.</summary>
    private BossAngryConfig AngryConfig =>
        GameSetting.gamePlayMode == GamePlayMode.StoryMode && DataManager.Instance.storyModeData.currentExtraMapSelected >= 0
            ? GameInformation.instance.storyExtraStageInfo.bossAngryConfig : angryConfig;

    private void InstallRage()
    {
        isPerformingAngry = false;
        hpToRage = AngryConfig._hpTriggerAngry.Random() / 100 * maxHp;
        nextRage = 0;
        calm = (moveSpeedMultiplierThisLevel, attackSpeedMulplierThisLevel, bulletSpeedMultiplierThisLevel, myAnimator.Alive() ? myAnimator.Speed : 1);
    }

    private void CheckBossAngry()
    {
        if (!AngryConfig._canAngry || isPerformingAngry || hp > hpToRage || Time.Now < nextRage)
            return;
        isPerformingAngry = true;
        rage.Restart(this, Rage(AngryConfig));
    }

    private IEnumerator Rage(BossAngryConfig config)
    {
        Battle?.effectManager?.CreateEffect(angryNotice, Object.Position);
        ChangeTemper(config._angryMoveSpeed.Random(), config._angryAtkSpeed.Random(), config._angryBulletSpeed.Random(), config._animationSpeed.Random());
        for (float left = config._angryDuration.Random(); left > 0; left -= 2 * BlinkTime)
        {
            Tint(red);
            yield return Wait.Seconds(BlinkTime);
            Tint(default);
            yield return Wait.Seconds(BlinkTime);
        }
        nextRage = Time.Now + config._angryThreshold.Random();
        EndRage();
    }

    private void EndRage()
    {
        if (!isPerformingAngry)
            return;
        isPerformingAngry = false;
        rage.Stop();
        Tint(default);
        ChangeTemper(1, 1, 1, 1);
    }

    private void ChangeTemper(float move, float attack, float bullet, float clips)
    {
        moveSpeedMultiplierThisLevel = calm.Move * move;
        attackSpeedMulplierThisLevel = calm.Attack * attack;
        bulletSpeedMultiplierThisLevel = calm.Bullet * bullet;
        if (myAnimator.Alive())
            myAnimator.Speed = calm.Clips * clips;
        foreach (var skill in skills)
            skill.TemperChanged();
    }
}
