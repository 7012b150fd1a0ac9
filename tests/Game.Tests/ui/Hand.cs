using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>A player at the keyboard and the mouse.</summary>
internal sealed class Hand(World world)
{
    private readonly Input input = world.Get<Input>();

    public void Wait(float seconds)
    {
        for (int i = 0; i < seconds * Clock.FramesPerSecond; i++)
            Frame();
    }

    public void Press(Key key)
    {
        input.Press(key);
        Frame();
        input.Release(key);
        Frame();
    }

    public void Click(SceneObject target)
    {
        var pointer = new Pointer { Position = target.Frame!.WorldMiddle, IsNew = true };
        input.Pointers.Add(pointer);
        Frame();
        pointer.IsReleased = true;
        Frame();
    }

    private void Frame()
    {
        world.Frame();
        input.EndFrame();
    }
}
