using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// What is won is won, and nothing else: somebody leaves a battle, starts again from the files, and has what he would have if he had
/// stayed. Both fly the same battle, as far as they fly.
/// </summary>
internal sealed class LeavingHunt : Hunt
{
    private enum Way
    {
        Close,
        Kill,
        GiveUp,
        Sleep,
    }

    /// <param name="Map">Of the story; the player has come to <paramref name="Reached"/>.</param>
    /// <param name="Level">Of the ship: a weak one falls.</param>
    private sealed record Plan(GamePlayMode Mode, int Reached, int Map, bool IsBeside, int Level)
    {
        public override string ToString() => $"{Mode}{(Mode == GamePlayMode.StoryMode ? $" map {Map + 1}{(IsBeside ? " beside" : "")}, {Reached} won" : "")}{(Level == 1 ? ", lost" : "")}";
    }

    /// <summary>The tally of a battle at some moment of it.</summary>
    private readonly record struct Moment(int Frame, float Score, int Gold);

    /// <param name="Left">When it was left; the last moment of who stays.</param>
    /// <param name="Decided">When the last foe, or the ship, began to fall; null before.</param>
    /// <param name="Cleared">When nothing was left of a beaten map but gifts.</param>
    /// <param name="Turns">Frames at which a stage, or the battle, began to end.</param>
    private sealed record Flight(Moment Left, Moment? Decided, Moment? Cleared, bool IsBegun, bool IsWon, List<int> Turns);

    /// <summary>Of each battle.</summary>
    private const int Leavings = 4;

    private const int Strong = 150, Weak = 1;

    private const int LongestFlight = 90 * Clock.FramesPerSecond, FramesToGold = 4 * Clock.FramesPerSecond, BeforeTurn = 3 * Clock.FramesPerSecond, AfterTurn = 9 * Clock.FramesPerSecond;

    /// <summary>Floors of several stages lie above them.</summary>
    private static readonly int[] highFloors = [3, 7, 11];

    private static readonly DateTime firstDay = new(2026, 3, 10, 16, 0, 0);

    /// <summary>How far the player has come. None of it may be lost, or won by leaving.</summary>
    private static readonly string[] progress = ["map", "stars", "isles", "floor", "decks", "dives left", "forge", "expedition"];

    /// <summary>That of events stands in the bag as well, by its item.</summary>
    private static readonly string[] fuel = ["stamina", "STAMINA", "air", "tickets"];

    public override string Name => "leaving";

    public override string Help => "battles that are left at any moment, in any way, against those that are flown to their end";

    private static DataManager Save => DataManager.Instance;

    public override IEnumerable<string> Play(int seed)
    {
        var chance = new Random(seed);
        var plan = Draw(chance);
        string home = TemporaryPlayer.SetUpDevice(Path.Combine(ProgramFolders.Data, "player"));
        Prepare(home, plan);
        var before = Owned(Ledger.Copy(home));
        string stay = Ledger.Copy(home);
        var whole = Fly(stay, plan, int.MaxValue, Way.Close);
        var stayed = Owned(stay);
        return Enumerable.Range(0, Leavings).SelectMany(_ => Leave(home, plan, whole, before, stayed, chance));
    }

    private static IEnumerable<string> Leave(string home, Plan plan, Flight whole, SortedDictionary<string, int> before, SortedDictionary<string, int> stayed, Random chance)
    {
        int end = whole.Left.Frame, turn = whole.Turns[chance.Next(whole.Turns.Count)];
        int moment = chance.Next(8) switch { 0 => -chance.Next(60), < 3 => chance.Next(end), _ => Math.Clamp(turn + chance.Next(-BeforeTurn, AfterTurn), 0, end - 1) };
        var way = moment < 0 ? (Way)chance.Next(2) : (Way)chance.Next(4);
        string leave = Ledger.Copy(home);
        var flight = Fly(leave, plan, moment, way);
        var left = Owned(leave);
        return Compare().Concat(Differences("after one more start", left, Owned(leave), left.Keys))
            .Select(fault => $"{plan}, {way} at {flight.Left.Frame / 60f:0.0} s of {end / 60f:0.0}, decided at {flight.Decided?.Frame / 60f:0.0}: {fault}");

        IEnumerable<string> Compare()
        {
            // A weak ship can also get through, by a hair.
            if (way == Way.Sleep && plan.Level == Weak && flight.IsWon != whole.IsWon)
                return [];
            if (way == Way.Sleep)
                return Differences("who sleeps", stayed, left, progress.Except(["dives left"]));
            if (!flight.IsBegun)
                return Differences("who has not begun", before, left, left.Keys);
            if (flight.Decided is not { } over || over.Frame > flight.Left.Frame)
                return Differences("who has not won", before, left, progress).Concat(Differences("who has flown", stayed, left, fuel)).Concat(Haul(flight.Left, way != Way.Kill));
            // A killed program remembers what there was when the last foe fell.
            return Differences("who has won", stayed, left, stayed.Keys.Where(name => !IsFound(name))).Concat(Haul(way == Way.Kill ? over : whole.Cleared ?? over, true));
        }

        IEnumerable<string> Haul(Moment due, bool isKept)
        {
            if (!isKept)
                return Differences("who has lost all", before, left, left.Keys.Except(fuel).Except(["diamond"]));
            List<string> faults = [];
            int gold = left["gold"] - before["gold"], most = stayed["gold"] - before["gold"];
            // Drops are drawn anew.
            if (gold < due.Gold * 0.8f || gold > MathF.Max(most, due.Gold) * 1.5f)
                faults.Add($"{gold} gold, not {due.Gold} to {most}");
            string place = plan.Mode == GamePlayMode.Endless ? "week" : "score";
            if (plan.Mode is GamePlayMode.Endless or GamePlayMode.StoryMode && left[place] - before[place] < due.Score - 1)
                faults.Add($"{left[place] - before[place]} points, not {due.Score}");
            return faults;
        }
    }

