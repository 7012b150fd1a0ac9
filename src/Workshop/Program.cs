using Cindertide.Workshop;

string[] rest = args.Length > 0 ? args[1..] : [];
try
{
    switch (args.FirstOrDefault())
    {
        case "check":
            return CheckCommand.Run(rest);
        case "shot":
            return ShotCommand.Run(rest);
        case "sound":
            return SoundCommand.Run(rest);
        case "fight":
            return FightCommand.Run(rest);
        case "arsenal":
            return ArsenalCommand.Run(rest);
        case "waves":
            return WaveCount.Run(rest);
        case "ledger":
            return LedgerCommand.Run(rest);
        case "kills":
            return KillsCommand.Run(rest);
        case "export":
            return ExportCommand.Run(rest);
        case "sheet":
            return SheetCommand.Run(rest);
        case "tour":
            return TourCommand.Run(rest);
        case "way":
            return WayCommand.Run(rest);
        case "bench":
            return BenchCommand.Run(rest);
        default:
            Console.Error.WriteLine("usage: workshop check | shot | sound | fight | arsenal | waves | ledger | kills | export | sheet | tour | way | bench");
            return 2;
    }
}
catch (UsageException mistake)
{
    Console.Error.WriteLine(mistake.Message);
    return 2;
}
