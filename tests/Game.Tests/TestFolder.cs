using System.Runtime.CompilerServices;

namespace Cindertide.Game.Tests;

/// <summary>Tests never touch the saves and settings of whoever runs them.</summary>
internal static class TestFolder
{
    [ModuleInitializer]
    public static void Choose() =>
        Environment.SetEnvironmentVariable("CINDERTIDE_DATA", Directory.CreateTempSubdirectory("cindertide-tests-").FullName);
}