    /// <summary>Not promised: who flies on finds more of it.</summary>
    private static bool IsFound(string name) => name is "gold" or "diamond" or "exp" or "SeasonPoint" or "score" or "week" or "medal"
        || name.Contains("Egg", StringComparison.OrdinalIgnoreCase) || name == "EVENT";

    private static IEnumerable<string> Differences(string who, IReadOnlyDictionary<string, int> due, IReadOnlyDictionary<string, int> real, IEnumerable<string> names) =>
        names.Where(name => due.GetValueOrDefault(name) != real.GetValueOrDefault(name)).Select(name => $"{who} {name} {real.GetValueOrDefault(name)}, not {due.GetValueOrDefault(name)}");

    private static Plan Draw(Random chance)
    {
        List<GamePlayMode> modes = [.. BattleMode.Known.Except(ModeRounds.WithoutPlayers)];
        var mode = chance.Next(8) switch { < 4 => GamePlayMode.StoryMode, < 6 => GamePlayMode.TowerOfTrials, _ => modes[chance.Next(modes.Count)] };
        int reached = chance.Next(4, 100), map = chance.Next(4) == 0 ? chance.Next(reached) : reached;
        return new(mode, reached, map, map < reached && chance.Next(2) == 0, chance.Next(6) == 0 ? Weak : Strong);
    }

    /// <summary>Each mission of the day lacks one step.</summary>
    private static void Prepare(string folder, Plan plan)
    {
        using var world = Open(folder);
        new SceneObject("Player").Add(new SamplePlayer
        {
            map = plan.Reached, hasEvents = true, decks = 2,
            floors = plan.Reached % 3 > 0 ? highFloors[plan.Reached % highFloors.Length] : plan.Reached % 12, isles = 3
        });
        Save.mountData.currentMountDetail.level = plan.Level;
        BattleSetup.OpenEvent(plan.Mode);
        Save.SubmarineVolcanoData!.EventStamina.stamina = 6;
        foreach (var mission in Save.missionData.dailyMissions.Where(mission => !mission.isClaimedReward))
            mission.currentValue = mission.GetRealTargetValue() - 1;
        DataManager.Save(saveInBackground: false, forceSave: true);
    }

    private static World Open(string folder)
    {
        var world = new World(seed: 1);
        world.Clock.Trusted = () => firstDay;
        world.Clock.Device = () => world.Clock.Trusted().ToLocalTime();
        world.Set(new SettingsStore(Path.Combine(folder, "settings.json")));
        DataManager.Init(folder);
        world.Routines.Start(ApplicationManager.instance.StartServices());
        while (!ApplicationManager.instance.isInited)
            Frames(world, 1);
        Frames(world, 2 * Clock.FramesPerSecond);
        return world;
    }

