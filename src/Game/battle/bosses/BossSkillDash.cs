using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Takes aim above the ship, marks its lane, and rams down through it. It comes back from above.</summary>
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

    public override IEnumerator Play()
    {
        for (int left = CountByDamage(repeatCountEarly, repeatCountLate); left > 0; left--)
        {
            var room = new Vector2(reach, boss.standing.Y);
            yield return boss.MoveTo(boss.PlaceAboveShip(room with { X = -reach }, room), 0.6f);
            boss.myAnimator.Trigger("Aim");
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossChargeEnergy);
            DangerLane.Show(prefabLane, boss.Object.Position, boss.Object.Position - Vector2.UnitY, boss.bodyCharInfo.bodySize.X, timeToAim);
            yield return boss.WaitForSeconds(timeToAim);
            boss.myAnimator.Trigger("Dash");
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossMove);
            float outside = Constant.CameraTopRight().Y + boss.bodyCharInfo.sizeOnCamera.Y;
            yield return boss.MoveAtSpeed(new(boss.Object.Position.X, -outside), speed);
            boss.Object.Position = new(0, outside);
            boss.myAnimator.Trigger("Idle");
            yield return boss.MoveTo(boss.standing, 0.8f);
        }
    }
}
