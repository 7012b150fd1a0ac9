using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Stands at a share of the view: (0,0) is its lower left corner, (1,1) the upper right one.</summary>
public sealed class AnchorToWorldPosition : Component
{
    private Vector2 anchor = new(0.5f);

    /// <summary>World units.</summary>
    private Vector2 offset;

    public static Vector2 GetWorldPositionFromAnchor(Vector2 anchor, Vector2 offset = default) =>
        World.Current.Get<View>().Min + anchor * View.Size + offset;

    protected override void OnStarted() => Object.Position = GetWorldPositionFromAnchor(anchor, offset);
}

/// <summary>Stays where another object is.</summary>
public sealed class CloneTransformPosition : Component
{
    private SceneObject targetTransform;

    protected override void OnAfterFrame()
    {
        if (targetTransform.Alive() && Vector2.DistanceSquared(targetTransform.Position, Object.Position) >= 1e-10f)
            Object.Position = targetTransform.Position;
    }
}

/// <summary>Takes over the place and turn of another frame, whatever its parent is.</summary>
public sealed class CloneRectTransformPosition : Component
{
    public RectFrame target;

    public void ForceUpdate()
    {
        if (!target.Alive())
            return;
        var frame = Object.Frame;
        frame.SetAnchors(target.AnchorMin, target.AnchorMax);
        frame.Pivot = target.Pivot;
        Object.Position = target.Object.Position;
        Object.LocalRotation = target.Object.LocalRotation;
    }

    protected override void OnAfterFrame() => ForceUpdate();
}

/// <summary>Over all other parts of a screen: what the player drags from one place to another hangs here.</summary>
public sealed class UICanvasDragObject : Component
{
    public static UICanvasDragObject Instance => World.Current.Root.GetInChildren<UICanvasDragObject>();

    /// <summary>Where a pointer is, for what hangs here.</summary>
    public Vector2 GetPositionFromScreen(Vector2 pointer) => Object.ToLocal(pointer);
}

/// <summary>Not there in a battle.</summary>
public sealed class HideInGameplayScene : Component
{
    protected override void OnStarted()
    {
        if (Scenes.Current is Constant.SCENENAME_GamePlay or Constant.SCENENAME_GamePlay_Tutorial)
            Object.Active = false;
    }
}

/// <summary>Parts of a ship that its shadow does not have.</summary>
public sealed class HideInShadow : Component
{
    private List<Drawable> hideRenderer = [];

    public void Hide() => hideRenderer.ForEach(part => part.Enabled = false);
}
