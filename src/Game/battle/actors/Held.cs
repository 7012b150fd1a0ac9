using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Something from a pool that may go back by itself: an aura, a bar. Empty as soon as that life is over.</summary>
[NotCopied]
public readonly struct Held<T>(T component) where T : Component
{
    private readonly T component = component;
    private readonly int life = component?.Object.LifeNumber ?? 0;

    public T? Current => component.Alive() && component.Object.LifeNumber == life ? component : null;
}
