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
    private float healthMax = 1;
    private float share = 1;
    private float drained = 1;

    public void Install(SceneObject toFollow, Vector2 offset, float healthMax)
    {
        transformToFollow = toFollow;
        (this.offset, this.healthMax, share, drained) = (offset, healthMax, 1, 1);
        Object.Active = false;
    }

    public void Show(float health, bool isVisible)
    {
        share = healthMax > 0 ? Math.Clamp(health / healthMax, 0, 1) : 0;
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
