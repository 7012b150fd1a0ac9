using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A frame that he keeps full: as soon as nothing rides on it any more, he brings out the next round before he does anything else.</summary>
public class BossBalls : BossFrame
{
    public string summonTrigger = "SummonBalls";
    public AudioClip sfxSummon;

    /// <summary>The picture of the way on which they turn; shown with them.</summary>
    public Sprite trails;

    /// <summary>Seconds from the last one to whatever follows.</summary>
    public float rest = 0.8f;

    public override bool IsDue => IsEmpty;

    public override bool IsOpen => false;

    public override IEnumerator Play()
    {
        if (!IsEmpty)
            yield break;
        if (sfxSummon != null)
            AudioManager.PlaySound(sfxSummon);
        yield return boss.Act(summonTrigger);
        yield return Fill();
        yield return boss.WaitForSeconds(rest);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (trails != null)
            trails.Enabled = !IsEmpty;
    }
}

/// <summary>The frame stands still, and one after the other wakes up and bursts into a ring. Who shoots them before has his peace.</summary>
public class BossSkillJuggle : BossSkill
{
    public BossBalls frame;
    public IGunOfBossController gun;

    /// <summary>Bullets of a ring.</summary>
    public int amount = 10;

    // Seconds.
    public float timeBetween = 0.4f;
    public float timeToWarn = 0.8f;

    public string warnTrigger = "Warn";

    private List<IBossUnderlingController> waiting = [];

    public override bool IsOpen => base.IsOpen && !frame.IsEmpty;

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        gun.Install(boss, 1);
        TemperChanged();
        waiting.Clear();
    }

    public override void TemperChanged()
    {
        gun.basicAttackSpeed = gun.Needed(gun.GunValue).atkSpeed;
        boss.ChangeSpeedForGunBaseOnLevel(gun);
    }

    public override IEnumerator Play()
    {
        frame.isResting = true;
        waiting = frame.TakeAll();
        World.Random.Shuffle(waiting);
        while (waiting.Count > 0)
        {
            bool isThere = WakeNext();
            if (isThere)
                yield return boss.WaitForSeconds(timeBetween);
        }
        frame.isResting = false;
    }

    /// <summary>What he has let go of bursts anyway.</summary>
    public override void Stop()
    {
        while (waiting.Count > 0)
            WakeNext();
        frame.isResting = false;
    }

    public override void CleanUp() => gun.ResetData();

    private bool WakeNext()
    {
        var ball = waiting[^1];
        waiting.RemoveAt(waiting.Count - 1);
        if (!frame.Helpers.Contains(ball))
            return false;
        ball.Do(Burst(ball));
        return true;
    }

    private IEnumerator Burst(IBossUnderlingController ball)
    {
        ball.Clips.Trigger(warnTrigger);
        yield return ball.WaitForSeconds(timeToWarn);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.explosionBomb);
        for (int i = 0; i < amount; i++)
            gun.Emit(ball.Object.Position, Angles.Direction(i * 360f / amount), gun.speedOfBullet);
        ball.SetUpDie();
    }
}
