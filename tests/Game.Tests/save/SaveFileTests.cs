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

    [Theory]
    [InlineData("cut")]
    [InlineData("empty")]
    [InlineData("scrambled")]
    [InlineData("not a save")]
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
            world.Frame();
            DataManager.WaitForWriting();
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
        DataManager.savingSuspended = true;
        DataManager.Init(folder);
        SaveNow();
        Assert.Empty(Directory.GetFiles(folder));
        DataManager.savingSuspended = false;
        world.Frame();
        world.RunUntil(() => File.Exists(Main));
    }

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
