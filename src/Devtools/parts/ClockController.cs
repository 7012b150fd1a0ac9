using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A clock whose hand goes on by an eighth of the round with each tick.</summary>
public sealed class ClockController : Component
{
    private const float Step = 45;

    private SceneObject needle;

    public void Tick() => needle.LocalRotation -= Step;
}
