using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A sign where somebody is about to come into view. It stays as long as they take to come.</summary>
public sealed class MonsterWarning : Component
{
    /// <summary>Seconds, and the time of the wave's member that it belongs to.</summary>
    public float StartDelay;

    public float WarningTime = 2;

    /// <summary>The part that is seen.</summary>
    public SceneObject animHolder;

    private Tween start, end;

    public void Play(bool instantly)
    {
        Hide();
        start.Kill();
        if (instantly || StartDelay <= 0)
            StartWarning();
        else
            start = Tween.Call(StartDelay, StartWarning).LinkTo(this);
    }

    public void StartWarning()
    {
        animHolder.Active = true;
        end.Kill();
        end = Tween.Call(WarningTime, Hide).LinkTo(this);
    }

    public void Hide() => animHolder.Active = false;
}
