namespace Cindertide.Workshop;

/// <summary>Carries out everything that can be bought, claimed or drawn, and tells what is paid, given or kept wrongly.</summary>
internal static class LedgerCommand
{
    public static int Run(string[] args)
    {
        string? only = args is ["--only", var kind] ? kind : null;
        bool isAboutEdges = args is ["--edges"];
        if (args.Length > 0 && only == null && !isAboutEdges)
        {
            throw new UsageException(
                """
                usage: workshop ledger [--only KIND|KIND/ID | --edges]
                  tries deals on a player in mid-game, of a large kind twelve; a line for each kind. With --edges every ship, drone and piece of gear
                  goes through all its steps, and all deals meet players who are full, complete or at an end. That takes some minutes.
                """);
        }
        using var player = new TemporaryPlayer();
        int faults = 0, kinds = 0;
        var ledger = new Ledger(player.Folder, only);
        foreach (var line in isAboutEdges ? ledger.RunEdges() : ledger.Run())
        {
            Console.WriteLine($"{(line.Faults.Count == 0 ? "ok   " : "FAULT")} {line.Kind,-34} {line.Open} of {line.Count} open");
            line.Faults.ForEach(fault => Console.WriteLine($"      {fault}"));
            faults += line.Faults.Count;
            kinds++;
        }
        if (kinds == 0)
            throw new UsageException($"There are no deals \"{only}\".");
        Console.WriteLine($"{faults} faults");
        return faults > 0 ? 1 : 0;
    }
}
