using System.Globalization;
using System.Text.RegularExpressions;
using Cindertide.Engine;
using Cindertide.Game;
using Cindertide.Game.Drovemark;

namespace Cindertide.Workshop;

/// <summary>
/// An event lives through its whole life. At each turn (a midnight, its end, its next beginning) the player is somewhere else, and now
/// and then a clock goes wrong.
/// </summary>
internal sealed partial class EventsHunt : Hunt
{
    private enum Place
    {
        Home,
        Festival,
        Screen,
        Popup,
        Card,
        Fuel,
        Shop,
        Battle,
        Result,
        Away,
    }

    private const int LongestWait = 70, SecondsToLoad = 60;

    /// <summary>Days by which clocks go wrong.</summary>
    private static readonly int[] jumps = [1, 8, 30, 380];

    private static readonly Dictionary<IEventData.Type, GamePlayMode> flights = new()
    {
        [IEventData.Type.DungeonEvent_00] = GamePlayMode.SurvivalDodging,
        [IEventData.Type.DungeonEvent_01] = GamePlayMode.InterChange,
        [IEventData.Type.DungeonEvent_02] = GamePlayMode.ElementalLand,
        [IEventData.Type.DungeonEvent_03] = GamePlayMode.TourDeSky,
    };

    /// <summary>Where prices change with an event that has no screen of its own.</summary>
    private static readonly Dictionary<IEventData.Type, Place> markets = new()
    {
        [IEventData.Type.MetaEvent_03] = Place.Fuel,
        [IEventData.Type.MetaEvent_05] = Place.Shop,
        [IEventData.Type.MetaEvent_18] = Place.Shop,
        [IEventData.Type.MetaEvent_19] = Place.Shop,
    };

    private readonly List<string> faults = [], steps = [];
    private Random random = null!;
    private World world = null!;
    private Hand hand = null!;

    /// <summary>What the device's clock shows when a world begins, in universal time.</summary>
    private DateTime clock;

    private IEventData.Type type;
    private int errorsRead;

    public override string Name => "events";

    public override string Help => "events over each of their turns, with the player at awkward places and clocks that go wrong";

    public override bool KnowsWindow => true;

    private static DataManager Save => DataManager.Instance;

    private static DateTime Today => DateTimeHelper.Instance.GetTimeNow();

    /// <summary>Not the player's day on one that came too early: that one is left out.</summary>
    private static DateTime ClockNow => DateTimeHelper.Instance.ClockNow;

    private static MainMenuScreenController Menu => MainMenuScreenController.Current;

    public override IEnumerable<string> Play(int seed)
    {
        random = new(seed);
        clock = new DateTime(2026, 1, 1, 16, 0, 0, DateTimeKind.Utc).AddDays(random.Next(365));
        faults.Clear();
        steps.Clear();
        Begin(seed);
        new SceneObject("Player").Add(new SamplePlayer { map = 100 });
        type = Pick([.. DataManager.EventTypes]);
        Note(type);
        if (WaitFor(type) is { } record)
        {
            if (random.Next(2) == 0)
                Pass(Today.Date.AddDays(1));
            if (random.Next(2) == 0)
                GoWrong();
            // Soul stone chests are always there.
            if ((record = Save.EventOf(type)) is { IsEventActive: true } && record.timeToInActive > Today)
                SeeTheEnd(record);
            if (faults.Count == 0 && WaitFor(type) is { } next)
                LookAtTheNext(next);
        }
        Listen();
        world.Dispose();
        return faults.Distinct().Select(fault => $"{fault}, after {string.Join(", ", steps)}");
    }

    private void Begin(int seed)
    {
        (world, errorsRead) = (Furnish(new(seed), seed), 0);
        world.Clock.Trusted = () => clock.AddSeconds(world.Clock.RealNow);
        world.Clock.Device = () => world.Clock.Trusted().ToLocalTime();
        hand = new(world);
        DataManager.Init();
        DateTimeHelper.Instance.StartCountdowns();
        ApplicationManager.SetServerDate(Today);
    }

    private void Restart()
    {
        Note("started again");
        DataManager.Save(saveInBackground: false, forceSave: true);
        DataManager.WaitForWriting();
        clock = world.Clock.Trusted();
        world.Dispose();
        Begin(random.Next(1, 1000));
        ApplicationManager.StartSeasons();
    }

