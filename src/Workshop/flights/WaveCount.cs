using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Plays maps of the story once and tells their waves in their order, how many enemies are in view on average and at most, and
/// for how many seconds nobody is, announced moments left out: a boss's words and coming, the change of stages and the shower of gold.
/// Then how many hostile shots and beams there are as long as somebody is in view, and the share of that time in which there is none.
/// </summary>
internal static class WaveCount
{
    private const int Longest = 400 * Clock.FramesPerSecond;

    private const int LevelInEndless = 40;

    /// <summary>Frames between two looks.</summary>
    private const int Step = 15;

    /// <param name="rest">Maps of the story, or "endless"; none is the whole story.</param>
    public static int Run(string[] rest)
    {
        if (rest is ["--help" or "-h"])
            throw new UsageException("usage: workshop waves [MAP ...]   maps of the story (14 or \"3-4\"), side isles (\"2-A\") or \"endless\"; without any the whole story");
        using var world = new World(1);
        string[] maps = rest.Length > 0 ? rest : [.. Enumerable.Range(1, StorySheet.Instance.MapCount).Select(map => $"{map}")];
        // A wrong one is told before the first is played.
        Array.ForEach(maps, static map => FightPlan.For(map));
        for (int i = 0; i < maps.Length; i++)
            Console.WriteLine($"{maps[i],-8}{Play(maps[i], i + 1)}");
        return 0;
    }

    private static bool IsRainingGold() =>
        Pools.Of(Constant.poolNameWave).SubPools.Any(wave => wave.Spawned.Count > 0 && FormationSheet.GoldPaths.Any(path => path.EndsWith(wave.Template.Name, StringComparison.Ordinal)));

    /// <summary>They fill the way, though nobody can shoot them.</summary>
    private static bool AreObstaclesComing() =>
        Pools.Of(Constant.poolNameWave).SubPools.Any(wave => wave.Spawned.Count > 0 && wave.Template.Path.Contains("obstacles/", StringComparison.Ordinal));

    private static int CountShots(World world)
    {
        var beams = new List<GunLaserController>();
        world.Root.GetAllInChildren(beams);
        return Pools.Of(Constant.poolNameBulletsOfEnemy).SubPools.Sum(kind => kind.Spawned.Count(shot => !Constant.IsOutOfCamera(shot.Position)))
            + beams.Count(beam => beam is { isGunOfEnemy: true, IsLit: true });
    }

    private static string Play(string map, int seed)
    {
        using var world = new World(seed);
        Fight.Begin(world, map == "endless" ? FightPlan.For(map, LevelInEndless) : FightPlan.For(map).AsPlayer(seed));
        var battle = GamePlayManager.instance!;
        var input = world.Get<Input>();
        bool isOver = false;
        battle.callbackManager.callbackEndGame += () => isOver = true;
        var waves = new List<string>();
        var inView = new List<int>();
        var shots = new List<int>();
        for (int frame = 0; frame < Longest && !isOver; frame++)
        {
            world.Frame();
            input.EndFrame();
            if (frame % Step != 0)
                continue;
            if (battle.waveManager.currentState != WaveManager.State.CreateWaveMonster || Dialogue_Manager.isShow || IsRainingGold())
                continue;
            int foes = battle.enemyContainer.listEnemies.Count(enemy => enemy.IsInsideView);
            inView.Add(Math.Max(foes, AreObstaclesComing() ? 1 : 0));
            if (foes > 0)
                shots.Add(CountShots(world));
            foreach (var wave in Pools.Of(Constant.poolNameWave).SubPools)
            {
                if (wave.Spawned.Count > 0 && !waves.Contains(wave.Template.Name))
                    waves.Add(wave.Template.Name);
            }
        }
        float seconds(int looks) => looks * Step / (float)Clock.FramesPerSecond;
        return $"{seconds(inView.Count):0} s, nobody for {seconds(inView.Count(count => count == 0)):0} s, mean {inView.Average():0.0}, most {inView.Max()}, "
            + $"shots {shots.Average():0.0}, none for {shots.Count(count => count == 0) * 100 / shots.Count} %\t{string.Join(' ', waves)}";
    }
}
