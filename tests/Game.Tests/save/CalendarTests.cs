/*
 * Sends a saved game through jumps of the clock and checks how many letters, gifts, passes and
 * offers come out of it. A test moves the field now and calls Start, which restarts the game,
 * hands it the date, turns the league and runs eight frames. The state under test is the global
 * DataManager.Instance, reached through Save. Tests that compare two journeys keep the beginning
 * as JSON and put it back, together with the date, before the second one. TakeAllThatIsFree plays
 * one journey and counts by kind, while Mails puts the letters into words.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What days, weeks and months bring to somebody who comes back now and then, whatever the clock does and however the game ends.</summary>
public sealed class CalendarTests : IDisposable
{
    private readonly World world = new(1);

    /// <summary>A Tuesday. The league's week ends on Sunday night, the season pass with the month.</summary>
    private DateTime now = new(2026, 3, 10, 12, 0, 0);

    /// <summary>
    /// Runs before every test case. Map and VIP level are set before the first start, and the card
    /// is bought before its ExpiredDate is read for the daily diamonds. The letters are cleared
    /// last, so that those of the preparation are not counted by any test.
    /// </summary>
    public CalendarTests()
    {
        // The lambda reads the field at each call, so assigning now is enough to move the clock.
        // The trusted time runs four hours ahead of it: noon in a test is 16:00 here.
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 20;
        Save.playerData.vipData.vipLevel = 1;
        Start(killedInFrame: -1);
        DataHelper.PurchasePremiumCard(Save, GameConstant.CARD_SUPER_PREMIUM_ID);
        Save.inventoryData.AddStackableItem(ItemInfo.ItemID.DailyDiamond, 100, null, DataHelper.GetPremiumCardData(Save, GameConstant.CARD_SUPER_PREMIUM_ID).ExpiredDate, GameConstant.CARD_SUPER_PREMIUM_ID);
        Save.playerData.seasonPassData.AddPoints(100, false);
        Save.mailBoxData.listMails.Clear();
    }

    /// <summary>
    /// Asked anew at each use, so that code after a restart sees the current instance. A local
    /// variable filled before a restart still holds the object from that time, which is why tests
    /// go through Save again afterwards.
    /// </summary>
    private static DataManager Save => DataManager.Instance;

    private static WSAchievementDetail Row => Save.achievementData.achievements.Find(static achievement => achievement.IsOfType(AchievementValueType.LoginContinuous));

    /// <summary>
    /// xUnit calls this after each test case, so an error that was only logged fails a test whose
    /// own assertions have all passed.
    /// </summary>
    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>The player's VIP level sends a letter each day.</summary>
    /// <param name="steps">Days that pass before the next start, or an endless flight with its score.</param>
    [Theory]
    [InlineData("fly:16000 0 0", "", 16000)]
    [InlineData("fly:16000 1 1 1", "3 vip, 3 card", 16000)]
    [InlineData("fly:16000 6", "1 vip, 6 card, 1 league", 0)]
    [InlineData("fly:16000 6 0 fly:300 7", "2 vip, 13 card, 2 league", 0)]
    [InlineData("6 7", "2 vip, 13 card", 0)]
    [InlineData("fly:16000 40", "1 vip, 31 card, 1 league, 2 pass", 0)]
    [InlineData("fly:16000 7 -7 7", "1 vip, 7 card, 1 league", 0)]
    [InlineData("22", "1 vip, 22 card, 2 pass", 0)]
    public void EachTurnComesOnce(string steps, string mails, float weeksBest)
    {
        // Taken once, so that all six rounds below begin with the same save and have to end with
        // the same letters.
        string beginning = DataManager.GenerateDataJsonString();
        var begun = now;
        // Killed in any frame after the start, the game goes on from the save of that moment.
        for (int killedInFrame = -1; killedInFrame < 5; killedInFrame++)
        {
            // The date goes back together with the save. Round -1 kills nothing, rounds 0 to 4
            // restart the game after that frame of every start.
            now = begun;
            Restart.With(beginning);
            foreach (string step in steps.Split(' '))
            {
                // Such a step only writes the best score of the week and starts nothing:
                // "fly:16000" without its first four characters is 16000. The next number in the
                // row then brings the start that has to deal with it.
                if (step.StartsWith("fly:"))
                {
                    Save.bestScoreInWeek2 = float.Parse(step[4..]);
                    continue;
                }
                // From Tuesday the 10th, a 6 leads to Monday the 16th. The league's week has
                // ended, so one league letter is there and the score is 0. That single start
                // brings one VIP letter but six card letters, one for each day passed. After 22
                // days it is the 1st of April, and the pass has ended too.
                now = now.AddDays(int.Parse(step));
                Start(killedInFrame);
            }
            // The text can be compared as it is, because Mails names the kinds in a fixed order
            // and leaves out those without a letter.
            Assert.Equal((mails, weeksBest), (string.Join(", ", Mails()), Save.bestScoreInWeek2));
        }
    }

    /// <summary>Whoever sets the clock back and forth has what the same two days bring anybody.</summary>
    [Theory]
    [InlineData("0 1")]
    [InlineData("0 1 -1 1 -1 1 -1 1")]
    [InlineData("0 1 -1 -3 4 -2 2")]
    public void ADayThatComesAgainBringsNothing(string steps)
    {
        ShipPatrolStorage.Instance.Data.GoOn();
        // Sorted by kind, so that the joined text below has the same order whatever was taken
        // first.
        var taken = new SortedDictionary<string, int>();
        foreach (string step in steps.Split(' '))
        {
            // The steps add up. "0 1 -1 -3 4 -2 2" visits the 10th, 11th, 10th, 7th, 11th, 9th and
            // 11th. No row goes beyond the 11th, so each of them is worth the two days of "0 1".
            now = now.AddDays(int.Parse(step));
            Start(killedInFrame: -1);
            Save.missionData.Init();
            // Some can be done several times a day.
            foreach (var mission in Save.missionData.dailyMissions)
            {
                // The work is all in the loop's head: the mission is filled far beyond its target
                // before every attempt, and the loop ends with the first reward that is refused.
                for (mission.currentValue = 1_000_000; Takes(mission.Reward); mission.currentValue = 1_000_000)
                {
                }
            }
            foreach (var deal in (Deal[])[Save.dailyLoginRewardData.Gift, Save.luckyWheelData.OtherPrizes, ShipPatrolStorage.Instance.Data.Collect])
                Takes(deal);
        }
        // DailyLoop is summed over the whole list of missions, and two days allow twice that sum.
        // The expected number thus follows the design data when missions are added.
        int missions = DOListMission.Instance.ListDailyBattlePassMissionData.Sum(info => info.DailyLoop);
        Assert.Equal($"2 daily-gift, {2 * missions} mission, 1 patrol, 2 wheel_refresh", string.Join(", ", taken.Select(line => $"{line.Value} {line.Key}")));

        // Counts a refused deal with 0, so its kind still gets an entry. Something that never gave
        // anything would show up in the text as "0" with its kind and not go unnoticed. IsFree is
        // asked first, so nothing that costs is taken.
        bool Takes(Deal deal)
        {
            bool isTaken = deal.IsFree && deal.Take() != null;
            taken[deal.Kind] = taken.GetValueOrDefault(deal.Kind) + (isTaken ? 1 : 0);
            return isTaken;
        }
    }

    /// <summary>Everything that costs nothing: somebody who looks in every two hours has as much of it as any journey through time brings.</summary>
    [Fact]
    public void NothingFreeComesMoreOftenOnAClockThatGoesBackAndForth()
    {
        new SceneObject("Player").Add(new SamplePlayer { map = 60, hasEvents = true, sideStars = 3 });
        Save.mountData.listMountDetail.ForEach(static ship => ship.hasSummoned = true);
        // Both journeys start from this save, which already contains the sample player and the
        // summoned ships.
        string beginning = DataManager.GenerateDataJsonString();
        var begun = now;
        // Eighteen visits, two hours apart, make 36 hours.
        var honest = TakeAll(Enumerable.Repeat(2, 18));
        // Without this check the comparison could pass for the wrong reason, for instance if no
        // deal of these kinds was open at all.
        Assert.All(["free", "ship-stones", "special-pack", "fuel"], kind => Assert.Contains(kind, honest.Keys));
        // A day begins with a full tank, whoever comes.
        honest["fuel"] += 2 * Save.playerData.maxStamina;
        // The days are turned into hours. Added up they run between four days before the beginning
        // and one day after it, and come back to that last day again and again. Only a kind that
        // brings more than the honest journey is listed; one that the honest journey never had
        // counts as 0 there.
        var more = TakeAll(new[] { 0, 1, -1, 1, -2, 2, -3, 3, -4, 4, -5, 5, -1, 1, -2, 2, -3, 3, -1, 1, -1, 1 }.Select(static days => 24 * days))
            .Where(kind => kind.Value > honest.GetValueOrDefault(kind.Key)).Select(kind => $"{kind.Key}: {kind.Value} in place of {honest.GetValueOrDefault(kind.Key)}").ToList();
        Assert.True(more.Count == 0, string.Join(", ", more));

        SortedDictionary<string, int> TakeAll(IEnumerable<int> hours)
        {
            now = begun;
            Restart.With(beginning);
            return TakeAllThatIsFree(hours);
        }
    }

    /// <summary>By weeks, months and years, while nobody tells the real date: going there again brings no more than staying. Letters count too.</summary>
    [Theory]
    [InlineData(8)]
    [InlineData(30)]
    [InlineData(380)]
    public void AFarDayBringsNothingFreeTwice(int days)
    {
        new SceneObject("Player").Add(new SamplePlayer { map = 100, hasEvents = true, sideStars = 3 });
        string beginning = DataManager.GenerateDataJsonString();
        var begun = now;
        int there = 24 * days;
        // Both journeys have nine visits and both see the far day once. This one then stays at
        // home for the other six, the second one keeps travelling, so that a difference can only
        // come from going there again.
        var honest = TakeAllThatIsFree([0, there, -there, 0, 0, 0, 0, 0, 0]);
        now = begun;
        Restart.With(beginning);
        var moved = TakeAllThatIsFree([0, there, -there, there, -there, there, -there, there, -there]);
        var more = moved.Where(kind => kind.Value > honest.GetValueOrDefault(kind.Key)).Select(kind => $"{kind.Key}: {kind.Value} in place of {honest.GetValueOrDefault(kind.Key)}").ToList();
        Assert.True(more.Count == 0, string.Join(", ", more));
    }

    /// <summary>A week ahead and back: what the player has won of the tower stays won, and no other one comes.</summary>
    [Fact]
    public void ATowerIsNotDrawnAnewForAClockThatGoesBack()
    {
        // The date is set directly here and nothing is restarted, so this reference stays good for
        // the whole test.
        var tower = Save.dungeonTowerOfTrialsData;
        tower.Prepare();
        var former = tower.listMapId;
        for (int i = 0; i < 3; i++)
        {
            foreach (int days in (int[])[8, -8])
            {
                now = now.AddDays(days);
                ApplicationManager.SetServerDate(now);
                tower.Prepare();
                // Only the first trip ahead may draw a new tower. It becomes the one to keep, with
                // 5 as the progress in it, and each later step has to find the same list object
                // and the same 5. Comparing references also notices a new draw that happens to
                // have equal maps.
                if (i == 0 && days > 0)
                {
                    Assert.NotSame(former, tower.listMapId);
                    (former, tower.currentMap) = (tower.listMapId, 5);
                }
                Assert.Equal((true, 5), (ReferenceEquals(former, tower.listMapId), tower.currentMap));
            }
        }
    }

    /// <summary>Two months ahead, until the web tells the real date: what was taken there is waited for as long as its own time, and some days.</summary>
    [Fact]
    public void AClockThatWasAheadLocksNothing()
    {
        now = now.AddDays(60);
        Start(killedInFrame: -1);
        var navy = Save.mountData.navyRankData;
        // Creates the offer whose first entry is taken below.
        Save.playerData.GetLevelupShipOffer(Save.mountData.currentMountDetail, canCreateNew: true);
        var nests = Save.inventoryData.eggStoreData;
        Save.playerData.Diamond = 10_000;
        Deal[] taken = [navy.WeeklyPay, Save.dailyLoginRewardData.Gift, Save.luckyWheelData.OtherPrizes, nests.Hire, PlayerData.LevelOffer(Save.playerData.currentLevelShipOffer[0]), StoreGoods.Find("premium")];
        // Each deal has to go through on the far day, otherwise the checks after the return would
        // find it open without having tested anything.
        Assert.All(taken, deal => Assert.NotNull(deal.Take()));
        var packs = Save.playerData.newStarterPackData;
        packs.OnBuyNode(packs.GetAvailablesPacks()[0].nodeId);
        now = now.AddDays(-60);
        Start(killedInFrame: -1);
        ApplicationManager.SettleDate();
        Assert.False(Save.dailyLoginRewardData.Gift.IsOpen);
        // From here on only the letters of the nine days that follow are counted.
        Save.mailBoxData.listMails.Clear();
        now = now.AddDays(9);
        Start(killedInFrame: -1);
        Assert.Equal(8, Save.mailBoxData.listMails.Count(letter => letter.kind == MailDetail.MailType.PremiumCardRewards));
        Assert.False(Save.inventoryData.eggStoreData.IsActiveExtraSource(EggStoreData.ESOURCE_INCREASE_SLOT.HIRE_SLOT));
        // The purchase was made on the 9th of May and now is the 19th of March. A time left as it
        // was would lie in the future and fail here, so the return has to have moved it.
        Assert.True(Save.playerData.lastTimeBuyLevelShipOffer.AddSeconds(DOOfferLevelupDesign.Instance.cooldownBoughtTime) < now);
        Assert.All([Save.mountData.navyRankData.WeeklyPay, Save.dailyLoginRewardData.Gift, Save.luckyWheelData.OtherPrizes], deal => Assert.True(deal is { IsOpen: true, IsFree: true }, deal.Kind));
        Assert.NotEmpty(Save.playerData.newStarterPackData.GetAvailablesPacks());
    }

    /// <summary>One start two months ahead. What seemed to be over there goes on, with all that the player has of it.</summary>
    [Fact]
    public void AFarDayEndsNothing()
    {
        now = new(2026, 3, 12, 12, 0, 0);
        new SceneObject("Player").Add(new SamplePlayer { map = 20, weekDays = 2 });
        (Save.playerData.Gold, Save.playerData.Diamond) = (1_000_000, 100_000);
        // The visits are at noon on the 12th and at midnight after it, which makes two days in a
        // row. The loop leaves now at noon on the 13th.
        for (int day = 0; day < 2; day++, now = now.AddHours(12))
            Home();
        var frame = FrameInfo.Instance.frames.Find(static frame => frame.enabled);
        Deal[] deals = [Save.frameData.Hire(frame), Save.GachaData.Current.Bake(BannerData.Many), StoreGoods.Find(Save.specialOfferPackData.Of(SpecialOfferPackType.WeeklyOffer).packs[0].packageId)];
        // Frame, drone banner and weekly offer are really bought, so that State has something that
        // could be lost.
        Assert.All(deals, static deal => Assert.NotNull(deal.Take()));
        Save.playerData.OnPurchasePiggyBankSuccess();
        Save.playerData.UpdatePiggyBalance(20);
        var pass = Save.playerData.seasonPassData;
        pass.paid = true;
        pass.rewards[0].premiumReward = new(ItemInfo.ItemID.GoldPerk, 1, true);
        Save.playerData.UnlockPerk(ItemInfo.ItemID.GoldPerk);
        Home();
        string former = State();
        now = now.AddDays(60);
        Home();
        // Compares line by line. Each one has to look different two months ahead; a line that
        // never changes would make the equality at the end worthless.
        Assert.All(former.Split('\n').Zip(State().Split('\n')), static line => Assert.NotEqual(line.First, line.Second));
        now = now.AddDays(-60);
        Home();
        Assert.Equal(former, State());

        // One visit with the date settled, unlike Look in the next test. The weekly offers have to
        // be generated here before their packs can be read.
        void Home()
        {
            Start(killedInFrame: -1);
            ApplicationManager.SettleDate();
            ApplicationManager.StartSeasons();
            MetaEvent_NewbieQuest.GoOn();
            Save.specialOfferPackData.GenerateSpecialOffer();
        }

        // One fact to a line, in a fixed order, because lines are compared by position. What is
        // missing leaves its line empty after the colon and does not remove it.
        static string State() => string.Join('\n',
            $"first week: {Save.metaEvent_NewbieQuest.daySaveData?.Count}",
            $"frame: {Save.frameData.Worn()?.Path}",
            $"sure drone: {Save.GachaData.Current.SureIn} {Save.GachaData.Current.BannerID}",
            $"piggy bank: {(Save.playerData.IsPiggyBankActive ? Save.playerData.CurrentPiggyBankSpent : null)}",
            $"perk: {Save.playerData.HasPerk(ItemInfo.ItemID.GoldPerk)}",
            $"gifts: {string.Join(' ', Save.playerData.newStarterPackData.GetAvailablesPacks().Select(static pack => pack.nodeId))}",
            $"offers of the week: {Save.specialOfferPackData.Of(SpecialOfferPackType.WeeklyOffer).countLeft}",
            $"several days in a row: {Save.achievementData.achievements.Exists(static achievement => achievement.IsOfType(AchievementValueType.LoginContinuous) && achievement.currentValue > 1)}");
    }

    /// <summary>Several starts, each in another week or season. Nobody tells the date there.</summary>
    [Theory]
    [InlineData(8, 30)]
    [InlineData(60, 7)]
    [InlineData(60, 30)]
    public void FarDaysInSeveralWeeksReplaceNothing(params int[] steps)
    {
        now = new(2026, 3, 9, 12, 0, 0);
        new SceneObject("Player").Add(new SamplePlayer { map = 20 });
        Save.playerData.Diamond = 100_000;
        Look();
        Save.shopData.superBonusData.ticket = 1000;
        // Picks a bonus and buys a weekly offer, both of which Look has prepared. They are what a
        // new week could replace.
        Assert.All([Save.shopData.superBonusData.Pick(0), StoreGoods.Find(Save.specialOfferPackData.Of(SpecialOfferPackType.WeeklyOffer).packs[0].packageId)], static deal => Assert.NotNull(deal.Take()));
        Save.playerData.seasonPassData.paid = true;
        (Row.lastClaimRewardValue, Row.currentValue) = (7, 20);
        string former = State();
        foreach (int days in steps)
        {
            // The steps add up: 8 and 30 lead from the 9th of March to the 17th and then to the
            // 16th of April.
            now = now.AddDays(days);
            Look();
            Assert.NotEqual(former, State());
        }
        // Goes back by the whole sum at once. Only now is the date settled, and Look runs once
        // more afterwards, so that the refresh of the week also has its chance to do damage.
        now = now.AddDays(-steps.Sum());
        Start(killedInFrame: -1);
        ApplicationManager.SettleDate();
        Look();
        Assert.Equal(former, State());

        void Look()
        {
            Start(killedInFrame: -1);
            ApplicationManager.StartSeasons();
            Save.specialOfferPackData.GenerateSpecialOffer();
            Save.shopData.superBonusData.CheckAndRefreshRewardForNewWeek();
        }

        static string State() =>
            $"{Save.specialOfferPackData.Of(SpecialOfferPackType.WeeklyOffer).boughtPacksId.Count} offer, {Save.shopData.superBonusData.rewards.Count(static gift => gift.isReceived)} bonus, pass {Save.playerData.seasonPassData.ID} {Save.playerData.seasonPassData.paid}, 20 days in a row: {Row.currentValue >= 20}";
    }

    /// <summary>Offline, again and again: two days are two days, however far they lie apart. At nine, the one between is waited for as well.</summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(8, 2)]
    [InlineData(9, 3)]
    [InlineData(60, 2)]
    public void AFarDayGivesOnce(int days, int daysThatCome)
    {
        int gifts = 0, pays = 0, wheels = 0;
        for (int turn = 0; turn < 6; turn++)
        {
            // The step comes after the visit, so the twelve visits alternate between the beginning
            // and the far day, and now ends where it began.
            foreach (int step in new[] { days, -days })
            {
                Start(killedInFrame: -1);
                gifts += Save.dailyLoginRewardData.Gift.Take() == null ? 0 : 1;
                pays += Save.mountData.navyRankData.WeeklyPay.Take() == null ? 0 : 1;
                // The wheel is taken only while it is free, since this counts gifts and not
                // purchases.
                wheels += Save.luckyWheelData.OtherPrizes is { IsFree: true } wheel && wheel.Take() != null ? 1 : 0;
                now = now.AddDays(step);
            }
        }
        // With 1 the far day lies in the same pay period and no weekly pay comes; from 8 on there
        // is exactly one, however often the journey is repeated.
        Assert.Equal((daysThatCome, daysThatCome, days < 7 ? 0 : 1), (gifts, wheels, pays));
        // Whoever goes on from here begins new days again.
        now = now.AddDays(10);
        Start(killedInFrame: -1);
        Assert.NotNull(Save.dailyLoginRewardData.Gift.Take());
    }

    /// <summary>By kind, with the letters that came.</summary>
    /// <param name="hours">From one visit to the next.</param>
    private SortedDictionary<string, int> TakeAllThatIsFree(IEnumerable<int> hours)
    {
        var taken = new SortedDictionary<string, int>();
        Save.mailBoxData.listMails.Clear();
        foreach (int step in hours)
        {
            // Moves before the visit, so a 0 at the front means a visit at the very beginning.
            now = now.AddHours(step);
            Start(killedInFrame: -1);
            ApplicationManager.StartSeasons();
            Save.specialOfferPackData.GenerateSpecialOffer();
            Save.playerData.reCaculateStamina();
            // The tank is emptied at the end of each visit, so from the second one on this adds
            // only what has flowed in since. Stamina has to be recalculated first.
            Count("fuel", Save.playerData.staminaInfo.stamina);
            // Letters that want a choice come back without one, an egg that is thrown away is no gift, and which missions the forge draws is chance.
            var drawn = Save.SubmarineVolcanoData.EventMissions.Select(static mission => $"{mission.Reward}").ToHashSet();
            // ToList fixes the selection before anything is taken, so that taking cannot disturb
            // the walk through the sources. The missions that were drawn are recognised by their
            // text.
            foreach (var deal in Ledger.Sources.SelectMany(static source => source.All())
                .Where(deal => deal is { IsFree: true, IsPaidByMark: false, IsOpen: true, Kind: not ("mail" or "egg-removal") } && !drawn.Contains($"{deal}")).ToList())
            {
                // A deal may be free several times in one visit. The limit of 20 ends the loop for
                // one that stays open however often it is taken.
                for (int i = 0; i < 20 && deal.IsOpen && deal.Take() != null; i++)
                    Count(deal.Kind, 1);
            }
            // What draws bring is chance: only what comes by itself is measured.
            Save.playerData.ConsumeStamina(Save.playerData.staminaInfo.stamina);
        }
        // Letters are not opened on the way and nothing clears them between visits, so one count
        // at the end covers the whole journey. Kind and event name together keep the letters of
        // different events apart.
        foreach (var letters in Save.mailBoxData.listMails.CountBy(mail => mail.kind + mail.eventName))
            Count($"{letters.Key} letter", letters.Value);
        return taken;

        void Count(string kind, int times) => taken[kind] = taken.GetValueOrDefault(kind) + times;
    }

    /// <summary>
    /// Names only these four kinds, in this order, and skips a kind without letters, so no letters
    /// at all give an empty text.
    /// </summary>
    private static IEnumerable<string> Mails()
    {
        (string, MailDetail.MailType)[] kinds =
            [("vip", MailDetail.MailType.VipDaily), ("card", MailDetail.MailType.SuperPremiumCardRewards), ("league", MailDetail.MailType.League), ("pass", MailDetail.MailType.SeasonPassReward)];
        foreach (var (name, kind) in kinds)
        {
            int count = Save.mailBoxData.listMails.Count(mail => mail.kind == kind);
            if (count > 0)
                yield return $"{count} {name}";
        }
    }

    /// <summary>
    /// With -1 no frame ever matches and the game simply runs. Otherwise the start is repeated
    /// inside the loop: killed in frame 2, it gets a full start of eight frames and then the five
    /// that were left of the first. The inner call passes -1, which ends the recursion.
    /// </summary>
    private void Start(int killedInFrame)
    {
        Restart.Now();
        // The date has to be known before the league is turned, and both come before the first
        // frame.
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        ApplicationManager.TurnLeague();
        for (int frame = 0; frame < 8; frame++)
        {
            world.Frame();
            if (frame == killedInFrame)
                Start(killedInFrame: -1);
        }
    }

    [Fact]
    public void AListOfGiftsReplacesTheFirstDaysOnly()
    {
        var calendar = new DailyLoginRewardInfoV2 { dailyRewardInfos = [.. Enumerable.Range(0, 7).Select(_ => new DailyRewardInfoV2 { reward = new() { quantity = 1 } })] };
        // Three entries meet a calendar of seven days: the first three take 5, 6 and 7, the last
        // four keep their 1.
        calendar.ImportJson("""[{ "reward": 0, "quantity": 5 }, { "reward": 0, "quantity": 6 }, { "reward": 0, "quantity": 7 }]""");
        Assert.Equal([5, 6, 7, 1, 1, 1, 1], calendar.dailyRewardInfos.Select(day => day.reward.quantity));
    }
}
