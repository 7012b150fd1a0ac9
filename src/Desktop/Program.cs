using Cindertide.Engine;
using Cindertide.Engine.Desktop;

using var world = new World();
world.Log.Written = (level, line) => Console.WriteLine($"{level}: {line}");
using var window = new GameWindow(world, new());
window.Run();
