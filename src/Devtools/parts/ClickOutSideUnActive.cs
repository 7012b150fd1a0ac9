using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Goes away when the player presses anywhere else.</summary>
public sealed class ClickOutSideUnActive : Component
{
    protected override void OnFrame()
    {
        foreach (var pointer in World.Get<Input>().Pointers)
        {
            if (pointer.IsNew && !Object.Frame!.Contains(pointer.Position))
                Object.Active = false;
        }
    }
}
