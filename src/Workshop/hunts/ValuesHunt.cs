using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Somebody sets a value that can be read and is unusual. Players come home, look at every screen, take what can be taken, and come again the
/// next day; then the value is taken back. Nobody may be locked out meanwhile, nor lack anything afterwards.
/// </summary>
internal abstract class ValuesHunt : Hunt
{
    private const int PressesOnScreen = 3, MostDeals = 40, DealsOfStart = 3, MostFaults = 4;

    /// <summary>Seconds of the longest way into a battle.</summary>
    private const float LongestWay = 40;

    /// <summary>Values that are changed at once: whoever causes a fault is found afterwards.</summary>
    protected virtual int Together => 10;

    /// <summary>
    /// How far they have come, on which day they play, whether operators have a list of their own already, and how far the expedition is. The
    /// great wheel turns from the 23rd on.
    /// </summary>
    private static readonly (int Map, int Day, bool HasList, int Isles)[] players =
        [(6, 11, false, 0), (24, 11, true, 0), (62, 18, false, 0), (99, 18, true, 0), (45, 11, true, 0), (84, 23, false, 0), (92, 23, true, 9)];

    private static readonly Dictionary<int, Usual> usual = [];

    private static readonly string[] told = ["cannot be read", "is no item with its number", "has no board", "sth when wrong at", "cannot have"];

    private readonly List<string> faults = [];
    private Random random = null!;
    private World world = null!;
    private Hand hand = null!;
    private DateTime firstDay;
    private TimeSpan passed;
    private int errorsRead, quietFaults;
    private string place = "";

    /// <summary>What happens without any unusual value.</summary>
    protected sealed record Usual(SortedDictionary<string, string> Today, Dictionary<string, string> List, Life Quiet, HashSet<string> Faults);

    /// <summary>What home shows meanwhile and afterwards, and what is left when the value has been taken back.</summary>
    protected sealed record Life(HashSet<string> HomeMeanwhile, HashSet<string> Home, Possessions Owned, Dictionary<IEventData.Type, string> Events, int Letters);

    protected sealed record Change(string Key, string Value, string Name);

    /// <summary>Keys with a value of their own.</summary>
    protected HashSet<string> BuiltIn { get; private set; } = [];

    private static bool IsAtHome => Scenes.Current == Constant.SCENENAME_MainMenu && !SceneLoader.Instance.isLoading;

    public override IEnumerable<string> Play(int seed)
    {
        int number = seed % players.Length;
        firstDay = new DateTime(2026, 3, players[number].Day, 16, 0, 0, DateTimeKind.Utc);
        string player = Path.Combine(ProgramFolders.Data, "player");
        var (today, list) = Prepare(player, players[number]);
        if (!usual.TryGetValue(number, out var plain))
        {
            random = new(number);
            faults.Clear();
            Live(player, list, list, isBusy: true);
            HashSet<string> known = [.. faults.Select(Kind)];
            plain = usual[number] = new(today, list, Live(player, list, list, isBusy: false), known);
        }
        // The same draws whether somebody has been this player before or not.
        random = new(seed);
        List<Change> changes = [.. Draw(random, today, players[number].HasList).Take(Together)];
        List<string> found = [];
        var all = Try(player, plain, changes);
        while (all.Count > 0 && found.Count < MostFaults)
        {
            // The one that causes it, or what is left of them together.
            string kind = Kind(all[0]);
            bool isBusy = faults.FindIndex(fault => Kind(fault) == kind) >= quietFaults;
            var guilty = changes;
            while (guilty.Count > 1)
            {
                var half = guilty.Take(guilty.Count / 2).ToList();
                var rest = guilty.Skip(guilty.Count / 2).ToList();
                if (Try(player, plain, half, isBusy).Exists(fault => Kind(fault) == kind))
                    guilty = half;
                else if (Try(player, plain, rest, isBusy).Exists(fault => Kind(fault) == kind))
                    guilty = rest;
                else
                    break;
            }
            if (!IsRefused(guilty))
                found.Add($"map {players[number].Map}{(players[number].HasList ? " with a list" : "")}, {string.Join("; ", guilty.Select(change => change.Name))}: {all[0]}");
            changes = [.. changes.Except(guilty)];
            all = Try(player, plain, changes);
        }
        return found;
    }

