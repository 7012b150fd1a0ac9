#nullable disable
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Clouds that cover the field while the sky behind it is exchanged.</summary>
public class CloudController : Component
{
    private const float FadeTime = 2;

    public ParticleEmitter clouds;
    public Drawable fog;
    public float cloudsPerSecond = 80;
    private RoutineSlot action;

    /// <summary>The routine runs when everything is covered. Whatever was in progress is dropped.</summary>
    public void Show(Func<IEnumerator> onFinished)
    {
        Object.Active = true;
        action.Restart(this, Cover(1, cloudsPerSecond, onFinished));
    }

    public void Hide(Func<IEnumerator> onFinished = null)
    {
        if (Object.ActiveInScene)
            action.Restart(this, Uncover(onFinished));
    }

    private IEnumerator Cover(float alpha, float rate, Func<IEnumerator> onFinished)
    {
        if (clouds != null)
            clouds.Rate = rate;
        if (fog != null)
            yield return Tween.Fade(fog, alpha, FadeTime);
        else
            yield return Wait.Seconds(FadeTime);
        if (onFinished?.Invoke() is { } next)
            yield return next;
        yield return null;
        yield return null;
    }

    private IEnumerator Uncover(Func<IEnumerator> onFinished)
    {
        yield return Cover(0, 0, onFinished);
        Object.Active = false;
    }
}
