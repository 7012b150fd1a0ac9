using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A player at the keyboard and the mouse.</summary>
public sealed class Hand(World world)
{
    private readonly Input input = world.Get<Input>();

    public static bool Reaches(SceneObject thing) => thing.World.Get<Screens>().Reaches(thing);

    /// <summary>All that can be pressed now.</summary>
    public static List<Selectable> Choices(SceneObject below)
    {
        var found = new List<Selectable>();
        below.GetAllInChildren(found);
        found.RemoveAll(static control => !control.IsUsable || !Reaches(control.Object));
        return found;
    }

    public void Wait(float seconds)
    {
        for (int i = 0; i < seconds * Clock.FramesPerSecond; i++)
            Frame();
    }

    /// <summary>Goes on until something is so. False when it has not come to that in so many seconds.</summary>
    /// <param name="step">Before each frame.</param>
    public bool Until(Func<bool> isSo, float seconds, Action? step = null)
    {
        for (int left = (int)(seconds * Clock.FramesPerSecond); !isSo(); left--)
        {
            if (left <= 0)
                return false;
            step?.Invoke();
            Frame();
            // Scenes are read by workers, who need time that frames don't take here.
            if (SceneLoader.Instance.isLoading)
                Thread.Sleep(1);
        }
        return true;
    }

    public void Press(Key key)
    {
        input.Press(key);
        Frame();
        input.Release(key);
        Frame();
    }

    public void Click(SceneObject target) => Click(target.Frame!.WorldMiddle);

    /// <summary>Right below the upper edge of the screen, where no popup reaches.</summary>
    public void ClickBesideThePopup() => Click(new Vector2(0, View.Height / 2 - 0.15f));

    public void Click(Vector2 place)
    {
        var pointer = new Pointer { Position = place, IsNew = true };
        input.Pointers.Add(pointer);
        Frame();
        pointer.IsReleased = true;
        Frame();
    }

    /// <summary>From the middle of an object, over a way in world units.</summary>
    public void Drag(SceneObject from, Vector2 way)
    {
        const int steps = 10;
        var pointer = new Pointer { Position = from.Frame!.WorldMiddle, IsNew = true };
        input.Pointers.Add(pointer);
        Frame();
        for (int i = 0; i < steps; i++)
        {
            pointer.Delta = way / steps;
            pointer.Position += pointer.Delta;
            Frame();
        }
        pointer.IsReleased = true;
        Frame();
    }

    public void Frame()
    {
        world.Frame();
        input.EndFrame();
    }
}
