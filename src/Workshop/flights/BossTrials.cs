using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>One boss or guardian at one attack speed, or a wave of obstacles.</summary>
/// <param name="Killed">Who falls of a wave of obstacles; nothing for bosses.</param>
internal sealed record TrialPlan(string Fighter, float Speed, int Map, int Seed, string Killed = "");

internal sealed record TrialResult(TrialPlan Plan, float Seconds, int Hits, float Pause, string Missed)
{
    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"{Plan.Fighter + (Plan.Killed == "" ? "" : $" ({Plan.Killed})"),-32}{Plan.Speed,6:0.00}{Seconds,9:0}{Hits,6}{Pause,8:0.0}  {(Missed == "" ? "ok" : "MISS " + Missed)}");
}

/// <summary>
/// Every boss and guardian that there is a template of meets a bot with what players have there: it has to come, attack, change its
/// phase, be hurt, fall once, and leave nothing behind.
/// </summary>
internal static class BossTrials
{
    public const string Header = "boss or wave (who falls)         speed  seconds  hits   pause  marks";

    /// <summary>Some squads are weak against its element, and who is shot at three times as often mostly dodges.</summary>
    private const float LongestFight = 400;

    private const float LongestEntry = 10;
    private const float LongestPause = 20;

    /// <summary>For what is in the air when it falls.</summary>
    private const float TimeToSettle = 14;

    /// <summary>Nobody falls before the boss does.</summary>
    private const float Lives = 10_000;

    private static readonly float[] speeds = [0.67f, 1, 3];

    /// <summary>Lower than that a boss or a helper is a danger by itself.</summary>
    private const float Reach = 0.5f;

    /// <param name="only">A part of a name, or nothing for all.</param>
    public static TrialPlan[] Plan(string only, int seed)
    {
        using var world = new World(seed);
        return
        [
            .. from template in Assets.LoadFolder<Template>("battle/bosses")
               where template.Get<IBossController>() != null && template.Path.Contains(only, StringComparison.Ordinal)
               from speed in speeds
               select new TrialPlan(template.Path["battle/bosses/".Length..], speed, MapOf(template.Path["battle/bosses/".Length..]), seed),
            .. ObstacleTrials.Plan(only, seed),
        ];
    }

    public static TrialResult Run(TrialPlan plan)
    {
        if (plan.Killed != "")
            return ObstacleTrials.Run(plan);
        using var world = new World(plan.Seed);
        var battle = Begin(world, plan, "battle/waves/boss/" + plan.Fighter);
        var watch = new Watch(battle);
        while (!watch.IsOver)
        {
            world.Frame();
            world.Get<Input>().EndFrame();
            watch.Look();
        }
        foreach (string error in world.Log.Errors.Distinct().Take(2))
            Console.Error.WriteLine($"{plan.Fighter}: {string.Join('\n', error.Split('\n').Take(3))}");
        return new(plan, watch.Seconds, battle.collectionInfo.healthLost, watch.LongestPauseSeen, string.Join(", ", watch.Missed()));
    }

    /// <summary>Where the story meets it first, or its namesake in another form; else the middle of the story.</summary>
    private static int MapOf(string fighter)
    {
        var maps = StoryMapSheet.Instance.chapters.SelectMany(chapter => chapter.maps).ToList();
        int first = First(fighter), namesake = First(fighter.Split('-')[0]);
        return first >= 0 ? first : namesake >= 0 ? namesake : maps.Count / 2;

        int First(string name) => maps.FindIndex(
            map => GamePlayModeInfo.LoadWave(map.GuardianPath)?.monsters.Exists(one => one.defaultPrefab.Path.EndsWith("/" + name, StringComparison.Ordinal)) == true);
    }

    /// <summary>A battle that begins with that wave and has no other.</summary>
    /// <param name="board">Who flies there; otherwise what players have.</param>
    internal static GamePlayManager Begin(World world, TrialPlan plan, string path, Action? board = null)
    {
        BattleSetup.Story(plan.Map, BattleSetup.DefaultShip, level: 1, IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_02);
        if (board != null)
            board();
        else
            PlayersSquads.Instance.At(plan.Map, plan.Seed).Board();
        var map = DataManager.Instance.storyModeData.mapInfoSelected!.mapDetail;
        map.miniBossConfig = null;
        map.goldCollectConfig.Enable = map.bonusStageConfig.Enable = false;
        (map.listStagesInfo[0].numWaveToFightBoss, map.listStagesInfo[0].pathWaveBoss) = (1, path);
        GamePlayModeInfo.LoadWave(path)!.monsterAttackSpeedMultiplier =
            plan.Speed / IEnemyController.GetShotRateSpeedRatioForLevel(map.atkLevelGenerator.GetCurrentAtkLevel(1));
        world.Get<AutoPilot>();
        Scenes.LoadNow("GamePlay");
        return GamePlayManager.instance!;
    }

