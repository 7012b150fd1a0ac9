using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A page of the player bench. It shows itself anew when it opens and when anything changed.</summary>
public abstract class BenchPage : Component
{
    protected PlayerBench Bench { get; private set; }

    protected abstract void Show();

    protected override void OnCreated()
    {
        Bench = Object.GetInParents<PlayerBench>()!;
        Bench!.Changed += ShowIfOpen;
    }

    protected override void OnEnabled() => ShowIfOpen();

    private void ShowIfOpen()
    {
        if (Object.ActiveInScene)
            Show();
    }
}
