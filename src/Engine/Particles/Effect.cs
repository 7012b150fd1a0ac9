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
    [NotCopied] private string[]? ownPalettes;
    [NotCopied] private double due;

    /// <summary>The element of whoever it is shown for; holds for this life.</summary>
    public void SetPalette(string palette)
    {
        for (int i = 0; i < Colored.Length; i++)
            PaletteOf(Colored[i]) = palette;
    }

    protected internal override void OnCreated()
    {
        ownPalettes = Array.ConvertAll(Colored, drawable => PaletteOf(drawable));
        Object.GetAllInChildren(emitters = []);
        Object.GetAllInChildren(animators = []);
    }

    protected internal override void OnEnabled()
    {
        due = World.Clock.Now + Seconds;
        for (int i = 0; i < Colored.Length; i++)
            PaletteOf(Colored[i]) = ownPalettes![i];
    }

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

    private static ref string PaletteOf(Drawable drawable)
    {
        switch (drawable)
        {
            case ParticleEmitter emitter:
                return ref emitter.Palette;
            case Sprite sprite:
                return ref sprite.Palette;
            default:
                throw new InvalidOperationException($"{drawable} has no palette.");
        }
    }
}
