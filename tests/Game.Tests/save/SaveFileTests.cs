using System.IO.Compression;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class SaveFileTests : IDisposable
{
    private readonly string folder = TestFolder.New();
    private World world = new(1);

    private string Main => Path.Combine(folder, "PlayerInfo3.dat");

    private string Backup => Path.Combine(folder, "PlayerInfo3.bak");

    public void Dispose() => world.Dispose();

    [Fact]
    public void ANewPlayerIsWrittenAndComesBackEqual()
    {
        DataManager.Init(folder);
        DataManager.Instance.playerData.PlayerName = "Ash";
        SaveNow();
        string written = DataManager.GenerateDataJsonString();
        StartAgain();
        Assert.Equal("Ash", DataManager.Instance.playerData.name);
        Assert.Equal(written, DataManager.GenerateDataJsonString());
        Assert.Equal(DataManager.LATEST_VERSION_CODE, DataManager.Instance.saveVersionCode);
    }

    /// <summary>What the disk can look like when the program is killed while it writes the save with 3 gold, after one with 2 and one with 1.</summary>
    [Theory]
    [InlineData("the new file was begun", 2)]
    [InlineData("the new file is complete", 2)]
    [InlineData("the former save has become the backup", 2)]
    [InlineData("the new save is in its place", 3)]
    public void AKillWhileWritingLosesAtMostThatSave(string moment, int expected)
    {
        byte[] latest = Pack(3);
        File.WriteAllBytes(Main, Pack(2));
        File.WriteAllBytes(Backup, Pack(1));
        File.WriteAllBytes(Main + ".new", moment == "the new file was begun" ? latest[..(latest.Length / 2)] : latest);
        if (moment is "the former save has become the backup" or "the new save is in its place")
            File.Move(Main, Backup, overwrite: true);
        if (moment == "the new save is in its place")
            File.Move(Main + ".new", Main);
        DataManager.Init(folder);
        Assert.Equal(expected, DataManager.Instance.playerData.gold);
        SaveWithGold(4);
        Assert.Equal(4, GoldAfterStart());
    }

    /// <summary>For longer than anybody waits at a start. The file is whole, and newer than its backup.</summary>
    [Theory]
    [InlineData("PlayerInfo3.dat")]
    [InlineData("urst/ShipPatrolDataV3.dat")]
    public void ASaveThatAnotherProgramHoldsIsWaitedFor(string held)
    {
        DataManager.Init(folder);
        SaveWithGold(1);
        ShipPatrolStorage.Instance.Data.level = 3;
        SaveWithGold(2);
        world.Dispose();
        world = new(1);
        using (new FileStream(Path.Combine(folder, held), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.True(Assert.Throws<UnreadableSaveException>(() => DataManager.Init(folder)).IsHeld);
        world.Log.ClearErrors();
        DataManager.Init(folder);
        Assert.Equal((2, 3, 0), (DataManager.Instance.playerData.gold, ShipPatrolStorage.Instance.Data.level, Directory.GetFiles(folder, "*.damaged-*", SearchOption.AllDirectories).Length));
    }

    /// <summary>A backup reads it while the game ends: nothing comes after this save.</summary>
    [Fact]
    public void TheLastSaveIsWaitedForLonger()
    {
        DataManager.Init(folder);
        SaveWithGold(1);
        DataManager.Instance.playerData.Gold = 2;
        var backup = new FileStream(Main + ".new", FileMode.Create, FileAccess.Write, FileShare.None);
        var end = new Thread(() =>
        {
            Thread.Sleep(1500);
            backup.Dispose();
        });
        end.Start();
        world.Notify(AppNotice.Quitting);
        end.Join();
        Assert.Equal(2, GoldAfterStart());
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("empty")]
    [InlineData("scrambled")]
    [InlineData("not a save")]
    [InlineData("nothing in it")]
    [InlineData("another file")]
    public void ADamagedFileIsKeptAsideAndTheBackupServes(string damage)
    {
        DataManager.Init(folder);
        SaveWithGold(1);
        SaveWithGold(2);
        byte[] content = File.ReadAllBytes(Main);
        byte[] damaged = damage switch
        {
            "cut" => content[..(content.Length * 3 / 4)],
            "empty" => [],
            "scrambled" => [.. content.Select((value, i) => i % 100 == 50 ? (byte)~value : value)],
            "nothing in it" => Pack("{}"),
            "another file" => File.ReadAllBytes(CountAdjustStorage.Instance.Files.First()),
            _ => Pack("[1, 2]"),
        };
        File.WriteAllBytes(Main, damaged);
        StartAgain();
        Assert.Equal(1, DataManager.Instance.playerData.gold);
        Assert.NotEmpty(world.Log.Errors);
        SaveWithGold(5);
        Assert.Equal(damaged, File.ReadAllBytes(Assert.Single(Directory.GetFiles(folder, "*.damaged-*"))));
        Assert.Equal(5, GoldAfterStart());
    }

    [Fact]
    public void WithoutAnyReadableFileNothingIsOverwritten()
    {
        File.WriteAllText(Main, "damaged");
        File.WriteAllText(Backup, "damaged too");
        Assert.Throws<UnreadableSaveException>(() => DataManager.Init(folder));
        Assert.False(DataManager.isInited);
        Assert.Throws<UnreadableSaveException>(() => DataManager.Init(folder));
        DataManager.ResetToDefault();
        SaveNow();
        Assert.Equal(["damaged", "damaged too"], Directory.GetFiles(folder, "*.damaged-*").Select(File.ReadAllText).Order());
        Assert.Equal(0, GoldAfterStart());
    }

    /// <summary>The rest of the game goes on. Nobody misses the counts for reports.</summary>
    [Theory]
    [InlineData("ShipDungeonV3Data", true)]
    [InlineData("CountAdjustEventData3", false)]
    public void APartThatNoFileHoldsAnyMoreBeginsAnewAndThePlayerIsTold(string part, bool isTold)
    {
        DataManager.Init(folder);
        SaveWithGold(1);
        foreach (string end in (string[])["dat", "bak"])
            File.WriteAllText(Path.Combine(folder, "urst", $"{part}.{end}"), "damaged");
        StartAgain();
        Assert.Equal(1, DataManager.Instance.playerData.gold);
        Assert.Equal(isTold, Message() != null);
        SaveWithGold(2);
        Assert.Equal(2, Directory.GetFiles(Path.Combine(folder, "urst"), $"{part}.*damaged-*").Length);
    }

    [Fact]
    public void AFailedWriteLeavesTheFormerSaveAndIsTriedAgain()
    {
        DataManager.Init(folder);
        SaveWithGold(1);
        byte[] former = File.ReadAllBytes(Main);
        // Nothing can be written to a file that is a folder.
        Directory.CreateDirectory(Main + ".new");
        DataManager.Instance.playerData.Gold = 2;
        DataManager.Save(true, true);
        world.RunUntil(() => DataManager.unsavedChanges && world.Log.Errors.Count > 0);
        Assert.Equal(former, File.ReadAllBytes(Main));
        Directory.Delete(Main + ".new");
        world.RunUntil(() => !DataManager.unsavedChanges);
        Assert.Equal(2, GoldAfterStart());
    }

    [Fact]
    public void AFullDiskIsReportedAndLosesNothing()
    {
        if (!File.Exists("/dev/full"))
            return;
        DataManager.Init(folder);
        SaveWithGold(1);
        File.CreateSymbolicLink(Main + ".new", "/dev/full");
        SaveWithGold(2);
        Assert.True(DataManager.unsavedChanges);
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<PopupMessageController>());
        Assert.Equal(1, GoldAfterStart());
    }

    [Fact]
    public void AFullDiskIsToldOnceAndTheSaveComesWhenThereIsRoom()
    {
        if (!File.Exists("/dev/full"))
            return;
        DataManager.Init(folder);
        File.CreateSymbolicLink(Main + ".new", "/dev/full");
        DataManager.Instance.playerData.Gold = 2;
        for (int i = 0; i < 25 * 60; i++)
        {
            // What a full disk holds of the new save is given back at once.
            if (!File.Exists(Main + ".new"))
                File.CreateSymbolicLink(Main + ".new", "/dev/full");
            world.Frame();
        }
        var messages = new List<PopupMessageController>();
        PopupManager.Instance.Object.GetAllInChildren(messages);
        Assert.Single(messages);
        Assert.InRange(world.Log.Errors.Count, 2, 6);
        File.Delete(Main + ".new");
        world.RunUntil(() => !DataManager.unsavedChanges);
        Assert.Equal(2, GoldAfterStart());
    }

    [Fact]
    public void AFolderThatTakesNothingIsToldInEverySceneUntilSomebodyConfirms()
    {
        DataManager.Init(folder);
        Directory.CreateDirectory(Main + ".new");
        SaveWithGold(2);
        Assert.Null(Message());
        SaveWithGold(2);
        var texts = new List<Text>();
        Message().Object.GetAllInChildren(texts);
        Assert.Contains(texts, text => text.Content.Contains(folder));
        PopupManager.Instance.UnActiveAllPopups();
        world.Frames(2);
        Message().OnButtonSubmitClicked();
        world.Frames(60 * 10);
        Assert.Null(Message());
    }

    [Fact]
    public void StoragesAreWrittenWithEverySave()
    {
        DataManager.Init(folder);
        ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex = 4;
        DataManager.Save(true, true);
        world.Frame();
        // No notice of an end: the program was killed.
        world = new(1);
        DataManager.Init(folder);
        Assert.Equal(4, ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex);
    }

    [Fact]
    public void ANewerVersionFindsEverythingAgain()
    {
        var save = new DataManager { saveVersionCode = DataManager.LATEST_VERSION_CODE + 2 };
        save.playerData.gold = 5;
        var json = System.Text.Json.Nodes.JsonNode.Parse(SaveFormat.Write(save));
        json["newSection"] = System.Text.Json.Nodes.JsonNode.Parse("""{ "stars": [3] }""");
        json["_playerData"]["newPurse"] = 7;
        json["_petData"] = System.Text.Json.Nodes.JsonNode.Parse("""{ "listPetDetail": [{ "petType": 99999, "id": "1" }, { "petType": 3, "id": "2" }] }""");
        byte[] written = SaveFile.Pack(System.Text.Encoding.UTF8.GetBytes(json.ToJsonString()));
        File.WriteAllBytes(Main, written);
        DataManager.Init(folder);
        Assert.Single(DataManager.Instance.petData.listPetDetail);
        Assert.NotNull(Message());
        SaveWithGold(6);
        json = System.Text.Json.Nodes.JsonNode.Parse(SaveFile.Unpack(File.ReadAllBytes(Main)));
        Assert.Equal("3 7 6 9", $"{json["newSection"]["stars"][0]} {json["_playerData"]["newPurse"]} {json["_playerData"]["gold"]} {json["saveVersionCode"]}");
        Assert.Contains("99999", json["_petData"].ToJsonString());
        Assert.Equal(written, File.ReadAllBytes(Main + ".version-9"));
    }

    [Fact]
    public void ASaveOfANewerVersionThatCannotBeCopiedIsPlayedAllTheSame()
    {
        File.WriteAllBytes(Main, SaveFile.Pack(SaveFormat.Write(new DataManager { saveVersionCode = DataManager.LATEST_VERSION_CODE + 2, playerData = new() { gold = 5 } })));
        Directory.CreateDirectory(Path.Combine(folder, "urst"));
        File.WriteAllBytes(Path.Combine(folder, "urst", $"{ShipPatrolStorage.Instance.FileName3}.dat"), Pack("""{ "shipPatrolItem": [{ "quantity": 4 }] }"""));
        // Here nothing can be written.
        Directory.CreateDirectory(Main + ".version-9.new");
        DataManager.Init(folder);
        Assert.Equal((5, 4), (DataManager.Instance.playerData.gold, Assert.Single(ShipPatrolStorage.Instance.Data.shipPatrolItem).quantity));
        Assert.Contains("cannot be copied", Assert.Single(world.Log.Errors));
        Assert.False(File.Exists(Main + ".version-9"));
    }

    [Fact]
    public void WhoseSaveCannotBeReadCanBeginAnew()
    {
        File.WriteAllText(Main, "damaged");
        Assert.Throws<UnreadableSaveException>(() => DataManager.Init(folder));
        DataManager.Init(folder, beginAnew: true);
        Assert.True(DataManager.isInited);
        world.Frame();
        Assert.Equal("damaged", File.ReadAllText(Assert.Single(Directory.GetFiles(folder, "*.damaged-*"))));
        Assert.Equal(0, GoldAfterStart());
    }

    [Fact]
    public void AnOddSectionComesFromTheSaveBefore()
    {
        DataManager.Init(folder);
        SaveWithGold(1);
        SaveWithGold(2);
        var json = System.Text.Json.Nodes.JsonNode.Parse(SaveFile.Unpack(File.ReadAllBytes(Main)));
        json["musicVolume"] = 0.25;
        json["_playerData"]["gold"] = "many";
        File.WriteAllBytes(Main, SaveFile.Pack(System.Text.Encoding.UTF8.GetBytes(json.ToJsonString())));
        Assert.Equal(1, GoldAfterStart());
        Assert.Equal(0.25f, DataManager.Instance.musicVolume);
        Assert.Contains("_playerData", Assert.Single(world.Log.Errors));
        SaveWithGold(3);
        Assert.Single(Directory.GetFiles(folder, "*.damaged-*"));
    }

    [Fact]
    public void ChangesDuringAWriteBelongToTheNextOne()
    {
        DataManager.Init(folder);
        DataManager.Instance.playerData.Gold = 1;
        DataManager.Save(true, true);
        DataManager.Instance.playerData.Gold = 2;
        ApplicationManager.enableSave = true;
        world.RunUntil(() => !DataManager.unsavedChanges);
        world.Dispose();
        Assert.Equal(2, GoldAfterStart());
    }

    [Fact]
    public void SavesThatComeTooSoonWaitEvenWhileTheGameIsPaused()
    {
        DataManager.Init(folder);
        SaveWithGold(1);
        world.Clock.Scale = 0;
        DataManager.Instance.playerData.Gold = 2;
        DataManager.Save(true, false);
        Assert.True(DataManager.unsavedChanges);
        world.Frames(50);
        Assert.True(DataManager.unsavedChanges);
        world.Frames(15);
        Assert.False(DataManager.unsavedChanges);
    }

    [Fact]
    public void NothingIsWrittenWhileSavingIsSuspendedOrBeforeTheStart()
    {
        DataManager.Instance = new();
        SaveNow();
        DataManager.Instance = null;
        DataManager.SuspendSaving(this);
        DataManager.Init(folder);
        SaveNow();
        Assert.Empty(Directory.GetFiles(folder));
        DataManager.SuspendSaving(world);
        DataManager.ResumeSaving(this);
        world.Frames(90);
        Assert.Empty(Directory.GetFiles(folder));
        DataManager.ResumeSaving(world);
        world.Frame();
        world.RunUntil(() => File.Exists(Main));
    }

    /// <summary>The one that stands open.</summary>
    private static PopupMessageController Message() => PopupManager.Instance.Object.GetInChildren<PopupMessageController>();

    private static void SaveNow() => DataManager.Save(saveInBackground: false, forceSave: true);

    private static byte[] Pack(int gold)
    {
        var save = new DataManager { playerData = new() { gold = gold } };
        return Pack(System.Text.Encoding.UTF8.GetString(SaveFormat.Write(save)));
    }

    private static byte[] Pack(string text)
    {
        using var packed = new MemoryStream();
        using (var packing = new GZipStream(packed, CompressionMode.Compress))
            packing.Write(System.Text.Encoding.UTF8.GetBytes(text));
        return packed.ToArray();
    }

    private static void SaveWithGold(int gold)
    {
        DataManager.Instance.playerData.Gold = gold;
        SaveNow();
    }

    private int GoldAfterStart()
    {
        StartAgain();
        return DataManager.Instance.playerData.gold;
    }

    private void StartAgain()
    {
        world.Dispose();
        world = new(1);
        DataManager.Init(folder);
    }
}