    /// <param name="today">What operators could have set.</param>
    protected abstract IEnumerable<Change> Draw(Random random, SortedDictionary<string, string> today, bool hasList);

    /// <summary>Whether somebody is told what is wrong with it before players get it.</summary>
    protected virtual bool IsRefused(List<Change> changes) => false;

    /// <param name="only">Just the busy one of the two lives, or just the quiet one.</param>
    private List<string> Try(string player, Usual plain, List<Change> changes, bool? only = null)
    {
        faults.Clear();
        if (changes.Count == 0)
            return [];
        var values = new Dictionary<string, string>(plain.List);
        foreach (var change in changes)
        {
            foreach (string companion in OperatorValues.Companions(change.Key))
                values.TryAdd(companion, plain.Today[companion]);
            values[change.Key] = change.Value;
        }
        if (only != true && TryToLive(isBusy: false) is { } life)
            Compare(plain.Quiet, life);
        quietFaults = faults.Count;
        if (only != false)
            TryToLive(isBusy: true);
        return [.. faults.Where(fault => !plain.Faults.Contains(Kind(fault))).DistinctBy(Kind)];

        Life? TryToLive(bool isBusy)
        {
            string own = ProgramFolders.Data;
            try
            {
                return Live(player, values, plain.List, isBusy);
            }
            catch (Exception error)
            {
                Blame(error.ToString());
                world.Dispose();
                return null;
            }
            finally
            {
                Environment.SetEnvironmentVariable(ProgramFolders.DataVariable, own);
            }
        }
    }

    private static string Kind(string fault) => Regex.Replace(fault.Split('\n')[0], "[0-9]+", "0");

    /// <summary>Somebody who has begun everything that runs.</summary>
    private (SortedDictionary<string, string> Today, Dictionary<string, string> List) Prepare(string folder, (int Map, int Day, bool HasList, int Isles) who)
    {
        passed = default;
        Open(folder, []);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        new SceneObject("Player").Add(new SamplePlayer { map = who.Map, isRich = who.Map > 20, eggs = 4, sideStars = 2, decks = who.Map > 50 ? 3 : 0, isles = who.Isles });
        // SamplePlayer has gone back to the present.
        hand.Wait(1);
        var today = OperatorValues.Today();
        BuiltIn = [.. today.Keys.Where(key => FirebaseInit.GetValueRemoteConfigDefault(key) != "")];
        Close();
        var list = who.HasList ? today.ToDictionary() : [];
        Open(folder, list);
        ComeHome();
        foreach (var token in DataManager.Instance.ActiveEvents.Select(record => record.Token).Where(token => token != ItemInfo.ItemID.none))
            DataManager.Instance.playerData.SetStackableItemNum(token, 80);
        DataManager.Instance.inventoryData.AddStackableItem(ItemInfo.ItemID.vipPoint, 20 * who.Map);
        TakeDeals(DealsOfStart);
        Close();
        return (today, list);
    }

    private void Open(string folder, Dictionary<string, string> values)
    {
        TemporaryPlayer.SetUpDevice(folder);
        File.WriteAllText(Path.Combine(folder, "remote-config.json"), JsonSerializer.Serialize(values.Where(value => !DesignersFiles.Has(value.Key)).ToDictionary(), GameJson.Options));
        Environment.SetEnvironmentVariable(ProgramFolders.DataVariable, folder);
        world = new(seed: 1);
        DesignersFiles.Use(values);
        world.Clock.Trusted = () => (firstDay + passed).AddSeconds(world.Clock.RealNow);
        world.Clock.Device = () => world.Clock.Trusted().ToLocalTime();
        (hand, errorsRead) = (new(world), 0);
        world.Routines.Start(ApplicationManager.instance.StartServices());
        if (!hand.Until(static () => ApplicationManager.instance.isInited, 20))
            Blame("the program does not start");
    }

    private void Close()
    {
        DataManager.Save(saveInBackground: false, forceSave: true);
        DataManager.WaitForWriting();
        Listen();
        world.Dispose();
    }

