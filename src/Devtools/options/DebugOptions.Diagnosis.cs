using System.ComponentModel;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Devtools;

// Log, clock, account, videos, remote values; screens that are hard to reach.
public sealed partial class DebugOptions
{
    private const string LogSwitch = "ENABLE_LOG";

    /// <summary>The operators' values come from their bucket, from the next start on.</summary>
    [Category("CDN Config")]
    public bool EnableCDNConfig { get => CDNConfigManager.UseCDNConfig; set => Settings.Set(CDNConfigManager.SwitchKey, value ? 1 : 0); }

    [Category("Info")] public int MaxFPS => Clock.FramesPerSecond / (World.Current.Get<Display>().HalfRate ? 2 : 1);

    [Category("Info")] public string Country => TallyHiveController.Instance.CachedCountryCode ?? "not known yet";

    /// <summary>What the keys work on, and how many fingers there are.</summary>
    [Category("Utils"), Sort(10)] public bool ShowEventSystemDebug { get; set; }

    [Category("Logger")] public void TurnOnLog() => TurnLog(true);

    /// <summary>Faults are written all the same. It stays off for whoever starts with the console.</summary>
    [Category("Logger")] public void TurnOffLog() => TurnLog(false);

    [Category("Time")]
    public void CheckIsMatchInternetTime() => DateTimeHelper.Instance.IsMatchedWithInternetTime(isMatched =>
    {
        World.Current.Log.Info($"[DateTime] IsMatchedWithInternetTime: {isMatched}");
        Tell(isMatched ? "The game's clock is right" : "The game's clock is wrong, or nobody answers");
    });

    [Category("Utils"), Sort(5)]
    public void ResetPayingUser()
    {
        Save.IsPayingUser = false;
        SaveAll();
    }

    /// <summary>The game can be written down elsewhere again at once.</summary>
    [Category("Utils"), Sort(5)]
    public void ResetSaveAccountButton()
    {
        Save.lastSaveTime = Now.AddDays(-2);
        SaveAll();
    }

    [Category("Utils")]
    public void ResetLoginFBRewardStatus()
    {
        Player.isClaimedFBLoginReward = false;
        SaveAll();
    }

    /// <summary>What the squad's power is made of.</summary>
    [Category("Info")]
    public void LogPower()
    {
        var ship = new ShipPowerCalculator { MainMountDetail = Save.mountData.currentMountDetail };
        ship.CalculatorAllDamage();
        World.Current.Log.Info($"ShipDPS: {ship.DamangeNoteForShip()}");
        foreach (var drone in new[] { Save.petData.currentPetOnLeftDetail, Save.petData.currentPetOnRightDetail }.OfType<PetDetail>())
            World.Current.Log.Info($"DroneDPS: {drone.myInfo.petName}, level {drone.level}, {drone.levelEvolution} stars: {CalculateDps.GetDps(drone)}\n{TeamPower.NoteOfDrone(drone)}".TrimEnd());
        Tell("It stands in the log");
    }

    /// <summary>On the service that the setting TEST_SERVICE_ADDRESS names.</summary>
    [Category("Utils")]
    public void CheatLoginOnline()
    {
        var service = WebserviceHelper.Instance;
        var call = service.CheatLoginOnline((isSuccess, error, reply) =>
        {
            if (isSuccess && reply != null)
                (service.qv, service.accessToken) = (reply.qv, reply.accessToken);
            Tell(isSuccess ? "Signed in" : $"Not signed in: error {error?.code}");
        });
        if (call == null)
            Tell($"The setting {WebserviceHelper.TestAddressKey} names no service");
    }

    /// <summary>Popups take no press meanwhile.</summary>
    [Category("Utils"), Sort(11), ClosesConsole] public void BlockTouches() => PopupManager.Instance.ShowPopupBlockingTouch(isShow: true, timeOut: 3);

    [Category("Utils"), Sort(9)] public void SendEmail() => DevUtils.SendSupportEmail();

