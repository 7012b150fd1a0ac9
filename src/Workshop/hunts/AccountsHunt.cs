using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Two computers with one folder for copies. On each the game is started in turn; its player signs in and out, copies, chooses between
/// two games, pays for a name, speaks other languages. The folder is slow, full or away at times, and files are damaged.
/// </summary>
internal sealed partial class AccountsHunt : Hunt
{
    private const int Starts = 8, MostSteps = 4, LongestWait = 60, ScreensToSee = 6;

    /// <summary>Names that are bought begin so, and no others.</summary>
    private const string PaidName = "Vela";

    /// <summary>Most often both computers have the same one.</summary>
    private static readonly string[] accounts = ["Ann", "Ann", "Ann", "Bob", "a very long name"];

    /// <summary>Each with letters that must not be left on the screen in the other two.</summary>
    private static readonly string[] languages = ["en", "ja", "ko"];

    /// <summary>Told by the game when the folder is away or a file is damaged.</summary>
    private static readonly string[] expected = ["The cloud store failed", "is damaged", "cannot be read"];

    /// <summary>Some more often than others.</summary>
    private static readonly (string Name, Action<AccountsHunt> Do)[] steps =
    [
        ("signs in or out", hunt => hunt.SignInOrOut()),
        ("backs up", hunt => hunt.BackUp()),
        ("backs up", hunt => hunt.BackUp()),
        ("signs in or out", hunt => hunt.SignInOrOut()),
        ("backs up", hunt => hunt.BackUp()),
        ("buys", hunt => hunt.Buy()),
        ("buys a name", hunt => hunt.BuyName()),
        ("goes home", hunt => hunt.GoHome()),
        ("changes the language", hunt => hunt.ChangeLanguage()),
        ("looks round", hunt => hunt.LookRound()),
        ("changes the frame rate", _ => ChangeFrameRate()),
        ("chooses a folder", hunt => CloudFolder.Choose(Path.Combine(hunt.home, hunt.chance.Pick(["shared", "other"])))),
        ("the folder changes", hunt => hunt.ChangeFolder()),
    ];

    private Rng chance = new(1);
    private string home = "";
    private DateTime now;
    private World world = null!;
    private SharedFolder folder = null!;

    /// <summary>Texts on the way that were in another language.</summary>
    private readonly List<string> foreign = [];

    /// <summary>This start has seen what lies in the folder.</summary>
    private bool hasLooked;

    public override string Name => "accounts";

    public override string Help => "two computers with one folder for copies: accounts, names, languages, damaged files";

    public override bool KnowsWindow => true;

    private static DataManager Save => DataManager.Instance;

    public override IEnumerable<string> Play(int seed)
    {
        (chance, home, now) = (new(seed), ProgramFolders.Data, new(2026, 4, 2, 12, 0, 0, DateTimeKind.Utc));
        Directory.CreateDirectory(Path.Combine(home, "shared"));
        Prepare("one", game: 1, map: 30);
        Prepare("two", game: 2, map: 9);
        for (int start = 1; start <= Starts; start++)
        {
            string computer = chance.Pick(["one", "two"]), diary = $"start {start} on computer {computer}";
            using (Open(computer))
            {
                foreach (string fault in Check(ComeToTitle))
                    yield return $"{diary}: {fault}";
                for (int step = chance.Range(1, MostSteps + 1); step > 0; step--)
                {
                    var (name, act) = chance.Pick(steps);
                    diary += $", {name}";
                    foreach (string fault in Check(() => act(this)))
                        yield return $"{diary}: {fault}";
                }
                // Sometimes the power fails.
                if (chance.Chance(0.7f))
                    world.Notify(AppNotice.Quitting);
                foreach (string error in world.Log.Errors.Where(error => !Array.Exists(expected, error.Contains)))
                    yield return $"{diary}: {error}";
            }
            now = now.AddHours(chance.Range(1, 40));
            if (chance.Chance(0.5f))
                Damage();
        }
    }

    /// <summary>A player who has come as far as a map. Each of his files says whose it is.</summary>
    private void Prepare(string computer, int game, int map)
    {
        using (Open(computer))
        {
            new SceneObject("Player").Add(new SamplePlayer { map = map });
            Save.playerData.name = $"Pilot {game}";
            Save.totalBattleEnter = game * 1000;
            CountAdjustStorage.Instance.Data.countAdClick = ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex = game;
            world.Get<SettingsStore>().Set(Constant.kFirstSesssion, 1);
            world.Get<SettingsStore>().Set("device_id", computer);
            CloudFolder.Choose(Path.Combine(home, "shared"));
            DataManager.Save(saveInBackground: false, forceSave: true);
        }
    }

