using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class PopupTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Hand hand;
    private readonly List<string> told = [];

    public PopupTests()
    {
        DataManager.Instance = new DataManager();
        hand = new(world);
        // Popups work while a battle is paused.
        world.Clock.Scale = 0;
    }

    private static PopupManager Popups => PopupManager.Instance;

    private static PressBackKeyController Keys => PressBackKeyController.instance;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Fact]
    public void ALongMessageKeepsItsButtonOnTheScreen()
    {
        var message = Popups.CreatePopupMessage("Rules", string.Join("<br>", Enumerable.Range(1, 80)), "", () => told.Add("read"));
        hand.Wait(0.5f);
        hand.Click(message.Object.Find("Panel/Buttons/Submit"));
        Assert.Equal(["read"], told);
        Assert.True(message.Object.Find("Panel").Frame.Height < 1300);
    }

    [Fact]
    public void ThePerkForEggsSaysHowManyAreLeft()
    {
        Assert.True(FreeOffers.EggOfPerk.Use());
        var perks = Popups.CreatePopupPerkInfo([DOListItem.Instance.GetItemInfo(ItemInfo.ItemID.EggHatchPerk)]);
        Assert.EndsWith(" 1/2", perks.Object.Find("Panel/Rows").Children[0].Find("Words").Get<Text>().Content);
    }

    /// <summary>Closed while a piece of the logbook flies: it is not there the next time.</summary>
    [Fact]
    public void APopupKeepsNothingOfTheLastTime()
    {
        DataManager.Instance.playerData.level = 4;
        var book = Open(showsNewPiece: true);
        Assert.True(NewPiece().Active);
        book.Close();
        hand.Wait(0.5f);
        Assert.False(PopupManager.Instance.HasActivePopup);
        book = Open(showsNewPiece: false);
        Assert.False(NewPiece().Active);

        SceneObject NewPiece() => book.Object.Find("Panel/New piece");

        StoryBookController Open(bool showsNewPiece)
        {
            var opened = Popups.Open<StoryBookController>("popups/story-book", popup => popup.Init(showsNewPiece));
            hand.Wait(1);
            return opened;
        }
    }

    /// <summary>It lies over its place until that has opened below it.</summary>
    [Fact]
    public void ANewPieceStaysWhereItHasLanded()
    {
        DataManager.Instance.playerData.level = 8;
        var book = Popups.Open<StoryBookController>("popups/story-book", popup => popup.Init(showUnlockEffect: true));
        SceneObject piece = book.Object.Find("Panel/New piece"), cover = book.Object.Find("Panel/Page/Piece 3");
        Assert.True(hand.Until(() => piece.Active, 2));
        Assert.True(hand.Until(() => !piece.Active, 3));
        Assert.False(cover.Active);
    }

    /// <summary>The fourth piece of a page flies, and the words of that page wait for it.</summary>
    [Fact]
    public void WhoTurnsBackFromANewPieceReadsTheEarlierPage()
    {
        DataManager.Instance.playerData.level = 9;
        var book = Popups.Open<StoryBookController>("popups/story-book", popup => popup.Init(showUnlockEffect: true));
        hand.Wait(0.8f);
        book.OnClickButtonPrevious();
        Assert.Equal((1, false), (book.Object.Find("Panel/Words").Get<Text>().Color.A, book.Object.Find("Panel/New piece").Active));
        hand.Wait(3);
        book.OnClickButtonNext();
        Assert.False(book.Object.Find("Panel/Page/Piece 4").Active);
    }

    /// <summary>Else a screen that waits for it would wait for ever.</summary>
    [Fact]
    public void APopupThatCannotBeFilledCountsAsClosed()
    {
        Assert.Null(Popups.Open<PopupMessageController>("popups/message", popup =>
        {
            popup.onClose = () => told.Add("message");
            throw new InvalidOperationException();
        }));
        Assert.Null(Popups.OpenFeature<PopupFrames>("popups/frames", () => told.Add("frames"), _ => throw new InvalidOperationException()));
        Assert.Equal(["message", "frames"], told);
        Assert.False(Popups.HasActivePopup);
        Assert.Equal(2, world.Log.Errors.Count);
        world.Log.ClearErrors();
    }

    [Fact]
    public void EscapeClosesTheNewestMessageAndEachAnswersOnce()
    {
        Keys.RegisterCallback("Home", () => told.Add("home"));
        var first = Popups.CreatePopupMessage("one", "", "", () => told.Add("one"));
        var second = Popups.CreatePopupMessage("two", "", "", () => told.Add("two"));
        Assert.Equal(first.Object.SiblingIndex + 1, second.Object.SiblingIndex);
        hand.Wait(0.3f);
        hand.Press(Key.Escape);
        hand.Press(Key.Escape);
        hand.Click(second.Object.Find("Panel/Buttons/Submit"));
        Assert.Equal(["two"], told);
        hand.Wait(0.3f);
        Assert.False(second.Object.Active);
        hand.Press(Key.Escape);
        hand.Wait(0.3f);
        hand.Press(Key.Escape);
        Assert.Equal(["two", "one", "home"], told);
        Assert.False(Popups.HasActivePopup);
        Assert.Same(first, Popups.CreatePopupMessage("three", ""));
        Assert.Null(first.onClose);
    }

    [Fact]
    public void WhoeverTypesANewNameReplacesTheOldOne()
    {
        DataManager.Instance.playerData.name = "Guest12";
        var popup = Popups.CreatePopupChangeName();
        hand.Wait(0.5f);
        var field = popup.Object.Find("Panel/Field").Get<TextField>();
        Assert.Equal("Guest12", field.Content);
        hand.Press(Key.Backspace);
        Assert.Equal("", field.Content);
    }

    /// <summary>Whoever has called for more on the way sees it.</summary>
    [Fact]
    public void APriceThatStaysOpenFollowsThePurse()
    {
        var player = DataManager.Instance.playerData;
        player.Diamond = 1;
        var price = Popups.CreatePopupChangeName().Object.Find("Panel/Take").Get<Button>();
        hand.Wait(0.5f);
        Assert.Contains(Markup.Lack, price.Caption);
        var message = Popups.CreatePopupMessage("", "");
        hand.Wait(0.5f);
        player.Diamond = 10_000;
        DataManager.Save(saveInBackground: true, forceSave: true);
        message.Close();
        hand.Wait(0.5f);
        Assert.DoesNotContain(Markup.Lack, price.Caption);
    }

    [Theory]
    [InlineData("en", "Bo", false)]
    [InlineData("en", "Bob", true)]
    [InlineData("ja", "美咲", true)]
    [InlineData("ko", "민준", true)]
    [InlineData("zh-CN", "李", false)]
    [InlineData("zh-CN", "李喆", false)] // no font has the second one: others would read the first alone
    [InlineData("en", "محمد", false)] // it would be written backwards
    public void ANameIsAsLongAsItsLanguageWantsItAndCanBeRead(string language, string name, bool isFit)
    {
        Languages.Speak(language);
        var popup = Popups.CreatePopupChangeName();
        hand.Wait(0.5f);
        popup.Object.Find("Panel/Field").Get<TextField>().Content = name;
        Assert.Equal(isFit, popup.Object.Find("Panel/Take").Get<Button>().Interactable);
    }

    // What leads out of a dialog: with an X, with a cancel button, the back key switched on
    [Theory]
    [InlineData(false, true, false, "", "")]
    [InlineData(false, true, true, "cancel", "")]
    [InlineData(true, true, false, "", "")]
    [InlineData(true, false, false, "x", "x")]
    public void EscapeAndClicksBesideADialogFollowItsButtons(bool hasX, bool hasCancel, bool enablesKey, string byKey, string byTap)
    {
        foreach (bool usesKey in new[] { true, false })
        {
            told.Clear();
            var dialog = Popups.CreatePopupDialog(
                "", "", "", "", () => told.Add("submit"), () => told.Add("cancel"), () => told.Add("x"), hasXBtn: hasX, hasCancelBtn: hasCancel);
            dialog.SetEnableBackKey(enablesKey);
            dialog.onClose = () => told.Add("closed");
            hand.Wait(0.3f);
            string expected = usesKey ? byKey : byTap;
            if (usesKey)
                hand.Press(Key.Escape);
            else
                hand.ClickBesideThePopup();
            hand.Wait(0.3f);
            Assert.Equal(expected == "" ? [] : [expected, "closed"], told);
            if (expected == "")
                dialog.Close();
            hand.Wait(0.3f);
            Assert.Equal("", Keys.GetCurrentKeyBackStack());
        }
    }

    [Fact]
    public void ADialogThatStaysAnswersEveryTime()
    {
        var dialog = Popups.CreatePopupDialog("", "", "", "", () => told.Add("submit"), isRemoveOnSubmit: false);
        hand.Wait(0.3f);
        hand.Press(Key.Enter);
        hand.Press(Key.Enter);
        Assert.Equal(["submit", "submit"], told);
        Assert.True(dialog.Object.Active);
    }

    [Fact]
    public void AChangeOfSceneSweepsAllPopupsAwayWithoutACall()
    {
        for (int i = 0; i < 3; i++)
            Popups.CreatePopupMessage("", "", "", () => told.Add("read")).onClose = () => told.Add("closed");
        Popups.UnActiveAllPopups();
        hand.Wait(0.5f);
        Assert.False(Popups.HasActivePopup);
        Assert.Empty(told);
        Assert.Equal("", Keys.GetCurrentKeyBackStack());
    }

    [Fact]
    public void AfterAPopupTheKeysGoOnWhereTheyWere()
    {
        var buttons = ThreeButtons();
        hand.Press(Key.Down);
        hand.Press(Key.Down);
        hand.Press(Key.Enter);
        hand.Wait(0.6f);
        hand.Press(Key.Enter);
        hand.Wait(0.6f);
        Assert.Same(buttons[1], world.Get<KeyFocus>().Current);
        // What is bought after a question is shown before the question has gone.
        buttons[1].Click = () => Popups.CreatePopupDialog("", "", "Yes", "No", () => Popups.CreatePopupMessage("", ""));
        for (int i = 0; i < 3; i++)
        {
            hand.Press(Key.Enter);
            hand.Wait(0.6f);
        }
        Assert.False(Popups.HasActivePopup);
        Assert.Same(buttons[1], world.Get<KeyFocus>().Current);
    }

    /// <summary>A last look leads to a question, whose answer the keys have to find; what it brings is shown before that one has gone.</summary>
    /// <param name="isLast">The button has gone with what it sold.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AfterAnAnswerToAQuestionTheKeysGoOnWhereTheyWere(bool isLast)
    {
        var (keys, buttons) = (world.Get<KeyFocus>(), ThreeButtons());
        buttons[2].Click = () => Popups.CreatePopupMessage("", "", "", () => Popups.CreatePopupDialog("", "", "Yes", "No", okayBtnType: "red", onSubmit: () =>
        {
            buttons[2].Object.Active = !isLast;
            Popups.CreatePopupMessage("", "");
        }));
        // Where the mouse was last counts no more.
        hand.Click(new Vector2(1, 0));
        for (int i = 0; i < 3; i++)
            hand.Press(Key.Down);
        Press(Key.Enter);
        Press(Key.Enter);
        Press(Key.Right);
        Press(Key.Right);
        Assert.Equal("Submit", keys.Marked.Object.Name);
        Press(Key.Enter);
        Press(Key.Enter);
        Assert.False(Popups.HasActivePopup);
        if (isLast)
            hand.Press(Key.Down);
        Assert.Same(buttons[isLast ? 1 : 2], keys.Marked);

        void Press(Key key)
        {
            hand.Press(key);
            hand.Wait(0.6f);
        }
    }

    /// <summary>A popup has led from one screen to another, and that one's good is sold out.</summary>
    [Fact]
    public void AfterAChangeOfScreenTheKeysGoOnBesideWhatIsSoldOut()
    {
        var (keys, first, second) = (world.Get<KeyFocus>(), ThreeButtons(), ThreeButtons());
        second[0].Object.Parent.Active = false;
        first[1].Click = () => Popups.CreatePopupMessage("", "", "", () => (first[0].Object.Parent.Active, second[0].Object.Parent.Active) = (false, true));
        second[2].Click = () => Popups.CreatePopupMessage("", "", "", () => second[2].Object.Active = false);
        Press(Key.Down, Key.Down, Key.Enter, Key.Enter, Key.Down, Key.Down, Key.Down);
        Assert.Same(second[2], keys.Marked);
        Press(Key.Enter, Key.Enter, Key.Down);
        Assert.Same(second[1], keys.Marked);

        void Press(params Key[] row)
        {
            foreach (var key in row)
            {
                hand.Press(key);
                hand.Wait(0.6f);
            }
        }
    }

    /// <summary>Whoever presses on calls it off. For all others the answers keep their places.</summary>
    [Theory]
    [InlineData(1, 1, 0, -1)]
    [InlineData(1, 2, 0, 1)]
    [InlineData(1, 2, 2, -1)]
    [InlineData(-1, 2, 0, -1)]
    public void NoRedAnswerComesUnderAHandThatPressesOn(int side, int presses, float pause, int wayBack)
    {
        ThreeButtons();
        for (int i = 0; i < presses; i++)
            hand.Click(new Vector2(side, 0));
        hand.Wait(pause);
        var question = Popups.CreatePopupDialog("", "", "Yes", "No", okayBtnType: "red");
        hand.Wait(0.6f);
        Assert.Equal(wayBack, Math.Sign(question.Object.FindDeep("Cancel").Frame.WorldMiddle.X));
    }

    /// <summary>The last question is the first one's object again.</summary>
    [Fact]
    public void NoQuestionComesWithTheKeysOnItsRedAnswer()
    {
        Ask(() => Popups.CreatePopupMessage("", "", "", () => Ask(() => told.Add("paid"))));
        hand.Wait(0.6f);
        foreach (var key in (Key[])[Key.Right, Key.Right, Key.Enter, Key.Enter, Key.Enter])
        {
            hand.Press(key);
            hand.Wait(0.6f);
        }
        Assert.Empty(told);

        void Ask(Action answer) => Popups.CreatePopupDialog("", "", "Yes", "No", okayBtnType: "red", onSubmit: answer);
    }

    [Fact]
    public void EnterDoesNotReachAButtonBelowAPopup()
    {
        var below = Assets.Load<Template>("ui/button-primary").Instantiate<Button>(Canvas.Create("Screen").Object);
        below.Click = () =>
        {
            told.Add("below");
            Popups.CreatePopupMessage("", "", "", () => told.Add("read"));
        };
        hand.Wait(0.1f);
        hand.Click(below.Object);
        hand.Wait(0.6f);
        hand.Press(Key.Enter);
        Assert.Equal(["below", "read"], told);
    }

    /// <summary>Each opens a message.</summary>
    private List<Button> ThreeButtons()
    {
        var screen = Canvas.Create("Screen").Object;
        new SceneObject("Sheet", screen).Add<Image>().Frame.Size = new(700, 1200);
        var buttons = new List<Button>();
        for (int i = 0; i < 3; i++)
        {
            buttons.Add(Assets.Load<Template>("ui/button-small-primary").Instantiate<Button>(screen));
            buttons[i].Object.Frame.AnchoredPosition = new(0, -100 * i);
            buttons[i].Click = () => Popups.CreatePopupMessage("", "");
        }
        hand.Wait(0.1f);
        return buttons;
    }
}
