using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Touched once, it throws a fit: three times over it rushes about twice and swings both arms, a volley with each. Then it flies
/// on as if nothing had been. The clip "Attack" calls <see cref="OnAttack"/> and ends with <see cref="OnSwitchHand"/>.
/// </summary>
public class MonsterTantrum : MonsterBehaviour
{
    private const int Bouts = 3;
    private const int DashesInBout = 2;
    private const int SwingsInBout = 2;
    private const float TimeToCalmDown = 0.5f;

    private enum Phase
    {
        Idle,
        Dashing,
        Swinging,
        CalmingDown,
    }

    // Units of a dash, to either side.
    private static readonly RandomValue aside = new(1, 2.5f);
    private static readonly RandomValue upAndDown = new(0.5f, 1);
    private static readonly Vector2 edge = new(1, 1.5f);

    public IGunController angryGun;

    /// <summary>Units a second.</summary>
    public float speedWhenAngry = 7;

    public AudioClip sfxMove;
    public AudioClip sfxAngry;
    private Phase phase;
    private Vector2 target;
    private int bouts, dashes, swings;
    private float timeLeft;
    private bool leavesWhenCalm;

    public override void Install()
    {
        angryGun.Install(monster, 1);
        monster.ChangeSpeedForGunBaseOnLevel(angryGun);
    }

    public override void PaceChanged() => angryGun.SetAttackSpeedMultiplier(monster.pace);

    public override void Reset()
    {
        phase = Phase.Idle;
        leavesWhenCalm = false;
        Object.LocalScale = Vector2.One;
        angryGun.ResetData();
    }

    public override void Stop()
    {
        phase = Phase.Idle;
        angryGun.SetUpStopShot();
    }

    /// <summary>Nobody sends it away in the middle of its fit.</summary>
    public override bool HoldsRetreat()
    {
        leavesWhenCalm = phase != Phase.Idle;
        return leavesWhenCalm;
    }

    public override void OnDamaged()
    {
        if (phase != Phase.Idle || monster.state != IEnemyController.State.attack)
            return;
        bouts = 0;
        monster.PauseMoving();
        monster.Clips.Trigger("Angry");
        AudioManager.PlaySound(sfxAngry);
        BeginBout();
    }

    public void OnAttack()
    {
        if (CanAct && phase == Phase.Swinging)
            angryGun.SetUpShot();
    }

    /// <summary>It turns to its other side.</summary>
    public void OnSwitchHand()
    {
        if (!CanAct || phase != Phase.Swinging)
            return;
        Object.LocalScale *= new Vector2(-1, 1);
        if (++swings < SwingsInBout)
            monster.Clips.Play("Attack");
        else if (++bouts < Bouts)
            BeginBout();
        else
            (phase, timeLeft) = (Phase.CalmingDown, TimeToCalmDown);
    }

    protected override void OnFrame()
    {
        if (!CanAct || monster.IsHeld || phase is Phase.Idle or Phase.Swinging)
            return;
        if (phase == Phase.CalmingDown)
        {
            if ((timeLeft -= Time.Delta) > 0)
                return;
            phase = Phase.Idle;
            monster.ResumeMoving();
            if (leavesWhenCalm)
                monster.Retreat();
            return;
        }
        var way = target - Object.Position;
        float step = speedWhenAngry * monster.pace * Time.Delta;
        if (way.Length() > step)
            Object.Position += Vector2.Normalize(way) * step;
        else if (++dashes < DashesInBout)
            Dash();
        else
        {
            phase = Phase.Swinging;
            swings = 0;
            monster.Clips.Play("Attack");
        }
    }

    private void BeginBout()
    {
        dashes = 0;
        phase = Phase.Dashing;
        Dash();
    }

    /// <summary>Always within the upper half.</summary>
    private void Dash()
    {
        var room = Constant.HalfSizeOfCamera() - edge;
        target = Object.Position + new Vector2(Either(aside), Either(upAndDown));
        target = new(Math.Clamp(target.X, -room.X, room.X), Math.Clamp(target.Y, 0, room.Y));
        AudioManager.PlaySound(sfxMove);
    }

    private static float Either(RandomValue range) => World.Current.Random.Range(0, 2) == 0 ? -range.Random() : range.Random();
}
