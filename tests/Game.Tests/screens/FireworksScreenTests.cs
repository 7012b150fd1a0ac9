/*
 * Plays the fireworks event through its screen and compares what is shown with the event's save
 * data. The constructor loads the gallery scene, and most tests then call Greet to get through the
 * talk and Choose to pick the great prize, because the rockets come after that choice. ReturnWith
 * loads the scene again with another board. Hand sends clicks and keys and lets time pass, and the
 * waits matter, since popups and rockets take time before the next press can reach anything. Save,
 * world and clock are shared by the steps of a test.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class FireworksScreenTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public FireworksScreenTests()
    {
        hand = new(world);
        Scenes.LoadNow("gallery/fireworks");
        hand.Wait(1);
    }

    private static DataManager Save => DataManager.Instance;

    private static MetaEvent_FireworksData Fireworks => Save.metaEvent_Fireworks;

    private static int Tokens => Save.playerData.GetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_04);

    public void Dispose() => world.Dispose();

    /// <summary>The gift counts before anybody has read a word of it. Nothing but a choice leads out of the first choice; later it can stay as it is.</summary>
    [Fact]
    public void TheFirstVisitBringsAGiftAndAChoice()
    {
        Assert.Equal((70, true, false), (Tokens, Fireworks.givedFirstReward, Fireworks.isChangedReward));
        Greet();
        // isChangedReward is still false here, so Escape must leave the popup open. Once Choose
        // has set it, the same key closes the list further down and MainMount stays as it was.
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.True(PopupManager.Instance.HasActivePopup);
        Choose(2);
        Assert.Equal((true, Fireworks.SlotDatas[0].WishlistRewards[2].rewardMount), (Fireworks.isChangedReward, Fireworks.MainMount));
        Assert.False(PopupManager.Instance.HasActivePopup);
        Click("Other prize");
        Assert.False(world.Root.FindDeep("Take", includeInactive: false).Get<Button>().Interactable);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.Equal((false, Fireworks.SlotDatas[0].WishlistRewards[2].rewardMount), (PopupManager.Instance.HasActivePopup, Fireworks.MainMount));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Operators can let the player wish for soul stones alone.</summary>
    [Fact]
    public void SoulStonesCanBeTheGreatPrize()
    {
        // The wish list has two entries divided by a slash. Choose(1) takes the second, 14:50:1,
        // which has to come out as 50 pieces of SoulStone_Pombrel_04.
        ReturnWith("""{ "randomPools": "[ShipReward]:1:1:3", "wishList_v2": "13:50:1/14:50:1", "weight": 1 }""");
        Greet();
        Choose(1);
        Assert.Equal("SoulStone_Pombrel_04:50", $"{Fireworks.SlotDatas[0].Rewards.Single()}");
        Assert.True(GreatPrize.Find("Stones").Active);
        Assert.Contains("Scaldswift", GreatPrize.Find("Name").Get<Text>().Content);
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void TheGreatPrizeNeedBeNoShip()
    {
        // This board has no wish list, so the prize must be there without Greet or Choose.
        ReturnWith("""{ "randomPools": "1:500:1", "weight": 1 }""");
        Assert.Equal((true, "Diamond"), (GreatPrize.Find("Stones").Active, GreatPrize.Find("Name").Get<Text>().Content));
        PopupManager.Instance.Open<Event_Firework_PopupInfo>("popups/fireworks-rules", popup => popup.InitData(Fireworks));
        hand.Wait(1);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>The day turns while the player looks at them.</summary>
    [Fact]
    public void FreeTokensAreThereAgainTheNextDay()
    {
        // The popups that the screen opened by itself are put away first, so that the token popup
        // is the one in front.
        PopupManager.Instance.UnActiveAllPopups();
        PopupManager.Instance.Open<Event_Firework_PopupGetToken>("popups/fireworks-tokens", popup => popup.Init(Fireworks));
        hand.Wait(1);
        var button = PopupManager.Instance.Object.GetInChildren<EventFireworksPackItem>().Object.GetInChildren<ShopBuyButton>().Get<Button>();
        button.Click();
        hand.Wait(2);
        Assert.False(button.Interactable);
        // This is the first moment of the next day. The popup stays open across it, so the button
        // has to come back by itself within the wait.
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1));
        hand.Wait(3);
        Assert.Equal((true, "Free"), (button.Interactable, button.Caption));
    }

    /// <summary>The first line within some forty seconds; the way across can be seen, and it never names anybody as a winner.</summary>
    [Fact]
    public void NewsCrossTheSky()
    {
        var line = world.Root.FindDeep("News", includeInactive: false).Find("Line");
        Assert.Equal("", line.Get<Text>().Content);
        world.RunUntil(() => line.Get<Text>().Content != "");
        Assert.Contains(DOListShip.Instance.GetMountInfo(Fireworks.MainMount).mountName, line.Get<Text>().Content);
        // The line runs to the left: in two seconds its x must fall by more than 100.
        float before = line.LocalPosition.X;
        hand.Wait(2);
        Assert.True(line.LocalPosition.X < before - 100);
    }

    /// <summary>Whoever leaves while the rocket still climbs has the prize, and so has who watches. The screen waits for him when the event ends.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APrizeIsThePlayersBeforeTheRocketBursts(bool endsMeanwhile)
    {
        Greet();
        Choose(0);
        int before = Fireworks.PrizesLeft;
        Click("One");
        // Both numbers are read right after the click, while the rocket is under way: one of the
        // 70 tokens is spent, and the board has one prize less.
        Assert.Equal((69, 1), (Tokens, before - Fireworks.PrizesLeft));
        if (endsMeanwhile)
            MovedClock.GoTo(Fireworks.timeToInActive);
        hand.Wait(2);
        Assert.False(PressBackKeyController.instance.IsOnHomeScreen());
        // The screen is not home at this point, so without an end of the event the loop does not
        // run at all. With it, Enter is pressed up to twelve times, until the screen has let the
        // player go home.
        for (int i = 0; i < 12 && PressBackKeyController.instance.IsOnHomeScreen() != endsMeanwhile; i++)
        {
            hand.Press(Key.Enter);
            hand.Wait(1);
        }
        Assert.Equal(endsMeanwhile, PressBackKeyController.instance.IsOnHomeScreen());
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>From then on what the player can do.</summary>
    [Fact]
    public void GoldIsTheFirstRocketThatTheHandShows()
    {
        Greet();
        Choose(0);
        // Before any rocket the single one is the main button; after one has been fired the marks
        // change places, and just one of the two is main each time.
        Assert.Equal((true, "primary", false, "secondary"), Look());
        Click("One");
        hand.Wait(15);
        hand.Press(Key.Enter);
        hand.Wait(3);
        Assert.Equal((false, "secondary", true, "primary"), Look());

        (bool, string, bool, string) Look()
        {
            var (one, many) = (world.Root.FindDeep("One", includeInactive: false).Get<Button>(), world.Root.FindDeep("Main", includeInactive: false).Get<Button>());
            return (one.IsMain, one.Role, many.IsMain, many.Role);
        }
    }

    /// <summary>Gold is ten rockets by then.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheKeysStayAtOneRocket(bool isSkipped)
    {
        Greet();
        Choose(0);
        Fireworks.isSkipAnimation = isSkipped;
        var keys = world.Get<KeyFocus>();
        // Tab moves the mark on until it is at "One". The limit of 60 presses keeps the test from
        // running for ever if it never gets there.
        for (int i = 0; i < 60 && keys.Marked?.Object.Name != "One"; i++)
            hand.Press(Key.Tab);
        for (int i = 1; i <= 3; i++)
        {
            hand.Press(Key.Enter);
            // The total shows which button Enter has reached. Had the mark moved to the ten
            // rockets after the first round, the second would end at 11 and not at 2.
            Assert.Equal(i, Fireworks.NumDrawnTotal);
            Assert.True(hand.Until(() => PopupManager.Instance.HasActivePopup, seconds: 15));
            hand.Wait(1.5f);
            hand.Press(Key.Enter);
            hand.Wait(1.5f);
        }
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>With each prize that is gone the great one is likelier.</summary>
    [Fact]
    public void TheChanceIsThatOfTheNextRocket()
    {
        Greet();
        Choose(0);
        Click("Main");
        hand.Wait(15);
        hand.Press(Key.Enter);
        hand.Wait(3);
        // The chance is read after the rockets have been fired, and written with two decimals as
        // the label has it: 0.0125 would become 1.25.
        string chance = (100 * Fireworks.Chances[0].Chance).ToString("0.00", Terms.Culture);
        Assert.Contains(chance, GreatPrize.Find("Chance/Label").Get<Text>().Content);
    }

    /// <summary>A new board is free, and takes the old one away.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void ANewBoardAsksFirstWhileTheGreatPrizeIsStillThere(int greatPrizes)
    {
        Greet();
        Choose(0);
        // The first slot holds the great prize. It keeps one or none, and each other slot keeps
        // one, so the board is not empty in either case.
        Fireworks.SlotDatas.ForEach(slot => slot.Remain = slot == Fireworks.SlotDatas[0] ? greatPrizes : 1);
        int left = Fireworks.PrizesLeft;
        Click("New board");
        Assert.Equal(greatPrizes > 0, PopupManager.Instance.HasActivePopup);
        if (greatPrizes > 0)
        {
            // Both keys must refuse: the prizes stay as they were and the popup closes. The click
            // at the end of each round opens it again, so after the loop it is there for "Submit".
            foreach (var way in (Key[])[Key.Escape, Key.Enter])
            {
                hand.Press(way);
                hand.Wait(1);
                Assert.Equal((left, false), (Fireworks.PrizesLeft, PopupManager.Instance.HasActivePopup));
                Click("New board");
            }
            Click("Submit");
            hand.Wait(1);
        }
        Assert.Equal(150, Fireworks.PrizesLeft);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>The next time that the game is played.</summary>
    [Theory]
    [InlineData(46, false)]
    [InlineData(0, true)]
    public void OnlyWhoIsOutOfTokensIsAskedWhetherHeIs(int tokens, bool isAsked)
    {
        Greet();
        Choose(0);
        Save.playerData.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_04, tokens);
        // A higher session count makes the return to the screen one of a later session; going back
        // and opening it again is what lets it ask.
        Save.playerData.sessionCount++;
        MainMenuScreenController.instance.GoBack();
        hand.Wait(1);
        MainMenuScreenController.instance.GoToScreen(ScreenID.Fireworks);
        hand.Wait(1);
        Assert.Equal(isAsked, Dialogue_Manager.IsSpeaking);
        Assert.Empty(world.Log.Errors);
    }

    [Theory]
    [InlineData("One")]
    [InlineData("Main")]
    public void WhoLacksTokensIsLedToMore(string rockets)
    {
        Greet();
        Choose(0);
        Save.playerData.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_04, 0);
        // Without tokens the click fires nothing and opens the offer instead, whose "Take" is
        // pressed next.
        Click(rockets);
        Assert.Equal(0, Fireworks.NumDrawnTotal);
        Click("Take");
        hand.Wait(2);
        // All that the day has for nothing.
        Assert.Equal(4, Tokens);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>
    /// It is looked up at each use, because ReturnWith loads the scene again and objects found
    /// before that would belong to the old one.
    /// </summary>
    private SceneObject GreatPrize => world.Root.FindDeep("Great prize", includeInactive: false)!;

    /// <summary>To a board of the operators, with gold beside the great prize.</summary>
    private void ReturnWith(string greatPrize)
    {
        var seasons = GameInformation.instance.EventFireworksSeasonConfig;
        // The board must be in place before the scene is loaded, since the screen is built from
        // it. With two dollar signs only double braces are filled in, so the single ones stay part
        // of the JSON.
        FirebaseInit.FakeDefaultKey(seasons.NameOfBoard(seasons.GetSeason(Save.FireworksOperatingSeason)!), $$"""
            { "stageUnlock": 1, "introRewards": "60003:5", "SlotConfigs": [{{greatPrize}}, { "randomPools": "0:1:1", "weight": 9, "maxCount": 9 }] }
            """);
        Scenes.LoadNow("gallery/fireworks");
        hand.Wait(1);
    }

    /// <summary>
    /// Presses Enter until the list of ships is there, at most 20 times with 0.6 seconds between,
    /// and then gives the list time to settle. It presses nothing if the list is already open.
    /// </summary>
    private void Greet()
    {
        for (int i = 0; i < 20 && world.Root.FindDeep("Ships", includeInactive: false) == null; i++)
        {
            hand.Press(Key.Enter);
            hand.Wait(0.6f);
        }
        hand.Wait(0.6f);
    }

    /// <summary>
    /// Picks by the place in the list, counted from 0, and confirms. The list must be open, so
    /// Greet or a click on "Other prize" comes before it. The last Enter goes to what follows the
    /// choice.
    /// </summary>
    private void Choose(int ship)
    {
        hand.Click(world.Root.FindDeep("Ships", includeInactive: false).Children[ship]);
        hand.Wait(0.6f);
        Click("Take");
        hand.Press(Key.Enter);
        hand.Wait(2);
    }

    /// <summary>
    /// Only active objects are found, so the name has to be on the screen at that moment. The wait
    /// lets the answer to the click appear before the next step looks for it.
    /// </summary>
    private void Click(string name)
    {
        hand.Click(world.Root.FindDeep(name, includeInactive: false));
        hand.Wait(0.6f);
    }
}
