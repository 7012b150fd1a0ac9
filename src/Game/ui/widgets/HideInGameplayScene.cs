/*
 * Switches its object off once, on start, if the current scene is either gameplay scene.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Not there in a battle.</summary>
public sealed class HideInGameplayScene : Component
{
    protected override void OnStarted()
    {
        if (Scenes.Current is Constant.SCENENAME_GamePlay or Constant.SCENENAME_GamePlay_Tutorial)
            Object.Active = false;
    }
}
