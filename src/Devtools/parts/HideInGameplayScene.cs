/*
 * Switches its own object off at the start if the scene is a battle.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Not there in a battle.</summary>
public sealed class HideInGameplayScene : Component
{
    protected override void OnStarted()
    {
        if (ApplicationManager.IsInGameplayScene())
            Object.Active = false;
    }
}
