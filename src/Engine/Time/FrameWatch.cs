using System.Diagnostics;
using System.Globalization;
using System.Runtime;
using System.Runtime.CompilerServices;

namespace Cindertide.Engine;

/// <summary>
/// Tells whose work makes a frame slow: classes, routines, templates that are read or copied, each without what others do inside it. Off, and
/// then free of cost, until somebody sets <see cref="Limit"/>.
/// </summary>
[SharedByCopies]
public sealed class FrameWatch
{
    private const int MostNames = 6;
    private const double LeastShare = 0.03;

    private readonly Dictionary<object, TimeSpan> parts = [];
    private readonly Stack<(object Who, TimeSpan Began, TimeSpan Inside)> open = [];
    private int thread;
    private TimeSpan compiledBefore;
    private TimeSpan collectedBefore;

    /// <summary>Milliseconds, without the compiler's: longer frames are written to the log. 0 looks at none.</summary>
    public double Limit { get; set; }

    public bool IsOn => Limit > 0;

    /// <summary>Of the last frame that ended, without the compiler's share: what players get is compiled ahead.</summary>
    public TimeSpan Length { get; private set; }

    /// <summary>What the last frame's time went to, or null when it was within the limit.</summary>
    public string? Cause { get; private set; }

    /// <summary>Looks at a single frame, whatever it takes.</summary>
    public string LookAt(Action frame)
    {
        (double limit, Limit) = (Limit, double.Epsilon);
        BeginFrame();
        frame();
        EndFrame();
        Limit = limit;
        return Cause!;
    }

    /// <summary>Whoever has begun one already goes on in it.</summary>
    public void BeginFrame()
    {
        if (!IsOn || open.Count > 0)
            return;
        thread = Environment.CurrentManagedThreadId;
        parts.Clear();
        (compiledBefore, collectedBefore) = (JitInfo.GetCompilationTime(currentThread: true), GC.GetTotalPauseDuration());
        open.Push((this, Now, TimeSpan.Zero));
    }

    public void EndFrame()
    {
        Cause = null;
        if (open.Count == 0)
            return;
        while (open.Count > 1)
            Close();
        var (_, began, inside) = open.Pop();
        Length = Now - began;
        if (Length.TotalMilliseconds <= Limit)
            return;
        // What nobody has named.
        parts["others"] = Length - inside;
        Cause = Tell();
    }

    /// <param name="who">A type, or something to call.</param>
    public void Begin(object who)
    {
        if (open.Count > 0)
            Open(who);
    }

    /// <summary>"reading", "popups/mail".</summary>
    public void Begin(string work, string path)
    {
        if (open.Count > 0)
            Open($"{work} {path}");
    }

    /// <summary>Of what has begun last.</summary>
    public void End()
    {
        if (open.Count > 1)
            Close();
    }

    private void Open(object who)
    {
        if (Environment.CurrentManagedThreadId == thread)
            open.Push((who, Now, TimeSpan.Zero));
    }

    private void Close()
    {
        if (Environment.CurrentManagedThreadId != thread)
            return;
        var (who, began, inside) = open.Pop();
        var took = Now - began;
        parts[who] = parts.GetValueOrDefault(who) + took - inside;
        var outer = open.Pop();
        open.Push(outer with { Inside = outer.Inside + took });
    }

    /// <summary>Stands still while the compiler works.</summary>
    private static TimeSpan Now => Stopwatch.GetElapsedTime(0) - JitInfo.GetCompilationTime(currentThread: true);

    private string Tell()
    {
        var named = parts.GroupBy(part => NameOf(part.Key), part => part.Value.TotalMilliseconds).Select(part => (Name: part.Key, Time: part.Sum()))
            .Where(part => part.Time >= Length.TotalMilliseconds * LeastShare).OrderByDescending(part => part.Time).Take(MostNames);
        double compiled = (JitInfo.GetCompilationTime(currentThread: true) - compiledBefore).TotalMilliseconds, collected = (GC.GetTotalPauseDuration() - collectedBefore).TotalMilliseconds;
        return string.Create(CultureInfo.InvariantCulture, $"{Length.TotalMilliseconds:0.0} ms: {string.Join(", ", named.Select(part => string.Create(CultureInfo.InvariantCulture, $"{part.Name} {part.Time:0.0}")))}")
            + (compiled >= 1 ? string.Create(CultureInfo.InvariantCulture, $"; compiling {compiled:0} more") : "")
            + (collected >= 0.5 ? string.Create(CultureInfo.InvariantCulture, $"; collecting {collected:0.0} of it") : "");
    }

    /// <summary>A routine or a lambda is told as the method that it was written in, what a component does as its own: "MailScreen.LookAgain".</summary>
    private static string NameOf(object who)
    {
        if (who is Delegate { Target: Component part, Method: var own })
            return $"{part.GetType().Name}.{Written(own.Name)}";
        if (who is Delegate { Method: var method })
            return $"{Outer(method.DeclaringType!).Name}.{Written(method.Name)}";
        if (who is not Type type)
            return who.ToString()!;
        return type.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false) ? $"{Outer(type).Name}.{Written(type.Name)}" : type.Name;
    }

    private static Type Outer(Type type) => type.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false) && type.DeclaringType is { } outer ? Outer(outer) : type;

    /// <summary>"Show" of "&lt;Show&gt;d__12".</summary>
    private static string Written(string name) => name.StartsWith('<') && name.IndexOf('>') is > 1 and var end ? name[..end].TrimStart('<') : name;
}
