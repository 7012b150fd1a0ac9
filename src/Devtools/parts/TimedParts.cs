using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Switches its object off after a while, once in its life.</summary>
public sealed class AutoDisable : Component
{
    /// <summary>Seconds.</summary>
    public float time = 1;

    protected override void OnStarted() => Tween.Call(time, () => Object.Active = false).LinkTo(this);
}

/// <summary>What it touches is touched for a moment only, each time it appears.</summary>
public sealed class AutoDisableCollider : Component
{
    public Collider mainCollider;

    /// <summary>Seconds.</summary>
    public float timeToDisableCollider = 0.3f;

    protected override void OnEnabled()
    {
        mainCollider.Enabled = true;
        StartRoutine(End());
    }

    private IEnumerator End()
    {
        yield return Wait.Seconds(timeToDisableCollider);
        mainCollider.Enabled = false;
    }
}

/// <summary>Cannot be touched at first, then for half a second, each time it appears.</summary>
public sealed class AutoEnableCollider : Component
{
    private const float TimeOn = 0.5f;

    public Collider mainCollider;

    /// <summary>Seconds.</summary>
    public float timeToEnableCollider = 0.3f;

    protected override void OnEnabled()
    {
        mainCollider.Enabled = false;
        StartRoutine(ComeAndGo());
    }

    private IEnumerator ComeAndGo()
    {
        yield return Wait.Seconds(timeToEnableCollider);
        mainCollider.Enabled = true;
        yield return Wait.Seconds(TimeOn);
        mainCollider.Enabled = false;
    }
}

/// <summary>A sound each time its object appears.</summary>
public sealed class AudioManagerPlayerOnEnable : Component
{
    public AudioClip clip;

    /// <summary>Also the first time.</summary>
    public bool playOn1stTime = true;

    private bool hasAppeared;

    protected override void OnEnabled()
    {
        if (hasAppeared || playOn1stTime)
            AudioManager.PlaySound(clip);
        hasAppeared = true;
    }
}
