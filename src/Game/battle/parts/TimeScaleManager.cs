using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Speed of game time in a battle: a booster's multiplier times what the battle asks for at the moment.</summary>
public sealed class TimeScaleManager
{
    private Tween tweenTime;
    private float multiplier = 1;
    private float haste = 1;
    private int standstills;

    /// <summary>What the battle asks for, also during a standstill.</summary>
    private float pace = 1;

    public static TimeScaleManager Instance => World.Current.Get<TimeScaleManager>();

    /// <summary>A battle that stands still stays so.</summary>
    public static float timeScaleMultiplier
    {
        get => Instance.multiplier;
        set
        {
            Instance.multiplier = value;
            Instance.Apply();
        }
    }

    /// <summary>A developer's own factor. It stays, whatever battles make of their time.</summary>
    public static float Haste
    {
        set
        {
            Instance.haste = value;
            Instance.Apply();
        }
    }

    /// <summary>Set without the multiplier, read with it. What is set during a standstill holds from its end on.</summary>
    public static float timeScale
    {
        get => Time.Scale;
        set
        {
            Instance.pace = value;
            Instance.Apply();
        }
    }

    /// <summary>The speed without the multiplier.</summary>
    public static float Pace => Instance.pace;

    /// <summary>The normal speed of this battle, to which slow motion returns.</summary>
    public float currenTimeScale { get; set; } = 1;

    public static void ResetTimeScaleSystem()
    {
        Instance.pace = Time.Scale = 1;
        World.Current.Clock.PhysicsStep = 0.02f;
    }

    /// <summary>Game time stands still until the hold ends; then it goes on as before.</summary>
    public Hold StandStill(Component owner) => new(owner, Stop, GoOn);

    /// <summary>
    /// Lasts some seconds of game time, so it takes longer while time is slow and never ends at a standstill. A running
    /// one goes on unless it is stopped first.
    /// </summary>
    public void TweenTimeScale(float start, float end, float duration, Action? onFinished = null)
    {
        timeScale = start;
        tweenTime = Tween.Value(start, end, duration, value => timeScale = value).OnComplete(() => onFinished?.Invoke());
    }

    /// <summary>From a standstill back to the normal speed, in seconds of real time.</summary>
    public void Awake(float duration)
    {
        StopTweenTimeScale();
        timeScale = 0;
        tweenTime = Tween.Value(0, currenTimeScale, duration, value => timeScale = value).InRealTime();
    }

    /// <summary>After a standstill or a fall: slowly at first, then at the battle's normal speed.</summary>
    public void EaseBack(float duration)
    {
        StopTweenTimeScale();
        TweenTimeScale(0.3f, currenTimeScale, duration);
    }

    public bool IsTweeningTimeScale() => tweenTime.IsRunning;

    public void StopTweenTimeScale() => tweenTime.Kill();

    public void Reset()
    {
        StopTweenTimeScale();
        multiplier = 1;
        timeScale = currenTimeScale = 1;
    }

    private void Apply()
    {
        if (standstills == 0)
            Time.Scale = haste * multiplier * pace;
    }

    private void Stop()
    {
        standstills++;
        Time.Scale = 0;
    }

    private void GoOn()
    {
        // Another scene may have begun, with a time of its own.
        if (--standstills == 0 && Time.Scale == 0)
            Apply();
    }
}
