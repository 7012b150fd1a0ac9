namespace Cindertide.Engine;

/// <summary>
/// Plays everything below its object once, emitters and animators, and returns the object to its pool when all of it is
/// over.
/// </summary>
public sealed class Effect : Component
{
    /// <summary>It stays at least that long.</summary>
    public float Seconds;

    /// <summary>Emitters and sprites that take the victim's element; the others keep their colours.</summary>
    public Drawable[] Colored = [];

    [NotCopied] private List<ParticleEmitter>? emitters;
    [NotCopied] private List<Animator>? animators;
    [NotCopied] private double due;

    /// <summary>The element of whoever it is shown for.</summary>
    public void SetPalette(string palette)
    {
        foreach (var drawable in Colored)
        {
            if (drawable is ParticleEmitter emitter)
                emitter.Palette = palette;
            else if (drawable is Sprite sprite)
                sprite.Palette = palette;
        }
    }

    protected internal override void OnCreated()
    {
        Object.GetAllInChildren(emitters = []);
        Object.GetAllInChildren(animators = []);
    }

    protected internal override void OnEnabled() => due = World.Clock.Now + Seconds;

    protected internal override void OnFrame()
    {
        if (World.Clock.Now < due)
            return;
        foreach (var emitter in emitters!)
        {
            if (!emitter.IsOver)
                return;
        }
        foreach (var animator in animators!)
        {
            if (animator is { IsRunning: true, Progress: < 1 })
                return;
        }
        this.Despawn();
    }
}
