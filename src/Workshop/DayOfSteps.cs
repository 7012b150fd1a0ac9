using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// What a player in mid-game does on a day, step by step. Each one starts from a save in a folder and always brings the same:
/// nothing in it goes by the time that passes.
/// </summary>
internal static class DayOfSteps
{
    /// <summary>The next map of the story. Neither it nor the one after it promises what chance draws.</summary>
    private const int Map = 59;

    /// <summary>Seconds.</summary>
    private const float LongestWait = 3600;

    /// <summary>At noon of the server.</summary>
    private static readonly DateTime firstDay = new(2026, 3, 10, 16, 0, 0);

    /// <summary>Those that anybody can take again and again.</summary>
    private static readonly string[] free = ["gift", "daily", "free-chest", "wheel", "achievement", "season"];

    private static readonly (string Name, Action<World> Do)[] steps =
    [
        ("the first start of a day", _ => ApplicationManager.SetServerDate(firstDay.AddDays(1))),
        ("patrol goods", _ => Take(ShipPatrolStorage.Instance.Data.Collect)),
        ("all letters", _ => DataManager.Instance.mailBoxData.ClaimAllMails(_ => { })),
        ("the start of a story battle", _ => Pay(GamePlayMode.StoryMode)),
        ("the fall of a last guardian", world => FellGuardian(Begin(world, GamePlayMode.StoryMode).waveManager)),
        ("a won story battle", world => Win(world, GamePlayMode.StoryMode)),
        ("the way home", GoHome),
        ("a chest for diamonds", _ => Take(Find("chest", isFree: false))),
        ("the start of a dive", _ => Pay(GamePlayMode.ShipDungeon)),
        ("a won dive", world => Win(world, GamePlayMode.ShipDungeon)),
        ("the way home from the wreck", GoHome),
        ("levels for the ship", _ => Take(Find("ship-level", isFree: false))),
        ("what is free", _ => Ledger.Sources.SelectMany(source => source.All())
            .Where(deal => deal is { IsOpen: true, IsFree: true, IsPaidByMark: false } && free.Any(deal.Kind.Contains)).ToList().ForEach(deal => deal.Take())),
    ];

    public static int Count => steps.Length;

    private static DataManager Save => DataManager.Instance;

    public static string NameOf(int step) => steps[step].Name;

    /// <summary>Somebody who goes to bed with everything open that the next day brings.</summary>
    public static void Prepare(string folder)
    {
        using var world = Open(folder);
        new SceneObject("Player").Add(new SamplePlayer { map = Map, hasEvents = true, decks = 2 });
        ApplicationManager.SetServerDate(firstDay);
        Save.playerData.vipData.vipLevel = 4;
        (Save.playerData.Gold, Save.playerData.Diamond) = (500_000, 5_000);
        FreeOffers.WheelRoll.Use();
        ShipDungeonV2Storage.Instance.Data.TodayAttempt--;
        var patrol = ShipPatrolStorage.Instance.Data;
        patrol.GoOn();
        patrol.since = patrol.since.AddHours(-5);
        DataManager.Save(saveInBackground: false, forceSave: true);
    }

    /// <summary>The save of a folder, on the day on which it was written.</summary>
    public static World Open(string folder, bool hasWorkers = false)
    {
        var world = new World(seed: 1);
        world.Get<BackgroundWork>().HasWorkers = hasWorkers;
        world.Clock.Trusted = () => DataManager.Instance is { } save && save.lastLogedInDate > firstDay ? firstDay.AddDays(1) : firstDay;
        world.Clock.Device = () => world.Clock.Trusted().ToLocalTime();
        DataManager.Init(folder);
        UnpaidBattle.Settle();
        return world;
    }

    public static void Do(World world, int step)
    {
        if (step == 0)
            world.Clock.Trusted = () => firstDay.AddDays(1);
        steps[step].Do(world);
    }

    /// <summary>Until the game has nothing left to write.</summary>
    public static void Settle(World world)
    {
        Until(world, () => !DataManager.unsavedChanges);
        DataManager.WaitForWriting();
    }

    /// <summary>All that the player of a folder owns, and all that he can still get.</summary>
    public static List<string> Owned(string folder)
    {
        using var world = Open(folder);
        var (story, dives) = (Save.storyModeData, ShipDungeonV2Storage.Instance.Data);
        List<string> owned =
        [
            .. Possessions.Now([]).Since(new()).Split(", "),
            $"map {story.currentMap}, {story.GetTotalStars()} stars, {story.highScore.Sum():0} points",
            $"{dives.TodayAttempt} dives left, {dives.ListDungeon.Sum(wreck => wreck.CurrentClearedStageIndex)} decks won",
            $"{Save.playerData.staminaInfo.stamina} fuel, {Save.mailBoxData.listMails.Count} letters, {string.Join(", ", Save.tmpLevelUpRewards)}",
            .. Ledger.Sources.SelectMany(source => source.Shown.Split('\n')),
        ];
        return world.Log.Errors.Count == 0 ? owned : [.. owned, .. world.Log.Errors];
    }

    private static Deal Find(string kind, bool isFree) => Ledger.Sources.SelectMany(source => source.All())
        .First(deal => deal.Kind == kind && deal.IsOpen && deal.IsFree == isFree && deal.Missing == null);

    private static void Take(Deal deal)
    {
        if (deal.Take() == null)
            throw new InvalidOperationException($"{deal} cannot be had.");
    }

    /// <summary>
    /// Before a story battle each mission of the day lacks one step: the battle will end them. Before a dive none does, as its last sweep
    /// counts too, and a killed program may not come to that.
    /// </summary>
    private static void Pay(GamePlayMode mode)
    {
        foreach (var mission in Save.missionData.dailyMissions.Where(mission => !mission.isClaimedReward))
            mission.currentValue = mode == GamePlayMode.StoryMode ? mission.GetRealTargetValue() - 1 : 0;
        GameSetting.gamePlayMode = mode;
        if (!BattleMode.Current.Pay())
            throw new InvalidOperationException($"{mode} does not begin.");
    }

    private static void Win(World world, GamePlayMode mode)
    {
        var battle = Begin(world, mode);
        battle.SetUpEndGame(isWin: true);
        Until(world, () => battle.panelResult!.IsAsking);
    }

    private static void FellGuardian(WaveManager waves)
    {
        waves.currentState = WaveManager.State.CreateWaveBoss;
        waves.GuardianFalls();
    }

    private static GamePlayManager Begin(World world, GamePlayMode mode)
    {
        GameSetting.gamePlayMode = mode;
        if (mode == GamePlayMode.StoryMode)
            Save.storyModeData.Select(Save.storyModeData.currentMap);
        Scenes.LoadNow(Constant.SCENENAME_GamePlay);
        Until(world, () => GamePlayManager.instance is { canShowScene: true, Mount: not null });
        var battle = GamePlayManager.instance!;
        battle.Mount!.myCallbackManager.RaiseFirstTouch();
        var tally = battle.collectionInfo;
        (tally.score, tally.gold, tally.numBossesKilled, tally.teamPowerUpCollectedCount) = (1_000_000, 70, 1, 1);
        return battle;
    }

    private static void GoHome(World world)
    {
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        new Hand(world).Wait(3);
    }

    private static void Until(World world, Func<bool> isSo)
    {
        if (!new Hand(world).Until(isSo, LongestWait))
            throw new TimeoutException($"Nothing goes on in {Scenes.Current}.");
    }
}
