using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The small bar below an enemy. It shows itself with the first hit; what was lost drains away behind the new value.</summary>
public class HealthBarController : Component
{
    private const float DrainTime = 0.25f;

    public Sprite objectCenterRenderder;
    public Sprite damageSpriteRenderer;
    private SceneObject transformToFollow;
    private Vector2 offset;
    private float share = 1;
    private float drained = 1;

    public void Install(SceneObject toFollow, Vector2 offset)
    {
        transformToFollow = toFollow;
        (this.offset, share, drained) = (offset, 1, 1);
        Object.Active = false;
    }

    /// <summary>The share of the hit points that is left.</summary>
    public void Show(float left, bool isVisible)
    {
        share = left;
        Object.Active = isVisible;
        if (isVisible)
            Refresh();
    }

    protected override void OnFrame()
    {
        drained = MathF.Max(share, drained - Time.Delta / DrainTime * MathF.Max(0.2f, drained - share));
        Refresh();
    }

    private void Refresh()
    {
        if (transformToFollow.Alive())
            Object.Position = transformToFollow.Position + offset;
        objectCenterRenderder.FillAmount = share;
        damageSpriteRenderer.FillAmount = drained;
    }
}
