/*
 * Runs FirebaseInit through its states, before a fetch, after a good or a broken one, and while
 * one is still pending, and checks which configuration values the game then sees. The constructor
 * gives the test's World a SettingsStore in a fresh folder, where the build number of the last
 * fetch is kept. The helper Fetch writes the remote file, makes it the source, starts the fetch
 * and runs three frames, so a test can read the result right after the call. Two tests let values
 * arrive late, with a screen already open, and watch the screen react.
 */
using System.Reflection;
using System.Text;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class RemoteConfigTests : IDisposable
{
    private readonly string folder = TestFolder.New();
    private readonly World world = new(1);

    public RemoteConfigTests() => world.Set(new SettingsStore(Path.Combine(folder, "settings.json")));

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("monster_hp_bar", "1")]
    [InlineData("gold_gravity", "0.8")]
    [InlineData("FBLoginReward02", """{"diamondReward":50}""")]
    [InlineData("GachaWheel_Level09", "")]
    [InlineData("FS_Banner_Config", "")]
    [InlineData("no such key", "")]
    public void KeysAnswerBeforeAnythingIsFetched(string key, string value) => Assert.Equal(value, FirebaseInit.GetValueRemoteConfig(key));

    [Fact]
    public void EveryBuiltInValueBelongsToAKey()
    {
        // GetRawConstantValue works for const fields only, so a public static field of another
        // kind in that class would make this throw.
        string[] keys = [.. typeof(FirebaseRemoteConfigKey).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (string)field.GetRawConstantValue()!)];
        using var stream = typeof(FirebaseInit).Assembly.GetManifestResourceStream("RemoteDefaults.json")!;
        byte[] json = new byte[stream.Length];
        stream.ReadExactly(json);
        // The check goes one way: a built-in value without a constant fails, a constant without a
        // built-in value does not. Keys beginning with GachaWheel_Level are let through without a
        // constant.
        Assert.Equal([], RemoteConfigFile.Read(json).Keys.Except(keys).Where(key => !key.StartsWith("GachaWheel_Level")));
    }

    [Fact]
    public void AFileOverridesSingleValues()
    {
        // The JSON holds a bare number, a comment, an array and a string, and the fetch must come
        // through them all. Values are handed out as text, so the number 0 is read back as "0".
        Fetch("""{ "monster_hp_bar": 0, /* hidden */ "shipGrowthValueV2": [0, 7], "vipLevelInfo": "text" }""");
        Assert.True(FirebaseInit.isFirebaseInitialized && FirebaseInit.isRemoteConfigLoaded && FirebaseInit.isRemoteConfigLoaded2);
        Assert.Equal("0", FirebaseInit.GetValueRemoteConfig(FirebaseRemoteConfigKey.kMonsterHpBar));
        Assert.Equal("1", FirebaseInit.GetValueRemoteConfigDefault(FirebaseRemoteConfigKey.kMonsterHpBar));
        Assert.Equal([0, 7], RemoteTables.Read<int[]>(FirebaseRemoteConfigKey.kShipGrowthValue));
        // A key that the file leaves out keeps its built-in value.
        Assert.Equal("30", FirebaseInit.GetValueRemoteConfig(FirebaseRemoteConfigKey.kEnemyArmourRatio));
        Assert.Equal("7042016", world.Get<SettingsStore>().GetText("LAST_FETCHED_REMOTE_CONFIG_VERSION"));
    }

    [Theory]
    [InlineData(null, false)]
    [InlineData("{ broken", true)]
    public void TheFetchEndsInAnyCaseAndIsAnnouncedOnce(string file, bool fails)
    {
        int told = 0;
        // The sum tells two things at once. A call after the flag is set adds 1 and one before it
        // adds 100, so a total of 1 means a single announcement, made when the values were ready.
        EventSystemServiceStatic.AddListener(this, GameConstant.OnFetchRemoteComplete, _ => told += FirebaseInit.isRemoteConfigLoaded ? 1 : 100);
        Fetch(file);
        // Starting again after the end must not announce a second time.
        FirebaseInit.Instance.InitFirebaseManually();
        world.Frames(3);
        Assert.Equal(1, told);
        // A missing file counts as a fetch that went well and its build number is stored. A broken
        // one leaves the number unset, though listeners are told in both cases.
        Assert.Equal(fails ? "" : "7042016", world.Get<SettingsStore>().GetText("LAST_FETCHED_REMOTE_CONFIG_VERSION"));
        Assert.Equal("1", FirebaseInit.GetValueRemoteConfig(FirebaseRemoteConfigKey.kMonsterHpBar));
    }

    /// <summary>A slow network brings them when the player is at home already.</summary>
    [Fact]
    public void HomeShowsWhatValuesOpenThatComeLate()
    {
        DataManager.Init(folder);
        var save = DataManager.Instance;
        (save.playerData.name, save.firstSteps, save.stepByStepTutorialStageV2, save.storyModeData.currentMap) = ("Maro", FirstSteps.Done, StepByStepTutorialStageV2.None, 2);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        world.Frames(60);
        var padlock = world.Root.GetInChildren<TabbarPanelController>()!.Object.Find("Shop/Lock")!;
        // With the built-in values the shop is still locked for this save, so the padlock can only
        // go because of the fetch below.
        Assert.True(padlock.Active);
        Fetch("""{ "UnlockFeatureData": [{ "featureTypeString": "Banner", "stage": 1 }] }""");
        world.RunUntil(() => !padlock.Active);
    }

    /// <summary>Nobody pays another price than the one that he was pressing.</summary>
    [Theory]
    [InlineData(0.1f, 0)]
    [InlineData(1, 1170)]
    public void APriceThatComesLateHoldsForWhoHasSeenIt(float seconds, int paid)
    {
        Scenes.LoadNow("gallery/late");
        var hand = new Hand(world);
        hand.Wait(1);
        var player = DataManager.Instance.playerData;
        player.Diamond = 5000;
        MainMenuScreenController.Current.GoToScreen(ScreenID.ShopPet);
        hand.Wait(2);
        // The gallery's player has no folder whose saves would tell of it.
        ApplicationManager.enableSave = true;
        // The shop is open when the price changes. A press 0.1 seconds later buys nothing, while
        // one after a full second pays 1170, which is nine times 130.
        Fetch("""{ "pricePremiumDrone": 130 }""");
        hand.Wait(seconds);
        hand.Click(MainMenuScreenController.Current.Object.GetInChildren<ShopPanelController>()!.Object.FindDeep("Fine egg")!.FindDeep("Ten")!);
        hand.Wait(1);
        Assert.Equal(5000 - paid, player.diamond);
    }

    [Theory]
    [InlineData("\"12\"", 12, 0)]
    [InlineData("\"\"", 30, 0)]
    [InlineData("\"twelve\"", 30, 1)]
    [InlineData("[1]", 30, 1)]
    public void ABadValueIsReportedAndTheBuiltInOneServes(string remote, int armour, int errors)
    {
        // The value goes in as raw JSON, so a case brings its own quotes: "\"12\"" is a quoted
        // number and is read as 12, while [1] is an array.
        Fetch($$"""{ "enemyArmourRatio": {{remote}} }""");
        // The fallback of -1 must not show up, because the built-in 30 comes before it. An empty
        // text falls back silently, an unreadable one logs an error.
        Assert.Equal(armour, RemoteTables.Read(FirebaseRemoteConfigKey.kEnemyArmourRatio, otherwise: -1));
        Assert.Equal(errors, world.Log.Errors.Count);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("7042015", true)]
    [InlineData("7042016", false)]
    [InlineData("10000000", false)]
    [InlineData("old", true)]
    public void AnUpdatedProgramFetchesPastTheCache(string lastBuild, bool pastCache)
    {
        // Builds are compared as numbers: 10000000 is newer than 7042016 although it sorts first
        // as text. Text that is no number counts as an older build, and an empty one as no earlier
        // fetch.
        world.Get<SettingsStore>().Set("LAST_FETCHED_REMOTE_CONFIG_VERSION", lastBuild);
        var source = new Recorder();
        FirebaseInit.Instance.Source = source;
        FirebaseInit.Instance.InitFirebaseManually();
        // No frame runs in between, so the source has to be asked before InitFirebaseManually
        // returns. Had it not been asked, PastCache would be null and equal to neither case.
        Assert.Equal(pastCache, source.PastCache);
    }

    private void Fetch(string file)
    {
        string path = Path.Combine(folder, "remote.json");
        // Null leaves the file out, which stands for a player without remote values.
        if (file != null)
            // With the mark that some editors put before the text.
            File.WriteAllText(path, file, Encoding.UTF8);
        FirebaseInit.Instance.Source = new RemoteConfigFile(path);
        FirebaseInit.Instance.InitFirebaseManually();
        world.Frames(3);
    }

    private sealed class Recorder : IRemoteConfigSource
    {
        public bool? PastCache { get; private set; }

        public Task<IReadOnlyDictionary<string, string>> Fetch(bool pastCache)
        {
            PastCache = pastCache;
            // This task never completes, so the fetch stays pending and only the argument matters.
            return new TaskCompletionSource<IReadOnlyDictionary<string, string>>().Task;
        }
    }
}
