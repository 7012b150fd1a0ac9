/*
 * Ties a clip to the objects of one animator once, in the constructor, so that playing it repeats
 * none of the look-ups. The Animator keeps the time and the index of the next event, and calls in
 * here to run events, pose and restore. The values come from the animator's shared cache, so
 * states that change the same thing hold the same value objects.
 */
namespace Cindertide.Engine;

/// <summary>A clip tied to the objects and operations of one animator.</summary>
internal sealed class AnimatorState
{
    /// <summary>
    /// Runs in step with the tracks: tracks[i] drives values[i], so a track that finds several
    /// values is listed once for each.
    /// </summary>
    private readonly List<AnimatedValue> values = [];
    private readonly List<Track> tracks = [];
    private readonly Action?[] calls;
    private readonly Animator animator;

    public AnimatorState(Animator animator, string name, Clip clip)
    {
        this.animator = animator;
        Name = name;
        Clip = clip;
        foreach (var track in clip.BuiltTracks)
        {
            int first = values.Count;
            if (Target(track.Target) is not { } target || !animator.FindValues(target, track, values))
                animator.World.Log.Error($"{animator}: the clip \"{name}\" finds no {track.Target}.{track.Property}");
            for (int i = first; i < values.Count; i++)
                tracks.Add(track);
        }
        // Comes last, because Find reads the animator and the name when it reports a missing
        // operation.
        calls = Array.ConvertAll(clip.BuiltEvents, Find);
    }

    public string Name { get; }

    public Clip Clip { get; }

    public int EventCount => calls.Length;

    public float EventTime(int index) => Clip.BuiltEvents[index].Time;

    /// <summary>The first event that a clip started at this time still meets.</summary>
    public int FirstEventAt(float time)
    {
        int first = 0;
        // An event exactly at the start still runs: with events at 0, 0.2 and 0.6, a start at 0.2
        // gives index 1.
        while (first < calls.Length && EventTime(first) < time)
            first++;
        return first;
    }

    public void RunEvent(int index)
    {
        try
        {
            calls[index]?.Invoke();
        }
        catch (Exception error)
        {
            animator.World.Log.Error($"{animator}: {Clip.BuiltEvents[index].Call} of the clip \"{Name}\" failed", error);
        }
    }

    public void RunEndEvents(int from)
    {
        for (int i = from; i < calls.Length; i++)
        {
            // Events before the end are dropped when a clip is cut short; only those at its length
            // or later still run.
            if (EventTime(i) >= Clip.BuiltLength)
                RunEvent(i);
        }
    }

    public void Pose(float time)
    {
        for (int i = 0; i < values.Count; i++)
            values[i].Apply(tracks[i], time);
    }

    public void Restore()
    {
        foreach (var value in values)
            value.Restore();
    }

    /// <summary>What the next state changes too keeps its pose until that one changes it.</summary>
    public void RestoreUnless(AnimatorState next)
    {
        foreach (var value in values)
        {
            if (!next.values.Contains(value))
                value.Restore();
        }
    }

    private SceneObject? Target(string path) => path == "" ? animator.Object : animator.Object.Find(path) ?? animator.Object.FindDeep(path);

    private Action? Find(ClipEvent point)
    {
        // Without a dot the index is -1, so the path is empty and means the animated object
        // itself; "Muzzle.Play" splits into "Muzzle" and "Play".
        int dot = point.Call.LastIndexOf('.');
        string name = point.Call[(dot + 1)..];
        Action? found = null;
        foreach (var component in Target(point.Call[..Math.Max(0, dot)])?.Components ?? [])
            found += References.FindOperation(component, name, point.Argument);
        if (found == null)
            animator.World.Log.Error($"{animator}: the clip \"{Name}\" calls {point.Call}, which no component has");
        return found;
    }
}
