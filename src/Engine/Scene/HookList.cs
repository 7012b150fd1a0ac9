using System.Runtime.CompilerServices;

namespace Cindertide.Engine;

internal enum HookKind
{
    PhysicsStep,
    Frame,
    AfterFrame,
}

/// <summary>A component's place in each hook list, as index + 1; 0 means "not listed".</summary>
[InlineArray(3)]
internal struct HookSlots
{
    private int first;
}

/// <summary>
/// The components that override one per-frame hook, in the order in which they were enabled. Components may come and
/// go while it runs; one that comes waits for the next run.
/// </summary>
internal sealed class HookList(HookKind kind, Action<Component> hook)
{
    private readonly int kind = (int)kind;
    private Component?[] components = new Component?[64];
    private int count;
    private int holes;

    public void Add(Component component)
    {
        if (component.HookSlots[kind] != 0 || !component.Overrides(kind))
            return;
        if (count == components.Length)
            Array.Resize(ref components, count * 2);
        components[count++] = component;
        component.HookSlots[kind] = count;
    }

    public void Remove(Component component)
    {
        int slot = component.HookSlots[kind];
        if (slot == 0)
            return;
        components[slot - 1] = null;
        component.HookSlots[kind] = 0;
        holes++;
    }

    public void Run()
    {
        if (holes > 32 && holes > count / 4)
            Compact();
        int end = count;
        var watch = World.Current.Watch;
        for (int i = 0; i < end; i++)
        {
            var component = components[i];
            if (component is not { IsStarted: true })
                continue;
            watch.Begin(component.GetType());
            try
            {
                hook(component);
            }
            catch (Exception error)
            {
                component.World.Log.Error($"{component} failed", error);
            }
            watch.End();
        }
    }

    private void Compact()
    {
        int kept = 0;
        for (int i = 0; i < count; i++)
        {
            var component = components[i];
            if (component == null)
                continue;
            components[kept++] = component;
            component.HookSlots[kind] = kept;
        }
        Array.Clear(components, kept, count - kept);
        count = kept;
        holes = 0;
    }
}
