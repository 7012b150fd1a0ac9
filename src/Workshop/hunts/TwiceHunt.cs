using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Two players with the same squad, hand and chance fly the same battle. One has just started the program, the other has flown there before
/// and left at any moment. Both runs have the same clock, so that nothing but what was left behind can make a difference.
/// </summary>
internal sealed class TwiceHunt : Hunt
{
    private const int LongestBefore = 100 * Clock.FramesPerSecond, Longest = 100 * Clock.FramesPerSecond;

    private const int FramesToCompare = 10, MostToTell = 8;

    private static readonly GamePlayMode[] modes = [.. BattleMode.Known.Except(ModeRounds.WithoutPlayers).Except([GamePlayMode.StoryMode])];

    private static readonly string[] looks = [Constant.poolNameEffect, Constant.poolNameEffectOfEnemy, Constant.poolNameFloatingText];

    public override string Name => "twice";

    public override string Help => "the same battle again in the same run of the program, against the first one of another run";

    private sealed record Plan(int Seed, GamePlayMode Mode, int Map, IMountInfo.MountType Ship, int Level, IPetInfo.PetType[] Drones)
    {
        public override string ToString() => $"{Mode}{(Mode == GamePlayMode.StoryMode ? $" {Map + 1}" : "")}, {Ship} level {Level} with {string.Join(" and ", Drones)}";
    }

    public override IEnumerable<string> Play(int seed)
    {
        var dice = new Rng(seed);
        using var fresh = NewWorld(seed);
        using var used = NewWorld(seed);
        var plan = Draw(seed, dice);
        string left = FlyBefore(fresh, used, plan, dice);
        Side[] sides = [.. new[] { fresh, used }.Select(world =>
        {
            Frame(world);
            return Begin(world, plan);
        })];
        for (int i = 0; i < Longest && sides[0].IsComparable && !Dialogue_Manager.isShow; i++)
        {
            Frame(fresh);
            Frame(used);
            if (i % FramesToCompare > 0)
                continue;
            var found = sides[1].Values.Against(sides[0].Values).Take(MostToTell).ToList();
            foreach (string fault in found)
                yield return $"{plan}, {left}: after {i / Clock.FramesPerSecond} s {fault}";
            // From then on one difference makes the next.
            if (found.Count > 0)
                break;
        }
        foreach (string error in used.Log.Errors.Except(fresh.Log.Errors))
            yield return $"{plan}, {left}: {error}";
    }

    /// <summary>Its days go by with its frames.</summary>
    private static World NewWorld(int seed)
    {
        var world = new World(seed);
        var start = new DateTime(2026, 3, 1, 16, 0, 0, DateTimeKind.Utc);
        world.Clock.Trusted = world.Clock.Device = () => start.AddSeconds(world.Clock.RealNow);
        return world;
    }

    /// <summary>Seeds go through the maps of the story, with another mode now and then.</summary>
    private static Plan Draw(int seed, Rng dice)
    {
        DataManager.Instance = new();
        int map = seed % StorySheet.Instance.MapCount;
        return new(
            seed, seed % 4 == 0 ? modes[seed / 4 % modes.Length] : GamePlayMode.StoryMode, map, (IMountInfo.MountType)dice.Pick(Roster.Instance.Ships).Type,
            Math.Clamp((int)(StorySheet.Instance.FittingLevel(map) * dice.Range(1f, 2)), 1, 200),
            [(IPetInfo.PetType)dice.Pick(Roster.Instance.Drones).Type, (IPetInfo.PetType)dice.Pick(Roster.Instance.Drones).Type]);
    }

    /// <summary>The other world waits meanwhile. Returns how the battle was left.</summary>
    private static string FlyBefore(World fresh, World used, Plan plan, Rng dice)
    {
        Both();
        var battle = Begin(used, plan).Battle;
        var mischief = new Mischief(new(used), battle, dice);
        int length = dice.Range(60, LongestBefore), frame = 0;
        for (; frame < length && battle.Alive() && !battle.panelResult!.IsAsking; frame++)
        {
            Both();
            if (battle.Alive())
                mischief.Go();
        }
        SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
        do
            Both();
        while (SceneLoader.Instance.isLoading);
        for (int i = 0; i < Clock.FramesPerSecond; i++)
            Both();
        fresh.Clock.Scale = used.Clock.Scale;
        return $"left before after {frame / Clock.FramesPerSecond} s";

        void Both()
        {
            fresh.Clock.Scale = used.Clock.Scale;
            Frame(fresh);
            Frame(used);
        }
    }

    private static void Frame(World world)
    {
        world.Frame();
        world.Get<Input>().EndFrame();
    }

    private static Side Begin(World world, Plan plan)
    {
        DataManager.Instance = new();
        world.Set(new ShipDungeonV2Storage());
        world.Random = new Rng(plan.Seed);
        BattleSetup.Story(plan.Map, plan.Ship, plan.Level, plan.Drones);
        var save = DataManager.Instance;
        // Nobody has anything new to say there.
        save.storyModeData.currentMap++;
        if (plan.Mode != GamePlayMode.StoryMode)
        {
            save.playerData.staminaInfo.stamina = 99;
            BattleSetup.OpenEvents();
            BattleSetup.OpenEvent(plan.Mode);
            GameSetting.gamePlayMode = plan.Mode;
            BattleMode.Current.Pay();
        }
        else if (save.storyModeData.mapInfoSelected?.mapDetail.listStagesInfo is { Count: > 1 } stages)
        {
            var only = stages[plan.Seed / StorySheet.Instance.MapCount % stages.Count];
            stages.RemoveAll(stage => stage != only);
        }
        // Formations that came lately come less: that is meant to outlast a battle.
        var kindsOfMap = BattleMode.Current.Map?.mapDetail.listStagesInfo.SelectMany(static stage => stage.listWaveTypeInfo).SelectMany(static type => type.listMonsterTypeInfo).Select(static entry => entry.monsterTypeInfo) ?? [];
        foreach (var pattern in Assets.LoadFolder<DataAsset>("battle/kinds").OfType<MonsterTypeInfo>().Concat(kindsOfMap).SelectMany(static kind => kind.ValidPatterns))
            GamePlayManager.ResetSpawnRate(pattern.waveInstanceId);
        world.Set(new AutoPilot());
        world.Random = new Rng(plan.Seed);
        Scenes.LoadNow(Constant.SCENENAME_GamePlay);
        // What is only looked at has a chance of its own.
        return new(GamePlayManager.Current, [.. PoolManagerForGamePlay.PoolsOfBattles.Except(looks).Select(Pools.Of)]);
    }

    private sealed record Side(GamePlayManager Battle, Pool[] Pools)
    {
        /// <summary>The next stage, and whoever speaks, are made bit by bit. That takes some frames less where most of it is there. A dash ends a frame sooner or later.</summary>
        public bool IsComparable => Battle is
        {
            IsEnding: false, waveManager.currentState: not WaveManager.State.ChangeStage, Mount: null or { currentState: not IMountController.State.waitToRevive },
            boosterManager.activeBooster: not HyperDashBooster,
        };

        /// <summary>By names that are the same on both sides: pools send out and take back in the same order.</summary>
        public PlainValues Values
        {
            get
            {
                var all = new PlainValues { { "battle", Battle.Object } };
                foreach (var sub in Pools.SelectMany(static pool => pool.SubPools))
                {
                    for (int i = 0; i < sub.Spawned.Count; i++)
                        all.Add($"{sub.Template.Path} {i}", sub.Spawned[i]);
                }
                return all;
            }
        }
    }
}
