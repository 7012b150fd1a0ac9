namespace Cindertide.Game;

public enum STATUS_EFFECT
{
    NONE,
    SLOW,
    SILENT,
    DIZZY,
}

/// <summary>Something that holds a ship for a while.</summary>
public abstract class StatusEffect(float duration)
{
    public abstract STATUS_EFFECT Type { get; }

    /// <summary>Seconds.</summary>
    public float Duration { get; } = duration;

    public float timeRemaining { get; private set; } = duration;

    public bool IsFinished => timeRemaining <= 0;

    public virtual void OnApply(IMountController mount)
    {
    }

    public void OnUpdate(IMountController mount, float deltaTime) => timeRemaining -= deltaTime;

    public virtual void OnRemove(IMountController mount)
    {
    }

    public void ResetDuration() => timeRemaining = Duration;
}

/// <summary>The ship goes the other way.</summary>
public sealed class DizzyEffect(float duration) : StatusEffect(duration)
{
    public override STATUS_EFFECT Type => STATUS_EFFECT.DIZZY;

    public override void OnApply(IMountController mount) => Set(mount, true);

    public override void OnRemove(IMountController mount) => Set(mount, false);

    private static void Set(IMountController mount, bool isDizzy)
    {
        if (mount.movermentController != null)
            mount.movermentController.InverseControl = isDizzy;
        if (isDizzy)
            mount.aura.DizzyAuraController?.SetVisible();
        else
            mount.aura.DizzyAuraController?.SetDisable();
    }
}
