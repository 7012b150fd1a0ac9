using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// A new player on the way through the story, on the game's own screens: it plays the next map, opens what can be opened, puts
/// everything into ships and drones, and puts the game away when the stamina is used up. Its clock can be moved on.
/// </summary>
internal sealed partial class Career
{
    /// <summary>Drones that are kept, be it for their looks.</summary>
    private const int Collection = 8;

    private const int MostBattles = 420;

    /// <summary>About as many as a chapter takes.</summary>
    private const int BattlesOfChapter = 8;

    /// <summary>Scripts between two battles. Who needs more runs in a circle.</summary>
    private const int MostAtHome = 2000;

    /// <summary>Seconds for a scene, or for the end of a battle that is over.</summary>
    private const float LongestWait = 1000;

    /// <summary>For drones that eggs and chests bring.</summary>
    private const int PlacesToKeep = 10;

    /// <summary>That a day has for the game.</summary>
    private const float MinutesOfDay = 60;

    /// <summary>Between two battles, for whoever reads what there is to read.</summary>
    private const float SecondsAtHome = 30;

    private static readonly DateTime firstDay = new(2026, 1, 5, 17, 0, 0, DateTimeKind.Utc);

    private readonly World world;
    private readonly Hand hand;
    private readonly string keep;
    private readonly List<CareerStep> steps = [];
    private readonly Accounts accounts;
    private readonly Household household;

    /// <summary>That came to each map.</summary>
    private readonly List<string> squads = [];

    /// <summary>Enemies, formations and skies that the pilot has met.</summary>
    private readonly HashSet<string> seen = [];

    private TimeSpan away;

    /// <summary>Scripts since the last battle.</summary>
    private int doneAtHome;

    /// <summary>Played until today.</summary>
    private double minutesBefore;

    /// <summary>In a row, against the map that comes next.</summary>
    private int defeats;

    private Career(World world, AutoPilot.Skill pilot, string keep)
    {
        (this.world, this.keep, hand) = (world, keep, new(world));
        (world.Get<AutoPilot>().Pilot, world.Get<AutoPilot>().TakesFreeReturns) = (pilot, true);
        world.Clock.Trusted = () => firstDay.AddSeconds(world.Clock.RealNow) + away;
        world.Clock.Device = () => world.Clock.Trusted().ToLocalTime();
        // By that clock: the days of a save from the future do not turn.
        DataManager.BeginIfNobodyPlays();
        accounts = new();
        household = new(accounts, habits);
    }

    private static DataManager Save => DataManager.Instance;

    private static StoryModeData Story => Save.storyModeData;

    private static int MapCount => GameInformation.instance.mapStoryModeInfo.TotalMaps;

    private static (float Ship, float Drones) Power =>
        (CalculateDps.GetDps(Save.mountData.currentMountDetail), CalculateDps.GetDpsTeam(null));

    /// <param name="keep">A folder for the saves before each new map and after every evening, or nothing.</param>
    public static CareerReport Run(AutoPilot.Skill pilot, int seed, string keep)
    {
        using var world = new World(seed);
        // Players who live side by side share no device.
        world.Set(new SettingsStore(Path.Combine(ProgramFolders.Data, $"{pilot.Name}-{seed}", "settings.json")));
        var career = new Career(world, pilot, keep);
        career.StartProgram();
        while (Story.currentMap < MapCount && career.steps.Count < MostBattles)
        {
            career.steps.Add(career.PlayOne());
        }
        var report = CareerReport.Of(pilot, [.. career.steps], MapCount, career.accounts, []);
        var month = career.LiveOn();
        if (keep != "")
        {
            File.WriteAllLines(Path.Combine(keep, "battles.txt"), [CareerStep.Header, .. career.steps.Select(step => step.ToString())]);
            File.WriteAllLines(Path.Combine(keep, "money.txt"), career.accounts.Table());
            File.WriteAllLines(Path.Combine(keep, "months.txt"), career.evenings.Select(evening => evening.ToString()));
            career.Keep("last");
        }
        return report with
        {
            Squads = career.squads,
            Figures = [.. report.Figures, .. month],
            Sorties = [.. career.DescribeSorties(), .. career.household.DescribeMornings()],
            Errors = [.. world.Log.Errors.Distinct()]
        };
    }

