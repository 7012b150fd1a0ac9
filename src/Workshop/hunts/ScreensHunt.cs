using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Players do something above a screen: what it shows then is what it shows when it is opened anew.</summary>
internal sealed class ScreensHunt : Hunt
{
    private const int Visits = 4;

    public override string Name => "screens";

    public override string Help => "what a screen shows after presses on and above it, beside the same one opened anew";

    public override bool KnowsWindow => true;

    public override IEnumerable<string> Play(int seed)
    {
        var random = new Random(seed);
        using var world = Furnish(new(seed), seed);
        DataManager.ResetToDefault();
        new SceneObject("Player").Add(new SamplePlayer
        {
            map = random.Next(4, 100), hasEvents = random.Next(2) == 0, isRich = random.Next(3) > 0,
            moreDrones = random.Next(20), eggs = random.Next(8)
        });
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        var tour = new ScreenTour(world, seed);
        for (int visit = 0; visit < Visits && tour.Problems.Count == 0; visit++)
            tour.CompareWithAnew();
        return [.. tour.Problems];
    }
}
