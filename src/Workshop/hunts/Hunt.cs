using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>
/// Lets things meet that nobody tries together, at random, and tells what does not hold afterwards. A class that derives from it is
/// a hunt of its own: nothing else has to know it.
/// </summary>
internal abstract class Hunt
{
    /// <summary>What is written after "hunt".</summary>
    public abstract string Name { get; }

    /// <summary>What meets what, in one line.</summary>
    public abstract string Help { get; }

    /// <summary>Its worlds are made with <see cref="Furnish"/>, so that they can also run as in a window.</summary>
    public virtual bool KnowsWindow => false;

    /// <inheritdoc cref="AsInWindow"/>
    public bool IsInWindow { get; set; }

    /// <summary>
    /// Plays one round, with an empty folder for the player's files, and tells its faults. All that happens follows from the seed, so the
    /// same one shows the same fault again.
    /// </summary>
    public abstract IEnumerable<string> Play(int seed);

    protected World Furnish(World world, int seed) => IsInWindow ? AsInWindow.Furnish(world, seed) : world;
}