    /// <summary>All items with their numbers, for whoever works on tables.</summary>
    [Category("Utils")]
    public void FormatAllItemID()
    {
        string file = Path.Combine(ProgramFolders.Data, "ItemInfo-ItemId.csv");
        File.WriteAllLines(file, Enum.GetNames<ItemInfo.ItemID>().Select(name => string.Create(CultureInfo.InvariantCulture, $"{name} \t {(int)Enum.Parse<ItemInfo.ItemID>(name)}")));
        Tell(Path.GetFileName(file));
    }

    /// <summary>Plain cards, until the program ends: without them the game has no adverts.</summary>
    [Category("Ads"), Sort(-1)]
    public void InitAds()
    {
        if (!QvAdsHelper.HasAdverts)
            World.Current.Set<IQvAdsMediation>(new PlainAds());
    }

    [Category("Ads")] public void ShowBanner() => TurnBanner(true);

    /// <summary>Whatever its rules say.</summary>
    [Category("Ads")] public void HideBanner() => TurnBanner(false);

    [Category("Ads")]
    public bool BannerInGameplay
    {
        get => BannerAdHelper.CanShowInBattle;
        set => FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kBannerInGameplay, value ? "1" : "0");
    }

    /// <summary>At the head of the screen, not at its foot.</summary>
    [Category("Ads")]
    public bool BannerAtTop
    {
        get => BannerAdHelper.IsAtTop;
        set => FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kBannerPosition, value ? "1" : "0");
    }

    [Category("Ads"), ClosesConsole] public void ShowInterstitial() => QvAdsHelper.Instance.Show(AdKind.Interstitial, "", _ => { });

    [Category("Ads")] public void ShowCurrentConfigForFs() => World.Current.Log.Info(GameJson.Write(NewAdsRuleHelper.GetNewAdRuleData()));

    [Category("Ads")] public void ForceUseLocalConfigForFS() => NewAdsRuleHelper.ForceUseLocal = true;

    [Category("Ads")] public void ForceUseRemoteConfigForFS() => NewAdsRuleHelper.ForceUseLocal = false;

    [ClosesConsole] public void TestPopupWarningInterstitialBlock() => PopupManager.Instance.CreatePopupWarningBeforeInterstitial_Block();

    [Category("Ads"), ClosesConsole]
    public void ShowRV() => RewardAdHelper.ShowRv(() => Tell("on reward rewarded!"), "", forceShow: true, () => Tell("on reward closed!"));

    [Category("test log")] public void TestLogEvent() => ApplicationManager.LogEvent("test_event", ("value", 0.05f));

    /// <summary>The last error, with how missions and season pass stand.</summary>
    [Category("test log")]
    public void PostBug()
    {
        string error = World.Current.Log.Errors.LastOrDefault() ?? "";
        if (BugReporter.PostBug(error.Split('\n')[0], error, BugType.None, 0))
            Tell("The report is written");
    }

    public void FakeIncreaseSession() => Player.sessionCount++;

    public void ActiveOverlay() => ScreenOverlayCanvasManager.Instance.SetLayerVisible(true);

    public void DeactiveOverlay() => ScreenOverlayCanvasManager.Instance.SetLayerVisible(false);

    public void ResetScene() => OpenScene.Go(Scenes.Current);

    /// <summary>What is left there of memory and time belongs to nobody.</summary>
    public void GoToEmptyScene() => OpenScene.Go("gallery/empty");

    [Category("Dialog")]
    public void CreatePopupDialog() => PopupManager.Instance.CreatePopupDialog("Title", "Message", Constant.kYes, Constant.kNo, () => World.Current.Log.Info("Submit!"));

    public void Test() => PopupManager.Instance.CreatePopupDialog("Feature unlocked", "Battle Pass unlocked", "Go", "", hasXBtn: false, hasCancelBtn: false);

    /// <summary>As it was left the last time.</summary>
    internal static void RecallLog() => World.Current.Log.TellsAll = Settings.GetInt(LogSwitch, 1) == 1;

    private static void TurnLog(bool isOn)
    {
        Settings.Set(LogSwitch, isOn ? 1 : 0);
        RecallLog();
    }

    private static void TurnBanner(bool isOn) => (World.Current.Find<IQvAdsMediation>() as PlainAds)?.Banner.Turn(isOn);
}
