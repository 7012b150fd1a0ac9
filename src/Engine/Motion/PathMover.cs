using System.Numerics;
using System.Runtime.InteropServices;

namespace Cindertide.Engine;

public enum PathLoop
{
    None = 0,

    /// <summary>From the last waypoint on to the first.</summary>
    Loop = 1,

    PingPong = 2,
}

/// <summary>
/// Carries its object along a <see cref="WaypointPath"/>. Set the fields, call <see cref="StartMove()"/>, then add what shall
/// happen at the waypoints. The path is read at the start; moving it later changes nothing for a flight under way.
/// </summary>
public sealed class PathMover : Component
{
    public WaypointPath? Path;

    /// <summary>Units a second, or with <see cref="UsesTime"/> the seconds for the whole way. Read at the start; on the way use <see cref="ChangeSpeed"/>.</summary>
    public float Speed = 1;

    public bool UsesTime;

    /// <summary>Slow motion of this one object, its waits at the waypoints included; 0 holds it.</summary>
    public float TimeScale = 1;

    public SplineKind Kind;

    public PathLoop Loop;

    public Ease Ease;

    /// <summary>Begins where the object is and joins the path at its start point; otherwise the object jumps there.</summary>
    public bool MovesToPath;

    public bool IsReversed;

    public int StartPoint;

    /// <summary>Shifts the whole way by <see cref="RelativeOffset"/>.</summary>
    public bool IsRelative;

    public Vector2 RelativeOffset;

    /// <summary>Turns the object's upper side along the way.</summary>
    public bool LooksAlong;

    /// <summary>Of who does not fly; it stays empty.</summary>
    private static readonly Course none = new();

    [NotCopied] private Course course = none;
    private int nextStop;
    private float travelled;
    private float length;
    private float pace;
    private float delay;
    private int flight;
    private bool isBackward;

    /// <summary>The last waypoint that was reached.</summary>
    public int CurrentPoint { get; set; }

    /// <summary>A flight has begun and not ended; it may be paused.</summary>
    public bool IsMoving { get; private set; }

    public bool IsPaused { get; private set; }

    /// <summary>The present waypoint's own speed factor.</summary>
    public float SpeedMultiplier =>
        Path != null && CurrentPoint >= 0 && CurrentPoint < Path.SpeedFactors.Length && Path.SpeedFactors[CurrentPoint] is > 0 and var factor ? factor : 1;

    public void StartMove(WaypointPath path)
    {
        Path = path;
        StartMove();
    }

    /// <summary>Begins anew and forgets all that was to happen at waypoints.</summary>
    public void StartMove()
    {
        Stop();
        if (!Path.Alive() || Path.Count == 0)
        {
            World.Log.Warning($"{this} has no path to start on");
            return;
        }
        if (course == none)
            course = SpareCourses.TryPop(out var spare) ? spare : new();
        course.Clear();
        for (int i = 0; i < Path.Count; i++)
        {
            course.Waypoints.Add(Path[i] + (IsRelative ? RelativeOffset : Vector2.Zero));
            course.Events.Add(null);
        }
        int start = Math.Clamp(StartPoint, 0, course.Waypoints.Count - 1);
        CurrentPoint = start;
        isBackward = IsReversed;
        if (MovesToPath)
            AddStop(Object.Position, -1);
        else
            Object.Position = course.Waypoints[start];
        AddStops(start);
        BeginLap(isClosed: false);
        length = course.Lap.Length;
        pace = Speed;
        IsMoving = true;
    }

    /// <summary>Called each time the waypoint is reached, the object standing on it.</summary>
    public void OnWaypoint(int index, Action reached) => course.Events[index] += reached;

    /// <summary>The last waypoint in the direction of the flight. Without a loop the flight is over when it is called.</summary>
    public void OnEnd(Action reached) => OnWaypoint(IsReversed ? 0 : course.Waypoints.Count - 1, reached);

    public void Stop()
    {
        flight++;
        IsMoving = IsPaused = false;
        delay = 0;
    }

    public void Pause() => IsPaused = IsMoving;

    public void Resume() => IsPaused = false;

