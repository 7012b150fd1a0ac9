using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Players go elsewhere in the middle of something and come back: what they have chosen is still there, and what they have paid for is told.
/// Or they send their drones away.
/// </summary>
internal sealed partial class AwayHunt : Hunt
{
    private const int Visits = 12;

    public override string Name => "away";

    public override string Help => "what a screen shows to a player who has chosen or paid something there, gone elsewhere and come back; and drones that are away themselves";

    public override bool KnowsWindow => true;

    public override IEnumerable<string> Play(int seed)
    {
        var random = new Random(seed);
        using var world = Furnish(new(seed), seed);
        DataManager.ResetToDefault();
        if (random.Next(4) == 0)
            return [.. LookAfterDrones(world, random).Concat(world.Log.Errors).Take(1)];
        if (random.Next(2) == 0)
            Scenes.LoadNow($"gallery/{ClosingHunt.Players[random.Next(ClosingHunt.Players.Length)]}");
        else
            new SceneObject("Player").Add(new SamplePlayer
            {
                map = random.Next(4, 100), hasEvents = random.Next(2) == 0, isRich = random.Next(3) > 0,
                moreDrones = random.Next(20), eggs = random.Next(8)
            });
        // Who has nothing is led to where there is more.
        if (random.Next(2) == 0)
            (DataManager.Instance.playerData.Gold, DataManager.Instance.playerData.Diamond) = (0, 0);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        var tour = new ScreenTour(world, seed);
        for (int visit = 0; visit < Visits && tour.Problems.Count == 0; visit++)
        {
            if (random.Next(3) == 0)
                tour.CompareWhatIsTold();
            else
                tour.CompareAfterReturn();
        }
        return [.. tour.Problems];
    }
}
