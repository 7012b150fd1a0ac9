using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Lifts something heavy over its head and throws it at the ship.</summary>
public class BossSkillThrow : BossSkillWithHelpers
{
    public Template prefabLane;

    // How many, unhurt and nearly dead.
    public int repeatCountEarly = 1;
    public int repeatCountLate = 3;

    public Vector2 holdingPoint = new(0, 1.5f);
    public float speed = 3.6f;

    /// <summary>Seconds between aiming and throwing: the way out of the lane.</summary>
    public float timeToAim = 0.7f;

    private IBossUnderlingController? hive;

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        hive = null;
    }

    public override IEnumerator Play()
    {
        yield return boss.MoveTo(boss.standing - new Vector2(0, 0.4f), 0.4f);
        for (int left = CountByDamage(repeatCountEarly, repeatCountLate); left > 0; left--)
        {
            hive = Create(boss.Object.Position + holdingPoint);
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossChargeEnergy);
            boss.Clips.Trigger("Lift");
            yield return boss.WaitForSeconds(0.4f);
            var target = boss.transformPlayer?.Position ?? -Vector2.UnitY;
            DangerLane.Show(prefabLane, hive.Object.Position, target, 0.9f, timeToAim);
            yield return boss.WaitForSeconds(timeToAim - 0.15f);
            yield return boss.Act("Throw");
            if (!Throw(target))
                break;
            yield return boss.WaitForSeconds(0.5f);
        }
    }

    public override void Stop()
    {
        if (hive != null)
            Throw(boss.transformPlayer?.Position ?? -Vector2.UnitY);
    }

    /// <summary>A special skill may have destroyed it in his hands: then he has none left.</summary>
    private bool Throw(Vector2 target)
    {
        bool isThere = Helpers.Contains(hive);
        if (isThere)
        {
            AudioManager.PlaySound("battle/boss-fall");
            hive!.ThrowAt(target, speed);
        }
        hive = null;
        return isThere;
    }
}
