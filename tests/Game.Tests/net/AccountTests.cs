/*
 * Checks what happens to a player's save when an account is deleted, merged, posted to the league
 * or replaced by the game a service holds. The constructor puts settings, cloud and save into one
 * new folder, with a level of 9 and a social id that show later whether the save was touched.
 * Calls to WebserviceHelper report through callbacks, so a test mostly starts one, runs the world
 * until the callback has set a local variable, and then looks at the save, the files and the
 * requests. A LoopbackServer plays the service, and Unreachable a cloud that fails.
 */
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
        // The upload has to be complete before the deletion starts, or there would be no copies in
        // the cloud whose removal could be counted.
        bool isCopied = false;
        World.Current.Routines.Start(ApplicationManager.UploadToFirebaseStorage(() => isCopied = true));
        world.RunUntil(() => isCopied);
        string[] formerGames = [Path.Combine(folder, "PlayerInfo3.dat.other-20260310"), Path.Combine(folder, "PlayerInfo3.bak.damaged-20260310")];
        foreach (string former in formerGames)
            File.WriteAllText(former, "a former game");
        // Swapped only after the upload, so the four files it wrote are still in the folder. A
        // failed deletion must leave them there, along with level 9 and both former games.
        if (!isCloudThere)
            world.Set<ICloudStore>(new Unreachable());
        // Null means no answer yet, which keeps a deletion that failed apart from one still under
        // way.
        bool? isGone = null;
        WebserviceHelper.Instance.DeleteAccount((isSuccess, _, _) => isGone = isSuccess);
        world.RunUntil(() => isGone != null);
        Assert.Equal((isCloudThere, level), (isGone, DataManager.Instance.playerData.level));
        Assert.All(formerGames, former => Assert.Equal(!isCloudThere, File.Exists(former)));
        Assert.Equal(copies, Directory.GetFiles(Path.Combine(folder, "cloud"), "*", SearchOption.AllDirectories).Length);
    }

    [Fact]
    public void AMergedAccountSignsInWithItsNetwork()
    {
        bool isMerged = false;
        WebserviceHelper.Instance.MergeFBAccount((isSuccess, _, _) => isMerged = isSuccess);
        // Checked without running the world, so the callback has to come during the call itself.
        Assert.Equal((true, 1), (isMerged, world.Get<SettingsStore>().GetInt(Constant.kLoginType)));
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
        // The page itself arrives with HTTP status 200; it is the "s" in its body that tells the
        // game the post was refused.
        server.Answer = _ => LoopbackServer.Page("""{"s":500}""");
        Post(500);
        Assert.Equal(500, save.cachedBestTeam.score);
        server.Answer = _ => LoopbackServer.Page("""{"s":200}""");
        Post(300);
        world.RunUntil(() => save.cachedBestTeam == null);
        // The second post had 300 points, yet the refused 500 must go out in its place until one
        // is accepted. The ampersands on both sides keep 5000 from matching.
        Assert.All(server.Requests, request => Assert.Contains("&score=500&", request.Body));

        server.Answer = _ => LoopbackServer.Page("""{"s":500}""");
        Post(400);
        // The refused 400 is still waiting here, and the end of the week has to drop it.
        save.leaderboardDataV2.EndWeek();
        Assert.Null(save.cachedBestTeam);

        void Post(float score)
        {
            // The server keeps its earlier requests, so a new one shows only as a higher count.
            // The wait ends when the request arrives, which can be before its answer is handled.
            int before = server.Requests.Count;
            WebserviceHelper.Instance.PostScore(new() { score = score }, BattleMode.Of(GamePlayMode.Endless).Promise, null);
            world.RunUntil(() => server.Requests.Count > before);
        }
    }

    /// <summary>
    /// Each rest completes the same game. The first is sound; the others spoil it with a list where
    /// an object belongs, a string of broken JSON, and a second playerData that is null. Those must
    /// leave level 9, map 0 and no mail.
    /// </summary>
    [Theory]
    [InlineData("\"missionData\":{}", 30, 31, 2)]
    [InlineData("\"missionData\":{},\"inventoryData\":[7]", 9, 0, 0)]
    [InlineData("\"petData\":{\"listPetDetailStr\":\"[{\"}", 9, 0, 0)]
    [InlineData("\"playerData\":null", 9, 0, 0)]
    public void TheGameOfAServiceComesWholeOrNotAtAll(string rest, int level, int map, int mails)
    {
        using var server = new LoopbackServer();
        world.Get<SettingsStore>().Set(WebserviceHelper.AddressKey, server.Address);
        var former = DataManager.Instance;
        DataManager.Save(saveInBackground: false, forceSave: true);
        string before = DataManager.GenerateDataJsonString();
        int ship = (int)IMountInfo.MountType.Pombrel_00;
        // Three braces mark an inserted value, so that single ones remain JSON. The text ends in a
        // comma because rest follows it.
        string game = $$$"""
            "accessToken":"t0ken","serverTime":"2026-03-10T12:00:00","stepByStepTutorialStage":3,"glimmerdex":[12],
            "playerData":{"level":30,"name":"Maro","gold":700,"_staminaInfo":{"stamina":4}},
            "mountData":{"listMountDetail":[{"mountType":{{{ship}}},"hasSummoned":true,"level":12,"levelEvolution":2}],"currentMountType":{{{ship}}} },
            "storyModeData":{"currentMap":31,"stars":[3,3,1],"highScore":[50]},
            "listMails":[{"id":"a","name":"One","kind":1,"timeLeft":60},{"id":"b","name":"Two","kind":3}],
            """;
        // The version request is answered with the address for the calls after it, which leads
        // them back to this server; any other request gets the game.
        server.Answer = request => LoopbackServer.Page(request.Target.StartsWith("/api/game/version", StringComparison.Ordinal)
            ? $"{{\"s\":200,\"data\":{{\"api\":\"{server.Address}/api\"}}}}"
            : $"{{\"s\":200,\"data\":{{{game}{rest}}}}}");
        bool isMerged = false;
        new ImportDataFromServerController(() => isMerged = true).LoginAndMerge();
        // A refused game never calls back but shows a popup, so waiting for the callback alone
        // would not end.
        world.RunUntil(() => isMerged || PopupManager.Instance.HasActivePopup);

        var save = DataManager.Instance;
        Assert.Equal((level == 30, level), (isMerged, save.playerData.level));
        Assert.Equal((map, "account-maro"), (save.storyModeData.currentMap, save.playerData.socialId));
        Assert.Equal(mails, save.mailBoxData.listMails.Count);
        Assert.DoesNotContain(server.Requests, request => request.Target.Contains("loginToken", StringComparison.Ordinal));
        if (isMerged)
        {
            Assert.Equal((12, 1, true), (save.mountData.currentMountDetail.level, save.storyModeData.stars[2], save.didFinishedTutorial));
            // The game that was replaced is set aside under another name, not lost.
            Assert.Single(Directory.GetFiles(folder, "*.other-*"));
        }
        else
        {
            // Neither the object nor its content may change, so a game merged halfway and then
            // given up would be noticed.
            Assert.Same(former, save);
            Assert.Equal(before, DataManager.GenerateDataJsonString());
        }
    }

    private sealed class Unreachable : ICloudStore
    {
        /// <summary>
        /// The error is in the returned task and not thrown by the call, so it surfaces where the
        /// task is awaited.
        /// </summary>
        public Task<byte[]> Read(string path, string state = null) => Task.FromException<byte[]>(new IOException("out"));

        public Task Write(string path, byte[] content) => Task.FromException(new IOException("out"));

        public Task Delete(string path) => Task.FromException(new IOException("out"));
    }
}
