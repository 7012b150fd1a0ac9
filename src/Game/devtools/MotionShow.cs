using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Parts that move or follow something, with buttons for those that can be told to.</summary>
public sealed class MotionShow : Component
{
    public RotateSelfFixedUpdate? wheel;
    public DirectionInfo? mover;
    public Label? direction;
    public HideTargetOnEnable? appearing;

    public void Hold() => wheel!.StopRotate();

    public void Go() => wheel!.StartRotate();

    /// <summary>It goes and comes back.</summary>
    public void Again()
    {
        appearing!.Object.Active = false;
        appearing.Object.Active = true;
    }

    protected override void OnFrame()
    {
        var way = mover!.direction;
        direction!.Text = way.X > 0 ? "to the right" : way.X < 0 ? "to the left" : "at rest";
    }
}
