using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A hand that shows newcomers what to press. All else can be pressed as well.</summary>
public static class TapArrow
{
    /// <param name="onClick">What a press on the hand does; it is gone then.</param>
    public static SceneObject CreateArrow(Action? onClick, Button? targetButton)
    {
        var arrow = Assets.Load<Template>("ui/tutorial/tap-arrow")!.Instantiate(targetButton!.Object);
        arrow.Get<Button>()!.Click = () =>
        {
            arrow.Destroy();
            onClick?.Invoke();
        };
        return arrow;
    }
}
