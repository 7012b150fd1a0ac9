using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A panel that goes away with an animation; the clip's last event calls <see cref="hide"/>.</summary>
public sealed class HideSelf : Component
{
    public Animator hideSelfAnim;

    public void onHide() => hideSelfAnim.Play("Box_Hide");

    public void hide() => Object.Active = false;
}