    private sealed class Watch
    {
        private static readonly string[] pools = [Constant.poolNameBoss, Constant.poolNameMonster, Constant.poolNameBulletsOfEnemy, Constant.poolNameEffectOfEnemy];

        private readonly GamePlayManager battle;
        private readonly List<GunLaserController> beams = [];
        private IBossController? boss;
        private int life;
        private int phase = 1;
        private int falls;
        private float firstHp;
        private float waited;
        private float settled;
        private float pause;
        private int shots;
        private int helpers;
        private bool wasHurt;

        public Watch(GamePlayManager battle)
        {
            this.battle = battle;
            battle.callbackManager.callbackDestroyEnemy += enemy => falls += enemy == boss ? 1 : 0;
        }

        public float Seconds { get; private set; }

        public float LongestPauseSeen { get; private set; }

        public bool IsOver => settled > TimeToSettle || Seconds > LongestFight || boss == null && waited > LongestEntry * 3;

        private bool IsGone => boss != null && boss.Object.LifeNumber != life;

        public void Look()
        {
            if (battle.Mount is { } ship)
                ship.hp = Lives;
            if (boss == null)
            {
                waited += Clock.FrameLength;
                boss = battle.enemyContainer.listEnemies.OfType<IBossController>().FirstOrDefault();
                if (boss != null)
                    (life, firstHp) = (boss.Object.LifeNumber, boss.hp);
                return;
            }
            if (IsGone || falls > 0)
            {
                settled += Clock.FrameLength;
                return;
            }
            Seconds += Clock.FrameLength;
            phase = Math.Max(phase, boss.phase);
            wasHurt |= boss.hp < firstHp && boss.hp > 0;
            if (boss.state != IEnemyController.State.attack)
                return;
            pause = Attacks() ? 0 : pause + Clock.FrameLength;
            LongestPauseSeen = MathF.Max(LongestPauseSeen, pause);
        }

        public IEnumerable<string> Missed()
        {
            if (boss == null)
            {
                yield return "never came";
                yield break;
            }
            if (falls != 1)
                yield return falls == 0 ? "did not fall" : $"fell {falls} times";
            if (!wasHurt)
                yield return "could not be hurt";
            if (boss.numPhase > 1 && phase < 2)
                yield return "one phase only";
            if (LongestPauseSeen > LongestPause)
                yield return "did not attack";
            var left = pools.SelectMany(pool => Pools.Of(pool).SubPools).Where(sub => sub.Spawned.Count > 0).Select(sub => sub.Template.Name).ToList();
            // A chest that still passes is nobody's, and neither is its bar.
            if (left.RemoveAll(name => name.EndsWith("-chest", StringComparison.Ordinal)) > 0)
                left.Remove("enemy-bar");
            if (falls > 0 && left.Count > 0)
                yield return "leaves " + string.Join(' ', left);
            if (battle.World.Log.Errors.Count > 0)
                yield return $"{battle.World.Log.Errors.Count} errors";
        }

        /// <summary>Something new is on its way to the ship.</summary>
        private bool Attacks()
        {
            int formerShots = shots, formerHelpers = helpers;
            shots = Pools.Of(Constant.poolNameBulletsOfEnemy).SubPools.Sum(sub => sub.Spawned.Count);
            // Monsters that he called, and his own people.
            var side = ((string[])[Constant.poolNameMonster, Constant.poolNameBoss]).SelectMany(pool => Pools.Of(pool).SubPools).SelectMany(sub => sub.Spawned);
            helpers = side.Count();
            beams.Clear();
            battle.World.Root.GetAllInChildren(beams);
            return shots > formerShots || helpers > formerHelpers
                || beams.Exists(beam => beam is { isGunOfEnemy: true, IsLit: true })
                || side.Any(one => one.Position.Y < Reach && one.Get<IEnemyController>() is { IsInsideView: true });
        }
    }
}
