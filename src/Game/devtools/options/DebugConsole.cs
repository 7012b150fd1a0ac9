using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The options over whatever scene is shown. F12 opens and closes them; a battle stands still meanwhile.</summary>
public sealed class DebugConsole : Component
{
    private SceneObject panel;
    private float pace;

    /// <summary>From now on, in all scenes.</summary>
    public static void Install() => _ = AppWide<DebugConsole>.Get("gallery/console");

    public void Turn()
    {
        panel.Active = !panel.Active;
        if (panel.Active)
            (pace, Time.Scale) = (Time.Scale, 0);
        // An option may have set another pace.
        else if (Time.Scale == 0)
            Time.Scale = pace;
    }

    protected override void OnFrame()
    {
        if (World.Get<Input>().IsPressed(Key.F12))
            Turn();
    }
}
