using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A beam at the ship, time after time: a line shows its way, and it stands where the ship was. It may turn after the ship once.</summary>
public class BossSkillGaze : BossSkillWithGuns
{
    public int shots = 3;

    // Seconds.
    public float duration = 0.8f;
    public float delay = 1;
    public float sweepDuration = 0.8f;
    public float moveDuration = 0.4f;

    /// <summary>Degrees that it turns after the ship at most.</summary>
    public float maxAngle = 15;

    public Vector2 positionMin = new(-1.3f, 2.1f);
    public Vector2 positionMax = new(1.3f, 2.8f);

    public string beginTrigger = "LaserBegin";
    public string endTrigger = "LaserEnd";

    /// <summary>A warning takes no longer.</summary>
    private const float Patience = 3;

    private const float WidthOfTurning = 1.3f;

    public BossSkillGaze() => trigger = "LaserCast";

    public override IEnumerator Play()
    {
        yield return boss.MoveTo(boss.NextPlace(positionMin, positionMax), moveDuration);
        yield return Gaze(shots, isFollowing: false);
    }

    /// <summary>From where he is.</summary>
    public IEnumerator Gaze(int times, bool isFollowing)
    {
        Sound(sfxCharge);
        yield return boss.Act(beginTrigger);
        for (int i = 0; i < times; i++)
        {
            while (boss.transformPlayer == null)
                yield return null;
            var beam = (GunLaserController)guns[0];
            ShowCharge(beam);
            beam.SetUpShot();
            for (float left = Patience; left > 0 && !beam.IsLit; left -= Time.Delta)
                yield return null;
            boss.Clips.Trigger(trigger);
            yield return boss.WaitForSeconds(isFollowing ? delay : duration);
            if (isFollowing)
                yield return Follow(beam);
            beam.SetUpStopShot();
            beam.StartChangeLaserScale(1);
            yield return boss.WaitForSeconds(0.2f);
        }
        yield return boss.Act(endTrigger);
    }

    private IEnumerator Follow(GunLaserController beam)
    {
        float from = beam.Object.Rotation;
        // It is about to turn.
        beam.StartAnimateLaser();
        beam.StartChangeLaserScale(WidthOfTurning);
        float wanted = boss.transformPlayer is { } ship ? Angles.Difference(from, Angles.Of(ship.Position - beam.Object.Position) - 90) : 0;
        for (float way = 0; way < 1;)
        {
            way = MathF.Min(way + boss.OwnDelta / sweepDuration, 1);
            beam.Object.Rotation = from + MathF.CopySign(maxAngle, wanted) * Ease.Smooth.At(way);
            yield return null;
        }
    }
}
