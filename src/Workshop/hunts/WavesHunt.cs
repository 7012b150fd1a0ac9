using System.Globalization;
using System.Numerics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Formations and waves of obstacles while nobody shoots: they come, and they leave in time and by the edges.</summary>
internal sealed class WavesHunt : Hunt
{
    private const int WavesInARow = 10, FramesToBegin = 240;

    // Seconds.
    private const float Longest = 100, MostEmpty = 7;

    private readonly HashSet<string> gone = [];

    public override string Name => "waves";

    public override string Help => "waves that nobody shoots at: they leave no empty sky behind, and nobody vanishes or stays";

    public override IEnumerable<string> Play(int seed)
    {
        using var world = new World(seed);
        var dice = new Rng(seed);
        BattleSetup.Story(dice.Range(0, 100));
        Scenes.LoadNow(Constant.SCENENAME_GamePlay);
        for (int i = 0; i < FramesToBegin; i++)
            world.Frame();
        var battle = GamePlayManager.Current;
        battle.Mount!.Protect(IMountController.Protection.Scripted);
        gone.Clear();
        battle.callbackManager.callbackDestroyEnemy += Leaves;
        var sheet = Assets.Load<FormationSheet>(FormationSheet.Path)!;
        List<string> all = [.. Assets.LoadFolder<Template>("battle/waves/obstacles").Select(static wave => wave.Path), .. sheet.kinds.SelectMany(static kind => kind.Value.comes.Select(way => $"battle/waves/{way}-{kind.Key}"))];
        for (int i = 0; i < WavesInARow; i++)
        {
            string wave = dice.Pick(all);
            if (Watch(world, wave) is { } fault)
                yield return $"{wave}: {fault}";
            foreach (string name in gone)
                yield return $"{wave}: {name} vanishes in the middle of the view";
            gone.Clear();
        }
        foreach (string error in world.Log.Errors.Distinct())
            yield return error;
    }

    private static string? Watch(World world, string path)
    {
        var waves = GamePlayManager.Current.waveManager;
        var wave = Pools.Of(Constant.poolNameWave).Spawn<WaveController>(Assets.Load<Template>(path)!, Vector2.Zero);
        bool isOver = false, mayGoOn = false;
        wave.Install(1, waves.waveAttackLevel, 0);
        while (!wave.waitInstall)
            world.Frame();
        wave.Membership.OnFinished = _ => isOver = true;
        (wave.fewMonsters, wave.OnNearlyFinished) = (WaveLeaderController.fewMonsters, _ => mayGoOn = true);
        wave.Run();
        float empty = 0, longest = 0;
        for (float time = 0; time < Longest && !isOver; time += Clock.FrameLength)
        {
            world.Frame();
            empty = Members().Any(static member => member.IsInsideView) ? 0 : empty + Clock.FrameLength;
            // From then on others come.
            longest = mayGoOn ? longest : MathF.Max(longest, empty);
        }
        string? fault = longest > MostEmpty ? string.Create(CultureInfo.InvariantCulture, $"nobody is in view for {longest:0.0} s")
            : !isOver && Members().FirstOrDefault(static member => !member.IsInsideView) is { } left ? $"{left.Object.Name} is still there after {Longest} s, out of view at {left.Object.Position}" : null;
        wave.SelfDestroy();
        foreach (var member in Members().ToList())
            member.LeaveBattle();
        world.Frame();
        return fault;
    }

    private static IEnumerable<IEnemyController> Members() => Pools.Of(Constant.poolNameMonster).SubPools
        .SelectMany(static sub => sub.Spawned).Where(static member => member.Active).Select(static member => member.Get<IEnemyController>()).OfType<IEnemyController>();

    /// <summary>Who fades or falls is seen to do so.</summary>
    private void Leaves(IEnemyController enemy)
    {
        if (enemy is { hp: > 0, IsFighting: true, countsAs: IEnemyController.Tally.Enemy } && enemy.Get<MonsterTeleport>() == null && !Constant.IsOutOfCamera(enemy.bodyCentre))
            gone.Add(enemy.Object.Name);
    }
}
