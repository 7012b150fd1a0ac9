using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Lights its beams in the middle of the field and turns them around itself.</summary>
public class BossSkillBeams : BossSkillWithGuns
{
    /// <summary>Carries the beams; null where they keep their direction.</summary>
    public SceneObject? rotateHolder;

    public Vector2 place = new(0, -0.8f);

    /// <summary>Units a second on the way there.</summary>
    public float speed = 5;

    /// <summary>Degrees, and the seconds for them.</summary>
    public float rotation = 720;

    public float rotateTime = 10;

    /// <summary>Seconds in which the ship can find its place.</summary>
    public float timeToWarn = 1;

    private const float SecondsOfSound = 7;

    /// <summary>Degrees a second in which the beams' carrier comes back when he was called away.</summary>
    private const float SpeedBack = 240;

    private bool isTurning;

    public override IEnumerator Play()
    {
        yield return boss.MoveAtSpeed(place, speed);
        yield return boss.Act(trigger);
        foreach (var gun in guns)
        {
            ShowCharge(gun);
            gun.SetUpShot();
        }
        yield return boss.WaitForSeconds(timeToWarn);
        boss.Beside(PlaySFXLaser());
        isTurning = true;
        float from = rotateHolder?.LocalRotation ?? 0, side = World.Random.Chance(0.5f) ? 1 : -1;
        for (float way = 0; way < 1; way += Time.Delta * boss.pace / rotateTime)
        {
            if (rotateHolder != null)
                rotateHolder.LocalRotation = from + side * rotation * Ease.InOutSine.At(way);
            yield return null;
        }
        Stop();
        boss.Relax();
        yield return boss.MoveTo(boss.standing, 0.8f);
    }

    /// <summary>Again and again, as long as they burn.</summary>
    private IEnumerator PlaySFXLaser()
    {
        for (; ; )
        {
            Sound(sfxShot);
            yield return Wait.Seconds(SecondsOfSound);
        }
    }

    public override void Stop()
    {
        base.Stop();
        isTurning = false;
    }

    protected override void OnFrame()
    {
        if (!isTurning && rotateHolder != null)
            rotateHolder.LocalRotation = Angles.Towards(rotateHolder.LocalRotation, 0, SpeedBack * Time.Delta);
    }
}
