using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class AccountTests : IDisposable
{
    private readonly World world = new(1);
    private readonly string folder = TestFolder.New();

    public AccountTests()
    {
        world.Set(new SettingsStore(Path.Combine(folder, "settings.json")));
        world.Set<ICloudStore>(new CloudFolder(Path.Combine(folder, "cloud")));
        FirebaseInit.Instance.InitFirebaseManually();
        DataManager.Init(folder);
        (DataManager.Instance.playerData.level, DataManager.Instance.playerData.socialId) = (9, "account-maro");
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(true, 1, 0)]
    [InlineData(false, 9, 4)]
    public void AnAccountIsForgottenEverywhereOrNotAtAll(bool isCloudThere, int level, int copies)
    {
        bool isCopied = false;
        World.Current.Routines.Start(ApplicationManager.UploadToFirebaseStorage(() => isCopied = true));
        world.RunUntil(() => isCopied);
        File.WriteAllText(Path.Combine(folder, "PlayerInfo3.dat.other-20260310"), "a former game");
        if (!isCloudThere)
            world.Set<ICloudStore>(new Unreachable());
        bool? isGone = null;
        WebserviceHelper.Instance.DeleteAccount((isSuccess, _, _) => isGone = isSuccess);
        world.RunUntil(() => isGone != null);
        Assert.Equal((isCloudThere, level), (isGone, DataManager.Instance.playerData.level));
        Assert.Equal(!isCloudThere, File.Exists(Path.Combine(folder, "PlayerInfo3.dat.other-20260310")));
        Assert.Equal(copies, Directory.GetFiles(Path.Combine(folder, "cloud"), "*", SearchOption.AllDirectories).Length);
    }

    [Fact]
    public void TheLeagueKeepsTheBestSquadUntilItIsPosted()
    {
        using var server = new LoopbackServer();
        var save = DataManager.Instance;
        world.Get<SettingsStore>().Set(WebserviceHelper.AddressKey, server.Address);
        world.Get<SettingsStore>().Set(WebserviceHelper.SaltKey, "salt5");
        GameSetting.gamePlayMode = GamePlayMode.Endless;
        save.leaderboardDataV2.InitValueOfflineIfNeeded();
        server.Answer = _ => LoopbackServer.Page("""{"s":500}""");
        Post(500);
        Assert.Equal(500, save.cachedBestTeam.score);
        server.Answer = _ => LoopbackServer.Page("""{"s":200}""");
        Post(300);
        world.RunUntil(() => save.cachedBestTeam == null);
        Assert.All(server.Requests, request => Assert.Contains("&score=500&", request.Body));

        void Post(float score)
        {
            int before = server.Requests.Count;
            WebserviceHelper.Instance.PostScore(new() { score = score }, null);
            world.RunUntil(() => server.Requests.Count > before);
        }
    }

    private sealed class Unreachable : ICloudStore
    {
        public Task<byte[]> Read(string path) => Task.FromException<byte[]>(new IOException("out"));

        public Task Write(string path, byte[] content) => Task.FromException(new IOException("out"));

        public Task Delete(string path) => Task.FromException(new IOException("out"));
    }
}
