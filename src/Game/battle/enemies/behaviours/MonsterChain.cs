using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A link of a chain, whose wave tells each the next. Without its head the whole chain falls apart in silence; a link that is
/// shot out makes those behind it burst.
/// </summary>
public class MonsterChain : MonsterBehaviour
{
    public bool isHead;

    /// <summary>Fired once when the link bursts.</summary>
    public IGunController? finalGun;

    private bool isExploding;

    /// <summary>Links that have not come yet are a chain of their own.</summary>
    private MonsterChain? Next => monster.nextMonster is { IsFighting: true, Object.ActiveInScene: true } next ? next.Get<MonsterChain>() : null;

    public override void Install()
    {
        if (!finalGun.Alive())
            return;
        finalGun.Install(monster, 1);
        monster.ChangeSpeedForGunBaseOnLevel(finalGun);
    }

    public override void Reset()
    {
        isExploding = false;
        if (finalGun.Alive())
            finalGun.ResetData();
    }

    public override void OnDied()
    {
        if (isHead)
            Next?.DieWithoutShot();
        else if (!isExploding && monster.hp <= 0)
            Next?.DieAndShot();
    }

    /// <summary>Called by the clip "Explode".</summary>
    public void OnAnimExplodeFinised()
    {
        if (!isExploding || !CanAct)
            return;
        Needed(finalGun).SetUpShot();
        monster.DieNow();
    }

    private void DieWithoutShot()
    {
        // The last one goes first.
        Next?.DieWithoutShot();
        isExploding = true;
        monster.DieNow();
    }

    private void DieAndShot()
    {
        for (var link = this; link != null; link = link.Next)
        {
            if (link.isExploding)
                continue;
            link.isExploding = true;
            link.monster.PauseMoving();
            link.monster.Clips.Play("Explode");
        }
    }
}
