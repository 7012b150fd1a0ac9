using Cindertide.Workshop;

Command[] commands =
[
    new("check", "loads all assets and texts, and lists what is wrong", CheckCommand.Run),
    new("shot", "saves a picture of a scene, screen or template", ShotCommand.Run),
    new("sound", "measures a sound, or what a player hears in a scene, and saves it", SoundCommand.Run),
    new("fight", "lets a bot play battles, whole modes or careers, and judges how they went", FightCommand.Run),
    new("arsenal", "tries all that a squad can have, and compares it with what texts and power promise", ArsenalCommand.Run),
    new("waves", "plays maps of the story once and tells their waves", WaveCount.Run),
    new("ledger", "carries out all that can be bought, claimed or drawn, and tells what is paid or given wrongly", LedgerCommand.Run),
    new("hunt", "lets everything meet everything, at random, and lists what did not hold", HuntCommand.Run),
    new("kills", "kills the game at bad moments and looks whether anything is lost", KillsCommand.Run),
    new("export", "writes a table as the file that would hold it", ExportCommand.Run),
    new("switches", "tells what a template can say of a component", SwitchesCommand.Run),
    new("sheet", "takes cells out of a designer's spreadsheet", SheetCommand.Run),
    new("tour", "goes through all that the game can show, and lists what is wrong there", TourCommand.Run),
    new("way", "plays first evenings as the screen suggests, and lists where that leads astray", WayCommand.Run),
    new("bench", "measures speed and memory against the budgets", BenchCommand.Run),
];

string name = args.FirstOrDefault() ?? "help";
if (commands.FirstOrDefault(command => command.Name == name) is not { } chosen)
{
    Console.Error.WriteLine("usage: workshop COMMAND ...   COMMAND --help tells the rest\n");
    foreach (var command in commands)
        Console.Error.WriteLine($"  {command.Name,-10}{command.Help}");
    return name == "help" ? 0 : 2;
}
try
{
    return chosen.Run(args[1..]);
}
catch (UsageException mistake)
{
    Console.Error.WriteLine(mistake.Message);
    return 2;
}

internal sealed record Command(string Name, string Help, Func<string[], int> Run);
