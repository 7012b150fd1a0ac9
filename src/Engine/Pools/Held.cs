namespace Cindertide.Engine;

/// <summary>Something from a pool, or a part of it, that may go back by itself: an aura, a bar, an answer to a question. Empty as soon as that life is over.</summary>
[NotCopied]
public readonly struct Held<T>(T? component) where T : Component
{
    private readonly T? component = component;
    private readonly int life = component?.Object.LifeHolder.LifeNumber ?? 0;

    public T? Current => component.Alive() && component.Object.LifeHolder.LifeNumber == life ? component : null;
}
