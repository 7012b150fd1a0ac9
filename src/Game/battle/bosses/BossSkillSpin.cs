/*
 * Turns the body while the boss fires and moves to another place. Play only sets the wanted speed;
 * OnFrame brings the real one towards it frame by frame and turns the body. Rest ends the spin,
 * both when Play finishes and on Stop.
 */
using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Hides its face, spins up, and sheds a stream of shots while it rolls to the other side.</summary>
public class BossSkillSpin : BossSkillWithGuns
{
    private const float TimeToSpinUp = 0.8f;

    /// <summary>The part of the boss that turns.</summary>
    public SceneObject body;

    /// <summary>Degrees a second.</summary>
    public float maxAngularVelocity = 420;

    public string unhideTrigger = "Unhide";
    public Vector2 positionMin = new(-1.5f, 2);
    public Vector2 positionMax = new(1.5f, 3);
    public float speed = 1.1f;
    public AudioClip sfxSpin;

    private float velocity;
    private float wanted;

    public override IEnumerator Play()
    {
        yield return boss.Act(trigger);
        Sound(sfxSpin);
        wanted = maxAngularVelocity;
        foreach (var gun in guns)
            ShowCharge(gun);
        yield return boss.WaitForSeconds(TimeToSpinUp);
        Sound(sfxShot);
        foreach (var gun in guns)
            gun.SetUpShot();
        yield return boss.MoveAtSpeed(boss.NextPlace(positionMin, positionMax), speed);
        yield return boss.WaitForGuns(guns);
        Rest();
        boss.Clips.Trigger(unhideTrigger);
        yield return boss.WaitForSeconds(0.8f);
    }

    public override void Stop()
    {
        base.Stop();
        Rest();
    }

    protected override void OnFrame()
    {
        if (boss == null || velocity == 0 && wanted == 0)
            return;
        // The change is capped at maxAngularVelocity / TimeToSpinUp a second, here 420 / 0.8 =
        // 525, so full speed takes 0.8 seconds, as long as Play waits before firing.
        velocity += Math.Clamp(wanted - velocity, -maxAngularVelocity * Time.Delta / TimeToSpinUp, maxAngularVelocity * Time.Delta / TimeToSpinUp);
        body.LocalRotation += velocity * boss.pace * Time.Delta;
    }

    /// <summary>
    /// Both speeds must go to zero: with wanted left standing, OnFrame would spin the body up
    /// again.
    /// </summary>
    private void Rest() => (velocity, wanted, body.LocalRotation) = (0, 0, 0);
}
