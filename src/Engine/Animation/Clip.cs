namespace Cindertide.Engine;

/// <summary>
/// One movement of an <see cref="Animator"/>: tracks that change values and events that call operations. Written in a
/// template or as a file of its own:
/// <code>
/// { "length": 0.6, "end": "OnAttackEnd",
///   "tracks": { "Jaw.rotation": [0, -25, 0], "Body.y": [[0, 0], [0.2, 0.1, "outBack"], [0.6, 0]] },
///   "events": [["40%", "Shot", 2]] }
/// </code>
/// </summary>
public class Clip : DataAsset
{
    /// <summary>Seconds; 0 lasts until the last key or event.</summary>
    public float Length;

    public float Speed = 1;

    /// <summary>Where nothing is said, only an animator's first state loops.</summary>
    public bool? Loop;

    /// <summary>Stays in its last pose until another state is asked for.</summary>
    public bool Hold;

    /// <summary>The state that follows; empty for the animator's default.</summary>
    public string Next = "";

    /// <summary>How values go from key to key where the key does not say it.</summary>
    public Ease Ease = Ease.InOutSine;

    /// <summary>
    /// "Object.property" (or only the property, for the animated object itself) and its keys. Properties: x, y, position,
    /// rotation and scale, relative to where the object rests; alpha (with all below) and color, multiplied; active,
    /// picture; else the number, flag or colour of that name in a component, "Object:Component.field" where several have it.
    /// </summary>
    public Dictionary<string, ClipKey[]> Tracks = [];

    public ClipEvent[] Events = [];

    /// <summary>Called when the clip ends, and also when something cuts it short.</summary>
    public string End = "";

    private Track[]? builtTracks;
    private ClipEvent[] builtEvents = [];
    private float builtLength;

    internal Track[] BuiltTracks => builtTracks ?? Build();

    /// <summary>In the order of their times, which are seconds.</summary>
    internal ClipEvent[] BuiltEvents
    {
        get
        {
            _ = BuiltTracks;
            return builtEvents;
        }
    }

    internal float BuiltLength
    {
        get
        {
            _ = BuiltTracks;
            return builtLength;
        }
    }

    /// <summary>Ready-made clips write their tracks and events here.</summary>
    protected virtual void Compose() { }

    private Track[] Build()
    {
        Compose();
        float length = Length;
        if (length <= 0)
        {
            length = Math.Max(
                Tracks.Values.SelectMany(keys => keys).Select(key => key.Time).DefaultIfEmpty().Max(),
                Events.Select(point => point.Time).DefaultIfEmpty().Max());
        }
        builtLength = length > 0 ? length : 1;
        builtTracks = [.. Tracks.SelectMany(pair => Track.Read(pair.Key, pair.Value, builtLength, Ease))];
        var events = Events.Select(point => point.InSeconds(builtLength));
        if (End != "")
            events = events.Append(new ClipEvent(builtLength, End));
        builtEvents = [.. events.OrderBy(point => point.Time)];
        return builtTracks;
    }
}

/// <summary>
/// Calls an operation of the animated object's components ("Shot"), or of an object below it ("Muzzle.Play"). The time is
/// in seconds or, as "40%", a share of the clip.
/// </summary>
public readonly struct ClipEvent
{
    private readonly float share = float.NaN;

    public ClipEvent(object time, string call) : this(time, call, null) { }

    public ClipEvent(object time, string call, object? argument)
    {
        if (time is string text)
            share = float.Parse(text.TrimEnd('%'), System.Globalization.CultureInfo.InvariantCulture) / 100;
        else
            Time = Convert.ToSingle(time, System.Globalization.CultureInfo.InvariantCulture);
        Call = call;
        Argument = argument;
    }

    public float Time { get; }

    public string Call { get; }

    public object? Argument { get; }

    internal ClipEvent InSeconds(float length) => float.IsNaN(share) ? this : new(share * length, Call, Argument);
}
