using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Somebody closes the program while it still shows what he has paid for or taken. After the next start he has what he would have if he had
/// looked to the end, and finds the screen as he would find it then.
/// </summary>
internal sealed class ClosingHunt : Hunt
{
    private const int Visits = 8, MostPresses = 10, MostTold = 4, LongestEnd = 30, LeastQuiet = 3;

    /// <summary>Seconds of a show that somebody sees at most.</summary>
    private const float LongestLook = 2.5f;

    /// <summary>What a look at a screen leaves behind: who closes has not come to it.</summary>
    private static readonly string[] seen = ["/notice-badge#", "/New#"];

    /// <summary>Homes of players in the middle of something.</summary>
    internal static readonly string[] Players = ["menu", "first-week", "full-bag", "hunts", "nests", "late", "hangar", "great-wheel", "forge", "festival", "season-weeks"];

    private DateTime now;
    private ScreenID place;
    private Random random = null!;
    private World world = null!;
    private Hand hand = null!;

    public override string Name => "closing";

    public override string Help => "the program is closed while it shows what was paid for: nothing is lost or doubled, and the screen goes on";

    private static MainMenuScreenController Menu => MainMenuScreenController.Current;

    public override IEnumerable<string> Play(int seed)
    {
        random = new(seed);
        now = Ledger.Noon;
        string folder = TemporaryPlayer.SetUpDevice(Path.Combine(ProgramFolders.Data, "player"));
        using (Open(folder))
        {
            Scenes.LoadNow($"gallery/{Players[random.Next(Players.Length)]}");
            now = DateTimeHelper.Instance.GetTimeNow();
            ScreenID[] places = [.. Enum.GetValues<ScreenID>().Where(static id => id != ScreenID.Home && MainMenuScreenController.CanGoTo(id))];
            hand.Wait(2);
            // The one that the home is about, or any.
            place = Array.Find(places, static id => ScreenTable.Of(id)?.Template == Menu.Place?.Template) is var open and not default(ScreenID) && random.Next(3) > 0 ? open : places[random.Next(places.Length)];
            Save();
        }
        for (int visit = 0; visit < Visits; visit++)
        {
            if (Visit(folder) is not { } closing)
                continue;
            var (left, stayed) = (Look(closing.Left), Look(closing.Stayed));
            string change = left.Owned.Since(stayed.Owned);
            if (change != "")
                yield return $"{closing}: has {change}, beside who stayed";
            if (!left.IsFree)
                yield return $"{closing}: is locked at home";
            string[] differences = [.. left.Shown.Keys.Union(stayed.Shown.Keys)
                .Where(place => !Array.Exists(seen, mark => place.Contains(mark, StringComparison.Ordinal)) && !left.Shown.ContainsKey($"{place[..place.LastIndexOf('/')]}/New#0.Image") && Appearance.Differs(place, left.Shown, stayed.Shown))
                .Select(place => $"{Appearance.ShortOf(place)} shows {left.Shown.GetValueOrDefault(place) ?? "nothing"}, not {stayed.Shown.GetValueOrDefault(place) ?? "nothing"}")];
            if (change == "" && differences.Length > 0)
                yield return $"{closing}: {string.Join("; ", differences.Take(MostTold))}";
            folder = closing.Stayed;
        }
    }

