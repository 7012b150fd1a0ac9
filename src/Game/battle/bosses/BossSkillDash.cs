using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Takes aim, marks its lane, and rams through it: straight down, or belly first at the ship. It comes back from above, and
/// takes aim again until it has had enough.
/// </summary>
public class BossSkillDash : BossSkill
{
    public Template prefabLane;

    // Times, unhurt and nearly dead.
    public int repeatCountEarly = 1;
    public int repeatCountLate = 3;

    /// <summary>Half of the room in which it aims.</summary>
    public float reach = 1.8f;

    /// <summary>Seconds between aiming and ramming: the way out of the lane.</summary>
    public float timeToAim = 0.8f;

    public float speed = 11;

    /// <summary>Units a second of the last dash of several; 0 is as fast as the first.</summary>
    public float speedLate;

    /// <summary>It comes aslant: from one side or the other it turns to the ship.</summary>
    public bool aims;

    public string aimTrigger = "Aim";
    public string dashTrigger = "Dash";

    /// <summary>It does not fly to its place and back, it is there.</summary>
    public BossVanish? vanish;

    public override void Stop()
    {
        boss.Object.Rotation = 0;
        vanish?.ComeBack(boss);
    }

    public override IEnumerator Play()
    {
        int count = CountByDamage(repeatCountEarly, repeatCountLate);
        for (int i = 0; i < count; i++)
        {
            if (vanish != null)
            {
                yield return vanish.FadeOut(boss);
                yield return vanish.FadeIn(boss, PlaceToAim());
            }
            else
                yield return boss.MoveTo(PlaceToAim(), 0.6f);
            boss.Clips.Trigger(aimTrigger);
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossChargeEnergy);
            var from = boss.Object.Position;
            var direction = aims ? boss.DirectionToShip(from) : -Vector2.UnitY;
            DangerLane.Show(prefabLane, from, from + direction, boss.bodyCharInfo.bodySize.X, timeToAim);
            if (aims)
                boss.Beside(boss.TurnTo(Angles.Difference(-90, Angles.Of(direction)), timeToAim / 2));
            yield return boss.WaitForSeconds(timeToAim);
            if (dashTrigger != "")
                boss.Clips.Trigger(dashTrigger);
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossMove);
            var outside = Constant.CameraTopRight() + new Vector2(boss.bodyCharInfo.sizeOnCamera.Y);
            yield return boss.MoveAtSpeed(from + direction * WayOut(from, direction, outside), SpeedOf(i, count));
            (boss.Object.Position, boss.Object.Rotation) = (new(0, outside.Y), 0);
            boss.Clips.Trigger("Idle");
        }
        yield return boss.MoveTo(boss.standing, 0.8f);
    }

    /// <summary>Units until it is past a corner's height or width: a decoy may hang above it.</summary>
    private static float WayOut(Vector2 from, Vector2 direction, Vector2 corner)
    {
        var way = (corner - from * new Vector2(MathF.Sign(direction.X), MathF.Sign(direction.Y))) / Vector2.Abs(direction);
        return MathF.Min(way.X, way.Y);
    }

    private Vector2 PlaceToAim()
    {
        var room = new Vector2(reach, boss.standing.Y);
        return aims ? boss.NextPlace(new(-reach, room.Y - 1), room) : boss.PlaceAboveShip(room with { X = -reach }, room);
    }

    private float SpeedOf(int dash, int count) => speedLate > 0 && count > 1 ? float.Lerp(speed, speedLate, dash / (count - 1f)) : speed;
}
