using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>A day, a week or an event turns, or a letter comes, while something lies open.</summary>
public sealed class OpenWhileItTurnsTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public OpenWhileItTurnsTests() => hand = new(world);

    private static DataManager Save => DataManager.Instance;

    private static MainMenuScreenController Menu => MainMenuScreenController.Current;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>The season turns a moment after midnight, and only then the prize comes.</summary>
    [Theory]
    [InlineData("screens/league", "300,000", false)]
    [InlineData("screens/league/prizes", "Leaderboard/OnMonday", false)]
    [InlineData("screens/mail", "Leaderboard/League_Paladin_III", true)]
    public void WhatLiesOpenFollowsTheWeek(string screen, string words, bool comes)
    {
        ComeHome(new(2026, 3, 15, 23, 59, 57));
        Save.bestScoreInWeek2 = 300_000;
        Menu.Open<PanelController>(screen);
        hand.Wait(1);
        Assert.Equal(!comes, IsSaid());
        hand.Wait(4);
        Assert.Equal(comes, IsSaid());

        bool IsSaid() => Appearance.Of(world).Values.Any(said => said.Contains(Terms.Has(words) ? Terms.Get(words) : words, StringComparison.Ordinal));
    }

    /// <summary>The list is filled anew under the player's eyes, and stays where he has moved it.</summary>
    [Fact]
    public void WhoLooksAtTheEndOfAListStaysThere()
    {
        ComeHome(new(2026, 3, 15, 23, 59, 57));
        Save.bestScoreInWeek2 = 300_000;
        Menu.Open<PanelController>("screens/league/prizes");
        hand.Wait(1);
        var list = Menu.Object.GetInChildren<LeagueSeasonPrizesController>().Object.GetInChildren<ScrollView>();
        list.NormalizedPosition = default;
        float place = list.Content.AnchoredPosition.Y;
        hand.Wait(4);
        Assert.Equal((0, place), (Save.bestScoreInWeek2, list.Content.AnchoredPosition.Y));
    }

    /// <summary>Drones come home, or gifts can be had again. The player has no eggs, which would turn home by themselves.</summary>
    /// <param name="part">Of the screen, which tells of it.</param>
    [Theory]
    [InlineData(ScreenID.Home, "/Hunt#")]
    [InlineData(ScreenID.BattlePass, "/Hunt#")]
    [InlineData(ScreenID.PetList, "/Busy#")]
    [InlineData(ScreenID.CashShop, "/gifts#")]
    public void WhatLiesOpenTellsThatSomethingIsReady(ScreenID screen, string part)
    {
        ComeHome(new(2026, 3, 11, 7, 0, 0));
        var hunt = Save.treasureHuntV2Data;
        hunt.CheckAndRefreshTreasureHuntIfNeeded();
        foreach (var team in hunt.TreasureLandDatas.ConvertAll(static land => new HuntTeam(land)))
        {
            team.FillUp();
            team.Send();
        }
        Save.shopData.TakeGifts();
        Menu.GoToScreen(ScreenID.TreasureHunt);
        hand.Wait(1);
        var away = Look();
        MovedClock.GoTo(new[] { hunt.TreasureLandDatas.Max(static land => land.TimeEnd), Save.shopData.Next }.Max());
        hand.Wait(2);
        var shown = Seen();
        Assert.NotEqual(away, shown);
        Assert.Equal(Look(), shown);

        List<string> Look()
        {
            Homecomer.LeaveAll(world);
            if (screen != ScreenID.Home)
                Menu.GoToScreen(screen);
            hand.Wait(1);
            return Seen();
        }

        List<string> Seen() => [.. Appearance.Of(world).Where(thing => thing.Key.Contains(part)).Select(thing => $"{thing.Key}: {thing.Value}").Order()];
    }

    /// <summary>It ends at any hour, and nothing else turns then.</summary>
    [Fact]
    public void AHiredPlaceForEggsGoesAsItEnds()
    {
        ComeHome(new(2026, 3, 11, 15, 0, 0));
        var nests = Save.inventoryData.eggStoreData;
        Assert.NotNull(nests.Hire.Take());
        MovedClock.GoTo(nests.HiredUntil.AddSeconds(-3));
        hand.Wait(0.5f);
        Menu.GoToScreen(ScreenID.TimeBox);
        hand.Wait(1);
        Assert.True(IsSaid(2));
        hand.Wait(3);
        Assert.True(IsSaid(1));

        bool IsSaid(int places) => Appearance.Of(world).ContainsValue(FBUtils.SafeStringFormat(Terms.Get("EggDetail/HatchingAtOnce"), 0, places));
    }

    [Fact]
    public void ALetterIsSeenAsItComes()
    {
        ComeHome(new(2026, 3, 12, 12, 0, 0));
        Menu.GoToScreen(ScreenID.Mail);
        hand.Wait(1);
        Save.mailBoxData.CreateAndAddNewMail("From the lighthouse", MailDetail.MailType.Default, new WSRewardData(ItemInfo.ItemID.diamond, 7), 0);
        hand.Wait(0.1f);
        Assert.Contains("From the lighthouse", Appearance.Of(world).Values);
    }

    private void ComeHome(DateTime moment)
    {
        world.Clock.Trusted = () => moment.AddHours(4).AddSeconds(world.Clock.RealNow);
        new SceneObject("Player").Add(new SamplePlayer { map = 60, moreDrones = 40 });
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        PopupManager.Instance.CloseAll();
    }
}
