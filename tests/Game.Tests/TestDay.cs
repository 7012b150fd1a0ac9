using System.Runtime.CompilerServices;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>
/// Worlds begin at noon of the server, on a Thursday, when the piggy bank is there: a run at midnight, or in the days of some event, ends like
/// any other. Tests of certain days set the clocks themselves.
/// </summary>
internal static class TestDay
{
    private static readonly TimeSpan away = new DateTime(2026, 12, 24, 16, 0, 0, DateTimeKind.Utc) - DateTime.UtcNow;

    [ModuleInitializer]
    internal static void Begin() => Clock.Present = () => DateTime.UtcNow + away;
}