    /// <summary>With a start for each day: some screens wait for the second one.</summary>
    private void Keep(string name)
    {
        if (keep == "")
            return;
        int starts = Save.loginCount;
        Save.loginCount = Day;
        new SaveFile(Path.Combine(keep, name, DataManager.fileName)).WriteNow(SaveFormat.Write(Save));
        Save.loginCount = starts;
    }

    /// <summary>At home, on whatever day it is now.</summary>
    private void StartProgram()
    {
        doneAtHome = 0;
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        ApplicationManager.ResetSeasonPass(forceReset: false);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        LookAround();
        if (Save.mailBoxData.canClaimAll)
            Save.mailBoxData.ClaimAllMails(_ => { });
        LookAround();
        accounts.Book(Day, "mail");
        household.TakeWhatIsThere(Day, isMorning: true);
        Household.SendHunts();
        LookAround();
    }

    private int Day => 1 + (int)((world.Clock.Trusted() - firstDay).TotalHours / 24);

    private CareerStep PlayOne()
    {
        int isle = ChooseIsle();
        int map = isle >= 0 ? isle : ChooseMap();
        var flown = Save.mountData.currentMountDetail;
        var step = new CareerStep
        {
            Number = steps.Count + 1,
            Map = map,
            IsIsle = isle >= 0,
            IsNew = map == Story.currentMap,
            Ship = flown.myInfo.mountName,
            Level = flown.level,
            Fitting = Assets.Load<StorySheet>("story")!.FittingLevel(map),
            Stars = flown.levelEvolution,
            Power = CalculateDps.GetDpsTeam(flown),
            Waited = Rest(map),
            Minutes = MinutesPlayed,
        };
        if (squads.Count == map && step.IsNew)
        {
            squads.Add(PlayersSquad.Now.ToString());
            Keep($"map-{map + 1}");
        }
        if (!BattleStart.Story(map, isle >= 0 ? 0 : -1))
            throw new InvalidOperationException($"Map {map} is refused; stamina {Save.playerData.staminaInfo.stamina}, {Save.petData.totalPetSlotsEmpty} places for drones.");
        Until(() => GamePlayManager.instance is { canShowScene: true } && !SceneLoader.Instance.isLoading);
        step.Sights = [.. SightsOf(BattleMode.Current.Map).Where(seen.Add)];
        world.Get<AutoPilot>();
        doneAtHome = 0;
        step.Result = Fight.Watch(world, new(map, flown.mountType, flown.level, FightGoal.None));
        Until(() => GamePlayManager.instance?.panelResult is { IsAsking: true });
        step.OffersGrowth = TakeGiftsOf((ControlUIGameOver_StoryMode?)GamePlayManager.instance!.panelResult);
        Until(() => Scenes.Current == Constant.SCENENAME_MainMenu && !SceneLoader.Instance.isLoading);
        if (step.IsNew)
            defeats = step.Result.Won ? 0 : defeats + 1;

        int[] brought = accounts.Book(Day, Accounts.Battles);
        if (!step.IsNew)
            Remember(Accounts.Battles, brought);
        var before = Belongings.Now;
        LookAround();
        OpenChests();
        accounts.Book(Day, "chests of the story");
        household.TakeWhatIsThere(Day);
        LookAround();
        step.GoldBefore = Save.playerData.gold;
        var (ship, drones) = Power;
        Upgrade(step.Upgrades, step.Newcomers);
        step.Gain = (MathF.Max(Power.Ship - ship, 0) + MathF.Max(Power.Drones - drones, 0)) / (ship + drones);
        step.GoldAfter = Save.playerData.gold;
        step.Drones = Save.petData.listPetDetail.Count;
        step.News = Belongings.Now.Since(steps.Count > 0 ? steps[^1].Owned : before);
        step.Owned = Belongings.Now;
        foreach (var place in Household.Calls(world))
        {
            MainMenuScreenController.Current.GoToScreen(place);
            LookAround();
            MainMenuScreenController.Current.GoHome();
            LookAround();
        }
        accounts.Book(Day, "what screens give");
        step.Calls = Household.Calls(world);
        away += TimeSpan.FromSeconds(SecondsAtHome);
        return step;
    }

