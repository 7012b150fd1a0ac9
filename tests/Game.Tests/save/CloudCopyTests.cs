/*
 * Plays several devices that share one account and one cloud folder, and checks which copy of the
 * game is offered, kept or restored when something goes wrong. Start is the launch of the program
 * on a device: it replaces the world, connects the stores and loads the save of that folder. As
 * DataManager.Instance is global, every call after it concerns the device started last. Upload,
 * Newer and Press hide the waiting: they run the world until an answer or a popup is there. Tests
 * damage or move the files directly between these calls.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class CloudCopyTests : IDisposable
{
    /// <summary>
    /// Both devices sign in with it, and it is also the name of the copy below SaveData.
    /// </summary>
    private const string Account = "account-maro";

    /// <summary>
    /// The folder "shared" is only named here and not created, so its existence later shows that
    /// something was written.
    /// </summary>
    private readonly string cloud = Path.Combine(TestFolder.New(), "shared");
    private readonly string here = TestFolder.New(), there = TestFolder.New();
    private DateTime now = new(2026, 3, 10, 12, 0, 0, 400);
    private World world;

    public CloudCopyTests() => Start(here, 10);

    public void Dispose() => world.Dispose();

    private static DataManager Save => DataManager.Instance;

    /// <summary>
    /// Level 10 goes up from here, the other device takes it over, reaches 12 and uploads. Back
    /// here the player stays with 10. The 12 is then not offered again but lies as a file of its
    /// own beside the save.
    /// </summary>
    [Fact]
    public void WhatAnotherDeviceHasPlayedIsOfferedOnceAndKept()
    {
        Upload();
        Assert.Null(Newer());
        Start(there, 3);
        Assert.Equal(10, Newer().playerData.level);
        DataManager.GoOnWith(Newer());
        Save.playerData.level = 12;
        Upload();

        Start(here, 0);
        Assert.Equal(10, Save.playerData.level);
        // The gold is only a mark that the login has gone on; the test waits for it before it
        // looks at the level.
        ApplicationManager.OfferNewerCopy(() => Save.playerData.gold = 77);
        Press("Panel/Games/Here/Play");
        world.RunUntil(() => Save.playerData.gold == 77);
        Assert.Equal(10, Save.playerData.level);
        Assert.Null(Newer());
        string kept = Assert.Single(Directory.GetFiles(here, "*.other-*"));
        Assert.Equal(12, SaveFormat.Read<DataManager>(SaveFile.Unpack(File.ReadAllBytes(kept))).playerData.level);
    }

    /// <summary>
    /// A device at level 3 uploads over a copy at level 10 and is asked first. Afterwards the first
    /// device finds a foreign copy at level 3 if the player agreed, and otherwise only its own,
    /// which is null.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABetterCopyIsReplacedOnlyWhenThePlayerSaysSo(bool isReplaced)
    {
        Upload();
        Start(there, 3);
        bool isOver = false;
        World.Current.Routines.Start(ApplicationManager.UploadToFirebaseStorage(() => isOver = true));
        world.RunUntil(() => PopupManager.Instance.HasActivePopup);
        Press(isReplaced ? "Panel/Buttons/Submit" : "Panel/Buttons/Cancel");
        // After a refusal the test does not wait for the callback, only for the thirty frames
        // below.
        if (isReplaced)
            world.RunUntil(() => isOver);
        world.Frames(30);
        Start(here, 0);
        Assert.Equal(isReplaced ? 3 : null, Newer()?.playerData.level);
    }

    [Fact]
    public void AnEndInTheMiddleLosesNothing()
    {
        Upload();
        string file = Assert.Single(Directory.GetFiles(Path.Combine(cloud, "SaveData"), "*_V3"));
        // The new copy was complete, but did not get its name any more.
        File.Move(file, file + ".bak");
        // Only the .bak file is left, and the other device still has to find level 10 in it.
        Start(there, 1);
        Assert.Equal(10, Newer().playerData.level);
        // It has got it, but this game was not told.
        Start(here, 0);
        var made = Save.lastSaveTime;
        // Puts the save into the state of a game that never heard that its upload had succeeded.
        // Looking for a newer copy has to recognise its own and bring the time back.
        Save.lastSaveTime = default;
        Assert.Null(Newer());
        Assert.Equal(made, Save.lastSaveTime);
    }

    [Fact]
    public void ADamagedCopyGivesWayToTheGoodOneBeforeItForGood()
    {
        Upload();
        for (int level = 11; level < 14; level++)
        {
            (now, Save.playerData.level) = (now.AddDays(2), level);
            Upload();
            string file = Assert.Single(Directory.GetFiles(Path.Combine(cloud, "SaveData"), "*_V3"));
            // Cuts the newest copy after each upload, with levels 11, 12 and 13 in turn. The other
            // device is offered 12 at the end, since the file with 13 is no longer whole.
            File.WriteAllBytes(file, File.ReadAllBytes(file)[..1000]);
            // An older state of this very game is no other one.
            Assert.Null(Newer());
        }
        Start(there, 3);
        Assert.Equal(12, Newer().playerData.level);
    }

    [Fact]
    public void ASaveFromBeforeThereWereKnownCopiesKnowsItsOwn()
    {
        Upload();
        Save.knownCopies.Clear();
        Save.lastDateOnline = default;
        // Writes the emptied list to disk; otherwise the start below would load the one that
        // Upload had saved.
        DataManager.Save(saveInBackground: false, forceSave: true);
        Start(here, 0);
        Assert.Null(Newer());
    }

    [Fact]
    public void WhatBelongsTogetherComesInOneMoment()
    {
        ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex = 4;
        Upload();
        Start(there, 3);
        ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex = 2;
        // The copy is fetched while the cloud still answers. The next step has to bring level and
        // dungeon together, with no frame run in between and no further answer from the store.
        var copy = Newer();
        // From now on nobody answers.
        world.Set<ICloudStore>(new SilentStore());
        ApplicationManager.GoOnWith(copy, () => { });
        Assert.Equal((10, 4), (Save.playerData.level, ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex));
    }

    [Fact]
    public void AGameThatHasReplacedAnotherOneNeverGetsPartsOfThatBack()
    {
        // A function and not a variable, because each start may put other data in place.
        var dungeons = () => ShipDungeonV2Storage.Instance.Data;
        dungeons().lastDungeonPlayedIndex = 4;
        Upload();
        Start(there, 3);
        dungeons().lastDungeonPlayedIndex = 2;
        World.Current.Routines.Start(ApplicationManager.UploadToFirebaseStorage(null));
        Press("Panel/Buttons/Submit");
        // The upload was started without a callback, so the time of the copy is the sign that it
        // is done.
        world.RunUntil(() => Save.lastSaveTime != default);
        Start(here, 0);
        ApplicationManager.GoOnWith(Newer(), () => { });
        world.Frames(2);
        // The world is closed before its files are cut.
        world.Dispose();
        // Half of each newest file is lost, here and in the cloud.
        foreach (string backup in Directory.GetFiles(here, "*.bak", SearchOption.AllDirectories).Concat(Directory.GetFiles(cloud, "*.bak", SearchOption.AllDirectories)))
        {
            // A backup of the device stands beside a .dat file of the same name; in the cloud .bak
            // is appended to the full name, so the last four characters are dropped. With the
            // newest files cut to 20 bytes only the backups can be read, and they must hold 3 and
            // 2, not the replaced 10 and 4.
            string file = backup.StartsWith(here, StringComparison.Ordinal) ? Path.ChangeExtension(backup, ".dat") : backup[..^4];
            File.WriteAllBytes(file, File.ReadAllBytes(file)[..20]);
        }
        Start(here, 0);
        Assert.Equal((3, 2), (Save.playerData.level, dungeons().lastDungeonPlayedIndex));
        // A third device has no save of its own to fall back on, so this checks the backups in the
        // cloud alone.
        Start(TestFolder.New(), 1);
        ApplicationManager.GoOnWith(Newer(), () => { });
        Assert.Equal((3, 2), (Save.playerData.level, dungeons().lastDungeonPlayedIndex));
    }

    /// <summary>
    /// The name of the account is shown while signed in, and signing out brings "Ash" back. A
    /// bought name survives signing out, and an account name that is too long is never taken over.
    /// </summary>
    [Theory]
    [InlineData("Maro", "", "Maro", "Ash")]
    [InlineData("Maro", "Vela", "Maro", "Vela")]
    [InlineData("A name that is too long", "", "Ash", "Ash")]
    public void AnAccountLendsItsNameToWhoeverHasNotPaidForOne(string account, string bought, string signedIn, string signedOut)
    {
        (Save.playerData.name, Save.playerData.socialId) = ("Ash", "");
        bool isLinked = false;
        ApplicationManager.Link(new("account-new", account), isBound => isLinked = isBound);
        world.RunUntil(() => isLinked);
        Assert.Equal(signedIn, Save.playerData.name);
        Save.playerData.Diamond = 1000;
        if (bought != "")
            Save.playerData.NewName(bought).Take();
        ApplicationManager.QuickLogoutSocial();
        Assert.Equal(signedOut, Save.playerData.name);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ARepairedGameSaysWhatTheCloudDidNotHandOver(bool isDamaged)
    {
        Upload();
        Start(there, 3);
        string dungeons = Path.Combine(cloud, "SaveData", Account, ShipDungeonV2Storage.Instance.FileName3);
        Directory.CreateDirectory(Path.GetDirectoryName(dungeons)!);
        if (isDamaged)
            File.WriteAllText(dungeons, "damaged");
        // A value of this device that tells the two cases apart. With a damaged file in the cloud
        // it stays 4 and a popup says so; with no file there it becomes 0 and nothing is said.
        ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex = 4;
        ApplicationManager.RestoreUserAccount();
        Press("Panel/Buttons/Submit");
        world.RunUntil(() => Save.playerData.level == 10);
        world.Frames(30);
        Assert.Equal((isDamaged, isDamaged ? 4 : 0), (PopupManager.Instance.HasActivePopup, ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex));
    }

    [Fact]
    public void EveryFailureIsToldAndAnswered()
    {
        var answers = new List<int>();
        Read();
        string place = Path.Combine(cloud, "SaveData", Account);
        Directory.CreateDirectory(Path.GetDirectoryName(place)!);
        // A copy under the name without _V3, as plain JSON, is still read. Once a damaged _V3 file
        // lies beside it, the answer is Damaged and not the older copy.
        File.WriteAllText(place, DataManager.GenerateDataJsonString());
        Read();
        File.WriteAllText(place + "_V3", "damaged");
        Read();
        Assert.True(PopupManager.Instance.HasActivePopup);
        world.Set<ICloudStore>(new SilentStore());
        Read();
        Assert.Equal([CloudCopy.NotFound, 0, CloudCopy.Damaged, CloudCopy.Failed], answers);

        // Notes 0 for a save that arrived and otherwise the code of the failure. The count has to
        // grow by exactly one, so neither silence nor a second answer passes.
        void Read()
        {
            int before = answers.Count;
            ApplicationManager.DownloadFromFirebaseStorageWithStream(Account, (code, save) => answers.Add(save == null ? code : 0));
            // A player waits half a minute for the last one.
            world.Frames(31 * Clock.FramesPerSecond);
            Assert.Equal(before + 1, answers.Count);
        }
    }

    [Fact]
    public void TheLoginDoesNotWaitForASilentCloud()
    {
        world.Set<ICloudStore>(new SilentStore());
        int times = 0;
        ApplicationManager.OfferNewerCopy(() => times++);
        world.Frames(4 * Clock.FramesPerSecond);
        Assert.Equal(1, times);
        // Runs another minute, so that a time limit that fires late would be caught calling a
        // second time.
        world.Frames(60 * Clock.FramesPerSecond);
        Assert.Equal(1, times);
    }

    [Fact]
    public void MissionsCanAskForACopy()
    {
        Save.storyModeData.currentMap = 30;
        var asked = DOListMission.Instance.ListDailyBattlePassMissionData[0];
        (asked.type, asked.valueTarget) = (MissionInfomation.MissionValueType.BackupData, 2);
        // The missions are drawn from the list, so the entry is changed before this call. The
        // target of 2 leaves the mission at 1 of 2 after one upload.
        Save.missionData.ResetDailyMission(null);
        Upload();
        Assert.Equal(1, Save.missionData.dailyMissions[0].currentValue);
    }

    [Fact]
    public void AGuestHasNoCopy()
    {
        Save.playerData.socialId = "";
        // The callback means that the copy is made, so for a guest it must not be called; a popup
        // comes in its place.
        World.Current.Routines.Start(ApplicationManager.UploadToFirebaseStorage(() => Assert.Fail("It says that it is copied")));
        world.RunUntil(() => PopupManager.Instance.HasActivePopup);
        Assert.False(Directory.Exists(cloud));
    }

    [Fact]
    public void AChosenFolderMustTakeFiles()
    {
        string file = Path.Combine(here, "file");
        File.WriteAllText(file, "");
        // Nothing can be created below a plain file, so the choice is refused.
        Assert.False(CloudFolder.Choose(Path.Combine(file, "below")));
        Assert.True(CloudFolder.Choose(there));
        Assert.Equal(there, CloudFolder.Chosen);
        // A shared drive that is away is not an empty one.
        Directory.Delete(there, recursive: true);
        // The tasks are looked at without waiting, so the failure has to be in them as soon as
        // they are returned. Writing must not create the lost folder again either.
        Assert.True(new CloudFolder().Read("game").IsFaulted && new CloudFolder().Write("game", [1]).IsFaulted);
        Assert.False(Directory.Exists(there));
    }

    /// <summary>The program is started, on a device that has played to that level; 0 for one that goes on.</summary>
    private void Start(string folder, int level)
    {
        // Empty only at the first call, which comes from the constructor.
        world?.Dispose();
        world = new(1);
        // Each launch is an hour later than the one before, so saves of different launches differ
        // in time.
        now = now.AddHours(1);
        world.Clock.Trusted = () => now;
        // Settings lie in the folder of the device, the cloud is the same for all. Both are set
        // before the save is loaded. Level and account come after Init, which would otherwise put
        // the loaded values over them.
        world.Set(new SettingsStore(Path.Combine(folder, "settings.json")));
        world.Set<ICloudStore>(new CloudFolder(cloud));
        FirebaseInit.Instance.InitFirebaseManually();
        DataManager.Init(folder);
        if (level > 0)
            (Save.playerData.level, Save.playerData.socialId) = (level, Account);
    }

    private void Upload()
    {
        bool isCopied = false;
        World.Current.Routines.Start(ApplicationManager.UploadToFirebaseStorage(() => isCopied = true));
        world.RunUntil(() => isCopied);
        // Closes what the upload has opened, so that a later wait for a popup does not end at an
        // old one. The forced save then keeps what the upload has noted about its copy, for the
        // next start of this device.
        PopupManager.Instance.CloseAll();
        DataManager.Save(saveInBackground: false, forceSave: true);
    }

    private DataManager Newer()
    {
        // A list, because null is a proper answer and means that there is nothing newer. Waiting
        // for a value that is not null would then never end.
        var answers = new List<DataManager>();
        ApplicationManager.FindNewerCopy(answers.Add);
        world.RunUntil(() => answers.Count > 0);
        return answers[0];
    }

    private void Press(string button)
    {
        world.RunUntil(() => PopupManager.Instance.HasActivePopup);
        var hand = new Hand(world);
        // Gives the popup 0.6 seconds before the click. The button is a path below the object of
        // the popup that is found first.
        hand.Wait(0.6f);
        hand.Click(World.Current.Root.GetInChildren<IPopupController>().Object.Find(button));
    }

    /// <summary>Takes what it gets and never says a word.</summary>
    private sealed class SilentStore : ICloudStore
    {
        /// <summary>
        /// Nobody keeps the source, so the task can never end. Whoever waits for it needs a time
        /// limit of its own.
        /// </summary>
        public Task<byte[]> Read(string path, string state = null) => new TaskCompletionSource<byte[]>().Task;

        public Task Write(string path, byte[] content) => new TaskCompletionSource().Task;

        public Task Delete(string path) => new TaskCompletionSource().Task;
    }
}
