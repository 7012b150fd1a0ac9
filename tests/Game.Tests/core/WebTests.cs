/*
 * Checks what the game takes from the web: configuration files, the player's country, the date,
 * and whether there is a connection. Site stands in for the network: it answers from Pages, stamps
 * its answers with Now, and can fail or hang on request. The constructor puts an HttpClient and a
 * DateClient over the same Site into the world, so both kinds of request share its counter. In the
 * tests about time, the world's Clock delegates play the device's clock and Site.Now plays the
 * web's. Tests that span several starts build a new World for each and share the settings or the
 * folder, which carry over what was stored.
 */
using System.Net;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class WebTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Site site = new();
    private readonly SettingsStore settings = new(Path.Combine(TestFolder.New(), "settings.json"));

    public WebTests()
    {
        world.Set(new HttpClient(site));
        world.Set(new DateClient(site));
        world.Set(settings);
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void ABucketsFilesAreTheValuesOfADeviceThatUsesIt()
    {
        // The bucket is used only with this switch on. Without it the same Fetch sends no request
        // at all, as a test below checks.
        settings.Set(CDNConfigManager.SwitchKey, 1);
        settings.Set(CDNConfigManager.ListingKey, "https://bucket.test/list");
        settings.Set(CDNConfigManager.FilesKey, "https://bucket.test/files/");
        // Three files are listed, but gone.json has no page and is answered with 404. The space in
        // the last name has to arrive encoded as %20.
        site.Pages["/list"] = """{ "kind": "objects", "items": [{ "name": "gone.json", "size": "12" }, { "name": "monster_hp_bar.json" }, { "name": "gold gravity" }] }""";
        site.Pages["/files/monster_hp_bar.json"] = "0";
        site.Pages["/files/gold%20gravity"] = "2";
        var told = new List<string>();
        // Asked runs inside the request, so it records the progress text as it stands while that
        // request is under way. The first one is for the listing and still has no text.
        site.Asked = () => told.Add(FirebaseInit.Instance.Source.Progress);
        Fetch();
        Assert.Equal(["", "Downloading https://bucket.test/files/gone.json (1/3)...", "Downloading https://bucket.test/files/monster_hp_bar.json (2/3)..."], told.Take(3));
        Assert.Equal("", FirebaseInit.Instance.Source.Progress);
        // The key is the file's name without .json. The missing file gives an empty value and one
        // logged error, and doesn't hold up the others.
        Assert.Equal(("0", "2", ""), (FirebaseInit.GetValueRemoteConfig("monster_hp_bar"), FirebaseInit.GetValueRemoteConfig("gold gravity"), FirebaseInit.GetValueRemoteConfig("gone")));
        Assert.Single(world.Log.Errors);
    }

    /// <summary>Each step is a start of the program. "-" has no network; a word changes the bucket, the address or the file on disk before it.</summary>
    [Theory]
    [InlineData("0 -", "0")]
    [InlineData("0 - - -", "0")]
    [InlineData("0 withdrawn", "1")]
    [InlineData("0 withdrawn -", "1")]
    [InlineData("0 unreadable", "0")]
    [InlineData("0 elsewhere", "1")]
    [InlineData("0 damaged", "1")]
    [InlineData("0 damaged 0 -", "0")]
    public void WhatOperatorsHaveSetHoldsWithoutANetwork(string starts, string value)
    {
        // The steps share this folder, so a start finds what an earlier one stored. Only the last
        // start's value is compared with the expected one.
        string folder = TestFolder.New(), found = "";
        settings.Set(CDNConfigManager.ListingKey, "https://bucket.test/list");
        settings.Set(CDNConfigManager.FilesKey, "https://bucket.test/files/");
        foreach (string step in starts.Split(' '))
        {
            // An empty listing is an answer, not a failure: the stored values go, and they stay
            // gone in a later start without a network.
            site.Pages["/list"] = step == "withdrawn" ? """{ "items": [] }""" : """{ "items": [{ "name": "monster_hp_bar.json" }, { "name": "vipLevelInfo.json" }] }""";
            // The file is still listed but answers 404, and then the value stored before is kept.
            site.Pages["/files/monster_hp_bar.json"] = step == "unreadable" ? null : "0";
            // Twelve levels from 0 to 11, so the last one needs 7 * 11 = 77 points, the number
            // looked for below.
            site.Pages["/files/vipLevelInfo.json"] = $"[{string.Join(", ", Enumerable.Range(0, 12).Select(static level => $"{{ \"vipPoint\": {7 * level} }}"))}]";
            // These steps get no answer at all, so what is on disk has to decide.
            site.Silent = step is "-" or "elsewhere" or "damaged" ? int.MaxValue : 0;
            // Stored values belong to the address they came from. After a change of address they
            // no longer count, and the built-in 1 is back.
            if (step == "elsewhere")
                settings.Set(CDNConfigManager.FilesKey, "https://other.test/files/");
            // A file that can't be read counts as none. The next start with a network stores a
            // whole one again, as the last case shows.
            if (step == "damaged")
                File.WriteAllText(Path.Combine(folder, "remote-values.json"), "{ half a");
            using var start = new World(1);
            start.Set(new DateClient(site));
            // The site serves several starts, so disposing one client must not dispose the site as
            // well.
            start.Set(new HttpClient(site, disposeHandler: false));
            start.Set(settings);
            // Read before the fetch, to know the built-in table's last level.
            int levels = GameInformation.instance.vipInfo.levels[^1].vipPoint;
            FirebaseInit.Instance.Source = new CDNConfigManager(folder);
            FirebaseInit.Instance.InitFirebaseManually();
            start.RunUntil(() => FirebaseInit.isRemoteConfigLoaded);
            found = FirebaseInit.GetValueRemoteConfig(FirebaseRemoteConfigKey.kMonsterHpBar);
            // Tables follow.
            Assert.Equal(found == "0" ? 77 : levels, GameInformation.instance.vipInfo.levels[^1].vipPoint);
        }
        Assert.Equal(value, found);
    }

    [Fact]
    public void WithoutTheSwitchNothingIsSent()
    {
        Fetch();
        Assert.Equal(0, site.Requests);
    }

    /// <summary>Null where the device's own region has to do.</summary>
    [Theory]
    [InlineData("""{ "ip": "192.0.2.1", "country": "PT" }""", "PT")]
    [InlineData("""{ "country": "" }""", null)]
    [InlineData("[]", null)]
    [InlineData(null, null)]
    public void TheCountryIsWhatTheServiceSays(string page, string country)
    {
        string region = "", told = "";
        TallyHiveController.Instance.GetCountryCode(code => region = code);
        // Without an address for the service, the device's two-letter region is given at once and
        // nothing is sent.
        Assert.Equal((0, 2), (site.Requests, region.Length));
        settings.Set(TallyHiveController.CountryKey, "https://where.test/");
        site.Pages["/"] = page;
        TallyHiveController.Instance.GetCountryCode(code => told += code);
        world.RunUntil(() => told != "");
        // An empty country, JSON of another shape and a missing page all lead back to the region.
        Assert.Equal(country ?? region, told);
        DataManager.ResetToDefault();
        TallyHiveController.Instance.LogStart();
        world.RunUntil(() => TallyHiveController.Instance.CachedCountryCode != null);
        Assert.Equal(country ?? region, TallyHiveController.Instance.CachedCountryCode);
    }

    /// <summary>
    /// Less than 120 seconds off counts as synced, in either direction. Two silent sites are passed
    /// over for a third, but after four nobody has answered, and even an exact clock isn't
    /// confirmed.
    /// </summary>
    [Theory]
    [InlineData(119, 0, true)]
    [InlineData(-119, 2, true)]
    [InlineData(120, 0, false)]
    [InlineData(0, 4, false)]
    public void TheDevicesClockIsComparedWithTheFirstSiteThatAnswers(int secondsOff, int silentSites, bool isSynced)
    {
        site.Now = new(2026, 3, 10, 12, 0, 0, TimeSpan.Zero);
        site.Silent = silentSites;
        // The device's clock gives local time, so the UTC value is converted first.
        world.Clock.Device = () => site.Now.UtcDateTime.AddSeconds(secondsOff).ToLocalTime();
        var answers = new List<bool>();
        DateTimeHelper.Instance.CheckTimeSynced(answers.Add);
        world.Frames(10);
        Assert.Equal([isSynced], answers);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void WhoAsksForTheWebsTimeLearnsWhetherThatIsIt(int silentSites)
    {
        site.Now = new(2026, 3, 10, 12, 0, 0, TimeSpan.Zero);
        site.Silent = silentSites;
        var device = new DateTime(2026, 3, 9, 8, 0, 0);
        // ToLocalTime takes a date without a kind as UTC, so the device's time in UTC is 8:00 on 9
        // March wherever the test runs.
        world.Clock.Device = () => device.ToLocalTime();
        var answers = new List<(DateTime?, bool)>();
        world.Routines.Start(DateTimeHelper.Instance.GetInternetTime((isTold, time) => answers.Add((time, isTold))));
        DateTimeHelper.Instance.GetInternetTimeUTCNowAsync((time, isTold) => answers.Add((time, isTold)));
        world.Frames(10);
        // When no site answers, the routine falls back to the device's time and the async call
        // gives null. Both report false, so a caller can tell such a time from the web's.
        Assert.Equal(silentSites == 0 ? [(site.Now.UtcDateTime, true), (site.Now.UtcDateTime, true)] : [(device, false), (null, false)], answers);
    }

    /// <summary>The device's clock is an hour late, and the game knows it.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(60, true)]
    [InlineData(61, false)]
    public void TheGamesOwnClockIsJudgedAsItIsCorrected(int driftSince, bool isRight)
    {
        site.Now = new(2026, 3, 10, 12, 0, 0, TimeSpan.Zero);
        world.Clock.Trusted = () => site.Now.UtcDateTime.AddHours(-1);
        // This learns the correction of one hour. The drift below comes after it, so the corrected
        // clock is off by just that drift: 60 seconds still pass, 61 don't.
        DateTimeHelper.Instance.Synchronise(_ => { });
        world.Frames(10);
        world.Clock.Trusted = () => site.Now.UtcDateTime.AddHours(-1).AddSeconds(driftSince);
        var answers = new List<bool>();
        DateTimeHelper.Instance.IsMatchedWithInternetTime(answers.Add);
        world.Frames(10);
        Assert.Equal([isRight], answers);
    }

    /// <summary>The device's clock is two days late; then somebody sets it right, and later three days ahead.</summary>
    [Fact]
    public void TheGameGoesByTheWebsTimeWhateverTheDeviceSays()
    {
        var began = new DateTimeOffset(2026, 3, 10, 12, 0, 0, TimeSpan.Zero);
        var late = TimeSpan.FromDays(2);
        // The lambda reads late at each call, so assigning it later makes the device's clock jump
        // at once.
        world.Clock.Trusted = () => began.UtcDateTime.AddSeconds(world.Clock.RealNow) - late;
        site.Now = began;
        int known = 0, unknown = 0;
        world.Routines.Start(DateTimeHelper.Instance.FollowWeb(() => known++, () => unknown++));
        Pass(60);
        // As long as the device's clock runs evenly, one request is enough for the whole minute.
        Assert.Equal((10, 1, 1), (Day(), known, site.Requests));

        // A jump of the device's clock has to be noticed within seven seconds and makes the game
        // ask again. The day stays the 10th because the new answer replaces the old correction.
        late = TimeSpan.Zero;
        Pass(7);
        late = TimeSpan.FromDays(-3);
        Pass(7);
        Assert.Equal((10, 3, 3), (Day(), known, site.Requests));

        // Nobody answers now: the device's clock has to do until somebody does.
        late = TimeSpan.FromDays(-1);
        // Exactly one round of sites fails. The old correction no longer fits the changed clock,
        // so the day is the device's 11th until a later attempt succeeds.
        site.Silent = DateTimeHelper.TimeCheckUrls.Count;
        Pass(7);
        Assert.Equal((11, 3, 1), (Day(), known, unknown));
        // Somewhere within these 310 seconds the game asks again by itself, and this time it gets
        // an answer.
        Pass(310);
        Assert.Equal((10, 4), (Day(), known));

        // The player wants no requests, and then does again.
        DateTimeHelper.Instance.MayAskWeb = false;
        // While asking is forbidden the correction is dropped as well, so the device's 11th shows,
        // and no request goes out in 400 seconds.
        int requests = site.Requests;
        Pass(400);
        Assert.Equal((11, requests), (Day(), site.Requests));
        DateTimeHelper.Instance.MayAskWeb = true;
        Pass(7);
        // Once allowed again, a single request within seven seconds brings back the web's date.
        Assert.Equal((10, requests + 1), (Day(), site.Requests));

        static int Day() => DateTimeHelper.Instance.GetTimeNow().Day;

        void Pass(int seconds)
        {
            for (int i = 0; i < seconds * Clock.FramesPerSecond; i++)
            {
                // The web's time moves along with the frames. If it stood still, the device's
                // clock would seem to drift away from it.
                site.Now = began.AddSeconds(world.Clock.RealNow);
                world.Frame();
            }
        }
    }

    /// <summary>The lid was closed over a battle, and the night has filled the tank: nobody buys fuel at the result, with or without a network.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoSleepsInABattleFindsTheMorningAtItsResult(bool isSilent)
    {
        // 22:00 UTC is 18:00 on the server, so twelve hours of sleep lead to 6:00 on the 11th.
        var began = new DateTimeOffset(2026, 3, 10, 22, 0, 0, TimeSpan.Zero);
        var slept = TimeSpan.Zero;
        site.Now = began;
        site.Silent = isSilent ? int.MaxValue : 0;
        world.Clock.Trusted = () => began.UtcDateTime.AddSeconds(world.Clock.RealNow) + slept;
        world.Routines.Start(DateTimeHelper.Instance.FollowWeb(() => { }, () => { }));
        world.Frames(10);
        var battle = TestBattle.Begin(world);
        slept = TimeSpan.FromHours(12);
        site.Now = began + slept;
        world.Frames(600);
        // During the battle the date is held at the evening's, even ten seconds after waking.
        Assert.Equal(10, DateTimeHelper.Instance.GetTimeNow().Day);
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult!.IsAsking);
        // A second at the result is enough for the new day to arrive, whether the web answers or
        // not.
        world.Frames(60);
        Assert.Equal(11, DateTimeHelper.Instance.GetTimeNow().Day);
    }

    /// <summary>The start asks for the date first. Where a network never answers it goes on by the device's clock.</summary>
    [Theory]
    [InlineData(false, 10, 0.5)]
    [InlineData(true, 13, 2)]
    public void TheStartKnowsTheDateOrGoesOnWithoutIt(bool isStuck, int day, double seconds)
    {
        site.Now = new(2026, 3, 10, 12, 0, 0, TimeSpan.Zero);
        site.IsStuck = isStuck;
        // The device is three days ahead, so the day tells whose time is in use: 10 is the web's,
        // 13 the device's.
        world.Clock.Trusted = () => site.Now.UtcDateTime.AddDays(3);
        DateTimeHelper.Instance.FollowsWeb = true;
        DataManager.Init(TestFolder.New());
        world.Routines.Start(ApplicationManager.instance.StartServices());
        world.RunUntil(() => ApplicationManager.instance.isInited);
        // The upper bound proves that the start gives up waiting: a stuck request never ends by
        // itself, yet the start must be through within two seconds.
        Assert.InRange(world.Clock.RealNow, 0, seconds);
        // The site doesn't count requests that it leaves hanging, hence 0 in the stuck case.
        Assert.Equal((day, !isStuck, isStuck ? 0 : 1), (DateTimeHelper.Instance.GetTimeNow().Day, DateTimeHelper.Instance.IsDateKnown == true, site.Requests));
    }

    /// <summary>An empty battery: the device begins in another year, and nobody answers. The day that the web has told last is not over before.</summary>
    [Fact]
    public void NoClockBeforeTheDateThatWasToldIsRight()
    {
        site.Now = new(2026, 3, 10, 12, 0, 0, TimeSpan.Zero);
        var device = site.Now.UtcDateTime;
        // This start gets an answer, and the date is kept in the shared settings for those that
        // follow.
        Assert.Equal(10, DayOf(device));
        site.Silent = int.MaxValue;
        // A clock in 2020 is behind the date told last, so that date holds. When the same clock
        // has moved on by two days, the 12th is expected.
        Assert.Equal(10, DayOf(new(2020, 1, 1)));
        // It goes on from there, and is set right again.
        Assert.Equal(12, DayOf(new(2020, 1, 3)));
        // A device's clock that is later than the date told last is taken as it is: ten days after
        // the 10th.
        Assert.Equal(20, DayOf(device.AddDays(10)));

        int DayOf(DateTime clock)
        {
            using var start = new World(1);
            start.Set(new DateClient(site));
            start.Set(settings);
            start.Clock.Trusted = () => clock.AddSeconds(start.Clock.RealNow);
            start.Routines.Start(DateTimeHelper.Instance.FollowWeb(() => { }, () => { }));
            start.Frames(10);
            return DateTimeHelper.Instance.GetTimeNow().Day;
        }
    }

    /// <summary>A first evening without a network, on a device whose clock is behind. Later the web corrects it, or the device has been set right: nothing for newcomers has run out.</summary>
    [Theory]
    [InlineData(20, false)]
    [InlineData(20, true)]
    [InlineData(2000, true)]
    public void AFirstEveningInThePastIsNotOverTheNextDay(int daysBehind, bool isSetRight)
    {
        // Settings and save both live here, so the second evening continues the first.
        string folder = TestFolder.New();
        site.Now = new(2026, 3, 10, 22, 0, 0, TimeSpan.Zero);
        site.Silent = int.MaxValue;
        Come(site.Now.UtcDateTime.AddDays(-daysBehind), () =>
        {
            // Progress and a gift are made while the clock is wrong, so their dates are saved by
            // the wrong time.
            Save().storyModeData.currentMap = 12;
            Save().OnIncreaseMap();
            Save().mailBoxData.CreateAndAddNewMail("a gift", MailDetail.MailType.Default, new WSRewardData(new StackableItemData(ItemInfo.ItemID.gold, 1)), 0);
        });
        (site.Now, site.Silent) = (site.Now.AddDays(1), 0);
        // The network is back a day later. For the save the date leaps by that day and the days
        // the clock was behind: 20 + 1 = 21, or 2001.
        Come(isSetRight ? site.Now.UtcDateTime : site.Now.UtcDateTime.AddDays(-daysBehind), () =>
        {
            var (week, season, now) = (Save().metaEvent_NewbieQuest!, Save().playerData.seasonPassData, DateTimeHelper.Instance.GetTimeNow());
            Assert.Equal((11, true, true, true), (now.Day, week.IsOnHome, season.IsStarterSeasonPass, Save().mailBoxData.listMails.Exists(mail => mail.name == "a gift")));
            // Only one real day has passed, so the quest may be in its first days at most, not at
            // day 21 or later.
            Assert.InRange(week.GetCurrentDay(), 0, 1);
            // The starter season must still have about 20 days left. An end date that still stood
            // on the clock 2000 days behind would be long past.
            Assert.InRange((Save().nextSeasonPassDate - now).TotalDays, 19, 21);
        });

        static DataManager Save() => DataManager.Instance;

        void Come(DateTime clock, Action play)
        {
            using var start = new World(1);
            start.Set(new DateClient(site));
            start.Set(new SettingsStore(Path.Combine(folder, "settings.json")));
            start.Clock.Trusted = () => clock.AddSeconds(start.Clock.RealNow);
            // Set before StartServices, since it is the start that asks for the date.
            DateTimeHelper.Instance.FollowsWeb = true;
            DataManager.Init(folder);
            start.Routines.Start(ApplicationManager.instance.StartServices());
            start.RunUntil(() => ApplicationManager.instance.isInited);
            MetaEvent_NewbieQuest.GoOn();
            play();
            MetaEvent_NewbieQuest.GoOn();
            // The session ends with the notice that the game quits, and the next one must find the
            // gift in the save.
            start.Notify(AppNotice.Quitting);
        }
    }

    /// <summary>Only the operators can want a connection; then one of the sites must answer.</summary>
    [Theory]
    [InlineData(false, true, true, 0)]
    [InlineData(true, false, true, 1)]
    [InlineData(true, true, false, 1)]
    public void FeaturesAskForAConnectionWhereTheOperatorsWantOne(bool isWanted, bool isSilent, bool mayGoOn, int requests)
    {
        DataManager.ResetToDefault();
        world.Set<IConnectionProbe>(new WebProbe());
        // When operators don't want the check, the game goes on without sending anything.
        GameInformation.instance.CheckInternetConfig.CheckInternetAllFeatures = isWanted;
        // One failed request is enough for a no, and no second one follows.
        site.Silent = isSilent ? 1 : 0;
        var answers = new List<bool>();
        ApplicationManager.CheckInternetGameAction(answers.Add, CHECK_INTERNET_SOURCE.OTHER_FEATURES, showLoading: true);
        world.Frames(10);
        // Single also proves that the callback came exactly once.
        Assert.Equal((mayGoOn, requests), (Assert.Single(answers), site.Requests));
    }

    /// <summary>
    /// Unlike a test that brings its own source, this leaves the choice to FirebaseInit, which goes
    /// by the settings.
    /// </summary>
    private void Fetch()
    {
        FirebaseInit.Instance.InitFirebaseManually();
        world.RunUntil(() => FirebaseInit.isRemoteConfigLoaded);
    }

    private sealed class Site : HttpMessageHandler
    {
        /// <summary>
        /// Keys are paths as they are sent, still encoded. A path without an entry, or with null,
        /// gives 404.
        /// </summary>
        public readonly Dictionary<string, string> Pages = [];
        public DateTimeOffset Now;

        /// <summary>Requests that fail before one is answered.</summary>
        public int Silent;

        /// <summary>
        /// Counts failed requests too, but not those that are left hanging.
        /// </summary>
        public int Requests;

        public Action Asked;

        /// <summary>Takes them, and never says a word.</summary>
        public bool IsStuck;

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            // The cancellation token is ignored as well, so only a time limit of the caller's own
            // can end the wait.
            if (IsStuck)
                return new TaskCompletionSource<HttpResponseMessage>().Task;
            Requests++;
            Asked?.Invoke();
            // With 2, two requests fail and the third is answered. The number then goes on below
            // zero, so later ones are answered too until a test sets it again.
            if (Silent-- > 0)
                return Task.FromException<HttpResponseMessage>(new HttpRequestException("silent"));
            // A HEAD request succeeds even without a page, because only the Date header of its
            // answer is wanted.
            bool isDateOnly = request.Method == HttpMethod.Head;
            string page = Pages.GetValueOrDefault(request.RequestUri!.AbsolutePath);
            var answer = new HttpResponseMessage(isDateOnly || page != null ? HttpStatusCode.OK : HttpStatusCode.NotFound) { Content = new StringContent(page ?? "") };
            answer.Headers.Date = Now;
            return Task.FromResult(answer);
        }
    }
}
