using System.Runtime.InteropServices;
using Cindertide.Engine;
using Cindertide.Engine.Desktop;

#if DEVTOOLS
bool hasConsole = args.Contains("--console");
args = [.. args.Where(word => word != "--console")];
#endif
const string usage = "usage: cindertide [--scene NAME] [--size WIDTHxHEIGHT] [--link TEXT]";
if (args is ["--help" or "-h"])
{
    GameWindow.Tell("Cindertide", usage);
    return 0;
}
string scene = "SplashScreen", link = "";
(int, int)? size = null;
for (int i = 0; i < args.Length; i += 2)
{
    string value = i + 1 < args.Length ? args[i + 1] : "";
    if (args[i] == "--scene" && value != "")
        scene = value;
    else if (args[i] == "--link")
        link = value;
    else if (args[i] == "--size" && value.Split('x') is [var width, var height] && int.TryParse(width, out int columns) && int.TryParse(height, out int rows))
        size = (columns, rows);
    else
    {
        GameWindow.TellFault("Cindertide", usage);
        return 2;
    }
}

// A double click inside the packed file brings the program alone.
if (!Directory.Exists(ProgramFolders.Assets))
{
    GameWindow.TellFault("Cindertide", "Cindertide misses its files.\n\nUnpack the whole folder first, then start it from there.");
    return 1;
}
using var only = OnlyWindow.Claim(ProgramFolders.Data, link);
if (only == null)
{
    Console.WriteLine("Cindertide runs already: its window comes forward.");
    return 0;
}
using var log = new LogFile();
AppDomain.CurrentDomain.UnhandledException += (_, fault) =>
{
    log.Write(LogLevel.Error, $"The program ends: {fault.ExceptionObject}");
    // Other threads have no texts, nor has anybody who misses them.
    string words = World.Exists && Terms.Has("Error/ProgramEnds") ? Terms.Get("Error/ProgramEnds") : "Something went wrong, and the game has to close.\n\nWhat happened is written in:\n{0}";
    GameWindow.TellFault("Cindertide", words.Replace("{0}", LogFile.FilePath));
};
using var world = new World();
world.Log.Written = log.Write;
world.Get<Cindertide.Game.DeepLink>().Text = link;
var calendar = world.Get<Cindertide.Game.DateTimeHelper>();
calendar.FollowsWeb = SecureConnections.AreThere;
calendar.AskAhead();
world.Set<Cindertide.Game.IConnectionProbe>(new Cindertide.Game.WebProbe());
using var window = new GameWindow(world, new() { Size = size, IsCalled = IsCalled });

// A second start comes here, perhaps with a link to follow.
bool IsCalled()
{
    if (only.TakeCall() is not { } call)
        return false;
    if (call != "")
        Cindertide.Game.DeepLink.Follow(call);
    return true;
}

// Asked to end from outside, the program leaves as if its window had been closed: saved. Where a console is closed, Windows ends it as
// soon as this returns, and after five seconds whatever happens.
using var isOver = new ManualResetEventSlim();
void Leave(PosixSignalContext signal)
{
    signal.Cancel = true;
    world.Get<Display>().QuitWanted = true;
    if (OperatingSystem.IsWindows())
        isOver.Wait(4000);
}

using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Leave);
using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Leave);
// The terminal that it was started from is closed.
using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Leave);
#if DEVTOOLS
if (hasConsole)
{
    Cindertide.Devtools.DebugConsole.Install();
    // Whoever sees the game stutter finds the cause in the log.
    world.Watch.Limit = 1000 * Clock.FrameLength;
}
#endif
Scenes.LoadNow(scene);
if (Scenes.Current == "")
{
    GameWindow.TellFault("Cindertide", $"There is no scene \"{scene}\".\n\n{usage}");
    return 1;
}
window.Run();
isOver.Set();
return 0;
