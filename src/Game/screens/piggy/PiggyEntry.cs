using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The way to a piggy bank says which of its kind fills, and moves as long as one is left to open.</summary>
public sealed class PiggyEntry : HomeEntry
{
    private Animator hop;

    protected override string Caption => Bank is { Number: { } number } ? $"{Name} {number}" : Name;

    private IPiggyBank? Bank => Row?.Event as IPiggyBank;

    public override void Refresh()
    {
        base.Refresh();
        hop.Enabled = Bank is { IsOver: false };
    }
}
