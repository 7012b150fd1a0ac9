/*
 * Repeats two effects without end, in components that do not depend on each other. One replays an
 * animator state: enabling it schedules the first play, and a countdown in each frame brings the
 * repeats. The other runs a routine that hides its object, waits, then shows it at a random place
 * for a random time.
 */
using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Plays one state of its animator again and again, with a pause in between.</summary>
public sealed class LoopAnimation : Component
{
    private const float StartDelay = 0.2f;

    private Animator animator;

    /// <summary>Seconds from one start to the next.</summary>
    private float LoopInterval = 3;
    private string AnimKey = "";
    private bool isLoop = true;
    private float _timer;
    private Tween delayTween;

    public void ForceStop()
    {
        animator.Enabled = false;
        Object.LocalScale = Vector2.One;
    }

    protected override void OnCreated() => animator ??= Get<Animator>()!;

    protected override void OnEnabled()
    {
        // Counts from the enabling, not from the first play: with 3 and 0.2, the first repeat
        // follows about 2.8 seconds after that play.
        _timer = LoopInterval;
        animator.Enabled = false;
        // A call still pending from an earlier enabling would start the state once more.
        delayTween.Kill();
        delayTween = Tween.Call(StartDelay, Play).InRealTime().LinkTo(this);
    }

    protected override void OnFrame()
    {
        if (!isLoop || (_timer -= Time.Delta) > 0)
            return;
        _timer = LoopInterval;
        // Off until the first play and after ForceStop, when the countdown must not restart it.
        if (animator.Enabled)
            animator.Play(AnimKey);
    }

    private void Play()
    {
        animator.Enabled = true;
        animator.Play(AnimKey);
    }
}

/// <summary>Shows up here and there: bubbles, sparks.</summary>
public sealed class RandomBubblePosition : Component
{
    private static readonly Vector2 outOfSight = new(0, -1000);

    private Vector2 leftBotPosition;
    private Vector2 rightTopPosition;

    /// <summary>Seconds out of sight.</summary>
    private float delayRandom;

    /// <summary>The shortest and the longest time it is shown.</summary>
    private Vector2 randomLifeTime = Vector2.One;

    protected override void OnEnabled() => StartRoutine(Wander());

    private IEnumerator Wander()
    {
        var random = World.Random;
        while (true)
        {
            Object.LocalPosition = outOfSight;
            yield return Wait.Seconds(delayRandom);
            Object.LocalPosition = new(random.Range(leftBotPosition.X, rightTopPosition.X), random.Range(leftBotPosition.Y, rightTopPosition.Y));
            yield return Wait.Elapsed(LifeTime(random.Range(randomLifeTime.X, randomLifeTime.Y)));
        }
    }

    /// <summary>
    /// The length is drawn once per showing, so each call returns the same number.
    /// </summary>
    private static Func<float> LifeTime(float seconds) => () => seconds;
}
