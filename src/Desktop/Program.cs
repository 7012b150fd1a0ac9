using Cindertide.Engine;
using Cindertide.Engine.Desktop;

using var world = new World();
world.Log.Written = (level, line) => Console.WriteLine($"{level}: {line}");
try
{
    using var window = new GameWindow(world, new());
    window.Run();
    return 0;
}
catch (WindowException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
