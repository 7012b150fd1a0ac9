using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Clouds that cover the field while the sky behind it is exchanged.</summary>
public class CloudController : Component
{
    private const float FadeTime = 1.5f;

    /// <summary>The part of it after which one sees well enough: what comes next is on its way then.</summary>
    private const float ClearEnough = 0.3f;

    public ParticleEmitter clouds;
    public Drawable fog;
    public float cloudsPerSecond = 80;
    private RoutineSlot action;

    /// <summary>They come or go, or something happens behind them.</summary>
    public bool IsBusy => action.IsRunning;

    /// <summary>The routine runs when everything is covered. Whatever was in progress is dropped.</summary>
    public void Show(Func<IEnumerator> onFinished)
    {
        Object.Active = true;
        action.Restart(this, Cover(onFinished));
    }

    public void Hide(Func<IEnumerator>? onFinished = null)
    {
        if (Object.ActiveInScene)
            action.Restart(this, Uncover(onFinished));
    }

    private IEnumerator Cover(Func<IEnumerator> onFinished)
    {
        Fade(1, cloudsPerSecond);
        yield return Wait.Seconds(FadeTime);
        if (onFinished?.Invoke() is { } next)
            yield return next;
        yield return null;
        yield return null;
    }

    private IEnumerator Uncover(Func<IEnumerator>? onFinished)
    {
        Fade(0, 0);
        yield return Wait.Seconds(FadeTime * ClearEnough);
        if (onFinished?.Invoke() is { } next)
            yield return next;
        yield return Wait.Seconds(FadeTime * (1 - ClearEnough));
        Object.Active = false;
    }

    private void Fade(float alpha, float rate)
    {
        if (clouds != null)
            clouds.Rate = rate;
        if (fog == null)
            return;
        Tween.KillAll(fog);
        Tween.Fade(fog, alpha, FadeTime);
    }
}