    /// <summary>Until a press has taken or brought something. Null if none has, or if the end of it cannot be awaited.</summary>
    private Closing? Visit(string folder)
    {
        using (world = Open(folder))
        {
            Menu.GoToScreen(place, forceSetTab: true);
            hand.Wait(1);
            var presses = new List<string>();
            for (int i = 0; i < MostPresses; i++)
            {
                var choices = Hand.Choices(world.Root);
                if (choices.FindAll(static control => control.Caption.Contains("<icon=", StringComparison.Ordinal) || control is Button { IsMain: true }) is { Count: > 0 } priced && random.Next(2) == 0)
                    choices = priced;
                if (choices.Count == 0)
                    break;
                var chosen = choices[random.Next(choices.Count)];
                presses.Add($"{chosen.Object.Parent?.Name}/{chosen.Object.Name}");
                var before = Possessions.Now([]);
                hand.Click(chosen.Object);
                float look = random.NextSingle() * LongestLook;
                hand.Wait(look);
                if (Scenes.Current != Constant.SCENENAME_MainMenu || SceneLoader.Instance.isLoading)
                    return null;
                string change = Possessions.Now([]).Since(before);
                // Room is made for something that comes next.
                if (change == "" || PopupManager.Instance.Object.GetInChildren<PopupMakeRoom>() != null)
                    continue;
                // Chance hangs other prizes on the next wheel.
                if (DataManager.Instance.GachaWheelData is { IsEntered: true, PrizesLeft: 0 })
                    return null;
                Save();
                string left = Ledger.Copy(folder);
                return SeeTheEnd() ? new(place, string.Join(", ", presses), change, look, left, SaveCopy()) : null;
            }
            return null;
        }

        string SaveCopy()
        {
            Save();
            return Ledger.Copy(folder);
        }
    }

    private bool SeeTheEnd()
    {
        hand.Wait(4);
        bool isOver = HearOut();
        // The way back could lead through a screen where something else begins.
        Menu.GoHome();
        hand.Wait(1);
        return isOver && Homecomer.IsFree;
    }

    /// <summary>Without an answer that would begin something new.</summary>
    private bool HearOut()
    {
        // One popup can follow the other.
        int quiet = 0;
        return hand.Until(() => quiet > LeastQuiet * Clock.FramesPerSecond, LongestEnd, () =>
        {
            quiet = PopupManager.Instance.HasActivePopup ? 0 : quiet + 1;
            if (quiet == 0 && world.Clock.FrameNumber % 40 == 0)
                hand.Press(Key.Escape);
        });
    }

    private (Possessions Owned, bool IsFree, Dictionary<string, string> Shown) Look(string folder)
    {
        using (world = Open(folder))
        {
            // Gifts of a new rank wait until he looks at his ranks, or is told of them.
            DataManager.Instance.mountData.navyRankData.GiftOfNewRanks.Take();
            var (isFree, home) = (Homecomer.IsFree, Appearance.Of(world));
            // What is new stands first, until somebody has come to it.
            DataManager.Instance.petData.listPetDetail.ForEach(static drone => drone.isNew = false);
            DataManager.Instance.inventoryData.equipments.ForEach(static piece => piece.isNew = false);
            Menu.GoToScreen(place, forceSetTab: true);
            // What could not be told before is told, and given, here.
            HearOut();
            var shown = Appearance.Of(world);
            hand.Wait(1.1f);
            var later = Appearance.Of(world);
            return (Possessions.Now([]), isFree, shown.Where(line => !home.ContainsKey(line.Key) && later.GetValueOrDefault(line.Key) == line.Value).ToDictionary());
        }
    }

    private World Open(string folder)
    {
        world = new World(seed: 1);
        var start = now;
        world.Clock.Trusted = () => start;
        world.Clock.Device = () => world.Clock.Trusted().ToLocalTime();
        world.Set(new SettingsStore(Path.Combine(folder, "settings.json")));
        hand = new(world);
        DataManager.Init(folder);
        world.Routines.Start(ApplicationManager.instance.StartServices());
        hand.Until(static () => ApplicationManager.instance.isInited, float.PositiveInfinity);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(2);
        Homecomer.ComeHome(world);
        return world;
    }

    private static void Save() => DataManager.Save(saveInBackground: false, forceSave: true);

    private sealed record Closing(ScreenID Place, string Presses, string Change, float Seconds, string Left, string Stayed)
    {
        public override string ToString() => FormattableString.Invariant($"{Place}, {Presses} ({Change}), closed after {Seconds:0.0} s");
    }
}
