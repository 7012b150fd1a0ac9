/*
 * Wires up moving parts and reports on them in labels. At the start it hooks into the guard and
 * the ball, whose callbacks then count reports and spawn flashes, while each frame turns the
 * mover's direction into words. The public methods stop and restart the wheel and the ring
 * together, or replay the appearing parts.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Parts that move or follow something, with buttons for those that can be told to.</summary>
public sealed class MotionShow : Component
{
    public RotateSelfFixedUpdate? wheel;
    public FollowController? ring;
    public DirectionInfo? mover;
    public Label? direction;
    public SceneObject[] appearing = [];
    public ColliderCheckToProtectMountController? guard;
    public Label? guarded;

    /// <summary>Goes from edge to edge, and the flash where it turns.</summary>
    public ThereAndBackBullet? ball;

    public Template? flash;
    public Color[] colorsOfFlash = [];

    private int reports;

    public void Hold()
    {
        wheel!.StopRotate();
        ring!.StopFollow();
    }

    public void Go()
    {
        wheel!.StartRotate();
        ring!.SetUpFollow();
    }

    /// <summary>They go and come back.</summary>
    public void Again()
    {
        foreach (var part in appearing)
        {
            // Switching a part off first makes the next line a real change, so whatever it does on
            // being enabled runs again.
            part.Active = false;
            part.Active = true;
        }
    }

    protected override void OnStarted()
    {
        guard!.callbackProtect = () => guarded!.Text = FormattableString.Invariant($"{++reports} reports");
        ball!.Install(new IBulletInfo(), default);
        ball.speed = 4;
        ball.SetUpMove();
        ball.Turned = () =>
        {
            var effect = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<BouncingEffect>(flash!, ball.Object.Position);
            // The routine runs on the flash itself, so several flashes can play side by side.
            effect.StartRoutine(effect.Spawn(ball.Object.Position, colorsOfFlash));
        };
    }

    protected override void OnFrame()
    {
        var way = mover!.direction;
        // Only the sideways part counts: a purely upward direction also reads "at rest".
        direction!.Text = way.X > 0 ? "to the right" : way.X < 0 ? "to the left" : "at rest";
    }
}
