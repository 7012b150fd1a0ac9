using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Over all other parts of a screen: what the player drags from one place to another hangs here.</summary>
public sealed class UICanvasDragObject : Component
{
    public static UICanvasDragObject? Instance => World.Current.Root.GetInChildren<UICanvasDragObject>();

    /// <summary>Where a pointer is, for what hangs here.</summary>
    public Vector2 GetPositionFromScreen(Vector2 pointer) => Object.ToLocal(pointer);
}
