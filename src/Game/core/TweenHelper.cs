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

    public void SetTargetTransform(SceneObject target) => targetTransform = target;

    public void PlayTween()
    {
        if (!targetTransform.Alive())
            return;
        StopTween();
        var target = targetTransform;
        var start = target.LocalPosition;
        Tween.MoveLocal(target, start + offsetFrom, timeTravel).Eased(tweenEase).After(StartDelay).OnComplete(() =>
            Tween.MoveLocal(target, start + offsetTo, timeTravel).Eased(tweenEase).PingPong(loop < 0 ? Tween.Endless : loop));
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
}
