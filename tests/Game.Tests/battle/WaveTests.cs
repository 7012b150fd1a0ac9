/*
 * Checks how a wave brings its members and ends, and how the waves of a stage are drawn from
 * patterns. For the first, Begin builds a template with one Guest for each given time, and Spawn
 * takes it from the pool, installs it and runs it. Guests enter themselves in the shared list as
 * they start, so its order is that of arrival, and tests finish them with Retreat. The drawing
 * tests call UtilityForWaveManager directly, with hand-made patterns and a function that tells how
 * much room a wave has.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class WaveTests : IDisposable
{
    private readonly World world = new(seed: 3);
    private readonly List<Guest> guests = [];

    public void Dispose() => world.Dispose();

    /// <summary>
    /// The share is what may be left over, and a broken number is rounded in favour of waiting:
    /// with 0.25 of ten, 2.5 could stay, so 7.5 must be done, which makes 8. With a share of 1 the
    /// wave still waits for its first member.
    /// </summary>
    [Theory]
    [InlineData(0f, 10)]
    [InlineData(0.2f, 8)]
    [InlineData(0.25f, 8)]
    [InlineData(1f, 1)]
    public void AWaveEndsWhenEnoughOfItsMembersAreDone(float left, int needed)
    {
        var wave = Begin(left, new float[10]);
        int ends = 0;
        wave.Membership.OnFinished = _ => ends++;
        world.Frames(60);
        Assert.Equal(10, guests.Count);
        for (int done = 0; done < 10; done++)
        {
            // Asked before each retreat, so with 8 needed it still sees 0 after seven and 1 after
            // eight. Those who retreat later must not end the wave again.
            Assert.Equal(done < needed ? 0 : 1, ends);
            guests[done].Retreat();
        }
        Assert.Equal(1, ends);
        Assert.False(wave.Object.ActiveInScene);
    }

    /// <summary>One of two kinds comes as often as the other, but a mission of the week that asks for its bombs need not wait for it.</summary>
    [Theory]
    [InlineData("0", 35, 65)]
    [InlineData("1", 85, 100)]
    public void WhatAWeekAsksForComes(string hasWeeks, int least, int most)
    {
        world.Clock.Trusted = () => new(2026, 3, 25, 12, 0, 0);
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kEnableWeeklyMissions, hasWeeks);
        DataManager.ResetToDefault();
        BattleSetup.Story(40, level: 20);
        DataManager.Instance.missionData.Init();
        Scenes.LoadNow("GamePlay");
        world.Frames(60);
        var kinds = new ListWaveTypeInfo { listMonsterTypeInfo = [Kind("cluckfuse"), Kind("whorl")] };
        // A hundred separate draws, of which the first pattern is looked at. Chance decides, so
        // the test sets bounds: around half without weekly missions, at least 85 with them.
        int bombers = Enumerable.Range(0, 100).Count(_ => UtilityForWaveManager.GetAllWavePatterns([kinds])[0].wavePatternPath.EndsWith("cluckfuse"));
        Assert.InRange(bombers, least, most);

        static SecondaryMonsterTypeInfo Kind(string name) => new() { monsterTypeInfo = Assets.Load<MonsterTypeInfo>("battle/kinds/" + name) };
    }

    /// <summary>Those that the service wants to show join the endless flights.</summary>
    [Fact]
    public void FeaturedMonstersJoinTheLeague()
    {
        DataManager.ResetToDefault();
        BattleSetup.Endless();
        var kind = Assets.Load<MonsterTypeInfo>("battle/kinds/cluckfuse")!;
        DataManager.Instance.featuredMonsters = [(int)kind.typeEnemy];
        // No kinds are handed in, so whatever comes back can only stem from the featured one.
        Assert.Equal(kind.ValidPatterns, UtilityForWaveManager.GetAllWavePatterns([]));
    }

    [Fact]
    public void MembersComeInTheirTimeAndWaitForEachOther()
    {
        // The member of time 1 carries the flag and so holds back that of time 2, which is still
        // missing after 240 frames. It comes within 90 more once the guest of time 0 has
        // retreated, though that of time 1 is still there.
        var wave = Begin(0, [1, 0, 2], container => container.waitUntilThisWaveFinish = container.time == 1);
        int ends = 0;
        wave.Membership.OnFinished = _ => ends++;
        world.Frames(60);
        Assert.Single(guests);
        world.Frames(180);
        Assert.Equal(2, guests.Count);
        guests[0].Retreat();
        Assert.Equal(0, ends);
        world.Frames(90);
        Assert.Equal([0f, 1f, 2f], guests.Select(guest => guest.Time));
    }

    [Fact]
    public void WhoIsDueWhenTheClockStopsStillComes()
    {
        // Only the first of the two members of time 0 stops the clock. The second is due at the
        // same moment and must come all the same, while that of time 1 stays away because nobody
        // retreats.
        Begin(0, [0, 0, 1], container => container.waitUntilThisWaveFinish = container.time == 0 && container.Object.SiblingIndex == 0);
        world.Frames(120);
        Assert.Equal(2, guests.Count);
    }

    [Fact]
    public void AGroupGoesOnWhenOneOfItDiesOnTheWay()
    {
        Begin(0, [0, 0, 0], container => (container.syncReachEndPosIntroPath, container.syncGroupID) = (true, 4));
        world.Frames(60);
        // One has arrived, one is dead and one is still flying, so the first has to wait. When the
        // last arrives both go on, which shows that the dead one is no longer counted.
        guests[0].Membership.OnReachedEndPosMovePath(guests[0]);
        guests[1].Retreat();
        Assert.False(guests[0].Membership.startMoveIdlePath);
        guests[2].Membership.OnReachedEndPosMovePath(guests[2]);
        Assert.True(guests[0].Membership.startMoveIdlePath && guests[2].Membership.startMoveIdlePath);
    }

    [Fact]
    public void WhoIsLeftWhenAWaveEndsDoesNotCountInItsNextLife()
    {
        // With half of two allowed to stay, one retreat ends the wave while the other guest lives
        // on.
        var wave = Begin(0.5f, [0, 0]);
        world.Frames(30);
        var late = guests[1];
        guests[0].Retreat();
        Assert.False(wave.Object.ActiveInScene);

        // Emptied so that the first entry is a guest of the new life. The pool gives back the same
        // wave object; if the late guest still counted there, its retreat alone would end the new
        // wave, one of two being enough.
        guests.Clear();
        var next = Spawn(wave.Object.Template);
        Assert.Same(wave, next);
        world.Frames(30);
        late.Retreat();
        Assert.True(next.Object.ActiveInScene);
        guests[0].Retreat();
        Assert.False(next.Object.ActiveInScene);
    }

    /// <summary>They may fly on when he has long another task.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(600)]
    public void ALeaderHearsNothingOfTheWavesOfAFormerLife(int framesToEnd)
    {
        var battle = TestBattle.Begin(world);
        battle.currentState = GamePlayManager.State.play;
        var template = Assets.Load<Template>(battle.currentGamePlayInfo.currentPathOfWaveLeader);
        var leader = Pools.Of(Constant.poolNameWaveLeader).Spawn<WaveLeaderController>(template, default(Vector2));
        leader.Install(WaveLeaderController.TypePattern.monster, [GamePlayModeInfo.LoadWave("battle/waves/row-capnut")], 1, 1);
        leader.SetUpCreateWave();
        world.Frames(framesToEnd);
        leader.SelfDestruction();
        // Time for the waves already sent to end without their leader. A call that still reached
        // it would show up as an error in the log.
        world.Frames(900);
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void AWaveWithoutMembersEndsAtItsStart()
    {
        int ends = 0;
        var wave = Pools.Of("Waves").Spawn<WaveController>(Template.Build("empty", root => root.Add<WaveController>()), Vector2.Zero);
        // There is nobody whose retreat could end this wave, so Run has to do it itself, at once:
        // no frame passes before the check.
        wave.Membership.OnFinished = _ => ends++;
        wave.Run();
        Assert.Equal(1, ends);
    }

    /// <summary>Room, rates and sequences; the boss's own number gets no monsters.</summary>
    [Fact]
    public void AStageDrawsItsWavesFromWhatHasRoom()
    {
        DataManager.Instance = new();
        var light = new WavePatternInfo { wavePatternPath = "battle/waves/snake-whorl", wavePatternWeight = 1 };
        var heavy = new WavePatternInfo { wavePatternPath = "battle/waves/row-whorl", wavePatternWeight = 3 };
        var first = new WavePatternInfo { wavePatternPath = "battle/waves/bow-whorl" };
        var fourth = new WavePatternInfo { wavePatternPath = "battle/waves/ring-whorl", StartIndex = 3 };
        // The patterns with a fixed place come at StartIndex + 1, so 0 means wave 1 and 3 means
        // wave 4, whatever their order in the list. In waves 2, 3 and 5 the room is 2 and the
        // heavy one weighs 3, so only the light one can come. The stage's end, 7, is the boss's
        // number and gets no entry.
        var waves = UtilityForWaveManager.GetListWaveMonsterInfoInStage(0, 7, 0.5f, [fourth, first], [light, heavy], (wave, shift) => wave < 6 ? 2 : 4 * shift);
        Assert.Equal([1, 2, 3, 4, 5, 6], waves.Select(wave => wave.indexWave));
        // The last wave is left out because it has room for two patterns, on which Single would
        // throw.
        Assert.Equal(["bow-whorl", "snake-whorl", "snake-whorl", "ring-whorl", "snake-whorl"], waves.SkipLast(1).Select(wave => wave.listWaveMonster.Single().Object.Template.Name));
        Assert.Equal(2, waves[^1].listWaveMonster.Count);
    }

    /// <summary>They fly in each other otherwise, and look like one.</summary>
    [Fact]
    public void WhoComesTogetherWantsOtherPlaces()
    {
        DataManager.Instance = new();
        var patterns = ((string[])["trio-whorl", "trio-capnut", "trio+pair-blotnib", "bow-whorl", "row-capnut"]).Select(static wave => new WavePatternInfo { wavePatternPath = "battle/waves/" + wave }).ToList();
        var waves = UtilityForWaveManager.GetListWaveMonsterInfoInStage(0, 20, 1, [], patterns, (_, _) => 5);
        // Three of the five patterns begin with "trio", yet every wave has exactly one of them, so
        // two that want the same places do not meet.
        Assert.All(waves, static wave => Assert.Single(wave.listWaveMonster, static original => original.Object.Template.Name.StartsWith("trio", StringComparison.Ordinal)));

        var battle = TestBattle.Begin(world, map: 27);
        battle.waveManager.CreateWavesForDash(3);
        world.Frames(30);
        var sent = Pools.Of(Constant.poolNameWave).SubPools.Where(static sub => sub.Spawned.Count > 0).ToList();
        // Three pools in use with one wave in each: the dash has sent three different ones.
        Assert.Equal(3, sent.Count);
        Assert.All(sent, static sub => Assert.Single(sub.Spawned));
    }

    /// <summary>A script comes first, as far as a wave has room; the rest is filled as usual.</summary>
    [Fact]
    public void AThemeBeginsWithItsScript()
    {
        DataManager.Instance = new();
        static WavePatternInfo Pattern(string wave, float weight) => new() { wavePatternPath = "battle/waves/" + wave, wavePatternWeight = weight };
        var script = new ScriptInTheme
        {
            listPatterns =
            [
                new() { listWavePatternInfo = [Pattern("row-whorl", 3), Pattern("bow-whorl", 1)] },
                new() { listWavePatternInfo = [Pattern("ring-whorl", 1)] },
            ],
        };
        // From 4 to 8 there are three waves, each with room for 2. In the first, row-whorl weighs
        // 3 and uses up everything, so bow-whorl is dropped. In the second, ring-whorl takes 1 and
        // leaves 1 for a snake-whorl. The script has no third entry, so two snake-whorls fill that
        // wave.
        var waves = UtilityForWaveManager.GetListWaveMonsterInfoInStageWithTheme(4, 8, 1, [Pattern("snake-whorl", 1)], (_, _) => 2, script);
        Assert.Equal(["row-whorl", "ring-whorl,snake-whorl", "snake-whorl,snake-whorl"],
            waves.Select(wave => string.Join(',', wave.listWaveMonster.Select(original => original.Object.Template.Name))));
    }

    [Fact]
    public void AThemeHardlyComesTwiceInARow()
    {
        var themes = new ThemeDraw(4);
        // A new draw for each pair, so that no earlier theme has a say. Pure chance among four
        // would repeat in 25 of 100 cases; at most 10 are allowed here.
        var drawn = Enumerable.Range(0, 4000).Select(_ => { var draw = new ThemeDraw(4); return draw.Next(world.Random) == draw.Next(world.Random); });
        Assert.InRange(drawn.Count(isSame => isSame) / 4000f, 0.05f, 0.1f);
        Assert.Equal(4, Enumerable.Range(0, 12).Select(_ => themes.Next(world.Random)).Distinct().Count());
    }

    /// <summary>Two of the waves 2 to 4 bring an obstacle, each its own; the boss's number and the others never do.</summary>
    [Fact]
    public void ObstaclesKeepToTheirWaves()
    {
        DataManager.Instance = new();
        static MonsterTypeInfo Type(params string[] waves) => new() { listWavePatternInfo = [.. waves.Select(wave => new WavePatternInfo { wavePatternPath = "battle/waves/" + wave, wavePatternWeight = 1 })] };
        var (obstacles, monsters) = (Type("row-whorl", "bow-whorl", "ring-whorl"), Type("row-capnut", "bow-capnut"));
        // The obstacles are also offered among the usual kinds, so the test notices if the normal
        // filling lets one into another wave. Names ending in "whorl" tell them apart from the
        // monsters.
        var stage = new LimitedStageInfo
        {
            minIndexForObstacle = 2, maxIndexForObstacle = 4, numWaveHasObstacle = 2, listObstacleTypeInfo = [obstacles],
            listWaveTypeInfo = [new() { numTypesCanBeCreated = new(2, 2), listMonsterTypeInfo = [new() { monsterTypeInfo = obstacles }, new() { monsterTypeInfo = monsters }] }],
        };
        // Chance picks the waves and patterns, so one good run would prove little.
        for (int run = 0; run < 20; run++)
        {
            var waves = UtilityForWaveManager.GetListWaveMonsterInfoInStageForTowerOfTrials(stage, 0, 9, 1, [], (_, _) => 5);
            var names = waves.ToDictionary(wave => wave.indexWave, wave => wave.listWaveMonster.ConvertAll(original => original.Object.Template.Name));
            var blocked = names.Where(wave => wave.Value.Exists(name => name.EndsWith("whorl", StringComparison.Ordinal))).ToList();
            Assert.Equal(8, names.Count);
            Assert.Equal(2, blocked.Count);
            Assert.All(blocked, wave => Assert.InRange(wave.Key, 2, 4));
            Assert.Equal(2, blocked.Select(wave => wave.Value.Single()).Distinct().Count());
        }
    }

    /// <summary>
    /// The thousands choose the folder and the rest is the number in two digits: 3012 is 3 and 12,
    /// hence WaveMiniBoss12. With 0 or less the stage keeps its own path.
    /// </summary>
    [Theory]
    [InlineData(-1, "own")]
    [InlineData(0, "own")]
    [InlineData(1003, "Prefabs/Gameplay/Waves/WaveBoss/WaveBoss03")]
    [InlineData(3012, "Prefabs/Gameplay/Waves/WaveMiniBoss/WaveMiniBoss12")]
    [InlineData(4001, "Prefabs/Gameplay/Waves/WaveEasyMiniBoss/WaveEasyMiniBoss01")]
    [InlineData(5003, "Prefabs/Gameplay/Waves/WaveBossEasy/WaveBoss03Easy")]
    public void ADrawnBossHasAWaveOfItsNumber(int boss, string path) =>
        Assert.Equal(path, new LimitedStageInfo { pathWaveBoss = "own", randomBossID = boss }.GetPathWaveBossByBossIDRandom());

    private WaveController Begin(float left, float[] times, Action<WaveContainer> change = null)
    {
        var guest = Template.Build("guest", root => root.Add<Guest>());
        return Spawn(Template.Build("wave", root =>
        {
            var wave = root.Add<WaveController>();
            wave.percentMonsterToFinishedWave = left;
            foreach (float time in times)
            {
                var container = new SceneObject("Member", root).Add<WaveContainer>();
                (container.defaultPrefab, container.time) = (guest, time);
                // Called after prefab and time are set and the member has its place under the
                // root, since the callers' conditions read time and place.
                change?.Invoke(container);
                wave.monsters.Add(container);
            }
        }));
    }

    private WaveController Spawn(Template template)
    {
        var wave = Pools.Of("Waves").Spawn<WaveController>(template, Vector2.Zero);
        wave.Install(1, 1, 0);
        // The members are not all there at once, so the wait grows with their number; waitInstall
        // then confirms that the wave is ready. The guests must get their list between this and
        // Run, because they write to it as soon as they start.
        world.Frames(wave.monsters.Count + 2);
        Assert.True(wave.waitInstall);
        foreach (var container in Pools.Of("Monsters").SubPools.SelectMany(pool => pool.Spawned))
            container.Get<Guest>().Arrivals = guests;
        wave.Run();
        return wave;
    }

    private sealed class Guest : PeacefulMember
    {
        public List<Guest> Arrivals;
        /// <summary>
        /// Worked out from the number given at installing, and meaningful only for the times 1, 0,
        /// 2 in that order: the first member gets 1000, the second 990.
        /// </summary>
        public float Time;
        private float installed;

        public override void Install(int hpLevel, int atkLevel, int index) => installed = index;

        public override void Run()
        {
            // The members' places in the template are the order in which they are made.
            Time = installed switch { 1000 => 1, 990 => 0, _ => 2 };
            base.Run();
            Arrivals.Add(this);
        }
    }
}