    /// <param name="leaveAt">Frames since the battle lies open; below 0 on the way into it.</param>
    private static Flight Fly(string folder, Plan plan, int leaveAt, Way way)
    {
        using var world = Open(folder);
        if (!Begin(plan))
            throw new InvalidOperationException($"{plan} does not begin");
        if (leaveAt < 0)
            Frames(world, -leaveAt);
        else
        {
            while (GamePlayManager.instance is not { canShowScene: true } || SceneLoader.Instance.isLoading)
                Frames(world, 1);
        }
        var battle = GamePlayManager.instance;
        var turns = new List<int>();
        Moment? decided = null, cleared = null;
        bool wasChanging = false, wasEnding = false, hasLeft = leaveAt < 0;
        Moment? leftAt = null;
        int frame = 0;
        for (; battle != null && !hasLeft && !battle.panelResult!.IsAsking; frame++)
        {
            world.Get<AutoPilot>();
            Frames(world, 1);
            if (plan.Level > Weak)
                battle.Mount?.Protect(IMountController.Protection.Trial);
            Watch();
            if (frame % FramesToGold == FramesToGold - 1 && battle.waveManager.currentState == WaveManager.State.CreateWaveMonster && decided == null)
                battle.waveManager.TurnAllMonstersToGold();
            if (frame == LongestFlight && battle.currentGamePlayInfo.myType != GamePlayModeInfo.TypeGamePlay.Limited)
                battle.SetUpEndGame(false);
            hasLeft = frame >= leaveAt && leftAt == null && Leave();
        }
        bool isBegun = battle is { currentState: not (GamePlayManager.State.none or GamePlayManager.State.buyConsumableItem) };
        var flight = new Flight(leftAt ?? Now(), decided, cleared, isBegun, battle?.isWin == true, turns);
        if (way != Way.Kill)
            world.Notify(AppNotice.Quitting);
        DataManager.WaitForWriting();
        return flight;

        Moment Now() => new(frame, battle?.collectionInfo.score ?? 0, battle?.collectionInfo.gold ?? 0);

        void Watch()
        {
            var waves = battle.waveManager;
            bool isChanging = waves.currentState == WaveManager.State.ChangeStage;
            if (waves.IsMapBeaten || battle.IsEnding)
                decided ??= Now();
            if (decided != null && isChanging && !wasChanging)
                cleared ??= Now();
            if (isChanging && !wasChanging || battle.IsEnding && !wasEnding)
                turns.Add(frame);
            (wasChanging, wasEnding) = (isChanging, battle.IsEnding);
        }

        // True for the end of the program. Who gives up or sleeps sees how the battle ends; there are moments without a pause.
        bool Leave()
        {
            if (way is Way.Close or Way.Kill)
                return true;
            if (!CheckLogicGamePlay.CheckCanPause(battle))
                return false;
            leftAt = Now();
            battle.OpenPauseScreen();
            if (way == Way.GiveUp)
            {
                Frames(world, 30);
                battle.Quit();
                return false;
            }
            world.Notify(AppNotice.FocusLost);
            Frames(world, 30);
            world.Clock.Trusted = () => firstDay.AddDays(1);
            Frames(world, 30);
            world.Notify(AppNotice.FocusGained);
            battle.ClosePauseScreen();
            return false;
        }
    }

    private static bool Begin(Plan plan)
    {
        if (plan.Mode != GamePlayMode.StoryMode)
            return BattleStart.Play(plan.Mode);
        bool isBeside = plan.IsBeside && Save.storyModeData.KnownMap(plan.Map).MapExtraInfos is [{ ShipRequired: IMountInfo.MountType.None }, ..];
        return BattleStart.Story(plan.Map, isBeside ? 0 : -1);
    }

    private static void Frames(World world, int count)
    {
        for (int i = 0; i < count; i++)
        {
            world.Frame();
            world.Get<Input>().EndFrame();
        }
    }

    /// <summary>At the next start.</summary>
    private static SortedDictionary<string, int> Owned(string folder)
    {
        using var world = Open(folder);
        var (story, dives, forge) = (Save.storyModeData, ShipDungeonV2Storage.Instance.Data, Save.SubmarineVolcanoData!);
        var owned = new SortedDictionary<string, int>
        {
            ["map"] = story.currentMap, ["stars"] = story.GetTotalStars() + story.GetTotalExtraStageStars(), ["score"] = (int)story.highScore.Sum(),
            ["isles"] = story.ListExtraStage.Sum(isle => isle.currentExtraStage), ["floor"] = Save.dungeonTowerOfTrialsData.currentMap,
            ["decks"] = dives.ListDungeon.Sum(wreck => wreck.CurrentClearedStageIndex), ["dives left"] = dives.TodayAttempt,
            ["forge"] = forge.currentMap, ["air"] = forge.EventStamina.stamina, ["expedition"] = Save.eventExpeditionaryData!.currentMap,
            ["tickets"] = Save.EventRecords.OfType<FlightEventData>().Sum(run => run.currentKey), ["week"] = (int)Save.bestScoreInWeek2,
        };
        foreach (string[] thing in Possessions.Now([]).Since(new()).Split(", ").Select(thing => thing.Split(' ')))
            owned[Kind(thing[0])] = owned.GetValueOrDefault(Kind(thing[0])) + int.Parse(thing[1]);
        return owned;
    }

    /// <summary>Which drone, ship or piece it is can be drawn when it is given.</summary>
    private static string Kind(string item) => item.Split('_')[0];
}