    private Life Live(string player, Dictionary<string, string> values, Dictionary<string, string> usualValues, bool isBusy)
    {
        string own = Environment.GetEnvironmentVariable(ProgramFolders.DataVariable)!;
        string folder = Ledger.Copy(player);
        passed = TimeSpan.FromHours(1);
        place = "start";
        Open(folder, values);
        ComeHome();
        var homeMeanwhile = Shown();
        if (isBusy)
        {
            SeeScreens();
            TakeDeals(MostDeals);
            Fly();
        }
        place = "next day";
        passed += TimeSpan.FromDays(1);
        hand.Wait(2);
        ComeHome();
        if (isBusy)
            TakeDeals(MostDeals);
        Close();

        place = "value taken back";
        passed += TimeSpan.FromHours(1);
        Open(folder, usualValues);
        ComeHome();
        var after = Possessions.Now([]);
        if (isBusy)
        {
            SeeScreens();
            Fly();
        }
        var life = new Life(homeMeanwhile, Shown(), after, Progress(), DataManager.Instance.mailBoxData.listMails.Count(letter => letter.kind == MailDetail.MailType.Event));
        Close();
        Environment.SetEnvironmentVariable(ProgramFolders.DataVariable, own);
        Directory.Delete(folder, recursive: true);
        return life;
    }

    private void ComeHome()
    {
        if (!IsAtHome)
        {
            hand.Until(() => !SceneLoader.Instance.isLoading, 60);
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        }
        hand.Wait(2);
        GetFree();
        string[] missing = [.. Homecomer.Missing(world)];
        for (int second = 0; second < 4 && missing.Length > 0; second++)
        {
            hand.Wait(1);
            missing = [.. Homecomer.Missing(world).Intersect(missing)];
        }
        foreach (string thing in missing)
            Blame($"home misses {thing}");
        if (world.Get<Display>().QuitWanted)
            Blame("the game closes");
        Listen();
    }

    private void GetFree()
    {
        var homecomer = new Homecomer(world);
        hand.Until(() => !IsAtHome || Homecomer.IsFree || homecomer.Presses > Homecomer.Patience, 120, homecomer.Step);
        if (IsAtHome && !Homecomer.IsFree)
            Blame($"home is locked below {world.Get<Screens>().At(System.Numerics.Vector2.Zero)?.Object.PathInScene}");
    }

    /// <summary>Texts and buttons of home, without their numbers.</summary>
    private HashSet<string> Shown()
    {
        var graphics = new List<Text>();
        if (IsAtHome)
            MainMenuScreenController.Current.Object.GetInChildren<HomePanelController>()?.Object.GetAllInChildren(graphics);
        return [.. graphics.Where(text => text.IsRunning && text.Content != "").Select(text => text.Object.PathInScene)];
    }

    private void SeeScreens()
    {
        foreach (var id in Enum.GetValues<ScreenID>().Where(id => id != ScreenID.Home))
        {
            if (!IsAtHome)
                ComeHome();
            if (!MainMenuScreenController.CanGoTo(id))
                continue;
            place = $"{id}";
            try
            {
                MainMenuScreenController.Current.GoToScreen(id);
            }
            catch (Exception error)
            {
                // Behind a button the game would go on.
                Blame(error.ToString());
            }
            hand.Wait(0.8f);
            for (int press = 0; press < PressesOnScreen && IsAtHome && Hand.Choices(world.Root) is { Count: > 0 } choices; press++)
            {
                hand.Click(choices[random.Next(choices.Count)].Object);
                hand.Wait(0.4f);
            }
            GetFree();
            Listen();
        }
    }

    /// <summary>Whatever is free or can be paid.</summary>
    private void TakeDeals(int most)
    {
        DataManager.Instance.missionData.dailyMissions = [];
        foreach (var source in Ledger.Sources)
        {
            place = $"deals of {source.Name}";
            try
            {
                foreach (var deal in source.All().Where(deal => deal.IsOpen && deal.Price.Concat(deal.Goods).Any(part => part.item is { quantity: < 0 })))
                    Blame($"{deal} costs {string.Join(' ', deal.Price)}, brings {string.Join(' ', deal.Goods)}");
                foreach (string name in source.All().Where(deal => deal is { IsOpen: true, Missing: null }).Select(deal => deal.ToString()).Distinct().Take(most).ToList())
                {
                    if (source.Find(name) is not { IsOpen: true, Missing: null } deal)
                        continue;
                    var judge = new DealJudge(deal);
                    judge.Take();
                    foreach (string fault in judge.Faults)
                        Blame($"{name}: {fault}");
                }
            }
            catch (Exception error)
            {
                Blame(error.ToString());
            }
            Listen();
        }
        hand.Wait(0.5f);
    }

