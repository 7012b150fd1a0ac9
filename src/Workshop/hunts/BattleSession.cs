using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Lets the game run and keeps what went wrong, with the place and the last things that were done.</summary>
internal sealed class BattleSession(World world)
{
    private const int DeedsToTell = 10;

    private readonly Input input = world.Get<Input>();
    private readonly List<string> deeds = [];
    private readonly HashSet<string> told = [];
    private int errorsRead;

    public World World => world;

    public List<string> Faults { get; } = [];

    public string Place { get; set; } = "";

    /// <summary>Of a battle; before it everything counts as new.</summary>
    public Func<string> Moment { get; set; } = static () => "";

    public void Did(string what) => deeds.Add(what);

    /// <summary>Each kind of fault once.</summary>
    public void Tell(string fault, string details = "")
    {
        if (told.Add(fault))
            Faults.Add($"{Place}: {Moment()}{fault} {details} after {string.Join(", ", deeds.TakeLast(DeedsToTell))}");
    }

    public void Frames(int count)
    {
        for (int i = 0; i < count; i++)
        {
            world.Frame();
            input.EndFrame();
        }
        for (; errorsRead < world.Log.Errors.Count; errorsRead++)
            Tell(world.Log.Errors[errorsRead]);
    }

    public bool Until(Func<bool> isSo, float seconds)
    {
        for (int left = (int)(seconds * Clock.FramesPerSecond); left > 0; left--)
        {
            if (isSo())
                return true;
            Frames(1);
            if (SceneLoader.Instance.isLoading)
                Thread.Sleep(1);
        }
        return false;
    }
}
