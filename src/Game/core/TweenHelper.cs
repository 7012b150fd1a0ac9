using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Sways an object between two offsets from where it stands, as monsters do while they wait.</summary>
public sealed class TweenHelper : Component
{
    public float StartDelay;
    public Vector2 offsetFrom;
    public Vector2 offsetTo;

    /// <summary>Times there and back; <see cref="Constant.LOOP_FOREVER"/> never ends.</summary>
    public int loop = Constant.LOOP_FOREVER;

    public Ease tweenEase = Ease.Linear;

    /// <summary>Seconds for one way.</summary>
    public float timeTravel = 5;

    public SceneObject targetTransform;
    public bool PlayOnAwake;

    private Tween sway;
    private float timeScale = 1;

    public bool IsPlaying => sway.IsRunning;

    /// <summary>Slow motion; at 0 it leaves its target alone.</summary>
    public float TimeScale
    {
        get => timeScale;
        set
        {
            timeScale = value;
            TakePace();
        }
    }

    public void SetTargetTransform(SceneObject target) => targetTransform = target;

    public void PlayTween()
    {
        if (!targetTransform.Alive())
            return;
        StopTween();
        var target = targetTransform;
        var start = target.LocalPosition;
        sway = Tween.MoveLocal(target, start + offsetFrom, timeTravel).Eased(tweenEase).After(StartDelay).OnComplete(() =>
        {
            sway = Tween.MoveLocal(target, start + offsetTo, timeTravel).Eased(tweenEase).PingPong(loop < 0 ? Tween.Endless : loop);
            TakePace();
        });
        TakePace();
    }

    public void StopTween()
    {
        if (targetTransform.Alive())
            Tween.KillAll(targetTransform);
    }

    protected override void OnCreated()
    {
        if (PlayOnAwake)
            PlayTween();
    }

    private void TakePace()
    {
        sway.TimeScale = timeScale;
        sway.IsPaused = timeScale <= 0;
    }
}
