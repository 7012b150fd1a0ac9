using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Somebody looks at deals and presses when something else has changed: another deal was taken, he is full by now, a day has passed. What is paid
/// brings what was shown, or nothing happens at all.
/// </summary>
internal sealed class DealHunt : Hunt
{
    private const int Steps = 80, MostAtOnce = 5;

    private readonly List<string> faults = [];
    private readonly List<(DealSource Source, Deal Deal)> shown = [];
    private List<DealSource> sources = [];
    private Random random = null!;
    private World world = null!;
    private DateTime now;

    /// <summary>Brings the player back to where he is full, complete or at an end.</summary>
    private Action state = null!;

    public override string Name => "deals";

    public override string Help => "any player and any chain of deals, pressed late: what is paid brings what was shown";

    public override bool KnowsWindow => true;

    public override IEnumerable<string> Play(int seed)
    {
        faults.Clear();
        shown.Clear();
        (random, now) = (new(seed), Ledger.Noon);
        using (world = Furnish(Ledger.StartGame(ProgramFolders.Data, seed: seed), seed))
        {
            world.Clock.Trusted = () => now;
            new SceneObject("Player").Add(new SamplePlayer { map = random.Next(8, StoryModeData.TotalMaps), hasEvents = random.Next(3) > 0, sideStars = random.Next(4) });
            sources = [.. Ledger.Sources.OrderBy(_ => random.Next()).Take(random.Next(4, 16))];
            sources.ForEach(source => source.Prepare());
            state = random.Next(3) == 0 ? () => { } : DealStates.All[random.Next(DealStates.All.Count)].Enter;
            state();
            for (int step = 0; step < Steps && faults.Count == 0; step++)
                Do();
            foreach (var error in world.Log.Errors)
                faults.Add($"{error}");
        }
        return faults;
    }

    private void Do()
    {
        int what = random.Next(20);
        if (what == 0)
            state();
        else if (what == 1)
            Pass(random.Next(1, 60));
        else if (what > 10 && shown.Count > 0)
            Press(shown[random.Next(shown.Count)]);
        else
            Look(sources[random.Next(sources.Count)]);
    }

    private void Look(DealSource source)
    {
        List<Deal> open = [.. source.All().Where(deal => deal.IsOpen)];
        if (open.Count == 0)
            return;
        var deal = open[random.Next(open.Count)];
        if (random.Next(5) > 0)
            deal = DealJudge.Fund(() => source.Find(deal.ToString())!);
        int most = Math.Min(Math.Min(deal.Left?.Invoke() ?? MostAtOnce, deal.Alike), MostAtOnce);
        shown.Add((source, most > 1 && random.Next(3) == 0 ? deal.Times(random.Next(2, most + 1)) : deal));
    }

    /// <summary>Mostly it can still be paid.</summary>
    private void Press((DealSource Source, Deal Deal) pressed)
    {
        shown.Remove(pressed);
        // They pay by themselves as soon as a deal has done what they ask for.
        DataManager.Instance.missionData.dailyMissions = [];
        if (random.Next(4) > 0)
            DealJudge.Fund(() => pressed.Deal);
        var judge = new DealJudge(pressed.Deal);
        judge.Take();
        faults.AddRange(judge.Faults.Select(fault => $"{pressed.Deal}: {fault}"));
    }

    private void Pass(int hours)
    {
        now = now.AddHours(hours);
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        // All fuel that has come meanwhile.
        DataManager.Instance.playerData.reCaculateStamina();
        foreach (var run in DataManager.Instance.EventRecords.OfType<DungeonEventData>())
            run.ReCaculateStamina();
    }
}