    /// <summary>Day by day. Null for one that does not come within two months.</summary>
    private IEventData? WaitFor(IEventData.Type wanted)
    {
        for (int day = 0; day < LongestWait; day++)
        {
            LiveOn(day == 0 ? 0 : 1);
            if (Save.EventOf(wanted) is { IsEventActive: true } record)
                return record;
        }
        return null;
    }

    private void LiveOn(int days)
    {
        clock = clock.AddDays(days);
        ApplicationManager.SetServerDate(Today);
        ApplicationManager.StartSeasons();
        Save.mailBoxData.listMails.RemoveAll(mail => mail.kind == MailDetail.MailType.VipDaily);
    }

    /// <summary>One start with a clock that is ahead; then it is right again.</summary>
    private void GoWrong()
    {
        int days = Pick(jumps);
        for (int turn = random.Next(1, 3); turn > 0; turn--)
        {
            Note($"{days} days ahead and back");
            foreach (int jump in (int[])[days, -days])
            {
                clock = clock.AddDays(jump);
                Restart();
                GoHome();
            }
        }
        if (random.Next(2) == 0)
        {
            Note("the web tells the date");
            ApplicationManager.SettleDate();
        }
        for (int day = 0; day < DateTimeHelper.MostDaysToWait + 2; day++)
            LiveOn(1);
        LookAtTheCalendar();
    }

    /// <summary>What runs for this player runs for anybody.</summary>
    private void LookAtTheCalendar()
    {
        for (int look = 0; look < 6 && faults.Count == 0; look++)
        {
            LiveOn(random.Next(1, 12));
            // One that came too early is left out.
            if (Save.HadBefore(ClockNow.Date))
                LiveOn(1);
            var own = Running();
            var player = Save;
            DataManager.Instance = new() { lastLogedInDate = Today.Date };
            Save.storyModeData.currentMap = player.storyModeData.currentMap;
            ApplicationManager.StartSeasons();
            var others = Running();
            DataManager.Instance = player;
            ApplicationManager.StartSeasons();
            foreach (var missing in others.Except(own))
                Blame($"{missing} runs on {Today:yyyy-MM-dd}, but not for this player");
            foreach (var more in own.Except(others))
                Blame($"{more} runs on {Today:yyyy-MM-dd} for this player alone");
        }

        // Small piggies come when the player first meets them.
        static List<IEventData.Type> Running() => [.. Save.EventRecords.Where(record => record is { isStillActive: true } and not MetaEvent_PiggyBank_Stage).Select(record => record.myType)];
    }

    private void SeeTheEnd(IEventData record)
    {
        while (record.Prizes.FirstOrDefault(prize => prize.IsOpen)?.Take() != null)
        {
        }
        int due = ReachedPrizes.Reach(record), had = ReachedPrizes.Taken(record), before = Letters();
        if (random.Next(4) == 0 && record.Prizes.FirstOrDefault(prize => prize.IsOpen)?.Take() != null)
            Note("one prize taken");
        List<Deal> held = [];
        var (occurrence, begun) = (record.eventId, world);
        Pass(record.Ends ?? record.timeToInActive, () => (due, held) = (due - ReachedPrizes.Taken(record) + had, [.. record.Prizes]));
        if (Save.EventOf(type) is { IsEventActive: true } again && again.eventId == occurrence && again is not MetaEvent_PiggyBank_Stage)
            Blame($"{type} goes on after its end");
        foreach (var prize in held.Where(prize => world == begun && prize.Take() != null))
            Blame($"{prize} can be had after its end");
        LiveOn(0);
        if (random.Next(2) == 0)
            Restart();
        if (Letters() - before < due)
            Blame($"{due} prizes of {type} were reached and not taken, {Letters() - before} letters came");
        // What found no room comes by letter, too.
        var goods = held.Select(static prize => TextOf(prize.Goods)).ToHashSet();
        if (Save.mailBoxData.listMails.Count(mail => mail.kind == MailDetail.MailType.Event && goods.Contains(TextOf(mail.Rewards))) is var same && same > due)
            Blame($"{due} prizes of {type} were reached and not taken, {same} came");

        static string TextOf(IEnumerable<WSRewardData> rewards) => string.Join(',', rewards);
    }

    /// <summary>Those that were opened, or have expired meanwhile, count, too.</summary>
    private static int Letters() => Save.mailBoxData.Received.Count(mail => mail.kind == MailDetail.MailType.Event);

