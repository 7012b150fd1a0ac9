using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A field that a wave brings along; nobody shoots inside it. It opens when the wave begins, may pulse, and closes with a blink when
/// its time is over or the wave is.
/// </summary>
public sealed class EmpZone : Component
{
    private const float TimeToOpen = 0.7f;
    private const float TimeToBlink = 0.3f;
    private const int Blinks = 3;

    // Seconds.

    /// <summary>0 stays as long as the wave.</summary>
    public float duration;

    /// <summary>It outlasts its wave, to the end of the battle.</summary>
    public bool isForever;

    public float delayStart;

    /// <summary>0 does not pulse.</summary>
    public float activeTime;

    public float restTime = 1;

    /// <summary>What is seen of it, each as strong as its template says.</summary>
    public List<Drawable> looks = [];

    public ParticleEmitter electricPs;
    public Collider boxCollider2D;

    [NotCopied] private float[] ownAlphas;
    private SceneObject? home;
    private Vector2 place;
    private WaveController? wave;
    private RoutineSlot life;
    private RoutineSlot pulse;

    protected override void OnCreated()
    {
        wave = Object.GetInParents<WaveController>();
        (home, place) = (Object.Parent, Object.LocalPosition);
        boxCollider2D.Enabled = false;
        ownAlphas = [.. looks.Select(look => look.Color.A)];
        Show(0);
        if (wave != null)
            wave.onInstallCallback += OnWaveInstall;
    }

    protected override void OnDestroyed()
    {
        if (!wave.Alive())
            return;
        wave.onInstallCallback -= OnWaveInstall;
        // It goes with its battle. A wave that waits for the next one without it is made anew there.
        if (!Object.IsChildOf(wave.Object))
            wave.Object.Destroy();
    }

    /// <summary>From here on it stays where it is, whatever becomes of the wave's object.</summary>
    private void OnWaveInstall()
    {
        Object.SetParent(home, keepWorldPlace: false);
        Object.LocalPosition = place;
        if (GamePlayManager.instance is { } battle)
            Object.SetParent(battle.Object);
        Object.Active = true;
        bool isOver = false;
        if (duration <= 0 && !isForever)
            wave!.OnSelfDestroy += () => isOver = true;
        life.Restart(this, Live(() => isOver));
    }

    private IEnumerator Live(Func<bool> isOver)
    {
        yield return Wait.Seconds(delayStart);
        if (!isOver())
        {
            yield return Tween.Value(0, 1, TimeToOpen, Show).LinkTo(this);
            SetActive(true);
            if (activeTime > 0)
                pulse.Restart(this, Pulse());
            if (duration > 0)
                yield return Wait.Seconds(duration);
            else
                yield return Wait.Until(isOver);
            pulse.Stop();
            for (int i = 0; i < Blinks; i++)
            {
                yield return Tween.Value(1, 0.2f, TimeToBlink, Show).LinkTo(this);
                yield return Tween.Value(0.2f, 1, TimeToBlink, Show).LinkTo(this);
            }
            SetActive(false);
            yield return Tween.Value(1, 0, TimeToOpen, Show).LinkTo(this);
        }
        Object.Active = false;
    }

    private IEnumerator Pulse()
    {
        while (true)
        {
            yield return Wait.Seconds(activeTime);
            SetActive(false);
            yield return Tween.Value(1, 0.15f, TimeToBlink, Show).LinkTo(this);
            yield return Wait.Seconds(restTime);
            yield return Tween.Value(0.15f, 1, TimeToBlink, Show).LinkTo(this);
            SetActive(true);
        }
    }

    private void SetActive(bool isActive)
    {
        boxCollider2D.Enabled = isActive;
        if (isActive)
            electricPs?.Play();
        else
            electricPs?.Stop();
    }

    private void Show(float alpha)
    {
        for (int i = 0; i < looks.Count; i++)
            looks[i].Color = looks[i].Color with { A = alpha * ownAlphas[i] };
    }
}
