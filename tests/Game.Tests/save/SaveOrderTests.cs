using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>A step is on disk whole or not at all, whenever the program is cut off, and whichever files hold it.</summary>
public sealed class SaveOrderTests : IDisposable
{
    private readonly string folder = TestFolder.New();
    private World world = new(1);

    private string Main => Path.Combine(folder, DataManager.fileName);

    private string Wrecks => Path.Combine(folder, "urst", "ShipDungeonV3Data.dat");

    private static (int Diamonds, int Dives) Owned
    {
        get => (DataManager.Instance.playerData.diamond, ShipDungeonV2Storage.Instance.Data.todayAttempt);
        set => (DataManager.Instance.playerData.Diamond, ShipDungeonV2Storage.Instance.Data.todayAttempt) = value;
    }

    public void Dispose() => world.Dispose();

    /// <summary>As in the window, where workers write.</summary>
    [Fact]
    public void ThePlayersFileIsTheLastOne()
    {
        world.Get<BackgroundWork>().HasWorkers = true;
        DataManager.Init(folder);
        Owned = (0, 3);
        DataManager.Save(saveInBackground: false, forceSave: true);
        int early = 0;
        for (int round = 1; round <= 100; round++)
        {
            Owned = (round, 100 + round);
            DataManager.Save(saveInBackground: true, forceSave: true);
            DateTime mainBefore = File.GetLastWriteTimeUtc(Main), wrecksBefore = File.GetLastWriteTimeUtc(Wrecks);
            world.Frame();
            while (!File.Exists(Main) || File.GetLastWriteTimeUtc(Main) == mainBefore)
            {
            }
            early += File.Exists(Wrecks) && File.GetLastWriteTimeUtc(Wrecks) != wrecksBefore ? 0 : 1;
            DataManager.WaitForWriting();
        }
        Assert.Equal(0, early);
    }

    /// <summary>The small file can be written and the player's can't: on a full disk, or because the program ends between the two.</summary>
    [Fact]
    public void WhoIsCutOffBetweenTwoFilesHasBothAsTheyWere()
    {
        DataManager.Init(folder);
        Owned = (10, 3);
        DataManager.Save(saveInBackground: false, forceSave: true);
        for (int kill = 0; kill < 3; kill++)
        {
            Directory.CreateDirectory(Main + ".new");
            for (int attempt = 1; attempt <= 3; attempt++)
            {
                Owned = (10 + attempt, 3 - attempt);
                DataManager.Save(saveInBackground: false, forceSave: true);
            }
            StartAgain();
            Assert.Equal((10, 3), Owned);
        }
        Directory.Delete(Main + ".new");
        Owned = (20, 1);
        DataManager.Save(saveInBackground: false, forceSave: true);
        StartAgain();
        Assert.Equal((20, 1), Owned);
    }

    [Fact]
    public void FilesThatWereTakenAwayComeBackThoughNothingHasChanged()
    {
        DataManager.Init(folder);
        Owned = (10, 2);
        DataManager.Save(saveInBackground: false, forceSave: true);
        Directory.Delete(folder, recursive: true);
        DataManager.Save(saveInBackground: false, forceSave: true);
        StartAgain();
        Assert.Equal((10, 2), Owned);
    }

    /// <summary>Some things that a step does ask for a save on the way.</summary>
    [Fact]
    public void NothingIsWrittenBeforeAStepIsOver()
    {
        var witness = new Witness();
        world.Set<ISaveWitness>(witness);
        DataManager.Init(folder);
        for (int part = 1; part <= 3; part++)
        {
            Owned = (part, part);
            DataManager.Save(saveInBackground: true, forceSave: true);
        }
        Assert.Equal(0, witness.Saves);
        world.Frames(90);
        Assert.Equal(1, witness.Saves);
        StartAgain();
        Assert.Equal((3, 3), Owned);
    }

    /// <summary>Whatever else happens in that second, the next start finds yesterday or all of today.</summary>
    [Fact]
    public void ANewDayIsInOneSave()
    {
        var now = new DateTime(2026, 3, 10, 16, 0, 0);
        Start();
        new SceneObject("Player").Add(new SamplePlayer { map = 60 });
        DataManager.Instance.playerData.vipData.vipLevel = 4;
        Assert.True(FreeOffers.WheelRoll.Use());
        DataManager.Save(saveInBackground: false, forceSave: true);
        now = now.AddDays(1);
        Start();
        var witness = new Witness();
        world.Set<ISaveWitness>(witness);
        ApplicationManager.SetServerDate(now);
        for (int frame = 0; witness.Saves == 0; frame++)
        {
            Assert.True(frame < 90);
            world.Frame();
        }
        Start();
        ApplicationManager.SetServerDate(now);
        Assert.True(FreeOffers.WheelRoll.IsOpen);
        Assert.Single(DataManager.Instance.mailBoxData.listMails, mail => mail.kind == MailDetail.MailType.VipDaily);

        void Start()
        {
            world.Dispose();
            world = new(1);
            world.Clock.Trusted = () => now;
            DataManager.Init(folder);
            ApplicationManager.SetServerDate(now.Date < DataManager.Instance.lastLogedInDate ? now : DataManager.Instance.lastLogedInDate);
        }
    }

    private void StartAgain()
    {
        world.Dispose();
        world = new(1);
        DataManager.Init(folder);
    }

    private sealed class Witness : ISaveWitness
    {
        public int Saves { get; private set; }

        public void OnSaved(string folder) => Saves++;
    }
}