    private World Open(string computer)
    {
        world = Furnish(new(seed: 1), seed: 1);
        var (opened, clock) = (now, world.Clock);
        clock.Trusted = () => opened.AddSeconds(clock.RealNow);
        clock.Device = () => clock.Trusted().ToLocalTime();
        string place = Path.Combine(home, computer);
        world.Set(new SettingsStore(Path.Combine(place, "settings.json")));
        world.Set<ICloudStore>(folder = new SharedFolder());
        DataManager.Init(place);
        hasLooked = false;
        return world;
    }

    private void ComeToTitle()
    {
        if (Scenes.Current == "")
            Scenes.LoadNow(Constant.SCENENAME_SPLASH);
        Until(() => Scenes.Current == Constant.SCENENAME_Login && !SceneLoader.Instance.isLoading);
        hasLooked |= folder is { Seconds: 0, IsAway: false };
        Play("wait 3");
        Answer();
    }

    private void GoHome()
    {
        if (Scenes.Current != Constant.SCENENAME_Login)
            return;
        // The button may still be on its way when it is pressed for the first time.
        for (int press = 0; press < 3 && Scenes.Current == Constant.SCENENAME_Login && !SceneLoader.Instance.isLoading; press++)
            Play("click Play; wait 1");
        Until(() => Scenes.Current != Constant.SCENENAME_Login && !SceneLoader.Instance.isLoading);
        Play("wait 2");
        Answer();
    }

    private void SignInOrOut()
    {
        PopupManager.Instance.CreatePopupLogin(() => { });
        Play("wait 0.6");
        if (Save.playerData.isGuest)
            SignIn();
        else
            Play("click SignOut");
        Answer();
    }

    private void SignIn()
    {
        var fields = new List<TextField>();
        world.Root.GetAllInChildren(fields);
        fields[^1].Content = chance.Pick(accounts);
        Play("click SignIn");
    }

    private void BackUp()
    {
        PopupManager.Instance.Open<UISetting_Controller>("popups/settings", popup => popup.StartShow());
        Play("wait 0.6; click Tabs/Account; wait 0.2; click Copy/Button; wait 0.6");
        // A guest is asked for an account first.
        if (world.Root.GetInChildren<PopupLoginController>() != null)
            SignIn();
        Answer();
    }

    private void Buy()
    {
        Save.totalBattleEnter++;
        DataManager.Save(saveInBackground: true, forceSave: true);
        Play("wait 0.2");
    }

    private void BuyName()
    {
        Save.playerData.Diamond += 10_000;
        Save.playerData.NewName($"{PaidName} {chance.Range(1, 100)}").Take();
        Buy();
    }

    private void ChangeLanguage()
    {
        Languages.Choose(chance.Pick(languages));
        UISetting_Controller.JustChangeLanguage = true;
        ApplicationManager.BackToSceneLogin();
        ComeToTitle();
    }

    private void LookRound()
    {
        GoHome();
        for (int screen = 0; screen < ScreensToSee && Scenes.Current == Constant.SCENENAME_MainMenu; screen++)
        {
            MainMenuScreenController.Current.GoToScreen(chance.Pick([.. Enum.GetValues<ScreenID>().Where(MainMenuScreenController.CanGoTo)]));
            Play("wait 0.8");
            foreign.AddRange(ForeignTexts());
            Answer();
        }
        if (Scenes.Current == Constant.SCENENAME_MainMenu)
            Homecomer.LeaveAll(world);
    }

    private static void ChangeFrameRate()
    {
        Save.isHighFPS = !Save.isHighFPS;
        ApplicationManager.ApplyFrameRate();
    }

    private void ChangeFolder() => (folder.Seconds, folder.IsFull, folder.IsAway) = (chance.Pick([0, 0, 0.5f, 4]), chance.Chance(0.2f), chance.Chance(0.2f));

    /// <summary>Until nothing asks any more, and the game that was chosen is there.</summary>
    private void Answer()
    {
        for (int i = 0; i < 20; i++)
        {
            Until(() => !LoadingCanvas.Instance.IsShowing() && !SceneLoader.Instance.isLoading);
            Play("wait 0.7");
            var popups = PopupManager.Instance;
            if (LoadingCanvas.Instance.IsShowing() || SceneLoader.Instance.isLoading)
                continue;
            if (!popups.HasActivePopup)
                return;
            if (popups.Object.GetInChildren<PopupExistsSave>() != null)
                Play(chance.Pick(["click Here/Play", "click There/Play"]));
            else if (popups.Object.GetInChildren<PopupDialogController>() != null)
                Play(chance.Pick(["click Buttons/Submit", "click Buttons/Cancel"]));
            else
                Play("key Escape");
        }
    }

    private void Play(string script)
    {
        var player = new ScriptedHand(world, script);
        new Hand(world).Until(() => player.IsDone, float.PositiveInfinity, player.Step);
    }

    private void Until(Func<bool> isSo)
    {
        if (!new Hand(world).Until(isSo, LongestWait))
            throw new InvalidOperationException($"Nothing goes on in {Scenes.Current}");
    }
}