    /// <summary>The speed (or the seconds for the whole way) from here on, the present waypoint's factor included; 0 stands still.</summary>
    public void ChangeSpeed(float speed)
    {
        Speed = speed;
        pace = UsesTime ? speed * SpeedMultiplier : speed / SpeedMultiplier;
    }

    protected internal override void OnCreated()
    {
        course = none;
        Stop();
    }

    protected internal override void OnDespawned()
    {
        Stop();
        if (course == none)
            return;
        course.Clear();
        SpareCourses.Push(course);
        course = none;
    }

    protected internal override void OnFrame()
    {
        if (!IsMoving || IsPaused || TimeScale <= 0)
            return;
        if (delay > 0)
        {
            delay -= Time.Delta * TimeScale;
            return;
        }
        int begun = flight;
        var (lap, stops) = (course.Lap, course.Stops);
        travelled += (pace <= 0 ? 0 : UsesTime ? length / pace : pace) * Path!.SpeedFactor * SpeedMultiplier * Time.Delta * TimeScale;
        if (travelled > lap.Length - 1e-5f)
            travelled = lap.Length;
        float reached = Reached;
        while (nextStop < stops.Count && lap.DistanceTo(nextStop) <= reached)
        {
            Arrive();
            if (begun != flight)
                return;
            if (delay > 0)
            {
                travelled = Ease is Ease.Default or Ease.Linear ? lap.DistanceTo(nextStop - 1) : travelled;
                return;
            }
        }
        if (nextStop >= stops.Count)
            NextLap();
        else
            Place();
    }

    private Stack<Course> SpareCourses => World.Get<Stack<Course>>();

    private float Reached => course.Lap.Length is > 0 and var whole ? Ease.At(travelled / whole) * whole : 0;

    private void Place()
    {
        Object.Position = course.Lap.AtDistance(Reached);
        if (LooksAlong && course.Lap.DirectionAtDistance(Reached) is var direction && direction != Vector2.Zero)
            Object.Up = direction;
    }

    private void Arrive()
    {
        int number = course.StopNumbers[nextStop];
        Object.Position = course.Stops[nextStop++];
        if (number < 0)
            return;
        CurrentPoint = number;
        if (number < Path!.Delays.Length)
            delay = Path.Delays[number];
        if (nextStop == course.Stops.Count && Loop == PathLoop.None)
            Stop();
        course.Events[number]?.Invoke();
    }

    private void NextLap()
    {
        int from = CurrentPoint;
        course.Stops.Clear();
        course.StopNumbers.Clear();
        if (Loop == PathLoop.PingPong)
        {
            isBackward = !isBackward;
            AddStops(from);
            BeginLap(isClosed: false);
        }
        else
        {
            // The round ends where it began: at the waypoint that was just reached.
            int step = isBackward ? -1 : 1, count = course.Waypoints.Count;
            for (int i = 0; i < count; i++)
            {
                int number = (from + i * step + count) % count;
                AddStop(course.Waypoints[number], number);
            }
            BeginLap(isClosed: true);
            AddStop(course.Waypoints[from], from);
        }
        nextStop = 1;
    }

    private void AddStops(int start)
    {
        for (int i = start; i >= 0 && i < course.Waypoints.Count; i += isBackward ? -1 : 1)
            AddStop(course.Waypoints[i], i);
    }

    private void AddStop(Vector2 place, int number)
    {
        course.Stops.Add(place);
        course.StopNumbers.Add(number);
    }

    private void BeginLap(bool isClosed)
    {
        course.Lap.Set(CollectionsMarshal.AsSpan(course.Stops), Kind, isClosed);
        nextStop = 0;
        travelled = 0;
    }

    /// <summary>The room that a flight needs. Pooled objects hand it on when their life ends, so that each new one does not make its own.</summary>
    private sealed class Course
    {
        public readonly List<Vector2> Waypoints = [];
        public readonly List<Action?> Events = [];
        public readonly Spline Lap = new();
        public readonly List<Vector2> Stops = [];
        public readonly List<int> StopNumbers = [];

        public void Clear()
        {
            Waypoints.Clear();
            Events.Clear();
            Stops.Clear();
            StopNumbers.Clear();
        }
    }
}