    private void LookAtTheNext(IEventData next)
    {
        if (Purse.Of(next.Token) > 0)
            Blame($"{type} begins with {Purse.Of(next.Token)} {next.Token}");
        foreach (var prize in next.Prizes.Where(prize => prize.IsOpen))
            Blame($"{type} begins with {prize} reached");
    }

    /// <summary>The moment comes while the player is somewhere.</summary>
    /// <param name="before">Called at the last moment.</param>
    private void Pass(DateTime turn, Action? before = null)
    {
        var place = random.Next(2) == 0 && markets.TryGetValue(type, out var market) ? market : Pick(Enum.GetValues<Place>());
        Note($"{place} over {turn:yyyy-MM-dd HH:mm}");
        if (place == Place.Away)
        {
            before?.Invoke();
            clock += OnTheClock(turn.AddHours(random.Next(1, 60))) - ClockNow;
            Restart();
            GoHome();
            return;
        }
        turn = OnTheClock(turn);
        clock += turn.AddMinutes(-20) - ClockNow;
        GoHome();
        Go(place);
        before?.Invoke();
        clock += turn.AddSeconds(-1) - ClockNow;
        hand.Wait(4);
        Listen();
        if (place == Place.Festival)
            LookAtTheFestival();
        else if (place is Place.Battle or Place.Result)
            FlyOn();
        else
        {
            for (int press = 0; press < 3 && IsAtHome; press++)
                PressSomething();
        }
        GoHome();
    }

    /// <summary>What falls on a day that is left out comes with the next one.</summary>
    private static DateTime OnTheClock(DateTime moment)
    {
        while (Save.HadBefore(moment.Date))
            moment = moment.Date.AddDays(1);
        return moment;
    }

