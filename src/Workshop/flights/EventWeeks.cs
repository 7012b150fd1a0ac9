using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Weeks of the calendar's events in the life of an eager player, who flies every day, and of a casual one, who looks in twice a
/// week. Tokens fall in their battles, and whatever an event then gives for them, or for nothing, is taken.
/// </summary>
internal sealed class EventWeeks
{
    /// <summary>Everything is open to them, and its boss drops whatever bosses drop.</summary>
    private const int PlayersMap = 100, FlownMap = 84;

    /// <summary>Seconds of a battle and its result. Ships that follow each other last long.</summary>
    private const float LongestWait = 1800;

    private const int DaysOfCasual = 3, HuntingDrones = 30;

    /// <summary>Of one deal on one day.</summary>
    private const int Most = 15;

    private static readonly DateTime firstDay = new(2026, 3, 2, 15, 0, 0, DateTimeKind.Utc);

    /// <summary>By the operators alone.</summary>
    private static readonly IEventData.Type[] uncalled = [IEventData.Type.EventInGame_Expedition, IEventData.Type.MetaEvent_DoubleFirstBuyDiamond];

    /// <summary>Played with diamonds alone, with battles alone, or not at all.</summary>
    private static readonly string[] withoutTokens = [nameof(EventExpeditionData), nameof(MetaEvent_21_Data), nameof(MetaEvent_22_Data), nameof(MetaEvent_20_Data), nameof(DungeonEvent_04_Data),
        nameof(DungeonEvent_00_Data), nameof(DungeonEvent_01_Data), nameof(DungeonEvent_02_Data), nameof(DungeonEvent_03_Data)];

    /// <summary>What closes a round of an event: a tree, a region, a word, a prize on the way.</summary>
    private static readonly Dictionary<string, string> rounds = new()
    {
        [nameof(MetaEvent_RoadGiftData)] = "fortune-tree-next", [nameof(DungeonEvent_SubmarineVolcano_Data)] = "region_reset",
        [nameof(EventInGame_04_Data)] = "lost-letters", [nameof(MetaEvent_FireworksData)] = "fireworks-milestone",
    };

    private readonly World world;
    private readonly Hand hand;
    private readonly bool isEager;
    private readonly Dictionary<string, int> taken = [];
    private readonly HashSet<IEventData.Type> met = [];

    /// <summary>Events that ended while the player looked at them; false for those whose screen stayed.</summary>
    private readonly Dictionary<IEventData.Type, bool> ends = [];

    private DateTime today = firstDay;
    private int battles, hunts;

    private EventWeeks(World world, bool isEager) => (this.world, hand, this.isEager) = (world, new(world), isEager);

    private static DataManager Save => DataManager.Instance;

    /// <summary>The wheel is kept beside its event.</summary>
    private static List<DealSource> Sources { get; } = Ledger.Sources.Where(source =>
        source.Name == nameof(GachaWheelData) || typeof(IEventData).Assembly.GetTypes().Any(type => type.Name == source.Name && type.IsAssignableTo(typeof(IEventData)))).ToList();

    /// <summary>Eggs and chests of the shop bring points.</summary>
    private static DealSource Shop { get; } = Ledger.Sources.First(source => source.Name == nameof(ShopChests));

    /// <summary>0 when every event comes, gives both players something and lets the eager one close a round.</summary>
    public static int Run(int weeks, int seed)
    {
        var eager = Live(isEager: true, weeks, seed);
        var casual = Live(isEager: false, weeks, seed);
        int missed = 0;
        foreach (var type in DataManager.EventTypes.Except(eager.met).Except(uncalled))
            Miss($"{type} never opens");
        foreach (string source in Sources.Select(source => source.Name).Except(withoutTokens))
        {
            foreach (var player in new[] { eager, casual })
            {
                var deals = player.taken.Where(deal => deal.Key.StartsWith($"{source} ", StringComparison.Ordinal)).ToList();
                Console.WriteLine($"{source,-36}{(player.isEager ? "eager" : "casual"),-8}{string.Join(", ", deals.Select(deal => $"{deal.Key[(source.Length + 1)..]} {deal.Value}"))}");
                if (deals.Count == 0)
                    Miss($"{source} gives nothing to the {(player.isEager ? "eager" : "casual")} one");
            }
            if (rounds.TryGetValue(source, out string? round) && !eager.taken.ContainsKey($"{source} {round}"))
                Miss($"{source}: the eager one closes no round");
        }
        foreach (var (type, isHome) in eager.ends)
        {
            Console.WriteLine($"{type} ends before the eager one's eyes");
            if (!isHome)
                Miss($"the screen of {type} stays open when it is over");
        }
        foreach (var player in new[] { eager, casual })
        {
            Console.WriteLine($"{(player.isEager ? "eager" : "casual"),-8}{player.battles} battles, {player.hunts} hunts");
            if (player.hunts == 0)
                Miss("no hunt came home");
        }
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{weeks} weeks, {missed} missed"));
        return missed > 0 ? 1 : 0;

        void Miss(string what)
        {
            missed++;
            Console.WriteLine($"MISS {what}");
        }
    }