    private static IEnumerable<string> SightsOf(MapInfo? battle)
    {
        foreach (var enemy in battle!.listEnemyInfo)
            yield return enemy.monsterType.ToString();
        foreach (var stage in battle.mapDetail.listStagesInfo)
        {
            yield return stage.pathBg;
            string guardian = stage.pathWaveBoss != "" ? stage.pathWaveBoss : battle.mapDetail.miniBossConfig?.pathToMiniBoss ?? "";
            foreach (var guard in GamePlayModeInfo.LoadWave(guardian)?.monsters ?? [])
                yield return guard.defaultPrefab.Path;
            // "battle/waves/arrow-capnut": the formation, whoever flies in it.
            foreach (var wave in stage.listWaveTypeInfo.SelectMany(group => group.listSequenceWave))
                yield return wave.wavePatternPath.Split('-')[0];
        }
    }

    /// <summary>A chest or more of the battle's gold, where the result offers it. Then home. True when its golden button led to an upgrade.</summary>
    private bool TakeGiftsOf(ControlUIGameOver_StoryMode? result)
    {
        Do("wait 3");
        result!.panelReward.OpenAdditionalChest();
        result.coinDropPanel.OnButtonWatchAds();
        // Gone before the next look, or the key would open something new.
        while (PopupManager.Instance.HasActivePopup)
            Do("wait 0.4; key Escape; wait 0.6");
        bool offers = result.OffersGrowth;
        result.GoHome();
        return offers;
    }

    /// <summary>A stage beside a map that was won: there is something new. Or -1.</summary>
    private int ChooseIsle() => Enumerable.Range(0, Story.currentMap).FirstOrDefault(map => Story.IsContainExtraMap(map) && IsWorthATry(map), -1);

    /// <summary>Whoever has lost on an isle comes back once, a chapter later.</summary>
    private bool IsWorthATry(int isle)
    {
        if (DataHelper.IsCompleteExtraMap(Story, isle, 0))
            return false;
        var asked = Story.KnownMap(isle).MapExtraInfos[0].ShipRequired;
        if (asked != IMountInfo.MountType.None && Save.mountData.GetMountDetail(asked) is not { hasSummoned: true })
            return false;
        var tries = steps.FindAll(step => step.IsIsle && step.Map == isle);
        return tries.Count == 0 || tries.Count == 1 && steps.Count - tries[0].Number >= BattlesOfChapter;
    }

    /// <summary>
    /// The way on. Before another try after two defeats, and when the ship can grow no more, comes a map that lacks a star: its
    /// gold helps, and chests wait for the stars.
    /// </summary>
    private int ChooseMap()
    {
        int next = Story.MapToPlay;
        // At a gate that wants more stars the screens lead to the easiest.
        if (!Story.IsStageUnlocked(Story.currentStage))
            return Story.MapsWithStarsLeft.FirstOrDefault(next);
        if (next != Story.currentMap || steps.Count == 0 || !steps[^1].IsNew)
            return next;
        if (defeats >= 2 && defeats % 2 == 0)
            return Story.LastNotEnoughStarMap is >= 0 and var unfinished ? unfinished : next - 1;
        bool isStuck = Save.mountData.currentMountDetail is { IsMaxLevel: true } ship && !ship.CanFeedToEvolve();
        return isStuck && Story.StoryMode_FindFarestMapMissStar() is >= 0 and var easiest ? easiest : next;
    }

    private double MinutesPlayed => (world.Clock.RealNow + steps.Count * SecondsAtHome) / 60;