    private void Fly()
    {
        place = "battle";
        ComeHome();
        DataManager.Instance.playerData.ResetStaminaInfo();
        var newcomer = new Newcomer(world);
        hand.Until(() => !IsAtHome, LongestWay, newcomer.Step);
        if (IsAtHome)
        {
            Blame("no way leads into a battle");
            return;
        }
        hand.Until(() => GamePlayManager.instance is { canShowScene: true } && !SceneLoader.Instance.isLoading, 60);
        world.Get<AutoPilot>();
        hand.Wait(15);
        Listen();
        if (GamePlayManager.instance is { } battle && battle.Alive())
            battle.Quit();
        hand.Wait(2);
        place = "after a battle";
        ComeHome();
    }

    private void Compare(Life plain, Life life)
    {
        place = "meanwhile";
        if (life.HomeMeanwhile.Count < plain.HomeMeanwhile.Count * 2 / 3)
            Blame($"home lacks {string.Join(", ", plain.HomeMeanwhile.Except(life.HomeMeanwhile).Take(3))}");
        place = "value taken back";
        foreach (string missing in plain.Home.Except(life.Home).Take(3))
            Blame($"home lacks {missing}");
        // Another draw can have brought other things: only who has less and nothing more was robbed. An event's stamina grows only to the limit that was set.
        if (Regex.Replace(life.Owned.Since(plain.Owned), @"STAMINA_EVENT_\w+ -\d+", "") is var difference && difference.Contains(" -", StringComparison.Ordinal) && !difference.Contains(" +", StringComparison.Ordinal))
            Blame($"the player lacks {difference}");
        foreach (var (type, progress) in plain.Events)
        {
            if (life.Events.GetValueOrDefault(type) is not { } now)
                Blame($"{type} has forgotten the player");
            // What was reached came by mail meanwhile, and is marked.
            else if (now != progress && life.Letters <= plain.Letters)
                Blame($"{type} is not as the player left it: {FirstDifference(progress, now)}");
        }
    }

    private static string FirstDifference(string before, string after)
    {
        const int context = 60;
        int place = before.Zip(after).TakeWhile(static pair => pair.First == pair.Second).Count(), from = Math.Max(place - context, 0);
        return $"{before[from..Math.Min(place + context, before.Length)]} > {after[from..Math.Min(place + context, after.Length)]}";
    }

    /// <summary>
    /// What the player has reached in each event. Moments and missions are drawn anew each day, stamina grows by itself, and the misses
    /// that make a thing likelier end when the event no longer names it.
    /// </summary>
    private static Dictionary<IEventData.Type, string> Progress()
    {
        var progress = new Dictionary<IEventData.Type, string>();
        foreach (var record in DataManager.Instance.EventRecords)
        {
            record.EventMissions = [];
            var fields = JsonNode.Parse(SaveFormat.Write<object>(record))!.AsObject();
            // Boards and trees of another design, kept in case it comes back.
            fields.Remove("formerBoards");
            fields.Remove("formerTrees");
            progress[record.myType] = Regex.Replace(fields.ToJsonString(), @"\d\d/\d\d/\d{4} [\d:]+|""stamina"":\d+|(?<=""weightDelta"":[^,]+,)""count"":\d+", "");
        }
        return progress;
    }

    private void Listen()
    {
        world.Get<Display>().QuitWanted = false;
        for (; errorsRead < world.Log.Errors.Count; errorsRead++)
        {
            // Whoever set it is told, and it does nothing.
            if (!Array.Exists(told, world.Log.Errors[errorsRead].Contains))
                Blame(world.Log.Errors[errorsRead]);
        }
    }

    private void Blame(string fault) => faults.Add($"[{place}] {fault}");
}
