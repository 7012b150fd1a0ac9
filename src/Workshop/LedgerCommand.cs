using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Carries out everything that can be bought, claimed or drawn, and tells what is paid, given or kept wrongly.</summary>
internal static class LedgerCommand
{
    public static int Run(string[] args)
    {
        string? only = args is ["--only", var kind] ? kind : null;
        if (args.Length > 0 && only == null)
            throw new UsageException("usage: workshop ledger [--only KIND|KIND/ID]   tries deals on a player in mid-game, of a large kind twelve; a line for each kind");
        using var player = new TemporaryPlayer();
        int faults = 0, kinds = 0;
        foreach (var line in new Ledger(player.Folder, only).Run())
        {
            Console.WriteLine($"{(line.Faults.Count == 0 ? "ok   " : "FAULT")} {line.Kind,-28} {line.Open} of {line.Count} open");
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
