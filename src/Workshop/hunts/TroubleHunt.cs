using System.Numerics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Two squads that are alike shoot at the same targets. One falls and comes back, is silenced, picks things up and uses its skills, at any
/// moment. When all of that is over, it has and can what the other one has and can. Luck evens out: whoever differs gets further looks.
/// </summary>
internal sealed class TroubleHunt : Hunt
{
    private const int FirstTrouble = 5 * Clock.FramesPerSecond, LastTrouble = 25 * Clock.FramesPerSecond, TimeToSettle = 35 * Clock.FramesPerSecond;

    private const int TimeToLook = 26 * Clock.FramesPerSecond, FramesToLook = 7, MostLooks = 4;

    /// <summary>Seconds. Some guns are called now and then: what counts is how often they fire at most in such a time.</summary>
    private const int Burst = 8;

    /// <summary>That often a value changes which is no matter of a single moment.</summary>
    private const int Restless = 4;

    /// <summary>Turns of a gun may begin a little sooner or later.</summary>
    private const float Tolerance = 0.15f;

    /// <summary>What grows slowly may not be there yet.</summary>
    private const float Hair = 0.02f;

    private static readonly string[] rightlyOther =
    [
        // A return costs all points but one.
        "hp", "isMountInterChange",
        // Weapons of pickups are armed when they are first picked up.
        "currentLevelOfBullet",
        // Who falls when is chance, and whether there are many of them is asked when the next one comes or falls.
        "SkillBerserkValueLevelDetail.", "SkillBloodThirstyValueDetail.", "WhenHaveManyEnemiesInScreen", "loadedAt",
        // Each drone learns from the points that were made while it flew.
        "PetDetail.",
        // The special skill makes some squads stronger to the end of the battle.
        "_tmpTotalPercentDamageBonusAfterUsingSpecialSkill", "_tmpTotalPercentAtkSpeedBonusAfterUsingSpecialSkill", "_tmpTotalCriticalChanceBonusAfterUsingSpecialSkill",
    ];

    public override string Name => "trouble";

    public override string Help => "a squad after falls, silences, skills and pickups, against its twin that had none of it";

    public override IEnumerable<string> Play(int seed)
    {
        var dice = new Rng(seed);
        using var calmWorld = new World(seed);
        using var troubledWorld = new World(seed);
        Side calm = new(calmWorld), troubled = new(troubledWorld);
        Side[] sides = [calm, troubled];
        DataManager.Instance = new();
        var plan = Draw(seed, dice);
        foreach (var side in sides)
            side.Begin(plan);
        var deeds = new List<string>();
        if (dice.Chance(0.5f))
        {
            deeds.Add("a boss comes");
            Go(FirstTrouble / 2);
            foreach (var side in sides)
                side.Do(static battle => battle.waveManager.currentState = WaveManager.State.CreateWaveBoss);
        }
        Go(FirstTrouble);
        for (int time = FirstTrouble; time < LastTrouble;)
        {
            troubled.Do(battle => deeds.Add($"{Trouble(battle, dice)} at {time / Clock.FramesPerSecond}"));
            int wait = dice.Chance(0.5f) ? dice.Range(1, 60) : dice.Range(60, 400);
            Go(wait);
            time += wait;
        }
        Go(TimeToSettle);
        var faults = Differences();
        for (int look = 1; look < MostLooks && faults.Count > 0; look++)
        {
            var again = Differences();
            faults = faults.Where(fault => again.ContainsKey(fault.Key)).ToDictionary();
        }
        return faults.Select(static fault => $"{fault.Key} {fault.Value}").Concat(troubledWorld.Log.Errors).Select(fault => $"{plan.Squad} after {string.Join(", ", deeds)}: {fault}").ToList();

        Dictionary<string, string> Differences()
        {
            foreach (var side in sides)
            {
                side.Forget();
                side.Do(UseSkills);
            }
            for (int i = 0; i < TimeToLook; i += FramesToLook)
            {
                Go(FramesToLook);
                foreach (var side in sides)
                    side.Look();
            }
            return troubled.Against(calm).ToDictionary();
        }

        void Go(int frames)
        {
            foreach (var side in sides)
                side.Go(frames);
        }
    }

    private static RangePlan Draw(int seed, Rng dice)
    {
        var roster = Roster.Instance;
        var ship = (IMountInfo.MountType)dice.Pick(roster.Ships).Type;
        var squad = PlayersSquads.Instance.At(dice.Range(20, StorySheet.Instance.MapCount), seed);
        return new(ship) { Squad = squad with { Ship = ship, Drones = squad.Drones.ConvertAll(drone => drone with { Kind = (IPetInfo.PetType)dice.Pick(roster.Drones).Type }) } };
    }

