namespace Cindertide.Game;

/// <summary>The way to the piggy bank says which of its banks fills.</summary>
public sealed class PiggyEntry : HomeEntry
{
    protected override string Caption => DataManager.Instance.metaEvent_20_Data is { } bank ? $"{Name} {bank.Number}" : Name;
}