    private static EventWeeks Live(bool isEager, int weeks, int seed)
    {
        using var folder = new TemporaryPlayer();
        using var world = new World(seed);
        var player = new EventWeeks(world, isEager);
        world.Clock.Trusted = () => player.today.AddSeconds(world.Clock.RealNow);
        world.Clock.Device = () => world.Clock.Trusted().ToLocalTime();
        DataManager.BeginIfNobodyPlays();
        new SceneObject("Player").Add(new SamplePlayer { map = PlayersMap });
        BattleSetup.Story(PlayersMap, level: 400);
        foreach (var drone in DOListPet.Instance.ListPetData.Take(HuntingDrones))
            Save.petData.AddNewPetCheckNull(drone.petType, 3, 20);
        for (int day = 0; day < weeks * 7; day++)
        {
            player.today = firstDay.AddDays(day);
            if (isEager || day % DaysOfCasual == 0)
                player.PlayDay(day);
            if (isEager)
                player.SeeAnEventEnd();
        }
        foreach (string error in world.Log.Errors.Distinct().Take(5))
            Console.Error.WriteLine(error);
        return player;
    }

    private void PlayDay(int day)
    {
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        Save.playerData.reCaculateStamina();
        met.UnionWith(Save.ActiveEvents.Select(record => record.myType));
        Fly(GamePlayMode.StoryMode, () => BattleStart.Story(FlownMap));
        // And what the events bring, on every other day.
        foreach (var mode in BattleMode.Known.Where(mode => mode != GamePlayMode.StoryMode && BattleMode.Of(mode).IsEvent && day % 2 == 0 && BattleMode.Of(mode).Offer is { CanFly: true }))
            Fly(mode, () => BattleStart.Play(mode));
        foreach (var source in Sources.Prepend(Shop))
        {
            foreach (string name in source.All().Select(deal => deal.ToString()).ToList())
            {
                for (int i = 0; i < Most && source.Find(name) is { IsOpen: true, Missing: null } deal && IsForTokens(deal) && deal.Take() != null; i++)
                    taken[$"{source.Name} {deal.Kind}"] = taken.GetValueOrDefault($"{source.Name} {deal.Kind}") + 1;
            }
        }
        var hunt = Save.treasureHuntV2Data;
        foreach (var land in hunt.TreasureLandDatas.ToList())
        {
            if (land.IsOver && hunt.Collect(land).Take() != null)
                hunts++;
        }
        foreach (var land in hunt.TreasureLandDatas)
        {
            var team = new HuntTeam(land);
            team.FillUp();
            team.Send();
        }
    }

    /// <summary>Whoever looks at an event in its last moments is told and led home. One at each midnight: clocks don't go back.</summary>
    private void SeeAnEventEnd()
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        foreach (var record in Save.ActiveEvents.Where(record => record.timeToInActive < now.AddDays(1) && !ends.ContainsKey(record.myType)).ToList())
        {
            if (GameInformation.instance.GetEventInfo(record.myType) is not { IsBonus: false, eventDetailPrefab.Path: { } screen } || Assets.Load<Template>(screen)?.Get<EventScreen>() == null)
                continue;
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            hand.Wait(0.5f);
            MainMenuScreenController.Current.Open<PanelController>(screen);
            today += record.timeToInActive - DateTimeHelper.Instance.GetTimeNow() - TimeSpan.FromSeconds(3);
            hand.Wait(6);
            // On a first visit the event is still being explained.
            hand.Until(static () => !Dialogue_Manager.IsSpeaking, LongestWait);
            PopupManager.Instance.UnActiveAllPopups();
            hand.Wait(2);
            // Some begin anew at once.
            ends[record.myType] = Save.EventOf(record.myType) is { IsEventActive: true } || PressBackKeyController.instance.IsOnHomeScreen();
            return;
        }
    }

    /// <summary>A few diamonds open the next region or a spin; the rest is for other things.</summary>
    private static bool IsForTokens(Deal deal) => deal.Price.All(part => part.item?.infoId != ItemInfo.ItemID.diamond || part.item.quantity <= 100);

    private void Fly(GamePlayMode mode, Func<bool> start)
    {
        if (!start())
        {
            hand.Wait(0.5f);
            PopupManager.Instance.UnActiveAllPopups();
            return;
        }
        Until(() => GamePlayManager.instance is { canShowScene: true } && !SceneLoader.Instance.isLoading, mode);
        world.Get<AutoPilot>();
        Until(() => GamePlayManager.instance?.panelResult is { IsAsking: true }, mode);
        GamePlayManager.instance!.panelResult!.GoHome();
        Until(() => Scenes.Current == Constant.SCENENAME_MainMenu && !SceneLoader.Instance.isLoading, mode);
        // A second start within a second is a slip.
        hand.Wait(1.2f);
        battles++;
    }

    private void Until(Func<bool> isSo, GamePlayMode mode)
    {
        if (!hand.Until(isSo, LongestWait, RefuseHelp))
            throw new TimeoutException($"{mode} does not go on in {Scenes.Current}.");
    }

    private static void RefuseHelp()
    {
        if (GamePlayManager.instance?.panelAskForRevive is { IsShown: true } offer)
            offer.OnButtonNext();
    }
}
