/*
 * Turns the keys of a clip into tracks that can be read at any time. Track.Read splits a pair
 * property into one track per axis, and the constructor unpacks the path and the keys into
 * parallel arrays with one entry per key. The readers all go through KeyAfter, which finds the
 * first key later than the time, and take or blend the entries around it. Nothing changes after
 * construction, so reads may come in any order.
 */
using System.Globalization;

namespace Cindertide.Engine;

/// <summary>
/// A value at a time: [0.2, 15], two of them [0.2, 1.1, 0.9], each with an ease for the way to it [0.2, 15, "outBack"].
/// Values without times, [0, 15, 0], are spread evenly.
/// </summary>
public readonly struct ClipKey
{
    /// <summary>
    /// NaN marks a key without a time; the track gives it one once it knows the length and the
    /// number of keys.
    /// </summary>
    public ClipKey(object value) : this(float.NaN, value, null, null) { }

    public ClipKey(object time, object value) : this(Number(time), value, null, null) { }

    /// <summary>
    /// A string in third place is the ease and anything else is the second value, so [0.2, 15,
    /// "outBack"] has no second value.
    /// </summary>
    public ClipKey(object time, object value, object second) : this(Number(time), value, second as string == null ? second : null, second as string) { }

    public ClipKey(object time, object value, object second, object ease) : this(Number(time), value, second, (string)ease) { }

    private ClipKey(float time, object value, object? second, string? ease)
    {
        Time = time;
        Value = value;
        Second = second;
        // An unknown ease name throws here, when the key is made.
        Ease = ease == null ? null : Enum.Parse<Ease>(ease, ignoreCase: true);
    }

    internal float Time { get; }

    internal object Value { get; }

    internal object? Second { get; }

    internal Ease? Ease { get; }

    public static ClipKey Parse(string text) => new(text);

    internal static float Number(object value) => value is bool flag ? flag ? 1 : 0 : Convert.ToSingle(value, CultureInfo.InvariantCulture);
}

/// <summary>The keys of one property, ready to be read at any time.</summary>
internal sealed class Track
{
    private readonly float[] times;
    private readonly Ease[] eases;
    private readonly float[] numbers;
    private readonly string[] texts;
    private readonly bool isStepped;

    private Track(string path, ClipKey[] keys, Func<ClipKey, object> valueOf, float length, Ease ease)
    {
        // "Body:Light.size" gives target "Body", component "Light" and property "size"; without a
        // colon, all before the last dot is the target. A path with a colon needs a dot after it.
        int dot = path.LastIndexOf('.');
        int colon = path.IndexOf(':');
        Target = path[..Math.Max(0, colon >= 0 ? colon : dot)];
        Component = colon < 0 ? "" : path[(colon + 1)..dot];
        Property = path[(dot + 1)..];
        times = new float[keys.Length];
        // Three keys without times over 0.6 seconds land at 0, 0.3 and 0.6; Math.Max keeps a
        // single key from dividing by zero and puts it at 0.
        for (int i = 0; i < keys.Length; i++)
            times[i] = float.IsNaN(keys[i].Time) ? length * i / Math.Max(1, keys.Length - 1) : keys[i].Time;
        eases = Array.ConvertAll(keys, key => key.Ease ?? ease);
        object[] values = Array.ConvertAll(keys, key => valueOf(key));
        // One bool among the values makes the whole track jump from key to key instead of
        // blending.
        isStepped = Array.Exists(values, value => value is bool);
        texts = Array.ConvertAll(values, value => value as string ?? "");
        numbers = Array.ConvertAll(values, value => value is string ? 0 : ClipKey.Number(value));
    }

    /// <summary>Path of an object below the animated one; empty for itself.</summary>
    public string Target { get; }

    /// <summary>The component's class, where the track names it.</summary>
    public string Component { get; }

    public string Property { get; }

    /// <summary>Position and scale become a track for each axis.</summary>
    public static IEnumerable<Track> Read(string path, ClipKey[] keys, float length, Ease ease)
    {
        // A track needs at least one key, since the readers fall back to index 0.
        if (keys.Length == 0)
            yield break;
        var (first, second) = path[(path.LastIndexOf('.') + 1)..] switch
        {
            "position" => ("x", "y"),
            "scale" => ("scaleX", "scaleY"),
            _ => ("", ""),
        };
        if (first == "")
        {
            yield return new(path, keys, key => key.Value, length, ease);
            yield break;
        }
        string start = path[..(path.LastIndexOf('.') + 1)];
        yield return new(start + first, keys, key => key.Value, length, ease);
        // Without a second value, a position gets 0 for y, while a scale uses its one value for
        // both axes.
        yield return new(start + second, keys, key => key.Second ?? (first == "x" ? 0f : key.Value), length, ease);
    }

    public float NumberAt(float time)
    {
        int next = KeyAfter(time);
        // Before the first key its value holds, and from the last key on the last one does. With
        // keys at 0, 0.2 and 0.6, time 0.3 gives next = 2 and a share of 0.1 / 0.4 = 0.25 before
        // easing.
        if (next == 0 || next == times.Length || isStepped)
            return numbers[Math.Max(0, next - 1)];
        return numbers[next - 1] + (numbers[next] - numbers[next - 1]) * ShareTo(next, time);
    }

    public Color ColorAt(float time)
    {
        int next = KeyAfter(time);
        var from = Color.Parse(texts[Math.Max(0, next - 1)]);
        return next == 0 || next == times.Length ? from : Color.Lerp(from, Color.Parse(texts[next]), ShareTo(next, time));
    }

    public string TextAt(float time) => texts[Math.Max(0, KeyAfter(time) - 1)];

    /// <summary>
    /// The ease belongs to the key being approached. KeyAfter ensures times[next - 1] &lt;= time
    /// &lt; times[next], so the divisor is above zero.
    /// </summary>
    private float ShareTo(int next, float time) => eases[next].At((time - times[next - 1]) / (times[next] - times[next - 1]));

    private int KeyAfter(float time)
    {
        // Counts the keys up to and including this time, stopping at the first later one, so keys
        // must be in ascending order. Of two keys at the same time, the later in the list wins,
        // which makes a jump.
        int next = 0;
        while (next < times.Length && times[next] <= time)
            next++;
        return next;
    }
}