    /// <summary>Hours without the game: until the next day, which begins with battles beside the story, or until the stamina is full. True when there was too little.</summary>
    private bool Rest(int map)
    {
        if (MinutesPlayed - minutesBefore > MinutesOfDay)
            BeginNextDay();
        var player = Save.playerData;
        player.reCaculateStamina();
        if (player.staminaInfo.stamina >= Story.KnownMap(map).staminaCost)
            return false;
        away += player.TimeUntilStamina(player.maxStamina);
        StartProgram();
        return true;
    }

    /// <summary>Reads the news and closes them.</summary>
    private void LookAround()
    {
        for (int quiet = 0; quiet < 2;)
        {
            Do("wait 0.4");
            if (PopupManager.Instance.HasActivePopup)
                Do("key Escape");
            else if (!Story.IsGateReady)
                quiet++;
        }
    }

    private void OpenChests()
    {
        if (!Story.HasRewardOnMap)
        {
            MainMenuScreenController.Current.GoHome();
            return;
        }
        MainMenuScreenController.Current.GoToScreen(ScreenID.StoryMode);
        var finds = new List<WorldMapChest>();
        world.Root.GetAllInChildren(finds);
        foreach (var find in finds.Where(find => find.IsReady))
        {
            find.OnClaimReward();
            LookAround();
        }
        var tracks = new List<ChapterRewardUnlockController>();
        world.Root.GetAllInChildren(tracks, includeInactive: true);
        foreach (var track in tracks)
        {
            for (int chapter = 0; chapter < Story.ListChapterRewardUnlockData.Count; chapter++)
            {
                while (ReadyChest(track, chapter) is { } chest)
                {
                    chest.Object.Get<Button>()!.Click!();
                    if (PopupManager.Instance.Object.GetInChildren<PopupRewardSelect>() is { } question)
                    {
                        question.Select(Household.Favourite(question.Choice)!);
                        question.CollectSoulstone();
                    }
                    LookAround();
                }
            }
        }
        MainMenuScreenController.Current.GoHome();
    }

    private static ChapterRewardChest? ReadyChest(ChapterRewardUnlockController track, int chapter)
    {
        track.Show(chapter);
        var chests = new List<ChapterRewardChest>();
        track.Object.GetAllInChildren(chests);
        return chests.Find(chest => chest.IsReady);
    }

    /// <param name="done">Is told what was made better.</param>
    /// <param name="newcomers">Gets the power of ships that the story brought, as they came.</param>
    private void Upgrade(List<string> done, List<float> newcomers)
    {
        var menu = MainMenuScreenController.Current;
        menu.GoToScreen(ScreenID.PetList);
        var hangar = world.Root.GetInChildren<UIMountDetail_Controller>()!;
        // Some are built for gold, and it may be missing.
        foreach (var won in Save.mountData.listMountDetail.FindAll(other => other.CanSummonV2()))
        {
            if (won.GetUnlockShipData() is { IsCombineShip: true } && won.FromOthers.Missing != null)
                continue;
            hangar.StartShow(won);
            hangar.OnClickButtonSummon();
            LookAround();
            // Those that are put together from soul stones can come at any time.
            if (!won.myInfo.supportUnlockByStage)
                continue;
            newcomers.Add(won.PowerWithoutGear / Save.mountData.currentMountDetail.PowerWithoutGear);
            won.WearBest();
        }
        accounts.Book(Day, "new ships");
        UpgradeDrones(done);
        accounts.Book(Day, "drones");

        var ship = Save.mountData.listMountDetail.Where(other => other.hasSummoned).MaxBy(other => other.PowerFor(Save.playerData.gold))!;
        hangar.StartShow(ship);
        if (ship != Save.mountData.currentMountDetail)
        {
            hangar.OnClickButtonSelect();
            done.Add(ship.myInfo.mountName);
        }
        int stars = ship.levelEvolution, level = ship.level;
        household.Spend(ship, Day, isShipDone: false);
        do
        {
            while (hangar.OnClickButtonFeed())
            {
            }
            LookAround();
        }
        while (ship.CanFeedToEvolve() && Evolve(hangar, ship));
        accounts.Book(Day, "the ship");
        // Nobody saves gold for a level that waits for crystals.
        if (ship.IsMaxLevel || !ship.HasEnoughShardToUpgrade())
            household.Spend(ship, Day, isShipDone: true);
        if (ship.level > level)
            done.Add($"level {ship.level}");
        if (ship.levelEvolution > stars)
            done.Add($"star {ship.levelEvolution}");
        menu.GoHome();
        LookAround();
    }

