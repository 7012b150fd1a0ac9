/*
 * Checks the weekly league from the board around the player to rivals, climbing, prizes and mail.
 * The constructor resets the save, which is shared through DataManager.Instance, ties the world's
 * trusted clock to the now field and puts a fake web service in the world. A test prepares the
 * save and the fields of that service first, then usually calls Load, which starts the request,
 * runs frames and hands back the board. A new week takes a later now and, where the service is
 * asked, another Week as well. Other tests work on League directly, without the service.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class LeagueBoardTests : IDisposable
{
    private readonly World world = new(1);
    private readonly LeagueOfTheWeb service = new();
    /// <summary>
    /// A Monday, so adding up to six days stays within the same calendar week and adding seven
    /// lands on the next Monday.
    /// </summary>
    private DateTime now = new(2026, 3, 9, 0, 30, 0);

    public LeagueBoardTests()
    {
        // The lambda reads the field at each call, so a test that moves now moves the trusted time
        // at once, with the four hours on top.
        world.Clock.Trusted = () => now.AddHours(4);
        world.Set<WebserviceHelper>(service);
        // The save is reached through a static instance and would otherwise carry scores and mail
        // from one test into the next.
        DataManager.ResetToDefault();
    }

    private static DataManager Save => DataManager.Instance;

    private static string Me => Save.playerData.userId;

    private static LeaderboardDataV2 League => Save.leaderboardDataV2;

    public void Dispose() => world.Dispose();

    /// <param name="others">On the service's board.</param>
    [Theory]
    [InlineData("", 0, 17, 17)]
    [InlineData("", 5000, 4, 17)]
    [InlineData("9000 8000 4000", 5000, 4, 17)]
    [InlineData("20 19 18 17 16 15 14 13 12 11 10 9 8 7 6 5 4 3 2 1", 10, 8, 17)]
    public void TheBoardStandsAroundThePlayer(string others, float best, int place, int rows)
    {
        Save.bestScoreInWeek2 = best;
        // The score's text is also the player's id, so the scores in a case must differ. An empty
        // string gives no rows, because RemoveEmptyEntries drops the piece that int.Parse would
        // throw on.
        service.Board = [.. others.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(score => (score, int.Parse(score)))];
        var board = Load();
        // Places count from the top of the rows shown, not among everybody. With others from 20
        // down to 1 and a best of 10, ten players score more, yet the place is 8: seven stand
        // above, and the board keeps its 17 rows.
        Assert.Equal((place, rows), (board.Find(row => row.isMe).rank, board.Count));
        Assert.Equal(Enumerable.Range(1, rows), board.Select(row => row.rank));
        // OrderByDescending leaves equal scores in the order they had, so a tie, such as the 10
        // against 10 of the last case, passes either way round.
        Assert.Equal(board.OrderByDescending(row => row.score), board);
        Assert.Equal(rows, board.DistinctBy(row => row.playerId).Count());
    }

    [Fact]
    public void WhoWasBannedDoesNotComeBackFromTheLastBoard()
    {
        Save.bestScoreInWeek2 = 500;
        // The player's own row says 600 while the save says 500. The higher score has to end up in
        // the save.
        service.Board = [("honest", 510), ("cheat", 520), (Me, 600)];
        Load();
        Assert.Equal(600, Save.bestScoreInWeek2);
        // With nothing from the service, "honest" can only come from the board kept by the first
        // Load. "cheat" was kept beside him and has to go once the ban check names him.
        service.Board = [];
        service.Banned = "cheat";
        var board = Load();
        Assert.Contains(board, row => row.playerId == "honest");
        Assert.DoesNotContain(board, row => row.playerId == "cheat");
    }

    /// <summary>An account gives them another id.</summary>
    [Fact]
    public void WhoSignsInStandsThereOnce()
    {
        Save.bestScoreInWeek2 = 500;
        Load();
        Save.playerData.socialId = "account-maro";
        // Me is read after the sign-in, so it is the new id. A row left over from the first Load
        // under the old id would show up as a second one that is no rival.
        Assert.Equal([Me], Load().Where(row => !LeaderboardDataV2.IsRival(row)).Select(row => row.playerId));
    }

    [Fact]
    public void RivalsFlyWhileThePlayerSleeps()
    {
        Load();
        // The scores are copied out before the second Load, which may change the pilots in place.
        var monday = League.npcs.ToDictionary(pilot => pilot.playerId, pilot => pilot.score);
        now = now.AddDays(6);
        Load();
        Assert.All(League.npcs, pilot => Assert.True(pilot.score >= monday[pilot.playerId]));
        // One rival may stand still, as the check above allows, but on average they must gain at
        // least a tenth and at most double.
        Assert.InRange(League.npcs.Average(pilot => pilot.score / monday[pilot.playerId]), 1.1f, 2);
        Assert.Equal(League.npcs.OrderByDescending(pilot => pilot.score), League.npcs);
    }

    [Fact]
    public void StrongPlayersMeetStrongRivals()
    {
        Load();
        // Set after the first Load, so it counts as the result of the week that is about to end.
        // The next Load clears it to 0 and must still measure the new rivals by it.
        Save.bestScoreInWeek2 = 2_000_000;
        service.Week = "the next";
        now = now.AddDays(7);
        Load();
        Assert.Equal(0, Save.bestScoreInWeek2);
        // A band on both sides: some rivals to chase, but not an unbounded crowd above the player.
        Assert.InRange(League.npcs.Count(pilot => pilot.score > 2_000_000), 10, 25);
    }

    /// <summary>A week without a flight, or with a short one, makes nobody a beginner, and no rival flies to the point what the player did.</summary>
    /// <param name="weeks">The best flight of each, over and over; 0 for who only looks on, -1 for who is away.</param>
    [Theory]
    [InlineData(2_000_000, 0)]
    [InlineData(500_000, 510_000, 900)]
    [InlineData(300_000, 330_000, -1, -1, -1)]
    public void WhoFliesAsAlwaysHasSomebodyToPass(params int[] weeks)
    {
        int best = 0;
        // The clock moves in the loop's last part, so the continue for an absent week still lets
        // seven days pass. With 300000, 330000 and three times -1, the player flies in weeks 0, 1,
        // 5 and 6.
        for (int week = 0; week < 9; week++, now = now.AddDays(7))
        {
            int flight = weeks[week % weeks.Length];
            if (flight < 0)
                continue;
            service.Week = $"{week}";
            // Looks at the new week's board before this week's flight is kept. A best of 0 is left
            // out, since a player without a flight stands there with 0 himself.
            Assert.DoesNotContain(Load(), row => row.score == best && best > 0);
            League.Keep(flight, isOfLastWeek: false);
            // A first week meets whoever is there.
            Assert.True(week == 0 || !Load()[0].isMe, $"Nobody comes near {flight} in week {week}");
            // The best of all weeks so far, so a short flight of 900 after 510000 does not lower
            // what rivals must not copy.
            best = Math.Max(best, flight);
        }
    }

    [Theory]
    [InlineData(450, 2, "400")]
    [InlineData(400, 0, "")]
    [InlineData(200, 0, "")]
    [InlineData(900, 1, "500 400")]
    public void ABetterScoreClimbs(float score, int place, string below)
    {
        // The player holds the third row with 300, below 500 and 400.
        League.leaderboards = [.. new[] { 500, 400, 300 }.Select((row, i) => new WSLeaderBoardItem { playerId = row == 300 ? Me : $"{row}", score = row, rank = i + 1 })];
        var rise = UtilitiesForGamePlayManager.GenerateRankChanged(League.leaderboards, score);
        // 450 passes 400 and stops under 500: place 2. A tie passes nobody, so 400 gives no rise,
        // and neither does 200, which is less than he has. No rise is null and reads here as place
        // 0 with nobody below.
        Assert.Equal((place, below), (rise?.rankMe ?? 0, string.Join(' ', rise?.fourBelow.Select(row => row.score) ?? [])));
        // Working out a rise must not write the new score into the board.
        Assert.Equal(300, League.leaderboards[2].score);
    }

    /// <summary>Nobody meets himself there, whatever he is called, and each name finds room: on the board, and in a battle that can pass it.</summary>
    [Theory]
    [InlineData("en")]
    [InlineData("es")]
    [InlineData("pt")]
    [InlineData("vi")]
    [InlineData("ja")]
    [InlineData("ko")]
    [InlineData("zh-CN")]
    public void EverybodyHasANameOfHisOwn(string language)
    {
        Languages.Speak(language);
        League.GenerateNPC();
        var screen = Canvas.Create("Screen").Object;
        var row = Assets.Load<Template>("ui/league-row").Instantiate<LeagueRow>(screen);
        // ConvertAll finishes the list of names before the loop starts to rename the player, so
        // the renaming cannot disturb it.
        foreach (string name in League.npcs.ConvertAll(LeagueRow.NameOf))
        {
            Save.playerData.name = name;
            // The player now bears a rival's name. The names are worked out again, and that rival
            // must answer to another one that nobody else has.
            Assert.Equal(League.npcs.Count + 1, League.npcs.Select(LeagueRow.NameOf).Append(name).Distinct().Count());
        }
        var strips = League.npcs.ConvertAll(_ => Assets.Load<Template>("battle/hud/pass-strip").Instantiate<PassUserController>(screen));
        world.Frames(1);
        foreach (var (pilot, strip) in League.npcs.Zip(strips))
        {
            row.SetData(pilot);
            strip.Begin([pilot]);
            strip.ScoreRose(1);
            // The strip in battle must call the pilot what the league's row calls him.
            Assert.Equal(LeagueRow.NameOf(pilot), strip.txtName.Content);
            AssertRoom(row);
            AssertRoom(strip);
        }
    }

    [Theory]
    [InlineData("WWWWWWWWWWWW")]
    [InlineData("烛芯船长烛芯船长烛芯船长")]
    public void TheLongestNameHasRoom(string name)
    {
        // OfPlayer is given a score and nothing else, so the name must be in the save before it is
        // called. Both names have twelve characters, one of wide Latin letters and one of Chinese
        // characters.
        Save.playerData.name = name;
        var screen = Assets.Load<Template>("screens/league").Instantiate(Canvas.Create("Screen").Object);
        var podiums = new List<LeaguePodium>();
        screen.GetAllInChildren(podiums);
        podiums.ForEach(podium => podium.SetData(WSLeaderBoardItem.OfPlayer(1_234_567)));
        podiums.ForEach(AssertRoom);
        var row = Assets.Load<Template>("ui/league-row").Instantiate<LeagueRow>(screen);
        row.SetData(WSLeaderBoardItem.OfPlayer(1_234_567));
        AssertRoom(row);
    }

    /// <summary>The names are the same ones each week.</summary>
    [Fact]
    public void RivalsKeepTheirFaces()
    {
        League.GenerateNPC();
        // Taken before the second GenerateNPC, and compared in order: the same faces must come in
        // the same places.
        var faces = League.npcs.ConvertAll(pilot => pilot.currentSelectingAvatar);
        League.GenerateNPC();
        Assert.Equal(faces, League.npcs.ConvertAll(pilot => pilot.currentSelectingAvatar));
    }

    /// <summary>Rows are used again: where the player stood last week, a rival stands now.</summary>
    [Fact]
    public void OnlyThePlayersRowIsLight()
    {
        var row = Assets.Load<Template>("ui/league-row").Instantiate<LeagueRow>(Canvas.Create("Screen").Object);
        // The picture of a fresh row is the measure for a rival's.
        var usual = row.Get<Image>().Picture;
        var board = Load();
        // The player has to come first. Only then does the next SetData show that a used row goes
        // back to its usual picture.
        row.SetData(board.Find(pilot => pilot.isMe));
        Assert.NotEqual(usual, row.Get<Image>().Picture);
        row.SetData(board.Find(pilot => !pilot.isMe));
        Assert.Equal(usual, row.Get<Image>().Picture);
    }

    /// <summary>Boards show those around the player: among better pilots the number of the place can stay the same, and nobody is told that it was a worse one.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(4439)]
    public void ARiseBeginsWhereThePlayerStood(float before)
    {
        Save.bestScoreInWeek2 = before;
        int stood = Load().Find(row => row.isMe).rank;
        var rise = League.Rise(7927);
        // With a best of 0 the player stands at 17, so the number can improve. From place 4
        // upwards the rise must not claim a better number, even though somebody was passed.
        Assert.Equal((stood, stood > 4), (rise.rankBefore, rise.HasBetterNumber));
        // At most 16, as a board of 17 rows has 16 others to pass.
        Assert.InRange(rise.passed, 1, 16);
        Assert.True(rise.above.score > 7927);
        var panel = PopupManager.Instance.CreatePopupRankUp(EndlessModeRankUpController.RankUpType.League, rise);
        // The panel names the old place if the number improved, and otherwise how many were
        // passed.
        Assert.Equal(FBUtils.SafeStringFormat(Terms.Get(stood > 4 ? "Leaderboard/Before" : "Leaderboard/Passed"), stood > 4 ? stood : rise.passed), panel.Object.FindDeep("Before").Get<Text>().Content);
    }

    /// <summary>From a result to the next battle, without a look at the league: nobody climbs the same places twice, or is asked to pass whom he has passed.</summary>
    [Fact]
    public void EachFlightGoesOnWhereTheLastOneLed()
    {
        // The one Load of this test. From here on Rise and Keep alone have to hold the board up to
        // date.
        int stood = Load().Find(row => row.isMe).rank;
        foreach (int flight in (int[])[300, 900, 600, 3000])
        {
            // Rise comes before Keep because it measures the flight against the score kept so far.
            // After Keep, the flight would be compared with itself.
            var rise = League.Rise(flight);
            League.Keep(flight, isOfLastWeek: false);
            Assert.Equal(rise?.rankBefore ?? stood, stood);
            // A flight without a rise leaves the place as it was. The 600 after 900 tries one that
            // falls short of the best.
            stood = rise?.rankMe ?? stood;
            Assert.Equal(stood, League.leaderboards.Find(row => row.isMe).rank);
            Assert.All(League.leaderboards.TakeWhile(row => !row.isMe), row => Assert.True(row.score >= Save.bestScoreInWeek2));
        }
    }

    /// <summary>A long flight leaves something to climb: with the ships that score so, the week's gold buys a few levels of the next chapter.</summary>
    [Theory]
    [InlineData(45_000, 40)]
    [InlineData(615_030, 147)]
    [InlineData(1_000_000, 170)]
    public void AWeeksPrizeBuysAFewLevels(float best, int level)
    {
        Save.bestScoreInWeek2 = best;
        League.EndWeek();
        League.PayPrize();
        // Prizes can hold several items, so the gold among them is added up and then set against
        // the price of one level.
        int gold = Save.mailBoxData.listMails[0].MultipleRewards.Where(reward => reward.item.infoId == ItemInfo.ItemID.gold).Sum(reward => reward.item.quantity);
        Assert.InRange(gold / MountData.GoldNeedToUpLevel(level), 1, 12);
    }

    /// <summary>Operators can give a week another element than its turn has: what the prizes' page shows then is what comes.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void APrizeIsOfTheElementThatWasShown(int element)
    {
        // The doubled braces mark the hole for the element, so the single ones stay plain JSON.
        // The season covers the week in which now begins.
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kLeagueSeasonMetaEvent, $$"""[{ "Season": 1, "timeStart": "2026-03-09", "timeEnd": "2026-03-16", "element": {{element}} }]""");
        League.InitValueOfflineIfNeeded();
        Save.bestScoreInWeek2 = 50_000;
        // Written out as text before the week ends, so later changes to the prize cannot reach
        // what is compared.
        string shown = string.Join(' ', LeaguePrize.Of(SeasonV2PrizeInfos.Instance.Reached(50_000)!));
        now = now.AddDays(7);
        League.EndWeek();
        // The league already has the end of the new season when the prize is paid. The prize must
        // still have the element of the week that ended.
        League.SetEndTimeFromServer(LeaderboardDataV2.EndOfSeason());
        League.PayPrize();
        Assert.Equal(shown, string.Join(' ', Save.mailBoxData.listMails[0].MultipleRewards));
    }

    [Fact]
    public void ASilentServiceLeavesNobodyBeforeAnEmptyBoard()
    {
        service.IsSilent = true;
        // The service never calls back here, yet a full board of 17 must come within the frames
        // that Load runs.
        Assert.Equal(17, Load().Count);
        service.IsSilent = false;
        service.Board = [("somebody", 60)];
        // The board made without the service must not keep the next Load from taking in the
        // service's rows.
        Assert.Contains(Load(), row => row.playerId == "somebody");
    }

    /// <summary>Each reply comes once: what it brings must be saved before the next one is asked for.</summary>
    [Fact]
    public void WhatWaitsAtTheServiceComesByMail()
    {
        service.Waiting =
        [
            new() { version = 4, mails = [Letter(ItemInfo.ItemID.diamond, 5), Letter(ItemInfo.ItemID.BestScoreInLeaderboard, 12345)] },
            new() { version = 5, mails = [Letter(ItemInfo.ItemID.RemoveAds, 1)], seasonResult = new() { rewards = [new(ItemInfo.ItemID.gold, 700)] } },
            new() { version = 6, numberOfInactiveDay = 3, dailyMatchResult = new() { rankMe = 12, top3Offline = [new() { team = """{ "name": "Ada: the first", "score": 900 }""" }, new() { team = "{" }] } },
        ];
        LeagueRewards.Fetch();
        // Each request carries the version of the reply before it: 0 brings 4, 4 brings 5 and 5
        // brings 6. The 6 is saved without another request in this round.
        Assert.Equal([0, 4, 5], service.Asked);
        Assert.Equal(6, Save.rewardVersion);
        // What the service only tells has no prize.
        var told = Save.mailBoxData.listMails.FindAll(mail => !mail.Rewards.Any());
        // Two letters only tell something: the place 12 of the daily match and the 3 days away.
        // Each number must stand in its own letter and not in the other.
        Assert.Equal([(true, false), (false, true)], told.OrderBy(mail => mail.name).Reverse().Select(mail => (MailWords.TextOf(mail).Contains("12"), MailWords.TextOf(mail).Contains('3'))));
        // The second team is broken JSON. It is left out, so the text ends with Ada's line and the
        // letter still arrives.
        Assert.Single(told, mail => MailWords.TextOf(mail).EndsWith("<br>1. Ada: the first  900"));
        told.ForEach(Save.mailBoxData.RemoveMail);
        // Gold and diamonds wait in the mailbox. The score and the removal of ads do not stay
        // there as mail; they show in the save, as checked next.
        Assert.Equal([(ItemInfo.ItemID.gold, 700), (ItemInfo.ItemID.diamond, 5)], Save.mailBoxData.listMails.Select(mail => (mail.reward.item.infoId, mail.reward.item.quantity)).Order());
        Assert.Equal((12345, true), (Save.bestScoreInWeek2, Save.IsPayingUser));
        // Who has won nothing hears of his place as well.
        service.Waiting = [new() { version = 7, seasonResult = new() { rankMe = 31 } }];
        // Cleared so that the flag checked below can only come from this Fetch.
        Save.mailBoxData.hasNews = false;
        LeagueRewards.Fetch();
        Assert.Single(Save.mailBoxData.listMails, mail => MailWords.TextOf(mail).Contains("31"));
        Assert.True(Save.mailBoxData.hasNews);
        // Leaves the two letters with gold and diamonds, which count in the total below.
        Save.mailBoxData.listMails.RemoveAll(static mail => !mail.Rewards.Any());
        service.Waiting = [.. Enumerable.Range(8, 20).Select(version => new WSLeagueRewardResponse { version = version, mails = [Letter(ItemInfo.ItemID.gold, version)] })];
        LeagueRewards.Fetch();
        // Twenty replies wait, from 8 to 27, but one Fetch takes ten, up to version 17. Their ten
        // letters and the two from before make 12.
        Assert.Equal((17, 12), (Save.rewardVersion, Save.mailBoxData.listMails.Count));
    }

    /// <summary>
    /// Checks the texts under the component's object for room, and names the object and its words
    /// when one does not fit.
    /// </summary>
    private static void AssertRoom(Component place)
    {
        var texts = new List<Text>();
        place.Object.GetAllInChildren(texts);
        Assert.All(texts, text => Assert.True(text.Fits, $"{text.Object.Name}: {text.Content}"));
    }

    /// <summary>
    /// The id is made of item and quantity, so letters that must count as different need to differ
    /// in one of them.
    /// </summary>
    private static WSMail Letter(ItemInfo.ItemID item, int quantity) => new() { id = $"{item}-{quantity}", kind = MailDetail.MailType.Default, reward = new(item, quantity) };

    /// <summary>
    /// Fails on errors logged in the world up to now, not just those of this request. If the
    /// callback has not come after 60 frames, the result is null.
    /// </summary>
    private List<WSLeaderBoardItem> Load()
    {
        List<WSLeaderBoardItem> board = null;
        ApplicationManager.instance.CheckAndLoadLeaderboard(league => board = league.leaderboards);
        world.Frames(60);
        Assert.Empty(world.Log.Errors);
        return board;
    }

    /// <summary>
    /// Answers inside the call itself, before returning, and gives null as the ServiceCall.
    /// </summary>
    private sealed class LeagueOfTheWeb : WebserviceHelper
    {
        public List<(string Id, int Score)> Board = [];
        public string Banned;
        public bool IsSilent;
        /// <summary>
        /// Sent as the league's id. Together with a later now, another value makes the next Load
        /// begin a new week.
        /// </summary>
        public string Week = "a week";
        /// <summary>
        /// Must be in rising order of version, because the first newer reply is the one handed out.
        /// </summary>
        public List<WSLeagueRewardResponse> Waiting = [];
        public List<int> Asked = [];

        public override ServiceCall LoadOfflineLeagueEndReward(int version, string deviceId, string socialId, ServiceAnswer<WSLeagueRewardResponse> onFinished)
        {
            Asked.Add(version);
            // If nothing newer waits, Find gives null, and the answer is a success without
            // content.
            onFinished(true, null, Waiting.Find(reply => reply.version > version));
            return null;
        }

        public override ServiceCall LoadLeagueLeaderboardV2(float score, string deviceId, string socialId, string appVersion, ServiceAnswer<WSLeagueLeaderboardV2Response> onFinished)
        {
            // Silence is neither success nor failure: onFinished is not called at all.
            if (IsSilent)
                return null;
            // The end in Unix seconds and the time left come from the same trusted clock, so they
            // agree wherever a test has moved now. A row's id travels as JSON inside team, while
            // its score stands beside it.
            onFinished(true, null, new()
            {
                leagueId = Week, end = LeaderboardDataV2.EndOfSeason(), timeLeft = (int)(DateTime.UnixEpoch.AddSeconds(LeaderboardDataV2.EndOfSeason()) - World.Current.Clock.Trusted()).TotalSeconds,
                leaderboards = Board.ConvertAll(row => new WSOfflineLeaderboardItemV2 { score = row.Score, team = GameJson.Write(new WSLeaderBoardItem { playerId = row.Id }) }),
            });
            return null;
        }

        public override ServiceCall CheckBanUser(string deviceId, string socialId, ServiceAnswer<WSCheckBanResponse> onFinished)
        {
            onFinished(true, null, new() { player = new() { ban = socialId == Banned } });
            return null;
        }
    }
}
