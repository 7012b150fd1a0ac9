using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Any kind of monster in any of its formations.</summary>
internal sealed class MonsterHunt : Hunt
{
    private const int WavesInARow = 4, FramesToBegin = 240;

    public override string Name => "monsters";

    public override string Help => "pushes, pulls, stuns and ice at any moment of a monster's life: it goes on, and falls when it is shot down";

    public override IEnumerable<string> Play(int seed)
    {
        using var world = new World(seed);
        var dice = new Rng(seed);
        BattleSetup.Story(0);
        Scenes.LoadNow(Constant.SCENENAME_GamePlay);
        for (int i = 0; i < FramesToBegin; i++)
            world.Frame();
        var ordeal = new MonsterOrdeal(world, dice);
        for (int i = 0; i < WavesInARow; i++)
        {
            foreach (string fault in ordeal.Play(MonsterOrdeal.WaveOf(dice.Range(0, 1000), dice.Range(0, 1000))))
                yield return fault;
        }
        foreach (string error in world.Log.Errors)
            yield return error;
    }
}
