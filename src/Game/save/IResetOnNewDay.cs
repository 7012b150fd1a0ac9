namespace Cindertide.Game;

/// <summary>Sections of the save with limits, gifts or counters of a day. All that the save holds are called when one begins.</summary>
public interface IResetOnNewDay
{
    void ResetOnNewDay();
}
