using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>Lets the game run and keeps what went wrong, with the place and the last things that were done.</summary>
internal sealed class BattleSession(World world)
{
    private const int DeedsToTell = 10;

    private readonly Hand hand = new(world);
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
            hand.Frame();
        Listen();
    }

    public bool Until(Func<bool> isSo, float seconds)
    {
        bool isDone = hand.Until(isSo, seconds, Listen);
        Listen();
        return isDone;
    }

    private void Listen()
    {
        for (; errorsRead < world.Log.Errors.Count; errorsRead++)
            Tell(world.Log.Errors[errorsRead]);
    }
}
