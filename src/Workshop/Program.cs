using Cindertide.Workshop;

Command[] commands =
[
    new("check", "reads all assets and names every mistake with its file and line", CheckCommand.Run),
    new("shot", "saves a picture of a scene, screen or template, after what a player would do there", ShotCommand.Run),
    new("sound", "renders a sound or a tune and measures it", SoundCommand.Run),
    new("fight", "plays battles, modes, bosses or whole careers without a window", FightCommand.Run),
    new("arsenal", "tries every gun, skill and piece of equipment and tells what each is worth", ArsenalCommand.Run),
    new("waves", "counts the waves of the story's battles", WaveCount.Run),
    new("ledger", "takes every deal of the game and compares what it promises with what comes", LedgerCommand.Run),
    new("kills", "counts who falls in the story's battles", KillsCommand.Run),
    new("export", "writes sounds and pictures as ordinary files", ExportCommand.Run),
    new("sheet", "reads tables of texts and data, and writes them", SheetCommand.Run),
    new("tour", "opens every screen and takes its picture", TourCommand.Run),
    new("way", "plays the first days as a newcomer does", WayCommand.Run),
    new("bench", "measures speed and memory against the budgets", BenchCommand.Run),
];

string name = args.FirstOrDefault() ?? "help";
if (commands.FirstOrDefault(command => command.Name == name) is not { } chosen)
{
    Console.Error.WriteLine("usage: workshop COMMAND ...   COMMAND --help tells the rest\n");
    foreach (var command in commands)
        Console.Error.WriteLine($"  {command.Name,-9}{command.Help}");
    return name == "help" ? 0 : 2;
}
try
{
    return chosen.Run(args[1..]);
}
catch (Exception mistake) when (mistake is UsageException or FormatException)
{
    Console.Error.WriteLine(mistake.Message);
    return 2;
}

internal sealed record Command(string Name, string Help, Func<string[], int> Run);
