using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class ServiceTests : IDisposable
{
    private const string Token = "s3cret", Device = "dev 1&score=9";

    private readonly World world = new(1);
    private readonly LoopbackServer server = new();
    private readonly List<string> log = [];
    private readonly List<(bool IsSuccess, int? Code, WSLeagueLeaderboardV2Response Reply)> answers = [];

    public ServiceTests()
    {
        world.Log.Written = (_, line) => log.Add(line);
        world.Set(new SettingsStore(Path.Combine(TestFolder.New(), "settings.json")));
        world.Get<SettingsStore>().Set(WebserviceHelper.AddressKey, server.Address + "/");
        DataManager.Instance = new DataManager();
    }

    private static WebserviceHelper Service => WebserviceHelper.Instance;

    public void Dispose()
    {
        // Whatever happened, no token and no id of a player stands in the log.
        Assert.DoesNotContain(log, line => line.Contains(Token) || line.Contains("dev 1") || line.Contains(Uri.EscapeDataString(Device)));
        world.Dispose();
        server.Dispose();
    }

    [Theory]
    [InlineData("""{"s":200,"data":{"leagueId":"7","timeLeft":"60","new":1}}""", true, null, "7")]
    [InlineData("""{"s":"200","code":"3000"}""", true, 3000, "")]
    [InlineData("""{"s":500,"data":null}""", false, null, "")]
    [InlineData("""{"s":500,"code":8001,"timeLeft":-1}""", false, 8001, "")]
    [InlineData("""{"s":200,"data":[1]}""", false, 9002, null)]
    [InlineData("""{"data":{"leagueId":"7"}}""", false, 9002, "")]
    [InlineData("""{"s":200,"data":{"leagueId":""", false, 9002, "")]
    [InlineData("<html>Not found</html>", false, 9002, "")]
    [InlineData("", false, 9002, "")]
    [InlineData(null, false, 9001, "")]
    public void EveryAnswerIsAnAnswer(string text, bool isSuccess, int? code, string leagueId)
    {
        server.Answer = _ => text == null ? null : LoopbackServer.Page(text, text.StartsWith('<') ? "404 Not Found" : "200 OK");
        Assert.Equal((isSuccess, code, leagueId), Told(Ask()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverAsksASilentServiceIsTold(bool isThere)
    {
        server.IsSilent = true;
        if (!isThere)
            server.Dispose();
        world.Get<HttpServiceTransport>().SetTimeOuts(TimeSpan.FromSeconds(30), TimeSpan.FromMilliseconds(200));
        Assert.Equal((false, 9001, ""), Told(Ask()));
    }

    [Fact]
    public async Task ThisDeviceAnswersAsAServiceFarAway()
    {
        var here = new World(1);
        here.Set(new SettingsStore(Path.Combine(TestFolder.New(), "settings.json")));
        here.Clock.Trusted = () => new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);
        DataManager.Instance = new DataManager();
        var local = Ask(here);
        string text = await here.Get<LocalService>().Send(new($"{LocalService.Address}/api/league", [], null), default);
        here.Dispose();
        server.Answer = _ => LoopbackServer.Page(text);
        world.Frame();
        var remote = Ask();
        Assert.Equal(GameJson.Write(local.Reply), GameJson.Write(remote.Reply));
        Assert.Equal((true, "260", 5 * 86400 + 16 * 3600), (local.IsSuccess, local.Reply.leagueId, local.Reply.timeLeft));
    }

    [Fact]
    public void RequestsCarryWhoAsksAndNothingElse()
    {
        (Service.accessToken, Service.qv, Service.server) = (Token, "tag", "");
        server.Answer = request => LoopbackServer.Page(request.Method == "GET" ? """{"s":200,"data":{"leaderboards":[{"score":null}]}}""" : """{"s":200}""");
        Ask();
        Service.accessToken = "";
        bool isDone = false;
        world.Get<SettingsStore>().Set(WebserviceHelper.SaltKey, "salt5");
        Service.UpdateSocialIdOffline(Device, "a+b", (isSuccess, _, _) => isDone = isSuccess);
        world.RunUntil(() => isDone);
        var (read, posted) = (server.Requests[0], server.Requests[1]);
        Assert.StartsWith("/api/league?device=dev%201%26score%3D9&socialId=me&score=100&v=1&t=6", read.Target);
        Assert.Equal((Token, "tag", "en", false), (read.Headers["accessToken"], read.Headers["qv"], read.Headers["hl"], read.Headers.ContainsKey("server")));
        Assert.Equal($"device=dev+1%26score%3D9&score=-1&checksum={WebserviceHelper.CalculateMD5Hash("salt5-1")}&socialId=a%2Bb&v={VersionInfoData.fullVersionCode}&accessToken=", posted.Body);
        Assert.Equal(("/api/game", false), (posted.Target, posted.Headers.ContainsKey("accessToken")));
    }

    [Fact]
    public void ANewTokenOfASocialAccountIsSentOn()
    {
        server.Answer = _ => LoopbackServer.Page("""{"s":200}""");
        bool isDone = false;
        Service.RefreshFBAccessToken(Token, (isSuccess, _, _) => isDone = isSuccess);
        world.RunUntil(() => isDone);
        Assert.Equal("/api/user/facebook", server.Requests[0].Target);
        Assert.Equal($"facebookAccesstoken={Token}", server.Requests[0].Body);
    }

    [Fact]
    public void WithoutTheSaltNoScoreLeaves()
    {
        int? code = null;
        Service.PostScoreOffline(1, new(), (_, error, _) => code = error.code);
        Assert.Equal(9001, code);
        Assert.Empty(server.Requests);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WithoutAnAnswerThePlayerDecides(bool triesAgain)
    {
        var hand = new Hand(world);
        Ask(enableRetry: true);
        Assert.Empty(answers);
        int before = server.Requests.Count;
        server.Answer = _ => LoopbackServer.Page("""{"s":200,"data":{"leagueId":"8"}}""");
        hand.Wait(0.5f);
        hand.Click(World.Current.Root.GetInChildren<PopupDialogController>().Object.Find(triesAgain ? "Panel/Buttons/Submit" : "Panel/Buttons/Cancel"));
        world.RunUntil(() => answers.Count > 0);
        Assert.Equal(triesAgain ? (true, null, "8") : (false, 9001, null), Told(Assert.Single(answers)));
        Assert.Equal(before + (triesAgain ? 1 : 0), server.Requests.Count);
    }

    [Fact]
    public void WhatEndsTheSessionLeadsToTheLogin()
    {
        Scenes.Register(Constant.SCENENAME_Login, objects => new SceneObject("Login", objects));
        server.Answer = _ => LoopbackServer.Page("""{"s":500,"code":1001}""");
        Service.GetWS<WSLeagueLeaderboardV2Response>(Service.serviceBaseURL, Take, handleDefaultError: true);
        world.RunUntil(() => PopupManager.Instance.HasActivePopup);
        var hand = new Hand(world);
        hand.Wait(0.5f);
        hand.Click(World.Current.Root.GetInChildren<PopupMessageController>().Object.Find("Panel/Buttons/Submit"));
        world.RunUntil(() => Scenes.Current == Constant.SCENENAME_Login);
        Assert.Empty(answers);
    }

    [Fact]
    public void NobodyHearsOfAnAbortedRequest()
    {
        server.IsSilent = true;
        var call = Service.GetWS<WSLeagueLeaderboardV2Response>(Service.serviceBaseURL, Take);
        world.RunUntil(() => server.Requests.Count > 0);
        call.Abort();
        server.IsSilent = false;
        Ask();
        Assert.Single(answers);
    }

    private static (bool, int?, string) Told((bool IsSuccess, int? Code, WSLeagueLeaderboardV2Response Reply) answer) => (answer.IsSuccess, answer.Code, answer.Reply?.leagueId);

    private void Take(bool isSuccess, WSError error, WSLeagueLeaderboardV2Response reply) => answers.Add((isSuccess, error?.code, reply));

    private (bool IsSuccess, int? Code, WSLeagueLeaderboardV2Response Reply) Ask(World asking = null, bool enableRetry = false)
    {
        asking ??= world;
        int before = answers.Count;
        if (enableRetry)
        {
            Service.GetWS<WSLeagueLeaderboardV2Response>(Service.serviceBaseURL, Take, enableRetry: true);
            asking.RunUntil(() => PopupManager.Instance.HasActivePopup);
            return default;
        }
        Service.LoadLeagueLeaderboardV2(99.6f, Device, "me", "1", Take);
        Assert.Equal(before, answers.Count);
        asking.RunUntil(() => answers.Count > before);
        return answers[^1];
    }
}
