using System.Globalization;
using Cindertide.Engine;
using Cindertide.Engine.Desktop;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Runs a scene, a template or a single picture in a hidden window and saves what a person would see.</summary>
internal static class ShotCommand
{
    private const string Usage =
        """
        usage: workshop shot NAME [--size WxH] [--at SECONDS[,SECONDS...]] [--do "STEPS"] [--language CODE] [--slow MS] [-o FILE.png]
          NAME     a scene, a template ("battle/pip") or a picture ("battle/monster-01-whorl@fire");
                   "fight:MAP" or "fight:endless" is a battle that a bot plays, "fight:MAP:LEVEL:SHIP" with that ship
          --at     game seconds after the start at which a picture is taken (default 0.5)
          --do     steps joined by ";": click WHAT | drag WHAT WHAT [SECONDS] | key NAME | type TEXT | wait SECONDS
                   | point WHAT (the mouse rests there) | hold WHAT (until "release")
                   | picture FILE.png | later HOURS (every clock jumps) | fly (a bot plays the battle to its result); without --at the shot ends with the last step
                   | key F12 (the developers' options) | event NAME (gallery/festival: the first day on which it runs, and its screen)
                   | follow SECONDS [DIARY] (a newcomer plays, who does only what the screen points at; DIARY-001.png is before the first press)
                   WHAT is an object's name, the text it shows, or X,Y in canvas units from the upper left (768 x 1365);
                   "Open#2" is the second one of that name; a step waits up to 5 seconds until it is there and can be clicked
          --slow   tells of each frame that takes more milliseconds which classes, routines and templates took them
        The player is a new one; to go on with a certain save, name its folder in the variable CINDERTIDE_DATA.
        "SplashScreen" then starts as the program does.
        """;

    public static int Run(string[] args)
    {
        var words = new Words(args, Usage, "--size", "--at", "--do", "--language", "--slow", "-o");
        string name = words.Name, output = words.Text("-o", "shot.png"), steps = words.Text("--do");
        var size = words.Read<(int Width, int Height)>("--size", (576, 1024), SizeOf);
        float[] times = words.Read("--at", Array.Empty<float>(), (text, culture) => [.. text.Split(',').Select(time => float.Parse(time, culture)).Order()]);
        if (name == "")
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }

        // Each shot is a new player's, unless somebody chose a folder.
        using var player = Environment.GetEnvironmentVariable(ProgramFolders.DataVariable) == null ? new TemporaryPlayer() : null;
        using var display = VirtualDisplay.StartIfNeeded(size.Width, size.Height);
        using var world = new World(seed: 1);
        world.Watch.Limit = words.Read("--slow", 0.0, double.Parse);
        world.Log.Written = (level, line) => Console.WriteLine($"{level}: {line}");
        using var window = new GameWindow(world, new() { Size = size, Hidden = true });
        // The first scene reads the save itself.
        if (player == null && name != Constant.SCENENAME_SPLASH)
            DataManager.Init();
        words.SpeakLanguage();
        DebugConsole.Install();
        Show(world, name);
        var hand = new ScriptedHand(world, steps) { Picture = Save };
        if (times.Length == 0 && steps != "")
        {
            while (!hand.IsDone)
                Step();
            Save(output);
        }
        else if (times.Length == 0)
        {
            times = [0.5f];
        }
        float now = 0;
        for (int i = 0; i < times.Length; i++)
        {
            for (; now < times[i]; now += Clock.FrameLength)
                Step();
            string file = times.Length == 1 ? output : Path.ChangeExtension(output, null) + $"-{times[i].ToString(CultureInfo.InvariantCulture)}.png";
            Save(file);
        }
        return world.Log.Errors.Count > 0 ? 1 : 0;

        void Step()
        {
            hand.Step();
            window.Step();
        }

        void Save(string file)
        {
            window.SavePicture(file);
            Console.WriteLine(file);
        }
    }

    private static (int, int) SizeOf(string text, IFormatProvider culture)
    {
        string[] sides = text.Split('x');
        return (int.Parse(sides[0], culture), int.Parse(sides[1], culture));
    }

    private static FightPlan PlanOf(string name, string map, string[] rest)
    {
        try
        {
            var plan = FightPlan.For(map, rest.Length > 0 ? int.Parse(rest[0], CultureInfo.InvariantCulture) : 0);
            return rest.Length > 1 ? plan with { Ship = FightCommand.ShipOf(rest[1]) } : rest.Length > 0 || plan.Map == FightPlan.Endless ? plan : plan.AsPlayer(1);
        }
        catch (FormatException mistake)
        {
            throw new UsageException($"\"{name}\" is no battle: {mistake.Message}");
        }
    }

    public static void Show(World world, string name)
    {
        if (name.Split(':') is ["fight", var map, .. var rest])
        {
            Fight.Begin(world, PlanOf(name, map, rest));
            return;
        }
        if (Scenes.Exists(name))
        {
            Scenes.LoadNow(name);
            return;
        }
        var back = new SceneObject("Background").Add<Sprite>();
        back.Picture = Assets.Load<Picture>("battle/bg-1-deep");
        back.SortingLayer = "Background";
        if (!Assets.Exists<Template>(name))
        {
            new SceneObject("Picture").Add<Sprite>().Picture = Assets.Load<Picture>(name);
            return;
        }
        var template = Assets.Load<Template>(name)!;
        // A part of a screen needs a canvas around it.
        bool isOnScreen = template.Get<RectFrame>() != null && template.Get<Canvas>() == null;
        var copy = template.Instantiate(isOnScreen ? Canvas.Create("Canvas").Object : null);
        copy.Active = true;
    }
}
