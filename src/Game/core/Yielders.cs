using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The waits that timed loops use again and again.</summary>
public static class Yielders
{
    public static Wait EndOfFrame => Wait.EndOfFrame;

    public static Wait Get(float seconds) => Wait.Seconds(seconds);
}

/// <summary>Waits for each of several running things in turn.</summary>
public sealed class WaitForCoroutines(params IWaitable[] array) : IWaitable
{
    private readonly List<IWaitable> listCoroutine = [.. array];

    public bool IsDone => listCoroutine.TrueForAll(waitable => waitable.IsDone);

    public void Add(IWaitable newCoroutine) => listCoroutine.Add(newCoroutine);
}

/// <summary>Steps plain routines side by side, each once a frame, whatever they yield.</summary>
public sealed class WaitForEnumerators(params IEnumerator[] array) : IEnumerator
{
    private readonly List<IEnumerator> listCoroutine = [.. array];

    public object Current => null;

    public void Add(IEnumerator newCoroutine) => listCoroutine.Add(newCoroutine);

    public bool MoveNext()
    {
        bool any = false;
        foreach (var steps in listCoroutine)
            any |= steps.MoveNext();
        return any;
    }

    public void Reset()
    {
    }
}

public static class DelayedCalls
{
    /// <summary>Calls once after game seconds, unless the object is deactivated before.</summary>
    public static Routine Invoke(this Component component, Action theDelegate, float time) => component.StartRoutine(After(Wait.Seconds(time), theDelegate));

    public static Routine InvokeRealtime(this Component component, Action theDelegate, float time) => component.StartRoutine(After(Wait.RealSeconds(time), theDelegate));

    private static IEnumerator After(Wait wait, Action call)
    {
        yield return wait;
        call();
    }
}