    private bool Evolve(UIMountDetail_Controller hangar, MountDetail ship)
    {
        int stars = ship.levelEvolution;
        hangar.OnEvolve();
        // Whether parts may be used that fit every ship.
        Do("wait 0.4; key Enter; wait 0.4");
        LookAround();
        return ship.levelEvolution > stars;
    }

    /// <summary>The two that can become strongest fly, and get a star when there are others to spare.</summary>
    private static void UpgradeDrones(List<string> done)
    {
        var data = Save.petData;
        var best = data.listPetDetail.Where(drone => !drone.IsFood && (drone.IsFree || data.IsEquipped(drone))).OrderByDescending(drone => CalculateDps.GetDps(drone, drone.levelCap)).Take(2).ToList();
        foreach (var drone in best.Where(drone => !data.IsEquipped(drone)))
        {
            if (best.Contains(data.currentPetOnLeftDetail!))
                data.SetPetOnRightSlot(drone);
            else
                data.SetPetOnLeftSlot(drone);
            done.Add($"{drone.myInfo.petName} joins");
        }
        foreach (var drone in best)
        {
            Feed(drone, done);
            var food = data.listPetDetail.Where(other => other.IsFree && other.levelEvolution == drone.levelEvolution && !other.IsFood)
                .OrderBy(other => other.level).Take(Math.Max(PetData.PetsSacrificeNeedToEvolve(drone.levelEvolution), 0)).ToList();
            if (data.listPetDetail.Count - food.Count < Collection)
                continue;
            bool canEvolve = false;
            drone.CheckEvolve(food, result => canEvolve = result.status == EvolvePetResult.Status.Successful);
            if (!canEvolve)
                continue;
            drone.Evolve(food, null);
            done.Add($"{drone.myInfo.petName} star {drone.levelEvolution}");
        }
        while (data.totalPetSlotsEmpty < PlacesToKeep && data.listPetDetail.Where(other => other.IsFree).MinBy(other => CalculateDps.GetDps(other, other.levelCap)) is { } worst)
            data.Sell(worst, null!);
    }

    /// <summary>Drones that are too many make the good ones better.</summary>
    private static void Feed(PetDetail drone, List<string> done)
    {
        var data = Save.petData;
        var food = data.listPetDetail.Where(other => other.IsFree && other.levelEvolution < drone.levelEvolution)
            .OrderBy(other => other.levelEvolution).Take(data.listPetDetail.Count - Collection).ToList();
        bool canGrow = false;
        drone.CheckLeveling(food, result => canGrow = result.status == LevelingPetResult.Status.Successful);
        if (!canGrow)
            return;
        drone.Leveling(food, null);
        done.Add($"{drone.myInfo.petName} {drone.level}");
    }

    private void Do(string script)
    {
        if (++doneAtHome > MostAtHome)
            throw new TimeoutException($"The career never leaves {Scenes.Current}.");
        var player = new ScriptedHand(world, script);
        hand.Until(() => player.IsDone, float.PositiveInfinity, player.Step);
    }

    private void Until(Func<bool> isSo)
    {
        if (!hand.Until(isSo, LongestWait))
            throw new TimeoutException($"The career is stuck in {Scenes.Current}{(GamePlayManager.instance is { } battle ? $", {Fight.Standing(battle)}" : "")}.");
    }
}