    private static string Trouble(GamePlayManager battle, Rng dice)
    {
        if (battle.Mount is not { currentState: IMountController.State.fly } ship)
            return "waits";
        switch (dice.Range(0, 10))
        {
            case < 2:
                ship.HideAndWaitToRevive();
                Tween.Call(dice.Range(0.5f, 2), ship.SetUpRevive).LinkTo(ship);
                return "falls";
            case 2:
                battle.playerManager.ReviveOnSquad(0);
                return "another ship";
            case 3:
                ship.SetUpSilent(true);
                Tween.Call(dice.Range(0.2f, 4), () => ship.SetUpFinishSilent()).LinkTo(ship);
                return "silence";
            case 4 when battle.waveManager.currentState is not WaveManager.State.ChangeStage and var state:
                battle.waveManager.currentState = WaveManager.State.ChangeStage;
                Tween.Call(dice.Range(1f, 4), () => battle.waveManager.currentState = state).LinkTo(battle);
                return "change of stage";
            case 5:
                ship.SetUpSkill();
                return "special skill";
            case 6:
                SquadronMove.Of(ship)?.Call();
                return "great move";
            case 7:
                ship.GetItemDualGun();
                return "dual gun";
            case 8:
                ship.SetUpShotSlowly();
                return "bubble";
            default:
                var weapon = dice.Pick(Enum.GetValues<TypePowerUp>());
                ship.GetItemWeapon(weapon);
                return $"{weapon}";
        }
    }

    private static void UseSkills(GamePlayManager battle)
    {
        SquadronMove.Of(battle.Mount)?.Call();
        battle.Mount!.SetUpSkill();
    }

    private sealed class Side(World world)
    {
        private readonly Dictionary<(string, string), (object? Value, int Changes)> seen = [];
        private readonly Dictionary<string, List<double>> turns = [];
        private GamePlayManager battle = null!;

        public void Begin(RangePlan plan)
        {
            Go(1);
            DataManager.Instance = new();
            var range = ShootingRange.Prepare(plan);
            Scenes.LoadNow(Constant.SCENENAME_GamePlay);
            battle = GamePlayManager.Current;
            battle.Object.Add(range);
        }

        public void Go(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                world.Frame();
                world.Get<Input>().EndFrame();
                // What enemies drop is chance: nobody picks it up.
                Pools.Of(Constant.poolNameItem).DespawnAll();
            }
        }

        /// <summary>After a frame: only then it is this world's turn.</summary>
        public void Do(Action<GamePlayManager> act)
        {
            Go(1);
            act(battle);
        }

        /// <summary>The next look is a new one.</summary>
        public void Forget()
        {
            seen.Clear();
            if (turns.Count == 0)
                CountTurns();
            foreach (var times in turns.Values)
                times.Clear();
        }

        public void Look()
        {
            var values = new PlainValues(static component => component is ICharacterController or IGunController or MountMovermentController);
            values.Add("Squad", battle.playerManager.Object);
            foreach (var (key, value) in values)
            {
                var (before, changes) = seen.GetValueOrDefault(key, (value, 0));
                seen[key] = (value, Equals(before, value) ? changes : changes + 1);
            }
        }

        /// <summary>What it has or does, and what the other one has: chance would not have it the same way again and again.</summary>
        public IEnumerable<KeyValuePair<string, string>> Against(Side other)
        {
            foreach (var (gun, times) in turns)
            {
                int most = MostInBurst(times), usual = other.turns.TryGetValue(gun, out var twins) ? MostInBurst(twins) : most;
                if (Math.Abs(most - usual) > MathF.Max(1, usual * Tolerance))
                    yield return new($"{gun} fires too {(most > usual ? "often" : "seldom")}:", $"{most} times in {Burst} s, not {usual}");
            }
            foreach (var (key, (value, changes)) in seen)
            {
                var (part, name) = key;
                if (!other.seen.TryGetValue(key, out var twin) || rightlyOther.Any(name.Contains))
                    continue;
                int most = Math.Max(changes, twin.Changes);
                if (most == 0 ? !IsAlike(value, twin.Value) : most >= Restless && Math.Min(changes, twin.Changes) == 0)
                    yield return new($"{part} {name} is {(changes == 0 ? value : "restless")},", $"not {(twin.Changes == 0 ? twin.Value : "restless")}");
            }
        }

        private static bool IsAlike(object? one, object? other) => (one, other) switch
        {
            (float a, float b) => MathF.Abs(a - b) <= MathF.Abs(b) * Hair,
            (Vector2 a, Vector2 b) => Vector2.Distance(a, b) <= b.Length() * Hair,
            _ => Equals(one, other),
        };

        private static int MostInBurst(List<double> times) => times.Select(first => times.Count(time => time >= first && time < first + Burst)).DefaultIfEmpty().Max();

        private void CountTurns()
        {
            List<IGunController> guns = [];
            battle.playerManager.Object.GetAllInChildren(guns, includeInactive: true);
            foreach (var gun in guns)
            {
                // They fire when somebody falls.
                if (gun.Object.GetInParents<IPetController>()?.Object.GetInChildren<DroneAnswersKills>() != null)
                    continue;
                string path = gun.Object.PathInScene;
                var times = turns[path] = [];
                gun.callbackStartWaveShot += () => times.Add(Time.Now);
            }
        }
    }
}