    private void Go(Place place)
    {
        string? screen = GameInformation.instance.GetEventInfo(type)?.eventDetailPrefab?.Path;
        switch (place)
        {
            case Place.Festival:
                Menu.GoToScreen(ScreenID.Events);
                break;
            case Place.Screen or Place.Popup when screen?.StartsWith("screens/", StringComparison.Ordinal) == true:
                Menu.Open<PanelController>(screen);
                break;
            case Place.Card when flights.TryGetValue(type, out var mode) && BattleMode.Of(mode).Offer != null:
                Menu.GoToScreen(ScreenID.Modes);
                hand.Wait(0.5f);
                PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(mode, null));
                break;
            case Place.Card:
                Menu.GoToScreen(ScreenID.Modes);
                break;
            case Place.Fuel or Place.Popup:
                ApplicationManager.PromptForBuyStamina(0, static () => { });
                break;
            case Place.Shop:
                Menu.GoToScreen(Pick([ScreenID.CashShop, ScreenID.ShopPet, ScreenID.ShopGold, ScreenID.Kiln]));
                break;
            case Place.Battle or Place.Result:
                Fly(place == Place.Result);
                break;
        }
        hand.Wait(1.5f);
        if (place == Place.Popup && IsAtHome && Hand.Choices(world.Root) is { Count: > 0 } choices)
            Press(Pick(choices));
    }

    private void Fly(bool toTheEnd)
    {
        Save.playerData.ResetStaminaInfo();
        if (!flights.TryGetValue(type, out var mode) || !BattleStart.Play(mode))
            BattleStart.Story(Save.storyModeData.currentMap - 1);
        if (!hand.Until(static () => GamePlayManager.instance is { canShowScene: true }, SecondsToLoad))
        {
            Blame("no battle begins");
            return;
        }
        if (toTheEnd)
            EndBattle();
    }

    private void EndBattle()
    {
        hand.Wait(1);
        GamePlayManager.instance!.SetUpEndGame(false);
        if (!hand.Until(static () => GamePlayManager.instance?.panelResult is { IsAsking: true }, SecondsToLoad))
            Blame("no result is shown");
    }

    /// <summary>From the result into the next battle, which has the events of the new day.</summary>
    private void FlyOn()
    {
        if (GamePlayManager.instance is not { } battle)
            return;
        if (battle.panelResult is not { IsAsking: true })
            EndBattle();
        Save.playerData.ResetStaminaInfo();
        if (Hand.Choices(world.Root).Find(control => control.Caption.Contains(Terms.Get("UI/Again"), StringComparison.Ordinal)) is not { } again)
            return;
        Press(again);
        if (!SceneLoader.Instance.isLoading)
            return;
        var flown = Save.listGlobalEventData.ConvertAll(record => record.myType);
        ApplicationManager.StartSeasons();
        foreach (var missing in Save.listGlobalEventData.Select(record => record.myType).Except(flown))
            Blame($"the next battle knows nothing of {missing}");
    }

    private void LookAtTheFestival()
    {
        var cards = new List<EventListRowController>();
        world.Root.GetAllInChildren(cards);
        var texts = cards.Select(card => card.Object.FindDeep("Title")?.Get<Text>()?.Content).ToHashSet();
        foreach (var record in new EventNotices(Save).Running.Where(record => !texts.Contains(record.Name)))
            Blame($"the festival does not show {record.Name}");
    }

    private void GoHome()
    {
        hand.Until(static () => !SceneLoader.Instance.isLoading, SecondsToLoad);
        Listen();
        PopupManager.Instance.UnActiveAllPopups();
        PressBackKeyController.instance.ClearAllCallback();
        world.Clock.Scale = 1;
        foreach (var great in Save.EventRecords.OfType<IGreatEvent>())
            great.HasWelcomed = true;
        Save.dayCounts[DayCounts.GiftShown]++;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1.5f);
        PopupManager.Instance.UnActiveAllPopups();
        hand.Wait(0.3f);
        Listen();
    }

    private static bool IsAtHome => Scenes.Current == Constant.SCENENAME_MainMenu && !SceneLoader.Instance.isLoading;

    private void PressSomething()
    {
        var choices = Hand.Choices(PopupManager.Instance.HasActivePopup ? PopupManager.Instance.Object : world.Root);
        if (choices.Count == 0)
            return;
        var better = choices.FindAll(static control => PriceOf(control) != null || control is Button { IsMain: true });
        Press(Pick(better.Count > 0 && random.Next(4) > 0 ? better : choices));
        hand.Wait(0.8f);
    }

    /// <summary>It takes what it shows, and does something.</summary>
    private void Press(Selectable control)
    {
        string path = control.Object.PathInScene, caption = control.Caption, before = Look();
        int? price = PriceOf(control);
        int diamonds = Save.playerData.Diamond;
        bool canWin = control.Object.GetInParents<EventScreen>() != null;
        Note($"{path} \"{caption}\"");
        hand.Click(control.Object);
        hand.Wait(0.7f);
        int taken = diamonds - Save.playerData.Diamond;
        // Draws of events bring diamonds, too.
        if (price != null && taken > 0 && (taken > price || taken < price && !canWin))
            Blame($"{path} shows {price} diamonds and takes {taken}");
        if (control is not Button { IsMain: true } || taken != 0 || HasAnswered())
            return;
        // Some show something first, and the next press hurries that on.
        hand.Wait(3);
        if (!HasAnswered() && control.Object.ActiveInScene)
        {
            hand.Click(control.Object);
            hand.Wait(1);
        }
        if (!HasAnswered())
            Blame($"{path} does nothing and says nothing");

        // A show that is over leaves what could be read below it.
        bool HasAnswered() => SceneLoader.Instance.isLoading || !control.Object.ActiveInScene || Look() != before;
    }

    /// <summary>All that can be read, without what runs by itself, and which buttons can be pressed.</summary>
    private string Look()
    {
        List<Text> texts = [];
        List<Selectable> buttons = [];
        world.Root.GetAllInChildren(texts);
        world.Root.GetAllInChildren(buttons);
        return string.Join('|', texts.Where(static text => text.Object.ActiveInScene).Select(static text => Numbers().Replace(text.Content, ""))
            .Concat(buttons.Where(static button => button is { Object.ActiveInScene: true, Interactable: false }).Select(static button => button.Object.Name)));
    }

    private static int? PriceOf(Selectable control) =>
        Diamonds().Match(control.Caption) is { Success: true } match && int.TryParse(match.Groups[1].Value, NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out int price) ? price : null;

    private T Pick<T>(IReadOnlyList<T> all) => all[random.Next(all.Count)];

    private void Note(object step) => steps.Add($"{step}");

    private void Blame(string fault) => faults.Add(fault);

    private void Listen()
    {
        for (; errorsRead < world.Log.Errors.Count; errorsRead++)
            Blame(world.Log.Errors[errorsRead]);
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Numbers();

    [GeneratedRegex(@"<icon=[^>]*diamond[^>]*>\s*(?:<[^>]*>)*([\d,]+)(?![\d.KM])")]
    private static partial Regex Diamonds();
}
