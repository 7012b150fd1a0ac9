using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class UserStorageTests : IDisposable
{
    private readonly string folder = TestFolder.New();
    private World world = new(1);

    private string Dungeon => Path.Combine(folder, "urst", "ShipDungeonV3Data.dat");

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(AppNotice.Paused)]
    [InlineData(AppNotice.FocusLost)]
    [InlineData(AppNotice.Quitting)]
    public void LeavingKeepsTheLastPurchaseWhoeverForgotToSave(AppNotice notice)
    {
        DataManager.Init(folder);
        world.Clock.Scale = 0;
        DataManager.Instance.playerData.Diamond = 321;
        ShipDungeonV2Storage.Instance.Data.hasOpened = true;
        world.Notify(notice);
        StartAgain();
        Assert.Equal((321, true), (DataManager.Instance.playerData.diamond, ShipDungeonV2Storage.Instance.Data.hasOpened));
    }

    /// <summary>Partners are told of some milestones once a device.</summary>
    [Fact]
    public void WhoBeginsAnewHasSeenAdvertsBefore()
    {
        var storage = CountAdjustStorage.Instance;
        (storage.Data.countAdComplete, storage.Data.countAdClick) = (9, 9);
        storage.ResetData();
        Assert.Equal((0, 9), (storage.Data.countAdComplete, storage.Data.countAdClick));
    }

    [Fact]
    public void ADamagedStorageFallsBackToTheFileBefore()
    {
        DataManager.Init(folder);
        SaveOpened(1);
        SaveOpened(2);
        File.WriteAllText(Dungeon, "damaged");
        StartAgain();
        Assert.Equal(1, ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex);
        File.WriteAllText(Dungeon, "damaged");
        File.WriteAllText(Path.ChangeExtension(Dungeon, ".bak"), "damaged");
        StartAgain();
        Assert.Equal(0, ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex);
        Assert.NotEmpty(world.Log.Errors);
        SaveOpened(3);
        StartAgain();
        Assert.Equal(3, ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex);
        Assert.Equal(2, Directory.GetFiles(Path.Combine(folder, "urst"), "*.damaged-*").Length);
    }

    /// <summary>Only the player's own file comes along: the dives are those of the game that was in the folder.</summary>
    [Fact]
    public void ASaveThatIsCopiedAloneBeginsItsDivesAnew()
    {
        DataManager.Init(folder);
        SaveOpened(2);
        string save = Path.Combine(folder, DataManager.fileName), own = Path.Combine(TestFolder.New(), "own.dat");
        File.Copy(save, own);
        DataManager.ResetToDefault();
        SaveOpened(1);
        StartAgain();
        Assert.Equal(1, ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex);
        world.Dispose();
        File.Copy(own, save, overwrite: true);
        StartAgain();
        Assert.Equal(0, ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex);
    }

    [Fact]
    public void TheCloudAnswersOnceForAllStorages()
    {
        var store = new Cloud();
        world.Set<ICloudStore>(store);
        DataManager.Init(folder);
        var answers = new List<bool>();
        StorageHelper.Instance.UploadDataToCloud(answers.Add);
        DataManager.Instance.playerData.socialId = "../ash";
        ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex = 4;
        StorageHelper.Instance.UploadDataToCloud(answers.Add);
        ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex = 0;
        StorageHelper.Instance.DownloadDataFromCloud("nobody", answers.Add);
        Assert.Equal(0, ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex);
        StorageHelper.Instance.DownloadDataFromCloud("../ash", answers.Add);
        Assert.Equal(4, ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex);
        store.IsOut = true;
        StorageHelper.Instance.DownloadDataFromCloud("nobody", answers.Add);
        StorageHelper.Instance.UploadDataToCloud(answers.Add);
        Assert.Equal([false, true, true, true, false, false], answers);
    }

    [Theory]
    [InlineData("SaveData/../../../etc/passwd")]
    [InlineData("SaveData/..\\..\\x")]
    [InlineData("/SaveData//C:/x")]
    public async Task NoAccountLeadsOutOfTheCloudFolder(string path)
    {
        var cloud = new CloudFolder(Path.Combine(folder, "cloud"));
        Assert.Null(await cloud.Read(path));
        await cloud.Write(path, [1, 2]);
        Assert.Equal([1, 2], await cloud.Read(path));
        Assert.Single(Directory.GetFiles(Path.Combine(folder, "cloud"), "*", SearchOption.AllDirectories));
        Assert.Single(Directory.GetFileSystemEntries(folder));
    }

    private static void SaveOpened(int dungeon)
    {
        ShipDungeonV2Storage.Instance.Data.lastDungeonPlayedIndex = dungeon;
        DataManager.Save(saveInBackground: false, forceSave: true);
    }

    private void StartAgain()
    {
        world.Dispose();
        world = new(1);
        DataManager.Init(folder);
    }

    private sealed class Cloud : ICloudStore
    {
        private readonly Dictionary<string, byte[]> files = [];

        public bool IsOut { get; set; }

        public Task<byte[]> Read(string path, string state = null) => IsOut ? Task.FromException<byte[]>(new IOException("out")) : Task.FromResult(files.GetValueOrDefault(path));

        public Task Delete(string path) => Task.FromResult(files.Remove(path));

        public Task Write(string path, byte[] content)
        {
            files[path] = content;
            return IsOut ? Task.FromException(new IOException("out")) : Task.CompletedTask;
        }
    }
}
