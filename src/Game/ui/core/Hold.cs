using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// What a player misses for a while: light, touches, Escape, the run of time, a button. He gets it back when the hold ends, and that is at
/// the latest when its owner goes: deactivated, destroyed, left with its scene. Taken with "using", it also ends with a routine that fails or is stopped.
/// </summary>
public sealed class Hold : IDisposable
{
    private readonly Routine keeping;

    /// <param name="take">Not called for an owner who has gone already.</param>
    public Hold(Component owner, Action take, Action giveBack) => keeping = owner.StartRoutine(Keep(take, giveBack));

    /// <summary>Something that covers the screen, or a part of it.</summary>
    public static Hold Cover(Component owner, SceneObject cover) => new(owner, () => cover.Active = true, () => cover.Active = false);

    /// <summary>It keeps its room: what stands beside it does not move.</summary>
    public static Hold Hide(Component owner, SceneObject thing) => Fade(owner, thing, 0);

    public static Hold Fade(Component owner, SceneObject thing, float alpha)
    {
        var group = thing.GetOrAdd<CanvasGroup>();
        return new(owner, () => group.Alpha = alpha, () => group.Alpha = 1);
    }

    public void Dispose() => keeping.Stop();

    private static IEnumerator Keep(Action take, Action giveBack)
    {
        take();
        try
        {
            yield return Wait.Until(static () => false);
        }
        finally
        {
            giveBack();
        }
    }
}
